#include "WorldPainterParts.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <unordered_map>

#include "SceneObject.h"
#include "WorldShaders.h"

using namespace WorldPaint;

// ---- Kinds of surfaces

static Kind ReadKind(const std::string& shader) {
    const auto has = [&](std::initializer_list<const char*> words) {
        return std::any_of(words.begin(), words.end(),
                           [&](const char* word) { return shader.find(word) != shader.npos; });
    };
    Kind kind;
    kind.type = has({"Sky"})                          ? Kind::Sky
                : has({"Mirror"})                     ? Kind::Mirror
                : has({"Water", "Ocean", "River"})    ? Kind::Water
                : has({"Effect", "Sprites", "Marks"}) ? Kind::Mark
                : has({"Transparent", "Fade"})        ? Kind::Fading
                                                      : Kind::Solid;
    kind.isPlant = has({"Plant"});
    kind.isInHouse = has({"InHouse"});
    return kind;
}

const Kind& WorldPaint::KindOf(const Material* material) {
    static std::unordered_map<std::string, Kind> known;
    static const Kind solid;
    if (!material || material->shader.empty())
        return solid;
    const auto found = known.find(material->shader);
    return found != known.end() ? found->second : known[material->shader] = ReadKind(material->shader);
}

float WorldPaint::OpacityOf(const Material* material) {
    if (!material)
        return 1;
    const float alpha = KindOf(material).type == Kind::Fading ? material->Vector("_Color", {1, 1, 1, 1}).w : 1;
    return material->Number("_Opacity", 1) * alpha;
}

// ---- What a camera sees

WorldPainter::Eye::Eye(const Camera& camera, float aspect, float fullSize)
    : shift(camera.lensShift.Get() * 2),
      near(camera.nearPlane),
      far(camera.farPlane),
      layers(camera.layers),
      mirror(camera.mirror) {
    const Pose pose = camera.GetObject().WorldPose();
    place = pose.position;
    right = pose.rotation * Vector3::Right();
    up = pose.rotation * Vector3::Up();
    forward = pose.rotation * Vector3::Forward();
    isFlat = camera.orthographicSize > 0;
    slope.y = (isFlat ? camera.orthographicSize : std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2)) *
              std::max(fullSize, 0.01f);
    slope.x = slope.y * aspect;
    if (!mirror)
        return;
    place -= mirror->normal * (2 * (Dot(mirror->normal, place) - mirror->height));
    for (Vector3* axis : {&right, &up, &forward})
        *axis -= mirror->normal * (2 * Dot(mirror->normal, *axis));
}

using Row = std::array<float, 4>;

static Row RowOf(Vector3 axis, float last) {
    return {axis.x, axis.y, axis.z, last};
}
// Column by column, as shaders take it.
static std::array<float, 16> MatrixOf(const Row& x, const Row& y, const Row& z, const Row& w) {
    return {x[0], y[0], z[0], w[0], x[1], y[1], z[1], w[1], x[2], y[2], z[2], w[2], x[3], y[3], z[3], w[3]};
}

// Upside down: pictures begin at the top.
std::array<float, 16> WorldPainter::Eye::ToScreen() const {
    const auto row = [&](Vector3 axis, float more = 0) { return RowOf(axis, more - Dot(axis, place)); };
    const float a = (far + near) / (far - near), b = -2 * far * near / (far - near);
    if (isFlat)
        return MatrixOf(row(right / slope.x, -shift.x), row(-up / slope.y, shift.y),
                        row(forward * (2 / (far - near)), -a), {0, 0, 0, 1});
    const Row x = row(right / slope.x - forward * shift.x), y = row(forward * shift.y - up / slope.y);
    const Row w = row(forward);
    if (!mirror)
        return MatrixOf(x, y, {w[0] * a, w[1] * a, w[2] * a, w[3] * a + b}, w);
    // The mirror takes the place of the near plane.
    const Vector3 n = mirror->normal;
    const float farthest = Dot(n, place + forward * far) - mirror->height +
                           far * (std::abs(Dot(n, right)) * slope.x + std::abs(Dot(n, up)) * slope.y);
    const float k = 2 * far / std::max(farthest, 0.001f);
    return MatrixOf(x, y, {n.x * k - w[0], n.y * k - w[1], n.z * k - w[2], -mirror->height * k - w[3]}, w);
}

