/*
 * Plays effects from the tables between two fencers, singly or by group. Build sets up the camera
 * and a Stage and starts Open, which loads the map if its bundle can be had, waits for the tables
 * and lets ReadDeeds fill _deeds. The stage then draws a button for each deed, and a click runs
 * Play or PlayAll as a routine on it. Try waits for the same list before it plays four effects and
 * takes their pictures.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Every effect of the table "t_template_effect", played by whoever has it, in the light of a map. Files come from the
/// practice realm.</summary>
sealed class SkillEffectsPage : GalleryPage
{
    /// <summary>
    /// Units between the two fencers, and the share of an action's time after which its blow lands:
    /// of 0.8 seconds, 0.32.
    /// </summary>
    const float Distance = 1.5f, Contact = 0.4f;

    static readonly Vector2 Place = new(32, 40);

    /// <summary>Who plays an effect, with which action, and what is seen at the foe when the blow lands.</summary>
    sealed record Deed(string Id, string Group, string Bundle, string Model, int Action = 0, float Seconds = 0, string? Hit = null);

    /// <summary>
    /// Holds an effect id once at most, and stays empty until the tables are read, which Try takes
    /// as its sign.
    /// </summary>
    readonly List<Deed> _deeds = [];
    Fencer? _player, _foe;
    Stage _stage = null!;

    public override string Name => "Skill effects";
    public override string Group => "World";

    public override void Build()
    {
        // Rows left from an earlier Build would let Try go on before the tables are read.
        _deeds.Clear();
        (_player, _foe) = (null, null);
        var rig = new Node("rig") { LocalPosition = new(Place.X, 0, Place.Y) };
        new Node("camera", rig) { LocalPosition = GameScene.CameraPlace, LocalEuler = GameScene.CameraAngle }.Add<Camera>();
        _stage = new Node("stage").Add<Stage>();
        _stage.Page = this;
        _stage.Run(Open());
    }

    IEnumerator Open()
    {
        if (Art.Bundle("/maps/s10002/marsh.web") != null)
        {
            yield return Scenes.Load("marsh", onTop: true);
            if (Scenes.Get("marsh") is { } map) Scenes.SetActive(map);
        }
        yield return Art.Tables();
        ReadDeeds();
    }

    // ---- who does what

    void ReadDeeds()
    {
        // First come the effects that a skill names, then the rest of the table. The first skill
        // to name an effect settles who plays it and with which action, since later ones find its
        // id taken.
        var tables = ConfigManager.getInstance();
        var skills = tables.getMiniJson("entry_skill");
        var monsters = tables.getMiniJson("entry_monster");
        foreach (var id in JsonUtil.getKeys(skills))
        {
            var row = JsonUtil.getMiniObject(skills, id);
            string[] List(string column) => JsonUtil.getString(row, column)?.Split(',') ?? [];
            // A skill goes to the first monster that lists it. Without one, ids that begin with
            // 311 go to u2 and the rest to u1.
            var monster = JsonUtil.getKeys(monsters).FirstOrDefault(key => JsonUtil.getString(monsters, key + ".skill") == id);
            var who = monster != null ? JsonUtil.getString(monsters, monster + ".pic_path")! : id.StartsWith("311", StringComparison.Ordinal) ? "u2" : "u1";
            var (actions, seconds, hit) = (List("actions"), List("action_time"), JsonUtil.getString(row, "injuryEffect"));
            // An effect shares its position with its action and time: in "a,,b" the effect b takes
            // actions[2] and seconds[2], so both lists must reach that far. An injuryEffect gets
            // no Hit, as it is itself the mark of the blow.
            foreach (var column in (string[])["actionEffect", "targetEffect", "everyHurtEffect", "injuryEffect"])
                foreach (var (step, effect) in List(column).Index())
                    if (effect.Length > 0 && !_deeds.Exists(deed => deed.Id == effect)) // not every blow has one
                        _deeds.Add(Of(effect, who) with
                        {
                            Action = int.Parse(actions[step]), Seconds = float.Parse(seconds[step], System.Globalization.CultureInfo.InvariantCulture),
                            Hit = column == "injuryEffect" ? null : hit,
                        });
        }
        foreach (var id in JsonUtil.getKeys(tables.getMiniJson("t_template_effect")))
            if (!_deeds.Exists(deed => deed.Id == id)) _deeds.Add(Of(id, "u1") with { Group = "Others" });
    }

    static Deed Of(string effect, string who) => who switch
    {
        "u1" => new(effect, "Sabre", "roles/u1", "99101"),
        "u2" => new(effect, "Fan", "roles/u2", "98101"),
        _ => new(effect, "Creatures", $"monster/{who}", who),
    };

    // ---- playing

    static Vector3 Floor(Vector2 at) => Physics.Raycast(new(new(at.X, 20, at.Y), -Vector3.UnitY), 50, Physics.GroundMask, out var hit)
        ? hit.Point : new(at.X, 0, at.Y);

    IEnumerator Play(Deed deed)
    {
        // The fencer is kept while the model stays the same, which rests on its root bearing the
        // model's name.
        if (_player?.gRoot.Name != deed.Model)
        {
            _player?.gRoot.Destroy();
            _player = new(deed.Bundle, deed.Model, Floor(Place), 0);
        }
        _foe ??= new("monster/reedling", "reedling", Floor(Place + new Vector2(Distance, 0)), 180) { IsOwn = false };
        _player.Act(deed.Action);
        var effects = EffectManager.getInstance();
        // A deed with an action but no Hit is seen at the foe when the blow lands. The others
        // start with the action, and their Hit, if any, follows at contact.
        var isHit = deed is { Hit: null, Action: > 0 };
        if (!isHit) effects.playActionEffect(_player, deed.Id, _foe.Place.X, _foe.Place.Y, _foe);
        yield return deed.Seconds * Contact;
        if (isHit) effects.playActionEffect(_foe, deed.Id, 0, 0, _foe);
        else if (deed.Hit != null) effects.playActionEffect(_foe, deed.Hit, 0, 0, _foe);
    }

    IEnumerator PlayAll(string group)
    {
        // The filter reads _deeds while the routine waits, so the list mustn't change until the
        // last one is played.
        foreach (var deed in _deeds.Where(deed => deed.Group == group))
        {
            yield return Play(deed);
            yield return 1.6f;
        }
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => _deeds.Count > 0, "the tables are there", 60);
        _stage.IsBare = true;
        foreach (var deed in _deeds) EffectManager.prepare(deed.Id);
        yield return hand.Until(() => _deeds.TrueForAll(static deed => LoadManager.getInstance().asset_map.ContainsKey($"/effects/fight/{deed.Id}.web")),
            "every effect has a model", 60);
        foreach (var id in (string[])["slash1", "sword_dance", "guard_slam", "levelUP"])
        {
            _stage.Run(Play(_deeds.Find(deed => deed.Id == id)!));
            yield return hand.Until(() => Scenes.Find(id) != null, $"{id} is shown", 3);
            // Counted from when the node is found: sword_dance bursts at 0.5 seconds, so 0.58
            // shows it just after.
            yield return id == "slash1" ? 0.1f : 0.58f;
            yield return hand.Picture("effect-" + id);
            yield return 1f;
        }
    }

    /// <summary>The game's step for effects, and the buttons.</summary>
    sealed class Stage : Component
    {
        public SkillEffectsPage? Page { get; set; }
        public bool IsBare { get; set; }

        protected override void OnFixedStep()
        {
            FrameTimerManager.frameHandle();
            EffectManager.getInstance().playCollectedEffect(Clock.Real, false);
        }

        protected override void OnImmediate()
        {
            if (IsBare || Page == null) return;
            Immediate.FontSize = 14;
            // A heading takes 20 and a deed 18, so a group of three deeds moves the next heading
            // from 8 to 82.
            var y = 8;
            foreach (var group in Page._deeds.GroupBy(static deed => deed.Group))
            {
                if (Immediate.Button(Display.Width - 140, y, 132, 19, group.Key + ": all")) Run(Page.PlayAll(group.Key));
                y += 20;
                foreach (var deed in group)
                {
                    if (Immediate.Button(Display.Width - 128, y, 120, 17, deed.Id)) Run(Page.Play(deed));
                    y += 18;
                }
            }
        }
    }
}
