#include "WorldPainter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>

#include "Camera.h"
#include "Scene.h"
#include "WorldShaders.h"

namespace {

constexpr int kMostBones = 64, kMostBlendShapes = 8, kMostLamps = 4;  // as the shaders have them
constexpr int kTransparentQueue = 2500;
constexpr int kFramesKept = 120;  // of a target that nobody draws into any more

struct Program {
    Program(const char* vertex, const char* fragment) : id(Canvas::Compile(vertex, fragment)) {}
    int At(const char* name) {
        const auto [entry, isNew] = places.try_emplace(name);
        if (isNew)
            entry->second = glGetUniformLocation(id, name);
        return entry->second;
    }
    void Set(const char* name, Vector2 v) { glUniform2f(At(name), v.x, v.y); }
    void Set(const char* name, Vector3 v) { glUniform3f(At(name), v.x, v.y, v.z); }
    void Set(const char* name, float v) { glUniform1f(At(name), v); }
    void Set(const char* name, const std::array<float, 16>& m) { glUniformMatrix4fv(At(name), 1, false, m.data()); }

    const unsigned id;
    std::map<std::string, int, std::less<>> places;
};

Vector3 Linear(const Color& c) {
    return {c.r * c.r, c.g * c.g, c.b * c.b};
}
Vector3 Plain(const Color& c) {
    return {c.r, c.g, c.b};
}

struct Corner {
    Vector3 place;
    std::int8_t normal[4];
    std::uint8_t color[4];
    std::uint8_t bone[4];
};
struct SparkCorner {
    Vector3 place;
    Vector2 corner;
    std::uint8_t color[4];
};

// Of the vertex array that is bound, out of the buffer that is bound.
void AddAttribute(unsigned index, int count, unsigned type, std::size_t stride, std::size_t offset) {
    const bool isPart = type != GL_FLOAT && count > 1;  // of 127 or 255
    glVertexAttribPointer(index, count, type, isPart, static_cast<int>(stride), reinterpret_cast<const void*>(offset));
    glEnableVertexAttribArray(index);
}

template <class T>
void Upload(const std::vector<T>& corners, unsigned usage) {
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(T)), corners.data(), usage);
}

}  // namespace

// Where a camera stands and what it sees.
struct WorldPainter::Eye {
    Vector3 place, right, up, forward;
    Vector2 slope;  // half of what is seen at distance 1
    Vector2 shift;  // of the middle, in such halves
    float near, far;
    int layers;

    Eye(const Camera& camera, float aspect, float fullSize = 1)
        : shift(camera.lensShift.Get() * 2), near(camera.nearPlane), far(camera.farPlane), layers(camera.layers) {
        const Pose pose = camera.GetObject().WorldPose();
        place = pose.position;
        right = pose.rotation * Vector3::Right();
        up = pose.rotation * Vector3::Up();
        forward = pose.rotation * Vector3::Forward();
        slope.y = std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2) * std::max(fullSize, 0.01f);
        slope.x = slope.y * aspect;
    }

    // Upside down: pictures begin at the top.
    std::array<float, 16> ToScreen() const {
        const auto row = [&](Vector3 axis) { return std::array{axis.x, axis.y, axis.z, -Dot(axis, place)}; };
        const auto x = row(right / slope.x - forward * shift.x), y = row(forward * shift.y - up / slope.y);
        const auto w = row(forward);
        const float a = (far + near) / (far - near), b = -2 * far * near / (far - near);
        return {x[0], y[0], w[0] * a, w[0], x[1], y[1], w[1] * a,     w[1],
                x[2], y[2], w[2] * a, w[2], x[3], y[3], w[3] * a + b, w[3]};
    }
    bool Sees(const Item& item, float around = 1) const {  // `around`: in radii of it
        const Vector3 way = item.middle - place;
        const float z = Dot(way, forward), r = item.radius * around;
        const auto isWithin = [&](Vector3 axis, float halfWidth, float aside) {
            return std::abs(Dot(way, axis) - z * aside * halfWidth) <
                   std::max(z, 0.0f) * halfWidth + r * std::sqrt(1 + halfWidth * halfWidth) * (1 + std::abs(aside));
        };
        return Sees(*item.renderer) && z > near - r && z < far + r && isWithin(right, slope.x, shift.x) &&
               isWithin(up, slope.y, shift.y);
    }
    bool Sees(const Renderer& renderer) const { return layers >> renderer.GetObject().layer & 1; }
};

