#include "UIEquipmentLibraryDetailWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/features/smithing/UIEquipSmithingCraftWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UISmithingMaterialIcon);
COMPONENT(UIEquipmentLibraryDetailWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEquipmentLibraryDetailWindow::SetUp(Item item, bool isFromWindowClose) {
    if (!item)
        return;
    isOpenEquipSmithingWindow_ =
        !isFromWindowClose && WindowManager::IsActiveWindow(WindowIndex::EquipSmithingCraftWindow);
    cacheData_ = isOpenEquipSmithingWindow_ ? itemData_ : nullptr;
    itemData_ = item;
    ShowWithPossession(*item);
    descriptionLabel->text = UITextAnalysis::Analysis(item->description.Str());
    hpValue->text = std::to_string(item->baseParam->vitality);
    physicsAtkValue->text = std::to_string(item->baseParam->atk);
    physicsDefValue->text = std::to_string(item->baseParam->def);
    magicAtkValue->text = std::to_string(item->baseParam->matk);
    magicDefValue->text = std::to_string(item->baseParam->mdef);
    SetUpSkills();

    const bool canProduce = EquipSmithingModel::CheckCanProduce(item->equipBaseCharacterCode, item->code);
    UIUtility::SetActive(smithingMaterials, canProduce);
    UIUtility::SetActive(cantProduceObj, !canProduce);
    UIUtility::SetActive(createEquipmentButton,
                         canProduce && !isOpenEquipSmithingWindow_ &&
                             !WindowManager::IsActiveWindow(WindowIndex::EquipmentSynthesisWindow) &&
                             !WindowManager::IsActiveWindow(WindowIndex::PackItemDetailWindow));
    if (canProduce)
        SetUpSmithingMaterials();
}

void UIEquipmentLibraryDetailWindow::OnShown() {
    for (std::size_t i = 0; i < toggles.size(); ++i)
        toggles[i].Set(i == 0, false);
    ShowTab(0);
    if (!WindowManager::IsActiveWindow(WindowIndex::EquipSmithingCraftWindow))
        screen_.Want({ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements,
                      FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                      WindowIndex::PurchaseConfirmDialog1, WindowIndex::PackItemDetailWindow});
}
void UIEquipmentLibraryDetailWindow::OnHidden() {
    screen_.End();
    if (itemIcon && cacheData_)  // unless all of it is being destroyed
        SetUp(cacheData_, true);
}
void UIEquipmentLibraryDetailWindow::TemporirityDisplay(bool show) {
    ItemDetailWindow::TemporirityDisplay(show);
    UpdateCreateEquipmentButtonState();
}

// Handlers are called for the tab that is left, too.
void UIEquipmentLibraryDetailWindow::ShowTab(std::size_t tab) {
    if (!toggles[tab].IsOn())
        return;
    UIUtility::SetActive(description, tab == 0);
    UIUtility::SetActive(statuses, tab == 1);
    UIUtility::SetActive(skills, tab == 2);
}

// ---- Skills

void UIEquipmentLibraryDetailWindow::SetUpSkills() {
    UIUtility::DeleteObjects(skillCells_);
    const auto add = [&](const SkillContainer& skill) {
        if (!skill.code)
            return;
        auto& cell = *UIUtility::Instantiate(skillGrid, skillInfoCellPrefab);
        UIUtility::SetActive(cell, true);
        cell.SetUp(skill, {.isOperability = true});
        cell.SetIsSkillUpgradeButtonEnabled(false);
        cell.onSkillDetail = {this, [](UISkillInfoCell::Skill data, const SkillContainer&) {
                                  WindowManager::CreateAndOpen<UISkillDetailWindow>(
                                      WindowIndex::SkillDetailWindow, {},
                                      [data](UISkillDetailWindow& window) { window.SetUpSkill(data, 0, nullptr, {}); });
                              }};
        cell.onPassiveSkillDetail = {
            this, [](UISkillInfoCell::PassiveSkill data, const SkillContainer& container) {
                WindowManager::CreateAndOpen<UISkillDetailWindow>(
                    WindowIndex::PassiveSkillDetailWindow, {},
                    [=](UISkillDetailWindow& window) { window.SetUpPassiveSkill(data, 0, nullptr, true, container); });
            }};
        skillCells_.emplace_back(cell.GetObject());
    };
    add({.code = itemData_->equipNormalSkillId, .normalSkill = true, .activeSkill = true});
    add({.code = itemData_->equipActiveSkillId, .activeSkill = true});
    if (const auto conversion = ItemTableHelper::GetConversionEquipmentData(itemData_->conversionEquipmentId))
        for (const std::uint64_t code : conversion->equipPassiveSkillIds)
            add({.code = code, .passiveSkill = true});
    UIUtility::SetActive(noSkill, skillCells_.empty());
    skillGrid->repositionNow = true;
}

// ---- The smithy. The best of the player's characters would make it.

void UIEquipmentLibraryDetailWindow::SetUpSmithingMaterials() {
    const auto owners = ItemInventoryModel::Get().GetCharactersFromBase(itemData_->equipBaseCharacterCode);
    const auto best = std::max_element(owners.begin(), owners.end(), [](const auto& a, const auto& b) {
        return OrEmpty(a->Data).rarity < OrEmpty(b->Data).rarity;
    });
    equipmentSmithingInfo_ =
        best != owners.end()
            ? std::make_shared<Position>(**best)
            : std::make_shared<Position>(CharacterTableHelper::GetBaseCharacterData(itemData_->equipBaseCharacterCode));
    const auto& materials = equipmentSmithingInfo_->MaterialInfos;
    for (std::size_t i = 0; i < smithingMaterialTypeCells.size(); ++i) {
        auto& cell = smithingMaterialTypeCells[i];
        const bool isNeeded = materials && i < materials->size();
        UIUtility::SetActive(cell, isNeeded);
        if (!isNeeded)
            continue;
        cell.icon->Set((*materials)[i].MaterialTypeIcon);
        cell.nameLabel->text = (*materials)[i].MaterialTypeName;
    }
    UpdateCreateEquipmentButtonState();
}

void UIEquipmentLibraryDetailWindow::UpdateCreateEquipmentButtonState() {
    const bool isOwned =
        itemData_ && ItemInventoryModel::Get().HasCharacterByBaseCode(itemData_->equipBaseCharacterCode);
    UIUtility::EnableButton(createEquipmentButton, isOwned &&
                                                       EquipSmithingModel::Get().ValidateFacilityFunction(false) &&
                                                       !SynthesisModel::Get().IsInventorySynthesisMode());
}

void UIEquipmentLibraryDetailWindow::OpenEquipmentSmithingWindow() {
    if (SynthesisModel::Get().IsInventorySynthesisMode())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_NOT_FROM_SYNTHESIS_MODE"));
    if (equipmentSmithingInfo_)
        EquipSmithingModel::Get().OpenAndSetupEquipSmithingCraftWindow(
            *equipmentSmithingInfo_, {this, [this](UIEquipSmithingCraftWindow&) { Close(); }},
            WindowIndex::EquipmentLibraryDetailWindow);
}
