#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "tests/ServerGame.h"
#include "ui/widgets/PlayersFaces.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::PlayersFaces;

namespace {

class PlayersFacesTest : public ServerGame {
protected:
    static constexpr std::uint64_t kOwn = 60000000103, kHero = 60000000203;
    static constexpr std::uint64_t kWoman = 2, kGreenHair = 40000021007, kPinkHair = 40000021006;

    PlayersFacesTest() : ServerGame(kSampleWorld) {}
    static characterinformation_struct Looking(std::uint64_t code, std::uint64_t hairColor) {
        characterinformation_struct character;
        character.code = code;
        character.avatar = {kWoman, 40000022003, 40000023006, hairColor, 40000020002, 0, 0, 0, 0, 0, 0};
        return character;
    }
};

}  // namespace

TEST_F(PlayersFacesTest, EachPlayerHasTheFaceThatWasSeenLast) {
    const auto& faces = PlayersFaces::Get();
    std::vector<field_another_playerinformation_struct> others(2);
    others[0].displayinfo.account_id = 7;
    others[0].displayinfo.displayercharacter = Looking(kOwn, kGreenHair);
    others[1].displayinfo.account_id = 8;
    others[1].displayinfo.displayercharacter = Looking(kHero, kGreenHair);
    server.sender.A2C_area_pop_player(others);
    const auto green = faces.Of(7);
    ASSERT_TRUE(green);
    EXPECT_TRUE(green->isWoman);
    EXPECT_FALSE(faces.Of(8));  // he walks about as somebody who has a face of his own

    target_field_player_information_struct profile;
    profile.player_info.account_id = 7;
    profile.player_info.characters_info = {Looking(kHero, 0), Looking(kOwn, kPinkHair)};
    server.sender.A2C_response_field_player_information(0, profile);
    ASSERT_TRUE(faces.Of(7));
    EXPECT_NE(faces.Of(7)->hairColor, green->hairColor);
}
