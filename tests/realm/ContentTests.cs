/*
 * Publishes the realm's files once into a fixture and checks them against each other: table rows
 * against the sprites, sounds, models and rows they name, and models against the actions asked of
 * them. Files reaches tables, texts and what lies inside bundles. Body makes a live node from a
 * template, and StateFor fails unless that node's animator has a state with a clip for an action.
 * The test that makes a node also destroys it.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Engine;
using Lanternway.Packer;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Looks through what the realm serves for names that lead nowhere and for pictures and sounds with faults
/// that nobody notices until late.</summary>
public sealed class ContentTests(ContentTests.Tree tree) : IClassFixture<ContentTests.Tree>
{
    /// <summary>
    /// xUnit makes one Tree for the whole class and disposes of it after the last test, so
    /// publishing happens once and the tests must leave the files as they are.
    /// </summary>
    public sealed class Tree : IDisposable
    {
        internal Published Files { get; } = new();

        /// <summary>
        /// Maps and recipes with Named set are left out, so a check here can't ask for anything
        /// that only those would make.
        /// </summary>
        public Tree() => Files.Publish(options => options with { Take = recipe => !recipe.Path.StartsWith("/maps/", StringComparison.Ordinal)
            && !recipe.Named });

        public void Dispose() => Files.Dispose();
    }

    Published Files => tree.Files;

    JsonObject Sprites(string atlas) => JsonNode.Parse(Files.InBundle($"/uiatlas/{atlas}.web", atlas + ".json"))!["sprites"]!.AsObject();

    /// <summary>
    /// Cuts at commas and bars alike and drops what is empty: "3,,4|5" gives 3, 4 and 5, and a
    /// missing column gives nothing.
    /// </summary>
    static IEnumerable<string> Words(JsonNode? value) => value?.ToString().Split(',', '|').Where(word => word.Length > 0) ?? [];

    [Fact]
    public void Sprites_keep_clear_of_each_other()
    {
        foreach (var file in Directory.GetFiles(Files.Served("/uiatlas")))
        {
            // A rect is x, y, width and height. A border holds two widths along x and then two
            // along y, and may be missing.
            var places = Sprites(Path.GetFileNameWithoutExtension(file))
                .Select(row => (row.Key, Rect: row.Value!["rect"]!.AsArray().Select(number => (int)number!).ToArray(), Border: row.Value["border"]?.AsArray()
                .Select(number => (int)number!).ToArray())).ToList();
            foreach (var (name, rect, border) in places)
            {
                Assert.True(border == null || (border[0] + border[1] < rect[2] && border[2] + border[3] < rect[3]),
                    $"{file}: the borders of {name} leave no middle");
                // Two sprites count as touching unless at least 2 pixels lie between them along
                // one axis. Beside a sprite at x 0 that is 10 wide, one at 12 is clear and one at
                // 11 is not.
                var near = places.Find(other => other.Key != name && other.Rect[0] < rect[0] + rect[2] + 2 && rect[0] < other.Rect[0] + other.Rect[2] + 2
                    && other.Rect[1] < rect[1] + rect[3] + 2 && rect[1] < other.Rect[1] + other.Rect[3] + 2);
                // Find gives a default tuple when there is no neighbour, so a null key means that
                // nothing was found.
                Assert.True(near.Key == null, $"{file}: {name} touches {near.Key}");
            }
        }
    }

    [Fact]
    public void What_a_row_names_is_there()
    {
        var missing = new List<string>();
        // Misses are collected and not asserted one by one, so that a single run names them all.
        void Ask(bool isThere, string what)
        {
            if (!isThere) missing.Add(what);
        }
        // Each row of a table names something in a column; where that is optional, there may be nothing.
        void Follow(string table, string column, Func<string, bool> isThere, bool isOptional = false)
        {
            foreach (var (id, row) in Files.Table(table))
            {
                // A column that is absent and one that is empty both give no words, which only an
                // optional column may do. Words that are there get checked in either case.
                var words = Words(row![column]).ToList();
                Ask(isOptional || words.Count > 0, $"{table} {id}: no {column}");
                foreach (var word in words) Ask(isThere(word), $"{table} {id}: {column} {word}");
            }
        }

        var (skills, effects, sounds, goods) = (Files.Table("entry_skill"), Files.Table("t_template_effect"), Files.Table("sound"), Files.Table("entry_item"));
        var (tasks, people, monsters, plants) = (Files.Table("entry_task"), Files.Table("entry_npc"), Files.Table("entry_monster"), Files.Table("entry_collect"));
        var (icons, items, heads) = (Sprites("iconantlas3"), Sprites("item1"), Sprites("iconantlas2"));
        Follow("entry_skill", "pic_path", icons.ContainsKey);
        // The pattern wants a text of exactly one character, so 7 passes while 8 and 10 don't.
        Follow("entry_skill", "place", static place => place is [>= '0' and <= '7'], isOptional: true); // where the bar has room
        Follow("entry_skill", "sound", sounds.ContainsKey, isOptional: true);
        foreach (var column in new[] { "actionEffect", "targetEffect", "everyEffect", "everyHurtEffect", "injuryEffect" })
            Follow("entry_skill", column, effects.ContainsKey, isOptional: true);
        Follow("sound", "fileName", name => File.Exists(Files.Served($"/audio/{name}.web")));
        Follow("entry_item", "refrence_id", items.ContainsKey);
        Follow("entry_item", "pet_skill", skills.ContainsKey, isOptional: true);
        // The names of all assets in either body's bundle. A figure_id must be in both sets, or an
        // item would have a figure for one body only.
        var bodies = new[] { "u1", "u2" }.Select(body => JsonNode.Parse(Files.InBundle($"/roles/{body}.web", "manifest.json"))!["assets"]!.AsArray()
            .Select(static asset => (string)asset!["name"]!).ToHashSet()).ToArray();
        Follow("entry_item", "figure_id", name => Array.TrueForAll(bodies, body => body.Contains(name)), isOptional: true);
        Follow("topRightIcon", "icon", icons.ContainsKey);
        Follow("entry_map", "music", sounds.ContainsKey);
        // The column holds the name without the prefix that the sprite carries.
        Follow("entry_npc", "pic_path", name => heads.ContainsKey("head_" + name));
        Follow("entry_monster", "pic_path", name => File.Exists(Files.Served($"/monster/{name}.web")));
        Follow("entry_monster", "skill", skills.ContainsKey);
        Follow("entry_monster", "dead_sound", sounds.ContainsKey);
        Follow("entry_collect", "gives", goods.ContainsKey, isOptional: true);
        // 0 passes although no task needs to have that id.
        Follow("entry_task", "next", id => id == "0" || tasks.ContainsKey(id));
        Follow("entry_task", "npc", people.ContainsKey);
        Follow("others", "hunts", monsters.ContainsKey, isOptional: true);
        Follow("others", "helps", monsters.ContainsKey, isOptional: true);
        foreach (var (id, _) in effects) Ask(File.Exists(Files.Served($"/effects/fight/{id}.web")), $"model of effect {id}");
        foreach (var (id, row) in Files.Table("playerHanger")) Ask(File.Exists(Files.Served($"/{row!["floder"]}/{row["fileName"]}.web")), $"model of {id}");
        foreach (var (id, row) in tasks)
        {
            var aim = row!["cond"]!["id"]!.ToString();
            // The type of the condition decides which table the id belongs to: 1 is looked up
            // among the people, 21 among the monsters, and any other among the plants or else the
            // goods.
            Ask((int)row["cond"]!["type"]! switch { 1 => people.ContainsKey(aim), 21 => monsters.ContainsKey(aim), _ => plants.ContainsKey(aim)
                || goods.ContainsKey(aim) }, $"aim of task {id}");
            foreach (var award in row["award"]!["items"]!.AsArray()) Ask(goods.ContainsKey(award![0]!.ToString()), $"award {award[0]} of task {id}");
        }
        // Only the part before the first comma of each entry is an item's id, so "12,3|15,1" asks
        // for 12 and 15. Words would take the 3 and the 1 for ids too.
        foreach (var (table, column) in new[] { ("entry_item", "holds"), ("entry_monster", "drops") })
            foreach (var (id, row) in Files.Table(table))
                foreach (var thing in row![column]?.ToString().Split('|') ?? []) Ask(goods.ContainsKey(thing.Split(',')[0]), $"{table} {id}: {column} {thing}");
        Assert.Empty(missing);
    }

    [Fact]
    public void Date_patterns_among_the_texts_can_be_used()
    {
        // Cut at the first equals sign only, so a text may contain more of them. A line without
        // one, or a key that comes twice, throws here and fails the test.
        var texts = Files.Text("/configs/lang.data").Split('\n').Select(line => line.Split('=', 2)).ToDictionary(pair => pair[0], pair => pair[1]);
        // The hour is past noon and the seconds aren't 0, so a pattern that drops either doesn't
        // give the same moment back: 18 written as 06 would be read as 6 in the morning.
        var moment = new DateTime(2018, 3, 23, 18, 5, 9);
        Assert.Equal(moment, DateTime.ParseExact(moment.ToString(texts["31"]), texts["31"], null));
        // Read without a pattern, as the current culture does it. Only the date is expected, so a
        // time of day in this pattern would fail.
        Assert.Equal(moment.Date, DateTime.Parse(moment.ToString(texts["41"])));
    }

    [Fact]
    public void Sounds_neither_clip_nor_click()
    {
        foreach (var file in Directory.GetFiles(Files.Served("/audio")))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var wave = Files.InBundle($"/audio/{name}.web", name + ".wav");
            var channels = wave[22];
            // The header takes 44 bytes, with the number of channels at 22. Each step skips a
            // whole frame of 16-bit samples, so of a stereo sound only the first channel is looked
            // at, scaled to between -1 and 1.
            var samples = Enumerable.Range(0, (wave.Length - 44) / 2 / channels)
                .Select(i => BinaryPrimitives.ReadInt16LittleEndian(wave.AsSpan(44 + i * 2 * channels)) / 32768.0).ToArray();
            var peak = samples.Max(Math.Abs);
            // The lower bound finds sounds that are all but silent, the upper one those that come
            // close to clipping.
            Assert.InRange(peak, 0.05, 0.97);
            // An average away from 0 means that the whole wave is shifted, which is heard as a
            // click where it starts or stops.
            Assert.InRange(Math.Abs(samples.Average()) / peak, 0, 0.02);

            // A loop goes on at its beginning as it would have gone on at its end; everything else ends in silence.
            var loops = channels == 2 || name is "river" or "reeds";
            var largest = samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();
            // For a loop this is the step from the last sample to the first, which may be as large
            // as the largest step within the sound. For the rest it is the last sample itself,
            // which has to be nearly 0.
            var seam = loops ? Math.Abs(samples[^1] - samples[0]) : Math.Abs(samples[^1]);
            Assert.True(seam <= (loops ? largest : 0.005), $"{name} clicks where it ends");
        }
    }

    /// <summary>
    /// The asserts come before the node is made so that a failure names the bundle or model. The
    /// caller owns the node and has to destroy it.
    /// </summary>
    Node Body(string bundle, string model)
    {
        Assert.True(File.Exists(Files.Served(bundle)), bundle);
        var template = Bundle.Open(File.ReadAllBytes(Files.Served(bundle)), bundle)?.Get<Template>(model);
        Assert.True(template != null, $"{bundle} has no {model}");
        return template!.Instantiate();
    }

    /// <summary>
    /// Takes the first state that lists the action. Many callers ignore the result and use the call
    /// only as a check.
    /// </summary>
    static AnimatorState StateFor(Node body, int action)
    {
        var state = body.Get<Animator>()!.States.FirstOrDefault(state => state.Actions.Contains(action));
        Assert.True(state?.Clip != null, $"{body.Name} doesn't know action {action}");
        return state!;
    }

    [Fact]
    public void Everybody_in_the_tables_has_a_body_that_does_what_is_asked()
    {
        // Monsters have to know five actions, people and plants only action 0.
        foreach (var (table, actions) in ((string, int[])[])[("entry_monster", [0, 1, 2, 3, 4]), ("entry_npc", [0]), ("entry_collect", [0])])
            foreach (var (_, row) in Files.Table(table))
            {
                var name = row!["pic_path"]!.ToString();
                var body = Body($"/monster/{name}.web", name);
                Assert.True(body.FindDeep("HC") != null && body.Find("root_renwu/mount_point001") != null, $"{name} has no place for its name");
                foreach (var action in actions) StateFor(body, action);
                if (table == "entry_monster") Assert.Contains(StateFor(body, 2).Events!, static moment => moment.Call == "OnAttack");
                body.Destroy();
            }
    }

    [Fact]
    public void What_players_ride_wear_and_take_along_has_a_body()
    {
        const int Fashion = 13;
        var rider = Body("/roles/u2.web", "98101");
        foreach (var (type, row) in Files.Table("entry_style"))
            foreach (var (stage, look) in row!["stage"]!.AsObject())
            {
                var name = look!["figure_id"]!.ToString();
                // The figure_id names the bundle and model_src the template inside it. Type 13 is
                // worn and lies with the roles, the rest with the mounts.
                var body = Body($"/{(type == $"{Fashion}" ? "roles" : "mounts")}/{name}.web", look["model_src"]!.ToString());
                Assert.True((float)look["scale"]! > 0, $"style {type}, stage {stage}");
                // Actions 0 and 1 must lead to two different states; one state that serves both
                // would count as 1.
                if (type is "4" or "5" or "7" or "9" or "201") Assert.Equal(2, new[] { 0, 1 }.Select(action => StateFor(body, action)).Distinct().Count());
                // The hung_point is a path within the mount, while the ride_action numbers are
                // asked of the rider. StateFor fails by itself on an unknown one.
                if (type == "4") Assert.True(body.Find(look["hung_point"]!.ToString()) != null && Words(look["ride_action"])
                    .All(action => StateFor(rider, int.Parse(action)) != null), name);
                if (type == "9") Assert.Contains(StateFor(body, 2).Events!, static moment => moment.Call == "OnAttack");
                body.Destroy();
            }
        rider.Destroy();
    }

    [Fact]
    public void The_first_flight_ends_beside_the_pier_and_the_film_has_a_camera()
    {
        var go = Body("/roles/fly.web", "fly");
        var crane = go.Find("12199")!;
        Assert.NotNull(go.Find("ca")!.Get<Animator>());
        Assert.NotNull(go.Find("ca/Camera001"));
        Assert.Contains((1f, "OnExitAnimation"), StateFor(crane, 1).Events!);

        // The game puts the rider there with these numbers, which leave it upright on the crane's back.
        var rider = new Node("rider", crane.Find("Dummy004/root_renwu/mount_point001")) { LocalPosition = new(0.1f, 0, -0.4f), LocalEuler = new(7, -7, 84) };
        foreach (var action in new[] { 0, 1 })
        {
            crane.Get<Animator>()!.Action = action;
            // Starts the state at 1, its end, and the Speed of 0 below holds it there, so the tick
            // poses the crane without moving it on.
            crane.Get<Animator>()!.Play(StateFor(crane, action).Hash, 1);
            crane.Get<Animator>()!.Speed = 0;
            Loop.Tick(10);
            Assert.InRange(Vector3.Distance(rider.Position, new(44, 1.5f, 45)), 1, 5);
            // The rider's own up direction may lean by about 18 degrees at most, as the cosine of
            // that is 0.95.
            Assert.True(Vector3.Transform(Vector3.UnitY, rider.Rotation).Y > 0.95f);
        }
        go.Destroy();
        var film = Body("/roles/juqing1.web", "juqing1");
        // Counts cameras on inactive nodes too, since the film may start with its camera switched
        // off.
        Assert.Single(film.GetBelow<Camera>(inactiveToo: true));
        film.Destroy();
    }

    [Fact]
    public void The_skirt_of_a_woman_who_kneels_lies_on_the_seat_and_doesn_t_hang_through_her_mount()
    {
        const int Kneels = 8;
        var rider = Body("/roles/u2.web", "98101");
        var (animator, skin) = (rider.Get<Animator>()!, rider.GetBelow<SkinnedRenderer>().First());
        (animator.Speed, animator.AnimatesUnseen) = (0, true);
        animator.Play(StateFor(rider, Kneels).Hash, 0.5f);
        foreach (var vertex in skin.Mesh!.Vertices)
        {
            // The lowest byte is the index of the vertex's first joint, and the vertex is placed
            // by that joint alone.
            var joint = (int)(vertex.Joints & 255);
            if (!skin.Bones[joint].Name.StartsWith("Skirt ", StringComparison.Ordinal)) continue;
            // Row vectors are multiplied from the left, so the bind matrix comes first: from the
            // mesh into the bone's space, then with the bone into the world.
            var at = Vector3.Transform(vertex.Position, skin.Binds[joint] * skin.Bones[joint].World);
            Assert.True(at.Y > -0.05f && new Vector2(at.X, at.Z).Length() < 0.8f, $"it reaches to {at}");
        }
        rider.Destroy();
    }

    [Theory]
    [InlineData("/roles/u1.web", "99101", "310")]
    [InlineData("/roles/u2.web", "98101", "311")]
    public void Players_can_play_all_their_skills(string bundle, string model, string skills)
    {
        const string Spine = "root/root_zhixing/Bip001/Bip001 Pelvis/Bip001 Spine";
        var body = Body(bundle, model);
        // Each hook is a full path from the root, so renaming or moving any node along it breaks
        // the lookup.
        foreach (var hook in new[] { Spine, Spine + "/Bip001 Spine1/Bone028",
            Spine + "/Bip001 Spine1/Bip001 Neck/Bip001 R Clavicle/Bip001 R UpperArm/Bip001 R Forearm/Bip001 R Hand/Bone026", "root/root_renwu",
            "root_renwu/mount_point001" })
            Assert.True(body.Find(hook) != null, $"{model} lacks {hook}");
        foreach (var action in new[] { 0, 1, 3, 4, 6, 7, 8, 15, 16, 17, 18, 3000, 3001, 4000, 4001, 20000, 20001 }) StateFor(body, action);
        // The first three digits of a skill's id tell whose it is: 310 goes with the first body
        // and 311 with the second.
        foreach (var (id, row) in Files.Table("entry_skill").Where(skill => skill.Key.StartsWith(skills, StringComparison.Ordinal)))
            foreach (var action in Words(row!["actions"]))
            {
                var state = StateFor(body, int.Parse(action));
                // The end of a movement is not heard during its first 0.4 seconds.
                Assert.True(state.Clip!.Duration >= 0.4f && state.Events!.Any(moment => moment is { Call: "OnAttack", At: > 0.3f and < 0.5f }),
                    $"skill {id}, action {action}");
            }
    }

    [Theory]
    [InlineData("/audio", typeof(SoundClip))]
    [InlineData("/monster", typeof(Template))]
    [InlineData("/mounts", typeof(Template))]
    [InlineData("/effects", typeof(Template))]
    public void The_engine_reads_every_bundle_without_a_complaint(string folder, Type kind)
    {
        var complaints = new List<string>();
        void Listen(string text, string stack, LogKind level) => complaints.Add(text);
        // The event is static and outlives the test, so the handler has to be taken off again even
        // when an assert throws.
        Log.Written += Listen;
        try
        {
            foreach (var file in Directory.GetFiles(Files.Served(folder), "*.web", SearchOption.AllDirectories))
            {
                // A bundle's file name is also the name of the asset in it.
                var name = Path.GetFileNameWithoutExtension(file);
                var bundle = Bundle.Open(File.ReadAllBytes(file), name);
                Assert.IsType(kind, bundle?.Get(name, kind));
                bundle!.Unload(destroyAssets: true);
            }
        }
        finally { Log.Written -= Listen; }
        Assert.Empty(complaints);
    }

    [Fact]
    public void A_book_may_add_a_table_to_the_list_but_not_twice()
    {
        var names = Files.Text("/configs/files.data").Split(',');
        Assert.Equal(names.Distinct().Count(), names.Length);
        Assert.True(names.Length >= 6, "the client never finishes with fewer than six tables");
        // Names are used just as they are cut, so a space or line break in the list would become
        // part of a file name.
        foreach (var name in names) Assert.True(File.Exists(Files.Served($"/configs/{name}.data")) || File.Exists(Files.Served($"/configs/{name}.lua")), name);
        Assert.NotEmpty(RecipeBooks.All());
    }
}
