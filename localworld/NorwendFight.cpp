/*
 * Keeps the state of one battle and tells its guests of each change. Enter fills the field with
 * norwends, Begin adds monsters and places and sends it, and OnReady leads to StartCountDown,
 * which sets the clock that Frame watches. Hits run from Hit through Damage to Destroy, which
 * scores and then arranges a Return or the End. isKnown_, begin_ and isOver_ mark the phases, and
 * many methods do nothing in the wrong one. Delayed steps go through Later and mostly carry ids,
 * because an object may be gone by then.
 */
#include "NorwendFight.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/WorldTables.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleAINorwendSetData.h"
#include "masterdata/NorwendBattleConditionData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameDifficulty.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameRewardData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/NorwendBattleRewardItemData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/Rows.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/enum_norwendbattle_object_status_type.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "protocol/enum_norwendbattle_skill_type.h"
#include "protocol/norwendbattle_achievement_recieve_struct.h"
#include "protocol/norwendbattle_award_struct.h"
#include "protocol/norwendbattle_command_use_skill_struct.h"
#include "protocol/norwendbattle_conditiondamage_notifiy_struct.h"
#include "protocol/norwendbattle_damage_notifiy_struct.h"
#include "protocol/norwendbattle_object_destruction_struct.h"
#include "protocol/norwendbattle_team_result_struct.h"
#include "protocol/norwendbattle_update_object_condition_struct.h"
#include "protocol/norwendbattle_update_objectflag_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Attribute = enum_norwendbattle_attribute_type;
using ScoreType = enum_norwendbattle_personalscore_type;
using Mode = NorwendData::NorwendBattleGameMode;

// A full blow in Damage takes 100, so a norwend bears ten of them and a monster three, before
// AddMonsters halves the latter on easy games.
static constexpr std::uint32_t kNorwendHp = 1000, kMonsterHp = 300, kBossHp = 5000;
// In seconds, as Later wants it; Destroy multiplies it by 1000 for the time it sends, so the
// announced return and the real one agree.
static constexpr double kReturn = 10;
static constexpr std::uint64_t kOpponents = 1, kAreas = 2, kBattles = 3;  // achievements, by their codes in the tables
static constexpr float kFromMiddle = 24, kFirstLane = -4;                 // where teams begin
static constexpr std::uint64_t kWagon = 90;                               // who speaks to his driver
static constexpr std::uint32_t kInDanger = 2101, kProlonged = 2102;       // and of what
static constexpr std::uint64_t kFairWind = 1, kSharpened = 2, kFullRacks = 4, kLeaking = 6;  // conditions

// Gives a reference, so the row for an unknown code is static and outlives the call. Such a battle
// runs with the default values of the row.
static const NorwendData::NorwendBattleGameData& GameOf(std::uint32_t code) {
    static const NorwendData::NorwendBattleGameData kNone{};
    const auto row = WorldTables().PartialDataKVB->NorwendBattleGameTable.Find(code);
    return row ? *row : kNone;
}

// The counter goes up before it is used, so the first key is "battle11" and no two battles of one
// process share a key.
NorwendFight::NorwendFight(std::uint32_t gameCode, After after, Fought fought)
    : gameCode(gameCode),
      key("battle" + std::to_string(++lastKey)),
      game_(GameOf(gameCode)),
      after_(std::move(after)),
      fought_(std::move(fought)) {}

int NorwendFight::lastKey = 10;

void NorwendFight::Later(double seconds, std::function<void()> action) {
    // The life token is tested first because isOver_ belongs to the object and may not be read
    // once that is gone. Whatever is still waiting when the battle ends is dropped here, so
    // callers needn't test for it.
    after_(seconds, [life = GetLife(), this, action = std::move(action)] {
        if (IsAlive(life) && !isOver_)
            action();
    });
}
void NorwendFight::Send(std::span<const std::uint8_t> frame) {
    // guests_ holds watchers as well as players, so both get what is sent this way.
    for (Player* player : guests_)
        player->Send(frame);
}

// ---- Who comes

std::uint32_t NorwendFight::TeamWithRoom() const {
    // Against monsters everybody is on one side.
    if (game_.gameType != NorwendData::NorwendBattleGameType::PvP)
        return kOurs;
    const auto ours =
        std::count_if(players_.begin(), players_.end(), [](const auto& one) { return one.teamid == kOurs; });
    // The newcomer goes to the other side once ours has more than half: with 2 of 3 on ours, 4 > 3
    // gives kTheirs, while 1 of 2 or an empty battle gives kOurs.
    return static_cast<std::size_t>(ours) * 2 > players_.size() ? kTheirs : kOurs;
}

// Presets name parts by serial, the battle by code. 0 means that the player has no such part, and
// AddNorwend then leaves it out.
static std::uint64_t PartOf(const Belongings& belongings, std::uint32_t serial) {
    for (const auto& part : belongings.inventory.norwendparts.parts)
        if (part.serial == serial)
            return part.code;
    return 0;
}

