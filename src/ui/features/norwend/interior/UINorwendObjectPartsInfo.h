#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "ui/features/battle/HangingMarks.h"

class Camera;

// Hangs over something in the view of an editor, and goes with it.
class UINorwendObjectPartsInfo : public NorwendBehaviour {
public:
    Ref<SceneObject> TargetObject;
    Ref<Camera> TargetCamera;
    float UIHeight = 0;  // over the target's feet, in the world

    void UpdateCharacter();  // its place, at once
    // On the screen: over the target's feet, or so far beside them on the ground.
    std::optional<Vector2> PlaceOver(float height, Vector2 aside = {}) const;

protected:
    Bound<SceneObject> displayRoot{"displayRoot"};
    Setting<float> uiOffsetX{"uiOffsetX"}, uiOffsetY{"uiOffsetY"};  // virtual pixels
    Setting<float> clampOffsetY{"clampOffsetY", 10};                // that stay free at the top of the screen
    void OnLateFrame() override { UpdateCharacter(); }
    // A part of it, from where it hangs now, to all that matters more. Each part has a mark of its own.
    void GiveWay(SceneObject& part, const Component& mark, HangingMarks::Rank rank) const;
};
