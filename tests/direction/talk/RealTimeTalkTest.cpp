/*
 * Checks which lines characters say in balloons, and when. The fixture loads a small table of
 * lines and starts a new manager; the tests then name the place through the manager's hooks,
 * request a kind of line and read the balloon through Said. What was said before matters, because
 * an open balloon can hold back the next line.
 */
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Random.h"
#include "protocol/DispatcherClient.h"
#include "sound/SoundManager.h"
#include "tests/ServerGame.h"
#include "ui/features/chat/UIRealTimeTalkBalloon.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

class RealTimeTalkTest : public ServerGame {
protected:
    // The table goes from voice code to kind to lines. Under 1012 the second line has 999 of 1000
    // parts of the probability but asks for rarity 2, so a choice that ignored rarity would nearly
    // always give the wrong text.
    RealTimeTalkTest()
        : ServerGame(
              R"({"GameSettings": {"RTT_COLOSSEUM_STACK_RELEASE_TIME": ["0", "2"]}, "RealTimeTalkDataTable": {"5": {
            "14": [{"code": 5, "kind": 14, "text": "Ow!", "probability": 1}],
            "16": [{"code": 5, "kind": 16, "text": "Farewell.", "probability": 1}],
            "50": [{"code": 5, "kind": 50, "text": "My turn!", "probability": 1}],
            "1012": [{"code": 5, "kind": 1012, "text": "Hello.", "probability": 1, "minRarity": 1, "maxRarity": 1},
                     {"code": 5, "kind": 1012, "text": "I am too great for that.", "probability": 999, "minRarity": 2}],
            "7777": [{"code": 5, "kind": 7777, "text": "Who is there?", "probability": 1}]}}})") {
        // A new instance for each test, so that no place, balloon or waiting request is left from
        // the one before.
        RealTimeTalkManager::SetInstance(Shared<RealTimeTalkManager>::Make());
        manager = RealTimeTalkManager::GetInstance();
        manager->InitializeManager();
        speaker.ObjectID = 3;
        // Has to match the "5" in the table, or the speaker finds no lines.
        speaker.RealTimeVoiceCode = 5;
    }
    // What is said now; the balloon is closed then.
    std::string Said(bool isClosed = true) {
        Wait(0.5f);
        if (!IsOpen(WindowIndex::RealTimeTalkBalloon))
            return "";
        auto& balloon = *WindowManager::GetWindow(WindowIndex::RealTimeTalkBalloon);
        const std::string text = balloon.GetObject().FindBelow<Label>()->text;
        // The text is copied before this. The wait lets the window finish closing, so that the
        // next request finds no balloon in its way.
        if (isClosed) {
            balloon.Close();
            Wait(0.5f);
        }
        return text;
    }

    Ref<RealTimeTalkManager> manager;
    NorwendObjectData& speaker = scene.Root().AddChild("Speaker").Add<NorwendObjectData>();
};

TEST_F(RealTimeTalkTest, EachPlaceHasItsOwnLines) {
    manager->OnFinishInitializeArea();
    // Comes in as a message from the server and so also tests the way from there to the manager.
    server.sender.A2C_realtime_talk_event(5, RealTimeTalkManager::CharacterJoin);
    EXPECT_EQ(Said(), "Hello.");  // as somebody of rarity 1
    // The same request is silent in an area and heard in a battle; for joining it is the other way
    // round.
    RealTimeTalkManager::Request(RealTimeTalkManager::Damage, speaker, false);
    EXPECT_EQ(Said(), "");
    manager->OnFinishInitializeBattle();
    RealTimeTalkManager::Request(RealTimeTalkManager::Damage, speaker, false);
    EXPECT_EQ(Said(), "Ow!");
    RealTimeTalkManager::Request(RealTimeTalkManager::CharacterJoin, 5, false);
    EXPECT_EQ(Said(), "");
    RealTimeTalkManager::Request(7777, 5, false);  // only the tables know it
    EXPECT_EQ(Said(), "Who is there?");
}

TEST_F(RealTimeTalkTest, AnImportantLineIsHeardToItsEndAndNoLonger) {
    manager->OnFinishInitializeBattle();
    RealTimeTalkManager::Request(RealTimeTalkManager::Dead, speaker, false);
    EXPECT_EQ(Said(false), "Farewell.");
    // The less important line is dropped, not kept for later: after the wait below nothing is said
    // until Damage is requested again.
    RealTimeTalkManager::Request(RealTimeTalkManager::Damage, speaker, false);
    EXPECT_EQ(Said(false), "Farewell.");
    Wait(3);  // it closes by itself
    EXPECT_EQ(Said(), "");
    RealTimeTalkManager::Request(RealTimeTalkManager::Damage, speaker, false);
    EXPECT_EQ(Said(), "Ow!");
}

// Requests made with true as the last argument wait until OnUpdate lets them speak. The first
// round shows that this works, so the silence at the end can only come from the change of battle.
TEST_F(RealTimeTalkTest, WhoHasWaitedForHisTurnIsntHeardInTheNextBattle) {
    manager->OnFinishInitializeBattle();
    const auto ask = [this] {
        RealTimeTalkManager::Request(RealTimeTalkManager::ColosseumSelfReadyCharater, speaker, true);
    };
    ask();
    manager->OnUpdate();
    EXPECT_EQ(Said(), "My turn!");
    ask();
    manager->OnBattleResult();
    manager->OnFinishInitializeBattle();
    manager->OnUpdate();
    EXPECT_EQ(Said(), "");
}

TEST_F(RealTimeTalkTest, WordsCoverNothingThatIsReadThen) {
    const auto& window = OpenWindow(WindowIndex::BattlePowerNotification);
    manager->OnFinishInitializeBattle();
    // Makes the speaker talk and measures where the words are while the balloon is still open.
    const auto place = [&] {
        RealTimeTalkManager::Request(RealTimeTalkManager::Damage, speaker, false);
        Wait(0.5f);
        const auto balloon = WindowManager::GetWindow(WindowIndex::RealTimeTalkBalloon);
        return FreeRoom::PlaceOf(balloon->GetObject().FindDescendant("words")->Get<Widget>());
    };
    // Has to be measured before the label exists, since the label is then put in the middle of
    // this very place.
    const Rect usual = place();
    auto& value = window.GetObject().AddChild("Value").Add<Label>();
    value.text = "Magic Attack +3";
    value.MakeNativeSize();
    value.GetObject().SetPosition({usual.x + usual.width / 2, usual.y + usual.height / 2, 0});
    // Long enough for the first balloon to close by itself, so that the second one looks for its
    // place anew.
    Wait(4);
    const Rect now = place();
    EXPECT_FALSE(FreeRoom::Overlap(now, FreeRoom::PlaceOf(value)));
    // The words may step aside but must stay near: less than 100 away in height.
    EXPECT_LT(std::abs(now.y - usual.y), 100);
}
