#pragma once
#include "core/NorwendBehaviour.h"

class MapPicture;

// The edges of all places of the field where something happens, with their numbers and what that is.
class DebugRects : public NorwendBehaviour {
public:
    static void Show(bool isShown);

private:
    void OnLateFrame() override;
    Bound<MapPicture> picture{"picture"};
};
