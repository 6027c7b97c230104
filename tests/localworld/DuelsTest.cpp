#include "GameServersTest.h"
#include "localworld/CardFight.h"
#include "localworld/Residents.h"
#include "protocol/enum_colosseum_type.h"

using namespace Norwend::Network::mission_protocol;
using LocalWorld::CardFight;

// Plays duels of cards as fast as it can: the clock goes from one thing that happens to the next.
class DuelsTest : public GameServersTest {
protected:
    // With his own deck against somebody of his guild. He plays a card every so many seconds, always at the same place;
    // gives how it has ended for him.
    std::uint32_t Play(std::uint32_t score, double secondsForCard) {
        constexpr std::uint32_t kSeason = 9;
        LocalWorld::Player& player = players.Find(id_);
        player.colosseum.standings[kSeason].score = score;
        std::multimap<double, std::function<void()>> soon;
        double now = 0;
        const auto after = [&](double seconds, std::function<void()> action) {
            soon.emplace(now + seconds, std::move(action));
        };
        colosseum_setting_struct setting;
        setting.seasonid = kSeason;
        setting.colosseum_type = enum_colosseum_type::guild;
        setting.target_account_id = LocalWorld::kGuildPeople[0].id;
        CardFight fight(player, setting, player.colosseum.ActiveDeck(player.belongings), players.guilds, after);
        fight.CountDown(player);
        std::uint32_t slot = 1;  // the first card of his hand, in whose place the next one comes
        const std::function<void()> put = [&] {
            constexpr std::uint32_t kFifth = 5, kDeck = 10;
            fight.Put(player, {0, slot, {2, 0, -4}});
            slot = slot < kFifth ? kFifth : slot % kDeck + 1;
            after(secondsForCard, put);
        };
        constexpr double kCountDown = 7.5, kEndless = 600;
        after(kCountDown + secondsForCard, put);
        const DateTime begin = DateTime::FromUnix(1'700'000'000);
        const auto& matches = player.colosseum.history;
        const std::size_t before = matches.size();
        while (matches.size() == before && now < kEndless) {
            const auto next = soon.extract(soon.begin());
            now = next.key();
            clock.Set(begin.AddSeconds(now));
            next.mapped()();
        }
        return matches.size() > before ? matches.front().team1result.state : 0;
    }

private:
    const std::uint32_t id_ = players.accounts.Enter(SignIn())->id;
};

TEST_F(DuelsTest, ABeginnerBeatsHisFirstOpponentAndMeetsBetterOnes) {
    constexpr double kSlowly = 20, kReadily = 10, kNever = 1000;
    EXPECT_EQ(Play(0, kSlowly), CardFight::Result::win);
    EXPECT_EQ(Play(0, kNever), CardFight::Result::lose);  // even he plays by himself
    EXPECT_EQ(Play(500, kReadily), CardFight::Result::win);
    EXPECT_EQ(Play(1000, kSlowly), CardFight::Result::lose);
}
