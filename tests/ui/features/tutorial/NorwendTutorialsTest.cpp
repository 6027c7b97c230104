/*
 * Plays the lessons about facilities: the long first tour, buying and ringing the bell, smithing,
 * building up and the editor's shorter ones. They start in three ways: by a line of the world, by
 * opening the editor, or by raising an event of the install model as if a facility had just been
 * put up. Each test forgets the keys it needs and, where a lesson sells something, takes the
 * facilities away first. Then it follows the finger, leaves or breaks off, and ends by checking
 * what was gained and, as a rule, that the player is free.
 */
#include "engine/Button.h"
#include "engine/WidgetBounds.h"
#include "field/scene/FieldArrival.h"
#include "masterdata/GameSettings.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/quest/QuestModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tests/ui/features/tutorial/TutorialGame.h"
#include "ui/features/norwend/interior/UINorwendFacilityFirstInstalledWindow.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/features/tutorial/UITutorialControl.h"

using namespace Norwend::Models;
using Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;
using Norwend::Zoz::TutorialManager;

class NorwendTutorialsTest : public TutorialGame {
protected:
    // Static, so that the waiting lambdas can call it without a capture. An empty serial means
    // that none of this kind is installed.
    static bool Has(std::uint32_t kind) {
        return !NorwendFacilityInstallModel::GetInstalledFacilitySerial(kind).empty();
    }
    void OpenEditor() {
        Press("UIFieldMenu.OnClickGameMenu");
        // A failure also ends the wait, so a broken test doesn't sit through the whole time limit
        // here.
        EXPECT_TRUE(Until([&] { return IsSeen("UINorwendFacilityEdit") || HasFailure(); })) << Shown();
    }
    using Kind = enum_norwendfacility_effect_type;
    // Waits until all three are gone on the player's side. A lesson started earlier could still
    // find them, and a later Has would be true without any purchase.
    void Unfurnish() {  // he has yet to buy what lessons sell
        world.Tell("tutorial unfurnished");
        EXPECT_TRUE(Until(
            [] { return !Has(Kind::world_map) && !Has(Kind::crystal_digging_expansion) && !Has(Kind::pull_lottery); }));
    }

    // At each of the first steps, each time in another way.
    template <class F>
    void BreakOffAtSteps(int steps, std::string_view key, F begin) {
        // Step and way go together: with 7 steps, steps 0 to 5 take the six ways in order and step
        // 6 is Closed again. The lesson must still be open after steps - 1 presses, because
        // BreakOff works on its window.
        for (int i = 0; i < steps && !HasFailure(); ++i) {
            SCOPED_TRACE("step " + std::to_string(i));
            Forget(key);
            begin();
            EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
            EXPECT_EQ(FollowFinger(i), i);
            BreakOff(static_cast<Way>(i % kWays));
            ExpectFree();
        }
    }
    // Starts a lesson that follows an installation without buying anything: the editor has to be
    // open first, then the model's event is raised by hand.
    void RaiseInside(Event<> NorwendFacilityInstallModel::*event) {
        OpenEditor();
        (NorwendFacilityInstallModel::Get().*event).Raise();
    }
};

