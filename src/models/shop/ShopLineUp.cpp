/*
 * Works out which goods of a shop tab are shown and keeps the player's selection for a joint
 * purchase. Show() first finds the open lock group from all goods, then sorts them, drops what was
 * hidden when the tab was opened or what the tab's filter rejects, and last decides on steps whose
 * forerunner isn't sold out. The infos are shared with the caller, so the IsDeactivated flag set
 * here is seen wherever the same goods are used. The lock state and the hidden codes last between
 * calls, which is why a first Show() has to be `anew`.
 */
#include "ShopLineUp.h"

#include <algorithm>
#include <tuple>

#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/equipment/EquipmentFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Models {

using namespace Zoz;
using Filters = InventoryFilterModel;
using Infos = ShopLineUp::Infos;
using Token = Network::mission_protocol::enum_item_code_token;

// ---- Order

static bool IsOwnedCostume(const ShopModel::Item& item) {
    return DataUtility::ToCodeToken(item.itemCode) == Token::costume &&
           ItemInventoryModel::Get().HasItem(item.itemCode);
}

// Each rank is worked out once, then compared from left to right, with false before true: unsold
// goods come before sold out ones, costumes not yet owned before owned ones, then the lower lock
// group, the higher pickupState and the lower orderInList. The state is widened before it is
// negated, so that the sign can't overflow.
Infos ShopLineUp::Sorted(Infos goods) {
    using Rank = std::tuple<bool, bool, std::int32_t, std::int64_t, std::uint32_t>;
    std::vector<std::pair<Rank, Info>> ranked;
    for (auto& info : goods) {
        const Item& item = *info->Data;
        ranked.emplace_back(Rank(info->IsSoldOut(), IsOwnedCostume(item), item.lockConditionGroup,
                                 -std::int64_t{item.pickupState}, item.orderInList),
                            std::move(info));
    }
    // Compares ranks alone; goods of equal rank keep the order in which they came.
    std::stable_sort(ranked.begin(), ranked.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (std::size_t i = 0; i < ranked.size(); ++i)
        goods[i] = std::move(ranked[i].second);
    return goods;
}

// ---- Filters

static bool IsWanted(const Ptr<const NorwendData::ItemData>& equipment, std::int32_t races, std::int32_t weapons) {
    return !Filters::IsFilteringRace(races, equipment->species) &&
           !EquipmentFilterModel::IsFilteringWeaponType(weapons, equipment->equipSlot);
}

// A thing that is voted with bears the picture of whom it is for.
static bool IsWantedVote(const ShopModel::Item& item, std::int32_t races) {
    // The first person with this icon who has a character decides. An item whose icon leads to no
    // character is hidden, whatever the filter.
    for (const auto& person : PersonTableHelper::GetPersonsDataByIconCode(OrEmpty(item.icon).code))
        if (const auto character = CharacterTableHelper::GetCharacterDataByPersonCode(person->code))
            return !Filters::IsFilteringRace(races, character->species);
    return false;
}

bool ShopLineUp::ApplyFilter(const Item& item, std::uint32_t filterType) {
    using Type = Filters::FilterType;
    const auto& filters = Filters::Get();
    const bool isEquipment = DataUtility::ToCodeToken(item.itemCode) == Token::equipment;
    // Stays null for other goods and also for equipment that the table doesn't know, so both are
    // treated alike below.
    const auto equipment = isEquipment ? ItemTableHelper::GetEquipment(item.itemCode) : nullptr;
    switch (static_cast<Type>(filterType)) {
        case Type::PremiumShop: {
            const auto& filter = filters.PremiumShop;
            if (!equipment)
                return filter.OtherFilter == 0;
            // A race filter of 0 hides all equipment here, whereas the equipment shop leaves the
            // meaning of 0 to IsFilteringRace.
            return filter.RaceFilter != 0 && IsWanted(equipment, filter.RaceFilter, filter.EquipTypeFilter);
        }
        case Type::EquipmentShop:
            return !equipment ||
                   IsWanted(equipment, filters.EquipmentShop.RaceFilter, filters.EquipmentShop.EquipTypeFilter);
        case Type::VotingItemShop:
            return IsWantedVote(item, filters.VotingItemShop.RaceFilter);
        default:
            return true;
    }
}

// ---- Locked groups

void ShopLineUp::UpdateSoldOutProductsGroup(const Infos& goods) {
    // The map is ordered by group, so the search below finds the lowest group with something left.
    // A group counts as sold out when all its goods are: one unsold item turns its flag to false
    // for good.
    std::map<std::int32_t, bool> isSoldOut;
    for (const auto& info : goods)
        isSoldOut.try_emplace(info->Data->lockConditionGroup, true).first->second &= info->IsSoldOut();
    const auto open = std::find_if(isSoldOut.begin(), isSoldOut.end(), [](const auto& group) { return !group.second; });
    // With groups 1 and 2 sold out and 3 not, this gives 2 here and 3 as the released one. If the
    // lowest group is still open, or there are no goods, no group is sold out: -1. If all are sold
    // out, this is the last group and the released one falls back to 0.
    soldOutProductsGroup_ = open == isSoldOut.begin() ? -1 : std::prev(open)->first;
    releaseProductsGroup_ = open == isSoldOut.end() ? 0 : open->first;
}
// Follows stepShopCode backwards until a step is sold out or the chain begins, and returns the
// last step it reached. For a chain 1, 2, 3 with nothing bought, item 3 yields 1; once 1 is sold
// out it yields 2, and once 2 is sold out, null. A code that the table doesn't know also ends the
// walk with null.
Ptr<const ShopLineUp::Item> ShopLineUp::StepBefore(const Infos& goods, const Item& item) {
    const auto isSoldOut = [&](std::uint32_t code) {
        return std::ranges::any_of(
            goods, [=](const auto& info) { return info->Data->shopItemCode == code && info->IsSoldOut(); });
    };
    Ptr<const Item> first;
    std::uint32_t code = item.stepShopCode;
    // The limit on rounds ends the walk even if the codes in the table form a circle.
    for (std::size_t i = 0; i < goods.size() && code && !isSoldOut(code); ++i) {
        first = ShopTabLineUpItemTableHelper::Get(code);
        code = OrEmpty(first).stepShopCode;
    }
    return first;
}
bool ShopLineUp::HasLocks() const {
    // Looks at the shown goods, so a locked item that the filter hides doesn't count.
    return std::any_of(shown_.begin(), shown_.end(), [this](const auto& info) { return !IsUnlocked(*info->Data); });
}
bool ShopLineUp::IsFurtherThan(const ShopLineUp& before) const {
    // Both numbers must have risen. When the last group sells out, the released one drops to 0, so
    // that doesn't count as a further step.
    return soldOutProductsGroup_ > before.soldOutProductsGroup_ && releaseProductsGroup_ > before.releaseProductsGroup_;
}

// ---- What is shown

void ShopLineUp::Show(const Infos& goods, Tab tab, bool anew, const Infos& chosen) {
    const auto codesOf = [&](const Infos& infos, auto isMeant) {
        std::vector<std::uint32_t> codes;
        for (const auto& info : infos)
            if (isMeant(*info))
                codes.push_back(info->Data->shopItemCode);
        // isIn() searches by halves and needs the codes sorted.
        std::sort(codes.begin(), codes.end());
        return codes;
    };
    const auto isIn = [](const std::vector<std::uint32_t>& codes, std::uint32_t code) {
        return std::binary_search(codes.begin(), codes.end(), code);
    };
    UpdateSoldOutProductsGroup(goods);
    // Taken only when the tab is opened afresh. Between those calls the old list stays in use, so
    // an item that sells out meanwhile remains in view.
    if (anew)
        deactivatedItems_ = codesOf(goods, [](const auto& info) { return !info.IsVisible(); });
    const auto soldOut = codesOf(goods, [](const auto& info) { return info.IsSoldOut(); });
    const auto inPackage = codesOf(chosen, [](const auto&) { return true; });
    shown_.clear();
    for (const auto& info : Sorted(goods)) {
        const Item& item = *info->Data;
        if (isIn(deactivatedItems_, item.shopItemCode) || !tab || !ApplyFilter(item, tab->filterType))
            continue;
        // Set before the package is looked at: a step shown because its forerunner is chosen still
        // counts as deactivated, and CanBoughtItem() says no to it.
        info->IsDeactivated = item.stepShopCode && !isIn(soldOut, item.stepShopCode);
        if (!info->IsDeactivated || isIn(inPackage, item.stepShopCode))
            shown_.push_back(info);
    }
}

// ---- Several at once

int ShopPackage::NumberOf(const ShopModel::Item& item) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const auto& info) { return info->Data->shopItemCode == item.shopItemCode; });
    return found == items_.end() ? 0 : static_cast<int>(found - items_.begin()) + 1;
}
void ShopPackage::Add(const Info& info) {
    const auto limit = GameSettingsHelper::Get<std::uint32_t>("PACKAGEPURCHASE_SELECT_LIMIT", 0, "30");
    // An item that is already chosen, or one beyond the limit, is dropped without a word; callers
    // can check with NumberOf().
    if (!NumberOf(*info->Data) && items_.size() < limit)
        items_.push_back(info);
}
void ShopPackage::Remove(const ShopModel::Item& item) {
    // Copied first, because the item may belong to the very entry that is erased next.
    const std::uint32_t code = item.shopItemCode;
    std::erase_if(items_, [=](const auto& info) { return info->Data->shopItemCode == code; });
    const auto next = [&] {
        return std::find_if(items_.begin(), items_.end(),
                            [=](const auto& info) { return info->Data->stepShopCode == code; });
    };
    // Searches anew after each removal, as erasing makes iterators invalid. Code 0 is ruled out,
    // since goods without a forerunner carry 0 as stepShopCode and would all be taken for its
    // followers. The copied Info keeps the entry alive while the inner call erases it.
    for (auto step = next(); code && step != items_.end(); step = next())
        Remove(*Info(*step)->Data);
}

}  // namespace Norwend::Models
