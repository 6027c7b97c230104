#pragma once
#include <string_view>

namespace Norwend::Zoz {

// Which tutorials the player has seen, and what starts the next one.
class TutorialManager {
public:
    static void StartMenuTutorial(std::string_view key);  // a UserFlagKey; nothing when it has been seen
};

}  // namespace Norwend::Zoz
