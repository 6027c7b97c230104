/*
 * Plays the server's guild messages to GuildModel and checks members, requests, history, stamps
 * and what is saved in the settings. Join sends a whole player update that puts the player,
 * account 1, into guild 9 with two others; most tests begin there, then send single messages or
 * set fields directly. Listeners on the fixture record what the model reports and what it sends
 * back to the server. Times are reckoned from kNow, so the expected remainders follow from the
 * hours in kTables.
 */
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/Sprite.h"
#include "field/scene/FieldManager.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/guild_item_request_history_struct.h"
#include "protocol/guild_request_all_information_struct.h"
#include "tests/ServerGame.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint64_t kNow = 1'700'000'000;  // the server's clock, in seconds
// The sums below rest on these values: a stamp day begins at 5 o'clock and an item request runs
// for 8 hours. Just the master's rank has a name.
constexpr const char* kTables = R"({
    "GameSettings": {"GUILD_LOGIN_DATE_CHANGE_HOUR": ["5"], "GUILD_ITEM_REQUEST_WAIT_HOUR": ["8"]},
    "StringTable": {"DIC_SORTKEY_DEFAULT": "Default", "DIC_GUILD_MEMBER_CELL_TOTAL_HELP": "Help",
                    "DIC_GUILD_MEMBER_RANK_ICON_MASTER": "Master"}})";

guild_member_information_struct Member(std::uint32_t id, std::uint32_t level = 0, std::uint32_t help = 0) {
    guild_member_information_struct member;
    member.account_id = id;
    member.authlevel = level;
    member.help_count = help;
    return member;
}
// The defaults describe a request for guild 9, the one that Join enters.
guild_request_information_struct Request(std::uint32_t account, std::uint32_t type, std::uint32_t guild = 9,
                                         std::uint32_t master = 0) {
    guild_request_information_struct request;
    request.accept_account_id = account;
    request.accept_type = type;
    request.guild_id = guild;
    request.guild_data.guild.master_id = master;
    request.accept_date = kNow;
    return request;
}
constexpr auto kInvite = enum_guild_accept_type::invite, kApply = enum_guild_accept_type::apply;

class GuildTest : public ServerGame {
public:
    void OnAskRequests() { ++asked; }
    // Reads the flag at the moment of the event, with 0 for missing settings, so it shows whether
    // the settings were in place before listeners were called.
    void OnGuild() { flag = guild.GuildSettingInfo ? guild.GuildSettingInfo->FlagID : 0; }
    void OnAgree(std::uint32_t guild, std::uint32_t flag) { declined.emplace_back(guild, flag); }

protected:
    GuildTest() : ServerGame(kTables) {
        // Makes member 1 the player himself; SelfGuildMemberInfo depends on it.
        UserInfoModel::Get().AccountId = 1;
        server.receiver.C2A_get_guild_request_all_data.Add(this, &GuildTest::OnAskRequests);
        server.receiver.C2A_request_guild_agree.Add(this, &GuildTest::OnAgree);
    }
    void Join(std::uint32_t memberMax = 30) {
        self.guildinfo.guild.guild_id = 9;
        self.guildinfo.guild.master_id = 2;
        self.guildinfo.guild.member_max = memberMax;
        // 1 and 3 have equal help counts on purpose: sorting by help must leave them in this
        // order.
        self.guildinfo.member = {Member(1, enum_guild_auth_level::ace, 5), Member(2, enum_guild_auth_level::master, 9),
                                 Member(3, enum_guild_auth_level::rank2, 5)};
        server.sender.A2C_area_updata_player(self);
    }
    std::vector<std::uint32_t> Sorted() const {
        std::vector<std::uint32_t> ids;
        for (const auto& member : guild.GuildMemberSortList(true))
            ids.push_back(member->AccountId);
        return ids;
    }
    using Ids = std::vector<std::uint32_t>;