TEST_F(NorwendTutorialsTest, TheFirstTourBuysMovesAndTravels) {
    Forget(UserFlagKey::IndexTutorialNorwendFacility);
    Unfurnish();
    Teach("tutorial 6");
    // The count covers the whole tour, both purchases included, so a step added to or taken from
    // the tour changes it, and kSteps below with it.
    EXPECT_EQ(FollowFinger(), 16) << Shown();
    EXPECT_TRUE(Has(Kind::world_map) && Has(Kind::crystal_digging_expansion));
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendFacility));
    EXPECT_TRUE(IsSeen("UIExpandMap"));
    ExpectFree();
}
TEST_F(NorwendTutorialsTest, ACardIsOnlyReadBesideTheButtonThatIsLit) {
    Forget(UserFlagKey::IndexTutorialNorwendFacility);
    Unfurnish();
    Teach("tutorial 6");
    // One press at a time, because the number of steps to the shop doesn't matter here.
    // FollowFinger returns with the next place lit, which is the state to be looked at.
    while (!IsSeen("UIShopWindow") && !HasFailure())
        FollowFinger(1);
    const auto shop = WindowManager::GetWindow(WindowIndex::ShopWindow);
    // Asserted, not expected: the shop is dereferenced below.
    ASSERT_TRUE(shop && IsLit()) << Shown();
    const auto isShut = [](const UIShopItemCell* cell) {
        return !cell->GetObject().FindDescendant("detailButton")->Get<Button>().IsClickable();
    };
    // Exactly one card has its detail button shut, so the others can still be read.
    EXPECT_EQ(std::ranges::count_if(shop->GetObject().FindAllBelow<UIShopItemCell>(), isShut), 1);
}
// Unless something else takes its place. He begins anew at his next login.
TEST_F(NorwendTutorialsTest, WhoeverLeavesTheFirstTourIsLedToTheTitle) {
    constexpr int kSteps = 16;
    for (int step = 0; step < kSteps && !HasFailure(); ++step) {
        const Way later = step % 2 ? Deleted : Replaced;  // the title looks the same from everywhere
        // The first six steps take each way once. After that the ways that don't lead to the title
        // alternate: step 6 is Replaced, step 7 Deleted, step 8 Replaced.
        const Way way = step < kWays ? static_cast<Way>(step) : later;
        SCOPED_TRACE("step " + std::to_string(step));
        Forget(UserFlagKey::IndexTutorialNorwendFacility);
        Unfurnish();
        Teach("tutorial 6");
        EXPECT_EQ(FollowFinger(step), step) << Shown();
        ASSERT_TRUE(Tutorial()) << Shown();
        // Fight and OtherBlock are sent as bare lines. BreakOff would wait for the battle and win
        // it, but here the player is expected at the title instead.
        if (way == Fight)
            world.Tell("battle start 1001");
        else if (way == OtherBlock)
            world.Tell("field move");
        else
            BreakOff(way);
        // Deleted and Replaced leave him in the field, and Disconnected has already brought him
        // back there inside BreakOff, so these three need no new login.
        if (way == Closed || way == Fight || way == OtherBlock) {
            EXPECT_TRUE(Until([&] { return IsAtTitle(); })) << Shown();
            EnterField();
        }
        ExpectFree();
        // However he left, the tour must not count as done, or the next round and his next login
        // would have nothing to begin.
        EXPECT_FALSE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendFacility));
    }
}

