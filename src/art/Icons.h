#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "art/MeshSketch.h"
#include "masterdata/Records.h"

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

// What an icon stands for: a row of any table.
struct Meaning {
    std::string record, name;
    const NorwendData::PersonTableData* person = nullptr;
    const NorwendData::AvatarItemData* avatarItem = nullptr;
    bool isSoul = false;  // an anima, which looks like the one it comes from
};
const Meaning* Find(std::uint32_t type, std::uint32_t code);  // null when no row has it

struct Drawing {
    MeshSketch sketch;
    MeshSketch::View view;
    MeshSketch::Ground ground;
    std::string subject;  // the same one has the same picture, whatever icon asks for it
};
Drawing DrawPerson(const NorwendData::PersonTableData& person, bool isSoul = false);

}  // namespace Icons
