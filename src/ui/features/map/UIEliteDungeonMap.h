#pragma once
#include "ui/features/map/UITextureMapBase.h"

class UIWarpPoint;

// The elite dungeons. The server tells which of them the player may enter.
class UIEliteDungeonMap : public UITextureMapBase {
public:
    UIEliteDungeonMap() : UITextureMapBase(MapType::EliteDungeon) {}
    Event<std::uint32_t> OnClickWarpPointAction;  // the code of a dungeon
    void SetUp();

private:
    void OnWake() override;
    void OnUpdateDungeonList(const std::vector<std::uint32_t>& dungeons);
    void OnClickWarpPoint(UIWarpPoint& point);
};
