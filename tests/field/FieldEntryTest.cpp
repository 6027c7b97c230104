/*
 * Runs a whole game, client and servers together, through changes of place and checks that the
 * player can act again afterwards. The fixture has him in the field before a test begins; the test
 * then gives the world a line such as "field move", sends a request as the client or raises a
 * message on the receiver, and lets frames pass until a condition holds. CanPlay is the usual end
 * of such a wait. Since it also holds before a change has begun, it is mostly joined with a
 * changed block or area. Flags set on shared singletons, such as StoryMode::IsDramaMode, have to
 * be put back before the player can go on.
 */
#include <map>

#include "core/NetworkManager.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/Until.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/login/UserInfoModel.h"
#include "models/story/StoryMode.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/drama_struct.h"
#include "protocol/instancedungeon_create_struct.h"
#include "tests/app/RoadGame.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// The ways about in the field of a whole game: from block to block, from area to area, into battles and back.
class FieldEntryTest : public RoadGame {
protected:
    FieldEntryTest() {
        // Set before EnterField, so that the way in runs at this step too. The frame counts below
        // rest on it: 60 frames are three seconds of the game.
        frameSeconds = 0.05f;
        EnterField();
    }
    static std::uint32_t Block() { return Norwend::Models::UserInfoModel::Get().MasterAreaBlock; }
    static std::uint32_t Area() { return Norwend::Models::UserInfoModel::Get().MasterAreaCode(); }
    bool CanPlay() {  // nothing dark, nothing that waits, nobody who can't move
        const auto field = FieldManager::GetInstance();
        // The order matters, as this is asked in the middle of loading: field is used only once
        // IsInField holds, and IsEnable is read only when there is a Self.
        return IsInField() && !CommunicationWaiting::IsWaiting() && Camera::Main() && field->Self &&
               field->Self->IsEnable && !field->IsFieldLoading;
    }
    // A wait that runs out is recorded but doesn't end the test, so the lines after it still run.
    // Where going on makes no sense, a test uses ASSERT_TRUE with Until instead.
    void Expect(const std::function<bool()>& condition) { EXPECT_TRUE(Until(condition)) << Shown(); }
    void PassGate() {
        // Taken before the command, for CanPlay still holds in the old block and would end the
        // wait at once without the comparison.
        const std::uint32_t before = Block();
        world.Tell("field move");
        Expect([&] { return Block() != before && CanPlay(); });
    }
    using Names = std::map<std::string, int>;  // and how many there are
    // Counts everything below the object, but not the object itself, by its full path. Siblings of
    // one name share an entry, and so do their children: two "stone" under the root give "/stone"
    // the count 2.
    static void Count(const SceneObject& object, const std::string& path, Names& names) {
        for (const auto* child : object.Children()) {
            ++names[path + "/" + child->name];
            Count(*child, path + "/" + child->name, names);
        }
    }
    // Goes straight to the server, without the client's own FieldScene::RequestWarp, and therefore
    // also works in a battle or during loading. It needs a connection, as the sender is used
    // unchecked.
    static void RequestWarp(std::uint32_t point) {
        NetworkManager::GetInstance()->GetSender()->C2A_request_areamove(point);
    }
    static constexpr std::uint32_t kStroller = 1'000'504;
};

