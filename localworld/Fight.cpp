#include "Fight.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>

#include "engine/Contains.h"
#include "field/blocks/BlockEvents.h"
#include "localworld/Chapters.h"
#include "localworld/Deeds.h"
#include "localworld/Ground.h"
#include "localworld/Levels.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/SampleInventory.h"
#include "localworld/Spoils.h"
#include "localworld/Strength.h"
#include "localworld/TeamGains.h"
#include "masterdata/BattleRegulationParameterData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "protocol/battle_character_recovery_struct.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_item_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/bonus_value_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_battle_losetype.h"
#include "protocol/enum_raid_award_type.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "protocol/quest_clear_type.h"
#include "protocol/raid_battle_award_struct.h"
#include "protocol/result_character_param_struct.h"
#include "protocol/result_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// ---- Who fights

// The two sides meet across the field, so that whoever looks north sees both of them.
static constexpr std::uint32_t kAcross = 55;  // degrees
static constexpr float kBossSize = 2.4f;      // in its own battle it towers above those who have come for it
static constexpr float kBeside = -7;          // where those stand who come to help: to the left, out of the way

void Fight::Stand(Fighter& one, float right, float ahead) {
    constexpr float kAngle = static_cast<float>(kAcross) / 57.2958f;
    one.x = right * std::cos(kAngle) + ahead * std::sin(kAngle);
    one.z = ahead * std::cos(kAngle) - right * std::sin(kAngle);
}

// The last one is the nearest to the camera, which sees him whole on a wide screen.
void Fight::StandInRow(Fighter& monster, float place, float count) {
    constexpr float kAhead = 3, kMostRight = 1.7f, kWidth = 5, kLeastGap = 1.6f, kGap = 2.2f;
    const float gap = std::clamp(kWidth / std::max(count - 1, 1.0f), kLeastGap, kGap);
    const float last = std::min(gap * (count - 1) / 2, kMostRight);
    Stand(monster, last - gap * (count - 1 - place), kAhead);
}

static std::int32_t Part(std::int32_t whole, float percent) {
    return static_cast<std::int32_t>(std::ceil(static_cast<float>(whole) * percent / 100));
}

// How many times as strong a hero has become by evolving.
static float Evolved(const characterinformation_struct& character) {
    const auto& rows = WorldTables().CharacterTable;
    const auto row = rows.Find(character.code);
    const auto first =
        row ? Norwend::Zoz::FirstRow(rows, &NorwendData::CharacterData::baseCharacterCode, row->baseCharacterCode)
            : row;
    return first && first->statusParam && row->statusParam
               ? static_cast<float>(row->statusParam->hp) / static_cast<float>(first->statusParam->hp)
               : 1;
}

namespace {

using Placed = Norwend::Zoz::BlockEventData;
struct Enemy {
    std::uint64_t code;
    std::uint32_t level;
    std::uint32_t role;                               // an enum_battleobject_attribute
    std::optional<vector3_direction_struct> place{};  // none: in a row
};
using Waves = std::vector<std::vector<Enemy>>;

vector3_direction_struct PlaceOf(const Placed& entry) {
    return {entry.Position.x, 0, entry.Position.z, static_cast<std::uint32_t>(entry.RotationY)};
}

bool IsEnemy(const Placed& entry) {
    return entry.Type == Norwend::Zoz::BlockEventType::BATTLE && !entry.IsCommentOut;
}
bool IsHero(const Placed& entry) {
    return IsEnemy(entry) && WorldTables().CharacterTable.Find(entry.UniqueID);
}

// As developers have placed them; else as the tables say.
Waves WavesOf(std::uint32_t battle, const std::vector<Placed>& entries) {
    const auto row = WorldTables().BattleTable.Find(battle);
    std::map<int, std::vector<Enemy>> placed;
    for (const auto& entry : entries)
        if (IsEnemy(entry) && !IsHero(entry) && WorldTables().MobTable.Find(entry.UniqueID))
            placed[entry.GroupID].push_back({entry.UniqueID, static_cast<std::uint32_t>(entry.Level),
                                             entry.Role ? static_cast<std::uint32_t>(entry.Role) : row->bossFlag,
                                             PlaceOf(entry)});
    Waves waves;
    for (auto& [group, enemies] : placed)
        waves.push_back(std::move(enemies));
    if (!waves.empty() || std::any_of(entries.begin(), entries.end(), IsHero))
        return waves;
    for (const std::uint64_t group : row->waveGroups) {
        auto& wave = waves.emplace_back();
        for (const auto& member : WorldTables().PartialData->BattleWaveDataTable.Find(group))
            wave.push_back({member.code, member.level, static_cast<std::uint32_t>(member.attribute)});
    }
    return waves;
}

constexpr std::int32_t kLessonBlows = 3;  // as hard as usual, so that there are wounds to heal

}  // namespace

