/*
 * Shows a map from above and gives editors derived from it a view, a picture to draw on and the
 * questions about saving. ShowMap loads scenery, barriers and ways; drags and the wheel then
 * change middle_ and distance_, from which OnLateFrame places the camera. After that it empties
 * the picture and lets the derived class fill it through Draw. Places in the world become places
 * on the interface through Seen, so those depend on the camera as it stands.
 */
#include "MapEditor.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "GalleryWorld.h"
#include "core/ControlText.h"
#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Painter.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/ShapeBuilder.h"
#include "engine/TextFormat.h"
#include "engine/TextLayout.h"
#include "engine/Toggle.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "masterdata/BlockData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Maps.h"
#include "protocol/enum_blockrect_type.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(MapPicture);
COMPONENT(MapEditor);

void MapPicture::Paint(Painter& painter) const {
    constexpr Rect kAsTheyAre{0, 0, 1, 1};
    // Shapes come first, so that texts lie on top of them.
    for (const Shape& shape : shapes)
        painter.DrawSprite({}, {}, kAsTheyAre, shape.outline, shape.color);
    for (const Text& text : texts)
        painter.DrawText(text.place, text.text, {18}, {}, Color::White());
}

void MapPicture::AddLine(Vector2 start, Vector2 end, float width, const Color& color) {
    const Vector2 along = end - start;
    // A quarter turn of the line, scaled to half the width: from (0, 0) to (10, 0) with width 4 it
    // is (0, 2), and the corners lie at y 2 and -2. The lower bound avoids a division by zero when
    // both ends coincide.
    const Vector2 side = Vector2{-along.y, along.x} * (width / 2 / std::max(along.Length(), 0.1f));
    shapes.push_back({{start + side, end + side, end - side, start - side}, color});
}
// For round types size.x is the radius, with a corner at every 22.5 degrees, and the turn plays no
// part. For a box x and z are full lengths, halved to both sides of the middle and turned about
// the vertical axis. The height in size.y isn't used.
std::vector<Vector3> MapPicture::OutlineOf(std::uint32_t rectType, Vector3 middle, float turn, Vector3 size) {
    constexpr int kCorners = 16;
    using Shape = Norwend::Network::mission_protocol::enum_blockrect_type;
    std::vector<Vector3> corners;
    if (rectType == Shape::pole || rectType == Shape::circle)
        for (int i = 0; i < kCorners; ++i)
            corners.push_back(middle + Quaternion::Euler(0, 360.0f / kCorners * static_cast<float>(i), 0) *
                                           Vector3(0, 0, size.x));
    else
        for (const Vector2 corner : {Vector2{-1, -1}, Vector2{-1, 1}, Vector2{1, 1}, Vector2{1, -1}})
            corners.push_back(middle +
                              Quaternion::Euler(0, turn, 0) * Vector3(corner.x * size.x / 2, 0, corner.y * size.z / 2));
    return corners;
}

void MapEditor::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    world_ = GetScene().Root().AddChild("World");
    auto& sun = world_->AddChild("Sun");
    sun.SetLocalAngles({55, 150, 0});
    sun.Add<Light>().range = 0;
    GetRenderSettings().ambientIntensity = 0.5f;
    eye_ = world_->AddChild("Eye").Add<Camera>();
    eye_->fieldOfView = 42;
    eye_->farPlane = 400;
}

// ---- Maps

