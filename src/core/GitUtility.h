#pragma once
#include <optional>
#include <string>

// Where the working copy stands that a developer's tool runs in. Nothing, with a line in the log, when git can't tell.
struct GitUtility {
    static std::optional<std::string> GetLocalBranch();
    // The version number in the name of the branch that this one follows; empty when it has none.
    static std::optional<std::string> GetTrackingBranch();
    static std::optional<std::string> GetLocalCommitID();
    static std::optional<std::string> GetHeadShortCommitHash();
};
