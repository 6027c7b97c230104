/*
 * Runs a colosseum duel of cards between two sides, from the seats to the rewards. The constructor
 * makes up both sides and Enter puts a player in place of one; Arrive, Meet and CountDown bring
 * the clients in, and Begin sets up the map and starts the timers. From then on cards wait in a
 * side's placed list until EndTurn lands them as fighters, while elixir grows on a timer of its
 * own. A fallen Norwend, the end of the time or a surrender leads to End, which decides once and
 * pays out.
 */
#include "CardFight.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>
#include <utility>

#include "localworld/Deeds.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/SampleInventory.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/ColosseumCharacterReplaceData.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/ColosseumPlacementData.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/ColosseumSelectableTeamData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/NewDuelAchievedRewardData.h"
#include "masterdata/NewDuelRankRewardData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/Rows.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/colosseum_create_character_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_colosseum_battletype.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The clock counts milliseconds, whereas Later and the tuned times are in seconds.
static constexpr std::uint64_t kSecond = 1000;
// Limits both what a side can hold and what a card can cost, so a full store pays for whichever
// card is in the hand.
static constexpr std::uint32_t kMostElixir = 10;
static constexpr double kElixirPause = 3;

static std::uint32_t Tuned(const char* key) {
    return static_cast<std::uint32_t>(WorldSetting(key));
}
static std::uint32_t Turn() {  // in seconds, as all of them
    return Tuned("COLOSSEUM_TURN_TIME");
}
static constexpr std::uint32_t kHand = 5;   // with the card that comes next
static constexpr std::uint32_t kTower = 2;  // a thing of the tables
static constexpr std::int32_t kTowerHealth = 1500, kNorwendHealth = 4000;

// ---- Who meets whom

// Lists of matches tell levels by experience.
static void SetLevel(character_level_struct& record, std::uint64_t code, std::uint32_t level) {
    // Each character's expCode picks his own table of steps, so the same level can stand for
    // different totals. Level and experience have to be set together, or the two would tell
    // different levels.
    const std::uint32_t steps = OrEmpty(WorldTables().CharacterTable.Find(code)).expCode;
    record.level = level;
    record.expericence = OrEmpty(WorldTables().CharacterExpTable.Find(steps).Find(level)).totalExp;
}
static characterinformation_struct RecordOf(const Player* owner, std::uint64_t code) {
    if (owner)
        for (const auto& one : owner->belongings.inventory.character.characters)
            if (one.code == code)
                return one;
    // The owner doesn't have this character, or nobody plays: a sample is lent. Its level is
    // raised to the highest in the list of selectable characters, and not lowered if the sample's
    // own is higher.
    characterinformation_struct lent = SampleCharacter(code, 0);
    std::uint32_t level = lent.level.level;
    for (const auto& row : WorldTables().PartialData->ColosseumSelectableTeamTable)
        level = std::max(level, row.level);
    SetLevel(lent.level, code, level);
    return lent;
}
static colosseum_characterinformation_struct CharacterOf(const Player* owner, std::uint64_t code,
                                                         std::uint32_t serial) {
    const characterinformation_struct record = RecordOf(owner, code);
    colosseum_characterinformation_struct character{.serial = serial, .name = record.name, .code = code};
    character.level = record.level;
    // The same for everybody, whatever his level or equipment. Match lowers it for an opponent
    // whom nobody plays, and Land makes it the fighter's health.
    character.hp = 700;
    character.avatar = record.avatar;
    character.equipment = record.equipment;
    character.defaultskill = record.defaultskill;
    character.activeskill = record.activeskill;
    character.passiveskill = record.passiveskill;
    return character;
}

// Sets score, matching rate and class from a single number. For a player the class goes by his
// highest score instead, so Enter has to overwrite it after this call.
void CardFight::Rate(Side& side, std::uint32_t score) {
    auto& info = side.data.playerinfo;
    info.score = info.matchingrate = score;
    info.highest_rank = DuelClassAt(score);
}

// The season names a regulation, and the rows of that regulation decide about the character.
// Season reads setting_, so the constructor can only ask this once setting_ is there.
bool CardFight::Admits(std::uint64_t code) const {
    const auto& tables = WorldTables();
    const auto& season = OrEmpty(tables.PartialData->NewDuelSeasonTable.Find(Season()));
    const auto rules = Norwend::Zoz::AllRows(tables.ColosseumRegulationTeamTable,
                                             &NorwendData::RegulationTeamTableData::regulationId, season.regulationId);
    return Norwend::Zoz::ColosseumRegulationUtility::IsSafeRegulation(rules, OrEmpty(tables.CharacterTable.Find(code)));
}
// Whom he hasn't got there himself. Where the rules leave nobody else, they come a second time.
CardFight::Codes CardFight::LentTo(const Codes& deck) const {
    const auto baseOf = [](std::uint64_t code) {
        return OrEmpty(WorldTables().CharacterTable.Find(code)).baseCharacterCode;
    };
    Codes lent, doubles;
    for (const auto& row : WorldTables().PartialData->ColosseumSelectableTeamTable)
        if (Admits(row.characterCode)) {
            // Compared by base character, so a different version of somebody in the deck counts as
            // a double, too.
            const bool isThere = std::ranges::find(deck, baseOf(row.characterCode), baseOf) != deck.end();
            (isThere ? doubles : lent).push_back(row.characterCode);
        }
    return lent.empty() ? doubles : lent;
}

// As his menu tells him: more for each double in his deck.
static std::int32_t CostOf(const NorwendData::CharacterData& character, const CardFight::Codes& deck) {
    const auto likeHim = static_cast<std::uint32_t>(std::ranges::count_if(deck, [&](std::uint64_t code) {
        const auto other = WorldTables().CharacterTable.Find(code);
        return other && Norwend::Zoz::ColosseumRegulationUtility::AreDoubles(character, *other);
    }));
    // The deck holds the character himself, so one is taken off the count. A card of cost 4 with
    // two doubles beside it costs 4 + 3 - 1 = 6; one of cost 9 would come to 11 and is held at 10.
    return static_cast<std::int32_t>(std::min(character.colosseumCost + likeHim - 1, kMostElixir));
}

