/*
 * Plays fishing from the throw to the result, with the test answering as the server. The fixture
 * lays a sheet of water, gives the player three baits and notes what the client sends: where a
 * throw landed, which fish was closed and how often the mode was asked for. A test turns the mode
 * on, taps the water, sends the server's messages and compares the state of FieldFishing with
 * these notes. Some tests leave the mode halfway, or hide the field, to see what remains of a
 * throw or a catch.
 */
#include "characters/looks/CharacterObjectRootController.h"
#include "core/WindowIndex.h"
#include "core/input/ScreenInputController.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldFishing.h"
#include "field/scene/SelfMovement.h"
#include "field/scenery/MapCameraFade.h"
#include "localworld/SampleInventory.h"
#include "masterdata/TextOf.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "tests/field/FieldGame.h"
#include "ui/features/hud/UIFishBalloon.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "world/objects/FieldFishCharcterData.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using State = FieldFishing::FishState;

namespace {

class FishingTest : public FieldGame {
protected:
    // The base constructor has already set field, so the reference can be bound here. It holds
    // only as long as that manager lives.
    FishingTest() : fishing(*field->Fishing) {
        server.receiver.C2A_request_fishing_start.Add(this, &FishingTest::OnThrow);
        server.receiver.C2A_request_fishing_resultend.Add(this, &FishingTest::OnResultEnd);
        server.receiver.C2A_request_fishing_mode.Add(this, &FishingTest::OnMode);
        auto& water = scene.Root().AddChild("Water");
        water.layer = Norwend::Zoz::LayerUtility::FishingTapHit.Layer();
        // The box is 0.1 high around y 0.2, so its top lies at 0.25, the height that the taps
        // below use. Along z it reaches from 10 to 110: a tap at z 30 meets water, one at z -20
        // doesn't.
        water.SetPosition({0, 0.2f, 60});
        water.Add<BoxCollider>().size = Vector3(200, 0.1f, 100);
        Build<CameraRootComponent>(scene.Root(), "CameraRoot");
        Enter();
        Frames();
        auto& bait = ItemInventoryModel::Get().StackItemInventoryInfoDic[kBait];
        bait = Shared<Norwend::Models::StackItemInventoryInfo>::Make(kBait, 3);
        fishing.UpdateFishingBaitCode(kBait);
    }
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    void OnThrow(std::uint64_t, std::uint64_t bait, const vector3_struct& point) {
        EXPECT_EQ(bait, kBait);
        thrown = NetworkManager::s3cVector(point);
    }
    void OnResultEnd(std::uint64_t fish) { ended = fish; }
    void OnMode() { ++modes; }
    // A finger on the water at that place.
    void TapAt(Vector3 point) {
        auto& camera = *Camera::Main();
        // From 20 above, the camera looks at the point, which so comes to lie in the middle of the
        // screen, where the finger goes. The shift of 1 along z keeps the view from being exactly
        // vertical, where LookAt has no clear upward direction.
        camera.GetObject().SetPosition(point + Vector3(0, 20, -1));
        camera.GetObject().LookAt(point);
        const auto size = Display::Size();
        fishing.OnTapInFishMode({size.x / 2, size.y / 2});
    }

    static constexpr std::uint64_t kBait = 17000001001;
    FieldFishing& fishing;
    // Empty until a throw has reached the server; this tells a throw that was broken off from one
    // that was made.
    std::optional<Vector3> thrown;
    // Stays 0 until the client closes a catch. The catches here are fish 7, so the two can't be
    // confused.
    std::uint64_t ended = 0;
    int modes = 0;
};

}  // namespace

