/*
 * Fills a panel with the strength of what a skill summons, either alone or beside the values of
 * the next level. Both SetCharacter overloads gather the data in a Summoned, which evens out the
 * difference between gimmicks and characters, then let Show fill the fixed widgets, and at last
 * create one table cell for each value. Show has to run before the cells are made, because it
 * deletes those of the call before. The level and the character's skills stay in members, since
 * the skill cells ask for a detail window only later.
 */
#include "SummonCharacterStats.h"

#include <algorithm>

#include "UISkillDetailWindow.h"
#include "UISkillInfoCell.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterGlowData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GimmickData.h"
#include "masterdata/ItemData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/character/CharacterStats.h"
#include "protocol/enum_item_code_token.h"
#include "sound/SoundManager.h"
#include "ui/features/character/UIAbilityBasicInfo.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Item = CharacterStats::AbilityItems;
using NorwendData::ArmorParam;

COMPONENT(SummonCharacterStats);

// ---- Who it is: a character or a thing

struct SummonCharacterStats::Summoned {
    std::string name;
    SummonsParameterInfo info;
    // Stays empty for a gimmick, and Show then hides the role icon.
    std::optional<std::uint32_t> roll;
    std::uint32_t heightType = 0;
    std::int32_t attribute = 0;
    std::array<std::uint32_t, 4> resistances{};
    // Sum of the two default equipment slots of a character; a gimmick leaves it at its default.
    ArmorParam armor;
    std::uint64_t normalSkill = 0, activeSkill = 0;
    // Null for a gimmick and for a character code without a row. Show hides the character icon in
    // both cases.
    Ptr<const NorwendData::CharacterData> character;

    // The strength is the skill's factor plus that of the equipment, so 1.2 and 0.3 give 1.5.
    // Exactly one Take fills in the rest, and OrEmpty lets an unknown code pass as an empty row,
    // so neither has to test for null.
    Summoned(const SummonsData& summons, std::uint64_t code, std::uint32_t level, float coeByEquipment)
        : coe_(summons.coe + coeByEquipment) {
        if (IsGimmick(code))
            Take(OrEmpty(GimmickTableHelper::GetGimmickData(code)));
        else
            Take(OrEmpty(character = CharacterTableHelper::GetCharacterData(code)), level);
    }
    static bool IsGimmick(std::uint64_t code) {
        return DataUtility::ToCodeToken(code) == Norwend::Network::mission_protocol::enum_item_code_token::gimmick;
    }

