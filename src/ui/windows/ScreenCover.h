#pragma once

class SceneObject;
class Sprite;

// The panel depths of what lies over the whole screen, on the highest layer of the interface. What asks the player lies
// above all that lets him wait.
namespace ScreenCover {
inline constexpr int kWaitDepth = 1000, kLoadingDepth = 2500, kFadeDepth = 3000, kDialogDepth = 4000;
}

// What the player is to look at lies over the loading screen while there is one, else below the dialogs.
void LieOverLoading(SceneObject& window);

// A dark sheet behind all else of a window that takes every touch of the screen.
Sprite& AddScreenCover(SceneObject& window, float darkness);