bool WorldPainter::Eye::Sees(const Item& item, float around) const {
    if (!Sees(item.renderer->GetObject().layer))
        return false;
    const Vector3 way = item.middle - place;
    const float z = Dot(way, forward);
    if (z < near - item.radius - around || z > far + item.radius + around)
        return false;
    const auto isWithin = [&](Vector3 axis, float width) {  // on the inner side of one edge of the picture
        const Vector3 out = isFlat ? axis : axis - forward * width;
        float reach = around * out.Length();
        for (const Vector3 side : item.sides)
            reach += std::abs(Dot(side, out));
        return Dot(way, out) < reach + (isFlat ? width : 0);
    };
    return isWithin(right, slope.x * (1 + shift.x)) && isWithin(-right, slope.x * (1 - shift.x)) &&
           isWithin(up, slope.y * (1 + shift.y)) && isWithin(-up, slope.y * (1 - shift.y));
}

void WorldPainter::Mood::SetFor(ShaderProgram& program, const Eye& eye) const {
    program.Use();
    program.Set("toScreen", eye.ToScreen());
    program.Set("toShadow", toShadow);
    program.Set("eye", eye.place);
    program.Set("toSun", toSun);
    program.Set("fogColor", fogColor);
    program.Set("skyColor", skyColor);
    program.Set("fog", fog);
    program.Set("shadow", kShadowUnit);
    SetLight(program, sun, sky);
}
void WorldPainter::Mood::SetLight(ShaderProgram& program, Vector3 sun, const Sky& sky) {
    program.Set("sun", sun);
    program.Set("skyLight", sky.side);
    program.Set("skyRise", sky.rise);
    program.Set("skyFall", sky.fall);
}

// ---- What the sun sees

WorldPainter::ShadowView::ShadowView(Vector3 toSun, Vector3 focus, float reach, std::array<int, 2> size)
    : toSun(toSun),
      focus(focus),
      reach(reach),
      forward(-toSun),
      right(Cross(std::abs(forward.y) > 0.99f ? Vector3::Forward() : Vector3::Up(), forward).Normalized()),
      up(Cross(forward, right)) {
    const auto snap = [&](Vector3 axis, int pixels) {  // or edges crawl
        const float pixel = 2 * reach / static_cast<float>(pixels);
        return std::floor(Dot(axis, focus) / pixel) * pixel;
    };
    middle = {snap(right, size[0]), snap(up, size[1]), Dot(forward, focus)};
}
std::array<float, 16> WorldPainter::ShadowView::Matrix(float size, float shift) const {
    const float r = size / reach, d = size / kDepth;
    return MatrixOf(RowOf(right * r, shift - middle.x * r), RowOf(up * r, shift - middle.y * r),
                    RowOf(forward * d, shift - middle.z * d), {0, 0, 0, 1});
}
bool WorldPainter::ShadowView::Sees(const Item& item) const {
    return std::abs(Dot(item.middle, right) - middle.x) < reach + item.radius &&
           std::abs(Dot(item.middle, up) - middle.y) < reach + item.radius;
}
bool WorldPainter::ShadowView::Casts(const Item& item) {
    const Material* m = item.material;
    return item.renderer->castsShadows &&
           !(m && (m->renderQueue > kTransparentQueue || OpacityOf(m) < 0.5f || KindOf(m).type > Kind::Fading));
}
void WorldPainter::Parts::Moved::Include(const ShadowView& view, const Item& item, std::array<int, 2> size) {
    const Vector3 axes[] = {view.right, view.up};
    const float middles[] = {view.middle.x, view.middle.y};
    for (std::size_t i = 0; i < 2; ++i) {
        const auto pixel = [&](float metres) {
            const float part = (Dot(item.middle, axes[i]) + metres - middles[i]) / view.reach / 2 + 0.5f;
            return static_cast<int>(Maths::Clamp01(part) * static_cast<float>(size[i]));
        };
        low[i] = std::min(low[i], std::max(pixel(-item.radius) - 1, 0));
        high[i] = std::max(high[i], std::min(pixel(item.radius) + 2, size[i]));
    }
}

// ---- On the graphics card

