/*
 * Holds the GLSL text with which surfaces, their shadows and the sky are drawn. Frame, Corner,
 * Reaching and Lanterns are pieces spliced into the public programs. Vertex and Fragment make a
 * pair, SkyVertex and SkyFragment another, and Depth places the same bodies in the shadow map that
 * Fragment looks into. Switches such as SKINNED, LIT or WATER cut a text down to one variant, so
 * they, the number ROWS and the version line must stand before it. Both halves of a pair need the
 * same switches, or the values passed between them no longer match.
 */
namespace Lanternway.Engine;

/// <summary>The text of the world's programs. Light is reckoned linear, fog and sky as the screen shows them.</summary>
static class WorldShaders
{
    /// <summary>
    /// The layout is std140 and holds just matrices and vec4s, so whoever fills it must keep this
    /// order: lightPlaces begins at byte 288, lightColors at 800, and the end is at 1312. Fourth
    /// parts carry settings: eye.w moves wind, waves and clouds, sun.w under 0.5 turns shadows off,
    /// fog.w scales the mist. For lanterns(), the w of a place is one over the squared reach: 0.04
    /// ends the light at 5 units, as 1 - 25 * 0.04 is 0. The empty last line gives a directive that
    /// opens the next piece its own line.
    /// </summary>
    const string Frame =
        """
        layout(std140) uniform Frame {
            mat4 viewProjection, shadowMatrix;
            vec4 eye, sun, sunColor, skyLight, groundLight, fog, ranges, skyTop, skyHorizon, subject;
            vec4 lightPlaces[32], lightColors[32];
        };

        """;

    /// <summary>Reckoned for each pixel, or for each corner where the processor does the drawing.</summary>
    const string Lanterns =
        """
        #ifdef SKINNED
        #define lights reaching.xy
        #define lightCount int(reaching.z)
        #else
        uniform uvec2 lights;
        uniform int lightCount;
        #endif

        int light(int i) { return int(((i < 4 ? lights.x : lights.y) >> uint((i & 3) * 8)) & 31u); }

        vec3 lanterns(vec3 at, vec3 n) {
            vec3 sum = vec3(0.0);
            for (int i = 0; i < lightCount; i++) {
                int k = light(i);
                vec3 way = lightPlaces[k].xyz - at;
                float far = max(dot(way, way), 1e-6);
                float near = max(0.0, 1.0 - far * lightPlaces[k].w);
                sum += lightColors[k].rgb * (near * near * max(0.0, dot(n, way) * inversesqrt(far) * 0.75 + 0.25));
            }
            return sum;
        }

        """;

    /// <summary>
    /// place() serves Vertex and Depth alike, so a shadow bends and sways with its body. With a
    /// stride of 61, bone 4 of instance 2 starts at row 2 * 61 + 1 + 4 * 3 = 135; its three rows
    /// are those of a matrix, hence the dot products. Weights must add up to 1, or the body shrinks
    /// towards the origin. The normal comes out with any scale still in it, so its readers
    /// normalize it. Wind grows with the square of uv.y: roots at 0 stand still. For a halo, uv is
    /// an offset in world units, turned to face the eye.
    /// </summary>
    const string Corner =
        """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 normal;
        layout(location = 2) in vec2 uv;
        layout(location = 3) in vec4 color;
        layout(location = 4) in uvec4 joints;
        layout(location = 5) in vec4 weights;
        #ifdef SKINNED
        // For each body a row that tells its lights, then three for each bone.
        layout(std140) uniform Bones { vec4 rows[ROWS]; };
        uniform int stride;
        #endif
        uniform mat4 model;

        void place(out vec3 at, out vec3 facing) {
        #ifdef SKINNED
            ivec4 j = ivec4(joints) * 3 + gl_InstanceID * stride + 1;
            vec4 x = rows[j.x] * weights.x + rows[j.y] * weights.y + rows[j.z] * weights.z + rows[j.w] * weights.w;
            vec4 y = rows[j.x + 1] * weights.x + rows[j.y + 1] * weights.y + rows[j.z + 1] * weights.z + rows[j.w + 1] * weights.w;
            vec4 z = rows[j.x + 2] * weights.x + rows[j.y + 2] * weights.y + rows[j.z + 2] * weights.z + rows[j.w + 2] * weights.w;
            vec4 p = vec4(position, 1.0);
            at = vec3(dot(x, p), dot(y, p), dot(z, p));
            facing = vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz));
        #else
            at = (model * vec4(position, 1.0)).xyz;
            facing = mat3(model) * normal.xyz;
        #endif
        #ifdef WIND
            float gust = sin(eye.w * 1.1 + at.x * 0.35 + at.z * 0.2) + 0.5 * sin(eye.w * 2.7 + at.x * 1.3 + at.z);
            float bend = uv.y * uv.y * 0.09;
            at += vec3(gust, -abs(gust) * 0.3, 0.4 * sin(eye.w * 1.9 + at.z)) * bend;
        #endif
        #ifdef HALO
            vec3 back = normalize(eye.xyz - at);
            vec3 right = normalize(vec3(back.z, 0.0, -back.x));
            at += right * uv.x + cross(back, right) * uv.y + back * 0.25;
        #endif
        }

        """;