// Makes the norwend of a player or of a resident; null belongings mark the latter. The returned
// reference is to the stored object, so callers can go on filling it in.
NorwendFight::Object& NorwendFight::AddNorwend(std::uint32_t account, const std::string& name, std::uint32_t team,
                                               const Preset& preset, const Belongings* belongings) {
    // Counted before the newcomer is added, so the first of a team gets 0 and with it the first
    // lane.
    const auto before = static_cast<int>(
        std::count_if(players_.begin(), players_.end(), [=](const auto& one) { return one.teamid == team; }));
    players_.push_back({.worldid = 1001, .accountid = account, .name = name, .teamid = team, .connected = 1});
    Object object;
    auto& base = object.base;
    base.objectid = nextId_++;
    base.teamid = team;
    base.owner_accountid = account;
    const bool isOurs = team == kOurs;
    constexpr float kRow = 9;
    constexpr std::array kLanes{kFirstLane, -11.0f, 6.0f, -18.0f, 13.0f, -25.0f};  // where nothing stands
    // Lanes fill up first, then a new row opens nearer to the middle. The eighth of our team has
    // before = 7, so lane 1 and row 1: x is -11 and z is -(24 - 9) = -15.
    const auto lane = static_cast<std::size_t>(before) % kLanes.size(),
               row = static_cast<std::size_t>(before) / kLanes.size();
    const float z = kFromMiddle - kRow * static_cast<float>(row);
    // The other team stands mirrored in z and turned by 180, so that both face each other.
    base.position = {kLanes[lane], 1, isOurs ? -z : z, isOurs ? 0.0f : 180.0f};
    base.hp = base.maxhp = kNorwendHp;
    base.privateflags = {0};
    object.norwend.rolecode = preset.rolecode;
    object.norwend.bodycode = preset.bodycode;
    object.norwend.covercode = preset.covercode;
    if (belongings)
        for (const auto& part : preset.parts)
            if (const auto code = PartOf(*belongings, part.serial))
                object.norwend.parts.push_back({part.slotid, code, part.direction, part.position, part.bone});
    object.isStranger = !belongings;
    constexpr float kFromRiver = 4;
    object.home = base.position;
    // Lanes right of the middle have their home 4 further left, so 6 becomes 2, while -11 stays as
    // it is.
    object.home.x -= base.position.x > 0 ? kFromRiver : 0;
    object.isLeftward = before % 2;
    // Before Begin nobody has been told of the field, and its message will hold this norwend too.
    // Afterwards each newcomer has to be announced by himself.
    if (isKnown_) {
        // The base is kept in object.base alone, so a copy of the norwend gets it just before
        // sending. Describe and BringStray do the same.
        norwendbattle_norwend_struct norwend = object.norwend;
        norwend.baseinformation = base;
        everybody.T2C_norwendbattle_join_battleplayer(players_.back(), {norwend});
    }
    return objects_[base.objectid] = object;
}
// Three kinds of players come here: one still listed in players_, who finds his norwend as it was,
// one who left and gets back his team and scores, and a new one.
void NorwendFight::Enter(Player& player, std::uint32_t team) {
    const bool isBack =
        std::any_of(players_.begin(), players_.end(), [&](const auto& one) { return one.accountid == player.id; });
    if (isBack) {
        // guests_ must not hold a player twice, or he would get each message twice.
        if (!Contains(guests_, &player))
            guests_.push_back(&player);
        return player.sender.T2C_norwendbattle_initialize_participation(gameCode, key, Describe());
    }
    // Taking the record out means that it counts once; a later Leave writes a fresh one. The old
    // team goes before the one asked for, so nobody changes sides by leaving.
    const auto left = leavers_.extract(player.id);
    const auto& battler = player.battler;
    const auto used = std::find_if(battler.presets.begin(), battler.presets.end(), [&](const Preset& preset) {
        return preset.presetslotno == battler.userdata.use_presetno;
    });
    Object& own = AddNorwend(player.id, player.ShownName(), left ? left.mapped().team : team,
                             used == battler.presets.end() ? Preset() : *used, &player.belongings);
    if (left) {
        own.scores = left.mapped().scores;
        own.extra = left.mapped().extra;
    }
    constexpr std::uint64_t kPractice = 3;  // battles
    // Looked up with find, so that asking doesn't create an entry. CountFor raises this number
    // after a battle, so the help ends with the fourth one.
    const auto fought = battler.achieved.find(kBattles);
    if (fought == battler.achieved.end() || fought->second < kPractice)
        own.shotsAHit = kShotsAtBeginner;
    guests_.push_back(&player);
    // Until Begin there is nothing to describe; its message goes to all guests, this one included.
    if (!isKnown_)
        return;
    // Comes after he is in guests_, so that he can take over monsters nobody drives, and before
    // Describe, so that the field he gets already names the right controller.
    HandOverMonsters();
    player.sender.T2C_norwendbattle_initialize_participation(gameCode, key, Describe());
}
// Residents have no connection and never enter guests_. Looks depend on the id alone, so one
// resident looks the same in each battle: id 7 gives 7 % 3 = 1, the second role and body.
void NorwendFight::Enter(const Resident& stranger, std::uint32_t team) {
    static constexpr std::uint64_t kRoles[] = {3002000101, 3002000201, 3002000301};
    static constexpr std::uint64_t kBodies[] = {20000000001, 20000000002, 20000000003};
    Preset preset;
    preset.rolecode = kRoles[stranger.id % 3];
    preset.bodycode = kBodies[stranger.id % 3];
    preset.covercode = 23000100101;
    // Without belongings AddNorwend leaves the parts empty, so they are written into the stored
    // object here.
    AddNorwend(stranger.id, stranger.name, team, preset, nullptr).norwend.parts = {
        {.slotid = 0, .code = 21000000001}, {.slotid = 1, .code = 21000000002}, {.slotid = 2, .code = 21000000007}};
}
// A watcher is in both watchers_ and guests_ but not in players_, which is why TeamOf gives 0 for
// him.
void NorwendFight::Watch(Player& player) {
    watchers_.insert(player.id);
    if (!Contains(guests_, &player))
        guests_.push_back(&player);
    // Watching starts at the first object, so there must be at least one.
    const auto& first = objects_.begin()->second.base;
    player.sender.T2C_norwendbattle_initialize_visitor(first.objectid, first.teamid, Describe());
}
void NorwendFight::Leave(Player& player) {
    std::erase(guests_, &player);
    // Watchers own nothing on the field, so there is nothing more to clear away and nobody to
    // tell.
    if (watchers_.erase(player.id))
        return;
    // Ids are gathered first, because erasing from objects_ while walking through it would break
    // the loop.
    std::vector<std::uint32_t> his;
    for (const auto& [id, object] : objects_)
        if (object.base.owner_accountid == player.id)
            his.push_back(id);
    for (const std::uint32_t id : his) {
        // Must come before the object is erased: Conquer looks up its team and does nothing for an
        // unknown id, so he would go on counting as present in the area.
        for (const auto& [area, info] : areas_)
            Conquer(id, area, false);
        const Object& own = objects_.at(id);
        // Kept for Enter, should he come back. The copy has to be made before the erase below,
        // which ends the life of what `own` refers to.
        leavers_[player.id] = {own.base.teamid, own.scores, own.extra};
        objects_.erase(id);
    }
    const bool wasHere = std::erase_if(players_, [&](const auto& one) { return one.accountid == player.id; });
    if (!wasHere || !isKnown_ || isOver_)
        return;
    everybody.T2C_norwendbattle_leave_battleplayer(player.id, his);
}

// ---- What there is