TEST_F(FishingTest, TheButtonForItIsOnTheScreenWhereverTheCameraLooks) {
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    const auto balloon = UIFishBalloon::Make(*field->Self);
    ASSERT_TRUE(balloon);
    const Vector3 head = field->Self->GetObject().Position() + Vector3(0, 1.6f, 0);
    auto& eye = Camera::Main()->GetObject();
    // Nine views: from behind, from close by and from almost straight above, each also turned by
    // 60 and 180 degrees about the vertical. At 180 the first two have the player at their back,
    // and the button must still lie wholly on the screen.
    for (const Vector3 from : {Vector3(0, 3, -8), Vector3(0, 0.1f, -1), Vector3(0.1f, 9, 0)})
        for (const float turned : {0.0f, 60.0f, 180.0f}) {
            eye.SetPosition(head + from);
            eye.LookAt(head);
            eye.SetRotation(Quaternion::Euler(0, turned, 0) * eye.Rotation());
            Wait(1);
            const Rect place = PlaceOf(balloon->GetObject());
            EXPECT_GT(place.width, 50);
            EXPECT_GE(std::min(place.x, place.y), 0) << from.y << " " << turned;
            EXPECT_LE(place.x + place.width, Display::Size().x);
            EXPECT_LE(place.y + place.height, Display::Size().y);
        }
}

TEST_F(FishingTest, ACatchGoesFromTheThrowToTheResult) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    ASSERT_TRUE(fishing.Characters.Self());
    EXPECT_EQ(modes, 1);  // others see him fish
    // Asked for again while it is on, the mode must not set him back: the tap that follows at once
    // still has to throw.
    fishing.ActivateFishingMode(true);
    TapAt({0, 0.25f, 30});
    EXPECT_EQ(fishing.CurrentFishState(), State::Throw);
    Wait(2.5f);
    EXPECT_EQ(fishing.CurrentFishState(), State::Wait);
    ASSERT_TRUE(thrown);
    EXPECT_LT(thrown->z, 30);  // as far as the line reaches
    EXPECT_TRUE(IsOpen(WindowIndex::FishingActionWindow));
    server.sender.A2C_response_fishing_start(0, 1, kBait, {}, 1);
    server.sender.A2C_request_fishing_rodaction_start(1, 1, 0, 0, 1, 1, 1);
    // Hit is expected as soon as the message is in, without a wait. Atk comes only with time, so
    // three seconds pass before it is checked.
    EXPECT_EQ(fishing.CurrentFishState(), State::Hit);
    Wait(3);
    EXPECT_EQ(fishing.CurrentFishState(), State::Atk);
    server.sender.A2C_fishing_result(0, {.fish_code = 7}, {}, {}, {}, 0, 10);
    Wait(3);
    EXPECT_TRUE(HasShown(WindowIndex::FishingResultWindow));
    EXPECT_EQ(ended, 7u);
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
    // The result leaves the mode on, so another tap throws again. Leaving during that throw must
    // still bring the player's ordinary figure back.
    TapAt({0, 0.25f, 30});
    EXPECT_EQ(fishing.CurrentFishState(), State::Throw);
    fishing.ActivateFishingMode(false);
    EXPECT_FALSE(field->IsInFishingMode);
    EXPECT_TRUE(field->Self->GetObject().IsActiveInHierarchy());
}

TEST_F(FishingTest, AnAnglerFacesTheRingInTheWater) {
    const auto ring = Shared<ActiveBlockEventLocation>::Make();
    ring->location.locationtype = enum_event_type::effect;
    ring->location.typeargs = {990002000};
    ring->rectInfo.gameObj = scene.Root().AddChild("Ring");
    BlockManager::GetInstance()->ActiveEventLocationList.push_back(ring);
    for (const float side : {10.0f, -10.0f}) {  // the second time he's there already
        ring->rectInfo.gameObj->SetPosition(field->Self->GetObject().Position() + Vector3(side, 0, 0));
        fishing.ActivateFishingMode(true);
        Wait(2);
        ASSERT_TRUE(fishing.Characters.Self());
        // Forward has length 1, so with the ring at 10 this asks for more than 0.9 along x, which
        // is within about 26 degrees of it. At -10 both factors have to be negative, and the
        // product is positive again.
        EXPECT_GT(fishing.Characters.Self()->GetObject().Forward().x * side, 9);
        fishing.ActivateFishingMode(false);
    }
}

