#include <set>

#include "localworld/Topic.h"

namespace LocalWorld {

// What has become of a player's things while he was away is told over the field when he is there again.
class News : public Topic {
public:
    explicit News(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_battle_team_get_flag, &News::OnFree);
        On(&DispatcherServer::C2A_block_update_position, &News::OnWalk);
        players.OnNews.Add(this, &News::Note);
    }

private:
    void Note(Player& player, const std::string& text) {
        auto& news = news_[player.id];
        news += (news.empty() ? "" : "\n") + text;
    }
    // His client asks for that once he has seen what a day brings. It stays until he walks on, since a shop or somebody
    // with a lesson may still open a window over it, but not for ever.
    void OnFree(Player& player) {
        constexpr double kLook = 1, kLongest = 30;
        if (!news_.contains(player.id))
            return;
        After(kLook, [this, id = player.id] {
            if (!players.IsPlaying(id))
                return;
            if (const auto news = news_.extract(id)) {
                players.Find(id).sender.A2C_field_message(news.mapped());
                unread_.insert(id);
                After(kLongest, [this, id] {
                    if (unread_.erase(id) && players.IsPlaying(id))
                        players.Find(id).sender.A2C_field_message("");
                });
            }
        });
    }
    void OnWalk(Player& player) {
        constexpr double kReading = 7;
        if (unread_.erase(player.id))
            After(kReading, [this, id = player.id] {
                if (players.IsPlaying(id) && !unread_.contains(id))
                    players.Find(id).sender.A2C_field_message("");
            });
    }

    std::map<std::uint32_t, std::string> news_;  // for those who aren't back yet
    std::set<std::uint32_t> unread_;             // who is shown them now
};
TOPIC(News);

}  // namespace LocalWorld
