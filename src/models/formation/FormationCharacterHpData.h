#pragma once
#include <cstdint>

namespace Norwend::Zoz {

// What a character has left where wounds last from battle to battle.
class FormationCharacterHpData {
public:
    static constexpr float DEFAULT_HP_VALUE = 1;

    FormationCharacterHpData() = default;
    // Of the records of towers, dungeons and wars.
    template <class Record>
    requires requires(const Record& record) { record.hprate; }
    explicit FormationCharacterHpData(const Record& record) : Serial(record.serial), HpRate(record.hprate) {}

    std::uint32_t Serial = 0;
    float HpRate = 0;  // percent

    // For gauges, in tenths; the living never show an empty one.
    float HunderedFloorHPRate() const;
    bool IsDead() const { return HpRate <= 0; }
};

class EnigmaFormationCharacterHpData : public FormationCharacterHpData {
public:
    EnigmaFormationCharacterHpData() = default;
    template <class Record>
    requires requires(const Record& record) { record.limit_used_count; }
    explicit EnigmaFormationCharacterHpData(const Record& record)
        : JoinedEnigmaCode(record.joined_enigma_code),
          LimitUsedCount(record.limit_used_count),
          usedCount(record.used_count) {
        Serial = record.serial;
        HpRate = record.hp_rate * 100;
    }

    std::uint32_t JoinedEnigmaCode = 0, LimitUsedCount = 0, usedCount = 0;
    std::uint32_t RemainingUseCount() const { return LimitUsedCount > usedCount ? LimitUsedCount - usedCount : 0; }
};

}  // namespace Norwend::Zoz
