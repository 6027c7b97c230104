#pragma once
#include "masterdata/TextAnalysis.h"

// The commands that texts of the game may hold, and what they stand for: names of items, places, people and quests,
// other texts, the time to the next special weather. What isn't there gives nothing.
struct UITextAnalysis {
    // `args` name the quest of a quest's text.
    static std::string Analysis(std::string_view text, const TextAnalysis::OptionalArgs* args = nullptr);
    static std::string AnalysisCommand(std::string_view word, const TextAnalysis::OptionalArgs* args);
    // At most so many characters, the last of them "…"; 0 is no limit.
    static std::string LengthLimit(const std::string& text, int limit);
};
