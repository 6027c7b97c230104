#include "localworld/Topic.h"
#include "protocol/Enums.h"
#include "protocol/drama_struct.h"
#include "protocol/quest_order_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What the villagers tell: Orla begins a quest with a scene, Brandt a drama, Fenna remembers in a cutscene.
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
    static constexpr std::uint64_t kCrate = 1001, kCutscenes = 2'000'000'000, kMemory = kCutscenes + 100;
    static constexpr std::uint32_t kOrla = 1, kBrandt = 2, kFenna = 3, kSong = 2, kQuest = 1;

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId, bool) {
        if (toObjectId == kOrla)
            player.sender.A2C_play_eventscene(kCrate);
        else if (toObjectId == kBrandt)
            player.sender.A2C_play_drama({.code = kSong, .index = 1});
        else if (toObjectId == kFenna)
            player.sender.A2C_play_eventscene(kMemory);
    }
    void OnSceneEnd(Player& player, std::uint64_t code) {
        if (code == kCrate) {
            std::erase_if(player.quests, [](const auto& quest) { return quest.code == kQuest; });
            player.quests.push_back({.code = kQuest, .stateflag = quest_list_flag::order, .param = {0}});
            player.sender.A2C_update_order_quest({player.quests.back()});
        } else if (code >= kCutscenes) {
            player.sender.A2C_screen_fade_in(0);  // it has ended behind the loading screen
        }
    }
    void OnDramaEnd(Player& player, std::uint32_t index) { player.sender.A2C_end_drama(index); }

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
};
TOPIC(Stories);

}  // namespace LocalWorld
