/*
 * Takes players through battles with monsters, from touching one in the field to coming back. A
 * touch leaves a note in met_, the player's answer names a team, and then Begin makes a new Fight
 * or Enter admits him to a running one. Lead sends him the scene, OnBuilt sets the Fight going
 * once his client has built it, and OnLeave takes him out. The shared state is fights_, where the
 * players of one battle hold the same Fight. On each frame OnFrame works out from it what
 * passers-by are shown and what a player would miss if he dropped out now.
 */
#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Deeds.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/Fight.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/StackItem.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enum_battle_lose_response.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_information_window.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Battles against monsters of the field: each player meets them with a team of his, and his party may help him.
class Battle : public Topic {
public:
    explicit Battle(Players& players) : Topic(players, "battle") {
        On(&DispatcherServer::C2A_block_objecttouch, &Battle::OnTouch);
        On(&DispatcherServer::C2A_battle_response_select_team, &Battle::OnTeam);
        On(&DispatcherServer::C2A_response_battle_team_regulation, &Battle::OnTeamByRules);
        On(&DispatcherServer::C2A_end_battle_initialize, &Battle::OnBuilt);
        On(&DispatcherServer::C2A_battle_move_speed, &Battle::OnMove);
        On(&DispatcherServer::C2A_battle_request_use_skill, &Battle::OnSkill);
        On(&DispatcherServer::C2A_battle_change_aimode, &Battle::OnMode);
        On(&DispatcherServer::C2A_battle_pause_ai, &Battle::OnPause);
        On(&DispatcherServer::C2A_battle_pause_ai_cancel, &Battle::OnPauseEnd);
        On(&DispatcherServer::C2A_request_battle_monitor, &Battle::OnMonitor);
        On(&DispatcherServer::C2A_request_battle_escape, &Battle::OnEscape);
        On(&DispatcherServer::C2A_battle_result_lose_response, &Battle::OnLoseResponse);
        On(&DispatcherServer::C2A_battle_end_result, &Battle::OnGivenUp);
        On(&DispatcherServer::C2A_request_battle_invite_monster, &Battle::OnInvite);
        On(&DispatcherServer::C2A_request_initialize_data, &Battle::OnLeave);
        On(&DispatcherServer::C2A_response_leave_area_limited_time, &Battle::OnLeave);
        // The end of loading an area has two handlers: OnField tells of a defeat, OnBlock shows
        // the fights going on nearby. Neither uses what the other changes.
        On(&DispatcherServer::C2A_end_area_initialize, &Battle::OnField);
        On(&DispatcherServer::C2A_end_area_initialize, &Battle::OnBlock);
        On(&DispatcherServer::C2A_end_block_change, &Battle::OnBlock);
        On(&DispatcherServer::C2A_request_join_battle, &Battle::OnJoin);
        On(&DispatcherServer::C2A_pop_encount_party_member, &Battle::OnPartyAnswer);
        On(&DispatcherServer::C2A_pop_encount_regulation_battle_party_member, &Battle::OnPartyAnswerByRules);
        On(&DispatcherServer::C2A_battle_visit_leave, &Battle::OnVisitLeave);
        On(&DispatcherServer::C2A_response_battle_visit, &Battle::OnVisitAnswer);
        On(&DispatcherServer::C2A_request_use_stackeditem, &Battle::OnUseItem);
        players.OnFight.Add(this, &Battle::BeginPlanned);
        players.OnJoinFight.Add(this, &Battle::JoinPlanned);
        players.OnFightLesson.Add(this, &Battle::Teach);
        players.OnLogin.Add(this, &Battle::OnLogin);
        Line("win", "everybody's battle is won", &Battle::Win);
        Line("lose", "everybody's battle is lost", &Battle::Lose);
        Line("again", "it is lost, but can be tried again", &Battle::LoseOnce);
        RefuseLine("whoever flees next, or takes a beast along, can't");
        Line("join", "another player comes to help", &Battle::Join);
        Line("leave", "he goes again", &Battle::Leave);
        Line("condition CODE", "everybody in a battle has it", &Battle::PutCondition);
        Line("thing", "a barrel stands there, and falls to pieces", &Battle::BringThing);
        Line("still SECONDS", "everybody's battle stands still for so long", &Battle::StandStill);
        LineForAll("cover SECONDS", "a loading screen covers everybody's battle for so long", &Battle::Cover);
        LineForAll("watch", "everybody watches a battle", &Battle::Watch);
        LineForAll("meet", "everybody meets somebody who fights already", &Battle::Meet);
        LineForAll("limit SECONDS", "everybody's battle lasts so long", &Battle::Limit);
        LineForAll("boss SECONDS", "it is one against a boss of the day, for so long", &Battle::Boss);
        LineForAll("tower", "it is one in a tower, from now on", &Battle::Tower);
        LineForAll("task TEXT", "the players have something to do", &Battle::Task);
        Line("start CODE", "everybody fights this battle; of a party one, whom the others may help", &Battle::StartAny);
    }

private:
    static constexpr std::uint32_t kFirstMonster = 11, kKinds = 20, kFirstBattle = 1001, kHelper = 500;
    static constexpr std::uint32_t kMostFighters = 4;  // players
    static constexpr const char* kHelperName = "Elowen";

