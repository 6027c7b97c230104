/*
 * Runs one area boss at a time, and keeps the history, rewards and rankings that come of it. raid_
 * is the boss as clients see it, hunt_ the record that a player gets a copy of with his first
 * share. ShowBoss fills both, Count takes life from the boss after a fight, Share settles and
 * ranks the records, and End tells clients and clears up. Share has to come before hunt_ is
 * replaced, and a record has to be settled before it is ranked. Damage that no player has done is
 * divided among residents, which fills the rankings.
 */
#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <utility>

#include "engine/AmountText.h"
#include "engine/Contains.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/FieldBlocks.h"
#include "localworld/Fight.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/Strength.h"
#include "localworld/Topic.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidEventRewardData.h"
#include "masterdata/RaidGuildRewardData.h"
#include "masterdata/RaidRewardData.h"
#include "masterdata/RaidScoreRewardData.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_raid_battle_result_type.h"
#include "protocol/enum_raid_history_reward_status.h"
#include "protocol/enum_raid_history_status.h"
#include "protocol/enum_raid_phase_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
#include "protocol/raid_event_ranking_guild_struct.h"
#include "protocol/raid_event_ranking_user_struct.h"
#include "protocol/raid_event_reward_struct.h"
#include "protocol/raid_feed_information_struct.h"
#include "protocol/raid_history_detail_struct.h"
#include "protocol/raid_history_part_struct.h"
#include "protocol/raid_information_struct.h"
#include "protocol/raid_ranking_guild_struct.h"
#include "protocol/raid_ranking_struct.h"
#include "protocol/raid_user_history_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Row = NorwendData::RaidData;

// A monster that everybody in the area fights together: it comes when the program is told so, and waits for those who
// have been told that one is there, one place after the other. And what players have got out of earlier ones.
class Raids : public Topic {
public:
    explicit Raids(Players& players) : Topic(players, "raid") {
        On(&DispatcherServer::C2A_request_raid_information, &Raids::OnInformation);
        On(&DispatcherServer::C2A_request_join_raidbattle, &Raids::OnJoin);
        On(&DispatcherServer::C2A_request_raid_feed_information, &Raids::OnFeed);
        On(&DispatcherServer::C2A_end_area_initialize, &Raids::OnArrival);
        On(&DispatcherServer::C2A_request_raid_history, &Raids::OnHistory);
        On(&DispatcherServer::C2A_request_raid_user_history, &Raids::OnUserHistory);
        On(&DispatcherServer::C2A_request_raid_history_detail, &Raids::OnDetail);
        On(&DispatcherServer::C2A_request_raid_reward, &Raids::OnReward);
        On(&DispatcherServer::C2A_request_raid_user_history_ranking_range, &Raids::OnRanking);
        On(&DispatcherServer::C2A_request_raid_event_reward_check, &Raids::OnEventCheck);
        On(&DispatcherServer::C2A_request_raid_event_reward, &Raids::OnEventReward);
        On(&DispatcherServer::C2A_request_raid_event_ranking_user_select, &Raids::OnEventUser);
        On(&DispatcherServer::C2A_request_raid_event_ranking_guild_range, &Raids::OnEventGuilds);
        // OnCommand is handed the whole text of a debug command and has to leave alone what isn't
        // "raid delete".
        On(&DispatcherServer::debugcommand, &Raids::OnCommand);
        players.OnLogin.Add(this, &Raids::OnLogin);
        Line("boss CODE", "a boss stands before everybody, Mossback without a code, and all may fight it",
             &Raids::ShowBoss);
        Line("end", "and goes", &Raids::Leave);
        Line("weak", "the next fight fells it", &Raids::Weaken);
        LineForConnected("tired", "nobody may join another raid today without paying", &Raids::Tire);
    }

private:
    // A client has to name kBossId to join, and further parts of a boss count on from it.
    // kBossParts is the fieldNpcCode of the one boss that has such parts. kPrice is taken in
    // stones. kSecret goes out as the feed's raidid when no haunt is left.
    static constexpr std::uint32_t kBossId = 900, kBossParts = 201, kPrice = 5, kSecret = 51;
    // A place where a boss comes by itself. The news number is what the feed sends as raidid and
    // what ended_ and told_ hold; the raid that then stands there gets another number from
    // ShowBoss. The field raid is the code of its row in RaidTable.
    struct Haunt {
        std::uint32_t news;  // their number
        std::uint32_t raid, position;
        std::uint32_t area;  // in its first block
        vector3_direction_struct place;
    };
    // The order counts: NextHaunt takes the first whose news hasn't ended. So 52 is told of only
    // while 50 is in ended_, and with both in there nothing is next.
    static constexpr Haunt kHaunts[] = {{50, 1, 1, 102, {0, 1, 3, 200}}, {52, 3, 3, 101, {-1.5f, 1, 2, 180}}};
    static constexpr std::uint32_t kLife = 50'000;  // of each boss: as much as all together must hit it for
    // In milliseconds, as Now() is, so kStay is half an hour. After() is given seconds instead.
    static constexpr std::uint64_t kHour = 3'600'000, kStay = kHour / 2;
    static Ptr<const Row> Find(std::uint64_t code) { return WorldTables().RaidTable.Find(code); }

    // ---- The one that there is

