/*
 * Flattens the nested drop tables of a battle into one list of item codes without duplicates, in
 * the order they are first met, and shows its beginning in a row of icons. AddDrop walks the
 * tables, and Add decides what enters the list.
 */
#include "DropItems.h"

#include <algorithm>

#include "masterdata/BattleTableData.h"
#include "masterdata/CardData.h"
#include "masterdata/DropData.h"
#include "masterdata/DropItemData.h"
#include "masterdata/lookups/Cards.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Zoz;

DropItems::DropItems(Ptr<const NorwendData::BattleTableData> battle) {
    std::set<std::uint64_t> seen;
    for (const std::uint64_t code : OrEmpty(battle).dropCodes)
        AddDrop(code, seen);
}
// A drop holds items and other drops, perhaps even itself.
void DropItems::AddDrop(std::uint64_t code, std::set<std::uint64_t>& seen) {
    if (ItemTableHelper::ExistItemData(code))
        return Add(code);
    // The set ends loops: if drop 10 holds item 5 and drop 11, and drop 11 holds drop 10 again,
    // the second visit to 10 stops here and the list is just 5.
    if (seen.insert(code).second)
        for (const auto& item : OrEmpty(Tables().DropTable.Find(code)).items)
            AddDrop(item.code, seen);
}

static bool AreSame(std::uint64_t one, std::uint64_t other) {
    const auto card = CardTableHelper::GetCardData(one), otherCard = CardTableHelper::GetCardData(other);
    return one == other ||
           (card && otherCard && card->baseCode == otherCard->baseCode && card->rarity == otherCard->rarity);
}
// Code 0 is ignored. Of two cards that count as the same, the first one stays.
void DropItems::Add(std::uint64_t itemCode) {
    if (itemCode && std::none_of(codes_.begin(), codes_.end(), [=](auto code) { return AreSame(code, itemCode); }))
        codes_.push_back(itemCode);
}

void DropItems::ShowIn(const BoundList<UIItemDataIcon>& icons) const {
    // With 3 codes and 5 icons the last two are switched off; with 8 codes the last three aren't
    // shown.
    for (std::size_t i = 0; i < icons.size(); ++i) {
        icons[i].GetObject().SetActive(i < codes_.size());
        if (i < codes_.size())
            icons[i].Setup(ItemTableHelper::GetItemData(codes_[i], true));
    }
}