// Which leads nobody away, and he counts as new to it the next time.
TEST_F(NorwendTutorialsTest, TheFirstTourCanWait) {
    constexpr auto kKey = UserFlagKey::IndexTutorialNorwendFacility;
    constexpr int kLooksAround = 1, kPlaces = 5, kMoves = 7;
    // The number is how many presses come before he puts the tour off: by its own button after 1,
    // or by closing the menu after 1, 5 or 7.
    const std::pair<int, const char*> ways[] = {{kLooksAround, "UITutorialNorwendFacility.OnClickLater"},
                                                {kLooksAround, "UIGameMenu.OnClickClose"},
                                                {kPlaces, "UIGameMenu.OnClickClose"},
                                                {kMoves, "UIGameMenu.OnClickClose"}};
    for (const auto& [step, putOff] : ways) {
        SCOPED_TRACE(std::to_string(step) + " " + putOff);
        Forget(kKey);
        Forget(UserFlagKey::IndexTutorialMenuCharaStatus);
        Unfurnish();
        Teach("tutorial 6");
        EXPECT_EQ(FollowFinger(step), step) << Shown();
        // Asks for a second lesson while the tour is still running. ExpectFree below then finds
        // out whether it has left a popup or a lock behind.
        TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialMenuCharaStatus);  // of a page that he looks at
        Press(putOff);
        EXPECT_TRUE(Until([] { return !Tutorial(); })) << Shown();
        ExpectFree();
        // Putting off differs from leaving: he stays in the field and isn't led to the title.
        EXPECT_TRUE(IsInField()) << Shown();
        // The stored flag is checked at once, but IsTutorialEnd only after a new login, when the
        // tour has to be open to him again.
        EXPECT_FALSE(Norwend::Models::UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(kKey));
        LeaveField();
        EnterField();
        EXPECT_FALSE(TutorialManager::IsTutorialEnd(kKey));
    }
}
// Whether the server asks for it before that is told or afterwards.
TEST_F(NorwendTutorialsTest, TheFirstTourWaitsForTheEndOfAChapter) {
    // Nothing can be waited for where nothing should happen, so 40 frames pass and the tour must
    // still be absent.
    const auto expectNoTour = [this] {
        for (int i = 0; i < 40; ++i)
            Frame();
        EXPECT_FALSE(IsSeen("UITutorialNorwendFacility")) << Shown();
    };
    world.Tell("flag set 26 1 10");
    Forget(UserFlagKey::IndexTutorialNorwendFacility);
    Unfurnish();
    for (const bool isAskedFirst : {true, false}) {
        SCOPED_TRACE(isAskedFirst);
        // In the second round the lesson about the chapter's reward is new to him too, so it
        // stands between the chapter's end and the tour.
        if (!isAskedFirst)
            Forget(UserFlagKey::IndexTutorialStoryQuestReward);
        expectNoTour();  // and the server hears what he has forgotten
        // Logs in by hand instead of with EnterField, to stop while the arrival is still fading.
        // That is the moment at which the first round's request has to come in.
        LeaveField();
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        Press("UIWebViewWindow.OnClickClose");
        EXPECT_TRUE(Until([] {
            const auto field = FieldScene::GetInstance();
            return field && field->Arrival->IsFading();
        })) << Shown();
        if (isAskedFirst)
            world.Tell("tutorial 6");
        EXPECT_TRUE(Until([&] { return IsSeen("UIStoryStartEndWindow"); })) << Shown();
        if (!isAskedFirst)
            world.Tell("tutorial 6");
        expectNoTour();
        if (isAskedFirst) {
            Press("UIStoryStartEndWindow.OnClickOpenStoryWindow");
        } else {
            // FollowFinger stops before the chest, which is pressed by hand: it would go on
            // waiting for a light or the end, and it skips only UIDrama, so nobody would close the
            // reward window.
            EXPECT_EQ(FollowFinger(1), 1) << Shown();
            Press("TutorialTarget.target");  // the chest
            Press("UIQuestRewardWindow.OnClickClose");
            EXPECT_EQ(FollowFinger(), 0) << Shown();
        }
        expectNoTour();
        // Closing the story is what lets the tour in, whichever came first, the request or the
        // chapter's end.
        Press("UIStoryWindow.OnClickClose");
        EXPECT_TRUE(Until([&] { return IsSeen("UITutorialNorwendFacility"); })) << Shown();
        EXPECT_EQ(FollowFinger(1), 1) << Shown();
        // Putting it off leaves the tour unseen, so the second round can start it without
        // forgetting it again.
        Press("UITutorialNorwendFacility.OnClickLater");
        ExpectFree();
    }
}
TEST_F(NorwendTutorialsTest, WhoHasSpentHisGoldOnTheFirstTourIsTold) {
    Forget(UserFlagKey::IndexTutorialNorwendFacility);
    Unfurnish();
    Teach("tutorial 6");
    EXPECT_EQ(FollowFinger(1), 1) << Shown();
    // Takes exactly what he has, so that the count ends at 0, and does so after the first press,
    // with the tour already under way.
    world.Tell("inventory take 10000000000 " + std::to_string(ItemInventoryModel::Get().GetGoldCount()));
    EXPECT_TRUE(Until([] { return !ItemInventoryModel::Get().GetGoldCount(); }));
    TouchShownPlace();
    // The dialog is looked for before ExpectFree, which would force it closed.
    EXPECT_TRUE(Until([] { return !Tutorial() && CommonDialogManager::IsCommonDialogOpened(); })) << Shown();
    ExpectFree();
}

TEST_F(NorwendTutorialsTest, WhoeverTurnsHisPhoneReadsAllOfALesson) {
    // The lesson is laid out on a wide screen first and has to fit again after the turn to a
    // narrow one.
    Display::SetSize({1920, 1080});
    Forget(UserFlagKey::IndexTutorialNorwendFacility);
    Unfurnish();
    Teach("tutorial 6");
    EXPECT_EQ(FollowFinger(1), 1) << Shown();
    Display::SetSize({1080, 2340});
    for (int i = 0; i < 10; ++i)
        Frame();
    const auto& words = *Tutorial()->GetObject().FindDescendant("menuExplain");
    const Vector2 half = InterfaceRoot::Above(words)->Size() / 2;
    // Measured from the root's middle, so the text may reach from minus half to plus half the
    // width: on a root 1080 wide, from -540 to 540. Only the width is checked.
    const Bounds place = WidgetBounds(InterfaceRoot::Above(words)->GetObject(), words);
    EXPECT_TRUE(words.IsActive());
    EXPECT_GE(place.Min().x, -half.x);
    EXPECT_LE(place.Max().x, half.x);
}

