/*
 * Keeps the player's fishing records and passes rankings on. OnRecvRecords fills Records and
 * AreaRecords, so FindRecord and IsCaught find nothing until a request for records has been
 * answered. Rankings aren't stored here: they reach listeners through their events, with the fish
 * or the season they belong to.
 */
#include "FishingRecordModel.h"

#include <algorithm>

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

FishingRecordModel::FishingRecordModel() {
    On(&DispatcherClient::A2C_response_fishing_record, &FishingRecordModel::OnRecvRecords);
    On(&DispatcherClient::A2C_response_fishing_record_ranking, &FishingRecordModel::OnRecvFishRanking);
    On(&DispatcherClient::A2C_response_fishing_season_ranking, &FishingRecordModel::OnRecvSeasonRanking);
}

// The pointer leads into Records, so it must not be kept past the next OnRecvRecords, which
// replaces the list.
const FishingRecordModel::Record* FishingRecordModel::FindRecord(std::uint64_t fishBaseCode) const {
    const auto found = std::find_if(Records.begin(), Records.end(),
                                    [=](const Record& record) { return record.fish_base_code == fishBaseCode; });
    return found == Records.end() ? nullptr : &*found;
}
bool FishingRecordModel::IsCaught(std::uint32_t areaCode, std::uint32_t bitPosition) const {
    // The bound is tested before the shift, as shifting a 64-bit value by 64 or more is undefined.
    // A history of 5, binary 101, has positions 0 and 2 caught and 1 not.
    return bitPosition < 64 && std::any_of(AreaRecords.begin(), AreaRecords.end(), [=](const AreaRecord& area) {
               return area.fish_area_code == areaCode && area.history >> bitPosition & 1;
           });
}

void FishingRecordModel::RequestRecords(bool isAwaited) {
    const auto request = [](SenderClient& sender) { sender.C2A_request_fishing_record(0); };
    isAwaited ? Ask(request) : Send(request);
}
void FishingRecordModel::RequestFishRanking(std::uint64_t fishBaseCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_fishing_record_ranking(fishBaseCode); });
}
void FishingRecordModel::RequestSeasonRanking(std::uint32_t season) {
    Send([=](SenderClient& sender) { sender.C2A_request_fishing_season_ranking(season); });
}

void FishingRecordModel::OnRecvRecords(const std::vector<Record>& records, const std::vector<AreaRecord>& areas) {
    Answered();
    // Both lists are replaced before OnRecords goes out, so listeners see records and areas of the
    // same answer.
    Records = records;
    AreaRecords = areas;
    OnRecords.Raise();
}
void FishingRecordModel::OnRecvFishRanking(std::uint64_t fishBaseCode, const Ranking& ranking) {
    OnFishRanking.Raise(fishBaseCode, ranking);
}
void FishingRecordModel::OnRecvSeasonRanking(std::uint32_t season, const Entry& self, const Ranking& ranking) {
    OnSeasonRanking.Raise(season, self, ranking);
}

}  // namespace Norwend::Models