    GuildModel& guild = GuildModel::Get();
    // Kept between messages so a test can change one part and send it again. Join overwrites the
    // members but not the settings.
    field_self_playerinformation_struct self;
    int asked = 0;
    std::uint64_t flag = 0;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> declined;
};

}  // namespace

TEST_F(GuildTest, FollowsItsMembers) {
    EXPECT_FALSE(guild.GetGuildMaster());
    Join();
    EXPECT_TRUE(guild.IsBelongingGuild());
    EXPECT_TRUE(Zoz::Config::GetGameConfig().OpenGuildChat.value());
    EXPECT_EQ(guild.GetGuildMaster()->AccountId, 2u);
    EXPECT_TRUE(guild.SelfGuildMemberInfo()->IsAceHigher());
    EXPECT_FALSE(guild.SelfGuildMemberInfo()->IsMaintainer());

    // Hear belongs to ServerGame, so the object is passed as one too.
    guild.OnUpdateGuildMemberInfoDict.Add(static_cast<ServerGame*>(this), &ServerGame::Hear);
    // Of these four messages two count: the rank that really changes and the first departure. An
    // unchanged rank and a member already gone raise no event.
    server.sender.A2C_guild_member_auth_update(3, enum_guild_auth_level::rank2);  // as it is
    server.sender.A2C_guild_member_auth_update(3, enum_guild_auth_level::sub_master);
    server.sender.A2C_guild_member_leave_result(3, 0);
    server.sender.A2C_guild_member_leave_result(3, 0);
    EXPECT_EQ(Heard(), 2);
    server.sender.A2C_guild_response_master_transfer(0, 1);
    EXPECT_TRUE(guild.SelfGuildMemberInfo()->IsMaster());
    EXPECT_EQ(guild.GetGuildMaster()->AccountId, 1u);

    // Any result but 0 means that the guild goes on; the success after it also closes the chat and
    // empties the member list.
    server.sender.A2C_request_guild_dissolution_result(5);
    EXPECT_TRUE(guild.IsBelongingGuild());
    server.sender.A2C_request_guild_dissolution_result(0);
    EXPECT_FALSE(guild.IsBelongingGuild());
    EXPECT_FALSE(Zoz::Config::GetGameConfig().OpenGuildChat.value());
    EXPECT_EQ(guild.GetGuildMemberNum(), 0u);
    server.sender.A2C_guild_response_daily_stamp(0, kNow * 1000, 1);  // too late: nobody is there
}

TEST_F(GuildTest, WhoeverHearsOfItKnowsItsFlag) {
    guild.OnUpdateGuildInfoDict.Add(this, &GuildTest::OnGuild);
    // Set before Join, so the settings travel in the same update as the guild. Were they stored
    // after the event, flag would still be 0.
    self.guildinfo.setting.flag_id = 5;
    Join();
    EXPECT_EQ(flag, 5u);
}

TEST_F(GuildTest, StampsOnceADay) {
    Join();
    const auto stamped = [this](int hour) {  // on the day before
        const DateTime today = GameTime::DateTimeNow().Date();
        // Counts back from today's midnight: hour 3 gives -21 hours, which is 3 o'clock yesterday.
        guild.SelfGuildMemberInfo()->DailyTimestamp = {today.ticks + (hour - 24) * 3600 * DateTime::kTicksPerSecond};
    };
    const double hours = GameTime::DateTimeNow().Hour();
    // Moves the clock forward to the 4 o'clock hour, the last one before the day changes. From 22
    // o'clock that is -18 + 24 = 6 hours, so it doesn't run backwards.
    clock.Advance((4 - hours) * 3600 + (hours > 4 ? 24 * 3600 : 0));  // between 4 and 5 o'clock
    stamped(3);
    EXPECT_TRUE(guild.CanGuildLogin());  // that was the day before yesterday's
    stamped(6);
    // A stamp at 6 yesterday belongs to the stamp day that still runs until 5 today.
    EXPECT_FALSE(guild.CanGuildLogin());
    // One hour later it is past 5, and the same stamp is from the day before.
    clock.Advance(3600);
    stamped(6);
    EXPECT_TRUE(guild.CanGuildLogin());
}

