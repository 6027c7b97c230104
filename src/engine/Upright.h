#pragma once
#include "Widget.h"

// What the box beside it has on an upright screen instead: what stands side by side on a wide one stands below each
// other there, or the other way round, and lies elsewhere.
class Upright : public Component {
public:
    Setting<int> columns{"columns"};               // 0: the same
    Setting<Vector2> margin{"margin", {-1, -1}};   // below 0: the same
    Setting<Vector2> least{"least", {-1, -1}};     // below 0: the same
    Setting<Vector2> size{"size", {-1, -1}};       // below 0: the same
    Setting<Vector2> most{"most"};                 // however much its content wants; 0: no limit
    Setting<Pivot> pivot{"pivot", Pivot::Center};  // Center: the same

    static const Upright* Of(const SceneObject& object);  // null on any other screen, and without one
};
