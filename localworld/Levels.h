#pragma once
#include "localworld/WorldTables.h"
#include "masterdata/Records.h"
#include "protocol/characterinformation_struct.h"

namespace LocalWorld {

// Of whoever knows so much, but no further than the highest level that his limit breaks allow.
inline void SetExperience(Norwend::Network::mission_protocol::characterinformation_struct& character,
                          const NorwendData::CharacterData& data, std::uint64_t experience) {
    const auto step =
        WorldTables().LimitBreakTable.Find(data.limitBreakTableCode).Find(character.level.limitbreakcount);
    const std::uint32_t highest = step ? step->maxLevel : 1;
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
