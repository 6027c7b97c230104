#include "FieldTouch.h"

#include <cmath>

#include "app/GameMainObject.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/EffectID.h"
#include "engine/CharacterController.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineWorld.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/EmotionTableData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/map/AutoMoveModel.h"
#include "models/war/WarModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_raid_phase_status.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/raid/UIRaidBattleConfirmWindow.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using Models::AutoMoveModel;

void FieldTouch::InitializeManager() {
    chasingAddBounds_ = GameSettingsHelper::FieldChasingAddBoundsAmount();
    addBounds_ = GameSettingsHelper::FieldAddBoundsAmount();
    addTalkRange_ = GameSettingsHelper::FieldAddTalkRange();
    touchDelayReset_ = GameSettingsHelper::FieldTouchDelayResetTime();
    touchInvincibleReset_ = GameSettingsHelper::FieldTouchInvincibleResetTime();
    idleTimeThreshold_ = static_cast<float>(GameSettingsHelper::RttFieldIdleTimeThreshold());
}

// ---- Whoever the player runs into

bool FieldTouch::CountDown(float& time, int color) {
    if (time <= 0)
        return false;
    time -= Time::Delta();
    if (time <= 0 && field_.Self->ColorCtrl)
        field_.Self->ColorCtrl->Delete(color);
    return time > 0;
}

void FieldTouch::OnUpdate() {
    const auto self = field_.Self;
    if (!self || !self->IsEnable || !self->CharacterCtrl)
        return;
    const bool isDelayed = CountDown(touchDelay_, CharacterMaterialColorID::FieldTouchDelay);
    CountDown(touchInvincible_, CharacterMaterialColorID::FieldTouchInvincible);
    if (isDelayed || WindowManager::InvalidTouchCharacter())
        return;
    const Bounds bounds = self->CharacterCtrl->GetBounds();
    for (const auto& [id, one] : field_.CharacterList)
        if (one && one->TapMode() && (touchInvincible_ <= 0 || one == focused_) && Meet(*self, *one, bounds))
            return;  // one touch a frame
}

// Whether that is all for this frame.
bool FieldTouch::Meet(SelfPlayerFieldData& self, FieldObjectData& one, const Bounds& bounds) {
    enum { kOnContact, kInTalkRange };
    const bool isFocused = focused_ == &one;
    if (one.TapMode() == kInTalkRange) {
        if (!isFocused || UITutorialControl::HoldsWorld() || GetTalkCharacterDistance(one) > 0)
            return false;  // between two lessons he waits before him
        SendFocusedTalkCharacter(one);
        return true;
    }
    if (one.TapMode() != kOnContact)
        return false;
    if (!CheckTouchCharacter(one, bounds)) {
        self.OnUntouchCharacter(one);
        constexpr float kAway = 3;
        if (Distance(self.GetObject().Position(), declinedAt_) > kAway)
            declined_.erase(one.ObjectID);
        return false;
    }
    self.OnTouchCharacter(one);
    if (!isFocused && declined_.contains(one.ObjectID))
        return false;
    if (one.IsEnemy()) {
        const auto autopilot = AutopilotManager::GetInstance();
        const auto battle = one.battleData();
        const bool seeksFights = autopilot && autopilot->IsAutopilotModeBattle() && !AutopilotManager::IsHeld();
        if (!isFocused && !(battle && (battle->isActive || seeksFights)))
            return false;
        if (const auto wait = WaitUIProcessController::GetInstance(); wait && !wait->IsEnabledBattleStart())
            return true;
    }
    SendBlockObjectTouch(self, one);
    return true;
}

bool FieldTouch::CheckTouchCharacter(const FieldObjectData& one, const Bounds& self) const {
    if (!one.CharacterCtrl || !one.IsEnable)
        return false;
    Bounds bounds = one.CharacterCtrl->GetBounds();
    if (!one.CharacterCtrl->IsEnabled()) {  // it has stepped aside
        const Vector3 scale = one.GetObject().WorldScale();
        const float radius = one.CharacterCtrl->radius, height = one.CharacterCtrl->height;
        bounds = {one.GetObject().Position(), {scale.x * radius, scale.y * height / 2, scale.z * radius}};
    }
    float growth = one.IsNpc() ? addBounds_ / 2 : one.IsMob() ? addBounds_ : 0;
    if (one.IsChasing() && one.StateCtrl && one.StateCtrl->GetActiveState() != ObjectState::OBJECT_STATE::IDLE)
        growth += chasingAddBounds_;
    bounds.extents += Vector3(growth, growth, growth) / 2;
    return self.Intersects(bounds);
}

// ---- Distances

float FieldTouch::TalkRange(const FieldObjectData& one) const {
    const auto npc = one.IsFieldNpc() ? one.npcData() : nullptr;
    return npc ? npc->talkRange : addTalkRange_;
}
bool FieldTouch::IsInTouchDistance(const FieldObjectData& one) const {
    return field_.Self && Distance(one.GetObject().Position(), field_.Self->GetObject().Position()) <=
                              one.BodyRadius + TalkRange(one) * 0.8f;
}
float FieldTouch::GetTalkCharacterDistance(const FieldObjectData& one) const {
    return Distance(one.GetObject().Position(), field_.Self->GetObject().Position()) -
           (field_.Self->BodyRadius + one.BodyRadius + TalkRange(one));
}

// ---- What is sent