TEST_F(GuildTest, AFullGuildTakesNobody) {
    // Three members and four places: one more fills the guild.
    Join(4);
    guild_request_all_information_struct all;
    all.request_all = {Request(10, kApply), Request(11, kApply), Request(12, kInvite)};
    server.sender.A2C_get_guild_request_all_data(all);
    // The invitation is not counted among the new applications.
    EXPECT_EQ(guild.GetNewGuildRequestNum(), 2u);
    EXPECT_EQ(guild.CheckInviteOk(1, 12, 0), GuildModel::invited);
    // A last argument other than 0 is the guild the other player already belongs to.
    EXPECT_EQ(guild.CheckInviteOk(1, 13, 7), GuildModel::joined);
    EXPECT_EQ(guild.CheckInviteOk(1, 13, 0), GuildModel::none);
    // Member 3, of rank2, gets etc where the ace gets none for the same player.
    EXPECT_EQ(guild.CheckInviteOk(3, 13, 0), GuildModel::etc);
    server.sender.A2C_guild_approval_result(10, 0, 1);  // refused
    EXPECT_EQ(guild.GuildRequestInfoDict.size(), 1u);
    // Brings back the application just refused, so that it can be accepted this time.
    server.sender.A2C_get_guild_request_all_data(all);
    server.sender.A2C_guild_approval_result(10, 0, 0);  // takes the last place
    // With the fourth member the guild is full, so the application of 11 goes as well.
    EXPECT_TRUE(guild.GuildRequestInfoDict.empty());

    self.guildinfo.guild.member_max = 5;
    server.sender.A2C_get_guild_data(self.guildinfo.guild);
    server.sender.A2C_get_guild_request_all_data(all);
    self.guildinfo.member.emplace_back().account_id = 10;
    server.sender.A2C_update_guild_member(10, self.guildinfo.member, 0);
    // 10 is already among the four members and must not be counted twice: that would make five of
    // five and clear the list. So 11 stays.
    server.sender.A2C_guild_approval_result(10, 0, 0);  // one place is left
    EXPECT_EQ(guild.GuildRequestInfoDict.size(), 1u);
    server.sender.A2C_guild_member_leave_result(10, 0);

    self.guildinfo.guild.member_max = 3;
    server.sender.A2C_get_guild_data(self.guildinfo.guild);
    server.sender.A2C_get_guild_request_all_data(all);
    // In a full guild applications are dropped as they arrive, while the invitation is kept.
    EXPECT_TRUE(guild.GuildRequestInfoDict.empty());
    EXPECT_EQ(guild.GuildInviteRequestInfoDict.size(), 1u);
    // A full guild is reported first, although 12 is also invited and in another guild.
    EXPECT_EQ(guild.CheckInviteOk(1, 12, 7), GuildModel::member_full);

    server.sender.A2C_guild_invite_result(12, 0, 1);
    // The flag is reset while it is read, so the next check shows whether the second message sets
    // it again.
    EXPECT_TRUE(std::exchange(guild.IsInviteRequestChange, false));
    server.sender.A2C_guild_invite_result(12, 0, 1);  // no longer there
    EXPECT_FALSE(guild.IsInviteRequestChange);
    // An accepted invitation that the model does not know makes it ask the server for the whole
    // list. It is the first time in this test that it asks.
    server.sender.A2C_guild_invite_result(14, 0, 0);
    EXPECT_EQ(asked, 1);
}

