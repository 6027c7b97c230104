/*
 * Keeps the defence teams twice, as registered (DefenseTeam) and as a draft for editing
 * (EditDefenseTeam), and one attack team that is made when first needed. Defence teams are turned
 * into decks and go out through SendDecks; the answer either replaces both copies or throws the
 * draft away. The attack team is chosen with ParticipatedCharacaterList in mind, and
 * RequestStartBattle checks it against that list once more before sending it.
 */
#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WarTableData.h"
#include "models/ResultTexts.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/war/WarModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_result_state.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "ui/windows/CommonDialogManager.h"

// The teams of the war: those that the player leaves to defend him, and the one that he attacks with.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::StringTableHelper;

// ---- Defence decks

std::uint32_t WarModel::DefenseDeckCountMax() const {
    // One deck is assumed while there is no row of the war table, so that entry and editing still
    // have a count to work with.
    return WarData ? WarData->defenseDeckCount : 1;
}

WarModel::Deck WarModel::ConvBattleFormationTeamToDefenseDeckStruct(const BattleFormationTeam& team) {
    Deck deck;
    // Empty places go along with serial 0, so a character's position in the list remains his place
    // in the formation.
    for (const auto& slot : team.FormationSlots)
        deck.character_serial.push_back(slot.Serial);
    deck.leader_serial = team.LeaderSerial;
    deck.formation_code = team.FormationCode;
    return deck;
}
WarModel::Formation WarModel::CopyBattleFormation(const Formation& formation) {
    // Makes a new object rather than a second pointer to the same one: the registered teams have
    // to stay as they are while the draft is edited, because a refusal goes back to them.
    return formation ? std::make_shared<BattleFormation>(formation->CopyWithoutCards()) : nullptr;
}

// As many places as the decks have, with nobody in them.
static WarModel::Deck EmptyDeck(std::size_t places, std::uint64_t formationCode) {
    return {std::vector<std::uint32_t>(places), 0, formationCode};
}

// Who owns too few characters leaves the last decks empty; without any there is nothing to send.
void WarModel::SendDecks(Decks decks) {
    if (decks.empty())
        return;
    // Pads as well as cuts: with a maximum of 3, two decks get an empty one behind them and four
    // lose the last. The padding takes its number of places and its formation code from the first
    // deck, which is why an empty list has to be turned away before.
    decks.resize(DefenseDeckCountMax(), EmptyDeck(decks.front().character_serial.size(), decks.front().formation_code));
    Ask([&](SenderClient& sender) { sender.C2A_request_war_update_defense_deck(decks); });
}
void WarModel::RequestEntry() {
    // Without a sender the recommended teams aren't even worked out.
    if (!Zoz::NetworkManager::ExistSender())
        return;
    Decks decks;
    for (const auto& team : BattleFormationModel::AutoCreateRecommandBattleFormationByBP(DefenseDeckCountMax(), false))
        decks.push_back(ConvBattleFormationTeamToDefenseDeckStruct(team));
    SendDecks(decks);
}
void WarModel::RequestEditDefenseTeamDeck() {
    Decks decks;
    // Without a draft the loop doesn't run, and SendDecks ignores the empty list. A null team is
    // skipped and those behind it move up, so the padding ends up at the end.
    for (std::uint32_t i = 0; EditDefenseTeam && i < DefenseDeckCountMax(); ++i)
        if (const auto team = (*EditDefenseTeam)[static_cast<int>(i)])
            decks.push_back(ConvBattleFormationTeamToDefenseDeckStruct(*team));
    SendDecks(decks);
}

// The same team stays active. What the player has changed and not sent is lost.
void WarModel::RegisterDecks(const Decks& decks) {
    // Has to be read before DefenseTeam is replaced; 0 serves when there was no team yet.
    const auto activeId = DefenseTeam ? DefenseTeam->ActiveFormationId : 0;
    DefenseTeam = decks.empty() ? nullptr : std::make_shared<BattleFormation>(activeId, decks);
    EditDefenseTeam = CopyBattleFormation(DefenseTeam);
}

