#pragma once
#include "WaitOverlay.h"
#include "core/constants/WindowTag.h"

// The spinner while parts of the interface load.
class WaitUI : public WaitOverlay {
public:
    WindowTags GetTags() const override { return WindowTag::Common; }
};
