/*
 * Works out what a sphere's effect would make of a character, as a before and an after value for
 * each target. The constructor does all of the comparing: it picks the grown master data, then
 * fills the changes for rarity, limit breaks, level, equipment and skills in turn. CanGrow and
 * Grown only read the result; Grown writes it into a clone and leaves the given character as it
 * is.
 */
#include "SphereGrowth.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/ZuzeRevovaEffectData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Growth.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_zuzerevova_effect_target.h"

namespace Norwend::Models {

using namespace Zoz;
using Target = Network::mission_protocol::enum_zuzerevova_effect_target;
using PassiveSkills = CharacterInventoryInfo::PassiveSkills;

void SphereGrowth::Raise(std::int32_t target, Number before, Number after) {
    Change& change = changes[static_cast<std::size_t>(target)];
    change.before = before;
    change.after = after;
    // An empty Number ranks below any level, so a skill that comes from nothing counts as a rise
    // too; CanGrow sorts those out.
    change.rises = after > before;
}
void SphereGrowth::Raise(std::int32_t target, std::uint32_t before) {
    // Without an effect the value stays as it is, and nothing rises.
    Raise(target, before, effect_ ? ZuzeRevovaTableHelper::GetGrowData(before, target, *effect_) : before);
}

SphereGrowth::SphereGrowth(const CharacterInventoryInfo& character, Ptr<const Effect> effect)
    : data(effect ? ZuzeRevovaTableHelper::GetGrowCharacterData(character.Data, *effect) : character.Data),
      effect_(effect) {
    // Targets beyond the table are skipped; a negative one becomes a huge index in the cast and is
    // skipped too.
    for (const auto& [target, value] : ZuzeRevovaTableHelper::GetEffectDict(OrEmpty(effect).code))
        if (static_cast<std::size_t>(target) < kTargets)
            changes[static_cast<std::size_t>(target)].isTargeted = true;

    Raise(Target::rarity, static_cast<std::uint32_t>(OrEmpty(character.Data).rarity),
          static_cast<std::uint32_t>(OrEmpty(data).rarity));
    // Must come before SetLevel, which works out the highest level from this entry.
    Raise(Target::level_max, character.LimitBreakCount);
    SetLevel(character);

    const auto& equipment = character.Equipments;
    // A missing piece counts as a default one, so both slots get their entries. The second slot's
    // targets must directly follow those of the main slot, as the index is added to them.
    for (std::size_t i = 0; i < 2; ++i) {
        const auto piece = i < equipment.size() ? equipment[i] : Network::mission_protocol::equip_item_struct();
        const auto next = static_cast<std::int32_t>(i);
        Raise(Target::limitbreak_main + next, piece.limitbreakcount);
        Raise(Target::auxequipment_main + next, static_cast<std::uint32_t>(piece.aux_equipment.size()));
    }

    const auto skills = character.Skill ? *character.Skill : CharacterInventoryInfo::SkillSet();
    const auto raiseSkill = [&](std::int32_t target, std::uint64_t code) {
        // A code without a skill row leaves the target's change untouched.
        if (const auto skill = SkillTableHelper::GetSkillData(code)) {
            const auto grown = effect ? ZuzeRevovaTableHelper::GetGrowSkillData(skill, target, *effect) : skill;
            Raise(target, static_cast<std::uint32_t>(skill->level), static_cast<std::uint32_t>(grown->level));
        }
    };
    raiseSkill(Target::skilllevel_normal, skills.defaultSkillCode);
    // Of the active skills, the first alone is compared.
    raiseSkill(Target::skilllevel_active, skills.activeSkillCodeList.empty() ? 0 : skills.activeSkillCodeList.front());
    SetPassiveSkills(character);
}

// Its new form may need another amount of experience for each level.
void SphereGrowth::SetLevel(const CharacterInventoryInfo& character) {
    using Levels = CharacterExpTableHelper;
    const std::uint32_t curve = OrEmpty(data).expCode;
    const std::uint32_t reached =
        OrEmpty(Levels::GetCharacterLevelParamByNowTotalExp(curve, character.Expericence)).level;
    // The effect can lift the level above what the experience reaches: 40 reached and 50 granted
    // give 50.
    const std::uint32_t level = std::max(reached, effect_ ? ZuzeRevovaTableHelper::GetGrowLevelData(*effect_) : 0);
    const std::uint64_t start = OrEmpty(Levels::GetCharacterLevelParamByLevel(curve, level)).totalExp;
    // Saved experience counts from the start of the new level, not from the character's present
    // total.
    const auto saved = Levels::GetCharacterLevelParamByNowTotalExp(curve, start + character.ExpSaving);
    const std::uint32_t wanted = character.ExpSaving && saved ? std::max(level, saved->level) : level;
    const std::uint32_t highest =
        static_cast<std::uint32_t>(std::max(OrEmpty(data).maxLevel, 0)) + changes[Target::level_max].after.value_or(0);
    Raise(Target::level, character.Level, level);
    // Overrides what Raise has just set: a level that differs merely because the new form has
    // another curve is no rise.
    changes[Target::level].rises = reached < level;
    // Levels that the saved experience adds, up to the highest: from level 50, with 53 wanted and
    // 52 the highest, 2. The subtraction is signed because level itself may be above the highest.
    extraLevels = static_cast<int>(std::min(wanted, highest)) - static_cast<int>(level);
}

// Codes without a row and repeated rows are dropped, so a slot here can differ from the place in
// the code list.
static PassiveSkills RowsOf(const auto& codes) {
    PassiveSkills skills;
    for (const std::uint32_t code : codes)
        if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code); skill && !Contains(skills, skill))
            skills.push_back(skill);
    return skills;
}