TEST_F(GuildTest, InvitationsOfTheBlockedAndTheFullGoByThemselves) {
    friend_player_information_struct blocked;
    blocked.account_id = 66;
    FriendModel::Get().FriendInfoBlacklistDict[66] = Shared<FriendInfo>::Make(blocked);
    // The master of guild 20 is blocked, so that invitation is dropped; two invitations and the
    // player's own application remain.
    server.sender.A2C_guild_invite_receive(
        0, {Request(1, kInvite, 20, 66), Request(1, kInvite, 21), Request(1, kInvite, 22), Request(1, kApply, 23)});
    EXPECT_EQ(guild.OwnedGuildInviteRequestInfoDict.size(), 2u);
    EXPECT_EQ(guild.OwnedGuildRequestInfoDict.size(), 1u);
    EXPECT_EQ(guild.GetNewGuildInviteRequestNum(), 2u);
    // Result 7 changes nothing. When the guild turns out to be full, the model declines the
    // invitation itself with 1 and removes it. The invitation from the blocked master was dropped
    // without telling the server, so 21 is the one entry in declined.
    server.sender.A2C_guild_agree_result(21, 7, 0);
    server.sender.A2C_guild_agree_result(21, enum_result_state::error_guild_limit, 0);
    EXPECT_EQ(declined, (std::vector<std::pair<std::uint32_t, std::uint32_t>>{{21, 1}}));
    EXPECT_TRUE(guild.DenyInviteDialogSkip);
    EXPECT_EQ(guild.OwnedGuildInviteRequestInfoDict.size(), 1u);
}

TEST_F(GuildTest, ReplaysOfOthersNeverBreakTheLog) {
    const auto entry = [](std::uint32_t id, std::uint32_t type, const char* keyword) {
        guild_history_data_struct record;
        record.history_id = id;
        record.type = type;
        record.keyword = {keyword};
        return record;
    };
    using Type = enum_guild_log_type;
    // Entries 2 and 3 are partly good: numbers may come as text, and a team of the wrong shape is
    // left out without losing the rest. 4 is cut off, 5 is an array instead of an object, and 6
    // has a negative id and no teams.
    guild_history_information_struct history;
    history.history = {
        entry(1, Type::comment, R"({"comment": "hello"})"),
        entry(2, Type::duel_battle_end,
              R"({"history_id": 5, "startdate": "1700000000000", "team2data": 7, "team1data": {"account_id": 3,
                  "authlevel": 10, "name": "Ash", "result": 1, "leader_character": [0, "1", 20]}})"),
        entry(3, Type::replay_share, R"({"comment": "look", "historyid": 1, "replayrank": 2, "seasonid": 3,
                  "starttime": 4, "team1": [1, "Ash", "Wolves", 5, -6], "team2": [1, "Fir", "Bears", 5]})"),
        entry(4, Type::replay_share, R"({"comment": "cut off, )"),
        entry(5, Type::duel_battle_end, R"(["history_id"])"),
        entry(6, Type::duel_battle_end, R"({"history_id": -1, "startdate": 0, "team1data": 0, "team2data": 0})")};
    Join();
    server.sender.A2C_request_get_guild_history(history);
    // A later update of the whole player must leave the history as it is.
    server.sender.A2C_area_updata_player(self);  // while his window shows it
    // Broken records stay in the log and merely lack a replay. One is a comment, the other five
    // are notices.
    ASSERT_EQ(guild.GuildHistoryDict.size(), 6u);
    EXPECT_EQ(guild.GuildCommentHistoryDict.size(), 1u);
    ASSERT_EQ(guild.GuildNotifyHistoryDict.size(), 5u);

    const auto& duel = (*guild.GuildHistoryDict.Find(2))->Replay;
    ASSERT_TRUE(duel);
    EXPECT_EQ(duel->HistoryId, 5u);
    EXPECT_EQ(duel->StartDate, 1'700'000'000'000u);
    ASSERT_TRUE(duel->Team1Data);
    // The level is the third value of leader_character.
    EXPECT_EQ(duel->Team1Data->LeaderCharacter.level, 20u);
    EXPECT_FALSE(duel->Team2Data);
    const auto& shared = (*guild.GuildHistoryDict.Find(3))->ShareReplay;
    ASSERT_TRUE(shared);
    EXPECT_EQ(shared->comment, "look");
    EXPECT_EQ(shared->team1->score, -6);
    // Its team has four values where the other has five, the last being the score.
    EXPECT_FALSE(shared->team2);
    for (const std::uint32_t broken : {1, 4, 5, 6}) {
        const auto& info = **guild.GuildHistoryDict.Find(broken);
        EXPECT_FALSE(info.Replay || info.ShareReplay) << broken;
    }
}

