/*
 * Follows what matters when a player goes away and returns: the story flags that let him into an
 * enigma, the request to leave it, and the finds of a team sent out by itself. Handlers on
 * server.receiver store or count the requests. A team that is out leaves a mark in the player's
 * preferences; when a result comes in, the mark decides whether an empty one is worth a message,
 * and is used up.
 */
#include "core/settings/Config.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "field/managers/AutoSearchManager.h"
#include "field/managers/EnigmaManager.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/autosearch_result_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

namespace {

// What a player leaves, and finds when he comes back.
class LeavingTest : public ServerGame {
protected:
    // The join condition names flag 8 and bit 0. The test later sends flag 8 of category 3 with
    // the value 1, which is bit 0 alone.
    LeavingTest()
        : ServerGame(R"({"GameSettings": {"FLAG_CATEGORY_SINARIO": ["3"],
                                          "FLAG_SINARIO_CONTENTS_ENIGMA_JOIN_CONDITION": ["8", "0"]},
                         "StringTable": {"DIC_ENIGMA_CAN_NOT_JOIN": "Not yet", "DIC_ENIGMA_ALREADY_SKIPED": "Skipped",
                                         "DIC_AUTO_SEARCH_TOO_SHORT": "Too short"}})") {
        server.receiver.C2A_request_enigma_start.Add(this, &LeavingTest::OnStart);
        server.receiver.C2A_request_enigma_exit_area.Add(this, &LeavingTest::Hear);
        server.receiver.C2A_request_autosearch_result.Add(this, &LeavingTest::Hear);
    }
    void OnStart(std::uint32_t code) { started = code; }
    std::uint32_t started = 0;
};

}  // namespace

TEST_F(LeavingTest, AnEnigmaIsForThoseWhoseStoryAllowsIt) {
    EnigmaManager enigmas;
    enigmas.InitializeManager();
    enigmas.RequestEnigmaStart(7);
    EXPECT_EQ(Told(), "Not yet");
    server.sender.A2C_request_flag(3, {{8, 1}});
    enigmas.RequestEnigmaStart(7);
    EXPECT_EQ(started, 7u);

    // Puts the player into enigma 7, so that there is one to leave.
    enigma_area_initialize_struct area;
    area.enigma_info = {7, 50};
    Norwend::Models::EnigmaModel::Get().OnInitializeEnigmaArea(area);
    enigmas.RequestEnigmaExit();
    EXPECT_EQ(Heard(), 1);
    // Leaving alone must not enter the enigma in this list. The const comes from the reference
    // declared here, and the cast takes it off again for the call of value().
    const auto& played = Config::GetGameConfig().PlayedCoreBrokenEnigmaCodes;
    EXPECT_TRUE(const_cast<std::remove_const_t<std::remove_reference_t<decltype(played)>>&>(played).value().empty());
    server.sender.A2C_response_error_enigma_skip(164);
    EXPECT_EQ(Told(), "Skipped");
    server.sender.A2C_response_error_enigma_skip(169);  // it has no words of its own
    EXPECT_NE(Told(), "");
}

TEST_F(LeavingTest, WhoeverSentHisTeamOutHearsThatItHadTooLittleTime) {
    AutoSearchManager search;
    search.InitializeManager();
    // TellIfTooShort has to follow the answer, since it judges the result that has just come in.
    const auto comeBack = [&](const autosearch_result_struct& result) {
        server.sender.A2C_response_autosearch_result(result);
        search.TellIfTooShort();
        return Told();
    };
    // Writes the mark directly, so no team has to be sent out.
    const auto sendOut = [] { NorwendPlayerPrefs::SetInt("AutoSearch.SentOut", 1); };
    EXPECT_EQ(comeBack({}), "");  // he has only left the game
    sendOut();
    // The mark and an empty result together give the message. The mark is gone afterwards, so the
    // same result stays silent the next time.
    EXPECT_EQ(comeBack({}), "Too short");
    EXPECT_EQ(comeBack({}), "");
    NorwendPlayerPrefs::SetDisplayId("A");
    // The mark belongs to the display id that is set while it is written, so B doesn't see A's.
    sendOut();
    NorwendPlayerPrefs::SetDisplayId("B");  // somebody else on this device
    EXPECT_EQ(comeBack({}), "");
    sendOut();
    // A find gives no message but uses up the mark as well; the empty result after it is silent
    // too.
    EXPECT_EQ(comeBack({.gold = 5}), "");
    EXPECT_EQ(comeBack({}), "");
}

TEST_F(LeavingTest, WhatTheTeamHasFoundIsAskedForOnce) {
    AutoSearchManager search;
    search.InitializeManager();
    search.RequestSearchResult();
    // The first request is still unanswered, so this one sends nothing.
    search.RequestSearchResult();
    EXPECT_EQ(Heard(), 1);
    // An empty answer counts as no result.
    server.sender.A2C_response_autosearch_result({});
    EXPECT_FALSE(search.HasAutoSearchResult());
    server.sender.A2C_response_autosearch_result({.experience = 5, .reward = {{8000000001, 2}, {8000000001, 3}}});
    EXPECT_TRUE(search.HasAutoSearchResult());
    // Opening the window uses up the result.
    search.RequestOpenResultUI();
    EXPECT_TRUE(HasShown(WindowIndex::AutoSearchResult));
    EXPECT_FALSE(search.HasAutoSearchResult());
}
