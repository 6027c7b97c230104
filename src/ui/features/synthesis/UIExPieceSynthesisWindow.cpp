#include "UIExPieceSynthesisWindow.h"

#include <algorithm>

#include "SynthesisChoiceList.h"
#include "UIEquipmentSynthesisResultDialog.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackedItemConvertData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIExPieceSynthesisWindow);
COMPONENT(UIExPieceSynthesisEquipmentSelectWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

const NorwendData::StackedItemConvertData& UIExPieceSynthesisWindow::Recipe() {
    return OrEmpty(StackedItemConvertTableHelper::GetStackedItemConvertData(
        GameSettingsHelper::ExEquipmentPieceSynthesisItemGroupCode()));
}

void UIExPieceSynthesisWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnUpdateInventory);
    SetDstItem(0);
}

// ---- What it takes, and what it gives

void UIExPieceSynthesisWindow::SetDstItem(std::uint64_t itemCode) {
    const auto& recipe = Recipe();
    const auto pieces = ItemTableHelper::GetItemData(GameSettingsHelper::ExEquipmentPieceSynthesisItemCode(), true);
    const auto owned = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(pieces.Code));
    srcItemIcon->Setup(pieces);
    srcNameLabel->text = pieces.Name.Str();
    UIUtility::SetLabelText(srcPossessionCountLabel, AmountText(owned));
    UIUtility::SetLabelText(srcSynthesizedCountLabel, AmountText(owned - std::min(owned, recipe.requiredNumber)));
    UIUtility::SetLabelText(srcRequireCountLabel, AmountText(recipe.requiredNumber));
    synthesisFailMsgLabel->text = FormatText(TextOf("DIC_CONVERSION_EQUIPMENT_PIECE_SYNTHESIS_SUCCESS_MSG_FORMAT"),
                                             recipe.successRate, pieces.Name, recipe.successValueCount);

    const auto equipment = ItemTableHelper::GetEquipment(itemCode);
    synthesizedEquipmentCode_ = equipment ? itemCode : 0;
    UIUtility::SetActive(dstItemIcon, equipment != nullptr);
    for (const auto& label :
         {dstNameLabel.Get(), dstPossessionCountLabel.Get(), dstSynthesizedCountLabel.Get(), dstSuccessRateLabel.Get()})
        label->text = "";
    if (equipment) {
        const auto before = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(itemCode));
        dstItemIcon->Setup(*equipment);
        dstNameLabel->text = equipment->name.Str();
        UIUtility::SetLabelText(dstPossessionCountLabel, AmountText(before));
        UIUtility::SetLabelText(dstSynthesizedCountLabel, AmountText(before + recipe.greatSuccessValueCount));
        dstSuccessRateLabel->text =
            FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE"), std::to_string(recipe.greatSuccessRate));
    } else {
        dstNameLabel->text = "Tap + to choose what to make.";
    }
    const bool isEnough = recipe.requiredNumber && owned >= recipe.requiredNumber;
    price->Show(recipe.price,
                isEnough && equipment ? "" : TextOf(isEnough ? "DIC_WHY_CHOOSE_MISSING" : "DIC_WHY_LACKING"));
}
void UIExPieceSynthesisWindow::OnClickSelectSynthesizedEquipment() {
    using Window = UIExPieceSynthesisEquipmentSelectWindow;
    if (synthesizedEquipmentCode_)
        SetDstItem(0);
    else
        WindowManager::CreateAndOpen<Window>({this, [this](Window& window) { window.Setup({this, &Me::SetDstItem}); }});
}

// ---- Making it

void UIExPieceSynthesisWindow::OnClickSynthesisEquipmentRequest() {
    if (price->Pay())
        Start(Make());
}
Routine UIExPieceSynthesisWindow::Make() {
    const std::uint64_t pieces = GameSettingsHelper::ExEquipmentPieceSynthesisItemCode();
    const SynthesisModel::Items used{{pieces, Recipe().requiredNumber}};
    const auto answer = SynthesisModel::SendRequestExPieceSynthesis(synthesizedEquipmentCode_, pieces, used);
    co_await answer;
    if (answer.Worked())
        OnRecvRecycleEquipment(std::get<0>(*answer));
}
void UIExPieceSynthesisWindow::OnRecvRecycleEquipment(const SynthesisModel::Results& results) {
    const UIEquipmentSynthesisResultDialog::Outcome outcome(results);
    if (outcome.HasProducts(false))
        UIEquipmentSynthesisResultDialog::Show(outcome,
                                               "DIC_CONVERSION_EQUIPMENT_PIECE_SYNTHESIS_RESULT_SUCCESS_MSG_FORMAT",
                                               "DIC_CONVERSION_EQUIPMENT_PIECE_SYNTHESIS_RESULT_FAILED_MSG_FORMAT");
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
}

// ---- The wish

void UIExPieceSynthesisEquipmentSelectWindow::Setup(const Callback<std::uint64_t>& onSelectedEquipment) {
    onSelectedEquipment_ = onSelectedEquipment;
    for (const auto& piece : {mainEquipment.Get(), subEquipment.Get()}) {
        piece->Setup({});
        piece->OnWished = {this, &UIExPieceSynthesisEquipmentSelectWindow::OnSelect};
    }
    SynthesisChoiceList::Characters characters;
    for (const auto& [serial, owned] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (owned->Data && !owned->Data->ungetable &&
            ItemTableHelper::HasConversionEquipment(owned->Data->baseCharacterCode))
            characters.push_back(owned->Data);
    SynthesisModel::Get().PopupType = SynthesisModel::ePopupType::hero;
    list->OnChosen = {this, &UIExPieceSynthesisEquipmentSelectWindow::OnClickCell};
    list->ShowCharacters(characters, {InventorySortKey::Default, InventorySortKey::Name, InventorySortKey::Rarity});
    UIDrama::PlayOnce("FLAG_TUTORIAL_EX_EQUIPMENT_SYNTHESIS",
                      GameSettingsHelper::TutorialSynthesisExEquipmentDramaCode(),
                      GameSettingsHelper::TutorialSynthesisExEquipmentDramaIndex(),
                      {.option = GameSettingsHelper::TutorialSynthesisExEquipmentDramaOption(),
                       .reset = GameSettingsHelper::TutorialSynthesisExEquipmentDramaReset()});
}
void UIExPieceSynthesisEquipmentSelectWindow::OnClickCell(const Item& item) {
    const auto pieces = ItemTableHelper::GetConversionEquipmentsAsItemData(
        OrEmpty(item.As<NorwendData::CharacterData>()).baseCharacterCode);
    const auto showFirst = [&](SynthesisProduct& product, bool isSub) {
        const auto first = std::find_if(pieces.begin(), pieces.end(),
                                        [=](const auto& piece) { return (piece->equipSlot != 0) == isSub; });
        UIUtility::SetActive(product, first != pieces.end());
        if (first != pieces.end())
            product.Setup(**first);
    };
    showFirst(*mainEquipment, false);
    showFirst(*subEquipment, true);
}
void UIExPieceSynthesisEquipmentSelectWindow::OnSelect(const Item& equipment) {
    onSelectedEquipment_(equipment.Code);
    Close();
}
void UIExPieceSynthesisEquipmentSelectWindow::Close() {
    SynthesisModel::Get().Filter = {};
    WindowBase::Close();
}
