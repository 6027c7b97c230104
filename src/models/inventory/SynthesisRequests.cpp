/*
 * Builds the synthesis, conversion and reinforcement requests of SynthesisModel and passes their
 * answers on. The request methods shape the caller's materials into what the protocol takes and
 * return the pending answer from AskFor. Item and equipment synthesis check their input first and
 * return Nothing without sending when it can't work. Norwend parts wait for the same response as
 * item synthesis, since both are a recycling to the server. The handlers at the end raise events
 * for listeners that did not make the request themselves.
 */
#include <algorithm>
#include <numeric>

#include "masterdata/StackItem.h"
#include "masterdata/StackedItemConvertData.h"
#include "masterdata/StackedItemReinforceData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/reinforce_recipe_struct.h"
#include "protocol/reinforce_result_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_recipe_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Requests

// Takes what one synthesis needs from the front of what is left.
static std::vector<stack_item_struct> TakeMaterials(std::vector<stack_item_struct>& left, std::uint32_t needed) {
    // With 3 of A and 4 of B left and 5 needed, this takes 3 of A and 2 of B, and leaves 0 and 2.
    // The next call goes on from there, because the counts are lowered in the caller's list.
    // Stacks at 0 are skipped, and so is the rest once nothing more is needed. If too little is
    // left the result is simply short, so the caller has to check the total first.
    std::vector<stack_item_struct> taken;
    for (auto& item : left)
        if (const auto count = std::min(item.count, needed)) {
            taken.push_back({item.itemcode, count});
            item.count -= count;
            needed -= count;
        }
    return taken;
}

// Of what can't be made nothing is asked.
static SynthesisModel::Made Nothing() {
    return SynthesisModel::Made(std::make_unique<SynthesisModel::Made::Hearing>());
}

SynthesisModel::Made SynthesisModel::SendRequestItemSynthesis(Items materials, std::uint32_t unitCost,
                                                              std::uint32_t count) {
    // Summed in 64 bits, as several 32-bit counts together could overflow. The product below is
    // widened for the same reason.
    const auto total = std::accumulate(materials.begin(), materials.end(), std::uint64_t{},
                                       [](std::uint64_t sum, const auto& item) { return sum + item.count; });
    // The first stack that holds something decides the group for the whole request. The other
    // materials aren't compared with it, so the caller must pass materials of one group.
    const auto first =
        std::find_if(materials.begin(), materials.end(), [](const auto& item) { return item.count > 0; });
    if (first == materials.end() || total < std::uint64_t{unitCost} * count)
        return Nothing();
    const auto row = Zoz::StackedItemTableHelper::GetStackItem(first->itemcode);
    if (!row)
        return Nothing();
    std::vector<synthesis_recipe_struct> recipes;
    // One recipe for each synthesis. The total was checked above, so each gets its full unitCost:
    // 3 and 7 pieces at a cost of 5 make two recipes, the first of 3 and 2, the second of 5. The
    // materials came by value, so the caller's list stays as it was.
    for (std::uint32_t i = 0; i < count; ++i)
        recipes.push_back({row->groupId, TakeMaterials(materials, unitCost)});
    return AskFor(&DispatcherClient::A2C_response_recycleitem,
                  [&](SenderClient& sender) { sender.C2A_request_recycleitem(recipes); });
}

SynthesisModel::Made SynthesisModel::SendRequestNorwendPartsSynthesis(
    Success success, Failure failure, const std::vector<std::pair<std::uint32_t, std::uint64_t>>& codesBySerial) {
    std::vector<serial_item_struct> targets;
    // The caller's pairs have the serial first, the protocol's struct has the code first.
    for (const auto& [serial, code] : codesBySerial)
        targets.push_back({code, serial});
    return AskFor(&DispatcherClient::A2C_response_recycleitem,
                  [&](SenderClient& sender) { sender.C2A_request_recycle_norwendparts(targets, success, failure); });
}

