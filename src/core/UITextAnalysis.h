#pragma once
#include "TextAnalysis.h"

// The commands that texts of the game may hold, and what they stand for.
struct UITextAnalysis {
    static std::string Analysis(std::string_view text, const TextAnalysis::OptionalArgs* args = nullptr);
};
