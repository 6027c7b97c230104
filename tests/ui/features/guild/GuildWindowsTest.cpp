/*
 * Plays both the server and the player for the guild windows: answers go in through the sender,
 * buttons are pressed by name, and what is seen or told is compared. Belong hands the client a
 * complete guild, or none, and so decides the player's rank. Requests of the client are written as
 * short words into `asked`, which Asked returns and empties, so each check covers only what was
 * sent since the last one. Many tests send an answer that belongs to somebody or something else
 * first, to show that a window waits for its own.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_information_struct.h"
#include "protocol/guild_request_all_information_struct.h"
#include "protocol/guild_search_information_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/item_request_assign_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/guild/UIGuildDetailWindow.h"
#include "ui/features/guild/UIGuildEffectContribute.h"
#include "ui/features/guild/UIGuildInviteDialog.h"
#include "ui/features/guild/UIGuildItemSupportDetailWindow.h"
#include "ui/features/guild/UIGuildMaintenance.h"
#include "ui/features/guild/UIGuildMemberWindow.h"
#include "ui/features/guild/UIGuildRequestWindow.h"
#include "ui/features/guild/UIGuildSearch.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;
using Rank = enum_guild_auth_level;

class GuildWindowsTest : public ServerGame {
public:
    // A flag other than 0 withdraws an application and is written as "-", 0 makes one and is
    // written as "+". Withdrawing from guild 5 thus reads "-5 ".
    void OnApply(std::uint32_t guild, const std::string&, std::uint32_t flag) {
        asked += (flag ? "-" : "+") + std::to_string(guild) + " ";
    }
    void OnLeave(std::uint32_t account) { asked += "leave " + std::to_string(account) + " "; }
    void OnRank(std::uint32_t account, std::uint32_t rank) {
        asked += std::to_string(account) + " to " + std::to_string(rank) + " ";
    }
    void OnHistory() { asked += "history "; }
    void OnGive(const item_request_assign_struct& gift) { asked += "give " + std::to_string(gift.count) + " "; }

protected:
    static constexpr std::uint32_t kSelf = 1, kOther = 2, kThird = 3, kGuild = 7;
    GuildWindowsTest() : ServerGame(kSampleWorld) {
        Norwend::Models::UserInfoModel::Get().AccountId = kSelf;
        // Set before a test opens a window, since none of them expects the tutorial.
        Norwend::Models::UserFlagModel::Set(Norwend::Models::UserFlagKey::CategoryTutorial,
                                            Norwend::Models::UserFlagKey::IndexTutorialGuild, 1);
        auto& hears = server.receiver;
        hears.C2A_request_guild_aplly.Add(this, &GuildWindowsTest::OnApply);
        hears.C2A_request_guild_leave.Add(this, &GuildWindowsTest::OnLeave);
        hears.C2A_request_guild_member_auth_update.Add(this, &GuildWindowsTest::OnRank);
        hears.C2A_guild_request_item_assign.Add(this, &GuildWindowsTest::OnGive);
        hears.C2A_request_get_guild_history.Add(this, &GuildWindowsTest::OnHistory);
    }
    static guild_member_information_struct Someone(std::uint32_t account, std::uint32_t rank) {
        guild_member_information_struct member;
        member.account_id = account;
        member.name = "Member " + std::to_string(account);
        member.authlevel = rank;
        member.last_login.time = 1'699'999'000;
        return member;
    }
    // Replaces the client's whole guild state. Without members the guild id is 0, which means that
    // the player has no guild. The master's id is taken from the member with that rank and keeps
    // its default if there is none, so the list alone determines who leads.
    void Belong(std::vector<guild_member_information_struct> members, std::uint32_t permit = 0) {
        guild_data_information_struct guild;
        guild.guild_id = members.empty() ? 0 : kGuild;
        guild.member_num = static_cast<std::uint32_t>(members.size());
        guild.member_max = 30;
        for (const auto& member : members)
            if (member.authlevel == Rank::master)
                guild.master_id = member.account_id;
        server.sender.A2C_get_guild_all_data(guild, members, {}, {.permit = permit});
    }
    // Takes the text and leaves an empty one behind. Calling it without using the result drops
    // requests that a test isn't interested in.
    std::string Asked() { return std::exchange(asked, ""); }
    std::string asked;
};

TEST_F(GuildWindowsTest, TheGuildsTabsAreThoseOfItsMembers) {
    // Belong hasn't been called yet, so the window opens as for a player without a guild.
    OpenWindow(WindowIndex::GuildWindow);
    EXPECT_TRUE(IsSeen("UIGuildInfo"));
    EXPECT_TRUE(IsSeen("UIGuildMissionBanner"));  // what he misses
    EXPECT_FALSE(IsSeen("tabs3"));
    Press("UIGuildWindow.tabs6");
    EXPECT_TRUE(IsSeen("UIGuildMaintenance"));
    // The open application has to be known before the guild data arrives. Only the two together
    // say that it was accepted, which is then told to the player.
    guild_request_information_struct request;
    request.guild_id = kGuild;
    request.accept_type = enum_guild_accept_type::apply;
    server.sender.A2C_get_guild_request_data({request});
    Belong({Someone(kOther, Rank::master), Someone(kSelf, Rank::rank1)});  // somebody has let him in
    Wait(0.2f);
    // The guild's name in the message is empty because Belong sets none. The window also goes back
    // from the maintenance tab to the guild's information and now offers the members' tabs.
    EXPECT_TRUE(IsTextSeen(ui, FormatText(TextOf("DIC_GUILD_APPLICATION_ACCEPTED"), "")));
    EXPECT_TRUE(IsSeen("UIGuildInfo"));
    EXPECT_TRUE(IsSeen("tabs3"));
    EXPECT_TRUE(IsSeen("enigmaInsessionRoot"));
    EXPECT_FALSE(IsSeen("enigmaNotInsessionRoot"));
    WindowManager::Close(WindowIndex::GuildWindow);
    Wait(0.5f);
    // An empty member list takes the guild away again; the reopened window must not keep the tabs
    // from before.
    Belong({});
    OpenWindow(WindowIndex::GuildWindow);
    EXPECT_FALSE(IsSeen("tabs3"));
}

TEST_F(GuildWindowsTest, WhatWasWrittenStaysUntilTheServerHasIt) {
    server.receiver.C2A_request_guild_invite.Add(this, &GuildWindowsTest::Hear);
    auto& dialog = OpenWindow<UIGuildInviteDialog>();
    dialog.SetUp(UIGuildMemberCell::Outsider::Make());
    Press("UIGuildInviteDialog.OnClickSend");
    EXPECT_EQ(Heard(), 1);
    // No answer is sent, so the request has to run out within this time and report a communication
    // error. The dialog stays open, or the next press would find no button.
    Wait(31);
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_COMMUNICATION"));
    // Without a connection the invitation can't reach the server, so the dialog must not close
    // over the text.
    Norwend::Zoz::NetworkManager::GetInstance()->DisconnectServer();
    Press("UIGuildInviteDialog.OnClickSend");
    Wait(0.5f);
    EXPECT_TRUE(dialog.IsOpen());
}

// Full guilds are left by themselves, of which the player hears nothing; but he hears what he has asked himself.
TEST_F(GuildWindowsTest, OnlyTheAnswerToOnesOwnQuestionIsTold) {
    // Makes an application to a guild with room for ten: 10 members mean that it is full, 3 that
    // it isn't. The id is written both into the request and into the guild inside it.
    const auto requestTo = [](std::uint32_t id, std::uint32_t members) {
        guild_request_information_struct request;
        request.guild_id = request.guild_data.guild.guild_id = id;
        request.accept_type = enum_guild_accept_type::apply;
        request.guild_data.guild.member_num = members;
        request.guild_data.guild.member_max = 10;
        return request;
    };
    OpenWindow(WindowIndex::GuildWindow);
    server.sender.A2C_guild_aplly_result(0, 0, {requestTo(5, 10), requestTo(6, 3)});
    Press("UIGuildWindow.tabs2");
    Press("UIGuildSearch.tabs1");
    // Nobody has pressed anything to withdraw: the client itself gives up the application to guild
    // 5, which is full, and keeps the one to guild 6.
    EXPECT_EQ(Asked(), "-5 ");
    Press("UIGuildApplyCell.OnClickApplyDeny");
    Press("CommonDialog.Ok");
    EXPECT_EQ(Asked(), "-6 ");
    // Guild 6 is still in the list, so this can't be the answer to the player's own withdrawal and
    // he is told nothing. The next answer lacks 6 and is the one he waits for.
    server.sender.A2C_guild_aplly_result(0, 1, {requestTo(6, 3)});  // it has left 5
    EXPECT_EQ(Told(), "");
    server.sender.A2C_guild_aplly_result(0, 1, {});
    EXPECT_EQ(Told(), TextOf("DIC_GUILD_DIALOG_CANCEL_APPLY_OK"));

    // With no members set and a maximum of ten, guild 8 has room. The application is sent only
    // after the player has confirmed it.
    guild_data_information_struct found;
    found.guild_id = 8;
    found.member_max = 10;
    server.sender.A2C_response_search_guild({{{found, {.permit = enum_guild_permit::disable}}}});
    Press("UIGuildSearch.tabs0");
    Press("UIGuildSearchCell.OnClickApply");
    Press("CommonDialog.Ok");
    EXPECT_EQ(Asked(), "+8 ");
    // The refusal answers the open question and is told to him. After that nothing is awaited any
    // more, so the successful answer that follows stays silent.
    server.sender.A2C_guild_aplly_result(enum_result_state::error_guild_limit, 0, {});
    EXPECT_EQ(Told(), TextOf("DIC_GUILD_MEMBAR_FULL_NOT_JOIN"));
    server.sender.A2C_guild_aplly_result(0, 0, {});  // another answer than the one that he waited for
    EXPECT_EQ(Told(), "");

    // The same guild, now full at 10 of 10. The client refuses the tap on its own, without a
    // question to the server.
    found.member_num = found.member_max;
    server.sender.A2C_response_search_guild_by_detail({{{found, {.permit = enum_guild_permit::able}}}});
    Wait(0.2f);
    // Taps the button inside the first search cell directly, as it is looked up in that cell and
    // not by the name of its class and method.
    Tap(*ui.FindBelow<UIGuildSearchCell>()->GetObject().FindDescendant("OnClickApply"));
    EXPECT_EQ(Told(), TextOf("DIC_GUILD_MEMBAR_FULL_NOT_JOIN"));
    EXPECT_FALSE(IsSeen("UIGuildApplyDialog"));  // which only a guild with room reads
}

TEST_F(GuildWindowsTest, AGuildThatIsAnsweredLateDoesntReplaceTheOneThatIsLookedAt) {
    guild_data_information_struct guild;
    guild.guild_id = 4;
    guild.guild_name = "Late";
    UIGuildDetailWindow::Show(4);
    Wait(0.5f);
    UIGuildDetailWindow::Show(5);
    Wait(0.5f);
    // The answer for guild 4 arrives when the window has already turned to 5. It must be dropped,
    // so the button to apply stays hidden until the data of guild 5 is there.
    server.sender.A2C_get_guild_data_by_id(guild, {});
    EXPECT_FALSE(IsSeen("OnClickApply"));
    guild.guild_id = 5;
    server.sender.A2C_get_guild_data_by_id(guild, {});
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("OnClickApply"));
}

TEST_F(GuildWindowsTest, WhoIsTakenInWhileHeLooksAtTheGuildReadsItThere) {
    guild_data_information_struct guild;
    guild.guild_id = kGuild;
    // The window first learns of one member. Once the player is taken in, his own guild data lists
    // two, and the label has to follow that newer number.
    guild.member_num = 1;
    UIGuildDetailWindow::Show(kGuild);
    Wait(0.5f);
    server.sender.A2C_get_guild_data_by_id(guild, {});
    Wait(0.2f);
    guild_request_information_struct request;
    request.guild_id = kGuild;
    request.accept_type = enum_guild_accept_type::apply;
    // As before, the application must be known before the guild data, or there would be nothing to
    // announce as accepted.
    server.sender.A2C_get_guild_request_data({request});
    Belong({Someone(kOther, Rank::master), Someone(kSelf, Rank::rank1)});
    Wait(0.2f);
    EXPECT_TRUE(IsTextSeen(ui, FormatText(TextOf("DIC_GUILD_APPLICATION_ACCEPTED"), "")));
    EXPECT_EQ(TextsOf(ui, "memberNumLabel"), "2|");
}

TEST_F(GuildWindowsTest, AGuildIsSeenWithItsOwnMembersAlone) {
    UIGuildDetailWindow::Show(4);
    Wait(0.5f);
    Press("UIGuildDetailWindow.tabs1");
    // The message holds only members and doesn't name their guild. The window has to empty its
    // list itself when it turns to another one.
    server.sender.A2C_response_search_guild_member({Someone(kOther, Rank::master)});
    Wait(0.2f);
    EXPECT_EQ(TextsOf(ui, "memberNameLabel"), "Member 2|");
    UIGuildDetailWindow::Show(5);
    Wait(0.5f);
    // No members have been sent for guild 5, so a name seen here could only be left over from
    // guild 4.
    Press("UIGuildDetailWindow.tabs1");
    Wait(0.2f);
    EXPECT_EQ(TextsOf(ui, "memberNameLabel"), "");
}

TEST_F(GuildWindowsTest, AnUnknownSettingCountsAsTheFirstThatIsOffered) {
    // The 9 is a permit that no toggle stands for; the group still needs one that is on, and that
    // is the first.
    Belong({Someone(kSelf, Rank::master)}, 9);
    OpenWindow(WindowIndex::GuildWindow);
    Press("UIGuildWindow.tabs6");
    const auto& permits = *ui.FindBelow<UIGuildMaintenance>()->GetObject().FindBelow<UIOptionSettingToggleGroup>();
    EXPECT_TRUE(permits.toggles[0].IsOn());
}

TEST_F(GuildWindowsTest, WhoMayNotDoSomethingHearsWhy) {
    // Returns one word for each button, in the order of the loop below. "stay", "master" and
    // "maintainer" are the three refusals, and "-" stands for everything else, including no
    // message at all.
    const auto answers = [this](std::uint32_t rank) {
        // The other member is the master unless the player is, so the guild has exactly one in
        // every round.
        Belong({Someone(kOther, rank == Rank::master ? Rank::rank1 : Rank::master), Someone(kSelf, rank)});
        OpenWindow(WindowIndex::GuildWindow);
        Press("UIGuildWindow.tabs6");
        std::string told;
        for (const char* button : {"OnClickSelfLeave", "OnClickMasterChange", "OnClickDissolution", "OnClickConfirm"}) {
            Press(std::string("UIGuildMaintenance.") + button);
            const std::string text = Told();
            told += text == TextOf("DIC_GUILD_DIALOG_NOT_SECESSION")               ? "stay "
                    : text == TextOf("DIC_GUILD_DIALOG_ONLY_MASTER")               ? "master "
                    : text == TextOf("DIC_GUILD_DIALOG_ONLY_MASTER_AND_SUBMASTER") ? "maintainer "
                                                                                   : "- ";
            // A change of masters that is allowed opens the member window. It is closed after each
            // button, so the next press and the next round start from the same state.
            WindowManager::Close(WindowIndex::GuildMemberWindow);
            Wait(0.5f);
        }
        WindowManager::Close(WindowIndex::GuildWindow);
        Wait(0.5f);
        return told;
    };
    // The master may do everything but leave. A sub master may leave and save the settings, but
    // neither hand over nor dissolve the guild; a plain member may only leave, and the last button
    // tells him who may use it.
    EXPECT_EQ(answers(Rank::master), "stay - - - ");
    EXPECT_EQ(answers(Rank::sub_master), "- master master - ");
    EXPECT_EQ(answers(Rank::rank1), "- master master maintainer ");

    // The guild is there but the player isn't among its members yet. As his rank is unknown,
    // leaving can't be pressed.
    Belong({Someone(kOther, Rank::master)});  // his own record comes later
    OpenWindow(WindowIndex::GuildWindow);
    Press("UIGuildWindow.tabs6");
    EXPECT_FALSE(CanPressButton(ui, "OnClickSelfLeave"));
}

// What the player has done for his guild counts, also when he looks away before he is told.
TEST_F(GuildWindowsTest, TheStampsPointsDontOutliveTheirPage) {
    Belong({Someone(kOther, Rank::master), Someone(kSelf, Rank::rank1)});
    OpenWindow(WindowIndex::GuildWindow);
    // Asks the model each time instead of keeping the member's record, so that the value is
    // current.
    const auto total = [] { return Norwend::Models::GuildModel::Get().SelfGuildMemberInfo()->TotalContribute; };
    const auto before = total();
    // The time is given in milliseconds here, a thousand times the seconds used elsewhere in these
    // tests.
    server.sender.A2C_guild_response_daily_stamp(0, 1'700'000'000'000, 1);
    Wait(0.1f);
    // The effect is on the screen, but its points aren't counted yet. Leaving the page has to do
    // two things at once: add them to the total and remove the effect.
    EXPECT_EQ(ui.FindAllBelow<UIGuildEffectContribute>().size(), 1u);
    EXPECT_EQ(total(), before);
    Press("UIGuildWindow.tabs1");
    Wait(0.1f);
    EXPECT_GT(total(), before);
    EXPECT_TRUE(ui.FindAllBelow<UIGuildEffectContribute>().empty());
}

// The answer about the member whose profile he has opened renews the list.
TEST_F(GuildWindowsTest, TheMembersStayWhereThePlayerHasLeftThem) {
    std::vector<guild_member_information_struct> members{Someone(kSelf, Rank::master)};
    // The player has account 1, and the size plus one gives each further member the next number,
    // so the accounts run from 1 to 30. That is enough to scroll.
    while (members.size() < 30)
        members.push_back(Someone(static_cast<std::uint32_t>(members.size()) + 1, Rank::rank1));
    Belong(members);
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::Member);
    Wait(0.5f);
    auto& list = ui.FindBelow<UIGuildMember>()->GetObject().FindBelow<CarouselTableView>()->GetObject();
    const std::string first = TextsOf(ui, "memberNameLabel");
    list.FindAbove<ScrollView>()->SetDragAmount(0, 0.5f, true);
    Wait(0.3f);
    const std::string left = TextsOf(ui, "memberNameLabel");
    // Shows that the drag has really moved the list; otherwise finding the same names later would
    // prove nothing.
    EXPECT_NE(left, first);
    // A changed rank makes the list build itself anew. The names in view must still be the same
    // afterwards, so the scroll position is kept.
    server.sender.A2C_guild_member_auth_update(kOther, Rank::ace);
    Wait(0.3f);
    EXPECT_EQ(TextsOf(ui, "memberNameLabel"), left);
    Press("UIGuildMemberWindow.OnClickSortOrderName");
    Wait(0.3f);
    // Ten characters are exactly "Member 30|", the first name read from the top; the bar at the
    // end closes the number.
    EXPECT_EQ(TextsOf(ui, "memberNameLabel").substr(0, 10), "Member 30|");
}

TEST_F(GuildWindowsTest, OnlyWhoMayTakeSomebodyInIsOfferedTo) {
    guild_request_information_struct request;
    request.accept_account_id = 50;
    request.accept_type = enum_guild_accept_type::apply;
    // The two ranks differ only in whether the player may take somebody in. The applicant's cell
    // is seen with both, so a missing button can't come from an empty list.
    for (const std::uint32_t rank : {Rank::rank1, Rank::ace}) {
        Belong({Someone(kOther, Rank::master), Someone(kSelf, rank)});
        OpenWindow<UIGuildRequestWindow>().Setup();
        server.sender.A2C_get_guild_request_all_data({{request}});
        Press("UIGuildRequestWindow.tabs2");
        Wait(0.3f);
        EXPECT_TRUE(IsSeen("UIGuildMemberCell"));
        EXPECT_EQ(IsSeen("OnClickRequestApply"), rank == Rank::ace);
        WindowManager::Close(WindowIndex::GuildRequestWindow);
        Wait(0.5f);
    }
}

TEST_F(GuildWindowsTest, AfterTheLastInvitationIsWithdrawnTheListSaysSo) {
    guild_request_information_struct request;
    request.accept_account_id = 50;
    request.accept_type = enum_guild_accept_type::invite;
    Belong({Someone(kSelf, Rank::master)});
    OpenWindow<UIGuildRequestWindow>().Setup();
    server.sender.A2C_get_guild_request_all_data({{request}});
    Press("UIGuildRequestWindow.tabs1");
    Wait(0.3f);
    EXPECT_TRUE(IsSeen("UIGuildMemberCell"));
    EXPECT_FALSE(IsSeen("centerLavel"));
    const auto& cell = ui.FindBelow<UIGuildMemberCell>()->GetObject();
    const float height = cell.Position().y;
    // Sending an identical list must leave the cell at its height. The cell is looked up again for
    // the comparison, because the list may have made a new one.
    server.sender.A2C_get_guild_request_all_data({{request}});  // the same ones once more
    Wait(0.3f);
    EXPECT_NEAR(ui.FindBelow<UIGuildMemberCell>()->GetObject().Position().y, height, 0.01f);
    // Names account 50, the only one invited, so its cell goes away and the label for an empty
    // list appears in the middle.
    server.sender.A2C_guild_invite_result(50, 0, 1);
    Wait(0.3f);
    EXPECT_FALSE(IsSeen("UIGuildMemberCell"));
    EXPECT_TRUE(IsSeen("centerLavel"));
}

TEST_F(GuildWindowsTest, AChangeOfMastersNeedsBothItsHalves) {
    Belong({Someone(kSelf, Rank::master), Someone(kOther, Rank::ace), Someone(kThird, Rank::rank1)});
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::MasterChange);
    Wait(0.5f);
    // Neither the new rank of a third member nor the transfer's answer alone completes the change,
    // so nothing is told up to here.
    server.sender.A2C_guild_member_auth_update(kThird, Rank::ace);  // which is another matter
    server.sender.A2C_guild_response_master_transfer(0, kOther);
    EXPECT_EQ(Told(), "");
    // The second half: the player's own rank drops from master to ace. Now he is told of the
    // success, and the window closes.
    server.sender.A2C_guild_member_auth_update(kSelf, Rank::ace);
    EXPECT_EQ(Told(), TextOf("DIC_GUILD_DIALOG_MASTER_CHANGE_OK"));
    EXPECT_FALSE(IsOpen(WindowIndex::GuildMemberWindow));
}

TEST_F(GuildWindowsTest, AnotherMembersNewRankIsNoAnswer) {
    Belong({Someone(kSelf, Rank::master), Someone(kOther, Rank::rank1), Someone(kThird, Rank::rank1)});
    UIGuildMemberWindow::Show(UIGuildMemberCell::CellType::MemberMaintenance);
    Wait(0.5f);
    Press("UIGuildMemberCell.OnClickAuthLevelUpdate");
    Press("UIGuildAuthLevelUpdateDialog.AuthLevelAceToggle");
    Press("UIGuildAuthLevelUpdateDialog.OnClickConfirm");
    // The request reads account, then rank: the cell pressed is that of Member 2, and 10 is the
    // value of ace.
    EXPECT_EQ(Asked(), "2 to 10 ");
    // A new rank for member 3 has nothing to do with the question about member 2, so no result may
    // be shown.
    server.sender.A2C_guild_member_auth_update(kThird, Rank::ace);
    Wait(0.1f);
    EXPECT_FALSE(IsSeen("ResultContainer"));
    // The refusal is told but leaves the dialog usable: the next line confirms the same choice
    // again.
    server.sender.A2C_response_guild_member_auth_update(enum_result_state::error_guild_not_auth);
    EXPECT_NE(Told(), "");
    Press("UIGuildAuthLevelUpdateDialog.OnClickConfirm");
    // The consent alone isn't checked; the result is expected once the new rank of the member in
    // question has come as well.
    server.sender.A2C_response_guild_member_auth_update(0);
    server.sender.A2C_guild_member_auth_update(kOther, Rank::ace);
    Wait(0.1f);
    EXPECT_TRUE(IsSeen("ResultContainer"));
}

// The others hear of it from the server; whoever has asked sees it once he asks for the history.
TEST_F(GuildWindowsTest, WhatThePlayerAsksForIsInTheHistoryAtOnce) {
    Belong({Someone(kOther, Rank::master), Someone(kSelf, Rank::rank1)});
    OpenWindow(WindowIndex::GuildWindow);
    // Drops whatever the window has asked for while opening, so that the checks below see only the
    // answer's effect.
    Asked();
    // A refused request has added nothing to the history, so it isn't fetched again. Only a
    // success leads to the question.
    server.sender.A2C_guild_response_item(enum_result_state::error_guild_invalid);
    EXPECT_EQ(Asked(), "");
    server.sender.A2C_guild_response_item(0);
    EXPECT_EQ(Asked(), "history ");
}

TEST_F(GuildWindowsTest, WhoHasNothingGivesNothing) {
    constexpr std::uint64_t kOre = 2'000'000'001;
    // Sets how many of the item the player owns and then opens the window for giving it. The
    // inventory has to come first, as the window works from that stock.
    const auto open = [&](std::uint32_t owned) {
        inventory_struct inventory;
        inventory.flag = 1u << enum_inventory_type::stack;
        inventory.stackitem.stackitems = {{kOre, owned}};
        server.sender.A2C_update_inventory(inventory, {});
        WindowManager::CreateAndOpen<UIGuildItemSupportDetailWindow>([](UIGuildItemSupportDetailWindow& window) {
            window.SetUpPresent(Norwend::Zoz::ItemTableHelper::GetItemData(kOre), 5, 1, {});
        });
        Wait(0.5f);
    };
    open(0);
    // Runs the button's handler directly, even where the button itself can't be pressed. With
    // nothing owned the handler must refuse by itself and send no gift.
    Call("UIGuildItemSupportDetailWindow.OnClickPresentButton");
    Wait(0.5f);
    EXPECT_EQ(Asked(), "");
    // The count starts at 1, and two presses make it 3, which is all the player has. The third
    // call has no effect, so 3 are given and not 4.
    open(3);
    Press("UICountChooser.OnMore");
    Press("UICountChooser.OnMore");
    Call("UICountChooser.OnMore");  // its button is grey now
    Press("UIGuildItemSupportDetailWindow.OnClickPresentButton");
    EXPECT_EQ(Asked(), "give 3 ");
}

// Some refusals name nobody.
TEST_F(GuildWindowsTest, ARefusalWithoutANameAnswersTheQuestion) {
    Belong({Someone(kOther, Rank::master), Someone(kSelf, Rank::rank1)});
    OpenWindow(WindowIndex::GuildWindow);
    Press("UIGuildWindow.tabs6");
    Press("UIGuildMaintenance.OnClickSelfLeave");
    Press("CommonDialog.Ok");
    // The answer names account 3 while the player has asked about himself, so his question stays
    // open and nothing is told.
    server.sender.A2C_guild_member_leave_result(kThird, 0);  // somebody else has gone
    EXPECT_EQ(Told(), "");
    // Account 0 is nobody's. Together with an error it counts as the answer to the question still
    // open, or the player would never hear of the refusal.
    server.sender.A2C_guild_member_leave_result(0, enum_result_state::error_guild_invalid);
    EXPECT_EQ(Told(), TextOf("DIC_GUILD_DIALOG_SELF_LEAVE_NG"));
}