TEST_F(FieldEntryTest, NothingIsLeftOfTheBlocksThatThePlayerLeaves) {
    // People who come and go would change the counts between the two measurements.
    world.Tell("field alone");
    // What is made at the first passage and then kept should already be in the first count, or it
    // would look like a leftover.
    for (int i = 0; i < 2; ++i)
        PassGate();
    const auto rest = [&] {
        // Five seconds of the game, so that whatever is on its way out can go before it is
        // counted.
        for (int frame = 0; frame < 100; ++frame)
            Frame();
        Names names;
        Count(scene.Root(), "", names);
        std::erase_if(names, [](const auto& entry) {
            return entry.first.starts_with("/Sound/") ||                  // some end slowly
                   entry.first.starts_with("/Effects/") ||                // they sleep until their next use
                   entry.first.find("/chatPanel/") != std::string::npos;  // somebody may say something meanwhile
        });
        return names;
    };
    const Names objects = rest();
    const std::size_t people = FieldManager::GetInstance()->CharacterList.size();
    for (int i = 0; i < 6; ++i)
        PassGate();
    for (const auto& [name, count] : rest()) {
        const auto before = objects.find(name);
        // Fewer is fine, more is not. A path that was counted twice may now occur once or twice;
        // one that wasn't there at all is allowed 0, so its mere presence fails.
        EXPECT_LE(count, before == objects.end() ? 0 : before->second) << name;
    }
    EXPECT_EQ(FieldManager::GetInstance()->CharacterList.size(), people);
}

TEST_F(FieldEntryTest, WhoIsSentOnWhileAPlaceIsBuiltArrivesAtTheLastOne) {
    const std::uint32_t block = Block(), area = Area();
    world.Tell("field jump");
    // The jump leads away and back again. Without this first wait the next one could hold before
    // anything has happened, as the player starts in that very block.
    Expect([&] { return Block() != block; });
    Expect([&] { return Block() == block && CanPlay(); });

    world.Tell("field move");
    Expect([&] { return Block() != block; });
    // Sent as soon as the block number has changed, without waiting for CanPlay, so that the warp
    // meets a block that may still be under construction.
    RequestWarp(1021);
    Expect([&] { return Area() != area && CanPlay(); });
}

// The server has led him on while he still heard his news.
TEST_F(FieldEntryTest, ABlockThatHasWaitedIsForgottenInAnotherArea) {
    constexpr std::uint32_t kVillage = 1011, kHarbour = 1021;
    const std::uint32_t village = Area();
    const auto scene = FieldScene::GetInstance();
    RequestWarp(kHarbour);
    Expect([&] { return Area() != village && CanPlay(); });
    const std::uint32_t harbour = Area();
    RequestWarp(kVillage);
    // Stops while the arrival is still in its login process, since only then can the block that
    // follows be made to wait.
    Expect([&] { return Area() == village && scene->Arrival->IsOnLoginProcess(); });
    // Stands in for the news: as long as this is set, the login process can't finish and the move
    // told next is held back.
    StoryMode::IsDramaMode = true;
    world.Tell("field move");
    for (int frame = 0; frame < 10; ++frame)
        Frame();
    RequestWarp(kHarbour);
    Expect([&] { return Area() == harbour; });
    // From here on a block still waiting could be carried out, but the player is in the harbour
    // now. Block 1 at the end shows that the move meant for the village was dropped.
    StoryMode::IsDramaMode = false;
    Expect([&] { return CanPlay(); });
    EXPECT_EQ(Block(), 1u);
}

// Whatever he was doing, and also when nobody asks the server or that refuses.
TEST_F(FieldEntryTest, WhoeverLeavesByNorwendArrivesOrComesBack) {
    constexpr std::uint32_t kHarbour = 1021, kNowhere = 999;
    const auto network = NetworkManager::GetInstance();
    const std::uint32_t area = Area();
    const auto leave = [&](std::uint32_t point) {
        Expect([&] { return CanPlay(); });
        FieldScene::GetInstance()->RequestWarp(point);
        // Seeing him vanish proves that the departure has begun. Otherwise the CanPlay that
        // follows might still be the one from before it.
        Expect([&] { return !FieldManager::GetInstance()->Self->IsVisible; });
    };
    leave(kNowhere);
    Expect([&] { return CanPlay(); });

    // The case in which nobody asks the server; the point 999 above was the one that is refused.
    // It is switched on again before the last departure, which has to arrive.
    network->SetIsInitialized(false);
    leave(kHarbour);
    Expect([&] { return CanPlay(); });
    network->SetIsInitialized(true);
    EXPECT_EQ(Area(), area);

    // He leaves in his battle motion this time, which must not keep him from arriving.
    FieldManager::SwitchBattleMotion(*FieldManager::GetInstance()->Self, true);
    leave(kHarbour);
    Expect([&] { return Area() != area && CanPlay(); });
}

