/*
 * Swaps a skill code of a female character for the male one's by way of the gender table, and
 * reads the token out of an item's code.
 */
#include "DataUtility.h"

#include "masterdata/CharacterGenderData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/Views.h"

namespace Norwend::Zoz {

std::uint64_t DataUtility::ConvertToMaleSkillCode(std::uint64_t characterCode, std::uint64_t skillCode) {
    constexpr std::uint32_t kMale = 1, kFemale = 2;
    const auto genders = DatabaseAsset::GetInstance().Database->CharacterGenderTable.Find(characterCode);
    const auto male = genders.Find(kMale), female = genders.Find(kFemale);
    if (!male || !female || !male->skill || !female->skill)
        return skillCode;
    // The last digit is set to 1 before comparing: 1234 is looked up as 1231.
    const std::uint64_t base = SkillCodeToBaseSkillCode(skillCode);
    if (female->skill->defaultSkillCode == base)
        return male->skill->defaultSkillCode;
    // A skill that both have stays as it is; one that only the female has becomes the male's
    // first, or stays if his list is empty.
    const bool isOfBoth = male->skill->activeSkillCodeList.Contains(base);
    if (!isOfBoth && female->skill->activeSkillCodeList.Contains(base))
        return male->skill->activeSkillCodeList.Get(0, skillCode);
    return skillCode;
}

std::int32_t INorwendItemDataExtention::GetToken(const NorwendData::INorwendItemData& item) {
    return DataUtility::ToCodeToken(item.Code);
}

}  // namespace Norwend::Zoz