std::uint32_t NorwendFight::Controller() const {
    // The first connected guest who isn't merely watching drives the monsters. 0 means that there
    // is nobody at the moment.
    for (const Player* player : guests_)
        if (player->IsConnected() && !watchers_.contains(player->id))
            return player->id;
    return 0;
}
// Those of whoever has left, or has lost his connection.
void NorwendFight::HandOverMonsters() {
    const auto isThere = [this](std::uint32_t account) {
        return std::ranges::any_of(guests_,
                                   [=](const Player* guest) { return guest->id == account && guest->IsConnected(); });
    };
    // With nobody left this is 0, and the monsters wait with controller 0. No account matches
    // that, so the next player to come gets them.
    const std::uint32_t next = Controller();
    std::vector<norwendbattle_ai_information_struct> handed;
    for (auto& [id, object] : objects_)
        if (auto& ai = object.base.ai_information;
            ai.ai_charactercode && ai.ai_controller != next && !isThere(ai.ai_controller)) {
            ai.ai_controller = next;
            handed.push_back(ai);
        }
    if (!handed.empty())
        everybody.T2C_norwendbattle_update_ai(handed);
}
// Stores a monster but tells nobody. Callers can therefore still change its team, order or place
// before they send it or Describe does.
NorwendFight::Object& NorwendFight::AddMonster(std::uint32_t aiCode, std::uint32_t attribute, Place place,
                                               std::uint32_t hp) {
    Object object;
    auto& base = object.base;
    base.objectid = nextId_++;
    base.teamid = kTheirs;
    base.attributetype = attribute;
    base.ai_information.objectid = base.objectid;
    base.ai_information.ai_controller = Controller();
    base.ai_information.ai_charactercode = aiCode;
    // std::to_string writes six decimals, so a monster at x = -12 gets "[pos]:-12.000000:0:0":
    // straight ahead in its own lane.
    base.ai_information.order = "[ordertype]:3,[pos]:" + std::to_string(place.x) + ":0:0";  // they come to the middle
    base.position = place;
    base.hp = base.maxhp = hp;
    base.privateflags = {0};
    return objects_[base.objectid] = object;
}
bool NorwendFight::IsEasy() const {
    return game_.difficulty == NorwendData::NorwendBattleGameDifficulty::Easy;
}
// PvP has no monsters and a lesson has a single one at full strength. Everything else gets a boss,
// four monsters and one object on our side.
void NorwendFight::AddMonsters() {
    if (game_.gameType == NorwendData::NorwendBattleGameType::PvP)
        return;
    if (game_.gameMode == Mode::Tutorial) {
        AddMonster(11, Attribute::normal, {0, 1, 10, 180}, kMonsterHp);
        return;
    }
    // Divides the hp, so on easy games the boss has 2500 instead of 5000 and the others 150
    // instead of 300.
    const std::uint32_t part = IsEasy() ? 2 : 1;
    AddMonster(20, Attribute::boss, {0, 1, 22, 180}, kBossHp / part);
    // Gives x = -12, -4, 4 and 12, and codes 10, 11, 12 and 10 again.
    for (std::uint32_t i = 0; i < 4; ++i)
        AddMonster(10 + i % 3, Attribute::normal, {static_cast<float>(i) * 8 - 12, 1, 10, 180}, kMonsterHp / part);
    // AddMonster puts everything on the other side, so the team is changed in the stored object.
    // Its 2000 hp aren't halved on easy games.
    AddMonster(20005, Attribute::obj, {-14.5f, 1, -10, 90}, 2 * kNorwendHp).base.teamid = kOurs;
}
void NorwendFight::AddPlaces() {
    const auto add = [this](std::uint32_t id, std::uint32_t type, vector3_direction_struct place, float size,
                            std::vector<std::int32_t> args) {
        // Conquest areas are 1 high, the rest 6. Each place starts active, and whoever wants it
        // otherwise changes it afterwards.
        places_.push_back(
            {id, 1, place, {size, type == enum_event_type::conquestarea ? 1 : 6.0f, size}, true, type, args});
    };
    // Return looks these up by the id that ReturnAt has remembered.
    add(1, enum_event_type::select_respawn, {-14, 1, -kFromMiddle, 0}, 1, {});
    add(2, enum_event_type::select_respawn, {8, 1, -kFromMiddle, 0}, 1, {});
    const bool hasFlags = game_.gameMode == Mode::Conquest || game_.gameMode == Mode::RoomConquestMatch;
    constexpr std::int32_t kDanger = 33400801;
    // The areas stand at x = -14, 0 and 14, so with flags this place moves to 7 and shrinks to 4;
    // at 14 it would lie upon the third area.
    if (hasFlags)  // between two of them
        add(3, enum_event_type::buffarea, {7, 0, 0, 0}, 4, {kDanger});
    else
        add(3, enum_event_type::buffarea, {14, 0, 0, 0}, 6, {kDanger});
    if (game_.gameMode == Mode::Tutorial) {  // a place to drive to, then an area
        constexpr std::int32_t kFlag = 80101072;
        add(20, enum_event_type::effect, {-16.5f, 0, -6.5f, 0}, 10, {kFlag});
        add(10, enum_event_type::conquestarea, {0, 0, 0, 0}, 9, {1});
        // Refers to the place added just above, so nothing may be added in between. TouchPlace
        // makes it active once the first place has been reached.
        places_.back().active = false;  // one flag at a time
        // Destroy ends a lesson when our team owns all areas. Without this entry the map would be
        // empty, the test would hold at once, and the first fallen monster would end it.
        areas_[10].areaid = 10;
    }
    if (!hasFlags)
        return;
    for (std::uint32_t i = 0; i < 3; ++i) {
        // Gives ids 10, 11 and 12 at x = -14, 0 and 14. The place and the area share an id, by
        // which Conquer finds the area.
        add(10 + i, enum_event_type::conquestarea, {static_cast<float>(i) * 14 - 14, 0, 0, 0}, 6, {1});
        areas_[10 + i].areaid = 10 + i;
    }
}

// A full copy of the field as it is now, used at the beginning and for whoever comes later, so
// both are told the same way.
norwendbattle_battlefield_initialize_struct NorwendFight::Describe() const {
    norwendbattle_battlefield_initialize_struct field;
    field.gamecode = gameCode;
    field.begintime = begin_;
    field.endtime = end_;
    field.eventlocations = places_;
    field.teams = {{kOurs, players_.empty() ? 0 : players_.front().accountid, "Harbour"}, {kTheirs, 0, "Meadow"}};
    for (const auto& [team, points] : points_)
        field.teamdatas.push_back({team, points});
    field.players = players_;
    // The role code decides, not who drives it: the stray wagon has one and goes among the
    // norwends, although it is an AI character.
    for (const auto& [id, object] : objects_)
        if (object.norwend.rolecode) {
            field.norwends.push_back(object.norwend);
            field.norwends.back().baseinformation = object.base;
        } else {
            field.npcs.push_back({0, object.base});
        }
    // Items live outside objects_, so that nothing can hit them, but they are sent as npcs.
    for (const auto& [id, item] : items_)
        field.npcs.push_back(item);
    for (const auto& [id, area] : areas_)
        field.areainfo.push_back(area);
    return field;
}

// ---- How it begins

void NorwendFight::Begin() {
    // From here on AddNorwend and Leave announce what they do. Monsters and places must be there
    // before Describe, as this message is the one that tells of them.
    isKnown_ = true;
    AddMonsters();
    AddPlaces();
    const auto field = Describe();
    everybody.T2C_norwendbattle_initialize(gameCode, key, field.eventlocations, field.teams, field.players,
                                           field.norwends, field.npcs);
}
// Nobody waits for ever for somebody who loads.
void NorwendFight::OnReady(Player& player) {
    constexpr double kPatience = 20;
    ready_.insert(player.id);
    // The countdown has already been set, so only this player has to hear of it. GoOn comes first
    // because it may move end_ in a lesson that stood still, and he must get the new one.
    if (begin_) {
        GoOn();
        return player.sender.T2C_norwendbattle_start_countdown(begin_, end_);
    }
    // Watchers needn't report, or one of them could hold up the start.
    const bool isEverybodyReady = std::all_of(guests_.begin(), guests_.end(), [this](const Player* guest) {
        return watchers_.contains(guest->id) || ready_.contains(guest->id);
    });
    // Each player who is ready before the others sets a timer of his own, and the last one starts
    // at once. The test lets the first of these win and the rest do nothing.
    const auto start = [this] {
        if (!begin_)
            StartCountDown();
    };
    if (isEverybodyReady)
        start();
    else
        Later(kPatience, start);
}
void NorwendFight::StartCountDown() {
    constexpr std::uint64_t kCountDown = 5000, kBossShow = 20000;
    // Now() is in milliseconds and roundMaxTime in seconds, hence the 1000 below: a round of 180
    // ends 180000 after begin_. The round's length doesn't include the countdown.
    begin_ = Now() + (game_.gameMode == Mode::Boss ? kBossShow : kCountDown);
    end_ = begin_ + game_.roundMaxTime * 1000;
    everybody.T2C_norwendbattle_start_countdown(begin_, end_);
    constexpr double kItem = 30, kStray = 40;
    // Counted from now, not from begin_: the first item comes 25 seconds into the battle, or 10 in
    // Boss mode with its longer show. The kind is chosen when the timer runs out, so nextId_ = 7
    // then gives 1 + 1 = 2.
    Later(kItem, [this] { PopItem(1 + nextId_ % 3, {4, 2, -6, 0}); });
    if (game_.gameMode == Mode::Boss)
        Later(kStray, [this] { BringStray(); });
}
// Ids come from the same counter as those of objects, so an item and a monster never share one,
// though they are kept in different maps.
void NorwendFight::PopItem(std::uint32_t code, Place place) {
    norwendbattle_npc_struct item;
    item.code = code;
    item.baseinformation.objectid = nextId_++;
    item.baseinformation.attributetype = Attribute::item;
    item.baseinformation.position = place;
    items_[item.baseinformation.objectid] = item;
    everybody.T2C_norwendbattle_pop_norwendobject({}, {item});
}