// The registered decks no longer count: the player begins anew with his leader alone, which is sent at once. False when
// there is nothing to begin with.
bool WarModel::ResetDecks(const Decks& decks) {
    const auto team = BattleFormationModel::Get().GetActiveFormationTeam();
    // The calls of front() below need at least one deck with at least one place.
    if (decks.empty() || decks.front().character_serial.empty() || !team)
        return false;
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_WAR_DEFENSE_DECK_CHANGE_ALERT"));
    Decks reset(decks.size(), EmptyDeck(decks.front().character_serial.size(), team->FormationCode));
    // The leader's serial goes into the first place and is also named as the leader. With 3 decks
    // of 5 places and the leader 77, the first deck holds 77, 0, 0, 0, 0 and the other two hold
    // only zeros.
    reset.front().leader_serial = reset.front().character_serial.front() = team->LeaderSerial;
    DefenseTeam = std::make_shared<BattleFormation>(0, reset);
    EditDefenseTeam = CopyBattleFormation(DefenseTeam);
    SendFromCharacterWindow();
    return true;
}

void WarModel::OnRecvResponseWarUpdateDefenseDeck(std::uint32_t result, const Decks& decks) {
    Answered();
    if (TellRefusal(result, {{enum_result_state::error_war_not_season, "DIC_WAR_DEFENSE_DECK_SV_ERROR_NOT_SEASON"}},
                    "DIC_WAR_DEFENSE_DECK_SV_ERROR")) {
        // DefenseTeam was not touched by the edit, so a new copy of it undoes the refused change.
        EditDefenseTeam = CopyBattleFormation(DefenseTeam);
    } else {
        // Entry and later changes use the same message, so an accepted answer marks the player as
        // entered in both cases.
        IsEntried = true;
        RegisterDecks(decks);
    }
    // Raised after a refusal too, as the draft has changed then as well.
    OnUpdateDefenseDeck.Raise();
}

// Leaves out empty places, so the list can be shorter than GetDefenseTeamCharacterMaxCount says:
// three decks of 5 places with 12 characters give 12 serials against a count of 15.
WarModel::Serials WarModel::GetRegisteredDefenseTeamCharacterSerials(bool isEditMode) const {
    Serials serials;
    if (const auto& formation = isEditMode ? EditDefenseTeam : DefenseTeam)
        for (const auto& team : formation->FormationTeams)
            for (const auto& slot : team.FormationSlots)
                if (slot.Serial)
                    serials.push_back(slot.Serial);
    return serials;
}
std::uint32_t WarModel::GetDefenseTeamCharacterMaxCount(bool isEditMode) const {
    std::size_t count = 0;
    if (const auto& formation = isEditMode ? EditDefenseTeam : DefenseTeam)
        for (const auto& team : formation->FormationTeams)
            count += team.FormationSlots.size();
    return static_cast<std::uint32_t>(count);
}
// Filled means that no team is entirely empty, not that each place is taken. A null formation
// doesn't count as filled.
bool WarModel::IsDefenseDeckFilled(const Formation& formation) {
    return formation && std::none_of(formation->FormationTeams.begin(), formation->FormationTeams.end(),
                                     [](const BattleFormationTeam& team) { return team.IsAllEmpty(); });
}

// ---- The attack team

bool WarModel::IsCharacterUsed(std::uint32_t serial) const {
    const auto& used = ParticipatedCharacaterList;
    // Serial 0 is an empty place and must not count as used.
    return serial && Contains(used, serial);
}

// Those who have fought are left out, as long as a team can be made without them.
WarModel::Formation WarModel::GetAttackFormation() {
    // A team made earlier is kept even when its characters have fought since. Only
    // RequestStartBattle stops those.
    if (AttackFormation) {
        if (const auto team = AttackFormation->GetActiveFormation())
            team->RemoveUnowned();
        return AttackFormation;
    }
    const auto deckCode = Zoz::OrEmpty(WarData).recommendFormationDeckCode;
    auto team = BattleFormationModel::GetRecommendFormationOrigin(deckCode, ParticipatedCharacaterList, 1);
    if (!team)
        team = BattleFormationModel::GetRecommendFormationOrigin(deckCode, {}, 1);
    // If no team could be made, AttackFormation stays null and the next call tries again.
    if (team)
        AttackFormation = std::make_shared<BattleFormation>(0, 1, BattleFormation::Teams{*team});
    return AttackFormation;
}
Ptr<BattleFormationTeam> WarModel::GetAttackFormationTeam() {
    const auto formation = GetAttackFormation();
    if (!formation || formation->FormationTeams.empty())
        return nullptr;
    // OnAttackTeamChanged and RemoveDeck reach the team through GetActiveFormation, so the active
    // id is set before the team is handed out.
    formation->UpdateActiveFormationId(1);
    // Points into the formation that AttackFormation holds, so it must not be kept beyond a call
    // of UpdateAttackTeamFormation.
    return &formation->FormationTeams.front();
}

