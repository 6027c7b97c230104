/*
 * Receives the server's field and stasis texts, resolves those that name an entry of the string
 * table, and raises them as events. Both kinds pass through GetCollectMessage. A stasis text is
 * also kept, and an empty one takes the same path to clear it.
 */
#include "FieldMessageModel.h"

#include <algorithm>

#include "masterdata/StringTableHelper.h"
#include "protocol/DispatcherClient.h"

namespace Norwend::Models {

FieldMessageModel::FieldMessageModel() {
    On(&DispatcherClient::A2C_field_message, &FieldMessageModel::OnField);
    On(&DispatcherClient::A2C_stasis_message, &FieldMessageModel::OnStasis);
}

void FieldMessageModel::OnStasis(const std::string& text) {
    StasisMessage = GetCollectMessage(text);
    OnStasisMessage.Raise(StasisMessage);
}

// A number that isn't one is left empty.
std::string FieldMessageModel::GetCollectMessage(const std::string& text) {
    if (text.find("strtable") == text.npos)
        return text;
    const auto slash = text.find('/');
    // Without a slash the key starts at the text's beginning; without '$' or '>' it reaches to the
    // end.
    const std::size_t start = slash == text.npos ? 0 : slash + 1,
                      end = std::min(text.find_first_of("$>", start), text.size());
    std::string message = Zoz::StringTableHelper::Get(text.substr(start, end - start));
    int index = 0;
    // In "<strtable/KEY$12$3>" 12 replaces {0} and 3 replaces {1}; the '>' ends the loop.
    for (std::size_t from = end; from < text.size() && text[from] == '$'; ++index) {
        const auto to = text.find_first_of("$>", ++from);
        if (to == text.npos)
            break;  // it was cut off
        std::string number = text.substr(from, to - from);
        if (!std::all_of(number.begin(), number.end(), [](char c) { return c >= '0' && c <= '9'; }))
            number.clear();
        const std::string place = "{" + std::to_string(index) + "}";
        // Goes on behind the inserted number, so a place that occurs twice is filled twice.
        for (auto at = message.find(place); at != message.npos; at = message.find(place, at + number.size()))
            message.replace(at, place.size(), number);
        from = to;
    }
    return message;
}

}  // namespace Norwend::Models
