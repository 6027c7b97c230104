#pragma once
#include "core/NorwendBehaviour.h"

// What the authors of a map move about: its way points and the lines between them. WayPointSystem reads them.

class EditWayPoint : public NorwendBehaviour {
public:
    std::int32_t Index = 0;  // its number on the map; it stands where its object is
    bool IsLineEffectEnd = false;
};

class EditWayLine : public NorwendBehaviour {
public:
    enum class LineMode { Both, OneWay_StartToEnd, OneWay_EndToStart, Delete };
    Ref<EditWayPoint> StartPoint, EndPoint;
    LineMode Mode = LineMode::Both;
};
