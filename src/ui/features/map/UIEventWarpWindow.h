#pragma once
#include <optional>

#include "ui/features/map/UINorwendWarpWindow.h"

class EventEndLabel;
class Prefab;
class UIRemainingTime;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}

// Offers to travel to a place of an event, as long as that lasts.
class UIEventWarpWindow : public UINorwendWarpWindow {
public:
    // A time is told where `isActiveTimeLabel`: that of the week, for events which come back.
    static void OpenEventWarpWindow(std::uint32_t warpPointId, bool isActiveTimeLabel,
                                    std::optional<std::uint32_t> regularEventCode);

    void SetUp(std::uint32_t warpPointId, eTitleType titleType, bool onShowFavoriteButton,
               const Callback<>& onWarpRequest) override;
    void SetActiveTimeLabel(bool isActive, std::optional<std::uint32_t> regularEventCode);

private:
    void OnBanner(Shared<Prefab> banner);

    Bound<SceneObject> rootObjTitle{"rootObjTitle"};
    Bound<EventEndLabel> lastTimeLabel{"lastTimeLabel"};
    Bound<UIRemainingTime> regularEventRemainingTime{"regularEventRemainingTime"};
    Bound<Label> infoTimeLabel{"infoTimeLabel"};
    Ref<SceneObject> banner_;
    Shared<Game::NewResources::LoadNotification<Prefab>> bannerLoad_;
};
