/*
 * Sorts parts and picks a cover for a chosen style of play. Order filters the parts by category,
 * sorts each group by one value of its table row and joins the groups in the sequence that the
 * type asks for; Cover takes the best owned cover by one value. Both read the rows through
 * ExtendData without a check, so what they are given has to carry them.
 */
#include "RecommendedAccessories.h"

#include <algorithm>

#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRecomendCategory.h"
#include "masterdata/NorwendCoverData.h"

using Category = NorwendData::NorwendBattleRecomendCategory;
using Norwend::Models::NorwendBattleModel;
using Row = NorwendData::NorwendBattlePartsData;

static const Row& RowOf(const RecommendedAccessories::Part& part) {
    return *part->ExtendData.NorwendBattlePartData;
}
template <class T>
static void SortDown(RecommendedAccessories::Parts& parts, T Row::*value) {
    // Stable, so parts with equal values keep the order they came in.
    std::ranges::stable_sort(parts, std::greater(), [value](const auto& part) { return RowOf(part).*value; });
}

RecommendedAccessories::Parts RecommendedAccessories::Order(const Parts& parts, std::size_t place) const {
    Parts order;
    const auto append = [&](Category category, auto value) {
        // Tested before a group, not within it, so the result may be longer than count. With count
        // 3, two Hp and four Speed parts give six, and the next group is left out.
        if (order.size() >= count)
            return;
        Parts group;
        std::ranges::copy_if(parts, std::back_inserter(group),
                             [category](const Part& part) { return RowOf(part).recomendCategory == category; });
        SortDown(group, value);
        order.insert(order.end(), group.begin(), group.end());
    };
    switch (type) {
        case RecomendAccessoryType::Light:
            append(Category::Speed, &Row::charaSpeedCorretcion);
            append(Category::Hp, &Row::hp);
            break;
        case RecomendAccessoryType::Half:
            if (place < halfHpPlaces) {
                append(Category::Hp, &Row::hp);
                append(Category::Speed, &Row::charaSpeedCorretcion);
                append(Category::Light, &Row::defense);
            } else {
                append(Category::Light, &Row::defense);
                append(Category::Hp, &Row::hp);
                append(Category::Speed, &Row::charaSpeedCorretcion);
            }
            // Mixes the groups by health alone; place decides which groups got in before count was
            // reached, and which comes first among equals.
            SortDown(order, &Row::hp);
            break;
        case RecomendAccessoryType::Heavy:
            append(Category::Heavy, &Row::defense);
            append(Category::Light, &Row::defense);
            append(Category::Hp, &Row::hp);
            append(Category::Speed, &Row::charaSpeedCorretcion);
            break;
    }
    return order;
}

std::uint64_t RecommendedAccessories::Cover() const {
    const auto covers =
        NorwendBattleModel::Get().InventoryCoverExtendInventoryInfoDict.Select([](auto&) { return true; });
    const auto best = std::ranges::max_element(covers, {}, [this](const NorwendBattleModel::CoverInfo& cover) {
        const auto& row = *cover->ExtendData.NorwendBattleCoverData;
        // Light and Half both go by speed. The cast gives the two branches one type.
        return type == RecomendAccessoryType::Heavy ? static_cast<float>(row.defense) : row.speed;
    });
    return best == covers.end() ? 0 : (*best)->ExtendData.NorwendTableData->code;
}
