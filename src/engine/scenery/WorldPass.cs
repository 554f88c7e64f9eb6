using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws the world for a camera: shadows first, then what is solid, the sky behind it, and what is clear. Models
/// among the widgets of a flat camera wait until the interface asks for them, queue by queue.</summary>
sealed class WorldPass
{
    /// <summary>Queues from here on are drawn back to front, after the sky.</summary>
    const int FirstClearQueue = 2501;

    /// <summary>How far around the subject the view opens, in units.</summary>
    const float Opening = 1.2f;

    readonly record struct Item(Visual Visual, Material Material, int Part, int Queue);

    // Light for places without an environment: the preview of a model, a window's picture.
    static readonly Environment3D Indoors = new() { HasFog = false, HasShadows = false, SunEuler = new(40, 25, 0), AmbientIntensity = 1 };

    readonly Shader _sky = new("sky", WorldShaders.SkyVertex, WorldShaders.SkyFragment);
    readonly SkinPalettes _palettes = new();
    readonly ShadowMap _shadows = new();
    readonly LightSet _lights = new();
    readonly List<Visual> _seen = [], _casting = [];
    readonly List<SkinnedRenderer> _skins = [];
    ulong[] _keys = new ulong[256];
    Item[] _items = new Item[256];
    int _count, _next;
    FrameData _data;
    uint _frameBuffer, _empty;
    int _generation;
    WorldProgram? _program;
    Material? _material;
    (Blending, bool) _state;
    bool _isMirrored;
    (Camera Camera, long Frame, Vector3 Place, Vector3 Forward) _last;
    long _shadowFrame;
    bool _isCut;

    public void Draw(Camera camera)
    {
        (_count, _next, HasHole) = (0, 0, false);
        var hasSky = camera.Clear == CameraClear.Sky && Scenes.Active.Environment != null;
        var matrix = camera.View * camera.Projection;
        var frustum = new Frustum(matrix);
        // Pictures and previews keep the clear light of indoors.
        var environment = camera.Target == null && !camera.IsFlat ? Scenes.Active.Environment ?? Indoors : Indoors;
        Gather(camera, frustum, environment);
        if (_seen.Count == 0 && !hasSky) return;

        var gl = Gpu.Gl;
        if (_generation != Gpu.Generation) Make(gl);
        var hasShadows = environment.HasShadows && Quality.Shadows != ShadowQuality.Off;
        Describe(camera, matrix, environment, hasShadows);
        _lights.Gather(camera, frustum, ref _data);
        Quads.Begin();
        foreach (var visual in _seen)
        {
            visual.SeenInFrame = Gpu.Frames;
            visual.Prepare(camera);
        }
        _palettes.Begin();
        AddSkins(_seen);
        if (camera.Target == null && !camera.IsFlat) _isCut = IsCut(camera);
        var isNewShadow = hasShadows && WantsShadows();
        if (isNewShadow) AimShadows(camera, frustum, environment);
        (_data.Shadow, _data.Ranges.Z) = (_shadows.Matrix, _shadows.PixelSize);
        Upload(gl);
        if (isNewShadow) DrawShadows(gl, camera);
        if (hasShadows) _shadows.Bind(gl);
        Sort(camera);
        if (camera.IsFlat) return;
        var clear = DrawItems(gl, 0, FirstClearQueue);
        if (hasSky) DrawSky(gl, matrix);
        _next = DrawItems(gl, clear, int.MaxValue);
        Leave(gl);
    }

    /// <summary>Models wait for their place among the widgets.</summary>
    public bool HasWaiting => _next < _count;