// What doesn't come again is over for whoever has asked for it.
TEST_F(NorwendTutorialsTest, ASkippedLessonHasEnded) {
    for (const char* way : {"UITutorialLotterySetting.OnClickLater", "UIGameMenu.OnClickClose"}) {
        Forget(UserFlagKey::IndexTutorialLotterySetting);
        Forget(UserFlagKey::IndexTutorialLottery);
        Unfurnish();
        bool hasEnded = false;
        // Asks for the lesson with a callback in place of a world's line. It writes to a local of
        // this round, so the round must not end before it has been called.
        UITutorialControl::RequestTutorialType(
            UITutorialControl::LotteryFacilitySetting,
            {Norwend::Zoz::TutorialManager::GetInstance().Get(), [&] { hasEnded = true; }});
        EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
        EXPECT_EQ(FollowFinger(1), 1) << Shown();
        Press(way);
        EXPECT_TRUE(Until([&] { return hasEnded; })) << way << ": " << Shown();
        ExpectFree();
    }
}

TEST_F(NorwendTutorialsTest, ABellIsBoughtAndRung) {
    // Two lessons in a row: 7 presses until the bell hangs, then 4 in the lesson about ringing it,
    // up to the press that pays. Both keys are forgotten, or the second wouldn't follow.
    constexpr int kUntilItHangs = 7, kUntilItIsPaid = 4;
    Forget(UserFlagKey::IndexTutorialLotterySetting);
    Forget(UserFlagKey::IndexTutorialLottery);
    Unfurnish();
    const auto stones = ItemInventoryModel::Get().GetStoneCount();
    Teach("tutorial 16");
    EXPECT_EQ(FollowFinger(kUntilItHangs), kUntilItHangs);
    EXPECT_TRUE(Until([] { return Has(Kind::pull_lottery) && Tutorial(); })) << Shown();
    EXPECT_EQ(FollowFinger(kUntilItIsPaid), kUntilItIsPaid) << Shown();
    // From here the result covers the lesson, and its two buttons aren't lit by the finger. They
    // are pressed by name before FollowFinger waits for the end.
    Press("TutorialTarget.target");
    Press("UILotteryResult.OnTapAllSkipButton");
    Press("UILotteryResult.OnTapReturnButton");
    EXPECT_EQ(FollowFinger(), 0) << Shown();
    EXPECT_LT(ItemInventoryModel::Get().GetStoneCount(), stones);
    ExpectFree();
}

TEST_F(NorwendTutorialsTest, WhoCannotPayForACallIsTold) {
    constexpr int kUntilItIsPaid = 4;
    Forget(UserFlagKey::IndexTutorialLottery);
    world.Tell("inventory take 13000000000 1500");
    RaiseInside(&NorwendFacilityInstallModel::OnLotteryFacilityInstalled);
    EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
    EXPECT_EQ(FollowFinger(kUntilItIsPaid), kUntilItIsPaid) << Shown();
    Press("TutorialTarget.target");
    // Declining the dialog must end the lesson as well, not leave him before a call he can't pay
    // for.
    Press("CommonDialog.No");
    EXPECT_TRUE(Until([] { return !Tutorial(); })) << Shown();
    ExpectFree();
}

// A lesson about it waits until he has.
TEST_F(NorwendTutorialsTest, WhoHasANewFacilityReadsWhatItSaysFirst) {
    using Model = NorwendFacilityInstallModel;
    // One facility's text serves for all four lessons, since what matters is that its window is
    // open, not what it says.
    constexpr std::uint64_t kBathHouse = 22'000'000'043;
    const std::pair<Event<> Model::*, std::string_view> lessons[] = {
        {&Model::OnSmithingFacilityInstalled, UserFlagKey::IndexTutorialSmithing},
        {&Model::OnLotteryFacilityInstalled, UserFlagKey::IndexTutorialLottery},
        {&Model::OnEquipStrengtheningFacilityInstalled, UserFlagKey::IndexTutorialEquipStrengthening},
        {&Model::OnSkillStrengtheningFacilityInstalled, UserFlagKey::IndexTutorialSkillStrengthening}};
    for (const auto& [installed, key] : lessons) {
        SCOPED_TRACE(key);
        Forget(key);
        RaiseInside(installed);
        UINorwendFacilityFirstInstalledWindow::Show(*Norwend::Zoz::NorwendFacilityTableHelper::GetItem(kBathHouse));
        EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
        // FollowFinger would skip UIDrama, so plain frames pass here. The lesson's window is open,
        // but it may not begin to speak before the other one is closed.
        for (int i = 0; i < 40; ++i)
            Frame();
        EXPECT_FALSE(IsSeen("UIDrama"));
        Press("UINorwendFacilityFirstInstalledWindow.OnClickButton");
        EXPECT_TRUE(Until([&] { return IsSeen("UIDrama"); })) << Shown();
        Tutorial()->Close();
        ExpectFree();
    }
}