    // The value can be empty, as a gimmick sets no speed, cost or target. The callers decide what
    // that means: the panel for a single level writes 0 for speed and leaves out other empty
    // items.
    Ability Plain(Item item) const {
        return {CharacterStatsExtensions::ToDisplayName(item), CharacterStatsExtensions::ToDisplayValue(item, info)};
    }
    // The five main values grow with the skill.
    Ability Scaled(Item item) const {
        // The stored value is a text, so it is parsed first, and one that can't be parsed counts
        // as 0. Only this own value is multiplied; the armor is added unscaled. With a strength of
        // 1.5, an own value of 101 and 50 from armor, 151.5 is cut to 151 and the result is 201.
        const auto [name, value] = Plain(item);
        const float own = coe_ * ParseNumber<float>(value).value_or(0);
        // The clamp comes before the cast because casting a float that int can't hold is
        // undefined; 2e9 lies just below the largest int.
        return {name, AmountText(CharacterStatsExtensions::ToValue(item, armor) +
                                 static_cast<int>(std::clamp(own, 0.0f, 2e9f)))};
    }
    // Includes the equipment's share and is rounded to a whole percentage, so a factor of 1.5
    // reads 150%.
    Ability Strength() const {
        return {TextOf("DIC_PARAM_STATUS_COE"), std::to_string(Maths::RoundToInt(coe_ * 100)) + "%"};
    }

private:
    void Take(const NorwendData::GimmickData& data) {
        name = data.name.Str();
        // The status values are read by position, so the indexes below must keep to the order of
        // the master data.
        const auto status = [&](std::size_t index) { return AmountText(data.status.Get(index)); };
        info.HP = status(0);
        info.PhysicalAttack = status(1);
        info.MagicAttack = status(2);
        info.PhysicalDefense = status(3);
        info.MagicDefense = status(4);
        info.Intelligence = std::to_string(data.intellect);
        TakeKind(data);
        normalSkill = data.normalSkill;
    }
    void Take(const NorwendData::CharacterData& data, std::uint32_t level) {
        name = data.name.Str();
        // Without status values the reference binds to a constant that outlives this call, so the
        // code below needs no second path.
        const auto& status =
            data.statusParam ? *data.statusParam : NorwendData::kStart<NorwendData::CharacterData::StatusParam>;
        const auto glow = CharacterGlowHelper::GetGlows(data.glowCode).Find(level);
        // Taking the factor as a pointer to member lets one lambda serve all five values. The
        // product is cut, not rounded: 101 with a factor of 1.25 gives 126.25 and shows 126. If
        // the level has no glow row, the base value is shown as it is.
        const auto grown = [&](std::uint32_t value, float NorwendData::CharacterGlowData::*factor) {
            return AmountText(glow ? static_cast<std::int64_t>((*glow).*factor * static_cast<float>(value)) : value);
        };
        using Glow = NorwendData::CharacterGlowData;
        info.HP = grown(status.hp, &Glow::glowHp);
        info.PhysicalAttack = grown(status.physicsAttack, &Glow::glowPhysicsAtk);
        info.MagicAttack = grown(status.magicAttack, &Glow::glowMagicAtk);
        info.PhysicalDefense = grown(status.physicsDefense, &Glow::glowPhysicsDef);
        info.MagicDefense = grown(status.magicDefense, &Glow::glowMagicDef);
        info.Intelligence = std::to_string(status.intellect);
        info.Speed = FormatText("{0}", status.speed);
        info.DuelCost = std::to_string(data.colosseumCost);
        // The number is part of the text key, so type 2 reads DIC_PARAM_AI_TARGET_DESC_2 and a new
        // type needs a text of its own. The elixir target below works alike.
        info.AiTarget = TextOf("DIC_PARAM_AI_TARGET_DESC_" + std::to_string(data.aiTargetType));
        info.ElixirTarget = TextOf("DIC_PARAM_ELIXIR_TARGET_DESC_" + std::to_string(data.fluctuatCostTarget));
        info.ElixirNum = std::to_string(data.fluctuatCostNum);
        roll = data.roll;
        TakeKind(data);
        // A slot without equipment, or equipment without base values, counts as a default
        // ArmorParam, so both slots can be added without further checks.
        const auto baseOf = [](std::uint64_t item) {
            const auto equipment = ItemTableHelper::GetEquipment(item);
            return equipment && equipment->baseParam ? *equipment->baseParam : ArmorParam();
        };
        armor = ItemTableHelper::AddArmorParam(baseOf(data.defaultSlot1EquipItem), baseOf(data.defaultSlot2EquipItem));
        const auto& skills = OrEmpty(data.skill);
        normalSkill = skills.defaultSkillCode;
        // The panel has one cell for an active skill, so only the first of the list is taken.
        activeSkill = skills.activeSkillCodeList.Get(0);
    }
    // A template, since it needs only the field names that gimmick and character rows have in
    // common.
    template <class Data>
    void TakeKind(const Data& data) {
        heightType = data.heightType;
        attribute = data.attribute;
        resistances = {data.resistSlash, data.resistBlow, data.resistStab, data.resistMagic};
    }
    float coe_;
};

// Tells whether the code has a row of its kind. SetCharacter doesn't ask this itself and would
// show the values of an empty row for an unknown code.
bool SummonCharacterStats::IsKnown(std::uint64_t code) {
    return Summoned::IsGimmick(code) ? static_cast<bool>(GimmickTableHelper::GetGimmickData(code))
                                     : static_cast<bool>(CharacterTableHelper::GetCharacterData(code));
}

// ---- The panel

