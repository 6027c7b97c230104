/*
 * Fills the parts that skill windows have in common and turns a skill's table rows into a list of
 * parameter rows. An active skill goes through SetUpSkill, which draws its texts and icon, works
 * out its category and scrolls back; a passive one goes through UpdatePassiveSkillInfoDisplay. The
 * parameter lists are built separately, by ParametersOf for active skills and by the second
 * CreateSkillParameterList for passive ones. Both paths touch counterSkillConditionCell: the
 * active one hides it, and the passive one shows it only for a counter attack that has conditions.
 */
#include "UISkillDetailWindowBase.h"

#include <algorithm>

#include "SkillCategoryIcon.h"
#include "UISkillIconCell.h"
#include "UISkillParameterCell.h"
#include "UISkillSummonsDetailWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GENDER.h"
#include "masterdata/GimmickData.h"
#include "masterdata/ItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Category = SkillCategoryIcon::SkillCategory;
using Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UISkillDetailWindowBase);

// The bare pointer gives no ownership, so it must not be kept longer than the inventory keeps the
// character.
UISkillDetailWindowBase::Character* UISkillDetailWindowBase::OwnedCharacter(std::uint32_t serial) {
    return Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic.Get(serial).get();
}

// ---- A skill

void UISkillDetailWindowBase::SetUpSkill(Skill selectedSkillData, const Character* owner,
                                         CharacterSkill characterSkill) {
    // Only the list of a passive skill shows this cell, so an active skill shown afterwards has to
    // hide it.
    UIUtility::SetActive(counterSkillConditionCell, false);
    UpdateSkillInfoDisplay(*selectedSkillData);
    ShowCategory(*selectedSkillData, owner, characterSkill);
    ResetViewPostion();
}
void UISkillDetailWindowBase::SetUpSummonCharacterSkill(Skill selectedSkillData, CharacterSkill characterSkill) {
    SetUpSkill(selectedSkillData, nullptr, characterSkill);
    // With neither an owner nor a characterSkill, SetUpSkill has judged the skill as one of an
    // equipment, which gives Passive if no item lends it. This replaces that answer, so it must
    // come after the call.
    if (!characterSkill && skillCategoryIcon)
        skillCategoryIcon->SetUp(Category::Normal);
}

void UISkillDetailWindowBase::UpdateSkillInfoDisplay(const NorwendData::SkillData& skill) {
    skillNameLabel->text = skill.name.Str();
    // The activeSkill flag chooses the table in which the cell looks up the icon. Without it the
    // code would be cut to 32 bits and sought among the passive skills.
    skillIconCell->SetUp({.code = skill.code, .activeSkill = true});
    UIUtility::SetLabelText(skillDescriptionLabel, skill.description);
}

void UISkillDetailWindowBase::UpdatePassiveSkillInfoDisplay(const NorwendData::PassiveSkillData& skill,
                                                            bool isAncient) {
    skillNameLabel->text = skill.name.Str();
    // The third argument hides the level, so an ancient skill is shown without one.
    skillIconCell->SetUp({.code = skill.code, .passiveSkill = true}, false, isAncient);
    UIUtility::SetLabelText(skillDescriptionLabel, DescriptionOf(skill));
    if (skillCategoryIcon)
        skillCategoryIcon->SetUp(isAncient ? Category::Ancient : Category::Passive);
}

const std::string& UISkillDetailWindowBase::DescriptionOf(const NorwendData::PassiveSkillData& skill) {
    // The marked text is kept under its source text, so skills with the same description share one
    // entry. The returned reference stays good when more are added, as a std::map does not move
    // its entries.
    auto& marked = markedDescriptions_[skill.description.Str()];
    if (marked.empty())
        marked = description_.AnalysisDescription(skill.description.Str());
    return marked;
}

// ---- Its kind

// Whether one of the passive skills, at any level, strikes back with this skill.
template <class Codes>
static bool IsCounterAttack(std::uint64_t skillCode, const Codes& passiveSkillCodes) {
    return std::any_of(passiveSkillCodes.begin(), passiveSkillCodes.end(), [skillCode](std::uint32_t code) {
        // A code without a table row is passed over, so an empty place in the list does no harm.
        const auto passive = PassiveSkillTableHelper::GetPassiveSkillData(code);
        if (!passive || !PassiveSkillTableHelper::IsCounterSkill(passive->effectType))
            return false;
        // The list names one level of the passive skill, but each level may strike back with
        // another code, so all levels with the same base are compared.
        const auto& levels = PassiveSkillTableHelper::GetSameBaseCodePassiveSkillList(passive->basePassiveSkillCode);
        return std::any_of(levels.begin(), levels.end(), [skillCode](const auto& level) {
            return PassiveSkillTableHelper::CodeInValue(*level) == skillCode;
        });
    });
}

