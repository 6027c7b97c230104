/*
 * Makes new Norwend parts out of several of one group, with as many syntheses per confirmation as
 * the materials allow. Setup and Recommend fill materials_ with codes and counts, ShowResults puts
 * the two possible outcomes into cells, and Make reads the codes to request from those same cells.
 * Make then turns the counts into serials and sends one batch after another. Recipe, price and
 * candidates all hang on groupId_, so a change of group has to clear the materials.
 */
#include "UINorwendPartsSynthesisWindow.h"

#include <algorithm>

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/features/synthesis/EquipmentSynthesisCells.h"
#include "ui/windows/CommunicationWaiting.h"

COMPONENT(UINorwendPartsSynthesisWindow);
COMPONENT(UINorwendPartsSynthesisResultDialog);

using namespace Norwend::Models;
using Recipes = Norwend::Zoz::NorwendPartsConvertTableHelper;

void UINorwendPartsSynthesisWindow::Open() {
    GroupSynthesisWindow::Open();
    ShowProductCount();
}
void UINorwendPartsSynthesisWindow::OnClickClose() {
    // The selection mode is kept in the model and not in this window, so closing ends it
    // explicitly.
    synthesisModel().EndInventorySynthesisMode();
    ClearAll();
    Close();
}

// ---- What is made of them

int UINorwendPartsSynthesisWindow::RequiredNumber() const {
    // Signed, because the number missing can drop below 0, which Recommend tests for.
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
    // Held to 100, or the unsigned failure rate would wrap: 70 leaves 30 for failure, and 120
    // counts as 100 and leaves 0.
    const std::uint32_t rate = std::min(Recipes::GetSuccessRate(groupId_), kSure);
    const auto rarity = static_cast<std::int32_t>(part->rarity);
    // Success gives the outgoing group and one rarity more, failure the same group and rarity. The
    // first material supplies rarity and category for both.
    successResultCell->Show({Recipes::GetOutgoingId(groupId_), rarity + 1, rate, false, part->category});
    failedResultCell->Show({groupId_, rarity, kSure - rate, false, part->category});
}

// ---- Materials

// The materials stay while others are picked for this window.
void UINorwendPartsSynthesisWindow::Setup(std::uint32_t serial, const Parts& itemData, std::uint64_t itemCode,
                                          std::uint32_t useCount) {
    auto& current = synthesisModel().CurrentItemSynthesisWindow;
    // Has to be tested before the two assignments below, which would make both conditions false
    // and keep materials of another group.
    if (current != WindowIndex::NorwendPartsSynthesisWindow || itemData.groupId != groupId_)
        ClearAll();
    current = WindowIndex::NorwendPartsSynthesisWindow;
    groupId_ = itemData.groupId;
    Material* material = Find(itemCode);
    if (!material)
        material = &materials_.emplace_back(Material{itemData, 0});
    // The new count replaces the old one, so what this material already holds counts as room. With
    // 3 missing, 2 held and a CountOf of 4, the room is 4, and a useCount of 10 becomes 4.
    const int room = std::min(Missing() + material->count, UIItemSynthesisMaterialCell::CountOf(itemData));
    // With too many materials the room can be negative; it is raised to 0, since clamp needs an
    // upper bound that is not below the lower one.
    material->count = std::clamp(static_cast<int>(useCount), 0, std::max(room, 0));
    // Remembered so that Make uses this very piece before others of the same code.
    material->serial = serial;
    ShowProductCount();
}

void UINorwendPartsSynthesisWindow::OnClickAddMaterial() {
    synthesisModel().IsFirstMaterialCellSelecting = materials_.empty();
    OpenInventory(InventoryTabType::NorwendParts, {this, &Me::OnInventory});
}
void UINorwendPartsSynthesisWindow::OnInventory(UIInventoryWindowBase& inventory) {
    // Without a material there is no group to choose from, so the selection mode is ended, not
    // started.
    if (materials_.empty())
        return synthesisModel().EndInventorySynthesisMode();
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
    synthesisModel().StartInventorySynthesisMode(inventory, groupId_, Codes());
}

