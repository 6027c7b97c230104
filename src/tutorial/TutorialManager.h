#pragma once
#include <string_view>

namespace Norwend::Zoz {

// Which tutorials the player has seen, and what starts the next one.
class TutorialManager {
public:
    static bool IsTutorialEnd(std::string_view key);      // the player has been through it
    static void SendTutorialEnd(std::string_view key);    // he has been, from now on
    static void StartMenuTutorial(std::string_view key);  // a UserFlagKey; nothing when it has been seen
};

}  // namespace Norwend::Zoz