void FieldTouch::SendTouchTalkCharacter(FieldObjectData& one) {
    auto& self = *field_.Self;
    const Vector3 here = self.GetObject().Position(), way = Places::Direction(here, one.GetObject().Position());
    if (Dot(way, self.GetObject().Forward()) < 0)
        field_.Movement->SelfMoveStop(here, Places::Yaw(way).value_or(0), false);
    else
        AutoMoveModel::Get().Clear(true);
    SendBlockObjectTouch(self, one);
}
void FieldTouch::SendFocusedTalkCharacter(FieldObjectData& one) {
    auto& self = *field_.Self;
    AutoMoveModel::Get().Clear(true);
    const Vector3 there = one.GetObject().Position(), way = Places::Direction(self.GetObject().Position(), there);
    field_.Movement->SelfMoveStop(there - way * (one.BodyRadius + TalkRange(one) * 0.3f), Places::Yaw(way).value_or(0),
                                  false);
    SendBlockObjectTouch(self, one);
}

// The assistant may tell the player something first.
void FieldTouch::SendBlockObjectTouch(SelfPlayerFieldData& from, FieldObjectData& to) {
    const auto ageCheck = WindowManager::GetWindow(WindowIndex::ZodoAgeConfirmWindow);
    const auto scene = FieldScene::GetInstance();
    if (UITutorialControl::HoldsWorld() || (ageCheck && ageCheck->IsOpen()) || (scene && scene->IsWarpInProgress()))
        return;
    if (!UINorwendAlertDuvar::StackObjectTouchDuvar(to.ObjectID))
        SendBlockObjectTouchCore(from, to);
}
void FieldTouch::SendBlockObjectTouchCore(SelfPlayerFieldData& from, FieldObjectData& to) {
    const auto raids = RaidManager::GetInstance();
    touched_ = to;
    if (raids && raids->RaidBossData == &to &&
        raids->RaidInfo.phase == Network::mission_protocol::enum_raid_phase_status::battle) {
        if (AutoMoveModel::Get().IsTarget(to))
            AutoMoveModel::Get().Clear(true);  // else he is touched again as soon as the player has declined
        AutopilotManager::StopAndTell();
        LeaveAlone();
        if (!WindowManager::IsActiveWindow(WindowIndex::RaidBattleConfirmWindow))
            WindowManager::CreateAndOpen<UIRaidBattleConfirmWindow>(
                [boss = Ref<FieldObjectData>(to)](UIRaidBattleConfirmWindow& window) {
                    if (boss)
                        window.Setup(*boss);
                });
        return;
    }
    if (GameMainObject::IsOfflineMode()) {
        FieldScene::GetInstance()->Offline->OnOfflineInitializeBattle();
    } else {
        auto& way = AutoMoveModel::Get();
        if (way.IsTarget(to))
            way.Clear(true);
        Models::WarModel::Get().OnSendBlockObjectTouch(from, to);
        const bool isActive = way.TargetObject == &to;
        NetworkManager::SenderCL(
            [&](auto& sender) { sender.C2A_block_objecttouch(from.ObjectID, to.ObjectID, isActive); });
    }
    SetBlockObjectTouchThrough();
}
void FieldTouch::SendRectTouch(std::uint32_t objectId, std::uint32_t eventId) {
    NetworkManager::SenderCL([=](auto& sender) { sender.C2A_block_recttouch(objectId, eventId); });
}
void FieldTouch::SendBlockRectTouch(SelfPlayerFieldData& from, const ActiveBlockEventLocation& to) {
    SendRectTouch(from.ObjectID, to.rectInfo.eventID);
    SetBlockObjectTouchThrough();
}

void FieldTouch::SetBlockObjectTouchThrough() {
    touchDelay_ = touchDelayReset_;
    if (field_.Self && field_.Self->ColorCtrl)
        field_.Self->ColorCtrl->Add(CharacterMaterialColorID::FieldTouchDelay);
}
void FieldTouch::SetTouchTouchInvincible() {
    touchInvincible_ = touchInvincibleReset_;
    if (field_.Self && field_.Self->ColorCtrl)
        field_.Self->ColorCtrl->Add(CharacterMaterialColorID::FieldTouchInvincible);
}
void FieldTouch::LeaveAlone() {
    SetTouchTouchInvincible();
    if (!touched_ || !field_.Self)
        return;
    declined_.insert(touched_->ObjectID);
    declinedAt_ = field_.Self->GetObject().Position();
    if (focused_ == touched_)
        SetFocusedCharacter(nullptr);
}

// ---- Whom the player is heading for

void FieldTouch::SetFocusedCharacter(FieldObjectData* one) {
    if (focused_ == one && (one || focused_.WasNeverSet()))  // who has gone is told, too
        return;
    if (focused_ && focused_->ColorCtrl)
        focused_->ColorCtrl->Delete(CharacterMaterialColorID::FieldFocusedCharacter);
    focusEffect_.End();
    focused_ = one;
    if (one) {
        focusEffect_.PlayOn({.id = EffectID::FieldAutoTargetEffect, .loop = true, .targetObjectData = one});
        if (one->ColorCtrl)
            one->ColorCtrl->Add(CharacterMaterialColorID::FieldFocusedCharacter);
    }
    OnFocusedCharacterUpdate.Raise(focused_);
}

// ---- Left alone

void FieldTouch::UpdateIdleTime() {
    if (field_.Self && field_.Self->IsEnable)
        idleTime_ += Time::Delta();
}
void FieldTouch::RequestEmotion(const NorwendData::EmotionTableData& emotion) {
    constexpr double cEmotionCoolTime = 1.5;
    const DateTime now = WallClock::UtcNow();
    if (!field_.Self || now <= emotionCoolTime_)
        return;
    emotionCoolTime_ = now.AddSeconds(cEmotionCoolTime);
    field_.Self->OnRecvEmotion(emotion.emotionCode, 0);
    NetworkManager::SenderCL(
        [&](auto& sender) { sender.C2A_request_blockobject_emotion(field_.Self->ObjectID, emotion.emotionCode, 0); });
}

}  // namespace Norwend::Zoz
