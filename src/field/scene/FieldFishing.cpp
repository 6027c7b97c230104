/*
 * Runs the player's fishing from entering the mode to reporting the catch, and hands the fishing
 * of others on to Characters. A tap becomes target_, and RequestFishingState then leads through
 * throwing, waiting, the bite and the fight to pulling up or cancelling, and back to idle. Some
 * steps follow when a motion is done, others when the server answers, so state_ decides what may
 * happen next. The catch is kept in untoldFish_ until its window closes or the player leaves the
 * mode.
 */
#include "FieldFishing.h"

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/parts/FishingLine.h"
#include "core/LayerUtility.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/Camera.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/SelfMovement.h"
#include "masterdata/FishBaitTableData.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/vector3_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/fishing/UIFishingActionWindow.h"
#include "ui/features/fishing/UIFishingResultWindow.h"
#include "ui/features/fishing/UIFishingWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/FieldFishCharcterData.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;

FieldFishing::FieldFishing(FieldManager& field) : Characters(field), field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_change_fishing_mode, &FieldFishing::A2C_change_fishing_mode);
    On(&Server::A2C_player_fishing_start, &FieldFishing::A2C_player_fishing_start);
    On(&Server::A2C_response_fishing_start, &FieldFishing::A2CResponseFishingStart);
    On(&Server::A2C_request_fishing_rodaction_start, &FieldFishing::A2CRequestFishingRodactionStart);
    On(&Server::A2C_fishing_result, &FieldFishing::A2CFishingResult);
    On(&Server::A2C_response_fishing_cancel, &FieldFishing::A2CResponseFishingCancel);
    Characters.OnSelfReady = {this, &FieldFishing::OnSelfReady};
}
// The key manager was given this object itself in ActivateFishingMode, so its entry must go before
// the object does.
FieldFishing::~FieldFishing() {
    KeyInputUIPriorityManager::GetInstance().RemoveAll(this);
}
Ref<FieldFishing> FieldFishing::GetInstance() {
    const auto field = FieldManager::GetInstance();
    // Null while there is no field, so callers have to check.
    return field ? field->Fishing.get() : nullptr;
}

// ---- The mode

void FieldFishing::ActivateFishingMode(bool active) {
    // The mode is set before anything else, because WaitFor, which the calls below may lead to,
    // already goes by the new value.
    const bool hasChanged = std::exchange(field_.IsInFishingMode, active) != active;
    Characters.SetFishCharaObjActive(active);
    // Takes in a line that is still out, on entering as well as on leaving; if the state is idle
    // already, nothing happens.
    RequestFishingState(FishState::Idle);
    UpdateFishExp();
    if (Characters.IsInPlaceOfPlayer())
        Characters.HideSelfCharacter(active);
    // The steps above may be repeated without harm to the count of key claims. What follows runs
    // only on a real change, so that each Add is matched by one Remove.
    if (!hasChanged)
        return;
    OnEnterLeaveFishingMode.Raise(active);
    if (active) {
        LookAtFish();
        KeyInputUIPriorityManager::GetInstance().Add(this);
    } else {
        KeyInputUIPriorityManager::GetInstance().Remove(this);
        // Reports a catch whose window is still open or has not opened yet. If it has been
        // reported before, this sends nothing.
        TellCatch();
    }
}
// The nearest ring in the water shows where they are.
void FieldFishing::LookAtFish() const {
    constexpr int kRing = 990002000;  // an effect
    const auto blocks = BlockManager::GetInstance();
    if (!blocks || !field_.Self)
        return;
    const Vector3 here = field_.Self->GetObject().Position();
    // Keeps the nearest ring found so far: with rings 12, 7 and 9 away it takes 12, changes to 7
    // and passes over 9. Without any ring the view stays as it is.
    std::optional<Vector3> ring;
    for (const auto& location : blocks->ActiveEventLocationList)
        if (location->IsOpen(enum_event_type::effect) && location->Argument(0) == kRing && location->rectInfo.gameObj)
            if (const Vector3 place = location->rectInfo.gameObj->Position();
                !ring || Distance(here, place) < Distance(here, *ring))
                ring = place;
    if (!ring)
        return;
    if (const auto yaw = Places::Yaw(here, *ring))  // which an angler who is still to come takes over
        field_.Self->GetObject().SetAngles({0, *yaw, 0});
    Characters.LookAtTouchedFishingDropPoint(*ring);
    if (auto* camera = CameraUtil::Control<FieldCameraControl>())
        camera->MoveCameraBesideTarget(*ring);
}
std::vector<FieldActionType> FieldFishing::UsingKeyCodes() const {
    std::vector<FieldActionType> claimed;
    // Claims the actions from 1 up to SwitchDisplayHUD except chat and screenshot, so the field
    // does not react to them while he fishes. An action placed after SwitchDisplayHUD in the enum
    // would not be claimed.
    for (int i = 1; i <= static_cast<int>(FieldActionType::SwitchDisplayHUD); ++i)
        if (const auto type = FieldActionType(i);
            type != FieldActionType::Chat1 && type != FieldActionType::Chat2 && type != FieldActionType::ScreenShot)
            claimed.push_back(type);
    return claimed;
}
void FieldFishing::OnSelfReady() {
    // Needs an existing angler, and therefore hangs on the callback from Characters and not on the
    // change of mode.
    transform_.PlayOn(
        {.id = EffectID::FishingTransform, .target = Characters.Self()->GetObject(), .targetHeight = 0.5f});
}

