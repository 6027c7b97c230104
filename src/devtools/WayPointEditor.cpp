#include "WayPointEditor.h"

#include <cmath>

#include "GalleryWorld.h"
#include "core/ControlText.h"
#include "core/LayerUtility.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/AppFolders.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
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
#include "field/blocks/MapAttributeDataReader.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(WayPicture);
COMPONENT(WayPointEditor);

void WayPicture::Paint(Painter& painter) const {
    constexpr Rect kAsTheyAre{0, 0, 1, 1};
    for (const Shape& shape : shapes)
        painter.DrawSprite({}, {}, kAsTheyAre, shape.outline, shape.color);
    for (const Text& text : texts)
        painter.DrawText(text.place, text.text, {18}, {}, Color::White());
}

void WayPointEditor::OnWake() {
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
void WayPointEditor::OnFirstFrame() {
    std::vector<UIDebugList::Row> maps;
    for (const auto& map : AllRows(Tables().MapTable))
        if (!map->wayPointPath.Str().empty()) {
            const auto known = DatabaseAsset::GetInstance().GetFirstAreaBlockDataFromMapInfo(map->id);
            maps.push_back(
                {FormatText("{0}: {1}", OrEmpty(known.area).name.Str(), OrEmpty(known.block).blockName.Str()),
                 map->id});
        }
    mapList->Show(maps);
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) { OnMap(row.code); }};
    tools[0].Set(true, false);
}

// ---- Maps and their files

void WayPointEditor::OnClickMaps() {
    mapPanel->SetActive(!mapPanel->IsActive());
}
void WayPointEditor::OnMap(std::uint64_t id) {
    const auto load = [this, id] { Load(static_cast<std::uint32_t>(id)); };
    if (isSaved_)
        return load();
    CommonDialogManager::Open_YesNo("Save the ways of this map first?",
                                    {this,
                                     [=, this] {
                                         OnClickSave();
                                         load();
                                     }},
                                    {this, load});
}
void WayPointEditor::Load(std::uint32_t map) {
    const auto& info = DatabaseAsset::GetInstance().GetMapInfo(map);
    std::vector<std::string> lists;
    for (const auto& path : info.fieldPaths)
        lists.push_back(path.Str() + ".txt");
    scenery_.Load(*world_, lists, false);
    scenery_.SetHour(12);
    AddBarriers();
    OnChangeView();
    MapAttributeDataReader reader;
    reader.Read(ControlText::ReadData(info.wayPointPath.Str() + ".txt"));
    ways_.Read(reader);
    map_ = map;
    middle_ = {};
    Show(ways_.DataDic());
    mapPanel->SetActive(false);
}
void WayPointEditor::Show(const WayPointSystem::Points& points) {
    graph_.Read(points);
    SetTool(tool_);
    Changed();
    isSaved_ = true;
}
void WayPointEditor::OnClickSave() {
    if (!map_)
        return;
    const std::string path = DatabaseAsset::GetInstance().GetMapInfo(map_).wayPointPath.Str() + ".txt";
    Files::Write(AppFolders::Content() / path, ways_.Write());
    isSaved_ = true;
}
void WayPointEditor::Changed() {
    isSaved_ = false;
    isFree_.clear();
    ways_.SetPoints(graph_.Write());
    FindRoute();
}

// ---- What is shown of a map

