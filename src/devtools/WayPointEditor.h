#pragma once
#include <set>

#include "GalleryMap.h"
#include "core/NorwendBehaviour.h"
#include "engine/Widget.h"
#include "field/ways/WayGraph.h"

class Camera;
class Label;
class MeshRenderer;
class Toggle;
class UIDebugList;

// Lines, points and numbers over the world, in the space of the interface.
class WayPicture : public Widget {
public:
    struct Shape {
        std::vector<Vector2> outline;
        Color color;
    };
    struct Text {
        Vector2 place;
        std::string text;
    };
    std::vector<Shape> shapes;
    std::vector<Text> texts;
    void Paint(Painter& painter) const override;
};

// Changes the ways that the autopilot goes on a map, and writes them into the content: ./run --show WayPointEditor
//
// A drag moves the view, the wheel brings it closer, arrows shift all points. What a touch does, its tool says.
class WayPointEditor : public NorwendBehaviour {
public:
    void Show(const Norwend::Zoz::WayPointSystem::Points& points);  // in place of those before

private:
    using Graph = Norwend::Zoz::WayGraph;
    enum class Tool { Points, Lines, Move, Ends, Route };  // in the order of their tabs
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPress(bool down) override;
    void OnClick() override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float delta) override;

    void OnMap(std::uint64_t id);
    void Load(std::uint32_t map);
    void Changed();  // its lines are tried out anew
    void Touched(std::optional<int> point, std::optional<Graph::Ends> line, std::optional<Vector3> ground);
    void SetTool(Tool tool);
    void ShiftAll(Vector3 way);
    void AddBarriers();
    void FindRoute();

    Vector2 Seen(Vector3 place) const;  // on the interface
    bool IsInView(Vector3 place) const;
    bool IsOnScreen(Vector3 place) const;
    std::optional<int> PointUnderFinger() const;
    std::optional<Graph::Ends> LineUnderFinger() const;
    std::optional<Vector3> GroundUnderFinger() const;
    void Draw();
    void DrawLine(Vector3 from, Vector3 to, float width, const Color& color);

    void OnClickMaps();
    void OnChangeTool();
    void OnClickJoin();
    void OnClickClear();
    void OnClickGround() { ShiftAll({}); }
    void OnClickSave();
    void OnChangeView();

    Bound<WayPicture> picture{"picture"};
    Bound<SceneObject> mapPanel{"mapPanel"};
    Bound<UIDebugList> mapList{"mapList"};
    Bound<Label> state{"state"};
    BoundList<Toggle> tools{"tools", 5};
    Bound<Toggle> houses{"houses"}, trees{"trees"}, barriers{"barriers"}, lengths{"lengths"};  // what is shown
    using Me = WayPointEditor;
    Handler onMaps_{"OnClickMaps", this, &Me::OnClickMaps}, onTool_{"OnChangeTool", this, &Me::OnChangeTool},
        onJoin_{"OnClickJoin", this, &Me::OnClickJoin}, onClear_{"OnClickClear", this, &Me::OnClickClear},
        onGround_{"OnClickGround", this, &Me::OnClickGround}, onSave_{"OnClickSave", this, &Me::OnClickSave},
        onView_{"OnChangeView", this, &Me::OnChangeView};

    GalleryMap scenery_;
    Ref<SceneObject> world_;
    Ref<Camera> eye_;
    std::vector<Ref<MeshRenderer>> barriers_;
    Vector3 middle_;
    float distance_ = 40;

    Graph graph_;
    Norwend::Zoz::WayPointSystem ways_;
    std::uint32_t map_ = 0;
    bool isSaved_ = true;
    std::map<Graph::Ends, bool> isFree_;  // of the lines that have been tried out
    Tool tool_ = Tool::Points;
    std::optional<int> chosen_;  // the first end of a line, or what is dragged
    std::vector<Vector3> ends_, route_;
};
