#include "Fight.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Deeds.h"
#include "localworld/Ground.h"
#include "localworld/Residents.h"
#include "localworld/SampleInventory.h"
#include "localworld/Spoils.h"
#include "localworld/Strength.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "protocol/battle_character_recovery_struct.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_item_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/enum_battle_losetype.h"
#include "protocol/enum_raid_award_type.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "protocol/quest_clear_type.h"
#include "protocol/raid_battle_award_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr float kBossSize = 2.4f;  // in its own battle it towers above those who have come for it

// ---- As clients are told

std::vector<Fight::Character> Fight::Heroes() const {
    std::vector<Character> heroes;
    for (const auto& [id, one] : fighters_)
        if (one.owner) {
            Character record = one.record;
            auto& base = record.baseinformation;
            base = {.battleobjectid = id, .ownerid = one.owner, .teamid = one.team, .name = record.characterinfo.name};
            base.hp = static_cast<std::uint32_t>(one.hp);
            base.maxhp = static_cast<std::uint32_t>(one.most);
            base.level = record.characterinfo.level.level;
            base.position = {one.x, 0, one.z, one.direction.value_or(one.team == kOurs ? kAcross : 180 + kAcross)};
            base.scale = 1;
            base.conditions = ConditionsOf(one);
            base.barrier = one.barrier;
            base.summons = one.calledBy != 0;
            base.modelsocket.parentobjectid = one.calledBy;
            heroes.push_back(record);
        }
    return heroes;
}
std::vector<Fight::Character> Fight::HeroesOf(std::uint32_t playerId) const {
    std::vector<Character> team = Heroes();
    std::erase_if(team, [=](const Character& one) { return one.baseinformation.ownerid != playerId; });
    return team;
}
bool Fight::IsCore(const Fighter& one) {
    const auto mob = one.owner ? nullptr : WorldTables().MobTable.Find(one.code);
    return mob && mob->mobType == NorwendData::MOB_TYPE::CORE;
}
battle_monster_struct Fight::DescribeMonster(const Fighter& one) const {
    const auto mob = WorldTables().MobTable.Find(one.code);
    battle_monster_struct record{.code = static_cast<std::uint32_t>(one.code)};
    auto& base = record.baseinformation;
    base = {.battleobjectid = one.id, .teamid = kTheirs, .attribute = one.role, .name = mob->name.Str()};
    base.hp = static_cast<std::uint32_t>(one.hp);
    base.maxhp = static_cast<std::uint32_t>(one.most);
    base.level = one.level;
    base.position = {one.x, 0, one.z, one.direction.value_or(180 + kAcross)};
    base.scale = one.isBoss ? kBossSize : 1;
    base.conditions = ConditionsOf(one);
    base.barrier = one.barrier;
    if (mob->mobType == NorwendData::MOB_TYPE::PARTS)
        for (const auto& [id, other] : fighters_)
            if (IsCore(other))
                base.modelsocket = {id, static_cast<std::uint32_t>(other.code)};
    return record;
}
Fight::Battle Fight::Describe(std::uint64_t calendarBegan) const {
    Battle battle;
    battle.instanceid = 1;
    battle.battlecode = plan.code;
    battle.objects.characters = Heroes();
    for (const auto& [id, one] : fighters_)
        if (!one.owner && one.hp > 0)
            battle.objects.monsters.push_back(DescribeMonster(one));
    if (!plan.rivals.empty()) {
        battle.objects.players.push_back(GuestOf(plan.rivalId, plan.rivalName));
        battle.objects.players.back().inbattle = false;  // only his team is there
    }
    if (!HeroesOf(kStrangers).empty())
        battle.objects.players.push_back(GuestOf(kStrangers, ""));
    battle.gamecalender = {.servertime = calendarBegan, .minuterate = kGameMinute};
    battle.time_scale.scale = 1;
    battle.self_team_id = kOurs;
    battle.self_team_passive_code = ofCompany_;
    return battle;
}

// ---- What the player wants

