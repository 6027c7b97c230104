#include "UINorwendPartsSynthesisWindow.h"

#include <algorithm>

#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/features/synthesis/EquipmentSynthesisCells.h"

COMPONENT(UINorwendPartsSynthesisWindow);
COMPONENT(UINorwendPartsSynthesisResultDialog);

using namespace Norwend::Models;
using Recipes = Norwend::Zoz::NorwendPartsConvertTableHelper;

void UINorwendPartsSynthesisWindow::OnShown() {
    GroupSynthesisWindow::OnShown();
    Follow(synthesisModel().OnRecvItemSynthesisResult, &Me::OnRecvItemSynthesisResult);
}
void UINorwendPartsSynthesisWindow::Open() {
    GroupSynthesisWindow::Open();
    ShowProductCount();
}
void UINorwendPartsSynthesisWindow::OnHidden() {
    run_.reset();
}
void UINorwendPartsSynthesisWindow::OnClickClose() {
    synthesisModel().EndInventorySynthesisMode();
    ClearAll();
    Close();
}

// ---- What is made of them

int UINorwendPartsSynthesisWindow::RequiredNumber() const {
    return static_cast<int>(Recipes::GetRequiredNumber(groupId_));
}
std::uint64_t UINorwendPartsSynthesisWindow::Price() const {
    return Recipes::GetPrice(groupId_);
}
void UINorwendPartsSynthesisWindow::ShowResults() {
    const auto part = materials_.empty() ? nullptr : materials_.front().item.As<Parts>();
    if (!part)
        return;
    constexpr std::uint32_t kSure = 100;
    const std::uint32_t rate = std::min(Recipes::GetSuccessRate(groupId_), kSure);
    const auto rarity = static_cast<std::int32_t>(part->rarity);
    successResultCell->Show({Recipes::GetOutgoingId(groupId_), rarity + 1, rate, false, part->category});
    failedResultCell->Show({groupId_, rarity, kSure - rate, false, part->category});
}

// ---- Materials

// The materials stay while others are picked for this window.
void UINorwendPartsSynthesisWindow::Setup(std::uint32_t serial, const Parts& itemData, std::uint64_t itemCode,
                                          std::uint32_t useCount) {
    auto& current = synthesisModel().CurrentItemSynthesisWindow;
    if (current != WindowIndex::NorwendPartsSynthesisWindow || itemData.groupId != groupId_)
        ClearAll();
    current = WindowIndex::NorwendPartsSynthesisWindow;
    groupId_ = itemData.groupId;
    Material* material = Find(itemCode);
    if (!material)
        material = &materials_.emplace_back(Material{itemData, 0});
    const int room = std::min(Missing() + material->count, UIItemSynthesisMaterialCell::CountOf(itemData));
    material->count = std::clamp(static_cast<int>(useCount), 0, std::max(room, 0));
    material->serial = serial;
    ShowProductCount();
}

// Tiles have all that can be done with a part.
void UINorwendPartsSynthesisWindow::OnClickAddMaterial() {
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    synthesisModel().IsFirstMaterialCellSelecting = materials_.empty();
    OpenInventory(InventoryTabType::NorwendParts, {this, &Me::OnInventory});
}
void UINorwendPartsSynthesisWindow::OnInventory(UIInventoryWindowBase& inventory) {
    if (materials_.empty())
        return synthesisModel().EndInventorySynthesisMode();
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
    synthesisModel().StartInventorySynthesisMode(inventory, groupId_, Codes());
}

// Of the others of the group, those come first of which there are most.
void UINorwendPartsSynthesisWindow::Recommend() {
    if (materials_.empty())
        return;
    if (Missing() < 0)
        GiveBack();
    const auto& owned = ItemInventoryModel::Get();
    std::vector<std::pair<std::size_t, Ptr<const Parts>>> candidates;
    for (const auto& [code, part] : OwnedNorwend::GetNorwendPartsItemInventoryInfoDictionaryByGroupId(groupId_))
        candidates.emplace_back(owned.FindNorwendParts(code).size(), part->Data);
    std::stable_sort(candidates.begin(), candidates.end(),
                     [](const auto& a, const auto& b) { return a.first > b.first; });
    for (const auto& [count, part] : candidates) {
        if (Missing() <= 0 || materials_.size() >= Places())
            return;
        Material* material = Find(part->code);
        const int free = OwnedNorwend::GetMaterialCount(part->code);
        if (material)
            material->count = std::min(free, material->count + Missing());
        else if (free)
            materials_.push_back({*part, std::min(free, Missing())});
    }
}
void UINorwendPartsSynthesisWindow::OnClickMaterialRecommend() {
    if (Missing())
        Recommend();
    ShowMaterials();
}

// ---- Making them

void UINorwendPartsSynthesisWindow::OnClickStartSynthesis() {
    if (price->Pay())
        Confirm({this, &Me::StartSynthesis});
}
void UINorwendPartsSynthesisWindow::StartSynthesis() {
    run_ = std::make_unique<Run>();
    Run& run = *run_;
    run.Required = static_cast<std::size_t>(RequiredNumber());
    run.Success = successResultCell->ItemData().Code;
    run.Failure = failedResultCell->ItemData().Code;
    for (auto& material : materials_) {
        auto serials = OwnedNorwend::GetMaterialSerialList(material.item.Code);
        std::stable_partition(serials.begin(), serials.end(),
                              [&](std::uint32_t serial) { return serial == material.serial; });
        serials.resize(std::min(serials.size(), static_cast<std::size_t>(material.count)));
        for (const std::uint32_t serial : serials)
            run.Materials.emplace_back(serial, material.item.Code);
        material.serial = 0;
    }
    run.Waiting.Begin();
    SendRequestNorwendPartsSynthesis();
}

// As long as there are materials; then the player sees what has come of them.
void UINorwendPartsSynthesisWindow::SendRequestNorwendPartsSynthesis() {
    auto& materials = run_->Materials;
    if (run_->Required && materials.size() >= run_->Required) {
        const auto end = materials.begin() + static_cast<std::ptrdiff_t>(run_->Required);
        const decltype(run_->Materials) used(materials.begin(), end);
        materials.erase(materials.begin(), end);
        return synthesisModel().SendRequestNorwendPartsSynthesis(run_->Success, run_->Failure, used);
    }
    const Results received = std::move(run_->Received);
    run_.reset();
    if (!received.empty())
        UIEquipmentSynthesisResultDialog::Show(
            UIEquipmentSynthesisResultDialog::Outcome(received), "DIC_PARTS_SYNTHESIS_RESULT_WINDOW_SUCCESS",
            "DIC_PARTS_SYNTHESIS_RESULT_WINDOW_FAILED", {}, WindowIndex::NorwendPartsSynthesisResultDialog);
}
void UINorwendPartsSynthesisWindow::OnRecvItemSynthesisResult(const Results& results) {
    if (!run_)
        return;
    if (results.empty())
        run_->Materials.clear();
    else
        run_->Received.push_back(results.front());
    SendRequestNorwendPartsSynthesis();
}