// Places without anybody are filled with characters that the colosseum lends.
CardFight::Side CardFight::MakeSide(const Player* player, std::uint32_t account, const std::string& name,
                                    const Codes& deck) const {
    Side side{.player = player};
    side.data.playerinfo = {.account_id = account, .name = name, .honor = 300};
    // A starting value, which Enter, Match and Invite replace as soon as they know the side's own
    // score.
    Rate(side, 1240);
    const Codes lent = LentTo(deck);
    std::size_t next = 0;
    for (std::uint32_t slot = 1; slot <= 10; ++slot) {
        const std::uint64_t code = slot <= deck.size() ? deck[slot - 1] : 0;
        // Made from account and slot, so that the two sides' characters differ: account 7 has 703
        // in slot 3. Lent ones get 0.
        const std::uint32_t serial = code ? account * 100 + slot : 0;
        // Goes through the lent characters in turn and begins again at the first when there are
        // more gaps than characters.
        const std::uint64_t used = code ? code : lent[next++ % lent.size()];
        const auto row = WorldTables().CharacterTable.Find(used);
        side.data.characters.push_back(CharacterOf(player, used, serial));
        // A lent character is priced against a deck of himself alone, so the player doesn't pay
        // more for doubles that he hasn't chosen.
        side.data.usedeck.push_back(
            {.slot_id = slot, .serial = serial, .cost = row ? CostOf(*row, code ? deck : Codes{used}) : 3});
    }
    side.hand.resize(kHand);
    // Slots count from 1: the hand begins with 1 to 5 and the queue with 6 to 10. Each slot is in
    // exactly one of the two, and whoever changes them has to keep it so. Lists of characters and
    // cards count from 0, hence the slot - 1 wherever they are read.
    std::iota(side.hand.begin(), side.hand.end(), 1);
    side.queue.resize(10 - kHand);
    std::iota(side.queue.begin(), side.queue.end(), kHand + 1);
    for (std::uint32_t i = 0; i < kHand; ++i)
        side.data.nowdeck.push_back({i, side.hand[i]});
    return side;
}

// Whoever has few points meets them with a star less.
static CardFight::Codes StrangersFor(std::uint32_t score) {
    constexpr std::uint32_t kMany = 500;
    CardFight::Codes deck{60000000204, 60000000304, 61000000104, 60000000404, 60000000504,
                          61000000204, 60000000604, 60000000704, 61000000304, 60000000104};
    // A code goes down by one only if the table has that row; otherwise the character stays as he
    // is, and the deck keeps its ten. At 500 points and above nothing is lowered.
    for (std::uint64_t& code : deck)
        if (score < kMany && WorldTables().CharacterTable.Find(code - 1))
            --code;
    return deck;
}

// Whom nobody plays wears the last costume that there is for him: so his characters are told from the player's own.
void CardFight::Dress(Side& side) {
    for (auto& one : side.data.characters) {
        const auto row = WorldTables().CharacterTable.Find(one.code);
        for (const auto& [code, costume] : WorldTables().CostumeTable)
            if (row && costume->baseCharacterCode == row->baseCharacterCode) {
                // The list may be too short to have a place for the uniform, so it gets its full
                // length before the write.
                one.avatar.resize(enum_avatar_index::end);
                one.avatar[enum_avatar_index::uniform] = code;
            }
    }
}

// Who has a few points more than the player; those who lead the list come last.
static const Resident& RivalAt(std::uint32_t score, std::uint32_t season) {
    const Resident* rival = nullptr;
    for (const Resident& one : kGuildPeople)
        if (const std::uint32_t own = DuelScoreOf(one, season);
            own > score && (!rival || own < DuelScoreOf(*rival, season)))
            rival = &one;
    // Nobody is ahead of the player. The choice depends on his score alone: an even one gives
    // index 1, an odd one index 2.
    return rival ? *rival : kResidents[score % 2 + 1];
}
// Whom nobody plays takes up a challenge of his guild: who has about as many points as the player. Null without such.
static const Resident* MemberAt(std::uint32_t score, std::uint32_t season, const Guild* guild) {
    const Resident* rival = nullptr;
    const auto apart = [&](const Resident& one) {
        // Taken as signed 64-bit numbers, since the difference of two unsigned scores would wrap
        // when the member has fewer points.
        return std::abs(static_cast<std::int64_t>(DuelScoreOf(one, season)) - score);
    };
    // Members who aren't residents are passed over. The loop runs over a copy of the list, which
    // does no harm to the result: it points at the resident, not into the list. Of two equally
    // near the earlier stays.
    for (const Guild::Member& member : guild ? guild->members : std::vector<Guild::Member>())
        if (const Resident* one = FindResident(member.account_id); one && (!rival || apart(*one) < apart(*rival)))
            rival = one;
    return rival;
}

