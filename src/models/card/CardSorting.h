#pragma once
#include "models/card/CardInventoryInfo.h"
#include "models/inventory/InventoryFilterModel.h"

namespace Norwend::Models {

// How the player sorts his cards: each way rising, and right behind it falling. The numbers are stored.
enum class CardSortKey : std::int32_t {
    None,
    Default,
    DefaultDesc,
    Level,
    LevelDesc,
    Rarity,
    RarityDesc,
    TotalParameter,
    TotalParameterDesc,
    TotalParameterBonus,
    TotalParameterBonusDesc,
    Name,
    NameDesc,
    GetedAt,
    GetedAtDesc,
    ParamHp,
    ParamHpDesc,
    ParamPAtk,
    ParamPAtkDesc,
    ParamMAtk,
    ParamMAtkDesc,
    ParamPDef,
    ParamPDefDesc,
    ParamMDef,
    ParamMDefDesc
};

struct CardSorting {
    using Cards = std::vector<Shared<CardInventoryInfo>>;
    using CardFilter = InventoryFilterModel::CardFilter;

    static bool IsDescending(CardSortKey key) { return static_cast<std::int32_t>(key) % 2 == 0; }
    static CardSortKey Rising(CardSortKey key);  // the same way
    static CardSortKey Directed(CardSortKey key, bool isDescending);

    static Cards Filter(const Cards& cards, const CardFilter& filter);
    static void Sort(Cards& cards, CardSortKey key);  // what is alike keeps its order
};

}  // namespace Norwend::Models
