#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace Norwend::Network::mission_protocol {

// The names of enum_result_state, by value.
extern const std::map<std::uint32_t, std::string_view> kResultNames;

inline std::string ResultName(std::uint32_t result) {  // its number where it has no name
    const auto name = kResultNames.find(result);
    return name == kResultNames.end() ? std::to_string(result) : std::string(name->second);
}

}  // namespace Norwend::Network::mission_protocol
