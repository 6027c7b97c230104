/*
 * Counts the materials that are left beside the orders already listed, rates what a character
 * could make, and proposes further orders. The counts live in stackItemInfoCache_, a working copy
 * of the inventory that UpdateStackItemCache resets and reduces by the listed orders.
 * CreateDuplicateProudctData does this first, then filters the copy by need and chosen rarity and
 * lets SmithingProposals take from it order by order. The entries are shared, so what a proposal
 * uses is also gone from the cache.
 */
#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/smithing/EquipSmithingModel.h"

// What the smithy does with materials: counting them, choosing them, and proposing orders.

namespace Norwend::Models {

using Smithy = EquipSmithingModel;

// Three things must hold: the character produces equipment at all, the item is among those it can
// make, and at least one of its product steps has a rate for the item's rarity.
bool EquipSmithingModel::CheckCanProduce(std::uint64_t baseCharacterCode, std::uint64_t itemCode) {
    if (!Zoz::OrEmpty(Zoz::CharacterTableHelper::GetBaseCharacterData(baseCharacterCode)).canProduceEquipment)
        return false;
    const auto items = Zoz::ItemTableHelper::GetCharacterProducibleItems(baseCharacterCode);
    const auto item = std::find_if(items.begin(), items.end(), [=](const auto& row) { return row->code == itemCode; });
    if (item == items.end())
        return false;
    const auto products = Zoz::EquipProductTableHelper::GetEquipProductData(baseCharacterCode);
    return std::any_of(products.begin(), products.end(), [&](const auto& product) {
        return product.rarity.Find(static_cast<std::uint32_t>((*item)->rarity)) != 0;
    });
}

// ---- What is left

Smithy::StackItems& EquipSmithingModel::StackItemInfoCache() {
    using enum NorwendData::StackItem::Category;
    if (stackItemInfoCache_)
        return *stackItemInfoCache_;
    StackItems& left = stackItemInfoCache_.emplace();
    // New objects are made with their own count, so that subtracting from them leaves the
    // inventory as it is. Items with a count of 0 are left out, so a missing entry means that none
    // is owned.
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        if (item->Count && (item->Data->category == Material || item->Data->category == Other))
            left[code] = std::make_shared<StackItemInventoryInfo>(code, item->Count);
    return left;
}

// The need is summed over all orders before it is compared: with 5 owned, two orders of 3 each
// need 6 and fail. After a failure the counts may be partly reduced; the next call starts again
// from the inventory.
bool EquipSmithingModel::UpdateStackItemCache(const Queue& expectingProducts, const Callback<>& onError) {
    stackItemInfoCache_.reset();
    OrderedMap<std::uint64_t, std::uint32_t> used;
    for (const auto& product : expectingProducts)
        if (product.characterbasecode)
            for (const auto& item : product.stackitems)
                used[item.itemcode] += item.count;
    for (const auto& [code, count] : used) {
        const auto* item = StackItemInfoCache().Find(code);
        if (!item || (*item)->Count < count) {
            onError();
            return false;
        }
        (*item)->Count -= count;
    }
    return true;
}

// ---- The mark on a character

Smithy::BadgeType EquipSmithingModel::CreateEquipSmithingBadgeType(const Position& info) {
    // Unset for a character without a row of materials, so it must be checked before the loop
    // below reads it.
    if (!info.MaterialInfos)
        return BadgeType::None;
    const StackItems& owned = StackItemInfoCache();
    std::uint32_t point = 0;
    bool isBestEnough = true;
    for (const auto& material : *info.MaterialInfos) {
        const auto& items = SmithingMaterialsOfType(material.MaterialType);
        // The list is sorted by points, so the best rarity is that of the item with the most
        // points.
        const std::uint32_t bestRarity = items.empty() ? 0 : items.front()->rarity;
        std::uint64_t count = 0, bestCount = 0;
        for (const auto& row : items) {
            const auto* item = owned.Find(row->id);
            if (!item)
                continue;
            // Only as many as are needed give points, the best first. For 10 needed, with 4 at 30
            // points and 20 at 10 points, that is 4 * 30 + 6 * 10 = 180. The check also keeps the
            // unsigned difference from wrapping around once count has passed the amount.
            if (count < material.Amount)
                point += row->productPoint *
                         static_cast<std::uint32_t>(std::min<std::uint64_t>((*item)->Count, material.Amount - count));
            count += (*item)->Count;
            if (row->rarity == bestRarity)
                bestCount += (*item)->Count;
        }
        if (count < material.Amount)
            return BadgeType::None;
        // Special needs enough of the best rarity in every kind; one kind that has to be filled up
        // with lesser items makes it Normal.
        isBestEnough = isBestEnough && bestCount >= material.Amount;
    }
    // The bonus is applied to the sum over all kinds, not to each kind.
    if (!info.IsCraftable(CalculateBonusMaterialPoint(point)))
        return BadgeType::None;
    return isBestEnough ? BadgeType::Special : BadgeType::Normal;
}

// ---- Which rarities the player gives away

MaterialTypeRarityInfo& EquipSmithingModel::GetSelectedMaterialTypeRarityInfo(std::uint64_t type) {
    // The first type is the key, the second goes to the constructor. An entry is built only if
    // there is none yet, so an earlier choice of the player is kept and a new one starts with all
    // rarities.
    return SmithingMaterialTypeFilter.try_emplace(type, type).first->second;
}
bool EquipSmithingModel::IsMaterialAvailableInFilter(const NorwendData::StackItem& item) {
    return GetSelectedMaterialTypeRarityInfo(item.materialType).CurrentRarity >= item.rarity;
}

// ---- Proposals

namespace {

// Takes materials for one order after another, the rarest first.
class SmithingProposals {
public:
    // Items of equal rarity keep the order they came in. The position is held by reference and
    // must outlive this object.
    SmithingProposals(const Smithy::Position& position, std::vector<Shared<StackItemInventoryInfo>> items)
        : position_(position), items_(std::move(items)) {
        std::stable_sort(items_.begin(), items_.end(),
                         [](const auto& a, const auto& b) { return a->Data->rarity > b->Data->rarity; });
    }