// A template, because the skills of an inventory character and those of the master data are
// different types with the same field names.
template <class Skills>
static Category CategoryOf(std::uint64_t code, const Skills& skills, const UISkillDetailWindowBase::Character* owner) {
    std::uint64_t normal = skills.defaultSkillCode;
    constexpr std::uint64_t kFemale = static_cast<std::uint64_t>(NorwendData::GENDER::FEMALE);
    // For a female avatar both codes are turned into male ones. Converting only one would make the
    // comparison below fail for a normal attack. The converted code is also the one that
    // IsCounterAttack looks for.
    if (owner && owner->Data && !owner->Avatars.empty() && owner->Avatars.front() == kFemale) {
        code = DataUtility::ConvertToMaleSkillCode(owner->Data->code, code);
        normal = DataUtility::ConvertToMaleSkillCode(owner->Data->code, normal);
    }
    // Base codes are compared, so the level plays no part. The skill's code is first led back from
    // its high-rank form, so that such a form of the normal attack still counts as Normal.
    if (DataUtility::SkillCodeToBaseSkillCode(DataUtility::HighRankSkillCodeToSkillCode(code)) ==
        DataUtility::SkillCodeToBaseSkillCode(normal))
        return Category::Normal;
    return IsCounterAttack(code, skills.passiveSkillCodeList) ? Category::Passive : Category::Active;
}

static Category CategoryOfEquipmentSkill(std::uint64_t code) {
    using NorwendData::ItemData;
    // Normal is tried first and wins if items lend the code in both ways. A code that no item
    // lends as a normal or active skill counts as Passive.
    if (FirstRow(Tables().ItemTable, &ItemData::equipNormalSkillId, code))
        return Category::Normal;
    return FirstRow(Tables().ItemTable, &ItemData::equipActiveSkillId, code) ? Category::Active : Category::Passive;
}

void UISkillDetailWindowBase::ShowCategory(const NorwendData::SkillData& skill, const Character* owner,
                                           CharacterSkill characterSkill) {
    // The owner's own skills come first, then characterSkill, then the item table. An owner
    // without a skill set falls through to the next case but is still passed on for the gender
    // test.
    if (skillCategoryIcon)
        skillCategoryIcon->SetUp(owner && owner->Skill ? CategoryOf(skill.code, *owner->Skill, owner)
                                 : characterSkill      ? CategoryOf(skill.code, *characterSkill, owner)
                                                       : CategoryOfEquipmentSkill(skill.code));
}

// ---- What it does, line by line

template <class T, class... A>
static std::shared_ptr<const SkillParameterBase> Row(const A&... arguments) {
    return std::make_shared<const T>(arguments...);
}

// Who comes depends on the rarity of who calls. A touch tells more of them.
static std::shared_ptr<const SkillParameterBase> SummonsRow(const SkillParameterSummonsDetail::Summons& summons,
                                                            const UISkillDetailWindowBase::SkillOwner& owner,
                                                            WindowBase& window, const Callback<>& onSummons) {
    SkillParameterSummonsDetail::Summoned summoned;
    // Rarity counts from 1 and the list from 0, so rarity 3 reads entry 2. At rarity 0 the
    // subtraction would wrap round to a huge index, hence the test. Only the first summons row
    // decides who is named.
    if (!summons.empty() && owner.rarity > 0)
        summoned.code = summons.front()->characterCodes.Get(static_cast<std::size_t>(owner.rarity) - 1);
    Callback<std::uint64_t> onTap;
    // If nobody was found, the name and onTap stay empty and there is nothing to open.
    if (summoned.code) {
        // Gimmicks and characters have separate tables, and the token in the code tells which one
        // to ask.
        summoned.name = DataUtility::ToCodeToken(summoned.code) == enum_item_code_token::gimmick
                            ? OrEmpty(GimmickTableHelper::GetGimmickData(summoned.code)).name.Str()
                            : OrEmpty(CharacterTableHelper::GetCharacterData(summoned.code)).name.Str();
        // The lambda holds copies of the summons, the owner and the callback, since the tap comes
        // long after this function has returned.
        onTap = {&window, [summons, owner, onSummons](std::uint64_t) {
                     WindowManager::CreateAndOpen<UISkillSummonsDetailWindow>([summons, owner](auto& details) {
                         details.SetCharacter(summons, owner.equipment, owner.rarity, owner.level);
                     });
                     // Comes after the request for the new window, because
                     // CreateSkillParameterList passes a callback that closes the window that was
                     // tapped.
                     onSummons();
                 }};
    }
    return Row<SkillParameterSummonsDetail>(summons, summoned, owner.rarity, owner.level, onTap);
}

