/*
 * Runs a whole game against a world that the tests command, and checks how scenes, battles,
 * lessons, films and area changes give way to one another. A test asks for something with
 * world.Tell, or answers in the server's place through a connected player's sender, then presses
 * buttons by name and polls with Until for what should be on the screen. Most of it depends on
 * state that outlives a single window: the drama mode, the running event, the clock, the sound and
 * the player's visibility, which IsAsBefore gathers into one question. The order of waits matters,
 * since many conditions are also true before the thing asked for has begun.
 */
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "direction/events/EventSceneManager.h"
#include "engine/AppFolders.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/Movie.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/FieldManager.h"
#include "models/GameDateTimeManager.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryMode.h"
#include "protocol/SenderClient.h"
#include "protocol/enigma_battle_notify_struct.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"
#include "protocol/stack_item_struct.h"
#include "sound/SoundManager.h"
#include "tests/app/RoadGame.h"
#include "ui/features/hud/UIFieldCharacterIndicator.h"
#include "ui/features/story/UIBookShelfMainWindow.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

// Scenes in the field of a whole game, beside a world that asks for them.
class StoriesTest : public RoadGame {
protected:
    StoriesTest() {
        // At 0.05 seconds a frame, the loops of 30 and 40 frames below let 1.5 and 2 seconds pass.
        frameSeconds = 0.05f;
        EnterField();
    }
    // Whatever a scene changes has to be back at the same moment: menu gone, drama mode off,
    // player shown and enabled, clock running, sound on. Field, player and clock are tested for
    // null before they are used, so this can be polled while a place is being left and entered.
    bool IsAsBefore() {
        const auto field = FieldManager::GetInstance();
        const auto clock = GameDateTimeManager::GetInstance();
        return IsInField() && !EventSceneManager::IsEvent() && !IsSeen("UIEventSceneMenu") && !StoryMode::IsDramaMode &&
               field && field->Self && !field->Self->IsEventSceneHide() && field->Self->IsEnable && clock &&
               !clock->Pause && !SoundManager::GetInstance()->MuteAtTemporary();
    }
    // What is acted can be skipped, but both talks of the scene are told.
    void HearOnlyTalks() {
        // The order is that of the windows: the acting is skipped and confirmed, the first talk is
        // skipped, then the acting that follows it, and the second talk wants an answer to its
        // question before it can be skipped as well.
        for (const char* button :
             {"UIEventSceneMenu.OnClickSkip", "CommonDialog.Yes", "UIDrama.OnClickSkip", "UIEventSceneMenu.OnClickSkip",
              "CommonDialog.Yes", "UIDramaQuestionListItem.OnClickItem", "UIDrama.OnClickSkip"})
            Press(button);
    }
    // The arrow has to be active together with all its parents, so an arrow that is switched on
    // under a hidden mark doesn't count. Without marks the answer is false. Each mark must have a
    // descendant of this name, as the result is used at once.
    bool IsPointedOutOfSight() {
        const auto marks = scene.FindAll<UIFieldCharacterIndicator>();
        return std::ranges::any_of(marks, [](const auto* mark) {
            return mark->GetObject().FindDescendant("offscreenIndicator")->IsActiveInHierarchy();
        });
    }
    // Waits for the loading screen to come before it waits for it to go. With the second wait
    // alone the condition would hold at once, because the player is still in the old place when
    // the command has just been sent.
    void BeLedElsewhere() {
        world.Tell("field move");
        EXPECT_TRUE(Until([&] { return IsSeen("UISceneLoading"); })) << Shown();
        EXPECT_TRUE(Until([&] { return IsInField() && !IsSeen("UISceneLoading"); })) << Shown();
    }
};