TEST_F(FieldEntryTest, WhoReadsOfHisRewardAtAGateStandsStillUntilHeHasArrived) {
    const std::uint32_t block = Block();
    WindowManager::CreateAndOpen(WindowIndex::QuestReward);
    Expect([] { return WindowManager::IsActiveWindow(WindowIndex::QuestReward); });
    world.Tell("field move");
    bool isEarly = false;
    Expect([&] {
        const auto field = FieldManager::GetInstance();
        // Looked at whenever the wait asks its condition. The |= keeps a single early moment, even
        // if he is disabled again by the time the wait ends.
        isEarly |= field->IsFieldLoading && field->Self && field->Self->IsEnable;
        return Block() != block && CanPlay();
    });
    EXPECT_FALSE(isEarly);
}

// While the loading screen clears, or while the news of the day wait for him.
TEST_F(FieldEntryTest, WhoIsLedOnWhenHeHasJustComeFromTheTitleArrives) {
    for (const bool hasNews : {false, true}) {
        LeaveField();
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        Press("UIWebViewWindow.OnClickClose");
        const auto scenes = NorwendSceneManager::GetInstance();
        // The title has just been left, so the field scene may not exist yet: isValid is asked
        // before the instance is used.
        Expect([] { return FieldScene::isValid() && FieldScene::GetInstance()->Arrival->IsOnLoginProcess(); });
        StoryMode::IsDramaMode = hasNews;
        // With news, the scene change has to be over first. Without, this holds at once and the
        // move comes while the loading screen is still clearing.
        Expect([&] { return !hasNews || !scenes->IsSceneBeingChanged(); });
        const std::uint32_t block = Block();
        world.game.players.Connected().at(0)->sender.A2C_screen_fade_out(0);
        world.Tell("field move");
        // While the news last, no loading may begin. In the round without news the condition can't
        // come true, and the line only lets time pass.
        EXPECT_FALSE(HappensSoon([&] { return hasNews && scenes->IsLoading(); }));
        StoryMode::IsDramaMode = false;
        ASSERT_TRUE(Until([&] { return Block() != block && CanPlay(); })) << Shown();
    }
}

TEST_F(FieldEntryTest, AnotherAvatarIsThereOnceTheServerLeadsBackToTheField) {
    const auto avatars = FieldScene::GetInstance()->Avatars.get();
    avatars->SettingAvatarCustomScene(AvatarScene::SelectMode::Initial);
    Expect([] {
        return WindowManager::IsActiveWindow(WindowIndex::AvatarSetupSceneMenu) &&
               !NorwendSceneManager::GetInstance()->IsLoading();
    });
    AvatarSetupBlockManager::CharacterAvatar avatar;
    avatar.Params.name = "Wren";
    avatar.Params.species = 1;
    // Raised by hand in place of a player who finishes the avatar screen.
    AvatarSetupBlockManager::GetInstance()->OnAvatarSetupCompletedAction.Raise(false, avatar);
    Expect([&] { return !AvatarScene::IsAvatarScene() && CanPlay(); });
    // Read from the server's own player, so it shows that the new name has arrived there and not
    // just in the client.
    EXPECT_EQ(world.game.players.Connected().at(0)->name, "Wren");
}