SkillParameterList UISkillDetailWindowBase::ParametersOf(const NorwendData::SkillData& skill, const SkillOwner& owner,
                                                         WindowBase& window, const Callback<>& onSummons) {
    const Skill data = &skill;
    const auto actions = SkillActionTableHelper::GetAllSkillActionData(data);
    const auto conditions = ConditionTableHelper::GetAllConditionData(actions);
    SkillParameterSummonsDetail::Summons monsters, gimmicks;
    for (const auto& summons : SkillActionSummonsTableHelper::GetPlayerSummonsDataList(actions)) {
        // The first character code decides for the whole row whether it counts as a gimmick or a
        // monster.
        const bool isGimmick =
            DataUtility::ToCodeToken(summons->characterCodes.Get(0)) == enum_item_code_token::gimmick;
        (isGimmick ? gimmicks : monsters).push_back(summons);
    }

    SkillParameterList list{Row<SkillParameterRangeType>(data), Row<SkillParameterTargetRange>(data),
                            Row<SkillParameterDamageType>(actions)};
    // The monsters' row also stands in when nothing is summoned and is left out only if there are
    // gimmicks alone. The list therefore has 8 rows, or 9 when the skill calls both.
    if (!monsters.empty() || gimmicks.empty())
        list.push_back(SummonsRow(monsters, owner, window, onSummons));
    if (!gimmicks.empty())
        list.push_back(SummonsRow(gimmicks, owner, window, onSummons));
    list.push_back(Row<SkillParameterConditionType>(conditions, ConditionTableHelper::GetConditionEffects(conditions)));
    list.push_back(Row<SkillParameterHitType>(data, actions));
    list.push_back(Row<SkillParameterDamageParam>(data, actions));
    list.push_back(Row<SkillParameterCoolTime>(data));
    return list;
}

SkillParameterList UISkillDetailWindowBase::CreateSkillParameterList(const NorwendData::SkillData& skill,
                                                                     const Character* info, std::uint32_t level) {
    // Without a character the default rarity of 1 and no equipment remain, so a summons row names
    // the first entry.
    SkillOwner owner{.level = level};
    if (info) {
        owner.rarity = OrEmpty(info->Data).rarity;
        owner.equipment = info->EquipmentInventoryInfos();
    }
    return ParametersOf(skill, owner, *this, {this, [this] { Close(); }});
}

// A passive skill tells only of the conditions that it puts on somebody; those of a counter attack have a place of
// their own.
SkillParameterList UISkillDetailWindowBase::CreateSkillParameterList(const NorwendData::PassiveSkillData& skill) {
    SkillParameterBase::Conditions conditions;
    // One passive skill can have several rows, each with an effect of its own, and their
    // conditions are gathered into one list.
    for (const auto& row : PassiveSkillTableHelper::GetPassiveSkillAllData(skill.code)) {
        const std::uint64_t code = PassiveSkillTableHelper::CodeInValue(row);
        // In a counter row the value is the code of the attack, so the conditions are found
        // through that skill's actions, as in ParametersOf. A code that leads to no skill adds
        // nothing.
        if (PassiveSkillTableHelper::IsCounterSkill(row.effectType)) {
            if (const auto attack = SkillTableHelper::GetSkillData(code))
                conditions =
                    ConditionTableHelper::GetAllConditionData(SkillActionTableHelper::GetAllSkillActionData(attack));
            continue;
        }
        // For this one effect type the value says which condition is meant; for the others the
        // effect type itself is the key. Effects that put no condition on anybody add nothing.
        const bool isNamed = row.effectType == AbnormalConditionTableHelper::StartTimeConditionType;
        const auto& added =
            ConditionTableHelper::FindAllConditions(isNamed ? static_cast<std::uint32_t>(code) : row.effectType);
        conditions.insert(conditions.end(), added.begin(), added.end());
    }
    // Set both ways each time, so that the cell of a skill shown earlier does not stay behind. A
    // counter attack without conditions hides it too.
    const bool isCounter = PassiveSkillTableHelper::IsCounterSkill(skill.effectType) && !conditions.empty();
    UIUtility::SetActive(counterSkillConditionCell, isCounter);
    if (conditions.empty())
        return {};
    const auto row =
        Row<SkillParameterConditionType>(conditions, ConditionTableHelper::GetConditionEffects(conditions));
    // An ordinary passive skill returns its single row. A counter attack puts the row into the
    // cell and returns an empty list, so that its conditions are not shown twice.
    if (!isCounter)
        return {row};
    if (counterSkillConditionCell)
        counterSkillConditionCell->SetUp(*row);
    return {};
}

void UISkillDetailWindowBase::ResetViewPostion() {
    if (scrollView)
        scrollView->ResetPosition();
}
