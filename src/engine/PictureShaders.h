#pragma once
// Only for PicturePainter. `at` is a place in the picture, whose first row is the top one.

namespace PictureShaders {

inline constexpr const char* kVertex = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
})";

inline constexpr const char* kCopy = R"(
in vec2 at;
uniform sampler2D source;
uniform vec4 _BaseColor;
out vec4 color;
void main() { color = vec4(texture(source, at).rgb, 1.0) * _BaseColor; })";

inline constexpr const char* kSolid = R"(
uniform vec4 _BaseColor;
out vec4 color;
void main() { color = _BaseColor; })";

// Nine places in five looks: the card mixes neighbours by itself.
inline constexpr const char* kBlur = R"(
in vec2 at;
uniform sampler2D source;
uniform vec4 _Parameter;
uniform vec2 pixel;
out vec4 color;
void main() {
    vec2 near = _Parameter.xy * pixel * 1.385, far = _Parameter.xy * pixel * 3.231;
    color = texture(source, at) * 0.227 + (texture(source, at + near) + texture(source, at - near)) * 0.316 +
            (texture(source, at + far) + texture(source, at - far)) * 0.0705;
})";

inline constexpr const char* kRadialBlur = R"(
in vec2 at;
uniform sampler2D source;
uniform vec4 _Center;
uniform float _Strength;
out vec4 color;
void main() {
    vec2 way = (vec2(_Center.x, 1.0 - _Center.y) - at) * _Strength;
    vec3 seen = vec3(0.0);
    for (int i = 0; i < 8; ++i)
        seen += texture(source, at + way * (float(i) / 8.0)).rgb;
    color = vec4(seen / 8.0, 1.0);
})";

inline constexpr const char* kDepthOfField = R"(
in vec2 at;
uniform sampler2D source, _BlurredTex, distances;
uniform vec2 depth;  // of the camera: near and far
uniform float _FocalDistance, _FocalSize, _Strength;
out vec4 color;
void main() {
    float d = texture(distances, at).r * 2.0 - 1.0;
    float metres = 2.0 * depth.x * depth.y / (depth.y + depth.x - d * (depth.y - depth.x));
    float off = max(abs(metres - _FocalDistance) - _FocalSize, 0.0) / max(metres, 0.1);
    color = mix(texture(source, at), texture(_BlurredTex, at), clamp(off * 2.0 * _Strength, 0.0, 1.0));
})";

// The light above a threshold, or a smaller picture of it.
inline constexpr const char* kBloomShrink = R"(
in vec2 at;
uniform sampler2D source;
uniform vec4 _Parameter;  // how far, -, threshold, intensity
uniform vec2 pixel;
out vec4 color;
void main() {
    vec2 aside = pixel * max(_Parameter.x, 0.5);
    vec3 seen = (texture(source, at + aside).rgb + texture(source, at - aside).rgb +
                 texture(source, at + vec2(aside.x, -aside.y)).rgb +
                 texture(source, at + vec2(-aside.x, aside.y)).rgb) * 0.25;
    float threshold = min(_Parameter.z, 0.8);
    color = vec4(_Parameter.z > 0.0 ? max(seen * seen - threshold, 0.0) * _Parameter.w : seen, 1.0);
})";
inline constexpr const char* kBloomAcross = R"(
in vec2 at;
uniform sampler2D source;
uniform vec2 pixel;
out vec4 color;
void main() {
    vec2 way = WAY * pixel;
    color = texture(source, at) * 0.294 +
            (texture(source, at + way * 1.333) + texture(source, at - way * 1.333)) * 0.353;
})";
inline constexpr const char* kBloomFirst = R"(
in vec2 at;
uniform sampler2D _Small_4, _Small_8;
out vec4 color;
void main() { color = vec4((texture(_Small_4, at).rgb + texture(_Small_8, at).rgb) * 0.015, 0.0); })";
inline constexpr const char* kBloomLast = R"(
in vec2 at;
uniform sampler2D source, _Small_4, _Small_8, _Small_16, _Small_32;
out vec4 color;
void main() {
    vec3 glow = texture(_Small_4, at).rgb + texture(_Small_8, at).rgb + texture(_Small_16, at).rgb +
                texture(_Small_32, at).rgb;
    color = vec4(texture(source, at).rgb + glow * 0.08, 1.0);
})";

inline constexpr const char* kMask = R"(
in vec2 at;
uniform sampler2D _BaseTex, _MaskTex;
uniform float _Strength;
out vec4 color;
void main() {
    vec3 seen = texture(_BaseTex, at).rgb, mask = texture(_MaskTex, at).rgb;
    color = vec4(MASK, 1.0);
})";

inline constexpr const char* kVignette = R"(
in vec2 at;
uniform sampler2D source, _VignetteTex, _GrainTex, _ScratchTex;
uniform vec4 _GrainTex_ST, _ScratchTex_ST, _NoiseIntensity, _GrayscaleColor;
uniform float _VignetteStrength, _PostEffectStrength, _GrayscaleColorBlendMode;
uniform float _ShoulderStrength, _LinearStrength, _LinearAngle, _LinearWhite;
uniform float _ToeStrength, _ToeNumerator, _ToeDenominator;
uniform bool ENABLE_NOISE, ENABLE_GRAYSCALE;
out vec4 color;
vec3 Curve(vec3 x) {
    float a = _ShoulderStrength, b = _LinearStrength, c = _LinearAngle;
    float d = _ToeStrength, e = _ToeNumerator, f = _ToeDenominator;
    return (x * (a * x + c * b) + d * e) / (x * (a * x + b) + d * f) - e / f;
}
void main() {
    vec3 seen = texture(source, at).rgb;
    if (_LinearWhite > 0.0)  // bright parts keep their colour
        seen = sqrt(clamp(Curve(seen * seen * 0.8) / Curve(vec3(1.0)), 0.0, 1.0));
    if (ENABLE_GRAYSCALE) {
        vec3 gray = vec3(dot(seen, vec3(0.3, 0.59, 0.11))), tint = _GrayscaleColor.rgb;
        vec3 tinted = _GrayscaleColorBlendMode < 0.5 ? gray * tint
                      : _GrayscaleColorBlendMode < 1.5 ? 1.0 - (1.0 - gray) * (1.0 - tint)
                      : gray.r < 0.5 ? 2.0 * gray * tint : 1.0 - 2.0 * (1.0 - gray) * (1.0 - tint);
        seen = mix(seen, tinted, _PostEffectStrength * _GrayscaleColor.a);
    }
    if (ENABLE_NOISE) {
        float grain = texture(_GrainTex, at * _GrainTex_ST.xy + _GrainTex_ST.zw).r - 0.5;
        float scratch = texture(_ScratchTex, at * _ScratchTex_ST.xy + _ScratchTex_ST.zw).r;
        seen += (grain * _NoiseIntensity.x + scratch * _NoiseIntensity.y) * _PostEffectStrength;
    }
    seen *= mix(1.0, texture(_VignetteTex, at).r, _VignetteStrength);
    color = vec4(seen, 1.0);
})";

}  // namespace PictureShaders
