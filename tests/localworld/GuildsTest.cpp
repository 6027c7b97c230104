/*
 * Plays guild life with two clients, a master and a guest, against one local world. A test sends
 * through a Member's Asks, the world's answers come back to that Member's handlers, and Until runs
 * frames until the fields they fill show what was awaited. Found makes the guild of two that the
 * tests after the first begin with. Beside the messages, tests reach straight into the world's own
 * players and guilds, to set up days, counts and flags or to check what a client isn't told.
 */
#include <algorithm>

#include "GameServersTest.h"
#include "localworld/FirstSteps.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/guild_information_struct.h"
#include "protocol/guild_request_all_information_struct.h"
#include "protocol/item_request_assign_struct.h"
#include "protocol/mail_present_struct.h"

using namespace Norwend::Network::mission_protocol;
using Rank = enum_guild_auth_level;

namespace {

constexpr std::uint64_t kIron = 2'000'000'001;

// A player, and what he has heard of guilds.
struct Member : Tracked {
    // Three kinds of answer share OnResult, and other handlers write the same result, so a test
    // can wait for one answer at a time whatever it has asked. Nothing tells them apart
    // afterwards.
    Member(NetworkManager& network, std::uint32_t id) : id(id), network_(network) {
        auto& hears = network.GetReceiver();
        hears.A2C_guild_create_result.Add(this, &Member::OnCreated);
        hears.A2C_get_guild_all_data.Add(this, &Member::OnAll);
        hears.A2C_get_guild_data.Add(this, &Member::OnHead);
        hears.A2C_update_guild_member.Add(this, &Member::OnMembers);
        hears.A2C_get_guild_request_all_data.Add(this, &Member::OnRequests);
        hears.A2C_guild_aplly_result.Add(this, &Member::OnApplied);
        hears.A2C_guild_member_auth_update.Add(this, &Member::OnRank);
        hears.A2C_response_guild_member_auth_update.Add(this, &Member::OnResult);
        hears.A2C_guild_response_item.Add(this, &Member::OnResult);
        hears.A2C_response_guild_history_delete.Add(this, &Member::OnResult);
        hears.A2C_guild_member_leave_result.Add(this, &Member::OnLeft);
        hears.A2C_guild_invite_result.Add(this, &Member::OnInvited);
        hears.A2C_guild_response_item_assign.Add(this, &Member::OnGiven);
        hears.A2C_request_get_guild_history.Add(this, &Member::OnHistory);
        hears.A2C_guild_response_master_transfer.Add(this, &Member::OnMaster);
        hears.A2C_field_message.Add(this, &Member::OnNews);
    }
    // Forgets the last answer before anything new is sent. Without this, Result would return at
    // once with what an earlier request was told.
    auto& Asks() {
        result = kNone;
        return *network_.GetSender();
    }
    // Takes the guild from the answer whatever the result says, so tests see success by a guild
    // other than 0.
    void OnCreated(std::uint32_t told, const guild_information_struct& data) {
        result = told;
        guild = data.guild.guild_id;
        members = data.member;
    }
    // Only this and OnCreated write guild. A member who has been put out must therefore get such a
    // message with the id 0, for which the first test waits.
    void OnAll(const guild_data_information_struct& data, const std::vector<guild_member_information_struct>& all) {
        guild = data.guild_id;
        members = all;
    }
    void OnHead(const guild_data_information_struct& data) { experience = data.guild_contribute; }
    void OnMembers(std::uint32_t, const std::vector<guild_member_information_struct>& all) { members = all; }
    void OnRequests(const guild_request_all_information_struct& all) { requests = all.request_all; }
    void OnApplied(std::uint32_t told) { result = told; }
    void OnRank(std::uint32_t account, std::uint32_t rank) { ranks[account] = rank; }
    void OnResult(std::uint32_t told) { result = told; }
    void OnLeft(std::uint32_t, std::uint32_t told) { result = told; }
    void OnInvited(std::uint32_t, std::uint32_t told) { result = told; }
    void OnGiven(std::uint32_t told) { result = told; }
    void OnHistory(const guild_history_information_struct& all) { history = all.history; }
    // An empty text counts too: it is how a test sees that the last news has gone.
    void OnNews(const std::string& text) { news = text; }
    // Notes the new master alone. That the old one has become an ace comes separately, through
    // OnRank.
    void OnMaster(std::uint32_t, std::uint32_t account) { ranks[account] = Rank::master; }