void WarModel::OnAttackTeamChanged() {
    if (const auto team = AttackFormation ? AttackFormation->GetActiveFormation() : nullptr)
        onUpdateAttackTeamFormation.Raise(*team);
}
void WarModel::UpdateAttackTeamFormation(const Formation& battleFormation) {
    // The formation is shared with the caller, not copied.
    AttackFormation = battleFormation;
    OnAttackTeamChanged();
}
void WarModel::RemoveDeck() {
    const auto formation = GetAttackFormation();
    if (const auto team = formation ? formation->GetActiveFormation() : nullptr)
        team->RemoveTeamExceptLeader();
}

bool WarModel::SetRecommandTeamDeck() {
    const auto team = GetAttackFormationTeam();
    if (!team)
        return false;
    struct Candidate {
        Shared<CharacterInventoryInfo> character;
        std::uint32_t power;
    };
    // The power is worked out once for each character, not again at each comparison of the sort.
    std::vector<Candidate> candidates;
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (!IsCharacterUsed(serial))
            candidates.push_back({character, Zoz::BattlePowerUtility::GetCharacterBattlePower(&*character)});
    // Stable, so characters of equal power keep the order of the inventory.
    std::stable_sort(candidates.begin(), candidates.end(),
                     [](const Candidate& a, const Candidate& b) { return a.power > b.power; });
    // The list is sorted by now, so the first who is no monster is also the strongest who may
    // lead.
    const auto leader = std::find_if(candidates.begin(), candidates.end(),
                                     [](const Candidate& candidate) { return !candidate.character->IsMonster; });
    if (leader == candidates.end()) {
        RemoveDeck();
        return false;
    }
    // Only the leader moves, and those before him shift back by one. Monsters of 900 and 800
    // followed by characters of 700 and 600 become 700, 900, 800, 600.
    std::rotate(candidates.begin(), leader, leader + 1);  // in front of those who are stronger

    BattleFormationTeam::Record record;
    record.formation_id = team->FormationId;
    record.formation_code = team->FormationCode;
    record.leader_serial = candidates.front().character->Serial;
    // Places count from 1, the candidates from 0. With 3 candidates and 5 places, places 1 to 3
    // are taken and 4 and 5 get serial 0.
    for (std::uint32_t i = 0; i < team->FormationSlots.size(); ++i)
        record.slots.push_back({team->FormationId, i + 1, i < candidates.size() ? candidates[i].character->Serial : 0});
    team->Update(record, true, true);
    OnAttackTeamChanged();
    return true;
}

bool WarModel::RequestStartBattle(std::uint32_t battleStartState) {
    // Calling off has a message of its own and needs no team, so it comes before the checks.
    if (enum_response_war_team_confirm::cancel == battleStartState) {
        Send([](SenderClient& sender) { sender.C2A_response_battle_visit(enum_response_battle_visit::cancel); });
        return true;
    }
    const auto team = GetAttackFormationTeam();
    if (!team)
        return false;
    const auto record = BattleFormationModel::ConvertBattleFormationTeamToStruct(team);
    // Used characters can still be in the team, because GetAttackFormation keeps an earlier one
    // and, if it must, makes one without leaving anybody out.
    if (std::any_of(record.slots.begin(), record.slots.end(),
                    [&](const auto& slot) { return IsCharacterUsed(slot.serial); })) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_WAR_MEMBER_LIST_DIALOG_CHARA_UESED"));
        return false;
    }
    return Send([&](SenderClient& sender) { sender.C2A_response_war_team_confirm(battleStartState, record); });
}

}  // namespace Norwend::Models
