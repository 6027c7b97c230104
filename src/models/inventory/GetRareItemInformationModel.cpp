#include "GetRareItemInformationModel.h"

#include <algorithm>

#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Items.h"

namespace Norwend::Models {

GetRareItemInformationModel::GetRareItemInformationModel()
    : checkRarity_(Zoz::GameSettingsHelper::FieldGetRareitemInformationRarity()) {
    using Row = NorwendData::GetRareItemInformationData;
    for (const Row& row : Zoz::OrEmpty(Zoz::Tables().PartialData).GetRareItemInformationTable)
        if (row.judgeType == static_cast<std::uint32_t>(Row::eJudgeType::positive))
            positiveList_.push_back(row.itemCode);
        else if (row.judgeType == static_cast<std::uint32_t>(Row::eJudgeType::negative))
            negativeList_.push_back(row.itemCode);
}

void GetRareItemInformationModel::AddItem(std::uint64_t code, std::uint32_t count) {
    const auto isIn = [code](const auto& list) { return std::find(list.begin(), list.end(), code) != list.end(); };
    const auto item = Zoz::ItemTableHelper::GetItemData(code, Zoz::DataUtility::ToCodeToken(code), true);
    if (!item || isIn(negativeList_))
        return;
    if (item.Rarity >= static_cast<std::int64_t>(checkRarity_) || isIn(positiveList_))
        getItemList[code] += count;
}

}  // namespace Norwend::Models
