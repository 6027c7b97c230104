#include "GroupSynthesisWindow.h"

#include <algorithm>
#include <cmath>

#include "EquipmentSynthesisCells.h"
#include "SynthesisQuestions.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void GroupSynthesisWindow::OnWake() {
    for (auto* cell : {successResultCell.Get(), failedResultCell.Get()})
        cell->OnUpdateResultCellNotify = {this, &Me::UpdateSynthesisButtonState};
}
void GroupSynthesisWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnUpdateInventory);
}
// The question ends with the window.
void GroupSynthesisWindow::Closed() {
    UIUtility::SetActive(confirmWindow, false);
    ItemSynthesisWindowBase::Closed();
}

void GroupSynthesisWindow::ClearAll() {
    groupId_ = 0;
    productCount_ = 1;
    materials_.clear();
    successResultCell->Clear();
    failedResultCell->Clear();
    ShowProductCount();
}

// ---- Materials

int GroupSynthesisWindow::Total() const {
    int total = 0;
    for (const auto& material : materials_)
        total += material.count;
    return total;
}
std::size_t GroupSynthesisWindow::Places() const {
    constexpr std::size_t kLeast = 3;
    return std::max(kLeast, materials_.size());
}
SynthesisModel::Codes GroupSynthesisWindow::Codes() const {
    SynthesisModel::Codes codes;
    for (const auto& material : materials_)
        codes.push_back(material.item.Code);
    return codes;
}
GroupSynthesisWindow::Material* GroupSynthesisWindow::Find(std::uint64_t code) {
    const auto found = std::find_if(materials_.begin(), materials_.end(),
                                    [=](const Material& material) { return material.item.Code == code; });
    return found == materials_.end() ? nullptr : &*found;
}

// From what is used most, and of that from what there is least.
void GroupSynthesisWindow::GiveBack() {
    std::vector<Material*> order;
    for (auto& material : materials_)
        order.push_back(&material);
    const auto rank = [](const Material* material) {
        return std::pair(-material->count, UIItemSynthesisMaterialCell::CountOf(material->item));
    };
    std::stable_sort(order.begin(), order.end(), [&](const auto* a, const auto* b) { return rank(a) < rank(b); });
    for (auto* material : order)
        if (Missing() < 0)
            material->count = std::max(material->count + Missing(), 0);
    std::erase_if(materials_, [](const Material& material) { return material.count == 0; });
}

// Before the first one is there, a single place is open.
void GroupSynthesisWindow::ShowMaterials() {
    isShowingMaterials_ = true;
    const std::size_t places = Places();
    while (cells_.size() < places) {
        auto& cell = *UIUtility::Instantiate(materialsCellTable, synthesisMaterialCellTemplate);
        cell.OnTouchIcon = {this, &Me::OnTouchMaterial};
        cell.OnUpdateUseCountNotify = {this, &Me::OnMaterialCounts};
        cell.RoomForMore = {this, [this, &cell] { return std::max(Missing() + cell.UseCount(), 0); }};
        cells_.emplace_back(cell);
    }
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        UIUtility::SetActive(cells_[i], i < places);
        cells_[i]->SetEditable(!materials_.empty() || i == 0);
        if (i < materials_.size())
            cells_[i]->SetupWithUseCount(materials_[i].item, materials_[i].count);
        else
            cells_[i]->Clear();
    }
    isShowingMaterials_ = false;
    currentCountLabel->text = AmountText(Total());
    currentCountLabel->color = Missing() > 0 ? unEnoughCurrentCountColor : enoughCurrentCountColor;
    maxCountFormatLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), Need());
    WhyGrey::EnableButton(recommendButton, !materials_.empty(), "DIC_WHY_CHOOSE_FIRST_MATERIAL");
    UpdateSynthesisButtonState();
}

