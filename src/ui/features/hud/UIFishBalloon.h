#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class NorwendObjectData;

// Over the player's character where there is water to fish in, and on the screen wherever the camera looks. A tap
// begins to fish. It goes with the character.
class UIFishBalloon : public NorwendBehaviour {
public:
    static Ref<UIFishBalloon> Make(NorwendObjectData& target);  // null where there is no place for it
    Callback<> onDormancy;
    void UpdateCharacter();
    void OnClick() override;

private:
    void OnFrame() override { UpdateCharacter(); }
    Bound<SceneObject> balloonRoot{"balloonRoot"};
    Setting<float> m_uiOffsetX{"m_uiOffsetX", -25}, m_uiOffsetY{"m_uiOffsetY", 64},
        m_clampOffsetY{"m_clampOffsetY", 80};
    Handler onClick_{"OnClick", this, &UIFishBalloon::OnClick};
    Ref<NorwendObjectData> m_target;
};
