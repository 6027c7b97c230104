#pragma once
#include "ui/features/map/UITextureMapBase.h"

class UIWarpPoint;

// The map of a region with its posts: those that the player has opened, and the one where he is.
class UIAreaMap : public UITextureMapBase {
public:
    UIAreaMap() : UITextureMapBase(MapType::Area) {}
    Event<std::uint32_t> OnClickWarpPointAction;  // the code of a post
    std::uint32_t RegionCode() const { return regionCode; }
    void SetUp();

private:
    void OnWake() override;
    void OnShown() override { Select(0); }
    void Select(std::uint32_t code);
    void OnClickWarpPoint(UIWarpPoint& point);
    UIWarpPoint* GetByWarpPointCode(std::uint32_t code) const;
    UIWarpPoint* GetNearPoint() const;

    Setting<std::uint32_t> regionCode{"regionCode"};
};
