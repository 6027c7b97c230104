#include "localworld/FirstSteps.h"

#include <algorithm>
#include <set>

#include "localworld/Blocks.h"
#include "localworld/Clock.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "protocol/drama_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Leads a new player through his first steps. The client teaches each of them and tells when it has ended.
class FirstStepsTopic : public Topic {
public:
    explicit FirstStepsTopic(Players& players) : Topic(players, "tutorial") {
        On(&DispatcherServer::C2A_end_area_initialize, &FirstStepsTopic::OnField);
        On(&DispatcherServer::C2A_end_block_change, &FirstStepsTopic::OnField);
        On(&DispatcherServer::tutorial_end, &FirstStepsTopic::OnEnd);
        On(&DispatcherServer::C2A_play_drama, &FirstStepsTopic::OnDrama);
        On(&DispatcherServer::C2A_end_play_drama, &FirstStepsTopic::OnDramaEnd);
        On(&DispatcherServer::C2A_battle_request_set_sequence_index, &FirstStepsTopic::OnSequence);
        On(&DispatcherServer::C2A_battle_request_get_sequence_index, &FirstStepsTopic::TeachToFight);
        On(&DispatcherServer::C2A_block_objecttouch, &FirstStepsTopic::OnTouch);
        On(&DispatcherServer::C2A_request_start_auto_questtarget_move, &FirstStepsTopic::OnWay);
        On(&DispatcherServer::C2A_request_search_guild, &FirstStepsTopic::OnGuilds);
        On(&DispatcherServer::C2A_get_guild_data_by_id, &FirstStepsTopic::OnGuilds);
        On(&DispatcherServer::C2A_request_areamove, &FirstStepsTopic::OnJourney);
        On(&DispatcherServer::C2A_request_new_colosseum_open_season_info, &FirstStepsTopic::OnDuels);
        On(&DispatcherServer::C2A_request_colosseum_team_information, &FirstStepsTopic::OnDuels);
        On(&DispatcherServer::C2T_norwendbattle_end_result, &FirstStepsTopic::OnWagonBattle);
        On(&DispatcherServer::C2T_request_exit_battlefield, &FirstStepsTopic::OnWagonBattle);
        players.OnLogin.Add(this, &FirstStepsTopic::OnLogin);
        players.OnDeed.Add(this, &FirstStepsTopic::OnDeed);
        players.OnQuestEnded.Add(this, &FirstStepsTopic::OnQuestEnded);
        Line("off", "new players know everything", &FirstStepsTopic::End);
        Line("on", "they are taught", &FirstStepsTopic::Begin);
        LineForConnected("next", "whoever is taught gets the next lesson at once", &FirstStepsTopic::TeachNext);
        Line("rested", "everybody has played for a while since he was last told something", &FirstStepsTopic::Rest);
        Line("poor", "new players own next to nothing", &FirstStepsTopic::LeaveLittle);
        LineForConnected("unfurnished", "everybody has yet to buy the facilities that lessons sell",
                         &FirstStepsTopic::Unfurnish);
        LineForConnected("fight STEP", "everybody who fights is taught this step of his battle",
                         &FirstStepsTopic::TeachToFight);
        LineForConnected("CODE", "everybody is taught this: 1 to 10 are the first steps", &FirstStepsTopic::Start);
    }

private:
    static void Add(Player& player, std::int64_t bits) {
        player.SetFlag(FirstSteps::kTutorials, FirstSteps::kState, FirstSteps::StateOf(player) | bits);
        OfferToSkip(player);
    }
    static void OfferToSkip(Player& player) {
        const std::int64_t isOver = FirstSteps::HasNothingToSkip(player);
        if (player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kNothingToSkip] != isOver)
            player.SetFlag(FirstSteps::kTutorials, FirstSteps::kNothingToSkip, isOver);
    }
    void Start(Player& player, std::uint32_t step) {
        if (step == FirstSteps::kGuild)  // its finger points at that button
            player.SetFlag(FirstSteps::kMenuItems, FirstSteps::kGuildButton, 0);
        player.isTaught = true;
        player.sender.tutorial_start(step);
    }
    // The first ones lead through the village, to a monster that he has to touch by himself.
    void GoOn(Player& player) {
        constexpr std::uint32_t kToTheMonster = 100005;
        if (FirstSteps::IsFirstBattle(FirstSteps::StateOf(player)))
            player.sender.A2C_play_drama({.code = kToTheMonster, .index = 0});
        const std::uint32_t next = NextOf(player);
        if (next != FirstSteps::kEnd && (next >= FirstSteps::kMenu || IsInVillage(player)))
            Start(player, next);
    }
    static bool IsInVillage(const Player& player) { return player.area == Spot().area && player.block == Spot().block; }
    std::uint32_t NextOf(Player& player) {
        const std::int64_t notHere = IsInVillage(player) ? 0 : std::int64_t{1} << FirstSteps::kShop;  // nobody sells
        return FirstSteps::Next(FirstSteps::StateOf(player) | later_[player.id] | notHere);
    }
    void OnField(Player& player) {  // once it is known where he is
        player.isTaught = false;    // a lesson that was put off hasn't said so
        if (FirstSteps::IsExperienced(player.belongings))
            Open(player, [](const auto&) { return true; });
        After(0, [this, id = player.id] {
            Player& player = players.Find(id);
            if (NextOf(player) == FirstSteps::kWagon && FirstSteps::HasFurnished(player.belongings))
                FindOut(player, FirstSteps::kWagon);
            const std::uint32_t next = NextOf(player);
            if (next <= FirstSteps::kMenu || next == FirstSteps::kEnd)
                GoOn(player);
            else if (IsInVillage(player) && HasTimeToListen(player) && !IsGiftDue(player))
                Offer(player, next);
        });
    }
    // He plays for some minutes after a lesson or a quest, and the reward of a quest comes first.
    bool HasTimeToListen(const Player& player) {
        constexpr std::uint64_t kSeconds = 150;
        return NowInSeconds() >= told_[player.id] + kSeconds &&
               std::ranges::none_of(player.quests, [](const auto& quest) {
                   return quest.stateflag == quest_list_flag::get_bounty && EndsByItself(quest.code);
               });
    }
    // His client asks for it when he comes to an area.
    static bool IsGiftDue(Player& player) {
        return !player.belongings.flags[OwnFlags::kGiftsDue].empty() && FirstSteps::HasTimeForGifts(player);
    }
    void NoteTold(const Player& player) { told_[player.id] = NowInSeconds(); }
    // One leads to the other as far as the first battle. The others are offered one at a time, when he is back in the
    // village. Elsewhere he may look around.
    void Offer(Player& player, std::uint32_t step) {
        constexpr std::uint32_t kOffers = 100'100;
        offered_[player.id] = step;
        player.isTaught = true;
        player.sender.A2C_play_drama({.code = kOffers + step, .index = 1});
    }
    // Who doesn't want to know it now, puts off what is left of it or loses his connection is asked again the next time
    // that he plays.
    void OnLogin(Player& player) {
        later_.erase(player.id);
        offered_.erase(player.id);
        player.isTaught = false;
        NoteTold(player);  // he goes on with what he was about
        player.isFirstVisit = players.teachesNewcomers && !player.hasBegun;
        LeadToMonsterAgain(player);
        player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kNothingToSkip] =
            FirstSteps::HasNothingToSkip(player);
    }
    // Whoever left before his first fight doesn't know any more where it waits.
    static void LeadToMonsterAgain(Player& player) {
        const std::int64_t state = FirstSteps::StateOf(player);
        if (!FirstSteps::IsFirstBattle(state))
            return;
        player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kState] =
            state & ~(std::int64_t{1} << FirstSteps::kMonster);
        player.home = {};
    }
    void OnDramaEnd(Player& player, std::uint32_t index) {
        constexpr std::uint32_t kWants = 2;
        const auto offer = offered_.extract(player.id);
        if (offer.empty())
            return;
        NoteTold(player);
        player.isTaught = index == kWants;
        later_[player.id] |= std::int64_t{1} << offer.mapped();
        if (index == kWants)
            After(0, [this, id = player.id, step = offer.mapped()] { Start(players.Find(id), step); });
    }
    void OnEnd(Player& player, std::uint32_t code) {
        player.isTaught = false;
        if (code >= FirstSteps::kEnd || FirstSteps::HasEnded(FirstSteps::StateOf(player), code))
            return;
        NoteTold(player);
        Learn(player, std::int64_t{1} << code);
        if (code < FirstSteps::kMenu)
            GoOn(player);
    }

    // ---- Whoever finds out by himself isn't taught

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId) {
        constexpr std::int64_t kUpToTheMonster = (std::int64_t{2} << FirstSteps::kMonster) - 2;
        if (Blocks::IsMonster(player, toObjectId) &&
            !FirstSteps::HasEnded(FirstSteps::StateOf(player), FirstSteps::kMonster))
            Add(player, kUpToTheMonster);
    }
    void OnWay(Player& player) { FindOut(player, FirstSteps::kQuest); }
    void OnJourney(Player& player) {
        NoteTold(player);  // he has something to do there
        FindOut(player, FirstSteps::kWarpPost);
    }
    void OnGuilds(Player& player) {
        if (player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kGuilds])
            return;
        NoteTold(player);  // also by the lesson, which leads there
        player.SetFlag(FirstSteps::kTutorials, FirstSteps::kGuilds, 1);
        FindOut(player, FirstSteps::kGuild);
    }
    void OnWagonBattle(Player& player) { NoteTold(player); }  // he comes back to its menu, which has its own lesson
    void FindOut(Player& player, std::uint32_t step) {
        if (!FirstSteps::HasEnded(FirstSteps::StateOf(player), step))
            Add(player, std::int64_t{1} << step);
    }
    void OnQuestEnded(Player& player, std::uint32_t code) {
        NoteTold(player);
        OfferToSkip(player);
        Open(player, [code](const auto& opening) { return opening.quest == code; });
    }
    template <class F>
    static void Open(Player& player, F isDue) {
        for (const auto& opening : FirstSteps::kOpenings) {
            const auto& flags = player.belongings.flags[opening.category];
            if (const auto flag = flags.find(opening.flag);
                isDue(opening) && flag != flags.end() && flag->second != opening.open) {
                player.SetFlag(opening.category, opening.flag, opening.open);
                if (opening.category == FirstSteps::kMenuItems && opening.flag == FirstSteps::kWagonBeside)
                    player.sender.A2C_update_self_norwend(player.ObjectId(), player.belongings.wagon);  // it comes
            }
        }
    }

    // ---- The first duel

    // A menu of duels has opened, the colosseum's or his guild's. Its guard leads to a match in which he explains
    // everything, unless he has just led the player there: his quest is about that.
    void OnDuels(Player& player) {
        constexpr std::uint32_t kGuard = 411;
        if (player.isLedToDuels)
            return;
        if (!player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kDuels] && sawDuels_.insert(player.id).second)
            player.sender.A2C_play_drama({.code = kGuard, .index = 1});
    }
    void OnDeed(Player& player, std::uint32_t deed) {
        if (deed == quest_clear_type::play_duel)
            player.SetFlag(FirstSteps::kTutorials, FirstSteps::kDuels, 1);
        if (deed == quest_clear_type::shop_buy && !player.isTaught)  // lessons say by themselves that they have ended
            FindOut(player, FirstSteps::kShop);
    }

    void Learn(Player& player, std::int64_t bits) {
        const std::uint32_t before = players.MenuModeOf(player);
        Add(player, bits);
        field_menu_struct menu;
        menu.mode = players.MenuModeOf(player);
        if (menu.mode != before)
            player.sender.A2C_update_menu(menu);
    }

    // Whoever skips his first story learns nothing more.
    void OnDrama(Player& player, const drama_struct& drama) {
        constexpr std::uint32_t kSkipped = 973;
        if (drama.code == kSkipped) {
            Learn(player, FirstSteps::kAll);
            for (const auto& [lesson, isSeen] : FirstSteps::Flags(true))
                player.SetFlag(FirstSteps::kTutorials, lesson, isSeen);
            for (const std::uint64_t lesson : FirstSteps::kOnLatePages)
                player.SetFlag(FirstSteps::kTutorials, lesson, 1);
            for (const std::uint64_t hidden : {FirstSteps::kMenuButton, FirstSteps::kSkills})
                player.SetFlag(FirstSteps::kMenuItems, hidden, 0);
            for (const auto& opening : FirstSteps::kOpenings)
                player.SetFlag(opening.category, opening.flag, opening.open);
        }
        player.sender.A2C_play_drama(drama);
    }

    // ---- The first battle. Nobody falls in it before he has learnt what there is to learn.

    void OnSequence(Player& player, std::uint32_t index) {
        constexpr std::uint32_t kLast = 3, kSecondTry = 9;
        const bool triesAgain = index > kSecondTry;
        const std::uint32_t again = triesAgain && !hasTriedAgain_.insert(player.id).second;  // once is enough
        const std::uint32_t step = (triesAgain ? index - kSecondTry : index) + again;
        if (step <= kLast)
            return players.OnFightLesson.Raise(player, step);
        hasTriedAgain_.erase(player.id);
        Add(player, FirstSteps::kHasFought);
        players.OnFightLesson.Raise(player, 0);
    }

    // ---- Lines

    void End() { players.teachesNewcomers = false; }
    void Begin() { players.teachesNewcomers = true; }
    void LeaveLittle() { players.newcomersArePoor = true; }
    void Rest() { told_.clear(); }
    void TeachNext(Player& player) {
        if (offered_.erase(player.id))
            player.sender.A2C_end_drama(0);
        GoOn(player);
    }
    void Unfurnish(Player& player) {
        FirstSteps::LeaveToBuy(player.belongings, true);
        player.bought.clear();  // no shop has sold out
        player.sender.A2C_update_self_norwend(player.ObjectId(), player.belongings.wagon);
    }
    void TeachToFight(Player& player, std::uint32_t step) { player.sender.A2C_battle_update_sequence_index(step); }

    std::map<std::uint32_t, std::uint32_t> offered_;  // by player
    std::map<std::uint32_t, std::int64_t> later_;     // the same, a bit each
    std::map<std::uint32_t, std::uint64_t> told_;     // when he last was told something, in seconds
    std::set<std::uint32_t> hasTriedAgain_;           // a step of his first battle
    std::set<std::uint32_t> sawDuels_;                // since the program began
};
TOPIC(FirstStepsTopic);

}  // namespace LocalWorld
