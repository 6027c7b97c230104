/*
 * Turns a number of one anima into the anima that was chosen before. Setup fixes the product and
 * the type; UpdateResultItem looks up the conversion for a material, and while convertData_ is
 * null the button stays disabled. Changes of the use count and of the inventory renew the display
 * and the button. Confirming asks first, sends the request in a coroutine and shows a result
 * dialog that offers the same again. Closing leads back to the choice of products for this type.
 */
#include "UIAnimaSynthesisWindow.h"

#include <algorithm>

#include "UIItemSynthesisMaterialCell.h"
#include "UIItemSynthesisResultDialog.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaSynthesisWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIAnimaSynthesisWindow::OnWake() {
    material->RoomForMore = {this, [this] { return static_cast<int>(OrEmpty(convertData_).requiredNumber); }};
    material->OnUpdateUseCountNotify = {this, &Me::UpdateSynthesisableState};
    material->OnTouchIcon = {this, &Me::OnTouchMaterial};
}
void UIAnimaSynthesisWindow::OnShown() {
    FieldManager::ForceSelfMoveStop(false);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
}
// ---- What it makes, and of what

void UIAnimaSynthesisWindow::Setup(std::uint64_t sourceCode, std::uint64_t destinationCode, eSynthesisType type) {
    const bool isConversion = type == eSynthesisType::Convert;
    synthesisType_ = type;
    // Must be set before UpdateResultItem, which looks up the pair of source and destination.
    dstItemCode_ = destinationCode;
    windowNameLabel->text = TextOf(isConversion ? "DIC_ITEM_CONVERT_WINDOW_TITLE" : "DIC_ITEM_MERGE_WINDOW_TITLE");
    confirmButtonLabel->text =
        TextOf(isConversion ? "DIC_INVENTORY_CELL_BUTTON_CONVERT" : "DIC_INVENTORY_CELL_BUTTON_MERGE");
    UpdateResultItem(sourceCode);
}
void UIAnimaSynthesisWindow::UpdateResultItem(std::uint64_t newSourceCode) {
    // In a conversion an anima can't become itself: with source and destination both 501 there is
    // no data, though the material is still shown.
    const bool isSame = UIType() == eUIType::Convert && newSourceCode == dstItemCode_;
    convertData_ = isSame ? nullptr : ItemConvertTableHelper::GetItemConvertData(newSourceCode, dstItemCode_, UIType());
    if (newSourceCode)
        material->Setup(ItemTableHelper::GetItemData(newSourceCode, true));
    else
        material->Clear();
    ShowProduct();
    UpdateSynthesisableState();
}

void UIAnimaSynthesisWindow::ShowProduct() {
    const auto item = ItemTableHelper::GetItemData(dstItemCode_, true);
    UIInventoryCellBase::ShowIcon(*icon, {.Data = item});
    itemTypeDescription->text = UIInventoryCellBase::NameOf(item);
    const int owned = ItemInventoryModel::Get().GetPossessionCount(dstItemCode_);
    countLeftLabel->text = AmountText(owned);
    // With 4 owned and a successValue of 1 the labels stand for 4 and 5; without a conversion the
    // right one gets a placeholder.
    countRightLabel->text =
        convertData_ ? AmountText(owned + static_cast<int>(convertData_->successValue)) : TextOf("DIC_CMN_EMPTY_NUM");
}

bool UIAnimaSynthesisWindow::IsEnabledSynthesis() const {
    // A requiredNumber of 0 must not count, or 0 >= 0 would allow a synthesis without materials.
    return convertData_ && convertData_->requiredNumber &&
           material->UseCount() >= static_cast<int>(convertData_->requiredNumber);
}
void UIAnimaSynthesisWindow::UpdateSynthesisableState() {
    const bool isEnabled = IsEnabledSynthesis();
    currentMaterialNumLabel->text = AmountText(material->UseCount());
    requireMaterialNumLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), OrEmpty(convertData_).requiredNumber);
    UIUtility::SetLabelColor(currentMaterialNumLabel, isEnabled ? enoughColor : requireColor);
    // With 5 required, a use count of 0 asks for materials and 3 asks for more.
    WhyGrey::EnableButton(confirmButton, isEnabled,
                          material->UseCount() ? "DIC_WHY_CHOOSE_MORE" : "DIC_WHY_CHOOSE_MATERIALS");
}
void UIAnimaSynthesisWindow::OnInventoryUpdated() {
    // The same material is set again, so the owned numbers and the conversion are renewed.
    UpdateResultItem(material->IconItemCode());
}

// ---- Picking in the inventory, which leads back here unless all windows are closed for the player

