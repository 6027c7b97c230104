#pragma once
#include <cstdint>
#include <map>
#include <string_view>

namespace Norwend::Network::mission_protocol {

// The names of enum_result_state, by value.
extern const std::map<std::uint32_t, std::string_view> kResultNames;

}  // namespace Norwend::Network::mission_protocol