// ---- What players do

void NorwendFight::Move(Player& player, const norwendbattle_object_position_sturct& position) {
    const auto found = objects_.find(position.objectid);
    if (found == objects_.end())
        return;
    // A mere turn leaves the stored place alone but is still passed on below.
    if (position.type != enum_norwendbattle_object_update_type::rotate)
        found->second.base.position = position.position;
    // Monsters are moved by a player's messages too, but those don't count as something he does,
    // and a lesson mustn't go on because of them.
    if (found->second.base.owner_accountid == player.id)
        GoOn();
    // The sender is left out, as the move is his own report.
    for (Player* other : guests_)
        if (other != &player)
            other->sender.T2C_norwendbattle_update_position({position});
}
// Shots are passed on as they are and change no hp; what they strike comes through Hit. Only shots
// from a living object with an owner let a lesson go on.
void NorwendFight::Fire(const std::vector<norwendbattle_action_struct>& actions) {
    if (std::ranges::any_of(actions, [this](const auto& one) {
            const Object* from = Living(one.objectid);
            return from && from->base.owner_accountid;
        }))
        GoOn();
    everybody.T2C_norwendbattle_action_notify(actions);
}
void NorwendFight::Hit(const std::vector<norwendbattle_damage_struct>& hits) {
    for (const auto& hit : hits) {
        // Looked up anew for each hit, since an earlier one in the same list may have sunk the
        // target. The attacker only has to exist: a shot can land after the one who fired it has
        // fallen.
        Object* target = Living(hit.objectid);
        const auto from = objects_.find(hit.fromobjectid);
        if (target && from != objects_.end())
            Damage(*target, from->second, hit.skillcode, hit.damagerate, hit.position);
    }
}
NorwendFight::Object* NorwendFight::Living(std::uint32_t id) {
    const auto found = objects_.find(id);
    // Null once the battle is over, too, so late hits, leaks and orders change nothing any more.
    return found == objects_.end() || !found->second.base.hp || isOver_ ? nullptr : &found->second;
}

// 0: it hasn't got that.
static std::uint64_t EndOf(const norwendbattle_baseinformation_struct& base, std::uint64_t condition) {
    // An entry may have run out and still be in the list until Put or TakeAway clears it, so the
    // time is compared as well.
    for (const auto& one : base.condition.normal)
        if (one.code == condition && one.endtime > Now())
            return one.endtime;
    return 0;
}
// `place`: where it has hit.
void NorwendFight::Damage(Object& target, Object& from, std::uint64_t skill, float rate, const Place& place) {
    constexpr float kBlow = 100, kSharp = 1.3f, kOfEasyOnes = 0.4f;
    const bool isGentle = IsEasy() && from.base.teamid == kTheirs;
    // Factors multiply: a sharpened attacker does 130, a monster of an easy game 40. A rate of 0.5
    // makes these 65 and 20.
    const float whole = kBlow * (EndOf(from.base, kSharpened) ? kSharp : 1) * (isGentle ? kOfEasyOnes : 1);
    const auto row = WorldTables().PartialDataKVB->NorwendBattleSkilltable.Find(skill);
    // A skill without a row in the table is treated as a plain blow.
    const bool heals = row && row->skillType == enum_norwendbattle_skill_type::recover;
    auto& base = target.base;
    // The clamp keeps the rate from 0 to 1; a negative one couldn't be turned into an unsigned
    // number.
    const auto amount = static_cast<std::uint32_t>(whole * std::clamp(rate, 0.0f, 1.0f));
    const std::uint32_t before = base.hp;
    // Remembered for the help score in Destroy. Healing and hits on oneself don't make a helper.
    if (!heals && &target != &from)
        target.hitBy.insert(from.base.objectid);
    // hp is unsigned, so no more is taken than there is: 60 hp and a blow of 100 give 0 instead of
    // wrapping round. Healing stops at maxhp.
    base.hp = heals ? std::min(base.maxhp, base.hp + amount) : base.hp - std::min(base.hp, amount);
    everybody.T2C_norwendbattle_update_damage_notify(
        {{base.objectid, from.base.objectid, skill, place, amount, base.hp}});
    // A rate of 30 gives 100 / 30 = 3, so each third such blow brings the condition; above 100 the
    // division gives 0 and is raised to 1, so each one does. The rate is tested first to avoid
    // dividing by zero, and blows counts only when all earlier tests hold.
    if (base.hp && row && row->skillConditionData && row->skillConditionRate &&
        ++from.blows % std::max(100 / row->skillConditionRate, 1u) == 0)
        Put(target, row->skillConditionData->code);
    if (base.attributetype == Attribute::boss) {
        from.scores[ScoreType::damage_boss] += amount;
        // With 5000 hp the flag becomes 1 at 2500 and 2 at 1000. The lower limit is tested first,
        // because whoever is below it is below the other as well.
        const std::uint32_t flag = base.hp * 5 <= base.maxhp ? 2 : base.hp * 2 <= base.maxhp ? 1 : 0;
        // Acting only on a change orders the skill once on reaching a stage, not with each further
        // hit in it.
        if (base.hp && flag != base.privateflags.front()) {
            constexpr std::uint64_t kAnyDirection = 21, kFallingStar = 13;
            base.privateflags = {flag};
            everybody.T2C_norwendbattle_update_objectflag({{base.objectid, {flag}}});
            OrderSkill(flag == 2 ? kFallingStar : kAnyDirection, 3);
        }
    }
    for (Player* guest : guests_)
        if (guest->id == base.owner_accountid && base.hp && base.hp * 4 <= base.maxhp && before * 4 > base.maxhp)
            guest->sender.T2C_realtime_talk_event(kWagon, kInDanger);
    // Testing `before` makes sure that something already at 0 isn't destroyed a second time.
    if (before && !base.hp)
        Destroy(target, from);
    else if (target.IsStray())
        Frighten(target, from);
}

// ---- Conditions