TEST_F(FieldEntryTest, ADungeonOfOneBlockHasNoOther) {
    const std::uint32_t area = Area();
    NetworkManager::GetInstance()->GetSender()->C2A_request_instancelightdungeon_create({1003, "", ""});
    Expect([&] { return Area() != area && CanPlay(); });
    world.Tell("field move");
    // There is no change to wait for, so a second and a half is given in which a wrong one could
    // begin.
    for (int frame = 0; frame < 30; ++frame)
        Frame();
    EXPECT_EQ(Block(), 1u);
    EXPECT_TRUE(CanPlay());
}

// His time may be up while he fights there.
TEST_F(FieldEntryTest, WhatADungeonHasGivenIsShownOutside) {
    const std::uint32_t area = Area();
    NetworkManager::GetInstance()->GetSender()->C2A_request_instancelightdungeon_create({1003, "", ""});
    Expect([&] { return Area() != area && CanPlay(); });
    world.Tell("battle start 1001");
    Expect([&] { return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene; });
    // Entered by hand, so that there is something to show when the dungeon is left.
    Norwend::Models::InstanceDungeonModel::Get().GetItemList[2000000001] = 1;
    world.Tell("battle lose");
    Press("UIInformationFromBattleDefeat.OnClickClose");
    Expect([&] { return CanPlay() && FieldScene::GetInstance()->IsAreaScene(); });
    const auto isShown = [] { return WindowManager::IsActiveWindow(WindowIndex::InstanceDungeonResultWindow); };
    // Back from the battle but still in the dungeon: for three seconds the result must stay
    // hidden, and it is checked after every frame so that a brief appearance counts too.
    for (int frame = 0; frame < 60; ++frame) {
        Frame();
        ASSERT_FALSE(isShown());
    }
    RequestWarp(1011);
    Expect([&] { return isShown(); });
}

TEST_F(FieldEntryTest, NobodySearchesWhereHeMayStayForSomeTimeOnly) {
    // A missing button counts as not locked. That is why the last wait asks for CanPlay as well,
    // or it could end while the next area is still being built.
    const auto isLocked = [&] {
        const auto* search = scene.Root().FindDescendant("AutoSearchModeStartObject");
        return search && !search->Get<Button>().IsClickable();
    };
    EXPECT_FALSE(isLocked());
    const std::uint64_t end = Norwend::GameTime::Now().ConvertToServerTime() + 60'000;
    world.game.players.Connected().at(0)->sender.A2C_notify_area_limit_time(end);
    Expect(isLocked);
    RequestWarp(1021);
    Expect([&] { return !isLocked() && CanPlay(); });
}

TEST_F(FieldEntryTest, WhatTheTeamHasFoundIsOfferedHoweverLateItIsTold) {
    // The button is there from the start, merely inactive, so the pointer can be taken once and
    // watched.
    const auto* button = scene.Root().FindDescendant("autoSearchResultButton");
    EXPECT_FALSE(button->IsActiveInHierarchy());
    world.Tell("autosearch away 60");
    Expect([&] { return button->IsActiveInHierarchy(); });
}

TEST_F(FieldEntryTest, OthersComeStrollAndFight) {
    const auto field = FieldManager::GetInstance();
    // Looked up anew each time, as characters come and go; the result may be null and is checked
    // before use in the waits.
    const auto stroller = [&] { return field->FindCharacter(kStroller); };
    Expect([&] { return stroller() && stroller()->IsEnable; });
    const Vector3 before = stroller()->GetObject().Position();
    Expect([&] { return stroller() && Distance(stroller()->GetObject().Position(), before) > 2; });
    world.Tell("field fight 1");
    // The fight has to be seen in the list first, since an empty list is also what there was
    // before it.
    Expect([&] { return !field->Battles->BattleInfoList.empty(); });
    Expect([&] { return field->Battles->BattleInfoList.empty(); });

    world.Tell("field again");
    for (int frame = 0; frame < 60; ++frame)
        Frame();
    Expect([&] { return field->FindCharacter(2) && field->FindCharacter(11); });
    world.Tell("field alone");
    Expect([&] { return !stroller(); });
}