Fight::Fight(Player& player, FightPlan wanted, After after, std::uint32_t owner)
    : Melee(player, std::move(after)), plan(std::move(wanted)) {
    namespace Files = Norwend::Zoz::BlockEvents;
    const auto placed = Files::Load(Files::FolderOfBattle(WorldTables().BattleTable.Find(plan.code)->code));
    for (const auto& entry : placed)
        if (entry.Type == Norwend::Zoz::BlockEventType::BATTLE_FORMATION && !entry.IsCommentOut && entry.EventIndex > 0)
            slots_[static_cast<std::size_t>(entry.EventIndex) - 1] = PlaceOf(entry);
    AddTeam(player, plan.team, owner ? owner : player.id, 0);
    for (Player* companion : plan.companions)
        Bring(*companion, plan.team);
    for (const std::uint32_t guest : plan.guests)
        AddGuest(guest);
    FormCompany();
    if (!plan.rivals.empty()) {
        AddRivals();
        return;
    }
    MakeWaves(placed);
    for (const auto& entry : placed)
        if (IsHero(entry))
            AddStranger(entry.UniqueID, static_cast<std::uint32_t>(entry.Level), PlaceOf(entry));
    if (!waves_.empty())
        NextWave();
}

// As strong as whoever has come for them.
void Fight::MakeWaves(const std::vector<Placed>& placed) {
    constexpr double kWholeTeam = 6;
    const auto attacks = [](const auto& entry) {
        const auto skill = WorldTables().SkillTable.Find(entry.second.skill);
        return skill && !Helps(*skill);
    };
    const double here = static_cast<double>(players_.size() + plan.guests.size());
    const auto ofEach = [=](auto count) { return std::clamp(static_cast<double>(count) / here, 1.0, kWholeTeam); };
    const double heroes = ofEach(fighters_.size());
    // Where a clock decides how much of it is taken, it's there for everybody.
    const double attackers =
        plan.isForPoints && plan.limit > 0 ? kWholeTeam : ofEach(std::ranges::count_if(fighters_, attacks));
    const double teams = plan.teams > 0 ? plan.teams : here, teamLevel = TeamLevel();
    double weakest = std::numeric_limits<double>::max();
    for (const auto& [id, one] : fighters_)
        weakest = std::min<double>(weakest, one.most);
    const Waves waves = WavesOf(plan.code, placed);
    for (const auto& members : waves) {
        auto& wave = waves_.emplace_back();
        const auto isPart = [](const Enemy& member) {
            return WorldTables().MobTable.Find(member.code)->mobType == NorwendData::MOB_TYPE::PARTS;
        };
        const double count = std::max<double>(std::ranges::count_if(members, std::not_fn(isPart)), 1);
        for (const Enemy& member : members) {
            const auto mob = WorldTables().MobTable.Find(member.code);
            Fighter monster{.id = nextId_++, .team = kTheirs, .code = member.code};
            monster.isBoss =
                member.role == 1 && &members == &waves.back() && WorldTables().BattleTable.Find(plan.code)->bossFlag;
            const double times = monster.isBoss ? Strength::kBoss : 1;
            const double company = ofCompany_.empty() ? 1 : Strength::kForACompany;
            const Strength strength = Strength::Of(member.level, teamLevel, times * company);
            const double blow = strength.attack * heroes * Strength::ShareOfBlows(count, teams);
            monster.attack = static_cast<std::int32_t>(std::min(blow, weakest * Strength::kMostOfAHero)) + 1;
            if (plan.isLesson)
                monster.attack *= kLessonBlows;
            const double health =
                plan.isForPoints ? Strength::Of(member.level, member.level, times).health : strength.health;
            const double share = teams * (isPart(member) ? Strength::kOfAPart : 1) / count;
            monster.hp = monster.most = static_cast<std::int32_t>(health * attackers * share) + 1;
            monster.skill = mob->skilSlot.empty() ? 0 : mob->skilSlot.front().id;
            monster.level = member.level;
            monster.role = member.role;
            GiveWhatIsPromised(monster);
            if (isPart(member) && !wave.empty()) {  // the first one carries it
                monster.x = wave.front().x;
                monster.z = wave.front().z;
                wave.push_back(monster);
                continue;
            }
            if (const std::size_t place = wave.size(); waves_.size() == 1 && place < plan.monstersLeft.size())
                monster.hp = Part(monster.most, plan.monstersLeft[place]);
            StandInRow(monster, static_cast<float>(wave.size()), static_cast<float>(count));
            if (member.place) {
                monster.x = member.place->x;
                monster.z = member.place->z;
                monster.direction = member.place->direction;
            }
            wave.push_back(monster);
        }
    }
}

