/*
 * Tells the player which items were converted and which are to be, then has the lottery prepare
 * its packs. The steps are chained by callbacks: the warning window gets the report to run on
 * closing, and the report passes the preparation on to its own window or calls it directly.
 */
#include "ItemAutoConvertModel.h"

#include "masterdata/ItemAutoConvertData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"
#include "models/lottery/LotteryModel.h"

namespace Norwend::Models {

static void PrepareLottery() {
    LotteryModel::Get().RequestPreparationLotteryPacks();
}

void ItemAutoConvertModel::OnResponseItemAutoConvert(const Records& convertedItemInfos, const Records& warningInfos) {
    ItemAutoConvertModel& model = Get();
    // The records are copied into the callback, since it can run long after this call has
    // returned.
    const auto report = [convertedItemInfos] {
        if (convertedItemInfos.empty())
            PrepareLottery();
        else
            OpenItemAutoConvertCompleteWindow(convertedItemInfos, PrepareLottery);
    };
    // The flag is touched just when there are warnings, so an answer without them doesn't use up
    // the one showing.
    if (warningInfos.empty() || std::exchange(model.IsCheckedAutoConvertWarning, true))
        report();
    else
        OpenItemAutoConvertWarningWindow(warningInfos, {&model, report});
}

std::vector<ItemAutoConvertModel::ItemAutoConvertInfo> ItemAutoConvertModel::GetItemAutoConvertInfos(
    const Records& infos) {
    std::vector<ItemAutoConvertInfo> known;
    for (const Record& info : infos)
        if (const auto row = Zoz::FirstRow(Zoz::OrEmpty(Zoz::Tables().PartialData2).ItemAutoConvertTable,
                                           &NorwendData::ItemAutoConvertData::code, info.code))
            known.push_back({row, info});
    return known;
}

}  // namespace Norwend::Models
