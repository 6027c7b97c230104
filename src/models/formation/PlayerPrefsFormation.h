#pragma once
#include "engine/Event.h"
#include "models/formation/BattleFormation.h"

// Party formations that a player keeps on the device instead of on the server: one list for each mode, such as the
// tower or the raids, and for each account.

namespace Norwend::Zoz {

struct PlayerPrefsFormationSlot {
    PlayerPrefsFormationSlot() = default;
    explicit PlayerPrefsFormationSlot(const Models::BattleFormationSlot& slot)
        : FormationId(slot.FormationId), Slot(slot.Slot), Serial(slot.Serial), Position(slot.Position) {}

    std::uint32_t FormationId = 0, Slot = 0;
    std::uint32_t Serial = 0;                                      // of the owned character
    Network::mission_protocol::vector3_direction_struct Position;  // isn't stored

    bool IsEmpty() const { return !Serial; }
    Shared<Models::CharacterInventoryInfo> InventoryInfo() const;  // null when it is no longer owned
};

struct PlayerPrefsFormationData {
    PlayerPrefsFormationData() = default;
    PlayerPrefsFormationData(std::uint32_t serialCode, std::string name, const Models::BattleFormationTeam& team);

    std::uint32_t SerialCode = 0;  // what it is for, within the mode
    std::string Name;
    std::vector<PlayerPrefsFormationSlot> Slots;
    std::uint32_t CardDeckId = 0, MainCardSerial = 0;
    std::vector<std::uint32_t> SubCardSerialList;
    std::uint32_t FormationId = 0;
    std::uint64_t FormationCode = 0;
    std::uint32_t LeaderSerial = 0;

    void TrimFormation();  // empties the slots of characters that have gone
    void AdjustCards();
    bool IsEmpty() const;
    bool IsValid() const;  // its leader is still there
};

class PlayerPrefsFormationController {
public:
    static constexpr std::uint32_t MAX_TEAM_NUMBER = 6;

    explicit PlayerPrefsFormationController(std::string prefsKey);

    const std::vector<PlayerPrefsFormationData>& FormationDataList() const { return list_; }  // the latest first
    void Load();
    std::optional<PlayerPrefsFormationData> GetFormationData(std::uint32_t serialCode);
    void Save(const PlayerPrefsFormationData& formationData);
    void DeleteAllFormationData();

    static Models::BattleFormation PlayerPrefsFormationToBattleFormation(const PlayerPrefsFormationData& data);
    static Network::mission_protocol::battleformation_struct PlayerPrefsFormationToStruct(
        const PlayerPrefsFormationData& data);

    static std::vector<PlayerPrefsFormationData> FromJson(const std::string& json);
    static std::string ToJson(const std::vector<PlayerPrefsFormationData>& list);

private:
    const std::string prefsKey_;
    std::vector<PlayerPrefsFormationData> list_;
};

// A mode that has such formations. The windows that edit them go through it.
class SavedFormations {
public:
    Event<const Models::BattleFormation&> OnSaveBattleFormationData;

    explicit SavedFormations(const char* prefsKey) : prefsController_(prefsKey) {}
    std::optional<PlayerPrefsFormationData> GetFormationData(std::uint32_t serialCode) {
        return prefsController_.GetFormationData(serialCode);
    }
    void SaveFormationData(const PlayerPrefsFormationData& formationData) { prefsController_.Save(formationData); }
    static Models::BattleFormation PlayerPrefsFormationToBattleFormation(const PlayerPrefsFormationData& data) {
        return PlayerPrefsFormationController::PlayerPrefsFormationToBattleFormation(data);
    }
    static Network::mission_protocol::battleformation_struct PlayerPrefsFormationToStruct(
        const PlayerPrefsFormationData& data) {
        return PlayerPrefsFormationController::PlayerPrefsFormationToStruct(data);
    }
    // Teams that are edited from now on are kept for this one. Its window may be gone meanwhile.
    void BeginEditing(std::uint32_t serialCode, const std::string& name) { edited_ = {serialCode, name}; }
    void InvokeSaveBattleFormation(const Models::BattleFormation& formationData);

private:
    std::pair<std::uint32_t, std::string> edited_;
    PlayerPrefsFormationController prefsController_;
};

}  // namespace Norwend::Zoz
