#include "SmallTalk.h"

#include <algorithm>
#include <cctype>
#include <iterator>

#include "Players.h"
#include "Residents.h"
#include "engine/TextFormat.h"
#include "protocol/enum_chattype.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

chatmessage_icon_struct IconOf(Players& players, std::uint32_t account) {
    if (const auto chosen = FindResident(account) ? chatmessage_icon_struct() : players.Find(account).chatIcon;
        chosen.code)
        return chosen;
    const auto leader = players.LeaderOf(account);
    return FaceOf(leader.code, leader.gender);
}
chatmessagedata_struct LineOf(Players& players, std::uint32_t account, std::uint32_t type, const std::string& message) {
    chatmessagedata_struct line;
    line.chattype = type;
    line.tolkerid = account;
    line.tolkername = players.NameOf(account);
    line.tolkerobjectid = Player::ObjectIdOf(account);
    line.message = message;
    line.icon = IconOf(players, account);
    line.time = Now();
    return line;
}

void SayToFellow(Players& players, Player& player, std::uint32_t resident, const std::string& message) {
    player.sender.A2C_recv_chat_messsage({LineOf(players, resident, enum_chattype::party, message)});
}

std::string AnswerTo(const std::string& message, const std::string& name, std::size_t turn, bool isFellow) {
    struct Known {
        const char* word;
        const char* answer;
    };
    static constexpr const char* kDuels = "In the menu, under Versus. Drag a card to the ground and hope.";
    static constexpr Known kKnown[] = {
        {"kitchen", "It's the fire in the village. Tap Hanno, or his pot."},
        {"cook",
         "Herbs, a fish, something sweet: each dish wants something else. Then off to Hanno's fire in the "
         "village."},
        {"fish", "At the river, by the sign with the fish. Put bait on the hook first, or they'll laugh at you."},
        {"crab", "On the beach of the Old Harbour. They go sideways, so hit where they aren't yet."},
        {"fox", "An Ember Fox? They hunt in Foxes' Hollow, over the bridge. Mind your sleeves."},
        {"duel", kDuels},
        {"card", kDuels},
        {"guild", "Everybody likes the Lantern Keepers. Guilds are in the menu, have a look round."},
        {"harbo", "Touch the signpost in the village, then choose the harbour on the map."},
        {"wagon", "\"Menu\" takes you inside your wagon. Mind the step."},
        {"norwend", "That is your wagon. \"Menu\" takes you inside. Mind the step."},
        {"shop", "In the menu, under Shop. Bread first, feathers later."},
        {"gold", "Fight, fish, and empty the gold mine in your wagon now and then."},
        {"help", "Have a look at \"First steps\". It got me through my first evening."},
        {"where", "Open the map. Most things have a sign on them."},
        {"bye", "Sleep well, {0}!"},
        {"thank", "Any time, {0}."}};
    static constexpr const char* kElse[] = {
        "Hello, {0}! Where does the road take you today?", "Ask Fenna. She knows everything, and says so herself.",
        "I was just thinking the same.", "Tell me more when we meet, {0}.", "Ha! Mind the Mosslings on your way, {0}."};
    static constexpr const char* kToFellows[] = {
        "Lead the way, {0}. I'm right behind you.", "I was just thinking the same.",
        "You pick the next fight, {0}. I'll join in.", "Ha! Mind the Mosslings, {0}."};
    std::string words = message;
    std::ranges::transform(words, words.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    for (const Known& known : kKnown)
        if (words.find(known.word) != std::string::npos)
            return FormatText(known.answer, name);
    return FormatText(isFellow ? kToFellows[turn % std::size(kToFellows)] : kElse[turn % std::size(kElse)], name);
}

}  // namespace LocalWorld
