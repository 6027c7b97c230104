#pragma once
#include <optional>
#include <string>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class Grid;
class Prefab;
class ScrollPageController;
class ScrollPaggerToCenter;
class UIEventMap;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}

// The maps of all events that are open now, one page each.
class EventMapPages : public NorwendBehaviour {
public:
    Event<> OnCenter;  // another page is in the middle
    // Shows the events that come back every week if this is one of them, else the others. False: none is open.
    bool OpenEventMap(std::optional<std::uint32_t> eventCode);
    std::uint32_t Event() const;  // of the page in the middle; 0: none
    std::string EventName() const;
    static bool IsOpen(std::uint32_t eventCode);
    // The event whose map stands for that of the region in which the player is.
    static std::optional<std::uint32_t> CurrentDestTransitionEventCode();

private:
    struct Page {
        std::uint32_t eventCode = 0;
        Ref<SceneObject> cell;
        Shared<Game::NewResources::LoadNotification<Prefab>> load;
        Ref<UIEventMap> map{};
    };
    void OnWake() override;
    void LoadEventMaps(const std::vector<std::uint32_t>& eventCodes);
    void ResetPages();
    void ShowPageOf(std::uint32_t eventCode);  // the first one when it has none
    std::vector<Page>::iterator FindPage(std::uint32_t eventCode);
    void OnMap(std::uint32_t eventCode, Shared<Prefab> map);
    void OnPage(int index, ScrollPaggerToCenter& mark);
    void OnArrival();  // a page has come to rest in the middle
    void OnClickEventMapnWarpPoint(std::uint32_t warpPoint, std::optional<std::uint32_t> regularEventCode);

    Bound<ScrollPageController> pages{"pages"};
    Bound<Grid> eventMapGrid{"eventMapGrid"};
    Setting<int> eventMapSelectPageMaxCountInScreen{"eventMapSelectPageMaxCountInScreen", 5};  // marks below the pages
    std::vector<Page> pages_;
    std::size_t index_ = 0;
    int firstMark_ = 0;
    std::uint32_t seenEvent_ = 0;  // whose page came there last
};
