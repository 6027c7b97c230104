/*
 * Tests the bookshelf: how its history is laid out, how entries are unlocked, read and rewarded,
 * and where its buttons lead. The chart is checked on small tables of its own, the rest on the
 * sample world with the main window already open. The fixture just records requests for rewards
 * and scenes, so a test sends the server's answers itself and decides when they come. Most steps
 * are a press followed by a wait, because windows open and close over time.
 */
#include "engine/AppFolders.h"
#include "engine/Device.h"
#include "engine/ScrollView.h"
#include "engine/WebView.h"
#include "masterdata/BookshelfDiaryData.h"
#include "masterdata/BookshelfHistoryData.h"
#include "masterdata/BookshelfMovieData.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/story/BookshelfModel.h"
#include "protocol/flag_struct.h"
#include "protocol/history_book_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/story/UIBookShelfDetailWindow.h"
#include "ui/features/story/UIBookShelfMainWindow.h"
#include "ui/features/story/UIBookShelfPages.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

TEST(BookshelfChart, AllPeoplesStayInStepThroughTheAges) {
    // The ages stand in the wrong order, the time code 5 has no row of its own, and entry 4 has a
    // play type that gets no place in the chart.
    const MasterData data(R"({
        "BookshelfTimeTable": [{"code": 9, "discription": "Now"}, {"code": 2, "discription": "Then"}],
        "BookshelfHistoryTable": [
            {"code": 1, "species": 4, "timeCode": 9, "playDataType": 4},
            {"code": 2, "species": 1, "timeCode": 5, "playDataType": 1},
            {"code": 3, "species": 4, "timeCode": 5, "playDataType": 6},
            {"code": 4, "species": 4, "timeCode": 5, "playDataType": 5},
            {"code": 5, "species": 1, "timeCode": 2, "playDataType": 4}]})");
    const auto content = UIBookShelfHistoryWindow::MakeContent();
    // Peoples come in the order in which the table first mentions them.
    EXPECT_EQ(content.species, (std::vector<std::uint32_t>{4, 1}));
    std::string ages, places;
    for (const auto& age : content.ages)
        ages += std::to_string(age.row) + "+" + std::to_string(age.rows) + age.name + " ";
    // Written as first row, number of rows and name. Ages are sorted by code, so 2 comes before 9,
    // and 5 between them has no name. It takes two rows, which moves the last age to row 3.
    EXPECT_EQ(ages, "0+1Then 1+2 3+1Now ");
    for (const auto& column : content.columns) {
        for (const auto& place : column)
            places += std::to_string(place.row) + (place.entry ? ":" + std::to_string(place.entry->Code) : "") + " ";
        places += "| ";
    }
    // A number without a colon is an empty place. Entry 2 fills rows 1 and 2, so its column goes
    // straight on to 3, while the other people has entry 3 in row 1 and an empty place in row 2.
    // That keeps both columns level.
    EXPECT_EQ(places, "0 1:3 2 3:1 | 0:5 1:2 3 | ");
}

class BookshelfTest : public ServerGame {
public:
    void OnReward(std::uint64_t code) { asked.push_back(code); }
    void OnPlay(std::uint64_t) { ++played; }

protected:
    // The listeners are added before the window opens, so no request can be missed.
    BookshelfTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_receive_reward_bookshelf.Add(this, &BookshelfTest::OnReward);
        server.receiver.C2A_request_play_begin_bookshelf.Add(this, &BookshelfTest::OnPlay);
        UIBookShelfMainWindow::OpenMain();
        Wait(0.5f);
    }
    // Looks at entries that are shown, since a hidden cell may still carry its mark.
    bool HasNews() {
        const auto entries = Entries();
        return std::any_of(entries.begin(), entries.end(), [](const auto* entry) {
            return entry->IsShown() && entry->GetObject().FindDescendant("newLabel")->IsActive();
        });
    }
    // Searches the whole interface each time, so that cells made or removed since are taken into
    // account.
    std::vector<UIBookShelfCommonCell*> Entries() { return ui.FindAllBelow<UIBookShelfCommonCell>(); }
    std::vector<std::uint64_t> asked;
    int played = 0;
};

