#pragma once
#include <filesystem>
#include <memory>

#include "Event.h"
#include "Maths.h"
#include "Texture.h"

class Scene;

// The window that the player sees. Where there is no display, only what somebody wants a picture of is drawn.
class Screen {
public:
    Screen(const char* title, Vector2 size);  // throws when the machine has no graphics or fonts at all
    ~Screen();
    Screen(const Screen&) = delete;

    static bool HasDisplay();
    void PollEvents();  // mouse, fingers, keys and texts become input of the next frame; closing quits the game
    void Draw(Scene& scene);
    Texture TakePicture() const;                                // of the scene as it is now
    void SavePicture(const std::filesystem::path& file) const;  // as PNG
    // The same of the screen that is open, for whoever doesn't hold it; a game without one gives a blank picture.
    // Throws std::runtime_error when the file can't be written.
    static void SaveShown(const std::filesystem::path& file);
    static void SetFullScreen(bool full);  // of the screen that is open, where there is a display
    static inline Event<bool> onFocus;     // the player turns to its window, or to another one

private:
    struct Window;
    std::unique_ptr<Window> window_;
};
