/*
 * Checks which text a player reads when the server refuses something, and that a success stays
 * silent. The first test calls TellRefusal directly; the second sends whole answers and looks only
 * at whether a text appears.
 */
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "protocol/enum_result_state.h"
#include "protocol/extra_field_conditon_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using State = Norwend::Network::mission_protocol::enum_result_state;

class ResultTextsTest : public WindowGame {};

TEST_F(ResultTextsTest, WhoIsRefusedReadsWhy) {
    constexpr std::uint32_t kNameless = 9999;
    // The list passed below names a text for error_less_item alone, and that text wins over the
    // default. error_less_cost isn't in it and falls back to the default. Without a default, a
    // result has its own text, and 9999, which has none, reads as a communication error.
    const struct {
        std::uint32_t result;
        const char *defaultKey, *text;
    } cases[] = {{State::error_player_not_found, nullptr, "DIC_ERROR_PLAYER_NOT_FOUND"},
                 {kNameless, nullptr, "DIC_ERROR_COMMUNICATION"},
                 {State::error_less_item, "DIC_EVOLUTION_FAILED_ERROR_MESSAGE", "DIC_ERROR_SHOP_UNTREATED"},
                 {State::error_less_cost, "DIC_EVOLUTION_FAILED_ERROR_MESSAGE", "DIC_EVOLUTION_FAILED_ERROR_MESSAGE"}};
    for (const auto& [result, defaultKey, text] : cases) {
        EXPECT_TRUE(TellRefusal(result, {{State::error_less_item, "DIC_ERROR_SHOP_UNTREATED"}}, defaultKey));
        EXPECT_EQ(Told(), Norwend::Zoz::TextOf(text)) << result;
    }
    // success_great isn't the plain success, but it is no refusal either.
    EXPECT_FALSE(TellRefusal(State::success_great));
    EXPECT_EQ(Told(), "");
}

class RefusalsTest : public ServerGame {
protected:
    RefusalsTest() : ServerGame(kSampleWorld) {}
};

// Whichever window has asked, and whether it is still open.
TEST_F(RefusalsTest, AreToldWhereverSomethingWasAskedFor) {
    auto& answers = server.sender;
    const std::function<void(std::uint32_t)> refusals[] = {
        [&](std::uint32_t result) { answers.A2C_response_board_order_quest(result, 1, 2); },
        [&](std::uint32_t result) { answers.A2C_responset_join_elite_dungeon(result); },
        [&](std::uint32_t result) { answers.A2C_response_update_extra_field_conditon(result, {}); }};
    for (std::size_t i = 0; i < std::size(refusals); ++i) {
        // Success goes first and must say nothing, so the text after it can only come from the
        // refusal.
        refusals[i](State::success);
        EXPECT_EQ(Told(), "") << i;
        refusals[i](State::error_less_item);
        EXPECT_NE(Told(), "") << i;
    }
}
