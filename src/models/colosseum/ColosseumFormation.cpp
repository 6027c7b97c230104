/*
 * Holds a player's colosseum teams in three levels: a formation owns teams, a team owns places,
 * and a place pairs a serial with the character that it stands for. The constructors turn server
 * records, another player's data or the characters of a fought battle into these objects, and
 * GetColosseumTeamStruct turns a team back into a record for sending. Edits reach a place through
 * operator[], which searches by number and gives null when nothing fits. The editing calls use its
 * result unchecked, so callers must pass indices that exist.
 */
#include "ColosseumFormation.h"

#include <algorithm>

#include "models/formation/BattleFormation.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/field_player_information_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Places

static ColosseumFormationSlot::Character CharacterOf(std::uint32_t serial, bool isIgnoreEmpty) {
    // The flag matters only for serial 0. For another serial the inventory's answer stands, even
    // when it is null.
    if (serial)
        return ItemInventoryModel::Get().GetCharacterFromSerial(serial);
    return isIgnoreEmpty ? std::make_shared<CharacterInventoryInfo>() : nullptr;
}

// The serial is kept as sent, even if the inventory has nobody for it. Such a place isn't IsEmpty,
// yet its InventoryInfo is null.
ColosseumFormationSlot::ColosseumFormationSlot(const colosseum_team_slot_struct& record)
    : TeamId(record.team_id),
      Slot(record.slot),
      Serial(record.serial),
      InventoryInfo(CharacterOf(record.serial, false)) {}

// For a team shown from another player's data: characters come from that player's list, not from
// the own inventory. The number is given by the caller; the record's slot and team id aren't read,
// so TeamId stays 0.
ColosseumFormationSlot::ColosseumFormationSlot(std::uint32_t slot, const field_player_information_struct& player,
                                               const colosseum_team_slot_struct& record)
    : Slot(slot), Serial(record.serial) {
    const auto& characters = player.characters_info;
    const auto found = std::find_if(characters.begin(), characters.end(),
                                    [this](const auto& character) { return character.serial == Serial; });
    // Serial 0 is ruled out by itself, since a listed character with serial 0 would otherwise be
    // taken for somebody in an empty place.
    if (!Serial || found == characters.end())
        return;
    InventoryInfo = std::make_shared<CharacterInventoryInfo>(*found);
    // The player shown may be the user himself, whose own characters must not be marked.
    InventoryInfo->IsLibrary = player.account_id != UserInfoModel::Get().AccountId;
}

ColosseumFormationSlot::ColosseumFormationSlot(std::uint32_t slot,
                                               const colosseum_characterinformation_struct& character)
    : Slot(slot), Serial(character.serial) {
    // The low 32 bits of the first avatar entry serve as gender: 0x500000002 gives 2. Without an
    // avatar it is 0.
    const std::uint64_t gender = character.avatar.empty() ? 0 : character.avatar[0] & 0xFFFFFFFF;
    characterinformation_struct record;
    record.serial = character.serial;
    record.code = character.code;
    // The level is worked out from code, experience and gender, so gender has to be read before
    // this line.
    record.level.level = GetLevel(character.code, character.level.expericence, gender);
    record.level.expericence = character.level.expericence;
    record.level.limitbreakcount = character.level.limitbreakcount;
    record.hp = character.hp;
    record.avatar = character.avatar;
    record.equipment = character.equipment;
    record.accessories = character.accessories;
    record.anima_enhance_checkpoints = character.anima_enhance_checkpoints;
    record.defaultskill = character.defaultskill;
    record.activeskill = character.activeskill;
    record.passiveskill = character.passiveskill;
    // Works on the copies in `record`, and the later skills move up: 5, 0, 7 becomes 5, 7.
    std::erase(record.activeskill, 0);  // places without a skill
    std::erase(record.passiveskill, 0);
    InventoryInfo = std::make_shared<CharacterInventoryInfo>(record);
}

// Goes through UpdateInventory so that Serial follows the character.
ColosseumFormationSlot::ColosseumFormationSlot(std::uint32_t slot, Character character) : Slot(slot) {
    UpdateInventory(std::move(character));
}

