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
    void SavePicture(const std::filesystem::path& file) const;  // PNG, of what was drawn last
    // The same of the screen that is open, for whoever doesn't hold it; a game without one gives a blank picture. A
    // frame is drawn by the time that EndOfFrame() comes. Throws std::runtime_error when the file can't be written.
    static void SaveShown(const std::filesystem::path& file);

private:
    struct Window;
    std::unique_ptr<Window> window_;
};
