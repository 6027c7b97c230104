#include <algorithm>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Chapters.h"
#include "localworld/Fight.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/QuestKinds.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterStoryBattleData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/QuestData.h"
#include "protocol/battleformation_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_quest_category.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What somebody says who is tapped.
struct Teller {
    std::uint32_t person;  // the first number of his line in a people.txt
    std::uint64_t scene;   // the first time; 0: none
    std::uint32_t drama;
    std::uint32_t quest = 0, dramaAfterwards = 0;    // what is said once that quest has ended
    std::uint32_t questBefore = 0, dramaBefore = 0;  // what is said in place of the scene until that one has
};

// What people tell: a hero's chapter to whoever comes for it, and some have battles left to be won. Fenna remembers in
// a cutscene, Brandt in a drama, Orla sends for the player's help in a scene. The quests hear when they have ended.
class Stories : public Topic {
public:
    explicit Stories(Players& players) : Topic(players, "story") {
        On(&DispatcherServer::C2A_block_objecttouch, &Stories::OnTouch);
        On(&DispatcherServer::C2A_end_eventscene, &Stories::OnSceneEnd);
        On(&DispatcherServer::C2A_end_play_drama, &Stories::OnDramaEnd);
        On(&DispatcherServer::C2A_end_area_initialize, &Stories::OnReturn);
        On(&DispatcherServer::C2A_request_story_quest_bounty, &Stories::OnBounty);
        On(&DispatcherServer::C2A_request_story_battle_retry_create, &Stories::OnRetry);
        players.OnDeed.Add(this, &Stories::OnDeed);
        players.OnLogin.Add(this, &Stories::OnLogin);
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
    static constexpr std::uint32_t kCards = 8;    // the quest that leads to duels
    static constexpr std::uint32_t kCook = 6, kPot = 20;
    // A gull, a crate and a signpost have their say, too, and whoever taps the pot hears its cook. Each has a number
    // that no other person has, but monsters of dungeons may.
    static constexpr Teller kTellers[] = {
        {1, 1001, 94, 64, 95, 11, 137},
        {2, 0, 2},
        {3, kCutscenes + 100, 7, 80, 89},
        {4, 0, 5},
        {5, 0, 90},
        {6, 0, 55},
        {7, 0, 91},
        {8, 0, 93},
        {15, 0, 8, 22, 120},
        {16, 0, 9},
        {17, 0, 11},
        {18, 0, 10},
        {19, 0, 96},
        {20, 0, 55},
        {21, 0, 97, 84, 98},
        {22, 0, 99},
        {23, 0, 116},
        {24, 0, 114, 85, 115},
        {25, 0, 118},
        {26, 0, 119},
        {27, 0, 122},
        {28, 0, 123},
        {29, 0, 141},
        {30, 0, 142},
        {37, 0, 143},
        {38, 0, 144},
        {39, 0, 145},
        {40, 0, 146},
        {41, 0, 147},
        {42, 0, 151},
        {43, 0, 152},
        {44, 0, 153},
        {45, 0, 154},
        {46, 0, 155},
    };

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId) {
        const auto* teller = std::ranges::find(kTellers, toObjectId, &Teller::person);
        const auto unit = Blocks::FindUnit(player, toObjectId);
        if (teller == std::end(kTellers) || (unit && unit->Type == Blocks::BlockEventType::MONSTER))
            return;
        talking_[player.id] = toObjectId;
        const std::uint32_t quest = QuestAbout(player, toObjectId);
        player.ledFor = 0;
        player.told = quest;
        player.isLedToDuels |= quest == kCards;
        if (quest)
            return TellAbout(player, quest);
        const auto say = [&](std::uint32_t drama) { player.sender.A2C_play_drama({.code = drama, .index = 1}); };
        if (!IsNew(player, *teller))
            return say(HasEnded(player, teller->quest) ? teller->dramaAfterwards : teller->drama);
        if (teller->questBefore && !HasEnded(player, teller->questBefore))
            return say(teller->dramaBefore);
        Heard(player) |= BitOf(*teller);
        Play(player, teller->scene, 0);
    }
    static std::int64_t& Heard(Player& player) { return player.belongings.flags[kEndedQuests][kHeard]; }
    static std::int64_t BitOf(const Teller& teller) { return std::int64_t{1} << teller.person; }
    // A scene comes once or, where it brings a quest, until he has that.
    static bool IsNew(Player& player, const Teller& teller) {
        if (const std::uint32_t quest = WorldTables().PartialData->QuestActiveTableForEventScene.Find(teller.scene))
            return !HasEnded(player, quest) && !std::ranges::count(player.quests, quest, &quest_order_struct::code);
        return teller.scene && !(Heard(player) & BitOf(teller));
    }