// ---- Rod, bait and level

Ptr<const NorwendData::FishRodTableData> FieldFishing::GetFishRodTableData() const {
    // The configuration keeps the code signed while the table is searched unsigned, hence the
    // cast. The result may be null; FindTarget then falls back on a plain line.
    return FishingTableHelper::GetFishRodTableData(
        static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentRod.value()));
}
Ptr<const NorwendData::FishBaitTableData> FieldFishing::GetFishBaitTableData() const {
    return FishingTableHelper::GetFishBaitTableData(
        static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentBait.value()));
}
void FieldFishing::UpdateFishingRodCode(std::uint64_t rodCode) {
    auto& rod = Config::GetGameConfig().FishEquipmentRod;
    // The same rod again changes nothing, which spares rebuilding the angler.
    if (rod.value() == static_cast<std::int64_t>(rodCode))
        return;
    rod.SetValue(static_cast<std::int64_t>(rodCode));
    // Outside the mode the angler is only deleted, so that none with the former rod is left over.
    if (field_.IsInFishingMode)  // whoever fishes holds it in his hands
        Characters.ReSelfCreateFishingCharacter();
    else
        Characters.DeleteSelfFishCharacter();
}
void FieldFishing::UpdateFishingBaitCode(std::uint64_t baitCode) {
    // No angler has to be rebuilt for this: the bait is read from the configuration again at each
    // tap and each throw.
    Config::GetGameConfig().FishEquipmentBait.SetValue(static_cast<std::int64_t>(baitCode));
}
void FieldFishing::UpdateFishExp() {
    CurrentFishExpData = FishingTableHelper::GetFishExpData(Models::UserFlagModel::Get().GetCurrentFishExp());
    // Without a current level there is no next one either. Listeners are told in any case and must
    // cope with null.
    NextFishExpData = CurrentFishExpData ? FishingTableHelper::GetNextFishExpData(*CurrentFishExpData) : nullptr;
    onUpdateFishExp.Raise();
}

// ---- A tap on the water

// Whoever has tapped to pull the fish out taps on for a while after it has gone: that throws no bait away.
static constexpr double kRest = 0.8;

void FieldFishing::OnTapInFishMode(Vector2 positionOnScreen) {
    // A tap counts only while idle and after the rest: if a fish got away at 100.0, taps are
    // ignored until 100.8. Unscaled time keeps this independent of any slowing of the game.
    if (state_ != FishState::Idle || Time::UnscaledNow() < restsUntil_)
        return;
    // Comes before the search for a target, so without bait the player is told so wherever he
    // taps.
    const auto bait = GetFishBaitTableData();
    if (!bait || !Models::ItemInventoryModel::Get().HasItem(bait->code))
        return CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_ERROR_NOT_ENOUGH_MATERIAL"));
    const auto target = FindTarget(positionOnScreen);
    if (!target)
        return;
    // The rest of the cast reads this and not the tap: the request to the server, the float and
    // the effect of the bite.
    target_ = *target;
    tap_.Play({.id = EffectID::FishingTapTarget, .position = target_});
    Characters.LookAtTouchedFishingDropPoint(target_);
    RequestFishingState(FishState::Throw);
}

// Both layers are searched together, so that land in front of the water is hit first and can be
// told apart from it.
static constexpr int kWaterOrLand = LayerUtility::FishingTapHit.Mask() | LayerUtility::MapHit.Mask();