    // Clients ask anew in each block, and play what a boss brings with it wherever they hear of one.
    bool IsNear(const Player& player) const {
        // Area and block both have to fit, as the same area in another block has no boss.
        return player.area == raid_.raid_base.areacode && player.block == raid_.raid_base.blockcode;
    }
    void OnInformation(Player& player) {
        // A copy, so that raid_ keeps the full player limit and only what is told gets smaller.
        // Somebody who isn't near gets an empty one, which takes away a boss that he may have been
        // told of before.
        raid_information_struct told = IsNear(player) ? raid_ : raid_information_struct();
        // The min keeps the unsigned number from wrapping. With a limit of 10 and 3 fighting, 7 is
        // told; with 12 fighting it would be 0.
        told.join_last_num -= std::min(told.join_last_num, CountFighting(told.raid_base.raidid));
        player.sender.A2C_notify_raid_information(0, told);
    }
    // The phase is set first, because OnInformation sends what raid_ holds by then.
    void TellAll(std::uint32_t phase) {
        raid_.phase = phase;
        for (Player* player : players.Connected())
            if (IsNear(*player))
                OnInformation(*player);
    }
    // Without a code the 1 stays, or a failed read leaves 0, which the next step turns into 1 as
    // well. An unknown code or an empty field shows nothing. The boss goes where the first of
    // those present is.
    void ShowBoss(std::istream& rest) {
        std::uint64_t code = 1;
        rest >> code;
        const auto row = Find(code ? code : 1);
        const auto present = players.InField();
        if (row && !present.empty())
            ShowBoss(*row, present.front()->area, present.front()->block, {2, 1, 7, 200});
    }
    // Both are in seconds. Only the id is kept for later, as the player may be gone by then, and
    // MeetNext asks again whether he is playing and where. A beaten boss still in its battle phase
    // falls once he can see it.
    void OnArrival(Player& player) {
        constexpr double kLook = 1, kSight = 2;
        After(kSight, [this] { FallIfBeaten(); });
        After(kLook, [this, id = player.id] { MeetNext(id); });
    }
    // Whoever has heard of the next one, and is where it shall be.
    void MeetNext(std::uint32_t id) {
        const Haunt* haunt = NextHaunt();
        const Player& one = players.Find(id);
        // A boss comes only if the feed has told of this very haunt, none is in any phase now, and
        // the player stands in block 1 of its area. The checks are made here because both
        // OnArrival and OnFeed lead here at times when any of them may fail.
        if (!haunt || haunt->news != told_ || raid_.phase || !players.IsPlaying(id) || one.area != haunt->area ||
            one.block != 1)
            return;
        // The time told in the feed may have run out before somebody came. Then it starts anew, as
        // a boss shown with a time in the past would retreat at once.
        if (Now() >= stays_)
            stays_ = Now() + kStay;
        ShowBoss(*Find(haunt->raid), haunt->area, 1, haunt->place, stays_);
    }
    // Puts a new boss in place of whatever was there: settles the old one, fills raid_ and hunt_,
    // builds the objects, tells those in the block, and sets the timer for its retreat. The
    // default for until is worked out anew at each call.
    void ShowBoss(const Row& row, std::uint32_t area, std::uint32_t block, vector3_direction_struct place,
                  std::uint64_t until = Now() + kStay) {
        // Has to come before hunt_ is replaced below, since Share settles the raid that hunt_
        // points to. It does nothing if that one is settled already.
        Share(false);  // the one before makes room
        // No other one ever has this number: players keep what they have got out of each.
        const std::uint32_t id = std::max(raid_.raid_base.raidid + 1, static_cast<std::uint32_t>(NowInSeconds()));
        raid_ = {};
        auto& base = raid_.raid_base;
        base.raidid = id;
        base.code = row.code;
        base.level = 10 * row.level;
        base.areacode = area;
        base.blockcode = block;
        base.position = place;
        // 50,000 * 3 / 5 is 30,000, so the ranking in OnDetail starts with 20,000 already taken,
        // all of it by residents.
        base.hp = kLife * 3 / 5;  // others have been here before
        base.maxhp = kLife;
        raid_.phase_at = Now();
        raid_.phase_next_at = until;
        raid_.join_battle = true;
        raid_.join_last_num = row.battlePlayerLimit;  // less those who fight it
        raid_.price_stone = kPrice;
        // A new object instead of a change to the old one: fights that are still going on hold a
        // pointer to the record of their own raid and must go on seeing that.
        hunt_ =
            std::make_shared<raid_history_struct>(raid_history_struct{.id = id, .code = row.code, .level = base.level});
        hunt_->started_at = raid_.phase_at;
        hunt_->expired_at = raid_.phase_next_at;
        players.raidBoss.clear();
        // The boss with fieldNpcCode 201 gets objects 900 to 904 with the codes 201 to 205;
        // another boss gets 900 alone. The loop includes its end, so 0 still makes one object.
        const std::uint32_t parts = row.fieldNpcCode == kBossParts ? 4 : 0;
        for (std::uint32_t part = 0; part <= parts; ++part) {
            auto& one = players.raidBoss.emplace_back();
            one.state = enum_blockobjectstate_type::normal;
            one.blocknpctableindex = row.fieldNpcCode + part;
            auto& self = one.baseinformatin;
            self = ObjectAt({base.areacode, base.blockcode, base.position}, kBossId + part, enum_baseobject_type::raid,
                            row.fieldNpcCode + part, row.name.Str());
            self.level = base.level;
            // Further parts hang on the first object, which is the one that can be joined.
            if (part)
                self.modelsocket = {kBossId, row.fieldNpcCode};
        }
        for (Player* player : players.InBlock(base.areacode, base.blockcode))
            player->sender.A2C_block_pop_object(players.raidBoss);
        TellAll(enum_raid_phase_status::battle);
        // The min makes the wait 0 if until has passed, where the unsigned difference would wrap.
        // Milliseconds become seconds for After. When it fires, a boss without life falls first
        // and so doesn't count as having retreated, and the number tells whether this is still the
        // same boss.
        After(static_cast<double>(until - std::min(until, Now())) / 1000, [this, id] {
            FallIfBeaten();
            if (id == raid_.raid_base.raidid && raid_.phase == enum_raid_phase_status::battle)
                End(enum_raid_phase_status::retreat);
        });
    }
    void Leave() { End(enum_raid_phase_status::retreat); }
    // Closes the boss in two steps: clients hear at once how it went, and 8 seconds later that it
    // is finished. If Count has shared out already, Share finds the record settled and changes
    // nothing.
    void End(std::uint32_t phase) {
        constexpr double kSeconds = 8;
        Share(phase == enum_raid_phase_status::destroy);
        // Looks at area and code in raid_, so it has to happen before raid_ is emptied. A boss
        // that was called by command at the place of a haunt, with its code, ends that haunt's
        // news too.
        for (const Haunt& haunt : kHaunts)
            if (IsAt(haunt))
                EndNews(haunt.news);
        players.raidBoss.clear();
        TellAll(phase);
        After(kSeconds, [this, id = raid_.raid_base.raidid] {
            if (id != raid_.raid_base.raidid)
                return;  // the next one is there already
            // Tells first and empties afterwards, because IsNear needs the area and block in
            // raid_. The number is put back so that the next boss gets a higher one; without a
            // phase it no longer counts as present.
            TellAll(enum_raid_phase_status::finish);
            raid_ = {};
            raid_.raid_base.raidid = id;
        });
    }
    // Among all who have hit it, also those who have left. Whose fight ends later has his share then.
    void Share(bool isFelled) {
        // Only a raid in progress is settled, so that a second call, by End or by the next
        // ShowBoss, can't turn a victory into a retreat or open a reward again.
        if (!hunt_ || !IsOn(*hunt_))
            return;
        // The common record comes first: TellOfVictory reads its status, and whoever ends his
        // fight later starts with a copy of it.
        Settle(*hunt_, isFelled);
        for (const auto& [id, score] : HuntersOf(hunt_->id)) {
            Player& hunter = players.Find(id);
            // Never null here, as HuntersOf lists only players who have this raid among theirs.
            raid_history_struct& hunt = *HuntOf(hunter, hunt_->id);
            Settle(hunt, isFelled);
            Rank(hunter, hunt);
            TellOfVictory(hunter, *hunt_);
        }
    }
    static bool IsOn(const raid_history_struct& hunt) { return hunt.status == enum_raid_history_status::progress; }
    void TellOfVictory(Player& hunter, const raid_history_struct& hunt) {
        if (hunt.status == enum_raid_history_status::subjugate)
            players.OnDeed.Raise(hunter, quest_clear_type::raid_result_victory, hunt.code, 1);
    }
    // Ends a record and opens its reward, which OnReward gives only for get_bounty. The end moves
    // forward to now, but never back beyond the time it already had.
    static void Settle(raid_history_struct& hunt, bool isFelled) {
        hunt.status = isFelled ? enum_raid_history_status::subjugate : enum_raid_history_status::retreat;
        hunt.player_status = enum_raid_history_reward_status::get_bounty;
        hunt.expired_at = std::min(hunt.expired_at, Now());
    }
    // He and his guild among those who have hunted it, too.
    void Rank(const Player& player, raid_history_struct& hunt) const {
        const Ranking all = RankingOf(player, hunt, kLife - LifeLeft(hunt));
        hunt.user_ranking = PlaceAmong(all, hunt.user_score);
        hunt.guild_ranking = 0;
        if (const Guild* own = players.guilds.Of(player.id))
            for (const Place& guild : GuildsOf(all))
                if (guild.id == own->Id()) {
                    hunt.guild_ranking = guild.rank;
                    hunt.guild_score = static_cast<std::uint32_t>(guild.points);
                }
    }
    void Weaken() {
        // One point of damage is then enough for Count to bring it to 0. Nothing falls until a
        // fight has ended.
        raid_.raid_base.hp = 1;
        TellAll(raid_.phase);
    }
    void Tire(Player& player) {
        constexpr std::uint32_t kMany = 99;
        // One count for each of the three limits in OnJoin, which asks for stones once a count has
        // reached its limit.
        player.hunts.JoinsToday() = {kMany, kMany, kMany};
    }

