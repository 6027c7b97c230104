#pragma once
// Only for WorldPainter. Colours are squared on their way in and rooted on their way out, so that light adds up; then
// they get some more contrast.

namespace WorldShaders {

// Whatever has a mesh. Light is worked out for each corner, since there are far fewer of them than pixels. What few
// surfaces need costs only them: they are RICH, or HATCHED. Their fog is worked out for each pixel, too.
inline constexpr const char* kSurfaceVertex = R"(
layout(location = 0) in vec3 place;   // seen from its bone
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;   // alpha below 1: shines by itself
layout(location = 3) in vec2 bone;
layout(location = 4) in vec4 pull;    // of a blend shape, and its number
layout(location = 8) in vec4 furtherPull;
uniform vec4 bones[192];
uniform float weights[8];
uniform mat4 toScreen, toShadow;
uniform vec3 eye, toSun, sun, skyLight, skyRise, skyFall, tint, shine;
uniform vec4 fog;  // by distance, by its square; thins out from z on by w
uniform vec4 lamps[4];
uniform vec3 lampColors[4];
uniform int lampCount;
uniform float mostLight;  // that all its lights together may bring; 0: any
uniform vec3 fogColor, skyColor;  // at the horizon, and what the sky above has more
out vec3 shade, sunlit, shadowAt;
#if defined RICH || defined HATCHED
out vec2 haze;  // how clear the air is, and how high the sky behind it: far things pale into that
#else
vec2 haze;
#endif
#ifdef RICH
layout(location = 5) in vec4 join;    // seen from a second bone, and how much of it hangs there
layout(location = 6) in vec2 texturePlace;
uniform vec4 texturePart;             // scale and offset
uniform vec3 add, shadeTint, sway;
uniform vec4 rim, sheen, glint;       // alpha: how narrow
uniform float fogInfluence;
out vec3 extra, own;
out float glints;
out vec2 at;
#endif
void main() {
    int b = int(bone.x) * 3;
    vec3 pulled = pull.xyz * weights[int(pull.w)] + furtherPull.xyz * weights[int(furtherPull.w)];
    vec4 p = vec4(place + pulled, 1.0);
    vec3 world = vec3(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p));
    vec3 n = vec3(dot(bones[b].xyz, normal), dot(bones[b + 1].xyz, normal), dot(bones[b + 2].xyz, normal));
#ifdef RICH
    int c = int(bone.y) * 3;
    vec4 q = vec4(join.xyz + pulled, 1.0);
    world = mix(world, vec3(dot(bones[c], q), dot(bones[c + 1], q), dot(bones[c + 2], q)), join.w);
    n = mix(n, vec3(dot(bones[c].xyz, normal), dot(bones[c + 1].xyz, normal), dot(bones[c + 2].xyz, normal)), join.w);
    world += sway * max(place.y, 0.0);
#endif
    n = normalize(n);
    vec3 surface = color.rgb * color.rgb * tint;
    vec3 view = eye - world;
    float distance = length(view);
    vec3 light = skyLight + skyRise * max(n.y, 0.0) + skyFall * min(n.y, 0.0), whole = skyLight + sun;
    for (int i = 0; i < lampCount; ++i) {
        vec3 way = lamps[i].xyz - world;
        float near = max(1.0 - length(way) / lamps[i].w, 0.0);
        vec3 lamp = lampColors[i] * near * near;
        whole += lamp;
        light += lamp * (0.5 + 0.5 * dot(n, normalize(way)));
    }
    // Like an eye that gets used to it, to its colour by half: all sides alike, so that colours and shading stay.
    vec3 eased = vec3(1.0);
    if (mostLight > 0.0)
        eased = min(mostLight / mix(vec3(max(whole.r, max(whole.g, whole.b))), whole, 0.5), 1.0);
    shade = surface * light * eased + surface * (1.0 - color.a) * shine;
    float facing = max(dot(n, toSun), 0.0);
    // What light only grazes soaks it up: on its way along a wall, each pixel of a shadow would be a long tooth.
    sunlit = surface * sun * (facing * clamp(facing * 8.0 - 0.6, 0.0, 1.0)) * eased;
    // Beside a lamp, what the moon doesn't reach would be as orange as its light: there, shadows are only darker.
    const vec3 luma = vec3(0.3, 0.59, 0.11);
    float ofLamps = min(3.0 - 3.0 * dot(skyLight + sun, luma) / max(dot(whole, luma), 0.0001), 1.0);
    vec3 both = shade + sunlit;
    vec3 taken = mix(sunlit, both * (dot(sunlit, luma) / max(dot(both, luma), 0.0001)), ofLamps);
    shade += sunlit - taken;
    sunlit = taken;
    // Too much light would bleach it, channel by channel.
    vec3 most = shade + sunlit;
    float bright = max(max(most.r, max(most.g, most.b)), 1.0);
    shade /= bright;
    sunlit /= bright;
    // What light grazes is seen from further off, or beams and the like would throw specks on their own wall.
    shadowAt = (toShadow * vec4(world + n * max(0.12 - 0.15 * facing, 0.06), 1.0)).xyz;
    haze.x = exp2(-distance * (fog.x + distance * fog.y)) * clamp(fog.z - distance * fog.w, 0.0, 1.0);
    haze.y = 1.0 - exp(min(view.y / distance, 0.0) * 3.5);
#if !defined RICH && !defined HATCHED
    shade = mix(fogColor + skyColor * haze.y, min(shade, 1.0), haze.x);
    sunlit *= haze.x;
#endif
#ifdef RICH
    view /= distance;
    shade *= shadeTint;
    float edge = 1.0 - max(dot(n, view), 0.0);
    extra = add + rim.rgb * pow(edge, rim.a * 3.0) + sheen.rgb * pow(edge, sheen.a * 3.0);
    glints = glint.a > 0.0 ? pow(max(dot(n, normalize(view + toSun)), 0.0), glint.a) : 0.0;
    haze.x = mix(1.0, haze.x, fogInfluence);
    at = vec2(texturePlace.x, texturePlace.y) * texturePart.xy + texturePart.zw;
    at.y = 1.0 - at.y;
    own = place;
#endif
    gl_Position = toScreen * vec4(world, 1.0);
})";
inline constexpr const char* kSurfaceFragment = R"(
in vec3 shade, sunlit, shadowAt;
uniform sampler2DShadow shadow;
uniform float opacity;
#if defined RICH || defined HATCHED
in vec2 haze;
uniform vec3 fogColor, skyColor;
uniform vec4 hatch;       // strokes in the shadows: their shift, fineness, how much of their colour, the light they leave
uniform vec3 hatchColor;
#endif
out vec4 color;
#ifdef RICH
in vec3 extra, own;
in float glints;
in vec2 at;
uniform sampler2D picture;
uniform vec3 web;  // the colour of shining threads that grow over it from below
uniform vec4 webPlace;  // how far they are from their start, and how far they have drifted
uniform vec3 grayColor;
uniform vec4 glint;
uniform float gray, negative;
#endif
void main() {
    float lit = texture(shadow, shadowAt);
    vec2 side = abs(shadowAt.xy - 0.5);
    lit = min(max(lit, max(side.x, side.y) * 12.0 - 5.0), 1.0);  // outside the map, all is in the sun
    vec3 seen = shade + sunlit * lit;
#if defined RICH || defined HATCHED
    if (hatch.w < 1.0) {
        float dark = 1.0 - min(dot(sunlit, vec3(4.0)) * lit, 1.0);
        float line = abs(fract((gl_FragCoord.x + gl_FragCoord.y) * hatch.y * 0.03 + hatch.x) * 2.0 - 1.0);
        float stroke = dark * smoothstep(0.4, 0.6, line);
        seen *= mix(vec3(1.0), mix(vec3(1.0), hatchColor, hatch.z) * hatch.w, stroke);
    }
#endif
#ifdef RICH
    vec4 pixel = texture(picture, at);
    if (pixel.a < 0.3)
        discard;
    seen = seen * pixel.rgb * pixel.rgb + extra + glint.rgb * glints * lit;
    vec3 wave = sin(own * 7.0 + webPlace.zwz * 6.28);
    float thread = 1.0 - abs(wave.x + wave.y + wave.z) / 3.0;
    seen += web * pow(thread, 9.0) * (1.0 - smoothstep(-webPlace.y, 0.05 - webPlace.y, own.y * 0.3));
    seen = mix(seen, dot(min(seen, 1.0), vec3(0.3, 0.59, 0.11)) * grayColor, gray);
#endif
    seen = min(seen, 1.0);
#if defined RICH || defined HATCHED
    seen = mix(fogColor + skyColor * haze.y, seen, haze.x);
#endif
    seen = sqrt(seen);
    seen = seen * (0.55 + seen * (1.35 - 0.9 * seen));
#ifdef RICH
    seen = mix(seen, 1.0 - seen, negative);
#endif
    color = vec4(seen, opacity);
})";

