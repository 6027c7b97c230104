#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Assets.h"

// Pictures for icons that nobody has drawn, by what the tables say of the icon: a portrait of the body that somebody
// has, a thing or a sign by its name. They are drawn beside the game and kept on disk; until then the picture is empty.
namespace Icons {

Shared<Asset> Make(std::string_view path);       // ".../3_2001.png": type and code of the icon
Shared<Asset> MakeThing(std::string_view path);  // ".../chest.png": what lies in content/Things, with nothing behind it

struct Known {
    std::uint32_t type, code;
    std::string name;  // of the first row that has it
};
std::vector<Known> All();  // of the world's tables

}  // namespace Icons
