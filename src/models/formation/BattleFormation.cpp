/*
 * Keeps who stands where in a player's teams, who leads them and which cards go with them.
 * Protocol records become teams of slots, the calls change those by serial, and
 * GetBattleFormationStruct turns a team back into a record. A slot finds its character in the
 * inventory by serial, unless data was told for it. Places and teams are looked up by number, not
 * by position in their list, and the pointers this gives last only until that list grows. When a
 * removal takes the leader away, PassLeadershipOn looks for another.
 */
#include "BattleFormation.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using Network::mission_protocol::war_battle_defense_deck_struct;

// ---- Places

// Others have serials of their own, which may be the same.
Shared<CharacterInventoryInfo> BattleFormationSlot::InventoryInfo() const {
    return IsEmpty() || told_ ? nullptr : ItemInventoryModel::Get().GetCharacterFromSerial(Serial);
}
// Told data goes before the inventory, so a stranger's character isn't mistaken for the player's
// own with the same serial. Null for an empty place without told data.
Ptr<const NorwendData::CharacterData> BattleFormationSlot::CharacterData() const {
    if (told_)
        return told_;
    const auto info = InventoryInfo();
    return info ? info->Data : nullptr;
}
void BattleFormationSlot::SetupCharacterdata(Ptr<const NorwendData::CharacterData> data,
                                             std::optional<std::uint32_t> level) {
    told_ = data;
    // Without a level the one already known stays.
    if (level)
        Level = level;
}
void BattleFormationSlot::UpdateSerial(std::uint32_t serial) {
    // Only ever switched on here: emptying the place leaves the flag as it was.
    ShouldPlayFormationEffect |= serial != 0;
    // What was told belongs to the character who leaves, and would otherwise hide the new one in
    // CharacterData.
    told_ = nullptr;
    Serial = serial;
}
std::uint32_t BattleFormationSlot::ToEmpty() {
    told_ = nullptr;
    return std::exchange(Serial, 0);
}

// ---- Teams

BattleFormationTeam::BattleFormationTeam(const Record& record, std::uint32_t maxMember) : MaxMember(maxMember) {
    // MaxMember is already set at this point, as Update ends by trimming the team to it.
    Update(record, true, true);
}

// For somebody else's team: characters found in the map get their data and level, the rest keep
// just a serial. MaxMember stays 0, so nobody is trimmed.
BattleFormationTeam::BattleFormationTeam(const Record& record, const OtherCharacters& characters)
    : FormationId(record.formation_id), FormationCode(record.formation_code), LeaderSerial(record.leader_serial) {
    for (const auto& place : record.slots) {
        auto& slot = FormationSlots.emplace_back(place.formation_id, place.slot, place.serial);
        if (const auto known = characters.find(slot.Serial); known != characters.end())
            slot.SetupCharacterdata(known->second.Data, known->second.Level);
    }
    SortSlots();
}

// A deck lists bare serials, so the places are numbered by their order: the third serial gets slot
// 3. A serial of 0 makes an empty place.
BattleFormationTeam::BattleFormationTeam(std::uint32_t formationId, const war_battle_defense_deck_struct& deck)
    : FormationId(formationId), FormationCode(deck.formation_code), LeaderSerial(deck.leader_serial) {
    std::uint32_t number = 0;
    for (const std::uint32_t serial : deck.character_serial)
        FormationSlots.emplace_back(formationId, ++number, serial);
}

BattleFormationTeam::BattleFormationTeam(const BattleFormationTeam& team, std::uint32_t maxMember,
                                         std::uint32_t deckIndex)
    : FormationId(team.FormationId),
      FormationCode(team.FormationCode),
      LeaderSerial(team.useLeader_ ? team.LeaderSerial : 0),
      MaxMember(maxMember),
      DeckIndex(deckIndex),
      CardDeckID(deckIndex),
      MainCardSerial(team.MainCardSerial),
      useLeader_(team.useLeader_) {
    // Makes the list if there is none yet. Otherwise a null pointer would be copied, and the two
    // teams would later make separate lists instead of sharing one.
    team.GetSubCardSerialList();
    subCards_ = team.subCards_;
    for (const auto& slot : team.FormationSlots)
        FormationSlots.emplace_back(slot.FormationId, slot.Slot, slot.Serial);
    // The slots were built anew from three fields, so level, position, effect flag and told data
    // stay behind with the old team.
    SortSlots();
    RemoveMemberOfOverCapacity(MaxMember);
}

