/*
 * Carries chat lines between the connected players and has residents speak up when a player would
 * get no reply. Lines are stamped by LineOf, and those passed through Tell or Keep also go into
 * the player's heard list, which OnArrival sends again once an area is ready. OnLogin must have
 * noted the player in comers_ before that, or he gets only part of the list. Replies from
 * residents run later through After, so they carry an id and look the player up again. The
 * counters for time and answers are shared by all players.
 */
#include <algorithm>

#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/SmallTalk.h"
#include "localworld/Topic.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Type = enum_chattype;

// What players say to each other: everybody whom it is meant for hears it but the speaker, whose own window has it
// already. Each finds the last lines again when he comes back, and whoever is alone has somebody to talk with.
class Chat : public Topic {
public:
    explicit Chat(Players& players) : Topic(players, "chat") {
        On(&DispatcherServer::C2A_send_chat_message, &Chat::OnMessage);
        On(&DispatcherServer::C2A_send_chat_message_by_id, &Chat::OnWhisper);
        On(&DispatcherServer::C2A_request_get_chat_icon, &Chat::OnGetIcon);
        On(&DispatcherServer::C2A_request_set_chat_icon, &Chat::OnSetIcon);
        On(&DispatcherServer::C2A_end_area_initialize, &Chat::OnArrival);
        players.OnLogin.Add(this, &Chat::OnLogin);
        // One call is enough, for SayInPassing sets its own next turn each time it runs.
        After(kPause, [this] { SayInPassing(); });
        Line("say TEXT", "somebody says it to everybody", &Chat::Say);
        Line("whisper TEXT", "somebody whispers it to everybody", &Chat::Whisper);
        Line("news TEXT", "it runs across everybody's screen", &Chat::SayNews);
        Line("many COUNT", "so many lines come at once", &Chat::SayMany);
    }

private:
    static constexpr double kPause = 150, kThink = 3;  // seconds

    chatmessagedata_struct LineOf(std::uint32_t account, std::uint32_t type, const std::string& message) {
        chatmessagedata_struct line = LocalWorld::LineOf(players, account, type, message);
        // Times rise strictly over all lines, whoever speaks. If the last was 1000 and the clock
        // still says 1000, this one gets 1001; if the clock says 1005, it gets 1005. A burst may
        // run ahead of the clock, and later lines then count on from there.
        line.time = lastTime_ = std::max(line.time, lastTime_ + 1);  // clients drop a second one of the same moment
        return line;
    }
    // His device keeps what is whispered to him.
    static void Keep(Player& player, chatmessagedata_struct line) {
        constexpr std::size_t kMost = 30;
        if (line.chattype == Type::wisper || line.chattype == Type::news)
            return;
        // The parameter is a copy, so the line that Tell sends afterwards still has its value.
        line.tolkerobjectid = 0;  // it isn't said again
        // The oldest goes first: a list of 30 drops to 29 and the new line makes it 30 again,
        // still in the order of arrival.
        if (player.heard.size() >= kMost)
            player.heard.erase(player.heard.begin());
        player.heard.push_back(line);
    }
    static void Tell(Player& player, const chatmessagedata_struct& line) {
        Keep(player, line);
        player.sender.A2C_recv_chat_messsage({line});
    }
    // Later on his client still has what was said around him and in his party.
    void OnLogin(Player& player) { comers_.insert(player.id); }
    void OnArrival(Player& player) {
        // Works on a copy, because the filter below must not take anything out of what is kept for
        // the next login.
        auto lines = player.heard;
        if (!comers_.erase(player.id))
            std::erase_if(
                lines, [](const auto& line) { return line.chattype == Type::normal || line.chattype == Type::party; });
        if (!lines.empty())
            player.sender.A2C_recv_chat_messsage(lines);
    }

