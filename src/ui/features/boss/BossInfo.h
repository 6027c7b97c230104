#pragma once
#include <optional>
#include <string>

#include "masterdata/Rows.h"

// What the tables tell of a boss and of the battle against it, whatever kind it is of.
struct BossInfo {
    std::string name, description;
    Ptr<const NorwendData::CharacterData> character;  // null where nobody knows it
    Ptr<const NorwendData::BattleTableData> battle;   // likewise

    static std::optional<BossInfo> Find(NorwendData::BossType type, std::uint32_t code,
                                        NorwendData::BossDifficulty difficulty);
};
