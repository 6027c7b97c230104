/*
 * Checks the banners beside the field's list: which one is seen, how they take turns, when a group
 * is there at all, and which window a banner opens. The fixture switches the events on through the
 * player's menu flags and opens the list with its rest shown. Tests then change flags, the clock
 * or the feed model and wait, as the groups notice such changes only after a while. What is seen
 * is read from the opacity of the cells, and where a banner leads from the windows that were
 * shown.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/Sprite.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBannerType.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/field_menu_struct.h"
#include "tests/ServerGame.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/UIActiveFeedBannerBase.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIBannerCell.h"
#include "ui/features/hud/UIBannerManager.h"
#include "ui/features/hud/UIDuelBannerManager.h"

using namespace Norwend::Zoz;
using Type = NorwendData::EventBannerType;

class BannerTurnsTest : public ServerGame {
protected:
    // Gives a reference into the flag model itself, so an assignment to the result changes what
    // the list reads.
    static std::int64_t& MenuFlag(std::uint64_t index) {
        return Norwend::Models::UserFlagModel::GetCategory(Norwend::Models::UserFlagKey::CategoryMenuItem)
            ->Flags[index];
    }
    static constexpr std::uint64_t kDuelsHidden = 9, kPartiesHidden = 17, kEvents = 19;

    BannerTurnsTest() : ServerGame(kSampleWorld) {
        MenuFlag(kEvents) = 1;
        OpenList();
        Wait(0.5f);
    }
    // The click switches the rest on and off, so it is made just when the model says that the rest
    // is hidden. A list opened again in the same test would otherwise lose its banners.
    UIActiveFeedList& OpenList() {
        auto& list = Open<UIActiveFeedList>();
        if (!Norwend::Models::FeedModel::Get().IsRestShown)
            Call("UIActiveFeedList.OnClickRest");  // banners are seen on demand
        return list;
    }
    // The banner that is seen, by its place among those of its group.
    template <class Group>
    int Shown() {
        // Counts cells in the order of the scene until one has any opacity, so the first wins if
        // two are visible during a slide. Without a visible cell the result is -1.
        int number = 0;
        for (auto* cell : ui.FindBelow<Group>()->GetObject().template FindAllBelow<UIBannerCell>()) {
            if (cell->GetBgSprite()->FinalAlpha() > 0)
                return number;
            ++number;
        }
        return -1;
    }
};

TEST_F(BannerTurnsTest, OneGivesWayToTheNext) {
    EXPECT_EQ(Shown<UIBannerManager>(), 1);  // the most important one is the second of the table
    // The constructor has waited 0.5 seconds already. At 19.5 the first banner still stands, at 21
    // the next one does, so a turn takes about 20 seconds.
    Wait(19);
    EXPECT_EQ(Shown<UIBannerManager>(), 1);
    Wait(1.5f);
    EXPECT_EQ(Shown<UIBannerManager>(), 0);
    EXPECT_EQ(Shown<UIDuelBannerManager>(), 0);  // which stay for a minute
    Press("UIBannerManager.ShowNextBanner");
    Press("UIBannerManager.ShowNextBanner");  // it still slides
    Wait(1);
    // Two presses, but one step, from 0 to 2: the press made during the slide isn't counted.
    EXPECT_EQ(Shown<UIBannerManager>(), 2);
}

TEST_F(BannerTurnsTest, OneThatThePlayerPointsAtStays) {
    auto& button = ui.FindBelow<UIBannerManager>()->GetObject().FindDescendant("view")->Get<Button>();
    button.OnHover(true);
    // Longer than a whole turn, so the banner would have changed without the hover. Once the
    // pointer is gone, 21 seconds are enough for the next one.
    Wait(30);
    EXPECT_EQ(Shown<UIBannerManager>(), 1);
    button.OnHover(false);
    Wait(21);
    EXPECT_EQ(Shown<UIBannerManager>(), 0);
}

TEST_F(BannerTurnsTest, ATapMeansTheBannerThatWasSeen) {
    Press("UIBannerManager.OnClickBanner");
    // The turn changes right behind the tap and before anything has opened. The tap has to keep
    // the banner it was made on, not look up the current one later.
    ui.FindBelow<UIBannerManager>()->ShowNextBanner();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::EventInfo));
}

TEST_F(BannerTurnsTest, ADuelGoesWithItsSeason) {
    auto& duels = *ui.FindBelow<UIDuelBannerManager>();
    const std::size_t count = duels.GetObject().FindAllBelow<UIBannerCell>().size();
    ASSERT_GT(count, 1u);
    duels.ShowOpenDuels();  // each is there once
    EXPECT_EQ(duels.GetObject().FindAllBelow<UIBannerCell>().size(), count);
    // A hundred years in seconds, which is past the end of the seasons in the tables. The group
    // must notice it by itself within the wait.
    clock.Advance(100 * 365 * 86'400.0);
    Wait(3.5f);
    EXPECT_FALSE(duels.IsShown());
}

TEST_F(BannerTurnsTest, TheButtonCountsAllThatTakeTurns) {
    const auto& list = ui.FindBelow<UIActiveFeedList>()->GetObject();
    const auto count = list.FindAllBelow<UIBannerCell>().size();
    EXPECT_EQ(list.FindDescendant("restCountLabel")->Get<Label>().text, std::to_string(count) + " events");
}

TEST_F(BannerTurnsTest, EachGroupComesByItself) {
    // All three switches are set against the banners before a new list is made. Two of the flags
    // hide their group when they are 1, while the one for events shows its group when it is 1.
    MenuFlag(kEvents) = 0;
    MenuFlag(kDuelsHidden) = MenuFlag(kPartiesHidden) = 1;
    ui.FindBelow<UIActiveFeedList>()->GetObject().DestroyNow();
    const auto& list = OpenList().GetObject();
    const auto shown = [&] {
        // Each look waits first, because a group comes some time after its flag has changed and
        // the list isn't opened again in between.
        Wait(3.5f);
        return std::pair(list.FindBelow<UIDuelBannerManager>() != nullptr,
                         list.FindBelow<UIBannerManager>() != nullptr);
    };
    EXPECT_EQ(shown(), std::pair(false, false));
    MenuFlag(kDuelsHidden) = 0;
    EXPECT_EQ(shown(), std::pair(true, false));
    MenuFlag(kEvents) = 1;
    EXPECT_EQ(shown(), std::pair(true, true));
}

TEST_F(BannerTurnsTest, WagonBattlesHaveTheirHours) {
    // Noon is 19'000'000 ms later, which is 5 hours, 16 minutes and 40 seconds.
    constexpr std::uint64_t kMorning = 1'700'000'000'000, kNoon = kMorning + 19'000'000;  // of the tables
    Norwend::Models::UserFlagModel::GetCategory("FLAG_CATEGORY_SINARIO")->Flags[8] = 1;   // the story has told of them
    SetTime(kMorning);
    Wait(3.5f);
    EXPECT_FALSE(ui.FindBelow<UIBannerNorwendBattle>());
    SetTime(kNoon);
    Wait(3.5f);
    Press("UIBannerNorwendBattle.OnClickBanner");
    EXPECT_TRUE(HasShown(WindowIndex::NorwendBattleTopMenu));
}

TEST_F(BannerTurnsTest, TheyAreAsNarrowAsTheirList) {
    auto& state = Norwend::Models::FeedModel::Get().FeedOpenState;
    const auto width = [&] {
        return ui.FindBelow<UIBannerManager>()->GetObject().FindBelow<UIBannerCell>()->GetBgSprite()->Width();
    };
    EXPECT_EQ(width(), 380);
    // Set before the list is made anew, so the cells must take their width from the model at the
    // start, without a press that tells them.
    state = Norwend::Models::FeedModel::eFeedOpenState::Close;
    ui.FindBelow<UIActiveFeedList>()->GetObject().DestroyNow();
    OpenList();
    Wait(0.5f);
    EXPECT_EQ(width(), 75);
    Press("UIActiveFeedList.OnClickActiveFeedOpenAndClose");
    Wait(0.5f);
    EXPECT_EQ(width(), 380);
}

// ---- Where they lead to

TEST_F(BannerTurnsTest, EachKindHasItsPlace) {
    const struct {
        Type type;
        const char* param;
        WindowIndex window;
    } cases[] = {{Type::Quest, "", WindowIndex::QuestList},
                 {Type::Mission, "", WindowIndex::QuestList},
                 {Type::LimitedEvent, "", WindowIndex::QuestList},
                 {Type::ReproductionEvent, "", WindowIndex::QuestList},
                 {Type::ImportantInfo, "https://127.0.0.1/news", WindowIndex::WebViewWindow},
                 {Type::WorldChallenge, "1", WindowIndex::WorldChallenge},
                 {Type::EventInfo, "11", WindowIndex::EventInfo},
                 {Type::BoxLottery, "1", WindowIndex::BoxLotteryWindow},
                 {Type::Warp, "1101", WindowIndex::NorwendWarpWindow},
                 {Type::DuelEvent, "", WindowIndex::ColosseumMenu}};
    auto& banners = *ui.FindBelow<UIBannerManager>();
    for (const auto& [type, param, window] : cases) {
        UIBannerManager::Data banner;
        banner.eventType = type;
        banner.param1 = param;
        banners.Open(banner);
        EXPECT_TRUE(HasShown(window)) << static_cast<int>(type);
        // Picks the kinds whose parameter is a short code, such as "11" or "1101". Empty ones and
        // the address are left out. With "one" in place of the number the same banner must open
        // nothing, and that is asked of the second Open alone.
        if (const std::string code = param; !code.empty() && code.size() < 5) {
            banner.param1 = "one";
            banners.Open(banner);
            EXPECT_FALSE(HasShown(window)) << static_cast<int>(type);
        }
    }
    UIBannerManager::Data banner;
    banner.eventType = Type::GachaEvent;
    banners.Open(banner);
    EXPECT_EQ(Told(), TextOf("DIC_LOTTERY_MENU_DIALOG"));
}

TEST_F(BannerTurnsTest, TheMenuTeachesNothingOnTheWayToTheGuild) {
    server.sender.A2C_update_menu({1, {}});
    auto& menusOwn = OpenWindow(WindowIndex::NorwendCharacterWindow);
    menusOwn.Close();
    Wait(0.3f);
    // The character window is opened and closed beforehand, so that the hook sits on it when the
    // guild's banner passes through it. The hook notes the switch at that moment; the last check
    // wants it on during the passage and off again afterwards.
    bool wasHeldBack = false;
    menusOwn.ActionOnOpen = {&menusOwn, [&](WindowBase&) { wasHeldBack = TutorialManager::DisableMenuTutorial; }};
    UIBannerManager::Data banner;
    banner.eventType = Type::GuildEvent;
    ui.FindBelow<UIBannerManager>()->Open(banner);
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::GuildWindow));
    EXPECT_TRUE(wasHeldBack && !TutorialManager::DisableMenuTutorial);
}