// Those that it has stay as good as they are, also in its new form.
void SphereGrowth::SetPassiveSkills(const CharacterInventoryInfo& character) {
    const PassiveSkills before =
        RowsOf(character.Skill ? character.Skill->passiveSkillCodeList : std::vector<std::uint32_t>());
    PassiveSkills after = RowsOf(OrEmpty(OrEmpty(data).skill).passiveSkillCodeList);
    // Matches by base skill: an own level 3 replaces the new form's level 1, in the new form's
    // slot.
    for (std::size_t i = 0; i < after.size(); ++i)
        for (const auto& own : before)
            if (own->basePassiveSkillCode == after[i]->basePassiveSkillCode && own->skillLevel > after[i]->skillLevel)
                after[i] = own;
    // Comes after the merge, so the effect works on the better of the two skills.
    if (effect_)
        after = ZuzeRevovaTableHelper::GetGrowPassiveSkillList(after, *effect_);
    const auto levelAt = [](const PassiveSkills& skills, std::size_t slot) {
        return slot < skills.size() ? Number(skills[slot]->skillLevel) : Number();
    };
    for (std::size_t slot = 0; slot + Target::skilllevel_passive_1 < kTargets; ++slot) {
        const Number own = levelAt(before, slot);
        // Slots are compared by place, and the higher level is recorded, so no slot falls.
        Raise(Target::skilllevel_passive_1 + static_cast<std::int32_t>(slot), own, std::max(own, levelAt(after, slot)));
    }
    // A shorter new list would lose skills, so the old one is then kept whole.
    passiveSkills_ = after.size() < before.size() ? before : after;
}

// A skill that it doesn't have yet comes with its new form alone.
bool SphereGrowth::CanGrow() const {
    // Asks for a value before, and 0 is one: a rise from 0 limit breaks counts.
    return std::any_of(changes.begin(), changes.end(),
                       [](const Change& change) { return change.before && change.rises; });
}

Shared<CharacterInventoryInfo> SphereGrowth::Grown(const CharacterInventoryInfo& character, int moreLevels) const {
    const auto after = [this](std::int32_t target) {
        return changes[static_cast<std::size_t>(target)].after.value_or(0);
    };
    auto grown = character.Clone();
    grown->Data = data;
    grown->ItemCode = OrEmpty(data).code;
    // The sum is signed and 64 bits wide, so a negative moreLevels can't wrap: level 1 with -3
    // gives 1.
    grown->Level =
        static_cast<std::uint32_t>(std::max<std::int64_t>(std::int64_t{after(Target::level)} + moreLevels, 1));
    grown->LimitBreakCount = after(Target::level_max);
    for (std::size_t i = 0; i < std::min<std::size_t>(grown->Equipments.size(), 2); ++i)
        grown->Equipments[i].limitbreakcount = after(Target::limitbreak_main + static_cast<std::int32_t>(i));
    if (grown->Skill) {
        // The old codes go first, since the list is replaced as a whole by the skills that
        // SetPassiveSkills settled on.
        grown->Skill->passiveSkillCodeList.clear();
        for (const auto& skill : passiveSkills_)
            grown->Skill->passiveSkillCodeList.push_back(skill->code);
    }
    // Comes after the last change, so that no parameters cached for the old form or level remain.
    grown->ClearParameterInfoCache();
    return grown;
}

}  // namespace Norwend::Models
