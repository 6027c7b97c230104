#include "localworld/Days.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DailyBuffData.h"
#include "masterdata/DailyBuffGroupData.h"
#include "masterdata/DailyPresentData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Each day is that of somebody, which is good for all. Who is aboard may have a present.
class Anniversaries : public Topic {
public:
    explicit Anniversaries(Players& players) : Topic(players, "anniversary") {
        On(&DispatcherServer::C2A_request_dailybuff_data, &Anniversaries::OnDay);
        On(&DispatcherServer::C2A_request_hasntgotten_dailypresent_characters, &Anniversaries::OnPresents);
        On(&DispatcherServer::C2A_request_get_dailypresent, &Anniversaries::OnTake);
        players.OnSkillsOfToday.Add(this, &Anniversaries::AddSkills);
        Line("tomorrow", "the next day begins", &Anniversaries::BeginDay);
    }

private:
    std::vector<const NorwendData::DailyBuffData*> Today() const {
        constexpr std::size_t kOnADay = 2;
        const auto& days = WorldTables().PartialData3->DailyBuffTable;
        std::vector<const NorwendData::DailyBuffData*> today;
        for (std::size_t i = 0; i < std::min(kOnADay, days.size()); ++i)
            today.push_back(&days[(static_cast<std::size_t>(days_.Today()) + i) % days.size()]);
        return today;
    }
    void OnDay(Player& player) {
        std::vector<std::uint32_t> codes;
        for (const auto* day : Today())
            codes.push_back(day->Code);
        player.sender.A2C_response_dailybuff_data(0, codes, days_.End());
    }
    void AddSkills(std::vector<std::uint32_t>& skills) {
        for (const auto* day : Today())
            for (const auto& buff : WorldTables().PartialData3->DailyBuffGroupTable)
                if (buff.BuffGroupID == day->BuffGroupID)
                    skills.push_back(buff.PassiveCode);
    }
    void OnPresents(Player& player) {
        std::vector<std::uint32_t> givers;
        for (const auto& present : WorldTables().PartialData3->DailyPresentTable)
            if (!HasGiven(player, present.BaseCharacter))
                givers.push_back(present.BaseCharacter);
        player.sender.A2C_response_hasntgotten_dailypresent_characters(0, givers);
    }
    bool HasGiven(Player& player, std::uint32_t giver) const {
        return player.belongings.flags[OwnFlags::kDailyPresents][giver] == days_.Today();
    }
    void OnTake(Player& player, std::uint32_t giver, std::uint32_t reward) {
        for (const auto& present : WorldTables().PartialData3->DailyPresentTable)
            if (present.BaseCharacter == giver && present.RewardCode == reward && !HasGiven(player, giver)) {
                player.belongings.flags[OwnFlags::kDailyPresents][giver] = days_.Today();
                GiveRewards(player, QuestRewards(reward));
                return player.sender.A2C_response_get_dailypresent(0, giver, reward);
            }
        player.sender.A2C_response_get_dailypresent(enum_result_state::error_invalid, giver, reward);
    }

    void BeginDay() { days_.BeginNext(); }
    Days days_;
};
TOPIC(Anniversaries);

}  // namespace LocalWorld
