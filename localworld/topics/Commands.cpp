#include <algorithm>

#include "localworld/DeveloperCommand.h"
#include "localworld/Levels.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/NorwendDatabase.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What developers tell the server to do with the belongings of a player, his flags and his people. None of it has an
// answer of its own. What else they can tell is heard by the topic that it is about.
class Commands : public Topic {
public:
    explicit Commands(Players& players) : Topic(players) { On(&DispatcherServer::debugcommand, &Commands::OnCommand); }

private:
    void OnCommand(Player& player, const std::string& text) {
        using Code = std::uint64_t;
        const DeveloperCommand command(text);
        if (command.Is("item get", 2))
            Give(player, command.Number<Code>(0), command.Number<std::int64_t>(1));
        else if (command.Is("flag set", 3))
            player.SetFlag(command.Number<Code>(0), command.Number<Code>(1), command.Number<std::int64_t>(2));
        else if (command.Is("quest param", 3))
            SetProgress(player, command.Number<Code>(0), command.Number<Code>(1), command.Number(2));
        else if (command.Is("character alllevel", 1))
            for (auto& character : player.belongings.inventory.character.characters)
                SetLevel(character, command.Number<Code>(0));
    }
    static void Give(Player& player, std::uint64_t code, std::int64_t count) {
        constexpr std::int64_t kMostOfStack = 1'000'000'000, kMost = 1000;  // the others have a record each
        const std::int64_t most = WorldTables().StackedItemTable.Find(code) ? kMostOfStack : kMost;
        if (count > 0)
            GiveRewards(player, {{code, static_cast<std::uint32_t>(std::min(count, most))}});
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