void SummonCharacterStats::OnWake() {
    statsScroll->onDragStarted.Add(this, &SummonCharacterStats::OnDragStarted);
}
void SummonCharacterStats::OnDragStarted() {
    SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void SummonCharacterStats::SetCharacter(const SummonsData& summons, std::uint64_t code, std::uint32_t level,
                                        float coeByEquipment) {
    const Summoned summoned(summons, code, level, coeByEquipment);
    level_ = level;
    characterSkill_ = OrEmpty(summoned.character).skill;
    Show(summoned);
    basicStatsTable->columns = 2;
    Ability speed = summoned.Plain(Item::Speed);
    if (speed.second.empty())
        speed.second = "0";
    const auto createUnlessEmpty = [&](Item item) {
        if (const auto ability = summoned.Plain(item); !ability.second.empty())
            CreateCell(ability);
    };
    // The order of these calls decides which values stand side by side in the two columns. An
    // empty item that is left out moves the cells after it up by one place.
    CreateCell(summoned.Scaled(Item::HP));
    CreateCell(speed);
    CreateCell(summoned.Scaled(Item::PhysicalAttack));
    createUnlessEmpty(Item::Intelligence);
    CreateCell(summoned.Scaled(Item::MagicAttack));
    CreateCell(summoned.Strength());
    CreateCell(summoned.Scaled(Item::PhysicalDefense));
    CreateCell({TextOf("DIC_PARAM_SUMMONS_LIMIT"), std::to_string(summons.GetLimitByType())});
    CreateCell(summoned.Scaled(Item::MagicDefense));
    createUnlessEmpty(Item::FluctuatElixirTraget);
    createUnlessEmpty(Item::FluctuatElixirNum);
    basicStatsTable->Reposition();
    statsScroll->ResetPosition();
}

void SummonCharacterStats::SetCharacter(const SummonsData& summons, std::uint64_t currentCode,
                                        const SummonsData& nextSummons, std::uint64_t nextCode, std::uint32_t level,
                                        float coeByEquipment) {
    // Both sides get the same level and equipment bonus, so a difference can come only from the
    // two summons rows and the two codes.
    const Summoned summoned(summons, currentCode, level, coeByEquipment),
        next(nextSummons, nextCode, level, coeByEquipment);
    level_ = level;
    characterSkill_ = OrEmpty(next.character).skill;
    Show(summoned);
    basicStatsTable->columns = 1;
    // Relies on the order of the enum: everything up to MagicDefense is scaled by the strength,
    // later items are shown plain, and NumOfAbilityItems ends the list. A new item placed before
    // MagicDefense would be scaled too.
    for (int i = 0; i < static_cast<int>(Item::NumOfAbilityItems); ++i) {
        const auto item = static_cast<Item>(i);
        if (item <= Item::MagicDefense)
            CreateDiffCell(summoned.Scaled(item), next.Scaled(item));
        else if (const auto ability = summoned.Plain(item); !ability.second.empty())
            CreateDiffCell(ability, next.Plain(item));
    }
    CreateDiffCell(summoned.Strength(), next.Strength());
    const std::string limit = TextOf("DIC_PARAM_SUMMONS_LIMIT");
    CreateDiffCell({limit, std::to_string(summons.summonsLimit)}, {limit, std::to_string(nextSummons.summonsLimit)});
    basicStatsTable->Reposition();
    statsScroll->ResetPosition();
}

void SummonCharacterStats::Show(const Summoned& summoned) {
    // Plain and diff cells are kept in the same list, so this clears the table whichever overload
    // filled it last. Without it the cells would pile up with each call.
    UIUtility::DeleteObjects(abilityBasicInfoCells_);
    nameLabel->text = summoned.name;
    UIUtility::SetActive(characterIcon, static_cast<bool>(summoned.character));
    if (summoned.character)
        characterIcon->Setup(*summoned.character);

    UIUtility::SetActive(roleIcon, summoned.roll.has_value());
    // The icon is bound as Absent and may be missing from a layout, so it is tested along with the
    // roll.
    if (roleIcon && summoned.roll)
        roleIcon->SetRoll(static_cast<UIRollIcon::Roll>(*summoned.roll));
    elementIcon->SetAttribute(summoned.attribute);
    heightTypeIcon->SetHeightType(static_cast<UIHeightTypeIcon::HeightType>(summoned.heightType));
    UIResistIcon::ShowAll(resistIcons, summoned.resistances);

    SetSkillCell(summoned.normalSkill, *normalSkill, true);
    // A gimmick never sets an active skill, so its cell is set up with code 0.
    SetSkillCell(summoned.activeSkill, *activeSkill, false);
}

void SummonCharacterStats::SetSkillCell(std::uint64_t skillCode, UISkillInfoCell& cell, bool isNormalSkill) {
    cell.SetUp({.code = skillCode, .normalSkill = isNormalSkill, .activeSkill = true}, {.isOperability = true});
    cell.SetIsSkillUpgradeButtonEnabled(false);
    // The container that the cell hands over is ignored, because the detail window for a summoned
    // character works from the kept level and skills instead.
    cell.onSkillDetail = {
        this, [this](Ptr<const NorwendData::SkillData> skill, const SkillContainer&) { OpenSkillDetailWindow(skill); }};
}

void SummonCharacterStats::OpenSkillDetailWindow(Ptr<const NorwendData::SkillData> skill) {
    // The level and skills are copied into the lambda, so the window gets those of the moment it
    // was asked for, even if the panel is filled anew before the lambda runs.
    WindowManager::CreateAndOpen<UISkillDetailWindow>(
        WindowIndex::SummonCharacterSkillDetailWindow, {},
        [skill, level = level_, skills = characterSkill_](UISkillDetailWindow& window) {
            window.SetUpSummonedSkill(skill, level, skills);
        });
}

// ---- Its values

void SummonCharacterStats::CreateCell(const Ability& ability) {
    auto& cell = *UIUtility::Instantiate(basicStatsTable, abilityBasicInfo);
    cell.SetUp(ability.first, ability.second);
    cell.GetObject().SetActive(true);
    abilityBasicInfoCells_.emplace_back(cell);
}
// Compares name and text, not the numbers behind them. Strengths of 1.496 and 1.504 both read
// 150%, so they count as equal and get a plain cell without a second value.
void SummonCharacterStats::CreateDiffCell(const Ability& ability, const Ability& next) {
    if (ability == next)
        return CreateCell(ability);
    auto& cell = *UIUtility::Instantiate(basicStatsTable, abilityDiffInfo);
    cell.SetUp(ability.first, ability.second, next.second);
    cell.GetObject().SetActive(true);
    abilityBasicInfoCells_.emplace_back(cell);
}
