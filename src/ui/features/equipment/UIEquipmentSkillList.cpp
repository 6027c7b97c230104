#include "UIEquipmentSkillList.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipmentSkillList);

using namespace Norwend::Zoz;

void UIEquipmentSkillList::SetUp(const NorwendData::ItemData& item) {
    UIUtility::DeleteObjects(skillCells_);
    Add({.code = item.equipNormalSkillId, .normalSkill = true, .activeSkill = true});
    Add({.code = item.equipActiveSkillId, .activeSkill = true});
    if (const auto conversion = ItemTableHelper::GetConversionEquipmentData(item.conversionEquipmentId))
        for (const std::uint64_t code : conversion->equipPassiveSkillIds)
            Add({.code = code, .passiveSkill = true});
    UIUtility::SetActive(noSkill, skillCells_.empty());
    skillGrid->repositionNow = true;
}

void UIEquipmentSkillList::Add(const SkillContainer& skill) {
    if (!skill.code)
        return;
    auto& cell = *UIUtility::Instantiate(skillGrid, skillInfoCellPrefab);
    UIUtility::SetActive(cell, true);
    cell.SetUp(skill, {.isOperability = true});
    cell.SetIsSkillUpgradeButtonEnabled(false);
    cell.onSkillDetail = {this, [](UISkillInfoCell::Skill data, const SkillContainer&) {
                              WindowManager::CreateAndOpen<UISkillDetailWindow>(
                                  WindowIndex::SkillDetailWindow, {},
                                  [data](UISkillDetailWindow& window) { window.SetUpEquipmentSkill(data, 0); });
                          }};
    cell.onPassiveSkillDetail = {this, [](UISkillInfoCell::PassiveSkill data, const SkillContainer& container) {
                                     WindowManager::CreateAndOpen<UISkillDetailWindow>(
                                         WindowIndex::PassiveSkillDetailWindow, {}, [=](UISkillDetailWindow& window) {
                                             window.SetUpPassiveSkill(data, 0, nullptr, true, container);
                                         });
                                 }};
    skillCells_.emplace_back(cell.GetObject());
}