std::vector<UIDebugList::Row> MapEditor::AllMaps(bool withWays) {
    std::vector<UIDebugList::Row> maps;
    for (const auto& map : AllRows(Tables().MapTable)) {
        if (withWays && map->wayPointPath.Str().empty())
            continue;
        // A map without a block is listed as one of battles; OrEmpty lets the names be read even
        // when the area or region is missing.
        const auto known = DatabaseAsset::GetInstance().GetFirstAreaBlockDataFromMapInfo(map->id);
        const auto& area = OrEmpty(known.area);
        const std::string region = OrEmpty(MapRegionTableHelper::Get(area.mapRegionCode)).name.Str();
        maps.push_back({known.block ? FormatText("{0}{1}{2}: {3}", region, region.empty() ? "" : ", ", area.name.Str(),
                                                 known.block->blockName.Str())
                                    : "Of battles",
                        map->id});
    }
    std::ranges::sort(maps, {}, &UIDebugList::Row::code);
    return maps;
}
void MapEditor::OnClickMaps() {
    mapPanel->SetActive(!mapPanel->IsActive());
}
void MapEditor::OnClickSave() {
    if (!map_)
        return;
    Save();
    // Set after Save returns, so a Save that throws leaves the changes marked as unsaved.
    isSaved_ = true;
}
// With nothing to save, next runs at once. Otherwise it waits for the answer: yes saves first, the
// other choice goes on without saving. The callbacks hold copies of next, as the caller's
// reference may be gone by then.
void MapEditor::WhenSaved(const std::function<void()>& next) {
    if (isSaved_)
        return next();
    CommonDialogManager::Open_YesNo("Save what you have changed first?",
                                    {this,
                                     [=, this] {
                                         OnClickSave();
                                         next();
                                     }},
                                    {this, next});
}
void MapEditor::ShowMap(const NorwendData::MapInfo& map) {
    std::vector<std::string> lists;
    for (const auto& path : map.fieldPaths)
        lists.push_back(path.Str() + ".txt");
    // The order matters: barriers are made from the colliders that the scenery brings, and
    // OnChangeView applies the toggles to both.
    scenery_.Load(*world_, lists, false);
    scenery_.SetHour(12);
    AddBarriers();
    OnChangeView();
    MapAttributeDataReader reader;
    if (!map.wayPointPath.Str().empty())
        reader.Read(ControlText::ReadData(map.wayPointPath.Str() + ".txt"));
    // Read even when the map has no path for ways, with a reader that was given nothing.
    ways_.Read(reader);
    map_ = map.id;
    middle_ = {};
    // Marks the new map as unchanged whatever came before, so unsaved work has to pass through
    // WhenSaved first. The distance stays as it was, while the middle returns to the origin.
    isSaved_ = true;
    mapPanel->SetActive(false);
}

// What nobody sees but everybody stops at.
void MapEditor::AddBarriers() {
    constexpr std::uint32_t kWhite = 0xFFFFFFFF;
    const auto glass = Shared<Material>::Make();
    glass->shader = "Transparent";
    glass->Set("_Color", Color{1, 0.35f, 0.2f, 0.4f});
    barriers_.clear();
    for (auto* collider : world_->FindAllBelow<Collider>()) {
        if (!LayerUtility::IsMapRayLayer(collider->GetObject().layer))
            continue;
        auto& barrier = collider->GetObject().AddChild("Barrier").Add<MeshRenderer>();
        barrier.mesh = collider->GetMesh();
        // A box is drawn from its own centre and size, in place of the collider's mesh set above.
        if (const auto* box = dynamic_cast<const BoxCollider*>(collider)) {
            ShapeBuilder shape;
            shape.Box(box->center, box->size, kWhite);
            barrier.mesh = shape.Make();
        }
        barrier.sharedMaterials = {glass};
        barrier.castsShadows = false;
        barriers_.emplace_back(barrier);
    }
}
// All of it stays where it is: lines are tried out against what is hidden, too.
void MapEditor::OnChangeView() {
    for (auto* renderer : world_->FindAllBelow<MeshRenderer>()) {
        const auto& object = renderer->GetObject();
        const auto* above = object.FindAbove<Collider>();
        // The nearest collider above decides, or else one below, so a renderer is matched whether
        // it sits under its collider or over it.
        const auto* body = above ? above : object.FindBelow<Collider>();
        // Asked before the collider, so that trees with one follow their own toggle and not that
        // of the houses.
        if (object.tag == "Tree")
            renderer->SetEnabled(trees->IsOn());
        else if (body && !dynamic_cast<const MeshCollider*>(body))  // else it is ground, or lies on it
            renderer->SetEnabled(houses->IsOn());
    }
    // Has to come last: barriers are renderers below colliders, so the loop above may have
    // switched them along with the houses.
    for (const auto& barrier : barriers_)
        barrier->SetEnabled(barriers->IsOn());
}

