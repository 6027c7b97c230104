#pragma once
#include <optional>

#include "ui/features/map/UITextureMapBase.h"

class UIWarpPoint;

// The map of an event, with its places that are open to the player now.
class UIEventMap : public UITextureMapBase {
public:
    UIEventMap() : UITextureMapBase(MapType::EventMap) {}
    // A place, and the event's code if that comes back every week.
    Event<std::uint32_t, std::optional<std::uint32_t>> OnClickWarpPointAction;
    void SetUp(std::uint32_t eventCode);

private:
    void OnWake() override;
    void OnClickWarpPoint(UIWarpPoint& point);
    std::uint32_t eventCode_ = 0;
};