// What nobody sees but everybody stops at.
void WayPointEditor::AddBarriers() {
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
void WayPointEditor::OnChangeView() {
    for (auto* renderer : world_->FindAllBelow<MeshRenderer>()) {
        const auto& object = renderer->GetObject();
        const auto* above = object.FindAbove<Collider>();
        const auto* body = above ? above : object.FindBelow<Collider>();
        if (object.tag == "Tree")
            renderer->SetEnabled(trees->IsOn());
        else if (body && !dynamic_cast<const MeshCollider*>(body))  // else it is ground, or lies on it
            renderer->SetEnabled(houses->IsOn());
    }
    for (const auto& barrier : barriers_)
        barrier->SetEnabled(barriers->IsOn());
}

// ---- What a touch does

void WayPointEditor::OnChangeTool() {
    if (const auto tool = ChosenTab<Tool>(tools))
        SetTool(*tool);
}
void WayPointEditor::SetTool(Tool tool) {
    tool_ = tool;
    chosen_.reset();
    ends_.clear();
    route_.clear();
}

void WayPointEditor::OnPress(bool down) {
    if (tool_ == Tool::Move)
        chosen_ = down ? PointUnderFinger() : std::nullopt;
}
void WayPointEditor::OnDrag(Vector2 delta) {
    const auto ground = chosen_ && tool_ == Tool::Move ? GroundUnderFinger() : std::nullopt;
    if (ground) {
        graph_.points[*chosen_].place = *ground;
        return Changed();
    }
    const float perPixel =
        2 * distance_ * std::tan(eye_->fieldOfView / 2 / Maths::kRadiansToDegrees) / Display::Size().y;
    middle_ = middle_ - Vector3{delta.x, 0, delta.y} * perPixel;
}
void WayPointEditor::OnScroll(float delta) {
    distance_ = Maths::Clamp(distance_ * (1 - delta * 0.1f), 6, 160);
}
void WayPointEditor::OnClick() {
    if (map_)
        Touched(PointUnderFinger(), LineUnderFinger(), GroundUnderFinger());
}

void WayPointEditor::Touched(std::optional<int> point, std::optional<Graph::Ends> line, std::optional<Vector3> ground) {
    switch (tool_) {
        case Tool::Points:
            if (point)
                graph_.Remove(*point);
            else if (line)
                graph_.Split(*line);
            else if (ground)
                graph_.Add(*ground);
            else
                return;
            return Changed();
        case Tool::Lines:
            if (const auto first = std::exchange(chosen_, point == chosen_ ? std::nullopt : point);
                point && first && point != first)
                graph_.Turn(*first, *point);
            else if (!point && line)
                graph_.Turn(line->first, line->second);
            else
                return;
            return Changed();
        case Tool::Ends:
            if (!point)
                return;
            graph_.points[*point].isLineEffectEnd ^= true;
            return Changed();
        case Tool::Route:
            if (ends_.size() == 2)
                ends_.clear();
            if (ground)
                ends_.push_back(*ground);
            return FindRoute();
        case Tool::Move:
            return;
    }
}
void WayPointEditor::FindRoute() {
    route_.clear();
    if (ends_.size() == 2)
        route_ = ways_.FindRoute(ends_[0], ends_[1], {}, 0);
}

// ---- Many at once

void WayPointEditor::OnClickJoin() {
    CommonDialogManager::Open_OkCancel(
        FormatText("半径{0}m以内のWayPointの間のラインを繋ぎますか？\n{1}m以内のPointを最大{2}個接続します"
                   "\n(どんなに遠くても１個の点から最低１本は線が引かれます)",
                   Graph::kRadius, Graph::kNear, Graph::kMostNear),
        {this, [this] {
             graph_.JoinAround(middle_, &WayPointSystem::IsDirect);
             Changed();
         }});
}
void WayPointEditor::OnClickClear() {
    CommonDialogManager::Open_OkCancel(
        FormatText("半径{0}m以内のWayPointの間のラインを削除しますか？ ", Graph::kRadius),
        {this, [this] {
             graph_.RemoveLinesAround(middle_);
             Changed();
         }});
}

// Onto whatever ground is there.
void WayPointEditor::ShiftAll(Vector3 way) {
    constexpr float kSky = 10000;
    if (!map_)
        return;
    for (auto& [number, point] : graph_.points) {
        point.place = point.place + way;
        const Ray down{point.place + Vector3(0, kSky, 0), {0, -1, 0}};
        if (const auto hit = Physics::Raycast(down, Physics::kEndless, LayerUtility::MapCollision))
            point.place = hit->point;
    }
    Changed();
}

void WayPointEditor::OnFrame() {
    constexpr float kStep = 0.1f;
    constexpr std::pair<KeyCode, Vector3> kArrows[] = {{KeyCode::DownArrow, {0, 0, -kStep}},
                                                       {KeyCode::UpArrow, {0, 0, kStep}},
                                                       {KeyCode::LeftArrow, {-kStep, 0, 0}},
                                                       {KeyCode::RightArrow, {kStep, 0, 0}}};
    const bool isFree =
        map_ && !mapPanel->IsActive() && !InputField::selection && !CommonDialogManager::IsCommonDialogOpened();
    for (const auto& [key, way] : kArrows)
        if (isFree && Input::IsHeld(key))
            ShiftAll(way);
    int tries = 40;  // the others have their turn in the next frames
    for (const auto& [ends, way] : graph_.lines)
        if (!isFree_.contains(ends)) {
            isFree_[ends] = Graph::IsPassable(way, graph_.points[ends.first].place, graph_.points[ends.second].place,
                                              &WayPointSystem::IsDirect);
            if (!--tries)
                break;
        }
}

// ---- What is where

bool WayPointEditor::IsInView(Vector3 place) const {
    return eye_->WorldToScreenPoint(place).z > 0.1f;
}
bool WayPointEditor::IsOnScreen(Vector3 place) const {
    const Vector2 pixel(eye_->WorldToScreenPoint(place)), size = Display::Size();
    return IsInView(place) && pixel.x > 0 && pixel.x < size.x && pixel.y > 0 && pixel.y < size.y;
}
Vector2 WayPointEditor::Seen(Vector3 place) const {
    return InterfaceRoot::Above(GetObject())->FromScreen(Vector2(eye_->WorldToScreenPoint(place)));
}
std::optional<int> WayPointEditor::PointUnderFinger() const {
    constexpr float kReach = 26;
    const auto finger = Vector2(Interface::TouchIn(picture->GetObject()));
    std::optional<int> nearest;
    float best = kReach;
    for (const auto& [number, point] : graph_.points)
        if (const float away = (Seen(point.place) - finger).Length(); away < best && IsInView(point.place)) {
            best = away;
            nearest = number;
        }
    return nearest;
}
std::optional<WayPointEditor::Graph::Ends> WayPointEditor::LineUnderFinger() const {
    constexpr float kReach = 12;
    const auto finger = Vector2(Interface::TouchIn(picture->GetObject()));
    for (const auto& [ends, way] : graph_.lines) {
        const Vector3 from3 = graph_.points.at(ends.first).place, to3 = graph_.points.at(ends.second).place;
        if (!IsInView(from3) || !IsInView(to3))
            continue;
        const Vector2 from = Seen(from3), along = Seen(to3) - from, away = finger - from;
        const float length = std::max(along.x * along.x + along.y * along.y, 1.0f);
        const float part = Maths::Clamp01((away.x * along.x + away.y * along.y) / length);
        if ((away - along * part).Length() < kReach)
            return ends;
    }
    return {};
}
std::optional<Vector3> WayPointEditor::GroundUnderFinger() const {
    for (const auto& hit : Physics::RaycastAll(eye_->ScreenPointToRay(Interface::touchPosition), Physics::kEndless,
                                               LayerUtility::MapCollision))
        if (const auto* seen = hit.GetObject().FindAbove<MeshRenderer>(); !seen || seen->IsEnabled())
            return hit.point;
    return {};
}

// ---- The picture

void WayPointEditor::OnLateFrame() {
    constexpr float kPitch = 60;
    auto& eye = eye_->GetObject();
    eye.SetLocalPosition(middle_ + Quaternion::Euler(kPitch, 0, 0) * Vector3{0, 0, -distance_});
    eye.SetLocalAngles({kPitch, 0, 0});
    Draw();
    state->text = map_ ? FormatText("Map {0}: {1} points, {2} lines{3}", map_, graph_.points.size(),
                                    graph_.lines.size(), isSaved_ ? "" : ", not saved")
                       : "Choose a map.";
}

void WayPointEditor::DrawLine(Vector3 from, Vector3 to, float width, const Color& color) {
    if (!IsInView(from) || !IsInView(to))
        return;
    const Vector2 start = Seen(from), end = Seen(to), along = end - start;
    const float length = std::max(along.Length(), 0.1f);
    const Vector2 side = Vector2{-along.y, along.x} * (width / 2 / length);
    picture->shapes.push_back({{start + side, end + side, end - side, start - side}, color});
}

void WayPointEditor::Draw() {
    constexpr Color kFree{1, 1, 1, 0.8f}, kOneWay{0.35f, 0.6f, 1, 0.9f}, kBlocked{1, 0.25f, 0.2f, 0.9f},
        kPoint{1, 1, 1, 1}, kChosen{0.2f, 0.45f, 1, 1}, kEnd{1, 0.3f, 0.2f, 1}, kRoute{1, 0.8f, 0.2f, 1};
    constexpr float kNumbersUpTo = 45, kPointSize = 9;
    picture->shapes.clear();
    picture->texts.clear();
    const bool hasNumbers = distance_ < kNumbersUpTo, hasLengths = hasNumbers && lengths->IsOn();
    for (const auto& [ends, way] : graph_.lines) {
        const Vector3 lower = graph_.points.at(ends.first).place, higher = graph_.points.at(ends.second).place;
        const auto known = isFree_.find(ends);
        const bool isBlocked = known != isFree_.end() && !known->second;
        const Color& color = isBlocked ? kBlocked : way == Graph::Way::Both ? kFree : kOneWay;
        DrawLine(lower, higher, 3, color);
        if (way != Graph::Way::Both) {  // thick where it leads to
            const Vector3 goal = way == Graph::Way::Up ? higher : lower;
            DrawLine((lower + higher) * 0.5f, goal, 8, color);
        }
        if (const Vector3 middle = (lower + higher) * 0.5f; hasLengths && IsOnScreen(middle))
            picture->texts.push_back({Seen(middle), FormatText("{0:0.0}", Distance(lower, higher))});
    }
    for (const auto& [number, point] : graph_.points) {
        if (!IsInView(point.place))
            continue;
        const Vector2 place = Seen(point.place);
        const Color& color = number == chosen_ ? kChosen : point.isLineEffectEnd ? kEnd : kPoint;
        picture->shapes.push_back({{place + Vector2{0, kPointSize}, place + Vector2{kPointSize, 0},
                                    place - Vector2{0, kPointSize}, place - Vector2{kPointSize, 0}},
                                   color});
        if (hasNumbers && IsOnScreen(point.place))
            picture->texts.push_back({place + Vector2{kPointSize, kPointSize * 2}, std::to_string(number)});
    }
    std::vector<Vector3> route = ends_;
    if (!route_.empty())
        route.insert(route.begin() + 1, route_.begin(), route_.end());
    for (std::size_t i = 0; i + 1 < route.size() && !route_.empty(); ++i)
        DrawLine(route[i], route[i + 1], 7, kRoute);
    for (const Vector3& end : ends_)
        DrawLine(end, end + Vector3{0, 2, 0}, 7, kRoute);
}
