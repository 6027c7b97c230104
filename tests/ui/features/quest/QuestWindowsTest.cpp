/*
 * Follows quests through the windows that show them: list, details, offer, board and weekly
 * missions, with a few checks of the battle memories. The server's side is played by the test:
 * `Tell` and the other sender calls push quest states, flags and results, while the handlers
 * collect the client's requests in `replies`, `orders` and `followed`. These lists are not emptied
 * between steps, so a comparison at the end of a test covers all that was sent and also catches a
 * request made twice. Windows change over time, which is why most steps wait before they look.
 */
#include "core/GameTime.h"
#include "masterdata/BattleMemoriesDifficultyTableData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "models/quest/BattleMemoriesModel.h"
#include "models/quest/QuestFilterModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/flag_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/quest/UIQuestBoardMenu.h"
#include "ui/features/quest/UIQuestDetailWindow.h"
#include "ui/features/quest/UIQuestFilterWindows.h"
#include "ui/features/quest/UIQuestListCell.h"
#include "ui/features/quest/UIQuestOrderWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/features/quest/UIWeeklyMissionWindow.h"

using namespace Norwend::Models;
using State = Norwend::Network::mission_protocol::quest_list_flag;
using Record = Norwend::Network::mission_protocol::quest_order_struct;

namespace {

class QuestListTest : public ServerGame {
protected:
    explicit QuestListTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_response_quest_order_window.Add(this, &QuestListTest::OnReply);
        server.receiver.C2A_request_board_order_quest.Add(this, &QuestListTest::OnBoardOrder);
        server.receiver.C2A_request_destroy_quest.Add(this, &QuestListTest::OnDestroy);
        server.receiver.C2A_request_active_quest.Add(this, &QuestListTest::OnFollow);
    }
    void OnFollow(std::uint32_t quest) { followed.push_back(quest); }
    void OnReply(std::uint32_t quest, std::uint32_t answer) { replies.emplace_back(quest, answer); }
    void OnBoardOrder(std::uint32_t notice, std::uint32_t type) { orders.emplace_back(notice, type); }
    // Giving up a quest goes into the same list as the answers to an offer, with a 0. In a test
    // that does both, the two could not be told apart.
    void OnDestroy(std::uint32_t quest) { replies.emplace_back(quest, 0); }

    // The two frames let open windows take over the new state before a test reads their labels.
    void Tell(const std::vector<Record>& quests) {
        server.sender.A2C_update_order_quest(quests);
        Frames(2);
    }
    // Texts come in the order of the cells, so a comparison checks the sorting as well. Each cell
    // found must have a label of that name, as the result is used unchecked.
    template <class T>
    std::vector<std::string> Texts(const char* label) {
        std::vector<std::string> texts;
        for (auto* cell : ui.FindAllBelow<T>())
            texts.push_back(cell->GetObject().FindDescendant(label)->template Get<Label>().text);
        return texts;
    }
    std::string Shown(const char* label) { return ui.FindDescendant(label)->Get<Label>().text; }

    using Pairs = std::vector<std::pair<std::uint32_t, std::uint32_t>>;
    Pairs replies, orders;
    std::vector<std::uint32_t> followed;
};

}  // namespace

TEST_F(QuestListTest, EachKindHasATabAndAFilter) {
    Tell({{5, State::order, 0, {1}},
          {12, State::order},
          {16, State::order},
          {51, State::order},
          {2, State::get_bounty}});
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesSubQuest);
    Wait(1);
    using Names = std::vector<std::string>;
    // Five quests are told and four titles expected, in an order of the list's own: quest 5 leads,
    // and the second tab then narrows the four to two.
    EXPECT_EQ(Texts<UIQuestListCell>("titleLabel"),
              (Names{"Moss at the Well", "Letters from the Road", "Rowan: The Borrowed Sword", "Foxes on the Pier"}));
    Press("UIQuestWindow.tabs2");
    Wait(0.3f);
    EXPECT_EQ(Texts<UIQuestListCell>("titleLabel"), (Names{"Moss at the Well", "Letters from the Road"}));

    Press("UIQuestWindow.defaultButton");
    Press("UIQuestSortFilterWindow.clearTypeButtons1");
    Press("UIQuestSortFilterWindow.OnClickClose");
    // Closing the filter with a change in it asks first. With No the choice is dropped and both
    // titles stay, whereas the same button followed by Ok leaves one.
    Press("CommonDialog.No");
    Wait(0.5f);
    EXPECT_EQ(Texts<UIQuestListCell>("titleLabel").size(), 2u);  // nothing was chosen
    Press("UIQuestWindow.defaultButton");
    Press("UIQuestSortFilterWindow.clearTypeButtons1");
    Press("UIQuestSortFilterWindow.OnClickOk");
    Wait(0.5f);
    EXPECT_EQ(Texts<UIQuestListCell>("titleLabel"), (Names{"Moss at the Well"}));
    Press("UIQuestWindow.filterResetButton");
    Wait(0.3f);
    // Back to two, not four: the reset lifts the filter but leaves the chosen tab as it is.
    EXPECT_EQ(Texts<UIQuestListCell>("titleLabel").size(), 2u);
}

