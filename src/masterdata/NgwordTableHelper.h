#pragma once
#include <string>
#include <string_view>

class InputField;

namespace Norwend::Zoz {

// Checks of what players type.
struct NgwordTableHelper {
    static std::string AnalysisNGWord(std::string text);  // each forbidden word by its own replacement
    static std::string ReplaceNGWord(std::string text, std::string_view replacement);
    static bool IsNameContainNGWord(std::string_view name);
    static std::string CleanName(std::string_view name);  // what a name field keeps of what was typed
    static void OnUpdateNameField(InputField& field);     // while the player types
    static bool CheckWebErrorWord(std::string_view text) { return text.find_first_of(";&%") != text.npos; }
    static std::string AnalysisWebErrorWord(std::string text);
};

}  // namespace Norwend::Zoz