// Some equipment takes a catalyst too: that one and no other.
static bool IsCatalystRight(const NorwendData::StackedItemConvertData& row, std::optional<std::uint64_t> catalyst) {
    // A row that uses no catalyst accepts whatever is given. One that does needs exactly its
    // catalystId, and accepts none at all only if its amount is 0.
    return !row.shouldUseCatalyst || (catalyst ? *catalyst == row.catalystId : row.catalystAmount == 0);
}
SynthesisModel::Made SynthesisModel::SendRequestEquipSynthesis(std::uint64_t groupId, Success success, Failure failure,
                                                               const Items& materials,
                                                               std::optional<std::uint64_t> specialCurrency) {
    const auto row = Zoz::StackedItemConvertTableHelper::GetStackedItemConvertData(groupId);
    if (!row || !IsCatalystRight(*row, specialCurrency)) {
        // An unknown group and a wrong catalyst get the same message, and nothing is sent.
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01"));
        return Nothing();
    }
    Items equipment, extra;
    // Drops blank entries, those with code 0 or count 0, so that only real materials are sent.
    std::copy_if(materials.begin(), materials.end(), std::back_inserter(equipment),
                 [](const auto& item) { return item.itemcode && item.count; });
    // The special currency goes in a list of its own, always as a single piece.
    if (specialCurrency)
        extra.push_back({*specialCurrency, 1});
    return AskFor(&DispatcherClient::A2C_response_recycle_equipment, [&](SenderClient& sender) {
        sender.C2A_request_recycle_equipment(success, failure, equipment, extra);
    });
}
SynthesisModel::Made SynthesisModel::SendRequestExPieceSynthesis(Success success, Failure failure,
                                                                 const Items& pieces) {
    return AskFor(&DispatcherClient::A2C_response_ex_equipment_piece_synthesis, [&](SenderClient& sender) {
        sender.C2A_request_ex_equipment_piece_synthesis(success, failure, pieces);
    });
}

AnswerOf<std::uint32_t, std::uint32_t, const SynthesisModel::Items&, std::uint32_t, std::uint64_t,
         const SynthesisModel::Items&>
SynthesisModel::SendRequestAnimaSynthesis(std::uint32_t convertCode, std::uint64_t targetItem, const Items& materials) {
    return AskFor(&DispatcherClient::A2C_response_item_convert,
                  [&](SenderClient& sender) { sender.C2A_request_item_convert(convertCode, targetItem, materials); });
}

AnswerOf<const std::vector<reinforce_result_struct>&> SynthesisModel::SendRequestConversionEquipmentSynthesis(
    const NorwendData::StackedItemReinforceData& reinforce, std::uint64_t codeAfter, std::uint64_t codeBefore,
    std::uint64_t materialCode) {
    // The caller chooses only the codes; how many of each are used up comes from the reinforcement
    // row. The item to be converted stands first, the material second.
    const Items materials{{codeBefore, Zoz::OrEmpty(reinforce.conversionTarget).count},
                          {materialCode, Zoz::OrEmpty(reinforce.material).count}};
    // A single recipe, whose target is the new code with the row's successValue.
    const std::vector<reinforce_recipe_struct> recipes{
        {reinforce.code, materials, {codeAfter, reinforce.successValue}}};
    return AskFor(&DispatcherClient::A2C_response_reinforce_item,
                  [&](SenderClient& sender) { sender.C2A_request_reinforce_item(recipes); });
}

// ---- Answers, for whoever shows what has come of them

void SynthesisModel::OnRecycleItem(const Results& results) {
    OnRecvItemSynthesisResult.Raise(results);
}
void SynthesisModel::OnItemConvert(std::uint32_t result, std::uint32_t successType, const Items& items) {
    // A failed conversion raises nothing here, so listeners never see items from one.
    if (!Zoz::NetworkManager::IsError(result))
        OnReceivedItemConvertResult.Raise(successType, items);
}

}  // namespace Norwend::Models
