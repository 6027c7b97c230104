/*
 * Looks through the whole of kTypeKeys from its start, once by key and once by name, within one
 * file's numbering.
 */
#include "TypeKeys.h"

#include <algorithm>

namespace NorwendData {

const TypeKey* FindType(int file, std::int32_t key) {
    const auto end = kTypeKeys + kTypeKeyCount;
    const auto found = std::find_if(kTypeKeys, end, [&](const TypeKey& type) {
        // Derived records carry the key of their base; without this test, whichever of them stood
        // first would be found.
        const bool isDerived = type.type && type.type->record && type.type->record->base;
        return type.file == file && type.key == key && !isDerived;
    });
    return found == end ? nullptr : found;
}

std::int32_t KeyOfType(int file, std::string_view name) {
    for (std::size_t i = 0; i < kTypeKeyCount; ++i)
        if (kTypeKeys[i].file == file && kTypeKeys[i].name == name)
            return kTypeKeys[i].key;
    return -1;
}

}  // namespace NorwendData