Fight::Fighter* Fight::Own(std::uint32_t playerId, std::uint32_t hero) {
    Fighter* one = Living(hero);
    return one && one->owner == playerId ? one : nullptr;
}
void Fight::Order(std::uint32_t playerId, const battle_move_speed_struct& order) {
    Fighter* hero = Own(playerId, order.objectid);
    if (!hero || HeldUntil(*hero) > Now())
        return;
    StopWaiting();
    hero->target = order.subtagetobjectid;
    const auto carries = [&](const vector3_struct& place) {
        return std::isfinite(place.x + place.z) &&
               Ground::CarriesFighters(WorldTables().BattleTable.Find(plan.code)->mapCode, place.x, place.z);
    };
    const Fighter* target = Living(hero->target);
    if (target && target != hero)
        Approach(*hero, *target);
    else if (!order.positions.empty() && carries(order.positions.back()))
        Walk(*hero, order.positions.back().x, order.positions.back().z);
    else if (!order.positions.empty())
        everybody_.A2C_battle_move_speed_errors({order});
    everybody_.A2C_battle_update_playerorder({{hero->id, hero->target != 0, hero->target, {}, true}});
}
void Fight::Wait() {
    isWaiting_ = true;
    for (auto& [id, one] : fighters_)
        one.isPaused = true;
}
void Fight::StopWaiting() {
    if (std::exchange(isWaiting_, false))
        for (auto& [id, one] : fighters_)
            one.isPaused = false;
}
// Healing is taught once somebody is hurt.
void Fight::Teach(std::uint32_t step) {
    constexpr std::uint32_t kHealing = 3;
    constexpr float kHurt = 85;  // percent
    constexpr double kUntilNextLook = 0.3;
    StopWaiting();
    const auto isHurt = [](const auto& left) { return left.second < kHurt; };
    if (isLesson_ && step == kHealing && std::ranges::none_of(HeroesLeft(), isHurt))
        return Later(kUntilNextLook, [this, step] { Teach(step); });
    if (isLesson_)
        Wait();
    players_.front()->sender.A2C_battle_update_sequence_index(step);
}
void Fight::EndLesson() {
    if (!std::exchange(isLesson_, false))
        return;
    StopWaiting();
    for (auto& [id, one] : fighters_)
        if (one.team == kTheirs) {
            one.attack /= kLessonBlows;
            one.least = 0;  // his own people can't fall in this battle
        }
    for (auto& wave : waves_)
        for (Fighter& one : wave)
            one.attack /= kLessonBlows;
}
void Fight::UseSkill(std::uint32_t playerId, std::uint32_t hero, std::uint64_t skill, std::uint32_t target,
                     const Place& place) {
    const Fighter *one = Own(playerId, hero), *chosen = Living(target);
    const auto row = WorldTables().SkillTable.Find(skill);
    if (!one || !row)
        return;
    StopWaiting();
    const bool isMeant = chosen && Helps(*row) == (chosen->team == one->team);
    Melee::UseSkill(hero, skill, isMeant ? target : 0, place);
}
void Fight::Pause(std::uint32_t playerId, std::uint32_t hero, bool isPaused) {
    if (Fighter* one = Own(playerId, hero))
        one->isPaused = isPaused;
}
// They begin anew where they stood first, out of reach.
void Fight::Revive() {
    std::vector<battle_character_recovery_struct> revived;
    std::vector<battle_move_cancel_struct> places;
    for (auto& [id, one] : fighters_) {
        if (one.team != kOurs)
            continue;
        one.hp = one.most;
        revived.push_back({id, static_cast<std::uint32_t>(one.hp)});
        if (const auto start = starts_.find(id); start != starts_.end()) {
            one.x = start->second.x;
            one.z = start->second.z;
            one.way.reset();
            places.push_back({id, {one.x, 0, one.z, kAcross}});
        }
    }
    isDecided_ = false;
    everybody_.A2C_battle_force_move_notify(places);
    everybody_.A2C_battle_player_recover(players_.front()->id, revived);
}

