#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/Mesh.h"

// Small things that are carried, owned or meant by a sign: the shapes in content/Things. names.txt tells which of them
// a name speaks of, so that a new item has its picture and its model as soon as it has a name.
namespace Things {

struct Thing {
    std::string file;                     // without its folder and ending
    std::optional<std::uint32_t> accent;  // else the file's own
};
std::optional<Thing> ByName(std::string_view name);
Shared<Mesh> Load(const Thing& thing);  // null without such a file

// What somebody holds: by the item that has this model, else always the same for the same number.
Thing ByModel(std::uint32_t modelId);

}  // namespace Things
