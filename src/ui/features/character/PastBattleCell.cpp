/*
 * Shows a past battle with its power and its enemies, and lets the player pick a team for fighting
 * it again. ShowBattle has to come first, since it stores the code and the rules that ChooseTeam
 * later hands to the team window.
 */
#include "PastBattleCell.h"

#include "BattleEnemies.h"
#include "CharacterWindow.h"
#include "CharacterWindowTeams.h"
#include "UICharacterCells.h"
#include "engine/AmountText.h"
#include "engine/Label.h"
#include "field/managers/BattleMemoriesManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

void PastBattleCell::ShowBattle(const NorwendData::BattleTableData& battle) {
    code_ = static_cast<std::uint32_t>(battle.code);
    rules_ = battle.regulationCode;
    battlePowerLabel->text = AmountText(battle.battlePower);
    BattleEnemies::Show(battle, characterCells);
}

void PastBattleCell::ChooseTeam(UITeamFormation::EntoryStatus status, const std::string& title) const {
    const auto teams = BattleMemoriesManager::GetInstance();
    if (!SelfPlayerFieldData::CanPlayColosseum() || !teams)
        return CommonDialogManager::Open_Ok(TextOf("DIC_MEMORIES_DONT_BATTLE_MESSAGE"));
    // Only reached when the battle may be played; a refusal ends in the dialog above and leaves
    // the player's movement alone.
    FieldManager::ForceSelfMoveStop(false);
    const auto formation = Shared<Norwend::Models::BattleFormation>::Make(teams->GetFormationData(code_));
    // Code and rules are captured as copies, so the set-up action doesn't read them from the cell.
    WindowManager::ShowCharacterWindow([=, code = code_, rules = rules_](CharacterWindow& window) {
        window.teams->ShowRegulationTeamFormation(formation, rules, status, 0, code, title);
    });
}