    /// <summary>The lights that reach a body: their numbers, and how many.</summary>
    const string Reaching = "uvec3 reaching;\n#endif\n";

    /// <summary>
    /// The opening #ifdef is closed inside Reaching, and Lanterns must follow it, since its macros
    /// read that variable. It is flat because whole numbers cannot be blended between corners, and
    /// main() fills it before lanterns() can ask for it. The first row of a body carries the packed
    /// light numbers as raw bits, so they are reinterpreted, while the count is an ordinary float
    /// and is converted. Each number takes a byte, of which five bits count: light 5 is the second
    /// byte of lights.y. shadowAt and warmth are written only under LIT. A halo is gone at 2 units
    /// and half there at 6.5.
    /// </summary>
    public const string Vertex = Frame + Corner + "#ifdef SKINNED\nflat out " + Reaching + Lanterns +
        """
        out vec3 at;
        out vec3 facing;
        out vec4 tint;
        out vec2 texel;
        out vec3 shadowAt;
        #ifdef CORNERLIGHTS
        out vec3 warmth;
        #endif

        void main() {
        #ifdef SKINNED
            vec4 about = rows[gl_InstanceID * stride];
            reaching = uvec3(floatBitsToUint(about.xy), uint(about.z));
        #endif
            place(at, facing);
            tint = color;
        #ifdef HALO
            // Close to the eye they would lie over everything like fog, one over the other.
            tint *= smoothstep(2.0, 11.0, distance(at, eye.xyz));
        #endif
            texel = uv;
            gl_Position = viewProjection * vec4(at, 1.0);
        #ifdef LIT
            // Looking up a little in front of the surface keeps it from shading itself.
            vec3 n = normalize(facing);
            vec3 off = (n + sun.xyz) * ranges.z * 1.8;
        #ifdef RIM
            // Neither does a body's own hair or sleeve, which would leave blots on it.
            off += sun.xyz * 0.65;
        #endif
            shadowAt = (shadowMatrix * vec4(at + off, 1.0)).xyz;
        #ifdef CORNERLIGHTS
            warmth = lanterns(at, n);
        #endif
        #endif
        }
        """;

    /// <summary>
    /// shadowMatrix leads to places from 0 to 1, which Fragment can use for its lookup as they are.
    /// To draw with the same matrix, they are stretched to clip space here: 0.5 becomes 0, and 1
    /// stays 1. Depth is stretched too, so that what the usual depth range stores is again what
    /// Fragment compares with. Neither side divides by w, so the matrix must keep w at 1, as a
    /// parallel projection does. SKINNED and WIND have to be set as for the visible body, or the
    /// shadow parts from it.
    /// </summary>
    public const string Depth = Frame + Corner +
        """
        void main() {
            vec3 at, facing;
            place(at, facing);
            gl_Position = shadowMatrix * vec4(at, 1.0);
            gl_Position.xyz = gl_Position.xyz * 2.0 - 1.0;
        }
        """;