TEST_F(FieldEntryTest, WhoeverIsLedElsewhereInABattleGoesAfterItAndFindsTheFieldAsBefore) {
    auto& user = Norwend::Models::UserInfoModel::Get();
    // Leftovers planted on purpose: the start of the battle has to reset both, to false and 0,
    // before they could count in it.
    user.IsOneshotCatch = true;  // as the last duel has told
    user.BattleAiMode = 3;
    world.Tell("battle start 1001");
    Expect([&] { return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene; });
    EXPECT_FALSE(user.IsOneshotCatch);
    EXPECT_EQ(user.BattleAiMode, 0u);
    // Asked for in the middle of the battle. It must neither break the defeat that follows nor
    // leave the battle's window open in the field.
    RequestWarp(1011);
    world.Tell("battle lose");
    Press("UIInformationFromBattleDefeat.OnClickClose");
    Expect([&] { return CanPlay(); });
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::BattleMain));
}

TEST_F(FieldEntryTest, WhoseTimeIsUpFinishesTheFightThatHasBegun) {
    world.Tell("field limit 0");
    // The window must be open before the battle is told, so that the battle begins when his time
    // is already over.
    Expect([] { return WindowManager::IsActiveWindow(WindowIndex::AreaTimeOut); });
    world.Tell("battle start 1001");
    Expect([&] { return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene; });
    world.Tell("battle win");
    Expect([&] { return IsSeen("UIBattleWinWindow"); });
}

TEST_F(FieldEntryTest, ABattleThatIsWonAtOnceDoesntGoOnToOpen) {
    world.Tell("battle start 1001");
    Expect([&] {
        return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene &&
               !NorwendSceneManager::GetInstance()->IsLoading();
    });
    world.Tell("battle win");
    Expect([&] { return IsSeen("UIBattleWinWindow"); });
    // The camera has to stay stopped for all of three seconds, as an opening that starts late
    // would set it going again. The first frame that fails ends the test and is named.
    for (int frame = 0; frame < 60; ++frame) {
        Frame();
        ASSERT_TRUE(CameraUtil::FindCameraComponent()->Stop) << frame;  // before the winners
    }
}

TEST_F(FieldEntryTest, WhatWasEditedCountsWhenABattleEndsThat) {
    bool isSent = false;
    const Waiter waiter;
    WindowManager::ShowCharacterWindow([&](CharacterWindow& window) {
        // Nothing here closes the window. If this action has run by the time the battle scene is
        // reached, the start of the battle has closed it properly, and not just taken it away.
        window.ActionOnClose = {&waiter, [&](WindowBase&) { isSent = true; }};
    });
    Expect([&] { return IsSeen("CharacterWindow"); });
    world.Tell("battle start 1001");
    Expect([&] { return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene; });
    EXPECT_TRUE(isSent);
}

TEST_F(FieldEntryTest, WhoeverIsLedIntoABattleFromHisDailyGiftsFindsNoMenuThere) {
    NetworkManager::GetInstance()->GetSender()->debugcommand("event bonus 3 2");
    WindowManager::CreateAndOpen(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickEventBonus");
    Press("UIOthersPopupMenuWindow.OnClickEventBonusTotal");
    Expect([&] { return IsSeen("UIEventBonusTotalWillWindow"); });
    world.Tell("battle start 1001");
    Expect([&] { return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene; });
    // The gift windows were opened from this menu, so it has to go along with them and not
    // reappear over the battle.
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::OthersPopupMenuWindow));
}

