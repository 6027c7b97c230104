/*
 * Leads a player from the field into battles between Norwends and back, and checks that he can
 * play again afterwards. Battles are started and ended by lines told to the local world, while
 * rooms, quick matches and the enigma are requested through the game's own sender. Most tests pair
 * a start with the way out through the result window; others cut the way short, by an early end, a
 * lost connection or a room entered meanwhile. Frames last 0.05 s, so the frame counts in the
 * tests stand for a twentieth of a second each.
 */
#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "engine/Camera.h"
#include "field/scene/FieldManager.h"
#include "models/enigma/EnigmaModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/CommandIds.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/guild_setting_information_struct.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "sound/SoundManager.h"
#include "tests/app/RoadGame.h"
#include "tests/net/AnyMessages.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Network;
using Ids = mission_protocol::CommandIds;

namespace {

// A player on his way into battles between Norwends, and back.
class NorwendRoadTest : public RoadGame {
protected:
    NorwendRoadTest() {
        frameSeconds = 0.05f;
        EnterField();
    }
    // The manager may be missing outside a battle, and it may exist before the round starts; only
    // both together count as fighting.
    static bool IsFighting() {
        const auto battle = NorwendBattleManager::GetInstance();
        return battle && battle->IsRoundStart();
    }
    void Fight(const char* game) {
        world.Tell(std::string("norwendbattle fight ") + game);
        EXPECT_TRUE(Until([&] { return IsFighting() && IsSeen("NorwendBattleFieldMenu"); })) << game << "\n" << Shown();
    }
    void Wait(int frames) {
        for (int frame = 0; frame < frames; ++frame)
            Frame();
    }
    // Being in the field isn't enough: he also needs a camera, an enabled character and a field
    // that has finished loading. IsInField() comes first because `field` is used without a check
    // of its own.
    bool CanPlay() {
        const auto field = FieldManager::GetInstance();
        return IsInField() && Camera::Main() && field->Self && field->Self->IsEnable && !field->IsFieldLoading;
    }
    void Return() {  // from the result
        // Uses ButtonPress itself and not Press(), so that a failure can tell what kept the button
        // from being pressed.
        ButtonPress press(scene.Root(), "NorwendBattleResultWindow.OnClickClose");
        EXPECT_TRUE(Until([&] { return press.IsDone(); })) << press.Hindrance() << "\n" << Shown();
        EXPECT_TRUE(Until([&] { return CanPlay(); })) << Shown();
        EXPECT_FALSE(IsSeen("NorwendBattleFieldMenu"));
        EXPECT_FALSE(IsFighting());
    }
    // The messages that AnyMessageMayComeMeanwhile raises. Each needs an entry in the receiver's
    // handler map, since `at` throws for an unknown one.
    static constexpr std::uint64_t kMessages[] = {
        Ids::T2C_norwendbattle_update_object,
        Ids::T2C_norwendbattle_update_position,
        Ids::T2C_norwendbattle_action_notify,
        Ids::T2C_norwendbattle_update_damage_notify,
        Ids::T2C_norwendbattle_update_conditiondamage_notify,
        Ids::T2C_norwendbattle_start_countdown,
        Ids::T2C_norwendbattle_pop_norwendobject,
        Ids::T2C_norwendbattle_update_ai,
        Ids::T2C_norwendbattle_aicommand_skill_use,
        Ids::T2C_norwendbattle_aicommand_skill_use_count,
        Ids::T2C_norwendbattle_update_eventlocation,
        Ids::T2C_norwendbattle_conquest_joinarea_notify,
        Ids::T2C_norwendbattle_conquest_conquestarea_notify,
        Ids::T2C_norwendbattle_response_result,
        Ids::T2C_norwendbattle_object_destruction,
        Ids::T2C_norwendbattle_update_score,
        Ids::T2C_norwendbattle_systemmessage_notify,
        Ids::T2C_norwendbattle_stamp_notify,
        Ids::T2C_norwendbattle_chat_notify,
        Ids::T2C_norwendbattle_marker_notify,
        Ids::T2C_norwendbattle_response_sucide,
        Ids::T2C_norwendbattle_lua_order,
        Ids::T2C_norwendbattle_update_object_condition,
        Ids::T2C_norwendbattle_update_objectflag,
        Ids::T2C_norwendbattle_join_battleplayer,
        Ids::T2C_norwendbattle_leave_battleplayer,
        Ids::T2C_norwendbattle_removeobject,
    };
};

TEST_F(NorwendRoadTest, TheFieldIsAsBeforeAfterEachBattle) {
    const int music = SoundManager::GetInstance()->PlayBGMID;
    for (const char* game : {"50100001", "50200001"}) {
        Fight(game);
        world.Tell("battle start 1001");  // which is for those in the field
        // Two seconds in which the field's battle could wrongly take over; the player must still
        // have his character in this one.
        Wait(40);
        EXPECT_TRUE(NorwendBattleManager::GetInstance()->SelfBattleCharacter) << game;
        world.Tell("norwendbattle win");
        Return();
        EXPECT_EQ(SoundManager::GetInstance()->PlayBGMID, music) << game;
    }
    const auto isInEnigma = [&] { return Norwend::Models::EnigmaModel::Get().IsNowEnigmaMode() && CanPlay(); };
    auto& sender = *NetworkManager::GetInstance()->GetSender();
    sender.C2A_request_guild_create("Lanterns", {});
    // Sent without waiting for the guild; the wait below covers both answers.
    sender.C2A_request_enigma_start(1);
    EXPECT_TRUE(Until(isInEnigma)) << Shown();
    Fight("50100001");
    world.Tell("norwendbattle win");
    Return();
    // Return() only waits until he can play, which would also hold in the ordinary field, so the
    // mode is asked for again.
    EXPECT_TRUE(isInEnigma());
}

TEST_F(NorwendRoadTest, ABattleMayEndBeforeItIsSeen) {
    // The end comes 0.05 s and 1.25 s after the manager knows the battle's key.
    for (const int frames : {1, 25}) {
        world.Tell("norwendbattle fight 50200001");
        Until([&] {
            return NorwendBattleManager::GetInstance() &&
                   !NorwendBattleManager::GetInstance()->CurrentBattleKey.empty();
        });
        Wait(frames);
        world.Tell("norwendbattle lose");
        Return();
    }
}

TEST_F(NorwendRoadTest, WhoGoesToARoomIsntCalledToTheBattleBefore) {
    world.Tell("norwendbattle fight 50100001");
    const auto& guests = world.norwendServer.Clients();
    // A guest with a player means that he has already arrived at the battle's server, so the room
    // request below comes while he is on his way in.
    EXPECT_TRUE(Until([&] { return !guests.empty() && guests.front()->player; }));
    NetworkManager::GetInstance()->GetSender()->C2A_request_norwendbattle_room_create(
        {4, 50200001, "Lanterns", "", {}});
    EXPECT_TRUE(Until([&] { return IsSeen("NorwendBattleRoomWindow"); })) << Shown();
    // Ten seconds, in which a late call to the first battle would pull him out of the room.
    Wait(200);
    EXPECT_TRUE(IsSeen("NorwendBattleRoomWindow")) << Shown();
}

TEST_F(NorwendRoadTest, AQuickMatchBeginsByItselfInALargeRoomToo) {
    constexpr std::uint32_t kThreeFlags = 50100002;  // for six, who never come
    NetworkManager::GetInstance()->GetSender()->C2A_request_norwendbattle_quickjoin(kThreeFlags);
    EXPECT_TRUE(Until([&] { return IsFighting(); })) << Shown();
}

TEST_F(NorwendRoadTest, AConnectionMayBeLostAnywhere) {
    // The connection goes at once, or after three seconds on the way to the battle.
    for (const int frames : {0, 60}) {
        world.Tell("norwendbattle fight 50100002");
        Wait(frames);
        LeaveField();
        // Either the title comes, or he had already changed servers and lands in the fight. Then
        // the connection there has to be cut as well before the title can come.
        EXPECT_TRUE(Until([&] { return IsAtTitle() || IsFighting(); })) << frames << Shown();
        if (IsFighting())  // he was on his way to the other server
            LeaveField();
        EXPECT_TRUE(Until([&] { return IsAtTitle(); })) << frames << Shown();
        if (HasFailure())
            return;
        EnterField();
        EXPECT_TRUE(CanPlay());
    }
    Fight("50100002");
    LeaveField();
    frameSeconds = 0.05f;
    EnterField();
    Norwend::Models::NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
    AwaitDialog("DIC_KVB_DIALOG_ASK_RETURN_BATTLE");
    // Another dialog comes over the question whether to return; once it is answered, the question
    // must still be there.
    CommonDialogManager::Open_Ok("Somebody joins your party");
    Press("CommonDialog.Ok");
    AwaitDialog("DIC_KVB_DIALOG_ASK_RETURN_BATTLE");
    Press("CommonDialog.Ok");
    EXPECT_TRUE(Until([&] { return IsFighting() && IsSeen("NorwendBattleFieldMenu"); })) << Shown();
    world.Tell("norwendbattle lose");
    Return();
}

TEST_F(NorwendRoadTest, OthersCanBeWatched) {
    world.Tell("norwendbattle watch");
    EXPECT_TRUE(Until([&] { return IsFighting() && IsSeen("NorwendBattleFieldMenu"); })) << Shown();
    const auto battle = NorwendBattleManager::GetInstance();
    EXPECT_TRUE(battle->IsVisitor);
    // Four rounds with half a second each, so that every change of camera and of the watched
    // player is drawn before the next.
    for (int i = 0; i < 4; ++i) {
        battle->SwitchVisitorCameraMode();
        battle->CountDownVisitTargetPlayerIndex();
        Wait(10);
    }
    // A visitor leaves without a result window, so Return() doesn't fit here.
    battle->RequestAbortVisitAndLeave();
    EXPECT_TRUE(Until([&] { return CanPlay(); })) << Shown();
}

// Whatever is told in a battle: it can end, and the player go on.
TEST_F(NorwendRoadTest, AnyMessageMayComeMeanwhile) {
    const auto& messages = NetworkManager::GetInstance()->GetReceiver().HandlerMap();
    // A copy, because the constant list can't be sorted.
    std::vector<std::uint64_t> order(std::begin(kMessages), std::end(kMessages));
    Fight("50100002");
    for (std::uint64_t round = 0; round < 4; ++round) {
        // A sort needs the same key for the same message throughout, so the dice depend on message
        // and round alone. Each round thus has an order of its own. Four rounds of 27 messages,
        // one per frame, take 5.4 s.
        std::ranges::sort(order, {}, [round](std::uint64_t message) { return DiceOf(message, round); });
        for (const std::uint64_t message : order) {
            Raise(*messages.at(message), round);
            Frame();
        }
    }
    if (CommonDialogManager::IsCommonDialogOpened())
        Press("CommonDialog.Ok");  // he couldn't give up
    world.Tell("norwendbattle win");
    Return();
}

}  // namespace
