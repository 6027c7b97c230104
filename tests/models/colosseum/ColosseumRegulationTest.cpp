/*
 * Checks who may enter a duel under a regulation, who gets stronger by it, what a team costs and
 * how the chosen deck is stored. Use loads the rules as master data, Rule writes one of them, and
 * Somebody makes a character whose row is derived from its code. Judge puts the answers for one
 * character into a short text. The tests of decks save and load instead, by season.
 */
#include "masterdata/CharacterData.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/colosseum/SelectDuelTeam.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using namespace Norwend::Models;
using Rules = Zoz::ColosseumRegulationUtility;

namespace {

// Characters 1 and 2 are of one kind, 3 is a legend, 4 is another.
class ColosseumRegulationTest : public testing::Test {
protected:
    Shared<CharacterInventoryInfo> Somebody(std::uint64_t code, std::uint32_t serial) {
        // The character keeps a pointer to this row. A map leaves its entries in place when others
        // are added, so earlier members of a team stay valid.
        auto& row = rows[code];
        row.code = code;
        row.baseCharacterCode = code < 3 ? 1 : code;
        row.isLegendCharacter = code >= 3 && code != 4;
        row.colosseumCost = 4;
        row.deckCost = static_cast<std::uint32_t>(code);
        const auto info = Shared<CharacterInventoryInfo>::Make();
        info->Serial = serial;
        info->ItemCode = code;
        info->Data = &row;
        return info;
    }
    ColosseumFormationTeam Team(const std::vector<std::uint64_t>& codes) {
        ColosseumFormationTeam team;
        for (const std::uint64_t code : codes) {
            // Slots count from 1, and the code 0 leaves a slot with nobody in it.
            const auto slot = static_cast<std::uint32_t>(team.FormationSlots.size()) + 1;
            team.FormationSlots.emplace_back(slot, code ? Somebody(code, slot) : nullptr);
        }
        return team;
    }
    // The values go into the JSON list as they are, so "1, 4" makes two numbers and an empty text
    // an empty list.
    static std::string Rule(int category, const std::string& values, int limitedType = 0, double rate = 1) {
        return R"({"regulationId": 1, "category": )" + std::to_string(category) + R"(, "limitedType": )" +
               std::to_string(limitedType) + R"(, "parameterRate": )" + std::to_string(rate) + R"(, "argument": [)" +
               values + "]}";
    }
    void Use(const std::string& rules) {
        data.emplace(R"({"ColosseumRegulationTeamTable": [)" + rules +
                     R"(], "GameSettings": {"COLOSSEUM_ELIXIR_MAX": ["10"]}})");
    }
    std::string Judge(std::uint64_t code) {
        const auto info = Somebody(code, 1);
        return std::string(Rules::IsSafeRegulation(1, info.get()) ? "may come" : "stays") +
               (Rules::IsBuffTake(1, info.get()) ? ", stronger" : "");
    }

    TestFolder folder;
    std::optional<MasterData> data;
    std::map<std::uint64_t, NorwendData::CharacterData> rows;
};

TEST_F(ColosseumRegulationTest, OneRuleThatAdmitsIsEnough) {
    // This category goes by the character's own code: 2 is of the same kind as 1 and stays all the
    // same.
    Use(Rule(1, "1, 4"));
    EXPECT_EQ(Judge(1), "may come");
    EXPECT_EQ(Judge(2), "stays");
    Use(Rule(1, "1, 4") + "," + Rule(8, "3", 1));  // about something else, excluding: everybody
    EXPECT_EQ(Judge(2), "may come");
    Use(Rule(1, std::to_string(99'999'999'999)));  // only a free entry
    EXPECT_EQ(Judge(1), "stays");
    Use(Rule(9, "20"));  // about levels alone
    EXPECT_EQ(Judge(1), "may come");
    EXPECT_TRUE(Rules::IsSafeRegulation(0, Somebody(1, 1).get()));
    EXPECT_TRUE(Rules::IsSafeRegulation(1, Team({0, 0})));
}

TEST_F(ColosseumRegulationTest, SomeGetStronger) {
    // The row of character 1 holds a 4 only as its colosseumCost. The same match admits with
    // limitedType 0 and shuts out with 1.
    Use(Rule(6, "4", 0, 1.5));
    EXPECT_EQ(Judge(1), "may come, stronger");
    Use(Rule(6, "4", 1, 1.5));
    EXPECT_EQ(Judge(1), "stays");
    Use(Rule(6, "", 0, 1.5));  // without its value
    EXPECT_EQ(Judge(1), "stays");
    // Here the kind counts: character 2 has the baseCharacterCode 1. A rate of 1 makes nobody
    // stronger.
    Use(Rule(0, "1", 0, 1));
    EXPECT_EQ(Judge(2), "may come");
}

TEST_F(ColosseumRegulationTest, DoublesCostMore) {
    Use("");
    // 1 and 2 are doubles by kind, 3 and 5 by both being legends, and each of these costs 1 more.
    // Only 4 stays at its plain cost.
    const auto team = Team({1, 2, 4, 0, 3, 5});
    const auto costs = [&](std::size_t slot) {
        return Rules::AdditionalCost(team.FormationSlots[slot].InventoryInfo.get(), team);
    };
    EXPECT_EQ(costs(0), 1u);
    EXPECT_EQ(costs(2), 0u);
    EXPECT_EQ(costs(3), 0u);  // nobody
    EXPECT_EQ(costs(4), 1u);  // both are legends
    // 24 divided by the five who are there, not by six slots, gives 4, as whole numbers drop the
    // rest.
    EXPECT_EQ(Rules::CalculateAverageCost(team), (5u + 5 + 4 + 5 + 5) / 5);
    EXPECT_EQ(Rules::CalculateTeamDeckCost(team), 1u + 2 + 4 + 3 + 5);
    EXPECT_EQ(Rules::CalculateAverageCost(Team({0})), 0u);
    // The plain cost of 4 with 40 on top stops at 10, the COLOSSEUM_ELIXIR_MAX that Use writes.
    EXPECT_EQ(Rules::CostOf(rows[1], 40), 10u);
}

TEST_F(ColosseumRegulationTest, ADeckOfLentCharactersIsForOneSeason) {
    SelectDuelTeamInfo info{6, {}};
    info.Update(Team({4, 0, 1}));
    info.Save();
    // The deck holds codes, not serials: the third member has code 1 but serial 3. Season 7 finds
    // nothing of what was saved for season 6.
    EXPECT_EQ(SelectDuelTeamInfo::Load(6, 0).SelectDuelTeam[2], 1u);
    EXPECT_FALSE(SelectDuelTeamInfo::Load(6, 0).IsFull());
    EXPECT_EQ(SelectDuelTeamInfo::Load(7, 0).SelectDuelTeam[2], 0u);
}

// Only whoever has chosen nobody.
TEST_F(ColosseumRegulationTest, TheFirstDeckIsLentToo) {
    const MasterData data(kSampleWorld);
    EXPECT_TRUE(SelectDuelTeamInfo::Load(7, 11).IsFull());
    SelectDuelTeamInfo own{7, {}};
    // One chosen character is enough for the saved deck to come back as it is, with its gaps,
    // instead of the full one lent before.
    own.SelectDuelTeam[4] = 1;
    own.Save();
    EXPECT_EQ(SelectDuelTeamInfo::Load(7, 11).SelectDuelTeam, own.SelectDuelTeam);
}

}  // namespace
