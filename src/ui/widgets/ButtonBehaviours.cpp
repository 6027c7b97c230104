#include "ButtonBehaviours.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(HoldPressButton);
COMPONENT(UILongTapComponent);
COMPONENT(InterruptConsecutiveInputHelper);
COMPONENT(UINorwendButtonEvent);
COMPONENT(SweepGesture);

using Norwend::Zoz::SoundManager;

// ---- Holding

Button* HoldPressButton::UiButton() const {
    return GetObject().Find<Button>();
}
void HoldPressButton::OnPress(bool isPressed) {
    startPosition_ = GetObject().Position();
    pressed = isPressed;
    nextTime_ = Time::UnscaledNow() + intervalAction;
    if (isPressed && callActionFirstPress)
        actionHoldPress.Raise();
}
void HoldPressButton::OnDrag(Vector2 /*delta*/) {
    if ((GetObject().Position() - startPosition_).Length() > toleranceLength)
        pressed = false;
}
void HoldPressButton::OnFrame() {
    if (!pressed || nextTime_ >= Time::UnscaledNow())
        return;
    nextTime_ = Time::UnscaledNow() + intervalAction;
    actionHoldPress.Raise();
}

void UILongTapComponent::OnPress(bool isPressed) {
    longTapTimer_ = 0;
    isPressing_ = isPressed;
    Pressed.Raise(isPressed);
}
void UILongTapComponent::OnFrame() {
    longTapTimer_ += Time::Delta();
    if (isPressing_ && longTapTimer_ > longTapThreshold) {
        isPressing_ = false;
        LongTapped.Raise();
    }
}

// ---- Once only

void InterruptConsecutiveInputHelper::OnShown() {
    if (!button)
        button.Set(&GetObject());
}
void InterruptConsecutiveInputHelper::OnClick() {
    if (!button || isBlocked_)
        return;
    isBlocked_ = true;
    wasEnabled_ = button->IsClickable();
    Start(Block());
}
// The click that has come is still delivered; the button hears no more of those that follow.
Routine InterruptConsecutiveInputHelper::Block() {
    co_await EndOfFrame();
    if (isButtonDisableOnClick)
        button->SetClickable(false);
    else
        button->SetEnabled(false);
    if (timeout <= 0)
        co_return;
    co_await Seconds(timeout);
    Revert();
}
void InterruptConsecutiveInputHelper::Revert() {
    if (!std::exchange(isBlocked_, false) || !button)
        return;
    button->SetEnabled(true);
    if (isButtonDisableOnClick)
        button->SetClickable(wasEnabled_);
}

// ---- Sound and effect

void UINorwendButtonEvent::OnClick() {
    PlaySE();
    if (effectPlayPoint == EffectPlayPoint::Click)
        PlayEffect(false);
}
void UINorwendButtonEvent::PlaySE() const {
    if (const int sound = SoundManager::SEID(SeID))
        SoundManager::OneShotSE(sound, GetObject().Position(), GetObject().name, seVolume);
}
void UINorwendButtonEvent::SetEffect(int effectId, EffectPlayPoint point) {
    DeleteEffect();
    effectID = effectId;
    effectPlayPoint = point;
    if (point == EffectPlayPoint::AllWay)
        PlayEffect(true);
}
bool UINorwendButtonEvent::IsEffectValid() const {
    return effect_ && !effect_->IsDormancy();
}
void UINorwendButtonEvent::PlayEffect(bool loop) {
    if (effectID == 0 || !Norwend::Zoz::DatabaseAsset::Initialized())
        return;
    if (IsEffectValid())
        return effect_->Restart();
    effect_ = nullptr;
    if (const auto root = EffectRootController::FindEffectRoot())
        root->CreateOneShotUIEffect(effectID, loop, 0, 0, 1, {this, &UINorwendButtonEvent::OnEffect});
}
void UINorwendButtonEvent::OnEffect(Ref<EffectController> effect) {
    if (!effect)
        return;
    if (!GetObject().IsActiveInHierarchy())
        return effect->OnDormancy();
    effect_ = effect;
    effect->GetObject().SetParent(GetObject());
    effect->GetObject().SetLocalPosition(effectPosition);
}
void UINorwendButtonEvent::DeleteEffect() {
    if (IsEffectValid())
        effect_->OnDormancy();
    effect_ = nullptr;
}
void UINorwendButtonEvent::OnShown() {
    if (effectPlayPoint == EffectPlayPoint::AllWay)
        PlayEffect(true);
}
void UINorwendButtonEvent::OnHidden() {
    if (!IsEffectValid())
        return;
    effectPlayPoint == EffectPlayPoint::Click ? effect_->OnDormancy() : effect_->Pause();
}

// ---- Turning

void SweepGesture::OnFirstFrame() {
    m_RotateObject->SetLocalAngles(m_RotateObject->LocalAngles() + m_rotateOffset);
}
void SweepGesture::OnPress(bool isPressed) {
    isPressed_ = isPressed;
    lastPosition_ = Interface::touchPosition;
}
void SweepGesture::OnFrame() {
    if (isPressed_)
        Turn();
    else if (isResetRotate_)
        SwingBack();
}
void SweepGesture::Turn() {
    const Vector2 moved = Interface::touchPosition - lastPosition_;
    if (moved == Vector2())
        return;
    lastPosition_ = Interface::touchPosition;
    isResetRotate_ = false;
    Vector3 angles = m_RotateObject->LocalAngles();
    if (m_LockRotate != ROTATELOCK::AXIS_X)
        angles.x = Maths::Repeat(angles.x + moved.y * m_moveSpeed, 360);
    if (m_LockRotate != ROTATELOCK::AXIS_Y)
        angles.y = Maths::Repeat(angles.y - moved.x * m_moveSpeed, 360);
    m_RotateObject->SetLocalAngles({angles.x, angles.y, 0});
}
void SweepGesture::RotateReset() {
    from_ = m_RotateObject->LocalAngles();
    swung_ = 0;
    isResetRotate_ = true;
}
void SweepGesture::SwingBack() {
    swung_ = m_resetSpeed > 0 ? Maths::Clamp01(swung_ + Time::SmoothDelta() / m_resetSpeed) : 1;
    m_RotateObject->SetLocalAngles({Maths::LerpAngle(from_.x, m_rotateOffset->x, swung_),
                                    Maths::LerpAngle(from_.y, m_rotateOffset->y, swung_), m_rotateOffset->z});
    isResetRotate_ = swung_ < 1;
}
