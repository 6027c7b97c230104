/*
 * Sends commands as plain text through the client's sender, follows them with an ordinary request
 * and compares the answer with a short expected phrase. Each handler boils its message down to one
 * string in `heard`, which the next message overwrites. Tell empties that string, sends its
 * commands and returns the sender, so a request chained to it goes out after them. The second test
 * also stores the players and reads them into a fresh object, to see what outlives the world.
 */
#include "GameServersTest.h"
#include "localworld/OwnFlags.h"
#include "protocol/event_bonus_info.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"
#include "protocol/fishing_fish_area_record_struct.h"
#include "protocol/fishing_fish_record_struct.h"
#include "protocol/material_bonus_value_struct.h"
#include "protocol/preparation_lottery_packs.h"
#include "protocol/raid_feed_information_struct.h"

using namespace Norwend::Network::mission_protocol;

// What developers tell the game server, and what a player hears of it.
class DeveloperCommandsTest : public GameServersTest {
public:
    void OnFish(const std::vector<fishing_fish_record_struct>& fish) { heard = "fish " + std::to_string(fish.size()); }
    void OnLibrary(const std::vector<eventenemylibrary_event_detail_struct>& events) {
        // An answer without events or enemies makes at() throw, so it cannot pass for a count of
        // 0.
        heard = "defeated " + std::to_string(events.at(0).eventenemies.at(0).count);
    }
    void OnRaids(const std::vector<raid_feed_information_struct>& raids) {
        heard = "raid " + std::to_string(raids.at(0).raidid);
    }
    void OnBonus(std::uint32_t, std::uint64_t, const std::vector<event_bonus_info>& events) {
        // Here an empty list is an answer of its own and is heard as "no day".
        heard = events.empty() ? "no day" : "day " + std::to_string(events.at(0).arrival_number);
    }
    void OnMaterial(std::uint32_t, std::uint64_t, const material_bonus_value_struct& count) {
        heard = "gathered " + std::to_string(count.basevalue);
    }

protected:
    DeveloperCommandsTest() {
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_fishing_record.Add(this, &DeveloperCommandsTest::OnFish);
        receiver.A2C_response_eventenemylibrary_information.Add(this, &DeveloperCommandsTest::OnLibrary);
        receiver.A2C_notify_raid_feed_information.Add(this, &DeveloperCommandsTest::OnRaids);
        receiver.A2C_response_get_event_bonus.Add(this, &DeveloperCommandsTest::OnBonus);
        receiver.A2C_get_field_material.Add(this, &DeveloperCommandsTest::OnMaterial);
        // The handlers are already registered, so what arrives on the way into the field may fill
        // `heard`. Tell clears it.
        EnterField();
    }
    // An empty list sends nothing: Tell({}) just forgets what was heard and hands back the sender.
    SenderClient& Tell(std::initializer_list<const char*> commands) {
        heard.clear();
        for (const char* command : commands)
            network->GetSender()->debugcommand(command);
        return *network->GetSender();
    }
};

TEST_F(DeveloperCommandsTest, WhatIsToldHolds) {
    // Four commands, but one record: learning 2 again must not add a second, and neither 99 nor
    // the missing number may add one.
    Tell({"fish learn 2", "fish learn 2", "fish learn 99", "fish learn"}).C2A_request_fishing_record(0);
    EXPECT_TRUE(Hears("fish 1"));
    // The reset goes first so that the expected 7 does not depend on what was counted before.
    Tell({"library reset 1", "library defeat 1 610000002 0 7"}).C2A_request_eventenemylibrary_information(1);
    EXPECT_TRUE(Hears("defeated 7"));
    // The other test finds raid 50 at the head of the list. Once it is deleted, the list has to
    // begin with 52.
    Tell({"raid delete 50"}).C2A_request_raid_feed_information(0);
    EXPECT_TRUE(Hears("raid 52"));
    Tell({"event bonus 1 2"}).C2A_request_get_event_bonus(0);
    EXPECT_TRUE(Hears("day 3"));  // the days in all are counted from 1
}

TEST_F(DeveloperCommandsTest, WhatWasGatheredGrowsAgainWhenADeveloperWantsIt) {
    constexpr std::uint32_t kOre = 301, kMe = 0;
    Tell({}).C2A_block_recttouch(kMe, kOre);
    EXPECT_TRUE(Hears("gathered 3"));
    Tell({}).C2A_block_recttouch(kMe, kOre);
    // The second touch should bring nothing, and silence cannot be waited for, so a request that
    // does get an answer follows it.
    network->GetSender()->C2A_request_raid_feed_information(0);
    EXPECT_TRUE(Hears("raid 50"));  // and nothing before
    players.Store();
    LocalWorld::Players later(players.accounts);  // the world begins again
    // Two touches of the same ore must leave one entry, not two.
    EXPECT_EQ(later.Find(players.Connected().at(0)->id).belongings.flags[LocalWorld::OwnFlags::kGathered].size(), 1u);
    // This goes to the running world, not to `later`, and the same ore then yields its 3 again.
    Tell({"material reset 101"}).C2A_block_recttouch(kMe, kOre);
    EXPECT_TRUE(Hears("gathered 3"));
}