// Of the others of the group, those come first of which there are most.
void UINorwendPartsSynthesisWindow::Recommend() {
    if (materials_.empty())
        return;
    // Any surplus goes back first, so the loop below only has to add.
    if (Missing() < 0)
        GiveBack();
    const auto& owned = ItemInventoryModel::Get();
    std::vector<std::pair<std::size_t, Ptr<const Parts>>> candidates;
    for (const auto& [code, part] : OwnedNorwend::GetNorwendPartsItemInventoryInfoDictionaryByGroupId(groupId_))
        candidates.emplace_back(owned.FindNorwendParts(code).size(), part->Data);
    // The order goes by all pieces owned, but the number taken goes by GetMaterialCount, so even
    // the first candidate may have none to give. Equal counts keep the order of the dictionary.
    std::stable_sort(candidates.begin(), candidates.end(),
                     [](const auto& a, const auto& b) { return a.first > b.first; });
    for (const auto& [count, part] : candidates) {
        if (Missing() <= 0 || materials_.size() >= Places())
            return;
        Material* material = Find(part->code);
        // For a material already listed this limits the total and not just the addition: with 2
        // chosen, 3 missing and 4 free, the count becomes 4, and the next candidate can supply the
        // last one.
        const int free = OwnedNorwend::GetMaterialCount(part->code);
        if (material)
            material->count = std::min(free, material->count + Missing());
        else if (free)
            materials_.push_back({*part, std::min(free, Missing())});
    }
}
void UINorwendPartsSynthesisWindow::OnClickMaterialRecommend() {
    // Not 0 covers too few as well as too many, and Recommend deals with both.
    if (Missing())
        Recommend();
    ShowMaterials();
}

// ---- Making them

void UINorwendPartsSynthesisWindow::OnClickStartSynthesis() {
    // Nothing is confirmed or sent unless Pay returns true.
    if (price->Pay())
        Confirm({this, &Me::StartSynthesis});
}
void UINorwendPartsSynthesisWindow::StartSynthesis() {
    Start(Make());
}

// As long as there are materials; then the player sees what has come of them.
Routine UINorwendPartsSynthesisWindow::Make() {
    std::vector<std::pair<std::uint32_t, std::uint64_t>> left;  // serials and codes
    for (auto& material : materials_) {
        auto serials = OwnedNorwend::GetMaterialSerialList(material.item.Code);
        // Moves the picked piece to the front so that the cut below keeps it. From serials 5, 7
        // and 9, with 9 picked and a count of 2, the pieces 9 and 5 remain.
        std::stable_partition(serials.begin(), serials.end(),
                              [&](std::uint32_t serial) { return serial == material.serial; });
        // Without the min, resize would fill up a list that is too short with serials of 0.
        serials.resize(std::min(serials.size(), static_cast<std::size_t>(material.count)));
        for (const std::uint32_t serial : serials)
            left.emplace_back(serial, material.item.Code);
        material.serial = 0;
    }
    const auto required = static_cast<std::size_t>(RequiredNumber());  // for one part
    // Read before the first wait, so that a later change of the cells cannot switch the recipe
    // halfway.
    const std::uint64_t success = successResultCell->ItemData().Code, failure = failedResultCell->ItemData().Code;
    CommunicationWaiting::Hold all;
    all.Begin();
    Results received;
    // A required number of 0 would never use anything up and loop forever, hence the first test.
    // With 3 required and 8 pieces there are two requests, and 2 pieces stay unused.
    while (required && left.size() >= required) {
        const auto end = left.begin() + static_cast<std::ptrdiff_t>(required);
        const decltype(left) used(left.begin(), end);
        left.erase(left.begin(), end);
        const auto answer = SynthesisModel::SendRequestNorwendPartsSynthesis(success, failure, used);
        co_await answer;
        // Ends the run at the first failed or empty answer; results received up to then are still
        // shown.
        if (!answer.Worked() || std::get<0>(*answer).empty())
            break;
        received.push_back(std::get<0>(*answer).front());
    }
    all.End();
    if (!received.empty())
        UIEquipmentSynthesisResultDialog::Show(
            UIEquipmentSynthesisResultDialog::Outcome(received), "DIC_PARTS_SYNTHESIS_RESULT_WINDOW_SUCCESS",
            "DIC_PARTS_SYNTHESIS_RESULT_WINDOW_FAILED", {}, WindowIndex::NorwendPartsSynthesisResultDialog);
}