void Fight::LoseOnce() {
    constexpr std::uint32_t kPatience = 30'000, kMostTries = 3;
    if (isDecided_ || waves_.empty())  // another player's team doesn't come anew
        return;
    isDecided_ = mayTryAgain_ = true;
    everybody_.A2C_battle_result_lose(enum_battle_losetype::dead_allcharacter_retry_buff, 0, kPatience, tries_++,
                                      kMostTries);
}
// The enemies come anew.
bool Fight::TryAgain() {
    if (!std::exchange(mayTryAgain_, false))
        return false;
    std::erase_if(fighters_, [](const auto& entry) { return entry.second.team == kTheirs; });
    wave_ = 0;
    Revive();
    everybody_.A2C_battle_pop_monster(NextWave());
    everybody_.A2C_battle_update_wave_information(wave_, WaveCount());
    return true;
}

// ---- The course of it

std::vector<battle_monitor_struct> Fight::Values() const {
    std::vector<battle_monitor_struct> values;
    for (const auto& [id, one] : fighters_) {
        auto& value = values.emplace_back();
        value.battleobjectid = id;
        value.hp = static_cast<std::uint32_t>(std::max(one.hp, 0));
        value.position = {one.x, 0, one.z, 0};
        value.status.hp = value.status.maxhp = static_cast<std::uint32_t>(one.most);
        value.status.physics_attack = static_cast<float>(one.attack);
        value.base_status = value.status;
    }
    return values;
}

std::uint64_t Fight::Damage(bool withLastBlows) const {
    std::uint64_t sum = 0;
    for (const auto& [id, one] : fighters_)
        if (one.team == kTheirs)
            sum += static_cast<std::uint64_t>(one.most - std::max(one.hp, 0) + (withLastBlows ? one.beyond : 0));
    return sum;
}

std::uint64_t Fight::RaidDamage(std::uint32_t playerId) const {
    std::uint64_t sum = 0;
    for (const auto& [id, one] : fighters_)
        if (const auto mob = one.team == kTheirs ? WorldTables().MobTable.Find(one.code) : nullptr;
            mob && (mob->mobType == NorwendData::MOB_TYPE::CORE || mob->mobType == NorwendData::MOB_TYPE::PARTS))
            if (const auto blows = one.struck.find(playerId); blows != one.struck.end())
                sum += blows->second;
    return sum;
}

std::uint64_t Fight::Points(float rate) const {
    std::uint64_t sum = 0;
    for (const auto& [id, one] : fighters_)
        if (one.team == kTheirs)
            for (const std::int32_t blow : one.blows)
                sum += static_cast<std::uint64_t>(rate * static_cast<float>(blow));
    return sum;
}

std::int64_t Fight::HealthOf(std::uint32_t team) const {
    std::int64_t sum = 0;
    for (const auto& [id, one] : fighters_)
        sum += one.team == team ? std::max(one.hp, 0) : 0;
    return sum;
}

static float Percent(std::int32_t hp, std::int32_t most) {
    return 100.0f * static_cast<float>(std::max(hp, 0)) / static_cast<float>(most);
}
std::map<std::uint32_t, float> Fight::HeroesLeft() const {
    std::map<std::uint32_t, float> left;
    for (const auto& [id, one] : fighters_)
        if (one.team == kOurs && !one.calledBy)
            left[one.record.characterinfo.serial] = Percent(one.hp, one.most);
    return left;
}
std::vector<float> Fight::MonstersLeft() const {
    std::vector<float> left;
    if (waves_.empty())
        return left;
    for (const auto& monster : waves_.front()) {
        const auto found = fighters_.find(monster.id);
        left.push_back(Percent(found == fighters_.end() ? monster.hp : found->second.hp, monster.most));
    }
    return left;
}

