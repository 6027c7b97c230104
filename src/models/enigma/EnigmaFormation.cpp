/*
 * Holds the Enigma team and the state of its characters as the server reports them, and answers
 * who may still fight. Both come together in one message and are replaced together; an edited team
 * goes out through ReuqestUpdateFormation and takes effect here when the server accepts it.
 * Editors work on the copy from GetFormation, which falls back to the player's normal team. The
 * use counts combine CharacterHpList, for characters that have a state, with the season's limits
 * for the rest.
 */
#include <algorithm>

#include "masterdata/EnigmaSeasonData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enigma_character_information_struct.h"
#include "protocol/serial_item_struct.h"

// The team that the player sends into an Enigma. Its characters keep their wounds, and each may go a few times only.

namespace Norwend::Models {

static constexpr std::uint32_t kActiveTeam = 1;

// ---- From and to the server

void EnigmaModel::RequestGetFormation() {
    Send([](SenderClient& sender) { sender.C2A_request_enigma_formation(0); });
}
// battleFormation isn't touched here: the accepted teams come back through
// OnReceiveUpdateEnigmaFormation, and a refusal leaves the old ones in force.
void EnigmaModel::ReuqestUpdateFormation(const BattleFormation& formation) {
    Formations teams;
    for (const auto& team : formation.FormationTeams)
        teams.push_back(team.GetBattleFormationStruct(false));
    Send([&](SenderClient& sender) { sender.C2A_request_update_enigma_formation(teams); });
}

// Builds a new BattleFormation instead of changing the old one, so whoever still holds the old
// pointer keeps the old teams. Clearing the list first drops characters that the server no longer
// reports.
void EnigmaModel::OnReceiveEnigmaFormation(const Formations& formations, const CharacterStates& characters) {
    battleFormation = std::make_shared<BattleFormation>(kMaxMember, kActiveTeam, formations);
    CharacterHpList.clear();
    for (const auto& character : characters)
        CharacterHpList.emplace_back(character);
}
void EnigmaModel::OnReceiveUpdateEnigmaFormation(std::uint32_t result, const Formations& formations,
                                                 const CharacterStates& characters) {
    if (result == 0)
        OnReceiveEnigmaFormation(formations, characters);
    else
        TellRefusal(result);
}

// Takes deleted characters out of the active team.
void EnigmaModel::OnUpdateInventory(const Network::mission_protocol::inventory_struct& /*changed*/,
                                    const std::vector<Network::mission_protocol::serial_item_struct>& deleted) {
    const auto isDeleted = [&](const BattleFormationSlot& slot) {
        return std::any_of(deleted.begin(), deleted.end(), [&](const auto& item) {
            // The serial alone isn't enough: a deleted item of another kind with the same serial
            // must not throw a character out of the team.
            return item.serial == slot.Serial && Zoz::ItemKind::Of(item.itemcode).store == Zoz::ItemKind::Character;
        });
    };
    if (const auto team = battleFormation ? battleFormation->GetActiveFormation() : nullptr)
        team->RemoveIf(isDeleted);
}

// ---- In an Enigma nothing goes without a team

void EnigmaModel::OnInitializeAreaImmediatelyFollowing() {
    if (isNowEnigmaMode)
        RequestGetFormation();
}

// ---- The team

bool EnigmaModel::IsEmptyBattleFormation() const {
    // No formation yet, one without teams and one with nothing but empty teams all count as empty.
    return !battleFormation ||
           std::all_of(battleFormation->FormationTeams.begin(), battleFormation->FormationTeams.end(),
                       [](const auto& team) { return team.IsAllEmpty(); });
}
bool EnigmaModel::IsOrganizedEvenOnce() const {
    return std::any_of(CharacterHpList.begin(), CharacterHpList.end(),
                       [this](const auto& character) { return character.JoinedEnigmaCode == CurrentEnigmaCode; });
}

// Takes the first team of the normal formation. If there is none, the result has no teams either,
// so callers must check GetActiveFormation for null.
BattleFormation EnigmaModel::CopyDefaultFormation() {
    const auto normal = BattleFormationModel::Get().BattleFormationInfo;
    BattleFormation::Teams teams;
    if (normal && !normal->FormationTeams.empty())
        teams.push_back(normal->FormationTeams.front());
    return {kMaxMember, kActiveTeam, teams};
}

// Gives a new object on each call, made from the Enigma team without its cards or, if that is
// empty, from the normal team. Characters that the player no longer owns are removed last,
// whichever source was used.
Shared<BattleFormation> EnigmaModel::GetFormation() const {
    const auto copy = std::make_shared<BattleFormation>(IsEmptyBattleFormation() ? CopyDefaultFormation()
                                                                                 : battleFormation->CopyWithoutCards());
    if (const auto team = copy->GetActiveFormation())
        team->RemoveUnowned();
    return copy;
}

// ---- Its characters

Ptr<const Zoz::EnigmaFormationCharacterHpData> EnigmaModel::StateOf(std::uint64_t serial) const {
    // The result points into CharacterHpList and must not be kept beyond the next formation
    // message, which clears that list. Null means that the server has reported no state for the
    // character.
    const auto found = std::find_if(CharacterHpList.begin(), CharacterHpList.end(),
                                    [=](const auto& character) { return character.Serial == serial; });
    return found == CharacterHpList.end() ? nullptr : &*found;
}
// One failed test is enough: a healthy character with 2 uses left is still barred if he joined
// another Enigma.
bool EnigmaModel::CanBeUsed(const Zoz::EnigmaFormationCharacterHpData& character) const {
    return !character.IsDead() && character.JoinedEnigmaCode == CurrentEnigmaCode && character.RemainingUseCount() != 0;
}
bool EnigmaModel::IsAvailableCharacter(std::uint32_t serial) const {
    const auto state = StateOf(serial);
    // Without a state nothing speaks against the character, so he is available.
    return !state || CanBeUsed(*state);
}

// Tells how often a character may still go, and out of how many. It doesn't look at wounds or at
// the Enigma joined; IsAvailableCharacter does. Without a state the season's limit counts as
// untouched, so a limit of 3 gives 3 of 3. Empty means that there is no season or no item code to
// look the limit up with.
std::optional<EnigmaModel::UseCount> EnigmaModel::GetUseCount(const CharacterInventoryInfo& character) const {
    if (const auto state = StateOf(character.Serial))
        return UseCount{state->RemainingUseCount(), state->LimitUsedCount};
    if (!CurrentSeasonCode() || !character.ItemCode)
        return std::nullopt;
    const std::uint32_t limit =
        Zoz::EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(CurrentSeasonCode(), character.ItemCode);
    return UseCount{limit, limit};
}

// A sort key, not a count to show. With a limit of 3, a character without a state gives 3 and one
// with a single use left gives 1, while one that can't be used gives -1 in descending order and 4
// in ascending order.
std::int32_t EnigmaModel::GetRemainingUseCountForSort(std::uint64_t characterSerial, bool isDescending) const {
    const auto season = CurrentSeasonData();
    const auto character =
        ItemInventoryModel::Get().GetCharacterFromSerial(static_cast<std::uint32_t>(characterSerial));
    if (!season || !character)
        return 0;
    const auto limit = static_cast<std::int32_t>(
        Zoz::EnigmaSeasonTableHelper::GetLimitUseCountPerCharacter(season->code, character->ItemCode));
    const auto state = StateOf(characterSerial);
    if (!state)
        return limit;
    if (!CanBeUsed(*state))
        return isDescending ? -1 : limit + 1;  // behind all others
    return static_cast<std::int32_t>(state->RemainingUseCount());
}

}  // namespace Norwend::Models
