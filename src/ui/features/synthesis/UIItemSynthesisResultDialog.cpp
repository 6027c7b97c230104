#include "UIItemSynthesisResultDialog.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/inventory/UISimpleGetItemCell.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIItemSynthesisResultDialog);

using Norwend::EffectID;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::TextOf;

void UIItemSynthesisResultDialog::Show(const Products& products, UIType type, const Callback<>& onceMore,
                                       const Func<std::string>& whatIsMissing) {
    using Dialog = UIItemSynthesisResultDialog;
    WindowManager::CreateAndOpen<Dialog>([=](Dialog& dialog) {
        dialog.onceMore_ = onceMore;
        dialog.whatIsMissing_ = whatIsMissing;
        dialog.Setup(products, type);
    });
}

// What was used up may be told later than what has come of it.
void UIItemSynthesisResultDialog::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIItemSynthesisResultDialog::ShowWhatIsMissing);
}
void UIItemSynthesisResultDialog::ShowWhatIsMissing() {
    const std::string missing = whatIsMissing_();
    missingLabel->text = missing;
    onceMoreButton->SetClickable(missing.empty(), true);
}

void UIItemSynthesisResultDialog::Setup(const Products& products, UIType type) {
    Clear();
    ShowWhatIsMissing();
    const bool isConversion = type == UIType::Convert;
    std::uint64_t made = 0;
    for (const Product& product : products)
        made += product.count;
    resultLabel->text = TextOf(isConversion ? "DIC_ITEM_CONVERT_RESULT_DIALOG_SUCCESS_MESSAGE"
                                            : "DIC_ITEM_MERGE_RESULT_DIALOG_SUCCESS_MESSAGE") +
                        "\n" + FormatText(TextOf("DIC_ITEM_MERGE_MADE"), made);
    buttonNameLabel->text =
        TextOf(isConversion ? "DIC_ITEM_CONVERT_SUCCESSIVE_BUTTON" : "DIC_ITEM_MERGE_SUCCESSIVE_BUTTON");
    bool isGreat = false;
    for (const Product& product : products) {
        auto& cell = *UIUtility::Instantiate(resultGrid, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.IsEnableClick = true;
        cell.Setup(product.itemCode, product.count);
        cell.onClickCell = {this, &UIItemSynthesisResultDialog::OnClickCell};
        if (product.isGreat)
            effects_.emplace_back().PlayOnScreen(
                {.id = EffectID::EventBonusPickupEffect, .loop = true, .target = cell.GetObject()});
        isGreat |= product.isGreat;
    }
    resultGrid->Reposition();
    effects_.emplace_back().PlayOnScreen(
        {.id = isGreat ? EffectID::ItemSynthesisSuperSuccessEffect : EffectID::ItemSynthesisSuccessEffect,
         .target = GetObject()});
}
void UIItemSynthesisResultDialog::Clear() {
    effects_.clear();
    UIUtility::DeleteChildren(resultGrid, true);
}

void UIItemSynthesisResultDialog::OnClickCell(UISimpleGetItemCell& cell) {
    ItemDetails::OpenAsReward(cell.ItemData, cell.ItemCount);
}
void UIItemSynthesisResultDialog::OnClickSuccessiveSynthesisButton() {
    const auto onceMore = std::exchange(onceMore_, {});
    Close();
    onceMore();
}
void UIItemSynthesisResultDialog::Closed() {
    Clear();
    onceMore_ = {};
    whatIsMissing_ = {};
    WindowBase::Closed();
}