void NorwendFight::TellCondition(const Object& one) {
    everybody.T2C_norwendbattle_update_object_condition({{one.base.objectid, one.base.condition}});
}
// A condition that still runs is neither renewed nor prolonged, and nothing fallen gets one.
void NorwendFight::Put(Object& one, std::uint64_t condition) {
    const auto row = WorldTables().PartialDataKVB->NorwendBattleConditiontable.Find(condition);
    if (!row || !one.base.hp || EndOf(one.base, condition))
        return;
    const std::uint64_t end = Now() + row->duration;
    auto& all = one.base.condition.normal;
    // Drops what has run out, so that guests aren't told of it again with the new one.
    std::erase_if(all, [](const auto& other) { return other.endtime <= Now(); });
    all.push_back({condition, end});
    TellCondition(one);
    const std::uint32_t id = one.base.objectid;
    // `end` serves as the mark of this one leak, by which Leak knows whether it is still meant.
    if (condition == kLeaking)
        Later(1, [this, id, end] { Leak(id, end); });
    Later(row->duration / 1000.0, [this, id, condition] {
        const auto found = objects_.find(id);
        // If it still runs, it was taken away and put on anew meanwhile, and that one has a timer
        // of its own. Removing it now would cut it short.
        if (found == objects_.end() || EndOf(found->second.base, condition))
            return;
        TakeAway(found->second, condition);
        // Whoever stays in the dangerous place springs a leak again as soon as the last one ends.
        if (condition == kLeaking && found->second.isInDanger)
            Put(found->second, condition);
    });
}
void NorwendFight::TakeAway(Object& one, std::uint64_t condition) {
    // Guests hear of it only if something was really removed.
    if (std::erase_if(one.base.condition.normal, [=](const auto& other) { return other.code == condition; }))
        TellCondition(one);
}
void NorwendFight::PutOnAll(std::uint64_t condition) {
    for (auto& [id, one] : objects_)
        if (one.norwend.rolecode)
            Put(one, condition);
}
// Each second until then, but nobody sinks by it.
void NorwendFight::Leak(std::uint32_t who, std::uint64_t end) {
    constexpr std::uint32_t kDrops = 20;
    Object* one = Living(who);
    // Without comparing the end, leaving and coming back within a second would leave two chains
    // running, each taking its drops.
    if (!one || EndOf(one->base, kLeaking) != end)  // it has begun anew
        return;
    // With 15 hp left it takes 14, with 1 it takes nothing. Living gives nothing with 0 hp, so the
    // subtraction can't wrap round.
    const std::uint32_t lost = std::min(kDrops, one->base.hp - 1);
    one->base.hp -= lost;
    everybody.T2C_norwendbattle_update_conditiondamage_notify(
        {{who, kLeaking, -static_cast<std::int32_t>(lost), one->base.hp}});
    Later(1, [this, who, end] { Leak(who, end); });
}
void NorwendFight::ComeOrGo(std::uint32_t who, std::uint32_t place, bool isInside) {
    const auto isDanger = [=](const auto& one) {
        return one.eventlocid == place && one.locationtype == enum_event_type::buffarea;
    };
    Object* one = Living(who);
    if (!one || std::ranges::none_of(places_, isDanger))
        return;
    // Set before Put, and read again when the leak runs out, to decide whether another follows.
    one->isInDanger = isInside;
    isInside ? Put(*one, kLeaking) : TakeAway(*one, kLeaking);
}

// ---- What is said of it

void NorwendFight::Announce(std::uint32_t kind, std::uint32_t team) {
    everybody.T2C_norwendbattle_systemmessage_notify(0, kind, "", {"[team_id]:" + std::to_string(team)});
}
std::uint32_t NorwendFight::TeamOf(const Player& player) const {
    const auto found = std::ranges::find(players_, player.id, &norwendbattle_player_struct::accountid);
    // 0 is no team; TellEnd takes it to mean that the player isn't taking part.
    return found == players_.end() ? 0 : found->teamid;
}
void NorwendFight::TellTeamOf(const Player& player, const std::function<void(SenderServer&)>& tell) {
    for (Player* guest : guests_)
        if (watchers_.contains(guest->id) || TeamOf(*guest) == TeamOf(player))
            tell(guest->sender);
}
// Whoever is far behind hits harder for a while, once.
void NorwendFight::Boost(std::uint32_t team) {
    constexpr std::uint32_t kMessage = 2;
    // insert says whether the team is new here, so the test and the note that it has had its turn
    // are one step.
    if (!boosted_.insert(team).second)
        return;
    Announce(kMessage, team);
    for (auto& [id, one] : objects_)
        if (one.norwend.rolecode && one.base.teamid == team)
            Put(one, kSharpened);
}

// ---- A stray wagon

static constexpr const char* kRound = "[ordertype]:13,[pos]:-12:0:-8,[pos]:12:0:-8,[pos]:12:0:3,[pos]:-12:0:3";

// Does nothing without its rows in the tables or once the battle is over. Return calls it again
// after the wagon has fallen, so a new one with a new id takes its place.
void NorwendFight::BringStray() {
    constexpr std::uint32_t kStray = 1;
    const auto& tables = *WorldTables().PartialDataKVB;
    const auto ai = tables.NorwendBattleAICharacterTable.Find(kStray);
    const auto set = ai ? tables.NorwendBattleAINorwendSetTable.Find(ai->presetCode) : nullptr;
    if (!set || !begin_ || isOver_)
        return;
    Object& stray = AddMonster(kStray, Attribute::normal, {-12, 1, 3, 180}, ai->maxHp);
    StepAside(stray);
    // Replaces the order to come to the middle, which nobody has been sent yet.
    stray.base.ai_information.order = kRound;
    stray.norwend.rolecode = set->baseCode;
    stray.norwend.bodycode = set->bodyCode;
    norwendbattle_norwend_struct norwend = stray.norwend;
    norwend.baseinformation = stray.base;
    everybody.T2C_norwendbattle_pop_norwendobject({norwend}, {});
}
// Strikes through Damage rather than setting hp, so messages and Frighten follow as after real
// blows. With 1000 hp, blows of 100 stop at 500, where 500 * 2 is no longer above 1000.
void NorwendFight::HitStray() {
    for (auto& [id, stray] : objects_)
        if (stray.IsStray())
            while (stray.base.hp * 2 > stray.base.maxhp)
                Damage(stray, objects_.begin()->second, 1, 1, stray.base.position);
}
// One of its weapons breaks off, and later it flees for a while.
void NorwendFight::Frighten(Object& stray, const Object& by) {
    constexpr double kFear = 8;
    constexpr int kBrokenSlot = 1;
    auto& base = stray.base;
    const std::uint32_t id = base.objectid;
    // At three quarters of its hp or less, say 750 of 1000. std::exchange gives the old value, so
    // it happens once, and && keeps the mark from being set too early.
    if (base.hp * 4 <= base.maxhp * 3 && !std::exchange(stray.isBroken, true))
        everybody.T2C_norwendbattle_lua_order("[object_id]:" + std::to_string(id) +
                                              "/[broken_part]:" + std::to_string(kBrokenSlot));
    // Above half nothing is marked, because || stops there; the first hit that leaves half or less
    // sets isAfraid and goes on.
    if (base.hp * 2 > base.maxhp || std::exchange(stray.isAfraid, true))
        return;
    // Used now and again after the fear has passed. It holds the id and asks Living each time, as
    // the wagon may have fallen in between.
    const auto order = [this, id](const std::string& text) {
        if (Object* one = Living(id)) {
            one->base.ai_information.order = text;
            everybody.T2C_norwendbattle_update_ai({one->base.ai_information});
        }
    };
    order("[ordertype]:12,[id]:" + std::to_string(by.base.objectid) + ",[distance]:40");
    Later(kFear, [order] { order(kRound); });
}