    /// <summary>
    /// Colours leave multiplied by their cover; ADDED leaves cover at 0, so such blending only adds
    /// light. Under LIT, colours are squared to make them linear and tone() bends them back,
    /// reaching 1 at a light of about 1.93; fog comes after it, being a screen colour already.
    /// WATER needs LIT beside it, for shadowAt and warmth. Without CORNERLIGHTS, warmth is a macro
    /// and needs a local n. OPENED spends opacity on its grains, so it is not multiplied in again.
    /// In BURN, a spot of 0.6 has heat 0.3 at life 0.7 and none at 0.4.
    /// </summary>
    public const string Fragment = Frame + "#ifdef SKINNED\nflat in " + Reaching + Lanterns +
        """
        in vec3 at;
        in vec3 facing;
        in vec4 tint;
        in vec2 texel;
        in vec3 shadowAt;
        #ifdef CORNERLIGHTS
        in vec3 warmth;
        #else
        #define warmth lanterns(at, n)
        #endif
        out vec4 result;

        uniform sampler2D picture;
        uniform sampler2DShadow shadows;
        uniform vec4 color;
        uniform vec4 rim;
        uniform vec4 clip;
        uniform float opacity;

        float sunlight() {
            if (sun.w < 0.5) return 1.0;
            vec2 edge = abs(shadowAt.xy * 2.0 - 1.0);
            float fade = smoothstep(0.8, 1.0, max(edge.x, edge.y));
            if (fade >= 1.0) return 1.0;
            float open;
            if (ranges.w > 0.5) {
                vec2 pixel = 1.0 / vec2(textureSize(shadows, 0));
        #ifdef CORNERLIGHTS
                // Two looks have to do where the processor draws.
                open = 0.5 * (texture(shadows, shadowAt + vec3(vec2(-0.9, -0.9) * pixel, 0.0)) + texture(shadows, shadowAt + vec3(vec2(0.9, 0.9) * pixel, 0.0)));
        #else
                open = texture(shadows, shadowAt + vec3(vec2(-0.6, -1.7) * pixel, 0.0))
                     + texture(shadows, shadowAt + vec3(vec2(1.7, -0.6) * pixel, 0.0))
                     + texture(shadows, shadowAt + vec3(vec2(0.6, 1.7) * pixel, 0.0))
                     + texture(shadows, shadowAt + vec3(vec2(-1.7, 0.6) * pixel, 0.0));
                open *= 0.25;
        #endif
            } else open = texture(shadows, shadowAt);
            return mix(open, 1.0, fade);
        }

        #ifdef WATER
        // Lanterns draw long streaks on the water, below themselves.
        vec3 shimmer(vec3 mirrored) {
            vec3 sum = vec3(0.0);
            for (int i = 0; i < lightCount; i++) {
                int k = light(i);
                vec3 way = lightPlaces[k].xyz - at;
                float far = max(dot(way, way), 1e-6);
                float aim = max(0.0, dot(mirrored, way) * inversesqrt(far));
                aim *= aim; aim *= aim; aim *= aim; aim *= aim; aim *= aim; aim *= aim;
                sum += lightColors[k].rgb * (aim * max(0.0, 1.0 - far * lightPlaces[k].w * 0.4));
            }
            return sum * 0.7;
        }
        #endif

        // A gentle shoulder, and the screen's own curve in the same stroke.
        vec3 tone(vec3 light) { return light / (light + 0.27) * 1.14; }

        #ifdef OPENED
        // A small round opening with a frayed edge in whatever stands between the eye and the subject. What fades does so in grains, too:
        // it stays solid for all that is behind it.
        void open() {
            vec3 sight = subject.xyz - eye.xyz, way = at - eye.xyz;
            float share = dot(way, sight) / dot(sight, sight);
            float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
            if (grain >= opacity || share < 0.93 && length(way - sight * share) < subject.w * share * (1.0 - 0.25 * grain)) discard;
        }
        #endif

        void main() {
        #ifdef OPENED
            open();
        #endif
            float mist = clamp((distance(at, eye.xyz) - ranges.x) * ranges.y, 0.0, 1.0) * fog.w;
            vec4 base = tint;
        #ifdef LIT
            base.rgb *= base.rgb;
        #else
            base.rgb *= base.a;
        #endif
        #ifdef TEXTURED
            vec4 t = texture(picture, texel);
        #ifdef LIT
            t.rgb *= t.rgb;
            if (t.a < 0.4) discard;
        #endif
            base *= t;
        #endif

        #ifdef WATER
            // The sum of a few slow waves; their slopes tilt the surface.
            vec2 w = at.xz;
            float s = eye.w;
            vec2 slope = vec2(0.6, 0.8) * cos(dot(w, vec2(0.9, 1.2)) + s * 0.9) * 0.5
                       + vec2(-0.9, 0.4) * cos(dot(w, vec2(-2.3, 1.1)) + s * 1.3) * 0.35
                       + vec2(0.3, -1.0) * cos(dot(w, vec2(1.7, -4.9)) + s * 1.7) * 0.25
                       + vec2(0.7, 0.8) * cos(dot(w, vec2(6.1, 7.3)) + s * 2.1) * 0.3;
            vec3 look = at - eye.xyz;
            float away = length(look);
            look /= away;
            // Far waves lie closer than the pixels, so they are smoothed out.
            slope *= min(1.0, 14.0 / away);
            vec3 n = normalize(vec3(slope.x * 0.13, 1.0, slope.y * 0.13));
            vec3 mirrored = reflect(look, n);
            float open = sunlight();
            vec3 light = sunColor.rgb * (0.55 * max(0.0, dot(n, sun.xyz)) * open + 0.08) + skyLight.rgb;
            vec3 lit = base.rgb * light + warmth * base.rgb + shimmer(mirrored);
            float glint = pow(max(0.0, dot(mirrored, sun.xyz)), 220.0) * open;
            vec3 shown = tone(lit);
            float slant = clamp(1.0 - dot(-look, n), 0.0, 1.0);
            float skyward = slant * slant * slant;
            vec3 above = mix(skyHorizon.rgb, skyTop.rgb, clamp(mirrored.y * 1.4, 0.0, 1.0));
            shown = mix(shown, above, 0.1 + 0.75 * skyward + 0.07 * slope.y);
            // A bright line that breathes along the bank, and a fainter one that follows it.
            float reach = texel.x + 0.06 * sin(dot(w, vec2(3.1, 2.3)) + s * 1.2) + 0.04 * sin(s * 0.8 + w.x);
            float line = smoothstep(0.02, 0.07, reach) * (1.0 - smoothstep(0.09, 0.16, reach)) + 0.2 * smoothstep(0.4, 0.44, reach) * (1.0 - smoothstep(0.47, 0.55, reach));
            line *= 0.55 + 0.45 * sin(dot(w, vec2(1.4, -1.1)) + 1.5 * sin(w.x * 0.7) + s * 0.3);
            shown += line * 0.35 * vec3(1.0, 0.96, 0.86) + glint * vec3(1.0, 0.78, 0.52);
            float cover = clamp(base.a + (skyward * 0.5 + line * 0.6) * min(1.0, base.a * 4.0), 0.0, 1.0) * color.a;
            result = vec4(mix(shown, fog.rgb, mist) * cover, cover);
        #elif defined(LIT)
            vec3 n = normalize(facing);
            float front = dot(n, sun.xyz) * 0.9 + 0.1;
            float open = front > 0.0 ? front * sunlight() : 0.0;
            vec3 light = sunColor.rgb * open + mix(groundLight.rgb, skyLight.rgb, n.y * 0.5 + 0.5);
            light += warmth;
        #ifdef RIM
            // People are lighter than the ground, above all from above, and have a soft light from the viewer's side.
            vec3 look = normalize(eye.xyz - at);
            float turned = max(0.0, dot(n, look));
            light = light * (1.0 + 0.25 * max(0.0, n.y)) + vec3(0.26, 0.23, 0.22) * turned;
        #endif
            vec3 shown = tone(base.rgb * color.rgb * color.rgb * light);
        #ifdef RIM
            float thin = 1.0 - turned;
            shown += rim.rgb * (thin * thin * thin * rim.a * (0.6 + 0.4 * n.y));
        #endif
            result = vec4(mix(shown, fog.rgb, mist) * color.a, color.a);
        #else
            vec4 shown = base * vec4(color.rgb * color.a, color.a);
        #ifdef GHOST
            vec3 look = normalize(eye.xyz - at);
            float thin = 1.0 - abs(dot(normalize(facing), look));
            shown = vec4(color.rgb, 1.0) * (color.a * (0.25 + 0.75 * thin));
        #endif
        #ifdef GRAY
            shown.rgb = vec3(dot(shown.rgb, vec3(0.3, 0.59, 0.11)));
        #endif
        #ifdef CLIPPED
            if (at.x < clip.x || at.y < clip.y || at.x > clip.z || at.y > clip.w) discard;
        #endif
        #ifdef BURN
            // Life is taken from the heat: as it ends, cool spots go first and the shape thins into streaks.
        #ifdef TEXTURED
            float hot = t.r;
        #else
            float hot = 1.0;
        #endif
            float heat = clamp(hot - 1.0 + tint.a * color.a, 0.0, 1.0);
            vec3 glow = mix(rim.rgb, tint.rgb * color.rgb, smoothstep(0.08, 0.42, heat));
            glow = mix(glow, vec3(1.0, 0.99, 0.96), smoothstep(0.5, 0.85, heat));
            shown = vec4(glow, 1.0) * (smoothstep(0.0, 0.3, heat) * rim.a);
        #endif
        #ifdef ADDED
            result = vec4(shown.rgb * (1.0 - mist), 0.0);
        #else
            result = vec4(mix(shown.rgb, fog.rgb * shown.a, mist), shown.a);
        #endif
        #ifndef OPENED
            result *= opacity;
        #endif
        #endif
        }
        """;

