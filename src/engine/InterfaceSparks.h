#pragma once
// Only for ScreenPainter: what effects of an interface are drawn with.
#include <SDL2/SDL.h>

#include <functional>
#include <vector>

#include "Canvas.h"
#include "Effects.h"

class InterfaceSparks {
public:
    ~InterfaceSparks() { Canvas::Delete(shapes_); }

    // Calls `add` with the corners of each spark, in pixels of the screen. False when there are none.
    bool Add(const SeenEffect& effect, float alpha,
             const std::function<void(CanvasPicture*, const std::vector<SDL_Vertex>&)>& add);

private:
    CanvasPicture* shapes_ = nullptr;  // side by side, as Spark numbers them
};
