/*
 * Finds the skills that worn equipment lends and translates codes between what is shown and what
 * the character owns. Of collects the loans item by item, and OwnSkill finds the skill that each
 * one replaces by its place. The two Convert functions go through the same loans in opposite
 * directions; they compare codes without the level digit and keep the level of the code they are
 * given.
 */
#include "LentSkill.h"

#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "models/character/CharacterInventoryInfo.h"

using Norwend::Zoz::ItemTableHelper;
using Norwend::Zoz::OrEmpty;

bool LentSkill::StandsFor(const SkillContainer& skill) const {
    return skill.activeSkill == IsActive() && SkillCode::IsAdvanceSkill(code, skill.code);
}

std::vector<LentSkill> LentSkill::Of(const Character& character) {
    std::vector<LentSkill> lent;
    for (const std::uint64_t code : character.EquipmentIds) {
        const auto item = ItemTableHelper::GetEquipment(code);
        // A code without an equipment row lends nothing.
        if (!item)
            continue;
        if (item->equipNormalSkillId)
            lent.push_back({item, item->equipNormalSkillId, Place::Normal});
        if (item->equipActiveSkillId)
            lent.push_back({item, item->equipActiveSkillId, Place::Active});
        const auto conversion = ItemTableHelper::GetConversionEquipmentData(item->conversionEquipmentId);
        const auto& passive = OrEmpty(conversion).equipPassiveSkillIds;
        // Empty slots are skipped but still counted, because OwnSkill reads the same position in
        // the character's passive list: 0, 501 gives one loan with index 1.
        for (std::size_t i = 0; i < passive.size(); ++i)
            if (passive[i])
                lent.push_back({item, passive[i], Place::Passive, i});
    }
    return lent;
}

std::uint64_t LentSkill::OwnSkill(const Character& character) const {
    if (!character.Skill)
        return 0;
    const auto& own = *character.Skill;
    switch (place) {
        case Place::Normal:
            return own.defaultSkillCode;
        case Place::Active:
            // A loaned active skill replaces the first one that is set; zeros before it are passed
            // over.
            for (const std::uint64_t first : own.activeSkillCodeList)
                if (first)
                    return first;
            return 0;
        default:
            // The item may have more passive slots than the character has skills; those beyond
            // stand for nothing.
            return index < own.passiveSkillCodeList.size() ? own.passiveSkillCodeList[index] : 0;
    }
}

std::uint64_t LentSkill::ConvertEquipSkillToRealSkill(const Character& character, std::uint64_t skillCode,
                                                      bool isActive) {
    std::uint64_t real = skillCode;
    // With an own skill 1203 and a lent 4501, a shown 4503 becomes 1203: base 1200 and level 3. A
    // loan that replaces nothing leaves the code as it is. Each loan is compared with skillCode
    // and not with real, so results don't chain, and the last match wins.
    for (const auto& lent : Of(character))
        if (const auto own = lent.OwnSkill(character);
            own && lent.IsActive() == isActive && SkillCode::IsAdvanceSkill(lent.code, skillCode))
            real = SkillCode::overrideSkillCode(skillCode, own);
    return real;
}

std::uint64_t LentSkill::ConvertRealSkillToEquipSkill(const Character& character, std::uint64_t baseSkillCode,
                                                      bool isActive) {
    std::uint64_t shown = baseSkillCode;
    // The way back: the own 1203 becomes 4503, base 4500 of the loan and level 3 of the code
    // given. Here too the last matching item wins.
    for (const auto& lent : Of(character))
        if (lent.IsActive() == isActive && SkillCode::IsAdvanceSkill(lent.OwnSkill(character), baseSkillCode))
            shown = SkillCode::overrideSkillCode(baseSkillCode, lent.code);
    return shown;
}
