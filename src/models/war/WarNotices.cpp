/*
 * Turns the server's answers about members, decks, fights and results into windows, and the end of
 * a round into an effect over the screen. Deck and fight records first go through
 * WarModelEnemyPlayerInfo, while results pass on as they came. A member list takes its title from
 * the group fields, so those must be set before it arrives.
 */
#include "WarModel.h"
#include "core/constants/EffectID.h"
#include "masterdata/StringTableHelper.h"
#include "models/TheField.h"
#include "protocol/war_deck_detail_struct.h"
#include "protocol/war_group_information_struct.h"
#include "protocol/war_group_member_struct.h"
#include "protocol/war_other_player_result_struct.h"
#include "protocol/war_species_information_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectRootController.h"

// Who is on either side, and how a round ends.

namespace Norwend::Models {

using namespace Network::mission_protocol;

void WarModel::OnRecvResponseWarGroupMember(const std::vector<war_group_member_struct>& members) {
    Answered();
    if (members.empty())
        return;
    // The first member's group stands for the whole list. If it is neither side's, the window gets
    // an empty name and Species::None; if both ids are equal, as while both are 0, the enemy's are
    // taken.
    const auto group = members.front().group_id;
    const bool isEnemy = group == EnemyGroupID, isAlly = group == AllyGroupID;
    const std::string name = isEnemy ? EnemyGroupName : isAlly ? AllyGroupName : std::string();
    const Species species = isEnemy ? EnemyGroupSpecies : isAlly ? AllyGroupSpecies : Species::None;
    ShowMembers(name, species, members);
}

void WarModel::OnRecvResponseWarDefenseDeckInformation(const war_deck_detail_struct& deck) {
    Answered();
    if (deck.formation.empty()) {
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_WAR_MEMBER_LIST_GET_DEFENSE_DECK_MISSING"));
        return;
    }
    WarModelEnemyPlayerInfo info;
    info.UpdateDeckInfo(deck);
    // Counts the characters that UpdateDeckInfo has just filled in; the other way round both
    // counts would stay 0.
    info.UpdateAliveCharacterCount();
    ShowDefenseDeck(info);
}

void WarModel::OnRecvOpenWarTeamConfirm(const war_enemy_detail_struct& enemy, bool isInBattle) {
    TheField::StandStill();
    // A new object, so that the entry in EnemyGroupPlayerList keeps its values.
    const auto info = std::make_shared<WarModelEnemyPlayerInfo>();
    info->UpdateBattleInfo(enemy);
    AskToFight(info, isInBattle);
}

// ---- Results

void WarModel::OnRecvResponseWarRoundIntervalResult(const Group& self, const Group& enemy, std::uint64_t selfScore,
                                                    const OtherPlayers& others) {
    ShowRound(false, self, enemy, selfScore, others);
}
void WarModel::OnRecvResponseWarRoundResult(const Group& self, const Group& enemy, std::uint64_t selfScore,
                                            const OtherPlayers& others) {
    ShowRound(true, self, enemy, selfScore, others);
}
// The last round's result first, then the season's.
void WarModel::OnRecvResponseWarSeasonResult(const SpeciesRecords& species, const Group& self, const Group& enemy,
                                             std::uint64_t selfScore, const OtherPlayers& others) {
    // The callback may run after this handler has returned, so the lambda holds copies of species
    // and self.
    ShowRound(true, self, enemy, selfScore, others, {this, [=] { ShowSeason(species, self); }});
}

// ---- Effects over the whole screen

static void PlayEffect(EffectRootController& root, int effect) {
    root.CreateOneShotUIEffect(effect, false, 0, 0, 1, {});
}
void WarModel::OnNotifyRecvWarRoundEnd() {
    if (const auto root = EffectRootController::FindEffectRoot())
        PlayEffect(*root, EffectID::WarRoundEnd);
}
void WarModel::OnClickWarEndMatching() {
    // Without an effect root the player isn't stopped either.
    if (const auto root = EffectRootController::FindEffectRoot()) {
        TheField::StandStill();
        PlayEffect(*root, EffectID::WarEndMatching);
    }
}

}  // namespace Norwend::Models