// Makes up both sides as strangers first, so that there is a complete duel even if the player only
// watches. Then the opponent is settled according to the kind of duel, and only then does the
// player enter, because Enter also fills in the guild contributions of both sides.
CardFight::CardFight(Player& player, const Setting& setting, const Codes& deck, Guilds& guilds, After after)
    : Melee(player, std::move(after)), setting_(setting), guilds_(guilds), startDate_(Now()) {
    players_.clear();  // he enters as all others do
    const std::uint32_t score = player.colosseum.standings[Season()].score;
    Codes strangers = StrangersFor(score);
    // Those whom the season's rules exclude go out here; MakeSide fills the gaps with lent
    // characters.
    std::erase_if(strangers, [this](std::uint64_t code) { return !Admits(code); });
    const Resident& rival = RivalAt(score, Season());
    sides_ = {MakeSide(nullptr, kResidents[0].id, kResidents[0].name, strangers),
              MakeSide(nullptr, rival.id, rival.name, strangers)};
    Dress(Of(kTheirs));
    if (setting.colosseum_type == enum_colosseum_type::npcbattle)
        Invite(setting.target_account_id);
    if (setting.colosseum_type == enum_colosseum_type::guild) {
        const std::uint32_t wished = setting.target_account_id;
        // A named opponent is looked up, else the guild member nearest in score is taken. If
        // neither is found, the rival chosen above stays.
        if (const Resident* member = wished ? FindResident(wished) : MemberAt(score, Season(), guilds.Of(player.id)))
            Dress(Of(kTheirs) = MakeSide(nullptr, member->id, member->name, strangers));
    }
    if (setting.colosseum_type != enum_colosseum_type::npcbattle)
        Match(score);
    Enter(player, setting.battletype != enum_colosseum_battletype::battle, deck);
    if (setting.colosseum_type != enum_colosseum_type::npcbattle)  // those have their own
        for (std::size_t card = 0; card < Of(kTheirs).data.characters.size(); ++card)
            Of(kTheirs).data.characters[card].level = Of(kOurs).data.characters[card].level;
}
// Whom nobody plays is about as good as the player. The first ones save elixir for later, and hit so much the more
// weakly as they last long enough to be looked at.
void CardFight::Match(std::uint32_t score) {
    // Below kBeginner the opponent plays one card a turn; from kMaster on he has his full strength
    // and health.
    constexpr std::uint32_t kBeginner = 300, kMaster = 1000;
    constexpr std::uint64_t kWeakest = 25, kFrailest = 80;  // percent
    if (const Resident* rival = FindResident(Of(kTheirs).data.playerinfo.account_id))
        Rate(Of(kTheirs), DuelScoreOf(*rival, Season()));
    const std::uint64_t percent = kWeakest + (100 - kWeakest) * std::min(score, kMaster) / kMaster;
    const std::uint64_t health = std::max(percent, kFrailest);
    // Health doesn't go below 80 percent, and the blows make up for it, so that strength times
    // health is percent squared. With 0 points percent is 25: health 700 becomes 560 and strength
    // is 625 / 8000, about 0.08. With 500 points percent is 62 and strength about 0.48; from 1000
    // on both are whole.
    Of(kTheirs).strength = static_cast<float>(percent * percent) / static_cast<float>(100 * health);
    Of(kTheirs).most = score < kBeginner ? 1 : 2;
    for (auto& one : Of(kTheirs).data.characters)
        one.hp = one.hp * health / 100;
}
// Puts a team of the tables on the other side. An unknown team changes nothing, and the rival from
// the constructor remains.
void CardFight::Invite(std::uint32_t npcTeam) {
    const auto team = WorldTables().PartialData->ColosseumNpcTeamTable.Find(npcTeam);
    if (!team)
        return;
    Codes deck;
    std::vector<std::uint32_t> levels;
    for (const auto& row : WorldTables().PartialData->ColosseumCharacterReplaceTable)
        if (row.teamId == npcTeam) {
            // Both lists grow together, so a level belongs to the character at the same index.
            deck.push_back(row.characterCode);
            levels.push_back(row.level);
        }
    Side& side = Of(kTheirs) = MakeSide(nullptr, npcTeam, team->name.Str(), deck);
    Dress(side);
    Rate(side, team->score);
    // The team may have fewer or more rows than a side has characters. Those lent to fill it up
    // keep the level they came with.
    for (std::size_t i = 0; i < std::min(levels.size(), side.data.characters.size()); ++i)
        SetLevel(side.data.characters[i].level, side.data.characters[i].code, levels[i]);
}

// Only for somebody who has entered and not left yet: the search result is used without asking
// whether there was one.
CardFight::Seat& CardFight::SeatOf(const Player& player) {
    return *std::find_if(seats_.begin(), seats_.end(), [&](const Seat& one) { return one.player == &player; });
}

// Both sides are taken: whoever comes now watches.
void CardFight::Enter(Player& player, bool watches, const Codes& deck) {
    // Team 0 is a watcher. Otherwise the first to come gets our side and the second the other one,
    // in place of whoever was made up for it.
    const std::uint32_t team = watches || IsFull() ? 0 : Of(kOurs).player ? kTheirs : kOurs;
    seats_.push_back({&player, team});
    players_.push_back(&player);
    if (team) {
        Of(team) = MakeSide(&player, player.id, player.ShownName(), deck);
        const CardDecks::Standing& own = player.colosseum.standings[Season()];
        Rate(Of(team), own.score);
        Of(team).data.playerinfo.highest_rank = DuelClassAt(own.highest);
    }
    // MakeSide knows nothing of guilds, and a side may just have been replaced, so both are filled
    // in again.
    for (Side& side : sides_) {
        auto& info = side.data.playerinfo;
        if (Guild* guild = guilds_.Of(info.account_id))
            info.contribute = guild->Find(info.account_id)->contribute;
    }
    battle_initialize_base_struct battle;
    battle.instanceid = 1;
    battle.battlecode = kBattle;
    constexpr std::uint64_t kNoon = 12 * 60;
    // Set back by 720 game minutes, so that the calendar stands at noon when he enters.
    battle.gamecalender = {.servertime = Now() - kNoon * kGameMinute, .minuterate = kGameMinute};
    battle.time_scale.scale = 1;
    battle.self_team_id = team;
    battle_self_playerinformation_struct self;
    self.playerinformation.playerid = player.id;
    self.playerinformation.playername = player.ShownName();
    player.sender.B2C_colosseum_initialize(battle, self, startDate_, setting_);
}

