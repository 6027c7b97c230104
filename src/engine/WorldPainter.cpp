#include "WorldPainter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <unordered_map>

#include "Camera.h"
#include "Effects.h"
#include "Scene.h"
#include "WorldShaders.h"

namespace {

constexpr int kMostBones = 64, kMostBlendShapes = 8;  // as the shaders have them
constexpr std::size_t kMostLamps = 4;
constexpr int kTransparentQueue = 2500;
constexpr int kShadowUnit = 1;  // the picture of a surface has 0

Vector3 Squared(Vector4 c) {
    return {c.x * c.x, c.y * c.y, c.z * c.z};
}
Vector3 Linear(const Color& c) {
    return {c.r * c.r, c.g * c.g, c.b * c.b};
}
Vector3 Plain(Vector4 v) {
    return {v.x, v.y, v.z};
}
bool IsDark(Vector3 color) {
    return color.x <= 0 && color.y <= 0 && color.z <= 0;
}

struct SparkCorner {
    Vector3 place, corner;  // and the shape
    std::uint8_t color[4];
};
constexpr int kLineShape = 4;  // after those of sparks

// ---- Kinds of surfaces

struct Kind {
    enum Type { Solid, Fading, Mark, Mirror, Water, Sky } type = Solid;
    bool isPlant = false, isInHouse = false;
};

Kind ReadKind(const std::string& shader) {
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

const Kind& KindOf(const Material* material) {
    static std::unordered_map<std::string, Kind> known;
    static const Kind solid;
    if (!material || material->shader.empty())
        return solid;
    const auto found = known.find(material->shader);
    return found != known.end() ? found->second : known[material->shader] = ReadKind(material->shader);
}

float OpacityOf(const Material* material) {
    if (!material)
        return 1;
    const float alpha = KindOf(material).type == Kind::Fading ? material->Vector("_Color", {1, 1, 1, 1}).w : 1;
    return material->Number("_Opacity", 1) * alpha;
}

// Whether it needs more than light and colours.
bool IsRich(const Material* m, const MeshStore::Shape& shape) {
    if (shape.isJoined || (m && shape.hasTexture && m->Has("_MainTex")))
        return true;
    if (!m)
        return false;
    for (const char* name : {"_Additional", "_Add", "_RimLight", "_SheenColor", "_BloomColor"})
        if (!IsDark(Plain(m->Vector(name))))
            return true;
    return m->Number("_Gray") > 0 || m->Number("_Negative") > 0 || m->Number("_FogInfluence", 1) < 1 ||
           m->Number("_SpecularShinness") > 0 || m->Has("_HairColor1") || KindOf(m).isPlant;
}

}  // namespace

// Where a camera stands and what it sees.
struct WorldPainter::Eye {
    Vector3 place, right, up, forward;
    Vector2 slope;  // half of what is seen at distance 1, without perspective at any
    bool isFlat;    // without perspective
    Vector2 shift;  // of the middle, in such halves
    float near, far;
    int layers;
    std::optional<Camera::Mirror> mirror;

    Eye(const Camera& camera, float aspect, float fullSize = 1)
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

    // Upside down: pictures begin at the top.
    std::array<float, 16> ToScreen() const {
        const auto row = [&](Vector3 axis) { return std::array{axis.x, axis.y, axis.z, -Dot(axis, place)}; };
        if (isFlat) {
            const auto x = row(right / slope.x), y = row(-up / slope.y), z = row(forward * (2 / (far - near)));
            return {x[0],
                    y[0],
                    z[0],
                    0,
                    x[1],
                    y[1],
                    z[1],
                    0,
                    x[2],
                    y[2],
                    z[2],
                    0,
                    x[3] - shift.x,
                    y[3] + shift.y,
                    z[3] - (far + near) / (far - near),
                    1};
        }
        const auto x = row(right / slope.x - forward * shift.x), y = row(forward * shift.y - up / slope.y);
        const auto w = row(forward);
        const float a = (far + near) / (far - near), b = -2 * far * near / (far - near);
        if (mirror) {  // takes the place of the near plane
            const Vector3 n = mirror->normal;
            const float farthest = Dot(n, place + forward * far) - mirror->height +
                                   far * (std::abs(Dot(n, right)) * slope.x + std::abs(Dot(n, up)) * slope.y);
            const float k = 2 * far / std::max(farthest, 0.001f);
            return {x[0],
                    y[0],
                    n.x * k - w[0],
                    w[0],
                    x[1],
                    y[1],
                    n.y * k - w[1],
                    w[1],
                    x[2],
                    y[2],
                    n.z * k - w[2],
                    w[2],
                    x[3],
                    y[3],
                    -mirror->height * k - w[3],
                    w[3]};
        }
        return {x[0], y[0], w[0] * a, w[0], x[1], y[1], w[1] * a,     w[1],
                x[2], y[2], w[2] * a, w[2], x[3], y[3], w[3] * a + b, w[3]};
    }
    float DistanceOf(Vector3 point) const { return Dot(point - place, forward); }
    bool Sees(const Item& item, float around = 0) const {  // `around`: as many metres more on all sides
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
    bool Sees(int layer) const { return layers >> layer & 1; }
};

// The light that things are seen in.
struct WorldPainter::Mood {
    struct Sky {  // the light from above, from the side and from below
        Vector3 side, rise, fall;
        static Sky Even(Vector3 light) { return {light * 0.725f, light * 0.275f, light * 0.275f}; }
    };
    Vector3 toSun = Vector3::Up(), sun, fogColor, skyColor, shine = Vector3::One() * 4;
    Vector3 onEffects = Vector3::One();  // as the screen shows it
    Sky sky;
    Vector4 fog{0, 0, 1, 0};
    std::vector<Lamp> lamps;
    std::array<float, 16> toShadow{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 9, 9, 9, 1};  // nowhere on its map
    bool keepsPicture = false, hasSky = true, hasGlints = true;

    void SetFor(ShaderProgram& program, const Eye& eye) const {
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
    static void SetLight(ShaderProgram& program, Vector3 sun, const Sky& sky) {
        program.Set("sun", sun);
        program.Set("skyLight", sky.side);
        program.Set("skyRise", sky.rise);
        program.Set("skyFall", sky.fall);
    }
};

// A square of the world as the sun sees it.
struct WorldPainter::ShadowView {
    static constexpr float kDepth = 60;  // metres
    Vector3 toSun, focus;
    float reach = 0;  // to each side; 0: there is no picture yet
    Vector3 forward, right, up, middle;

