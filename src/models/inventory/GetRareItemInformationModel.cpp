/*
 * Gathers the rare items that the player finds and keeps their counts in the player preferences,
 * so they outlast the session. The constructor sorts the table's exceptions into two lists and
 * then reads the stored counts back. AddItem judges each find by these lists and the rarity limit,
 * and stores the whole map after every item it takes.
 */
#include "GetRareItemInformationModel.h"

#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "engine/Contains.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/GetRareItemInformationData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/lookups/Items.h"

namespace Norwend::Models {

static constexpr const char* kStored = "RareItemsFound";

// Two parallel lists: counts[i] belongs to codes[i].
struct RareItemsFound {
    std::vector<std::uint64_t> codes;
    std::vector<std::uint32_t> counts;
};
STORED_RECORD(RareItemsFound, codes, counts)

GetRareItemInformationModel::GetRareItemInformationModel()
    : checkRarity_(Zoz::GameSettingsHelper::FieldGetRareitemInformationRarity()) {
    using Row = NorwendData::GetRareItemInformationData;
    // Rows of any other judge type join neither list, which leaves the item to its rarity.
    for (const Row& row : Zoz::OrEmpty(Zoz::Tables().PartialData).GetRareItemInformationTable)
        if (row.judgeType == static_cast<std::uint32_t>(Row::eJudgeType::positive))
            positiveList_.push_back(row.itemCode);
        else if (row.judgeType == static_cast<std::uint32_t>(Row::eJudgeType::negative))
            negativeList_.push_back(row.itemCode);
    RareItemsFound found;
    ReadRecord(Zoz::NorwendPlayerPrefs::GetString(kStored), found);
    // The shorter list sets the limit: with 3 codes and 2 counts, two pairs are loaded.
    for (std::size_t i = 0; i < std::min(found.codes.size(), found.counts.size()); ++i)
        getItemList[found.codes[i]] = found.counts[i];
}
void GetRareItemInformationModel::Store() const {
    RareItemsFound found;
    for (const auto& [code, count] : getItemList) {
        found.codes.push_back(code);
        found.counts.push_back(count);
    }
    Zoz::NorwendPlayerPrefs::SetString(kStored, WriteRecord(found));
}

void GetRareItemInformationModel::AddItem(std::uint64_t code, std::uint32_t count) {
    const auto item = Zoz::ItemTableHelper::GetItemData(code, Zoz::DataUtility::ToCodeToken(code), true);
    // The negative list is asked first, so it wins over the positive one.
    if (!item || Contains(negativeList_, code))
        return;
    // With a limit of 4, an item of rarity 3 is dropped unless the positive list names it.
    if (item.Rarity < static_cast<std::int64_t>(checkRarity_) && !Contains(positiveList_, code))
        return;
    getItemList[code] += count;
    Store();
}

}  // namespace Norwend::Models
