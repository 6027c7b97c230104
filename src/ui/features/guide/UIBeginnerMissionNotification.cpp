#include "UIBeginnerMissionNotification.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"

using namespace Norwend::Zoz;
using Norwend::Models::BeginnerMissionProgressModel;

COMPONENT(UIBeginnerMissionNotification);

void UIBeginnerMissionNotification::Setup() {
    if (GetObject().IsActiveInHierarchy() && !notificationRoutine_.IsRunning())
        notificationRoutine_ = Start(PlayNotification());
}
void UIBeginnerMissionNotification::OnShown() {
    if (!BeginnerMissionProgressModel::Get().NotificationQueue.empty())
        Setup();
}

// One that is interrupted comes again.
Routine UIBeginnerMissionNotification::PlayNotification() {
    auto& queue = BeginnerMissionProgressModel::Get().NotificationQueue;
    while (!queue.empty()) {
        const Data mission = queue.front();
        remainingProgressRate_ = mission.remainingProgressRate;
        UpdateRemainingRateLabel(mission.beforeRemainingProgressRate);
        SetProgressBarInfo(mission);
        co_await Until([] { return !FieldScene::IsPlayingSpecialScene(); });
        if (updateProgressRateAnimation) {
            updateProgressRateAnimation->Play();
            co_await Until([this] { return !updateProgressRateAnimation->IsPlaying(); });
        }
        queue.pop_front();
        co_await NextFrame();
    }
}

void UIBeginnerMissionNotification::UpdateRemainingRateLabel(std::uint32_t rate) {
    remainingRateLabel->text = BeginnerMissionProgressModel::DoneText(rate);
}
void UIBeginnerMissionNotification::SetProgressBarInfo(const Data& mission) {
    const auto width = [this](std::uint32_t rate) {
        return progressBarMaxWidth * (100 - static_cast<int>(rate)) / 100;
    };
    if (!pogressBartweenWidth)
        return;
    pogressBartweenWidth->from = width(mission.beforeRemainingProgressRate);
    pogressBartweenWidth->to = width(mission.remainingProgressRate);
    pogressBartweenWidth->Set(pogressBartweenWidth->from);
}
void UIBeginnerMissionNotification::PlayPogressBarTweenWidth() {
    if (!pogressBartweenWidth)
        return;
    pogressBartweenWidth->ResetToBeginning();
    pogressBartweenWidth->PlayForward();
}
