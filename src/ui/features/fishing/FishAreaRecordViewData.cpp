#include "FishAreaRecordViewData.h"

#include "masterdata/FishAreaData.h"
#include "masterdata/FishGroupData.h"
#include "masterdata/lookups/Fishing.h"
#include "models/fishing/FishingRecordModel.h"

using namespace Norwend::Zoz;

std::vector<FishAreaRecordAreaViewData> FishAreaRecordAreaViewData::All() {
    const auto& records = Norwend::Models::FishingRecordModel::Get();
    std::vector<FishAreaRecordAreaViewData> areas;
    for (const auto& [area, groups] : FishingTableHelper::GetFishAreaRecordDict()) {
        auto& view = areas.emplace_back(FishAreaRecordAreaViewData{area, {}, 0});
        int caught = 0;
        for (const auto& group : groups) {
            const bool isOpened = records.IsCaught(area->code, group->bitPosistion);
            view.fishViewDataList.push_back({group, isOpened});
            caught += isOpened;
        }
        if (caught)
            view.completeRate = static_cast<float>(caught) / static_cast<float>(groups.size());
    }
    return areas;
}
