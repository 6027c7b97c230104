/*
 * Aligns an object with a sprite whenever it is shown and, if set so, on each frame too.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Sprite;

// Places its object at a side of a sprite.
class SpriteAnchor : public NorwendBehaviour {
public:
    // The values index the table in UpdatePosition.
    enum class Side { BottomLeft, Left, TopLeft, TopRight, Right, BottomRight, Top, Center, Bottom };
    Bound<Sprite> m_target{"m_target", Absent};
    Setting<Side> m_side{"m_side", Side::Center};
    Setting<bool> updatedEveryTime{"updatedEveryTime", true};
    void UpdatePosition();

private:
    void OnShown() override { UpdatePosition(); }
    void OnFrame() override;
};
