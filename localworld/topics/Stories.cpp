#include <utility>

#include "localworld/Topic.h"
#include "protocol/Enums.h"
#include "protocol/drama_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What people tell: Fenna remembers in a cutscene, Brandt in a drama, Orla sends for the player's help in a scene. The
// quests hear when they have ended.
class Stories : public Topic {
public:
    explicit Stories(Players& players) : Topic(players, "story") {
        On(&DispatcherServer::C2A_block_objecttouch, &Stories::OnTouch);
        On(&DispatcherServer::C2A_end_eventscene, &Stories::OnSceneEnd);
        On(&DispatcherServer::C2A_end_play_drama, &Stories::OnDramaEnd);
        Line("scene CODE", "everybody sees a scene or, behind 2000000000, a cutscene", &Stories::PlayScene);
        Line("drama CODE", "everybody sees the first scene of a drama", &Stories::PlayDrama);
        Line("talk SERIES KIND", "somebody says something in passing", &Stories::PlayTalk);
        Line("music ID", "other music, or with 0 that of the weather", &Stories::PlayMusic);
        Line("sound ID", "everybody hears an effect", &Stories::PlaySound);
        Line("colours CODE", "the picture has other colours", &Stories::ShowColours);
    }

private:
    static constexpr std::uint64_t kCutscenes = 2'000'000'000;
    static constexpr std::uint32_t kHeard = 201;  // the flags of those who have told their story, beside the quests'
    struct Story {
        std::uint32_t person;
        std::uint64_t scene;  // the first time; 0: none
        std::uint32_t drama;
    };
    static constexpr Story kStories[] = {{1, 1001, 6}, {2, 0, 2}, {3, kCutscenes + 100, 7}, {4, 0, 5}};

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId, bool) {
        constexpr std::uint64_t kQuests = 9;
        auto& heard = player.belongings.flags[kQuests][kHeard];
        for (const auto& [person, scene, drama] : kStories)
            if (person == toObjectId) {
                const std::int64_t bit = std::int64_t{1} << person;
                if (scene && !(std::exchange(heard, heard | bit) & bit))
                    player.sender.A2C_play_eventscene(scene);
                else
                    player.sender.A2C_play_drama({.code = drama, .index = 1});
                talking_[player.id] = person;
            }
    }
    // Skipped or not.
    void EndTalk(Player& player) {
        if (const std::uint32_t person = std::exchange(talking_[player.id], 0))
            players.OnDeed.Raise(player, quest_clear_type::talk, person, 1);
    }
    void OnSceneEnd(Player& player, std::uint64_t code) {
        if (code >= kCutscenes)
            player.sender.A2C_screen_fade_in(0);  // it has ended behind the loading screen
        EndTalk(player);
    }
    void OnDramaEnd(Player& player, std::uint32_t index) {
        player.sender.A2C_end_drama(index);
        EndTalk(player);
    }

    // ---- Lines

    template <class Number, class Tell>
    void TellAll(std::istream& rest, Tell tell) {
        Number number{};
        rest >> number;
        for (Player* player : players.Connected())
            tell(player->sender, number);
    }
    void PlayScene(std::istream& rest) {
        TellAll<std::uint64_t>(rest, [](auto& sender, std::uint64_t code) { sender.A2C_play_eventscene(code); });
    }
    void PlayDrama(std::istream& rest) {
        TellAll<std::uint32_t>(
            rest, [](auto& sender, std::uint32_t code) { sender.A2C_play_drama({.code = code, .index = 1}); });
    }
    void PlayTalk(std::istream& rest) {
        std::uint64_t series = 0;
        rest >> series;
        TellAll<std::uint32_t>(
            rest, [series](auto& sender, std::uint32_t kind) { sender.A2C_realtime_talk_event(series, kind); });
    }
    void PlayMusic(std::istream& rest) {
        TellAll<std::uint32_t>(rest, [](auto& sender, std::uint32_t id) { sender.play_bgm(id); });
    }
    void PlaySound(std::istream& rest) {
        TellAll<std::uint32_t>(rest, [](auto& sender, std::uint32_t id) { sender.play_se(id); });
    }
    void ShowColours(std::istream& rest) {
        TellAll<std::uint32_t>(rest, [](auto& sender, std::uint32_t code) { sender.A2C_request_camera_effect(code); });
    }

    std::map<std::uint32_t, std::uint32_t> talking_;  // to whom, by player
};
TOPIC(Stories);

}  // namespace LocalWorld
