/*
 * Chooses the colour that a character shows and fades its opacity. Add puts a code on a list; each
 * frame UpdateInfo ages the entries, drops the finished ones and compares the rest with the usual
 * colour by priority, and SetColor writes the winner to the material control and tells the
 * listeners. Opacity runs beside this through UpdateAlpha. A silhouette suspends both, and after a
 * change of model the control is looked up again and given the last look.
 */
#include "CharacterMaterialColorController.h"

#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/CharacterMaterialColorData.h"
#include "masterdata/Rows.h"
#include "world/effects/PointLights.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(CharacterMaterialColorController);

static constexpr std::int32_t DefaultColorDataCode = 1, SilhouetteColorDataCode = 501;

// ---- One colour

CharacterMaterialColorController::PlayInfo::PlayInfo(std::int32_t code, std::optional<float> limit)
    : ColorCode(code),
      ColorData(Norwend::Zoz::DatabaseAsset::Initialized()
                    ? Norwend::Zoz::Tables().CharacterMaterialColorTable.Find(code)
                    : nullptr) {
    // Reset reads the row, so it can't run without one. An entry that has none counts as finished
    // and goes with the next update.
    if (ColorData)
        Reset(limit);
}

// A limit beyond its own length changes nothing.
void CharacterMaterialColorController::PlayInfo::Reset(std::optional<float> limit) {
    playingTime = 0;
    BlinkLerpTime = 1;
    isBlinkingToDefault = true;
    const float length = ColorData->playTime;
    // A negative length means endless. A row of 5 seconds with a limit of 2 ends after 2, with a
    // limit of 8 after 5; an endless row with a limit of 8 ends after 8.
    timeLimit = limit && (length < 0 || *limit < length) ? limit : length < 0 ? std::nullopt : std::optional(length);
}

void CharacterMaterialColorController::PlayInfo::Update(float delta) {
    playingTime += delta;
    if (!ColorData || ColorData->blinkTime <= 0)
        return;
    // The blink time is that of one way: at 0.5 seconds, the colour needs 0.5 to reach the usual
    // one and as long to come back.
    const float step = delta / ColorData->blinkTime;
    BlinkLerpTime = Maths::Clamp01(BlinkLerpTime + (isBlinkingToDefault ? -step : step));
    // Comparing exactly works because the clamp yields 0 or 1 itself at the ends.
    if (BlinkLerpTime == (isBlinkingToDefault ? 0 : 1))
        isBlinkingToDefault = !isBlinkingToDefault;
}

bool CharacterMaterialColorController::PlayInfo::IsFinished() const {
    return !ColorData || (timeLimit && *timeLimit <= playingTime);
}

// ---- Which of them is seen

void CharacterMaterialColorController::Add(std::int32_t code, std::optional<float> timeLimit) {
    // A code is in the list once at most; starting anew keeps its place, which matters between
    // equal priorities.
    const auto running = std::ranges::find(plays_, code, &PlayInfo::ColorCode);
    if (running == plays_.end())
        plays_.emplace_back(code, timeLimit);
    else if (running->ColorData)
        running->Reset(timeLimit);
}
void CharacterMaterialColorController::Delete(std::int32_t code) {
    std::erase_if(plays_, [code](const PlayInfo& play) { return play.ColorCode == code; });
}

void CharacterMaterialColorController::UpdateInfo() {
    for (PlayInfo& play : plays_)
        play.Update(Time::Delta());
    // Has to come before the choice: it also removes entries without a row, so the loop below can
    // read ColorData unchecked.
    std::erase_if(plays_, [](const PlayInfo& play) { return play.IsFinished(); });
    const PlayInfo usual(DefaultColorDataCode);
    if (!usual.ColorData)
        return;
    // Only a higher priority replaces the choice, so in a tie the usual colour wins over a running
    // one, and the earlier entry over the later.
    const PlayInfo* chosen = &usual;
    for (const PlayInfo& play : plays_)
        if (chosen->ColorData->priotiry < play.ColorData->priotiry)
            chosen = &play;
    // A steady colour is written once, a blinking one every frame because its mixture changes.
    if (!active_ || active_->ColorCode != chosen->ColorCode || chosen->ColorData->blinkTime > 0)
        SetColor(*chosen, false);
    // A copy, since the entry may leave the list while OnModelSwitch still needs its colour.
    active_ = *chosen;
}

