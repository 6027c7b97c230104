/*
 * Steps through a fixed list of speeds and pauses, writing the outcome to the global time scale.
 * Each change goes through PlaySpeedUpdate, which keeps scale, label and pause sprite in
 * agreement.
 */
#include "UIColosseumBattleSpeedContoroller.h"

#include <iterator>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"

COMPONENT(UIColosseumBattleSpeedContoroller);

static constexpr float kSpeeds[] = {0.5f, 1, 2, 4};
static constexpr std::size_t kUsual = 1;

void UIColosseumBattleSpeedContoroller::Reset() {
    speed_ = kUsual;
    isPlay_ = true;
    PlaySpeedUpdate();
}
void UIColosseumBattleSpeedContoroller::OnHidden() {
    // The scale is global, so a pause or a fast replay would otherwise carry on after this control
    // is gone.
    Time::SetScale(1);
}
void UIColosseumBattleSpeedContoroller::PlaySpeedUpdate() {
    Time::SetScale(isPlay_ ? kSpeeds[speed_] : 0);
    battleSpeedLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_COLOSSEUM_REPLAY_SPEED_FORMAT"), kSpeeds[speed_]);
    pauseButtonSprite->SetActive(!isPlay_);
}
void UIColosseumBattleSpeedContoroller::OnClickSpeedButton() {
    if (!isPlay_)
        return;
    // Goes round: from 1 to 2, 4, then 0.5 and 1 again.
    speed_ = (speed_ + 1) % std::size(kSpeeds);
    PlaySpeedUpdate();
}
void UIColosseumBattleSpeedContoroller::OnClickPlayPauseButton() {
    isPlay_ = !isPlay_;
    PlaySpeedUpdate();
}