// The light that things are seen in.
struct WorldPainter::Mood {
    Vector3 toSun = Vector3::Up(), sun, skyLight, fogColor;
    Vector2 fog{1e6f, 2e6f};
    struct Lamp {
        Vector3 place;
        float range;
        Vector3 color;
    };
    std::vector<Lamp> lamps;
    std::array<float, 16> toShadow{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 9, 9, 9, 1};  // nowhere on its map
    bool keepsPicture = false, hasSky = true;

    void SetFor(Program& program, const Eye& eye) const {
        glUseProgram(program.id);
        program.Set("toScreen", eye.ToScreen());
        program.Set("toShadow", toShadow);
        program.Set("eye", eye.place);
        program.Set("toSun", toSun);
        program.Set("sun", sun);
        program.Set("skyLight", skyLight);
        program.Set("fogColor", fogColor);
        program.Set("fog", fog);
    }
};

struct WorldPainter::Parts {
    Program surface{WorldShaders::kSurfaceVertex, WorldShaders::kSurfaceFragment};
    Program shadow{WorldShaders::kShadowVertex, WorldShaders::kShadowFragment};
    Program water{WorldShaders::kWaterVertex, WorldShaders::kWaterFragment};
    Program sky{WorldShaders::kSkyVertex, WorldShaders::kSkyFragment};
    Program sparks{WorldShaders::kSparkVertex, WorldShaders::kSparkFragment};
    unsigned empty = 0, shadowFrame = 0, shadowMap = 0, sparkArray = 0, sparkBuffer = 0;
    int shadowSize = 0;
    const int samples = Canvas::HasGraphicsCard() ? 4 : 0;

    Parts() {
        glGenVertexArrays(1, &empty);
        glGenFramebuffers(1, &shadowFrame);
        SetShadowSize(1);
        glGenVertexArrays(1, &sparkArray);
        glGenBuffers(1, &sparkBuffer);
        glBindVertexArray(sparkArray);
        glBindBuffer(GL_ARRAY_BUFFER, sparkBuffer);
        AddAttribute(0, 3, GL_FLOAT, sizeof(SparkCorner), offsetof(SparkCorner, place));
        AddAttribute(1, 2, GL_FLOAT, sizeof(SparkCorner), offsetof(SparkCorner, corner));
        AddAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(SparkCorner), offsetof(SparkCorner, color));
    }
    void SetShadowSize(int size) {
        if (size == shadowSize)
            return;
        shadowSize = size;
        glDeleteTextures(1, &shadowMap);
        glGenTextures(1, &shadowMap);
        glBindTexture(GL_TEXTURE_2D, shadowMap);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, size, size);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
        glClear(GL_DEPTH_BUFFER_BIT);
    }
};

WorldPainter::WorldPainter() : parts_(std::make_unique<Parts>()) {}
WorldPainter::~WorldPainter() = default;  // what is on the card goes with the screen

// ---- What there is

