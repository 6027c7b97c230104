/*
 * Plays colosseum matches through the battle display as a player and a server would, and checks
 * what is shown, what is asked of the server and what the match keeps. The fixture fills the
 * manager with cards and elixir before it opens the display; the tests then drive it with touches
 * and presses on one side and with server.sender messages on the other. Requests to play a card
 * gather in `played`, and a test replies to them itself through Answer. Frames and Wait let time
 * pass between the steps, and many expectations depend on how long they last.
 */
#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumCharacters.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "core/ControlText.h"
#include "core/constants/EffectID.h"
#include "core/input/ScreenInputController.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumModel.h"
#include "protocol/colosseum_create_character_struct.h"
#include "protocol/colosseum_set_character_struct.h"
#include "protocol/enum_colosseum_result_reason.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "tests/ServerGame.h"
#include "tests/net/AnyMessages.h"
#include "tests/world/InWorld.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/colosseum/UIColosseumStaminaRecoveryWindow.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumBeforeStart.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumCharacterCardButton.h"
#include "ui/features/colosseum/battle/UIColosseumChatStamp.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/features/colosseum/battle/UIColosseumMarks.h"
#include "ui/features/colosseum/battle/UIColosseumMatchingWindow.h"
#include "ui/features/colosseum/battle/UIColosseumTimerControllerOnline.h"
#include "ui/features/colosseum/battle/UIColosseumWaitDuelRoomWindow.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

namespace {

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using State = UIColosseumCard::CardStateType;

// A match on a plain, seen from above. The player is team 1 and has 5 elixir; each of his cards costs 2, the last
// one 9; the third one brings some, and the sixth one takes some later.
class ColosseumBattleTest : public ServerGame {
protected:
    ColosseumBattleTest() : ServerGame(kSampleWorld) {
        LayGround();
        auto& eye = scene.Root().AddChild("Eye");
        eye.SetPosition({0, 30, 0});
        eye.LookAt({}, Vector3::Forward());
        eye.Add<Camera>();
        scene.Root().AddChild("Touches").Add<ScreenInputController>();
        // The manager is installed, initialised and set up before the match's data is written into
        // it, and the display is opened last, when the deck, the elixir and the told marks are in
        // place.
        ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
        manager = ColosseumManager::GetInstance();
        manager->InitializeManager();
        manager->Setup();
        auto& match = *manager->IDAndFlag;
        match.TeamID = 1;
        match.BattleCode = 2001;
        match.ColosseumType = enum_colosseum_type::duel;
        match.PlayerInfo.name = "Ada";
        match.EnemyInfo.name = "Bert";
        // Slots 3 and 6 get codes of their own, since their cards carry marks that the tests read.
        // Slot 4 costs 9, more than the 5 elixir at hand, so it can't be paid for; the others cost
        // 2.
        for (std::uint32_t slot = 1; slot <= 6; ++slot) {
            ColosseumCharacter::Record record;
            record.code = slot == 3 ? 60000000703 : slot == 6 ? 60000000403 : 60000000103;
            record.level.level = slot;
            record.hp = 100;
            const colosseum_use_team_struct place{.slot_id = slot, .serial = slot, .cost = slot == 4 ? 9 : 2};
            manager->RootInventoryController->CharacterDataInventory.push_back(ColosseumCharacter::Make(record, place));
            match.PlayerTeamInfo.push_back(place);
            // Slots 1 to 5 go to places 0 to 4 of the hand, so Card(0) starts as slot 1. Slot 6
            // belongs to the team but stays out of the hand until a message deals it.
            if (slot <= 5)
                match.PlayerDeck.push_back({slot - 1, slot});
        }
        manager->RootInventoryController->Team1Elixir = 5;
        server.receiver.C2B_request_colosseum_set_characters.Add(this, &ColosseumBattleTest::OnSet);
        // This has to come before the display opens: with no marks told, the one on slot 3 would
        // be explained at once, and tests that expect an empty message would fail.
        Config::GetGameConfig().ToldCardMarks.SetValue({1, 2});  // he has had such cards before
        OpenDisplay();
    }
    // Takes the shared instance away, so that the next test doesn't meet this match.
    ~ColosseumBattleTest() override { ColosseumManager::SetInstance(nullptr); }

