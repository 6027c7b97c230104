#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// An enumeration from 0 on whose members know their names: services and stores send them as texts.
#define NAMED_CODES(Type, ...)                      \
    enum class Type : std::int32_t { __VA_ARGS__ }; \
    inline std::string_view MembersOf(Type) {       \
        return #__VA_ARGS__;                        \
    }

namespace QuorveZodo {

std::string NameAt(std::string_view list, int index);
std::optional<int> IndexOf(std::string_view list, std::string_view name);
std::string ToCodeName(std::string name);  // "auth/device_revoked" becomes AUTH_DEVICE_REVOKED

template <class TEnum>
std::string NameOf(TEnum code) {
    return NameAt(MembersOf(code), static_cast<int>(code));
}
template <class TEnum>
std::optional<TEnum> CodeNamed(std::string_view name) {
    const auto index = IndexOf(MembersOf(TEnum()), name);
    return index ? std::optional(static_cast<TEnum>(*index)) : std::nullopt;
}
// The code of a failure that somebody names: UNKNOWN when nobody knows it, and never a success.
template <class TEnum>
TEnum FailureNamed(std::string_view codeName) {
    const auto code = CodeNamed<TEnum>(codeName);
    return code && *code != TEnum::SUCCESS ? *code : TEnum::UNKNOWN;
}

}  // namespace QuorveZodo
