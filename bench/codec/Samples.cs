/*
 * Builds the three messages that the codec benchmark encodes and decodes, from fixed values and
 * simple formulas, so that two runs work on the same bytes. The callers set only the length of the
 * repeated lists.
 */
using Lanternway.Proto;

namespace Lanternway.Bench.Codec;

/// <summary>Messages as a busy map sends them.</summary>
static class Samples
{
    public static Proto10400109 Move(int steps)
    {
        var move = new Proto10400109 { toward = 3, arrive_tick = 48_210, scene_id = 1001 };
        // Steps lead right and up by a fixed stride: the last of 20 is at 2400 + 570 = 2970 and
        // 1810 - 285 = 1525.
        for (int i = 0; i < steps; i++)
            move.step_list.Add(new ProtoCoord { pixel_x = 2400 + 30 * i, pixel_y = 1810 - 15 * i });
        return move;
    }

    public static Proto80400111 Monsters(int count)
    {
        var push = new Proto80400111();
        // The ids lie beyond 32 bits, and toward runs through 1 to 8 and starts again.
        for (int i = 0; i < count; i++)
            push.ai_list.Add(new MapAI
            {
                ai_id = 7_000_000_100 + i,
                ai_type = 1,
                ai_sort = 40_013,
                speed = 120,
                toward = 1 + i % 8,
                ai_blood = 53_000 - i,
                max_blood = 53_000,
                scene_id = 1001,
                pixel_x = 3000 + 17 * i,
                pixel_y = 900 + 11 * i,
                state_list = { 1, 5 },
                show_lv = 32,
            });
        return push;
    }

    public static Proto80400101 Role()
    {
        // The braces after style and player_property have no new: they fill objects that the
        // message has made itself.
        var role = new Proto80400101
        {
            role_id = 9_100_000_017,
            name = "Lantern Keeper",
            level = 61,
            career = 100,
            league_id = 330_007,
            league_name = "Nightwatch",
            scene_id = 1001,
            pixel_x = 2400,
            pixel_y = 1810,
            toward = 2,
            experience = 88_120_444,
            speed = 180,
            vip_type = 3,
            server_id = 12,
            server_open_time = 1_700_000_000,
            register_date = 1_700_500_000,
            nowseconds = 1_701_000_000,
            hour = 21,
            style = { mount = 99_201, wings = 12, fashion = 40, career = 100, server_id = 12, equip_cloth = 7 },
            player_property = { blood = 120_000, force = 910_233 },
        };
        // Thirty entries, with values from 731 to 21,930, make this a record with a long nested
        // list.
        for (int kind = 1; kind <= 30; kind++)
            role.player_property.attrs.Add(new PropertyInfo { type = kind, value = kind * 731 });
        return role;
    }
}