// Marks on the ground, signs and the like: their own colours, whatever the light. They come a little nearer, without
// changing their place in the picture, so that uneven ground doesn't hide them.
// With MIRROR, the picture lies on the screen instead of on the surface.
inline constexpr const char* kMarkVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 2) in vec4 color;
layout(location = 6) in vec2 texturePlace;
uniform vec4 bones[3];
uniform mat4 toScreen;
uniform vec3 eye;
uniform vec4 tint, texturePart;
out vec4 own;
out vec2 at;
#ifdef MIRROR
out vec3 screen;
#endif
void main() {
    vec4 p = vec4(place, 1.0);
    vec3 world = vec3(dot(bones[0], p), dot(bones[1], p), dot(bones[2], p));
    own = color * tint;
    at = texturePlace * texturePart.xy + texturePart.zw;
    at.y = 1.0 - at.y;
#ifdef MIRROR
    gl_Position = toScreen * vec4(world, 1.0);
    screen = gl_Position.xyw;
#else
    gl_Position = toScreen * vec4(mix(world, eye, 0.025), 1.0);
#endif
})";
inline constexpr const char* kMarkFragment = R"(
in vec4 own;
in vec2 at;
uniform sampler2D picture;
out vec4 color;
#ifdef MIRROR
in vec3 screen;
void main() { color = own * vec4(texture(picture, screen.xy / screen.z * 0.5 + 0.5).rgb, 1.0); }
#else
void main() { color = own * texture(picture, at); }
#endif
)";

