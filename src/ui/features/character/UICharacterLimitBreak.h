/*
 * Declares the limit break panel, whose display follows from two things: the character and the
 * count he would have. The price, the campaign code and the list of missing materials are results
 * of the last cost calculation, kept so that the confirmation acts on what was shown. A second
 * pointer to the character marks a limit break under way and serves as a lock until it has ended.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/CellList.h"

class Button;
class InputField;
class InputHelper;
class Label;
class UICampaignBand;
class UICharacterLimitBreakResult;
class UIItemDataIcon;
class UIMaterialCell;

// Raises the highest level that a character can reach, by one step or several: what it costs, and what the character
// would be worth there.
class UICharacterLimitBreak : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void SetUp(const Shared<Character>& characterInfo);
    // The gold for all chosen steps together, as last calculated; 0 before the first SetUp.
    std::uint64_t RequiredGold() const { return requiredGold_; }

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    // Read from the character on each call instead of being stored, so a changed count takes
    // effect at once.
    std::uint32_t OwnCount() const { return characterInfo_ ? characterInfo_->LimitBreakCount : 0; }
    std::uint32_t MaxCount() const;
    std::uint64_t CapAt(std::uint32_t count) const;
    // False in two cases: the target isn't above what the character has, as at the maximum, or a
    // limit break is still on its way. Button state, confirmation and sending all rely on it.
    bool HasNextStep() const { return limitBreakCount_ > OwnCount() && !limitBrokenCharacterInfo_; }

    // ---- The step that the player wants
    void SetTarget(std::int64_t count);
    // Widened to signed 64 bits before the arithmetic, so that stepping below 0 or above the
    // unsigned range can't wrap around; SetTarget clamps the result.
    void OnClickIncrease() { SetTarget(std::int64_t{limitBreakCount_} + 1); }
    void OnClickDecrease() { SetTarget(std::int64_t{limitBreakCount_} - 1); }
    void OnDirectInput();

    // ---- What it brings and costs
    void ShowParameters(std::uint32_t level);
    void ShowCosts();
    void OnInventoryUpdated();

    // ---- Doing it
    void OnClickConfirm();
    void OnConfirmed();
    void SendLimitBreak();
    Routine LimitBreak();
    void ShowResult(Ref<UICharacterLimitBreakResult> scene);
    void OnFinish();

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> currentMaxLevelLabel{"currentMaxLevelLabel"}, nextMaxLevelLabel{"nextMaxLevelLabel"},
        limitBreakMaxCountLabel{"limitBreakMaxCountLabel"}, statusDescriptionLabel{"statusDescriptionLabel"};
    Bound<SceneObject> levelArrowSprite{"levelArrowSprite"};
    Bound<Label> hpLabel{"hpLabel"}, physicalAttackLabel{"physicalAttackLabel"},
        physicalDefenseLabel{"physicalDefenseLabel"}, magicAttackLabel{"magicAttackLabel"},
        magicDefenseLabel{"magicDefenseLabel"}, speedLabel{"speedLabel"}, intelligenceLabel{"intelligenceLabel"};
    Bound<Button> plusButton{"plusButton"}, minusButton{"minusButton"}, confirmButton{"confirmButton"};
    Bound<InputField> countInputLabel{"countInputLabel"};
    Bound<InputHelper> countInputHelper{"countInputHelper"};
    Bound<Label> confirmButtonLabel{"confirmButtonLabel"}, requiredGoldLabel{"requiredGoldLabel"};
    Setting<Color> goldEnoughColor{"goldEnoughColor"}, goldNotEnoughColor{"goldNotEnoughColor", {1, 0, 0, 1}};
    Bound<SceneObject> materialTable{"materialTable"};
    Template<UIMaterialCell> materialCell{"materialCell"};
    // May be absent, so it is tested before use.
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};
    Handler onClickConfirm_{"OnClickConfirm", this, &UICharacterLimitBreak::OnClickConfirm, Absent},
        onClickIncrease_{"OnClickIncrease", this, &UICharacterLimitBreak::OnClickIncrease, Absent},
        onClickDecrease_{"OnClickDecrease", this, &UICharacterLimitBreak::OnClickDecrease, Absent},
        onDirectInput_{"OnDirectInput", this, &UICharacterLimitBreak::OnDirectInput, Absent};

    Shared<Character> characterInfo_;
    Shared<Character> limitBrokenCharacterInfo_;  // as long as it is on its way
    // After SetTarget it lies between the nearest possible step and the maximum; without a further
    // step it equals the owned count.
    std::uint32_t limitBreakCount_ = 0;           // that the character would have
    std::uint64_t requiredGold_ = 0;
    // Belongs to the price in requiredGold_: both are set together and the code is sent with the
    // request.
    std::uint32_t campaignCode_ = 0;
    std::string missing_;  // a line for each material of which there is too little
    CellList<UIMaterialCell> materials_;
    Ref<UICharacterLimitBreakResult> scene_;
};
