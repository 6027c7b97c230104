#pragma once
#include "UILevelUpResultDialog.h"
#include "world/effects/HeldEffect.h"

class Button;
class UITrainingPreview;

// What a training has made of somebody, who may go on with it.
class UITrainingResultDialog : public UILevelUpResultDialog {
public:
    void SetUp(const Shared<Character>& after, std::uint32_t getExp, std::uint32_t facilitySerial);

private:
    void OnHidden() override { levelUpEffect_.End(); }
    void OnClickContinue();
    Bound<Button> continueButton{"continueButton"};
    Handler onClickContinue_{"OnClickContinue", this, &UITrainingResultDialog::OnClickContinue, Absent};
    HeldEffect levelUpEffect_;
    Shared<Character> character_;
    std::uint32_t facilitySerial_ = 0;
};

// For how long the same character trains on in the same facility.
class UITrainingContinueWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Callback<> OnClickContinueEnded;  // it trains again
    void Setup(std::uint32_t serial, const Shared<Character>& character);

private:
    void OnClickContinue();
    void OnStarted();
    void OnClickClose() { Close(); }
    Bound<Label> titleLabel{"titleLabel"};
    Bound<UITrainingPreview> preview{"preview"};
    Bound<Button> trainingButton{"trainingButton"};
    Handler onClickContinue_{"OnClickContinue", this, &UITrainingContinueWindow::OnClickContinue, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UITrainingContinueWindow::OnClickClose};
};
