#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>

namespace Norwend::Models {

// What the player reads when a server refuses: the feature's own words for this result, if it has some, else its
// default ones, with the result in place of {0}. Where it has none either, those that all share for this error.
//
//     TextOfResult(result, {{enum_result_state::error_war_not_season, "DIC_WAR_DEFENSE_DECK_SV_ERROR_NOT_SEASON"}},
//                  "DIC_WAR_DEFENSE_DECK_SV_ERROR");
struct ResultText {
    std::uint32_t result;
    const char* key;
};
using ResultTexts = std::initializer_list<ResultText>;
std::string TextOfResult(std::uint32_t result, ResultTexts texts = {}, const char* defaultKey = nullptr);

// Whether the server has refused; then the player reads why:
//
//     if (TellRefusal(result))
//         return;
bool TellRefusal(std::uint32_t result, ResultTexts texts = {}, const char* defaultKey = nullptr);
// Whether nothing can be asked for now; then the player reads that.
bool TellIfOffline();

}  // namespace Norwend::Models
