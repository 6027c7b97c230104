/*
 * Teaches the use of a warp post: the character walks a little towards it, the player taps it, and
 * auto move takes him the rest of the way. Teach finds the post, closes the maps and locks the
 * camera, lets WalkTowards turn character and camera, and then asks for a tap on an area around
 * the post's place on the screen. OnBlockRectTouch sets isTouched_ from the block event, and that
 * ends the wait for his arrival.
 */
#include "core/constants/UserFlagKey.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/FieldManager.h"
#include "models/map/AutoMoveModel.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/features/tutorial/TutorialTarget.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;
using Norwend::Models::AutoMoveModel;

// A post from which the player may travel: he walks towards it, and taps it.
class UITutorialWarpPoint : public UITutorialMenuBase {
public:
    UITutorialWarpPoint()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialWarpPoint, Seen::OnceClosed) {}

private:
    using Location = ActiveBlockEventLocation;
    Routine Teach() override;
    Ref<Location> FindPost() const;
    Routine WalkTowards(Vector3 place);
    // Or-ing keeps a hit: with target 101, touches of 7, 101 and 7 give false, true, true, so
    // touching another location afterwards does not undo the arrival.
    void OnBlockRectTouch(Location& location) { isTouched_ |= location.location.eventlocid == targetLocationID; }

    Setting<unsigned> targetLocationID{"targetLocationID", 101};
    Setting<float> waitRunEndSecond{"waitRunEndSecond", 1.5f}, waitCameraRotationSecond{"waitCameraRotationSecond", 5},
        waitEndSecond{"waitEndSecond", 5};
    bool isTouched_ = false;
};
COMPONENT(UITutorialWarpPoint);

namespace {

struct StillCamera {  // the player can't turn it
    StillCamera() { CameraUtil::SetCameraEnableInteractive(false); }
    ~StillCamera() { CameraUtil::SetCameraEnableInteractive(true); }
};

}  // namespace

Ref<ActiveBlockEventLocation> UITutorialWarpPoint::FindPost() const {
    const auto blocks = BlockManager::GetInstance();
    // The walk needs Self and the touch event needs BlockManager; without either there is no post,
    // and Teach gives up before using them.
    if (!blocks || !FieldManager::GetInstance() || !FieldManager::GetInstance()->Self)
        return nullptr;
    for (const auto& location : blocks->ActiveEventLocationList)
        if (location->location.eventlocid == targetLocationID && location->rectInfo.isActive)
            return *location;
    return nullptr;
}

Routine UITutorialWarpPoint::Teach() {
    const auto post = FindPost();
    if (!post)
        GiveUp("there is no such place");
    // Cleared before the event is followed, as a value left from an earlier run would end the wait
    // for arrival at once.
    isTouched_ = false;
    Follow(BlockManager::GetInstance()->Locations->OnBlockRectTouch, &UITutorialWarpPoint::OnBlockRectTouch);
    WaitUIProcessController::CloseWindowsWhenEventStart(false);
    WindowManager::Close({WindowIndex::ExpandMap, WindowIndex::FavoriteWarpPointListWindow});
    const StillCamera camera;
    ScreenHold screen;
    screen.Want({WindowIndex::FieldMenu, WindowIndex::GameMenu});
    // Copied now, so the steps after the waits don't depend on the post still being there.
    const Vector3 place = post->rectInfo.gameObj->Position();
    co_await WalkTowards(place);
    co_await PlayDrama(0);

    const auto find = [this, place]() -> std::optional<Rect> {
        constexpr float kSize = 140;
        const WorldPlace seen(place + Vector3::Up());
        if (!seen.IsSeen())
            return std::nullopt;
        const Vector2 middle = seen.At(target->GetObject());
        // Centres the square on the point: a middle of (300, 200) gives x 230, y 130 and a side of
        // 140.
        return Rect{middle.x - kSize / 2, middle.y - kSize / 2, kSize, kSize};
    };
    co_await PressPlace(find, "DIC_TUTORIAL_WARP_POINT_10", 400);
    if (post)  // who stands there already touches it anew
        post->rectInfo.contains.erase(FieldManager::GetInstance()->SelfObjectID);
    AutoMoveModel::Get().RequestAutoMove(place, false);
    constexpr float kLongestWalk = 20;
    // The outcome isn't asked for: touched or out of time, the screen hold ends and the last drama
    // plays.
    co_await Until([&] { return isTouched_; }, kLongestWalk);
    screen.End();
    co_await Seconds(waitEndSecond);
    co_await PlayDrama(1);
}

Routine UITutorialWarpPoint::WalkTowards(Vector3 place) {
    constexpr float kSpeed = 1.25f;
    const auto field = FieldManager::GetInstance();
    co_await Seconds(WaitSecond);
    field->SendObjectMoveRequest(*field->Self, {place}, kSpeed);
    co_await Seconds(waitRunEndSecond);
    // The walk is cut by time, not by distance, so he may stand anywhere on the way; the yaw below
    // is therefore taken from his position after the stop.
    FieldManager::ForceSelfMoveStop(true);
    co_await Seconds(WaitSecond);
    const auto yaw = Places::Yaw(field->Self->GetObject().Position(), place);  // whatever stood in his way
    if (yaw && field->Self->StateCtrl)
        field->Self->StateCtrl->SetFreeRotateAngle(*yaw);
    if (auto* camera = CameraUtil::Control<FieldCameraControl>())
        camera->ResetCameraTransform(0, true, true);
    co_await Seconds(waitCameraRotationSecond);
}