// Stable, so that slots with the same number keep their order, and FindSlot goes on giving the
// same one of them.
void BattleFormationTeam::SortSlots() {
    std::stable_sort(FormationSlots.begin(), FormationSlots.end(),
                     [](const auto& a, const auto& b) { return a.Slot < b.Slot; });
}

// Switching it off forgets the leader. Switching it on appoints nobody: the team stays without one
// until a serial is set.
void BattleFormationTeam::SetUseLeader(bool useLeader) {
    useLeader_ = useLeader;
    if (!useLeader)
        LeaderSerial = 0;
}

void BattleFormationTeam::Update(const Record& record, bool shouldUpdateFormationId, bool useLeader) {
    if (shouldUpdateFormationId)
        FormationId = record.formation_id;
    // The card set goes by the team's own FormationId, which is why that is settled first.
    const auto& cards = record.formation_card;
    UpdateCardDeck(FormationId, cards.main_card_serial, SubCards::Make(cards.sub_card_serials));
    FormationCode = record.formation_code;
    LeaderSerial = record.leader_serial;
    // After LeaderSerial has been read from the record, or a team without a leader would get one
    // back.
    SetUseLeader(useLeader);
    FormationSlots.clear();
    for (const auto& slot : record.slots)
        FormationSlots.emplace_back(slot.formation_id, slot.slot, slot.serial);
    SortSlots();
    // Last, because it needs the filled slots and spares whoever LeaderSerial names.
    RemoveMemberOfOverCapacity(MaxMember);
}

// ---- Who is in it

template <class Slots>
static auto* FindSlot(Slots& slots, std::uint32_t number) {
    // The first slot with that number, wherever it lies in the list: index 2 asks for number 3,
    // even if that slot was appended last.
    const auto found = std::find_if(slots.begin(), slots.end(), [=](const auto& slot) { return slot.Slot == number; });
    return found == slots.end() ? nullptr : &*found;
}
Ptr<BattleFormationSlot> BattleFormationTeam::operator[](int index) {
    return FindSlot(FormationSlots, static_cast<std::uint32_t>(index) + 1);
}
Ptr<const BattleFormationSlot> BattleFormationTeam::operator[](int index) const {
    return FindSlot(FormationSlots, static_cast<std::uint32_t>(index) + 1);
}

// Gives the position in the list, which is the index for operator[] only while the slots are
// sorted and without gaps. Serial 0 gives -1, as it would otherwise match an empty place.
int BattleFormationTeam::GetIndexBySerial(std::uint32_t serial) const {
    for (std::size_t i = 0; serial && i < FormationSlots.size(); ++i)
        if (FormationSlots[i].Serial == serial)
            return static_cast<int>(i);
    return -1;
}
int BattleFormationTeam::LeaderSlotIndex() const {
    return GetIndexBySerial(LeaderSerial);
}

std::uint32_t BattleFormationTeam::FilledSlotCount() const {
    return static_cast<std::uint32_t>(
        std::count_if(FormationSlots.begin(), FormationSlots.end(), [](const auto& slot) { return !slot.IsEmpty(); }));
}
// Characters without data don't count. With a number of 0 the answer is true even for an empty
// team.
bool BattleFormationTeam::HasRarity(std::int32_t rarity, std::uint32_t number) const {
    const auto count = std::count_if(FormationSlots.begin(), FormationSlots.end(), [=](const auto& slot) {
        const auto data = slot.IsEmpty() ? nullptr : slot.CharacterData();
        return data && data->rarity >= rarity;
    });
    return count >= std::int64_t{number};
}
// Serial 0 is found as soon as one place is empty, so ask with a real serial.
bool BattleFormationTeam::IsCharacterInParty(std::uint32_t serial) const {
    return std::any_of(FormationSlots.begin(), FormationSlots.end(),
                       [=](const auto& slot) { return slot.Serial == serial; });
}
bool BattleFormationTeam::ContainsBaseCharacterCode(std::uint64_t code) const {
    return std::any_of(FormationSlots.begin(), FormationSlots.end(), [=](const auto& slot) {
        const auto data = slot.IsEmpty() ? nullptr : slot.CharacterData();
        return data && data->baseCharacterCode == code;
    });
}
std::vector<std::uint32_t> BattleFormationTeam::GetCharacters() const {
    std::vector<std::uint32_t> serials;
    for (const auto& slot : FormationSlots)
        if (!slot.IsEmpty())
            serials.push_back(slot.Serial);
    return serials;
}

