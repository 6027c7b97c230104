/*
 * Builds the skill list of a character and shows it as cells. GetSkillContainerList gathers skill
 * codes from the character's data, its skills and its equipment, in the order they are shown.
 * SetUp makes one cell per entry, and the cell looks the code up in the active or passive table
 * for icon and name. The last decimal digit of a code is treated as the skill's level throughout.
 */
#include "UISkillInfo.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Kind = UISkillInfo::SkillContainer::Kind;

COMPONENT(UISkillInfoCell);
COMPONENT(UISkillInfo);

// ---- What a character can do

// Equipment lends a skill in place of the own one, at the own one's level.
static std::uint64_t Lend(std::uint64_t own, std::uint64_t lent) {
    return lent ? lent / 10 * 10 + own % 10 : own;
}

std::vector<UISkillInfo::SkillContainer> UISkillInfo::GetSkillContainerList(const Character& characterInfo) {
    std::uint64_t lentNormal = 0, lentActive = 0;
    for (const std::uint64_t code : characterInfo.EquipmentIds)
        if (const auto item = ItemTableHelper::GetEquipment(code)) {
            // If several pieces lend a skill, the last one wins; a piece that lends none keeps
            // what was found before.
            lentNormal = item->equipNormalSkillId ? item->equipNormalSkillId : lentNormal;
            lentActive = item->equipActiveSkillId ? item->equipActiveSkillId : lentActive;
        }

    std::vector<SkillContainer> list;
    for (const std::uint64_t code : OrEmpty(characterInfo.Data).characteristicCodeList)
        list.push_back({code, Kind::Ancient});
    // The characteristics need no skill data, so they are returned even without it.
    if (!characterInfo.Skill)
        return list;
    const auto& skills = *characterInfo.Skill;
    if (skills.defaultSkillCode)
        list.push_back({Lend(skills.defaultSkillCode, lentNormal), Kind::Normal});
    for (const std::uint64_t code : skills.activeSkillCodeList)
        if (code)
            list.push_back({Lend(code, lentActive), Kind::Active});
    int place = 0;  // among those that there are
    const auto& enhanced = characterInfo.AnimaEnhancedPassiveSkillIndexList;
    // The enhanced list holds places counted from 1 over the skills that are present, and repeats
    // a place for each enhancement. With passives {11, 0, 25}, nothing lent, and enhanced {2, 2,
    // 1}, skill 11 has place 1 and one enhancement; the gap is skipped, so 25 has place 2 and two.
    for (std::size_t i = 0; i < skills.passiveSkillCodeList.size(); ++i)
        if (const auto code = Lend(skills.passiveSkillCodeList[i], characterInfo.GetOverridePassiveSkillID(i)))
            list.push_back(
                {code, Kind::Passive, static_cast<int>(std::count(enhanced.begin(), enhanced.end(), ++place))});
    return list;
}

// ---- The list

void UISkillInfo::SetUp(const Character& characterInfo, bool canUpgrade, bool /*isLibrary*/, bool isOperability) {
    UIUtility::DeleteObjects(skillInfoCells_);
    for (const auto& container : GetSkillContainerList(characterInfo)) {
        auto& cell = *UIUtility::Instantiate(skillInfoTable, skillInfoCell);
        // A skill missing from its table leaves its cell inactive, but the cell still goes into
        // the list that OnSetUpComplete passes on.
        cell.GetObject().SetActive(cell.SetUp(container));
        cell.SetIsSkillUpgradeButtonEnabled(canUpgrade && isOperability && container.kind != Kind::Ancient);
        skillInfoCells_.emplace_back(cell);
    }
    // Comes after the loop, once all cells exist and their active state is settled.
    skillInfoTable->Reposition();
    skillInfoScroll->ResetPosition();
    OnSetUpComplete.Raise(skillInfoCells_);
}

// ---- A skill

bool UISkillInfoCell::SetUp(const Container& container) {
    container_ = container;
    std::string name;
    if (container.IsActive()) {
        const auto skill = SkillTableHelper::GetSkillData(container.code);
        if (!skill)
            return false;
        skillIcon->Set(skill->icon);
        name = skill->name.Str();
    } else {
        const auto skill = PassiveSkillTableHelper::GetEnhancedPassiveSkillData(
            static_cast<std::uint32_t>(container.code), container.animaEnhancedTimes);
        if (!skill)
            return false;
        skillIcon->Set(skill->icon);
        name = skill->name.Str();
    }
    skillNameLabel->text = name;
    // Code 4503 shows level 3. Characteristics get the text too, but the next line hides their
    // label.
    skillLevelLabel->text = FormatText(StringTableHelper::Get("DIC_PARAM_LEVEL_FORMAT", true), container.code % 10);
    UIUtility::SetActive(skillLevelLabel, container.kind != Kind::Ancient);
    ShowCategory();
    return true;
}

void UISkillInfoCell::ShowCategory() {
    const std::pair<const char*, const Setting<Color>*> kinds[] = {{"DIC_SKILL_NORMAL", &autoSkillColor},
                                                                   {"DIC_SKILL_ACTIVE", &activeSkillColor},
                                                                   {"DIC_SKILL_PASSIVE", &passiveSkillColor},
                                                                   {"DIC_SKILL_ANCIENT", &passiveSkillColor}};
    // The kind's numeric value is the index, so the rows above must keep the order of the Kind
    // enumeration. A new kind needs its own row, or the index runs past the end.
    const auto& [key, color] = kinds[static_cast<int>(container_.kind)];
    skillCategoryLabel->text = StringTableHelper::Get(key, true);
    skillCategoryLabel->color = color->Get();
}

void UISkillInfoCell::SetIsSkillUpgradeButtonEnabled(bool enabled) {
    UIUtility::SetActive(skillUpgradeButton, enabled);
}

// Uses the same test as SetUp, so the detail window matches the table that the skill came from.
void UISkillInfoCell::OnClickDetailButton() {
    WindowManager::CreateAndOpen(container_.IsActive() ? WindowIndex::SkillDetailWindow
                                                       : WindowIndex::PassiveSkillDetailWindow);
}

void UISkillInfoCell::TapStrengthenButton() {
    WindowManager::CreateAndOpen(WindowIndex::SkillUpgradeWindow);
}
