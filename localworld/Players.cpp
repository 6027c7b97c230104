#include "Players.h"

#include <algorithm>
#include <utility>

#include "Authority.h"
#include "Blocks.h"
#include "Days.h"
#include "ExplorerRanks.h"
#include "Facilities.h"
#include "FirstSteps.h"
#include "Newcomers.h"
#include "OwnFlags.h"
#include "Packing.h"
#include "Residents.h"
#include "War.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/WallClock.h"
#include "localworld/Boosts.h"
#include "localworld/SampleInventory.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/WarpPointData.h"
#include "protocol/contents_reward_type.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/flag_struct.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::characterinformation_struct;
using Norwend::Network::mission_protocol::contents_reward_type;
using Norwend::Network::mission_protocol::enum_avatar_index;
using Norwend::Network::mission_protocol::enum_colosseum_type;
using Norwend::Network::mission_protocol::enum_friend_status;
using Norwend::Network::mission_protocol::enum_item_code_token;
using Norwend::Network::mission_protocol::leader_character_struct;
using Norwend::Zoz::DataUtility;

Player::Player(std::uint32_t id, Accounts& accounts) : id(id), accounts_(accounts), stored_(accounts.LoadProfile(id)) {
    name = stored_.name;
    species = stored_.species;
    figure = stored_.figure;
    Load(accounts.LoadGame(id));
    for (const auto& [category, flags] : stored_.flags)
        belongings.flags[category] = flags;
    // An earlier version didn't note who knows how duels are fought.
    auto& learnt = belongings.flags[FirstSteps::kTutorials];
    const auto knowsDuels =
        learnt.try_emplace(FirstSteps::kDuels, learnt[FirstSteps::kState] == FirstSteps::kAll).first;
    if (!colosseum.history.empty())  // he may have left before he saw how his first one had ended
        knowsDuels->second = 1;
    // Nor what has to be opened to see the banners of events: they came with parties.
    auto& menu = belongings.flags[FirstSteps::kMenuItems];
    if (!menu.contains(FirstSteps::kEventBanners))
        menu[FirstSteps::kEventBanners] = !menu[FirstSteps::kParties];
    // Nor in which season he came: whoever hasn't heard of parties yet is new.
    if (auto& firstSeason = belongings.flags[OwnFlags::kFirstSeason][0]; !firstSeason && menu[FirstSteps::kParties])
        firstSeason = static_cast<std::int64_t>(EndOfSeason());
    // Nor which signposts he has found: all of them were open.
    if (const auto [posts, isNew] = belongings.flags.try_emplace(OwnFlags::kPosts); isNew)
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (const auto block = seen.find({point->worldAreaCode, point->areaBlockId});
                block != seen.end() && block->second.squares)
                posts->second[point->id] = 1;
    // Nor when he reached the scores whose rewards he has had.
    for (const auto& [list, score] : belongings.flags[OwnFlags::kReached])
        belongings.flags[OwnFlags::kDayOfReached].try_emplace(list, static_cast<std::int64_t>(Days::Of(lastHere)));
    // Nor did the wagon rise by what is upgraded aboard.
    belongings.wagon.exp = std::max(belongings.wagon.exp, Facilities::ExperienceOfUpgrades(belongings));
    // Nor had beasts an everyday attack besides their skill. What they have learnt of it stays.
    constexpr std::uint64_t kLevels = 100;  // of one skill
    for (auto& character : belongings.inventory.character.characters) {
        const auto row = WorldTables().CharacterTable.Find(character.code);
        const std::uint64_t usual = row && row->skill ? row->skill->defaultSkillCode : character.defaultskill;
        if (character.defaultskill / kLevels != usual / kLevels)
            character.defaultskill = std::max(usual, usual / kLevels * kLevels + character.defaultskill % kLevels);
    }
    if (kept_.empty())  // else he may have changed his clothes since
        ShowFigure();
    told_ = belongings.inventory;
}