    // The pointer is borrowed from the shared_ptr in fights_ and may dangle once the entry is
    // replaced or erased. Delayed actions therefore hold the shared_ptr itself, as in OnBuilt and
    // CallHelpers.
    Fight* Of(const Player& player) {
        const auto found = fights_.find(player.id);
        return found == fights_.end() ? nullptr : found->second.get();
    }

    // ---- The way in

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId) {
        if (!Blocks::IsMonster(player, toObjectId) || Of(player) || player.isInWar)
            return;
        // A new touch makes the older question void, so a late answer to that one can't start a
        // battle with a monster he has turned away from.
        met_.erase(player.id);
        if (players.fray == Players::Fray{player.area, player.block, toObjectId}) {
            // The fray is copied, because OnVisitAnswer compares this copy with players.fray to
            // see whether it is still the same one when he answers.
            visited_[player.id] = *players.fray;
            return Meet(player);
        }
        // Somebody fights this monster already, so the note gets battle 0, which later sends
        // BeginMet to Enter instead of Begin. The host isn't noted, since he may have changed by
        // the time of the answer.
        if (const std::uint32_t host = WhoFights(player, toObjectId)) {
            met_[player.id] = {0, toObjectId};
            return player.sender.A2C_request_battle_visit({RoomBeside(host), kMostFighters - 1, 0, 0});
        }
        // The member pointer serves as the test: a serial of 0 counts as false. A team whose
        // members have all been cleared by TeamInEnigma is turned away here, before any note is
        // made or team asked for.
        if (const auto team = TeamInEnigma(player);
            team && std::ranges::none_of(team->slots, &battleformation_slot_struct::serial))
            return player.sender.A2C_notify_enigma_character_not_available(0);
        AskForTeam(player, BattleOf(player, toObjectId), toObjectId);
    }
    // Some battles say who may come.
    void AskForTeam(Player& player, std::uint32_t battle, std::uint32_t monster) {
        // The answer brings a team but neither the battle nor the monster, so both are kept here
        // before the question goes out. Inside an enigma the rules aren't asked for, as OnTeam
        // takes the team set for it.
        met_[player.id] = {battle, monster};
        if (const std::uint64_t rules = RulesOf(battle); rules && !player.enigma)
            player.sender.A2C_request_battle_team_regulation(battle, rules);
        else
            player.sender.A2C_battle_request_select_team(0);
    }
    // Callers take 0 as a battle without rules. The code decides which question is asked, whether
    // fellows are called to help, which invitation the party gets and whether passers-by see the
    // fight.
    static std::uint64_t RulesOf(std::uint32_t battle) {
        return NorwendData::OrEmpty(WorldTables().BattleTable.Find(battle)).regulationCode;
    }
    void OnTeam(Player& player, std::uint32_t team) {
        // A team set for a dungeon comes first, then the one of the enigma; the number sent by the
        // client counts only if there is neither. BeginMet has to run inside the call of
        // WithTeams, because it is given kCustomTeam there and not the team itself.
        if (const auto chosen = player.dungeonTeam ? player.dungeonTeam : TeamInEnigma(player))
            WithTeams({{&player, *chosen}}, [&] { BeginMet(player, kCustomTeam); });
        else
            BeginMet(player, team);
    }
    void OnTeamByRules(Player& player, std::uint32_t goes, const battleformation_struct& team) {
        // Zero means that he stays away: the note goes, and nothing begins.
        if (goes)
            WithTeams({{&player, team}}, [&] { BeginMet(player, kCustomTeam); });
        else
            met_.erase(player.id);
    }
    void BeginMet(Player& player, std::uint32_t team) {
        // Extracting the note uses it up, so a second answer to the same question finds nothing
        // and can't begin a second battle. He may also have got into another fight since he was
        // asked, and then the note is dropped.
        const auto met = met_.extract(player.id);
        if (!met || Of(player))
            return;
        const auto [battle, monster] = met.mapped();
        if (battle)
            return Begin(player, battle, team, monster);
        // Whoever fought it when he was asked may have gone on to something else.
        if (const std::uint32_t host = WhoFights(player, monster); RoomBeside(host))
            Enter(player, host, team);
        else
            player.sender.A2C_battle_visit_fail(enum_result_state::error_join_battle, monster);
    }
    // Who has fought there as often as he may stays behind.
    static std::optional<battleformation_struct> TeamInEnigma(const Player& player) {
        // Without a value the caller knows that no team is set and goes on with the one the player
        // chose.
        if (!player.enigma || player.enigmaTeam.formations.empty())
            return {};
        // This is a copy, so clearing a slot leaves the player's own formation as it was. With a
        // limit of 3, a character used 3 times gets the serial 0 here, while one used twice stays.
        battleformation_struct team = player.enigmaTeam.formations.front();
        for (auto& slot : team.slots)
            for (const auto& one : player.enigmaTeam.characters)
                if (one.serial == slot.serial && one.used_count >= one.limit_used_count)
                    slot.serial = 0;
        return team;
    }
    static std::uint32_t BattleOf(const Player& player, std::uint32_t monster) {
        // A monster that has a battle of its own in the block data gets that one, or its variant
        // for this map. The others go by their object id.
        if (const auto unit = Blocks::FindUnit(player, monster); unit && unit->EventType == enum_event_type::battle)
            return WhereHeIs(player, static_cast<std::uint32_t>(unit->EventIndex));
        // The kinds repeat after 20 monsters: id 11 gives 1001, id 30 gives 1020, and id 31 gives
        // 1001 again. The subtraction is unsigned, so the id mustn't be below kFirstMonster.
        return kFirstBattle + (monster - kFirstMonster) % kKinds;
    }
    // Nobody fights in a meadow when he was met below the ground: 100209 is the battle 1002 in blocks of the map 9.
    static std::uint32_t WhereHeIs(const Player& player, std::uint32_t battle) {
        const auto block = Blocks::RowOf(player.area, player.block);
        // The last two digits are the map, so its id has to stay below 100: battle 1002 on a map
        // 109 would give 100309, which is battle 1003 on the map 9. Without a variant in the table
        // the plain battle is taken.
        const std::uint32_t there = battle * 100 + (block ? block->mapId : 0);
        return WorldTables().BattleTable.Contains(there) ? there : battle;
    }
    Fight* Make(Player& player, FightPlan plan, std::uint32_t owner = 0) {
        // A code that isn't in the table gives null before anything has changed, and callers then
        // stop without telling the player.
        if (!WorldTables().BattleTable.Find(plan.code))
            return nullptr;
        // Whoever listens may add to the plan's skills, so this has to come before the plan is
        // moved into the Fight.
        players.OnSkillsOfToday.Raise(plan.oursHave);
        auto& slot = fights_[player.id];
        // Any entry he had is replaced, and his old Fight lives on only as long as somebody else
        // holds it. The Fight gets After as a function, so that it can put off actions of its own.
        slot = std::make_shared<Fight>(
            player, std::move(plan),
            [this](double seconds, std::function<void()> action) { After(seconds, std::move(action)); }, owner);
        return slot.get();
    }
    static battle_playerinformation_struct InfoOf(const Player& player) {
        battle_playerinformation_struct info;
        // Player 7 gets the object id 1000007 here.
        info.objectid = 1'000'000 + player.id;
        info.playerid = player.id;
        info.playername = player.ShownName();
        info.explorerrank = ExplorerRankOf(player);
        info.aimode = player.aiMode;
        info.inbattle = true;
        auto& place = info.blockobject.baseinformatin.position;  // for whoever comes here from the title
        place.areacode = player.area;
        place.areaid = 1;
        place.blockid = player.block;
        // This reads the first formation without a check, so a player must have at least one.
        info.formationcode = player.belongings.teams.formations.front().formation_code;
        return info;
    }
    void BeginPlanned(Player& player, const FightPlan& wanted) {
        // The plan is copied because companions may be struck from it, while the caller's own
        // stays whole.
        FightPlan plan = wanted;
        if (plan.watches)
            return LetWatch(player, plan.code, plan.watches);
        // Whoever fights already is left out before the Fight is made. Otherwise the loop below
        // would overwrite his entry and tear him out of his battle.
        std::erase_if(plan.companions, [this](const Player* one) { return Of(*one); });
        const Fight* fight = Of(player) ? nullptr : Make(player, plan);
        if (!fight)
            return;
        // The companions get the same shared_ptr, not a Fight each. Their entries are set before
        // anybody is led in, so that OnBuilt finds the Fight when their clients answer.
        for (const Player* companion : plan.companions)
            fights_[companion->id] = fights_[player.id];
        for (Player* one : fight->Players())
            Lead(*one, *fight);
    }
    void JoinPlanned(Player& player, std::uint32_t host, const battleformation_struct& team) {
        // Enter looks the host up with at(), which throws if he has no entry, so this has to be
        // checked first.
        if (!fights_.contains(host) || Of(player))
            return;
        WithTeams({{&player, team}}, [&] { Enter(player, host, kCustomTeam); });
    }
    void Enter(Player& player, std::uint32_t host, std::uint32_t team) {
        const std::shared_ptr<Fight> fight = fights_.at(host);
        // Admit comes before Lead, because the message that Lead sends holds the heroes this
        // player has in the Fight.
        fight->Admit(player, team);
        fights_[player.id] = fight;
        Lead(player, *fight);
    }
    void Begin(Player& player, std::uint32_t code, std::uint32_t team, std::uint32_t monster = 0) {
        const auto state = player.belongings.flags[FirstSteps::kTutorials][FirstSteps::kState];
        constexpr std::uint32_t kWithCrab = 1012;
        // The division finds the variants by map as well: 100109 / 100 is 1001. It becomes a
        // lesson only if the player's tutorial state also says that this is his first battle.
        const bool isTaught =  // the lessons are about Mosslings
            code == kFirstBattle || code / 100 == kFirstBattle || code == kWithCrab;
        // The monster is captured by value, since this runs long after Begin has returned. With 0,
        // as in a battle started by a line, there is no monster of the field to report.
        const auto tell = [=, this](Player& winner) {
            if (monster)
                players.OnWin.Raise(winner, monster);
        };
        // Outside an enigma EnigmaOf gives an empty struct, so neither side gets skills from it.
        const auto skillsThere = EnigmaOf(player).passive_info;
        // The player's fellows become helpers only where the battle has no rules; CallHelpers
        // brings them in one by one. The plan also carries the monster, without which passers-by
        // wouldn't be shown the fight.
        const Fight* fight =
            Make(player, {.code = code,
                          .team = team,
                          .against = monster,
                          .wins = tell,
                          .isLesson = isTaught && FirstSteps::IsFirstBattle(state),
                          .helpers = RulesOf(code) ? std::vector<std::uint32_t>() : player.FellowsHere(),
                          .oursHave = skillsThere.ally_passive_code,
                          .theirsHave = skillsThere.enemy_passive_code});
        if (!fight)
            return;
        Lead(player, *fight);
        // The party is asked after the Fight has been put into fights_, where OnPartyAnswer looks
        // for the host. A party of 0 means none and has to be ruled out, or else everybody without
        // a party would count as a member of the same one.
        for (Player* other : players.InField())
            if (other != &player && player.party && other->party == player.party && !Of(*other)) {
                if (const std::uint64_t rules = RulesOf(code))
                    other->sender.A2C_push_encount_regulation_battle_party_member(player.id, player.id, code, rules);
                else
                    other->sender.A2C_push_encount_party_member(player.id, player.id, code);
            }
    }
    // Sends one player the battle as it stands now. It serves at the beginning, for somebody who
    // joins later and for somebody who comes back after a broken connection, so it mustn't change
    // the Fight, which it takes as const.
    void Lead(Player& player, const Fight& fight) {
        auto battle = fight.Describe(players.CalendarOf(player));
        for (const Player* other : fight.Players())
            if (other != &player)
                battle.objects.players.push_back(Fight::GuestOf(other->id, other->ShownName()));
        // Guests and helpers are listed only if they have heroes in the Fight. At the start of a
        // battle the helpers are still to come, but a player who is led in later has to see those
        // who are there.
        for (const auto* guests : {&fight.plan.guests, &fight.plan.helpers})
            for (const std::uint32_t guest : *guests)
                if (!fight.HeroesOf(guest).empty())  // he has come already
                    battle.objects.players.push_back(Fight::GuestOf(guest, players.NameOf(guest)));
        const battle_join_info_struct joinInfo{3, 3, 10, 10};
        const battle_self_playerinformation_struct self{InfoOf(player), fight.HeroesOf(player.id)};
        LeadAway(player);
        // A plan may bring its own way of opening, and this goes before that of an enigma. Exactly
        // one of the three ways is taken.
        if (fight.plan.opens)
            fight.plan.opens(player, battle, self, joinInfo);
        else if (player.enigma)
            LeadInEnigma(player, battle, self, joinInfo);
        else
            player.sender.A2C_battle_initialize(battle, self, joinInfo);
    }
    void LeadInEnigma(Player& player, const FightPlan::Battle& battle, const FightPlan::Self& self,
                      const FightPlan::Others& others) {
        const area_data_struct area{.code = player.area, .areaid = 1};
        player.sender.A2C_battle_enigma_initialize(battle, self, others, area, EnigmaOf(player));
    }
    enigma_area_initialize_struct EnigmaOf(Player& player) {  // how it stands, if he is in one
        area_data_struct area;
        enigma_area_initialize_struct enigma;
        // The listeners fill in both structs through the references. The area is needed for the
        // call alone and is dropped afterwards.
        if (player.enigma)
            players.OnEnterEnigma.Raise(player, area, enigma);
        return enigma;
    }
    void LeadAway(Player& player) {
        // While this is set, TellOnlookers passes him over, as he isn't in the field to see
        // anything. OnLeave clears it again.
        player.isFighting = true;
        players.OnLedToFight.Raise(player);
    }
    // A battle is known by whose it is.
    void OnPartyAnswer(Player& player, std::uint32_t host, std::uint32_t, std::uint32_t answer, std::uint32_t team) {
        // Much may have changed since he was asked: the fight may be gone, he may be in another,
        // or he may have left the party. The party of 0 is ruled out here too, since two players
        // without one would otherwise match.
        if (!answer || !fights_.contains(host) || Of(player) || !player.party ||
            players.Find(host).party != player.party)
            return;
        if (player.dungeonTeam)
            JoinPlanned(player, host, *player.dungeonTeam);
        else
            Enter(player, host, team);
    }
    // The checks of OnPartyAnswer hold here as well; the only difference is that the team he sent
    // stands in as kCustomTeam during the call.
    void OnPartyAnswerByRules(Player& player, std::uint32_t host, std::uint32_t battle, std::uint32_t answer,
                              const battleformation_struct& team) {
        WithTeams({{&player, team}}, [&] { OnPartyAnswer(player, host, battle, answer, kCustomTeam); });
    }
    void OnBuilt(Player& player) {
        Fight* fight = Of(player);
        if (!fight)
            return;
        player.sender.A2C_battle_screen_fade_in(0);
        // Erasing gives 1 for somebody who comes back and 0 for anybody else, which tells the
        // Fight which of the two it is. It also uses up the mark; if it stayed, OnLeave would lead
        // him into the battle again instead of letting him go.
        fight->Begin(player, returning_.erase(player.id));
        // The opening is in seconds and the clock in milliseconds: an opening of 2.5 ends at Now()
        // + 2500.
        player.sender.A2C_battle_start_countdown(Now() + static_cast<std::uint64_t>(fight->plan.opening * 1000));
        // The Fight may have been stopped in OnFrame while nobody was connected. It goes on only
        // after the opening, and the captured shared_ptr keeps it alive until then even if he
        // leaves meanwhile.
        if (fight->StillSince())
            After(fight->plan.opening, [still = fights_.at(player.id)] { still->GoOn(); });
        // In a shared Fight each player's client reports that it is ready. The helpers are called
        // for the first player alone, or they would be called once for each.
        if (&player == fight->Players().front())
            CallHelpers(fights_.at(player.id));
    }
    void CallHelpers(const std::shared_ptr<Fight>& fight) {
        constexpr double kEach = 1.5;  // one after the other
        // The waiting time adds up over the loop: with an opening of 3 seconds the first helper
        // comes after 4.5 and the second after 6.
        double wait = fight->plan.opening;
        for (const std::uint32_t helper : fight->plan.helpers)
            After(wait += kEach, [=, this] {
                // The captured shared_ptr keeps the Fight alive even after everybody has left, so
                // whether it is still going on has to be asked when the helper's turn comes.
                if (!fight->HasEnded() && !fight->Players().empty())
                    fight->Join(helper, players.NameOf(helper));
            });
    }

    // ---- Whoever passes by sees who fights a monster there, and may help

    struct Sight {
        // The comparison takes in the fighters too, so a helper who comes or goes makes a
        // different sight, and ShowFights sends it anew.
        Players::Fray place;
        std::vector<std::uint32_t> fighters;
        bool operator==(const Sight&) const = default;
    };
    // For so many more; 0 once it is over.
    std::uint32_t RoomBeside(std::uint32_t host) const {
        const auto fight = fights_.find(host);
        if (fight == fights_.end() || fight->second->HasEnded())
            return 0;
        // Taking the smaller number keeps the unsigned subtraction from wrapping: one fighter
        // leaves room for 3, and five leave 0 instead of a huge number.
        const auto fighters = static_cast<std::uint32_t>(fight->second->Players().size());
        return kMostFighters - std::min(fighters, kMostFighters);
    }
    std::map<std::uint32_t, Sight> SightsNow() {
        std::map<std::uint32_t, Sight> sights;
        for (const auto& [id, fight] : fights_) {
            const Player& one = players.Find(id);
            // A fight is hidden if it is against no monster of the field, is a lesson, has rules
            // or goes on in an enigma, and likewise once it is over. The test for no players has
            // to come before front() is used below.
            if (!fight->plan.against || fight->plan.isLesson || fight->HasEnded() || fight->Players().empty() ||
                one.enigma || !one.IsConnected() || RulesOf(fight->plan.code))
                continue;
            // Everybody in a shared Fight comes by here with his own entry, but the key is its
            // first player, so they gather in one sight.
            auto& sight = sights[fight->Players().front()->id];
            sight.place = {one.area, one.block, static_cast<std::uint32_t>(fight->plan.against)};
            sight.fighters.push_back(id);
        }
        return sights;
    }
    void ShowFights() {
        auto now = SightsNow();
        // What has changed is in both loops: the old sight is ended first, then the new one
        // begins. If player 9 joins player 7, onlookers get an end for 7 and then a start for 7
        // and 9. In the other order the end would undo the start.
        for (const auto& [host, sight] : sights_)
            if (const auto still = now.find(host); still == now.end() || still->second != sight)
                TellOnlookers(host, sight, false);
        for (const auto& [host, sight] : now)
            if (const auto before = sights_.find(host); before == sights_.end() || before->second != sight)
                TellOnlookers(host, sight, true);
        // The old sights are needed by both loops and are replaced only now.
        sights_ = std::move(now);
    }
    void TellOnlookers(std::uint32_t host, const Sight& sight, bool isOn) {
        for (Player* other : players.InField())
            if (!other->isFighting && IsSeenBy(*other, host, sight.place))
                TellOf(*other, host, sight, isOn);
    }
    void TellOf(Player& onlooker, std::uint32_t host, const Sight& sight, bool isOn) {
        // The fighters come from the sight that is passed in, so an end names those who were
        // announced, even if some have left the Fight since.
        const std::uint32_t state = isOn ? enum_blockobjectstate_type::battle : enum_blockobjectstate_type::normal;
        std::vector<battle_playerinformation_struct> fighters;
        std::vector<blockobject_change_state_struct> states;
        for (const std::uint32_t id : sight.fighters) {
            const Player& one = players.Find(id);
            fighters.push_back(InfoOf(one));
            states.push_back({one.ObjectId(), state, isOn ? sight.place.monster : 0});
        }
        if (isOn)
            onlooker.sender.A2C_notify_battle_start(sight.place.monster, fighters, RoomBeside(host), 0);
        else
            onlooker.sender.A2C_notify_battle_end(sight.place.monster, fighters, 0, 0);
        onlooker.sender.A2C_blockobject_change_state(states);
    }
    // Once he has been told who is there.
    void OnBlock(Player& player) {
        // The action takes the id and looks the player up again when it runs, so it doesn't depend
        // on the reference given to this handler.
        After(0, [this, id = player.id] {
            Player& comer = players.Find(id);
            for (const auto& [host, sight] : sights_)
                if (IsSeenBy(comer, host, sight.place))
                    TellOf(comer, host, sight, true);
        });
    }
    bool IsSeenBy(const Player& player, std::uint32_t host, const Players::Fray& place) {
        // The place alone isn't enough: players in the same block may be on different channels,
        // and they aren't shown each other's fights.
        return place.area == player.area && place.block == player.block && players.Find(host).channel == player.channel;
    }
    std::uint32_t WhoFights(const Player& player, std::uint32_t monster) {  // 0: nobody
        // This goes by the sights of the last frame. A fight may have ended since, which is why
        // callers also ask RoomBeside. Fights that SightsNow leaves out aren't found, so whoever
        // touches the same monster gets a battle of his own.
        for (const auto& [host, sight] : sights_)
            if (sight.place.monster == monster && IsSeenBy(player, host, sight.place))
                return host;
        return 0;
    }

    // ---- A battle against a boss waits for whose connection has broken

    using enum OwnFlags::Missed;
    static OwnFlags::Missed WhatIsMissed(std::uint32_t player, const Fight& fight) {
        // Watching costs nothing to miss. In a running battle, damage already done to a raid boss
        // counts as a share, and anything else is a lost fight. After the end only a victory
        // leaves results, unless the plan has an ending of its own.
        if (fight.plan.watches)
            return kNothing;
        if (!fight.HasEnded())
            return fight.plan.leaves && fight.RaidDamage(player) ? kShare : kFight;
        return fight.IsWon() && !fight.plan.ends ? kResults : kNothing;
    }
    void OnFrame() override {
        ShowFights();
        for (const auto& [id, fight] : fights_) {
            // The flag is kept up to date all the time because nobody knows beforehand when a
            // connection or the program breaks off. OnLogin reads it and OnLeave removes it.
            players.Find(id).belongings.flags[OwnFlags::kInBattle][0] = WhatIsMissed(id, *fight);
            // Such a battle waits as soon as none of its players is connected; a single one who
            // still is keeps it going. OnBuilt lets it go on.
            if (fight->plan.returns && std::ranges::none_of(fight->Players(), &Player::IsConnected))
                fight->StandStill();
        }
    }
    void OnLogin(Player& player) {
        // Ten minutes, in milliseconds like Now().
        constexpr std::uint64_t kPatience = 10 * 60'000;
        const auto missed = std::exchange(player.belongings.flags[OwnFlags::kInBattle][0], kNothing);
        // The insertion comes first, so the player is known from now on whether or not he missed
        // something. At a later login the program still has his Fight, if there is one, and no
        // news about a lost battle is due.
        if (known_.insert(player.id).second && missed)  // it was gone with the program
            players.OnNews.Raise(player, missed == kResults ? "You left right after a victory. All it brought is yours."
                                         : missed == kShare
                                             ? "You left the game during a raid. What you did counts: your share is in "
                                               "the menu, under Raid bosses."
                                             : "You left the game during a battle. It ended without you.");
        // The mode that OnMode has put into the flags is taken up again.
        player.aiMode = static_cast<std::uint32_t>(player.belongings.flags[OwnFlags::kAiMode][0]);
        returning_.erase(player.id);
        // He may come back if the battle still runs, because others play on, or if it has stood
        // still for less than ten minutes. The mark does nothing yet: OnLeave and OnBuilt act on
        // it.
        if (const Fight* fight = Of(player);
            fight && fight->plan.returns && (!fight->StillSince() || Now() < fight->StillSince() + kPatience))
            returning_.insert(player.id);
    }

    void OnEnd() override {  // what they have done counts
        // Each player of a shared Fight has an entry, so leaves is called for each of them with
        // his own id. Battles that have ended are passed over, as in OnLeave.
        for (const auto& [id, fight] : fights_)
            if (fight->plan.leaves && !fight->HasEnded())
                fight->plan.leaves(players.Find(id), *fight);
    }

    // ---- Meanwhile

    void Teach(Player& player, std::uint32_t step) {
        // A step of 0 ends the lesson, any other moves it on. Without a Fight the step goes
        // straight to the client, and a 0 needs no answer.
        Fight* fight = Of(player);
        if (fight && step)
            fight->Teach(step);
        else if (fight)
            fight->EndLesson();
        else if (step)  // it has ended meanwhile, and so does the lesson
            player.sender.A2C_battle_update_sequence_index(step);
    }
    void OnMonitor(Player& player) {
        if (const Fight* fight = Of(player))
            player.sender.A2C_response_battle_monitor(fight->Values());
    }

    void OnMove(Player& player, const std::vector<battle_move_speed_struct>& orders) {
        if (Fight* fight = Of(player))
            for (const auto& order : orders)
                fight->Order(player.id, order);
    }
    void OnSkill(Player& player, std::uint32_t user, std::uint64_t skill, std::uint32_t target,
                 const vector3_struct& place, bool isAnybody) {
        // With isAnybody set, the target that was sent is ignored and 0 is passed on.
        if (Fight* fight = Of(player))
            fight->UseSkill(player.id, user, skill, isAnybody ? 0 : target, place);
    }
    void OnMode(Player& player, std::uint32_t mode) {
        // The mode is written twice: to the player for now, and to his flags so that OnLogin can
        // bring it back.
        player.belongings.flags[OwnFlags::kAiMode][0] = player.aiMode = mode;
    }
    void OnPause(Player& player, std::uint32_t hero) {
        if (Fight* fight = Of(player))
            fight->Pause(player.id, hero, true);
    }
    void OnPauseEnd(Player& player, std::uint32_t hero) {
        if (Fight* fight = Of(player))
            fight->Pause(player.id, hero, false);
    }

    // What is thrown at beasts has an effect in battles alone.
    void OnUseItem(Player& player, std::uint64_t code) {
        const auto item = WorldTables().StackedItemTable.Find(code);
        // Without a Fight, or for an item with another effect, no answer is sent from here.
        // Nothing is taken from his belongings at this place either.
        if (Of(player) && item && item->effectType == enum_stackeditem_effect_type::oneshot_boost_catchup)
            player.sender.A2C_response_battle_use_stackeditem(0, code, item->effectType,
                                                              static_cast<std::uint32_t>(item->effectParam));
    }

    // ---- The way out

    void OnEscape(Player& player) {
        Fight* fight = Of(player);
        if (!fight || fight->HasEnded())
            return;  // he was asked while it was won
        // The refusal holds for one attempt: exchange clears it, so the next one goes through.
        if (std::exchange(refuses_, false))
            player.sender.A2C_response_battle_escape(enum_result_state::error_invalid);
        else if (!fight->plan.rivals.empty())
            fight->End(false);  // whoever flees from another's team has lost
        else
            player.sender.A2C_battle_result_force_end(0);
    }
    void OnLoseResponse(Player& player, std::uint32_t answer) {
        constexpr std::uint32_t kPrice = 5;
        // The order of the tests matters: if TryAgain says yes, the rest is skipped and no stones
        // are taken. Otherwise 5 are taken, and only if that succeeds are the heroes revived.
        if (Fight* fight = Of(player);
            fight && answer == enum_battle_lose_response::recover && !fight->TryAgain() &&
            player.belongings.Take(Norwend::Zoz::DataUtility::TokenToCode(enum_item_code_token::stone), kPrice)) {
            player.TellChanges();
            fight->Revive();
        }
    }
    void OnGivenUp(Player& player) {
        // He is told of the defeat only in the field, so a mark is left for OnField. A plan with
        // an ending of its own leaves none.
        if (const Fight* fight = Of(player); fight && !fight->plan.ends)
            beaten_.insert(player.id);
    }
    void OnField(Player& player) {
        Deeds::Count(players, player);
        // Erasing both tests and clears the mark, so the window is shown once for a defeat.
        if (beaten_.erase(player.id))
            player.sender.A2C_show_information_window(enum_information_window::battle_lose);
    }
    void OnInvite(Player& player, std::uint32_t answer, const std::vector<std::uint32_t>& discharge) {
        Fight* fight = Of(player);
        // The refusal is used up only by somebody who is in a battle, as the test for the Fight
        // comes first. TakeFollower is called even if he declines the beast; then the result is
        // still a success, but nothing is given or discharged.
        const std::uint64_t beast = fight && !std::exchange(refuses_, false) ? fight->TakeFollower(player) : 0;
        if (answer && beast) {
            // Characters go only when a beast comes in their place. A serial that isn't among his
            // characters is skipped.
            for (const std::uint32_t serial : discharge)
                if (const auto* one = player.belongings.FindCharacter(serial))
                    player.belongings.Remove(one->code, serial);
            player.belongings.Give(beast);
        }
        player.sender.A2C_response_battle_invite_monster(
            beast ? enum_result_state::success : enum_result_state::error_invalid, answer, discharge);
    }
    // He is back in the field.
    void OnLeave(Player& player) {
        // After a broken connection his client begins in the field like any other, and this is
        // where he is led back to his battle. Nothing below may run then, as it would take him out
        // of it.
        if (const Fight* fight = Of(player); fight && !fight->HasEnded() && returning_.contains(player.id))
            return Lead(player, *fight);
        returning_.erase(player.id);
        player.isFighting = false;
        if (const auto found = fights_.find(player.id); found != fights_.end()) {
            // This copy keeps the Fight alive: if his was the last entry, erasing it would destroy
            // the Fight while it is still needed below.
            const auto fight = found->second;
            fights_.erase(found);
            // Once the entry is gone OnFrame no longer writes this flag, so an old value would
            // stay and tell him at a later login of a battle he had left properly.
            player.belongings.flags.erase(OwnFlags::kInBattle);
            // An unfinished battle still counts for what he has done, and leaves hears of it
            // before Dismiss takes him out.
            if (fight->plan.leaves && !fight->HasEnded())
                fight->plan.leaves(player, *fight);
            fight->Dismiss(player);
            if (fight->plan.against) {
                auto& fought = player.fought[fight->plan.against];
                // Taking the later time means that leaving can't shorten a time that already lies
                // in the future.
                fought = std::max(fought, SteadyClock::now());  // somebody else may have beaten it for longer
            }
        }
        met_.erase(player.id);
    }

    // ---- Watching

    void LetWatch(Player& player, std::uint32_t code = kFirstBattle, std::uint32_t owner = kHelper) {
        // A watcher gets a Fight of his own with the same code and doesn't enter that of the
        // owner. It has no monster in against, so passers-by aren't shown it, and WhatIsMissed
        // gives nothing for it.
        const Fight* fight = Make(player, {.code = code, .watches = owner}, owner);
        if (!fight)
            return;
        auto battle = fight->Describe(players.CalendarOf(player));
        battle.objects.players = {Fight::GuestOf(owner, owner == kHelper ? kHelperName : players.NameOf(owner))};
        LeadAway(player);
        player.sender.A2C_battle_visit_initialize(battle, player.id, {2, 3, 9, 10});
    }
    void Watch(Player& player) { LetWatch(player); }
    void Meet(Player& player) { player.sender.A2C_request_battle_visit({2, 3, 9, 10}); }
    void OnVisitAnswer(Player& player, std::uint32_t answer) {
        using Refusal = enum_result_state;
        const auto visited = visited_.extract(player.id);
        // The fray may have ended, or another may have begun, while he made up his mind. Whoever
        // cancels needs no message about that; for the others the error depends on whether they
        // wanted to join or to watch.
        if (visited && players.fray != visited.mapped() && answer != enum_response_battle_visit::cancel)  // it is over
            return player.sender.A2C_battle_visit_fail(
                answer == enum_response_battle_visit::join ? Refusal::error_join_battle : Refusal::error_not_found,
                visited.mapped().monster);
        // The note stays in met_ here: battle 0 marks the wish to help, and OnTeam uses it once
        // the team is chosen. Joining without such a note starts battle 1001 with team 1.
        const auto met = met_.find(player.id);
        if (answer == enum_response_battle_visit::join && met != met_.end() && !met->second.battle)
            player.sender.A2C_battle_request_select_team(0);
        else if (answer == enum_response_battle_visit::join)
            Begin(player, kFirstBattle, 1);
        else if (answer == enum_response_battle_visit::visit)
            LetWatch(player);
        else
            met_.erase(player.id);
    }
    void OnJoin(Player& player) {
        if (const Fight* fight = Of(player))
            Begin(player, fight->plan.code, 1);
        else
            player.sender.A2C_response_join_battle(enum_result_state::error_join_battle);
    }
    void OnVisitLeave(Player& player) { player.sender.A2C_battle_result_force_end(0); }

    // ---- Lines

    template <class F>
    void ForAll(F act) {
        // A shared Fight has an entry for each of its players but must be acted on once, so only
        // the entry of its first player counts. What is called mustn't erase entries of fights_,
        // as the loop is still going through them.
        for (const auto& [id, fight] : fights_)
            if (fight->Players().front()->id == id)
                std::invoke(act, *fight);
    }
    void Win(std::istream& rest) {  // and who wants to join, if anybody does
        std::uint64_t joining = 0;
        // Without a number after the word this stays 0, and nobody wants to join.
        rest >> joining;
        ForAll([=](Fight& fight) { fight.End(true, joining); });
    }
    void Lose() {
        ForAll([](Fight& fight) { fight.End(false); });
    }
    void LoseOnce() { ForAll(&Fight::LoseOnce); }
    void Join() {
        ForAll([](Fight& fight) { fight.Join(kHelper, kHelperName); });
    }
    void Leave() {
        ForAll([](Fight& fight) { fight.Leave(kHelper); });
    }
    void PutCondition(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        ForAll([=](Fight& fight) { fight.PutOnAll(code); });
    }
    void BringThing() { ForAll(&Fight::BringThing); }
    void StandStill(std::istream& rest) {
        double seconds = 0;
        rest >> seconds;
        ForAll(&Fight::StandStill);
        // The second round goes over the battles there are by then, so one that began in between
        // is told to go on as well.
        After(seconds, [this] { ForAll(&Fight::GoOn); });
    }
    void Cover(Player& player, double seconds) {
        player.sender.A2C_battle_screen_fade_out(0);
        After(seconds, [this, id = player.id] { players.Find(id).sender.A2C_battle_screen_fade_in(0); });
    }
    // Turns a span into a moment in milliseconds: 30 seconds become Now() + 30000.
    static std::uint64_t In(std::uint64_t seconds) { return Now() + seconds * 1000; }
    void Limit(Player& player, std::uint64_t seconds) { player.sender.A2C_battle_update_limittime(In(seconds)); }
    void Boss(Player& player, std::uint64_t seconds) { player.sender.A2C_dailyboss_timer_start(In(seconds)); }
    void Tower(Player& player, std::uint64_t seconds) { player.sender.A2C_tower_timer_start(In(seconds)); }
    void Task(Player& player, const std::string& text) { player.sender.A2C_battle_update_information(text); }
    void StartAny(std::istream& rest) {
        std::uint32_t code = 0;
        rest >> code;
        std::set<std::uint32_t> parties;
        for (Player* player : players.InField())
            if (!player->party || parties.insert(player->party).second) {
                if (RulesOf(code))
                    AskForTeam(*player, code, 0);
                else
                    Begin(*player, code, 1);
            }
    }

    // Entries come with Make, Enter or BeginPlanned and go with OnLeave. A broken connection
    // leaves them in place, which is what lets a player return.
    std::map<std::uint32_t, std::shared_ptr<Fight>> fights_;  // by player; a party may share one
    struct Meeting {
        std::uint32_t battle = 0;   // 0: one that somebody fights already, and gets help
        std::uint32_t monster = 0;  // by its object id; 0: none of the field
    };
    std::map<std::uint32_t, Meeting> met_;            // by player: what waits for his team
    std::map<std::uint32_t, Players::Fray> visited_;  // and whose battle he may join or watch
    std::map<std::uint32_t, Sight> sights_;           // by whose battle it is
    // Set in OnLogin, and cleared in OnBuilt, in OnLeave or by the next login.
    std::set<std::uint32_t> returning_;               // who comes back to his battle
    std::set<std::uint32_t> beaten_;                  // who is told so once he is back in the field
    std::set<std::uint32_t> known_;                   // who has played since the program began
};
TOPIC(Battle);

}  // namespace LocalWorld