WorldPainter::Parts::Parts()
    : surface(WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment),
      hatched(WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment, "#define HATCHED\n"),
      rich(WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment, "#define RICH\n"),
      shadow(WorldShaders::kShadowVertex, WorldShaders::kShadowFragment),
      outline(WorldShaders::kOutlineVertex, WorldShaders::kOutlineFragment),
      mark(WorldShaders::kMarkVertex, WorldShaders::kMarkFragment),
      mirror(WorldShaders::kMarkVertex, WorldShaders::kMarkFragment, "#define MIRROR\n"),
      water(WorldShaders::kWaterVertex, WorldShaders::kWaterFragment),
      sky(WorldShaders::kSkyVertex, WorldShaders::kSkyFragment),
      sparks(WorldShaders::kSparkVertex, WorldShaders::kSparkFragment) {
    glGenVertexArrays(1, &empty);
    glGenFramebuffers(1, &shadowFrame);
    glGenFramebuffers(1, &stillFrame);
    SetShadowSize({1, 1});
    glGenVertexArrays(1, &sparkArray);
    glGenBuffers(1, &sparkBuffer);
    glBindVertexArray(sparkArray);
    glBindBuffer(GL_ARRAY_BUFFER, sparkBuffer);
    const auto add = [](unsigned index, int count, unsigned type, std::size_t offset) {
        glVertexAttribPointer(index, count, type, type != GL_FLOAT, sizeof(SparkCorner),
                              reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(index);
    };
    add(0, 3, GL_FLOAT, offsetof(SparkCorner, place));
    add(1, 3, GL_FLOAT, offsetof(SparkCorner, corner));
    add(2, 4, GL_UNSIGNED_BYTE, offsetof(SparkCorner, color));
    glBindVertexArray(0);
    glVertexAttrib4f(5, 0, 0, 0, 0);  // of meshes without second bones
    white = Canvas::NewPicture(1, 1, false);
    const std::uint32_t pixel = 0xFFFFFFFF;
    Canvas::Update(*white, nullptr, &pixel, 4);
    MakeClouds();
}
WorldPainter::Parts::~Parts() {
    Canvas::Delete(white);
    Canvas::Delete(clouds);
}

void WorldPainter::Parts::SetShadowSize(std::array<int, 2> size) {
    if (size == shadowSize)
        return;
    shadowSize = size;
    view = {};
    for (const auto& [map, frame] : {std::pair(&shadowMap, shadowFrame), std::pair(&stillMap, stillFrame)}) {
        glDeleteTextures(1, map);
        glGenTextures(1, map);
        glBindTexture(GL_TEXTURE_2D, *map);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, size[0], size[1]);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        // Whatever kind of shadows is wanted: with hard edges a wall that light grazes shows each pixel as a long
        // tooth.
        for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, *map, 0);
        glDepthMask(true);
        glClear(GL_DEPTH_BUFFER_BIT);
    }
}

// Noise over noise, without a seam.
void WorldPainter::Parts::MakeClouds() {
    constexpr int kSize = 128;
    const auto chance = [](int x, int y, int cells) {
        auto h = static_cast<std::uint32_t>(x % cells * 73 + y % cells * 7919 + cells * 31) * 2654435761u;
        return static_cast<float>((h ^ h >> 15) & 0xFFFF) / 65535;
    };
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            float sum = 0, weight = 0.5f;
            for (int cells = 4; cells <= 32; cells *= 2, weight /= 2) {
                const int step = kSize / cells, i = x / step, k = y / step;
                const auto smooth = [step](int at) {
                    const float t = static_cast<float>(at % step) / static_cast<float>(step);
                    return t * t * (3 - 2 * t);
                };
                const float u = smooth(x), v = smooth(y);
                sum += weight * Maths::Lerp(Maths::Lerp(chance(i, k, cells), chance(i + 1, k, cells), u),
                                            Maths::Lerp(chance(i, k + 1, cells), chance(i + 1, k + 1, cells), u), v);
            }
            pixels.push_back(0xFF000000 |
                             static_cast<std::uint32_t>(255 * Maths::Clamp01(sum * 3.2f - 1.45f)) * 0x010101);
        }
    clouds = Canvas::NewPicture(kSize, kSize, true);
    Canvas::Update(*clouds, nullptr, pixels.data(), kSize * 4);
    for (const unsigned wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_REPEAT);
}
