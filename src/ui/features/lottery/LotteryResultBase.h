#pragma once
#include "UILotteryChest.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UILotteryResultItemCell;
class UIShareButtons;

// Shows what was drawn: one thing after the other rises out of the chest, and waits for a tap.
class LotteryResultBase : public WindowBase {
public:
    virtual void StepNextProduction() { isTap = true; }  // the player has no time

protected:
    void OnShown() override;

    Routine UntilTap();
    // The chest opens as its look promises. A tap leads to its end.
    Routine Reveal(std::uint64_t itemCode, std::uint32_t count, UILotteryChest::Look look, bool hasExtraBonus);
    void Share(const std::string& itemName);  // what the player would tell others of
    static UILotteryChest::Look LookOf(std::uint64_t itemCode, bool isPickUp);

    Bound<UILotteryChest> chest{"chest"};
    Bound<UILotteryResultItemCell> resultCell{"resultCell"};  // what has just risen
    Bound<SceneObject> resultName{"resultName"};
    Bound<Label> resultNameLabel{"resultNameLabel"};
    Bound<SceneObject> allSkipButton{"allSkipButton"};
    Bound<UIShareButtons> share{"share"};
    Setting<int> seID{"seID"};  // of what has risen; 0: none
    bool isTap = false, isAllSkip = false;

private:
    void OnTap(SceneObject* touched);
    void OnTapAllSkipButton();
    Handler onTapAllSkipButton_{"OnTapAllSkipButton", this, &LotteryResultBase::OnTapAllSkipButton, Absent};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu,
                        WindowIndex::CharacterWindow, WindowIndex::ChatWindow, WindowIndex::ColosseumMenu,
                        WindowIndex::LotteryWindow, WindowIndex::AdvancedInventoryWindow}};
};
