/*
 * Runs card duels on a clock of the test's own. Whatever a fight wants done later goes into a
 * queue ordered by time; Pass takes out the earliest action, sets the clock to its moment and runs
 * it, and that action may queue more. Some tests play a duel to its end in this way, others end it
 * at once with End. The outcome is then read from the player's history, standings and belongings,
 * or from what the server sends to a connected client.
 */
#include "GameServersTest.h"
#include "localworld/CardFight.h"
#include "localworld/FirstSteps.h"
#include "localworld/Residents.h"
#include "protocol/colosseum_data_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/new_colosseum_ranking_user_data_struct.h"

using namespace Norwend::Network::mission_protocol;
using LocalWorld::CardFight;

// Reads the positions of the fighters from within and changes nothing in how the fight runs.
struct SeenFight : CardFight {
    using CardFight::CardFight;
    float FrontOf(std::uint32_t team, bool strikes) const {  // how far one of them has come
        // Stays at -100 when nobody fits, far behind any place where these tests put a card.
        float front = -100;
        for (const auto& [id, one] : fighters_)
            if (one.team == team && one.skill && Strikes(one) == strikes)
                front = std::max(front, one.z);
        return front;
    }
};

// Plays duels of cards as fast as it can: the clock goes from one thing that happens to the next.
class DuelsTest : public GameServersTest {
public:
    using Places = std::vector<new_colosseum_ranking_user_data_struct>;
    // The copy is taken before `answers` goes up, so whoever watches the counter finds the new
    // places.
    void OnRanking(std::uint32_t, const Places& told) {
        places = told;
        ++answers;
    }
    // Costs are appended, never replaced, so whoever wants those of one fight must clear them
    // first.
    void OnOwnSide(std::uint32_t, const colosseum_data_struct& side) {
        for (const auto& card : side.usedeck)
            costs.push_back(card.cost);
    }

protected:
    // With his own deck against somebody of his guild. He plays a card every so many seconds, always at the same place;
    // gives how it has ended for him.
    std::uint32_t Play(std::uint32_t score, double secondsForCard) {
        constexpr std::uint32_t kSeason = 9;
        LocalWorld::Player& player = players.Find(id_);
        player.colosseum.standings[kSeason].score = score;
        colosseum_setting_struct setting;
        setting.seasonid = kSeason;
        setting.colosseum_type = enum_colosseum_type::guild;
        // With the opponent named, the duels of one test differ in score and pace but not in whom
        // he meets.
        setting.target_account_id = LocalWorld::kGuildPeople[0].id;
        CardFight fight(player, setting, player.colosseum.ActiveDeck(player.belongings), players.guilds, after_);
        fight.CountDown(player);
        std::uint32_t slot = 1;  // the first card of his hand, in whose place the next one comes
        // It holds the fight, the slot and itself by reference, all of them local to Play. No
        // queued copy may therefore run after Play has returned, which is why the queue is emptied
        // at the end.
        const std::function<void()> put = [&] {
            constexpr std::uint32_t kFifth = 5, kDeck = 10;
            fight.Put(player, {0, slot, {2, 0, -4}});
            // The slots go 1, 5, 6, 7, 8, 9, 10 and then 1 again: from 1 it jumps to 5, and 10 %
            // 10 + 1 is 1. Slots 2 to 4 are never played.
            slot = slot < kFifth ? kFifth : slot % kDeck + 1;
            after_(secondsForCard, put);
        };
        constexpr double kCountDown = 7.5, kEndless = 600;
        // With 1000 seconds for a card the first one would come at 1007.5, beyond the 600 that
        // Pass is given, so such a player just watches.
        after_(kCountDown + secondsForCard, put);
        const auto& matches = player.colosseum.history;
        // Remembered because the history may hold earlier duels: the fight is over when it has
        // grown.
        const std::size_t before = matches.size();
        Pass(kEndless, [&] { return matches.size() > before; });
        soon_.clear();  // his next card would come in the next one
        // The newest duel stands in front. 0 means that none ended within the time.
        return matches.size() > before ? matches.front().team1result.state : 0;
    }
    void Pass(double seconds, const std::function<bool()>& isOver) {
        // A fixed beginning makes each run alike. now_ is not set back between duels, so the clock
        // never runs backwards within a test.
        const DateTime begin = DateTime::FromUnix(1'700'000'000);
        // The limit is looked at before an action is taken out, so the one that carries now_ past
        // it still runs.
        for (const double end = now_ + seconds; now_ < end && !soon_.empty() && !isOver();) {
            // The entry leaves the queue before its action runs, so the action may freely add
            // others, even for the same moment.
            const auto next = soon_.extract(soon_.begin());
            now_ = next.key();
            // The clock comes before the action, which may ask what time it is.
            clock.Set(begin.AddSeconds(now_));
            next.mapped()();
        }
    }

    Places places;
    std::vector<std::int32_t> costs;
    const std::uint32_t id_ = players.accounts.Enter(SignIn())->id;
    // Takes the place of a real timer: nothing waits, the action is filed under the moment at
    // which it is due.
    const CardFight::After after_ = [this](double seconds, std::function<void()> action) {
        soon_.emplace(now_ + seconds, std::move(action));
    };

private:
    // Several actions can fall on one moment. A multimap keeps them all and runs equal ones in the
    // order in which they were added.
    std::multimap<double, std::function<void()>> soon_;
    double now_ = 0;
};

TEST_F(DuelsTest, ABeginnerBeatsHisFirstOpponentAndMeetsBetterOnes) {
    constexpr double kSlowly = 20, kReadily = 10, kNever = 1000;
    EXPECT_EQ(Play(0, kSlowly), CardFight::Result::win);
    EXPECT_EQ(Play(0, kNever), CardFight::Result::lose);  // even he plays by himself
    EXPECT_EQ(Play(500, kReadily), CardFight::Result::win);
    // The same 20 seconds for a card that won at a score of 0 must lose at 1000.
    EXPECT_EQ(Play(1000, kSlowly), CardFight::Result::lose);
}

TEST_F(DuelsTest, AGuildsChallengeIsTakenUpByOneOfItsMembers) {
    constexpr std::uint32_t kSeason = 3;
    LocalWorld::Player& player = players.Find(id_);
    LocalWorld::Guild& guild = *players.guilds.Of(LocalWorld::kGuildPeople[0].id);
    players.guilds.Enter(guild, id_, enum_guild_auth_level::rank1);
    colosseum_setting_struct setting;
    setting.seasonid = kSeason;
    // Unlike in Play no target is set, so the fight itself has to find an opponent in the guild
    // that the player has just entered.
    setting.colosseum_type = enum_colosseum_type::guild;
    CardFight fight(player, setting, player.colosseum.ActiveDeck(player.belongings), players.guilds, after_);
    fight.End(CardFight::Result::win, CardFight::Reason::timeup);
    EXPECT_TRUE(guild.Find(player.colosseum.history.front().team2result.account_id));
}

// Champions meet without them.
TEST_F(DuelsTest, NeitherSideHasABeastWhereNoneIsAdmitted) {
    // The recorded characters are searched as text for the first digits that the codes of beasts
    // share.
    const auto hasBeasts = [&](std::uint32_t season) {
        LocalWorld::Player& player = players.Find(id_);
        constexpr std::uint64_t kRowan = 60000000204;
        CardFight fight(player, {.seasonid = season, .colosseum_type = enum_colosseum_type::duel}, {kRowan},
                        players.guilds, after_);
        fight.End(CardFight::Result::win, CardFight::Reason::timeup);
        return player.colosseum.history.front().charadata.find("6100000") != std::string::npos;
    };
    EXPECT_TRUE(hasBeasts(2));
    EXPECT_FALSE(hasBeasts(9));
}

TEST_F(DuelsTest, DoublesCostWhatTheMenuSays) {
    constexpr std::uint64_t kRowan = 60000000204, kRowanBefore = 60000000203, kOther = 60000000304;
    auto& player = EnterField();
    network->GetReceiver().B2C_send_colosseum_character_data.Add(this, &DuelsTest::OnOwnSide);
    // Gives what the first card of the deck costs, as the client is told when the player arrives.
    // That is why this test needs a player in the field.
    const auto costOfFirst = [&](const CardFight::Codes& deck) {
        CardFight fight(player, {.colosseum_type = enum_colosseum_type::duel}, deck, players.guilds, after_);
        costs.clear();
        fight.Arrive(player);
        EXPECT_TRUE(Until([&] { return !costs.empty(); }));
        return costs.at(0);
    };
    const std::int32_t alone = costOfFirst({kRowan, 0, kOther});
    // The second deck adds kRowanBefore and another kRowan, and the first card must then cost 2
    // more than when it stands alone.
    EXPECT_EQ(costOfFirst({kRowan, kRowanBefore, kOther, kRowan}), alone + 2);
}

TEST_F(DuelsTest, WhoeverHealsGoesOnWithTheOthers) {
    constexpr std::uint64_t kRowan = 60000000204, kMirelle = 60000000304;
    constexpr float kFarBehind = -11, kTogether = 6;
    LocalWorld::Player& player = players.Find(id_);
    SeenFight fight(player, {.colosseum_type = enum_colosseum_type::tutorial}, {kRowan, kMirelle}, players.guilds,
                    after_);
    fight.CountDown(player);
    // At most 6 may lie between the foremost who strikes and the foremost who does not. With
    // nobody there this would hold too, as -100 is more than -106, so kFarBehind has to be passed
    // as well.
    const auto areTogether = [&] { return fight.FrontOf(1, false) > fight.FrontOf(1, true) - kTogether; };
    // Nothing ends this early: the countdown has to be through before cards are put.
    Pass(7.5, [] { return false; });
    fight.Put(player, {0, 1, {2, 0, -4}});
    // Put at -11, 7 behind the card at -4, so the two do not count as together from the start.
    fight.Put(player, {1, 2, {4, 0, kFarBehind}});
    Pass(40, [&] { return fight.FrontOf(1, false) > kFarBehind && areTogether(); });
    // Checked again because Pass also returns when the 40 seconds are over.
    EXPECT_GT(fight.FrontOf(1, false), kFarBehind);
    EXPECT_TRUE(areTogether());
}

// As soon as it is decided, whether he sees how it has ended or not.
TEST_F(DuelsTest, TheDuelInWhichHeLearnsIsTheFirstOfHisSeason) {
    constexpr std::uint32_t kDuels = 2;
    constexpr std::uint64_t kLaurel = 14000000001, kMedal = 14000000004;  // his result shows the former
    LocalWorld::Player& player = players.Find(id_);
    const auto laurels = player.belongings.CountOf(kLaurel), medals = player.belongings.CountOf(kMedal);
    // Cleared first, so that finding it set at the end proves that this duel has set it.
    player.SetFlag(LocalWorld::FirstSteps::kTutorials, LocalWorld::FirstSteps::kDuels, 0);
    CardFight fight(player, {.seasonid = 4, .colosseum_type = enum_colosseum_type::tutorial}, {}, players.guilds,
                    after_);
    fight.End(CardFight::Result::win, CardFight::Reason::destroy_norwend);
    EXPECT_GT(player.belongings.CountOf(kMedal), medals);
    // Both are compared by what was gained, as he may have owned some before. The result shows one
    // number, which has to be true of the other as well.
    EXPECT_EQ(player.belongings.CountOf(kLaurel) - laurels, player.belongings.CountOf(kMedal) - medals);
    player.Store();
    // A second object for the same account, filled from what was stored and not from the first
    // one's memory.
    LocalWorld::Player returned(id_, players.accounts);
    // The duel was fought in season 4 but has to count in the standings of season 2.
    EXPECT_GT(returned.colosseum.standings[kDuels].score, 0);
    EXPECT_EQ(returned.colosseum.standings[kDuels].won, 1);
    EXPECT_TRUE(returned.belongings.flags[LocalWorld::FirstSteps::kTutorials][LocalWorld::FirstSteps::kDuels]);
}

// He sees both pages, one after the other.
TEST_F(DuelsTest, WhoeverIsAboutToLearnSeesTheRankingOfTheDuels) {
    constexpr std::uint32_t kDuels = 2, kLesson = 4;
    EnterGame();
    network->GetReceiver().A2C_response_new_colosseum_get_season_ranking.Add(this, &DuelsTest::OnRanking);
    std::vector<std::uint32_t> scores[2];
    for (const std::uint32_t season : {kDuels, kLesson}) {
        Ask([=](auto& client) { client.C2A_request_new_colosseum_get_season_ranking(season); });
        // The comparison serves as index: false is 0 for the duels, true is 1 for the lesson.
        for (const auto& one : places)
            scores[season == kLesson].push_back(one.score);
    }
    // Two empty rankings would be equal too, so the first must have somebody in it.
    EXPECT_FALSE(scores[0].empty());
    EXPECT_EQ(scores[0], scores[1]);
}