// Expects hp to be 0 already. Damage and GiveUp see to it that one fall leads here once.
void NorwendFight::Destroy(Object& target, Object& from) {
    const std::uint32_t id = target.base.objectid;
    const bool isBoss = target.base.attributetype == Attribute::boss;
    target.base.status = enum_norwendbattle_object_status_type::destruction;
    ++target.scores[ScoreType::destroyed];
    if (&target != &from)  // who gives up wins nothing by it
        ++from.scores[isBoss ? ScoreType::destruction_boss : ScoreType::destruction_normal];
    // Emptied at the same time, so help against this life doesn't count for the next. A helper may
    // have left meanwhile, and the one who struck last already has his own score.
    for (const std::uint32_t helper : std::exchange(target.hitBy, {}))
        if (const auto found = objects_.find(helper); found != objects_.end() && &found->second != &from)
            ++found->second.scores[ScoreType::help];
    const auto& tables = *WorldTables().PartialDataKVB;
    const auto fallen = tables.NorwendBattleAICharacterTable.Find(target.base.ai_information.ai_charactercode);
    // Gathered on the attacker's object and handed over in TellEnd.
    if (fallen && fallen->extralRewardCode)
        AddTo(from.extra, fallen->extralRewardCode, static_cast<std::uint32_t>(fallen->extralRewardCount));
    const auto returns = Now() + static_cast<std::uint64_t>(kReturn * 1000);
    everybody.T2C_norwendbattle_object_destruction({{from.base.objectid, id, returns}});
    // A boss is worth ten points, anything else one.
    if (&target != &from)
        Score(from.base.teamid, isBoss ? 10 : 1);
    // A boss doesn't return: its fall ends the battle, four seconds later.
    if (isBoss) {
        constexpr double kFalls = 4;
        Later(kFalls, [this] { End(true); });
    } else if (game_.gameMode == Mode::Tutorial && target.base.teamid == kTheirs &&
               std::ranges::all_of(areas_, [](const auto& one) { return one.second.ownerteamid == kOurs; })) {
        End(true);  // with the area, that is all
    } else {
        Later(kReturn, [this, id] { Return(id); });
    }
}
void NorwendFight::Return(std::uint32_t id) {
    const auto found = objects_.find(id);
    // Its player may have left while it was away.
    if (found == objects_.end())
        return;
    Object& object = found->second;
    auto& base = object.base;
    base.hp = base.maxhp;
    base.status = enum_norwendbattle_object_status_type::alive;
    if (object.IsStray()) {
        // `object` and `base` refer into the map and are dead after this, hence the return right
        // behind it.
        objects_.erase(found);
        return BringStray();
    }
    if (!object.norwend.rolecode) {  // another one of its kind
        // Copied, because the old entry goes before the new one is made. The comer has a fresh id,
        // so hits still on their way to the old one find nothing.
        const Object next = object;
        objects_.erase(found);
        Object& comer = AddMonster(next.base.ai_information.ai_charactercode, next.base.attributetype,
                                   {next.base.position.x, 1, 18, 180}, next.base.maxhp);
        // AddMonster made it an opponent, which would be wrong for the object on our side.
        comer.base.teamid = next.base.teamid;
        StepAside(comer);
        return everybody.T2C_norwendbattle_pop_norwendobject({}, {{0, comer.base}});
    }
    const bool isOurs = base.teamid == kOurs;
    // The place to fall back on, where no chosen one is found. With place 2 it becomes x = 8, z =
    // -24, and the heading w stays that of the team.
    base.position = {kFirstLane, 1, isOurs ? -kFromMiddle : kFromMiddle, isOurs ? 0.0f : 180.0f};
    for (const auto& place : places_)
        if (place.eventlocid == object.returnsAt)
            base.position = {place.position.x, place.position.y, place.position.z, base.position.w};
    StepAside(object);
    everybody.T2C_norwendbattle_update_object({base});
}
// The choice holds for later returns as well, since Return reads it without clearing it.
void NorwendFight::ReturnAt(Player& player, std::uint32_t place) {
    for (auto& [id, object] : objects_)
        if (object.base.owner_accountid == player.id)
            object.returnsAt = place;
    player.sender.T2C_response_update_respawn_position(place, place);
}
void NorwendFight::GiveUp(std::uint32_t id) {
    // Living keeps someone who has already fallen from falling again. Target and attacker are the
    // same for Destroy, so it counts as a loss but gives nobody points.
    if (Object* object = Living(id)) {
        object->base.hp = 0;
        Destroy(*object, *object);
    }
}

void NorwendFight::Score(std::uint32_t team, std::uint32_t points) {
    points_[team] += points;
    std::vector<norwendbattle_team_score> all;
    // Sends the points of each team that has an entry, not just of the one that gained.
    for (const auto& [id, count] : points_)
        all.push_back({id, count});
    everybody.T2C_norwendbattle_update_score(all);
    constexpr std::uint32_t kFarAhead = 5;
    const std::uint32_t other = team == kOurs ? kTheirs : kOurs;
    // At 7 to 2 the other team gets its boost, at 6 to 2 not yet.
    if (game_.gameType == NorwendData::NorwendBattleGameType::PvP && !isOver_ &&
        points_[team] >= points_[other] + kFarAhead)
        Boost(other);
}

// ---- Things and places

void NorwendFight::Touch(std::uint32_t who, std::uint32_t item) {
    constexpr std::uint32_t kShot = 1, kPlanks = 2;
    constexpr double kNext = 20;
    Object* taker = Living(who);
    const auto found = items_.find(item);
    if (!taker || found == items_.end())
        return;
    // Read before the erase, which destroys the item.
    const std::uint32_t kind = found->second.code;
    items_.erase(found);
    // It is gone before it takes effect, so a second one who touches it finds nothing.
    everybody.T2C_norwendbattle_removeobject({item});
    auto& base = taker->base;
    if (kind == kPlanks) {
        base.hp = base.maxhp;
        everybody.T2C_norwendbattle_update_object({base});
    } else {
        Put(*taker, kind == kShot ? kFullRacks : kFairWind);
    }
    // The next item follows once this one is taken. Its place and kind are worked out when it
    // appears: nextId_ = 37 gives x = 17 - 10 = 7 and kind 2.
    Later(kNext, [this] { PopItem(1 + nextId_ % 3, {static_cast<float>(nextId_ % 20) - 10, 2, -4, 0}); });
}
void NorwendFight::TouchPlace(std::uint32_t id) {
    constexpr double kRest = 15;
    const auto place =
        std::find_if(places_.begin(), places_.end(), [=](const auto& one) { return one.eventlocid == id; });
    if (place == places_.end() || !place->active)
        return;
    // Holds the index instead of the iterator, which wouldn't survive if places_ grew before the
    // timers run out.
    const auto tell = [this, i = place - places_.begin()](bool isActive) {
        auto& one = places_[static_cast<std::size_t>(i)];
        one.active = isActive;
        everybody.T2C_norwendbattle_update_eventlocation({one});
    };
    if (place->locationtype == enum_event_type::effect) {  // he has been there, and the next flag goes up
        tell(false);
        for (auto& next : places_)
            if (next.locationtype == enum_event_type::conquestarea && !std::exchange(next.active, true))
                everybody.T2C_norwendbattle_update_eventlocation({next});
        return;
    }
    // It stays active for 15 seconds after the touch, rests for another 15 and comes back at 30.
    Later(kRest, [tell] { tell(false); });
    Later(2 * kRest, [tell] { tell(true); });
}

