#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "KeyCode.h"
#include "Maths.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int finger = 0;
    Vector2 position{};  // in pixels of the screen, from its bottom left corner
    Vector2 delta{};     // since the last frame
    Vector2 start{};     // where it began
    TouchPhase phase = TouchPhase::Began;
};

// What the player's fingers, mouse, keys and pad do, as it stands for one frame.
namespace Input {

// ---- What the game asks. A touch that ended is still listed in the frame of its end.
const std::vector<Touch>& Touches();  // in the order that they began
const Touch* FindTouch(int finger);

bool IsHeld(KeyCode key);
bool WentDown(KeyCode key);  // in this frame
bool WentUp(KeyCode key);
bool IsAnyHeld();
KeyCode LowestHeld();  // NoKey when none is

Vector2 MousePosition();

// "Horizontal" and "Vertical" (-1 to 1, from arrows, letters or a pad), "Mouse X" and "Mouse Y" (moved in this frame),
// "Mouse ScrollWheel" (turned in this frame, upwards above 0), and what a pad has under other names.
float Axis(std::string_view name);
bool Button(std::string_view name);  // "Fire1", "Jump", "Submit", "ButtonA" and so on
const std::vector<std::string>& PadNames();

// What was written since the last frame, after its touches: letters, or one of these keys.
inline constexpr std::string_view kDeleteBack = "\b", kReturn = "\r", kSelectAll = "\x01";
const std::vector<std::string>& Typed();

// ---- What the screen, a script or a test tells, in the order of its happening. It shows at the next frame; what
// would undo something of the same frame waits for the one after, so that nobody misses a short press.
void TouchBegins(int finger, Vector2 position);
void TouchMoves(int finger, Vector2 position);
void TouchEnds(int finger, bool cancelled = false);
void KeyGoesDown(KeyCode key);  // mouse buttons too
void KeyGoesUp(KeyCode key);
void Types(std::string_view text);
void MouseMoves(Vector2 position);
void WheelTurns(float steps);
void PadMoves(std::string_view axis, float value);
void PadButton(std::string_view name, bool down);
void PadsAre(std::vector<std::string> names);
void ReleaseAll();  // the program lost the player's attention

}  // namespace Input

// What the game wants of the mouse pointer; the screen follows it.
namespace Cursor {
bool IsVisible();
void SetVisible(bool visible);
bool IsLocked();  // stays where it is; its movements still count
void SetLocked(bool locked);
}  // namespace Cursor
