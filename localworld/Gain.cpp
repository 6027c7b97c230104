#include "Gain.h"

#include "engine/Contains.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/PassiveSkillData.h"
#include "protocol/enum_effecttype.h"

namespace LocalWorld {

static float* ValueOf(Gain& gain, std::uint32_t effect) {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    switch (effect) {
        case Effect::rate_hp:
            return &gain.health;
        case Effect::rate_physics_attack:
        case Effect::rate_magic_attack:
            return &gain.attack;
        case Effect::rate_physics_defence:
        case Effect::rate_magic_defence:
            return &gain.defence;
        case Effect::rate_move_speed:
            return &gain.pace;
        case Effect::rate_intellect:
            return &gain.wits;
    }
    return nullptr;
}
static void Note(Gain& gain, std::uint32_t effect, double percent) {
    if (float* value = ValueOf(gain, effect))
        *value = 1 + static_cast<float>(percent) / 100;
}

Gain Gain::Of(std::uint32_t effect, double percent) {
    Gain gain;
    Note(gain, effect, percent);
    return gain;
}
static bool IsFor(const NorwendData::PassiveSkillData& skill, std::uint64_t character) {
    constexpr std::uint32_t kPeople = 2;
    const auto who = WorldTables().CharacterTable.Find(character);
    return skill.targetFilterType != kPeople ||
           (who && Contains(skill.targetFilterParam, static_cast<std::uint64_t>(who->species)));
}
Gain Gain::OfSkill(std::uint32_t code, std::uint64_t character) {
    Gain gain;
    for (const auto& row : WorldTables().PassiveSkillTable.Find(code))  // one for each kind of blows
        if (IsFor(row, character))
            Note(gain, row.effectType, row.effectValue);
    return gain;
}

}  // namespace LocalWorld