TEST_F(BookshelfTest, WhoReadsATextFirstGetsItsRewardOnce) {
    constexpr std::uint64_t kText = 1001;
    Press("UIBookShelfMainWindow.OnClickHistory");
    Wait(0.3f);
    EXPECT_FALSE(HasNews());  // nothing is known yet
    Norwend::Network::mission_protocol::history_book_struct books;
    // The server names the text as one whose reward hasn't been received, which gives its entry
    // the mark.
    books.unreceived_comp_list = {{kText, 1}};
    server.sender.A2C_response_get_bookshelf_list(0, books);
    Wait(0.1f);
    EXPECT_TRUE(HasNews());

    Press("UIBookShelfCommonCell.OnClick");
    Wait(0.5f);
    // Opening the text has asked for the reward by itself. The answer is sent by hand in the next
    // line.
    ASSERT_EQ(asked, std::vector<std::uint64_t>{kText});
    server.sender.A2C_response_receive_reward_bookshelf(0, kText, {{13'000'000'000, 10}});
    Wait(0.3f);
    EXPECT_TRUE(IsSeen("UIBookshelfPartReward"));
    // The first close takes away just the reward; the text stays open until the second.
    Press("UIBookShelfDetailWindow.OnClickClose");
    Wait(0.3f);
    EXPECT_TRUE(IsOpen(WindowIndex::BookShelfDetailWindow));
    Press("UIBookShelfDetailWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(HasNews());
    Press("UIBookShelfCommonCell.OnClick");
    Wait(0.5f);
    // Reading the text again must not ask again, so there is still one request in all.
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(BookshelfTest, AnEntryIsShownAsBeforeOnceItWasRead) {
    NorwendData::BookshelfHistoryData row;
    row.enabledText = "One\n</item_name$2000000001>";
    const auto entry = Shared<AdvancedBookshelfData>::Make(row);
    // The same entry is opened under both play types. A scene keeps the line break in its title,
    // and a text has a blank there.
    const auto title = [&](BookshelfPlay play) {
        entry->PlayType = static_cast<std::uint32_t>(play);
        UIBookShelfDetailWindow::OpenFor(entry);
        Wait(0.5f);
        return ReadLabel(WindowIndex::BookShelfDetailWindow, "titleLabel");
    };
    EXPECT_TRUE(title(BookshelfPlay::Scene).starts_with("One\n [c]"));
    EXPECT_TRUE(title(BookshelfPlay::Text).starts_with("One [c]"));
    // The title is made from the stored text at each opening. If it were written back, the second
    // opening would begin with altered text.
    EXPECT_EQ(entry->EnabledText, row.enabledText.Str());
}

TEST_F(BookshelfTest, ScrollingMakesNoNewCells) {
    Press("UIBookShelfMainWindow.OnClickHistory");
    Wait(0.3f);
    auto* view = Entries().front()->GetObject().FindAbove<ScrollView>();
    // Goes from one end to the other in steps of a twentieth on both axes, with frames between for
    // the view to arrange its cells.
    const auto scrollThrough = [&] {
        for (float x = 0; x <= 1; x += 0.05f) {
            view->SetDragAmount(x, x, false);
            Frames(2);
        }
        return Entries().size();
    };
    const std::size_t most = scrollThrough();
    EXPECT_LT(most, 80u);
    // The first pass may still make cells; the second has to manage with those.
    EXPECT_EQ(scrollThrough(), most);
}

TEST_F(BookshelfTest, OtherWindowsLeadBackToThePage) {
    Press("UIBookShelfMainWindow.OnClickHollowbards");
    Wait(0.5f);
    // The page closes for the other window and must come back by itself when that one is closed.
    EXPECT_FALSE(IsOpen(WindowIndex::BookShelfMainWindow));
    WindowManager::Close(WindowIndex::HollowbardsMainWindow);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::BookShelfMainWindow));
    Press("UIBookShelfMainWindow.OnClickDiary");
    for (const bool isOpen : {true, false}) {  // from the page to the shelf, and then out
        Press("UIBookShelfMainWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_EQ(IsOpen(WindowIndex::BookShelfMainWindow), isOpen);
    }
}

TEST_F(BookshelfTest, EachLinkOfTheHollowbardsLeadsToAPageOfItsOwn) {
    Press("UIBookShelfMainWindow.OnClickHollowbards");
    Wait(0.5f);
    // A set, so that two links leading to the same page would leave fewer than seven.
    std::set<std::string> pages;
    for (const char* inside : {"Introduction", "Walkthrough", "Radio"}) {
        Press(std::string("UIHollowbardsMainWindow.OnClick") + inside);
        Wait(0.5f);
        pages.insert(WindowManager::GetWindow<UIWebViewWindow>()->webView->webViewComponent->Address());
        Press("UIWebViewWindow.OnClickClose");
        Wait(0.5f);
    }
    for (const char* outside : {"Comic", "OfficalSite", "Vedio", "NicoNico"}) {
        Press(std::string("UIHollowbardsMainWindow.OnClick") + outside);
        Wait(0.5f);
        // Not all links need to ask before they leave the game, so the dialog is answered if there
        // is one.
        if (CommonDialogManager::IsCommonDialogOpened())
            Press("CommonDialog.Ok");
        Wait(0.5f);
        ASSERT_FALSE(Device::Wanted().openedUrls.empty()) << outside;
        // The addresses pile up over the loop, and the last is the one just opened.
        pages.insert(Device::Wanted().openedUrls.back());
    }
    EXPECT_EQ(pages.size(), 7u);
    for (const auto& address : pages) {
        // The name is what follows the last "account/": an address ending in "account/comic" needs
        // a page comic.html in the content folder.
        const std::string name = address.substr(address.rfind("account/") + std::string_view("account/").size());
        EXPECT_TRUE(std::filesystem::exists(AppFolders::Content() / "online" / "pages" / (name + ".html"))) << address;
    }
}

// The Norwend has come to a gate meanwhile.
TEST_F(BookshelfTest, NoSceneBeginsWhileSomethingWaits) {
    Press("UIBookShelfMainWindow.OnClickHollowbards");
    Wait(0.5f);
    Press("UIHollowbardsMainWindow.OnClickDiary");
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [](UINorwendAlertDuvar& duvar) { duvar.SetUp(nullptr); });
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Wait(0.2f);
    // Asserted, because without a waiting notice the press below would prove nothing.
    ASSERT_TRUE(UINorwendAlertDuvar::StackMoveDuvar(1, 900));
    Press("UIHollowbardsDairyCell.OnClickCell");
    Wait(0.2f);
    EXPECT_EQ(played, 0);
}

TEST_F(BookshelfTest, NoSceneIsSeenAgainWithinAnEnigma) {
    // Set directly on the model, as no real enigma is needed to have the clip turned down.
    EnigmaModel::Get().isNowEnigmaMode = true;
    server.sender.A2C_request_flag(1, {{1001, 1}});
    Press("UIBookShelfMainWindow.OnClickMovie");
    Wait(0.3f);
    Press("UIBookShelfMovieClipCell.OnClick");
    EXPECT_EQ(Told(), TextOf("DIC_CAN_NOT_EXECUTE_STORY_LOG_IN_ENIGMA"));
}

// But the tie-in's, which are told nowhere else.
TEST_F(BookshelfTest, NoSceneIsSeenBeforeThePlayerHasComeToIt) {
    // Entries of other play types pass in any case; the two kinds of scenes have to be locked. A
    // failure prints the code of the row.
    const auto expectLocked = [](const auto& rows) {
        for (const auto& row : rows) {
            const AdvancedBookshelfData entry(row);
            const auto play = static_cast<BookshelfPlay>(entry.PlayType);
            EXPECT_TRUE((play != BookshelfPlay::Scene && play != BookshelfPlay::OtherScene) || entry.IsLocked())
                << entry.Code;
        }
    };
    expectLocked(Tables().BookshelfHistoryTable);
    expectLocked(Tables().BookshelfDiaryTable);
    expectLocked(Tables().BookshelfMovieTable);
}

TEST_F(BookshelfTest, FlagsOpenEntries) {
    // In category 8, flag 1 gets the value 2 and flag 2 the value -1.
    server.sender.A2C_request_flag(8, {{1, 2}, {2, -1}});
    NorwendData::BookshelfMovieData film;
    film.flagCategory = 8;
    film.flagIndex = 1;
    const auto isLocked = [&film](std::uint64_t value, bool isBit) {
        film.flagValue = value;
        film.useBit = isBit;
        return AdvancedBookshelfData(film).IsLocked();
    };
    // Bits are counted within 64, so 65 asks for bit 1, which is set in 2, and 64 asks for bit 0,
    // which isn't.
    EXPECT_FALSE(isLocked(65, true));  // bit 1
    EXPECT_TRUE(isLocked(64, true));
    // Without bits the flag has to reach the value: 2 is enough for 2 but not for 3.
    EXPECT_FALSE(isLocked(2, false));
    EXPECT_TRUE(isLocked(3, false));
    film.flagIndex = 2;
    EXPECT_FALSE(isLocked(1'000, false));  // a negative flag is a very large one
    // Index 0 means that no flag is required, so the value doesn't matter.
    film.flagIndex = 0;
    EXPECT_FALSE(isLocked(3, false));
    NorwendData::BookshelfDiaryData diary;
    // A diary with nothing but a value stays locked, unlike the film just above.
    diary.flagValue = 1;
    EXPECT_TRUE(AdvancedBookshelfData(diary).IsLocked());
}
