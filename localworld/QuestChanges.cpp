#include "QuestChanges.h"

#include <algorithm>

#include "localworld/Rewards.h"

namespace LocalWorld {

using Blocks::BlockEventData;

// The last ferry and who steers it are there once the lamp at its pier burns; Orla's crate stands behind her once
// somebody knows where to look.
struct QuestChange {
    std::uint64_t person;
    std::uint32_t quest;
    int npc;  // 0: he comes as he was put there

    // Monsters and places elsewhere have the same numbers.
    bool IsOf(const BlockEventData& entry) const {
        return entry.Type == Blocks::BlockEventType::CHARACTER && entry.UniqueID == person;
    }
    BlockEventData Apply(BlockEventData entry) const {
        if (npc)
            entry.TypeID = npc;
        return entry;
    }
};
static constexpr QuestChange kChanges[] = {{8, 61, 0}, {21, 84, 27}, {23, 84, 0}, {24, 84, 0}};

bool QuestChanges::AreMadeBy(std::uint32_t quest) {
    return std::ranges::count(kChanges, quest, &QuestChange::quest);
}
std::optional<BlockEventData> QuestChanges::AsOfNow(Player& player, BlockEventData person) {
    for (const QuestChange& change : kChanges) {
        if (!change.IsOf(person))
            continue;
        if (HasEnded(player, change.quest))
            person = change.Apply(person);
        else if (!change.npc)
            return std::nullopt;
    }
    return person;
}
std::vector<BlockEventData> QuestChanges::After(std::uint32_t quest, std::uint32_t area, std::uint32_t block) {
    std::vector<BlockEventData> changed;
    for (const QuestChange& change : kChanges)
        for (const auto& entry : Blocks::In(area, block))
            if (change.quest == quest && change.IsOf(entry))
                changed.push_back(change.Apply(entry));
    return changed;
}

}  // namespace LocalWorld