    ShadowView() = default;
    ShadowView(Vector3 toSun, Vector3 focus, float reach, int pixels)
        : toSun(toSun),
          focus(focus),
          reach(reach),
          forward(-toSun),
          right(Cross(std::abs(forward.y) > 0.99f ? Vector3::Forward() : Vector3::Up(), forward).Normalized()),
          up(Cross(forward, right)) {
        const float pixel = 2 * reach / static_cast<float>(pixels);
        const auto snap = [&](Vector3 axis) { return std::floor(Dot(axis, focus) / pixel) * pixel; };  // or edges crawl
        middle = {snap(right), snap(up), Dot(forward, focus)};
    }
    std::array<float, 16> Matrix(float size, float shift) const {
        const float r = size / reach, d = size / kDepth;
        return {right.x * r,          up.x * r,
                forward.x * d,        0,
                right.y * r,          up.y * r,
                forward.y * d,        0,
                right.z * r,          up.z * r,
                forward.z * d,        0,
                shift - middle.x * r, shift - middle.y * r,
                shift - middle.z * d, 1};
    }
    bool Sees(const Item& item) const {
        return std::abs(Dot(item.middle, right) - middle.x) < reach + item.radius &&
               std::abs(Dot(item.middle, up) - middle.y) < reach + item.radius;
    }
    static bool Casts(const Item& item) {
        const Material* m = item.material;
        return item.renderer->castsShadows &&
               !(m && (m->renderQueue > kTransparentQueue || OpacityOf(m) < 0.5f || KindOf(m).type > Kind::Fading));
    }
};

struct WorldPainter::Parts {
    ShaderProgram surface{WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment};
    ShaderProgram hatched{WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment, "#define HATCHED\n"};
    ShaderProgram rich{WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment, "#define RICH\n"};
    ShaderProgram shadow{WorldShaders::kShadowVertex, WorldShaders::kShadowFragment};
    ShaderProgram outline{WorldShaders::kOutlineVertex, WorldShaders::kOutlineFragment};
    ShaderProgram mark{WorldShaders::kMarkVertex, WorldShaders::kMarkFragment};
    ShaderProgram mirror{WorldShaders::kMarkVertex, WorldShaders::kMarkFragment, "#define MIRROR\n"};
    ShaderProgram water{WorldShaders::kWaterVertex, WorldShaders::kWaterFragment};
    ShaderProgram sky{WorldShaders::kSkyVertex, WorldShaders::kSkyFragment};
    ShaderProgram sparks{WorldShaders::kSparkVertex, WorldShaders::kSparkFragment};
    unsigned empty = 0, sparkArray = 0, sparkBuffer = 0;
    unsigned shadowFrame = 0, shadowMap = 0, stillFrame = 0, stillMap = 0;  // of all, and of what stands still
    int shadowSize = 0;
    ShadowView view;  // that both maps show
    struct Moved {    // the pixels of the map that things cover which don't stand still
        std::array<int, 2> low{}, high{};
        void Include(const ShadowView& view, const Item& item, int size) {
            const Vector3 axes[] = {view.right, view.up};
            const float middles[] = {view.middle.x, view.middle.y};
            for (std::size_t i = 0; i < 2; ++i) {
                const auto pixel = [&](float metres) {
                    const float part = (Dot(item.middle, axes[i]) + metres - middles[i]) / view.reach / 2 + 0.5f;
                    return static_cast<int>(Maths::Clamp01(part) * static_cast<float>(size));
                };
                low[i] = std::min(low[i], std::max(pixel(-item.radius) - 1, 0));
                high[i] = std::max(high[i], std::min(pixel(item.radius) + 2, size));
            }
        }
    } moved;
    std::uint64_t stillSum = 0;  // of what is on that of the still ones
    CanvasPicture *white, *clouds;

    Parts() {
        glGenVertexArrays(1, &empty);
        glGenFramebuffers(1, &shadowFrame);
        glGenFramebuffers(1, &stillFrame);
        SetShadowSize(1);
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
    ~Parts() {
        Canvas::Delete(white);
        Canvas::Delete(clouds);
    }

    void SetShadowSize(int size) {
        if (size == shadowSize)
            return;
        shadowSize = size;
        view = {};
        for (const auto& [map, frame] : {std::pair(&shadowMap, shadowFrame), std::pair(&stillMap, stillFrame)}) {
            glDeleteTextures(1, map);
            glGenTextures(1, map);
            glBindTexture(GL_TEXTURE_2D, *map);
            glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, size, size);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
            SetShadowEdges(true);
            glBindFramebuffer(GL_FRAMEBUFFER, frame);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, *map, 0);
            glDepthMask(true);
            glClear(GL_DEPTH_BUFFER_BIT);
        }
    }
    static void SetShadowEdges(bool areSoft) {  // of the map that is bound
        for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, areSoft ? GL_LINEAR : GL_NEAREST);
    }

