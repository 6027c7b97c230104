#pragma once
#include <optional>
#include <string>

namespace QuorveZodo::Mock {

// Texts that may be missing, as they are typed into a field: an empty field is no text, two quotes are the empty one.
struct ZodoMockExtensions {
    static constexpr const char* kEmpty = "\"\"";

    static std::string EscapeNull(const std::optional<std::string>& value) {
        return !value ? "" : value->empty() ? kEmpty : *value;
    }
    static std::optional<std::string> UnescapeNull(const std::string& field) {
        return field.empty() ? std::nullopt : std::optional(field == kEmpty ? "" : field);
    }
};

}  // namespace QuorveZodo::Mock
