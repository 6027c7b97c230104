#include "WorldPainter.h"

#include <algorithm>
#include <cmath>

#include "Effects.h"
#include "Scene.h"
#include "WorldPainterParts.h"

using namespace WorldPaint;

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
    constexpr int kMost = 64;  // as the shaders have them
    range.count = std::min(static_cast<int>(skin->bones.size()), kMost);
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