inline constexpr const char* kShadowVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 3) in float bone;
uniform vec4 bones[192];
uniform mat4 toScreen;
void main() {
    int b = int(bone) * 3;
    vec4 p = vec4(place, 1.0);
    gl_Position = toScreen * vec4(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p), 1.0);
})";
inline constexpr const char* kShadowFragment = "void main() {}";

// The far sides of a body that is a little larger.
inline constexpr const char* kOutlineVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 3) in float bone;
layout(location = 7) in vec3 away;
uniform vec4 bones[192];
uniform mat4 toScreen;
uniform vec3 eye;
uniform float width;
void main() {
    int b = int(bone) * 3;
    vec4 p = vec4(place, 1.0);
    vec3 world = vec3(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p));
    vec3 way = normalize(vec3(dot(bones[b].xyz, away), dot(bones[b + 1].xyz, away), dot(bones[b + 2].xyz, away)));
    gl_Position = toScreen * vec4(world + way * width * length(eye - world), 1.0);
})";
inline constexpr const char* kOutlineFragment = R"(
uniform vec3 tint;
out vec4 color;
void main() { color = vec4(tint, 1.0); })";

inline constexpr const char* kWaterVertex = R"(
layout(location = 0) in vec3 place;
uniform vec4 bones[3];
uniform mat4 toScreen, toShadow;
out vec3 world, shadowAt;
void main() {
    vec4 p = vec4(place, 1.0);
    world = vec3(dot(bones[0], p), dot(bones[1], p), dot(bones[2], p));
    shadowAt = (toShadow * vec4(world, 1.0)).xyz;
    gl_Position = toScreen * vec4(world, 1.0);
})";
inline constexpr const char* kWaterFragment = R"(
in vec3 world, shadowAt;
uniform sampler2DShadow shadow;
uniform vec3 eye, toSun, sun, skyLight, fogColor, tint;
uniform vec4 fog;
uniform vec2 scroll;
uniform float time, relief, glint;
uniform vec4 glintFrom;   // and how much of the glints comes from there in place of the sun
out vec4 color;
void main() {
    vec2 p = world.xz + scroll;
    vec2 wave = vec2(0.05 * sin(p.x * 1.7 + time * 1.3) + 0.04 * sin(p.y * 2.9 - p.x + time * 1.9),
                     0.05 * sin(p.y * 1.9 + time * 1.1) + 0.04 * sin(p.x * 3.1 + p.y - time * 1.7)) * relief;
    vec3 n = normalize(vec3(wave.x, 1.0, wave.y));
    vec3 view = eye - world;
    float distance = length(view);
    view /= distance;
    float mirror = 0.08 + 0.92 * pow(1.0 - max(dot(n, view), 0.0), 4.0);
    vec3 mirrored = reflect(-view, n);
    float glints = glint * mix(pow(max(dot(mirrored, toSun), 0.0), 120.0),
                               pow(max(dot(mirrored, glintFrom.xyz), 0.0), 120.0), glintFrom.w);
    float lit = texture(shadow, shadowAt);
    vec3 light = tint * (skyLight * 1.38 + sun * 0.4 * lit);
    vec3 seen = min(mix(light, fogColor * 1.1, mirror) + sun * glints * lit * 2.0, 1.0);
    float clear = exp2(-distance * (fog.x + distance * fog.y)) * clamp(fog.z - distance * fog.w, 0.0, 1.0);
    seen = sqrt(mix(fogColor, seen, clear));
    color = vec4(seen * (0.55 + seen * (1.35 - 0.9 * seen)), 0.72 + 0.28 * mirror);
})";

