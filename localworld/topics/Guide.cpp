/*
 * Pays the bounties for goals of the guide: OnBounty takes the codes that a player sends, skips
 * those that are unknown or already marked in his flags, and marks and collects the others. What
 * it has collected goes out in one answer at the end, or an error if nothing was left.
 */
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/enum_result_state.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The adventurer guide, whose readers say themselves which goals they have met. Each is rewarded once.
class Guide : public Topic {
public:
    explicit Guide(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_adventurer_guide_bounty, &Guide::OnBounty);
    }

private:
    void OnBounty(Player& player, const std::vector<std::uint32_t>& codes) {
        constexpr std::uint64_t kRewarded = 19;  // the category of flags, as the settings say
        StackItems rewards;
        std::vector<std::uint32_t> given;
        for (const auto code : codes) {
            const auto goal = Norwend::Zoz::FirstRow(WorldTables().PartialData->AdventurerGuideTable,
                                                     &NorwendData::AdventurerGuideData::code, code);
            // The goal's bit within its group of flags: position 3 gives 8. An unknown goal gives
            // 0 and is skipped below.
            const auto flag = goal ? std::int64_t{1} << goal->rewardBitPosition : 0;
            auto& flags = player.belongings.flags[kRewarded][goal ? goal->rewardIndex : 0];
            if (!goal || flags & flag)
                continue;
            // Set within the loop, so that a code which comes twice in one request is paid once.
            flags |= flag;
            given.push_back(code);
            std::ranges::copy(QuestRewards(goal->rewardCode), std::back_inserter(rewards));
        }
        if (given.empty())
            return player.sender.A2C_response_adventurer_guide_bounty(enum_result_state::error_invalid, {}, {}, {});
        player.sender.A2C_response_adventurer_guide_bounty(0, given, GiveRewards(player, rewards), {});
    }
};
TOPIC(Guide);

}  // namespace LocalWorld