// Not on a bank, a pier or a boat.
static bool IsOpenWater(Vector3 place) {
    constexpr float kAbove = 1.5f;  // a line flies through below a bridge
    // The first thing found decides: land or a deck over the water rules the place out, and so
    // does finding nothing.
    const auto hit = Places::Below(place, kAbove, 2 * kAbove, kWaterOrLand);
    return hit && hit->GetObject().layer == LayerUtility::FishingTapHit.Layer();
}

// As far as the line reaches. None: there is no water, or the player would fish between his feet.
std::optional<Vector3> FieldFishing::FindTarget(Vector2 positionOnScreen) {
    const auto* camera = Camera::Main();
    // The angler is where the line starts, while the player's own object is used for the nearest
    // distance allowed, so both are needed.
    const auto* fisher = Characters.Self();
    if (!camera || !fisher || !field_.Self)
        return std::nullopt;
    const auto hit = SelfMovement::FirstSeen(camera->ScreenPointToRay(positionOnScreen), kWaterOrLand);
    // Nothing hit, a hit beyond the range and a hit on land all count as no water.
    if (!hit || hit->distance > static_cast<float>(field_.ManagerInfo.FishingLineRayCastRange) ||
        hit->GetObject().layer != LayerUtility::FishingTapHit.Layer()) {
        FieldNotices::ShowMenuNotice("DIC_FISHING_NO_WATER");
        return std::nullopt;
    }
    constexpr float kPlainLine = 10;
    const auto rod = GetFishRodTableData();
    const float reach = rod ? static_cast<float>(rod->lineLength) : kPlainLine;
    const Vector3 from = fisher->GetObject().Position();
    // Measured flat, so a high bank does not shorten the line.
    const Vector3 way = (hit->point - from).Flat();
    Vector3 target = hit->point;
    // A longer way is cut to the reach in the same direction, at the height of the tapped point.
    // From 0, 0 to a tap at 30, 40 the way is 50; with a reach of 10 the target becomes 6, 8.
    if (way.Length() > reach) {
        target = from + way.Normalized() * reach;
        target.y = hit->point.y;
        // The shortened point is not the one that was tapped and may lie on land, so it is checked
        // on its own. A tap within reach is already known to be water.
        if (!IsOpenWater(target)) {
            FieldNotices::ShowMenuNotice("DIC_FISHING_TOO_FAR");
            return std::nullopt;
        }
    }
    // Checked after the shortening, on the final target. A target exactly at the limit still
    // counts as too close.
    if ((target - field_.Self->GetObject().Position()).Flat().Length() <= GameSettingsHelper::FishingLineNearLimit()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_ERROR_START_TOO_CLOSEED"));
        return std::nullopt;
    }
    return target;
}

// ---- One state after the other

void FieldFishing::Act(std::uint32_t action) {
    if (const auto* fisher = Characters.Self(); fisher && fisher->ActionCtrl)
        fisher->ActionCtrl->StartAction(action);
}
// Calls onDone once the motion is over. Outside the mode or without an angler it is called at
// once, from within this call, so the states may follow one another before the first request has
// returned.
void FieldFishing::WaitFor(float seconds, const Callback<>& onDone) {
    constexpr float min_fishing_state_motion_time = 2;
    // A time of 0 or less, as for a motion of unknown length, becomes 2, so that a visible step is
    // never skipped.
    motionTime_ = seconds > 0 ? seconds : min_fishing_state_motion_time;
    if (auto* fisher = field_.IsInFishingMode ? Characters.Self() : nullptr)  // else nobody is seen to move
        fisher->WaitForMotion(motionTime_, onDone);
    else
        onDone();
}
void FieldFishing::WaitForAction(std::uint32_t action, const Callback<>& onDone) {
    const auto* fisher = Characters.Self();
    Act(action);
    // Without an action controller the time is 0, and WaitFor puts its minimum in its place.
    WaitFor(fisher && fisher->ActionCtrl ? fisher->ActionCtrl->GetMotionTime(action) : 0, onDone);
}

