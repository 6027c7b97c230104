#pragma once
#include <cstdint>

// Only for the writer and the reader of stored objects: the numbers of MS-NRBF that replay files use.

namespace Norwend::Network::object_format {

enum Record : std::uint8_t {
    kHeader = 0,
    kObject = 1,  // of a class that an earlier object has described
    kPlatformObjectUntyped = 2,
    kObjectUntyped = 3,
    kPlatformObjectTyped = 4,
    kObjectTyped = 5,
    kArray = 7,
    kReference = 9,
    kNull = 10,
    kEnd = 11,
    kLibrary = 12,
    kPrimitiveArray = 15,
};

enum Member : std::uint8_t { kPrimitiveMember = 0, kObjectMember = 4, kPrimitiveArrayMember = 7 };

inline constexpr std::uint8_t kOneDimension = 0;

}  // namespace Norwend::Network::object_format