TEST_F(GuildTest, TheEnigmaBoardBeginsWithTheOldest) {
    Join();
    server.sender.A2C_response_enigma_board({{7, 1, "new", 300}, {8, 1, "old", 100}, {9, 2, "older than new", 200}});
    Ids order;
    for (const auto& [id, entry] : guild.EnigmaCommentHistoryDict)
        order.push_back(id);
    // Sorted by time (100, 200, 300), neither by id nor by arrival.
    EXPECT_EQ(order, (Ids{8, 9, 7}));
    // The messages carry no guild, so the player's own is filled in.
    EXPECT_EQ((*guild.EnigmaCommentHistoryDict.Find(8))->GuildId, 9u);
}

TEST_F(GuildTest, ItemRequestsRunForSomeHours) {
    Join();
    EXPECT_EQ(guild.GetRemainingItemRequestTime(), 0);
    guild.SelfGuildMemberInfo()->RequestDate = ToLocalDate(kNow - 6 * 3600);
    guild.SetItemRequestTime();
    // Six of the eight hours are over.
    EXPECT_EQ(guild.GetRemainingItemRequestTime(), 2 * 3600);
    guild_history_data_struct request;  // the log knows of a later one
    // The entry is the player's own and one hour old, so seven hours remain, more than his member
    // data would give.
    request.account_id = 1;
    request.type = enum_guild_log_type::item_request;
    request.created_at = kNow - 3600;
    guild_history_information_struct history;
    history.history = {request};
    server.sender.A2C_request_get_guild_history(history);
    guild.SetItemRequestTime();
    EXPECT_EQ(guild.GetRemainingItemRequestTime(), 7 * 3600);
    // An empty history takes away the later entry, but the end already known is kept.
    server.sender.A2C_request_get_guild_history({});
    guild.SetItemRequestTime();  // never earlier than was known
    EXPECT_EQ(guild.GetRemainingItemRequestTime(), 7 * 3600);
}

TEST_F(GuildTest, RequestsAreToldOnlyWhileTheyRun) {
    Join();
    auto& saved = Zoz::Config::GetGameConfig();
    // The same moment is held twice, as milliseconds and as a local date, so both are set. Member
    // 2 asked one hour ago and still waits; member 3 asked nine hours ago, past the limit of
    // eight.
    guild.GetGuildMember(2)->RequestDateRoot = (kNow - 3600) * 1000;
    guild.GetGuildMember(2)->RequestDate = ToLocalDate(kNow - 3600);
    guild.GetGuildMember(3)->RequestDateRoot = (kNow - 9 * 3600) * 1000;
    guild.GetGuildMember(3)->RequestDate = ToLocalDate(kNow - 9 * 3600);
    guild_item_request_history_struct present;
    present.request_date = kNow - 60;
    server.sender.A2C_response_guild_item_request_history({present});
    // Outside the field nothing is saved, so what was missed can still be told later.
    guild.SetItemRequestNotification();  // not in the field
    EXPECT_EQ(saved.ItemRequestMemberPresentDate.value(), "0");
    OpenWindow(WindowIndex::FieldMenu);
    guild.IsInItemRequest = true;
    guild.SetItemRequestNotification();
    // The dates are saved as text in the unit they came in: the present in seconds, the request in
    // milliseconds. The request is that of 2, as that of 3 has run out.
    EXPECT_EQ(saved.ItemRequestMemberPresentDate.value(), std::to_string(kNow - 60));
    EXPECT_EQ(saved.ItemRequestMemberRequestDate.value(), std::to_string((kNow - 3600) * 1000));
    EXPECT_FALSE(guild.IsInItemRequest);  // the player's own one has ended
    // A request made just now is running, so another one is not allowed.
    guild.SelfGuildMemberInfo()->RequestDate = ToLocalDate(kNow);
    guild.SetItemRequestNotification();
    EXPECT_FALSE(guild.CanItemRequest());
}

