/*
 * Puts a player alone into the field and gives tests the means to start a lesson, follow it and
 * break it off. Forget clears its flag, Teach sends the world's line and waits for the window, and
 * FollowFinger presses what is lit until the lesson ends or a limit is reached. BreakOff ends it
 * in one of six ways, and ExpectFree checks that no lock, hidden menu or moved layer stays behind.
 * The steps poll with Until, and the lesson is looked up anew through Tutorial, because its window
 * may vanish between two frames.
 */
#pragma once
#include "core/LayerUtility.h"
#include "core/constants/UserFlagKey.h"
#include "core/input/InputControl.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "models/login/UserFlagModel.h"
#include "tests/app/RoadGame.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/TutorialTarget.h"
#include "ui/features/tutorial/TutorialWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// A player in the field, and a world that teaches him:
//
//     TEST_F(GuildTutorialTest, ...) {
//         Teach("tutorial 9");                    // a line of the local world's
//         EXPECT_EQ(FollowFinger(), 3);           // pressed, until it was over
//         BreakOffEverywhere("tutorial 9", UserFlagKey::IndexTutorialGuild);
//     }
class TutorialGame : public RoadGame {
protected:
    using UserFlagKey = Norwend::Models::UserFlagKey;

    TutorialGame() {
        // At 0.05 seconds a frame, the 20 frames that ExpectFree lets pass make one second.
        frameSeconds = 0.05f;
        EnterField();
        world.Tell("field alone");
    }

    // Gives the first lesson window that is open, or null. Windows that exist but are closed don't
    // count.
    static Ref<TutorialWindow> Tutorial() {
        for (auto* window : WindowManager::GetInstance()->GetObject().FindAllBelow<TutorialWindow>())
            if (window->IsOpen())
                return *window;
        return nullptr;
    }
    // Needs an open lesson, as Tutorial is dereferenced unchecked. A target that only shows
    // something counts as lit once it has a place to show.
    bool IsLit() {
        const auto* target = Tutorial()->GetObject().FindBelow<TutorialTarget>();
        return target && target->GetObject().IsActiveInHierarchy() && (!target->OnlyShows() || ShownPlace());
    }
    static void Forget(std::string_view key) {  // he has never seen it
        Norwend::Models::UserFlagModel::Set(UserFlagKey::CategoryTutorial, key, 0);
    }

    // Expects a window to open, so it doesn't suit a line that is to be ignored or that ends
    // without one. An open dialog is closed first.
    void Teach(const std::string& line) {
        CommonDialogManager::ForceClose();
        world.Tell(line);
        EXPECT_TRUE(Until([&] { return Tutorial() || HasFailure(); })) << Shown();
    }
    // Presses what is lit, at most so often, and skips what is told. Gives how often it was.
    int FollowFinger(int most = 100) {
        for (int count = 0;; ++count) {
            const auto isNext = [&] {
                if (IsSeen("UIDrama"))
                    ByName::Call(scene.Root(), "UIDrama.OnClickSkip");
                return !Tutorial() || IsLit();
            };
            EXPECT_TRUE(Until(isNext)) << Shown();
            if (!Tutorial() || count == most || HasFailure())
                return count;
            if (ShownPlace())
                TouchShownPlace();
            else
                Press("TutorialTarget.target");
        }
    }
    // In pixels: where the finger only shows something, and the player may do everything else.
    std::optional<Vector2> ShownPlace() {
        const auto* target = Tutorial()->GetObject().FindBelow<TutorialTarget>();
        const auto way = target && target->OnlyShows() ? target->Way() : std::vector<Vector2>();
        return way.empty() ? std::nullopt
                           : std::optional(Vector2{way[0].x * Display::Size().x, way[0].y * Display::Size().y});
    }
    void TouchShownPlace() {  // once it has come to rest
        std::optional<Vector2> place;
        // exchange stores the new place and gives the one of the poll before, so this holds once
        // two looks in a row agree. A touch on a moving place could miss.
        EXPECT_TRUE(Until([&] { return std::exchange(place, ShownPlace()) == ShownPlace(); })) << Shown();
        Input::TouchBegins(0, place.value_or(Vector2()));
        // The finger stays down for a frame, so that beginning and end aren't seen in the same
        // one.
        Frame();
        Input::TouchEnds(0);
        EXPECT_TRUE(Until([&] { return !Tutorial() || !ShownPlace(); })) << Shown();
    }