    // ---- Fighting it

    void OnJoin(Player& player, std::uint32_t objectId, const battleformation_struct& team) {
        const auto row = Find(raid_.raid_base.code);
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_response_join_raidbattle(raid_.raid_base.raidid, result);
        };
        // Life is asked for besides the phase: between the last hit and FallIfBeaten the boss is
        // still in its battle phase but has none left.
        if (!row || player.isFighting || objectId != kBossId || !IsNear(player) ||
            raid_.phase != enum_raid_phase_status::battle || !raid_.raid_base.hp)
            return answer(enum_result_state::error_injustice_param);
        static constexpr const char* kLimits[] = {"RAID_JOIN_DAILY_LIMIT", "RAID_DOOM_JOIN_DAILY_LIMIT",
                                                  "RAID_EVENT_JOIN_DAILY_LIMIT"};
        // A counterType of 0, 1 or 2 picks the limit and the day's count; a raid with another type
        // costs tickets instead.
        if (row->counterType < std::size(kLimits)) {
            auto& joins = player.hunts.JoinsToday()[row->counterType];
            using Token = enum_item_code_token;
            // Stones are taken only once the limit is reached, as && doesn't look at its right
            // side before. With a limit of 3, the joins that find 0, 1 and 2 are free and the one
            // that finds 3 costs 5 stones. Paid joins are counted as well.
            if (joins >= WorldSetting(kLimits[row->counterType]) &&
                !player.belongings.Take(Norwend::Zoz::DataUtility::TokenToCode(Token::stone), kPrice))
                return answer(enum_result_state::error_shop_price_less);
            ++joins;
        } else if (!player.belongings.Take(row->ticketCode, row->ticketUseCount)) {
            return answer(enum_result_state::error_injustice_param);
        }
        answer(0);
        const std::uint32_t raid = raid_.raid_base.raidid;
        if (JoinOthers(player, raid, row->battlePlayerLimit, team))
            return;
        // The callbacks keep the number or the shared record of this raid and don't look at raid_
        // when they run, since another boss may stand there by then.
        const FightPlan plan{
            .code = row->battleCode,
            .opens =
                [this, raid, code = row->code](Player& one, const auto& battle, const auto& self, const auto&) {
                    // The one place where fighting_ gets an entry. JoinOthers and the number of
                    // free places both go by it.
                    fighting_[one.id] = raid;
                    one.sender.A2C_battle_raid_initialize(battle, self, static_cast<std::uint32_t>(code));
                },
            .ends =
                [this, raid = hunt_](Player& one, const Fight& fight, bool isWon) {
                    one.sender.A2C_raid_battle_result(isWon ? enum_raid_battle_result_type::victory
                                                            : enum_raid_battle_result_type::lose);
                    Count(one, fight, *raid);
                },
            .leaves = [this, raid = hunt_](Player& one, const Fight& fight) { Count(one, fight, *raid); },
            .teams = Strength::kForManyTeams,
            .isForPoints = true,
            .isRaid = true};
        BeginFight(players, {{&player, team}}, plan);
    }
    // True if the player is in somebody else's fight now. If nobody fights this raid, or as many
    // as the limit allows do already, it is false and OnJoin starts a fight for him alone, so a
    // full raid turns nobody away.
    bool JoinOthers(Player& player, std::uint32_t raid, std::uint32_t most, const battleformation_struct& team) {
        // An old entry of his own would make him join himself, and would make the answer below
        // true without any fight.
        fighting_.erase(player.id);
        const auto other = std::ranges::find(fighting_, raid, [](const auto& entry) { return entry.second; });
        if (other != fighting_.end() && CountFighting(raid) < most)
            players.OnJoinFight.Raise(player, other->first, team);
        // OnJoinFight gives nothing back, so this is how to see whether it worked: the entry is
        // there only if the fight's opens has run for him.
        return fighting_.contains(player.id);
    }
    std::uint32_t CountFighting(std::uint32_t raid) const {
        return static_cast<std::uint32_t>(
            std::ranges::count(fighting_, raid, [](const auto& entry) { return entry.second; }));
    }
    // The pointer goes into the player's vector and is good only until a raid is added to or
    // erased from it.
    static raid_history_struct* HuntOf(Player& player, std::uint32_t raid) {
        const auto hunt = std::ranges::find(player.hunts.raids, raid, &raid_history_struct::id);
        return hunt == player.hunts.raids.end() ? nullptr : &*hunt;
    }
    // Others fight it at the same time, and may have ended it meanwhile: what he has done then counts, too.
    void Count(Player& player, const Fight& fight, const raid_history_struct& raid) {
        // Comes before every return, so that a fight without damage gives its place free too.
        fighting_.erase(player.id);
        constexpr std::uint64_t kByOthers = 6000, kWhole = 60'000;  // in so many milliseconds, or until he has won
        const auto damage = static_cast<std::uint32_t>(fight.RaidDamage(player.id));
        // Somebody who did nothing and didn't win gets no record, and the boss loses nothing, not
        // even by others.
        if (!damage && !fight.IsWon())
            return;
        raid_history_struct* hunt = HuntOf(player, raid.id);
        if (!hunt) {
            // A copy of the raid as it is now. If it has been felled meanwhile, Share came too
            // early for this player, so he hears of the victory here; while it is on,
            // TellOfVictory does nothing and Share tells him later.
            hunt = &player.hunts.raids.emplace_back(raid);
            TellOfVictory(player, raid);
        }
        // Score and membership have to be there before any ranking below, or he would be missing
        // from his own.
        hunt->user_score += damage;
        hunters_[raid.id].insert(player.id);
        const std::string done = "You did " + AmountText(damage) + " damage. ",
                          share = " Your share is in the menu, under Raid bosses.";
        // After this, raid_ is surely the boss of this fight: ShowBoss settles the old record
        // before it puts in a new one, so one still in progress belongs to the boss that is there.
        if (!IsOn(raid)) {
            for (const auto& [id, score] : HuntersOf(raid.id))  // whose places he may have changed
                Rank(players.Find(id), *HuntOf(players.Find(id), raid.id));
            players.OnNews.Raise(player, done + "It's over." + share);
            return;
        }
        auto& base = raid_.raid_base;
        const std::uint64_t time = fight.IsWon() ? kWhole : std::min(fight.Milliseconds(), kWhole);
        // Half a minute without a victory counts 6,000 * 30,000 / 60,000 = 3,000 for the others.
        // With 2,000 of his own, 30,000 becomes 25,000. The min stops at 0.
        base.hp -= std::min(base.hp, damage + static_cast<std::uint32_t>(kByOthers * time / kWhole));
        // 25,000 left gives 25,000 / 500 + 1 = 51%. The 1 is there so that the last 499 points
        // read as 1% and not as 0%.
        const std::string left = std::to_string(base.hp / (base.maxhp / 100) + 1) + "% to go!";
        players.OnNews.Raise(player, done + (base.hp ? left : "It's down!" + share));
        if (base.hp)
            return;
        // Shares are ready at once, but the boss keeps its battle phase until somebody arrives to
        // see it fall. If nobody does, the timer below lets it fall after 300 seconds.
        Share(true);
        constexpr double kLongestWayBack = 300;
        After(kLongestWayBack, [this] { FallIfBeaten(); });
    }
    // Before the eyes of whoever comes back from the last fight.
    void FallIfBeaten() {
        if (raid_.phase == enum_raid_phase_status::battle && !raid_.raid_base.hp)
            End(enum_raid_phase_status::destroy);
    }

    void OnFeed(Player& player) {
        const Haunt* haunt = NextHaunt();
        // The exchange stands left of the || so that told_ is renewed each time. Another haunt, or
        // a time that has run out, starts a new half hour.
        if (const std::uint32_t news = haunt ? haunt->news : 0; std::exchange(told_, news) != news || Now() >= stays_)
            stays_ = Now() + kStay;
        // Whoever stands at the place already won't arrive there again, so the boss has to come
        // now. It also comes before the answer is made, which takes its end from raid_ if it is
        // there.
        MeetNext(player.id);
        raid_feed_information_struct next{.raidid = kSecret,
                                          .code = 6,
                                          .position_code = 2,
                                          .phase = enum_raid_phase_status::appearance,
                                          .phase_next_at = stays_};
        // Told as in battle even before it stands there, with stays_ as its end; MeetNext brings
        // it with that same end when somebody comes.
        if (haunt)
            next = {.raidid = haunt->news,
                    .code = haunt->raid,
                    .position_code = haunt->position,
                    .phase = enum_raid_phase_status::battle,
                    .phase_next_at = IsAt(*haunt) ? raid_.phase_next_at : stays_};
        player.sender.A2C_notify_raid_feed_information({next}, {true});
    }
    // Where one stands, or else where the next one will be.
    const Haunt* NextHaunt() const {
        const auto* haunt = std::ranges::find_if(kHaunts, [this](const Haunt& one) { return IsAt(one); });
        // A boss that has ended still has its area and code in raid_ for some seconds, so the
        // phase is asked, too. Then the first haunt that hasn't ended is next.
        if (haunt == std::end(kHaunts) || raid_.phase != enum_raid_phase_status::battle)
            haunt = std::ranges::find_if(kHaunts, [this](const Haunt& one) { return !ended_.contains(one.news); });
        return haunt == std::end(kHaunts) ? nullptr : haunt;
    }
    // Goes by area and code alone, so it holds for a boss called by command as well, and doesn't
    // tell whether the fight is still on.
    bool IsAt(const Haunt& haunt) const {
        return raid_.raid_base.areacode == haunt.area && raid_.raid_base.code == haunt.raid;
    }
    // "raid delete ID", here or elsewhere
    void OnCommand(Player&, const std::string& text) {
        const DeveloperCommand command(text);
        if (!command.Is("raid delete", 1))
            return;
        const std::uint32_t id = command.Number(0);
        EndNews(id);
        const auto& here = raid_.raid_base;
        // The number may be that of the raid itself or the news number of its haunt. With the
        // former, End finds the haunt and ends its news.
        const bool isHere = id == here.raidid || std::ranges::any_of(kHaunts, [&](const Haunt& haunt) {
                                return haunt.news == id && IsAt(haunt);
                            });
        if (isHere && raid_.phase == enum_raid_phase_status::battle)
            End(enum_raid_phase_status::retreat);
    }
    // Some hours later there is another one.
    void EndNews(std::uint32_t id) {
        constexpr double kPause = 3 * 3600;
        if (ended_.insert(id).second)
            After(kPause, [this, id] { ended_.erase(id); });
    }
    std::set<std::uint32_t> ended_;  // of those that are told of
    std::uint32_t told_ = 0;         // the one of which somebody has heard last
    std::uint64_t stays_ = 0;        // until when, as he was told, if nobody comes

    // ---- Earlier ones. Whoever owns some of everything has been in some, too; a newcomer hasn't.

    static constexpr std::uint32_t kFirstReal = 100;
    // The way to a player's raids for all answers, since it first puts the list in order:
    // newcomers lose the made up ones with numbers below kFirstReal, others get them once. It may
    // move the vector, so pointers from HuntOf don't outlast it.
    std::vector<raid_history_struct>& RaidsOf(Player& player) const {
        auto& raids = player.hunts.raids;
        if (players.newcomersArePoor) {
            std::erase_if(raids, [](const auto& one) { return one.id < kFirstReal; });
            return raids;
        }
        using Status = enum_raid_history_status;
        using Reward = enum_raid_history_reward_status;
        struct Past {
            std::uint64_t code;
            std::uint32_t status, reward, score;
        };
        static constexpr Past kPast[] = {{1, Status::subjugate, Reward::get_bounty, 9'800},
                                         {5, Status::retreat, Reward::get_bounty, 1'400},
                                         {4, Status::subjugate, Reward::get_bounty, 21'400},
                                         {2, Status::subjugate, Reward::completed, 300}};
        constexpr std::uint32_t kFirst = 11;
        // The first number stands for all four, as they are added together.
        const bool knows = std::any_of(raids.begin(), raids.end(), [](const auto& one) { return one.id == kFirst; });
        for (std::uint32_t i = 0; !knows && i < std::size(kPast); ++i) {
            const Past& past = kPast[i];
            raid_history_struct one{.id = kFirst + i, .code = past.code, .level = 10, .status = past.status};
            one.player_status = past.reward;
            // They began 3, 5, 7 and 9 hours ago and lasted an hour each, so no two overlap.
            one.started_at = Now() - (2 * i + 3) * kHour;
            one.expired_at = one.started_at + kHour;
            one.user_score = past.score;
            // With 9,800 points in a felled raid, 40,200 is left for residents. The largest score
            // among these is 402 * 35 = 14,070 and the next 8,040, which makes him second.
            one.user_ranking = PlaceAmong(RankingOf(player, one, kLife - LifeLeft(one)), past.score);
            raids.push_back(one);
        }
        return raids;
    }
    // The collection has whom he has felled. Raids that were there when the program was closed have ended.
    void OnLogin(Player& player) {
        for (auto& raid : RaidsOf(player))
            if (raid.status == enum_raid_history_status::progress && raid.id != raid_.raid_base.raidid) {
                Settle(raid, false);
                Rank(player, raid);
            }
    }
    void OnHistory(Player& player) { player.sender.A2C_response_raid_history(0, RaidsOf(player)); }
    // One record for each monster, whichever raids it was in. The best rank is the smallest
    // number, and 0 means none yet: 3, 0 and 2 give 2.
    void OnUserHistory(Player& player) {
        std::vector<raid_user_history_struct> records;
        for (const auto& raid : RaidsOf(player)) {
            const std::uint32_t monster = Find(raid.code)->monsterCode;
            auto record = std::find_if(records.begin(), records.end(),
                                       [=](const auto& one) { return one.monstercode == monster; });
            // Inserting may move the records, so the iterator is taken anew from insert.
            if (record == records.end())
                record = records.insert(record, {.monstercode = monster, .highest_rank = raid.user_ranking});
            if (raid.user_ranking && (!record->highest_rank || raid.user_ranking < record->highest_rank))
                record->highest_rank = raid.user_ranking;  // there is none before it has ended
            record->highest_score = std::max<std::uint64_t>(record->highest_score, raid.user_score);
            record->subjugation += raid.status == enum_raid_history_status::subjugate;
        }
        player.sender.A2C_response_raid_user_history(records);
    }
    void OnReward(Player& player, std::uint32_t id) {
        for (auto& raid : RaidsOf(player))
            if (raid.id == id && raid.player_status == enum_raid_history_reward_status::get_bounty) {
                // Marked before anything is given, so that asking again finds no get_bounty and
                // gets the error.
                raid.player_status = enum_raid_history_reward_status::completed;
                GiveRewards(player, RewardsOf(raid));
                return player.sender.A2C_response_raid_reward(0, id, raid.player_status);
            }
        player.sender.A2C_response_raid_reward(enum_result_state::error_invalid, id, 0);
    }
    // One item for victory or defeat, one for the score, and those for his own and his guild's
    // place. Places are filled in by Rank, so this is for raids that have ended.
    static StackItems RewardsOf(const raid_history_struct& raid) {
        const auto& tables = WorldTables();
        const auto row = Find(raid.code);
        const bool isWon = raid.status == enum_raid_history_status::subjugate;
        StackItems rewards{{isWon ? row->rewardWinItemCode : row->rewardLoseItemCode, 1}};
        std::uint64_t forScore = 0;
        // The last step reached wins, which needs steps in rising order. With limits of, say,
        // 1,000, 5,000 and 10,000, a score of 9,800 gets the second. Below the first, forScore
        // stays 0.
        for (const auto& step : tables.RaidScoreRewardTable.Find(row->rewardCode))
            if (step.scoreLimit <= raid.user_score)
                forScore = step.rewardItemCode;
        AddTo(rewards, forScore, 1);
        const auto addFor = [&](const auto& places, std::uint32_t ranking) {
            for (const auto& place : places)
                if (place.order <= ranking && ranking <= place.orderMax)
                    AddTo(rewards, place.rewardItemCode, 1);
        };
        addFor(tables.RaidRewardTable.Find(row->rewardCode), raid.user_ranking);
        addFor(tables.RaidGuildRewardTable.Find(row->rewardCode), raid.guild_ranking);
        return rewards;
    }

    // ---- Rankings

    // Points are the damage that somebody has done: what the player hasn't, those have whom nobody plays.
    using Scores = std::vector<std::uint32_t>;
    // A retreat leaves 50,000 / 3 = 16,666. For the boss that is there now, OnDetail takes the
    // true life from raid_ instead.
    static std::uint32_t LifeLeft(const raid_history_struct& raid) {
        return raid.status == enum_raid_history_status::subjugate ? 0 : kLife / 3;
    }
    // The percentages add up to 100 and fall, so the first score is the highest. It divides first:
    // 33,334 becomes 333, and the first gets 11,655. Below 100 all get 0.
    static Scores OthersOf(std::uint32_t damage) {
        Scores scores;
        for (const std::uint32_t percent : {35, 20, 13, 9, 7, 5, 4, 3, 2, 1, 1})
            scores.push_back(damage / 100 * percent);
        return scores;
    }
    // Only higher scores count, so equal ones share a place, and a score that isn't in the list
    // gets the place it would have.
    static std::uint32_t PlaceAmong(const Ranking& all, std::uint32_t score) {
        return 1 + static_cast<std::uint32_t>(
                       std::ranges::count_if(all, [=](const Place& one) { return one.points > score; }));
    }
    // Players who have hit it since the program began, with their points.
    std::map<std::uint32_t, std::uint32_t> HuntersOf(std::uint32_t raid) const {
        std::map<std::uint32_t, std::uint32_t> scores;
        if (const auto found = hunters_.find(raid); found != hunters_.end())
            for (const std::uint32_t id : found->second)
                if (const raid_history_struct* hunt = HuntOf(players.Find(id), raid))
                    scores[id] = hunt->user_score;
        return scores;
    }
    // Everybody who has hunted it, the player among them, when it has lost so much of its life.
    Ranking RankingOf(const Player& player, const raid_history_struct& raid, std::uint32_t taken) const {
        auto scores = HuntersOf(raid.id);
        // Puts in the player himself, whom hunters_ doesn't know for raids from before the program
        // began or for the made up ones.
        scores[player.id] = raid.user_score;
        Ranking hunters;
        for (const auto& [id, score] : scores) {
            if (score)
                hunters.push_back(PlaceFor(players, id, score));
            taken -= std::min(taken, score);
        }
        return WithResidents(std::move(hunters), taken);
    }
    Ranking WithResidents(Ranking hunters, std::uint32_t damage) const {
        const Scores scores = OthersOf(damage);
        // Hands out one score after the other in the order in which residents are asked; those
        // after the eleventh get 0.
        const auto scoreOf = [&, next = scores.begin()](const Resident&) mutable {
            return next == scores.end() ? 0 : *next++;
        };
        for (Place& one : PlacesOfResidents(players, scoreOf))
            hunters.push_back(std::move(one));
        return Ranked(std::move(hunters));
    }
    static std::vector<raid_ranking_guild_struct> GuildsIn(const Ranking& hunters) {
        std::vector<raid_ranking_guild_struct> guilds;
        for (const Place& one : GuildsOf(hunters))
            guilds.push_back({one.rank, static_cast<std::uint32_t>(one.points), one.id, one.guild.guild_name});
        return guilds;
    }
    static std::vector<raid_ranking_struct> Told(const Ranking& hunters) {
        std::vector<raid_ranking_struct> ranking;
        for (const Place& one : hunters)
            ranking.push_back({one.rank, static_cast<std::uint32_t>(one.points), one.id, one.name, one.guild.guild_id,
                               one.guild.guild_name});
        return ranking;
    }
    void OnDetail(Player& player, std::uint32_t id) {
        const auto& raids = RaidsOf(player);
        const auto found = std::find_if(raids.begin(), raids.end(), [=](const auto& one) { return one.id == id; });
        // The phase is needed because End leaves the number in raid_ when the rest is emptied, and
        // the life there would then be wrong for the raid.
        const bool isNow = id && id == raid_.raid_base.raidid && raid_.phase;
        if (found == raids.end() && !isNow)
            return player.sender.A2C_response_raid_history_detail(enum_result_state::error_invalid, {}, id, 0, 0, 0, 0,
                                                                  {}, {}, {});
        // Somebody who hasn't hit the present boss can look at it too: his score is 0, and the
        // life and ranking are the real ones.
        const raid_history_struct raid =
            found != raids.end() ? *found : raid_history_struct{.id = id, .code = raid_.raid_base.code, .level = 10};
        const std::uint32_t sum = raid.user_score;
        const bool isFelled = raid.status == enum_raid_history_status::subjugate;
        raid_history_detail_struct score;
        score.score_total = sum;
        auto& own = score.parsonal_score;
        own.score_playtime = sum / 25;
        own.score_dmg_parts = sum / 5;
        own.score_destroy_parts = sum / 12;
        own.score_destroy_core = isFelled ? sum / 15 : 0;
        score.group_score = {sum / 40, sum / 20, isFelled ? sum / 8 : 0};
        const auto& all = score.group_score;
        // Takes whatever the others leave, rounding included, so that all add up to the total. For
        // 9,800 in a felled raid: 392, 1,960, 816 and 653 of his own and 245, 490 and 1,225 for
        // the group leave 4,019. The shares stay below the whole, so it can't wrap.
        own.score_dmg_core = sum - own.score_playtime - own.score_dmg_parts - own.score_destroy_parts -
                             own.score_destroy_core - all.score_time - all.score_participate - all.score_subjugate;
        const std::uint32_t most = kLife, hp = isNow ? raid_.raid_base.hp : LifeLeft(raid);
        std::vector<raid_history_part_struct> parts;
        constexpr std::uint32_t kCore = 1201, kParts = 5;
        // The first has the whole life, the others a quarter more each: with 30,000 left that is
        // 7,500, 15,000, 22,500 and 30,000.
        for (std::uint32_t part = 0; Find(raid.code)->fieldNpcCode == kBossParts && part < kParts; ++part)
            parts.push_back({kCore + part, part ? hp * part / 4 : hp, most});
        const Ranking hunters = RankingOf(player, raid, most - hp);
        player.sender.A2C_response_raid_history_detail(0, score, id, raid.code, raid.level, hp, most, parts,
                                                       Told(hunters), GuildsIn(hunters));
    }
    void OnRanking(Player& player, std::uint64_t monster, std::uint32_t begin, std::uint32_t end,
                   std::uint32_t option) {
        // Residents alone, for a monster that the player has no rank against. Otherwise the last
        // matching raid in his list counts, and a raid without a rank yet is passed over.
        Ranking hunters = WithResidents({}, kLife);
        for (const auto& raid : RaidsOf(player))
            if (Find(raid.code)->monsterCode == monster && raid.user_ranking)
                hunters = RankingOf(player, raid, kLife - LifeLeft(raid));
        player.sender.A2C_response_raid_user_history_ranking_range(monster, begin, end, option, Told(hunters));
    }

    // ---- The week. One boss is over, and whoever isn't new here was third.

    static constexpr std::uint32_t kBossOver = 11, kPlace = 3, kWeeklyScore = 8'800, kWeek = 50'000;
    // The check and the reward both ask here, so what is offered and what is given can't differ. A
    // boss in rewarded no longer waits.
    bool Waits(const Player& player, std::uint32_t boss) const {
        const auto& done = player.hunts.rewarded;
        return boss == kBossOver && !players.newcomersArePoor && !Contains(done, boss);
    }
    void OnEventCheck(Player& player, const std::vector<std::uint32_t>& bosses) {
        std::vector<raid_event_reward_struct> rewards;
        for (const std::uint32_t boss : bosses)
            if (Waits(player, boss))
                rewards.push_back({boss, kPlace});
        player.sender.A2C_response_raid_event_reward_check(rewards);
    }
    void OnEventReward(Player& player, std::uint32_t boss) {
        if (!Waits(player, boss))
            return player.sender.A2C_response_raid_event_reward(enum_result_state::error_invalid, boss);
        // Noted before the items are given, so that a second request ends in the error above.
        player.hunts.rewarded.push_back(boss);
        for (const auto& place : WorldTables().PartialData->RaidEventRewardTable.Find(boss))
            if (place.order <= kPlace && kPlace <= place.orderMax)
                GiveRewards(player, {{place.rewardItemCode, 1}});
        player.sender.A2C_response_raid_event_reward(0, boss);
    }
    void OnEventUser(Player& player, std::uint32_t boss, const std::vector<std::uint32_t>& accounts) {
        std::vector<raid_event_ranking_user_struct> places;
        for (const std::uint32_t account : accounts)
            if (boss == kBossOver && !players.newcomersArePoor) {
                auto& one = places.emplace_back();
                one.account = {account, player.ShownName(), kPlace, kWeeklyScore, 2};
                one.guild.guild_id = -1;
            }
        player.sender.A2C_response_raid_event_ranking_user(boss, places);
    }
    void OnEventGuilds(Player& player, std::uint32_t boss) {
        std::vector<raid_event_ranking_guild_struct> guilds;
        const Ranking hunters = WithResidents({}, kWeek);
        for (const Place& one : GuildsOf(hunters)) {
            auto& guild = guilds.emplace_back();
            guild.guild_id = static_cast<std::int32_t>(one.id);
            guild.guild_name = one.guild.guild_name;
            guild.order = one.rank;
            // GuildsOf makes its guilds out of these same hunters, so there is always somebody to
            // find, and it is the first of them in the ranking.
            const auto best =
                std::ranges::find(hunters, one.id, [](const Place& hunter) { return hunter.guild.guild_id; });
            guild.account.account_name = best->name;
            guild.account.score = static_cast<std::uint32_t>(one.points);
        }
        player.sender.A2C_response_raid_event_ranking_guild(boss, guilds);
    }

    // Between bosses it is empty but for the last number, which the next one has to exceed.
    raid_information_struct raid_;
    std::shared_ptr<raid_history_struct> hunt_;  // what a share in it begins with; status and time are always true
    std::map<std::uint32_t, std::uint32_t> fighting_;           // who fights which raid now: others join him
    // Filled by Count alone, and kept after a raid has ended, as a fight that ends late still
    // changes the places of the others.
    std::map<std::uint32_t, std::set<std::uint32_t>> hunters_;  // players who have hit it, by raid
};
TOPIC(Raids);

}  // namespace LocalWorld