void CardFight::TellWaitingTime(Player& player) {
    const std::uint32_t patience = setting_.password.empty() ? 30 : 600;
    const auto waited = static_cast<std::uint32_t>((Now() - startDate_) / kSecond);
    // The wait is cut at the limit, as the unsigned difference would wrap otherwise: after 45
    // seconds of 30 the answer is 0.
    player.sender.B2C_response_colosseum_matching_time(patience - std::min(waited, patience));
}
void CardFight::Arrive(Player& player) {
    constexpr std::uint32_t kWaiting = 2;
    Seat& seat = SeatOf(player);
    seat.isHere = true;
    player.sender.B2C_response_colosseum_state(kWaiting);
    if (seat.team)  // his own side he knows at once
        player.sender.B2C_send_colosseum_character_data(seat.team, Of(seat.team).data, startDate_);
    // Whoever arrives before the timer of Meet has run out is told by it, as isHere is set;
    // whoever comes later is told here.
    if (areSidesTold_)
        TellSides(seat);
}
void CardFight::Meet(double seconds) {
    // Only the first call sets the timer; further ones find the flag set and do nothing.
    if (std::exchange(isMeeting_, true))
        return;
    Later(seconds, [this] {
        areSidesTold_ = true;
        for (const Seat& seat : seats_)
            if (seat.isHere)
                TellSides(seat);
    });
}

static battle_norwend_struct NorwendOf(const Player& owner, std::uint32_t team, float z) {
    battle_norwend_struct norwend{.bodycode = owner.belongings.wagon.main_body_code, .level = 1};
    // The Norwend's object id is its team's number. Begin enters the fighter under the same id, so
    // the clients' object and the fighter here are one.
    norwend.baseinformation = {.battleobjectid = team, .teamid = team, .name = "Wagon", .hp = kNorwendHealth};
    norwend.baseinformation.maxhp = kNorwendHealth;
    norwend.baseinformation.position = {0, 0, z, z < 0 ? 0u : 180u};
    return norwend;
}
void CardFight::TellSides(const Seat& seat) {
    constexpr std::uint32_t kMatched = 3;
    auto& sender = seat.player->sender;
    sender.B2C_response_colosseum_state(kMatched);
    // A watcher hasn't been sent a side of his own on arrival, so he gets ours in that role. The
    // loop below then sends him both, and a player only the one he doesn't have.
    if (!seat.team)
        sender.B2C_send_colosseum_character_data(0, Of(kOurs).data, startDate_);
    for (const std::uint32_t team : {kOurs, kTheirs})
        if (team != seat.team)
            sender.B2C_response_all_character_data(team, Of(team).data);
    const auto ownerOf = [&](std::uint32_t team) -> const Player& {
        // A side that nobody plays has no wagon, so it borrows the body of the one who is being
        // told.
        return Of(team).player ? *Of(team).player : *seat.player;
    };
    sender.B2C_response_colosseum_norwends(
        {NorwendOf(ownerOf(kOurs), kOurs, -13), NorwendOf(ownerOf(kTheirs), kTheirs, 13)});
}

// Nobody waits for ever for somebody who loads.
void CardFight::CountDown(Player& player) {
    constexpr std::uint32_t kSeconds = 7;
    constexpr double kPatience = 20;
    SeatOf(player).hasLoaded = true;
    const auto start = [this] {
        if (std::exchange(left_, Tuned("COLOSSEUM_BATTLE_TIME")))
            return;
        // Sets all the timers at once: 7 is told after 0 seconds, 6 after one, and 0 after seven,
        // when the battle begins.
        for (std::uint32_t count = 0; count <= kSeconds; ++count)
            Later(kSeconds - count, [=, this] {
                everybody_.B2C_response_colosseum_start_countdown(count);
                if (!count)
                    Begin();
            });
    };
    // Asks only those who have a seat now, watchers included.
    if (std::all_of(seats_.begin(), seats_.end(), [](const Seat& seat) { return seat.hasLoaded; }))
        start();
    else
        Later(kPatience, start);
}

// ---- On the map

void CardFight::Begin() {
    if (setting_.colosseum_type == enum_colosseum_type::tutorial)
        Of(kOurs).elixir = kMostElixir;
    std::vector<colosseum_create_character_struct> towers;
    for (const std::uint32_t team : {kOurs, kTheirs}) {
        // The map is mirrored at z = 0: ours is the negative half. A Norwend stands at 13 from the
        // middle, its towers at 8 and six to either side.
        const float side = team == kOurs ? -1 : 1;
        fighters_[team] = {
            .id = team, .team = team, .hp = kNorwendHealth, .most = kNorwendHealth, .z = 13 * side, .radius = 2};
        for (std::uint32_t i = 0; i < kTowers; ++i) {
            Fighter tower{.id = nextId_++, .team = team, .code = kTower, .hp = kTowerHealth, .most = kTowerHealth};
            tower.x = i ? 6.0f : -6.0f;
            tower.z = 8 * side;
            tower.radius = 1;
            fighters_[tower.id] = tower;
            colosseum_create_character_struct record{.objectid = tower.id, .teamid = team};
            record.character.code = kTower;
            record.character.hp = kTowerHealth;
            record.character.level.level = 1;
            record.position = {tower.x, 0, tower.z, team == kOurs ? 0u : 180u};
            towers.push_back(record);
        }
    }
    everybody_.B2C_colosseum_create_characters(towers);
    TellTime();
    Greet();
    AwaitElixir();
    // Three chains run from here on: elixir, turns and the steps of the melee. The first two set
    // their own next timer and stop once the duel is decided.
    Later(Turn(), [this] { EndTurn(); });
    Later(kRound, [this] { Step(); });
}

