#pragma once
// Only for ScreenPainter: effects that stand in an interface, over all its widgets.
#include <SDL2/SDL.h>

#include <functional>
#include <vector>

#include "Canvas.h"
#include "Effects.h"

class InterfaceSparks {
public:
    ~InterfaceSparks() { Canvas::Delete(shapes_); }

    // Calls `add` with the corners of each spark, in pixels of the screen. False when there are none.
    bool Add(const std::function<void(CanvasPicture*, const std::vector<SDL_Vertex>&)>& add);

private:
    CanvasPicture* shapes_ = nullptr;  // side by side, as Spark numbers them
};