TEST_F(QuestListTest, DetailsFollowTheServerAndGiveUpOnlyWhenAsked) {
    Tell({{5, State::order, 0, {1}}});
    UIQuestDetailWindow::Open(QuestModel::Get().GetQuestInfo(5));
    Wait(1);
    EXPECT_EQ(Shown("achievementCountLabel"), "1");
    // The window is already open, so the new count has to reach it without its being opened again.
    Tell({{5, State::order, 0, {2}}});
    EXPECT_EQ(Shown("achievementCountLabel"), "2");
    for (const bool isAchieved : {true, false}) {  // who has sold what he had gathered has to begin anew
        server.sender.A2C_achievement_quest(5, isAchieved);
        EXPECT_EQ(ui.FindDescendant("reportMark")->IsActive(), isAchieved);
    }
    Press("UIQuestDetailWindow.OnClickCancel");
    // Backing out of the question must neither send anything nor close the details, since the same
    // button is pressed again right after.
    Press("CommonDialog.Cancel");
    EXPECT_TRUE(replies.empty());
    Press("UIQuestDetailWindow.OnClickCancel");
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_EQ(replies, (Pairs{{5, 0}}));
    EXPECT_FALSE(IsOpen(WindowIndex::QuestDetailWindow));
}

// ---- Offers

class QuestOfferTest : public QuestListTest {
protected:
    // Takes the quest straight from the table, so it need not have been told by the server, but
    // the code must exist there: the row is used unchecked.
    void Offer(std::uint32_t code) {
        WindowManager::CreateAndOpen<UIQuestOrderWindow>([code](UIQuestOrderWindow& window) {
            const auto row = Norwend::Zoz::Tables().QuestTable.Find(code);
            window.OpenQuestQrderWindow(*row, {}, UIQuestOrderWindow::QuestOrderType::As);
        });
        Wait(1);
    }
};

TEST_F(QuestOfferTest, TheServerHearsOneAnswerHoweverTheWindowCloses) {
    Offer(15);
    Press("UIQuestOrderWindow.OnClickAccept");
    Press("UIQuestOrderWindow.OnClickNonActive");
    Wait(0.5f);
    Offer(12);
    WindowManager::Close(WindowIndex::QuestOrder);
    Wait(0.5f);
    Offer(5);
    Press("UIQuestOrderWindow.OnClickReject");
    Wait(0.5f);
    // 0 stands for accepting and 1 for turning down. Closing the window without a choice counts as
    // turning down, hence {12, 1}. Quest 15 takes two presses, and still there is one answer for
    // it.
    EXPECT_EQ(replies, (Pairs{{15, 0}, {12, 1}, {5, 1}}));
}

// ---- The board

TEST_F(QuestListTest, OfAChainOnlyTheNextNoticeHangsThere) {
    WindowManager::CreateAndOpen<UIQuestBoardMenu>([](UIQuestBoardMenu& board) { board.Setup(1, "Board", {}); });
    Wait(1);
    const auto shows = [this](const std::string& name) {
        const auto names = Texts<UIQuestBoardCell>("titleLabel");
        // Exactly one, so a notice that hangs there twice fails as well.
        return std::count(names.begin(), names.end(), name) == 1;
    };
    EXPECT_TRUE(shows("Oil for the Lamps"));
    EXPECT_FALSE(shows("More Oil"));
    // Sets bit 52 of flag 200, which makes the first notice give way to the next. The cast comes
    // before the shift because a plain int has no such bit.
    server.sender.A2C_request_flag(9, {{200, std::int64_t{1} << 52}});
    Tell({});
    EXPECT_FALSE(shows("Oil for the Lamps"));
    EXPECT_TRUE(shows("More Oil"));
}