    // Means that no answer has come yet. It must differ from every result a test wants to see,
    // since Result would go on waiting for it.
    static constexpr std::uint32_t kNone = 999;
    const std::uint32_t id;
    std::uint32_t guild = 0, experience = 0, result = kNone;
    std::string news;
    std::vector<guild_member_information_struct> members;
    std::vector<guild_request_information_struct> requests;
    std::vector<guild_history_data_struct> history;
    std::map<std::uint32_t, std::uint32_t> ranks;

private:
    NetworkManager& network_;
};

class GuildsTest : public GameServersTest {
protected:
    // Binds the Member to the client that network means at this moment, so a later AddClient needs
    // an Enter of its own.
    std::unique_ptr<Member> Enter() { return std::make_unique<Member>(*network, EnterField().id); }
    // With permit set to disable, the guest's application makes him a member without approval. In
    // the first test, with able, the same request waits until the master approves. Both clients
    // must know of it before a test goes on: the guest his guild, the master the second member.
    void Found() {
        master->Asks().C2A_request_guild_create("Teapot", {.permit = enum_guild_permit::disable});
        ASSERT_TRUE(Until([&] { return master->guild != 0; }));
        guest->Asks().C2A_request_guild_aplly(master->guild, "", 0);
        ASSERT_TRUE(Until([&] { return guest->guild == master->guild && master->members.size() == 2; }));
    }
    // Works only after Asks, which sets the result back. It expects rather than asserts because it
    // returns a value: if patience runs out the test has failed, and the caller gets kNone.
    std::uint32_t Result(Member& member) {
        EXPECT_TRUE(Until([&] { return member.result != Member::kNone; }));
        return member.result;
    }

    // Members are initialised in the order they are declared, so the master enters with the first
    // client, and only then does the guest's lambda add another.
    std::unique_ptr<Member> master = Enter(), guest = [this] {
        AddClient();
        return Enter();
    }();
};

}  // namespace