TEST_F(StoriesTest, TheFieldIsAsBeforeAfterASceneAndHasAQuestMore) {
    // The second round begins with what the first has left behind, so a scene that can be played
    // only once fails here.
    for (int i = 0; i < 2; ++i) {
        world.Tell("story scene 1001");
        EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
        // Shows that the condition awaited below isn't already true during the scene.
        EXPECT_FALSE(IsAsBefore());
        HearOnlyTalks();
        EXPECT_TRUE(Until([&] { return IsAsBefore(); })) << Shown();
    }
    const auto& quests = Norwend::Models::QuestModel::Get();
    // Both must hold in the same frame: quest 10 is accepted, and it is the one being followed.
    EXPECT_TRUE(Until([&] { return quests.IsQuestAccepted(10) && quests.ActiveQuestCode == 10; }));
}

// Else he thinks that it is over.
TEST_F(StoriesTest, WhoeverIsToldOfAFightSeesNoFieldAroundIt) {
    constexpr std::uint32_t kTwoRoads = 20, kIvo = 4;
    const auto& player = *world.game.players.Connected().at(0);
    const auto sender = NetworkManager::GetInstance()->GetSender();
    sender->C2A_request_order_quest(kTwoRoads);
    // Asked of the world's own record of the player and not of the client's QuestModel, so the
    // order has arrived there before the quest is made the active one.
    const auto isFollowed = [=](const auto& quest) { return quest.code == kTwoRoads; };
    ASSERT_TRUE(Until([&] { return std::ranges::any_of(player.quests, isFollowed); }));
    sender->C2A_request_active_quest(kTwoRoads);
    // Touching object 4 with the quest active leads to the start window and the talks whose
    // buttons are pressed next.
    sender->C2A_block_objecttouch(player.ObjectId(), kIvo, false);
    for (const char* button : {"UIStoryStartEndWindow.OnClickStart", "UIDrama.OnClickSkip",
                               "UIDramaQuestionListItem.OnClickItem", "UIDrama.OnClickSkip"})
        Press(button);
    // The cover is awaited twice for each change, first its coming and then its going. Waiting
    // only for its absence would succeed before the change has begun.
    const auto isCovered = [] { return NorwendSceneManager::GetInstance()->IsLoading(); };
    EXPECT_TRUE(Until(isCovered)) << Shown();
    EXPECT_TRUE(Until([&] { return !isCovered(); })) << Shown();
    // Asked once and not polled: the battle must be there in the very frame in which the cover is
    // found gone. A poll would let a few frames of bare field pass unnoticed.
    EXPECT_TRUE(IsSeen("UIBattleMain")) << Shown();
    Press("UIActionEscape.OnClickEscape");
    Press("CommonDialog.Yes");
    EXPECT_TRUE(Until(isCovered)) << Shown();
    EXPECT_TRUE(Until([&] { return !isCovered(); })) << Shown();
    // The same on the way back. After the escape the scene must already be there when the cover
    // goes, since the story goes on with another talk.
    EXPECT_TRUE(IsSeen("UIEventSceneMenu")) << Shown();
    Press("UIDrama.OnClickSkip");
    // Declining to start again is what ends the story, and only then may the field be as before.
    Press("UIStoryStartEndWindow.OnClickCancel");
    EXPECT_TRUE(Until([&] { return IsAsBefore(); })) << Shown();
}

TEST_F(StoriesTest, ASceneOfTheBookshelfIsSharp) {
    world.Tell("flag set 1 1001 1");  // he has seen it
    UIBookShelfMainWindow::OpenMain();
    Press("UIBookShelfMainWindow.OnClickMovie");
    Press("UIBookShelfMovieClipCell.OnClick");
    EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
    // The scene was opened out of the windows of the bookshelf, so a blur that belongs to them
    // would still lie over it here.
    EXPECT_FALSE(WindowManager::IsEffectBlurEnabled());
}

