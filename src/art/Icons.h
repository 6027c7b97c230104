#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "art/MeshSketch.h"
#include "masterdata/Forward.h"

class Texture;

// Pictures for icons that nobody has drawn, by what the tables say of the icon: a portrait of the body that somebody
// has, a thing or a sign by its name. They are drawn beside the game and kept on disk; until then the picture is empty.
namespace Icons {

Shared<Asset> Make(std::string_view path);       // ".../3_2001.png": type and code of the icon
Shared<Asset> MakeThing(std::string_view path);  // ".../chest.png": what lies in content/Things, with nothing behind it
Shared<Texture> Large(const Shared<Texture>& icon);  // for a whole screen; one out of a file stays as it is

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
    std::uint32_t facility = 0;                  // the model of what stands aboard a wagon
    bool isSoul = false;                         // an anima, which looks like the one it comes from
    bool isFrame = false, isDecoration = false;  // lies over the picture of a player
};
const Meaning* Find(std::uint32_t type, std::uint32_t code);  // null when no row has it

struct Drawing {  // its picture is kept until any of this changes
    MeshSketch sketch;
    MeshSketch::View view;
    MeshSketch::Ground ground;
};
Drawing DrawPerson(const NorwendData::PersonTableData& person, bool isSoul = false);

// What a player has chosen for his own character.
struct Face {
    bool isWoman = false;
    int face = 1, hair = 1, eyes = 1;  // the numbers of the parts
    std::uint32_t hairColor = 0;       // its code
    std::optional<int> costume{};      // what he wears; none: what belongs to the portrait
    auto operator<=>(const Face&) const = default;
};
void SetOwnFace(const Face& face);  // the player's: his portraits look so, also those that are seen already
using Clothes = std::map<std::uint32_t, std::uint32_t>;  // the body that somebody wears, by his usual one
void SetClothes(const Clothes& clothes);                 // of the player's heroes: theirs look so, too
// Where the portrait shows the player, one of somebody else with this face; without one he has a plain one. Heroes wear
// their usual clothes.
Shared<Texture> OfOther(const Shared<Texture>& portrait, const std::optional<Face>& face);
// The player or his hero in the clothes that belong to the portrait, whatever he wears.
Shared<Texture> InItsClothes(const Shared<Texture>& portrait);

}  // namespace Icons