void WithTeams(const FightTeams& teams, const std::function<void()>& begin) {
    for (const auto& [player, team] : teams) {
        player->belongings.teams.formations.push_back(team);
        player->belongings.teams.formations.back().formation_id = kCustomTeam;
    }
    begin();
    for (const auto& [player, team] : teams)
        std::erase_if(player->belongings.teams.formations,
                      [](const auto& one) { return one.formation_id == kCustomTeam; });
}
void BeginFight(Players& players, const FightTeams& teams, FightPlan plan) {
    plan.team = kCustomTeam;
    for (const auto& [player, team] : teams)
        if (player != teams.front().first)
            plan.companions.push_back(player);
    WithTeams(teams, [&] { players.OnFight.Raise(*teams.front().first, plan); });
}
void FightClock::Tell(Sender& to, bool isNew, void (Sender::*set)(std::uint64_t), void (Sender::*start)(std::uint64_t),
                      void (Sender::*pause)(std::uint64_t, std::uint64_t)) const {
    if (isNew)
        (to.*set)(end - begin);
    if (stillSince)
        (to.*pause)(stillSince, end + Now() - stillSince);
    else
        (to.*start)(end);
}
void Fight::StandStill() {
    if (!hasBegun_ || isDecided_ || clock_.stillSince)
        return;
    Hold(true);
    clock_.stillSince = Now();
    if (plan.showsClock)
        plan.showsClock(everybody_, clock_, false);
}
void Fight::GoOn() {
    if (!clock_.stillSince)
        return;
    const std::uint64_t passed = Now() - std::exchange(clock_.stillSince, 0);
    clock_.begin += passed;
    clock_.end += clock_.end ? passed : 0;
    hasStoodStill_ = true;
    if (plan.showsClock)
        plan.showsClock(everybody_, clock_, false);
    Hold(false);
}
// Of two teams the one wins then that has more health left.
void Fight::EndInTime() {
    if (std::exchange(hasStoodStill_, false))
        return Later(static_cast<double>(clock_.end - std::min(clock_.end, Now())) / 1000, [this] { EndInTime(); });
    End(!plan.rivals.empty() && HealthOf(kOurs) > HealthOf(kTheirs));
}

void Fight::Begin(Player& player, bool isBack) {
    constexpr double kEager = 1.4;   // seconds by which they begin before the client says so
    if (!waves_.empty() && !isBack)  // else he is told below
        player.sender.A2C_battle_update_wave_information(wave_, WaveCount());
    if (!std::exchange(hasBegun_, true)) {
        clock_.begin = Now();
        for (const auto& [id, one] : fighters_)
            if (one.team == kOurs)
                starts_[id] = {one.x, 0, one.z};
        if (plan.isLesson) {
            constexpr std::int32_t kEnoughForAll = 60;
            isLesson_ = true;
            for (auto& [id, one] : fighters_)
                one.least = kEnoughForAll;
            Wait();
            constexpr double kLongestLesson = 180;  // whatever the player's client teaches
            Later(kLongestLesson, [this] { EndLesson(); });
        }
        Later(plan.opening - kEager, [this] {
            BringConditions();
            Step();
        });
        if (plan.limit > 0) {
            clock_.end = clock_.begin + static_cast<std::uint64_t>(plan.limit * 1000);
            Later(plan.limit, [this] { EndInTime(); });
        }
    }
    constexpr double kAfterTheCountdown = 5.5;
    if (isLesson_ && &player == players_.front())  // not whoever helps him
        Later(kAfterTheCountdown, [this, &player] {
            if (Contains(players_, &player))
                player.sender.A2C_battle_update_sequence_index(1);
        });
    if (isBack && plan.returns) {
        auto state = plan.returns(*this);
        state.now_wave = wave_;
        state.max_wave = WaveCount();
        state.remaining_time = clock_.end;
        player.sender.A2C_battle_player_return(state);
    }
    if (plan.showsClock)
        plan.showsClock(player.sender, clock_, !isBack);
    else if (clock_.end)
        player.sender.A2C_battle_update_limittime(clock_.end);
}

// What passive skills promise for the start.
void Fight::BringConditions() {
    constexpr std::uint32_t kFromTheStart = 515;
    for (auto& [id, one] : fighters_)
        for (const std::uint32_t code : one.owner ? one.record.passiveskills : SkillsOfSide(one.team))
            for (const auto& skill : WorldTables().PassiveSkillTable.Find(code))
                if (skill.effectType == kFromTheStart)
                    Put(one, static_cast<std::uint32_t>(skill.effectValue), one);
}