// Called on entering and on leaving. It notes who is inside, works out which team has the
// advantage, and starts the wait after which the area changes hands.
void NorwendFight::Conquer(std::uint32_t who, std::uint32_t id, bool isInside) {
    constexpr std::uint64_t kConquest = 5000;
    const auto area = areas_.find(id);
    const auto object = objects_.find(who);
    if (area == areas_.end() || object == objects_.end())
        return;
    auto& info = area->second;
    const std::uint32_t team = object->second.base.teamid;
    if (game_.gameMode == Mode::Tutorial && team != kOurs)  // nobody bars a beginner's way
        return;
    const auto isHere = [who](const auto& one) { return Contains(one.objects, who); };
    // A repeated report of the same state is ignored; otherwise it would set a new time below and
    // put off the conquest.
    if (isInside == std::any_of(info.teams.begin(), info.teams.end(), isHere))
        return;
    auto mine = std::find_if(info.teams.begin(), info.teams.end(), [=](const auto& one) { return one.teamid == team; });
    // The team's first visit makes its entry. The iterator is taken from insert, as the old ones
    // may no longer hold.
    if (mine == info.teams.end())
        mine = info.teams.insert(info.teams.end(), {team, {}});
    std::erase(mine->objects, who);
    if (isInside)
        mine->objects.push_back(who);
    const auto present =
        std::count_if(info.teams.begin(), info.teams.end(), [](const auto& one) { return !one.objects.empty(); });
    const auto only =
        std::find_if(info.teams.begin(), info.teams.end(), [](const auto& one) { return !one.objects.empty(); });
    // One team alone has the advantage, two at once leave it to nobody, and an empty area falls
    // back to its owner.
    info.advantageteamid = present == 1 ? only->teamid : present ? 0 : info.ownerteamid;
    // Also serves as a mark for the timer below. If a comrade joins after three seconds this time
    // moves, the older timer no longer matches, and five full seconds begin again.
    info.conquesttime = Now() + kConquest;
    everybody.T2C_norwendbattle_conquest_joinarea_notify(info);
    if (present != 1 || info.advantageteamid == info.ownerteamid)
        return;
    Later(kConquest / 1000.0, [this, id, team = info.advantageteamid, due = info.conquesttime] {
        constexpr std::uint64_t kShield = 10000;
        auto& taken = areas_[id];
        if (taken.conquesttime != due || taken.advantageteamid != team)
            return;
        taken.ownerteamid = team;
        // Each norwend inside that still lives gets the score, while the team's points come once,
        // below.
        for (const auto& one : taken.teams)
            for (const std::uint32_t taker : one.objects)
                if (Object* object = Living(taker))
                    ++object->scores[ScoreType::conquestarea];
        everybody.T2C_norwendbattle_conquest_conquestarea_notify(kShield, taken);
        constexpr std::uint32_t kMessage = 3;
        Announce(kMessage, team);
        Score(team, 5);
    });
}

// Goes to the first living boss and returns from inside the loop; without one nothing is sent. A
// count above 1 has a message of its own.
void NorwendFight::OrderSkill(std::uint64_t code, std::uint32_t count) {
    for (auto& [id, object] : objects_)
        if (!object.norwend.rolecode && object.base.hp && object.base.attributetype == Attribute::boss)
            return count > 1 ? everybody.T2C_norwendbattle_aicommand_skill_use_count({id, code, {}, {}}, count)
                             : everybody.T2C_norwendbattle_aicommand_skill_use({{id, code, {}, {}}});
}

// ---- Time

void NorwendFight::Frame() {
    if (isOver_)
        return;
    // Done even before the battle begins, so that monsters don't stay with someone who lost his
    // connection while loading.
    HandOverMonsters();
    if (!begin_ || Now() < begin_ || StandsStill())
        return;
    if (Now() < end_)
        return DriveStrangers();
    // The order matters: isProlonged_ is set only for a PvP battle with equal points, so just such
    // a one gets more time, and just once. If it is still even then, End is called with false.
    if (game_.gameType != NorwendData::NorwendBattleGameType::PvP || points_[kOurs] != points_[kTheirs] ||
        std::exchange(isProlonged_, true))
        return End(points_[kOurs] > points_[kTheirs]);
    constexpr std::uint64_t kMore = 30'000;
    EndAt(end_ + kMore);
    everybody.T2C_realtime_talk_event(kWagon, kProlonged);
}
// In a lesson time passes only while its player does something: he has to read, too.
bool NorwendFight::StandsStill() {
    constexpr std::uint64_t kLong = 24 * 60 * 60 * 1000;
    if (game_.gameMode != Mode::Tutorial || Now() < busyUntil_)
        return false;
    if (!timeLeft_) {
        // 0 means that the clock runs, so at least 1 is kept even if the time is already up.
        timeLeft_ = std::max(end_, Now() + 1) - Now();
        // A beginning a day ahead and the time left after it: so the guests see a clock that
        // doesn't move. EndAt sends the real begin_ again.
        everybody.T2C_norwendbattle_update_gametime(Now() + kLong, Now() + kLong + timeLeft_);  // it has yet to begin
    }
    return true;
}
void NorwendFight::GoOn() {
    constexpr std::uint64_t kPause = 2000;  // between two things that he does
    // Players' actions come through here in any mode, but StandsStill asks for busyUntil_ only in
    // a lesson. Elsewhere timeLeft_ stays 0 and the clock isn't touched.
    busyUntil_ = std::max(busyUntil_, Now() + kPause);
    // With 90000 left when the clock stopped, the lesson now ends 90000 from here, however long he
    // was reading.
    if (timeLeft_)
        EndAt(Now() + timeLeft_);
}
void NorwendFight::EndAt(std::uint64_t time) {
    end_ = time;
    timeLeft_ = 0;
    everybody.T2C_norwendbattle_update_gametime(begin_, end_);
}

// ---- How it ends

static std::uint32_t PointsFor(std::uint32_t scoreType) {
    // Being destroyed brings nothing, damage to a boss one for each hp, the rest ten apiece: 250
    // of damage and 3 opponents make 250 + 30.
    return scoreType == ScoreType::destroyed ? 0 : scoreType == ScoreType::damage_boss ? 1 : 10;
}
std::vector<norwendbattle_team_member_result_struct> NorwendFight::Results() const {
    std::vector<norwendbattle_team_member_result_struct> results;
    // Goes by players_, so whoever has left isn't in it, and one without scores still gets a line.
    for (const auto& player : players_) {
        auto& result = results.emplace_back();
        result.playerdata = player;
        for (const auto& [id, object] : objects_)
            if (object.base.owner_accountid == player.accountid)
                for (const auto& [type, count] : object.scores)
                    result.scores.push_back({type, count, count * PointsFor(type)});
    }
    return results;
}
void NorwendFight::TellResult(Player& player) {
    std::vector<norwendbattle_team_result_struct> teams;
    for (const std::uint32_t team : {kOurs, kTheirs}) {
        auto& one = teams.emplace_back();
        one.teamid = team;
        one.score = points_[team];
        for (const auto& result : Results())
            if (result.playerdata.teamid == team)
                one.memberresult.push_back(result);
    }
    player.sender.T2C_norwendbattle_response_result(teams);
}