void UIAnimaSynthesisWindow::OnTouchMaterial(Material&) {
    dstItemCodeTemp_ = dstItemCode_;
    OpenInventory(InventoryTabType::Anima, {this, [this](UIInventoryWindowBase& inventory) {
                                                inventory.ShowOnlySpecifiedTab({InventoryTabType::Anima});
                                                UIInventoryWindowBase::KeepTabListOnToggle = true;
                                                UIInventoryWindowBase::OnLeft = {
                                                    this, [this](bool isOwnWish) {
                                                        // Goes back to 0 however the inventory is left; it
                                                        // holds the product only while the player picks.
                                                        dstItemCodeTemp_ = 0;
                                                        if (isOwnWish)
                                                            WindowManager::Open(WindowIndex::AnimaSynthesisWindow);
                                                    }};
                                            }});
}

// ---- The synthesis

void UIAnimaSynthesisWindow::OnClickConfirmButton() {
    if (IsEnabledSynthesis())
        CommonDialogManager::Open_OkCancel(
            TextOf(synthesisType_ == eSynthesisType::Convert ? "DIC_ITEM_CONVERT_WINDOW_CONFIRM_DIALOG_02"
                                                             : "DIC_ITEM_MERGE_WINDOW_CONFIRM_DIALOG_02") +
                "\n" + FormatText(TextOf("DIC_ITEM_MERGE_WILL_MAKE"), convertData_->successValue),
            {this, &Me::Request});
}
void UIAnimaSynthesisWindow::Request() {
    // The inventory can change while the dialog is open and leave convertData_ null, and Make
    // dereferences it.
    if (convertData_)
        Start(Make());
}
Routine UIAnimaSynthesisWindow::Make() {
    using Result = Norwend::Network::mission_protocol::enum_result_state;
    constexpr const char* kWrong = "DIC_ITEM_MERGE_RESULT_DIALOG_ERROR_INJUSTICE_PARAM";
    // The material and its count are read before the first wait, so later changes in the window
    // don't touch the request.
    const SynthesisModel::Items used{{material->IconItemCode(), static_cast<std::uint32_t>(material->UseCount())}};
    const auto answer = SynthesisModel::SendRequestAnimaSynthesis(convertData_->code, dstItemCode_, used);
    co_await answer;
    // These four errors share one message. If the answer didn't work, no result is shown.
    if (answer.Worked({{Result::error_injustice_param, kWrong},
                       {Result::error_itemconvert_no_facility, kWrong},
                       {Result::error_itemconvert_dstitem, kWrong},
                       {Result::error_itemconvert_srcitem, kWrong}}))
        OnResult(std::get<1>(*answer), std::get<2>(*answer));
}
void UIAnimaSynthesisWindow::OnResult(std::uint32_t successType, const SynthesisModel::Items& items) {
    constexpr std::uint32_t kGreat = 2;  // and what is better
    UIItemSynthesisResultDialog::Products products;
    // The grade holds for the whole answer: successType 1 marks no product as great, 2 and 3 mark
    // each.
    for (const auto& item : items)
        products.push_back({item.itemcode, item.count, successType >= kGreat});
    // WhatIsMissingForMore goes along as a function, so it can be asked after the inventory has
    // changed.
    UIItemSynthesisResultDialog::Show(products, UIItemSynthesisResultDialog::UIType::Convert, {this, &Me::OnceMore},
                                      {this, [this] { return WhatIsMissingForMore(); }});
}
// Compares with all that is owned, not with the use count. No price is passed, so it counts as 0.
std::string UIAnimaSynthesisWindow::WhatIsMissingForMore() const {
    return WhatIsMissing(static_cast<int>(OrEmpty(convertData_).requiredNumber),
                         ItemInventoryModel::Get().GetPossessionCount(material->IconItemCode()));
}
void UIAnimaSynthesisWindow::OnceMore() {
    // No second question is asked here: the wish from the dialog goes straight to Request if the
    // use count still suffices.
    if (IsEnabledSynthesis())
        Request();
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01"));
}

void UIAnimaSynthesisWindow::OnClickCloseButton() {
    // The inventory goes too, and this window closes before the choice of products opens.
    WindowManager::Close({WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow});
    Close();
    switch (synthesisType_) {
        case eSynthesisType::Legend:
            return SynthesisModel::OpenAnimaSynthesisWindowForLegend();
        case eSynthesisType::Normal:
            return SynthesisModel::OpenAnimaSynthesisWindowForNormal();
        case eSynthesisType::Convert:
            return SynthesisModel::OpenAnimaSynthesisWindowForConvert();
    }
}
