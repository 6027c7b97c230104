/*
 * Checks the gold that growing a character costs: a campaign for that character and kind of growth
 * cuts the price first, then the guild's privilege cuts what is left.
 */
#include "masterdata/CampaignType.h"
#include "models/guild/GrowthPrice.h"
#include "models/guild/GuildModel.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;

class GrowthPriceTest : public ServerGame {
protected:
    using Type = GrowthPrice::Type;
    GrowthPriceTest()
        : ServerGame(R"({
            "GuildPrivilegeTable": [{"serial": 1, "lowerLevelLimit": 1, "levelUp": 10, "evolution": 7}],
            "PartialData": {
                "CampaignTable": [{"Code": 5, "Type": "CharacterEvolution", "Rate": 50, "Value": 600000005}],
                "CampaignScheduleTable": [{"Code": 5, "ActivateAt": "2020-01-01", "ExpiredAt": "2099-01-01"}]}})") {}
};

TEST_F(GrowthPriceTest, ACampaignComesFirstThenTheGuild) {
    constexpr std::uint64_t kSable = 600000005, kRowan = 600000002;
    // There is no guild yet, and the campaign covers evolution, not levels.
    EXPECT_EQ(GrowthPrice(1234, Type::LevelUp, kSable).gold, 1234u);
    GuildInfo guild;
    guild.GuildId = 9;
    guild.GuildLevel = 3;
    GuildModel::Get().GuildInfo = std::make_shared<GuildInfo>(guild);
    // 10 percent of 1234 is 123.4; the fraction of the reduction is dropped, so 123 come off.
    EXPECT_EQ(GrowthPrice(1234, Type::LevelUp, kSable).gold, 1111u);
    EXPECT_EQ(GrowthPrice(1234, Type::CharacterEvolution, kRowan).gold, 1148u);  // 86.38 less
    const GrowthPrice reduced(1234, Type::CharacterEvolution, kSable);
    EXPECT_EQ(reduced.gold, 574u);  // 43.19 less than 617
    EXPECT_EQ(reduced.CampaignCode(), 5u);
    // The price and its product with the percentage exceed 32 bits.
    EXPECT_EQ(GrowthPrice(100'000'000'000, Type::LevelUp, kRowan).gold / 1'000'000'000, 90u);
}
