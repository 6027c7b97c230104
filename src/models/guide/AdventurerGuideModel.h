#pragma once
#include "models/Model.h"
#include "models/guide/AdventurerGuideInfo.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

// Goals for new adventurers, each with a reward.
// What opens windows stands in ui/features/guide/AdventurerGuideModelWindows.cpp.
class AdventurerGuideModel : public Model<AdventurerGuideModel> {
public:
    using Row = AdventurerGuideInfo::Row;
    using Infos = std::vector<Shared<AdventurerGuideInfo>>;

    AdventurerGuideModel();

    Infos adventurerGuideInfoList;           // all of them, in the order of the table
    Infos characterAdventurerGuideInfoList;  // those of the character whose reward came last
    Event<AdventurerGuideInfo&> OnUpdateAdventurerInfo;
    Event<> OnRewardWindowClose;
    Event<const Infos&> OnRefreshAdventureGuideInfoList;
    bool ClearedBadgeFlag = false;  // some goal wants to be looked at
    bool IsHelpSupported = false;   // the player has helped somebody

    void RefreshAdventurerGuideInfos();  // judges all of them anew: they are other objects then
    Shared<AdventurerGuideInfo> Newest(const Shared<AdventurerGuideInfo>& info) const;  // the same goal, as it is now
    void UpdateClearedBadgeFlag();
    void UpdateBadgeState(AdventurerGuideInfo& info);
    bool IsRewardRecived(std::uint64_t code) const;
    bool CanRewardRecived(std::uint64_t code) const;

    void RequestAdventurerGuideBounty(const std::vector<std::uint64_t>& codes);
    void RequestAdventurerGuideBounty(std::uint64_t code) { RequestAdventurerGuideBounty(std::vector{code}); }

    // Empty for no row, and when somebody whom they name isn't known.
    static std::string GetShortTitleText(Ptr<const Row> data);
    static std::string GetTitleText(Ptr<const Row> data);
    static std::string GetDescriptionText(Ptr<const Row> data);

private:
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;
    void OnBounty(std::uint32_t result, const std::vector<std::uint32_t>& codes, const Items& rewards,
                  const Items& presents);
    void OnSupport(std::uint32_t result);
    void ShowRewards(const std::string& title, bool isBulk, const Items& rewards, const Items& presents);
    Shared<AdventurerGuideInfo> Find(std::uint64_t code) const;
};

}  // namespace Norwend::Models