    // Null when the materials aren't enough for one more. Nothing is used up yet.
    std::optional<SmithingProductQueueInfo> Next() const {
        // Works on a local proposal, so giving up halfway changes no counts. MaterialInfos must be
        // set, which the caller checks beforehand.
        SmithingProductQueueInfo proposal;
        proposal.product.characterbasecode = position_.CharacterBaseCode;
        for (const auto& material : *position_.MaterialInfos)
            if (!Take(material, proposal))
                return std::nullopt;
        return proposal;
    }
    // Expects a proposal from Next with no other use in between; then Take has already kept each
    // amount within the count, and the subtraction can't go below zero.
    void Use(const SmithingProductQueueInfo& proposal) {
        for (const auto& item : items_)
            item->Count -= TakenOf(proposal, item->ItemCode);
    }

private:
    // Sums over all entries, as one item can stand in a proposal more than once if two needs are
    // of the same kind.
    static std::uint32_t TakenOf(const SmithingProductQueueInfo& proposal, std::uint64_t itemCode) {
        std::uint32_t taken = 0;
        for (const auto& item : proposal.product.stackitems)
            taken += item.itemcode == itemCode ? item.count : 0;
        return taken;
    }
    bool Take(const EquipSmithingMaterialInfo& material, SmithingProductQueueInfo& proposal) const {
        std::uint32_t needed = material.Amount;
        for (const auto& item : items_) {
            if (item->Data->materialType != material.MaterialType)
                continue;
            // What this proposal has already taken is not yet off the count, so it is subtracted
            // here. With 5 needed, a count of 8 and 6 taken before, 2 are added and 3 are still to
            // be found among the next items.
            const std::uint32_t count = std::min(needed, item->Count - TakenOf(proposal, item->ItemCode));
            if (!count)
                continue;
            proposal.product.stackitems.push_back({item->ItemCode, count});
            proposal.materialPoint += item->Data->productPoint * count;
            needed -= count;
        }
        return !needed;
    }

    const Smithy::Position& position_;
    std::vector<Shared<StackItemInventoryInfo>> items_;
};

}  // namespace

std::size_t EquipSmithingModel::UpdateDuplicateProductList(const Position& positionInfo, const Queue& listingProducts) {
    CurrentDuplicateProductList = CreateDuplicateProudctData(positionInfo, listingProducts);
    return CurrentDuplicateProductList.size();
}

std::vector<SmithingProductQueueInfo> EquipSmithingModel::CreateDuplicateProudctData(const Position& positionInfo,
                                                                                     const Queue& listingProducts) {
    // Cleared first, so that no reason from an earlier call remains when this one returns early.
    DuplicateErrorReason.clear();
    std::vector<SmithingProductQueueInfo> proposals;
    const auto level = NorwendFacilityInstallModel::Get().EquipmentProductFacilityLevel();
    // The order matters: the level is tested before it is read, and the counts are rebuilt only
    // when everything else holds. The candidates below depend on that rebuild.
    if (!level || !Zoz::Tables().NorwendProductLevelTable.Contains(*level) || !positionInfo.MaterialInfos ||
        !UpdateStackItemCache(listingProducts))
        return proposals;

    std::vector<Shared<StackItemInventoryInfo>> candidates;
    for (const auto& [code, item] : StackItemInfoCache())
        if (item->Count && positionInfo.Needs(item->Data->materialType) && IsMaterialAvailableInFilter(*item->Data))
            candidates.push_back(item);
    SmithingProposals materials(positionInfo, std::move(candidates));
    const char* reason = "DIC_EQUIP_SMITHING_NO_CRAFTABLE_PRODUCT";
    // Orders already listed take up places too: with room for 5 and 3 listed, at most 2 are
    // proposed.
    while (proposals.size() + listingProducts.size() < CurrentProductAmount()) {
        const auto proposal = materials.Next();
        if (!proposal) {
            reason = "DIC_EQUIP_SMITHING_RECOMMENDED_NOT_ENOUGH";
            break;
        }
        // Has to end the loop: nothing was used, so Next would return the same proposal again and
        // again.
        if (!positionInfo.IsCraftable(CalculateBonusMaterialPoint(proposal->materialPoint)))
            break;
        // Must come before the next call of Next, which would otherwise hand out the same
        // materials twice.
        materials.Use(*proposal);
        proposals.push_back(*proposal);
    }
    // A reason is given only when there is no proposal at all; a list shorter than the free places
    // is still a success.
    if (proposals.empty())
        DuplicateErrorReason = Zoz::StringTableHelper::Get(reason);
    return proposals;
}

}  // namespace Norwend::Models
