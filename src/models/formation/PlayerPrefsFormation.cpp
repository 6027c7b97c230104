/*
 * Keeps formations as one JSON text per key and turns them into teams and network records. An
 * edited team becomes a PlayerPrefsFormationData and goes to the front of the controller's list,
 * which is then written back as a whole. On the way out the text is read again, slots of
 * characters no longer owned are emptied, and the caller gets a copy.
 */
#include "PlayerPrefsFormation.h"

#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Zoz {

using Network::mission_protocol::battleformation_struct;

struct FormationList {
    std::vector<PlayerPrefsFormationData> target;
};

STORED_MEMBERS(PlayerPrefsFormationSlot, FormationId, Slot, Serial)
STORED_MEMBERS(PlayerPrefsFormationData, SerialCode, Name, Slots, CardDeckId, MainCardSerial, SubCardSerialList,
               FormationId, FormationCode, LeaderSerial)
STORED_RECORD(FormationList, target)

Shared<Models::CharacterInventoryInfo> PlayerPrefsFormationSlot::InventoryInfo() const {
    return Models::BattleFormationSlot(FormationId, Slot, Serial).InventoryInfo();
}

PlayerPrefsFormationData::PlayerPrefsFormationData(std::uint32_t serialCode, std::string name,
                                                   const Models::BattleFormationTeam& team)
    : SerialCode(serialCode),
      Name(std::move(name)),
      Slots(team.FormationSlots.begin(), team.FormationSlots.end()),
      CardDeckId(team.CardDeckID),
      MainCardSerial(team.MainCardSerial),
      SubCardSerialList(team.GetSubCardSerialList()),
      FormationId(team.FormationId),
      FormationCode(team.FormationCode),
      LeaderSerial(team.LeaderSerial) {
    TrimFormation();
    AdjustCards();
}

// Leaves LeaderSerial as it is, so that IsValid can tell afterwards that the leader has gone.
void PlayerPrefsFormationData::TrimFormation() {
    for (PlayerPrefsFormationSlot& slot : Slots)
        if (!slot.InventoryInfo())
            slot.Serial = 0;
}

void PlayerPrefsFormationData::AdjustCards() {
    // An empty list gets a 0 for each place that the settings allow; a list with entries keeps its
    // length.
    if (SubCardSerialList.empty())
        SubCardSerialList.resize(GameSettingsHelper::CardFormationSubMax());
}

bool PlayerPrefsFormationData::IsEmpty() const {
    return std::none_of(Slots.begin(), Slots.end(), [](const auto& slot) { return slot.InventoryInfo(); });
}

bool PlayerPrefsFormationData::IsValid() const {
    return std::any_of(Slots.begin(), Slots.end(),
                       [this](const auto& slot) { return slot.Serial == LeaderSerial && slot.InventoryInfo(); });
}

PlayerPrefsFormationController::PlayerPrefsFormationController(std::string prefsKey) : prefsKey_(std::move(prefsKey)) {
    Load();
}

void PlayerPrefsFormationController::Load() {
    NorwendPlayerPrefs::TakeFromDevice(prefsKey_);
    list_ = FromJson(NorwendPlayerPrefs::GetString(prefsKey_));
}

std::optional<PlayerPrefsFormationData> PlayerPrefsFormationController::GetFormationData(std::uint32_t serialCode) {
    Load();
    const auto found = std::find_if(list_.begin(), list_.end(),
                                    [=](const auto& formation) { return formation.SerialCode == serialCode; });
    if (found == list_.end())
        return std::nullopt;
    // Changes the entry in list_ too, but the stored text only with the next Save.
    found->TrimFormation();
    found->AdjustCards();
    return *found;
}

void PlayerPrefsFormationController::Save(const PlayerPrefsFormationData& formationData) {
    // The saved one goes first and replaces its predecessor: with 3, 1, 2 in the list, saving 1
    // gives 1, 3, 2. The new list is built aside because formationData may be an entry of list_.
    std::vector<PlayerPrefsFormationData> list{formationData};
    for (const PlayerPrefsFormationData& other : list_)
        if (other.SerialCode != formationData.SerialCode)
            list.push_back(other);
    list_ = std::move(list);
    NorwendPlayerPrefs::SetString(prefsKey_, ToJson(list_));
}

void PlayerPrefsFormationController::DeleteAllFormationData() {
    NorwendPlayerPrefs::DeleteKey(prefsKey_);
    // Otherwise the next Save would write the old entries back.
    list_.clear();
}

// The given id goes into the record and into each slot, in place of the ids that were saved.
static battleformation_struct ToStruct(const PlayerPrefsFormationData& data, std::uint32_t id) {
    battleformation_struct record;
    record.formation_id = id;
    record.formation_code = data.FormationCode;
    record.leader_serial = data.LeaderSerial;
    for (const PlayerPrefsFormationSlot& slot : data.Slots)
        record.slots.push_back({id, slot.Slot, slot.Serial});
    record.formation_card = {data.CardDeckId, data.MainCardSerial, data.SubCardSerialList};
    return record;
}

Models::BattleFormation PlayerPrefsFormationController::PlayerPrefsFormationToBattleFormation(
    const PlayerPrefsFormationData& data) {
    Models::BattleFormation formation;
    // The same party under ids 1 to 6, so that it is there whichever of these teams is asked for.
    for (std::uint32_t id = 1; id <= MAX_TEAM_NUMBER; ++id)
        formation.FormationTeams.emplace_back(ToStruct(data, id));
    return formation;
}

battleformation_struct PlayerPrefsFormationController::PlayerPrefsFormationToStruct(
    const PlayerPrefsFormationData& data) {
    return ToStruct(data, data.FormationId);
}

std::vector<PlayerPrefsFormationData> PlayerPrefsFormationController::FromJson(const std::string& json) {
    FormationList list;
    // Text that can't be read counts as no formations.
    return ReadRecord(json, list) ? std::move(list.target) : std::vector<PlayerPrefsFormationData>();
}

std::string PlayerPrefsFormationController::ToJson(const std::vector<PlayerPrefsFormationData>& list) {
    return WriteRecord(FormationList{list});
}

void SavedFormations::InvokeSaveBattleFormation(const Models::BattleFormation& formationData) {
    const auto& [serialCode, name] = edited_;
    // Serial code 0 means that BeginEditing hasn't named a target; then only the event goes out. A
    // target stays until the next BeginEditing, so repeated saves replace the same entry.
    if (const auto team = formationData.GetActiveFormation(); team && serialCode)
        SaveFormationData({serialCode, name, *team});
    // Raised after saving, so that listeners who load the formation get the new one.
    OnSaveBattleFormationData.Raise(formationData);
}

}  // namespace Norwend::Zoz
