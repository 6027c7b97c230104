#include "MapCameraFade.h"

#include <algorithm>

#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/MeshPieces.h"
#include "engine/Time.h"

COMPONENT(MapCamFadeBegin);
COMPONENT(MapCamFadeCall);
COMPONENT(MapCamFadeAnimation);

static std::vector<MapCamFadeAnimation*> shownOnes;

void MapCamFadeBegin::OnFirstFrame() {
    GetObject().Require<MapCamFadeCall>();
}

// ---- What is in the way

// The field's camera tells whom it looks at. Others have him in the middle, and only what is close to them hides him.
static Vector3 SeenFrom(const SceneObject& eye) {
    constexpr float kClose = 3, kChest = 1;
    const auto rig = CameraUtil::FindCameraComponent();
    if (rig && rig->IsShown() && eye.IsBelow(rig->GetObject()) && rig->GetCameraControl())
        return rig->GetCameraTargetPosition() + Vector3(0, kChest, 0);
    return eye.Position() + eye.Forward() * kClose;
}

bool MapCamFadeCall::IsCut(const SceneObject& eye) {
    constexpr float kFar = 2, kWide = 30;  // metres and degrees that no camera moves from one frame to the next
    const Vector3 before = std::exchange(from_, eye.Position());
    const Quaternion lookedBefore = std::exchange(looked_, eye.Rotation());
    return Distance(before, from_) > kFar || Angle(lookedBefore, looked_) > kWide;
}

void MapCamFadeCall::OnLateFrame() {
    constexpr float kRoom = 0.5f;  // around him, so that he isn't seen through a gap
    constexpr float kBody = 0.2f;  // parts of it: a wall that he touches is beside him, and hides nothing
    const auto* camera = Camera::Main();
    if (!camera)
        return;
    const SceneObject& eye = camera->GetObject();
    const Vector3 from = eye.Position(), to = SeenFrom(eye);
    const Vector3 up = eye.Rotation() * Vector3::Up() * kRoom, right = eye.Rotation() * Vector3::Right() * kRoom;
    using Lines = std::vector<std::pair<Vector3, Vector3>>;
    Lines toHim, beside;
    for (const Vector3 aside : {Vector3(), up, -up, right, -right})
        toHim.emplace_back(from + aside, to + aside * kBody);
    // What is nearer than he mustn't fill much of the picture either.
    constexpr float kNearer = 0.85f;
    const Rect picture = camera->Pixels();
    const auto look = [&](float x, float y) {
        const Ray ray = camera->ScreenPointToRay({picture.x + picture.width * x, picture.y + picture.height * y});
        beside.emplace_back(from, ray.At(Distance(from, to) * kNearer));
    };
    for (const float y : {0.35f, 0.5f, 0.65f})
        for (const float x : {0.25f, 0.75f})
            look(x, y);
    for (const float y : {0.1f, 0.2f})
        for (const float x : {0.07f, 0.14f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.86f, 0.93f})
            look(x, y);
    const float reach = Distance(from, to) + kRoom;
    const bool isCut = IsCut(eye);
    for (auto* thing : shownOnes) {
        const auto meets = [&](const Lines& lines) {
            return std::ranges::any_of(lines,
                                       [&](const auto& line) { return thing->IsBetween(line.first, line.second); });
        };
        if (thing->IsNear(from, reach) && (meets(toHim) || (thing->LooksLarge(from) && meets(beside))))
            thing->FadeOut(isCut || thing->IsAround(from));  // from within one would see nothing but its boards
        else
            thing->FadeIn(isCut);
    }
}

void MapCamFadeAnimation::OnShown() {
    shownOnes.push_back(this);
}
void MapCamFadeAnimation::OnHidden() {
    std::erase(shownOnes, this);
}

bool MapCamFadeAnimation::IsNear(Vector3 place, float distance) {
    if (const auto* renderer = radius_ < 0 ? GetObject().Find<MeshRenderer>() : nullptr;
        renderer && renderer->ShownMesh())
        for (const Vector3 vertex : renderer->ShownMesh()->vertices) {
            radius_ = std::max(radius_, Scale(vertex, GetObject().WorldScale()).Length());
            box_.Include(vertex);
        }
    return Distance(GetObject().Position(), place) < distance + radius_;
}
bool MapCamFadeAnimation::LooksLarge(Vector3 from) const {
    constexpr float kLarge = 0.3f;  // of the way there; benches and barrels aren't, unless they are very close
    return radius_ > kLarge * Distance(GetObject().Position(), from);
}
bool MapCamFadeAnimation::IsBetween(Vector3 from, Vector3 to) const {
    const auto* renderer = GetObject().Find<MeshRenderer>();
    const Mesh* mesh = renderer ? renderer->ShownMesh() : nullptr;
    if (radius_ >= 0) {  // most lines pass it by
        const Vector3 way = to - from, middle = GetObject().Position();
        const float part = Maths::Clamp01(Dot(middle - from, way) / std::max(way.SquaredLength(), 1e-6f));
        if (Distance(middle, from + way * part) > radius_)
            return false;
    }
    const Vector3 start = GetObject().ToLocal(from), end = GetObject().ToLocal(to);
    if (radius_ >= 0 && !box_.Intersects(Bounds::Between(start, end)))
        return false;
    const auto way = mesh ? WayInto(*mesh, {start, end - start}) : std::nullopt;
    return way && *way <= 1;
}

bool MapCamFadeAnimation::IsAround(Vector3 place) const {
    constexpr float kRoom = 0.4f;  // the lens cuts off what is nearer
    const Vector3 own = GetObject().ToLocal(place);
    return Distance(own, box_.ClosestPoint(own)) < kRoom;
}

// ---- Its look

void MapCamFadeAnimation::FadeOut(bool isAtOnce) {
    Want(alpha, isAtOnce);
}
void MapCamFadeAnimation::FadeIn(bool isAtOnce) {
    Want(1, isAtOnce);
}
void MapCamFadeAnimation::Want(float part, bool isAtOnce) {
    wanted_ = part;
    if (isAtOnce && shown_ != wanted_)
        Show(wanted_);
}
void MapCamFadeAnimation::OnFrame() {
    constexpr float kSpeed = 4;
    if (shown_ != wanted_)
        Show(Maths::MoveTowards(shown_, wanted_, kSpeed * Time::Delta()));
}
void MapCamFadeAnimation::Show(float part) {
    SetApart(true);
    shown_ = part;
    auto* renderer = GetObject().Find<Renderer>();
    if (!renderer)
        return;
    if (renderer->Materials().empty())
        renderer->Materials().push_back(Shared<Material>::Make());
    const auto material = renderer->GetMaterial();
    material->shader = shown_ < 1 ? "Quorve/Norwend/Map/TransparentVertexColorFade" : "Quorve/Norwend/Map/VertexColor";
    material->Set("_Color", Color{1, 1, 1, shown_});
    if (shown_ == 1)
        SetApart(false);
}
void MapCamFadeAnimation::SetApart(bool isApart) {
    auto* renderer = GetObject().Find<MeshRenderer>();
    auto* joined = renderer ? GetObject().FindAbove<JoinedMeshes>() : nullptr;
    if (joined && std::exchange(isApart_, isApart) != isApart)
        joined->SetApart(*renderer, isApart);
}
