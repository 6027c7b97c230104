#include <algorithm>
#include <sstream>

#include "localworld/Levels.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/Records.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What developers tell the server to do, in words. None of it has an answer of its own.
class Commands : public Topic {
public:
    explicit Commands(Players& players) : Topic(players) { On(&DispatcherServer::debugcommand, &Commands::OnCommand); }

private:
    void OnCommand(Player& player, const std::string& text) {
        std::istringstream words(text);
        std::string subject, what;
        std::uint64_t first = 0, second = 0;
        std::int64_t third = 0;
        words >> subject >> what >> first >> second >> third;
        const std::string command = subject + ' ' + what;
        if (command == "item get" && first)
            GiveRewards(player, {{first, static_cast<std::uint32_t>(second)}});
        else if (command == "flag set")
            player.SetFlag(first, second, third);
        else if (command == "quest param")
            SetProgress(player, first, second, static_cast<std::uint32_t>(third));
        else if (command == "character alllevel")
            for (auto& character : player.belongings.inventory.character.characters)
                SetLevel(character, first);
    }
    static void SetProgress(Player& player, std::uint64_t code, std::uint64_t index, std::uint32_t value) {
        constexpr std::size_t kMost = 8;
        for (auto& quest : player.quests)
            if (quest.code == code && index < kMost) {
                quest.param.resize(std::max<std::size_t>(quest.param.size(), index + 1));
                quest.param[index] = value;
                player.sender.A2C_update_order_quest({quest});
            }
    }
    static void SetLevel(characterinformation_struct& character, std::uint64_t level) {
        const auto data = WorldTables().CharacterTable.Find(character.code);
        if (!data)
            return;
        for (const auto& entry : WorldTables().CharacterExpTable.Find(data->expCode))
            if (entry.value->level == level)
                SetExperience(character, *data, entry.value->totalExp);
    }
};
TOPIC(Commands);

}  // namespace LocalWorld
