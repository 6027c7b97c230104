#pragma once
#include "GalleryMap.h"
#include "core/NorwendBehaviour.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/Widget.h"
#include "field/ways/WayPointSystem.h"

class Camera;
class Label;
class MeshRenderer;
class Toggle;
namespace NorwendData {
struct MapInfo;
}

// Lines, points and texts over the world, in the space of the interface.
class MapPicture : public Widget {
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
    void AddLine(Vector2 start, Vector2 end, float width, const Color& color);
    // Of a place in the world: a box or, by its enum_blockrect_type, round.
    static std::vector<Vector3> OutlineOf(std::uint32_t rectType, Vector3 middle, float turn, Vector3 size);
    void Paint(Painter& painter) const override;
};

// A map from above, on which developers change something: a drag moves the view, the wheel brings it closer. Layouts
// have MapView for it.
class MapEditor : public NorwendBehaviour {
public:
    static std::vector<UIDebugList::Row> AllMaps(bool withWays = false);  // or those alone where ways lead

protected:
    void OnWake() override;
    void OnLateFrame() override;
    void OnDrag(Vector2 delta) override;
    void OnScroll(float delta) override;

    void ShowMap(const NorwendData::MapInfo& map);      // in place of the one before, with its ways
    void WhenSaved(const std::function<void()>& next);  // asks before anything is lost
    virtual void Save() = 0;
    virtual void Draw() = 0;                   // fills the picture
    virtual std::string Describe() const = 0;  // what is shown, in a line
    bool IsFree() const;                       // nothing else wants the keys

    Vector2 Seen(Vector3 place) const;  // on the interface
    bool IsInView(Vector3 place) const;
    bool IsOnScreen(Vector3 place) const;
    float FromFinger(Vector3 place) const;  // on the interface; endless for what isn't in view
    Vector2 Finger() const;
    std::optional<Vector3> GroundUnderFinger() const;
    static std::optional<Vector3> GroundAt(Vector3 place);  // whatever ground is there
    void DrawLine(Vector3 from, Vector3 to, float width, const Color& color);

    static constexpr float kNumbersUpTo = 45;  // metres from which texts can be told apart
    Bound<MapPicture> picture{"picture"};
    Bound<UIDebugList> mapList{"mapList"};
    Ref<SceneObject> world_;
    Ref<Camera> eye_;
    Vector3 middle_;
    float distance_ = 40;
    Norwend::Zoz::WayPointSystem ways_;
    std::uint32_t map_ = 0;
    bool isSaved_ = true;

private:
    void AddBarriers();
    void OnClickMaps();
    void OnClickSave();
    void OnChangeView();

    Bound<SceneObject> mapPanel{"mapPanel"};
    Bound<Label> state{"state"};
    Bound<Toggle> houses{"houses"}, trees{"trees"}, barriers{"barriers"};  // what is shown
    using Me = MapEditor;
    Handler onMaps_{"OnClickMaps", this, &Me::OnClickMaps}, onSave_{"OnClickSave", this, &Me::OnClickSave, Absent},
        onView_{"OnChangeView", this, &Me::OnChangeView};
    GalleryMap scenery_;
    std::vector<Ref<MeshRenderer>> barriers_;
};
