#include "localworld/FirstSteps.h"

#include <algorithm>

#include "localworld/Topic.h"
#include "protocol/drama_struct.h"
#include "protocol/field_menu_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Leads a new player through his first steps. The client teaches each of them and tells when it has ended.
class FirstStepsTopic : public Topic {
public:
    explicit FirstStepsTopic(Players& players) : Topic(players, "tutorial") {
        On(&DispatcherServer::C2A_end_area_initialize, &FirstStepsTopic::OnField);
        On(&DispatcherServer::tutorial_end, &FirstStepsTopic::OnEnd);
        On(&DispatcherServer::C2A_play_drama, &FirstStepsTopic::OnDrama);
        On(&DispatcherServer::C2A_end_battle_initialize, &FirstStepsTopic::OnBattle);
        On(&DispatcherServer::C2A_battle_request_set_sequence_index, &FirstStepsTopic::OnSequence);
        Line("off", "new players know everything", &FirstStepsTopic::End);
        Line("on", "they are taught", &FirstStepsTopic::Begin);
        Line("unfurnished", "everybody has yet to buy the facilities that lessons sell", &FirstStepsTopic::Unfurnish);
        Line("CODE", "everybody is taught this: 1 to 10 are the first steps", &FirstStepsTopic::Teach);
    }

private:
    static std::int64_t& StateOf(Player& player) {
        return player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kState];
    }
    void GoOn(Player& player) {
        if (const std::uint32_t next = FirstSteps::Next(StateOf(player)); next != FirstSteps::kEnd)
            player.sender.tutorial_start(next);
    }
    void OnField(Player& player, std::uint32_t) { GoOn(player); }
    void OnEnd(Player& player, std::uint32_t code) {
        const std::uint32_t before = players.MenuModeOf(player);
        if (code < FirstSteps::kEnd)
            StateOf(player) |= std::int64_t{1} << code;
        if (const std::uint32_t mode = players.MenuModeOf(player); mode != before) {
            field_menu_struct menu;
            menu.mode = mode;
            player.sender.A2C_update_menu(menu);
        }
        GoOn(player);
    }

    // Whoever skips his first story learns nothing more.
    void OnDrama(Player& player, const drama_struct& drama) {
        constexpr std::uint32_t kSkipped = 973;
        if (drama.code == kSkipped)
            StateOf(player) = FirstSteps::Flags(true)[FirstSteps::kState];
        player.sender.A2C_play_drama(drama);
    }

    // ---- The first battle

    void OnBattle(Player& player, std::uint32_t) {
        constexpr double kAfterTheCountdown = 6;
        if (FirstSteps::Next(StateOf(player)) != FirstSteps::kEnd || StateOf(player) & FirstSteps::kHasFought ||
            !FirstSteps::HasEnded(StateOf(player), FirstSteps::kMonster) ||
            FirstSteps::HasEnded(StateOf(player), FirstSteps::kMenu))
            return;
        StateOf(player) |= FirstSteps::kHasFought;
        After(kAfterTheCountdown,
              [this, id = player.id] { players.Find(id).sender.A2C_battle_update_sequence_index(1); });
    }
    void OnSequence(Player& player, std::uint32_t index) {
        constexpr std::uint32_t kLast = 3, kSecondTry = 9;
        const std::uint32_t step = index > kSecondTry ? index - kSecondTry : index;
        if (step <= kLast)
            player.sender.A2C_battle_update_sequence_index(step);
    }

    // ---- Lines

    void End(std::istream&) { players.teachesNewcomers = false; }
    void Begin(std::istream&) { players.teachesNewcomers = true; }
    void Unfurnish(std::istream&) {
        for (Player* player : players.Connected()) {
            FirstSteps::LeaveToBuy(player->belongings);
            player->sender.A2C_update_self_norwend(player->ObjectId(), player->belongings.wagon);
        }
    }
    void Teach(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        for (Player* player : players.Connected())
            player->sender.tutorial_start(code);
    }
};
TOPIC(FirstStepsTopic);

}  // namespace LocalWorld
