#pragma once
#include <chrono>
#include <functional>
#include <string>

// The phone's native part: the player's credential, the store, links into the game and a log. It is reached through the
// classes of engine/Java.h alone, and answers on a thread of its own, as a phone does.
namespace Phone {

// Does a job on the phone's thread, one after another.
void Do(std::function<void()> job);
void DoLater(std::chrono::milliseconds delay, std::function<void()> job);

std::string VendorId();                                        // of this device: made once, at random
void Log(const std::string& tag, const std::string& message);  // never with a secret; any thread

}  // namespace Phone
