#pragma once
#include "ui/features/map/UITextureMapBase.h"

class UIWarpPoint;
class UIWorldMapRegion;

// The map of the world with the regions that the player can travel to, and the events that are open now.
class UIWorldMap : public UITextureMapBase {
public:
    UIWorldMap() : UITextureMapBase(MapType::World) {}
    Event<std::uint32_t> OnClickPoint;     // the code of a region
    Event<std::uint32_t> OnClickEventMap;  // the code of an event
    void SetUp();
    void SetCurrentRegion(std::uint32_t regionCode);

private:
    void OnWake() override;
    void OnClickRegion(UIWarpPoint& region) { OnClickPoint.Raise(CodeOf(region)); }
    void OnClickEvent(UIWarpPoint& event) { OnClickEventMap.Raise(CodeOf(event)); }
    static std::uint32_t CodeOf(const UIWarpPoint& point);
    UIWorldMapRegion* GetWorldMapRegion(std::uint32_t code) const;

    BoundList<UIWarpPoint> eventMapButtonList{"eventMapButtonList", 0};
    Setting<float> NorwendIconScale{"NorwendIconScale", 1};
};