    void OnMessage(Player& player, std::uint32_t type, const std::string& message) {
        const Guild* guild = players.guilds.Of(player.id);
        // This must be settled before the loop below. Two players without a guild both have null
        // there, and two without a party would compare equal as well, so strangers would hear each
        // other as if they belonged together.
        const bool isAlone = (type == Type::guild && !guild) || (type == Type::party && !player.party);
        player.sender.A2C_send_chat_message(isAlone ? enum_result_state::error_invalid : 0, type, message);
        if (isAlone)
            return;
        const chatmessagedata_struct line = LineOf(player.id, type, message);
        // The speaker is skipped in the loop, so his own line has to be kept here to be among
        // those he gets back on arrival.
        Keep(player, line);
        bool isHeard = false;
        // Each condition binds only its own type and lets the others pass. A line of type shut
        // meets none of them and reaches everybody, while a normal one stops at the edge of the
        // area.
        for (Player* other : players.Connected())
            if (other != &player && (type != Type::guild || players.guilds.Of(other->id) == guild) &&
                (type != Type::party || other->party == player.party) &&
                (type != Type::normal || other->area == player.area)) {
                Tell(*other, line);
                isHeard = true;
            }
        // Normal and shut lines always find an answer when nobody heard them, guild and party
        // lines only if there are residents among the mates. The task copies the text and the id,
        // since the references end with this call.
        if (!isHeard && (type == Type::normal || type == Type::shut || !MatesOf(player, type).empty()))
            After(kThink, [=, this, id = player.id] { Answer(players.Find(id), type, message); });
    }

    // ---- Those whom nobody plays

    static const Resident& Talker(std::size_t turn) { return kResidents[turn % std::size(kResidents)]; }

    // Those of his guild, or who travel with him: they answer him there.
    std::vector<std::uint32_t> MatesOf(const Player& player, std::uint32_t type) {
        if (type == Type::normal || type == Type::party)
            return player.fellows;
        // Types other than guild leave this empty, and so does a guild made up of players alone.
        std::vector<std::uint32_t> mates;
        if (const Guild* guild = type == Type::guild ? players.guilds.Of(player.id) : nullptr)
            for (const auto& member : guild->members)
                if (FindResident(member.account_id))
                    mates.push_back(member.account_id);
        return mates;
    }
    void Answer(Player& player, std::uint32_t type, const std::string& message) {
        // Asked anew, since three seconds have gone by. For normal and shut an empty list is fine:
        // any resident may answer then.
        const auto mates = MatesOf(player, type);
        if (mates.empty() && (type == Type::party || type == Type::guild))  // they have parted meanwhile
            return;
        // Mates outside a guild can only be fellows, as MatesOf gives none for shut.
        const bool isFellow = !mates.empty() && type != Type::guild;
        const bool isApart = isFellow && player.FellowsHere().empty();
        const std::string answer = isApart ? "I'm still outside. Tell me all about it later!"
                                           : AnswerTo(message, player.ShownName(), answers_, isFellow);
        // The count moves on even for the answer from outside, so speakers take turns. With three
        // mates, turn 7 goes to mates[1] and turn 8 to mates[2]. The check for an empty list also
        // keeps the remainder from dividing by zero.
        const std::size_t turn = answers_++;
        Tell(player, LineOf(mates.empty() ? Talker(turn).id : mates[turn % mates.size()], type, answer));
    }
    // Each line has its own speaker, and comes again after more than an hour.
    void SayInPassing() {
        static constexpr const char* kWords[] = {"The trout bite at dusk, below the bridge.",
                                                 "If a Mossling follows you, don't feed it. I have four now.",
                                                 "Has anybody seen my left boot? It was on my left foot.",
                                                 "New blades at Brandt's. I only looked. There went my savings.",
                                                 "Orla pays well for crates that don't bite.",
                                                 "Does anybody else hear music from the ridge?",
                                                 "Who leaves the lamps burning at noon?",
                                                 "Three of us, one fox. The fox won.",
                                                 "Fenna's stew has something new in it. Nobody dares to ask.",
                                                 "I caught a boot. Not mine. Whose is it?",
                                                 "Rain again. My cards stick together.",
                                                 "A crab has my hat. It suits him.",
                                                 "Somebody waved at me from the lighthouse. It has no door.",
                                                 "Slept in the wagon. Woke up in the harbour. Who was driving?",
                                                 "Boot found. Thank you, whoever fishes at the bridge.",
                                                 "Honey cake is gone by noon, I tell you.",
                                                 "Never play cards with Ivo. He doesn't blink.",
                                                 "Is it me, or do the Mosslings hum?",
                                                 "I beat a hawk today! It had a cold.",
                                                 "Brandt says my sword is a spoon. He may be right.",
                                                 "The ferry is late. It has been late since spring.",
                                                 "Four Mosslings are too many for one wagon.",
                                                 "Sunniva saw something big behind the harbour.",
                                                 "Who put a fish in the post?",
                                                 "The stars are out. Anybody at the pier?",
                                                 "Five Mosslings. I give up.",
                                                 "My guild wants me to wash the flag.",
                                                 "Won a duel! She let me. I don't care.",
                                                 "Found a blue anchor? Orla's missing one.",
                                                 "Good night, all. If the fox asks, I was never here."};
        if (const auto here = players.Connected(); here.size() == 1) {
            // A reference, so that the increment below is stored with the player and each one goes
            // through the sentences at his own pace.
            auto& said = here[0]->belongings.flags[OwnFlags::kSmallTalk][0];
            // The stored count keeps growing and only the index wraps: with 30 sentences, a count
            // of 31 gives the second one. At 150 seconds each, a full round takes 75 minutes.
            const std::size_t turn = static_cast<std::size_t>(said++) % std::size(kWords);
            Tell(*here[0], LineOf(Talker(turn).id, Type::normal, kWords[turn]));
        }
        // Outside the condition, or the small talk would end for good the first time nobody or
        // more than one player was connected.
        After(kPause, [this] { SayInPassing(); });
    }