TEST_F(FishingTest, AFingerThatStillPullsThrowsNoBaitAway) {
    const Vector3 water(0, 0.25f, 30);
    fishing.ActivateFishingMode(true);
    Wait(1);
    TapAt(water);
    Wait(2.5f);
    ASSERT_EQ(fishing.CurrentFishState(), State::Wait);
    server.sender.A2C_fishing_result(enum_result_state::error_fishing_timeout, {}, {}, {}, {}, 0, 0);
    const auto pull = [&] {
        TapAt(water);
        Wait(0.3f);
        return fishing.CurrentFishState();
    };
    int pulls = 0, inVain = 0;
    // Each pull takes 0.3 seconds, so Cancel gets about six seconds to pass before the test gives
    // up.
    while (pull() == State::Cancel)
        ASSERT_LT(++pulls, 20);
    while (inVain < 10 && pull() == State::Idle)
        ++inVain;
    // The pull that ended the first loop isn't counted, so 2 here stands for three taps that met
    // Idle, about 0.3 seconds apart. One more or less is allowed, as the pulls needn't fall evenly
    // into the pause.
    EXPECT_NEAR(inVain, 2, 1);
}

TEST_F(FishingTest, WhoHasChangedHisHairFishesWithIt) {
    const auto own = ItemInventoryModel::Get().CharacterInventoryInfoDic[1] =
        Shared<Norwend::Models::CharacterInventoryInfo>::Make(LocalWorld::SampleCharacter(60000000103, 1));
    const auto fish = [&] {
        fishing.ActivateFishingMode(true);
        Wait(1);
        // The Ref is kept beyond the session to compare the figures of two sessions. It has to
        // test false once its figure is gone, which the last check relies on.
        const Ref<FieldFishCharcterData> fisher(fishing.Characters.Self());
        fishing.ActivateFishingMode(false);
        return fisher;
    };
    const auto before = fish();
    // With the same look the same figure serves again. Only because of this does a different one,
    // after the change of hair, show that the look was compared.
    EXPECT_EQ(fish(), before);
    auto look = own->CloneAvatars();
    // The list may be too short to hold the hair, so it gets its full length before that entry is
    // changed.
    look.resize(enum_avatar_index::end);
    ++look[enum_avatar_index::hair_style];
    own->SetAvatars(look);
    EXPECT_NE(fish(), before);
    EXPECT_FALSE(before);
}

TEST_F(FishingTest, ACatchCountsAlsoForWhoIsLedAwayBeforeHeSeesIt) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    TapAt({0, 0.25f, 30});
    Wait(2.5f);
    server.sender.A2C_fishing_result(0, {.fish_code = 7}, {}, {}, {}, 0, 10);
    // The result is in, but he hasn't seen it yet and the client hasn't closed the catch. Leaving
    // the mode has to do so at once, with no frame in between.
    EXPECT_EQ(ended, 0u);
    fishing.ActivateFishingMode(false);
    EXPECT_EQ(ended, 7u);
}

// A cutscene puts the field away for its time.
TEST_F(FishingTest, AThrowThatIsInterruptedGoesOnAfterwards) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    TapAt({0, 0.25f, 30});
    ASSERT_EQ(fishing.CurrentFishState(), State::Throw);
    Wait(0.3f);
    field->characterRoot->GetObject().SetActive(false);
    // Longer than the 2.5 seconds after which a throw is over, so one that ran on unseen would
    // have reached Wait.
    Wait(3);
    EXPECT_EQ(fishing.CurrentFishState(), State::Throw);
    field->characterRoot->GetObject().SetActive(true);
    Wait(2.5f);
    EXPECT_EQ(fishing.CurrentFishState(), State::Wait);
}

TEST_F(FishingTest, WhoLeavesInTheMiddleOfAThrowBeginsAnew) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    TapAt({0, 0.25f, 30});
    ASSERT_EQ(fishing.CurrentFishState(), State::Throw);
    fishing.ActivateFishingMode(false);
    fishing.ActivateFishingMode(true);
    // Time enough for the old throw to have ended. Neither its state nor its request may turn up
    // in the new session.
    Wait(3);
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
    EXPECT_FALSE(thrown);
}

