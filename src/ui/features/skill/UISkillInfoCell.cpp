/*
 * Draws one row of a skill list from a SkillContainer and turns its two buttons into callbacks for
 * the owner. SetUp keeps the options, prepares the upgrade button and hands over to DrawCell,
 * which looks up the master data and remembers it in the members. The tap handlers later read that
 * same state, so they report what was drawn last. An equipment row fills in its item first and
 * then runs the same path.
 */
#include "UISkillInfoCell.h"

#include "SkillCategoryIcon.h"
#include "UISkillIconCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;
using Category = SkillCategoryIcon::SkillCategory;

COMPONENT(UISkillInfoCell);
COMPONENT(UISkillInfoEquipmentCell);

void UISkillInfoCell::SetUp(const SkillContainer& skillContainer, const Options& options) {
    // Kept before DrawCell, which reads options_.locked, and for the upgrade tap, which reads the
    // other two.
    options_ = options;
    SetIsSkillUpgradeButtonEnabled(!skillContainer.ancientSkill);
    if (skillUpgradeButton) {
        WhyGrey::EnableButton(skillUpgradeButton, options.isOperability, "DIC_WHY_NOT_YOURS");
        // Grey when there is no facility either, though TapStrengthenButton still answers such a
        // tap and tells that the facility is missing.
        WidgetExtensions::SetColorAllWithoutDisable(*skillUpgradeButton, options.canUpgrade && options.isOperability
                                                                             ? skillUpgradeButtonEnabledColor
                                                                             : skillUpgradeButtonDisabledColor);
    }
    DrawCell(skillContainer);
}

void UISkillInfoCell::DrawCell(const SkillContainer& container) {
    currentSkillContainer_ = container;
    skillData_ = nullptr;
    passiveSkillData_ = enhancedPassiveSkillData_ = nullptr;
    SkillContainer shown = container;
    if (container.activeSkill) {
        skillData_ = SkillTableHelper::GetSkillData(container.code);
    } else {
        const auto code = static_cast<std::uint32_t>(container.code);
        passiveSkillData_ = PassiveSkillTableHelper::GetPassiveSkillData(code);
        enhancedPassiveSkillData_ =
            PassiveSkillTableHelper::GetEnhancedPassiveSkillData(code, container.animaEnhancedTimes);
        // The icon gets the enhanced passive's code, while currentSkillContainer_ keeps the code
        // that came in. Without such a row the code is that of an empty one, and the cell is
        // hidden just below.
        shown.code = OrEmpty(enhancedPassiveSkillData_).code;
    }
    GetObject().SetActive(skillData_ || enhancedPassiveSkillData_);
    if (!GetObject().IsActive())
        return;
    skillIconCell->SetUp(shown, options_.locked, container.ancientSkill);
    skillNameLabel->text = (skillData_ ? skillData_->name : enhancedPassiveSkillData_->name).Str();
    // The first match wins: a container marked both normalSkill and activeSkill shows Normal.
    skillCategoryIcon->SetUp(container.normalSkill    ? Category::Normal
                             : container.activeSkill  ? Category::Active
                             : container.ancientSkill ? Category::Ancient
                                                      : Category::Passive);
}

void UISkillInfoCell::ForceUnlock() {
    UIUtility::SetActive(skillIconCell->LockedFilter, false);
}

void UISkillInfoCell::SetIsSkillUpgradeButtonEnabled(bool enabled) {
    UIUtility::SetActive(skillUpgradeButton, enabled);
}

void UISkillInfoCell::OnClickDetailButton() {
    SoundManager::OneShotSE(Sound::SEID::Decided);
    if (skillData_)
        onSkillDetail(skillData_, currentSkillContainer_);
    else
        onPassiveSkillDetail(enhancedPassiveSkillData_, currentSkillContainer_);
}

void UISkillInfoCell::TapStrengthenButton() {
    if (!options_.isOperability)
        return;
    if (!options_.canUpgrade)
        return CommonDialogManager::Open_Ok(TextOf("DIC_SKILL_UPGRADE_NO_FACILITY_MSG"));
    SoundManager::OneShotSE(Sound::SEID::Decided);
    // A passive goes out as the row without enhancement, unlike for the details:
    // UISkillUpgradeWindow adds animaEnhancedTimes itself and would otherwise count it twice.
    if (skillData_)
        onSkillIconSelected(skillData_, currentSkillContainer_);
    else
        onPassiveSkillIconSelected(passiveSkillData_, currentSkillContainer_);
}

void UISkillInfoEquipmentCell::SetUp(const SkillContainer& skillContainer, const NorwendData::ItemData& item,
                                     const Options& options) {
    equipmentLabel->text = item.name.Str();
    equipmentIcon->Setup(item);
    UISkillInfoCell::SetUp(skillContainer, options);
}