const WorldPainter::Shape& WorldPainter::ShapeOf(const Mesh& mesh) {
    const auto [entry, isNew] = shapes_.try_emplace({mesh.GetLife().slot, mesh.GetLife().generation});
    Shape& shape = entry->second;
    if (!isNew)
        return shape;
    const Mesh::Look& look = mesh.look;
    const auto part = [](float f) { return static_cast<std::int8_t>(std::lround(f * 127)); };
    std::vector<Corner> corners;
    std::vector<Vector4> pulls;
    corners.reserve(mesh.triangles.size());
    Bounds bounds = Bounds::Between(mesh.vertices.at(0), mesh.vertices[0]);
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
        const auto at = [&](std::size_t k) { return static_cast<std::size_t>(mesh.triangles[i / 3 * 3 + k]); };
        const std::size_t vertex = at(i % 3);
        const Vector3 a = mesh.vertices[at(0)], b = mesh.vertices[at(1)], c = mesh.vertices[at(2)];
        const Vector3 cross = Cross(b - a, c - a), normal = cross / std::max(cross.Length(), 1e-12f);
        const std::uint32_t color = look.colors.empty() ? 0xFFB0A890 : look.colors[vertex];
        const auto byte = [color](int shift) { return static_cast<std::uint8_t>(color >> shift); };
        const std::uint8_t bone = look.bones.empty() ? std::uint8_t{0} : look.bones[vertex];
        const Vector3 bonePlace = bone < look.bonePlaces.size() ? look.bonePlaces[bone] : Vector3();
        corners.push_back({mesh.vertices[vertex] - bonePlace,
                           {part(normal.x), part(normal.y), part(normal.z), 0},
                           {byte(16), byte(8), byte(0), byte(24)},
                           {bone, 0, 0, 0}});
        if (!look.pulls.empty()) {
            const auto& [way, blendShape] = look.pulls[vertex];
            pulls.push_back({way.x, way.y, way.z, static_cast<float>(blendShape)});
        }
        bounds.Include(mesh.vertices[vertex]);
    }
    shape.count = static_cast<int>(corners.size());
    shape.middle = bounds.center;
    shape.radius = bounds.extents.Length();
    glGenVertexArrays(1, &shape.array);
    glGenBuffers(2, shape.buffers);
    glBindVertexArray(shape.array);
    glBindBuffer(GL_ARRAY_BUFFER, shape.buffers[0]);
    Upload(corners, GL_STATIC_DRAW);
    AddAttribute(0, 3, GL_FLOAT, sizeof(Corner), offsetof(Corner, place));
    AddAttribute(1, 3, GL_BYTE, sizeof(Corner), offsetof(Corner, normal));
    AddAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, color));
    AddAttribute(3, 1, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, bone));
    if (!pulls.empty()) {
        glBindBuffer(GL_ARRAY_BUFFER, shape.buffers[1]);
        Upload(pulls, GL_STATIC_DRAW);
        AddAttribute(4, 4, GL_FLOAT, sizeof(Vector4), 0);
    }
    glBindVertexArray(0);
    return shape;
}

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

void WorldPainter::Collect() {
    DropUnused();
    lights_ = currentScene->FindAll<Light>();
    std::erase_if(lights_, [](const Light* light) { return !light->IsShown(); });
    items_.clear();
    sparks_.clear();
    bones_.clear();
    skeletons_.clear();
    for (const Renderer* renderer : Renderer::AllShown()) {
        const SceneObject& object = renderer->GetObject();
        if (&object.GetScene() != currentScene)
            continue;
        if (const auto* sparks = dynamic_cast<const SparkRenderer*>(renderer))
            sparks_.push_back(sparks);
        const Mesh* mesh = renderer->ShownMesh();
        if (!mesh || mesh->triangles.empty())
            continue;
        const BoneRange bones = BonesOf(*renderer);
        if (mesh->look.bonePlaces.size() > static_cast<std::size_t>(bones.count))
            continue;  // a part of a character that isn't hung on it yet
        const Shape& shape = ShapeOf(*mesh);
        const Pose pose = object.WorldPose();
        const float size = std::max({pose.scale.x, pose.scale.y, pose.scale.z});
        const bool isMoved = !mesh->look.bones.empty();  // by its bones, out of its own bounds
        items_.push_back({renderer, &shape, bones, pose.position + pose.rotation * Scale(shape.middle, pose.scale),
                          shape.radius * size * (isMoved ? 2.0f : 1.0f)});
    }
}

void WorldPainter::DropUnused() {
    std::erase_if(shapes_, [](const auto& entry) {
        if (IsAlive({entry.first.first, entry.first.second}))
            return false;
        glDeleteVertexArrays(1, &entry.second.array);
        glDeleteBuffers(2, entry.second.buffers);
        return true;
    });
    ++frame_;
    std::erase_if(targets_, [this](const auto& entry) {
        return entry.second.lastUse < frame_ - kFramesKept || !IsAlive({entry.first.first, entry.first.second});
    });
}

// ---- Light

WorldPainter::Mood WorldPainter::MoodOfWorld() const {
    const RenderSettings& settings = GetRenderSettings();
    Mood mood;
    mood.skyLight = Linear(settings.ambientLight) * settings.ambientIntensity;
    mood.fogColor = Linear(settings.fogColor);
    if (settings.fog)
        mood.fog = {settings.fogStart, settings.fogEnd};
    for (const Light* light : lights_) {
        const Vector3 color = Linear(light->color) * light->intensity;
        if (light->range <= 0) {
            mood.toSun = -light->GetObject().Forward();
            mood.sun = color;
        } else if (light->intensity > 0.2f) {
            mood.lamps.push_back({light->GetObject().Position(), light->range, color});
        }
    }
    return mood;
}