void CardFight::TellTime() {
    // A watcher has team 0, so he is shown our side's elixir.
    for (const Seat& seat : seats_)
        seat.player->sender.B2C_response_colosseum_battle_countdown(left_, Of(std::max(seat.team, kOurs)).elixir);
}
void CardFight::RaiseElixir() {
    if (isDecided_)
        return;
    for (const std::uint32_t team : {kOurs, kTheirs}) {
        Side& side = Of(team);
        // A side in debt grows nothing and pays off one with each tick. With a debt of 2, two
        // ticks bring nothing, the second one tells that it is paid, and the third brings elixir
        // again. Gifts are added even then, once, and what goes beyond the limit is lost.
        const std::uint32_t grown = side.debt ? 0 : 1;
        side.elixir = std::min(side.elixir + grown + std::exchange(side.gift, 0), kMostElixir);
        if (!grown && !--side.debt)
            everybody_.B2C_response_colosseum_elixir_debt_liquidation(team);
    }
    everybody_.B2C_response_colosseum_add_elixir(Of(kOurs).elixir, Of(kTheirs).elixir);
    AwaitElixir();
}
// It comes faster towards the end.
void CardFight::AwaitElixir() {
    const bool isFast = left_ <= Tuned("COLOSSEUM_ELIXIR_BOOST_TIME");
    // A rate of 0 would divide by zero, so it counts as 1. With a rate of 2 the pause shrinks from
    // 3 to 1.5 seconds. As left_ falls only at the end of a turn, the pace changes there, too.
    const double pause = kElixirPause / (isFast ? std::max(Tuned("COLOSSEUM_ELIXIR_HEAL_RATE"), 1u) : 1);
    nextElixir_ = Now() + static_cast<std::uint64_t>(pause * 1000);
    Later(pause, [this] { RaiseElixir(); });
}

// Fallen towers give free what lies behind them.
bool CardFight::CanPlace(std::uint32_t team, float x, float z) const {
    const auto& zones = WorldTables().ColosseumPlacementTable;
    return std::any_of(zones.begin(), zones.end(), [&](const auto& zone) {
        // A side's broken counts the enemy towers it has brought down, so a zone of score 1 opens
        // after the first of them. The edges themselves don't belong to a zone.
        return zone.battleID == kBattle && zone.teamFlag == team && zone.score <= sides_[team - 1].broken &&
               zone.posX1 < x && x < zone.posX2 && zone.posZ1 < z && z < zone.posZ2;
    });
}
// The card that came next takes the place of the one that was played, which goes to the end of the rest.
bool CardFight::Play(std::uint32_t team, std::uint32_t hand, float x, float z) {
    Side& side = Of(team);
    // The last card of the hand only shows what comes next, so indexes 0 to 3 can be played.
    if (hand >= kHand - 1)
        return false;
    const std::uint32_t slot = side.hand[hand];
    const auto cost = static_cast<std::uint32_t>(side.data.usedeck[slot - 1].cost);
    if (cost > side.elixir)
        return false;
    // Paid at once, though the card lands only at the end of the turn. The check above keeps this
    // from going below zero.
    side.elixir -= cost;
    side.placed.push_back({slot, hand, x, z});
    // From hand 1 2 3 4 5 and queue 6 to 10, playing index 0 gives hand 5 2 3 4 6 and queue 7 8 9
    // 10 1. The played slot is queued before the front is taken, so the queue isn't empty at that
    // moment.
    side.hand[hand] = side.hand.back();
    side.queue.push_back(slot);
    side.hand.back() = side.queue.front();
    side.queue.erase(side.queue.begin());
    return true;
}
void CardFight::Put(Player& player, const colosseum_set_character_struct& card) {
    const std::uint32_t team = SeatOf(player).team;
    if (!team)
        return;  // he watches
    const auto& place = card.positions;
    Side& side = Of(team);
    // Somebody who waits may be put somewhere else.
    const auto waiting = std::find_if(side.placed.begin(), side.placed.end(), [&](const Card& one) {
        return one.slot == card.slot_id && one.hand == card.index;
    });
    const bool isFree = CanPlace(team, place.x, place.z);
    const bool isMoved = isFree && waiting != side.placed.end();
    if (isMoved) {
        waiting->x = place.x;
        waiting->z = place.z;
    }
    // The client names both index and slot; they must agree with the hand as it is here, else a
    // card that has been replaced meanwhile could be played by mistake.
    const bool isKnown = card.index < side.hand.size() && side.hand[card.index] == card.slot_id;
    // Play spends elixir and changes the hand, so it stands last, behind every condition that can
    // refuse the card.
    const bool isPlayed = !isDecided_ && isFree && !isMoved && isKnown && Play(team, card.index, place.x, place.z);
    // Read after Play, so that it is the new next card; after a refusal it is still the old one.
    const colosseum_deck_struct next{kHand - 1, side.hand.back()};
    player.sender.B2C_response_colosseum_set_characters(
        isMoved || isPlayed ? enum_result_state::success : enum_result_state::error_colosseum_cost_not_enough,
        card.index, next, static_cast<float>(nextElixir_ - std::min(Now(), nextElixir_)) / 1000);
    for (const Seat& seat : seats_)
        if (isPlayed && seat.player != &player)
            seat.player->sender.B2C_response_colosseum_enemy_set_characters(team, card.index, next);
}
// Between his Norwend and whoever has come nearest to it; else towards the tower that has suffered most.
std::pair<float, float> CardFight::ChoosePlace(std::uint32_t team) const {
    constexpr float kFront = 3, kRear = 11, kStep = 4;
    // Times home, a z is positive on the team's own half, whichever it is, and grows towards its
    // Norwend.
    const float home = team == kOurs ? -1 : 1;
    const Fighter *threat = nullptr, *tower = nullptr;
    for (const auto& [id, one] : fighters_) {
        if (one.team == team || one.hp <= 0)
            continue;
        if (one.code == kTower && (!tower || one.hp < tower->hp))
            tower = &one;
        // Only those who can strike and have crossed the middle count, and the deepest one wins.
        if (one.attack && one.z * home > 0 && (!threat || one.z * home > threat->z * home))
            threat = &one;
    }
    if (threat)
        return {threat->x, home * std::clamp(threat->z * home + kStep, kFront, kRear)};
    return {tower ? tower->x : 0, home * kFront};
}
void CardFight::PlayFor(std::uint32_t team) {
    Side& side = Of(team);
    std::uint32_t played = 0;
    for (std::uint32_t hand = 0; hand < kHand - 1 && played < side.most; ++hand) {
        const auto [x, z] = ChoosePlace(team);
        const float beside = static_cast<float>(played) * 2;
        // Further cards of the turn stand two apart towards the middle: at a tower with x = 6 the
        // second comes to 4, at -6 to -4. A card that is too expensive is passed over, and the
        // next index is tried for the same place.
        if (!Play(team, hand, x > 0 ? x - beside : x + beside, z))
            continue;
        ++played;
        everybody_.B2C_response_colosseum_enemy_set_characters(team, hand, {kHand - 1, side.hand.back()});
    }
}

