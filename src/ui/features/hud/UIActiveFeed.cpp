#include "UIActiveFeed.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "core/settings/Config.h"
#include "engine/Box.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_feed_type.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;
using Type = Norwend::Network::mission_protocol::enum_feed_type;

COMPONENT(UIActiveFeedLabel);
COMPONENT(UIActiveFeed);
COMPONENT(UIActiveTimerFeed);

// ---- Its text

void UIActiveFeedLabel::KeepWidth(float width) {
    if (auto* box = overviewLabel->GetObject().Find<Box>())
        box->least = {width, 0};
}
void UIActiveFeedLabel::Setup(const Lines& overview, bool isFinish) {
    if (overview != overviewLabels)
        KeepWidth(0);
    overviewLabels = overview;
    currentOverviewIndex = 0;
    timer = overviewRotationTime;
    overviewLabel->text = overview.empty() ? "" : overview[0];
    if (remainingTimeLabel)
        remainingTimeLabel->GetObject().SetActive(!isFinish);
}
void UIActiveFeedLabel::UpdateRemainingTimeLabel(const std::string& text) {
    if (remainingTimeLabel)
        remainingTimeLabel->text = text;
}
void UIActiveFeedLabel::OnFrame() {
    if (overviewLabels.size() < 2 || (timer -= Time::Delta()) > 0)
        return;
    timer = overviewRotationTime;
    KeepWidth(static_cast<float>(overviewLabel->Width()));
    currentOverviewIndex = (currentOverviewIndex + 1) % overviewLabels.size();
    overviewLabel->text = overviewLabels[currentOverviewIndex];
}

// ---- An entry

// Notices have no words of their own.
static const char* NoticeKey(std::uint32_t type) {
    switch (type) {
        case Type::info_war_start_entry:
            return "DIC_FEED_INFO_WAR_START_ENTRY";
        case Type::info_war_end_matching:
            return "DIC_FEED_INFO_WAR_END_MATCHING";
        case Type::info_war_round_interval_result:
            return "DIC_FEED_INFO_WAR_ROUND_INTERVAL_RESULT";
        case Type::info_war_round_result:
            return "DIC_FEED_INFO_WAR_ROUND_RESULT";
        case Type::info_war_season_result:
            return "DIC_FEED_INFO_WAR_SEASON_RESULT";
        case Type::info_war_start:
            return "DIC_FEED_INFO_WAR_START";
        case Type::info_war_round_start:
            return "DIC_FEED_INFO_WAR_ROUND_START";
        case Type::info_enigma_result:
            return "DIC_FEED_INFO_ENIGMA_RESULT";
        default:
            return nullptr;
    }
}

void UIActiveFeed::Setup(const Record& record) {
    BaseInfo = record;
    const char* notice = NoticeKey(record->FeedType);
    if (uiActiveFeedlabel)
        uiActiveFeedlabel->Setup(notice ? UIActiveFeedLabel::Lines{TextOf(notice)} : record->GetFeedLabel(), false);
    SetLocalizedFeedTexture("feed_execute_btn01");
}

void UIActiveFeed::SetLocalizedFeedTexture(const std::string& fileName) {
    const auto store = Norwend::Zoz::ResourceStore::Instance();
    if (!localizedFeedButton || !store)
        return;
    buttonPicture_ = fileName;
    const auto show = [this, fileName](Shared<Texture> picture) {
        if (fileName == buttonPicture_)
            localizedFeedButton->texture = std::move(picture);
    };
    store->LoadResourceAsync<Texture>(Norwend::Zoz::ResourcesPath::GetLocalizedFeedPath(fileName), {this, show});
}

// ---- Its size

void UIActiveFeed::ShowTexts(OpenState state) {
    if (state != OpenState::Middle)  // which leaves them as they are
        for (auto& text : HideOnClosedList)
            text.SetActive(state == OpenState::Open);
}
// Nobody could read the smaller texts in a menu that is small itself.
static float ScaleOf(const std::vector<float>& scales, UIActiveFeed::OpenState state) {
    if (state == UIActiveFeed::OpenState::Middle && Norwend::Zoz::Config::GetGameConfig().IsSmallFieldMenu.value())
        state = UIActiveFeed::OpenState::Open;
    const auto index = static_cast<std::size_t>(state);
    return index < scales.size() ? scales[index] : 1;
}
void UIActiveFeed::SetFeedOpenState(OpenState state) {
    const float scale = ScaleOf(scales, state);
    resizing_.Stop();
    GetObject().SetLocalScale({scale, scale, 1});
    ShowTexts(state);
    Box::ContentChanged(GetObject());
}
void UIActiveFeed::BackGroundAnimation(OpenState state) {
    if (!IsShown())
        return SetFeedOpenState(state);
    ShowTexts(state);
    resizing_.Stop();
    resizing_ = Start(Resize(ScaleOf(scales, state)));
}
Routine UIActiveFeed::Resize(float scale) {
    constexpr float kSeconds = 0.2f;
    const float from = GetObject().LocalScale().x;
    for (float time = 0; time < kSeconds;) {
        time = std::min(time + Time::Delta(), kSeconds);
        const float now = Between(from, scale, time / kSeconds);
        GetObject().SetLocalScale({now, now, 1});
        Box::ContentChanged(GetObject());
        co_await NextFrame();
    }
}

// ---- What takes its time

void UIActiveTimerFeed::Setup(const Record& record) {
    UIActiveFeed::Setup(record);
    job_ = std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(record);
    IsComplite = false;
    if (activeFeedButton)
        activeFeedButton->GetObject().SetActive(true);
    UpdateRemainingTimeLabel();
}
void UIActiveTimerFeed::UpdateRemainingTimeLabel() {
    if (IsComplite || !job_)
        return;
    auto& timer = job_->FeedTimerInfo;
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    timeProgressBar->SetValue(timer.LerpTime(now));
    if (!timer.IsCompleted)
        return uiActiveFeedlabel->UpdateRemainingTimeLabel(timer.CreateComplateTimeLabel(now));
    uiActiveFeedlabel->Setup(job_->GetFeedFinishLabel(), true);
    IsComplite = true;
    if (activeFeedButton)
        activeFeedButton->GetObject().SetActive(false);
}
