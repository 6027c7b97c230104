#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterStamina.h"

class Button;
class Label;
class ProgressBar;
class Sprite;

// A character's stamina, and when the next of it comes back.
class UICharacterStaminaView : public NorwendBehaviour {
public:
    Bound<Label> staminaPercentLabel{"staminaPercentLabel"}, staminaRestTimeLabel{"staminaRestTimeLabel"};
    Bound<ProgressBar> staminaBar{"staminaBar"},
        staminaGaugeSub{"staminaGaugeSub", Absent};           // behind it, the next step
    Bound<SceneObject> moreThanFull{"moreThanFull", Absent};  // over it, when it has eaten more than it needs
    Bound<Sprite> staminaBarColorSprite{"staminaBarColorSprite", Absent};
    Setting<Color> staminaBarDefaultColor{"staminaBarDefaultColor", Color::White()},
        staminaBarLimitColor{"staminaBarLimitColor", {1, 0, 1, 1}};  // likewise
    Bound<Button> restoreStaminaButton{"restoreStaminaButton", Absent};

    void SetUp(const Norwend::Models::CharacterStamina& stamina);
    static std::string TimeText(std::int64_t milliseconds);  // 1:05:03 or 59:03

private:
    void OnFrame() override;
    void UpdateStaminaStatus();
    Norwend::Models::CharacterStamina stamina_;
    float nextUpdate_ = 0;
    bool isSetUp_ = false;
};
