#pragma once
#include <initializer_list>
#include <string>

#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"

namespace Norwend::Models {

// What the player reads when a server refuses: the text of the result's key, else the default one with the result in
// place of {0}.
//
//     TextOfResult(result, {{enum_result_state::error_maintenance, "DIC_ERROR_MAINTENANCE"}},
//     "DIC_ERROR_COMMUNICATION");
struct ResultText {
    std::uint32_t result;
    const char* key;
};
inline std::string TextOfResult(std::uint32_t result, std::initializer_list<ResultText> texts, const char* defaultKey) {
    for (const ResultText& text : texts)
        if (text.result == result)
            return Zoz::StringTableHelper::Get(text.key);
    return FormatText(Zoz::StringTableHelper::Get(defaultKey), result);
}

// Whether the server has refused; then the player reads so. For whatever has no texts of its own:
//
//     if (TellRefusal(result))
//         return;
bool TellRefusal(std::uint32_t result);

}  // namespace Norwend::Models
