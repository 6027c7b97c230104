#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "protocol/Enums.h"
#include "protocol/chatmessagedata_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Type = enum_chattype;

// What players say to each other: everybody whom it is meant for hears it but the speaker, whose own window has it
// already.
class Chat : public Topic {
public:
    explicit Chat(Players& players) : Topic(players, "chat") {
        On(&DispatcherServer::C2A_send_chat_message, &Chat::OnMessage);
        On(&DispatcherServer::C2A_send_chat_message_by_id, &Chat::OnWhisper);
        On(&DispatcherServer::C2A_request_get_chat_icon, &Chat::OnGetIcon);
        On(&DispatcherServer::C2A_request_set_chat_icon, &Chat::OnSetIcon);
        Line("say TEXT", "somebody says it to everybody", &Chat::Say);
        Line("whisper TEXT", "somebody whispers it to everybody", &Chat::Whisper);
        Line("news TEXT", "it runs across everybody's screen", &Chat::SayNews);
        Line("many COUNT", "so many lines come at once", &Chat::SayMany);
    }

private:
    chatmessage_icon_struct IconOf(std::uint32_t account) {
        if (const auto chosen = FindResident(account) ? chatmessage_icon_struct() : players.Find(account).chatIcon;
            chosen.code)
            return chosen;
        return FaceOf(players.LeaderOf(account).code);
    }
    chatmessagedata_struct LineOf(std::uint32_t account, std::uint32_t type, const std::string& message) {
        chatmessagedata_struct line;
        line.chattype = type;
        line.tolkerid = account;
        line.tolkername = players.NameOf(account);
        line.tolkerobjectid = FindResident(account) ? 0 : players.Find(account).ObjectId();
        line.message = message;
        line.icon = IconOf(account);
        return line;
    }

    void OnMessage(Player& player, std::uint32_t type, const std::string& message, const std::string&) {
        const Guild* guild = players.guilds.Of(player.id);
        const bool isAlone = (type == Type::guild && !guild) || (type == Type::party && !player.party);
        player.sender.A2C_send_chat_message(isAlone ? enum_result_state::error_invalid : 0, type, message);
        if (isAlone)
            return;
        for (Player* other : players.Connected())
            if (other != &player && (type != Type::guild || players.guilds.Of(other->id) == guild) &&
                (type != Type::party || other->party == player.party) &&
                (type != Type::normal || other->area == player.area))
                other->sender.A2C_recv_chat_messsage({LineOf(player.id, type, message)});
    }

    void OnWhisper(Player& player, std::uint32_t type, const std::string& message, std::uint32_t target) {
        if (FindResident(target))
            return After(1.5, [=, this, id = player.id] {
                players.Find(id).sender.A2C_recv_chat_messsage(
                    {LineOf(target, type, "I hear you. Let us meet at the harbor.")});
            });
        for (Player* other : players.Connected())
            if (other->id == target)
                return other->sender.A2C_recv_chat_messsage({LineOf(player.id, type, message)});
        player.sender.A2C_send_chat_wisper_error(enum_result_state::error_player_not_found, target);
    }

    void OnGetIcon(Player& player, std::uint32_t) { player.sender.A2C_response_get_chat_icon(IconOf(player.id)); }
    void OnSetIcon(Player& player, const chatmessage_icon_struct& icon) { player.chatIcon = icon; }

    // ---- What the world itself says
    void Tell(const chatmessagedata_struct& line) {
        for (Player* player : players.Connected())
            player->sender.A2C_recv_chat_messsage({line});
    }
    void Say(std::istream& rest) { SayAs(Type::normal, rest); }
    void Whisper(std::istream& rest) { SayAs(Type::wisper, rest); }
    void SayNews(std::istream& rest) { SayAs(Type::news, rest); }
    void SayAs(std::uint32_t type, std::istream& rest) {
        std::string text;
        std::getline(rest >> std::ws, text);
        Tell(LineOf(kResidents[0].id, type, text));
    }
    void SayMany(std::istream& rest) {
        int count = 0;
        rest >> count;
        for (int i = 1; i <= count; ++i)
            Tell(LineOf(kGuildPeople[i % 8].id, Type::shut, "This is line " + std::to_string(i) + " of many."));
    }
};
TOPIC(Chat);

}  // namespace LocalWorld