TEST_F(QuestListTest, ANoticeWhoseConditionIsGoneIsGivenBackOnce) {
    // The flag has to be set before the board opens: it is the condition of the notice, and
    // clearing it further down is what the test is about.
    server.sender.A2C_request_flag(9, {{200, 2}});
    Tell({{54, State::order}});
    WindowManager::CreateAndOpen<UIQuestBoardMenu>([](UIQuestBoardMenu& board) { board.Setup(1, "Board", {}); });
    Wait(1);
    // Looks for the notice by its code, so the test does not depend on where it hangs.
    for (auto* cell : ui.FindAllBelow<UIQuestBoardCell>())
        if (cell->CellCode() == 4)
            Tap(cell->GetObject());
    Wait(0.2f);
    // The player gives it back himself, and is refused: it is still his.
    Press("UIQuestBoardMenu.OnClickDecide");
    // 168 is a refusal. The label must go on offering to give the notice back, as a board that
    // believed itself rid of it would offer to take it.
    server.sender.A2C_response_board_order_quest(168, 4, 1);
    EXPECT_FALSE(Told().empty());
    EXPECT_EQ(Shown("decideLabel"), Norwend::Zoz::TextOf("DIC_QUEST_BOARD_DBTN_CANCEL"));

    // With the condition gone the board gives the notice back without a press, and tells the
    // player.
    server.sender.A2C_request_flag(9, {{200, 0}});
    Wait(0.2f);
    EXPECT_FALSE(Told().empty());
    server.sender.A2C_response_board_order_quest(168, 4, 1);
    Told();
    Wait(0.5f);
    // Two requests in all: the player's own and the one made for him. The second refusal must not
    // set off a third, or the board would go on asking for as long as the server says no.
    EXPECT_EQ(orders, (Pairs{{4, 1}, {4, 1}}));
}

TEST_F(QuestListTest, ANoticeThatIsTakenLeadsOn) {
    constexpr std::uint32_t kFoxes = 51;
    Tell({{kFoxes, State::order}});
    WindowManager::CreateAndOpen<UIQuestBoardMenu>([](UIQuestBoardMenu& board) { board.Setup(1, "Board", {}); });
    Wait(1);
    for (auto* cell : ui.FindAllBelow<UIQuestBoardCell>())
        if (cell->CellCode() == 1)
            Tap(cell->GetObject());
    Wait(0.2f);
    // A notice already taken has nothing left to decide here. The other button carries on with it:
    // it closes the board and asks the server to follow the quest.
    EXPECT_FALSE(ui.FindDescendant("decideButton")->IsActive());
    EXPECT_EQ(Shown("goLabel"), Norwend::Zoz::TextOf("DIC_CMN_AUTO"));
    Press("UIQuestBoardMenu.OnClickGo");
    Wait(0.5f);
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::QuestBoard));
    EXPECT_EQ(followed, std::vector{kFoxes});
}

// Where tracking is all that its button does. One mission is always tracked.
TEST_F(QuestListTest, AMissionIsTrackedUntilAnotherOneTakesItsPlace) {
    constexpr std::uint32_t kRidge = 17, kLanterns = 18;
    Tell({{kRidge, State::order}});
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesMission);
    Wait(1);
    // Looks at the first cell of the list, whichever mission that is at the time.
    const auto isSeen = [this](const char* part) {
        return ui.FindBelow<UIQuestListCell>()->GetObject().FindDescendant(part)->IsActive();
    };
    EXPECT_TRUE(isSeen("activeButton"));
    EXPECT_FALSE(isSeen("activeMark"));
    // The server's word moves the mark; nobody has pressed anything yet.
    server.sender.A2C_response_active_mission(0, kRidge);
    Wait(0.5f);
    EXPECT_FALSE(isSeen("activeButton"));
    EXPECT_TRUE(isSeen("activeMark"));
    // With mission 18 told, the first cell is one that is not tracked, so its button is back.
    // Tapping it has to ask for 18.
    Tell({{kLanterns, State::order}});
    Wait(0.5f);
    EXPECT_TRUE(isSeen("activeButton"));
    const auto& button = *ui.FindBelow<UIQuestListCell>()->GetObject().FindDescendant("activeButton");
    EXPECT_EQ(button.FindBelow<Label>()->text, "Untrack");
    Tap(button);
    Wait(0.5f);
    EXPECT_EQ(followed, std::vector{kLanterns});
    // Tracking leaves the list open, unlike going on from the board, which closes it.
    EXPECT_TRUE(IsOpen(WindowIndex::QuestList));
}

