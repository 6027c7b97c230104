#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/Records.h"
#include "protocol/chatmessagedata_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What players say to each other: everybody hears it but the speaker, whose own window has it already.
class Chat : public Topic {
public:
    explicit Chat(Players& players) : Topic(players, "chat") {
        On(&DispatcherServer::C2A_send_chat_message, &Chat::OnMessage);
        Line("say TEXT", "somebody says it to everybody", &Chat::Say);
    }

private:
    void OnMessage(Player& player, std::uint32_t type, const std::string& message, const std::string&) {
        chatmessagedata_struct line;
        line.chattype = type;
        line.tolkerid = player.id;
        line.tolkername = player.ShownName();
        line.tolkerobjectid = 1'000'000 + player.id;
        line.message = message;
        const auto character =
            WorldTables().CharacterTable.Find(player.belongings.inventory.character.characters.front().code);
        const auto person = character ? WorldTables().PersonTable.Find(character->personCode) : nullptr;
        if (person && person->icon)
            line.icon = {static_cast<std::uint32_t>(person->icon->type), person->icon->code, 0, 0};
        for (Player* other : players.Connected())
            if (other != &player)
                other->sender.A2C_recv_chat_messsage({line});
    }
    void Say(std::istream& rest) {
        chatmessagedata_struct line;
        line.chattype = 6;  // to all around
        line.tolkerid = kResidents[0].id;
        line.tolkername = kResidents[0].name;
        std::getline(rest >> std::ws, line.message);
        for (Player* player : players.Connected())
            player->sender.A2C_recv_chat_messsage({line});
    }
};
TOPIC(Chat);

}  // namespace LocalWorld