// ---- Changes by the player

static bool IsHero(std::uint32_t serial) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(serial);
    return character && !character->IsMonster;
}
bool BattleFormationTeam::CanBeSetLeader(std::uint32_t serial) {
    return IsHero(serial);
}

// Whoever replaces the leader, or joins while nobody leads, has to take the lead, and is turned
// away if that fails. With leader 7 in the place, hero 9 gets both the place and the lead; a beast
// brings up the dialog, and 7 returns. The place must exist. MaxMember isn't looked at here:
// CanAddMember answers that beforehand.
bool BattleFormationTeam::UpdateSerial(int index, std::uint32_t serial) {
    const auto slot = (*this)[index];
    // Settled before the slot changes, while it still shows who was there.
    const bool isLeaders = useLeader_ && (!LeaderSerial || (slot->Serial && slot->Serial == LeaderSerial));
    const std::uint32_t before = slot->Serial;
    // Comes before the leader is changed, because UpdateLeaderSerial accepts only somebody who is
    // already in the team.
    slot->UpdateSerial(serial);
    if (!isLeaders || UpdateLeaderSerial(serial, true))
        return true;
    slot->UpdateSerial(before);
    return false;
}

// The new leader has to be in the inventory, no beast, and already in the team. On false the old
// leader stays.
bool BattleFormationTeam::UpdateLeaderSerial(std::uint32_t serial, bool isCheckMonster) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(serial);
    if (character && character->IsMonster) {
        if (isCheckMonster)
            CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_FORMATION_DIALOG_CHANGE_LEADER_BEAST"));
        return false;
    }
    if (!character || !IsCharacterInParty(serial))
        return false;
    LeaderSerial = serial;
    return true;
}

// Swaps two places, or moves into an empty one; both must exist. The leader is known by serial, so
// the lead moves along without any change here. MaxMember doesn't matter, as the number of
// characters stays the same.
bool BattleFormationTeam::Change(int from, int to) {
    const auto source = (*this)[from], target = (*this)[to];
    // Kept aside, because the source is overwritten before the target gets it.
    const std::uint32_t moved = source->Serial;
    if (target->IsEmpty())
        source->ToEmpty();
    else
        source->UpdateSerial(target->Serial);
    target->UpdateSerial(moved);
    return true;
}

bool BattleFormationTeam::Delete(int index, bool forceDelete) {
    const auto slot = (*this)[index];
    const bool isLeader = !slot->IsEmpty() && slot->Serial == LeaderSerial;
    // A leader whom the inventory doesn't know may go without force, so that he can't block the
    // place.
    if ((isLeader && !forceDelete && slot->InventoryInfo()) || CharacterCount() < 2)
        return false;
    slot->ToEmpty();
    // Only once the place is empty, or the leader would still be found.
    PassLeadershipOn();
    return true;
}
// At least one character stays even when forced, since Delete refuses at the last one: of three,
// the first two go and the third remains. Without force an owned leader is passed over, and the
// others go around him.
void BattleFormationTeam::DeleteAll(bool forceDelete) {
    for (int i = 0; i < static_cast<int>(FormationSlots.size()); ++i)
        if ((*this)[i])
            Delete(i, forceDelete);
}

// ---- Who may not stay