    // Noise over noise, without a seam.
    void MakeClouds() {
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
                    sum +=
                        weight * Maths::Lerp(Maths::Lerp(chance(i, k, cells), chance(i + 1, k, cells), u),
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
};

WorldPainter::WorldPainter(PicturePainter::PictureOf pictureOf)
    : pictures_(pictureOf), pictureOf_(std::move(pictureOf)), parts_(std::make_unique<Parts>()) {
    pictures_.onCamera = [this]() -> CanvasTarget* {
        if (!drawing_)
            return nullptr;
        return drawing_->target ? pictures_.Find(*drawing_->target) : ScreenTarget();
    };
}
WorldPainter::~WorldPainter() = default;  // what is on the card goes with the screen

// ---- What there is

void WorldPainter::AddBone(const Pose& pose) {
    const Vector3 x = pose.rotation * Vector3{pose.scale.x, 0, 0}, y = pose.rotation * Vector3{0, pose.scale.y, 0};
    const Vector3 z = pose.rotation * Vector3{0, 0, pose.scale.z}, p = pose.position;
    bones_.insert(bones_.end(), {x.x, y.x, z.x, p.x, x.y, y.y, z.y, p.y, x.z, y.z, z.z, p.z});
}

WorldPainter::BoneRange WorldPainter::BonesOf(const Renderer& renderer) {
    BoneRange range{static_cast<int>(bones_.size() / 12), 1};
    const auto* skin = dynamic_cast<const SkinnedRenderer*>(&renderer);
    if (!skin || skin->bones.size() == 0) {
        AddBone(renderer.GetObject().WorldPose());
        return range;
    }
    range.count = std::min(static_cast<int>(skin->bones.size()), kMostBones);
    const auto [known, isNew] = skeletons_.try_emplace({skin->bones.Get(0), range.count});
    if (isNew || !skin->bones.Get(0)) {
        for (int i = 0; i < range.count; ++i) {
            const auto* bone = skin->bones.Get(static_cast<std::size_t>(i));
            AddBone((bone ? *bone : renderer.GetObject()).WorldPose());
        }
        known->second = range;
    }
    return known->second;
}

// Skins never are: their bones would have to be compared one by one.
bool WorldPainter::IsStill(const Renderer& renderer, const BoneRange& bones) {
    constexpr int kFrames = 20;
    if (bones.count > 1)
        return false;
    Rest& rest = rests_[renderer.GetLife().slot];
    const float* place = &bones_[static_cast<std::size_t>(bones.first) * 12];
    const bool isSame =
        rest.generation == renderer.GetLife().generation && std::equal(rest.place.begin(), rest.place.end(), place);
    rest.generation = renderer.GetLife().generation;
    rest.frames = isSame ? std::min(rest.frames + 1, kFrames) : 0;
    std::copy_n(place, 12, rest.place.begin());
    return rest.frames == kFrames;
}

void WorldPainter::CollectItems(const Renderer& renderer) {
    const Mesh* mesh = renderer.ShownMesh();
    if (!mesh || mesh->triangles.empty())
        return;
    const BoneRange bones = BonesOf(renderer);
    if (mesh->look.bonePlaces.size() > static_cast<std::size_t>(bones.count))
        return;  // a part of a character that isn't hung on it yet
    const MeshStore::Shape& shape = meshes_.Find(*mesh);
    const Pose pose = renderer.GetObject().WorldPose();
    const Vector3 half =
        Scale(shape.extents, pose.scale) * (mesh->look.bones.empty() ? 1.0f : 2.0f);  // bones reach out
    const Vector3 sides[] = {pose.rotation * Vector3{half.x, 0, 0}, pose.rotation * Vector3{0, half.y, 0},
                             pose.rotation * Vector3{0, 0, half.z}};
    const bool isStill = IsStill(renderer, bones);
    for (std::size_t part = 0; part + 1 < shape.parts.size(); ++part)
        items_.push_back({&renderer,
                          renderer.ShownMaterial(part),
                          &shape,
                          part,
                          bones,
                          pose.position + pose.rotation * Scale(shape.middle, pose.scale),
                          {sides[0], sides[1], sides[2]},
                          half.Length(),
                          isStill});
}

void WorldPainter::CollectSparks() {
    std::vector<Spark> sparks;
    for (const SeenEffect* effect : SeenEffect::AllShown()) {
        const SceneObject& object = effect->GetObject();
        if (&object.GetScene() != currentScene || !effect->IsSeen() || effect->Interface())
            continue;
        sparks.clear();
        effect->AddSparks(sparks, object.WorldPose());
        for (const Spark& spark : sparks)
            glows_.push_back({spark, object.layer});
    }
}

void WorldPainter::Collect() {
    pictures_.DropUnused();
    constexpr int kFramesKept = 60;  // of what belongs to the dead
    if (++frames_ % kFramesKept == 0) {
        meshes_.DropUnused();
        std::erase_if(rests_, [](const auto& rest) { return !IsAlive({rest.first, rest.second.generation}); });
    }
    items_.clear();
    glows_.clear();
    lines_.clear();
    bones_.clear();
    skeletons_.clear();
    for (const Renderer* renderer : Renderer::AllShown()) {
        const SceneObject& object = renderer->GetObject();
        if (&object.GetScene() != currentScene)
            continue;
        if (const auto* sparks = dynamic_cast<const SparkRenderer*>(renderer))
            for (int i = 0; i < sparks->count; ++i)
                glows_.push_back({sparks->At(i, static_cast<float>(Time::Now())), object.layer});
        else if (const auto* line = dynamic_cast<const LineRenderer*>(renderer))
            lines_.push_back(line);
        else
            CollectItems(*renderer);
    }
    CollectSparks();
    const auto dome = std::find_if(items_.begin(), items_.end(),
                                   [](const Item& item) { return KindOf(item.material).type == Kind::Sky; });
    dome_ = dome == items_.end() ? nullptr : &*dome;
}

// ---- Light

static Vector4 FogOf(const RenderSettings& settings) {
    constexpr float kLog2OfE = 1.442695f;
    const float density = settings.fogDensity;
    if (!settings.fog)
        return {0, 0, 1, 0};
    switch (settings.fogMode) {
        case RenderSettings::FogMode::Exponential:
            return {density * kLog2OfE, 0, 1, 0};
        case RenderSettings::FogMode::ExponentialSquared:
            return {0, density * density * kLog2OfE, 1, 0};
        case RenderSettings::FogMode::Linear:
            break;
    }
    const float depth = std::max(settings.fogEnd - settings.fogStart, 0.01f);
    return {0, 0, settings.fogEnd / depth, 1 / depth};
}

WorldPainter::Mood WorldPainter::MoodOfWorld() const {
    const RenderSettings& settings = GetRenderSettings();
    const ShaderValues& globals = settings.globals;
    Mood mood;
    const float ambient = settings.ambientIntensity * globals.Number("_AmbientIntensity", 1);
    const Vector3 above = Linear(settings.ambientLight) * ambient;
    mood.sky = Mood::Sky::Even(above);
    if (settings.ambientMode == RenderSettings::AmbientMode::Trilight) {
        mood.sky.side = Linear(settings.ambientEquator) * ambient;
        mood.sky.rise = above - mood.sky.side;
        mood.sky.fall = mood.sky.side - Linear(settings.ambientGround) * ambient;
    }
    mood.fogColor = Linear(settings.fogColor);
    mood.fog = FogOf(settings);
    mood.hasGlints = !globals.HasKeyword("SPECULAR_OFF");
    Vector3 sun;
    for (const Light* light : Light::AllShown()) {
        if (&light->GetObject().GetScene() != currentScene)
            continue;
        const Vector3 color = Linear(light->color) * light->intensity, place = light->GetObject().Position();
        if (light->range <= 0) {
            mood.toSun = -light->GetObject().Forward();
            mood.sun = color * globals.Number("_LightPower", 1);
            sun = Plain({light->color->r, light->color->g, light->color->b, 0});
        } else if (light->intensity > 0.02f) {
            mood.lamps.push_back({{place.x, place.y, place.z, light->range}, color});
        }
    }
    if (globals.Has("_FxLight")) {
        const Color& ambient = settings.ambientLight;
        const Vector3 light =
            sun * globals.Number("_FxLight") + Vector3{ambient.r, ambient.g, ambient.b} * globals.Number("_FxAmbient");
        mood.onEffects = {std::min(light.x, 1.0f), std::min(light.y, 1.0f), std::min(light.z, 1.0f)};
    }
    // Without a word from the weather, lamps and windows pale in the sun.
    const float day = globals.Has("_EmissiveColor") ? 0 : Maths::Clamp01(mood.sun.y - 0.3f);
    mood.shine = Squared(globals.Vector("_EmissiveColor", {1, 1, 1, 1})) *
                 (Maths::Lerp(4, 1.2f, day) * globals.Number("_BloomPower", 1));
    if (const Vector4 lamp = globals.Vector("_CutsceneFakePointLightPosition"); lamp.w > 0)
        mood.lamps.push_back({lamp, Squared(globals.Vector("_CutsceneFakePointLightColor"))});
    return mood;
}

// ---- Shadows

// What stands still has a map of its own, which is drawn anew only when the sun, the camera or the things have moved
// far enough. True when it was.
bool WorldPainter::DrawStillShadows(Vector3 toSun, Vector3 focus, float reach) {
    constexpr float kFarEnough = 3, kTurnedEnough = 0.99998f;  // metres, and the cosine of a third of a degree
    Parts& p = *parts_;
    ShadowView& view = p.view;
    const auto sumUp = [&] {
        std::uint64_t sum = 0;
        for (const Item& item : items_)
            if (item.isStill && view.Sees(item) && ShadowView::Casts(item))
                sum += (std::uint64_t{item.renderer->GetLife().slot} << 32 | item.renderer->GetLife().generation) *
                       0x9E3779B97F4A7C15u;
        return sum;
    };
    if (view.reach == reach && Dot(view.toSun, toSun) > kTurnedEnough && Distance(view.focus, focus) < kFarEnough &&
        sumUp() == p.stillSum)
        return false;
    view = ShadowView(toSun, focus, reach, p.shadowSize);
    p.stillSum = sumUp();
    p.shadow.Set("toScreen", view.Matrix(1, 0));
    glBindFramebuffer(GL_FRAMEBUFFER, p.stillFrame);
    glClear(GL_DEPTH_BUFFER_BIT);
    for (const Item& item : items_)
        if (item.isStill && view.Sees(item) && ShadowView::Casts(item))
            DrawItem(item, p.shadow.At("bones"));
    return true;
}

// Shadows lie around what the camera looks at.
void WorldPainter::DrawShadows(const Eye& eye, Mood& mood) {
    const ShadowSettings& wanted = GetRenderSettings().shadows;
    if (wanted.kind == ShadowSettings::Kind::None || mood.sun.SquaredLength() < 1e-4f)
        return;
    Parts& p = *parts_;
    p.SetShadowSize(256 << static_cast<int>(wanted.resolution));
    glViewport(0, 0, p.shadowSize, p.shadowSize);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    p.shadow.Use();
    // There is one map: instead of further ones for what is far away, it covers more.
    const float mostReach = 14 + 14 * Maths::Clamp01(static_cast<float>(wanted.cascades - 1) / 3);
    const float reach = Maths::Clamp(wanted.distance * 0.5f, 14, mostReach);
    if (DrawStillShadows(mood.toSun, eye.place + eye.forward * (reach * 0.75f), reach))
        p.moved = {{0, 0}, {p.shadowSize, p.shadowSize}};
    mood.toShadow = p.view.Matrix(0.5f, 0.5f);
    // Where something moved in the last frame, there is now what stands still.
    const auto [low, high] = std::exchange(p.moved, {{p.shadowSize, p.shadowSize}, {0, 0}});
    if (low[0] < high[0] && low[1] < high[1]) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, p.stillFrame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, p.shadowFrame);
        glBlitFramebuffer(low[0], low[1], high[0], high[1], low[0], low[1], high[0], high[1], GL_DEPTH_BUFFER_BIT,
                          GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, p.shadowFrame);
    p.shadow.Set("toScreen", p.view.Matrix(1, 0));
    const float length = 2 / std::max(mood.toSun.y, 0.2f);  // of shadows, in radii
    for (const Item& item : items_)
        if (!item.isStill && p.view.Sees(item) && eye.Sees(item, length * item.radius) && ShadowView::Casts(item)) {
            DrawItem(item, p.shadow.At("bones"));
            p.moved.Include(p.view, item, p.shadowSize);
        }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// ---- Surfaces

void WorldPainter::DrawItem(const Item& item, int bones) const {
    glUniform4fv(bones, item.bones.count * 3, &bones_[static_cast<std::size_t>(item.bones.first) * 12]);
    glBindVertexArray(item.shape->array);
    const int first = item.shape->parts[item.part];
    glDrawArrays(GL_TRIANGLES, first, item.shape->parts[item.part + 1] - first);
}

void WorldPainter::BindPicture(ShaderProgram& program, const Item& item) {
    const Material* m = item.material;
    const auto texture = m && item.shape->hasTexture ? m->Get<Shared<Texture>>("_MainTex") : nullptr;
    const CanvasPicture* picture = texture ? pictureOf_(*texture) : nullptr;
    glBindTexture(GL_TEXTURE_2D, (picture ? picture : parts_->white)->id);
    if (!picture)
        return;
    for (const unsigned wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_REPEAT);
    const auto find = [](const auto& map, Vector2 usual) {
        const auto found = map.find("_MainTex");
        return found == map.end() ? usual : found->second;
    };
    const Vector2 scale = find(m->textureScales, {1, 1}), offset = find(m->textureOffsets, {});
    program.Set("texturePart", Vector4{scale.x, scale.y, offset.x, offset.y});
}

// Those that reach it: its own first, then the strongest.
void WorldPainter::SetLamps(ShaderProgram& program, const Item& item, const Mood& mood) {
    static constexpr std::pair<const char*, const char*> kOwn[] = {{"_PointLight1_XYZ_R", "_PointLight1_RGB"},
                                                                   {"_PointLight2_XYZ_R", "_PointLight2_RGB"},
                                                                   {"_PointLight3_XYZ_R", "_PointLight3_RGB"}};
    constexpr float kOwnStrength = 0.45f;  // they are told about three times as strong as the world's
    std::vector<std::pair<float, Lamp>> lamps;
    for (const auto& [place, color] : kOwn)
        if (const Vector4 at = item.material ? item.material->Vector(place) : Vector4(); at.w > 0)
            lamps.push_back({1e6f, {at, Plain(item.material->Vector(color)) * kOwnStrength}});
    for (const Lamp& lamp : mood.lamps)
        if (const float far = Distance(Plain(lamp.place), item.middle) - item.radius; far < lamp.place.w)
            lamps.push_back({lamp.place.w - far, lamp});
    if (lamps.size() > kMostLamps) {
        std::partial_sort(lamps.begin(), lamps.begin() + kMostLamps, lamps.end(),
                          [](const auto& a, const auto& b) { return a.first > b.first; });
        lamps.resize(kMostLamps);
    }
    Vector4 places[kMostLamps];
    Vector3 colors[kMostLamps];
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        places[i] = lamps[i].second.place;
        colors[i] = lamps[i].second.color;
    }
    program.Set("lampCount", static_cast<int>(lamps.size()));
    if (lamps.empty())
        return;
    glUniform4fv(program.At("lamps"), kMostLamps, &places[0].x);
    glUniform3fv(program.At("lampColors"), kMostLamps, &colors[0].x);
}

void WorldPainter::SetSurface(ShaderProgram& program, const Item& item, const Mood& mood, bool isRich) {
    static const Material plain{};
    const Material& m = item.material ? *item.material : plain;
    const Kind& kind = KindOf(&m);
    const ShaderValues& globals = GetRenderSettings().globals;
    constexpr Vector4 kWhite{1, 1, 1, 1};
    const Vector3 hair = Squared(m.Vector("_HairColor0", kWhite));
    Vector3 tint = Scale(Scale(Squared(m.Vector("_Modulate", kWhite)), Squared(m.Vector("_Color", kWhite))), hair);
    if (!item.shape->hasColors)
        tint = Scale(tint, {0.48f, 0.43f, 0.32f});
    program.Set("tint", tint);
    program.Set("opacity", OpacityOf(&m));
    // Characters bring their light along.
    Vector3 sun = mood.sun;
    Mood::Sky sky = mood.sky;
    constexpr float kSunOfCharacters = 0.45f, kSkyOfCharacters = 4;  // of the usual values, to look like the world
    if (kind.isInHouse && globals.Has("_NorwendLightColor")) {
        sun = Plain(globals.Vector("_NorwendLightColor"));
        sky = Mood::Sky::Even(Plain(globals.Vector("_NorwendAmbientColor")));
    }
    if (m.Has("_CharaLight"))
        sun = Plain(m.Vector("_CharaLight")) * kSunOfCharacters;
    if (m.Has("_CharaAmbient"))
        sky = Mood::Sky::Even(Plain(m.Vector("_CharaAmbient")) * kSkyOfCharacters);
    sun = sun * (1 + m.Number("_ForceLightIntensity"));
    Mood::SetLight(program, sun, sky);
    const bool isCharacter = m.Has("_CharaLight");
    program.Set("hatch", globals.Vector(isCharacter ? "_hatch_parameter_chara" : "_hatch_parameter_bg", {0, 1, 0, 1}));
    program.Set("hatchColor", Squared(globals.Vector(isCharacter ? "_hatch_color_chara" : "_hatch_color_bg", kWhite)));
    if (!isRich)
        return;
    const Vector4 bloom = m.Vector("_BloomColor"), add = m.Vector("_Add");
    const bool isWeb = m.Has("_MaskTexOffset");
    program.Set("web", isWeb ? Plain(bloom) : Vector3());
    program.Set("webPlace", m.Vector("_MaskTexOffset"));
    program.Set("add", Squared(m.Vector("_Additional")) + Plain(add) * std::max(add.w, 0.0f) +
                           Plain(bloom) * (isWeb ? 0 : 0.3f));
    const auto setEdge = [&](const char* name, const char* value) {
        Vector4 color = m.Vector(value);
        color.w = std::max(color.w, 0.1f);
        program.Set(name,
                    Vector4{color.x * color.x * 0.5f, color.y * color.y * 0.5f, color.z * color.z * 0.5f, color.w});
    };
    setEdge("rim", "_RimLight");
    setEdge("sheen", "_SheenColor");
    const float shine = mood.hasGlints ? m.Number("_SpecularShinness") : 0;
    const Vector3 glint = sun * 0.5f;
    program.Set("glint", Vector4{glint.x, glint.y, glint.z, shine > 1 ? shine : shine * 128});
    const float shadow = m.Has("_HairColor1") ? Maths::Clamp01(m.Number("_HairShadowPower", 1)) : 0;
    const Vector3 dark = Squared(m.Vector("_HairColor1", kWhite));
    const auto shade = [shadow](float own, float light) { return 1 + (own / std::max(light, 0.02f) - 1) * shadow; };
    program.Set("shadeTint", Vector3{shade(dark.x, hair.x), shade(dark.y, hair.y), shade(dark.z, hair.z)});
    program.Set("gray", m.Number("_Gray"));
    program.Set("grayColor", Squared(m.Vector("_GrayColor", kWhite)));
    program.Set("negative", m.Number("_Negative"));
    program.Set("fogInfluence", m.Number("_FogInfluence", 1));
    program.Set("sway", kind.isPlant ? Plain(globals.Vector("_PlantWaveOffset")) : Vector3());
    BindPicture(program, item);
}

// One after the other as they come, with few changes of what is set.
void WorldPainter::DrawSurfaces(const Items& items, const Eye& eye, const Mood& mood) {
    const ShaderValues& globals = GetRenderSettings().globals;
    const bool isHatched =
        std::ranges::any_of(std::array{"_hatch_parameter_chara", "_hatch_parameter_bg"}, [&](auto name) {
            return globals.Vector(name, {0, 1, 0, 1}).w < 1;
        });
    const Material* last = nullptr;
    for (const bool isRich : {false, true}) {
        ShaderProgram& program = isRich ? parts_->rich : isHatched ? parts_->hatched : parts_->surface;
        bool isFirst = true, hadColors = false;
        for (const Item* item : items) {
            if (IsRich(item->material, *item->shape) != isRich)
                continue;
            if (std::exchange(isFirst, false)) {
                mood.SetFor(program, eye);
                program.Set("shine", mood.shine);
                hadColors = !item->shape->hasColors;
            }
            if (isRich || item->material != last || hadColors != item->shape->hasColors)
                SetSurface(program, *item, mood, isRich);
            last = item->material;
            hadColors = item->shape->hasColors;
            SetLamps(program, *item, mood);
            if (const auto* skin = dynamic_cast<const SkinnedRenderer*>(item->renderer)) {
                float weights[kMostBlendShapes];
                for (std::size_t i = 0; i < kMostBlendShapes; ++i)
                    weights[i] = skin->BlendShapeWeight(i) / 100;
                glUniform1fv(program.At("weights"), kMostBlendShapes, weights);
            }
            DrawItem(*item, program.At("bones"));
        }
    }
}

void WorldPainter::DrawOutlines(const Items& items, const Eye& eye) {
    constexpr float kPixels = 0.0022f;  // of the picture's height, about
    const ShaderValues& globals = GetRenderSettings().globals;
    const float near = globals.Number("_EdgeNear", 3), far = std::max(globals.Number("_EdgeFar", 40), near + 0.1f);
    ShaderProgram& program = parts_->outline;
    bool isFirst = true;
    for (const Item* item : items) {
        const Vector4 edge = item->material ? item->material->Vector("_EdgeColor") : Vector4();
        const float distance = eye.DistanceOf(item->middle);
        const float width = edge.w * Maths::Clamp01((2 * far - distance) / far);
        if (width <= 0)
            continue;
        if (std::exchange(isFirst, false)) {
            program.Use();
            program.Set("toScreen", eye.ToScreen());
            program.Set("eye", eye.place);
            glCullFace(GL_FRONT);
        }
        meshes_.AddOutline(*item->renderer->ShownMesh());
        program.Set("tint", Plain(edge));
        program.Set("width", width * kPixels * eye.slope.y * 2);
        DrawItem(*item, program.At("bones"));
    }
    glCullFace(GL_BACK);
}

// ---- What lets through what is behind it

void WorldPainter::DrawMark(const Item& item, const Eye& eye) {
    const bool isMirror = KindOf(item.material).type == Kind::Mirror;
    ShaderProgram& program = isMirror ? parts_->mirror : parts_->mark;
    program.Use();
    program.Set("toScreen", eye.ToScreen());
    program.Set("eye", eye.place);
    Vector4 tint = item.material->Vector("_Color", {1, 1, 1, 1});
    tint.w *= item.material->Number("_Opacity", 1);
    program.Set("tint", tint);
    BindPicture(program, item);
    if (const auto seen = isMirror ? item.material->Get<Shared<Texture>>("_ReflectionTex") : nullptr)
        if (const CanvasTarget* target = pictures_.Find(*seen))
            glBindTexture(GL_TEXTURE_2D, target->picture.id);
    glDisable(GL_CULL_FACE);
    DrawItem(item, program.At("bones"));
    glEnable(GL_CULL_FACE);
}

void WorldPainter::DrawWater(const Item& item, const Eye& eye, const Mood& mood) {
    ShaderProgram& program = parts_->water;
    mood.SetFor(program, eye);
    const Material& m = *item.material;
    program.Set("time", std::fmod(static_cast<float>(Time::Now()), 6283.185f));
    const float scroll = m.Number("_uv_scroll") * 4;
    program.Set("scroll", Vector2{scroll, scroll * 0.3f});
    program.Set("relief", GetRenderSettings().globals.HasKeyword("NORMALMAP_OFF") ? 0.0f : 1.0f);
    program.Set("glint", mood.hasGlints ? 1.0f : 0.0f);
    const Vector4 from = GetRenderSettings().globals.Vector("_FakeSpecularDirection_River");
    program.Set("glintFrom", Vector4{-from.x, -from.y, -from.z, from.w});
    program.Set("tint", Squared(m.Vector("_Color", {0.25f, 0.55f, 0.6f, 1})));
    DrawItem(item, program.At("bones"));
}

// The farthest first. Whatever fades as a whole covers its own inside.
void WorldPainter::DrawSeeThrough(Items items, const Eye& eye, const Mood& mood) {
    const auto order = [&](const Item* item) {  // the parts of a character stay together
        const float* bone = &bones_[static_cast<std::size_t>(item->bones.first) * 12];
        const int queue = item->material->renderQueue;
        return std::tuple(queue > kTransparentQueue ? queue : 3000, -eye.DistanceOf({bone[3], bone[7], bone[11]}),
                          item->bones.first);
    };
    std::stable_sort(items.begin(), items.end(), [&](const Item* a, const Item* b) { return order(a) < order(b); });
    for (auto first = items.begin(); first != items.end();) {
        const auto end =
            std::find_if(first, items.end(), [&](const Item* item) { return order(item) != order(*first); });
        Items fading;
        for (; first != end; ++first) {
            const Kind::Type type = KindOf((*first)->material).type;
            if (type == Kind::Water)
                DrawWater(**first, eye, mood);
            else if (type == Kind::Mark || type == Kind::Mirror)
                DrawMark(**first, eye);
            else
                fading.push_back(*first);
        }
        if (fading.empty())
            continue;
        glDepthMask(true);
        glColorMask(false, false, false, false);
        parts_->shadow.Use();
        parts_->shadow.Set("toScreen", eye.ToScreen());
        for (const Item* item : fading)
            DrawItem(*item, parts_->shadow.At("bones"));
        glColorMask(true, true, true, true);
        glDepthMask(false);
        DrawSurfaces(fading, eye, mood);
    }
}

struct WorldPainter::Quad {
    float distance;
    Vector3 middle, across, up;
    float ends[2];  // how broad it is at its beginning and its end
    Color colors[2];
    int shape;
};

// What hides something has no light of its own.
static Color Lit(const Color& c, Vector3 light) {
    const float strongest = std::max({c.r, c.g, c.b, c.a, 0.001f}), solid = c.a / strongest;
    const auto lit = [solid](float value, float light) { return value * (1 + (light - 1) * solid); };
    return {lit(c.r, light.x), lit(c.g, light.y), lit(c.b, light.z), c.a};
}

void WorldPainter::DrawSparks(const Eye& eye, const Mood& mood) {
    std::vector<Quad> quads;
    const auto add = [&](Quad quad) {  // what would cover the eye fades before
        const float part = quad.shape == kLineShape ? 1 : Maths::Clamp01(quad.distance - 0.6f);
        for (Color& c : quad.colors)
            c = {c.r * part, c.g * part, c.b * part, c.a * part};
        if (quad.distance > eye.near && part > 0)
            quads.push_back(quad);
    };
    for (const auto& [spark, layer] : glows_) {
        if (!eye.Sees(layer))
            continue;
        const bool facesEye = spark.up.SquaredLength() == 0, isBar = !facesEye && spark.across.SquaredLength() == 0;
        const Vector3 across = facesEye ? eye.right
                               : isBar  ? Cross(spark.up, spark.place - eye.place).Normalized()
                                        : spark.across;
        const Color color = Lit(spark.color, mood.onEffects);
        add({eye.DistanceOf(spark.place),
             spark.place,
             across * spark.size,
             (facesEye ? eye.up : spark.up) * spark.size,
             {1, 1},
             {color, color},
             spark.shape});
    }
    for (const LineRenderer* line : lines_) {
        const auto& points = line->positions;
        const Material* material = line->ShownMaterial();
        const Vector4 tint = material ? material->Vector("_Color", {1, 1, 1, 1}) : Vector4{1, 1, 1, 1};
        const auto colorAt = [&](float part) -> Color {  // light by light, since sparks come so
            const Color c = Lerp(line->startColor.Get(), line->endColor.Get(), part);
            const float alpha = c.a * tint.w;
            return {c.r * tint.x * alpha, c.g * tint.y * alpha, c.b * tint.z * alpha, alpha};
        };
        const auto widthAt = [&](float part) { return Maths::Lerp(line->startWidth, line->endWidth, part) / 2; };
        for (std::size_t i = 1; i < points.size() && eye.Sees(line->GetObject().layer); ++i) {
            const auto partAt = [&](std::size_t k) {
                return static_cast<float>(k) / static_cast<float>(points.size() - 1);
            };
            const Vector3 middle = (points[i - 1] + points[i]) / 2, half = (points[i] - points[i - 1]) / 2;
            add({eye.DistanceOf(middle),
                 middle,
                 Cross(half, middle - eye.place).Normalized(),
                 half,
                 {widthAt(partAt(i - 1)), widthAt(partAt(i))},
                 {colorAt(partAt(i - 1)), colorAt(partAt(i))},
                 kLineShape});
        }
    }
    std::sort(quads.begin(), quads.end(), [](const Quad& a, const Quad& b) { return a.distance > b.distance; });
    std::vector<SparkCorner> corners;
    corners.reserve(quads.size() * 6);
    for (const Quad& quad : quads)
        for (const Vector2 at : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}}) {
            const auto byte = [](float f) { return static_cast<std::uint8_t>(Maths::Clamp01(f) * 255); };
            const std::size_t end = at.y > 0;
            const Color& c = quad.colors[end];
            corners.push_back({quad.middle + quad.across * (at.x * quad.ends[end]) + quad.up * at.y,
                               {at.x, at.y, static_cast<float>(quad.shape)},
                               {byte(c.r), byte(c.g), byte(c.b), byte(c.a)}});
        }
    if (corners.empty())
        return;
    parts_->sparks.Use();
    parts_->sparks.Set("toScreen", eye.ToScreen());
    glBindVertexArray(parts_->sparkArray);
    glBindBuffer(GL_ARRAY_BUFFER, parts_->sparkBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof corners[0]), corners.data(),
                 GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(corners.size()));
}

