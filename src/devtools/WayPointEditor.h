#pragma once
#include "MapEditor.h"
#include "field/ways/WayGraph.h"

// Changes the ways that the autopilot goes on a map, and writes them into the content: ./run --show WayPointEditor
//
// Arrows shift all points. What a touch does, its tool says.
class WayPointEditor : public MapEditor {
public:
    void Show(const Norwend::Zoz::WayPointSystem::Points& points);  // in place of those before

private:
    using Graph = Norwend::Zoz::WayGraph;
    enum class Tool { Points, Lines, Move, Ends, Route };  // in the order of their tabs
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPress(bool down) override;
    void OnClick() override;
    void OnDrag(Vector2 delta) override;

    void Load(std::uint32_t map);
    void Save() override;
    void Changed();  // its lines are tried out anew
    void Touched(std::optional<int> point, std::optional<Graph::Ends> line, std::optional<Vector3> ground);
    void SetTool(Tool tool);
    void ShiftAll(Vector3 way);
    void FindRoute();
    std::optional<int> PointUnderFinger() const;
    std::optional<Graph::Ends> LineUnderFinger() const;
    void Draw() override;
    std::string Describe() const override;

    void OnChangeTool();
    void OnClickJoin();
    void OnClickClear();
    void OnClickGround() { ShiftAll({}); }
    void OnClickHelp();
    float Radius() const;  // of what is joined or cleared at once

    BoundList<Toggle> tools{"tools", 5};
    Bound<Toggle> lengths{"lengths"};        // are shown
    Bound<Toggle> everywhere{"everywhere"};  // many at once are all
    using Me = WayPointEditor;
    Handler onTool_{"OnChangeTool", this, &Me::OnChangeTool}, onJoin_{"OnClickJoin", this, &Me::OnClickJoin},
        onClear_{"OnClickClear", this, &Me::OnClickClear}, onGround_{"OnClickGround", this, &Me::OnClickGround},
        onHelp_{"OnClickHelp", this, &Me::OnClickHelp};

    Graph graph_;
    std::map<Graph::Ends, bool> isFree_;  // of the lines that have been tried out
    Tool tool_ = Tool::Points;
    std::optional<int> chosen_;  // the first end of a line, or what is dragged
    std::vector<Vector3> ends_, route_;
};