TEST_F(NorwendTutorialsTest, TheFirstWorkbenchMakesSomethingForOnesOwnFigure) {
    Forget(UserFlagKey::IndexTutorialSmithing);
    OpenEditor();
    NorwendFacilityInstallModel::Get().OnSmithingFacilityInstalled.Raise();
    EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
    // The number of presses is left open; what counts is that an order is in progress at the end.
    FollowFinger();
    EXPECT_TRUE(EquipSmithingModel::Get().InProgress) << Shown();
    ExpectFree();
}

TEST_F(NorwendTutorialsTest, ABrokenOffOrderLeavesTheSmithyFree) {
    BreakOffAtSteps(7, UserFlagKey::IndexTutorialSmithing,
                    [&] { RaiseInside(&NorwendFacilityInstallModel::OnSmithingFacilityInstalled); });
    // Seven orders were broken off, at steps 0 to 6, and none may have been placed.
    EXPECT_FALSE(EquipSmithingModel::Get().InProgress);
}
TEST_F(NorwendTutorialsTest, ABrokenOffCallLeavesTheLotteryFree) {
    BreakOffAtSteps(5, UserFlagKey::IndexTutorialLottery,
                    [&] { RaiseInside(&NorwendFacilityInstallModel::OnLotteryFacilityInstalled); });
}
TEST_F(NorwendTutorialsTest, ABrokenOffPurchaseLeavesTheShopFree) {
    BreakOffAtSteps(6, UserFlagKey::IndexTutorialLotterySetting, [&] {
        // Runs again before each round: BreakOffAtSteps forgets just its own key, and an earlier
        // round may have bought the facility already.
        Forget(UserFlagKey::IndexTutorialLottery);
        Unfurnish();
        Teach("tutorial 16");
    });
}
TEST_F(NorwendTutorialsTest, ABrokenOffBuildingLeavesAllFree) {
    BreakOffAtSteps(5, UserFlagKey::IndexTutorialNorwendFacilityLevelUp, [&] { Teach("tutorial 15"); });
}
TEST_F(NorwendTutorialsTest, AClosedBookLeavesAllFree) {
    // This lesson needs no line from the world; opening the editor starts it.
    BreakOffAtSteps(3, UserFlagKey::IndexTutorialAdventureGuide, [&] { OpenEditor(); });
}

TEST_F(NorwendTutorialsTest, AFacilityIsBuiltUp) {
    Forget(UserFlagKey::IndexTutorialNorwendFacilityLevelUp);
    Teach("tutorial 15");
    EXPECT_EQ(FollowFinger(), 5) << Shown();
    EXPECT_TRUE(OwnedNorwend::IsReinforceNorwendParts());
    ExpectFree();
}

TEST_F(NorwendTutorialsTest, BeastsGetAFloorAndReadersABook) {
    // One key is forgotten at a time, so that opening the editor can start just the lesson meant
    // here.
    Forget(UserFlagKey::IndexTutorialBeastFloor);
    OpenEditor();
    EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
    EXPECT_EQ(FollowFinger(), 0);
    EXPECT_TRUE(TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialBeastFloor));
    ExpectFree();

    Forget(UserFlagKey::IndexTutorialAdventureGuide);
    OpenEditor();
    EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
    EXPECT_EQ(FollowFinger(), 3);
    // Waited for, since this flag may be set a little after the window has gone.
    EXPECT_TRUE(Until([] { return TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialAdventureGuide); }));
    ExpectFree();
}

TEST_F(NorwendTutorialsTest, ItsNewLevelAndTheChartTablesAreTold) {
    for (const auto key : {UserFlagKey::IndexTutorialNorwendLevelUp, UserFlagKey::IndexTutorialAutopilot}) {
        Forget(key);
        OpenEditor();
        // These don't start with the editor alone; they are asked for by key once it is open, and
        // are told without a press.
        TutorialManager::StartMenuTutorial(key);
        EXPECT_TRUE(Until([] { return Tutorial(); })) << Shown();
        EXPECT_EQ(FollowFinger(), 0);
        EXPECT_TRUE(TutorialManager::IsTutorialEnd(key));
        ExpectFree();
    }
}