// ---- All of it

bool WorldPainter::HasDome(const Eye& eye) const {
    return dome_ && eye.Sees(dome_->renderer->GetObject().layer);
}
Vector3 WorldPainter::ZenithOf(const Eye& eye, const Mood& mood) const {
    const Material* material = HasDome(eye) ? dome_->material : GetRenderSettings().sky.get();
    if (!material)
        return (mood.sky.side + mood.sky.rise) * 0.9f;
    constexpr Vector3 kBlue{0.16f, 0.36f, 0.72f};
    return Scale(kBlue, Plain(material->Vector("_base_color", {1, 1, 1, 1}))) +
           Plain(material->Vector("_ambient_color"));
}
void WorldPainter::DrawSky(const Eye& eye, const Mood& mood) {
    ShaderProgram& program = parts_->sky;
    program.Use();
    program.Set("right", eye.right * eye.slope.x);
    program.Set("up", eye.up * -eye.slope.y);
    program.Set("forward",
                eye.forward + eye.right * (eye.slope.x * eye.shift.x) + eye.up * (eye.slope.y * eye.shift.y));
    program.Set("horizon", mood.fogColor);
    program.Set("skyColor", mood.skyColor);
    program.Set("toSun", mood.toSun);
    program.Set("sun", mood.sun);
    const Vector3 north = HasDome(eye) ? dome_->renderer->GetObject().Forward() : Vector3::Forward();
    program.Set("cloudTurn", Vector2{north.z, north.x});
    program.Set("cloudy", 0.8f);
    glBindTexture(GL_TEXTURE_2D, parts_->clouds->id);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(parts_->empty);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glEnable(GL_CULL_FACE);
}