// Leads to the usual end: the boss is left with 1 hp and gets a blow from our first object, so
// Destroy scores it and ends the battle four seconds later. Without a living boss Decide settles
// it at once.
void NorwendFight::Win() {
    const auto find = [this](auto isWanted) {
        return std::find_if(objects_.begin(), objects_.end(),
                            [&](const auto& one) { return isWanted(one.second.base); });
    };
    const auto boss = find([](const auto& one) { return one.attributetype == Attribute::boss && one.hp; });
    const auto winner = find([](const auto& one) { return one.teamid == kOurs; });
    if (boss == objects_.end() || winner == objects_.end())
        return Decide(true);
    boss->second.base.hp = 1;
    Damage(boss->second, winner->second, 0, 1, boss->second.base.position);
}
void NorwendFight::Lose() {
    if (game_.gameMode != Mode::BattleRoyal)
        return Decide(false);
    if (!isKnown_ || isOver_)
        return;
    // Walks through a copy, because EndFor takes the player out of guests_. isOver_ isn't set, so
    // the battle goes on for whoever is left.
    for (Player* player : std::vector(guests_))
        if (!IsWatching(*player))
            EndFor(*player);
}
void NorwendFight::Decide(bool isWon) {
    if (!isKnown_)
        return;
    const std::uint32_t winner = isWon ? kOurs : kTheirs, loser = isWon ? kTheirs : kOurs;
    // The points must agree with the outcome: at 2 to 6 the winner gets 5 more and has 7. If he is
    // already ahead nothing is added, which also keeps the unsigned difference from wrapping
    // round.
    if (points_[winner] <= points_[loser])
        Score(winner, points_[loser] - points_[winner] + 1);
    End(isWon);
}
void NorwendFight::End(bool isWon) {
    // Several ways lead here, such as time and a fallen boss, but rewards may be given once. Being
    // over before anybody is told also stops Living and whatever waits in Later.
    if (std::exchange(isOver_, true))
        return;
    for (Player* player : guests_)
        TellEnd(*player, isWon);
}
void NorwendFight::TellEnd(Player& player, bool isWon) {
    // A lesson brings no experience, rewards or achievements.
    if (game_.gameMode == Mode::Tutorial)
        return player.sender.T2C_norwendbattle_turotial_battle_end(0);
    std::vector<norwendbattle_award_struct> awards;
    if (const auto [best, count] = Best(); count)
        awards.push_back({1, best, count});
    const std::uint32_t team = TeamOf(player);
    // isWon speaks for our team, so for the other one it is turned round: false == false makes a
    // winner of an opponent when ours has lost.
    const bool isPlaying = team != 0, hasWon = isPlaying && (team == kOurs) == isWon;
    // Read before the gain is added, as the message shows both.
    const std::uint32_t before = player.battler.userdata.experience;
    const std::uint32_t gain = hasWon ? game_.winScore : isPlaying ? game_.loseScore : 0;
    player.battler.userdata.experience += gain;
    if (isPlaying)
        CountFor(player, hasWon);
    if (isPlaying && fought_)
        fought_(player, hasWon);
    StackItems rewards;
    const auto row = WorldTables().PartialDataKVB->NorwendBattleGameRewardTable.Find(game_.rewardCode);
    if (hasWon && row)
        for (const auto& item : row->rewardItems)
            AddTo(rewards, item.itemCode, item.count);
    rewards = GiveRewards(player, rewards);
    auto results = Results();
    for (auto& result : results)
        for (const auto& [id, object] : objects_)
            if (result.playerdata.accountid == player.id && object.base.owner_accountid == player.id)
                result.extra_rewards = GiveRewards(player, object.extra);
    player.sender.T2C_norwendbattle_pve_battle_end(gameCode, before, gain, awards, results, {}, rewards);
}
// Whoever has beaten most opponents, and how many: none where nobody has beaten any.
std::pair<std::uint32_t, std::uint32_t> NorwendFight::Best() const {
    std::pair<std::uint32_t, std::uint32_t> best;
    for (const auto& result : Results()) {
        std::uint32_t beaten = 0;
        for (const auto& score : result.scores)
            if (score.scoretype == ScoreType::destruction_normal || score.scoretype == ScoreType::destruction_boss)
                beaten += score.count;
        // Strictly more, so of two with the same count the one earlier in players_ stays best.
        if (beaten > best.second)
            best = {result.playerdata.accountid, beaten};
    }
    return best;
}
// What achievements ask for, and what he has done in this game altogether.
void NorwendFight::CountFor(Player& player, bool hasWon) const {
    constexpr std::size_t kMonsters = 0, kBosses = 1, kPlayers = 4, kKinds = 5;
    auto& games = player.norwendGames;
    auto game = std::find_if(games.begin(), games.end(), [&](const auto& one) { return one.gamecode == gameCode; });
    if (game == games.end())
        game = games.insert(games.end(), {gameCode, {0, 0, 0}, std::vector<std::uint64_t>(kKinds)});
    ++game->result[hasWon ? 0 : 1];
    if (const auto [best, count] = Best(); count)
        game->mvp += best == player.id;
    auto& achieved = player.battler.achieved;
    // A copy from before this battle, to tell below which steps were passed just now.
    const auto before = achieved;
    ++achieved[kBattles];
    for (const auto& [id, object] : objects_) {
        if (object.base.owner_accountid != player.id)
            continue;
        const auto count = [&scores = object.scores](std::uint32_t type) {
            const auto found = scores.find(type);
            return found == scores.end() ? 0 : found->second;
        };
        const std::uint32_t opponents = count(ScoreType::destruction_normal), areas = count(ScoreType::conquestarea);
        achieved[kOpponents] += opponents;
        achieved[kAreas] += areas;
        // The same score goes to a different count, depending on whether the opponents were
        // players or monsters.
        game->kills[game_.gameType == NorwendData::NorwendBattleGameType::PvP ? kPlayers : kMonsters] += opponents;
        game->kills[kBosses] += count(ScoreType::destruction_boss);
        game->dead += count(ScoreType::destroyed);
        game->areaconquest += areas;
    }
    std::vector<norwendbattle_achievement_recieve_struct> reached;  // he is told once he is back in the room
    for (const auto& step : Norwend::Zoz::AllRows(WorldTables().PartialDataKVB->KVBAchievementRewardTable)) {
        const auto old = before.find(step->baseCode);
        // A step is reported when it is crossed: with a clearValue of 10, going from 9 to 10 does
        // it, from 10 to 11 no longer.
        if (const auto now = achieved.find(step->baseCode); now != achieved.end() && now->second >= step->clearValue &&
                                                            (old == before.end() || old->second < step->clearValue))
            reached.push_back({step->baseCode, step->clearValue});
    }
    if (!reached.empty())
        player.sender.T2C_request_norwendbattle_update_achievement(reached);
}
void NorwendFight::Abandon(Player& player) {
    // Alone, his giving up decides the battle for everybody: the win goes to the other team.
    // Otherwise it ends for him and goes on for the rest.
    if (IsAlone())
        return Decide(TeamOf(player) == kTheirs);
    EndFor(player);
}
// What he is rewarded for now counts no more if he comes back.
void NorwendFight::EndFor(Player& player) {
    // Comes before Leave, which takes him out of players_ and so would leave him without a team.
    // The comparison makes him the loser on either side.
    TellEnd(player, TeamOf(player) == kTheirs);
    Leave(player);
    if (const auto left = leavers_.find(player.id); left != leavers_.end())
        left->second = {.team = left->second.team};
}

}  // namespace LocalWorld
