#pragma once
#include <vector>

#include "localworld/Players.h"
#include "masterdata/Forward.h"

namespace LocalWorld {

// The stories of heroes. Each chapter is a quest that leads to somebody, and is told there in a scene.
class Chapters {
public:
    using Chapter = NorwendData::CharacterStoryData;
    static constexpr std::uint64_t kProgress = 26;  // the category of flags that has the progress of each story

    static Ptr<const Chapter> Find(std::uint64_t code);
    static Ptr<const Chapter> OfQuest(std::uint32_t quest);             // null: it belongs to no story
    static bool HasHero(const Player& player, std::uint64_t baseCode);  // with any number of stars
    static std::vector<std::uint32_t> QuestsFor(const Player& player);  // of the chapters to which his heroes have come
    static void NoteTold(Player& player, std::uint32_t quest);          // where it is a chapter
};

}  // namespace LocalWorld