void Player::Load(const std::string& game) {
    if (game.empty())
        return;
    try {
        SavedGame read;
        std::vector<std::uint64_t> known;
        Unpacker unpack(game);
        unpack(known, read);
        read.belongings.AddNew(belongings, known);
        static_cast<SavedGame&>(*this) = std::move(read);
        kept_ = game;
    } catch (const Norwend::Network::DecodeException& error) {
        Log::Warning("Player " + std::to_string(id) +
                     " begins anew, since another version kept his game: " + error.what());
    }
}
void Player::Store() {
    if (auto profile = ProfileNow(); profile != stored_) {
        accounts_.SaveProfile(id, profile);
        stored_ = std::move(profile);
    }
    static auto known = Belongings().Codes();  // what the tables add later he gets later
    Packer pack;
    pack(known, static_cast<SavedGame&>(*this));
    if (std::string game = pack.Bytes(); id && game != kept_) {
        accounts_.SaveGame(id, game);
        kept_ = std::move(game);
    }
}

std::vector<std::uint32_t> Player::FellowsHere() const {
    return fellows.empty() || enigma || isInWar || Blocks::IsDungeon(area) ? std::vector<std::uint32_t>() : fellows;
}

void Player::ShowFigure() {
    if (figure.empty())
        return;
    auto& character = belongings.inventory.character.characters.front();
    character.name = name;
    character.avatar = figure;
}

void Player::Rename(const std::string& to) {
    name = to;
    belongings.inventory.character.characters.front().name = to;
}

// He may have been somebody else before.
void Player::Become(const std::string& who, std::uint32_t ofSpecies, const std::vector<std::uint64_t>& look) {
    name = who;
    species = ofSpecies;
    figure = look;
    ShowFigure();
    constexpr std::uint64_t kStory = 1, kAvatars = 1;  // FLAG_AVATAR_CREATED: one bit for each species
    SetFlag(kStory, kAvatars, belongings.flags[kStory][kAvatars] | std::int64_t{1} << (species & 63));
    constexpr std::uint64_t kSpecies = 50;  // FLAG_SINARIO_SPECIES: that of his own character, whatever he looks like
    if (const auto row = WorldTables().CharacterTable.Find(Walker().code))
        SetFlag(kStory, kSpecies, row->species);
}

static characterinformation_struct FindOr(const Belongings& belongings, std::uint32_t serial,
                                          const characterinformation_struct& otherwise) {
    const auto& all = belongings.inventory.character.characters;
    const auto found = std::find_if(all.begin(), all.end(), [=](const auto& one) { return one.serial == serial; });
    return found == all.end() ? otherwise : *found;
}
characterinformation_struct Player::Walker() const {
    return FindOr(belongings, walker, belongings.inventory.character.characters.front());
}
characterinformation_struct Player::Companion() const {
    return FindOr(belongings, companion, {});
}