// A hero among the enemies, who is there from the beginning.
static constexpr std::uint32_t kStrangers = 600;  // whose he is
void Fight::AddStranger(std::uint64_t code, std::uint32_t level, const vector3_direction_struct& place) {
    auto character = SampleCharacter(code, 0);
    character.level.level = std::max(level, 1u);
    Fighter hero = MakeRival(character, kStrangers, 0, character.level.level);
    hero.x = place.x;
    hero.z = place.z;
    hero.direction = place.direction;
    fighters_[hero.id] = hero;
}

void Fight::Give(Fighter& one, const Gain& gain) {
    const auto grown = [](std::int32_t value, float more, float rate) {
        return static_cast<std::int32_t>((static_cast<float>(value) + more) * rate);
    };
    one.hp = grown(one.hp, gain.moreHealth, gain.health);
    one.most = grown(one.most, gain.moreHealth, gain.health);
    one.attack = grown(one.attack, gain.moreAttack, gain.attack);
    constexpr float kLeastDefence = 0.1f;  // blows are divided by it
    one.defence = std::max((one.defence + gain.moreDefence) * gain.defence, kLeastDefence);
    one.pace *= gain.pace;
    one.wits *= gain.wits;
}
void Fight::Give(Fighter& one, const std::vector<std::uint32_t>& passiveSkills) {
    for (const std::uint32_t code : passiveSkills)
        Give(one, Gain::OfSkill(code, one.record.characterinfo.code));
}
const std::vector<std::uint32_t>& Fight::SkillsOfSide(std::uint32_t team) const {
    return team == kOurs ? plan.oursHave : plan.theirsHave;
}
// By what is his own, and by skills that all on his side have.
void Fight::GiveWhatIsPromised(Fighter& one) const {
    Give(one, Gain::OfHero(one.record.characterinfo));
    Give(one, SkillsOfSide(one.team));
    if (one.team == kOurs)
        Give(one, ofCompany_);
}
// Some battles are harder or easier for some people.
void Fight::Regulate(Fighter& one) const {
    using Rules = Norwend::Helper::ParameterRegulationHelper;
    const auto rules = WorldTables().PartialData->BattleRegulationParameterTable.Find(
        WorldTables().BattleTable.Find(plan.code)->parameterRegulationCode);
    const auto who = WorldTables().CharacterTable.Find(one.record.characterinfo.code);
    if (!who || rules.empty())
        return;
    const float ratio = Rules::GetParameterRatio(*who, rules) / Rules::DefaultRatio;
    Give(one, {.health = ratio, .attack = ratio});
    one.defence = 1 + (one.defence - 1) * ratio;
}
// Many together are stronger. Whoever comes later is so, too.
static std::vector<std::uint32_t> SkillsOfCompany(std::size_t heroes) {
    constexpr std::size_t kCompany = 4;
    return heroes < kCompany ? std::vector<std::uint32_t>() : std::vector<std::uint32_t>{1201, 1202};
}
void Fight::FormCompany() {
    const auto skills = SkillsOfCompany(fighters_.size());
    for (auto& [id, one] : fighters_)
        Give(one, skills);
    ofCompany_ = skills;
}
void Fight::AddTeam(Player& player, std::uint32_t team, std::uint32_t owner, float side) {
    const auto& formations = player.belongings.teams.formations;
    auto chosen = std::find_if(formations.begin(), formations.end(),
                               [=](const auto& formation) { return formation.formation_id == team; });
    if (chosen == formations.end())
        chosen = formations.begin();
    const TeamGains gains(player, *chosen);
    std::size_t place = 0;
    for (const auto& slot : chosen->slots)
        if (const auto* character = player.belongings.FindCharacter(slot.serial)) {
            const auto hurt = plan.heroesLeft.find(slot.serial);
            Fighter hero =
                MakeHero(*character, owner, place, side, kOurs, Gain::OfWardrobe(player.belongings, character->code));
            hero.hp = hero.most += gains.health;
            hero.attack += gains.attack;
            Give(hero, gains.At(slot.slot));
            const auto blessings = gains.BlessingsOf(character->code);
            Give(hero, blessings);
            auto& known = hero.record.passiveskills;  // players read of them when it begins
            known.insert(known.end(), blessings.begin(), blessings.end());
            Regulate(hero);
            if (slot.serial == chosen->leader_serial)
                leaders_[player.id] = character->code;
            if (const auto placed = slots_.find(place++); placed != slots_.end() && !side) {
                hero.x = placed->second.x;
                hero.z = placed->second.z;
                hero.direction = placed->second.direction;
            }
            if (hurt != plan.heroesLeft.end())
                hero.hp = Part(hero.most, hurt->second);
            if (hero.hp > 0)
                fighters_[hero.id] = hero;
        }
}
void Fight::AddRivals() {
    double level = 0;
    for (const auto& character : plan.rivals)
        level += character.level.level / static_cast<double>(plan.rivals.size());
    std::size_t place = 0;
    for (const auto& character : plan.rivals) {
        Fighter rival = MakeRival(character, plan.rivalId, place++, level);
        rival.x = -rival.x;  // they look at each other
        rival.z = -rival.z;
        Give(rival, SkillsOfCompany(plan.rivals.size()));
        fighters_[rival.id] = rival;
    }
}
Fight::Fighter Fight::MakeRival(const characterinformation_struct& character, std::uint32_t owner, std::size_t place,
                                double level) {
    const Strength strength = Strength::OfRivals(level, TeamLevel());
    Fighter rival = MakeHero(character, owner, place, 0, kTheirs);
    rival.hp = rival.most = static_cast<std::int32_t>(rival.most * strength.health);
    rival.attack = static_cast<std::int32_t>(rival.attack * strength.attack);
    return rival;
}
Fight::Fighter Fight::MakeHero(const characterinformation_struct& known, std::uint32_t owner, std::size_t place,
                               float side, std::uint32_t team, const Gain& wardrobe) {
    const auto character = Gain::WithRaisedSkills(known);
    Fighter hero{.id = nextId_++, .team = team, .owner = owner};
    const float evolved = Evolved(character);  // which the record's own health may have in it
    hero.hp = hero.most = static_cast<std::int32_t>(std::max(static_cast<float>(character.hp), 1000 * evolved));
    hero.attack = static_cast<std::int32_t>((90 + 2 * static_cast<float>(character.level.level)) * evolved);
    hero.skill = character.defaultskill;
    Stand(hero, 2.2f * static_cast<float>(place % 3) - 2.2f + side, place < 3 ? -3.5f : -5.7f);
    auto& record = hero.record;
    record.characterinfo = character;
    record.defaultskill.skillcode = character.defaultskill;
    for (const std::uint64_t code : character.activeskill)
        record.activeskill.push_back({code, 0, 0, 0});
    record.passiveskills = character.passiveskill;
    const auto& ofAll = SkillsOfSide(team);
    record.passiveskills.insert(record.passiveskills.end(), ofAll.begin(), ofAll.end());
    record.param_sync = WorldTables().BattleTable.Find(plan.code)->parameterRegulationCode != 0;
    record.stamina = 100;
    record.aiselectmode = 1;
    record.player_order.battleobjectid = hero.id;
    record.player_order.can_set_target = true;
    Give(hero, wardrobe);
    GiveWhatIsPromised(hero);
    return hero;
}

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

