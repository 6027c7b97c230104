#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Attacks that follow each other when the player taps in time.

namespace Norwend::Zoz {

struct ContinuousParam {
    std::uint32_t actionID = 0;
    float inputStartTime = 0, inputTime = 0, directInputTime = 0, autoInputTime = 0, waitStartTime = 0, waitTime = 0;
};

struct ContinuousAction {
    std::uint32_t continuousID = 0;
    std::vector<ContinuousParam> list_ContinuousParam;
};

struct ContinuousDataLoader {
    // Lines of a table: "i,7" begins an action, "p,1001,0,0.5,…" is a step of it, "#" begins a comment. Throws
    // std::runtime_error for a number that can't be read.
    static std::vector<ContinuousAction> Read(const std::vector<std::string>& lines);
    static std::vector<ContinuousAction> LoadCSVContinuousActionObject(const std::string& fileName);
};

}  // namespace Norwend::Zoz
