#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/features/battle/UIBattleMain.h"

class BattleObjectData;
class Grid;
class Label;
class ProgressBar;
class UIActionKibidango;
class UIActionSkillButton;
class UIActionTargetButton;
class UIIcon;

// What one of the player's people can do in a battle: where he is sent, and his skills.
class UIActionSkillPallet : public NorwendBehaviour {
public:
    void Initialize(BattleObjectData& character);

private:
    void OnFrame() override;
    void OnShown() override;
    void UpdateSkillButton();
    void OnUpdateFlags() {
        if (character_)
            UpdateSkillButton();
    }
    void UpdateSkillUnavailable();
    void UpdateSummonCharacterUpperLimit();
    void OnPreparationSkillAction(std::uint32_t objectId);
    void OnChangeSummonCharacterCount(std::uint32_t objectId, int count);

    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<UIActionTargetButton> targetCharaButton{"targetCharaButton"};
    Bound<ProgressBar> gaugeProgress{"gaugeProgress"};
    Bound<SceneObject> danger{"danger", Absent};  // is seen while he may fall soon
    Bound<Label> aliveSummonCharacterCountLabel{"aliveSummonCharacterCountLabel"};
    BoundList<UIActionSkillButton> skillButtons{"skillButtons", 4};
    Bound<Grid> skillGrid{"skillGrid", Absent};  // has them beside each other
    Ref<BattleObjectData> character_;
    int summonCharacterUpperLimit_ = 0;
};

// All of them, and beside them what concerns the whole team.
class UIActionPallet : public NorwendBehaviour {
public:
    using Disable = UIBattleMain::BattleUiDisableType;
    void SetupActionPallet();
    void DisableActionPallet(Disable type, std::uint32_t battleCode);
    static bool KnowsSkills();  // new players learn of them in their first battle
    void CheckButtonEffect();   // some battles bring a button only when they begin

private:
    void OnFrame() override;
    void ShowPallets();
    void Bring(SceneObject& root);
    Template<UIActionSkillPallet> skillPalletTemplate{"skillPalletTemplate"},
        uprightPalletTemplate{"uprightPalletTemplate"};
    Bound<SceneObject> skillPalletRoot{"skillPalletRoot"}, autoCameraRoot{"autoCameraRoot"},
        autoSkillRoot{"autoSkillRoot"}, escapeRoot{"escapeRoot"};
    Bound<UIActionKibidango> tameItems{"tameItems"};
    std::vector<Ref<UIActionSkillPallet>> pallets_[2];  // for a wide screen, and for an upright one
    bool isUpright_ = false;
    std::uint32_t battleCode_ = 0;
};