TEST_F(StoriesTest, AFilmIsLoadingUntilItPlays) {
    // The newest film is the last of the list. The test for an empty list has to come first, as
    // back() of an empty one is undefined.
    const auto isPlaying = [] { return !Movie::All().empty() && Movie::All().back()->IsPlaying(); };
    // Told before the film is asked for, so that its loading lasts long enough to be watched.
    world.Tell("content slow 1000");
    UIMoviePlayer::Show("Start", {}, false);
    EXPECT_TRUE(Until([&] { return IsSeen("UIMoviePlayer"); }));
    int waited = 0;
    EXPECT_TRUE(Until([&] {
        // Adds one for each poll in which the sign of loading is seen. More than ten are wanted
        // below, so a sign that only flashes up doesn't pass.
        waited += IsSeen("loadingObject");
        return isPlaying();
    }));
    EXPECT_GT(waited, 10);
    EXPECT_TRUE(Until([&] { return !IsSeen("loadingObject"); }));
    // Asked again after the sign has gone, since a film that stopped in the meantime would also
    // have no sign.
    EXPECT_TRUE(isPlaying());
}

// It would open once the scene makes room for it.
TEST_F(StoriesTest, AKeyPressedInASceneIsForgotten) {
    // The key stays down for two frames and one more passes after it is released, so that down and
    // up never fall into the same frame and the next press is a new one.
    const auto press = [this] {
        Input::KeyGoesDown(KeyCode::Return);
        Frame();
        Frame();
        Input::KeyGoesUp(KeyCode::Return);
        Frame();
    };
    world.Tell("story scene 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
    press();
    HearOnlyTalks();
    EXPECT_TRUE(Until([&] { return IsAsBefore(); })) << Shown();
    // Gives a window that was merely put off 30 frames in which to open late.
    for (int frames = 0; frames < 30; ++frames)
        Frame();
    EXPECT_FALSE(IsSeen("UIChatWindow"));
    // The same key opens the chat now. Without this the check above would also pass if the key did
    // nothing at all.
    press();
    EXPECT_TRUE(Until([&] { return IsSeen("UIChatWindow"); }));
}

TEST_F(StoriesTest, ALostConnectionEndsAScene) {
    world.Tell("story scene 1001");
    // Doesn't wait for the loading screen to go, unlike most tests here, so the connection may be
    // lost while the scene is still being loaded.
    EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu"); }));
    LeaveField();
    EnterField();
    // Nobody has skipped or finished the scene, so leaving and entering the field must have reset
    // what it changed, such as the static drama mode.
    EXPECT_TRUE(Until([&] { return IsAsBefore(); })) << Shown();
}

TEST_F(StoriesTest, ALessonWaitsForTheEndOfAScene) {
    world.Tell("story scene 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
    world.Tell("tutorial 2");
    // The lesson has been sent but must stay away for as long as the scene lasts. It may appear
    // only after the talks.
    for (int frames = 0; frames < 30; ++frames)
        Frame();
    EXPECT_FALSE(IsSeen("UIFieldMoveTutorial"));
    HearOnlyTalks();
    EXPECT_TRUE(Until([&] { return IsSeen("UIFieldMoveTutorial"); })) << Shown();
    // Asked in the frame in which the lesson is first seen: had it come too early, the event would
    // still be running.
    EXPECT_FALSE(EventSceneManager::IsEvent());
}

TEST_F(StoriesTest, AWayToAVillagerOutlastsABattleButNotThePlace) {
    const auto isTaught = [&] { return IsSeen("TutorialFieldNpc"); };
    world.Tell("tutorial 3");
    EXPECT_TRUE(Until(isTaught)) << Shown();
    world.Tell("battle start 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain"); })) << Shown();
    // Ends the battle from the server's side, without a press by the player.
    world.game.players.Connected().at(0)->sender.A2C_battle_result_force_end(0);
    EXPECT_TRUE(Until([&] { return IsInField() && !IsSeen("UISceneLoading"); })) << Shown();
    // Not polled, because the sign must already be there when the loading screen is gone. After a
    // change of place it has to vanish instead.
    EXPECT_TRUE(isTaught());
    BeLedElsewhere();
    EXPECT_TRUE(Until([&] { return !isTaught(); }));
}

