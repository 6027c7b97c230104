#include <map>
#include <set>
#include <utility>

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
        if (shown_.contains(player.id))
            return;  // one after the other
        const auto news = news_.extract(player.id);
        if (!news)
            return;
        player.sender.A2C_field_message(news.mapped());
        shown_[player.id] = {++count_};
        TakeBackAfter(kLongest, player.id);
    }
    void OnWalk(Player& player) {
        constexpr double kReading = 7;
        if (isFree_.contains(player.id))
            Show(player);  // what has happened since then, behind the menu, say
        if (const auto shown = shown_.find(player.id);
            shown != shown_.end() && !std::exchange(shown->second.isBeingRead, true))
            TakeBackAfter(kReading, player.id);
    }
    void TakeBackAfter(double seconds, std::uint32_t id) {
        After(seconds, [this, id, number = shown_.at(id).number] {
            const auto shown = shown_.find(id);
            if (shown == shown_.end() || shown->second.number != number)
                return;  // he has read them already
            shown_.erase(shown);
            if (players.IsPlaying(id))
                players.Find(id).sender.A2C_field_message("");
        });
    }

    struct Shown {
        int number = 0;            // the how many-th news these are
        bool isBeingRead = false;  // from when he walks on
    };
    std::map<std::uint32_t, std::string> news_;  // for those who aren't back yet
    std::set<std::uint32_t> isFree_;             // who has come back, and looked about
    std::map<std::uint32_t, Shown> shown_;       // now
    int count_ = 0;
};
TOPIC(News);

}  // namespace LocalWorld
