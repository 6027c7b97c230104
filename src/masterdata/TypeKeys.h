#pragma once
#include "masterdata/WireType.h"

// Both files number the types that they know: records, enumerations and the entries of maps.

namespace NorwendData {

struct TypeKey {
    std::uint8_t file;  // 1 or 2
    std::int32_t key;
    const char* name;      // as in the schema
    const WireType* type;  // null for what no file holds; a record has its RecordType in it
};
extern const TypeKey kTypeKeys[];
extern const std::size_t kTypeKeyCount;

// Null when there is none. Records that derive from one share its key, which means the base.
const TypeKey* FindType(int file, std::int32_t key);
std::int32_t KeyOfType(int file, std::string_view name);  // -1 when there is none

}  // namespace NorwendData