// Shadows lie around what the camera looks at.
void WorldPainter::DrawShadows(const Eye& eye, Mood& mood) {
    constexpr float kReach = 28, kDepth = 60;  // metres
    const ShadowSettings& wanted = GetRenderSettings().shadows;
    if (wanted.kind == ShadowSettings::Kind::None || mood.sun.SquaredLength() < 1e-4f)
        return;
    Parts& p = *parts_;
    p.SetShadowSize(256 << static_cast<int>(wanted.resolution));
    const Vector3 forward = -mood.toSun;
    const Vector3 right = Cross(std::abs(forward.y) > 0.99f ? Vector3::Forward() : Vector3::Up(), forward).Normalized();
    const Vector3 up = Cross(forward, right), focus = eye.place + eye.forward * (kReach * 0.75f);
    const float pixel = 2 * kReach / static_cast<float>(p.shadowSize);
    const auto snap = [&](Vector3 axis) { return std::floor(Dot(axis, focus) / pixel) * pixel; };  // or edges crawl
    const float x = snap(right), y = snap(up), z = Dot(forward, focus);
    const auto matrix = [&](float size, float shift) {
        const float r = size / kReach, d = size / kDepth;
        return std::array{right.x * r,   up.x * r,      forward.x * d, 0.0f,     right.y * r,   up.y * r,
                          forward.y * d, 0.0f,          right.z * r,   up.z * r, forward.z * d, 0.0f,
                          shift - x * r, shift - y * r, shift - z * d, 1.0f};
    };
    mood.toShadow = matrix(0.5f, 0.5f);
    glBindFramebuffer(GL_FRAMEBUFFER, p.shadowFrame);
    glViewport(0, 0, p.shadowSize, p.shadowSize);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    glUseProgram(p.shadow.id);
    p.shadow.Set("toScreen", matrix(1, 0));
    const float length = 2 / std::max(mood.toSun.y, 0.2f);  // of shadows, in radii
    for (const Item& item : items_) {
        const Vector3 way = item.middle - focus;
        const Material* material = item.renderer->ShownMaterial();
        if (item.renderer->castsShadows && eye.Sees(item, 1 + length) &&
            !(material && material->renderQueue > kTransparentQueue) &&
            std::abs(Dot(way, right)) < kReach + item.radius && std::abs(Dot(way, up)) < kReach + item.radius)
            DrawItem(item, p.shadow.At("bones"));
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// ---- Drawing

void WorldPainter::DrawItem(const Item& item, int bones) {
    glUniform4fv(bones, item.bones.count * 3, &bones_[static_cast<std::size_t>(item.bones.first) * 12]);
    glBindVertexArray(item.shape->array);
    glDrawArrays(GL_TRIANGLES, 0, item.shape->count);
}

static bool IsWater(const Material* material) {
    return material && material->shader == "Water";
}

void WorldPainter::DrawSurfaces(const std::vector<const Item*>& seen, const Mood& mood, bool isTransparent) {
    static const ShaderValues kPlain;
    Program& program = parts_->surface;
    glUseProgram(program.id);
    for (const Item* item : seen) {
        const Material* shown = item->renderer->ShownMaterial();
        const ShaderValues& m = shown ? *shown : kPlain;
        const float* opacity = m.Find<float>("_Opacity");
        if (IsWater(shown) || (opacity && *opacity < 1) != isTransparent || (opacity && *opacity <= 0))
            continue;
        const auto color = [&m](const char* name, const Color& usual) {
            const Color* value = m.Find<Color>(name);
            return value ? *value : usual;
        };
        Vector3 tint = Linear(color("_Modulate", Color::White()));
        for (const char* name : {"_Color", "_HairColor0"})
            tint = Scale(tint, Linear(color(name, Color::White())));
        const Color* light = m.Find<Color>("_CharaLight");
        const Color* ambient = m.Find<Color>("_CharaAmbient");
        program.Set("sun", light ? Plain(*light) * 2 : mood.sun);
        program.Set("skyLight", ambient ? Plain(*ambient) * 4 : mood.skyLight);
        program.Set("tint", tint);
        program.Set("add", Linear(color("_Additional", Color::Black())));
        program.Set("rim", Linear(color("_RimLight", Color::Black())) * 0.5f);
        program.Set("gray", static_cast<float>(m.Get<int>("_Gray")));
        program.Set("opacity", opacity ? *opacity : 1);
        if (const auto* skin = dynamic_cast<const SkinnedRenderer*>(item->renderer)) {
            float weights[kMostBlendShapes];
            for (std::size_t i = 0; i < kMostBlendShapes; ++i)
                weights[i] = skin->BlendShapeWeight(i) / 100;
            glUniform1fv(program.At("weights"), kMostBlendShapes, weights);
        }
        DrawItem(*item, program.At("bones"));
    }
}

void WorldPainter::DrawSparks(const Eye& eye) {
    std::vector<std::pair<float, SparkRenderer::Spark>> sparks;  // by distance
    for (const SparkRenderer* source : sparks_)
        for (int i = 0; eye.Sees(*source) && i < source->count; ++i) {
            const SparkRenderer::Spark spark = source->At(i, static_cast<float>(Time::Now()));
            const float distance = Dot(spark.place - eye.place, eye.forward);
            if (distance > eye.near)
                sparks.emplace_back(distance, spark);
        }
    std::sort(sparks.begin(), sparks.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    std::vector<SparkCorner> corners;
    for (const auto& [distance, spark] : sparks)
        for (const Vector2 at : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, 1}, {1, -1}}) {
            const auto byte = [](float f) { return static_cast<std::uint8_t>(Maths::Clamp01(f) * 255); };
            corners.push_back({spark.place + (eye.right * at.x + eye.up * at.y) * spark.size,
                               at,
                               {byte(spark.color.r), byte(spark.color.g), byte(spark.color.b), byte(spark.color.a)}});
        }
    if (corners.empty())
        return;
    glUseProgram(parts_->sparks.id);
    parts_->sparks.Set("toScreen", eye.ToScreen());
    glBindVertexArray(parts_->sparkArray);
    glBindBuffer(GL_ARRAY_BUFFER, parts_->sparkBuffer);
    Upload(corners, GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(corners.size()));
}

void WorldPainter::DrawWorld(const Eye& eye, const Mood& mood) {
    Parts& p = *parts_;
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CCW);  // of the upside down picture
    glClearColor(0, 0, 0, 0);
    glClear(GL_DEPTH_BUFFER_BIT | (mood.keepsPicture ? 0 : GL_COLOR_BUFFER_BIT));
    glBindTexture(GL_TEXTURE_2D, p.shadowMap);

    std::vector<const Item*> seen;
    for (const Item& item : items_)
        if (eye.Sees(item))
            seen.push_back(&item);
    const auto distance = [&](const Item* item) { return Dot(item->middle - eye.place, eye.forward); };
    std::sort(seen.begin(), seen.end(), [&](const Item* a, const Item* b) { return distance(a) < distance(b); });

    mood.SetFor(p.surface, eye);
    const std::size_t lampCount = std::min<std::size_t>(mood.lamps.size(), kMostLamps);
    glUniform1i(p.surface.At("lampCount"), static_cast<int>(lampCount));
    for (std::size_t i = 0; i < lampCount; ++i) {
        const Mood::Lamp& lamp = mood.lamps[i];
        const std::string number = "[" + std::to_string(i) + "]";
        glUniform4f(p.surface.At(("lamps" + number).c_str()), lamp.place.x, lamp.place.y, lamp.place.z, lamp.range);
        p.surface.Set(("lampColors" + number).c_str(), lamp.color);
    }
    DrawSurfaces(seen, mood, false);

    if (mood.hasSky && !mood.keepsPicture) {
        glUseProgram(p.sky.id);
        p.sky.Set("right", eye.right * eye.slope.x);
        p.sky.Set("up", eye.up * -eye.slope.y);
        p.sky.Set("forward",
                  eye.forward + eye.right * (eye.slope.x * eye.shift.x) + eye.up * (eye.slope.y * eye.shift.y));
        p.sky.Set("horizon", mood.fogColor);
        p.sky.Set("zenith", mood.skyLight * 0.9f);
        p.sky.Set("toSun", mood.toSun);
        p.sky.Set("sun", mood.sun);
        glDisable(GL_CULL_FACE);
        glBindVertexArray(p.empty);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glEnable(GL_CULL_FACE);
    }

    glDepthMask(false);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    std::reverse(seen.begin(), seen.end());
    mood.SetFor(p.water, eye);
    p.water.Set("time", static_cast<float>(Time::Now()));
    for (const Item* item : seen)
        if (const Material* material = item->renderer->ShownMaterial(); IsWater(material)) {
            p.water.Set("tint", Linear(material->Get<Color>("_Color")));
            DrawItem(*item, p.water.At("bones"));
        }
    DrawSurfaces(seen, mood, true);
    DrawSparks(eye);
    glDepthMask(true);
}

