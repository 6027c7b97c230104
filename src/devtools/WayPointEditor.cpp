/*
 * Edits the way points of a map: touches, dialogs and arrow keys change graph_, and Changed
 * carries the result into ways_, from which routes are found and the file is written. What a touch
 * means depends on the tool, with chosen_ holding the point being moved or joined and ends_ the
 * two ends of a trial route. OnFrame tests the lines for passage in small portions, and Draw
 * colours them by what is known so far. Whatever changes graph_ must call Changed afterwards, or
 * the route, the colours and the saved file fall behind.
 */
#include "WayPointEditor.h"

#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/TextFormat.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(WayPointEditor);

void WayPointEditor::OnFirstFrame() {
    mapList->Show(AllMaps(true));
    // The map number is copied out of the row, since the callback may run later, when the row need
    // not exist any more.
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) {
                             WhenSaved([this, map = static_cast<std::uint32_t>(row.code)] { Load(map); });
                         }};
    tools[0].Set(true, false);
}

// ---- Maps and their files

void WayPointEditor::Load(std::uint32_t map) {
    ShowMap(DatabaseAsset::GetInstance().GetMapInfo(map));
    Show(ways_.DataDic());
}
void WayPointEditor::Show(const WayPointSystem::Points& points) {
    graph_.Read(points);
    // Drops the chosen point and the route, whose numbers and places belong to the graph shown
    // before.
    SetTool(tool_);
    Changed();
    // Must follow Changed, which marks the map as unsaved.
    isSaved_ = true;
}
void WayPointEditor::Save() {
    const std::string path = DatabaseAsset::GetInstance().GetMapInfo(map_).wayPointPath.Str() + ".txt";
    Files::Write(AppFolders::Content() / path, ways_.Write());
}
// One moved point can affect many lines, so all test results are dropped and OnFrame gathers them
// anew. The route comes last because it is searched in ways_, not in graph_.
void WayPointEditor::Changed() {
    isSaved_ = false;
    isFree_.clear();
    ways_.SetPoints(graph_.Write());
    FindRoute();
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

// Limited to the Move tool, because the Lines tool keeps its own choice in chosen_ from one touch
// to the next.
void WayPointEditor::OnPress(bool down) {
    if (tool_ == Tool::Move)
        chosen_ = down ? PointUnderFinger() : std::nullopt;
}
// Without a held point, or with no ground under the finger, the drag is left to the map view.
void WayPointEditor::OnDrag(Vector2 delta) {
    const auto ground = chosen_ && tool_ == Tool::Move ? GroundUnderFinger() : std::nullopt;
    if (ground) {
        graph_.points[*chosen_].place = *ground;
        return Changed();
    }
    MapEditor::OnDrag(delta);
}
void WayPointEditor::OnClick() {
    if (map_)
        Touched(PointUnderFinger(), LineUnderFinger(), GroundUnderFinger());
}

// A point goes before a line, and a line before the ground, since a finger on a point is usually
// on its lines and the ground too. Cases that alter the graph end in Changed; the others return
// without it.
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
            if (point && chosen_ && point != chosen_) {
                graph_.Turn(*chosen_, *point);  // which stays chosen for the next one
            } else if (!point && line) {
                graph_.Turn(line->first, line->second);
            } else {
                // Touching the chosen point again, or a place with neither point nor line, leaves
                // nothing chosen.
                chosen_ = point == chosen_ ? std::nullopt : point;
                return;
            }
            return Changed();
        case Tool::Ends:
            if (!point)
                return;
            graph_.points[*point].isLineEffectEnd ^= true;
            return Changed();
        case Tool::Route:
            // A third touch starts a new route. If it meets no ground, it only clears the old one.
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

float WayPointEditor::Radius() const {
    return everywhere->IsOn() ? Graph::kWholeMap : Graph::kRadius;
}
// Nothing changes until the dialog is confirmed; then the lines are joined around the middle of
// the view, and Changed passes them on.
void WayPointEditor::OnClickJoin() {
    CommonDialogManager::Open_OkCancel(
        FormatText("半径{0}m以内のWayPointの間のラインを繋ぎますか？\n{1}m以内のPointを最大{2}個接続します"
                   "\n(どんなに遠くても１個の点から最低１本は線が引かれます)",
                   Radius(), Graph::kNear, Graph::kMostNear),
        {this, [this] {
             graph_.JoinAround(middle_, &WayPointSystem::IsDirect, Radius());
             Changed();
         }});
}
void WayPointEditor::OnClickClear() {
    CommonDialogManager::Open_OkCancel(FormatText("半径{0}m以内のWayPointの間のラインを削除しますか？ ", Radius()),
                                       {this, [this] {
                                            graph_.RemoveLinesAround(middle_, Radius());
                                            Changed();
                                        }});
}

void WayPointEditor::OnClickHelp() {
    CommonDialogManager::Open_Ok(
        "Points: the ground gets one, a line gets one in its middle, and a point goes.\n"
        "Lines: one point, then all that it leads to. Once more, or on the line: both ways, up, down, none.\n"
        "The wheel leads nearer, the arrow keys shift all points.");
}

// Onto whatever ground is there.
void WayPointEditor::ShiftAll(Vector3 way) {
    if (!map_)
        return;
    // Each point moves sideways and then takes the height of the ground there; where there is
    // none, it keeps its own. Changed runs once after the loop, not for each point.
    for (auto& [number, point] : graph_.points)
        point.place = GroundAt(point.place + way).value_or(point.place + way);
    Changed();
}

void WayPointEditor::OnFrame() {
    // The step is per frame, not per second: an arrow held for 30 frames shifts the points by 3.
    constexpr float kStep = 0.1f;
    constexpr std::pair<KeyCode, Vector3> kArrows[] = {{KeyCode::DownArrow, {0, 0, -kStep}},
                                                       {KeyCode::UpArrow, {0, 0, kStep}},
                                                       {KeyCode::LeftArrow, {-kStep, 0, 0}},
                                                       {KeyCode::RightArrow, {kStep, 0, 0}}};
    for (const auto& [key, way] : kArrows)
        if (IsFree() && Input::IsHeld(key))
            ShiftAll(way);
    // Only lines without a result use up a try, so 100 new lines take three frames: 40, 40 and 20.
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

std::optional<int> WayPointEditor::PointUnderFinger() const {
    constexpr float kReach = 26;
    std::optional<int> nearest;
    // Starting at the reach lets one comparison do both jobs: a point must be closer than 26 and
    // closer than the best so far.
    float best = kReach;
    for (const auto& [number, point] : graph_.points)
        if (const float away = FromFinger(point.place); away < best) {
            best = away;
            nearest = number;
        }
    return nearest;
}
std::optional<WayPointEditor::Graph::Ends> WayPointEditor::LineUnderFinger() const {
    constexpr float kReach = 12;
    const Vector2 finger = Finger();
    for (const auto& [ends, way] : graph_.lines) {
        const Vector3 from3 = graph_.points.at(ends.first).place, to3 = graph_.points.at(ends.second).place;
        if (!IsInView(from3) || !IsInView(to3))
            continue;
        const Vector2 from = Seen(from3), along = Seen(to3) - from, away = finger - from;
        // This is the square of the length, as the projection below needs. At least 1, so that a
        // line whose ends are seen at the same spot does not divide by zero.
        const float length = std::max(along.x * along.x + along.y * along.y, 1.0f);
        // How far along the line the finger is, kept between its ends. For a line of (100, 0) and
        // a finger at (30, 5) from its start, 3000 / 10000 gives 0.3; the nearest place is (30,
        // 0), 5 away and within reach. The first such line is taken, not the nearest.
        const float part = Maths::Clamp01((away.x * along.x + away.y * along.y) / length);
        if ((away - along * part).Length() < kReach)
            return ends;
    }
    return {};
}
// ---- The picture

std::string WayPointEditor::Describe() const {
    return FormatText("Map {0}: {1} points, {2} lines", map_, graph_.points.size(), graph_.lines.size());
}
void WayPointEditor::Draw() {
    constexpr Color kFree{1, 1, 1, 0.8f}, kOneWay{0.35f, 0.6f, 1, 0.9f}, kBlocked{1, 0.25f, 0.2f, 0.9f},
        kPoint{1, 1, 1, 1}, kChosen{0.2f, 0.45f, 1, 1}, kEnd{1, 0.3f, 0.2f, 1}, kRoute{1, 0.8f, 0.2f, 1};
    constexpr float kPointSize = 9;
    const bool hasNumbers = distance_ < kNumbersUpTo, hasLengths = hasNumbers && lengths->IsOn();
    for (const auto& [ends, way] : graph_.lines) {
        const Vector3 lower = graph_.points.at(ends.first).place, higher = graph_.points.at(ends.second).place;
        const auto known = isFree_.find(ends);
        // A line that has not been tested yet is drawn as if it were free.
        const bool isBlocked = known != isFree_.end() && !known->second;
        const Color& color = isBlocked ? kBlocked : way == Graph::Way::Both ? kFree : kOneWay;
        DrawLine(lower, higher, 3, color);
        if (way != Graph::Way::Both) {  // thick where it leads to
            // Lower and higher mean the first and second number of the pair, not height: Up leads
            // to the second.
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
        // Being chosen hides the colour of an end.
        const Color& color = number == chosen_ ? kChosen : point.isLineEffectEnd ? kEnd : kPoint;
        picture->shapes.push_back({{place + Vector2{0, kPointSize}, place + Vector2{kPointSize, 0},
                                    place - Vector2{0, kPointSize}, place - Vector2{kPointSize, 0}},
                                   color});
        if (hasNumbers && IsOnScreen(point.place))
            picture->texts.push_back({place + Vector2{kPointSize, kPointSize * 2}, std::to_string(number)});
    }
    std::vector<Vector3> route = ends_;
    // The way found goes between the two ends: three places make five, joined by four lines. There
    // is always a first end to insert after, because FindRoute fills route_ only when there are
    // two.
    if (!route_.empty())
        route.insert(route.begin() + 1, route_.begin(), route_.end());
    for (std::size_t i = 0; i + 1 < route.size() && !route_.empty(); ++i)
        DrawLine(route[i], route[i + 1], 7, kRoute);
    // Each end gets an upright mark, also while the second is missing or no way was found.
    for (const Vector3& end : ends_)
        DrawLine(end, end + Vector3{0, 2, 0}, 7, kRoute);
}