TEST_F(StoriesTest, WhoeverWalksPastTheLineSeesWhereItLeads) {
    const auto isPointedAt = [this] { return IsPointedOutOfSight(); };
    auto& self = FieldManager::GetInstance()->Self->GetObject();
    world.Tell("tutorial 2");
    // Asks for the points anew at each call. The result is empty while there is no line, so it
    // serves as a condition as well as a source of the goal, its last point.
    const auto line = [&] {
        return self.Require<MoveLineEffectController>().GetPoints(MoveLineEffectController::UseType::TutorialMove);
    };
    ASSERT_TRUE(Until(line)) << Shown();
    const Vector3 goal = line()->back();
    Frame();
    EXPECT_FALSE(isPointedAt());
    // The direction in which the camera looks at him, without height. With the camera at z -8 and
    // him at z 0 it is (0, 0, 1), and he is put 12 units beyond the goal on the far side, which
    // leaves the goal behind him.
    const Vector3 ahead = (self.Position() - Camera::Main()->GetObject().Position()).Flat().Normalized();
    self.SetPosition(goal + ahead * 12);
    EXPECT_TRUE(Until(isPointedAt)) << Shown();
    self.SetPosition(goal);
    EXPECT_TRUE(Until([&] { return !line() && !isPointedAt(); })) << Shown();
}

// On a narrow screen he stands beside the picture, from where some come.
TEST_F(StoriesTest, WhoeverHasFoundHisFirstOpponentSeesHimUntilTheyFight) {
    constexpr std::uint32_t kBeforeHim = 203;
    // A picture less than half as wide as it is high, which leaves little room at the sides.
    Display::SetSize({540, 1170});
    world.Tell("field alone");
    world.Tell("tutorial 4");
    ASSERT_TRUE(Until([&] { return IsSeen("UIFieldMoveTutorial"); })) << Shown();
    // The return type is spelled auto& because a lambda would otherwise return the object by
    // value. He is looked up at each call.
    const auto self = []() -> auto& {
        return FieldManager::GetInstance()->Self->GetObject();
    };
    // Puts him on the spot of event 203, which completes the lesson of moving. That its window
    // closes is the sign to go on.
    for (const auto& location : BlockManager::GetInstance()->ActiveEventLocationList)
        if (location->rectInfo.eventID == kBeforeHim)
            self().SetPosition(location->rectInfo.gameObj->Position());
    ASSERT_TRUE(Until([&] { return !IsSeen("UIFieldMoveTutorial"); })) << Shown();
    std::vector<Vector3> opponents;
    for (const auto& [id, one] : FieldManager::GetInstance()->CharacterList)
        if (one && one->IsEnemy())
            opponents.push_back(one->GetObject().Position());
    // The smallest element is dereferenced next, which an empty list doesn't allow.
    ASSERT_FALSE(opponents.empty());
    const Vector3 nearest =
        *std::ranges::min_element(opponents, {}, [&](Vector3 place) { return Distance(place, self().Position()); });
    // Mirrors the opponent's place across his own and so doubles the distance. If he is at x 10
    // and the opponent at 13, he goes to 7 and the gap grows from 3 to 6.
    self().SetPosition(self().Position() * 2 - nearest);  // he has strayed a little
    const auto isInSight = [&] {
        // Inside the picture x and y run from 0 to 1. The depth z must be positive too, since a
        // point behind the camera can give x and y in that range. A tenth at either side doesn't
        // count as seen.
        const Vector3 place = Camera::Main()->WorldToViewportPoint(nearest);
        return place.z > 0 && place.x > 0.1f && place.x < 0.9f && place.y > 0 && place.y < 1;
    };
    const auto lookAway = [&] {
        // Turns the camera a quarter away from the line between them. If the two places give no
        // direction, 0 is used in its stead.
        CameraUtil::Control<FieldCameraControl>()->SetHorizontalAngle(
            Places::Yaw(self().Position(), nearest).value_or(0) + 90);
        Frame();
        Frame();
    };
    lookAway();
    EXPECT_FALSE(isInSight());
    // Nothing is pressed here: the camera has to turn back to the opponent by itself.
    EXPECT_TRUE(Until(isInSight)) << Shown();
    EXPECT_FALSE(IsPointedOutOfSight());
    for (int frames = 0; frames < 40; ++frames)  // the camera comes to rest
        Frame();
    lookAway();
    // When he looks away a second time, after the camera has come to rest, an arrow at the edge
    // must tell him where the opponent is.
    EXPECT_TRUE(Until([&] { return IsPointedOutOfSight(); })) << Shown();
    world.Tell("battle start 1001");
    ASSERT_TRUE(Until([&] { return IsSeen("UIBattleMain"); })) << Shown();
    world.game.players.Connected().at(0)->sender.A2C_battle_result_force_end(0);
    ASSERT_TRUE(Until([&] { return IsInField() && !IsSeen("UISceneLoading"); })) << Shown();
    // After the fight the opponent needs no pointing out any more, even when the camera is turned
    // away.
    lookAway();
    EXPECT_FALSE(IsPointedOutOfSight());
}