TEST_F(GuildsTest, TwoPlayersLeadAGuildOneAfterTheOther) {
    master->Asks().C2A_request_guild_create("Teapot", {.permit = enum_guild_permit::able});
    ASSERT_TRUE(Until([&] { return master->guild != 0; }));
    guest->Asks().C2A_request_guild_create("Teapot", {});
    EXPECT_EQ(Result(*guest), enum_result_state::error_guild_sql_error);  // there is one of that name
    guest->Asks().C2A_request_guild_aplly(master->guild, "I like tea", 0);
    ASSERT_TRUE(Until([&] { return master->requests.size() == 1; }));
    EXPECT_EQ(master->requests[0].comment, "I like tea");
    // LotteriesTest sends the same request before a message that was held back is shown.
    network->GetSender()->C2A_request_battle_team_get_flag(0);
    players.Find(guest->id).isInField = false;  // else his client would have told him
    master->Asks().C2A_request_guild_approval(guest->id, 0);
    // Waits until the approval has gone through before the guest counts as in the field again. Set
    // back sooner, the flag could be true while the world still deals with it.
    ASSERT_TRUE(Until([&] { return guest->guild == master->guild && master->members.size() == 2; }));
    players.Find(guest->id).isInField = true;
    network->GetSender()->C2A_block_update_position({});
    EXPECT_TRUE(Until([&] { return guest->news == "You've joined Teapot!"; }));
    EXPECT_TRUE(Until([&] { return guest->news.empty(); })) << "he has read it";

    master->Asks().C2A_request_guild_member_auth_update(guest->id, Rank::ace);
    // An account not heard of yet gets the rank 0 here, so the question can be asked before any
    // news has come.
    EXPECT_TRUE(Until([&] { return guest->ranks[guest->id] == Rank::ace; }));
    guest->Asks().C2A_request_guild_comment("The kettle is on");
    EXPECT_TRUE(Until([&] {
        return !master->history.empty() &&
               master->history.back().keyword == std::vector<std::string>{"The kettle is on"};
    }));

    master->Asks().C2A_guild_request_master_transfer(guest->id);
    // The old master isn't left without a rank: he changes places with the ace he has chosen.
    EXPECT_TRUE(Until([&] { return guest->ranks[master->id] == Rank::ace; }));
    // Asked without waiting, so word of the new master must be there by the frame that brings the
    // old one's new rank.
    EXPECT_EQ(guest->ranks[guest->id], Rank::master);
    // To leave with somebody else's id is to put him out. The guest may do so now that he is
    // master; at a low rank he is refused, as WhoHasNoRightToChangesNothing shows.
    guest->Asks().C2A_request_guild_leave(master->id);
    EXPECT_TRUE(Until([&] { return master->guild == 0 && guest->members.size() == 1; }));

    // All is so still when the world begins again.
    players.Store();
    // These players are made from the stored accounts, so what they know of the guild has gone
    // through Store.
    LocalWorld::Players later(players.accounts);
    ASSERT_TRUE(later.guilds.Of(guest->id));
    EXPECT_EQ(later.guilds.Of(guest->id)->head.guild_name, "Teapot");
    EXPECT_EQ(later.guilds.Of(guest->id)->head.master_id, guest->id);
    EXPECT_FALSE(later.guilds.Of(master->id));
    EXPECT_EQ(later.guilds.expelled, std::vector{master->id});
}

TEST_F(GuildsTest, WhoeverLooksAtGuildsFindsThemInHisMenu) {
    // Returns a reference, so that the same lambda sets the flag and reads it. 1 hides the button
    // and 0 shows it.
    const auto hides = [&](const auto& member) -> std::int64_t& {
        using namespace LocalWorld::FirstSteps;
        return players.Find(member->id).belongings.flags[kMenuItems][kGuildButton];
    };
    hides(master) = hides(guest) = 1;
    // Brings one of them in as founder and the other by application, so both ways must clear the
    // flag.
    Found();
    EXPECT_EQ(hides(master), 0);
    EXPECT_EQ(hides(guest), 0);
    hides(guest) = 1;
    guest->Asks().C2A_request_search_guild(0);  // he has opened their page from elsewhere
    EXPECT_TRUE(Until([&] { return hides(guest) == 0; }));

    // Nobody could accept for her, so the invitation itself must make her a member: the two from
    // Found and she are 3.
    master->Asks().C2A_request_guild_invite(504, "Jonna", "", 0);  // whom nobody plays: she has none
    EXPECT_TRUE(Until([&] { return master->members.size() == 3; }));
}

TEST_F(GuildsTest, AllMembersHearWhatAStampHasBroughtTheirGuild) {
    Found();
    guest->Asks().C2A_guild_request_daily_stamp(0);
    // Both begin with 0, so equality alone would hold before any stamp. The master's must be other
    // than 0 as well.
    EXPECT_TRUE(Until([&] { return master->experience && guest->experience == master->experience; }));

    auto& guild = *players.guilds.Of(guest->id);
    // A copy, since the guest's entry is about to leave the guild.
    const auto stamp = guild.Find(guest->id)->daily_timestamp;
    players.guilds.Leave(guild, guest->id);
    players.guilds.Enter(guild, guest->id, Rank::rank1);
    EXPECT_EQ(guild.Find(guest->id)->daily_timestamp, stamp);  // there is one a day, whoever comes back
}

