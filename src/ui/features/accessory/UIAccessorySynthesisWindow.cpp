#include "UIAccessorySynthesisWindow.h"

#include <algorithm>

#include "UIAccessoryCommonInfo.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/AccessoryRecyleData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/accessory_item_struct.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessorySynthesisMaterialCell);
COMPONENT(UIAccessorySynthesisWindow);
COMPONENT(UIAccessorySynthesisResultDialog);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- A material

void UIAccessorySynthesisMaterialCell::Setup(const Accessory& accessory) {
    UIUtility::SetActive(itemIcon, accessory != nullptr);
    UIUtility::SetActive(emptyIcon, !accessory);
    if (accessory)
        UIAccessoryCommonInfo::ShowIcon(*itemIcon, *accessory);
    UIUtility::SetLabelText(posessionNumLabel,
                            accessory ? ItemInventoryModel::Get().GetPossessionCount(accessory->ItemCode) : 0);
}

// ---- The window

void UIAccessorySynthesisWindow::OnWake() {
    Model::Get().OnRefresh.Add(this, &Me::RefreshAll);
    AddPlaces();
    for (std::uint32_t i = 0; i < places_.size(); ++i)
        places_[i]->OnClick = {this, [this, i] { OnClickCell(i); }};
}
// As many as any recipe wants.
void UIAccessorySynthesisWindow::AddPlaces() {
    for (auto& cell : materialCells)
        places_.emplace_back(cell);
    for (const auto& recipe : AllRows(Tables().PartialData->AccessoryRecycleTable))
        while (places_.size() < recipe->srcCount)
            places_.emplace_back(*UIUtility::InstantiateGetComponent<UIAccessorySynthesisMaterialCell>(
                materialCells[0].GetObject().GetParent(), materialCells[0]));
}
void UIAccessorySynthesisWindow::OnShown() {
    Follow(Model::Get().OnRcvAccessorySynthesis, &Me::OnMade);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnUpdateInventory);
}
// What nothing can be made of is not taken, and what was there before is gone.
void UIAccessorySynthesisWindow::Setup(const Accessory& accessory) {
    Model::Get().AddMaterial(accessory);
    RefreshAll();
}

// More than a recipe takes would be lost.
void UIAccessorySynthesisWindow::RefreshAll() {
    const auto& materials = Model::Get().Materials;
    const std::uint32_t needed = Model::Get().RecycleData.srcCount, chosen = Model::Get().SelectedmaterialNum();
    std::size_t free = needed ? needed - std::min(needed, chosen) : places_.size();
    for (std::uint32_t i = 0; i < places_.size(); ++i) {
        const auto* material = materials.Find(i);
        places_[i]->Setup(material ? *material : nullptr);
        UIUtility::SetActive(places_[i], material || free);
        if (!material && free)
            --free;
    }
    UIUtility::SetActive(recipeObject, Model::Get().IsSynthesisMode());
    UIUtility::SetActive(hintObject, !Model::Get().IsSynthesisMode());
    ShowResults();
    ShowPrice();
}
void UIAccessorySynthesisWindow::ShowResults() {
    const auto& model = Model::Get();
    if (std::exchange(destGroupID_, model.RecycleData.destGroupID) == model.RecycleData.destGroupID)
        return;
    results_.Show(destItemTable, baseDestCell, model.DestAccessories,
                  [](UIItemDataIcon& icon, const auto& accessory) { icon.SetupWithLevel(*accessory, 1); });
    destItemScroll->ResetPosition();
}
void UIAccessorySynthesisWindow::ShowPrice() {
    const auto& model = Model::Get();
    const auto& [cost, count] = std::tie(model.RecycleData.costCode, model.RecycleData.costCount);
    const auto owned = cost ? ItemInventoryModel::Get().GetPossessionCount(cost) : 0;
    const bool isPayable = static_cast<std::uint32_t>(owned) >= count;
    requireNumLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), model.RecycleData.srcCount);
    UIUtility::SetLabelText(currencyNumLabel, model.SelectedmaterialNum());
    currencyNumLabel->color = model.IsEnabledSynthesis() ? enoughColor : notEnoughColor;
    UIUtility::SetActive(priceIcon, cost != 0);
    if (const auto item = ItemTableHelper::GetItemData(cost, true))
        priceIcon->Set(*item.Icon);
    UIUtility::SetLabelText(priceLabel, AmountText(count));
    priceLabel->color = isPayable ? enoughColor : notEnoughColor;
    UIUtility::SetLabelText(currencyLabel, AmountText(owned));
    const bool isFilled = model.IsSynthesisMode() && model.IsEnabledSynthesis();
    WhyGrey::EnableButton(confirmButton, isPayable && isFilled,
                          isFilled                      ? "DIC_WHY_LACKING"
                          : model.SelectedmaterialNum() ? "DIC_WHY_CHOOSE_MORE"
                                                        : "DIC_WHY_CHOOSE_MATERIALS");
}

void UIAccessorySynthesisWindow::OnClickCell(std::uint32_t index) {
    auto& model = Model::Get();
    if (model.Materials.Contains(index))
        return model.RemoveMaterial(index);
    model.CellIndex = index;
    model.OpenInventoryWindow();
}

void UIAccessorySynthesisWindow::OnClickConfirm() {
    const auto item = ItemTableHelper::GetItemData(Model::Get().RecycleData.costCode, true);
    CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_ITEM_CONFIRM_CONSUME"), item.Name),
                                       {this, [] { Model::Get().SendRequestAccessoryRecycle(); }});
}
void UIAccessorySynthesisWindow::OnMade(const Norwend::Network::mission_protocol::accessory_item_struct& accessory) {
    WindowManager::CreateAndOpen<UIAccessorySynthesisResultDialog>(
        [made = Accessory::Make(accessory)](UIAccessorySynthesisResultDialog& dialog) { dialog.Setup(made); });
}

void UIAccessorySynthesisWindow::OnClickClose() {
    Model::Get().Reset();
    Close();
}

// ---- What was made

void UIAccessorySynthesisResultDialog::Setup(const UIAccessorySynthesisWindow::Accessory& accessory) {
    info->Setup(accessory);
    effect->Play(Norwend::EffectID::ItemSynthesisSuccessEffect);
}
