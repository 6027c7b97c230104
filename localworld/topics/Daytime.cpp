#include "localworld/FieldBlocks.h"
#include "localworld/OwnFlags.h"
#include "localworld/QuestChanges.h"
#include "localworld/StoryFiles.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/gametime_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The hour of the day, which goes on while a player is away. Some stories tell of another hour: he finds the field as
// they leave it, also with whom their quest has changed there.
class Daytime : public Topic {
public:
    explicit Daytime(Players& players) : Topic(players, "field") {
        On(&DispatcherServer::C2A_request_gametime, &Daytime::OnGameTime);
        On(&DispatcherServer::C2A_end_eventscene, &Daytime::OnSceneEnd);
        players.OnEnterArea.Add(this, &Daytime::OnEnterArea);
        players.OnStory.Add(this, &Daytime::OnStory);
        players.OnQuestEnded.Add(this, &Daytime::OnQuestEnded);
        Line("hour HOUR", "it is this hour of the day, also for whoever comes later", &Daytime::SetHour);
    }

private:
    // What changes the field, and he has yet to hear to its end. He may have to read other things first: clients ask
    // for the time every ten seconds, but for as long as a story has an hour of its own. So it covers the field once
    // nobody has asked for a while. What its quest changes comes then, and its hour with the next question, just before
    // he is back. Any other story leaves him at the hour that the field has.
    struct Story {
        std::uint64_t code = 0;
        std::uint32_t quest = 0, lastSign = 0;
        bool coversField = false, hasToldHour = false;
    };

    // ---- Quests

    void OnQuestEnded(Player& player, std::uint32_t quest) {
        if (!changed_.erase({player.id, quest}))
            ShowChanges(player, quest);
    }
    static void ShowChanges(Player& player, std::uint32_t quest) {
        for (const auto& person : QuestChanges::After(quest, player.area, player.block)) {
            player.sender.A2C_block_remove_object(static_cast<std::uint32_t>(person.UniqueID));
            player.sender.A2C_block_pop_object({Inhabitant(person, {player.area, player.block})});
        }
    }

    // ---- Stories

    void OnStory(Player& player, std::uint64_t code, std::uint32_t quest) {
        constexpr std::uint64_t kOrlaGreetsHim = 1001;  // the way to her has taken him until the evening
        if (code != kOrlaGreetsHim && !QuestChanges::AreMadeBy(quest))
            return;
        stories_[player.id] = {code, quest};
        AwaitSilence(player.id);
    }
    void AwaitSilence(std::uint32_t id) {
        constexpr double kSilence = 12;
        stories_[id].lastSign = ++signs_;
        After(kSilence, [=, this, sign = signs_] {
            const auto found = stories_.find(id);
            if (found == stories_.end() || found->second.lastSign != sign)
                return;
            Player& player = players.Find(id);
            const std::uint32_t quest = found->second.quest;
            found->second.coversField = true;
            if (player.told == quest && player.isInField && changed_.insert({id, quest}).second)
                ShowChanges(player, quest);
        });
    }
    void OnSceneEnd(Player& player, std::uint64_t code) {
        const auto ended = stories_.extract(player.id);
        if (ended && ended.mapped().code == code && !ended.mapped().hasToldHour &&
            TurnClock(player, ended.mapped()))  // he has skipped it
            TellTime(player);
    }
    // To the hour that the story has told of. False: it has none.
    bool TurnClock(Player& player, Story& story) {
        story.hasToldHour = true;
        const auto minute = MinuteOfStory(story.code);
        if (!minute)
            return false;
        constexpr std::uint64_t kDay = std::uint64_t{24} * 60 * kGameMinute;
        const std::uint64_t now = (Now() - players.CalendarOf(player)) % kDay;
        player.timeAhead += (*minute * kGameMinute + kDay - now) % kDay;
        return true;
    }

    // ---- The clock

    void OnEnterArea(Player& player) {
        std::erase_if(changed_, [&](const auto& entry) { return entry.first == player.id; });
        stories_.erase(player.id);
        if (!players.calendarBegan) {  // his day has gone on since he was here last
            if (const auto before = player.belongings.flags[OwnFlags::kHour][0])
                players.calendarBegan = static_cast<std::uint64_t>(before);
            else
                BeginDay(8);
        }
        NoteHour(player);
    }
    void OnGameTime(Player& player) {
        if (const auto found = stories_.find(player.id); found != stories_.end() && !found->second.hasToldHour) {
            if (found->second.coversField)
                TurnClock(player, found->second);
            else
                AwaitSilence(player.id);
        }
        TellTime(player);
    }
    void TellTime(Player& player) {
        NoteHour(player);
        player.sender.A2C_response_gametime({.servertime = players.CalendarOf(player), .minuterate = kGameMinute});
    }
    void NoteHour(Player& player) {
        player.belongings.flags[OwnFlags::kHour][0] = static_cast<std::int64_t>(players.CalendarOf(player));
    }
    void SetHour(std::istream& rest) {
        std::uint64_t hour = 0;
        rest >> hour;
        BeginDay(hour);
        for (Player* player : players.Connected()) {
            player->timeAhead = 0;
            if (player->isInField)
                TellTime(*player);
        }
    }
    void BeginDay(std::uint64_t hour) { players.calendarBegan = Now() - hour * 60 * kGameMinute; }

    std::set<std::pair<std::uint32_t, std::uint32_t>> changed_;  // by player: quests whose end he sees already
    std::map<std::uint32_t, Story> stories_;                     // by player
    std::uint32_t signs_ = 0;                                    // that the field can be seen
};
TOPIC(Daytime);

}  // namespace LocalWorld
