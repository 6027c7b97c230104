#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/Values.h"

namespace YaJson {

// JSON where texts are bytes, "\x41" among them. Decoding takes one value from the start and leaves the rest; it knows
// no objects, which only encoding writes.
struct Value;
using Array = std::vector<Value>;
using Pairs = std::vector<std::pair<Value, Value>>;
struct Bytes {
    std::string bytes;  // written byte by byte, read from any text
    bool operator==(const Bytes&) const = default;
};
struct Value : std::variant<Norwend::Network::Unit, bool, std::int64_t, std::uint64_t, double, std::string, Bytes,
                            Array, Pairs> {
    using variant::variant;
};

struct Json {
    // The value and the text behind it. Throws std::invalid_argument for what is none.
    static std::pair<Value, std::string_view> Decode(std::string_view json);
    static std::string Encode(const Value& value);  // a whole text: throws for anything but an array or pairs
    static std::string EncodeValue(const Value& value);
};

}  // namespace YaJson