TEST_F(FieldEntryTest, ATalkThatWaitsIsOverWhenABattleBegins) {
    // An open window for the talk to wait behind; the drama raised below must not start until
    // then.
    UICommonDescriptionWindow::Create("Several/Duel/UIDuelLimitationDescriptionBandle");
    Expect([&] { return IsSeen("UICommonDescriptionWindow"); });
    NetworkManager::GetInstance()->GetReceiver().A2C_play_drama.Raise({.code = 411, .index = 1});
    world.Tell("battle start 1001");
    bool isTalking = false;
    Expect([&] {
        // Collected over the whole way into the battle, because a talk that opened for a moment
        // would be gone again at the end.
        isTalking |= WindowManager::IsActiveWindow(WindowIndex::Drama);
        return FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::BattleScene;
    });
    EXPECT_FALSE(isTalking);
}

TEST_F(FieldEntryTest, AConnectionLostWhileAPlaceIsBuiltLeadsToTheTitle) {
    // The frames say how far the building has come when the connection breaks: 3 are 0.15 seconds
    // after the command, 30 are 1.5 and 20 are one second.
    for (const auto& [line, frames] : {std::pair("field move", 3), {"field move", 30}, {"battle start 1001", 20}}) {
        world.Tell(line);
        for (int frame = 0; frame < frames; ++frame)
            Frame();
        world.Tell("area close");
        AwaitDialog("DIC_ERROR_SV_READ");
        Press("CommonDialog.Ok");
        frameSeconds = 0.05f;
        EnterField();
        Expect([&] { return CanPlay(); });
    }
}

TEST_F(FieldEntryTest, WhoLosesHisConnectionInAMakeoverCanMakeAnotherAvatarLater) {
    const auto isThere = [] {
        return WindowManager::IsActiveWindow(WindowIndex::AvatarSetupSceneMenu) &&
               !NorwendSceneManager::GetInstance()->IsLoading();
    };
    FieldScene::GetInstance()->Avatars->SettingAvatarCustomScene(AvatarScene::SelectMode::Makeover);
    // The makeover is broken off here without ever being completed. What it leaves behind must not
    // stop the same screen from opening after the next login.
    Expect(isThere);
    world.Tell("area close");
    AwaitDialog("DIC_ERROR_SV_READ");
    Press("CommonDialog.Ok");
    ReachTitle();
    // Makes the login lead to the avatar screen instead of the field, and so has to be set before
    // the title is clicked.
    world.loginServer.asksForAvatar = true;
    Press("LoginWindow.OnClickBackGround");
    Press("UIWebViewWindow.OnClickClose");
    Expect(isThere);
}

TEST_F(FieldEntryTest, NobodyWaitsForEverBehindTheLoadingScreenOfABattle) {
    // Each name ends in a space, so "silent" becomes "battles silent", "area silent" and "norwends
    // silent".
    const auto tellServers = [&](const std::string& what) {
        for (const char* server : {"battles ", "area ", "norwends "})
            world.Tell(server + what);
    };
    for (const char* line : {"battle start 1001", "norwendbattle fight 50100001"}) {
        world.Tell(line);
        Expect([] { return NorwendSceneManager::GetInstance()->HasLoadingScreen(); });
        // Only now, with the loading screen up: servers that were silent from the beginning might
        // not let the battle start at all.
        tellServers("silent");
        // A frame now counts as a whole second, twenty times the usual step, so the client's
        // patience ends after far fewer frames.
        frameSeconds = 1;
        Expect([] { return NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Title; });
        // The servers have to answer again before the login below.
        tellServers("behave");
        frameSeconds = 0.05f;      // a login has a patience, too
        Press("CommonDialog.Ok");  // he is told why
        EnterField();
        Expect([&] { return CanPlay(); });
    }
}

TEST_F(FieldEntryTest, ARefusedBattleOfThePastOpensNoWindowLater) {
    const auto battles = FieldManager::GetInstance()->Battles.get();
    battles->IsEndMemoriesBattle = true;  // asked for
    NetworkManager::GetInstance()->GetReceiver().A2C_response_battle_memories_create.Raise(1, 1);
    // No frame passes after the answer, so its handler has to clear the flag itself and at once.
    EXPECT_FALSE(battles->IsEndMemoriesBattle);
}