// Clients know it by the stamps in a row so far.
TEST_F(GuildsTest, AStampBringsWhatItsButtonPromises) {
    // The clock of the world counts milliseconds: 24 * 3600'000 is 86'400'000, one day.
    constexpr std::uint64_t kPoint = 14'000'000'000, kDay = 24 * 3600'000;
    Found();
    const auto& bag = players.Find(guest->id).belongings;
    auto& guild = *players.guilds.Of(guest->id);
    // After 6 in a row, the last of them yesterday, the next is the 7th and brings 5. After 7 the
    // next is the 8th and brings 10. If the last was two days ago the row is broken: 7 becomes 0,
    // and the next stamp is a first one again, for 5.
    const struct { std::uint32_t inARow, daysAgo, told, points; } cases[] = {{6, 1, 6, 5}, {7, 1, 7, 10}, {7, 2, 0, 5}};
    for (const auto& one : cases) {
        auto& member = *guild.Find(guest->id);
        member.daily_continue = one.inARow;
        member.daily_timestamp = LocalWorld::Now() - one.daysAgo * kDay;
        // Called for what it does to the members, not for what it returns: it sets a broken row
        // back to 0 before clients are told of it.
        players.guilds.MembersOf(guild);
        EXPECT_EQ(member.daily_continue, one.told);
        const std::uint32_t before = bag.CountOf(kPoint);
        guest->Asks().C2A_guild_request_daily_stamp(0);
        // Waits for the row to grow by one, for instance from 0 to 1 in the last case. The points
        // must be in the bag by then.
        EXPECT_TRUE(Until([&] { return member.daily_continue == one.told + 1; }));
        EXPECT_EQ(bag.CountOf(kPoint), before + one.points) << one.inARow;
    }
}

TEST_F(GuildsTest, EachStepOfTheChallengePaysAllMembersOnce) {
    constexpr std::uint32_t kFirstStep = 50, kGift = 5;
    Found();
    const auto presents = [&](const auto& member) {
        return std::ranges::count(players.Find(member.id).company.presents, "For what your guild has given: A New Pier",
                                  &mail_present_struct::text);
    };
    // The master has given 45 so far. The first gift of 5 makes it 50, just the first step, and
    // the second makes it 55, which must not pay again.
    players.guilds.Of(master->id)->Find(master->id)->request_contribute = kFirstStep - kGift;
    for (int i = 0; i < 2; ++i) {
        // Else the entry of the round before would end the wait, and its id would be used for this
        // round's gift.
        master->history.clear();
        // Forgets when he last asked, so that the second round's request isn't refused for
        // following so soon on the first.
        players.guilds.Of(guest->id)->Find(guest->id)->request_at = 0;
        guest->Asks().C2A_guild_request_item(kIron, kGift);
        ASSERT_TRUE(Until([&] { return !master->history.empty(); }));
        // Asking alone pays nothing: there are 0 presents in the first round, and in the second
        // still the 1 from before.
        EXPECT_EQ(presents(*guest), i);
        master->Asks().C2A_guild_request_item_assign({master->history.back().history_id, kIron, kGift});
        EXPECT_EQ(Result(*master), 0u);
        EXPECT_EQ(presents(*guest), 1);
        EXPECT_EQ(presents(*master), 1);
    }
}