// A little more for those who hit hard, and for each level: duels are about cards.
static float BlowOf(const NorwendData::CharacterData& character, std::uint32_t level) {
    constexpr float kEverybody = 54, kShare = 0.5f, kForEachLevel = 0.005f;
    const auto& values = OrEmpty(character.statusParam);
    const auto best = static_cast<float>(std::max(values.physicsAttack, values.magicAttack));
    // With a best attack of 200 at level 20 this is (54 + 100) * 1.1 = 169.4. Twenty levels add no
    // more than a tenth.
    return (kEverybody + kShare * best) * (1 + kForEachLevel * static_cast<float>(level));
}

// Some bring elixir with them, others cost more than their card says.
void CardFight::ChangeElixir(std::uint32_t team, const NorwendData::CharacterData& comer) {
    enum { kNothing, kDebt, kGift };
    // The sign of the number is dropped: the target alone tells whether it is a debt or a gift.
    // Either takes effect with the next RaiseElixir, and a different target changes nothing.
    const auto amount = static_cast<std::uint32_t>(std::abs(comer.fluctuatCostNum));
    if (comer.fluctuatCostTarget == kDebt) {
        Of(team).debt += amount;
        everybody_.B2C_response_colosseum_elixir_debt(team, amount);
    } else if (comer.fluctuatCostTarget == kGift) {
        Of(team).gift += amount;
        everybody_.B2C_response_colosseum_immediate_add_elixir(team, amount);
    }
}
// Makes a slot the next card of both sides. It trades places with the one that was next, so no
// slot is lost or doubled; a side that has it in the hand already is left alone.
void CardFight::Deal(std::uint32_t slot) {
    for (const std::uint32_t team : {kOurs, kTheirs}) {
        Side& side = Of(team);
        const auto found = std::ranges::find(side.queue, slot);
        if (found == side.queue.end())
            continue;
        std::swap(*found, side.hand.back());
        everybody_.B2C_response_colosseum_add_deck_character(team, {kHand - 1, slot});
    }
}

void CardFight::Land(std::uint32_t team, const Card& card) {
    const auto& character = Of(team).data.characters[card.slot - 1];
    const auto row = WorldTables().CharacterTable.Find(character.code);
    Fighter one{.id = nextId_++, .team = team, .code = character.code, .x = card.x, .z = card.z};
    // Strength is what Match has set to weaken an opponent whom nobody plays. The fraction is cut
    // off.
    one.attack = static_cast<std::int32_t>(BlowOf(OrEmpty(row), character.level.level) * Of(team).strength);
    one.hp = one.most = static_cast<std::int32_t>(character.hp);
    one.skill = character.defaultskill;
    one.isPaused = true;
    fighters_[one.id] = one;
    everybody_.B2C_colosseum_create_characters(
        {{card.slot, one.id, team, character, {one.x, 0, one.z, team == kOurs ? 0u : 180u}}});
    ChangeElixir(team, OrEmpty(row));
    // The timer keeps the id and not a pointer, because the fighter may have fallen before his
    // wait is over; Living then finds nobody to wake. Without a row he waits one second.
    Later(row ? row->colosseumWait : 1, [=, this, id = one.id] {
        if (Fighter* waiting = Living(id))
            waiting->isPaused = false;
        everybody_.B2C_response_start_character(id);
    });
}

void CardFight::EndTurn() {
    if (isDecided_)
        return;
    // Those whom nobody plays choose before anything lands, so they judge by the fighters already
    // on the map and not by the cards that the player has just put. Then both sides' cards land
    // together.
    for (const std::uint32_t team : {kOurs, kTheirs})
        if (!Of(team).player)
            PlayFor(team);
    for (const std::uint32_t team : {kOurs, kTheirs})
        for (const Card& card : std::exchange(Of(team).placed, {}))
            Land(team, card);
    // The last turn may be longer than what is left; the smaller of the two keeps the unsigned
    // time from wrapping.
    left_ -= std::min(left_, Turn());
    TellTime();
    if (left_)
        Later(Turn(), [this] { EndTurn(); });
    else
        Judge();
}

// Towards the nearest of those who strike.
bool CardFight::Follows(Fighter& one) {
    const Fighter* nearest = nullptr;
    const auto distance = [&](const Fighter& other) { return std::hypot(other.x - one.x, other.z - one.z); };
    for (const auto& [id, other] : fighters_)
        if (other.team == one.team && other.hp > 0 && Strikes(other) &&
            (!nearest || distance(other) < distance(*nearest)))
            nearest = &other;
    // Nobody left who strikes: there is no one to follow, and the answer is false.
    return nearest && Approach(one, *nearest);
}

// ---- How it ends

