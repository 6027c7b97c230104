#include <algorithm>
#include <numeric>

#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "models/ResultTexts.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/reinforce_recipe_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_recipe_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Requests

// Takes what one synthesis needs from the front of what is left.
static std::vector<stack_item_struct> TakeMaterials(std::vector<stack_item_struct>& left, std::uint32_t needed) {
    std::vector<stack_item_struct> taken;
    for (auto& item : left)
        if (const auto count = std::min(item.count, needed)) {
            taken.push_back({item.itemcode, count});
            item.count -= count;
            needed -= count;
        }
    return taken;
}

void SynthesisModel::SendRequestItemSynthesis(Items materials, std::uint32_t unitCost, std::uint32_t count) {
    const auto total = std::accumulate(materials.begin(), materials.end(), std::uint64_t{},
                                       [](std::uint64_t sum, const auto& item) { return sum + item.count; });
    const auto first =
        std::find_if(materials.begin(), materials.end(), [](const auto& item) { return item.count > 0; });
    if (first == materials.end() || total < std::uint64_t{unitCost} * count)
        return;
    const auto row = Zoz::StackedItemTableHelper::GetStackItem(first->itemcode);
    if (!row)
        return;
    std::vector<synthesis_recipe_struct> recipes;
    for (std::uint32_t i = 0; i < count; ++i)
        recipes.push_back({row->groupId, TakeMaterials(materials, unitCost)});
    Ask([&](SenderClient& sender) { sender.C2A_request_recycleitem(recipes); });
}

void SynthesisModel::SendRequestNorwendPartsSynthesis(
    Success success, Failure failure, const std::vector<std::pair<std::uint32_t, std::uint64_t>>& codesBySerial) {
    std::vector<serial_item_struct> targets;
    for (const auto& [serial, code] : codesBySerial)
        targets.push_back({code, serial});
    Send([&](SenderClient& sender) { sender.C2A_request_recycle_norwendparts(targets, success, failure); });
}

// Some equipment takes a catalyst too: that one and no other.
static bool IsCatalystRight(const NorwendData::StackedItemConvertData& row, std::optional<std::uint64_t> catalyst) {
    return !row.shouldUseCatalyst || (catalyst ? *catalyst == row.catalystId : row.catalystAmount == 0);
}
void SynthesisModel::SendRequestEquipSynthesis(std::uint64_t groupId, Success success, Failure failure,
                                               const Items& materials, std::optional<std::uint64_t> specialCurrency) {
    const auto row = Zoz::StackedItemConvertTableHelper::GetStackedItemConvertData(groupId);
    if (!row || !IsCatalystRight(*row, specialCurrency)) {
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01"));
        return;
    }
    Items equipment, extra;
    std::copy_if(materials.begin(), materials.end(), std::back_inserter(equipment),
                 [](const auto& item) { return item.itemcode && item.count; });
    if (specialCurrency)
        extra.push_back({*specialCurrency, 1});
    Ask([&](SenderClient& sender) { sender.C2A_request_recycle_equipment(success, failure, equipment, extra); });
}

void SynthesisModel::SendRequestAnimaSynthesis(std::uint32_t convertCode, std::uint64_t targetItem,
                                               const Items& materials) {
    Ask([&](SenderClient& sender) { sender.C2A_request_item_convert(convertCode, targetItem, materials); });
}

void SynthesisModel::SendRequestConversionEquipmentSynthesis(const NorwendData::StackedItemReinforceData& reinforce,
                                                             std::uint64_t codeAfter, std::uint64_t codeBefore,
                                                             std::uint64_t materialCode) {
    const Items materials{{codeBefore, Zoz::OrEmpty(reinforce.conversionTarget).count},
                          {materialCode, Zoz::OrEmpty(reinforce.material).count}};
    const std::vector<reinforce_recipe_struct> recipes{
        {reinforce.code, materials, {codeAfter, reinforce.successValue}}};
    Ask([&](SenderClient& sender) { sender.C2A_request_reinforce_item(recipes); });
}

// ---- Answers. Those to equipment are read by the windows themselves.

void SynthesisModel::OnRecycleItem(const Results& results) {
    Answered();
    OnRecvItemSynthesisResult.Raise(results);
}

void SynthesisModel::OnItemConvert(std::uint32_t result, std::uint32_t successType, const Items& items) {
    Answered();
    constexpr const char* kWrong = "DIC_ITEM_MERGE_RESULT_DIALOG_ERROR_INJUSTICE_PARAM";
    if (!TellRefusal(result, {{enum_result_state::error_injustice_param, kWrong},
                              {enum_result_state::error_itemconvert_no_facility, kWrong},
                              {enum_result_state::error_itemconvert_dstitem, kWrong},
                              {enum_result_state::error_itemconvert_srcitem, kWrong}}))
        OnReceivedItemConvertResult.Raise(successType, items);
}

}  // namespace Norwend::Models
