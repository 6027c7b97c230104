#pragma once
#include <filesystem>
#include <memory>

#include "Maths.h"

class Scene;

// The window that the player sees, or, where there is no display, a picture of the same size.
class Screen {
public:
    Screen(const char* title, Vector2 size);  // throws when the machine has no graphics or fonts at all
    ~Screen();
    Screen(const Screen&) = delete;

    static bool HasDisplay();
    void PollEvents();  // mouse, fingers, keys and texts become input of the next frame; closing quits the game
    void Draw(Scene& scene);
    void SavePicture(const std::filesystem::path& file);  // PNG, of what was drawn last

private:
    struct Window;
    std::unique_ptr<Window> window_;
};