// ---- Others

TEST_F(QuestListTest, AMissionIsToldOnceNoWindowHasItsPlace) {
    const auto isTold = [this] { return ui.FindDescendant("achievedGo")->IsActiveInHierarchy(); };
    Tell({{4, State::order}});
    UIQuestWindow::OpenFor(UIQuestWindow::CategoriesSubQuest);
    Wait(1);
    server.sender.A2C_achievement_quest(4, true);
    Wait(4);
    // Four seconds would be enough for the message to come and go, so it must have been held back
    // while the list is open, not shown unseen.
    EXPECT_FALSE(isTold());
    WindowManager::Close(WindowIndex::QuestList);
    Wait(3);
    EXPECT_TRUE(isTold());
    EXPECT_EQ(Shown("achievedQuestNameLabel"), "Three Good Fights");
    // Told once, it also leaves by itself: seen three seconds after the list closes, gone four
    // seconds later.
    Wait(4);
    EXPECT_FALSE(isTold());
}

TEST_F(QuestListTest, AChestIsOpenOnlyOnceTheServerSaysSo) {
    auto& memories = BattleMemoriesModel::Get();
    const auto& difficulty = Norwend::Zoz::Tables().PartialData->BattleMemoriesDifficultyTable[0];
    server.sender.A2C_response_battle_memories_info({{.difficulty = 1, .try_count = 4, .clear_count = 3}});
    EXPECT_EQ(memories.ChestOf(difficulty), Chest::Waiting);
    memories.RequestBonus(1);
    // The first argument is the result. With 1 the chest goes back to waiting, so that the bonus
    // can be requested again; with 0 it opens. The request alone does not open it.
    server.sender.A2C_response_battle_memories_bounty(1, 1, {}, {});
    EXPECT_EQ(memories.ChestOf(difficulty), Chest::Waiting);
    memories.RequestBonus(1);
    server.sender.A2C_response_battle_memories_bounty(0, 1, {}, {});
    EXPECT_EQ(memories.ChestOf(difficulty), Chest::Open);
}

TEST_F(QuestListTest, TheWeekOfMemoriesEndsOnItsDay) {
    // 14 November 2023 is a Tuesday, the clock says 22:13; weeks end on Thursdays at 9:00 in Japan.
    const DateTime end = BattleMemoriesModel::WeekEnd(), now = Norwend::GameTime::DateTimeNow();
    // The week's end comes in the player's local time, so it goes through UTC into the time of the
    // tables before day and hour are compared. Otherwise the outcome would depend on the machine's
    // time zone.
    const DateTime inJapan = Norwend::Zoz::ToTableTime(WallClock::ToUtc(end));
    EXPECT_EQ(inJapan.DayOfWeek(), 4);
    // Nine hours after midnight are 32400 seconds; the comparison is exact, so stray minutes or
    // seconds fail too.
    EXPECT_EQ(inJapan, inJapan.Date().AddSeconds(9 * 3600));
    EXPECT_GT(end, now);
    // At most one week ahead, and by the line above never already past: it has to be the next end,
    // not a later one.
    EXPECT_LE(end.SecondsSince(now), 7 * 86400);
}

TEST_F(QuestListTest, MissionsOfAWeekStandInTheirLadders) {
    // Told first, quest 4 is expected last, as "Three Good Fights": the cells follow the ladders
    // and not the order of the update.
    Tell({{4, State::order}, {44, State::order}, {41, State::order}});
    server.sender.A2C_request_flag(13, {{1, 3}});
    WindowManager::CreateAndOpen<UIWeeklyMissionWindow>([](UIWeeklyMissionWindow& window) { window.Setup(); });
    Wait(1);
    EXPECT_EQ(Texts<UIWeeklyMissionCell>("questNameLabel"),
              (std::vector<std::string>{"Hunter", "Angler", "Three Good Fights"}));
    EXPECT_EQ(Texts<UIWeeklyMissionCell>("untilNextLevelLabel").front(), "2 to next level");
}
