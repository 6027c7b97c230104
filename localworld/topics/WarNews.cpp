/*
 * Brings news of the war to its soldiers as feeds and shows the result behind a feed when it is
 * opened. Write takes a snapshot, Tell stores it in news_ and announces it, and OnFeed removes it
 * again and hands it to ShowResult. A player has at most one unread piece, the latest. Interim
 * results skip the feed for soldiers who are in the war.
 */
#include <utility>

#include "localworld/Topic.h"
#include "localworld/War.h"
#include "masterdata/DataUtility.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/feed_struct.h"
#include "protocol/war_other_player_result_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Feed = enum_feed_type;

// What players who are elsewhere read of the war. Its results come once they ask for them.
class WarNews : public Topic {
public:
    explicit WarNews(Players& players) : Topic(players, "war") {
        players.OnFeeds.Add(this, &WarNews::AddFeed);
        On(&DispatcherServer::C2A_select_feed, &WarNews::OnFeed);
        war_.OnRoundBegun.Add(this, &WarNews::TellOfBegin);
        war_.OnRoundEnded.Add(this, &WarNews::TellOfEnd);
        Line("interval", "the interim results are in", &WarNews::Report);
    }

private:
    struct News {
        std::int32_t type;     // an enum_feed_type
        WarStanding standing;  // when it was told; he may read it much later
        std::vector<war_species_information_struct> species;
    };

    void TellOfBegin() { TellAll(Feed::info_war_round_start); }
    // After the last round the season's result is told instead of the round's, since a second
    // piece of news would replace the first.
    void TellOfEnd(bool isLast) { TellAll(isLast ? Feed::info_war_season_result : Feed::info_war_round_result); }
    void Report() {
        // Written once, so all of them get the same standing.
        const News news = Write(Feed::info_war_round_interval_result);
        for (Player* player : war_.Soldiers())
            if (player->isInWar) {
                player->sender.A2C_notify_war_interval_report(0);
                ShowResult(*player, news);
            } else {
                Tell(*player, news);
            }
    }
    News Write(std::int32_t type) { return {type, war_.Standing(), war_.Species()}; }
    void TellAll(std::int32_t type) {  // the others once they are back
        const News news = Write(type);
        // Unlike Report, this makes no difference between soldiers in the war and elsewhere: each
        // gets a feed.
        for (const auto& [account, soldier] : war_.Season().soldiers)
            Tell(players.Find(account), news);
    }
    void Tell(Player& player, const News& news) {  // in place of older ones
        // The old entry has to go, because emplace would keep it and drop the new one. News of the
        // same type has the same feed id and needs no deletion; a round's start followed by its
        // result does.
        if (const auto last = news_.extract(player.id); last && last.mapped().type != news.type)
            player.sender.A2C_update_feed({FeedOf(last.mapped(), enum_feed_status::deleted)}, {});
        news_.emplace(player.id, news);
        player.sender.A2C_update_feed({}, {FeedOf(news, enum_feed_status::running)});
    }

    static feed_struct FeedOf(const News& news, std::uint32_t status) {
        feed_struct feed;
        // OnFeed builds this id again to recognise the feed, so equal types must give equal ids.
        // Rounds are not told apart.
        feed.feed_base = {Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::information, news.type, 0),
                          status};
        return feed;
    }
    void AddFeed(Player& player, std::vector<feed_struct>& feeds) {
        // Listing isn't reading: the entry stays until it is opened or replaced.
        if (const auto found = news_.find(player.id); found != news_.end())
            feeds.push_back(FeedOf(found->second, enum_feed_status::running));
    }
    void OnFeed(Player& player, std::uint32_t feedId, std::uint32_t status) {
        const auto found = news_.find(player.id);
        // Deleting the feed is what opens the news; other statuses change nothing.
        if (found == news_.end() || status != enum_feed_status::deleted)
            return;
        const feed_struct feed = FeedOf(found->second, status);
        // The id may belong to some other feed or to news of another type that has since been
        // replaced.
        if (feed.feed_base.id != feedId)
            return;
        // The node keeps the news alive for ShowResult after it has left the map.
        const auto read = news_.extract(found);
        player.sender.A2C_update_feed({feed}, {});
        ShowResult(player, read.mapped());
    }
    void ShowResult(Player& player, const News& news) {
        const auto& [ours, theirs, scores] = news.standing;
        // Whoever is missing from the snapshot's scores is shown 0.
        const auto own = scores.find(player.id);
        const std::uint64_t score = own == scores.end() ? 0 : own->second;
        std::vector<war_other_player_result_struct> others;
        for (const std::uint32_t ally : War::kAllies)
            others.push_back({players.NameOf(ally), War::RoundScoreOf(ally)});
        // News of a round's start matches none of these, so opening it just removes the feed.
        if (news.type == Feed::info_war_round_interval_result)
            player.sender.A2C_response_war_round_interval_result(ours, theirs, score, others);
        else if (news.type == Feed::info_war_round_result)
            player.sender.A2C_response_war_round_result(ours, theirs, score, others);
        else if (news.type == Feed::info_war_season_result)
            player.sender.A2C_response_war_season_result(news.species, ours, theirs, score, others);
    }

    War& war_ = *players.war;
    std::map<std::uint32_t, News> news_;  // that a player hasn't looked at
};
TOPIC(WarNews);

}  // namespace LocalWorld