// One triangle that covers everything.
inline constexpr const char* kSkyVertex = R"(
uniform vec3 right, up, forward;
out vec3 way;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    way = forward + right * corner.x + up * corner.y;
    gl_Position = vec4(corner, 1.0, 1.0);
})";
inline constexpr const char* kSkyFragment = R"(
in vec3 way;
uniform vec3 horizon, skyColor, toSun, sun;
uniform sampler2D clouds;
uniform vec2 cloudTurn;
uniform float cloudy;
out vec4 color;
void main() {
    vec3 w = normalize(way);
    vec3 seen = horizon + skyColor * (1.0 - exp(-max(w.y, 0.0) * 3.5));
    vec2 p = vec2(dot(w.xz, cloudTurn), dot(w.xz, vec2(-cloudTurn.y, cloudTurn.x))) / (max(w.y, 0.0) + 0.18);
    float cloud = texture(clouds, p * 0.17).r * smoothstep(0.02, 0.22, w.y) * cloudy;
    seen = mix(seen, horizon * 0.6 + sun * 0.45, cloud);
    float near = max(dot(w, toSun), 0.0), glow = near * near * near * near;
    seen += sun * (0.06 * glow * glow + smoothstep(0.9985, 0.9993, near) * (1.0 - cloud));
    seen = sqrt(min(seen, 1.0));
    color = vec4(seen * (0.55 + seen * (1.35 - 0.9 * seen)), 1.0);
})";

inline constexpr const char* kSparkVertex = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 corner;  // and the shape
layout(location = 2) in vec4 color;
uniform mat4 toScreen;
out vec2 at;
flat out int shape;
out vec4 tint;
void main() {
    at = corner.xy;
    shape = int(corner.z);
    tint = color;
    gl_Position = toScreen * vec4(place, 1.0);
})";
inline constexpr const char* kSparkFragment = R"(
in vec2 at;
flat in int shape;
in vec4 tint;
out vec4 color;
void main() {
    float far = length(at), ring = max(1.0 - abs(far - 0.86) * 8.0, 0.0);
    float part = max(1.0 - far * far, 0.0);
    part *= part;
    if (shape == 1)  // a circle
        part = ring;
    if (shape == 2)  // an arc, narrow at its ends
        part = max(1.0 - abs(far - 0.8) / (0.2 * max(at.y, 0.001)), 0.0) * step(0.0, at.y);
    if (shape == 3)  // a bar
        part = (1.0 - at.x * at.x) * min((1.0 - abs(at.y)) * 4.0, 1.0);
    if (shape == 4)  // a piece of a line
        part = min((1.0 - abs(at.x)) * 4.0, 1.0);
    color = tint * part;
})";

}  // namespace WorldShaders