void WorldPainter::DrawWorld(const Eye& eye, const Mood& mood) {
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(eye.mirror ? GL_CW : GL_CCW);  // of the upside down picture
    glClearColor(0, 0, 0, 0);
    glClear(GL_DEPTH_BUFFER_BIT | (mood.keepsPicture ? 0 : GL_COLOR_BUFFER_BIT));
    glActiveTexture(GL_TEXTURE0 + kShadowUnit);
    glBindTexture(GL_TEXTURE_2D, parts_->shadowMap);
    Parts::SetShadowEdges(GetRenderSettings().shadows.kind == ShadowSettings::Kind::HardAndSoft);
    glActiveTexture(GL_TEXTURE0);

    std::vector<std::pair<float, const Item*>> near;
    Items solid, seeThrough;
    for (const Item& item : items_) {
        if (!eye.Sees(item) || KindOf(item.material).type == Kind::Sky)
            continue;
        const float opacity = OpacityOf(item.material);
        if (opacity >= 1 && KindOf(item.material).type <= Kind::Fading)
            near.emplace_back(eye.DistanceOf(item.middle), &item);
        else if (opacity > 0)
            seeThrough.push_back(&item);
    }
    std::sort(near.begin(), near.end());
    for (const auto& [distance, item] : near)
        solid.push_back(item);

    DrawSurfaces(solid, eye, mood);
    DrawOutlines(solid, eye);
    if (mood.hasSky && !mood.keepsPicture)
        DrawSky(eye, mood);
    glDepthMask(false);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawSeeThrough(std::move(seeThrough), eye, mood);
    DrawSparks(eye, mood);
    glDepthMask(true);
}

