/*
 * Turns the server's result of an automatic search into lists ready for display. The constructor
 * merges equal items, sorts items and monsters, and keeps the experience changes in the order
 * received. Characters are held by serial and looked up in the inventory when InventoryInfo is
 * called.
 */
#include "AutoSearchResultModel.h"

#include <algorithm>

#include "masterdata/StackItem.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/autosearch_result_struct.h"

namespace Norwend::Models {

Shared<CharacterInventoryInfo> AutoSearchResultCharcterExpInfo::InventoryInfo() const {
    return ItemInventoryModel::Get().GetCharacterFromSerial(serial);
}

AutoSearchResultModel::AutoSearchResultModel(const Network::mission_protocol::autosearch_result_struct& result)
    : checkSecond(result.checksecond), EarnedExperience(result.experience), EarnedGold(result.gold) {
    for (const auto& reward : result.reward) {
        // A further reward with the same itemcode adds to the entry already there: a count of 3
        // and a reward of 2 make 5.
        const auto known = std::find_if(EarnedStackedItems.begin(), EarnedStackedItems.end(),
                                        [&](const auto& item) { return item.ItemCode == reward.itemcode; });
        if (known == EarnedStackedItems.end())
            EarnedStackedItems.emplace_back(reward);
        else
            known->Count += reward.count;
    }
    // Being stable, the sort leaves items with equal indexes in the order of the rewards.
    std::stable_sort(EarnedStackedItems.begin(), EarnedStackedItems.end(), [](const auto& a, const auto& b) {
        return Zoz::OrEmpty(a.Data).index < Zoz::OrEmpty(b.Data).index;
    });
    // Monsters aren't merged: two of one code stay two entries, which the sort below puts side by
    // side.
    for (const auto& monster : result.monster)
        EarnedMonsters.push_back(std::make_shared<CharacterInventoryInfo>(monster));
    std::stable_sort(EarnedMonsters.begin(), EarnedMonsters.end(),
                     [](const auto& a, const auto& b) { return a->ItemCode < b->ItemCode; });
    for (const auto& character : result.characters)
        ExpResults.push_back({character.searialid, character.oldexp, character.newexp});
}

// checkSecond is left out, so a result that has nothing but that counts as empty.
bool AutoSearchResultModel::IsEmpty() const {
    return ExpResults.empty() && EarnedStackedItems.empty() && EarnedMonsters.empty() && !EarnedGold &&
           !EarnedExperience;
}

}  // namespace Norwend::Models
