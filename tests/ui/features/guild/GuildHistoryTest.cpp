/*
 * Plays the server for the guild window's history tabs and for the windows of guild seasons and
 * challenges. A test appends entries to `history` with Tell, and Show opens the window, picks a
 * tab and sends the whole list, since Tell alone reaches no window. Shown then reads the visible
 * labels back as one string, topmost first, which the expectations compare. In the other direction
 * the handlers registered in the constructor keep the last comment the client sent in `written`.
 * The season and challenge tests skip that list: they open their own window and send its answer
 * directly.
 */
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScreenOrder.h"
#include "engine/ScrollView.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/event_guild_ranking_struct.h"
#include "protocol/event_ranking_information_struct.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/guild_information_struct.h"
#include "protocol/guildchallenge_eventinformation_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/guild/GuildInvitations.h"
#include "ui/features/guild/UIGuildChallengeInfoWindow.h"
#include "ui/features/guild/UIGuildHistoryCell.h"
#include "ui/features/guild/UIGuildMissionInfoWindow.h"

using namespace Norwend::Network::mission_protocol;
using Type = enum_guild_log_type;

class GuildHistoryTest : public ServerGame {
public:
    // Both handlers overwrite `written`, so a test sees just the latest message. A change carries
    // its entry's id in front, which tells "2 Ours" (entry 2 changed) from "New" (a comment
    // written afresh).
    void OnComment(const std::string& text) { written = text; }
    void OnChange(std::uint32_t id, const std::string& text) { written = std::to_string(id) + " " + text; }

protected:
    // kFormer is deliberately absent from the members that the constructor sends. Entries of that
    // account therefore find no name, and the cells show "----" instead.
    static constexpr std::uint32_t kSelf = 1, kOther = 2, kFormer = 9;
    // Times are in seconds. Entries are dated relative to kNow, so an expected remaining time such
    // as "7h 0m" holds only while the test clock stands at kNow.
    static constexpr std::uint64_t kNow = 1'700'000'000, kHour = 3600, kIron = 2'000'000'001;
    // The own account id is set before the guild arrives, so that the member list can be matched
    // with the player. Guild id 7 is the same that Tell writes into each entry.
    GuildHistoryTest() : ServerGame(kSampleWorld) {
        Norwend::Models::UserInfoModel::Get().AccountId = kSelf;
        guild_data_information_struct guild;
        guild.guild_id = 7;
        server.sender.A2C_get_guild_all_data(guild, {Member(kSelf), Member(kOther)}, {}, {});
        server.receiver.C2A_request_guild_comment.Add(this, &GuildHistoryTest::OnComment);
        server.receiver.C2A_request_guild_comment_update.Add(this, &GuildHistoryTest::OnChange);
    }
    static guild_member_information_struct Member(std::uint32_t account) {
        guild_member_information_struct member;
        member.account_id = account;
        member.name = "Member " + std::to_string(account);
        return member;
    }
    // Only appends to the local list; nothing reaches the client until the list is sent.
    void Tell(std::uint32_t type, std::uint32_t account, std::vector<std::string> keywords,
              std::uint64_t createdAt = kNow - kHour) {
        // Ids follow the position, starting at 1, so the second entry told has id 2. After
        // history.clear() they start at 1 again.
        const auto id = static_cast<std::uint32_t>(history.size()) + 1;
        history.push_back({id, 7, account, std::move(keywords), {}, type, createdAt});
    }
    // May be called repeatedly in one test: the window is opened only when it is closed, while the
    // tab is pressed and the complete history sent again each time. The wait gives the list time
    // to build its cells before they are read.
    void Show(const char* tab) {
        if (!IsOpen(WindowIndex::GuildWindow))
            OpenWindow(WindowIndex::GuildWindow);
        Press(tab);
        server.sender.A2C_request_get_guild_history({history});
        Wait(0.5f);
    }
    // What the cells say that are seen, one a line.
    std::string Shown(const char* label = "commentLabel") {
        std::string all;
        std::vector<std::pair<float, std::string>> lines;
        Collect(ui, label, lines);
        // A greater y is higher on the screen, so descending order reads from top to bottom. The
        // sort is stable, which keeps labels of equal height in the order of the object tree and
        // the result repeatable.
        std::stable_sort(lines.begin(), lines.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
        for (const auto& [height, line] : lines)
            all += line + "|";
        return all;
    }
    // Walks the tree depth first and leaves out everything below an inactive object, so hidden
    // cells add nothing. Children are visited even below a match.
    static void Collect(SceneObject& object, const std::string& label,
                        std::vector<std::pair<float, std::string>>& lines) {
        if (!object.IsActiveInHierarchy())
            return;
        // Get is reached only after Find has confirmed the label, as an object may bear the name
        // without having one.
        if (object.name == label && object.Find<Label>())
            lines.emplace_back(object.Position().y, object.Get<Label>().text);
        for (const auto& child : object.Children())
            Collect(*child, label, lines);
    }
    // Returns the first active object of that name, depth first, or null when none is shown.
    // Callers that dereference the result, as canGive does, rely on the object being visible.
    static SceneObject* FindShown(SceneObject& object, const std::string& name) {
        // One condition ends the search in two ways: an inactive object gives null and closes its
        // whole subtree, an active one with the right name gives itself.
        if (!object.IsActiveInHierarchy() || object.name == name)
            return object.IsActiveInHierarchy() ? &object : nullptr;
        for (const auto& child : object.Children())
            if (SceneObject* found = FindShown(*child, name))
                return found;
        return nullptr;
    }
    std::vector<guild_history_data_struct> history;
    std::string written;
};

TEST_F(GuildHistoryTest, TheNewestEntriesAreSeenFirstAndEarlierOnesFollow) {
    // More entries than the list shows at first. It starts with 26 to 45, which are twenty, so 1
    // to 25 have to be fetched by scrolling.
    for (int i = 1; i <= 45; ++i)
        Tell(Type::comment, kOther, {std::to_string(i)});
    Show("UIGuildWindow.tabs3");
    EXPECT_TRUE(Shown().ends_with("44|45|")) << Shown();
    auto& view = *ui.FindDescendant("uiGuildBbs")->FindBelow<ScrollView>();
    // A vertical amount of 0 is the top of the list, where the older entries are. The wait lets
    // the earlier ones be added before the next drag.
    const auto scrollUp = [&] {
        view.SetDragAmount(0, 0, true);
        Wait(0.5f);
    };
    scrollUp();
    EXPECT_NE(Shown().find("26|"), std::string::npos) << Shown();  // was the first one, and is still seen
    scrollUp();
    scrollUp();
    EXPECT_TRUE(Shown().starts_with("1|")) << Shown();

    // Halfway up, the newest entry is out of view. Only from such a place can a test notice a list
    // that jumps to its end when something new arrives.
    view.SetDragAmount(0, 0.5f, true);  // somebody else writes meanwhile
    Wait(0.5f);
    // Holding the screen and letting it go again covers the way into another screen and back.
    // `seen` is read only afterwards, so it records the position that the return has left.
    ScreenHold profile;  // of whoever has written something
    profile.Want({WindowIndex::GuildWindow});
    Wait(0.1f);
    profile.End();
    Wait(0.1f);
    const std::string seen = Shown();
    // Makes sure that the list doesn't stand at its end; there the comparison below would say
    // nothing about keeping the place.
    EXPECT_EQ(seen.find("45|"), std::string::npos) << seen;
    Tell(Type::comment, kOther, {"46"});
    server.sender.A2C_request_get_guild_history({history});
    Wait(0.5f);
    EXPECT_EQ(Shown(), seen);
}

// Puts entries of different kinds directly after one another, among them some with odd or missing
// keywords. A cell that kept a name, text or button from another entry would change the strings
// expected below.
TEST_F(GuildHistoryTest, AnEntryShowsNothingOfTheOneBefore) {
    Tell(Type::member_leave, kFormer, {"Somebody"});
    Tell(Type::auth, kOther, {"Just a name"});
    Tell(Type::norwendbattle, kOther, {"{\"gamecode\": -1, \"roomkey\": []}"});
    Tell(Type::duel, kSelf, {"My own one"});
    Tell(Type::duel_battle_end, kSelf, {"{}"});
    Tell(Type::replay_share, kSelf, {});
    Tell(99, kSelf, {});
    // Text in the form of a colour code has to appear letter for letter, as the expectation after
    // Show demands.
    Tell(Type::comment, kFormer, {"[FF0000]plain"});
    Show("UIGuildWindow.tabs0");
    EXPECT_TRUE(Shown().ends_with("|[FF0000]plain|")) << Shown();
    // Of the eight entries, four show this label: the leaving member and the last comment, both of
    // kFormer, give "----", and the two of kOther give "Member 2". The four entries of the player
    // himself add nothing here.
    EXPECT_EQ(Shown("memberNameLabel"), "----|Member 2|Member 2|----|");
    EXPECT_FALSE(IsSeen("deleteButton"));
}

TEST_F(GuildHistoryTest, OnlyOpenRequestsOfOthersTakeGifts) {
    // The player owns three of the item wanted, so none of the refusals below can come from an
    // empty inventory. The flag's bit says which part of the inventory the message carries.
    inventory_struct inventory;
    inventory.flag = 1u << enum_inventory_type::stack;
    inventory.stackitem.stackitems = {{kIron, 3}};
    server.sender.A2C_update_inventory(inventory, {});
    // Builds a history of exactly one request, so the button found must belong to it. `now` is how
    // many of the 5 wanted have been given, `age` how many seconds ago the request was made.
    const auto canGive = [&](std::uint32_t account, std::uint32_t now, std::uint64_t age) {
        history.clear();
        Tell(Type::item_request, account, {}, kNow - age);
        history[0].item_request = {kIron, now, 5};
        Show("UIGuildWindow.tabs4");
        return FindShown(ui, "itemPresentButton")->Get<Button>().IsClickable();
    };
    // The open case comes first; each later one changes a single condition: the player's own
    // request, one already filled with 5 of 5, and one nine hours old. At one hour 7h 0m are left,
    // so a request lives for eight hours and the last case is over.
    EXPECT_TRUE(canGive(kOther, 0, kHour));
    EXPECT_EQ(Shown("presentTimeLabel"), "7h 0m|");
    EXPECT_FALSE(canGive(kSelf, 0, kHour));
    EXPECT_FALSE(canGive(kOther, 5, kHour));
    EXPECT_FALSE(canGive(kOther, 0, 9 * kHour));
}

TEST_F(GuildHistoryTest, WhatAGiftHasBroughtIsReadOverTheList) {
    Tell(Type::comment, kOther, {"Thanks!"});
    Show("UIGuildWindow.tabs4");
    server.sender.A2C_guild_response_item_assign(0, 5);
    Press("CommonDialog.Ok");
    // The list is sent once more after the gift's answer, so its cells are renewed while the
    // effect is on the screen. The effect has to stay in front of them all the same.
    server.sender.A2C_request_get_guild_history({history});
    Wait(1);
    const auto widgets = SeenWidgets(ui);
    // Searches from the back of the widgets, comparing the names of their objects. In reverse
    // iterators a smaller one stands later in the list, which means nearer to the front of the
    // screen.
    const auto last = [&](const char* name) {
        return std::ranges::find(
            widgets.rbegin(), widgets.rend(), name,
            [](const SeenWidget& one) -> const std::string& { return one.widget->GetObject().name; });
    };
    // Both must be found before they are compared: a missing commentLabel would give rend(), and
    // the comparison would then pass without proving anything.
    ASSERT_NE(last("EffectContributeLabel"), widgets.rend());
    ASSERT_NE(last("commentLabel"), widgets.rend());
    EXPECT_LT(last("EffectContributeLabel"), last("commentLabel"));  // from the front
}

TEST_F(GuildHistoryTest, WhoHasWrittenACommentMayChangeIt) {
    Tell(Type::comment, kOther, {"Theirs"});
    Show("UIGuildWindow.tabs3");
    EXPECT_FALSE(IsSeen("changeButton"));
    // The second entry told gets id 2, which returns in "2 Ours" below. Only this one offers the
    // change button, for the first belongs to somebody else.
    Tell(Type::comment, kSelf, {"Mine"});
    Show("UIGuildWindow.tabs3");
    Press("UIGuildHistoryCell.OnClickChange");
    Wait(0.5f);
    auto& input = ui.FindDescendant("commentInput")->Get<InputField>();
    EXPECT_EQ(input.Value(), "Mine");
    input.SetValue("Ours");
    Press("UIGuildHistoryCommentDialog.OnClickConfirm");
    EXPECT_EQ(written, "2 Ours");
    Wait(0.5f);
    Press("UIGuildHistory.OnClickCommentCreate");
    Wait(0.5f);
    // The dialog uses the same input field for changing and for creating, so the text of the
    // changed comment must be gone when a new one is begun.
    EXPECT_EQ(input.Value(), "");
    input.SetValue("New");
    Press("UIGuildHistoryCommentDialog.OnClickConfirm");
    EXPECT_EQ(written, "New");
}

TEST_F(GuildHistoryTest, NobodyCanWriteAChallengeIntoAComment) {
    OpenWindow(WindowIndex::GuildHistoryCommentDialog);
    // The mark "<[_-_]>" is hidden inside itself. Taking it out once leaves "Hello<[_-_]>5,9",
    // which holds a whole mark again, so the removal has to go on until none is left and yields
    // "Hello5,9".
    ui.FindDescendant("commentInput")->Get<InputField>().SetValue("Hello<[_-<[_-_]>_]>5,9");
    Press("UIGuildHistoryCommentDialog.OnClickConfirm");
    EXPECT_EQ(written, "Hello5,9");

    Show("UIGuildWindow.tabs3");
    server.sender.A2C_request_guild_comment_result(enum_result_state::error_guild_invalid);
    EXPECT_NE(Told(), "");  // the server has refused

    // Text joins the words, the mark, the map and, when there is one, the season after a comma. A
    // map of 0 is still written if a season follows, and a mark in the words themselves doesn't
    // lead to a second one.
    EXPECT_EQ((GuildDuelInvitation{"hello", 5}.Text()), "hello<[_-_]>5");
    EXPECT_EQ((GuildDuelInvitation{"hello<[_-_]>", 0, 12}.Text()), "hello<[_-_]>0,12");
    // Reading splits at the mark: the words before it, then map 5 and season 12, here strung
    // together as "512".
    const auto read = GuildDuelInvitation::Read("Who dares?<[_-_]>5,12");
    EXPECT_EQ(read.words + std::to_string(read.mapId) + std::to_string(read.seasonId), "Who dares?512");
    // A map id of 0 stands for no usable invitation. It results from a text without the mark and
    // also from a number such as 99999999999, which doesn't fit into 32 bits.
    EXPECT_EQ(GuildDuelInvitation::Read("no mark").mapId, 0u);
    EXPECT_EQ(GuildDuelInvitation::Read("x<[_-_]>99999999999,-3").mapId, 0u);
}

// ---- Seasons

TEST_F(GuildHistoryTest, MembersShareARankAndStandInTheirPlace) {
    const auto mission = Norwend::Zoz::GuildMissionSeasonTableHelper::Get(1);
    UIGuildMissionInfoWindow::Show(*mission);
    Wait(0.5f);
    // C and the player, named D, both have 90 points and stand third and fourth; he is expected to
    // read rank 4, not 3.
    const std::vector<event_guild_ranking_struct> members{
        {3, "A", 120}, {4, "B", 120}, {5, "C", 90}, {kSelf, "D", 90}, {6, "E", 10}};
    // Belongs to event 2 while the window shows mission 1. Its rank 9 must not appear as the
    // guild's; the next answer brings rank 2.
    server.sender.A2C_response_event_ranking({.event_id = 2, .total_point = 1, .rank = 9}, {});  // another one
    server.sender.A2C_response_event_ranking({.event_id = 1, .total_point = 430, .rank = 2}, members);
    Press("UIGuildMissionInfoWindow.rankingTab2");
    Wait(0.5f);
    EXPECT_EQ(Shown("nameLabel"), "A|B|C|D|E|");
    EXPECT_EQ(Shown("myRankLabel"), "Rank 4|");
    EXPECT_EQ(Shown("myEventPointLabel"), "90 pt|");
    EXPECT_EQ(Shown("guildCurrentRankingLabel"), "Rank 2|");
}

// His guild may have come too late for a season.
TEST_F(GuildHistoryTest, NobodyIsSentToLookForASecondGuild) {
    // A copy, so that the changed end time stays out of the shared table. With its end at its
    // start, the season has no length.
    auto mission = *Norwend::Zoz::GuildMissionSeasonTableHelper::Get(1);
    mission.endTime = mission.startTime;
    UIGuildMissionInfoWindow::Show(mission);
    Wait(0.5f);
    for (const bool hasTakenPart : {false, true}) {
        // The vector is made from a count and a value: no records in the first round, one in the
        // second. The invitation to join has to stay hidden in both.
        server.sender.A2C_response_event_ranking(
            {.event_id = 1}, std::vector<event_guild_ranking_struct>(hasTakenPart ? 1 : 0, {3, "A", 120}));
        Wait(0.2f);
        EXPECT_FALSE(IsSeen("joinRoot")) << hasTakenPart;
        // Opens the window anew, so the second round's answer meets a fresh one just as the first
        // did.
        UIGuildMissionInfoWindow::Show(mission);
        Wait(0.5f);
    }
}

TEST_F(GuildHistoryTest, AChallengesSecondAnswerTakesThePlaceOfTheFirst) {
    // The same step comes twice on purpose. Two progress rows are expected after each answer; rows
    // that were added instead of replaced would make four the second time.
    for (const std::uint32_t step : {1u, 1u}) {
        UIGuildChallengeInfoWindow::Show(1);
        Wait(0.5f);
        // The top account is kFormer, who isn't among the guild's members, so the unknown icon has
        // to stand in for him.
        server.sender.A2C_response_guildchallenge_information(
            {{.event_code = 1, .items = {{kIron, 100}}, .rewardstep = step, .topaccountid = kFormer}});
        Wait(0.2f);
        EXPECT_EQ(Shown("progressLabel"), "0/1,000|100/2,000|");
        EXPECT_TRUE(IsSeen("unknownIcon"));
    }
    UIGuildChallengeInfoWindow::Show(1);
    Wait(0.5f);
    // Step 3 leaves no goal open: the rows of the earlier answers must be gone and the note that
    // all is completed takes their place.
    server.sender.A2C_response_guildchallenge_information({{.event_code = 1, .rewardstep = 3}});
    Wait(0.2f);
    EXPECT_EQ(Shown("progressLabel"), "");
    EXPECT_TRUE(IsSeen("allCompletedRoot"));
}
