#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>

#include "Fight.h"
#include "field/blocks/BlockEvents.h"
#include "localworld/Residents.h"
#include "localworld/SampleInventory.h"
#include "localworld/Strength.h"
#include "localworld/TeamGains.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleRegulationParameterData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillData.h"
#include "models/formation/ParameterRegulationHelper.h"

// Who fights, how strong each of them is and where they stand first.

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

void Fight::Stand(Fighter& one, float right, float ahead) {
    constexpr float kAngle = static_cast<float>(kAcross) / 57.2958f;
    one.x = right * std::cos(kAngle) + ahead * std::sin(kAngle);
    one.z = ahead * std::cos(kAngle) - right * std::sin(kAngle);
}
void Fight::Stand(Fighter& one, const vector3_direction_struct& place) {
    one.x = place.x;
    one.z = place.z;
    one.direction = place.direction;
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

using Placed = Norwend::Zoz::BlockEventData;

static vector3_direction_struct PlaceOf(const Placed& entry) {
    return {entry.Position.x, 0, entry.Position.z, static_cast<std::uint32_t>(entry.RotationY)};
}
static bool IsEnemy(const Placed& entry) {
    return entry.Type == Norwend::Zoz::BlockEventType::BATTLE && !entry.IsCommentOut;
}
static bool IsHero(const Placed& entry) {
    return IsEnemy(entry) && WorldTables().CharacterTable.Find(entry.UniqueID);
}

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

// ---- Monsters

struct Fight::Enemy {
    std::uint64_t code;
    std::uint32_t level;
    std::uint32_t role;                               // an enum_battleobject_attribute
    std::optional<vector3_direction_struct> place{};  // none: in a row

    bool IsPart() const { return WorldTables().MobTable.Find(code)->mobType == NorwendData::MOB_TYPE::PARTS; }
};

// As developers have placed them; else as the tables say.
std::vector<std::vector<Fight::Enemy>> Fight::EnemiesOf(std::uint32_t battle, const std::vector<Placed>& entries) {
    const auto row = WorldTables().BattleTable.Find(battle);
    std::map<int, std::vector<Enemy>> placed;
    for (const auto& entry : entries)
        if (IsEnemy(entry) && !IsHero(entry) && WorldTables().MobTable.Find(entry.UniqueID))
            placed[entry.GroupID].push_back({entry.UniqueID, static_cast<std::uint32_t>(entry.Level),
                                             entry.Role ? static_cast<std::uint32_t>(entry.Role) : row->bossFlag,
                                             PlaceOf(entry)});
    std::vector<std::vector<Enemy>> waves;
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

// Who has come for them: monsters are as strong as that.
struct Fight::Comers {
    double teams;              // that take part in it
    double level;              // of their heroes
    double heroes, attackers;  // of each team
    double weakest;            // what he has of health
};
Fight::Comers Fight::CountComers() const {
    constexpr double kWholeTeam = 6;
    const double here = static_cast<double>(players_.size() + plan.guests.size());
    const auto ofEach = [=](auto count) { return std::clamp(static_cast<double>(count) / here, 1.0, kWholeTeam); };
    const auto attacks = [](const auto& entry) {
        const auto skill = WorldTables().SkillTable.Find(entry.second.skill);
        return skill && !Helps(*skill);
    };
    // Where a clock decides how much of it is taken, it's there for everybody.
    const bool isForAll = plan.isForPoints && plan.limit > 0;
    Comers comers{.teams = plan.teams > 0 ? plan.teams : here,
                  .level = TeamLevel(),
                  .heroes = ofEach(fighters_.size()),
                  .attackers = isForAll ? kWholeTeam : ofEach(std::ranges::count_if(fighters_, attacks)),
                  .weakest = std::numeric_limits<double>::max()};
    for (const auto& [id, one] : fighters_)
        comers.weakest = std::min<double>(comers.weakest, one.most);
    return comers;
}

void Fight::MakeWaves(const std::vector<Placed>& placed) {
    const Comers comers = CountComers();
    const auto waves = EnemiesOf(plan.code, placed);
    for (const auto& enemies : waves) {
        const bool isLast = &enemies == &waves.back();
        const double count = std::max<double>(std::ranges::count_if(enemies, std::not_fn(&Enemy::IsPart)), 1);
        auto& wave = waves_.emplace_back();
        for (const Enemy& enemy : enemies) {
            Fighter monster = MakeMonster(enemy, comers, count, isLast);
            if (enemy.IsPart() && !wave.empty()) {  // the first one carries it
                monster.x = wave.front().x;
                monster.z = wave.front().z;
            } else {
                if (const std::size_t place = wave.size(); waves_.size() == 1 && place < plan.monstersLeft.size())
                    monster.hp = Part(monster.most, plan.monstersLeft[place]);
                StandInRow(monster, static_cast<float>(wave.size()), static_cast<float>(count));
                if (enemy.place)
                    Stand(monster, *enemy.place);
            }
            wave.push_back(monster);
        }
    }
}
// One of `count` that come together.
Fight::Fighter Fight::MakeMonster(const Enemy& enemy, const Comers& comers, double count, bool isLast) {
    const auto mob = WorldTables().MobTable.Find(enemy.code);
    Fighter monster{.id = nextId_++, .team = kTheirs, .code = enemy.code};
    monster.isBoss = enemy.role == 1 && isLast && WorldTables().BattleTable.Find(plan.code)->bossFlag;
    monster.skill = mob->skilSlot.empty() ? 0 : mob->skilSlot.front().id;
    monster.level = enemy.level;
    monster.role = enemy.role;

    const double times = monster.isBoss ? Strength::kBoss : 1;
    const double company = ofCompany_.empty() ? 1 : Strength::kForACompany;
    const Strength strength = Strength::Of(enemy.level, comers.level, times * company);
    const double blow = strength.attack * comers.heroes * Strength::ShareOfBlows(count, comers.teams);
    monster.attack = static_cast<std::int32_t>(std::min(blow, comers.weakest * Strength::kMostOfAHero)) + 1;
    if (plan.isLesson)
        monster.attack *= kLessonBlows;
    const double health = plan.isForPoints ? Strength::Of(enemy.level, enemy.level, times).health : strength.health;
    const double share = comers.teams * (enemy.IsPart() ? Strength::kOfAPart : 1) / count;
    monster.hp = monster.most = static_cast<std::int32_t>(health * comers.attackers * share) + 1;
    GiveWhatIsPromised(monster);
    return monster;
}

// ---- Heroes

// A hero among the enemies, who is there from the beginning.
void Fight::AddStranger(std::uint64_t code, std::uint32_t level, const vector3_direction_struct& place) {
    auto character = SampleCharacter(code, 0);
    character.level.level = std::max(level, 1u);
    Fighter hero = MakeRival(character, kStrangers, 0, character.level.level);
    Stand(hero, place);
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
    std::set<std::uint32_t> there;  // his client may say anything
    for (const auto& slot : chosen->slots)
        if (const auto* character = player.belongings.FindCharacter(slot.serial);
            character && there.size() < kMostOfATeam && there.insert(slot.serial).second) {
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
            if (const auto placed = slots_.find(place++); placed != slots_.end() && !side)
                Stand(hero, placed->second);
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

double Fight::TeamLevel() const {
    double sum = 0, count = 0;
    for (const auto& [id, one] : fighters_)
        if (one.team == kOurs) {
            sum += one.record.characterinfo.level.level;
            ++count;
        }
    return sum / std::max(count, 1.0);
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

}  // namespace LocalWorld