// ---- The view

void MapEditor::OnDrag(Vector2 delta) {
    // The height seen at distance_, divided by the pixels of the screen: 42 degrees at 40 metres
    // show about 30.7 metres, or 0.028 for each of 1080 pixels. Subtracting the movement makes the
    // map follow the finger.
    const float perPixel =
        2 * distance_ * std::tan(eye_->fieldOfView / 2 / Maths::kRadiansToDegrees) / Display::Size().y;
    middle_ = middle_ - Vector3{delta.x, 0, delta.y} * perPixel;
}
void MapEditor::OnScroll(float delta) {
    // A step of 1 changes the distance by a tenth, from 40 to 36. The limits also catch a step so
    // large that the factor turns negative.
    distance_ = Maths::Clamp(distance_ * (1 - delta * 0.1f), 6, 160);
}
bool MapEditor::IsFree() const {
    return map_ && !mapPanel->IsActive() && !InputField::selection && !CommonDialogManager::IsCommonDialogOpened();
}
bool MapEditor::IsInView(Vector3 place) const {
    // z is the depth before the camera; a point behind it would still yield pixels, but
    // meaningless ones.
    return eye_->WorldToScreenPoint(place).z > 0.1f;
}
bool MapEditor::IsOnScreen(Vector3 place) const {
    const Vector2 pixel(eye_->WorldToScreenPoint(place)), size = Display::Size();
    return IsInView(place) && pixel.x > 0 && pixel.x < size.x && pixel.y > 0 && pixel.y < size.y;
}
Vector2 MapEditor::Seen(Vector3 place) const {
    return InterfaceRoot::Above(GetObject())->FromScreen(Vector2(eye_->WorldToScreenPoint(place)));
}
Vector2 MapEditor::Finger() const {
    return Vector2(Interface::TouchIn(picture->GetObject()));
}
float MapEditor::FromFinger(Vector3 place) const {
    // Infinity lets whatever is out of view lose any search for the nearest place.
    return IsInView(place) ? (Seen(place) - Finger()).Length() : std::numeric_limits<float>::infinity();
}
std::optional<Vector3> MapEditor::GroundUnderFinger() const {
    // Looks through all hits, since hidden houses keep their colliders: a hit whose renderer is
    // switched off is passed over, one without a renderer counts.
    for (const auto& hit : Physics::RaycastAll(eye_->ScreenPointToRay(Interface::touchPosition), Physics::kEndless,
                                               LayerUtility::MapCollision))
        if (const auto* seen = hit.GetObject().FindAbove<MeshRenderer>(); !seen || seen->IsEnabled())
            return hit.point;
    return {};
}

std::optional<Vector3> MapEditor::GroundAt(Vector3 place) {
    constexpr float kSky = 10000;
    // Starts far above, so the place itself may lie below the ground. Hidden things count here
    // too, unlike under the finger.
    const Ray down{place + Vector3(0, kSky, 0), {0, -1, 0}};
    const auto hit = Physics::Raycast(down, Physics::kEndless, LayerUtility::MapCollision);
    return hit ? std::optional(hit->point) : std::nullopt;
}

// ---- The picture

void MapEditor::OnLateFrame() {
    constexpr float kPitch = 60;
    auto& eye = eye_->GetObject();
    // The camera has to be placed before Draw, which projects through it. With a pitch of 60 and a
    // distance of 40 it stands about 34.6 above the middle and 20 back.
    eye.SetLocalPosition(middle_ + Quaternion::Euler(kPitch, 0, 0) * Vector3{0, 0, -distance_});
    eye.SetLocalAngles({kPitch, 0, 0});
    picture->shapes.clear();
    picture->texts.clear();
    Draw();
    state->text = map_ ? Describe() + (isSaved_ ? "" : ", not saved") : "Choose a map.";
}

void MapEditor::DrawLine(Vector3 from, Vector3 to, float width, const Color& color) {
    // A line with either end out of view is left out whole, not shortened.
    if (IsInView(from) && IsInView(to))
        picture->AddLine(Seen(from), Seen(to), width, color);
}
