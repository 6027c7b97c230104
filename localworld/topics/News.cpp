#include <map>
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
        players.OnLogin.Add(this, &News::OnAway);
        players.OnLedToFight.Add(this, &News::OnAway);
    }

private:
    void Note(Player& player, const std::string& text) {
        auto& news = news_[player.id];
        news += (news.empty() ? "" : "\n") + text;
    }
    void OnAway(Player& player) { isFree_.erase(player.id); }
    // His client asks for that once he has seen what a day brings.
    void OnFree(Player& player) {
        constexpr double kLook = 1;
        isFree_.insert(player.id);
        After(kLook, [this, id = player.id] {
            if (players.IsPlaying(id))
                Show(players.Find(id));
        });
    }
    // It stays until he walks on, since a shop or somebody with a lesson may still open a window over it, but not for
    // ever.
    void Show(Player& player) {
        constexpr double kLongest = 23;
        const auto news = news_.extract(player.id);
        if (!news)
            return;
        player.sender.A2C_field_message(news.mapped());
        unread_[player.id] = ++count_;
        After(kLongest, [this, id = player.id, number = count_] {
            if (const auto found = unread_.find(id); found != unread_.end() && found->second == number) {
                unread_.erase(found);
                TakeBack(id);
            }
        });
    }
    void OnWalk(Player& player) {
        constexpr double kReading = 7;
        if (isFree_.contains(player.id))
            Show(player);  // what has happened since then, behind the menu, say
        if (unread_.erase(player.id))
            After(kReading, [this, id = player.id] { TakeBack(id); });
    }
    void TakeBack(std::uint32_t id) {
        if (players.IsPlaying(id) && !unread_.contains(id))
            players.Find(id).sender.A2C_field_message("");
    }

    std::map<std::uint32_t, std::string> news_;  // for those who aren't back yet
    std::set<std::uint32_t> isFree_;             // who has come back, and looked about
    std::map<std::uint32_t, int> unread_;        // who is shown them now, and the how many-th these are
    int count_ = 0;
};
TOPIC(News);

}  // namespace LocalWorld