TEST_F(FishingTest, WhoIsLedAwayHearsNoMoreOfHisLine) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    fishing.ActivateFishingMode(false);
    auto& notices = Norwend::Models::FieldNotificationModel::Get();
    // Empties the queue, so that old notices aren't taken for an answer to the messages below.
    while (notices.Pop()) {
    }
    server.sender.A2C_request_fishing_rodaction_start(1, 1, 0, 0, 1, 1, 1);
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
    server.sender.A2C_fishing_result(enum_result_state::error_fishing_timeout, {}, {}, {}, {}, 0, 0);
    Wait(3);
    EXPECT_FALSE(notices.Pop());
    server.sender.A2C_response_fishing_cancel(enum_result_state::error_fishing_fail);
    EXPECT_EQ(Told(), "");
    server.sender.A2C_fishing_result(0, {.fish_code = 7}, {}, {}, {}, 0, 10);  // he has it all the same
    EXPECT_TRUE(HasShown(WindowIndex::FishingResultWindow));
    EXPECT_EQ(ended, 7u);
}

// A finger on the left half throws the line there, too.
TEST_F(FishingTest, NobodyWalksAwayWhileHeFishes) {
    scene.Root().Add<ScreenInputController>();
    Step(0.1f);
    field->Movement->InitializeInteractive();
    const auto drag = [&] {
        Input::TouchBegins(0, {300, 500});
        Step(0.1f);
        Input::TouchMoves(0, {300, 700});
        Step(0.1f);
        // Asked while the finger is still down, because lifting it may end the walk.
        const bool isWalking = field->Movement->IsDirectMove();
        Input::TouchEnds(0);
        Step(0.1f);
        return isWalking;
    };
    // Shows that this drag does make him walk; otherwise the second one, with the window open,
    // would prove nothing.
    EXPECT_TRUE(drag());
    WindowManager::CreateAndOpen(WindowIndex::FishingWindow);
    Step(1);
    EXPECT_FALSE(drag());
}

TEST_F(FishingTest, NobodyFishesOnLandOrWithoutBait) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    auto& notices = Norwend::Models::FieldNotificationModel::Get();
    while (notices.Pop()) {
    }
    TapAt({0, 0, -20});
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
    EXPECT_EQ(notices.Pop(), TextOf("DIC_FISHING_NO_WATER"));
    ItemInventoryModel::Get().StackItemInventoryInfoDic.Clear();
    TapAt({0, 0.25f, 30});
    EXPECT_NE(Told(), "");
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
}

TEST_F(FishingTest, AFingerGoesThroughAHouseThatThePlayerLooksThrough) {
    fishing.ActivateFishingMode(true);
    Wait(1);
    auto& house = scene.Root().AddChild("House");
    house.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    // The camera of TapAt() is at y 20.25 and z 29 and looks down to z 30, so its ray passes y 10
    // near z 29.5. That is inside the house, which fills y 8 to 12 and z 28 to 32.
    house.SetPosition({0, 10, 30});
    house.Add<BoxCollider>().size = Vector3(4, 4, 4);
    auto& fade = house.Add<MapCamFadeAnimation>();
    TapAt({0, 0.25f, 30});
    EXPECT_EQ(fishing.CurrentFishState(), State::Idle);
    fade.FadeOut();
    TapAt({0, 0.25f, 30});
    EXPECT_EQ(fishing.CurrentFishState(), State::Throw);
}

TEST_F(FishingTest, OthersAreSeenToFishUntilTheyWalk) {
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    const std::uint32_t id = records.another.displayinfo.blockobject.baseinformatin.objectid;
    server.sender.A2C_change_fishing_mode(id, 1, 18000011001, 0);
    // The same message once more must leave him fishing as before.
    server.sender.A2C_change_fishing_mode(id, 1, 18000011001, 0);
    ASSERT_TRUE(fishing.Characters.GetOtherFishingCharacter(id));
    Step(0.5f);
    EXPECT_FALSE(Find(id)->GetObject().IsActiveInHierarchy());
    server.sender.A2C_player_fishing_start(id, 1, 1, {5, 0, 5});
    // The check is called by hand. It has to remove the fishing figure and show the ordinary one
    // together, or he would be seen twice or not at all.
    fishing.Characters.OnCheckFishCharacterMoved(id);
    EXPECT_FALSE(fishing.Characters.GetOtherFishingCharacter(id));
    EXPECT_TRUE(Find(id)->GetObject().IsActiveInHierarchy());
}