void BattleFormationTeam::PassLeadershipOn() {
    if (!useLeader_ || LeaderSlotIndex() >= 0)
        return;
    LeaderSerial = 0;
    for (const auto& slot : FormationSlots)
        if (IsHero(slot.Serial))  // a beast never leads
            LeaderSerial = slot.Serial;
}
// Unlike Delete, this may take the leader and even the last character. The lead is passed on after
// the loop, so it can't fall to somebody who is about to leave.
void BattleFormationTeam::RemoveIf(const std::function<bool(const BattleFormationSlot&)>& leaves) {
    for (auto& slot : FormationSlots)
        if (!slot.IsEmpty() && leaves(slot))
            slot.ToEmpty();
    PassLeadershipOn();
}
// Characters with told data go as well, since InventoryInfo gives null for them whatever their
// serial.
void BattleFormationTeam::RemoveUnowned() {
    RemoveIf([](const BattleFormationSlot& slot) { return !slot.InventoryInfo(); });
}
// Empties places from the highest number down until the rest fit. With places 1 to 5 filled, the
// leader in 5 and a capacity of 3, places 4 and 3 are emptied, and 1, 2 and 5 stay.
void BattleFormationTeam::RemoveMemberOfOverCapacity(std::uint32_t capacity) {
    if (!capacity)
        return;
    // Pointers are sorted instead of the slots, so the list keeps its order.
    std::vector<BattleFormationSlot*> lastFirst;
    for (auto& slot : FormationSlots)
        lastFirst.push_back(&slot);
    std::stable_sort(lastFirst.begin(), lastFirst.end(),
                     [](const auto* a, const auto* b) { return a->Slot > b->Slot; });
    for (auto* slot : lastFirst)
        if (FilledSlotCount() > capacity && slot->Serial != LeaderSerial)
            slot->ToEmpty();
}

// ---- Order

void BattleFormationTeam::CheckNullSlot() {
    for (std::uint32_t number = 1; number <= kSlots; ++number)
        if (!FindSlot(FormationSlots, number))
            FormationSlots.emplace_back(FormationId, number, 0);
}

// The first slot of each number from 1 to 6 is right; repeated numbers and those out of range get
// the missing ones in rising order. 1, 1, 3, 9 becomes 1, 2, 3, 4. The result is also true when
// slots are merely too few, as 5 and 6 are here.
bool BattleFormationTeam::CheckAndRepairInValidSlot() {
    std::vector<std::uint32_t> missing;
    std::vector<const BattleFormationSlot*> valid;
    for (std::uint32_t number = 1; number <= kSlots; ++number)
        if (const auto* slot = FindSlot(FormationSlots, number))
            valid.push_back(slot);
        else
            missing.push_back(number);
    auto next = missing.begin();
    // Told apart by address, since two slots with the same number differ in nothing else that
    // counts. Only numbers change, so the pointers stay good.
    for (auto& slot : FormationSlots)
        if (next != missing.end() && !Contains(valid, &slot))
            slot.Slot = *next++;
    return !missing.empty();
}

// Moves slots within the list but keeps their numbers, so operator[] finds the same ones, while
// positions from GetIndexBySerial change.
void BattleFormationTeam::SortByEmptySlot() {
    std::stable_partition(FormationSlots.begin(), FormationSlots.end(),
                          [](const auto& slot) { return !slot.IsEmpty(); });
}

// ---- Cards

void BattleFormationTeam::UpdateCardDeck(std::uint32_t id, std::uint32_t mainSerial, SubCards subSerials) {
    CardDeckID = id;
    MainCardSerial = mainSerial;
    subCards_ = std::move(subSerials);
}
// An unknown set changes nothing. The other cards are shared with the set, but the main serial is
// copied, and a later change of it needs another call.
void BattleFormationTeam::UpdateCardDeck(std::uint32_t cardDeckId) {
    if (const auto cards = BattleFormationModel::GetBattleFormationModel().GetCardInfo(cardDeckId))
        UpdateCardDeck(cardDeckId, cards->MainCardSerial, cards->SubCardSerials);
}
// Made on first use, which is why subCards_ is mutable. Writing through the reference changes the
// cards of everybody who shares the list.
std::vector<std::uint32_t>& BattleFormationTeam::GetSubCardSerialList() const {
    if (!subCards_)
        subCards_ = SubCards::Make(Zoz::GameSettingsHelper::CardFormationSubMax());
    return *subCards_;
}

