#pragma once
#include "models/CharacterInventoryInfo.h"
#include "protocol/battleformation_struct.h"
#include "protocol/vector3_direction_struct.h"

namespace Norwend::Models {

// A place of a team, empty or with an owned character.
class BattleFormationSlot {
public:
    BattleFormationSlot() = default;
    BattleFormationSlot(std::uint32_t formationId, std::uint32_t slot, std::uint32_t serial)
        : FormationId(formationId), Slot(slot), Serial(serial) {}

    std::uint32_t FormationId = 0;
    std::uint32_t Slot = 0;  // 1 to 6
    std::uint32_t Serial = 0;
    Network::mission_protocol::vector3_direction_struct Position;

    bool IsEmpty() const { return !Serial; }
    Shared<CharacterInventoryInfo> InventoryInfo() const;  // null when it is no longer owned
    Ptr<const NorwendData::CharacterData> CharacterData() const;
};

class BattleFormationTeam {
public:
    BattleFormationTeam() = default;
    explicit BattleFormationTeam(const Network::mission_protocol::battleformation_struct& record);

    std::uint32_t FormationId = 0;
    std::uint64_t FormationCode = 0;
    std::uint32_t LeaderSerial = 0;
    std::vector<BattleFormationSlot> FormationSlots;
    std::uint32_t CardDeckID = 0, MainCardSerial = 0;
    std::vector<std::uint32_t> SubCardSerialList;

    std::uint32_t FilledSlotCount() const;
};

// The player's teams, one of them active.
class BattleFormation {
public:
    std::uint32_t ActiveFormationId = 1;
    std::vector<BattleFormationTeam> FormationTeams;
};

}  // namespace Norwend::Models
