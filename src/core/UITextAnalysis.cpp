/*
 * Returns the text it is given, character for character, as a new string.
 */
#include "UITextAnalysis.h"

#include "engine/NotBuilt.h"

std::string UITextAnalysis::Analysis(std::string_view text, const TextAnalysis::OptionalArgs*) {
    NOT_BUILT("UITextAnalysis::Analysis");
    return std::string(text);
}