    // Also called by tests that have deleted the display. It fetches `window` anew, because the
    // earlier reference belongs to the display that is gone.
    void OpenDisplay() {
        WindowManager::CreateAndOpen<UIColosseumBattleMainOnline>(
            [](UIColosseumBattleMainOnline& one) { one.Initialize(); });
        Wait(0.5f);
        window = WindowManager::GetWindow<UIColosseumBattleMainOnline>();
    }
    // Only notes the request and sends nothing back, so a test can look at the time between asking
    // and being answered.
    void OnSet(const colosseum_set_character_struct& card) { played.push_back(card); }
    // Looks the card up by its place at each call. After a card has been played, Card(0) may
    // therefore be another slot than before.
    UIColosseumCard& Card(std::size_t place) { return *window->GetCardsController().GetCard(place); }
    Vector2 Middle(const SceneObject& object) const {
        const Rect place = PlaceOf(object);
        return {place.x + place.width / 2, place.y + place.height / 2};
    }
    // Scales the viewport's 0 to 1 up to pixels: 0.5 across a display 1280 wide gives 640. It goes
    // by the main camera of the moment, so the same point of the ground lands elsewhere once a
    // test moves or replaces the camera.
    static Vector2 OnScreen(Vector3 point) {
        const Vector3 seen = Camera::Main()->WorldToViewportPoint(point);
        return {seen.x * Display::Size().x, seen.y * Display::Size().y};
    }
    // Moves in eight equal steps with a frame after each, so the display sees the finger on its
    // way and not just at both ends. From x 100 to 180 it passes 110, 120 and so on, and the last
    // step is exactly `to`.
    void Drag(Vector2 from, Vector2 to) {
        Input::TouchBegins(0, from);
        Frames();
        for (int step = 1; step <= 8; ++step) {
            Input::TouchMoves(0, from + (to - from) * (static_cast<float>(step) / 8));
            Frames();
        }
        Input::TouchEnds(0);
        Frames(2);
    }
    void TapAt(Vector2 place) {
        Input::TouchBegins(0, place);
        Frames();
        Input::TouchEnds(0);
        Frames(2);
    }
    // Plays the server's reply to a request. A result of 0 accepts it, and the tests use 5 for a
    // refusal. {4, 6} deals slot 6 to place 4, and the last 2 is what a card costs here: after an
    // accepted one, 5 elixir become 3.
    void Answer(std::uint32_t result, std::uint32_t place) {
        server.sender.B2C_response_colosseum_set_characters(result, place, {4, 6}, 2);
        Frames(2);
    }
    void ExpectReadable(WindowIndex index, const std::string& name) {
        Wait(0.4f);
        // A failed ASSERT leaves only this helper, not the test that called it. It stands before
        // the window is fetched, so a window that isn't open is reported and not looked into.
        ASSERT_TRUE(IsOpen(index)) << name;
        ExpectReadableAnywhere(WindowManager::GetWindow(index)->GetObject(), name);
    }
    // Twice: what the first opening leaves behind meets the second.
    template <class T, class F>
    void ExpectReadableTwice(F setUp) {
        const WindowIndex index = WindowManager::ClassToWindowIndex<T>().value();
        // The window is closed but not deleted between the rounds, so the second opening gets what
        // the first one left. It is deleted only after both.
        for (int time = 0; time < 2; ++time) {
            WindowManager::CreateAndOpen<T>([setUp](T& one) { setUp(one); });
            ExpectReadable(index, TypeOf<T>().name);
            WindowManager::Close(index);
            Wait(0.3f);
        }
        WindowManager::Delete(index);
    }
    std::string Text(const char* name) { return window->GetObject().FindDescendant(name)->Get<Label>().text; }
    std::string Told() { return Text("messageLabel"); }
    std::uint32_t Elixir() { return manager->RootInventoryController->Team1Elixir; }

    // Looks for the button by what it calls when pressed, so an empty list means there is no way
    // to open the menu.
    bool HasMenu() { return !FindButtons(window->GetObject(), "UIColosseumBattleMainOnline.OnClickMenu").empty(); }

