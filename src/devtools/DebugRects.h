#pragma once
#include "devtools/DebugOverlay.h"

class MapPicture;

// The edges of all places of the field where something happens, with their numbers and what that is.
class DebugRects : public DebugOverlay<DebugRects> {
    void OnLateFrame() override;
    Bound<MapPicture> picture{"picture"};
};