    /// <summary>Draws the models of a flat camera that come before a render queue. True when there were any: then the
    /// caller's program, buffers and blending have to be set anew.</summary>
    public bool DrawBefore(int queue)
    {
        if (_next >= _count || _items[_next].Queue >= queue) return false;
        Gpu.Gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _frameBuffer);
        _next = DrawItems(Gpu.Gl, _next, queue);
        Leave(Gpu.Gl);
        return true;
    }

    /// <summary>Widgets have to leave out the shape of what was drawn last.</summary>
    public bool HasHole { get; private set; }

    void Make(GL gl)
    {
        _generation = Gpu.Generation;
        _last = default;
        _palettes.Make(gl);
        _frameBuffer = gl.GenBuffer();
        _empty = gl.GenVertexArray();
    }

    void Gather(Camera camera, in Frustum frustum, Environment3D environment)
    {
        _seen.Clear();
        // Beyond the fog's end all is fog, as the sky is down there.
        var (eye, reach) = (camera.Node.Position, environment.HasFog ? environment.FogEnd * environment.FogEnd : float.MaxValue);
        foreach (var visual in Visual.All)
        {
            if ((camera.Layers >> visual.Node.Layer & 1) == 0 || visual.Materials.Length == 0 || visual.PartCount == 0) continue;
            var bounds = visual.WorldBounds;
            if (frustum.Sees(bounds) && bounds.DistanceSquared(eye) < reach) _seen.Add(visual);
        }
    }

    void Describe(Camera camera, in Matrix4x4 matrix, Environment3D environment, bool hasShadows)
    {
        var sun = Angles.FromEuler(environment.SunEuler);
        _data.ViewProjection = matrix;
        _data.Eye = new(camera.Node.Position, (float)(Clock.Game % 3600));
        _data.Sun = new(-Vector3.Transform(Vector3.UnitZ, sun), hasShadows ? 1 : 0);
        _data.SunColor = new(Linear(environment.SunColor) * environment.SunIntensity, 0);
        _data.SkyLight = new(Softer(Linear(environment.SkyLight)) * environment.AmbientIntensity, 0);
        _data.GroundLight = new(Softer(Linear(environment.GroundLight)) * environment.AmbientIntensity, 0);
        _data.Fog = new(environment.FogColor, environment.HasFog ? 1 : 0);
        _data.Ranges = new(environment.FogStart, 1 / MathF.Max(environment.FogEnd - environment.FogStart, 0.01f), 0, Quality.Shadows == ShadowQuality.Soft
            ? 1 : 0);
        _data.SkyTop = new(environment.SkyTop, 0);
        _data.SkyHorizon = new(environment.SkyHorizon, 0);
        _data.Subject = camera.Subject.OrNone() is { } subject ? new(subject.Position + new Vector3(0, 0.95f, 0), Opening) : default;
    }

    /// <summary>Light from all around has bounced before it arrives: stronger, and less coloured than where it came from.</summary>
    static Vector3 Softer(Vector3 light) => Vector3.Lerp(light, new(Vector3.Dot(light, new(0.3f, 0.59f, 0.11f))), 0.25f) * 1.35f;

    static Vector3 Linear(Vector3 c) => new(MathF.Pow(c.X, 2.2f), MathF.Pow(c.Y, 2.2f), MathF.Pow(c.Z, 2.2f));

    /// <summary>Whether the view doesn't go on from the last frame's: it shows another place, or frames passed that nobody saw.</summary>
    bool IsCut(Camera camera)
    {
        var (last, place, forward) = (_last, camera.Node.Position, camera.Node.Forward);
        _last = (camera, Clock.Frames, place, forward);
        return camera != last.Camera || Clock.Frames > last.Frame + 1 || Vector3.DistanceSquared(place, last.Place) > 1
            || Vector3.Dot(forward, last.Forward) < 0.99f;
    }

    /// <summary>Where the processor draws, the map of one frame serves for the next, too: a shadow that comes a thirtieth of
    /// a second late is not seen, the time it saves is.</summary>
    bool WantsShadows()
    {
        if (Gpu.IsSoftware && !_isCut && Clock.Frames == _shadowFrame + 1) return false;
        _shadowFrame = Clock.Frames;
        return true;
    }

    void AimShadows(Camera camera, in Frustum view, Environment3D environment)
    {
        _shadows.Aim(camera, Angles.FromEuler(environment.SunEuler), Quality.Shadows == ShadowQuality.Soft ? 2048 : 1024);
        _casting.Clear();
        foreach (var visual in Visual.All)
        {
            if (!visual.CastsShadow || (camera.Layers >> visual.Node.Layer & 1) == 0 || visual.PartCount == 0 || visual.Materials.Length == 0) continue;
            var bounds = visual.WorldBounds;
            if (!_shadows.Frustum.Sees(bounds) || !view.Sees(WithShadow(bounds))) continue;
            _casting.Add(visual);
        }
        AddSkins(_casting);
        _casting.Sort(static (a, b) => PlaceOf(a).CompareTo(PlaceOf(b)));

        static int PlaceOf(Visual visual) => visual is SkinnedRenderer skin ? skin.PaletteStart : -1;
    }

    /// <summary>Puts the bones of bodies of one kind one behind the other: one call draws them all.</summary>
    void AddSkins(List<Visual> visuals)
    {
        _skins.Clear();
        foreach (var visual in visuals)
            if (visual is SkinnedRenderer skin) _skins.Add(skin);
        _skins.Sort(static (a, b) => (a.Mesh!.Number, a.Material!.Number).CompareTo((b.Mesh!.Number, b.Material!.Number)));
        foreach (var skin in _skins) _palettes.Add(skin, _lights.Reaching(skin.WorldBounds, out var count), count);
    }

    /// <summary>Whether a call that draws so many skins can draw the next one, too.</summary>
    static bool Joins(int times, Visual last, Visual next) =>
        next is SkinnedRenderer skin && last is SkinnedRenderer before && skin.Follows(before) && (times + 1) * skin.PaletteRows <= Gpu.BlockRows;

    /// <summary>A box around a thing and its shadow on ground as low as its foot.</summary>
    Bounds WithShadow(in Bounds box)
    {
        var sun = _data.Sun.AsVector3();
        var fall = -sun * (box.Half.Y * 2 / MathF.Max(sun.Y, 0.1f));
        return new(box.Center + fall / 2, box.Half + Vector3.Abs(fall) / 2);
    }

    void Upload(GL gl)
    {
        _palettes.Upload(gl);
        Quads.Upload(gl);
        gl.BindBuffer(BufferTargetARB.UniformBuffer, _frameBuffer);
        Gpu.Fill<FrameData>(BufferTargetARB.UniformBuffer, new(in _data));
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _frameBuffer);
    }

    void DrawShadows(GL gl, Camera camera)
    {
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.CullFace);
        _shadows.Begin(gl);
        // Pushed back where the sun only grazes a surface, or it would shade itself in stripes.
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2.2f, 4);
        _program = null;
        for (int i = 0, times; i < _casting.Count; i += times)
        {
            var visual = _casting[i];
            for (times = 1; i + times < _casting.Count && Joins(times, _casting[i + times - 1], _casting[i + times]);) times++;
            for (var part = 0; part < visual.PartCount; part++)
            {
                var material = visual.Materials[Math.Min(part, visual.Materials.Length - 1)];
                if (material.Blending != Blending.None) continue;
                Use(WorldProgram.ForShadow(material.Surface.Traits | visual.Traits));
                Draw(gl, visual, part, times);
            }
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        Renderer.Aim(camera);
    }

    void Use(WorldProgram program)
    {
        if (_program == program) return;
        _program = program;
        program.Use();
    }

    /// <summary>Draws a part where it is; of a skin so many of its kind.</summary>
    void Draw(GL gl, Visual visual, int part, int times)
    {
        if (visual is SkinnedRenderer skin)
        {
            _palettes.Bind(gl, skin);
            _program!.SetStride(gl, skin.PaletteRows);
            skin.DrawMany(gl, part, times);
        }
        else
        {
            _program!.SetModel(gl, visual.Place);
            visual.Draw(gl, part);
        }
        Gpu.DrawCalls++;
    }

    void Sort(Camera camera)
    {
        _count = 0;
        var (eye, forward) = (camera.Node.Position, camera.Node.Forward);
        foreach (var visual in _seen)
        {
            var bounds = visual.WorldBounds;
            var distance = Vector3.Dot(bounds.Center - eye, forward);
            // What is large lies behind what is small, more often than not.
            var end = distance + bounds.Half.Length();
            for (var part = 0; part < visual.PartCount; part++)
            {
                var material = visual.Materials[Math.Min(part, visual.Materials.Length - 1)];
                if (_count == _items.Length)
                {
                    Array.Resize(ref _items, _count * 2);
                    Array.Resize(ref _keys, _count * 2);
                }
                var queue = QueueOf(camera, material);
                _items[_count] = new(visual, material, part, queue);
                _keys[_count++] = KeyOf(camera, _items[_count - 1], distance, end);
            }
        }
        Array.Sort(_keys, _items, 0, _count);
    }

    /// <summary>Solid things from front to back in coarse steps, so that little is drawn in vain, and by material within a
    /// step; clear ones by order, queue and distance from the back. Among widgets the queue comes first: it is what places
    /// a model between two panels.</summary>
    static ulong KeyOf(Camera camera, in Item item, float distance, float end)
    {
        var queue = (ulong)item.Queue;
        var order = (ulong)(Math.Clamp(item.Visual.SortingOrder, -0x8000, 0x7FFF) + 0x8000);
        var far = 0xFFFFFF - (ulong)Math.Clamp((distance + 1000) * 1000, 0, 0xFFFFFF);
        if (camera.IsFlat) return queue << 40 | order << 24 | far;
        if (queue >= FirstClearQueue) return 1ul << 63 | order << 40 | queue << 24 | far;
        var kind = queue << 48 | (ulong)(uint)item.Material.Surface.Traits << 30;
        // Bodies come first, as their bones lie: few calls are worth more than a few pixels drawn in vain.
        if (item.Visual is SkinnedRenderer skin)
            return kind | ((ulong)(uint)item.Material.Number & 0xFFFF) << 14 | (ulong)(uint)(skin.PaletteStart >> 4) & 0x3FFF;
        return kind | (ulong)Math.Clamp(end / 4, 1, 0xFF) << 40 | (ulong)(uint)item.Material.Number & 0x3FFFFFFF;
    }

    static int QueueOf(Camera camera, Material material)
    {
        var queue = Math.Clamp(material.RenderQueue, 0, 0xFFFF);
        // In the world, what has become clear has to wait for what is behind it. Among widgets the queue says all.
        return !camera.IsFlat && material.Blending != Blending.None && queue < FirstClearQueue ? 3000 : queue;
    }

    /// <summary>Draws items of queues below <paramref name="end"/> and gives the first that was left.</summary>
    int DrawItems(GL gl, int from, int end)
    {
        _program = null;
        _material = null;
        _state = (Blending.Add, true);
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.StencilTest);
        gl.DepthFunc(DepthFunction.Lequal);
        _isMirrored = false;
        gl.FrontFace(FrontFaceDirection.CW);
        gl.ActiveTexture(TextureUnit.Texture0);
        SetState(gl, Blending.None, false);
        var i = from;
        while (i < _count && _items[i].Queue < end)
        {
            var times = 1;
            while (i + times < _count && _items[i + times].Part == _items[i].Part && _items[i + times].Queue < end
                && Joins(times, _items[i + times - 1].Visual, _items[i + times].Visual)) times++;
            Draw(gl, _items[i], times);
            i += times;
        }
        return i;
    }

    void Draw(GL gl, in Item item, int times)
    {
        var (visual, material) = (item.Visual, item.Material);
        var shown = ShownOf(visual);
        if (shown == 0) return;
        var texture = material.Texture.OrNone();
        var traits = material.Surface.Traits | visual.Traits | (texture == null ? Traits.None : Traits.Textured) | (material.Blending == Blending.None
            && (shown < 1 || Hides(visual)) ? Traits.Opened : Traits.None);
        var program = WorldProgram.For(traits, material.Blending == Blending.Add);
        if (program != _program)
        {
            Use(program);
            _material = null;
        }
        if (material != _material)
        {
            _material = material;
            program.SetMaterial(gl, material);
            texture?.Bind(0);
            SetState(gl, material.Blending, material.Surface.IsTwoSided);
        }
        if ((traits & (Traits.Lit | Traits.Skinned)) == Traits.Lit) program.SetLights(gl, _lights.Reaching(visual.WorldBounds, out var count), count);
        if (visual.IsMirrored != _isMirrored)
        {
            _isMirrored = visual.IsMirrored;
            gl.FrontFace(_isMirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        }
        program.SetOpacity(gl, visual.Opacity * shown);
        if ((traits & Traits.Ghost) != 0) DrawDepth(gl, visual, item.Part, times);
        Draw(gl, visual, item.Part, times);
    }

    /// <summary>Of a clear body only the nearest side is seen then: it is no glass doll.</summary>
    void DrawDepth(GL gl, Visual visual, int part, int times)
    {
        gl.ColorMask(false, false, false, false);
        gl.DepthMask(true);
        Draw(gl, visual, part, times);
        gl.DepthMask(false);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>How much is seen of a house or a tree: none when its roof is in the way between eye and subject, or close to it. It comes and
    /// goes in a fifth of a second, at once after a cut.</summary>
    float ShownOf(Visual visual)
    {
        const float seconds = 0.2f, near = 0.4f, slack = 0.3f;
        if (_data.Subject.W == 0 || visual is not MeshRenderer { IsWhole: true } house) return 1;
        if (house.FadedInFrame == Clock.Frames) return house.Shown;
        var isNew = _isCut || house.FadedInFrame != Clock.Frames - 1;
        house.FadedInFrame = Clock.Frames;
        var top = house.Mesh!.Top.Transform(house.Place);
        // Whoever walks along the edge must not see it flicker.
        top = top with { Half = top.Half + new Vector3(1, 0, 1) * (house.Shown < 1 ? near + slack : near) };
        var goal = top.IsCrossed(_data.Eye.AsVector3(), _data.Subject.AsVector3()) ? 0 : 1;
        var step = isNew ? 1 : Clock.Delta / seconds;
        return house.Shown = Math.Clamp(goal, house.Shown - step, house.Shown + step);
    }

    /// <summary>Whether something may stand between the eye and the subject. People never open, nor does what lies on the
    /// ground; the rest is asked, because programs with holes are slow.</summary>
    bool Hides(Visual visual)
    {
        if (_data.Subject.W == 0 || !visual.CastsShadow || visual is not MeshRenderer or SkinnedRenderer) return false;
        var (eye, subject) = (_data.Eye.AsVector3(), _data.Subject.AsVector3());
        var bounds = visual.WorldBounds;
        return (bounds with { Half = bounds.Half + new Vector3(Opening) }).IsCrossed(eye, Vector3.Lerp(eye, subject, 0.93f));
    }

    void SetState(GL gl, Blending blending, bool isTwoSided)
    {
        if (_state == (blending, isTwoSided)) return;
        if (_state.Item1 != blending)
        {
            if (blending == Blending.Hole) BeginHole(gl);
            else if (_state.Item1 == Blending.Hole) EndHole(gl);
            gl.DepthMask(blending == Blending.None);
            if (blending == Blending.None) gl.Disable(EnableCap.Blend);
            else
            {
                gl.Enable(EnableCap.Blend);
                // Colours come multiplied by their alpha; what is added comes with none.
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            }
        }
        if (isTwoSided) gl.Disable(EnableCap.CullFace);
        else gl.Enable(EnableCap.CullFace);
        _state = (blending, isTwoSided);
    }

    void BeginHole(GL gl)
    {
        if (!HasHole) gl.Clear(ClearBufferMask.StencilBufferBit);
        HasHole = true;
        gl.ColorMask(false, false, false, false);
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Always, 1, ~0u);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
    }

    static void EndHole(GL gl)
    {
        gl.ColorMask(true, true, true, true);
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.StencilTest);
    }

    void DrawSky(GL gl, in Matrix4x4 matrix)
    {
        Matrix4x4.Invert(matrix, out var back);
        SetState(gl, Blending.None, true);
        gl.DepthMask(false);
        _sky.Use();
        _sky.Set("unproject", back);
        gl.BindVertexArray(_empty);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Gpu.DrawCalls++;
    }

    /// <summary>Leaves plain ground for whoever draws next.</summary>
    void Leave(GL gl)
    {
        if (_state.Item1 == Blending.Hole) EndHole(gl);
        gl.DepthMask(true);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.DepthTest);
        gl.BindVertexArray(0);
    }
}
