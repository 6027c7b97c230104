#pragma once
#include "engine/ScrollView.h"

// Where a finger moves a map about. Places are those of what it shows.
class UIMapScrollView : public ScrollView {
public:
    Vector2 Middle() const;  // of what is seen
    void CenterOn(Vector2 place);
    // No more than a quarter of the view shows what lies beside the map, and a small one stays in the middle.
    void ExpandRestrictWithinBounds(const SceneObject& map);
};
