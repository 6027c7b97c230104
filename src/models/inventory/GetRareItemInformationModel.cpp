#include "GetRareItemInformationModel.h"

#include "engine/Contains.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/GetRareItemInformationData.h"
#include "masterdata/NorwendDatabasePartial.h"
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
    const auto item = Zoz::ItemTableHelper::GetItemData(code, Zoz::DataUtility::ToCodeToken(code), true);
    if (!item || Contains(negativeList_, code))
        return;
    if (item.Rarity >= static_cast<std::int64_t>(checkRarity_) || Contains(positiveList_, code))
        getItemList[code] += count;
}

}  // namespace Norwend::Models