// Serial and InventoryInfo describe the same person, so both are set together here and in
// UpdateInventory. Setting one of them alone would make lookups by serial disagree with what is
// shown.
void ColosseumFormationSlot::UpdateSerial(std::uint32_t serial, bool isIgnoreEmpty) {
    Serial = serial;
    InventoryInfo = CharacterOf(serial, isIgnoreEmpty);
}
void ColosseumFormationSlot::UpdateInventory(Character character) {
    InventoryInfo = std::move(character);
    Serial = InventoryInfo ? InventoryInfo->Serial : 0;
}
std::uint32_t ColosseumFormationSlot::ToEmpty(bool isIgnoreEmpty) {
    // Read first, because UpdateSerial overwrites it.
    const std::uint32_t before = Serial;
    UpdateSerial(0, isIgnoreEmpty);
    return before;
}
std::uint32_t ColosseumFormationSlot::GetLevel(std::uint64_t code, std::uint64_t totalExperience,
                                               std::uint64_t gender) {
    return CharacterInventoryInfo::LevelOf(code, totalExperience, gender);
}

// ---- Teams

ColosseumFormationTeam::ColosseumFormationTeam(const Record& record)
    : TeamId(record.team_id), TeamName(record.team_name), FormationSlots(record.slots.begin(), record.slots.end()) {
    // Records may come in any order, while FormationSlots is kept by number.
    SortSlots();
}
ColosseumFormationTeam::ColosseumFormationTeam(const field_player_information_struct& player, const Record& record)
    : TeamId(record.team_id), TeamName(record.team_name) {
    // Places are numbered 1, 2, 3 in the order of the records, so they need no sorting.
    std::uint32_t number = 0;
    for (const auto& slot : record.slots)
        FormationSlots.emplace_back(++number, player, slot);
}
// TeamId stays 0 and the name empty, as a list of fighters carries neither.
ColosseumFormationTeam::ColosseumFormationTeam(const BattleCharacters& characters) {
    std::uint32_t number = 0;
    for (const auto& character : characters)
        FormationSlots.emplace_back(++number, character);
}
void ColosseumFormationTeam::SortSlots() {
    // Stable, so places that share a number keep the order in which they came.
    std::stable_sort(FormationSlots.begin(), FormationSlots.end(),
                     [](const auto& a, const auto& b) { return a.Slot < b.Slot; });
}

Ptr<ColosseumFormationSlot> ColosseumFormationTeam::operator[](int index) {
    // Searches by number instead of taking the element at `index`, so gaps do no harm: index 0
    // finds Slot 1. The result points into the vector; adding or sorting places makes it stale.
    for (auto& slot : FormationSlots)
        if (slot.Slot == static_cast<std::uint32_t>(index) + 1)
            return &slot;
    return nullptr;
}
bool ColosseumFormationTeam::UpdateSerial(int index, std::uint32_t serial) {
    (*this)[index]->UpdateSerial(serial, false);
    return true;
}
void ColosseumFormationTeam::UpdateCharacter(int index, const Character& character) {
    (*this)[index]->UpdateInventory(character);
}
bool ColosseumFormationTeam::Delete(int index, bool isIgnoreEmpty) {
    (*this)[index]->ToEmpty(isIgnoreEmpty);
    return true;
}
void ColosseumFormationTeam::DeleteAll(bool isIgnoreEmpty) {
    // Walks the list itself, so gaps in the numbering don't matter.
    for (auto& slot : FormationSlots)
        slot.ToEmpty(isIgnoreEmpty);
}
// Swaps two places. With placeholders the character objects themselves change sides, and two empty
// places may be swapped as well. Without them the serials are swapped and the characters looked up
// again.
bool ColosseumFormationTeam::Change(int from, int to, bool isIgnoreEmpty) {
    const auto source = (*this)[from], target = (*this)[to];
    if (isIgnoreEmpty) {
        // Holds the character while the source is overwritten with the target's.
        const Character moved = source->InventoryInfo;
        source->UpdateInventory(target->InventoryInfo);
        target->UpdateInventory(moved);
        return true;
    }
    // An empty target is fine: with 11 in the source and 0 in the target, the source ends with 0
    // and the target with 11.
    if (source->IsEmpty())
        return false;
    const std::uint32_t moved = source->Serial;
    source->UpdateSerial(target->Serial, false);
    target->UpdateSerial(moved, false);
    return true;
}

