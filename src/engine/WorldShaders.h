#pragma once
// Only for WorldPainter. Colours are squared on their way in and rooted on their way out, so that light adds up; then
// they get some more contrast.

namespace WorldShaders {

// Whatever has a mesh. Light is worked out for each corner, since there are far fewer of them than pixels.
inline constexpr const char* kSurfaceVertex = R"(#version 300 es
layout(location = 0) in vec3 place;   // seen from its bone
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;   // alpha below 1: shines by itself
layout(location = 3) in float bone;
layout(location = 4) in vec4 pull;    // of a blend shape, and its number
uniform vec4 bones[192];
uniform float weights[8];
uniform mat4 toScreen, toShadow;
uniform vec3 eye, toSun, sun, skyLight, tint, add, rim;
uniform vec2 fog;
uniform vec4 lamps[4];
uniform vec3 lampColors[4];
uniform int lampCount;
out vec3 shade, sunlit, shadowAt;
out float clear;
void main() {
    int b = int(bone) * 3;
    vec4 p = vec4(place + pull.xyz * weights[int(pull.w)], 1.0);
    vec3 world = vec3(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p));
    vec3 n = normalize(vec3(dot(bones[b].xyz, normal), dot(bones[b + 1].xyz, normal), dot(bones[b + 2].xyz, normal)));
    vec3 own = color.rgb * color.rgb * tint;
    vec3 view = eye - world;
    float distance = length(view);
    vec3 light = skyLight * (n.y * 0.275 + 0.725);
    for (int i = 0; i < lampCount; ++i) {
        vec3 way = lamps[i].xyz - world;
        float near = max(1.0 - length(way) / lamps[i].w, 0.0);
        light += lampColors[i] * near * near * (0.5 + 0.5 * dot(n, normalize(way)));
    }
    float edge = 1.0 - max(dot(n, view / distance), 0.0);
    shade = own * light + own * (1.0 - color.a) * 4.0 + add + rim * edge * edge * edge;
    sunlit = own * sun * max(dot(n, toSun), 0.0);
    shadowAt = (toShadow * vec4(world + n * 0.06, 1.0)).xyz;
    clear = clamp((fog.y - distance) / (fog.y - fog.x), 0.0, 1.0);
    gl_Position = toScreen * vec4(world, 1.0);
})";
inline constexpr const char* kSurfaceFragment = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
in vec3 shade, sunlit, shadowAt;
in float clear;
uniform sampler2DShadow shadow;
uniform vec3 fogColor;
uniform float opacity, gray;
out vec4 color;
void main() {
    float lit = texture(shadow, shadowAt);
    vec2 side = abs(shadowAt.xy - 0.5);
    lit = min(max(lit, max(side.x, side.y) * 12.0 - 5.0), 1.0);  // outside the map, all is in the sun
    vec3 seen = min(shade + sunlit * lit, 1.0);
    seen = mix(seen, vec3(dot(seen, vec3(0.3, 0.59, 0.11))), gray);
    seen = sqrt(mix(fogColor, seen, clear));
    color = vec4(seen * (0.55 + seen * (1.35 - 0.9 * seen)), opacity);
})";

inline constexpr const char* kShadowVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 3) in float bone;
uniform vec4 bones[192];
uniform mat4 toScreen;
void main() {
    int b = int(bone) * 3;
    vec4 p = vec4(place, 1.0);
    gl_Position = toScreen * vec4(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p), 1.0);
})";
inline constexpr const char* kShadowFragment = R"(#version 300 es
precision mediump float;
void main() {})";

inline constexpr const char* kWaterVertex = R"(#version 300 es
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
inline constexpr const char* kWaterFragment = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
in vec3 world, shadowAt;
uniform sampler2DShadow shadow;
uniform vec3 eye, toSun, sun, skyLight, fogColor, tint;
uniform vec2 fog;
uniform float time;
out vec4 color;
void main() {
    vec2 p = world.xz;
    vec3 n = normalize(vec3(0.05 * sin(p.x * 1.7 + time * 1.3) + 0.04 * sin(p.y * 2.9 - p.x + time * 1.9), 1.0,
                            0.05 * sin(p.y * 1.9 + time * 1.1) + 0.04 * sin(p.x * 3.1 + p.y - time * 1.7)));
    vec3 view = eye - world;
    float distance = length(view);
    view /= distance;
    float mirror = 0.08 + 0.92 * pow(1.0 - max(dot(n, view), 0.0), 4.0);
    float glint = pow(max(dot(reflect(-view, n), toSun), 0.0), 120.0);
    float lit = texture(shadow, shadowAt);
    vec3 light = tint * (skyLight + sun * 0.4 * lit);
    vec3 seen = min(mix(light, fogColor * 1.1, mirror) + sun * glint * lit * 2.0, 1.0);
    float clear = clamp((fog.y - distance) / (fog.y - fog.x), 0.0, 1.0);
    seen = sqrt(mix(fogColor, seen, clear));
    color = vec4(seen * (0.55 + seen * (1.35 - 0.9 * seen)), 0.72 + 0.28 * mirror);
})";

// One triangle that covers everything.
inline constexpr const char* kSkyVertex = R"(#version 300 es
uniform vec3 right, up, forward;
out vec3 way;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    way = forward + right * corner.x + up * corner.y;
    gl_Position = vec4(corner, 1.0, 1.0);
})";
inline constexpr const char* kSkyFragment = R"(#version 300 es
precision highp float;
in vec3 way;
uniform vec3 horizon, zenith, toSun, sun;
out vec4 color;
void main() {
    vec3 w = normalize(way);
    vec3 seen = mix(horizon, zenith, 1.0 - exp(-max(w.y, 0.0) * 3.5));
    float near = max(dot(w, toSun), 0.0), glow = near * near * near * near;
    seen += sun * (0.06 * glow * glow + smoothstep(0.9985, 0.9993, near));
    seen = sqrt(min(seen, 1.0));
    color = vec4(seen * (0.55 + seen * (1.35 - 0.9 * seen)), 1.0);
})";

inline constexpr const char* kSparkVertex = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 color;
uniform mat4 toScreen;
out vec2 at;
out vec4 tint;
void main() {
    at = corner;
    tint = color;
    gl_Position = toScreen * vec4(place, 1.0);
})";
inline constexpr const char* kSparkFragment = R"(#version 300 es
precision highp float;
in vec2 at;
in vec4 tint;
out vec4 color;
void main() {
    float part = max(1.0 - dot(at, at), 0.0);
    color = vec4(tint.rgb, tint.a) * part * part;
})";

}  // namespace WorldShaders
