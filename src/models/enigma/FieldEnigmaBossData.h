#pragma once
#include "masterdata/Rows.h"
#include "protocol/enigma_boss_information_struct.h"

namespace Norwend::Zoz {
class MobFieldData;
}

namespace Norwend::Models {

// A boss of the Enigma that stands in the field: one place, where several enemies may wait.
class FieldEnigmaBossData {
public:
    using Record = Network::mission_protocol::enigma_boss_information_struct;
    using Records = std::vector<Record>;

    Ref<Zoz::MobFieldData> MobFieldData;
    Zoz::Rows<NorwendData::EnigmaBossData> EnigmaBossDataList;  // the enemies that are bosses by the tables
    Records enigmaBossInfoList;                                 // their state

    bool IsCore() const;
    std::string MediumBossSpriteName() const;
    std::uint32_t CurrentHp() const;
    std::uint32_t MaxHp() const;
    float CurrentHpRate() const;  // 0 to 1

    // Passive effects that its defeat brings to a side or takes from it; 0 for none.
    std::uint32_t AllyPassiveCodeOnDefeat() const;
    std::uint32_t EnemyPassiveCodeOnDefeat() const;
    std::uint32_t AllyRemovePassiveCodeOnDefeat() const;
    std::uint32_t EnemyRemovePassiveCodeOnDefeat() const;
};

}  // namespace Norwend::Models