double Fight::TeamLevel() const {
    double sum = 0, count = 0;
    for (const auto& [id, one] : fighters_)
        if (one.team == kOurs) {
            sum += one.record.characterinfo.level.level;
            ++count;
        }
    return sum / std::max(count, 1.0);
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
        Reward(*player, joining);
}

Fight::Kinds Fight::Felled() const {
    Kinds kinds;
    for (const auto& wave : waves_)
        for (const auto& monster : wave)
            if (const auto kind = WorldTables().MobTable.Find(monster.code)->baseCharacterCode)  // parts have none
                ++kinds[kind];
    return kinds;
}

// Than what he has: the innkeeper may have given him one already.
static std::uint64_t BetterSwordFor(const Player& player) {
    constexpr std::uint64_t kIron = 1000001121, kTravel = 1000000001, kSilver = 1000001141;
    const auto& worn = player.belongings.inventory.character.characters.front().equipment;
    const bool hasTravel = player.belongings.CountOf(kTravel) || (!worn.empty() && worn[0].itemcode == kTravel);
    return hasTravel ? kSilver : kIron;
}

// What beasts leave behind, by their kind; 0 for others.
static std::uint64_t SpoilsOf(std::uint64_t kind) {
    static const std::map<std::uint64_t, std::uint64_t> spoils{{610'000'001, 2'000'000'007},   // Mosslings: hearts
                                                               {610'000'002, 2'000'000'004},   // foxes: tails
                                                               {610'000'003, 2'000'000'005},   // crabs: shells
                                                               {610'000'004, 2'000'000'006}};  // hawks: feathers
    const auto found = spoils.find(kind);
    return found == spoils.end() ? 0 : found->second;
}

// What a battle brings, and then whatever makes it more.
static std::vector<bonus_value_struct> With(const std::vector<MoreSpoils>& more, std::uint32_t value) {
    std::vector<bonus_value_struct> all{{.basevalue = value, .bonusrate = 1}};
    for (const MoreSpoils& one : more)
        all.push_back({.bonusrate = 1 + one.percent / 100, .bonusitemcode = one.because});
    return all;
}
static std::uint64_t Sum(const std::vector<bonus_value_struct>& bonuses) {
    auto sum = static_cast<float>(bonuses.front().basevalue);  // clients reckon so, too
    for (const auto& bonus : bonuses)
        sum *= bonus.bonusrate;
    return static_cast<std::uint64_t>(sum);
}
// What a victory brings only in part, in percent, is there as soon as it is whole.
static std::uint32_t WholeNow(float percent, Player& player) {
    const std::uint32_t before = player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win];
    const auto brought = [percent](std::uint32_t victories) {
        return static_cast<std::uint32_t>(static_cast<float>(victories) * percent / 100);
    };
    return brought(before + 1) - brought(before);
}

// A beast of a kind that the player doesn't have yet, who follows him out of each tenth battle, and sooner with boosts.
static std::uint64_t Follower(const Fight::Kinds& felled, const Player& player) {
    for (const auto& one : felled) {
        const std::uint64_t kind = one.first;
        const auto beast = Norwend::Zoz::FirstRow(WorldTables().CharacterTable, [=](const auto& row) {
            return row.baseCharacterCode == kind && row.isGetCharacter;
        });
        if (beast && !Chapters::HasHero(player, kind))
            return beast->code;
    }
    return 0;
}

std::uint64_t Fight::TakeFollower(const Player& player) {
    return std::exchange(joining_[player.id], 0);
}

void Fight::Reward(Player& player, std::uint64_t joining) {
    constexpr std::uint32_t kOfALevel = 8;  // so that ten fights make somebody of a beginner
    std::uint32_t experience = 0;
    for (const auto& wave : waves_)
        for (const auto& monster : wave)
            experience += monster.level * kOfALevel;
    const auto more = [&](Spoils what) { return MoreOf(what, player, leaders_[player.id], plan.oursHave); };
    const auto learnt = With(more(Spoils::Experience), experience);
    std::vector<result_character_param_struct> characters;
    for (const auto& [id, one] : fighters_)
        if (auto* hero =
                one.owner == player.id ? player.belongings.FindCharacter(one.record.characterinfo.serial) : nullptr) {
            const std::uint64_t before = hero->level.expericence;
            if (const auto data = WorldTables().CharacterTable.Find(hero->code))
                SetExperience(*hero, *data, before + Sum(learnt));
            characters.push_back({id, before, hero->level.expericence});
        }
    constexpr std::uint64_t kHoneyCake = 8000000006, kPearl = 2000000008;
    constexpr std::int64_t kPearlEvery = 3;  // victories, from the first one on
    std::vector<result_item_struct> chest{{kHoneyCake, 2}};
    for (const auto& [kind, count] : Felled())
        if (const std::uint64_t spoils = SpoilsOf(kind))
            chest.push_back({spoils, count});
    if (player.belongings.flags[OwnFlags::kDone][quest_clear_type::battle_count_win] % kPearlEvery == 0)
        chest.push_back({kPearl, 1});
    const float moreThings = SumOf(more(Spoils::Things));
    for (auto& [code, count] : chest)
        count += WholeNow(static_cast<float>(count) * moreThings, player);
    const bool wasAlone = std::ranges::none_of(fighters_, [&](const auto& entry) {
        const Fighter& one = entry.second;
        return one.team == kOurs && one.owner && one.owner != player.id;
    });
    const std::vector<result_item_struct> ofCompany(wasAlone ? 0 : 1, {kHoneyCake, 1});
    if (plan.isLesson)  // the next lesson is about weapons
        chest.insert(chest.begin(), {BetterSwordFor(player), 1});
    const auto coins = With(more(Spoils::Gold), 300 + experience);
    player.belongings.Give(kGold, static_cast<std::uint32_t>(Sum(coins)));
    for (const auto& things : {chest, ofCompany})
        for (const auto& [code, count] : things)
            player.belongings.Give(code, count);
    characterinformation_struct monster;
    constexpr float kFollows = 10;  // percent
    if (!joining && !plan.isLesson && WholeNow(kFollows + SumOf(more(Spoils::Followers)), player))
        joining = Follower(Felled(), player);
    if (joining) {
        joining_[player.id] = joining;
        monster.code = joining;
        monster.level.level = 1;
    }
    player.sender.A2C_battle_result_win(0, learnt, coins, chest, ofCompany, {}, characters, {}, monster, {});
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
// With as many heroes as the first player, who are as far as his. Whom he looks like is one of them.
void Fight::AddGuest(std::uint32_t playerId) {
    auto people = SampleInventory().character.characters;
    auto models = HeroesOf(players_.front()->id);
    std::erase_if(models, [](const Character& one) { return one.baseinformation.summons; });
    if (const std::size_t look = LookOf(playerId); look >= models.size())
        std::swap(people.front(), people.at(look));
    const float side = NextSide();
    for (std::size_t place = 0; place < models.size(); ++place) {
        people.at(place).level = models[place].characterinfo.level;
        const Fighter hero = MakeHero(people[place], playerId, place, side);
        fighters_[hero.id] = hero;
    }
}
// Each team stands beside those who are there.
float Fight::NextSide() const {
    std::set<std::uint32_t> owners;
    for (const auto& [id, one] : fighters_)
        if (one.team == kOurs)
            owners.insert(one.owner);
    return kBeside * static_cast<float>(owners.size());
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
