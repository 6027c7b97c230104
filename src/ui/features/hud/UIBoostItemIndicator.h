#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/StackItemManager.h"

class Button;
class Label;
class ProgressBar;

// The boosts that the player has started with items, one after the other, and how long each lasts; a tap tells what
// they do. Without any it says so, and leads to those that he could use.
class UIBoostItemIndicator : public NorwendBehaviour {
private:
    using Effect = Norwend::Zoz::BoostItemEffectState;
    void OnShown() override;
    void OnUpdateSelfNorwend();
    void Update();
    Routine Watch();
    void Refresh(const Effect& effect);
    bool IsDisplay(const Effect& effect) const;
    void OnClickShowUsingItem();
    void OnClickManaEffectExtendButton();
    static void OpenBuffItemInventoryWindow();
    static void OpenManaExtendWindow();

    Bound<SceneObject> effectRoot{"effectRoot"}, effectEndIndicatorRoot{"effectEndIndicatorRoot"},
        manaEffectEndSprite{"manaEffectEndSprite"};  // the last one: who is in a dungeon has to see it
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Label> boostName{"boostName"}, timeRemain{"timeRemain"}, effectEndLabel{"effectEndLabel"};
    Bound<Button> shortCutButton{"shortCutButton"};
    Setting<float> interval{"interval", 1}, switchInterval{"switchInterval", 5};
    Setting<std::uint32_t> unlimitedDay{"unlimitedDay", 99};  // from so many days on it is no boost worth telling
    Handler onClickShowUsingItem_{"OnClickShowUsingItem", this, &UIBoostItemIndicator::OnClickShowUsingItem};
    Handler onClickExtend_{"OnClickManaEffectExtendButton", this, &UIBoostItemIndicator::OnClickManaEffectExtendButton};
    std::vector<Effect> displayBoostItemEffects;
    std::size_t currentIndex = 0;
    RoutineHandle watch_;
};