// Ends what belongs to the old state and starts the new one. Asking for the present state does
// nothing and does not call onDone. Only Cancel and Up pass onDone on; Hit leads to Atk by itself,
// and the other states ignore it.
void FieldFishing::RequestFishingState(FishState state, const Callback<>& onDone) {
    if (state == state_)
        return;
    // state_ is still the one being left. On the way from Atk to Up and then Idle, the effect
    // therefore lasts through the first change and ends with the second, unless the player's own
    // action has ended it before.
    if (state_ != FishState::Atk)
        hit_.End();
    // Set before the switch, because a callback that comes at once asks for the next state from
    // inside it, and that one must not be overwritten afterwards.
    state_ = state;
    switch (state) {
        case FishState::Idle:
            if (auto* fisher = Characters.Self())
                fisher->WaitForMotion(0, {});  // what was to follow belongs to a line that is in again
            Act(ACTION_ID::F_FISH_IDLE);
            LayLine(std::nullopt);
            break;
        case FishState::Throw:
            Throw();
            break;
        case FishState::Wait:
            Act(ACTION_ID::F_FISH_WAIT);
            break;
        case FishState::Cancel:
            // The line is taken in before the motion starts, here and in Up, and not when it ends.
            LayLine(std::nullopt);
            WaitForAction(ACTION_ID::F_FISH_CANCEL, onDone);
            break;
        case FishState::Hit:
            SoundManager::OneShotSE(::Sound::SEID::FishHit);
            WaitForAction(ACTION_ID::F_FISH_H_START, {this, [this] { RequestFishingState(FishState::Atk); }});
            break;
        case FishState::Atk:
            hit_.Play({.id = EffectID::FishingHiting, .loop = true, .position = target_});
            Act(ACTION_ID::F_FISH_H_ATK);
            break;
        case FishState::Up:
            LayLine(std::nullopt);
            WaitForAction(ACTION_ID::F_FISH_H_UP, onDone);
            break;
    }
}

static void LockWindow(bool isLocked) {
    // Does nothing if the fishing window is not open.
    if (const auto window = WindowManager::GetWindow<UIFishingWindow>())
        isLocked ? window->LockOperation() : window->UnLockOperation();
}
void FieldFishing::Throw() {
    Act(ACTION_ID::F_FISH_THROW);
    SoundManager::OneShotSE(::Sound::SEID::FishCasting);
    // The lock lasts beyond the throw. It is released when the server's result or its answer to a
    // cancel has been played out.
    LockWindow(true);
    // The setting is divided by 1000 for WaitFor; if that gives 0, the minimum there applies.
    WaitFor(GameSettingsHelper::FishCastingTime() / 1000, {this, &FieldFishing::OnThrown});
}
void FieldFishing::OnThrown() {
    auto& config = Config::GetGameConfig();
    // Read at the end of the throw, so a rod or bait changed in the meantime is the one that is
    // sent.
    const auto rod = static_cast<std::uint64_t>(config.FishEquipmentRod.value());
    const auto bait = static_cast<std::uint64_t>(config.FishEquipmentBait.value());
    Send(
        [&](SenderClient& sender) { sender.C2A_request_fishing_start(rod, bait, NetworkManager::c3sVector(target_)); });
    // Waiting begins before the server has answered; the float appears only when
    // A2CResponseFishingStart confirms the cast.
    RequestFishingState(FishState::Wait);
    WindowManager::CreateAndOpen<UIFishingActionWindow>([](UIFishingActionWindow& window) { window.Reset(); });
}

// With its float; none: it is in again.
void FieldFishing::LayLine(std::optional<Vector3> end) {
    // The float and the end of the line are set together, so that neither is seen without the
    // other. Without an angler only the float changes.
    if (end)
        float_.Play({.id = EffectID::FishBobFloat, .loop = true, .position = end});
    else
        float_.End();
    if (const auto* fisher = Characters.Self())
        if (auto* line = fisher->GetObject().Find<FishingLine>())
            line->end = end;
}

// Ends only the effects; the state and the angler's line stay as they are.
void FieldFishing::DeleteFishEffect() {
    for (auto* effect : {&float_, &tap_, &drop_, &hit_, &transform_})
        effect->End();
}

// ---- What the player does in the fight

void FieldFishing::SendFishingRodactionGaugePointAt(std::uint32_t gauge) {
    Send([&](SenderClient& sender) { sender.C2A_response_fishing_rodaction_start(gauge); });
    // The effect ends with the player's action and does not wait for the server's answer.
    hit_.End();
}
void FieldFishing::SendRequestCancelFishing() {
    // Only asks: the state changes when A2CResponseFishingCancel arrives.
    Send([](SenderClient& sender) { sender.C2A_request_fishing_cancel(0); });
    hit_.End();
}

// ---- What the server tells