TEST_F(GuildTest, SortsMembersAndKeepsEqualOnesInOrder) {
    Join();
    EXPECT_EQ(Sorted(), (Ids{1, 2, 3}));
    guild.SetIsDesc(true);
    // Without a key the direction has no effect.
    EXPECT_EQ(guild.MyMemberSort, GuildModel::MemberSortKey::None);
    EXPECT_EQ(Sorted(), (Ids{1, 2, 3}));
    // The key is chosen by the text shown for it, here the one kTables gives for help.
    guild.SortChange("Help", true);
    // 2 leads with 9. Equal members keep their order in both directions, so descending is not just
    // ascending reversed.
    EXPECT_EQ(Sorted(), (Ids{2, 1, 3}));
    guild.SetIsDesc(false);
    EXPECT_EQ(Sorted(), (Ids{1, 3, 2}));
    guild.SortChange("Unknown", true);
    // An unknown text leaves the earlier key in place.
    EXPECT_EQ(guild.MyMemberSort, GuildModel::MemberSortKey::TotalHelp);
    guild.SetIsDesc(true);
    guild.SortChange("Default", true);
    // Default is a key of its own: unlike None, it follows the direction.
    EXPECT_EQ(Sorted(), (Ids{3, 2, 1}));
}

TEST_F(GuildTest, ARankWithoutNameHasNoIcon) {
    auto& icon = ui.AddChild("icon").Add<Sprite>();
    auto& label = ui.AddChild("label").Add<Label>();
    GuildModel::SetRankIcon(enum_guild_auth_level::master, icon, label);
    EXPECT_TRUE(icon.GetObject().IsActive());
    EXPECT_EQ(label.text, "Master");
    EXPECT_EQ(icon.spriteName, "member_class_icon01");
    // kTables has no name for this rank, so the icon is hidden and the old label is cleared.
    GuildModel::SetRankIcon(2, icon, label);
    EXPECT_FALSE(icon.GetObject().IsActive());
    EXPECT_EQ(label.text, "");
}

TEST_F(GuildTest, SeasonsThatAreOverLoseTheirMark) {
    // At the test's clock, in November 2023, season 5 is over while 3 and 4 are still shown.
    const MasterData seasons(R"({"GuildMissionSeasonTable": {
        "3": {"seasonId": 3, "displayStartTime": "2023-01-01", "displayEndTime": "2024-01-01"},
        "4": {"seasonId": 4, "displayStartTime": "2023-01-01", "displayEndTime": "2024-01-01"},
        "5": {"seasonId": 5, "displayStartTime": "2022-01-01", "displayEndTime": "2023-01-01"}}})");
    auto& saved = Zoz::Config::GetGameConfig().CheckRewardDetailBadge;
    // A mark is stored as season * 10 plus a digit: 37 is season 3 with 7, and 50 is season 5 with
    // 0.
    saved.SetValue({37, 50});
    guild.SetRewardDetailBadgeInfoList();
    // Season 3 loses its odd digit, 4 is added unchecked and 5 is removed.
    EXPECT_EQ(saved.value(), (std::set<std::uint64_t>{30, 40}));
    guild.SetRewardDetailCheckFlag(4, true);
    EXPECT_EQ(saved.value(), (std::set<std::uint64_t>{30, 41}));
    EXPECT_FALSE(guild.GetRewardDetailCheckFlag(3));
    EXPECT_TRUE(guild.GetRewardDetailCheckFlag(4));
    // A season without a mark counts as checked, so one that is over raises no badge.
    EXPECT_TRUE(guild.GetRewardDetailCheckFlag(5));
}
