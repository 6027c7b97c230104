/*
 * Offers the warp to a place of an event, with its description, banner and remaining time. SetUp
 * clears what the last place left, fills in the texts and loads the banner, which OnBanner adds
 * when it arrives. SetActiveTimeLabel then chooses between the end of the event and the countdown
 * of a regular one.
 */
#include "UIEventWarpWindow.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/EventMapData.h"
#include "masterdata/lookups/Events.h"
#include "models/UITextAnalysis.h"
#include "ui/features/map/EventEndLabel.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIEventWarpWindow);

void UIEventWarpWindow::OpenEventWarpWindow(std::uint32_t warpPointId, bool isActiveTimeLabel,
                                            std::optional<std::uint32_t> regularEventCode) {
    // Captures by value, so the arguments stay valid whenever the window is ready.
    WindowManager::CreateAndOpen<UIEventWarpWindow>([=](UIEventWarpWindow& window) {
        window.SetUp(warpPointId, eTitleType::Normal, false, {});
        window.SetActiveTimeLabel(isActiveTimeLabel, regularEventCode);
    });
}

void UIEventWarpWindow::SetUp(std::uint32_t warpPointId, eTitleType titleType, bool, const Callback<>&) {
    // The old banner goes before anything else, so it cannot stay beside the new texts, even when
    // the method returns early because the destination cannot be shown.
    bannerLoad_ = nullptr;
    UIUtility::DeleteObject(banner_);
    const auto& event = OrEmpty(EventMapTableHelper::GetEventMapData(warpPointId));
    infoTimeLabel->text = UITextAnalysis::Analysis(event.description.Str());
    lastTimeLabel->Set(event.endTime);
    if (!ShowDestination(warpPointId, titleType))
        return;
    bannerLoad_ = LoadHandle<Prefab>::Make();
    // Set before the load starts, so that a result which comes at once is not missed.
    bannerLoad_->OnResult = {this, &UIEventWarpWindow::OnBanner};
    ResourcesManager::GetInstance().LoadEventMapBannerTemplate(warpPointId, bannerLoad_);
}
void UIEventWarpWindow::OnBanner(Shared<Prefab> banner) {
    // A load without a result leaves the window without a banner.
    if (banner)
        banner_ = banner->Make(*rootObjTitle);
}

void UIEventWarpWindow::SetActiveTimeLabel(bool isActive, std::optional<std::uint32_t> regularEventCode) {
    const auto schedule =
        regularEventCode ? EventMapTableHelper::EventMapRegularScheduleTable().Find(*regularEventCode) : nullptr;
    // At most one of the two times is visible: the end of the event without a regular code, the
    // countdown with one. What counts is that the optional holds a value, so a code of 0 would
    // count too.
    lastTimeLabel->GetObject().SetActive(isActive && !regularEventCode);
    regularEventRemainingTime->GetObject().SetActive(isActive && regularEventCode);
    // A regular event without a schedule gets 0, so that no time from an earlier event remains.
    // Without a code the countdown is hidden and needs no value.
    if (schedule)
        UIRegularEventMap::SetRemainingTime(*regularEventRemainingTime, *schedule);
    else if (regularEventCode)
        regularEventRemainingTime->Set(0);
}
