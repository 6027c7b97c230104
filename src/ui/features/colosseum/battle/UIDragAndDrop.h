#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

// Tells of the first finger on a widget, and lets what it drags follow: a picture over the interface, somebody over the
// map.
class UIDragAndDrop : public NorwendBehaviour {
public:
    Event<> OnPressDownExecute, OnPressUpExecute, OnDragStartExecute, OnDragExecute, OnDragEndExecute;

    void SetTracking(bool isTracking);  // the picture follows from now on, or is back in its place
    // The ground of the map under the finger; none where there isn't any, and nothing for water.
    static std::optional<Vector3> TouchPosition3D();

private:
    bool IsMine() const;
    void OnPress(bool down) override;
    void OnHidden() override;
    void OnDragStart() override;
    void OnDrag(Vector2 delta) override;
    void OnDragEnd() override;
    void OnAppPause(bool paused) override;
    void Follow();

    Bound<SceneObject> attachObject{"attachObject", Absent};
    bool isTracking_ = false, isDragging_ = false;
    static inline Ref<UIDragAndDrop> holder_;  // under a finger
    static inline int finger_ = 0;
};
