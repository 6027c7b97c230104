#pragma once
#include "FacilityEditPart.h"
#include "engine/Physics.h"

struct FacilityBlockData;

// What fingers and the mouse do on the view of the room: they move and turn it, choose what stands there, and put
// a facility that is moved to another place.
class FacilityGestures : public FacilityEditPart {
public:
    bool IsFocusing(const SceneObject* touched) const;
    FacilityBlockData* GetBlockDataFromPositionOnScreen(Vector2 position, std::optional<RaycastHit>& hit) const;

private:
    std::vector<RaycastHit> HitsAt(Vector2 position) const;
    const FacilityBlockData* BoardsAt(Vector2 position, Vector3 ground) const;  // null: none
    FacilityBlockData* BlockForMoved(Vector2 position) const;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnScreenTapped(SceneObject* touched, Vector2 position);
    void OnScreenPressed(SceneObject* touched, bool pressed, Vector2 position);
    void OnScreenDragged(SceneObject* start, SceneObject* hover, Vector2 delta, Vector2 position);
    void OnDraggedMouseRightButton(SceneObject* start, SceneObject* hover, Vector2 delta);
    void OnScreenDragEnd();
    void OnScreenScrolled(SceneObject* touched, float amount);
    void OnPinched(SceneObject* start, Vector2 first, Vector2 second);
    void TurnBy(float degrees);
    void RaiseBy(float height);

    Bound<SceneObject> interactiveColliderObject{"interactiveColliderObject"}, swipeHint{"swipeHint"};
    float lastPinchedDistance_ = 0, lastPinchedAngle_ = 0;  // 0: none
    std::uint32_t dragStart_ = 0;                           // the facility under the finger when it came down
};