void Fight::BringThing() {
    constexpr std::uint64_t kBarrel = 1;
    constexpr double kLasts = 4;
    battle_gimmick_struct thing{.code = kBarrel};
    thing.baseinformation = {.battleobjectid = nextId_++, .teamid = kTheirs, .hp = 200, .maxhp = 200, .level = 1};
    thing.baseinformation.scale = 1;
    everybody_.A2C_battle_pop_gimmick({thing});
    Later(kLasts, [this, id = thing.baseinformation.battleobjectid] { everybody_.A2C_battle_deadobject({id}); });
}
// Every other monster has some with it.
void Fight::LeaveHerbs() {
    constexpr std::uint32_t kHerbs = 1;
    constexpr double kLie = 3;
    for (const auto& [id, one] : fighters_)
        if (!one.owner && one.hp <= 0 && fallen_.insert(id).second && fallen_.size() % 2) {
            const std::uint32_t item = nextId_++;
            everybody_.A2C_battle_pop_item({{kHerbs, item, {one.x, 0, one.z, 0}}});
            Later(kLie, [this, item, x = one.x, z = one.z] { FindHerbs(item, x, z); });
        }
}
// Whoever stands there is quick for a while.
void Fight::FindHerbs(std::uint32_t item, float x, float z) {
    constexpr std::uint32_t kQuick = 51;
    everybody_.A2C_battle_remove_item({item});
    Fighter* finder = nullptr;
    const auto distance = [=](const Fighter& one) { return std::hypot(one.x - x, one.z - z); };
    for (auto& [id, one] : fighters_)
        if (one.team == kOurs && one.hp > 0 && (!finder || distance(one) < distance(*finder)))
            finder = &one;
    if (finder && !isDecided_)
        Put(*finder, kQuick, *finder);
}

// They fight on his side until they fall, and nobody waits for them.
void Fight::Call(const Fighter& one, std::uint64_t action) {
    constexpr float kStrength = 0.3f;
    for (const auto& row : Norwend::Zoz::AllRows(WorldTables().SkillActionSummonsTable,
                                                 &NorwendData::SkillActionSummonsData::code, action)) {
        auto there = static_cast<std::uint32_t>(std::ranges::count_if(
            fighters_, [&](const auto& entry) { return entry.second.calledBy == one.id && entry.second.hp > 0; }));
        std::vector<Character> called;
        for (std::uint32_t i = 0; i < row->summonsLimit && there < row->totalLimit && !row->characterCodes.empty();
             ++i, ++there) {
            auto character = SampleCharacter(row->characterCodes[0], 0);
            character.level.level = one.record.characterinfo.level.level;
            Fighter beast = MakeHero(character, one.owner, 0, 0, one.team);
            beast.calledBy = one.id;
            beast.x = one.x + (i % 2 ? 1.5f : -1.5f);
            beast.z = one.z;
            beast.hp = beast.most = static_cast<std::int32_t>(static_cast<float>(one.most) * kStrength);
            beast.attack = static_cast<std::int32_t>(static_cast<float>(one.attack) * kStrength * row->coe);
            fighters_[beast.id] = beast;
            for (const Character& hero : Heroes())
                if (hero.baseinformation.battleobjectid == beast.id)
                    called.push_back(hero);
        }
        if (!called.empty())
            everybody_.A2C_battle_pop_character(called);
    }
}

void Fight::PutOnAll(std::uint32_t conditionCode) {
    for (auto& [id, one] : fighters_)
        Put(one, conditionCode, one);
}

std::vector<battle_monster_struct> Fight::NextWave() {
    std::vector<battle_monster_struct> monsters;
    for (Fighter monster : waves_[wave_++]) {
        if (monster.isBoss)
            monster.radius = WorldTables().MobTable.Find(monster.code)->bodyRadius * (kBossSize - 1);
        fighters_[monster.id] = monster;
        monsters.push_back(DescribeMonster(monster));
    }
    return monsters;
}

// Monsters turn to whoever of those around them stands best, so that nobody falls at once.
Fight::Fighter* Fight::ChooseEnemy(const Fighter& one) {
    constexpr float kAround = 2.5f;
    Fighter* best = NearestEnemy(one);
    if (!best || one.owner)
        return best;
    const auto distance = [&](const Fighter& other) { return std::hypot(other.x - one.x, other.z - one.z); };
    const float reach = distance(*best) + kAround;
    for (auto& [id, other] : fighters_)
        if (other.team != one.team && other.hp > best->hp && distance(other) <= reach)
            best = &other;
    return best;
}

