#include "UIEquipmentSynthesisResultDialog.h"

#include <algorithm>

#include "core/constants/EffectID.h"
#include "core/constants/SEID.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_result_state.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICommonSynthesisResultCell);
COMPONENT(UIEquipmentSynthesisResultDialog);

using namespace Norwend::Zoz;
using State = Norwend::Network::mission_protocol::enum_result_state;

// ---- Several results as one

UIEquipmentSynthesisResultDialog::Outcome::Outcome(const Results& results) {
    const auto isError = [](const auto& result) {
        return result.result != State::success && result.result != State::error_product_fail;
    };
    const auto error = std::find_if(results.begin(), results.end(), isError);
    const bool isSuccess =
        std::any_of(results.begin(), results.end(), [](const auto& result) { return result.result == State::success; });
    Result = error != results.end() ? error->result
             : isSuccess            ? static_cast<std::uint32_t>(State::success)
                                    : static_cast<std::uint32_t>(State::error_product_fail);
    for (const auto& result : results)
        Products.insert(Products.end(), result.product_items.begin(), result.product_items.end());
}
bool UIEquipmentSynthesisResultDialog::Outcome::HasProducts(bool onlyEquipment) const {
    return std::any_of(Products.begin(), Products.end(), [=](const auto& item) {
        return onlyEquipment ? ItemTableHelper::GetEquipment(item.itemcode) != nullptr
                             : ItemTableHelper::ExistItemData(item.itemcode);
    });
}

void UICommonSynthesisResultCell::Setup(const NorwendData::INorwendItemData& itemData, std::uint32_t count,
                                        bool isDisplayName) {
    itemNameLabel->text = isDisplayName ? itemData.Name.Str() : "";
    if (const auto part = itemData.As<NorwendData::NorwendPartsData>())
        icon->SetupWithLevel(itemData, part->level);
    else
        icon->SetupWithReceiveCount(itemData, count);
}

// ---- The window

void UIEquipmentSynthesisResultDialog::Show(const Outcome& outcome, const char* prdSuccessMessage,
                                            const char* prdFailedMessage, const Callback<WindowBase&>& onClose,
                                            WindowIndex index) {
    const bool isSuccess = outcome.Result == State::success;
    if (!isSuccess && outcome.Result != State::error_product_fail)
        return CommonDialogManager::Open_Ok(TextOf(outcome.Result == State::error_injustice_param
                                                       ? "DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01"
                                                       : "DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
    const char* message = isSuccess ? prdSuccessMessage : prdFailedMessage;
    if (!message)
        message = isSuccess ? "DIC_EQUIPMENT_SYNTHESIS_RESULT_WINDOW_SUCCESS"
                            : "DIC_EQUIPMENT_SYNTHESIS_RESULT_WINDOW_FAILED";
    WindowManager::CreateAndOpen<UIEquipmentSynthesisResultDialog>(index, {},
                                                                   [=](UIEquipmentSynthesisResultDialog& dialog) {
                                                                       dialog.ActionOnClose = onClose;
                                                                       dialog.Setup(outcome, message);
                                                                   });
}

void UIEquipmentSynthesisResultDialog::Setup(const Outcome& outcome, const char* message) {
    Start(ShowEffect(outcome.Result == State::success));
    std::uint64_t made = 0;
    for (const auto& product : outcome.Products)
        made += product.count;
    resultDescriptionLabel->text =
        TextOf(message) +
        (outcome.Result == State::success ? "\n" + FormatText(TextOf("DIC_ITEM_MERGE_MADE"), made) : "");
    Items sums;  // in the order of their first ones
    for (const auto& product : outcome.Products) {
        const auto same =
            std::find_if(sums.begin(), sums.end(), [&](const auto& sum) { return sum.itemcode == product.itemcode; });
        if (same == sums.end() || ItemKind::Of(product.itemcode).store == ItemKind::NorwendParts)  // one by one
            sums.push_back(product);
        else
            same->count += product.count;
    }
    cells_.Show(grid, resultCellTemplate, sums, [&](UICommonSynthesisResultCell& cell, const auto& sum) {
        cell.Setup(ItemTableHelper::GetItemData(sum.itemcode, true), sum.count, sums.size() < 2);
    });
    scrollView->ResetPosition();
}
// Whoever is in a hurry sees at once what has been made.
void UIEquipmentSynthesisResultDialog::OnClickClose() {
    if (!forge || !forge->IsPlaying())
        return Close();
    const auto strokes = forge->GetState(forge->DefaultClip());
    strokes->time = strokes->Length();
}
Routine UIEquipmentSynthesisResultDialog::ShowEffect(bool isSuccess) {
    co_await Until([this] { return !forge || !forge->IsPlaying(); });
    if (forge && isSuccess)
        PlaySE(Sound::SEID::PartsEvolution);
    scrollView->ResetPosition();  // the products have their size now
    resultEffect->Play(isSuccess ? Norwend::EffectID::ItemSynthesisSuccessEffect
                                 : Norwend::EffectID::ItemSynthesisFailedEffect);
}