TEST_F(StoriesTest, ThePlayerNeverHidesTheLineThatHeIsToFollow) {
    const Vector3 here = FieldManager::GetInstance()->Self->GetObject().Position();
    auto* camera = CameraUtil::Control<FieldCameraControl>();
    ASSERT_TRUE(camera);
    Vector3 goal;
    for (const auto& location : BlockManager::GetInstance()->ActiveEventLocationList)
        if (location->rectInfo.eventID == 201)
            goal = location->rectInfo.gameObj->Position();
    // A goal still at its default means that no active location has event 201, and the angle below
    // would be meaningless.
    ASSERT_NE(goal, Vector3());
    camera->SetHorizontalAngle(Places::Yaw(goal, here).value());
    // How far apart the goal and the player are across the picture, as a share of its width. Near
    // 0 he stands right before the goal and hides it.
    const auto aside = [&] {
        const auto* eye = Camera::Main();
        return std::abs(eye->WorldToViewportPoint(goal).x - eye->WorldToViewportPoint(here).x);
    };
    EXPECT_TRUE(Until([&] { return aside() < 0.02f; }));
    world.Tell("tutorial 2");
    // Nobody turns the camera: the lesson itself must move it until the two are more than a
    // twentieth of the width apart, from less than a fiftieth before.
    EXPECT_TRUE(Until([&] { return aside() > 0.05f; })) << Shown();
}

// ---- The player is led elsewhere

TEST_F(StoriesTest, ALessonWaitsForAnotherPlaceThatEndsTheScene) {
    world.Tell("story scene 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
    world.Tell("tutorial 2");
    // One frame lets the lesson arrive while the scene still runs. The scene is then never
    // skipped; the change of place ends it.
    Frame();
    BeLedElsewhere();
    EXPECT_TRUE(Until([&] { return IsSeen("UIFieldMoveTutorial"); })) << Shown();
}

TEST_F(StoriesTest, ALessonWaitsForTheScreenToClear) {
    world.Tell("field move");
    EXPECT_TRUE(Until([&] { return IsSeen("UISceneLoading"); })) << Shown();
    // Catches the short time in which the new place is built but the loading screen still covers
    // it. A lesson that only waits for the building would appear under the cover.
    EXPECT_TRUE(Until([&] { return !FieldScene::GetInstance()->IsBuilding(); }));
    world.Tell("tutorial 2");
    EXPECT_TRUE(Until([&] { return IsSeen("UIFieldMoveTutorial"); })) << Shown();
    EXPECT_FALSE(IsSeen("UISceneLoading"));
}

TEST_F(StoriesTest, WhatAQuestHasBroughtIsThereAgainUntilThePlayerClosesIt) {
    world.Tell("quest achieve 11");
    EXPECT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    BeLedElsewhere();
    // The change of place has taken the window away though the player hasn't closed it, so it must
    // return. Once he closes it, 40 frames must pass without it.
    EXPECT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    Press("UIQuestRewardWindow.OnClickClose");
    for (int frames = 0; frames < 40; ++frames)
        Frame();
    EXPECT_FALSE(IsSeen("UIQuestRewardWindow"));
}

TEST_F(StoriesTest, WhatAQuestHasBroughtWaitsForTheEndOfABattle) {
    constexpr std::uint32_t kQuest = 11;
    auto& player = *world.game.players.Connected().at(0);
    const auto& quests = Norwend::Models::QuestModel::Get();
    // The quest must be known to the client before the server reports its end.
    ASSERT_TRUE(Until([&] { return quests.IsQuestAccepted(kQuest); }));
    world.Tell("battle start 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain"); })) << Shown();
    player.sender.A2C_update_order_quest({{kQuest, Norwend::Network::mission_protocol::quest_list_flag::get_bounty}});
    player.sender.A2C_response_quest_clear(0, kQuest, {}, {});
    for (int frames = 0; frames < 40; ++frames) {
        Frame();
        // Looks in each frame, and the test stops at the first one that shows the window, so even
        // a brief appearance during the battle is caught.
        ASSERT_FALSE(IsSeen("UIQuestRewardWindow"));
    }
    player.sender.A2C_battle_result_force_end(0);
    EXPECT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    EXPECT_EQ(FieldScene::GetInstance()->InternalState(), FieldScene::InternalStateType::AreaScene);
}

