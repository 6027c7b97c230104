#include "UIExEquipmentSynthesisWindow.h"

#include "EquipmentSynthesisCells.h"
#include "UIEquipmentSynthesisResultDialog.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackedItemReinforceData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedEquipment.h"
#include "protocol/reinforce_result_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/library/UIEquipmentSkillDetailWindow.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIExEquipmentSynthesisWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIExEquipmentSynthesisWindow::OnWake() {
    conversionCell->OnTouchIcon = {this, &Me::OnTouchConversion};
    materialCell->OnTouchIcon = {this, &Me::OnTouchMaterial};
}
void UIExEquipmentSynthesisWindow::OnShown() {
    ShowPieces();
    UIDrama::PlayOnce("FLAG_TUTORIAL_EX_EQUIPMENT_REFINE", GameSettingsHelper::TutorialRefineExEquipmentDramaCode(),
                      GameSettingsHelper::TutorialRefineExEquipmentDramaIndex(),
                      {.option = GameSettingsHelper::TutorialRefineExEquipmentDramaOption(),
                       .reset = GameSettingsHelper::TutorialRefineExEquipmentDramaReset()});
}
void UIExEquipmentSynthesisWindow::Clear() {
    IsSelecting = false;
    target_ = material_ = next_ = nullptr;
    recipe_ = nullptr;
    auto& model = synthesisModel();
    model.SetInventorySynthesisMode(false);
    model.IsFirstMaterialCellSelecting = false;
    model.ItemSynthesisItemCodes.clear();
    model.EquipmentsRarityGroupId.clear();
    ShowPieces();
}
void UIExEquipmentSynthesisWindow::Close() {
    if (const auto inventory = WindowManager::GetOpenedInventoryWindow())
        inventory->Close();
    Clear();
    WindowBase::Close();
}

void UIExEquipmentSynthesisWindow::ShowPieces() {
    const auto show = [](UIEquipmentSynthesisMaterialCell& cell, Piece piece, std::uint32_t count) {
        if (piece)
            cell.SetupWithUseCount(*piece, static_cast<int>(count));
        else
            cell.Clear();
    };
    const auto& recipe = OrEmpty(recipe_);
    show(*conversionCell, target_, OrEmpty(recipe.conversionTarget).count);
    show(*materialCell, material_, OrEmpty(recipe.material).count);
    materialCell->SetEditable(target_ != nullptr);
    UIUtility::SetActive(outputIcon, next_ != nullptr);
    if (next_)
        outputIcon->Setup(*next_);
    WhyGrey::EnableButton(detailButton, next_ != nullptr, "DIC_WHY_CHOOSE_MATERIALS");
    price->Show(recipe.price, target_ && material_ ? "" : TextOf("DIC_WHY_CHOOSE_MISSING"));
}

// ---- Choosing them in the inventory

void UIExEquipmentSynthesisWindow::Set(const NorwendData::ItemData& item) {
    IsSelecting = false;
    if (target_) {
        material_ = &item;
    } else {
        using Table = StackedItemReinforceTableHeler;
        const auto recipe = Table::GetStackedItemReinforceDataByGroupId(item.groupId);
        const auto next = Table::GetNextLevelConversionEquipment(item.groupId, item.equipBaseCharacterCode);
        if (recipe && next) {
            target_ = &item;
            next_ = next;
            recipe_ = recipe;
        }
    }
    ShowPieces();
}

void UIExEquipmentSynthesisWindow::OnTouchConversion(UIItemSynthesisMaterialCell& cell) {
    if (!cell.IsEmpty())
        return Clear();
    std::vector<Piece> candidates;
    for (const auto& owned : OwnedEquipment::GetConversionEquioments())
        if (owned->Data && StackedItemReinforceTableHeler::IsReinforcable(owned->Data->groupId))
            candidates.push_back(owned->Data);
    Pick(candidates);
}
// Of the same character and place; where it is the same piece, there has to be one more.
void UIExEquipmentSynthesisWindow::OnTouchMaterial(UIItemSynthesisMaterialCell& cell) {
    if (!target_)
        return;
    if (!cell.IsEmpty()) {
        material_ = nullptr;
        return ShowPieces();
    }
    const auto& material = OrEmpty(recipe_->material);
    const auto& target = OrEmpty(recipe_->conversionTarget);
    const std::uint32_t needed = material.count + (material.groupId == target.groupId ? target.count : 0);
    std::vector<Piece> candidates;
    for (const auto& piece : ItemTableHelper::GetItemByGroupId(material.groupId))
        if (piece->equipBaseCharacterCode == target_->equipBaseCharacterCode &&
            piece->equipSlot == target_->equipSlot && ItemInventoryModel::Get().HasEnoughItem(piece->code, needed))
            candidates.push_back(piece);
    Pick(candidates);
}
static void ShowEquipmentAlone(UIInventoryWindowBase& inventory) {
    inventory.ShowOnlySpecifiedTab({InventoryTabType::Equipment});
    inventory.ToggleTab(InventoryTabType::Equipment, true);
}
void UIExEquipmentSynthesisWindow::Pick(const std::vector<Piece>& candidates) {
    SynthesisModel::Codes codes;
    for (const auto& piece : candidates)
        codes.push_back(piece->code);
    auto& model = synthesisModel();
    model.EquipmentsRarityGroupId = model.ItemSynthesisItemCodes = codes;
    model.SetInventorySynthesisMode(true);
    model.IsFirstMaterialCellSelecting = true;
    IsSelecting = true;
    OpenInventory(InventoryTabType::Equipment, &ShowEquipmentAlone);
}

// ---- Raising it

void UIExEquipmentSynthesisWindow::OnClickConversionButton() {
    if (price->Pay())
        Start(Make());
}
Routine UIExEquipmentSynthesisWindow::Make() {
    const auto answer =
        SynthesisModel::SendRequestConversionEquipmentSynthesis(*recipe_, next_->code, target_->code, material_->code);
    co_await answer;
    if (answer.Worked())
        OnReceivedReinforceItem(std::get<0>(*answer));
}
void UIExEquipmentSynthesisWindow::OnClickDetailButton() {
    if (!next_)
        return;
    WindowManager::CreateAndOpen<UIEquipmentSkillDetailWindow>(
        [code = next_->code](UIEquipmentSkillDetailWindow& window) { window.SetUp(code); });
}
void UIExEquipmentSynthesisWindow::OnReceivedReinforceItem(const Results& results) {
    SynthesisModel::Results outcomes;
    for (const auto& result : results)
        outcomes.push_back({result.result, {}, {result.product_item}});
    const UIEquipmentSynthesisResultDialog::Outcome outcome(outcomes);
    Clear();
    if (results.empty() || outcome.Result)
        CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
    else
        UIEquipmentSynthesisResultDialog::Show(outcome);
}
