#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class NorwendObjectData;
class Sprite;

// What somebody in the world says, for a while, in a balloon over his head: words, a stamp, or that he looks for a
// party. Out of sight it waits.
class UIMessageBalloon : public NorwendBehaviour {
public:
    // In the balloon that he has already, or a free one.
    static void Show(NorwendObjectData& speaker, const std::string& message, float duration);
    static void HideAll();

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void SetMessage(const std::string& message, float duration);
    void SetTarget(NorwendObjectData& target);
    void UpdateCharacter();
    Routine HideLater(float duration);

    Bound<SceneObject> normalMsgRoot{"normalMsgRoot"}, partyRecruitRoot{"partyRecruitRoot"}, balloonRoot{"balloonRoot"},
        stampRoot{"stampRoot"};
    Bound<Label> messageLabel{"messageLabel"};
    Bound<Sprite> stampSprite{"stampSprite"};
    Setting<std::vector<std::string>> spriteArray{"spriteArray"};  // the stamps, by number
    Setting<float> m_uiOffsetX{"m_uiOffsetX"}, m_uiOffsetY{"m_uiOffsetY", 64},
        m_clampOffsetY{"m_clampOffsetY", 10};  // from the upper edge of the screen
    Ref<NorwendObjectData> m_target;
    RoutineHandle closing_;
    static inline std::vector<Ref<UIMessageBalloon>> all_;
};