    void OnWhisper(Player& player, std::uint32_t type, const std::string& message, std::uint32_t target) {
        // The resident who was addressed is also the one who replies. Whispers here are sent
        // directly instead of through Tell, so they never enter a heard list, whatever type the
        // client gave.
        if (FindResident(target))
            return After(1.5, [=, this, id = player.id] {
                Player& asker = players.Find(id);
                asker.sender.A2C_recv_chat_messsage(
                    {LineOf(target, type, AnswerTo(message, asker.ShownName(), answers_++))});
            });
        for (Player* other : players.Connected())
            if (other->id == target)
                return other->sender.A2C_recv_chat_messsage({LineOf(player.id, type, message)});
        player.sender.A2C_send_chat_wisper_error(enum_result_state::error_player_not_found, target);
    }

    void OnGetIcon(Player& player) { player.sender.A2C_response_get_chat_icon(IconOf(players, player.id)); }
    // Only stores the choice; nothing is sent out.
    void OnSetIcon(Player& player, const chatmessage_icon_struct& icon) { player.chatIcon = icon; }

    // ---- What the world itself says
    void Tell(const chatmessagedata_struct& line) {
        // Unlike OnMessage this leaves nobody out, and all receive the same line with the same
        // time.
        for (Player* player : players.Connected())
            Tell(*player, line);
    }
    void Say(std::istream& rest) { SayAs(Type::normal, rest); }
    void Whisper(std::istream& rest) { SayAs(Type::wisper, rest); }
    void SayNews(std::istream& rest) { SayAs(Type::news, rest); }
    void SayAs(std::uint32_t type, std::istream& rest) {
        std::string text;
        // Skips the blanks after the command but keeps those between the words. If nothing
        // follows, the text stays empty and is sent like that.
        std::getline(rest >> std::ws, text);
        Tell(LineOf(kResidents[0].id, type, text));
    }
    void SayMany(std::istream& rest) {
        int count = 0;
        // Input that is no number leaves zero, and then nothing is said.
        rest >> count;
        for (int i = 1; i <= count; ++i)
            Tell(LineOf(kGuildPeople[i % 8].id, Type::shut, "This is line " + std::to_string(i) + " of many."));
    }

    // Holds an id from login until the first arrival in an area, which removes it.
    std::set<std::uint32_t> comers_;  // from the title
    std::uint64_t lastTime_ = 0;      // of a line
    // Counts the answers to all players together, whispered ones included.
    std::size_t answers_ = 0;
};
TOPIC(Chat);

}  // namespace LocalWorld
