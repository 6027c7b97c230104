#pragma once
#include <optional>

#include "models/character/CharacterInventoryInfo.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// A place of a colosseum team. Editors that show placeholders instead of gaps (`isIgnoreEmpty`) put an empty character
// where nobody is.
class ColosseumFormationSlot {
public:
    using Character = Shared<CharacterInventoryInfo>;

    explicit ColosseumFormationSlot(const Network::mission_protocol::colosseum_team_slot_struct& record);
    ColosseumFormationSlot(std::uint32_t slot, const Network::mission_protocol::field_player_information_struct& player,
                           const Network::mission_protocol::colosseum_team_slot_struct& record);
    ColosseumFormationSlot(std::uint32_t slot,
                           const Network::mission_protocol::colosseum_characterinformation_struct& character);
    ColosseumFormationSlot(std::uint32_t slot, Character character);

    std::uint32_t TeamId = 0;
    std::uint32_t Slot = 0;    // from 1
    std::uint32_t Serial = 0;  // 0: nobody
    Character InventoryInfo;   // null for nobody, and for who is no longer owned

    bool IsEmpty() const { return !Serial; }
    void UpdateSerial(std::uint32_t serial, bool isIgnoreEmpty);
    void UpdateInventory(Character character);
    std::uint32_t ToEmpty(bool isIgnoreEmpty);  // gives who was there

    // The level that somebody has with so much experience.
    static std::uint32_t GetLevel(std::uint64_t code, std::uint64_t totalExperience, std::uint64_t gender);
};

class ColosseumFormationTeam {
public:
    using Character = ColosseumFormationSlot::Character;
    using Record = Network::mission_protocol::colosseum_team_struct;
    using BattleCharacters = std::vector<Network::mission_protocol::colosseum_characterinformation_struct>;

    ColosseumFormationTeam() = default;
    explicit ColosseumFormationTeam(const Record& record);
    ColosseumFormationTeam(const Network::mission_protocol::field_player_information_struct& player,
                           const Record& record);                         // another player's
    explicit ColosseumFormationTeam(const BattleCharacters& characters);  // of a battle that was fought

    std::uint32_t TeamId = 0;  // from 1
    std::string TeamName;
    std::vector<ColosseumFormationSlot> FormationSlots;  // by number

    // Places are counted from 0 in the calls.
    Ptr<ColosseumFormationSlot> operator[](int index);  // null when there is none of that number
    bool UpdateSerial(int index, std::uint32_t serial);
    void UpdateCharacter(int index, const Character& character);
    bool Delete(int index, bool isIgnoreEmpty);
    void DeleteAll(bool isIgnoreEmpty);
    bool Change(int from, int to, bool isIgnoreEmpty);  // false when there is nobody to move

    bool HasCharacter(int index) { return !(*this)[index]->IsEmpty(); }
    bool HasSerial(std::uint32_t serial) const { return GetIndexBySerial(serial) >= 0; }
    bool IsCharacterInParty(std::uint32_t serial) const;
    int GetIndexBySerial(std::uint32_t serial) const;  // in the list; -1 when nobody has it
    int GetIndexBySerialAndCode(std::uint32_t serial, std::uint64_t code) const;
    int GetCountCharacterExist() const;  // without those who have left the player
    bool IsAllEmpty() const { return GetCountCharacterExist() == 0; }
    bool IsFull() const { return GetCountCharacterExist() == static_cast<int>(FormationSlots.size()); }
    bool IsFilled() const;  // placeholders count
    Record GetColosseumTeamStruct() const;

private:
    void SortSlots();
};

// The teams that the player takes into the colosseum, one of them active.
class ColosseumFormation {
public:
    using Records = std::vector<ColosseumFormationTeam::Record>;
    static constexpr std::uint32_t kTeamForOneFight = 6;  // against opponents that nobody plays; no menu shows it

    ColosseumFormation(std::uint32_t maxMember, std::uint32_t activeTeamId, const Records& teams);
    ColosseumFormation(std::uint32_t maxMember, std::uint32_t activeTeamId,
                       const Network::mission_protocol::field_player_information_struct& player, const Records& teams);

    std::uint32_t ActiveTeamId = 0;  // from 1
    std::uint32_t MaxMember = 0;
    std::vector<ColosseumFormationTeam> FormationTeams;

    Ptr<ColosseumFormationTeam> operator[](int index);  // by id, counted from 0; null when there is none
    Ptr<ColosseumFormationTeam> GetActiveTeam() { return (*this)[static_cast<int>(ActiveTeamId) - 1]; }
    void UpdateActiveTeamId(std::uint32_t id) { ActiveTeamId = id; }
    bool UpdateSlotInfo(int teamIndex, int slotIndex, std::uint32_t serial);
    bool IsCharacterInParty(std::uint32_t serial) const;
    void CopyAndAddTeam(std::uint32_t id, ColosseumFormationTeam team);
};

}  // namespace Norwend::Models
