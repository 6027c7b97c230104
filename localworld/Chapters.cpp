/*
 * Works out which story quests a player can have now and keeps how far each story has been told.
 * Progress is one number per story, kept among the player's flags: NoteTold raises it once a
 * chapter's quest has been told, and QuestsFor compares it with the chapters' values to find the
 * next one. Both read the static tables, while only the player carries state.
 */
#include "localworld/Chapters.h"

#include <algorithm>

#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/quest_list_flag.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::quest_list_flag;

Ptr<const Chapters::Chapter> Chapters::Find(std::uint64_t code) {
    // By reference down to the chapter, as its address in the table is what the caller gets.
    for (const auto& [hero, chapters] : WorldTables().CharacterStoryTable)
        for (const Chapter& chapter : chapters)
            if (chapter.code == code)
                return &chapter;
    return nullptr;
}
Ptr<const Chapters::Chapter> Chapters::OfQuest(std::uint32_t quest) {
    for (const auto& [code, quests] : WorldTables().CharacterStoryActiveQuestTable)
        if (quests.Contains(quest))
            return Find(code);
    return nullptr;
}

// A flag that was never set counts as 0, so a chapter whose value is 0 needs no telling.
static std::int64_t FlagOf(const Player& player, std::uint64_t category, std::uint64_t index) {
    const auto flags = player.belongings.flags.find(category);
    if (flags == player.belongings.flags.end())
        return 0;
    const auto flag = flags->second.find(index);
    return flag == flags->second.end() ? 0 : flag->second;
}
bool Chapters::HasHero(const Player& player, std::uint64_t baseCode) {
    return std::ranges::any_of(player.belongings.inventory.character.characters, [=](const auto& character) {
        const auto data = WorldTables().CharacterTable.Find(character.code);
        return data && data->baseCharacterCode == baseCode;
    });
}

// The next one takes the place of its quest, which ends a moment after it has been told.
static bool HasEnded(const Player& player, const Chapters::Chapter& chapter) {
    const auto own = WorldTables().CharacterStoryActiveQuestTable.Find(chapter.code);
    // With values 1, 2, 3 and a flag of 2, the first two have ended and 3 is next; but while a
    // quest of 2 is still at get_bounty, 2 stays the choice.
    return chapter.value <= FlagOf(player, Chapters::kProgress, chapter.index) &&
           std::ranges::none_of(player.quests, [&](const auto& quest) {
               return quest.stateflag == quest_list_flag::get_bounty && own.Contains(quest.code);
           });
}
std::vector<std::uint32_t> Chapters::QuestsFor(const Player& player) {
    std::vector<std::uint32_t> quests;
    for (const auto& [hero, chapters] : WorldTables().CharacterStoryTable) {
        Ptr<const Chapter> next;
        // Lowest value wins, whatever the table's order; of equals, the first one.
        for (const Chapter& chapter : chapters)
            if (!chapter.type && !HasEnded(player, chapter) && (!next || chapter.value < next->value))
                next = &chapter;
        if (next && HasHero(player, hero))
            std::ranges::copy(WorldTables().CharacterStoryActiveQuestTable.Find(next->code),
                              std::back_inserter(quests));
    }
    return quests;
}

void Chapters::NoteTold(Player& player, std::uint32_t quest) {
    const auto chapter = OfQuest(quest);
    // Only ever raised, so telling an earlier chapter again takes no progress away.
    if (chapter && FlagOf(player, kProgress, chapter->index) < chapter->value)
        player.SetFlag(kProgress, chapter->index, chapter->value);
}

}  // namespace LocalWorld