static bool HelpsAll(const NorwendData::SkillActionData& action) {
    return action.hitTargetType == Melee::kFriends && !action.trackingTarget;
}
std::vector<Fight::Fighter*> Fight::Reached(Fighter& target, const Action& action) {
    constexpr std::uint32_t kArea = 1;
    const bool helpsAll = HelpsAll(action);
    std::vector<Fighter*> reached{&target};
    if (!helpsAll && action.hitType != kArea)
        return reached;
    for (auto& [id, other] : fighters_)
        if (&other != &target && other.team == target.team && other.hp > 0 &&
            (helpsAll || std::hypot(other.x - target.x, other.z - target.z) <= action.arcRange))
            reached.push_back(&other);
    return reached;
}

float Fight::Weight(const Fighter& user, const Fighter& target, const Skill& skill, const Action& action) const {
    if (!user.owner)
        return 1;
    return Strength::OfSkill(skill.coolTime, target.team == user.team, HelpsAll(action));
}
// Whoever is left to himself lets each skill rest for twice as long, unless he shall hurry. What a lesson is about to
// show stays ready for it.
std::uint64_t Fight::Hesitation(const Skill& skill, std::uint32_t aiMode) const {
    if (isLesson_)
        return Now() + 1;
    return aiMode == eunm_battle_ai_mode::haste_skill ? 0 : static_cast<std::uint64_t>(skill.coolTime * 1000);
}

// ---- How it ends

void Fight::OnFelled(const Fighter& by, const Fighter& who) {
    const auto player = std::ranges::find(players_, by.owner, &Player::id);
    const auto mob = who.owner ? nullptr : WorldTables().MobTable.Find(who.code);
    if (!plan.isRaid || player == players_.end() || !mob)
        return;
    const std::uint32_t award = IsCore(who)                                    ? enum_raid_award_type::destruction_core
                                : mob->mobType == NorwendData::MOB_TYPE::PARTS ? enum_raid_award_type::destruction_parts
                                                                               : enum_raid_award_type::destruction_mob;
    everybody_.A2C_raid_battle_award_notify({{by.owner, (*player)->ShownName(), award}});
}
void Fight::OnHit() {
    const auto stands = [&](std::uint32_t team) {
        return std::any_of(fighters_.begin(), fighters_.end(), [=](const auto& entry) {
            const Fighter& one = entry.second;
            return one.team == team && one.hp > 0 && !one.calledBy;
        });
    };
    if (isDecided_)
        return;
    const bool isBroken = std::any_of(fighters_.begin(), fighters_.end(),
                                      [](const auto& entry) { return entry.second.hp <= 0 && IsCore(entry.second); });
    if (!stands(kOurs)) {
        End(false);
    } else if (isBroken) {  // its parts fall with it
        End(true);
    } else if (!stands(kTheirs) && wave_ < waves_.size()) {
        everybody_.A2C_battle_pop_monster(NextWave());
        everybody_.A2C_battle_update_wave_information(wave_, WaveCount());
    } else if (!stands(kTheirs)) {
        End(true);
    } else {
        LeaveHerbs();
    }
}

void Fight::End(bool isWon, std::uint64_t joining) {
    if (isDecided_)
        return;
    isDecided_ = true;
    isWon_ = isWon;
    if (isWon)
        for (Player* player : players_) {
            Deeds::Note(*player, quest_clear_type::battle_count_win, plan.against);
            for (const auto& [kind, count] : Felled())
                Deeds::Note(*player, quest_clear_type::destory_enemy, kind, count);
            if (plan.wins)
                plan.wins(*player);
        }
    if (plan.ends) {
        for (Player* player : players_)
            plan.ends(*player, *this, isWon);
        return;
    }
    if (!isWon) {
        constexpr std::uint32_t kStones = 5, kPatience = 30'000;
        everybody_.A2C_battle_result_lose(0, kStones, kPatience, 0, 0);
        return;
    }
    for (Player* player : players_)
        joining_[player->id] = GiveSpoils(*player, *this, joining);
}

