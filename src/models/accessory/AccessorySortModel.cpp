/*
 * Orders lists of accessories, either by a key that the player picks or by their abilities after
 * the inventory filter. Both ways give each accessory a rank and leave the work to one stable
 * sort, so equal ranks keep the order of the input. The input list isn't changed; the result is a
 * new list that shares the same accessories.
 */
#include "AccessorySortModel.h"

#include <algorithm>
#include <limits>
#include <tuple>

#include "masterdata/AccessoryAbilityData.h"
#include "models/inventory/InventoryFilterModel.h"

namespace Norwend::Models {

using Accessories = AccessorySortModel::Accessories;

// Each accessory's rank is worked out once.
template <class Rank, class Before>
static Accessories Sorted(const Accessories& accessories, Rank rankOf, Before before) {
    // The call to front() stands inside decltype and is never run, so an empty list is fine.
    std::vector<std::pair<decltype(rankOf(*accessories.front())), Shared<AccessoryInventoryInfo>>> ranked;
    ranked.reserve(accessories.size());
    for (const auto& accessory : accessories)
        ranked.emplace_back(rankOf(*accessory), accessory);
    // Only ranks are compared, never the pointers, which keeps ties in their input order.
    std::stable_sort(ranked.begin(), ranked.end(),
                     [&](const auto& a, const auto& b) { return before(a.first, b.first); });
    Accessories sorted;
    sorted.reserve(accessories.size());
    for (auto& [rank, accessory] : ranked)
        sorted.push_back(std::move(accessory));
    return sorted;
}

bool AccessorySortModel::IsDescending(Key key) {
    return key == Key::DefaultDesc || key == Key::RarityDesc || key == Key::LevelDesc;
}

Accessories AccessorySortModel::Sort(const Accessories& target, Key sortKey) {
    const auto rank = [sortKey](const AccessoryInventoryInfo& accessory) -> std::int64_t {
        switch (sortKey) {
            case Key::Default:
            case Key::DefaultDesc:
                return accessory.InventorySlotId();
            case Key::Rarity:
            case Key::RarityDesc:
                // Negated so that the plain key puts the highest first: rarities 3 and 5 rank -3
                // and -5, giving 5, 3, and RarityDesc gives 3, 5. Level is unsigned and must be
                // widened before the minus sign, or it would wrap.
                return -std::int64_t{accessory.Rarity()};
            case Key::Level:
            case Key::LevelDesc:
                return -std::int64_t{accessory.Level()};
            default:
                return 0;
        }
    };
    // Relies on the enum: keys that can be sorted by must stand before None.
    if (sortKey >= Key::None)
        throw std::invalid_argument("accessories have no such order");
    return IsDescending(sortKey) ? Sorted(target, rank, std::greater<>()) : Sorted(target, rank, std::less<>());
}

Accessories AccessorySortModel::FilterSort(const Accessories& target) {
    static constexpr auto last = std::numeric_limits<std::uint32_t>::max();
    // Compared from left to right: the lowest group among all abilities, then the higher value of
    // the first ability, its index, and the higher rarity. Two accessories of group 2 whose first
    // abilities have 5 and 8 come out as 8, 5.
    const auto rank = [](const AccessoryInventoryInfo& accessory) {
        std::uint32_t group = last;
        for (const auto& ability : accessory.Abilities)
            group = std::min(group, Zoz::OrEmpty(ability->Data()).group_id);
        // Without abilities there is no first element to read, and the group stays at the largest
        // number, which puts such an accessory at the end.
        const bool hasAny = !accessory.Abilities.empty();
        return std::tuple(group, hasAny ? -accessory.Abilities[0]->EffectValue : 0,
                          hasAny ? accessory.Abilities[0]->Index : last, -accessory.Rarity());
    };
    return Sorted(InventoryFilterModel::FilterAccessoryAbility(InventoryFilterModel::Get().Accessory, target), rank,
                  std::less<>());
}

}  // namespace Norwend::Models