void CardFight::OnHit() {
    for (const std::uint32_t team : {kOurs, kTheirs}) {
        const auto standing =
            static_cast<std::uint32_t>(std::count_if(fighters_.begin(), fighters_.end(), [=](const auto& entry) {
                return entry.second.team == team && entry.second.code == kTower && entry.second.hp > 0;
            }));
        // A team's fallen towers are credited to its opponent. The exchange stores the new number
        // and compares the old one, so the clients hear of it only when it has changed.
        Side& other = Of(Opposite(team));
        if (std::exchange(other.broken, kTowers - standing) != kTowers - standing)
            everybody_.B2C_response_colosseum_break_tower(Of(kOurs).broken, Of(kTheirs).broken);
        // The Norwend's id is the team's number. If both have fallen, ours is looked at first and
        // decides, as End takes no second result.
        if (!Living(team))
            End(team == kOurs ? Result::lose : Result::win, Reason::destroy_norwend);
    }
}
std::uint32_t CardFight::TowerHealth(std::uint32_t team, bool isWhole) const {
    std::int32_t sum = 0;
    for (const auto& [id, one] : fighters_)
        if (one.team == team && one.code == kTower)
            sum += isWhole ? one.most : one.hp;
    return static_cast<std::uint32_t>(sum);
}

void CardFight::Stamp(Player& player, const std::string& stamp) {
    everybody_.B2C_recv_chat_messsage(player.id, stamp);
    // A watcher's stamp is passed on like the others, but only one from a player at the duel is
    // answered.
    if (SeatOf(player).team)
        Greet();
}
void CardFight::Greet() {
    constexpr double kThinking = 2;
    for (const std::uint32_t team : {kOurs, kTheirs})
        if (!Of(team).player)
            Later(kThinking,
                  [=, this] { everybody_.B2C_recv_chat_messsage(Of(team).data.playerinfo.account_id, "2"); });
}
// A watcher has nothing to give up, so his call does nothing.
void CardFight::GiveUp(Player& player) {
    if (const std::uint32_t team = SeatOf(player).team)
        End(team == kOurs ? Result::lose : Result::win, Reason::surrender);
}
void CardFight::Leave(Player& player) {
    // Time is left from the start of the countdown to the last turn: whoever goes then has lost.
    // This must come before his seat is erased, because GiveUp looks for it.
    if (left_)
        GiveUp(player);
    std::erase(players_, &player);
    std::erase_if(seats_, [&](const Seat& seat) { return seat.player == &player; });
    for (Side& side : sides_)
        if (side.player == &player)
            side.player = nullptr;
}

void CardFight::Judge() {
    const auto judge = [](std::uint32_t ours, std::uint32_t theirs) {
        return ours > theirs ? Result::win : ours < theirs ? Result::lose : Result::draw;
    };
    // Broken towers decide first, and health only if they are equal: at one each, 1200 against 900
    // wins by health, and equal sums are a draw.
    const auto byTowers = judge(Of(kOurs).broken, Of(kTheirs).broken);
    if (byTowers != Result::draw)
        End(byTowers, Reason::tower_count);
    else
        End(judge(TowerHealth(kOurs, false), TowerHealth(kTheirs, false)), Reason::total_hp);
}

// Whoever challenges his guild may do without the season's limits: it counts all the same. The duel in which he learns
// how they are fought is his first one of the season.
std::uint32_t CardFight::Season() const {
    using Kind = enum_colosseum_type;
    if (setting_.colosseum_type == Kind::tutorial)
        return RunningSeason(Kind::duel);
    const bool hasNone = !setting_.seasonid && setting_.colosseum_type == Kind::guild;
    return hasNone ? RunningSeason(Kind::guild) : setting_.seasonid;
}
std::uint32_t CardFight::OppositeState(std::uint32_t state) {
    return state == Result::win ? Result::lose : state == Result::lose ? Result::win : state;
}
colosseum_result_struct CardFight::ResultOf(std::uint32_t team, std::uint32_t state, std::uint32_t reason) const {
    const bool isWon = state == Result::win;
    const std::uint32_t others = Opposite(team);
    colosseum_result_struct result{.state = state, .reason = reason};
    if (Season()) {                                                                  // duels in rooms are for fun
        const bool canLose = setting_.colosseum_type != enum_colosseum_type::guild;  // what he did for his guild stays
        // A loser with 100 points loses 16, one with 10 loses only those 10. The score is the one
        // the side entered with. A draw brings no points but still the smaller honor.
        const auto loss = static_cast<std::int32_t>(std::min(Of(team).data.playerinfo.score, 16u));  // of what he has
        result.addpoint = isWon ? 24 : state == Result::lose && canLose ? -loss : 0;
        result.addhonor = isWon ? 30 : 10;
    }
    // The breaker keeps the count, so a team's own remaining towers are reckoned from what the
    // others have broken.
    result.tower_count = static_cast<std::int32_t>(kTowers - Of(others).broken);
    result.opponent_tower_count = static_cast<std::int32_t>(kTowers - Of(team).broken);
    result.total_hp = TowerHealth(team, false);
    result.max_hp = TowerHealth(team, true);
    result.opponent_total_hp = TowerHealth(others, false);
    result.opponent_max_hp = TowerHealth(others, true);
    return result;
}

// What a season gives for each of its first wins: more to those who have reached a higher class in it.
static colosseum_winner_reward_struct WinReward(const NorwendData::NewDuelSeasonData& season,
                                                const CardDecks::Standing& before) {
    // Goes by the wins before this duel: with a limit of 3, two earlier wins make this the third
    // and last one rewarded, and after three there is nothing.
    if (before.won >= season.winRewardLimit)
        return {};
    colosseum_winner_reward_struct reward{before.won + 1, season.winRewardLimit, {}};
    const auto rank = Norwend::Zoz::FirstRow(
        WorldTables2().ColosseumRankTable.Find(season.rankGroupid),
        [&](const auto& row) { return row.requiredPoint <= before.highest && before.highest < row.nextPoint; });
    for (const auto& row : WorldTables().PartialData->NewDuelRankRewardTable)
        if (rank && row.rewardCode == season.winRewardCode && row.rank == rank->id)
            for (const auto& item : row.rewardItems)
                reward.rewarditems.push_back({item.itemCode, item.count});
    return reward;
}