TEST_F(StoriesTest, NewsThatABattleLeavesUntoldAreToldAfterIt) {
    auto& player = *world.game.players.Connected().at(0);
    world.Tell("battle start 1001");
    EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain") && !IsSeen("UISceneLoading"); })) << Shown();
    for (const char* name : {"Maris", "Elowen"})
        player.sender.A2C_notify_enigma_battle_win({.from = name, .to = "a crab"});
    player.sender.A2C_battle_result_force_end(0);
    EXPECT_TRUE(Until([&] {
        // Fetched anew at each poll, as the window may not exist yet. The news of Elowen was sent
        // second, so it must not be lost behind the first.
        const auto news = WindowManager::GetWindow(WindowIndex::InstanceDungeonNotificationWindow);
        return IsInField() && news && news->GetObject().FindBelow<Label>()->text->starts_with("Elowen");
    })) << Shown();
}

// And whatever the world asks for in the midst of it.
TEST_F(StoriesTest, AnotherPlaceOrSceneTakesItsPlace) {
    // Another place, another scene, and two numbers after which simply the field is expected. The
    // last, 5000000000, is more than 32 bits hold.
    for (const char* line : {"field move", "story scene 1002", "story scene 77", "story scene 5000000000"}) {
        world.Tell("story scene 1001");
        EXPECT_TRUE(Until([&] { return IsSeen("UIEventSceneMenu") && !IsSeen("UISceneLoading"); })) << Shown();
        world.Tell(line);
        // Made a string_view because comparing two plain pointers would compare addresses and not
        // the text.
        const bool isScene = std::string_view(line) == "story scene 1002";
        if (isScene) {
            // Both scenes show the same menu, so the ranking is what proves that 1002 has taken
            // the place of 1001.
            EXPECT_TRUE(Until([&] { return IsSeen("UIEventRaceRanking"); })) << Shown();
            Press("UIEventSceneMenu.OnClickSkip");
            Press("CommonDialog.Yes");
        }
        EXPECT_TRUE(Until([&] { return IsAsBefore(); })) << line << "\n" << Shown();
    }
}

TEST_F(StoriesTest, KeysMakePicturesAndGestures) {
    // Releases the key even if the wait fails, so that it isn't still held during the next one.
    const auto hold = [&](KeyCode key, const std::function<bool()>& isDone) {
        Input::KeyGoesDown(key);
        EXPECT_TRUE(Until(isDone));
        Input::KeyGoesUp(key);
    };
    const auto folder = AppFolders::Documents() / "Norwend";
    // The folder may not exist before the first picture, and is_empty throws for a missing path,
    // hence the order.
    hold(KeyCode::Print, [&] { return std::filesystem::exists(folder) && !std::filesystem::is_empty(folder); });
    hold(KeyCode::Alpha1, [] {
        return FieldManager::GetInstance()->Self->StateCtrl->GetActiveState() ==
               Norwend::ObjectState::OBJECT_STATE::REACTION;
    });
}