// ---- Pictures

CanvasTarget* WorldPainter::ScreenTarget() {
    CanvasTarget& target = pictures_.TargetFor(currentScene->Root(), width_, height_, true);
    if (!std::exchange(isScreenDrawn_, true)) {
        target.Begin();
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    return &target;
}

// The screen changes places with the picture that is handed over, so that nothing has to be copied.
void WorldPainter::FinishScreen(Camera& camera) {
    if (camera.onFinishing.IsEmpty() || camera.target || !isScreenDrawn_)
        return;
    if (!finished_ || finished_->Width() != width_ || finished_->Height() != height_)
        finished_ = Shared<RenderTarget>::Make(width_, height_);
    const SceneObject& screen = currentScene->Root();
    pictures_.TargetFor(*finished_, width_, height_, true);
    pictures_.Exchange(*finished_, screen);
    isScreenDrawn_ = false;
    camera.onFinishing.Raise(camera, finished_);
    if (!std::exchange(isScreenDrawn_, true))
        pictures_.Exchange(*finished_, screen);  // nobody has drawn: it stays as it is
}

const CanvasTarget* WorldPainter::DrawCameras(const std::vector<Camera*>& cameras, int width, int height) {
    // The player may have chosen fewer pixels for the world than the window has.
    const float chosen = GetRenderSettings().resolution.y;
    const float scale = chosen > 0 ? std::min(chosen / static_cast<float>(height), 1.0f) : 1;
    const auto scaled = [scale](int size) { return std::max(static_cast<int>(static_cast<float>(size) * scale), 1); };
    width_ = scaled(width);
    height_ = scaled(height);
    isScreenDrawn_ = false;
    for (Camera* camera : cameras) {
        drawing_ = camera;
        camera->onBeforeDrawing.Raise(*camera);
        if (camera->layers) {  // else it may have lost them just now
            const CanvasTarget& target = camera->target ? pictures_.TargetFor(*camera->target, camera->target->Width(),
                                                                              camera->target->Height(), true)
                                                        : *ScreenTarget();
            const auto pixels = [](float part, int size) {
                return static_cast<int>(std::lround(part * static_cast<float>(size)));
            };
            const Rect& part = camera->part;
            const int x = pixels(part.x, target.picture.width), w = pixels(part.width, target.picture.width);
            const int h = pixels(part.height, target.picture.height);
            const int y = target.picture.height - pixels(part.y, target.picture.height) - h;
            const Eye eye(*camera, static_cast<float>(std::max(w, 1)) / static_cast<float>(std::max(h, 1)));
            Mood mood = MoodOfWorld();
            mood.skyColor = ZenithOf(eye, mood) - mood.fogColor;
            mood.keepsPicture = camera->keepsPicture;
            DrawShadows(eye, mood);
            if (mood.keepsPicture)
                pictures_.Restore(target);
            target.Begin();
            glViewport(x, y, w, h);
            glScissor(x, y, w, h);
            glEnable(GL_SCISSOR_TEST);
            DrawWorld(eye, mood);
            glDisable(GL_SCISSOR_TEST);
            target.Finish();
            pictures_.depth = {target.Distances(), eye.near, eye.far};
        }
        camera->onAfterDrawing.Raise(*camera);
        FinishScreen(*camera);
    }
    drawing_ = nullptr;
    return isScreenDrawn_ ? pictures_.Find(currentScene->Root()) : nullptr;
}

CanvasPicture* WorldPainter::DrawView(const Camera& camera, int width, int height, float fullSize) {
    const Eye eye(camera, static_cast<float>(width) / static_cast<float>(height), fullSize);
    Mood mood;  // the light falls over the viewer's shoulder
    mood.toSun = (eye.up * 0.8f - eye.right * 0.5f - eye.forward * 0.7f).Normalized();
    mood.sun = Vector3::One() * 0.9f;
    mood.sky = Mood::Sky::Even(Vector3::One() * 0.4f);
    mood.hasSky = false;
    CanvasTarget& target = pictures_.TargetFor(camera, width, height, true);
    target.Begin();
    DrawWorld(eye, mood);
    target.Finish();
    target.picture.isLight = true;
    return &target.picture;
}

CanvasPicture* WorldPainter::PictureOf(const RenderTarget& target) {
    CanvasTarget* found = pictures_.Find(target);
    return found ? &found->picture : nullptr;
}