static void SendReached(Player& player, const NorwendData::NewDuelSeasonData& season, std::uint32_t score) {
    std::vector<ScoreStep> steps;
    for (const auto& row : WorldTables().PartialData->NewDuelAchievedRewardTable)
        if (row.rewardCode == season.achievedRewardCode) {
            // A step is opened for each matching row before its items are added, so the items go
            // to the last step.
            steps.push_back({row.score});
            for (const auto& item : row.rewardItems)
                AddTo(steps.back().rewards, item.itemCode, item.count);
        }
    SendReached(player, ScoreList::Season, season.seasonId, score, steps, "For your points in this season's duels");
}

void CardFight::End(std::uint32_t state, std::uint32_t reason) {
    // Several ways lead here, and more than one can come in the same moment. The first result
    // stands; without this the rewards would be paid again.
    if (std::exchange(isDecided_, true))
        return;
    const auto season = WorldTables().PartialData->NewDuelSeasonTable.Find(Season());
    for (const Seat& seat : seats_) {
        // The state is told from our side, so it is turned round for the other one. Watchers see
        // our result.
        auto result = ResultOf(std::max(seat.team, kOurs), seat.team == kTheirs ? OppositeState(state) : state, reason);
        const bool counts = seat.team && season;
        auto& standing = seat.player->colosseum.standings[Season()];
        if (counts && result.state == Result::win)
            result.winnersreward = WinReward(*season, standing);
        // Sent to everybody seated; what follows concerns only players in a duel of a season.
        seat.player->sender.B2C_response_colosseum_result(result);
        if (!counts)
            continue;
        // The first duel's result adds to the colosseum's points, and he looks for those of the duels afterwards.
        for (const std::uint64_t points : std::set{ColosseumKind::Of(setting_.colosseum_type).PointItem(),
                                                   ColosseumKind::Of(season->colosseumType).PointItem()})
            seat.player->belongings.Give(points, static_cast<std::uint32_t>(result.addhonor));
        for (const auto& item : result.winnersreward.rewarditems)
            seat.player->belongings.Give(item.itemcode, item.count);
        // Only now, since WinReward had to see the wins before this one. SendReached below needs
        // the highest score with this duel in it.
        standing.Take(result.addpoint, result.state);
        SendReached(*seat.player, *season, standing.highest);
        if (Guild* guild = season->colosseumType == enum_colosseum_type::guild ? guilds_.Of(seat.player->id) : nullptr)
            guilds_.Earn(*guild, seat.player->id, static_cast<std::uint32_t>(result.addpoint));
    }
    Record(RecordOf(state, reason));
}

CardFight::History CardFight::RecordOf(std::uint32_t state, std::uint32_t reason) const {
    const auto lineOf = [&](std::uint32_t team, std::uint32_t outcome) {
        const auto& info = Of(team).data.playerinfo;
        // The score is the one from before the duel, with the change of points beside it.
        colosseum_history_result_struct line{info.account_id, info.name, outcome, info.score,
                                             ResultOf(team, outcome, reason).addpoint};
        line.break_count = Of(team).broken;
        return line;
    };
    const auto listOf = [&](std::uint32_t team) {
        std::string list;
        for (const auto& one : Of(team).data.characters)
            list += std::to_string(one.code) + "," + std::to_string(one.avatar.empty() ? 0 : one.avatar[0]) + "," +
                    std::to_string(one.level.level) + ",";
        return list;
    };
    static std::uint32_t lastId = 0;  // those of earlier days are still listed
    // Time makes the ids go on rising after a restart, and the + 1 keeps two duels of the same
    // second apart: after 1000 in second 1000 comes 1001.
    lastId = std::max(lastId + 1, static_cast<std::uint32_t>(NowInSeconds()));
    History match{.id = lastId, .season_id = setting_.seasonid, .replay_rank = 2, .type = setting_.colosseum_type};
    match.reason = reason;
    match.starttime = startDate_;
    match.matchtime = Now() - startDate_;
    match.team1result = lineOf(kOurs, state);
    match.team2result = lineOf(kTheirs, OppositeState(state));
    match.charadata = "{team1data:[" + listOf(kOurs) + "]team2data:[" + listOf(kTheirs) + "]}";
    return match;
}

void CardFight::Record(const History& match) {
    constexpr std::size_t kKept = 100;  // his client reads all of them whenever he comes to an area
    for (const Seat& seat : seats_)
        if (seat.team) {
            auto& matches = seat.player->colosseum.history;
            matches.insert(matches.begin(), match);
            // The new match stands in front, so the cut takes the oldest. The smaller of the two
            // sizes keeps a short list from being padded with empty matches.
            matches.resize(std::min(matches.size(), kKept));
            Deeds::Note(*seat.player, quest_clear_type::play_duel);
            Deeds::Note(*seat.player, quest_clear_type::npc_colosseum);  // whoever has led him there counts it, too
        }
    const std::uint32_t host = match.team1result.account_id;
    Guild* guild = match.type == enum_colosseum_type::guild ? guilds_.Of(host) : nullptr;
    if (!guild)
        return;
    guild->Write(enum_guild_log_type::duel_battle_end, host, {guilds_.TextOf(match)});
    for (const auto* side : {&match.team1result, &match.team2result})
        if (auto* member = guild->Find(side->account_id))
            ++member->duel_count;
}

}  // namespace LocalWorld