    /// <summary>
    /// Needs no vertex data, just a draw of three corners as one triangle: numbers 0, 1 and 2 give
    /// (-1, -1), (3, -1) and (-1, 3), which covers the whole screen without a seam. Its depth is
    /// that of the far plane, so a depth test that demands strictly less than a cleared 1 would
    /// reject it. The way is the far point less the near one, each divided by its own w first,
    /// because unproject gives homogeneous places. It is passed on at its full length and
    /// normalized for each pixel, since unit vectors would not blend evenly between corners.
    /// </summary>
    public const string SkyVertex =
        """
        uniform mat4 unproject;
        out vec3 way;
        void main() {
            vec2 corner = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
            gl_Position = vec4(corner, 1.0, 1.0);
            vec4 far = unproject * gl_Position;
            vec4 near = unproject * vec4(corner, -1.0, 1.0);
            way = far.xyz / far.w - near.xyz / near.w;
        }
        """;

    /// <summary>
    /// The colour climbs fast from the horizon: at a height of 0.5 it is already 80 percent skyTop.
    /// The sun is two powers of one cosine, the 8th for a wide glow and the 192nd for the disc.
    /// Dividing by the height lays the clouds on a flat ceiling; the added 0.14 keeps that finite
    /// at the horizon, where they fade out anyway. Their three weights add up to 1, so the
    /// thresholds after them hold. With fog on, the sky is pure fog below -0.02 and free of it from
    /// 0.16, so distant ground in the same fog colour meets it without an edge.
    /// </summary>
    public const string SkyFragment = Frame +
        """
        in vec3 way;
        out vec4 result;

        float hash(vec2 p) { p = fract(p * vec2(0.3183099, 0.3678794) + 0.1); return fract(17.0 * p.x * p.y * (p.x + p.y) * 7.0); }

        float cloud(vec2 p) {
            vec2 i = floor(p), f = fract(p);
            f = f * f * (3.0 - 2.0 * f);
            return mix(mix(hash(i), hash(i + vec2(1.0, 0.0)), f.x), mix(hash(i + vec2(0.0, 1.0)), hash(i + vec2(1.0, 1.0)), f.x), f.y);
        }

        void main() {
            vec3 d = normalize(way);
            float up = max(0.0, d.y);
            vec3 c = mix(skyHorizon.rgb, skyTop.rgb, 1.0 - exp(-up * 3.2));
            float toSun = max(0.0, dot(d, sun.xyz));
            float t2 = toSun * toSun, t8 = t2 * t2 * t2 * t2;
            c += vec3(0.30, 0.17, 0.06) * t8 + vec3(0.5, 0.38, 0.22) * pow(t8, 24.0);
            // Long thin clouds that take the sun's colour from below.
            vec2 p = d.xz / (up + 0.14) * vec2(0.7, 1.9) + vec2(eye.w * 0.008, 0.0);
            float wisp = cloud(p) * 0.55 + cloud(p * 2.3 + 5.0) * 0.3 + cloud(p * 5.1 + 9.0) * 0.15;
            wisp = smoothstep(0.48, 0.85, wisp) * smoothstep(0.02, 0.2, up);
            c = mix(c, skyHorizon.rgb + vec3(0.05, 0.02, 0.0) + toSun * toSun * vec3(0.12, 0.05, 0.0), wisp * 0.55);
            c = mix(fog.rgb, c, fog.w > 0.5 ? smoothstep(-0.02, 0.16, d.y) : 1.0);
            // A grain below one step of colour keeps wide gradients from showing bands.
            float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
            result = vec4(c + (grain - 0.5) / 255.0, 1.0);
        }
        """;
}
