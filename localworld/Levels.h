#pragma once
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/characterinformation_struct.h"

namespace LocalWorld {

// That his limit breaks allow.
inline std::uint32_t HighestLevel(const Norwend::Network::mission_protocol::characterinformation_struct& character,
                                  const NorwendData::CharacterData& data) {
    const auto step =
        WorldTables().LimitBreakTable.Find(data.limitBreakTableCode).Find(character.level.limitbreakcount);
    return step ? step->maxLevel : 1;
}

// Whoever nobody plays has evolved as soon as he could.
inline void GrowTo(Norwend::Network::mission_protocol::characterinformation_struct& character, std::uint32_t level) {
    character.level.level = level;
    const auto mayEvolve = [=](const NorwendData::CharacterData& data) {
        return data.evolution && data.evolution->characterCode &&
               static_cast<std::int64_t>(level) > data.evolution->releaseLevel;
    };
    const auto& rows = WorldTables().CharacterTable;
    for (auto data = rows.Find(character.code); data && mayEvolve(*data); data = rows.Find(character.code))
        character.code = data->evolution->characterCode;
}

// What clients work out as the power of a hero of this level who carries usual things. By these levels he has evolved.
inline std::uint32_t PowerAt(std::uint32_t level) {
    constexpr std::uint32_t kAtFirst = 2000, kForEachLevel = 80, kFirst = 20, kSecond = 40;
    const std::uint32_t quarters = 4 + (level > kFirst) + (level > kSecond);
    return (kAtFirst + kForEachLevel * level) * quarters / 4;
}

// Of whoever knows so much, but no further than his highest level.
inline void SetExperience(Norwend::Network::mission_protocol::characterinformation_struct& character,
                          const NorwendData::CharacterData& data, std::uint64_t experience) {
    const std::uint32_t highest = HighestLevel(character, data);
    for (const auto& entry : WorldTables().CharacterExpTable.Find(data.expCode)) {
        const auto& level = *entry.value;
        if (level.level > highest || level.totalExp > experience)
            continue;
        character.level.level = level.level;
        if (level.level == highest)
            experience = level.totalExp;
    }
    character.level.expericence = experience;
}

}  // namespace LocalWorld