    // What somebody tells whom a quest has sent to him: a scene, or the drama with the quest's code behind 10000.
    static constexpr std::uint32_t kAboutQuests = 10000;
    static constexpr std::pair<std::uint32_t, std::uint64_t> kScenesOfQuests[] = {
        {22, 1013}, {62, 1006}, {80, 1011}, {84, 1012}};
    static std::uint64_t SceneAbout(std::uint32_t quest) {
        const auto* scene = std::ranges::find(kScenesOfQuests, quest, [](const auto& entry) { return entry.first; });
        if (scene != std::end(kScenesOfQuests))
            return scene->second;
        const auto chapter = Chapters::OfQuest(quest);
        return chapter ? chapter->code : 0;
    }
    static auto BattlesOf(std::uint64_t chapter) {
        return WorldTables().PartialData2->CharacterStoryBattleTable.Find(chapter);
    }
    void TellAbout(Player& player, std::uint32_t quest) {
        if (const auto chapter = Chapters::OfQuest(quest))  // its end says whether there is a battle to come
            for (const auto& battle : BattlesOf(chapter->code)) {
                if (player.belongings.flags[OwnFlags::kWonOfChapters][battle.retryBattleCode])
                    return TellOutcome(player, quest, true);
                MarkBattle(player, battle.retryBattleCode, true);
            }
        if (const std::uint64_t scene = SceneAbout(quest))
            Play(player, scene, quest);
        else
            player.sender.A2C_play_drama({.code = kAboutQuests + quest, .index = 1});
    }
    // The bookshelf shows it again from now on.
    static constexpr std::uint64_t kSeen = FirstSteps::kStory;  // the category of flags, which go by the scene's code
    void Play(Player& player, std::uint64_t scene, std::uint32_t quest) {
        player.SetFlag(kSeen, scene, 1);
        player.sender.A2C_play_eventscene(scene);
        players.OnStory.Raise(player, scene, quest);
    }
    // To talk to him, or to fight a duel, to which he leads.
    static bool IsAbout(const NorwendData::QuestData& row, std::uint32_t person) {
        return row.clearType == quest_clear_type::npc_colosseum
                   ? row.npcindexid == person
                   : row.clearType == quest_clear_type::talk && row.clearParam1 == person;
    }
    // The one for which the player was led to him goes first. 0: none for which he has anything to tell. No hero's
    // chapter begins before the player follows it, and duels wait until all else is told: their quest lasts until one
    // has been fought.
    static std::uint32_t QuestAbout(const Player& player, std::uint32_t person) {
        std::uint32_t first = 0, duels = 0;
        for (const auto& quest : player.quests) {
            const auto row = WorldTables().QuestTable.Find(quest.code);
            if (!row || quest.stateflag != quest_list_flag::order || !IsAbout(*row, person))
                continue;
            const bool hasWords = SceneAbout(quest.code) ||
                                  WorldTables().DramaTable.Contains(static_cast<int>(kAboutQuests + quest.code));
            if (!hasWords ||
                (row->category == enum_quest_category::story_quest && !QuestKinds::IsFollowed(player, *row)))
                continue;
            if (quest.code == player.ledFor)
                return quest.code;
            auto& found = row->clearType == quest_clear_type::talk ? first : duels;
            found = found ? found : quest.code;
        }
        return first ? first : duels;
    }
    // Skipped or not.
    void EndTalk(Player& player) {
        const std::uint32_t person = std::exchange(talking_[player.id], 0);
        if (person)
            players.OnDeed.Raise(player, quest_clear_type::talk, person == kPot ? kCook : person, 1);
        player.told = 0;
    }
    // Whoever has lost his connection meanwhile hears it anew.
    void OnLogin(Player& player) {
        talking_.erase(player.id);
        fought_.erase(player.id);
        player.told = 0;
        player.isToldOnArrival = false;
        for (const Teller& teller : kTellers)  // an earlier version only noted who has told one
            if (teller.scene && (Heard(player) & BitOf(teller)))
                player.belongings.flags[kSeen][teller.scene] = 1;
    }
    void OnSceneEnd(Player& player, std::uint64_t code) {
        if (!IsOutcome(code) && BeginBattleOfChapter(player))
            return;
        if (code >= kCutscenes || !BattlesOf(code).empty())
            player.sender.A2C_screen_fade_in(0);  // it has ended behind the loading screen
        EndTalk(player);
    }
    void OnDramaEnd(Player& player, std::uint32_t index) {
        player.sender.A2C_end_drama(index);
        if (!fought_.contains(player.id))
            EndTalk(player);
    }