std::vector<std::uint32_t>& Hunts::JoinsToday() {
    if (Days().NoteToday(day))
        joins = {0, 0, 0};
    return joins;
}
void Player::NoteToday() {
    if (!day) {  // an earlier version noted neither this nor his longest fish
        day = Days::Of(lastHere);
        for (const auto& [kind, record] : fish)
            if (record.maxsize.fish_size > longest.fish_size)
                longest = record.maxsize;
    }
    EndBosses();
    const std::uint64_t before = day;
    if (!Days().NoteToday(day))
        return;
    if (std::exchange(belongings.wagon.mana.mana_recovery_count, 0))
        sender.A2C_update_norwend_mana(belongings.wagon.mana);
    for (auto& character : belongings.inventory.character.characters)
        character.stamina.stamina_recoverycount = 0;
    colosseum.favourites.clear();  // he may like so many a day
    if (!Days().IsOver(Term::Season, before))
        return;
    for (const auto& [tower, climb] : std::exchange(towers, {}))
        if (climb.score)
            ended.push_back({contents_reward_type::tower, tower, climb.score});
    for (const auto& [season, standing] : std::exchange(colosseum.standings, {}))
        if (standing.won || standing.lost)
            endedDuels.emplace_back(season, standing);
    if (const auto fish = std::exchange(longest, {}); fish.fish_code)
        ended.push_back({.points = static_cast<std::uint64_t>(fish.fish_size * 1000)});
    enigmaTeam.characters.clear();
}
// Legends are noted by numbers of their own, which old schedules may have had.
void Player::EndBosses() {
    for (const auto& schedule : WorldTables().DailyBossScheduleTable) {
        const auto found = bosses.find(schedule.code);
        if (found == bosses.end() || !Days().IsOver(TermOfBoss(schedule.code), found->second.day))
            continue;
        const auto dayOf = [](std::uint32_t seconds) { return Days::Of(std::uint64_t{seconds} * 1000); };
        const BossRecord& record = found->second;
        if (record.day < dayOf(schedule.beginAt) || dayOf(schedule.endAt) < record.day)
            continue;
        if (record.best)
            ended.push_back({contents_reward_type::dailyboss, schedule.code, record.best});
        bosses.erase(found);
    }
}
std::vector<std::uint64_t>& Player::Today() {
    if (Days().NoteToday(aboard.day))
        aboard.givers.clear();
    return aboard.givers;
}
// Duels go by the days of Japan, as their hours do; for the others he rests overnight.
std::uint32_t& Player::CardStaminaOf(std::uint32_t match) {
    using Kind = enum_colosseum_type;
    constexpr double kJapan = 9 * 3600;
    const bool isByJapan = match == Kind::duel || match == Kind::duel_champion;
    const DateTime now = WallClock::UtcNow();
    const std::int64_t today =
        (isByJapan ? now.AddSeconds(kJapan) : WallClock::ToLocal(now)).ticks / DateTime::kTicksPerDay;
    std::uint32_t& stamina = colosseum.StaminaOf(match);
    if (std::exchange(belongings.flags[OwnFlags::kDayOfMatches][match], today) != today)
        stamina = CardDecks::kStamina;
    return stamina;
}

void Player::SetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value) {
    belongings.flags[category][index] = value;
    sender.A2C_request_flag(category, {{index, value}});
}
void Player::Boost(std::uint64_t itemCode, std::uint32_t count) {
    const auto item = WorldTables().StackedItemTable.Find(itemCode);
    BoostOf(boosts, itemCode).expired_at += item ? item->effectParam * 1000 * count : 0;
    sender.A2C_notify_update_boost(boosts);
}

void Player::Send(std::span<const std::uint8_t> frame) {
    if (IsConnected())
        peer_->SendRaw({reinterpret_cast<const char*>(frame.data()), frame.size()});
}

void Player::TellChanges() {
    if (!(told_ == belongings.inventory)) {
        for (const std::uint64_t page : FirstSteps::NewPages(belongings))
            SetFlag(FirstSteps::kMenuItems, page, 0);
        const InventoryChanges changes(told_, belongings.inventory);
        told_ = belongings.inventory;
        sender.A2C_update_inventory(changes.changed, changes.gone);
        ownsOtherThings = true;
        // A new rank waits for him, wherever its points have come from.
        const auto& items = changes.changed.stackitem.stackitems;
        if (std::any_of(items.begin(), items.end(), [](const auto& item) {
                return DataUtility::ToCodeToken(item.itemcode) == enum_item_code_token::explorer_point;
            }))
            sender.A2C_response_explorerrank_info(ExplorerRankOf(*this));
    }
    if (ProfileNow() != stored_)
        Store();  // all of it, so that nobody has a new name here and the old one there
}

void Players::LeadToField(Player& player) {
    player.sender.A2C_reconnect_address("", tickets.Issue(player.id), "127.0.0.1", areaPort);
}

std::string Tickets::Issue(std::uint32_t player) {
    std::string ticket = RandomToken();
    tickets_[ticket] = player;
    return ticket;
}

std::uint32_t Tickets::Find(const std::string& token) const {
    const auto ticket = tickets_.find(token);
    return ticket == tickets_.end() ? 0 : ticket->second;
}

Players::Players(Accounts& accounts) : accounts(accounts), war(std::make_unique<War>(*this)) {}

