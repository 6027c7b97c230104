#include <utility>

#include "localworld/FieldPeople.h"
#include "localworld/Topic.h"

namespace LocalWorld {

// Who is playing now. His friends and his guild are told when he comes or goes, or has a new name.
class Presence : public Topic {
public:
    explicit Presence(Players& players) : Topic(players, "field") {
        players.OnRename.Add(this, &Presence::TellOthersOf);
        LineForAll("anew", "everybody is told anew of himself, his friends and his guild", &Presence::TellOfSelf);
    }

private:
    void OnFrame() override {
        constexpr auto kChangeOfServers = std::chrono::seconds(3);  // meanwhile nobody is away
        const auto now = SteadyClock::now(), before = std::exchange(lastLook_, now);
        for (Player* player : players.Connected())
            if (std::exchange(playing_[player->id], now) != before)
                TellOthersOf(*player);  // also of who was on his way when they came themselves
        std::erase_if(playing_, [&](const auto& entry) {
            const bool isGone = now > entry.second + kChangeOfServers;
            if (isGone)
                TellOthersOf(players.Find(entry.first));
            return isGone;
        });
    }
    void TellOthersOf(Player& player) {
        Guild* guild = players.guilds.Of(player.id);
        for (Player* other : players.InField())
            if (other->company.IsFriend(player.id) || (guild && guild->Find(other->id)))
                TellOfSelf(*other);
    }
    void TellOfSelf(Player& player) { player.sender.A2C_area_updata_player(SelfOf(players, player)); }

    std::map<std::uint32_t, SteadyClock::time_point> playing_;  // when they were connected last, by player
    SteadyClock::time_point lastLook_;                          // at who is
};
TOPIC(Presence);

}  // namespace LocalWorld
