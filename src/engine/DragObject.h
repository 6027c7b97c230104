#pragma once
#include "SceneObject.h"

// Moves an object with the finger that drags this one, such as a window by its title or a corner by its handle.
class DragObject : public Component {
public:
    Bound<SceneObject> target{"target", Absent};  // else its own
    Setting<Vector2> scale{"scale", {1, 1}};      // 0: doesn't move that way
    Setting<bool> restrictWithinPanel{"restrictWithinPanel"};

private:
    void OnDrag(Vector2 delta) override;
};
