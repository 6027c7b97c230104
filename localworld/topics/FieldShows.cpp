#include "localworld/Mana.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/Rows.h"
#include "protocol/achievement_struct.h"
#include "protocol/eventlocation_activa_struct.h"
#include "protocol/eventlocation_timeerase_struct.h"
#include "protocol/material_bonus_value_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What no player of this world brings about, but scripts let everybody in the field see.
class FieldShows : public Topic {
public:
    explicit FieldShows(Players& players) : Topic(players, "field") {
        LineForAll("cover SECONDS", "a loading screen covers everybody's field for so long", &FieldShows::Cover);
        LineForAll("weather CODE", "everybody has this special weather; 0 ends it", &FieldShows::SetWeather);
        LineForAll("aim TEXT", "everybody reads for a moment what to do here", &FieldShows::ShowAim);
        LineForAll("message TEXT", "everybody reads this over the field; without a text it goes",
                   &FieldShows::ShowMessage);
        LineForAll("notice TEXT", "the same, of something that lasts", &FieldShows::ShowNotice);
        LineForAll("boost CODE", "this thing works on everybody", &FieldShows::Boost);
        LineForAll("luck", "everybody gathers something, finds a post and has achieved something, all at once",
                   &FieldShows::BringLuck);
        LineForAll("place ID HERE", "this place of the block opens (1) or closes (0) for everybody",
                   &FieldShows::SwitchPlace);
        LineForAll("erase ID SECONDS", "this place of the block vanishes so soon for everybody",
                   &FieldShows::ErasePlace);
    }

private:
    void Cover(Player& player, double seconds) {
        player.sender.A2C_screen_fade_out(0);
        After(seconds, [this, id = player.id] { players.Find(id).sender.A2C_screen_fade_in(0); });
    }
    void SetWeather(Player& player, std::uint32_t code) { player.sender.A2C_change_special_weather(code); }
    void ShowAim(Player& player, const std::string& text) { player.sender.A2C_update_information(text); }
    void ShowMessage(Player& player, const std::string& text) { player.sender.A2C_field_message(text); }
    void ShowNotice(Player& player, const std::string& text) { player.sender.A2C_stasis_message(text); }
    void Boost(Player& player, std::uint64_t code) { player.Boost(code); }
    void BringLuck(Player& player) {
        constexpr std::uint64_t kOre = 2'000'000'001;
        player.belongings.Give(kOre, 20);
        player.sender.A2C_get_field_material(0, kOre, {10, 10});
        constexpr std::uint32_t kFoxesHollow = 1'012;
        player.sender.A2C_open_warppost(kFoxesHollow, kManaForAWay);
        const auto goals = Norwend::Zoz::AllRows(WorldTables().AchievementTable);
        achievement_struct goal;
        if (!goals.empty())
            goal.code = goals.front()->code;
        player.sender.A2C_unlock_achievement({goal});
    }
    void SwitchPlace(Player& player, std::uint32_t id, bool isHere) {
        player.sender.A2C_block_eventlocation_active({{id, isHere}});
    }
    void ErasePlace(Player& player, std::uint32_t id, std::uint64_t seconds) {
        player.sender.A2C_block_eventlocation_time_erase({{id, Now() + seconds * 1000}});
    }
};
TOPIC(FieldShows);

}  // namespace LocalWorld