void FieldFishing::A2C_change_fishing_mode(std::uint32_t objectid, std::uint64_t charactercode, std::uint64_t rodcode,
                                           std::uint64_t costumecode) {
    // The player's own change of mode goes through ActivateFishingMode, so his own id is passed
    // over here.
    if (!FieldManager::IsSelfObjectID(objectid))
        Characters.OnCharacterChangeToFisher(objectid, charactercode, rodcode, costumecode);
}
void FieldFishing::A2C_player_fishing_start(std::uint32_t objectid, std::uint64_t, std::uint64_t,
                                            const vector3_struct& target) {
    Characters.OnRecvOtherFishCharaStart(objectid, NetworkManager::s3cVector(target));
}

// Whoever is led away while his line is in the water hears no more of it, unless he has caught something.
void FieldFishing::A2CResponseFishingStart(std::uint32_t result) {
    if (!field_.IsInFishingMode)
        return;
    // Any result but 0 is a refusal, and then no line is laid.
    if (result)
        return CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_ERROR_START"));
    LayLine(target_);
    drop_.Play({.id = EffectID::FishingBobFloatDrop, .position = target_});
}
void FieldFishing::A2CRequestFishingRodactionStart(std::uint32_t hitspotid, std::uint32_t phase,
                                                   std::uint32_t starttime, std::uint32_t endtime,
                                                   std::uint32_t gaugecode, float lasthp, float damagerate) {
    if (!field_.IsInFishingMode)
        return;
    // The state changes first, so that listeners to the event find the bite already begun.
    RequestFishingState(FishState::Hit);
    OnRequestFishingRodactionStart.Raise(hitspotid, phase, starttime, endtime, gaugecode, lasthp, damagerate);
}

void FieldFishing::A2CFishingResult(std::uint32_t result, const Fish& new_fish, const Fish& old_fish,
                                    const Rewards& reward, const std::vector<std::uint32_t>& avchievements,
                                    std::uint64_t before_exp, std::uint64_t after_exp) {
    // A failure no longer matters to somebody who has left, but a catch is still shown and
    // reported. As WaitFor then does not wait, its window opens straight away.
    if (result && !field_.IsInFishingMode)
        return;
    OnResponseFishingResultImediatly.Raise(result, new_fish, old_fish, reward);
    if (WindowManager::IsActiveWindow(WindowIndex::FishingActionWindow))
        WindowManager::Close(WindowIndex::FishingActionWindow);
    // A fish that got away has no result window: the line comes in, the rest begins and a short
    // notice is added.
    if (result == static_cast<std::uint32_t>(enum_result_state::error_fishing_timeout))
        return RequestFishingState(FishState::Cancel,
                                   {this, [this] {
                                        RequestFishingState(FishState::Idle);
                                        // Starts when the cancel motion is over, not when the
                                        // message arrives, since only then would a tap count
                                        // again.
                                        restsUntil_ = Time::UnscaledNow() + kRest;
                                        LockWindow(false);
                                        Models::FieldNotificationModel::Get().Add(TextOf("DIC_FISHING_ERROR_TIME_OUT"));
                                    }});
    LockWindow(true);
    // A failure leaves 0, which TellCatch takes as nothing to report.
    untoldFish_ = result ? 0 : new_fish.fish_code;
    const WindowChangeAction onClosed(this, [this](WindowBase&) {
        RequestFishingState(FishState::Idle);
        TellCatch();
    });
    // Everything is captured by value, because the window is opened after the motion, when the
    // message's references are no longer valid.
    const auto show = [=](UIFishingResultWindow& window) {
        window.Setup(result, new_fish, old_fish, reward, avchievements, before_exp, after_exp);
        window.ActionOnClosed = onClosed;
    };
    RequestFishingState(FishState::Up, {this, [show] {
                                            LockWindow(false);
                                            WindowManager::CreateAndOpen<UIFishingResultWindow>(show);
                                        }});
}

// Once its window is closed, or the player is led away from it.
void FieldFishing::TellCatch() {
    // Set to 0 as it is read, so that leaving the mode with the window open and then closing it
    // reports the fish once.
    if (const std::uint64_t fish = std::exchange(untoldFish_, 0))
        Send([=](SenderClient& sender) { sender.C2A_request_fishing_resultend(fish); });
}

void FieldFishing::A2CResponseFishingCancel(std::uint32_t result) {
    if (!field_.IsInFishingMode)
        return;
    // A refusal is shown, but the line is taken in and the window unlocked all the same.
    if (result)
        CommonDialogManager::Open_Ok(TextOf("DIC_FISHING_ERROR_CANCEL"));
    RequestFishingState(FishState::Cancel, {this, [this] {
                                                RequestFishingState(FishState::Idle);
                                                LockWindow(false);
                                            }});
}

}  // namespace Norwend::Zoz