// ---- Pictures

CanvasTarget& WorldPainter::TargetFor(const Tracked& owner, int width, int height) {
    Target& target = targets_[{owner.GetLife().slot, owner.GetLife().generation}];
    if (!target.canvas || !target.canvas->Fits(width, height))
        target.canvas = std::make_unique<CanvasTarget>(width, height, parts_->samples);
    target.lastUse = frame_;
    return *target.canvas;
}

const CanvasTarget* WorldPainter::DrawCameras(const std::vector<Camera*>& cameras, int width, int height) {
    // The player may have chosen fewer pixels for the world than the window has.
    const float chosen = GetRenderSettings().resolution.y;
    const float scale = chosen > 0 ? std::min(chosen / static_cast<float>(height), 1.0f) : 1;
    const auto scaled = [scale](int size) { return std::max(static_cast<int>(static_cast<float>(size) * scale), 1); };
    const CanvasTarget* screen = nullptr;
    for (Camera* camera : cameras) {
        camera->onBeforeDrawing.Raise(*camera);
        CanvasTarget& target = camera->target
                                   ? TargetFor(*camera->target, camera->target->Width(), camera->target->Height())
                                   : TargetFor(currentScene->Root(), scaled(width), scaled(height));
        const auto pixels = [](float part, int size) {
            return static_cast<int>(std::lround(part * static_cast<float>(size)));
        };
        const Rect& part = camera->part;
        const int x = pixels(part.x, target.picture.width), w = pixels(part.width, target.picture.width);
        const int h = pixels(part.height, target.picture.height);
        const int y = target.picture.height - pixels(part.y, target.picture.height) - h;
        const Eye eye(*camera, static_cast<float>(std::max(w, 1)) / static_cast<float>(std::max(h, 1)));
        Mood mood = MoodOfWorld();
        mood.keepsPicture = camera->keepsPicture;
        DrawShadows(eye, mood);
        target.Begin();
        if (!camera->target && !std::exchange(screen, &target)) {
            glClearColor(0, 0, 0, 1);
            glClear(GL_COLOR_BUFFER_BIT);
        }
        glViewport(x, y, w, h);
        glScissor(x, y, w, h);
        glEnable(GL_SCISSOR_TEST);
        DrawWorld(eye, mood);
        glDisable(GL_SCISSOR_TEST);
        target.Finish();
        camera->onAfterDrawing.Raise(*camera);
    }
    return screen;
}

CanvasPicture* WorldPainter::DrawView(const Camera& camera, int width, int height, float fullSize) {
    const Eye eye(camera, static_cast<float>(width) / static_cast<float>(height), fullSize);
    Mood mood;  // the light falls over the viewer's shoulder
    mood.toSun = (eye.up * 0.8f - eye.right * 0.5f - eye.forward * 0.7f).Normalized();
    mood.sun = Vector3::One() * 0.9f;
    mood.skyLight = Vector3::One() * 0.4f;
    mood.hasSky = false;
    CanvasTarget& target = TargetFor(camera, width, height);
    target.Begin();
    DrawWorld(eye, mood);
    target.Finish();
    return &target.picture;
}

CanvasPicture* WorldPainter::PictureOf(const RenderTarget& target) {
    const auto found = targets_.find({target.GetLife().slot, target.GetLife().generation});
    return found == targets_.end() ? nullptr : &found->second.canvas->picture;
}
