#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class HoldPressButton;
class Label;
class ProgressBar;
class UIAbilityList;
class UIBalloon;
class UICharacterCheckStats;
class UICharacterStaminaView;
class UIElementIcon;
class UIHeightTypeIcon;
class UIIcon;
class UIResistIcon;
class UIRollIcon;

// What a character is worth: its level, kind, stamina and values, and what the player can do with it as it is. Of one
// in the collection, the player may try what it would be at another level, rarity or with other equipment.
class UICharacterStats : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class AbilityCharacterType { PartyCharacter, NewCharacter, LibraryCharacter };  // owned, just won, collected
    using Characters = std::vector<Shared<Character>>;

    void SetUp(const Shared<Character>& characterInfo, AbilityCharacterType characterType, bool editable,
               bool isLibraryCharacter, const Characters& characterInfos = {});  // the latter: at each rarity
    // Without what only its owner wants to know.
    void SetUpForOthers(const Shared<Character>& characterInfo, AbilityCharacterType characterType);
    void SetBeastButtonsEnabled(bool enabled);  // those that let a beast go
    void SetStaminaEnabled(bool enabled);
    const Shared<Character>& CharacterInventoryInfoData() const { return character_; }

private:
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    void OnDeleteCharacterInventoryInfo();

    void ShowLevel();
    void ShowExperience();
    void ShowKind();
    void ShowAnima();
    void OnUpdateAnima();
    void ShowButtons();
    void ShowLeaderSkill();
    void ShowValues();
    void AjustLevel(int change);
    void LevelUp() { AjustLevel(1); }
    void LevelDown() { AjustLevel(-1); }

    void OnClickInfoButton();
    void OnClickSwitchButton();
    void SetTriedOut(bool isTried);
    void OnClickDischarge();
    void OnClickRecycleMonster();
    void OnClickLotteryStatusBonus();
    void OnClickRestoreStaminaButton();
    void OnClickUniversalAnimaButton();
    Handler info_{"OnClickInfoButton", this, &UICharacterStats::OnClickInfoButton, Absent},
        switch_{"OnClickSwitchButton", this, &UICharacterStats::OnClickSwitchButton, Absent},
        discharge_{"OnClickDischarge", this, &UICharacterStats::OnClickDischarge, Absent},
        recycle_{"OnClickRecycleMonster", this, &UICharacterStats::OnClickRecycleMonster, Absent},
        lottery_{"OnClickLotteryStatusBonus", this, &UICharacterStats::OnClickLotteryStatusBonus, Absent},
        stamina_{"OnClickRestoreStaminaButton", this, &UICharacterStats::OnClickRestoreStaminaButton, Absent},
        anima_{"OnClickUniversalAnimaButton", this, &UICharacterStats::OnClickUniversalAnimaButton, Absent};

    Bound<Label> levelLabel{"levelLabel"}, maxLevelLabel{"maxLevelLabel"};
    Bound<SceneObject> levelAdjustWidget{"levelAdjustWidget", Absent};
    Bound<HoldPressButton> levelUpButton{"levelUpButton", Absent}, levelDownButton{"levelDownButton", Absent};
    Bound<ProgressBar> expBar{"expBar"}, expSavingBar{"expSavingBar", Absent};
    Bound<Label> expSavingLabel{"expSavingLabel", Absent};
    Bound<UIRollIcon> rollIcon{"rollIcon"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIHeightTypeIcon> heightTypeIcon{"heightTypeIcon"};
    BoundList<UIResistIcon> resistIcons{"resistIcons", 4};
    Bound<UIBalloon> descrpitionBalloon{"descrpitionBalloon", Absent};  // what an icon means
    Bound<UICharacterStaminaView> staminaObjs{"staminaObjs"};
    Bound<SceneObject> animaObjs{"animaObjs", Absent};
    Bound<Label> animaLabel{"animaLabel", Absent}, raceLabel{"raceLabel", Absent}, battlePowerLabel{"battlePowerLabel"};
    Bound<SceneObject> legendLabel{"legendLabel", Absent};  // what the mark in lists means
    Bound<SceneObject> speciesObjs{"speciesObjs", Absent};  // what kind of beast it is
    Bound<Label> speciesLabel{"speciesLabel", Absent};
    Bound<UIIcon> speciesIcon{"speciesIcon", Absent};
    Bound<SceneObject> leaderSkillRoot{"leaderSkillRoot", Absent};
    Bound<Label> leaderSkillLabel{"leaderSkillLabel", Absent},
        leaderSkillDescriptionLabel{"leaderSkillDescriptionLabel", Absent};
    Bound<Button> dischargeButton{"dischargeButton", Absent}, recycleButton{"recycleButton", Absent},
        ivStatusLotteryButton{"ivStatusLotteryButton", Absent}, universalAnimaButton{"universalAnimaButton", Absent};
    Bound<SceneObject> infoButton{"infoButton", Absent}, switchButton{"switchButton", Absent},
        switchBackButton{"switchBackButton", Absent};  // looks pressed
    Bound<SceneObject> basicStatsScreen{"basicStatsScreen"};
    Bound<SceneObject> levelRow{"levelRow", Absent}, powerRow{"powerRow", Absent};  // others are tried out without them
    Bound<UIAbilityList> abilityList{"abilityList"};
    Bound<UICharacterCheckStats> checkStatsScreen{"checkStatsScreen", Absent};

    Shared<Character> character_;  // a copy, whose level may be tried out
    Characters characterInfos_;
    AbilityCharacterType type_ = AbilityCharacterType::PartyCharacter;
    bool isEditable_ = false, isDisplayDetailAbilityInfo_ = false;
};
