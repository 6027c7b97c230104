#pragma once
#include <map>
#include <optional>

#include "masterdata/Rows.h"
#include "protocol/quest_order_struct.h"

namespace Norwend::Models {

// One quest that the server lists for the player, and how far it has come.
class QuestInfo : public Tracked {
public:
    using Record = Network::mission_protocol::quest_order_struct;
    using Row = NorwendData::QuestData;

    QuestInfo(const Record& record, const Row& row) { UpdateInfo(record, row); }
    void UpdateInfo(const Record& record, const Row& row);
    void UpdateState(std::uint32_t flag) { stateflag_ = flag; }

    Ptr<const Row> QuestData;
    std::uint64_t LimitTime = 0;                            // seconds of the server's time; 0: none
    std::uint32_t Stateflag() const { return stateflag_; }  // quest_list_flag
    const std::vector<std::uint32_t>& Param() const { return param_; }

    std::uint32_t Code() const;
    std::uint32_t ClearType() const;
    std::uint32_t Category() const;
    bool IsMain() const;
    bool IsMission() const;
    bool IsDailyMission() const;
    bool IsRewardAtHand() const;  // wherever the player is: nobody waits for his report
    bool IsActive() const;        // the one of its category that the player follows
    bool isAutoMoveRegardlessOfClearType() const;
    bool ShowLimitTime() const;
    int SortOrder(std::uint32_t activeCode) const;
    std::string ProgressString() const;

    // Where it is done; null for a quest without a place.
    Ptr<const NorwendData::WorldAreaData> DestinationArea() const;
    Ptr<const NorwendData::MapRegionData> DestinationRegion() const;
    NorwendData::Map<std::uint32_t, NorwendData::List<NorwendData::QuestItemExtendRewardData>> ExtendRewardData() const;

private:
    std::uint32_t stateflag_ = 0;
    std::vector<std::uint32_t> param_;
};

}  // namespace Norwend::Models
