/*
 * Computes a point on the edge or at the centre of a sprite from its size and pivot, and moves its
 * own object there.
 */
#include "SpriteAnchor.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(SpriteAnchor);

void SpriteAnchor::UpdatePosition() {
    if (!m_target || !GetObject().IsActiveInHierarchy())
        return;
    // In halves of the sprite's size, from its centre.
    static constexpr Vector2 sides[] = {{-1, -1}, {-1, 0}, {-1, 1}, {1, 1}, {1, 0}, {1, -1}, {0, 1}, {0, 0}, {0, -1}};
    // The table follows the order of Side, so the two must change together.
    const Vector2 side = sides[static_cast<int>(m_side.Get())], pivot = FractionOf(m_target->pivot);
    const float width = static_cast<float>(m_target->Width()), height = static_cast<float>(m_target->Height());
    const Vector3 sprite = m_target->GetObject().LocalPosition();
    // Width 100, pivot.x 0 and Right give 100 * (0.5 + 0.5 - 0) = 100. pivot.y counts down from
    // the top, hence its opposite sign.
    GetObject().SetLocalPosition({sprite.x + width * (side.x / 2 + 0.5f - pivot.x),
                                  sprite.y + height * (side.y / 2 + pivot.y - 0.5f), GetObject().LocalPosition().z});
}
void SpriteAnchor::OnFrame() {
    if (updatedEveryTime)
        UpdatePosition();
}
