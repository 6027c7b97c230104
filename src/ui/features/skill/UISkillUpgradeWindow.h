#pragma once
#include <optional>

#include "AnySkill.h"
#include "UISkillDetailWindowBase.h"

class Button;
class InputField;
class InputHelper;
class ScrollPageController;
class UICampaignBand;
class UIRequirementItemCell;
class UISkillChangedParameterCell;

// Raises a skill by one or more levels: what changes, what it costs in one way or another, and the requests, one for
// each level.
class UISkillUpgradeWindow : public UISkillDetailWindowBase {
public:
    using Container = std::optional<SkillContainer>;
    static constexpr std::uint32_t kMaxActiveSkillLevel = AnySkill::kMaxActiveLevel;

    Bound<Button> upgradeConfirmButton{"upgradeConfirmButton"};
    Bound<Label> upgradeConfirmButtonLabel{"upgradeConfirmButtonLabel"};
    Setting<Color> upgradeConfirmButtonEnableColor{"upgradeConfirmButtonEnableColor", Color::White()},
        upgradeConfirmButtonDisableColor{"upgradeConfirmButtonDisableColor", Color::Gray()};
    Bound<SceneObject> goldRow{"goldRow", Absent};
    Bound<Label> requiredGoldLabel{"requiredGoldLabel"};
    Setting<Color> goldLabelDefaultColor{"goldLabelDefaultColor", Color::White()};
    Bound<Label> nowLevelValue{"nowLevelValue"}, nowLevelPlusLabel{"nowLevelPlusLabel", Absent},
        nextLevelPlusLabel{"nextLevelPlusLabel", Absent};
    Bound<SceneObject> nextLevelRoot{"nextLevelRoot"};  // away at the highest level
    Bound<InputField> nextLevelInput{"nextLevelInput"};
    Bound<InputHelper> nextLevelInputHelper{"nextLevelInputHelper"};
    Bound<Button> nextLevelIncrementButton{"nextLevelIncrementButton"},
        nextLevelDecrementButton{"nextLevelDecrementButton"};
    Bound<ScrollPageController> skillRequirementPages{"skillRequirementPages"};
    Bound<Label> choiceNote{"choiceNote", Absent};  // which of several ways to pay is seen
    Template<SceneObject> skillRequirementPage{"skillRequirementPage"};
    Template<UIRequirementItemCell> skillRequirementItemCell{"skillRequirementItemCell"};
    Bound<SceneObject> nextSkillDetailInfo{"nextSkillDetailInfo"};
    Bound<Label> nextSkillDescriptionLabel{"nextSkillDescriptionLabel"};
    Bound<SceneObject> skillParameterGrid{"skillParameterGrid"};
    Template<UISkillChangedParameterCell> skillParameterCell{"skillParameterCell"};
    Bound<SceneObject> screenFilter{"screenFilter", Absent};  // nothing can be touched while the skill is raised
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};

    void SetUpSkill(Skill selectedSkillData, std::uint32_t characterSerial, const Container& skillContainer);
    void SetUpPassiveSkill(PassiveSkill selectedSkillData, std::uint32_t characterSerial,
                           const Container& skillContainer);
    std::uint32_t SkillLevel() const { return skill_.Level(); }

private:
    void OnWake() override;
    void OnShown() override;
    void OnInventoryUpdated();
    void OnClickClose();
    BackHandler onClickClose_{"OnClickClose", this, &UISkillUpgradeWindow::OnClickClose};

    void SetUp(const AnySkill& skill, std::uint32_t characterSerial, const Container& skillContainer);
    void Refresh();
    void ShowSkill();
    AnySkill Enhanced(std::uint32_t level) const;

    // ---- The level that the player wants
    void SetTarget(std::int64_t level);
    void OnClickUpgradeSkillLevelIncrement() { SetTarget(target_ + 1); }
    void OnClickUpgradeSkillLevelDecrement() { SetTarget(std::int64_t{target_} - 1); }
    void OnDirectInputSubmitUpgradeSkillLevel();
    Handler increment_{"OnClickUpgradeSkillLevelIncrement", this,
                       &UISkillUpgradeWindow::OnClickUpgradeSkillLevelIncrement, Absent},
        decrement_{"OnClickUpgradeSkillLevelDecrement", this, &UISkillUpgradeWindow::OnClickUpgradeSkillLevelDecrement,
                   Absent},
        submit_{"OnDirectInputSubmitUpgradeSkillLevel", this,
                &UISkillUpgradeWindow::OnDirectInputSubmitUpgradeSkillLevel, Absent};
    void ShowTarget();
    void DrawParameterGrid();

    // ---- What it costs
    void CreateNecessaryMaterialCells();
    void OnPage(int index);
    void SetupUpgradeStateAndGold();
    void AddUpGold(const EvolutionCostInfo& costs);
    void UpdateUpgradeButton();
    const EvolutionCostInfo* CurrentCosts() const;

    // ---- Raising it
    void TapUpgradeButton();
    Handler tapUpgradeButton_{"TapUpgradeButton", this, &UISkillUpgradeWindow::TapUpgradeButton, Absent};
    void OnConfirmed();
    Routine DoUpgrade();
    Routine RaiseOnce();  // tells by `result_`
    void TellFailure(std::uint32_t raised, std::uint32_t wanted, std::uint32_t from);
    Routine StartResultEffect();
    void SetUpgrading(bool isUpgrading);

    AnySkill skill_;  // as owned, without enhancements
    std::uint32_t target_ = 1;
    Container skillContainer_;
    std::uint32_t currentCharacterSerial_ = 0;
    std::vector<EvolutionCostInfo> evolutionCostInfoList_;  // a page for each
    std::size_t currentEvolutionCostIndex_ = 0;
    std::vector<Ref<SceneObject>> skillRequirementCells_;
    std::vector<Ref<UISkillChangedParameterCell>> parameterCells_;
    std::uint64_t requiredGold_ = 0;
    std::uint32_t campaignCode_ = 0;
    bool isUpgrade_ = false, isUnlocked_ = false, couldUpgradeWithGold_ = false;
    bool isUpgrading_ = false;
    std::uint32_t result_ = 0;  // of the last request
};
