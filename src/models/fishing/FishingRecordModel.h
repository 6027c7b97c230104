#pragma once
#include <vector>

#include "models/Model.h"
#include "protocol/fish_ranking_struct.h"
#include "protocol/fishing_fish_area_record_struct.h"
#include "protocol/fishing_fish_record_struct.h"

namespace Norwend::Models {

// What the player has caught so far, and who has caught the largest.
class FishingRecordModel : public Model<FishingRecordModel> {
public:
    using Record = Network::mission_protocol::fishing_fish_record_struct;
    using AreaRecord = Network::mission_protocol::fishing_fish_area_record_struct;
    using Entry = Network::mission_protocol::fish_ranking_struct;
    using Ranking = std::vector<Entry>;

    FishingRecordModel();

    std::vector<Record> Records;  // as the last answer told
    std::vector<AreaRecord> AreaRecords;
    const Record* FindRecord(std::uint64_t fishBaseCode) const;
    bool IsCaught(std::uint32_t areaCode, std::uint32_t bitPosition) const;

    void RequestRecords(bool isAwaited);  // behind the waiting overlay, or beside the window
    void RequestFishRanking(std::uint64_t fishBaseCode);
    void RequestSeasonRanking(std::uint32_t season);
    Event<> OnRecords;
    Event<std::uint64_t, const Ranking&> OnFishRanking;                  // of which fish
    Event<std::uint32_t, const Entry&, const Ranking&> OnSeasonRanking;  // of which season; the player's own entry

private:
    void OnRecvRecords(const std::vector<Record>& records, const std::vector<AreaRecord>& areas);
    void OnRecvFishRanking(std::uint64_t fishBaseCode, const Ranking& ranking);
    void OnRecvSeasonRanking(std::uint32_t season, const Entry& self, const Ranking& ranking);
};

}  // namespace Norwend::Models