void CharacterMaterialColorController::SetColor(const PlayInfo& play, bool gray) {
    const auto ctrl = play.ColorData ? Ctrl() : nullptr;
    if (!ctrl)
        return;
    if (!ctrl->IsRenderersValid())
        ctrl->SetupRenderers();
    ctrl->colors = CharaColors::Of(*play.ColorData);
    if (const PlayInfo usual(DefaultColorDataCode); play.ColorData->blinkTime > 0 && usual.ColorData)
        ctrl->colors = Lerp(CharaColors::Of(*usual.ColorData), ctrl->colors, play.BlinkLerpTime);
    // Gray is only added here; passing false leaves it as it was.
    ctrl->isGray |= gray;
    ctrl->UpdateParameter();
    SyncMaterialColor.Raise(*ctrl);
}

// What runs is seen again with the next frame.
void CharacterMaterialColorController::SetDefaultColor() {
    SetColor(PlayInfo(DefaultColorDataCode), false);
    // With nothing active, UpdateInfo writes its choice again even if the code is the same as
    // before.
    active_.reset();
}
void CharacterMaterialColorController::SetSilhouette() {
    // OnFrame stops at this flag, so running colours don't age and fades stand still meanwhile.
    IsSilhouette = true;
    SetColor(PlayInfo(SilhouetteColorDataCode), true);
}
void CharacterMaterialColorController::Restart() {
    constexpr float kAtOnce = 1000;
    plays_.clear();
    SetDefaultColor();
    // At this speed the factor in UpdateAlpha is clamped to 1 in any frame of a millisecond or
    // more, so the next update gets there in one step.
    SetAlpha(1, kAtOnce);
}

// ---- Fading

void CharacterMaterialColorController::SetAlpha(float alpha, float speed) {
    targetAlpha_ = alpha;
    alphaSpeed_ = speed;
}

void CharacterMaterialColorController::UpdateAlpha() {
    // Without a control alpha_ stays where it is, and the fade waits for a model.
    const auto ctrl = targetAlpha_ == alpha_ ? nullptr : Ctrl();
    if (!ctrl)
        return;
    constexpr float kNear = 0.01f;
    // Takes a share of what is left: at speed 5 and frames of 0.02 seconds, a fade from 1 to 0
    // goes 0.9, 0.81, 0.729. That alone would hardly arrive, so the last hundredth is skipped.
    alpha_ += (targetAlpha_ - alpha_) * Maths::Clamp01(Time::Delta() * alphaSpeed_);
    if (std::abs(targetAlpha_ - alpha_) < kNear)
        alpha_ = targetAlpha_;
    ctrl->opacity = alpha_;
    SyncMaterialColor.Raise(*ctrl);
}

// ---- Models

Ref<CharaMaterialControl> CharacterMaterialColorController::Ctrl() {
    if (ctrl_)
        return ctrl_;
    const auto* data = GetObject().Find<NorwendObjectData>();
    if (data && data->MotionCtrl)
        ctrl_ = data->MotionCtrl->GetObject().FindBelow<CharaMaterialControl>(true);
    if (!ctrl_)
        ctrl_ = GetObject().FindBelow<CharaMaterialControl>(true);
    return ctrl_;
}

// The new one takes over how the last one looked.
void CharacterMaterialColorController::OnModelSwitch() {
    // Forgotten first, or Ctrl would go on returning the control of the last model.
    ctrl_ = nullptr;
    if (const auto ctrl = Ctrl())
        ctrl->opacity = alpha_;
    if (IsSilhouette)
        SetSilhouette();
    else
        SetColor(active_ ? *active_ : PlayInfo(DefaultColorDataCode), false);
}
void CharacterMaterialColorController::OnResetModel() {
    ctrl_ = nullptr;
    if (const auto ctrl = Ctrl())
        ctrl->SetupRenderers();
    OnModelSwitch();
}

// ---- Each frame

void CharacterMaterialColorController::OnFrame() {
    if (IsSilhouette)
        return;
    UpdateAlpha();
    UpdateInfo();
    if (!IsEnablePointLight)
        return;
    const Color& color = PointLightColor.Get();
    const Vector3 place = GetObject().Position() + PointLightOffset.Get();
    const float strength = PointLightIntensity;
    // The strength is multiplied into the colour: the default values give 1.2, 0.96 and 0.72. The
    // radius travels as the fourth number of the place.
    Norwend::PointLightManager::CharaPointLight_RGB_x = {color.r * strength, color.g * strength, color.b * strength, 0};
    Norwend::PointLightManager::CharaPointLight_XYZ_R = {place.x, place.y, place.z, PointLightRadius};
}