    // Again and again, each time at another step and in another way, until there was each of both.
    void BreakOffEverywhere(const std::string& line, std::string_view key) {
        // A guess until the lesson ends too soon. With 2 presses, rounds 0 and 1 break off at
        // steps 0 and 1, and round 2 finds the end: steps becomes 2, and the round is repeated at
        // step 0 with the third way. The rest go on as 1, 0, 1, until all six ways were used.
        int steps = kWays;
        for (int i = 0; i < std::max<int>(steps, kWays) && !HasFailure(); ++i) {
            Forget(key);
            Teach(line);
            if (FollowFinger(i % steps); !Tutorial()) {
                steps = i;  // that was all
                --i;
                ExpectFree();
                continue;
            }
            SCOPED_TRACE("step " + std::to_string(i % steps) + ", way " + std::to_string(i % kWays));
            BreakOff(static_cast<Way>(i % kWays));
            ExpectFree();
        }
    }
    // Tests cast a running number to a way, so the values must stay without gaps and kWays last.
    enum Way { Closed, Deleted, Replaced, Fight, OtherBlock, Disconnected, kWays };
    // Closed and Deleted work on the window itself, so a lesson must be open.
    void BreakOff(Way way) {
        const auto window = Tutorial();
        switch (way) {
            case Closed:
                return window->Close();
            case Deleted:
                return WindowManager::Delete(*window->ThisWindowIndex);
            case Replaced:
                world.Tell("tutorial 99");
                break;
            case Fight:
                for (auto* player : world.game.players.Connected())
                    player->quests.clear();  // what they bring and tell at their end would come at any moment
                world.Tell("battle start 1001");
                EXPECT_TRUE(Until([&] { return IsSeen("UIBattleMain"); })) << Shown();
                world.Tell("battle win");
                break;
            case OtherBlock:
                world.Tell("field move");
                break;
            default:
                LeaveField();
                CommonDialogManager::ForceClose();  // it may have asked him something
                // Set again as in the constructor, before he enters the field anew.
                frameSeconds = 0.05f;
                EnterField();
        }
    }
    // The player has everything back.
    void ExpectFree() {
        const auto isOver = [&] {
            // Closes at each poll what a battle or quest may have brought, since such windows can
            // come one after another and would keep him from being free.
            for (const char* result :
                 {"UIExpTreasureGetStageWindow.OnConfTap", "UITreasureOpenStageWindow.OnConfTap",
                  "UILevelUpWindow.OnConfTap", "UIQuestRewardWindow.OnClickClose", "UIFlagGachaAnnounceWindow.OnClose"})
                ByName::Call(scene.Root(), result);
            const auto self = FieldManager::GetInstance() ? FieldManager::GetInstance()->Self : nullptr;
            return IsInField() && self && self->IsEnable && !Tutorial() &&
                   !WindowManager::IsActiveWindow(WindowIndex::TutorialControl) && !CommunicationWaiting::IsWaiting();
        };
        EXPECT_TRUE(Until(isOver)) << Shown();
        CommonDialogManager::ForceClose();
        // Ordinary windows are no fault of the lesson. They are closed and given 20 frames to go,
        // so that the checks below see just what a lesson has left.
        WindowManager::CloseOpenWindows();
        for (int i = 0; i < 20; ++i)
            Frame();
        using Norwend::Zoz::TutorialManager;
        EXPECT_FALSE(TutorialManager::DisableMenuTutorial || TutorialManager::TutorialCharacterMenuPopup);
        EXPECT_FALSE(WindowManager::IsActivedMenu() || WindowManager::InvalidTouchCharacter());
        EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::FieldMenu)->IsTemporarilyHidden());
        EXPECT_FALSE(InputControl::GetInstance()->Pause);
        EXPECT_TRUE(InputControl::GetInstance()->Validate(InputControl::EventType::Tapped, {}));
        EXPECT_TRUE(CameraUtil::GetCameraControl()->EnableInteractive);
        EXPECT_EQ(Time::GetClock().scale, 1);
        // Outside a lesson's own window nothing may remain on the GuiBack layer; the name tells
        // which object did.
        for (const auto* object : WindowManager::GetInstance()->GetObject().FindAllBelow<Component>(true))
            if (!object->GetObject().FindAbove<TutorialWindow>())
                EXPECT_NE(object->GetObject().layer, LayerUtility::GuiBack.Layer()) << object->GetObject().name;
    }
};
