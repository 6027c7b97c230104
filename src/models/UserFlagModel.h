#pragma once
#include <map>
#include <string_view>

#include "engine/Ptr.h"

namespace Norwend::Models {

// Numbers and bits that the server keeps for the account, by category and index.
class UserFlagCategory {
public:
    std::map<std::uint64_t, std::int64_t> Flags;  // by index
    std::int64_t GetValue(std::uint64_t index) const;
    bool GetFlag(std::string_view indexKey) const;  // the game settings tell index and bit of a key
    bool GetFlag(std::uint64_t index, std::uint32_t bitCount) const { return GetValue(index) >> (bitCount & 63) & 1; }
};

class UserFlagModel {
public:
    static Ptr<UserFlagCategory> GetCategory(std::string_view categoryKey);
    static Ptr<UserFlagCategory> GetCategory(std::uint64_t category);  // made when it isn't there
};

}  // namespace Norwend::Models