void GroupSynthesisWindow::OnTouchMaterial(UIItemSynthesisMaterialCell& cell) {
    const auto place =
        std::find_if(cells_.begin(), cells_.end(), [&](const auto& shown) { return shown.Get() == &cell; });
    if (place == cells_.end() || !(*place)->IsEditable())
        return;
    if (cell.IsEmpty())
        return OnClickAddMaterial();
    materials_.erase(materials_.begin() + (place - cells_.begin()));
    if (materials_.empty())
        ClearAll();
    else
        ShowMaterials();
}
void GroupSynthesisWindow::OnMaterialCounts() {
    if (isShowingMaterials_)
        return;
    for (std::size_t i = 0; i < materials_.size(); ++i)
        materials_[i].count = cells_[i]->UseCount();
    ShowMaterials();
}

void GroupSynthesisWindow::OnUpdateInventory() {
    const auto owned = [](const Material& material) { return UIItemSynthesisMaterialCell::CountOf(material.item); };
    if (std::erase_if(materials_, [&](const Material& material) { return owned(material) == 0; }) && materials_.empty())
        return ClearAll();
    for (auto& material : materials_)
        material.count = std::clamp(material.count + Missing(), 0, owned(material));
    ShowProductCount();
}

// ---- How many are made

int GroupSynthesisWindow::MaxProductCount() {
    return static_cast<int>(
        std::max(GameSettings::Get<std::uint32_t>("EQUIPMENT_SYNTHESIS_MAX_PRODUCT_COUNT", 0, "10"), 1u));
}
void GroupSynthesisWindow::SetProductCount(int count) {
    const int before = std::exchange(productCount_, std::clamp(count, 1, ProductLimit()));
    if (before != productCount_)
        Recommend();
    ShowProductCount();
}
void GroupSynthesisWindow::ShowProductCount() {
    productCountInput->SetValue(std::to_string(productCount_), false);
    const bool isOneAtATime = ProductLimit() == 1;
    productCountSlider->SetValue(
        isOneAtATime ? 1 : static_cast<float>(productCount_) / static_cast<float>(MaxProductCount()), false);
    productCountSlider->SetEnabled(!isOneAtATime);
    UIUtility::EnableButton(lessButton, productCount_ > 1);
    UIUtility::EnableButton(moreButton, productCount_ < ProductLimit());
    ShowResults();
    ShowMaterials();
}
void GroupSynthesisWindow::OnSliderValueChange() {
    SetProductCount(
        static_cast<int>(std::nearbyint(productCountSlider->Value() * static_cast<float>(MaxProductCount()))));
}
void GroupSynthesisWindow::OnDirectSetProductCount() {
    const auto wanted = ParseNumber<std::uint32_t>(productCountInput->Value());
    SetProductCount(wanted ? static_cast<int>(std::min(*wanted, 1000u)) : CountWithoutNumber());
}

// ---- Making them

void GroupSynthesisWindow::UpdateSynthesisButtonState() {
    const auto &success = *successResultCell, &failure = *failedResultCell;
    wishHint->SetActive(groupId_ && !(success.IsReady() && failure.IsReady()));
    const bool isChosen = Need() > 0 && Missing() == 0 && success.IsReady() && failure.IsReady();
    const bool isPossible = (success.Expected().Probability || failure.Expected().Probability) && IsPossible();
    price->Show(Price() * static_cast<std::uint64_t>(productCount_),
                isChosen && isPossible ? "" : TextOf(isChosen ? "DIC_WHY_LACKING" : "DIC_WHY_CHOOSE_MISSING"));
}
void GroupSynthesisWindow::Confirm(const Callback<>& onConfirmed) {
    std::vector<UICommonSynthesisConfirmWindow::Material> used;
    for (const auto& material : materials_) {
        const auto part = material.item.As<NorwendData::NorwendPartsData>();
        used.push_back({material.item, static_cast<std::uint32_t>(material.count), part ? part->level : 1u});
    }
    confirmWindow->Setup(used, productCount_, onConfirmed);
}
