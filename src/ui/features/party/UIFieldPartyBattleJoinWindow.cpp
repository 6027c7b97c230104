/*
 * Offers the player a part in the battle of a party member, with a choice of his teams and a time
 * limit. SetupPartyBattleJoinWindow stores the ids of the battle, then either declines at once or
 * fills the base window with teams. RequestSelectTeam and Decline both end in
 * RequestEncountPartyMember, which sends the stored ids, so these must be set before any answer is
 * given.
 */
#include "UIFieldPartyBattleJoinWindow.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/RegulationUtility.h"
#include "models/party/FieldPartyModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldPartyBattleJoinWindow);

// ---- The battle

void UIFieldPartyBattleJoinWindow::OnShown() {
    WindowManager::Close(WindowIndex::QuestReward);
    autoJoinToggle->Set(Config::GetGameConfig().IsAutoPartyBattleJoin.value(), false);
}

void UIFieldPartyBattleJoinWindow::SetupPartyBattleJoinWindow(std::uint32_t encountedAccountId, std::uint32_t battleId,
                                                              std::uint32_t battlecode, std::uint64_t regulationId) {
    // Comes before the ids below change: Decline sends the stored ones, so the former battle has
    // to be ended while they still name it.
    EndWithoutChoice();  // another battle takes the place of the one before
    selectTimeLimitSecond = static_cast<float>(GameSettingsHelper::FieldPartyWaitTimeRequestBtl());
    this->encountedAccountId = encountedAccountId;
    this->battleId = battleId;
    battleCode = battlecode;
    const auto& party = FieldPartyModel::Get().fieldPartyInfo;
    const auto member = party ? party->GetMember(encountedAccountId) : nullptr;
    if (!member || !IsCanOpenJoinBattle()) {  // there is nobody to help, or no time for it
        // The ids are stored by now, so this refusal names the new battle although its window is
        // never filled.
        Decline();
        return Close();
    }
    DescriptionLabel->text = FormatText(TextOf("DIC_FIELD_PARTY_DIALOG_BATTLE_SELECT_TEAM"), member->Name);
    SetupIconFromBattleData();
    // With regulationId 0 TeamsFor isn't asked, and an empty list goes to SetUp instead.
    SetUp(false, regulationId ? TeamsFor(regulationId) : Teams(), true);
}

// Asked at setup and again when the time is over, as a battle or a scene may have begun in
// between. Without a FieldScene instance he counts as not in battle.
bool UIFieldPartyBattleJoinWindow::IsCanOpenJoinBattle() {
    const auto scene = FieldScene::GetInstance();
    return !(scene && scene->IsBattleScene()) && !FieldScene::IsPlayingSpecialScene() &&
           !WindowManager::IsActiveWindow(WindowIndex::Drama) &&
           !WindowManager::IsActiveWindow(WindowIndex::CutsceneMenu);
}

UIBattleSelectTeamWindow::Teams UIFieldPartyBattleJoinWindow::TeamsFor(std::uint64_t regulationId) {
    const auto isAdmitted = [=](const BattleFormationSlot& slot) {
        return RegulationUtility::IsSafeRegulation(regulationId, slot.InventoryInfo().get(), nullptr);
    };
    Teams teams;
    // One refused slot drops the whole team: with five that fit and one that doesn't, it is left
    // out. Without formation info the result is empty.
    if (const auto formation = BattleFormationModel::Get().BattleFormationInfo)
        std::copy_if(formation->FormationTeams.begin(), formation->FormationTeams.end(), std::back_inserter(teams),
                     [&](const auto& team) {
                         return !team.IsAllEmpty() &&
                                std::all_of(team.FormationSlots.begin(), team.FormationSlots.end(), isAdmitted);
                     });
    return teams;
}

// Whom he fights: as the character that it is, else as a person.
void UIFieldPartyBattleJoinWindow::SetupIconFromBattleData() {
    // The way goes from battleCode over the battle and its field NPC to the person. If a link is
    // missing, person stays null and the icon is hidden.
    const auto battle = Tables().BattleTable.Find(battleCode);
    const auto enemy = battle ? FieldNpcTableHelper::GetFieldNpcData(battle->fieldNpcCode) : nullptr;
    const auto person = enemy ? PersonTableHelper::GetPersonData(enemy->personCode) : nullptr;
    UIUtility::SetActive(enemyIcon, person != nullptr);
    if (!person)
        return;
    if (const auto character = CharacterTableHelper::GetCharacterDataByPersonCode(person->code))
        enemyIcon->Setup(*character);
    else
        enemyIcon->SetupOnlyIcon(*person->icon);
}

// ---- The answer

void UIFieldPartyBattleJoinWindow::RequestEncountPartyMember(bool isAccepted) {
    FieldPartyModel::Get().RequestEncountPartyMember(encountedAccountId, battleId, isAccepted, selectedTeamNo);
}
void UIFieldPartyBattleJoinWindow::TimeOutAction() {
    // Time running out accepts only if the toggle is on and he is still free to join; otherwise it
    // counts as a cancel.
    if (autoJoinToggle->IsOn() && IsCanOpenJoinBattle())
        CloseAndRequest();
    else
        OnClickCancelButton();
}
void UIFieldPartyBattleJoinWindow::OnClickCancelButton() {
    EndWithoutChoice();
    Close();
}
void UIFieldPartyBattleJoinWindow::OnClickAutoToggle() {
    // Stored at once, so the next OnShown sets the toggle from it.
    Config::GetGameConfig().IsAutoPartyBattleJoin.SetValue(autoJoinToggle->IsOn());
}