// Serial 0 isn't excluded, so it matches a place where nobody is.
bool ColosseumFormationTeam::IsCharacterInParty(std::uint32_t serial) const {
    return std::any_of(FormationSlots.begin(), FormationSlots.end(),
                       [=](const auto& slot) { return slot.Serial == serial; });
}
template <class F>
static int IndexOf(const std::vector<ColosseumFormationSlot>& slots, F condition) {
    // Gives the position in the vector, not the place's number. With places 1, 2 and 4, the last
    // one gives 2, while operator[] finds it under 3.
    const auto found = std::find_if(slots.begin(), slots.end(), condition);
    return found == slots.end() ? -1 : static_cast<int>(found - slots.begin());
}
int ColosseumFormationTeam::GetIndexBySerial(std::uint32_t serial) const {
    // Serial 0 gives -1 even when there are empty places, so HasSerial(0) is false.
    return IndexOf(FormationSlots, [=](const auto& slot) { return serial && slot.Serial == serial; });
}
int ColosseumFormationTeam::GetIndexBySerialAndCode(std::uint32_t serial, std::uint64_t code) const {
    return IndexOf(FormationSlots, [=](const auto& slot) {
        // A place whose character is null never matches, even if its serial does.
        return slot.Serial == serial && slot.InventoryInfo && slot.InventoryInfo->ItemCode == code;
    });
}
int ColosseumFormationTeam::GetCountCharacterExist() const {
    return static_cast<int>(std::count_if(FormationSlots.begin(), FormationSlots.end(), [](const auto& slot) {
        const auto& character = slot.InventoryInfo;
        // A placeholder has neither serial nor code and isn't counted; either of the two is enough
        // to count.
        return character && (character->Serial || character->ItemCode);
    }));
}
// Asks just for a character object, so placeholders pass and somebody who is no longer owned
// doesn't. A team without places counts as filled.
bool ColosseumFormationTeam::IsFilled() const {
    return std::all_of(FormationSlots.begin(), FormationSlots.end(),
                       [](const auto& slot) { return static_cast<bool>(slot.InventoryInfo); });
}
colosseum_team_struct ColosseumFormationTeam::GetColosseumTeamStruct() const {
    Record record{TeamId, TeamName, {}};
    const auto& owned = ItemInventoryModel::Get();
    for (const auto& slot : FormationSlots)  // whoever has gone leaves an empty place
        record.slots.push_back({slot.TeamId, slot.Slot, owned.IsOwnedCharacter(slot.Serial) ? slot.Serial : 0});
    return record;
}

// ---- All teams

ColosseumFormation::ColosseumFormation(std::uint32_t maxMember, std::uint32_t activeTeamId, const Records& teams)
    : ActiveTeamId(activeTeamId), MaxMember(maxMember), FormationTeams(teams.begin(), teams.end()) {}
ColosseumFormation::ColosseumFormation(std::uint32_t maxMember, std::uint32_t activeTeamId,
                                       const field_player_information_struct& player, const Records& teams)
    : ActiveTeamId(activeTeamId), MaxMember(maxMember) {
    for (const auto& team : teams)
        FormationTeams.emplace_back(player, team);
}

Ptr<ColosseumFormationTeam> ColosseumFormation::operator[](int index) {
    // Searches by TeamId, so the order of the teams is free. Should two share an id, the first is
    // found.
    for (auto& team : FormationTeams)
        if (team.TeamId == static_cast<std::uint32_t>(index) + 1)
            return &team;
    return nullptr;
}
// Both the team and the place have to exist.
bool ColosseumFormation::UpdateSlotInfo(int teamIndex, int slotIndex, std::uint32_t serial) {
    return (*this)[teamIndex]->UpdateSerial(slotIndex, serial);
}
bool ColosseumFormation::IsCharacterInParty(std::uint32_t serial) const {
    return std::any_of(FormationTeams.begin(), FormationTeams.end(),
                       [=](const auto& team) { return team.IsCharacterInParty(serial); });
}
// Takes the team by value, so the caller's own stays as it was. Adding may move the vector's
// contents, which makes pointers from operator[] stale.
void ColosseumFormation::CopyAndAddTeam(std::uint32_t id, ColosseumFormationTeam team) {
    team.TeamId = id;
    // Each place carries the team's id into the record that is sent, so it has to change along
    // with the team's.
    for (auto& slot : team.FormationSlots)
        slot.TeamId = id;
    FormationTeams.push_back(std::move(team));
}

}  // namespace Norwend::Models