Fight::Kinds Fight::Felled() const {
    Kinds kinds;
    for (const auto& wave : waves_)
        for (const auto& monster : wave)
            if (const auto kind = WorldTables().MobTable.Find(monster.code)->baseCharacterCode)  // parts have none
                ++kinds[kind];
    return kinds;
}

std::uint32_t Fight::Levels() const {
    std::uint32_t levels = 0;
    for (const auto& wave : waves_)
        for (const auto& monster : wave)
            levels += monster.level;
    return levels;
}
std::uint64_t Fight::LeaderOf(std::uint32_t playerId) const {
    const auto found = leaders_.find(playerId);
    return found == leaders_.end() ? 0 : found->second;
}
bool Fight::HasCompany(std::uint32_t playerId) const {
    return std::ranges::any_of(fighters_, [=](const auto& entry) {
        const Fighter& one = entry.second;
        return one.team == kOurs && one.owner && one.owner != playerId;
    });
}
std::uint64_t Fight::TakeFollower(const Player& player) {
    return std::exchange(joining_[player.id], 0);
}

// ---- Others in it

static battle_join_info_struct JoinInfo(std::uint32_t others) {
    return {3 - others, 3, 10, 10};
}
Fight::Guest Fight::GuestOf(std::uint32_t playerId, const std::string& name) {
    Guest guest;
    guest.objectid = guest.playerid = playerId;
    guest.playername = name;
    guest.explorerrank.rank = 7;
    guest.inbattle = true;
    return guest;
}
// Whoever helps comes with his wagon. It only stands there.
battle_norwend_struct Fight::NorwendOf(std::uint32_t playerId) const {
    constexpr std::uint32_t kFirstId = 50'000, kHealth = 5000;
    const Player& owner = *players_.front();  // guests have such a wagon as his
    const auto& values = owner.report.norwend;
    battle_norwend_struct norwend{.bodycode = owner.belongings.wagon.main_body_code,
                                  .level = values.empty() ? 1 : values[0]};
    auto& base = norwend.baseinformation;
    base = {.battleobjectid = kFirstId + playerId, .ownerid = playerId, .teamid = kOurs};
    base.hp = base.maxhp = values.empty() ? kHealth : values[1];
    base.level = norwend.level;
    base.position = {-9, 0, 4.5f, kAcross};
    base.scale = 1;
    return norwend;
}
void Fight::Join(std::uint32_t playerId, const std::string& name) {
    const bool isFirst = NextSide() == kBeside;  // there is room for one more wagon
    AddGuest(playerId);
    auto team = HeroesOf(playerId);
    std::stable_partition(team.begin(), team.end(),
                          [look = SampleInventory().character.characters.at(LookOf(playerId)).code](
                              const Character& one) { return one.characterinfo.code == look; });
    everybody_.A2C_battle_join_player(GuestOf(playerId, name), team,  // clients show the first one's face
                                      isFirst ? NorwendOf(playerId) : battle_norwend_struct(), JoinInfo(1));
}
void Fight::Bring(Player& player, std::uint32_t team) {
    AddTeam(player, team, player.id, NextSide());
    players_.push_back(&player);
}
void Fight::Admit(Player& player, std::uint32_t team) {
    AddTeam(player, team, player.id, NextSide());
    everybody_.A2C_battle_join_player(GuestOf(player.id, player.ShownName()), HeroesOf(player.id), {}, JoinInfo(1));
    players_.push_back(&player);
}
void Fight::Dismiss(Player& player) {
    std::erase(players_, &player);
    if (!players_.empty())
        Leave(player.id);
}
void Fight::Leave(std::uint32_t playerId) {
    const std::vector<Character> team = HeroesOf(playerId);
    for (const auto& character : team)
        fighters_.erase(character.baseinformation.battleobjectid);
    everybody_.A2C_battle_leave_player(GuestOf(playerId, ""), team, NorwendOf(playerId), JoinInfo(0));
    OnHit();
}

}  // namespace LocalWorld