TEST_F(GuildsTest, WhatSomebodyAsksForComesOutOfTheGiversBag) {
    Found();
    auto& giver = players.Find(master->id).belongings;
    auto& asker = players.Find(guest->id).belongings;
    const std::uint32_t before = giver.CountOf(kIron), had = asker.CountOf(kIron);
    guest->Asks().C2A_guild_request_item(kIron, 5);
    EXPECT_EQ(Result(*guest), 0u);
    guest->Asks().C2A_guild_request_item(kIron, 5);
    EXPECT_NE(Result(*guest), 0u);  // one thing at a time
    // The last entry may be about something other than a request, such as a member who has joined.
    // Only one with an item will do.
    ASSERT_TRUE(Until([&] { return !master->history.empty() && master->history.back().item_request.item_code; }));

    const std::uint32_t entry = master->history.back().history_id;
    guest->Asks().C2A_guild_request_item_assign({entry, kIron, 1});
    EXPECT_NE(Result(*guest), 0u);  // not to oneself
    master->Asks().C2A_guild_request_item_assign({entry, kIron, 9});
    EXPECT_EQ(Result(*master), 0u);  // no more than he has asked for
    EXPECT_EQ(giver.CountOf(kIron), before - 5);
    EXPECT_EQ(asker.CountOf(kIron), had + 5);
    // One gift is noted for the 5 pieces, not one for each.
    EXPECT_EQ(players.guilds.gifts[guest->id].size(), 1u);
    master->Asks().C2A_guild_request_item_assign({entry, kIron, 1});
    EXPECT_NE(Result(*master), 0u);  // he has them all
}

// A client may ask for what its windows don't offer.
TEST_F(GuildsTest, WhoHasNoRightToChangesNothing) {
    Found();
    master->Asks().C2A_request_guild_comment("Mine");
    // The last attempt needs the id of an entry that isn't the guest's, and he learns it from his
    // own copy of the history.
    ASSERT_TRUE(Until([&] { return !guest->history.empty() && guest->history.back().account_id == master->id; }));
    const std::uint32_t comment = guest->history.back().history_id;
    // In turn he makes himself master, lowers the master, puts him out, invites somebody and
    // deletes an entry that isn't his.
    const std::function<void(SenderClient&)> attempts[] = {
        [&](SenderClient& asks) { asks.C2A_request_guild_member_auth_update(guest->id, Rank::master); },
        [&](SenderClient& asks) { asks.C2A_request_guild_member_auth_update(master->id, Rank::rank1); },
        [&](SenderClient& asks) { asks.C2A_request_guild_leave(master->id); },
        [&](SenderClient& asks) { asks.C2A_request_guild_invite(504, "Jonna", "", 0); },
        [&](SenderClient& asks) { asks.C2A_request_guild_history_delete(comment); }};
    for (const auto& attempt : attempts) {
        attempt(guest->Asks());
        // The loop goes by reference, so the distance from the array's start is the number of the
        // attempt that failed.
        EXPECT_NE(Result(*guest), 0u) << &attempt - attempts;
    }
    // No answer to this or the next request is waited for. The application after them is answered,
    // and with requests handled in the order they are sent, both have been dealt with when the
    // guild is looked at.
    guest->Asks().C2A_guild_request_master_transfer(guest->id);
    guest->Asks().C2A_request_guild_setting_update({.comment = "Ours"});
    guest->Asks().C2A_request_guild_aplly(master->guild, "", 0);
    EXPECT_NE(Result(*guest), 0u);  // he is in one already
    const LocalWorld::Guild& guild = *players.guilds.Of(master->id);
    EXPECT_EQ(guild.head.master_id, master->id);
    EXPECT_EQ(guild.setting.comment, "");
    EXPECT_EQ(guild.members.size(), 2u);
    // A refused application must not stay behind for the master to approve.
    EXPECT_TRUE(guild.requests.empty());
}

TEST_F(GuildsTest, WhoeverComesAfterASeasonsEndHasWhatHisGuildsPlaceGives) {
    // In seconds, as the clock takes them: 22 days are 1'900'800.
    constexpr double kSeason = 22 * 24 * 3600.0;
    Found();
    LocalWorld::Player& member = players.Find(guest->id);
    // Raises the login by itself, without a new client, and counts the presents with exactly this
    // text.
    const auto come = [&] {
        players.OnLogin.Raise(member);
        return std::ranges::count(member.company.presents, "For your guild's place: Harvest Season",
                                  &mail_present_struct::text);
    };
    EXPECT_EQ(come(), 0);
    clock.Advance(kSeason);
    EXPECT_EQ(come(), 1);
    // A second login after the same season must not bring the present again.
    EXPECT_EQ(come(), 1);
}
