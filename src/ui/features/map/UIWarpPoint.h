#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "masterdata/Forward.h"

class Button;
class EventEndLabel;
class Label;
class UIRemainingTime;

namespace NorwendData {
struct EliteDungeonData;
struct EventMapData;
}  // namespace NorwendData

// A place on a map that the player may choose. Its map knows it by its code.
class UIWarpPoint : public NorwendBehaviour {
public:
    Event<UIWarpPoint&> OnClickPoint;
    std::uint32_t Code() const { return warpPointCode; }
    void SetUp(const std::string& pointName);
    void SetSelectedWarpPoint(bool isSelected);

protected:
    Bound<Label> nameLabel{"nameLabel"};

private:
    void Choose() { OnClickPoint.Raise(*this); }
    Setting<std::uint32_t> warpPointCode{"warpPointCode"};
    Handler onClick_{"OnClick", this, &UIWarpPoint::Choose};
};

// A region on the map of the world.
class UIWorldMapRegion : public UIWarpPoint {};

// The entrance of an elite dungeon, open or not.
class UIEliteDungeonWarpPoint : public UIWarpPoint {
public:
    void SetUp(const NorwendData::EliteDungeonData& dungeon, bool isOpen);

private:
    void OnClickClosed();

    Bound<Button> button{"button"};
    Bound<Label> battlePointLabel{"battlePointLabel"}, limitLabel{"limitLabel"};
    Bound<SceneObject> limitObject{"limitObject"};
    Handler onClickClosed_{"OnClickClosed", this, &UIEliteDungeonWarpPoint::OnClickClosed, Absent};
    std::uint32_t level_ = 0;  // of the facility that leads there
};

// A place that is there for an event, and how much longer.
class UIEventMapWarpPoint : public UIWarpPoint {
public:
    void SetUp(const NorwendData::EventMapData& point);

private:
    Bound<Button> button{"button"};
    Bound<EventEndLabel> limitLabel{"limitLabel"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};  // of events that come back every week
};