    Ref<ColosseumManager> manager;
    Ref<UIColosseumBattleMainOnline> window;
    std::vector<colosseum_set_character_struct> played;
};

// The player's half lies at negative z and the opponent's at positive z. The far point is out of
// bounds until a tower has fallen.
constexpr Vector3 kOwnGround{1, 0, -5}, kFarGround{1, 0, 6};

// Keeps every value in the order it came, so a stop that is sent twice fails the comparison as
// much as one that is missing.
struct TimeStops : Tracked {
    void Stop(bool isStopped) { all.push_back(isStopped); }
    std::vector<bool> all;
};
TEST_F(ColosseumBattleTest, StandsStillWhileItIsLearnt) {
    TimeStops stops;
    server.receiver.C2B_request_colosseum_time_stop.Add(&stops, &TimeStops::Stop);
    TutorialManager::SetInstance(Shared<TutorialManager>::Make());
    WindowManager::CreateAndOpen(WindowIndex::TutorialBattleColosseum);
    Wait(1);
    // The time is read one second after the lesson has opened and compared three seconds later; a
    // running clock would have moved on by then. After the lesson is closed, the same three
    // seconds must change it.
    const std::string time = window->GetTimerControl().NowGameTimeString();
    Wait(3);
    EXPECT_EQ(stops.all, std::vector{true});
    EXPECT_EQ(window->GetTimerControl().NowGameTimeString(), time);
    EXPECT_FALSE(HasMenu());
    WindowManager::Close(WindowIndex::TutorialBattleColosseum);
    Wait(3);
    EXPECT_EQ(stops.all, (std::vector{true, false}));
    EXPECT_NE(window->GetTimerControl().NowGameTimeString(), time);
    EXPECT_TRUE(HasMenu());
    // The tutorial's instance is shared, too, and the fixture doesn't clear it.
    TutorialManager::SetInstance(nullptr);
}

TEST_F(ColosseumBattleTest, ACardIsDraggedToTheMap) {
    Drag(Middle(Card(0).GetObject()), OnScreen(kOwnGround));
    ASSERT_EQ(played.size(), 1u);
    EXPECT_EQ(played[0].index, 0u);
    EXPECT_EQ(played[0].slot_id, 1u);
    EXPECT_NEAR(played[0].positions.z, kOwnGround.z, 0.2f);
    EXPECT_EQ(Card(0).CardState(), State::WaittingCreate);
    EXPECT_EQ(Elixir(), 5u);  // until the server agrees
    // Accepting the card sets off everything at once: the cost is taken, slot 5 moves from place 4
    // to place 0, and slot 6 fills the place it has left.
    Answer(0, 0);
    EXPECT_EQ(Elixir(), 3u);
    EXPECT_EQ(Card(0).GetSlotID(), 5u);  // the next card has come, and one behind it
    EXPECT_EQ(Card(4).GetSlotID(), 6u);
    Drag(Middle(Card(0).GetObject()), OnScreen(kOwnGround));
    EXPECT_EQ(played.size(), 1u);  // not in this turn
    // A new countdown from the server starts the next turn and lifts the limit of one card. Slot 5
    // costs 2 and 3 elixir are left, so this drag fails for no other reason.
    server.sender.B2C_response_colosseum_battle_countdown(100, 0);
    Frames(2);
    Drag(Middle(Card(0).GetObject()), OnScreen(kOwnGround));
    EXPECT_EQ(played.size(), 2u);
    EXPECT_FALSE(log.Contains("[error]"));
}

TEST_F(ColosseumBattleTest, WhatIsDraggedGoesWithTheDisplay) {
    const auto seen = [&] {  // the one who is dragged, and where he may stand
        std::size_t count = scene.Root().FindAllBelow<ColosseumObjectData>().size();
        for (const auto* object : manager->RootColosseumObject->Children())
            count += object->IsActive() && object->name == "PlacementZone";
        return count;
    };
    Input::TouchBegins(0, Middle(Card(0).GetObject()));
    Frames();
    // The finger stays on the player's own ground and shifts by 0.1 a frame, from x 1 to 1.7, so
    // the drag is still going on when the match ends.
    for (int step = 0; step < 8; ++step) {
        Input::TouchMoves(0, OnScreen(kOwnGround + Vector3(0.1f * static_cast<float>(step), 0, 0)));
        Frames();
    }
    EXPECT_TRUE(window->GetCardsController().IsDragging());
    // More than one means that both the dragged character and its zone are there; either alone
    // would count as 1.
    EXPECT_GT(seen(), 1u);
    // State 6 ends the battle while the finger is still down. What was dragged has to vanish
    // without waiting for the release, and the release afterwards must not ask for a card.
    server.sender.B2C_response_colosseum_state(6);
    Frames(2);
    EXPECT_EQ(seen(), 0u);
    EXPECT_FALSE(HasMenu());
    Input::TouchEnds(0);
    Frames(2);
    EXPECT_TRUE(played.empty());
}

TEST_F(ColosseumBattleTest, TwoTapsPlayACard) {
    TapAt(Middle(Card(1).GetObject()));
    EXPECT_EQ(Card(1).CardState(), State::SelectPush);
    TapAt(OnScreen(kFarGround));  // it isn't open yet
    EXPECT_TRUE(played.empty());
    EXPECT_EQ(Told(), TextOf("DIC_COLOSSEUMBATTLE_OUTSIDE"));
    // The tap on the far ground has left the card chosen, so this one plays slot 2 without
    // touching the card again.
    TapAt(OnScreen(kOwnGround));
    ASSERT_EQ(played.size(), 1u);
    EXPECT_EQ(played[0].slot_id, 2u);
    EXPECT_EQ(Card(0).CardState(), State::Wait);
}

TEST_F(ColosseumBattleTest, ATapOnACardTellsWhatItsMarkMeans) {
    TapAt(Middle(Card(0).GetObject()));
    EXPECT_EQ(Told(), "");
    TapAt(Middle(Card(2).GetObject()));
    EXPECT_EQ(Told(), "When played: gives 1 more elixir");
}

TEST_F(ColosseumBattleTest, TheFirstCardWithAMarkTellsWhatItMeansByItself) {
    // Only the first round empties the told marks. The second keeps what the first one recorded,
    // and that is why the same hand opens without the explanation.
    for (const bool isFirst : {true, false}) {
        if (isFirst)
            Config::GetGameConfig().ToldCardMarks.SetValue({});
        WindowManager::Delete(WindowManager::ClassToWindowIndex<UIColosseumBattleMainOnline>().value());
        Frames(2);
        OpenDisplay();
        EXPECT_EQ(Told().find("When played: gives 1 more elixir") != std::string::npos, isFirst) << Told();
    }
}

TEST_F(ColosseumBattleTest, AMarkIsExplainedOnceTheOneBeforeHasBeenRead) {
    auto& told = Config::GetGameConfig().ToldCardMarks;
    told.SetValue({});
    const auto deal = [&](std::uint32_t slot) {
        server.sender.B2C_response_colosseum_add_deck_character(1, {1, slot});
        Frames(2);
    };
    // Slot 2 has no mark of its own. Dealing it makes the display look through the hand again,
    // where slot 3's mark hasn't been told since the list was emptied.
    deal(2);  // the third card is still there
    const std::string first = Told();
    EXPECT_NE(first, "");
    deal(6);
    EXPECT_EQ(Told(), first);
    // A mark that has to wait isn't recorded as told, or it would never be explained. It counts
    // only when its text appears, after the seven seconds and another deal.
    EXPECT_EQ(told.value().size(), 1u);
    Wait(7);
    deal(6);
    EXPECT_NE(Told(), first);
    EXPECT_EQ(told.value().size(), 2u);
}

TEST_F(ColosseumBattleTest, WhoDropsACardOutsideOfHisSideIsTold) {
    // Letting go over the hand is a change of mind and stays silent, while letting go over
    // forbidden ground brings the message. In both cases the card isn't played.
    Drag(Middle(Card(0).GetObject()), Middle(Card(2).GetObject()));
    EXPECT_EQ(Told(), "");  // he has thought better of it
    Input::TouchBegins(0, Middle(Card(0).GetObject()));
    Frames();
    for (int step = 0; step < 3; ++step) {  // at once there, as a mouse may be
        Input::TouchMoves(0, OnScreen(kFarGround));
        Frames();
    }
    Input::TouchEnds(0);
    Frames(2);
    EXPECT_TRUE(played.empty());
    EXPECT_EQ(Card(0).CardState(), State::Wait);
    EXPECT_EQ(Told(), TextOf("DIC_COLOSSEUMBATTLE_OUTSIDE"));
}

// Behind the hand there is ground, too.
TEST_F(ColosseumBattleTest, ASlipOfTheFingerPlaysNoCard) {
    auto& eye = Camera::Main()->GetObject();
    // From this low eye the touched spot of the hand has ground behind it, so a release there
    // could be taken for a place on the map.
    eye.SetPosition({0, 9.9f, -15});  // as a battle begins
    eye.LookAt({0, 0, -4}, Vector3::Up());
    const Vector2 card = Middle(Card(1).GetObject());
    Input::TouchBegins(0, card);
    Frames(3);
    Input::TouchMoves(0, card + Vector2{24, 0});
    Frames();
    Input::TouchEnds(0);
    Frames(2);
    EXPECT_TRUE(played.empty());
    // The card isn't left chosen either. A plain tap would end in SelectPush, but 24 pixels of
    // movement are enough not to count as one.
    EXPECT_EQ(Card(1).CardState(), State::Wait);
}

TEST_F(ColosseumBattleTest, WhoIsPlayedIsNamedAndComesDownToTheGround) {
    UIColosseumMarks::Create(ui);
    server.sender.B2C_response_colosseum_battle_countdown(100, 0);
    Drag(Middle(Card(0).GetObject()), OnScreen(kOwnGround));
    Answer(0, 0);
    const auto one = manager->RootInventoryController->CreatedCharacterInventory.at(0);
    Wait(3);
    ASSERT_TRUE(one->NameObject);
    const Rect name = PlaceOf(one->NameObject->GetObject());
    // Screen y grows upwards, so the name is looked for 70 pixels above the top of the character.
    EXPECT_TRUE(name.Contains(OnScreen(one->GetObject().Position() + Vector3(0, one->UIHeight, 0)) + Vector2{0, 70}));
    EXPECT_EQ(one->NameObject->GetObject().Get<Widget>().Alpha(), 0);  // it has been read: others fight there
    // Three seconds after being played the character still hovers at height 1. It comes down as
    // the turn of about ten seconds runs out: 3 and 6.9 make 9.9, and by then it is at the ground.
    EXPECT_NEAR(one->GetObject().Position().y, 1, 0.01f);
    Wait(6.9f);
    EXPECT_NEAR(one->GetObject().Position().y, 0, 0.1f);  // the turn is nearly over
    TapAt(OnScreen(one->GetObject().Position() + Vector3(0, 0.5f, 0)));
    ASSERT_EQ(played.size(), 2u);  // asked for once more
    EXPECT_NEAR(played[1].positions.y, 0, 0.01f);
    // This carries the local clock past ten seconds, so the reply to the second request arrives
    // when the display already counts the next turn.
    Wait(0.3f);  // the next turn has begun here, but not there
    Answer(0, 0);
    colosseum_create_character_struct record{.slot_id = 1, .objectid = 11, .teamid = 1};
    record.character.hp = 100;
    server.sender.B2C_colosseum_create_characters({record});
    // The server's record must be matched by slot and team to the character that already stands
    // there. It takes over the object id 11, and `one` stays the same object.
    EXPECT_EQ(one->ObjectID, 11u);
    // Eleven checks a second apart cover a whole turn, so a character that rose again with the new
    // turn would be noticed.
    for (int moment = 0; moment < 11; ++moment) {
        EXPECT_NEAR(one->GetObject().Position().y, 0, 0.01f);
        Wait(1);
    }
}

TEST_F(ColosseumBattleTest, NothingIsSpentOnWhatCannotBe) {
    Drag(Middle(Card(3).GetObject()), OnScreen(kOwnGround));         // too dear
    Drag(Middle(Card(0).GetObject()), Middle(Card(2).GetObject()));  // back in the hand
    EXPECT_TRUE(played.empty());
    Drag(Middle(Card(0).GetObject()), OnScreen(kOwnGround));
    ASSERT_EQ(played.size(), 1u);
    // The refusal carries the same next card and cost as an acceptance, and neither may be
    // applied: the elixir stays at 5 and slot 1 goes back to waiting at place 0.
    Answer(5, 0);  // refused
    EXPECT_EQ(Elixir(), 5u);
    EXPECT_EQ(Card(0).CardState(), State::Wait);
    EXPECT_EQ(Card(0).GetSlotID(), 1u);
}

TEST_F(ColosseumBattleTest, FallenTowersOpenMoreGround) {
    server.sender.B2C_response_colosseum_break_tower(2, 0);
    Frames(2);
    Drag(Middle(Card(0).GetObject()), OnScreen(kFarGround));
    ASSERT_EQ(played.size(), 1u);
    EXPECT_NEAR(played[0].positions.z, kFarGround.z, 0.2f);
}

TEST_F(ColosseumBattleTest, ClocksRunBetweenTheServersWords) {
    const auto text = [&](const char* name) {
        return window->GetObject().FindDescendant(name)->Get<Label>().text.Get();
    };
    server.sender.B2C_response_colosseum_battle_countdown(45, 0);
    Wait(3.2f);
    // The two clocks round differently. After 3.2 seconds, 45 has become 41.8 and is shown as 41,
    // while the 6.8 left of a ten-second turn are shown as 7.
    EXPECT_EQ(text("gameTimerLabel"), "00:41");
    EXPECT_EQ(text("spawnTimerLabel"), "7");
    Wait(13);  // the next word is late: it waits for it
    // By now 16.2 seconds have passed, and a clock that ran freely would show 00:28. It holds
    // about one turn below the server's last word.
    EXPECT_EQ(text("gameTimerLabel"), "00:34");
    server.sender.B2C_response_colosseum_battle_countdown(8, 0);
    Frames();
    EXPECT_EQ(text("timeupCountDownLabel"), "8");
}

TEST_F(ColosseumBattleTest, ElixirComesAndIsOwed) {
    const auto& gauge =
        window->GetObject().FindDescendant("colosseumElixirGaugeOnline")->Get<UIColosseumElixirGaugeOnline>();
    const auto find = [&](const char* name) -> SceneObject& { return *gauge.GetObject().FindDescendant(name); };
    const auto bar = [&] { return find("Now").Get<ProgressBar>().Value(); };
    scene.Root().AddChild("Effects").Add<EffectRootController>();
    const auto flashes = [&] {
        const auto effects = scene.FindAll<EffectController>();
        return std::ranges::any_of(effects, [](const auto* effect) {
            return effect->EffectId == Norwend::EffectID::ColosseumElixirDamage && !effect->IsDormancy();
        });
    };
    // The first number is the new total and the second what has been added: 5 and 3 make 8. The
    // bar is full at 10, so it goes from 0.5 to 0.8.
    server.sender.B2C_response_colosseum_add_elixir(8, 3);
    Frames();
    EXPECT_FLOAT_EQ(bar(), 0.5f);  // its sparks come first
    Wait(0.4f);
    EXPECT_FLOAT_EQ(bar(), 0.8f);
    // The opponent's debt of 5 comes first, so a gauge that took any team's debt couldn't show -2
    // by luck alone; only the player's 2 may count.
    server.sender.B2C_response_colosseum_elixir_debt(2, 5);  // the opponent's
    server.sender.B2C_response_colosseum_elixir_debt(1, 2);
    Frames();
    EXPECT_EQ(find("debtElixirStackLabel").Get<Label>().text.Get(), "-2");
    EXPECT_TRUE(flashes());
    Wait(5);
    EXPECT_FALSE(flashes());
    server.sender.B2C_response_colosseum_add_elixir(8, 3);
    server.sender.B2C_response_colosseum_add_elixir(9, 3);
    Frames();
    EXPECT_FALSE(find("debtElixirRoot").IsActive());
    server.sender.B2C_response_colosseum_elixir_debt_liquidation(1);
    Frames();
    EXPECT_TRUE(flashes());
}

// Of the server's records, nothing is sure but their form.
TEST_F(ColosseumBattleTest, AnythingMayBeTold) {
    const auto goOn = [&] {
        if (!manager->RootColosseumObject)
            manager->Setup();
        OpenDisplay();
    };
    // A message may end the match and take its objects away, so goOn sets the manager up again
    // where needed and reopens the display.
    SendAnything(goOn);
    EXPECT_FALSE(log.Contains("UIColosseum"));
}

TEST_F(ColosseumBattleTest, NothingThatTheServerTellsBreaksIt) {
    const auto goOn = [&] {
        if (!manager->RootColosseumObject)  // it has been left
            manager->Setup();
        for (int frame = 0; frame < 30; ++frame) {
            Frames();
            // The manager is updated by hand for thirty frames, so what a message has left behind
            // is also worked through, not just received.
            manager->OnUpdate();
        }
    };
    SendAnything(goOn);
}

TEST_F(ColosseumBattleTest, EverybodyCanReadIt) {
    for (const bool isPlayer : {true, false}) {
        // Team 0 is someone who only watches. The team is set before the display is built again,
        // so that it is laid out for that role.
        manager->IDAndFlag->TeamID = isPlayer ? 1 : 0;
        WindowManager::Delete(WindowIndex::ColosseumBattleMainOnline);
        Frames(2);
        OpenDisplay();
        ExpectReadable(WindowIndex::ColosseumBattleMainOnline, isPlayer ? "player" : "watcher");
    }
}

TEST_F(ColosseumBattleTest, TheWayIntoABattleCanBeRead) {
    manager->IDAndFlag->TowerLevel = 3;
    manager->IDAndFlag->Password = "lantern";
    const auto initialize = [](auto& one) { one.Initialize(); };
    ExpectReadableTwice<UIColosseumMatchingWindow>([](auto& one) {
        one.Initialize();
        one.SetActiveCnacelButton(true);
        one.StartMatchingTimer();
        one.PlayLoopAnim("Looking for an opponent");
    });
    ExpectReadableTwice<UIColosseumWaitDuelRoomWindow>(initialize);
    ExpectReadableTwice<UIColosseumBeforeStart>(initialize);
    ExpectReadableTwice<UIColosseumChatStamp>(initialize);
    ExpectReadableTwice<UIColosseumStaminaRecoveryWindow>([](auto& one) { one.Setup(1); });
}

TEST_F(ColosseumBattleTest, ItsEndIsToldStepByStep) {
    colosseum_result_struct result{.state = enum_colosseum_result_state::win,
                                   .reason = enum_colosseum_result_reason::total_hp,
                                   .addpoint = 24,
                                   .addhonor = 30};
    // 40 of 100 gives the 40% below. The opponent gets only a maximum, no remaining hit points,
    // and is still shown with 1%.
    result.total_hp = 40;
    result.max_hp = 100;
    result.opponent_max_hp = 100;
    result.winnersreward = {3, 10, {{20000000001, 2}}};
    manager->IDAndFlag->PlayerInfo.score = 990;
    manager->IDAndFlag->SeasonID = 2;
    server.sender.B2C_response_colosseum_result(result);
    const auto read = [&](const char* step) { ExpectReadable(WindowIndex::ColosseumBattleMainOnline, step); };
    Wait(4.5f);
    read("towers");
    EXPECT_EQ(Text("selfRemainingHpRatioLabel"), "40%");
    EXPECT_EQ(Text("opponentRemainingHpRatioLabel"), "1%");  // nobody has nothing
    Press("UIColosseumBattleEndMessage.OnClickCloseTieBreakButton");
    Wait(1);
    EXPECT_EQ(Text("resultLabel"), "Win");
    Wait(4);
    // 990 points and the 24 won make 1,014. The steps follow one another by time once the
    // tie-break has been closed, so each wait has to land within its step.
    EXPECT_EQ(Text("totalColosseumScoreResultLabel"), "1,014");
    read("class");
    EXPECT_EQ(Text("rankUpLabel"), "Gladiator");
    Wait(3);
    read("result");
}

TEST_F(ColosseumBattleTest, NobodyLosesMoreThanHeHas) {
    manager->IDAndFlag->PlayerInfo.score = 10;
    server.sender.B2C_response_colosseum_result({.state = enum_colosseum_result_state::lose, .addpoint = -16});
    Wait(8);
    EXPECT_EQ(Text("colosseumScoreResultLabel"), "-16");
    // 10 less 16 would be -6, but the total stops at 0. The change itself is still shown in full.
    EXPECT_EQ(Text("totalColosseumScoreResultLabel"), "0");
}

TEST_F(ColosseumBattleTest, StampsThatWerePutAwayAreInNobodysWay) {
    scene.Root().Add<UIAndroidBackEventListener>();
    WindowManager::CreateAndOpen<UIColosseumChatStamp>([](UIColosseumChatStamp& one) { one.Initialize(); });
    Wait(0.5f);
    const auto stamps = WindowManager::GetWindow(WindowIndex::ColosseumChatStamp);
    const auto* menu = window->GetObject().FindDescendant("menuObject");
    const auto escape = [&] {
        Input::KeyGoesDown(KeyCode::Escape);
        Frames();
        Input::KeyGoesUp(KeyCode::Escape);
        Wait(0.5f);
    };
    Press("UIColosseumChatStamp.OnClickChatStampButton");
    Wait(0.5f);
    // The height of the stamps' close button is measured while they are open, for it is needed
    // after they have been put away.
    const float row =
        Middle(FindButtons(stamps->GetObject(), "UIColosseumChatStamp.OnCloseChatStampWindow")[0]->GetObject()).y;
    // Escape closes what lies on top first: this one puts the stamps away and leaves the menu
    // shut, and the second one opens it.
    escape();
    EXPECT_FALSE(menu->IsActive());
    const Vector2 card = Middle(Card(0).GetObject());
    // The drag starts on the card at the height where the stamps' button was. If the closed window
    // still caught touches, no card would be played.
    Drag({card.x, row}, OnScreen(kOwnGround));
    EXPECT_EQ(played.size(), 1u);
    escape();
    EXPECT_TRUE(menu->IsActive());
}

struct Surrenders : Tracked {
    void Count(std::uint32_t) { ++count; }
    int count = 0;
};
TEST_F(ColosseumBattleTest, ASlipOfTheFingerLosesNothing) {
    Surrenders surrenders;
    server.receiver.C2B_request_colosseum_surrender.Add(&surrenders, &Surrenders::Count);
    const auto giveUp = [&] {
        Press("UIColosseumBattleMainOnline.OnClickMenu");
        Press("UIColosseumBattleMainOnline.RetireColosseum");
    };
    giveUp();
    Press("CommonDialog.No");
    EXPECT_EQ(surrenders.count, 0);
    giveUp();
    Press("CommonDialog.Yes");
    EXPECT_EQ(surrenders.count, 1);
    // The third question is left open on purpose. The result has to close it without counting as a
    // yes, so the count stays at 1.
    giveUp();
    server.sender.B2C_response_colosseum_result({.state = enum_colosseum_result_state::win});
    Wait(0.5f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());  // he has won meanwhile
    EXPECT_EQ(surrenders.count, 1);
}

TEST_F(ColosseumBattleTest, AnEndTakesOnlyItsOwnQuestionAway) {
    constexpr std::uint32_t kOver = 6;
    Press("UIColosseumBattleMainOnline.OnClickMenu");
    Press("UIColosseumBattleMainOnline.RetireColosseum");
    server.sender.B2C_response_colosseum_state(kOver);
    Wait(0.5f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    // This dialog doesn't come from the battle's menu, so the result that follows has to leave it
    // open.
    CommonDialogManager::Open_YesNo("Another question", {});
    server.sender.B2C_response_colosseum_result({.state = enum_colosseum_result_state::win});
    Wait(0.5f);
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(ColosseumBattleTest, OnlyWhoHasFoughtSharesAReplay) {
    manager->RootReplayController->IsDoneReplay = true;
    manager->IDAndFlag->ColosseumStartDate = 77;
    server.sender.B2C_response_colosseum_result({.state = enum_colosseum_result_state::win});
    auto& battles = Norwend::Models::ColosseumModel::Get().colosseumHistoryList;
    // The share button depends on the history holding a battle with this match's start, 77. With
    // 76 the latest entry is another battle, and the button stays hidden.
    for (const std::uint64_t fought : {76, 77}) {
        battles = {{.starttime = fought}};
        WindowManager::Delete(WindowIndex::ColosseumBattleMainOnline);
        OpenDisplay();
        EXPECT_EQ(window->GetObject().FindDescendant("shareButtonObject")->IsActive(), fought == 77);
    }
}

TEST_F(ColosseumBattleTest, TheCameraFollowsWhoseIconIsTouched) {
    auto& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    ColosseumCameraControl camera(rig.GetObject());
    const auto layout = std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Kit/ColosseumCharacterCardButton.prefab"));
    // The icon is made below the display's window, so that the tap reaches it the way it reaches
    // the other buttons.
    auto& icon = layout->Make(window->GetObject()).Get<UIColosseumCharacterCardButton>();
    const auto& character = *manager->RootInventoryController->CharacterDataInventory[0];
    icon.Initialize(camera);
    icon.Set(*character.CharacterData, character.GetObject());
    Frames(2);
    TapAt(Middle(icon.GetObject()));
    EXPECT_EQ(camera.AutoTrackingTarget, &character.GetObject());
}

// The player sees what he has to protect, and what he is after.
TEST_F(ColosseumBattleTest, BothWagonsLieBetweenTheClocksAndTheHand) {
    constexpr float kWagon = 13, kShaft = 3;  // where it stands, and how far its ox goes before it
    MapAttributeDataReader reader;
    reader.Read(ControlText::ReadData("Field/Map004/CardCamera.txt"));
    ASSERT_TRUE(reader.IsValid());
    // OnScreen asks for the main camera, so the fixture's eye has to go before the rig's camera
    // can be the one that is measured.
    Camera::Main()->GetObject().Destroy();
    auto& rig = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    for (const Vector2 size : {Vector2{1280, 720}, Vector2{540, 1170}})
        for (const std::uint32_t team : {1u, 2u}) {
            Display::SetSize(size);
            manager->IDAndFlag->TeamID = team;
            const auto camera = std::make_shared<ColosseumCameraControl>(rig.GetObject());
            camera->LoadCameraData(CameraAttributeHolder(reader));
            rig.SetCameraControl(camera);
            rig.Stop = false;
            camera->InitializeCameraConfiguration();
            camera->SetReverseCamera();
            // Each pair of display size and team goes through three views, and each view gets
            // three seconds to settle before anything is measured.
            for (int view = 0; view < 3; ++view, camera->ChangeCameraType()) {
                Wait(3);
                const Rect clock = PlaceOf(*window->GetObject().FindDescendant("gameTimerLabel"));
                const Rect elixir = PlaceOf(*window->GetObject().FindDescendant("elixirGaugeSprite"));
                for (const float side : {-1.0f, 1.0f}) {
                    // The points lie at z -10 and 10, the wagon's 13 less the shaft's 3. Each has
                    // to be above the upper edge of the elixir gauge and below the lower edge of
                    // the clock.
                    const Vector2 seen = OnScreen({0, 0, side * (kWagon - kShaft)});
                    EXPECT_GT(seen.y, elixir.y + elixir.height) << size.x << " team " << team << " view " << view;
                    EXPECT_LT(seen.y, clock.y) << size.x << " team " << team << " view " << view;
                }
            }
        }
}

}  // namespace