    // What was told leads to a battle. How that has ended decides what is told next, in the drama with the quest's code
    // behind 10000: a victory in its first scene, anything else in its third. Where that is somewhere else, a scene
    // leads there. Who has lost can try it again.
    struct Outcome {
        std::uint32_t quest;
        std::uint64_t won, lost;  // scenes
    };
    static constexpr Outcome kElsewhere[] = {{20, 2012, 2022}};
    static bool IsOutcome(std::uint64_t scene) {
        return std::ranges::any_of(kElsewhere,
                                   [=](const Outcome& one) { return one.won == scene || one.lost == scene; });
    }
    static const Outcome* OutcomeElsewhere(std::uint32_t quest) {
        const auto* found = std::ranges::find(kElsewhere, quest, &Outcome::quest);
        return found == std::end(kElsewhere) ? nullptr : found;
    }
    void TellOutcome(Player& player, std::uint32_t quest, bool isWon) {
        if (const Outcome* elsewhere = OutcomeElsewhere(quest))
            Play(player, isWon ? elsewhere->won : elsewhere->lost, quest);
        else
            player.sender.A2C_play_drama({.code = kAboutQuests + quest, .index = isWon ? 1u : 3u});
    }
    bool BeginBattleOfChapter(Player& player) {
        const auto chapter = Chapters::OfQuest(player.told);
        const auto battles = BattlesOf(chapter ? chapter->code : 0);
        if (battles.empty() || player.isFighting)
            return false;
        const std::uint64_t code = battles.begin()->battleCode, again = battles.begin()->retryBattleCode;
        fought_[player.id] = again;
        players.OnFight.Raise(player, {.code = static_cast<std::uint32_t>(code),
                                       .wins = [again](Player& winner) { MarkBattle(winner, again, false); }});
        player.isToldOnArrival = player.isFighting && OutcomeElsewhere(player.told);
        if (!player.isFighting)
            fought_.erase(player.id);
        return player.isFighting;
    }
    void OnReturn(Player& player) {
        constexpr double kPause = 1.5;  // seconds, in which the field comes back
        const auto fought = fought_.extract(player.id);
        if (!fought || !player.told)
            return;
        After(OutcomeElsewhere(player.told) ? 0 : kPause,
              [this, id = player.id, quest = player.told, battle = fought.mapped()] {
                  Player& player = players.Find(id);
                  if (player.told == quest && player.IsConnected())
                      TellOutcome(player, quest, !IsToWin(player, battle));
              });
    }

    // ---- Chapters of heroes

    static constexpr std::uint64_t kRewards = 16, kRetries = 21;  // categories of flags
    static void SetBit(Player& player, std::uint64_t category, std::uint64_t index, std::uint32_t bit, bool on) {
        const std::int64_t mask = std::int64_t{1} << bit, before = player.belongings.flags[category][index];
        player.SetFlag(category, index, on ? before | mask : before & ~mask);
    }
    static void MarkBattle(Player& player, std::uint64_t code, bool isToWin) {
        player.belongings.flags[OwnFlags::kWonOfChapters][code] = !isToWin;
        if (const auto battle = WorldTables().BattleTable.Find(static_cast<std::uint32_t>(code)))
            SetBit(player, kRetries, battle->retryIndex, battle->retryBitPotion, isToWin);
    }

    static bool IsToWin(Player& player, std::uint64_t code) {
        const auto battle = WorldTables().BattleTable.Find(static_cast<std::uint32_t>(code));
        return battle && player.belongings.flags[kRetries][battle->retryIndex] >> battle->retryBitPotion & 1;
    }

    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what) {
        if (deed == quest_clear_type::story_quest_clear)
            Chapters::NoteTold(player, static_cast<std::uint32_t>(what));
    }
    void OnRetry(Player& player, std::uint32_t code, const battleformation_struct& team) {
        if (player.isFighting || !IsToWin(player, code))
            return player.sender.A2C_response_story_battle_retry_create(enum_result_state::error_invalid, code);
        BeginFight(players, {{&player, team}},
                   {.code = code, .wins = [code](Player& winner) { MarkBattle(winner, code, false); }});
    }

    // The client wants to know first that it is his. What was told aboard has no progress, and who has lost its battle
    // wins that first.
    void OnBounty(Player& player, std::uint32_t code) {
        const auto chapter = Chapters::Find(code);
        const auto flag = [&](std::uint64_t category, std::uint64_t index) {
            return player.belongings.flags[category][index];
        };
        const bool isEarned = chapter && flag(Chapters::kProgress, chapter->index) >= chapter->value &&
                              !(flag(kRewards, chapter->rewardIndex) >> chapter->rewardBitPotion & 1) &&
                              std::ranges::none_of(BattlesOf(chapter->code), [&](const auto& battle) {
                                  return IsToWin(player, battle.retryBattleCode);
                              });
        if (!isEarned)
            return player.sender.A2C_response_story_quest_bounty(enum_result_state::error_invalid, code, {}, {}, 0);
        SetBit(player, kRewards, chapter->rewardIndex, chapter->rewardBitPotion, true);
        const StackItems rewards = GiveRewards(player, QuestRewards(chapter->storyRewardCode));
        player.sender.A2C_response_story_quest_bounty(0, code, rewards, {}, 0);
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
    std::map<std::uint32_t, std::uint64_t> fought_;   // the battle of a chapter that goes on, by player
};
TOPIC(Stories);

}  // namespace LocalWorld