// Places go out in list order, empty ones included. The card lists are copied, so the record
// doesn't follow later changes.
BattleFormationTeam::Record BattleFormationTeam::GetBattleFormationStruct(bool updateCardSerial) const {
    Record record{FormationId, FormationCode, LeaderSerial, {}, {CardDeckID, MainCardSerial, {}}};
    for (const auto& slot : FormationSlots)
        record.slots.push_back(slot.GetBattleFormationSlotStruct());
    auto& cards = record.formation_card;
    if (!updateCardSerial) {
        cards.sub_card_serials = GetSubCardSerialList();
    } else if (const auto set = BattleFormationModel::GetBattleFormationModel().GetCardInfo(CardDeckID)) {
        cards.main_card_serial = set->MainCardSerial;
        cards.sub_card_serials = *set->SubCardSerials;
    } else {
        // The player has no such set, so the record goes out with blank cards instead of the
        // team's old ones.
        cards.main_card_serial = 0;
        cards.sub_card_serials.resize(Zoz::GameSettingsHelper::CardFormationSubMax());
    }
    return record;
}

// ---- All teams

BattleFormation::BattleFormation(std::uint32_t maxMember, std::uint32_t activeFormationId, const Records& records)
    : ActiveFormationId(activeFormationId), MaxMember(maxMember) {
    for (const auto& record : records)
        FormationTeams.emplace_back(record, maxMember);
}
BattleFormation::BattleFormation(std::uint32_t activeFormationId,
                                 const std::vector<war_battle_defense_deck_struct>& decks)
    : ActiveFormationId(activeFormationId) {
    // Decks carry no id that is read here, so their order gives it, from 1.
    std::uint32_t id = 0;
    for (const auto& deck : decks)
        FormationTeams.emplace_back(++id, deck);
}
BattleFormation::BattleFormation(std::uint32_t maxMember, std::uint32_t activeFormationId, const Teams& teams)
    : ActiveFormationId(activeFormationId), MaxMember(maxMember) {
    for (const auto& team : teams)
        FormationTeams.emplace_back(team, maxMember, 0);
}

template <class Teams>
static auto* FindTeam(Teams& teams, std::uint32_t id) {
    const auto found =
        std::find_if(teams.begin(), teams.end(), [=](const auto& team) { return team.FormationId == id; });
    return found == teams.end() ? nullptr : &*found;
}
// Goes by id, so teams may lie in any order. The pointer is lost when FormationTeams grows.
Ptr<BattleFormationTeam> BattleFormation::operator[](int index) {
    return FindTeam(FormationTeams, static_cast<std::uint32_t>(index) + 1);
}
Ptr<const BattleFormationTeam> BattleFormation::operator[](int index) const {
    return FindTeam(FormationTeams, static_cast<std::uint32_t>(index) + 1);
}

// There must be a team with this id. It takes its id from the record, so that has to be index + 1,
// or the active team is no longer found.
void BattleFormation::UpdateActiveFormation(int index, const BattleFormationTeam::Record& record) {
    ActiveFormationId = static_cast<std::uint32_t>(index) + 1;
    (*this)[index]->Update(record, true, true);
}
bool BattleFormation::UpdateSlotInfo(int teamIndex, int slotIndex, std::uint32_t serial) {
    return (*this)[teamIndex]->UpdateSerial(slotIndex, serial);
}
bool BattleFormation::IsCharacterInParty(std::uint32_t serial) const {
    return std::any_of(FormationTeams.begin(), FormationTeams.end(),
                       [=](const auto& team) { return team.IsCharacterInParty(serial); });
}
// Takes the team by position in the list and not by id, so the ids must run from 1 without gaps
// and in order for this to be the active one.
Shared<CharacterInventoryInfo> BattleFormation::GetLeaderCharacter() const {
    // An ActiveFormationId of 0 gives -1, which turns into a huge number here and fails the check
    // below.
    const auto place = static_cast<std::size_t>(ActiveFormationIndex());
    if (place >= FormationTeams.size())
        return nullptr;
    const auto& team = FormationTeams[place];
    const int leader = team.LeaderSlotIndex();
    return leader < 0 ? nullptr : team.FormationSlots[static_cast<std::size_t>(leader)].InventoryInfo();
}
void BattleFormation::CheckNullSlots() {
    for (auto& team : FormationTeams)
        team.CheckNullSlot();
}
void BattleFormation::SortTeamsByFormationId() {
    std::stable_sort(FormationTeams.begin(), FormationTeams.end(),
                     [](const auto& a, const auto& b) { return a.FormationId < b.FormationId; });
}

}  // namespace Norwend::Models