Player& Players::Find(std::uint32_t id) {
    auto player = players_.find(id);
    if (player == players_.end()) {
        player = players_.emplace(id, std::make_unique<Player>(id, accounts)).first;
        if (accounts.LoadGame(id).empty()) {
            auto& belongings = player->second->belongings;
            belongings.flags[FirstSteps::kTutorials] = FirstSteps::Flags(!teachesNewcomers);
            for (const std::uint64_t hidden : {FirstSteps::kMenuButton, FirstSteps::kSkills})
                belongings.flags[FirstSteps::kMenuItems][hidden] = teachesNewcomers;
            if (teachesNewcomers)
                FirstSteps::LeaveToBuy(belongings, false);
            if (id && newcomersArePoor) {
                LeaveToNewcomer(belongings);
                player->second->company.bonds[kResidents[1].id] = {
                    enum_friend_status::request_receive, NowInSeconds(),
                    "I'm the one with the big wagon at the harbour. Shall we be friends?"};
                belongings.flags[OwnFlags::kFirstSeason][0] = static_cast<std::int64_t>(EndOfSeason());
                for (const auto& opening : FirstSteps::kOpenings)
                    belongings.flags[opening.category][opening.flag] = !opening.open;
                for (const std::uint64_t page : FirstSteps::kPages)
                    belongings.flags[FirstSteps::kMenuItems][page] = 1;
            }
        }
    }
    return *player->second;
}
std::uint32_t Players::MenuModeOf(const Player& player) const {
    constexpr std::uint32_t kBeforeTheWagon = 1;
    return FirstSteps::HasWagon(player.belongings.flags) ? menuMode : kBeforeTheWagon;
}

std::vector<Player*> Players::All() {
    std::vector<Player*> all;
    for (std::uint32_t id = 1; accounts.Has(id); ++id)
        if (players_.contains(id) || !accounts.LoadGame(id).empty())
            all.push_back(&Find(id));
    return all;
}

std::vector<Player*> Players::Connected() const {
    std::vector<Player*> connected;
    for (const auto& [id, player] : players_)
        if (id && player->IsConnected())
            connected.push_back(player.get());
    return connected;
}

std::vector<Player*> Players::InField() const {
    auto players = Connected();
    std::erase_if(players, [](const Player* player) { return !player->isInField; });
    return players;
}

std::vector<Player*> Players::InBlock(std::uint32_t area, std::uint32_t block) const {
    auto players = InField();
    std::erase_if(players, [=](const Player* player) { return player->area != area || player->block != block; });
    return players;
}

std::vector<Player*> Players::Around(const Player& player) const {
    auto players = InBlock(player.area, player.block);
    std::erase_if(players, [&](const Player* other) { return other->channel != player.channel; });
    return players;
}

bool Players::IsPlaying(std::uint32_t account) const {
    const auto player = players_.find(account);
    return account && player != players_.end() && player->second->IsConnected();
}
bool Players::IsTravelling(std::uint32_t resident) const {
    return std::ranges::any_of(Connected(), [=](const Player* player) { return Contains(player->fellows, resident); });
}
std::string Players::NameOf(std::uint32_t account) {
    const Resident* resident = FindResident(account);
    return resident ? resident->name : Find(account).ShownName();
}
leader_character_struct Players::LeaderOf(std::uint32_t account) {
    const Resident* resident = FindResident(account);
    const auto& characters = Find(resident ? 0 : account).belongings.inventory.character.characters;
    const auto& leader = characters[resident ? LookOf(account) : 0];
    const auto gender = leader.avatar.empty() ? 0 : leader.avatar[enum_avatar_index::gender];
    return {leader.code, static_cast<std::uint32_t>(gender), resident ? resident->level : leader.level.level};
}

void Players::TellChanges() {
    for (const auto& [id, player] : players_) {
        player->TellChanges();
        // Whoever hasn't said yet who he is would take it for his own.
        if (std::exchange(player->ownsOtherThings, false) && player->id)
            OnBelongings.Raise(*player);
    }
}
Players::~Players() {
    try {
        Store();
    } catch (const std::exception& error) {
        Log::Error(std::string("The players' last moments are lost: ") + error.what());
    }
}
void Players::Store() {
    for (const auto& [id, player] : players_)
        player->Store();
    guilds.Store();
}

}  // namespace LocalWorld
