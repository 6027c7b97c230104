#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Blocks.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/Ground.h"
#include "localworld/GrowthCosts.h"
#include "localworld/Mana.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/SmallTalk.h"
#include "localworld/StoryHours.h"
#include "localworld/Stroller.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/BlockData.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/FieldMaterialRewardData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GENDER.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/achievement_struct.h"
#include "protocol/area_data_struct.h"
#include "protocol/areamove_candidate_struct.h"
#include "protocol/block_move_stop_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enum_autopilot_mode.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventlocation_activa_struct.h"
#include "protocol/eventlocation_timeerase_struct.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"
#include "protocol/material_bonus_value_struct.h"
#include "protocol/war_area_initialize_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The open field: areas of two blocks each with a gate between them, villagers and monsters, and whoever else is
// connected. The server only tells of it; who walks where is the clients' own affair.
class Field : public Topic {
public:
    explicit Field(Players& players) : Topic(players, "field") {
        On(&DispatcherServer::C2A_request_initialize_data, &Field::OnEntry);
        On(&DispatcherServer::C2A_end_area_initialize, &Field::OnAreaBuilt);
        On(&DispatcherServer::C2A_end_block_change, &Field::OnBlockBuilt);
        On(&DispatcherServer::C2A_block_update_position, &Field::OnPosition);
        On(&DispatcherServer::C2A_request_move_stop, &Field::OnStop);
        On(&DispatcherServer::C2A_request_blockobject_emotion, &Field::OnEmotion);
        On(&DispatcherServer::C2A_block_recttouch, &Field::OnRectTouch);
        On(&DispatcherServer::C2A_request_areamove, &Field::OnWarp);
        On(&DispatcherServer::C2A_request_areamove_with_cost, &Field::OnPaidWay);
        On(&DispatcherServer::C2A_response_leave_area_limited_time, &Field::OnTimeUp);
        On(&DispatcherServer::C2A_request_areamove_candidate_list, &Field::OnCandidates);
        On(&DispatcherServer::C2A_request_gametime, &Field::OnGameTime);
        On(&DispatcherServer::C2A_end_eventscene, &Field::OnSceneEnd);
        On(&DispatcherServer::C2A_request_join_elite_dungeon, &Field::OnEliteDungeon);
        On(&DispatcherServer::C2A_request_automove, &Field::OnAutoMove);
        On(&DispatcherServer::C2A_request_change_autopilot_mode, &Field::OnPilot);
        On(&DispatcherServer::debugcommand, &Field::OnCommand);
        players.OnLead.Add(this, &Field::Lead);
        players.OnChannel.Add(this, &Field::ChangeChannel);
        players.OnQuestEnded.Add(this, &Field::OnQuestEnded);
        players.OnStory.Add(this, &Field::OnStory);
        players.OnRename.Add(this, &Field::TellOthersOf);
        LineForAll("move", "everybody comes to the other block", &Field::Move);
        LineForAll("visit AREA BLOCK", "everybody comes there", &Field::Send);
        LineForAll("jump", "everybody comes to the other block and back, in one breath", &Field::MoveThereAndBack);
        LineForAll("again", "who stands in a block goes, and is there again at once", &Field::ShowAgain);
        Line("fight SECONDS", "the one who strolls about fights the monster there", &Field::ShowFight);
        Line("alone", "nobody strolls about", &Field::EndStroll);
        LineForAll("cover SECONDS", "a loading screen covers everybody's field for so long", &Field::Cover);
        LineForAll("anew", "everybody is told anew of himself, his friends and his guild", &Field::TellOfSelf);
        LineForAll("weather CODE", "everybody has this special weather; 0 ends it", &Field::SetWeather);
        LineForAll("limit SECONDS", "everybody may stay in his area for so long", &Field::SetLimit);
        LineForAll("aim TEXT", "everybody reads for a moment what to do here", &Field::ShowAim);
        Line("company", "those whom nobody plays come to everybody", &Field::BringResidents);
        LineForAll("message TEXT", "everybody reads this over the field; without a text it goes", &Field::ShowMessage);
        LineForAll("notice TEXT", "the same, of something that lasts", &Field::ShowNotice);
        LineForAll("boost CODE", "this thing works on everybody", &Field::Boost);
        LineForAll("gather CODE COUNT", "everybody gathers so many of these", &Field::Find);
        LineForAll("luck", "everybody gathers something, finds a post and has achieved something, all at once",
                   &Field::BringLuck);
        LineForAll("place ID HERE", "this place of the block opens (1) or closes (0) for everybody",
                   &Field::SwitchPlace);
        LineForAll("erase ID SECONDS", "this place of the block vanishes so soon for everybody", &Field::ErasePlace);
        Line("hour HOUR", "it is this hour of the day, also for whoever comes later", &Field::SetHour);
    }

private:
    static constexpr std::uint32_t kBlocks = 2;
    static constexpr std::uint32_t kWarpMana = 10;
    struct Place : Spot {
        std::optional<Spot> before{};  // where he was when he was led away
    };
    Place& PlaceOf(const Player& player) { return places_.try_emplace(player.id, Place{player.home}).first->second; }
    // Whoever leaves the game in a dungeon or a battle begins the next time where he came from.
    void Settle(Player& player) {
        const Place& place = PlaceOf(player);
        if (!place.before && HasGate(place.area))
            player.home = place;
    }

    // ---- What a client is told

    static baseinformation_struct Base(std::uint32_t objectId, std::uint32_t type, std::uint64_t code,
                                       const std::string& name, const Place& place) {
        baseinformation_struct base;
        base.objectid = objectId;
        base.type = type;
        base.code = code;
        base.name = name;
        base.level = 1;
        base.position = {place.area, 1, place.block, place.position};
        base.scale = {1, 1, 1};
        return base;
    }
    field_player_display_information Display(const Player& player) {
        field_player_display_information display;
        display.account_id = player.id;
        display.account_level = player.belongings.inventory.character.characters.front().level.level;
        display.explorer_rank = ExplorerRankOf(player);
        display.aimode = player.aiMode;
        display.pilotmode = player.pilotMode;
        display.account_name = player.ShownName();
        display.account_title = player.title;
        display.displayercharacter = player.Walker();
        display.blockobject.state = enum_blockobjectstate_type::normal;
        display.blockobject.baseinformatin =
            Base(player.ObjectId(), enum_baseobject_type::player, display.displayercharacter.code, display.account_name,
                 PlaceOf(player));
        display.blockobject.baseinformatin.level = display.account_level;
        return display;
    }
    field_self_playerinformation_struct SelfOf(Player& player) {
        field_self_playerinformation_struct self;
        self.displayinfo = Display(player);
        self.servantinfo = player.Companion();
        self.colosseumhistoryinfo = {player.colosseum.favourites, player.colosseum.history};
        self.norwendinfo = player.belongings.wagon;
        self.boosts = player.boosts;
        self.guildinfo = players.guilds.Tell(player.id);
        const auto& expelled = players.guilds.expelled;
        self.be_kickout_guild_flag = Contains(expelled, player.id);
        self.friendinfo = FriendsOf(players, player);
        self.enigmainfo.new_result_exists = players.enigmaResults.contains(player.id);
        self.raid_join_num = player.hunts.JoinsToday();
        return self;
    }
    std::vector<field_another_playerinformation_struct> OthersOf(const Player& player) {
        std::vector<field_another_playerinformation_struct> others;
        for (const Player* other : Neighbours(player)) {
            others.push_back(AnotherOf(*other));
            std::ranges::move(FellowsOf(*other), std::back_inserter(others));
        }
        if (stroller_.IsThere() && IsWhereOneStrolls(player))
            others.push_back(Strolling());
        return others;
    }
    field_another_playerinformation_struct AnotherOf(const Player& player) {
        field_another_playerinformation_struct another;
        another.displayinfo = Display(player);
        another.servantinfo = player.Companion();
        ShowGuild(another, player.id);
        ShowWagon(another, player);
        return another;
    }
    void ShowGuild(field_another_playerinformation_struct& another, std::uint32_t account) {
        if (const Guild* guild = players.guilds.Of(account)) {
            another.guildinfo.guild = players.guilds.HeadOf(*guild);
            another.guildinfo.setting = guild->setting;
        }
    }
    static void ShowWagon(field_another_playerinformation_struct& another, const Player& player) {
        const auto& wagon = player.belongings.wagon;
        another.norwendinfo = {wagon.main_body_code, wagon.main_cover_code, 1, wagon.equipparts};
    }
    // Whom nobody plays is on foot.
    field_another_playerinformation_struct ResidentAt(const Resident& one, const Place& place) {
        const auto& characters = players.Find(0).belongings.inventory.character.characters;
        field_another_playerinformation_struct another;
        auto& display = another.displayinfo;
        display.account_id = one.id;
        display.account_level = one.level;
        display.explorer_rank = ExplorerRankOf(players, one.id);
        display.account_name = one.name;
        display.displayercharacter = characters[LookOf(one.id)];
        display.pilotmode = enum_autopilot_mode::off;
        display.blockobject.state = enum_blockobjectstate_type::normal;
        display.blockobject.baseinformatin = Base(Player::ObjectIdOf(one.id), enum_baseobject_type::player,
                                                  display.displayercharacter.code, one.name, place);
        display.blockobject.baseinformatin.level = one.level;
        ShowGuild(another, one.id);
        return another;
    }
    // Side by side, some steps before him.
    std::vector<field_another_playerinformation_struct> ResidentsBefore(const Player& player) {
        std::vector<field_another_playerinformation_struct> all;
        for (const auto& resident : kResidents) {
            Place place = PlaceOf(player);
            place.position.x += 1.6f * (static_cast<float>(all.size()) - 1);
            place.position.z += 3.5f;
            place.position.y =
                Ground::HeightAt(place.area, place.block, place.position.x, place.position.z, place.position.y);
            place.position.direction = 180;
            all.push_back(ResidentAt(resident, place));
        }
        return all;
    }
    void Cover(Player& player, double seconds) {
        player.sender.A2C_screen_fade_out(0);
        After(seconds, [this, id = player.id] { players.Find(id).sender.A2C_screen_fade_in(0); });
    }
    void TellOfSelf(Player& player) { player.sender.A2C_area_updata_player(SelfOf(player)); }
    // His friends and his guild.
    void TellOthersOf(Player& player) {
        Guild* guild = players.guilds.Of(player.id);
        for (Player* other : players.InField())
            if (other->company.IsFriend(player.id) || (guild && guild->Find(other->id)))
                TellOfSelf(*other);
    }
    void OnPilot(Player& player, std::uint32_t mode) {
        player.pilotMode = mode;
        for (Player* other : Neighbours(player))
            other->sender.A2C_change_autopilot_mode_notify(player.ObjectId(), mode);
    }
    std::vector<Player*> Neighbours(const Player& player) {
        std::vector<Player*> neighbours;
        const Place& here = PlaceOf(player);
        for (Player* other : players.InField())
            if (const auto there = places_.find(other->id); other != &player && present_.contains(other->id) &&
                                                            there != places_.end() && there->second.area == here.area &&
                                                            there->second.block == here.block &&
                                                            other->channel == player.channel)
                neighbours.push_back(other);
        return neighbours;
    }

    static vector3_direction_struct PositionOf(const Blocks::BlockEventData& entry) {
        return {entry.Position.x, entry.Position.y, entry.Position.z, static_cast<std::uint32_t>(entry.RotationY)};
    }
    static blockobject_struct Inhabitant(const Blocks::BlockEventData& entry, const Spot& block) {
        const bool isMonster = entry.Type == Blocks::BlockEventType::MONSTER;
        blockobject_struct one;
        one.state = enum_blockobjectstate_type::normal;
        one.tapmode = entry.TapMode;
        one.blocknpctableindex = static_cast<std::uint32_t>(isMonster ? entry.TypeID : entry.UniqueID);  // as in quests
        one.baseinformatin = Base(
            static_cast<std::uint32_t>(entry.UniqueID),
            isMonster ? enum_baseobject_type::monstercharacter : enum_baseobject_type::npccharacter,
            static_cast<std::uint64_t>(entry.TypeID), entry.UnitName, {{block.area, block.block, PositionOf(entry)}});
        if (entry.EventType == enum_event_type::battle)
            one.eventarg = {entry.EventIndex};
        return one;
    }
    // What a quest's end changes: who comes only then, or is another one from then on. The last ferry and who steers it
    // are there once the lamp at its pier burns; Orla's crate stands behind her once somebody knows where to look.
    struct Change {
        std::uint64_t person;
        std::uint32_t quest;
        int npc;  // 0: he comes as he was put there
    };
    static constexpr Change kChanges[] = {{8, 61, 0}, {21, 84, 27}, {23, 84, 0}, {24, 84, 0}};
    // Monsters and places elsewhere have the same numbers.
    static bool IsMeant(const Change& change, const Blocks::BlockEventData& entry) {
        return entry.Type == Blocks::BlockEventType::CHARACTER && entry.UniqueID == change.person;
    }
    static std::optional<Blocks::BlockEventData> AsOfNow(Player& player, Blocks::BlockEventData entry) {
        for (const Change& change : kChanges) {
            if (!IsMeant(change, entry))
                continue;
            const bool hasEnded = HasEnded(player, change.quest);
            if (!hasEnded && !change.npc)
                return std::nullopt;
            if (hasEnded)
                entry = Changed(change, entry);
        }
        return entry;
    }
    static Blocks::BlockEventData Changed(const Change& change, Blocks::BlockEventData entry) {
        if (change.npc)
            entry.TypeID = change.npc;
        return entry;
    }
    static void ShowChanges(Player& player, std::uint32_t quest) {
        for (const Change& change : kChanges)
            for (const auto& entry : Blocks::In(player.area, player.block))
                if (change.quest == quest && IsMeant(change, entry)) {
                    player.sender.A2C_block_remove_object(static_cast<std::uint32_t>(entry.UniqueID));
                    player.sender.A2C_block_pop_object(
                        {Inhabitant(Changed(change, entry), {player.area, player.block})});
                }
    }
    void OnQuestEnded(Player& player, std::uint32_t quest) {
        if (!changed_.erase({player.id, quest}))
            ShowChanges(player, quest);
    }
    // What changes the field, and he has yet to hear to its end. He may have to read other things first: clients ask
    // for the time every ten seconds, but for as long as a story has an hour of its own. So it covers the field once
    // nobody has asked for a while. What its quest changes comes then, and its hour with the next question, just before
    // he is back. Any other story leaves him at the hour that the field has.
    struct Story {
        std::uint64_t code = 0;
        std::uint32_t quest = 0, lastSign = 0;
        bool coversField = false, hasToldHour = false;
    };
    void OnStory(Player& player, std::uint64_t code, std::uint32_t quest) {
        constexpr std::uint64_t kOrlaGreetsHim = 1001;  // the way to her has taken him until the evening
        if (code != kOrlaGreetsHim && !std::ranges::count(kChanges, quest, &Change::quest))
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
    void OnGameTime(Player& player) {
        if (const auto found = stories_.find(player.id); found != stories_.end() && !found->second.hasToldHour) {
            if (found->second.coversField)
                TurnClock(player, found->second);
            else
                AwaitSilence(player.id);
        }
        TellTime(player);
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
    void TellTime(Player& player) {
        NoteHour(player);
        player.sender.A2C_response_gametime(CalendarOf(player));
    }
    void NoteHour(Player& player) {
        player.belongings.flags[OwnFlags::kHour][0] = static_cast<std::int64_t>(players.CalendarOf(player));
    }
    // Where ways begin: the table knows it by its number in the area.
    static void AddPost(std::vector<blockobject_struct>& inhabitants, const Blocks::BlockEventData& place,
                        const Spot& block) {
        constexpr std::uint32_t kPost = 8, kObject = 9;  // from 11 on they would be monsters
        const auto npc = WorldTables().FieldNpcTable.Find(kPost);
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (npc && point->worldAreaCode == block.area && point->areaBlockId == block.block) {
                Blocks::BlockEventData post;
                post.Type = Blocks::BlockEventType::CHARACTER;
                post.UniqueID = kObject;
                post.TypeID = kPost;
                post.UnitName = npc->name.Str();
                post.TapMode = false;
                post.Position = place.Position;
                post.RotationY = 90;
                inhabitants.push_back(Inhabitant(post, block));
                inhabitants.back().blocknpctableindex = point->uniqueId;
            }
    }
    // In dungeons only monsters live, and a guard who knows the way out.
    static bool HasGate(std::uint32_t area) { return !Blocks::IsDungeon(area); }
    block_data_struct BlockOf(std::uint32_t area, std::uint32_t block, Player& player) {
        block_data_struct data;
        data.blockid = block;
        const auto row = Blocks::RowOf(area, block);
        data.background.mapcode = row ? row->mapId : 1;
        const Player::Seen& seen = player.seen[{area, block}];
        // There is nothing to explore in a dungeon: a hall is seen whole.
        data.fog = Blocks::IsDungeon(area) ? ~std::uint64_t{0} : seen.squares;
        data.fog_received_reward = Blocks::IsDungeon(area) || seen.isRewarded;
        data.fog_blockid = block;
        for (const auto& entry : Blocks::In(area, block)) {
            if (entry.Type != Blocks::BlockEventType::LOCATION) {
                if (const auto now = AsOfNow(player, entry))
                    data.blockobjects.push_back(Inhabitant(*now, {area, block}));
                continue;
            }
            data.eventlocations.push_back(PlaceIn(entry));
            data.eventlocations.back().active &= !IsGathered(player, Growing(area, block, entry.UniqueID));
            if (entry.EventType == enum_event_type::warppost)
                AddPost(data.blockobjects, entry, {area, block});
        }
        for (const auto& one : players.raidBoss)
            if (const auto& there = one.baseinformatin.position; there.areacode == area && there.blockid == block)
                data.blockobjects.push_back(one);
        return data;
    }
    static eventlocation_struct PlaceIn(const Blocks::BlockEventData& entry) {
        eventlocation_struct place;
        place.eventlocid = static_cast<std::uint32_t>(entry.UniqueID);
        place.type = static_cast<std::uint32_t>(entry.BlockRectType);
        place.position = PositionOf(entry);
        place.scale = {entry.Scale.x, entry.Scale.y, entry.Scale.z};
        place.active = entry.IsActive;
        place.locationtype = static_cast<std::uint32_t>(entry.EventType);
        place.typeargs = entry.Arguments();
        return place;
    }
    gametime_struct CalendarOf(const Player& player) const {
        gametime_struct calendar;
        calendar.servertime = players.CalendarOf(player);
        calendar.minuterate = kGameMinute;
        return calendar;
    }

    // ---- Coming, and going elsewhere

    // A monster that the player has fought stays away for a while, and so does one on whom he would stand.
    static constexpr std::chrono::seconds kAbsence{20};
    static bool IsNear(const blockobject_struct& one, const Place& here) {
        constexpr float kNear = 5;
        const auto& there = one.baseinformatin.position.position;
        return std::hypot(there.x - here.position.x, there.z - here.position.z) < kNear;
    }
    static bool IsAway(const Player& player, const blockobject_struct& one) {
        const auto fought = player.fought.find(one.baseinformatin.objectid);
        return fought != player.fought.end() && SteadyClock::now() < fought->second + kAbsence;
    }
    // Those are there again: whoever leads him to monsters goes by it.
    static void Forget(Player& player, const std::vector<blockobject_struct>& back) {
        for (const auto& one : back)
            player.fought.erase(one.baseinformatin.objectid);
    }
    void HideFought(area_data_struct& area, Player& player, const Place& here) {
        std::vector<blockobject_struct> hidden;
        for (auto& block : area.blocks) {
            std::erase_if(block.blockobjects, [&](const blockobject_struct& one) {
                const bool isHere = block.blockid == here.block;
                const bool isGone = (one.baseinformatin.type == enum_baseobject_type::monstercharacter && isHere &&
                                     IsNear(one, here)) ||
                                    IsAway(player, one);
                if (isGone && isHere)
                    hidden.push_back(one);
                return isGone;
            });
            Forget(player, block.blockobjects);
        }
        for (const blockobject_struct& one : hidden)
            if (IsNear(one, here)) {
                auto& fought = player.fought[one.baseinformatin.objectid];
                fought = std::max(fought, SteadyClock::now());
            }
        if (!hidden.empty())
            BringBack(player.id, visits_[player.id], hidden, kAbsence);
    }
    // While he is still there, and has made room for them.
    void BringBack(std::uint32_t id, std::uint32_t visit, const std::vector<blockobject_struct>& hidden,
                   std::chrono::seconds absence) {
        After(static_cast<double>(absence.count()), [=, this] {
            for (Player* player : players.InField()) {
                if (player->id != id || visits_[id] != visit)
                    continue;
                std::vector<blockobject_struct> back, waiting;
                for (const auto& one : hidden)
                    (IsNear(one, PlaceOf(*player)) || IsAway(*player, one) ? waiting : back).push_back(one);
                Forget(*player, back);
                if (!back.empty())
                    player->sender.A2C_block_pop_object(back);
                if (!waiting.empty())
                    BringBack(id, visit, waiting, std::chrono::seconds(5));
            }
        });
    }
    void OnEntry(Player& player) {
        stroller_.Begin();
        if (!players.calendarBegan) {  // his day has gone on since he was here last
            if (const auto before = player.belongings.flags[OwnFlags::kHour][0])
                players.calendarBegan = static_cast<std::uint64_t>(before);
            else
                BeginDay(8);
        }
        if (!player.isFighting)  // else he comes back to his battle
            EnterArea(player);
    }
    // Whoever fights or is at cards asks for his place once he is back.
    void ShowPlace(Player& player) {
        if (player.isInField && !player.isFighting)
            EnterArea(player);
    }
    // Whoever arrives where another player stands, or is about to, comes beside him.
    void MakeRoom(const Player& player) {
        constexpr float kStep = 1.4f, kBody = 0.8f;
        Place& place = PlaceOf(player);
        const vector3_direction_struct wanted = place.position;
        const float angle = static_cast<float>(wanted.direction) / 57.2958f;
        const auto isTaken = [&](const Player* other) {
            const Place& there = PlaceOf(*other);
            return other != &player && other->channel == player.channel && there.area == place.area &&
                   there.block == place.block &&
                   std::hypot(there.position.x - place.position.x, there.position.z - place.position.z) < kBody;
        };
        const auto others = players.InField();
        for (int turn = 1; std::ranges::any_of(others, isTaken); ++turn) {
            const float aside = kStep * static_cast<float>(turn % 2 ? (turn + 1) / 2 : -turn / 2);
            place.position.x = wanted.x + aside * std::cos(angle);
            place.position.z = wanted.z - aside * std::sin(angle);
            place.position.y = Ground::HeightAt(place.area, place.block, place.position.x, place.position.z, wanted.y);
        }
    }
    void EnterArea(Player& player) {
        const Place& place = PlaceOf(player);
        Leave(player);
        MakeRoom(player);
        std::erase_if(changed_, [&](const auto& entry) { return entry.first == player.id; });
        stories_.erase(player.id);
        player.area = place.area;
        player.block = place.block;
        NoteHour(player);
        area_data_struct area;
        area.code = place.area;
        area.areaid = 1;
        for (std::uint32_t block = 1; block <= (HasGate(place.area) ? kBlocks : 1); ++block)
            area.blocks.push_back(BlockOf(place.area, block, player));
        enigma_area_initialize_struct enigma;
        war_area_initialize_struct war;
        if (player.enigma)
            players.OnEnterEnigma.Raise(player, area, enigma);
        else if (player.war)
            players.OnEnterWar.Raise(player, area, war);
        HideFought(area, player, place);
        field_menu_struct menu;
        menu.mode = players.MenuModeOf(player);
        if (player.enigma)
            player.sender.A2C_enigma_area_initialize(menu, area, SelfOf(player), OthersOf(player), CalendarOf(player),
                                                     enigma);
        else if (player.war)
            player.sender.A2C_war_area_initialize(menu, area, SelfOf(player), OthersOf(player), CalendarOf(player),
                                                  war);
        else
            player.sender.A2C_area_initialize(menu, area, SelfOf(player), OthersOf(player), CalendarOf(player));
    }
    // `goal` is the place there at which he arrives; 0: where everybody does.
    static vector3_direction_struct Arrival(const Spot& where, std::uint64_t goal, vector3_direction_struct usual) {
        const auto place = goal ? Blocks::FindPlace(where.area, where.block, goal) : std::nullopt;
        if (place)
            return PositionOf(*place);
        usual.y = Ground::HeightAt(where.area, where.block, usual.x, usual.z, usual.y);
        return usual;
    }
    void EnterBlock(Player& player, std::uint32_t block, std::uint64_t goal = 0) {
        Leave(player);
        Place& place = PlaceOf(player);
        player.block = place.block = block;
        place.position = Arrival(place, goal, {-10, 1, -2.5f, 90});  // before the bridge
        MakeRoom(player);
        const auto there = BlockOf(place.area, block, player);
        Forget(player, there.blockobjects);
        player.sender.A2C_block_change(there, SelfOf(player), OthersOf(player));
    }
    void Leave(const Player& player) {
        ++visits_[player.id];
        if (!present_.erase(player.id))
            return;
        for (Player* other : Neighbours(player)) {
            other->sender.A2C_block_remove_object(player.ObjectId());
            for (const std::uint32_t fellow : fellows_[player.id])
                other->sender.A2C_block_remove_object(Player::ObjectIdOf(fellow));
        }
    }
    void OnAreaBuilt(Player& player) { Arrive(player); }
    void OnBlockBuilt(Player& player) { Arrive(player); }
    void Arrive(Player& player) {
        present_.insert(player.id);
        player.area = PlaceOf(player).area;
        player.block = PlaceOf(player).block;
        Settle(player);
        if (const bool isTold = std::exchange(player.isToldOnArrival, false); !isTold || !player.told)
            player.sender.A2C_screen_fade_in(0);
        TellLimit(player);
        if (const auto others = OthersOf(player); !others.empty())
            player.sender.A2C_area_pop_player(others);  // some have come while his client was building
        if (IsWhereOneStrolls(player))
            stroller_.TellOfFight(player);
        for (Player* other : Neighbours(player))
            other->sender.A2C_area_pop_player({AnotherOf(player)});
        AwaitFellows(player);
    }
    void NotePresence() {
        constexpr auto kChangeOfServers = std::chrono::seconds(3);  // meanwhile nobody is away
        const auto now = SteadyClock::now(), before = std::exchange(lastLook_, now);
        for (Player* player : players.Connected())
            if (std::exchange(playing_[player->id], now) != before)
                TellOthersOf(*player);  // also of who was on his way when they came themselves
        std::erase_if(playing_, [&](const auto& entry) {
            const bool isGone = now > entry.second + kChangeOfServers;
            if (isGone)
                TellOthersOf(players.Find(entry.first));
            return isGone;
        });
    }
    // Who is no more connected has left without a word.
    void OnFrame() override {
        NotePresence();
        const auto connected = players.InField();
        std::vector<const Player*> regrouping;
        for (const std::uint32_t id : std::set<std::uint32_t>(present_)) {
            const Player& player = players.Find(id);
            if (!Contains(connected, &player))
                Leave(player);
            else if (fellows_[id] != player.FellowsHere())
                regrouping.push_back(&player);
        }
        for (const Player* player : regrouping)  // all of them first: some may go on with another player
            PartWithFellows(*player);
        for (const Player* player : regrouping)
            Regroup(*player);
    }

    // ---- Whom nobody plays, and who travel with a player

    // To his right and left, and a little behind him, so that he sees where he goes.
    static Place Beside(Place place, std::size_t turn) {
        constexpr float kAside = 1.3f, kBehind = 1.1f;
        auto& at = place.position;
        const float angle = static_cast<float>(at.direction) / 57.2958f;
        const float right = turn % 2 ? -kAside : kAside, back = kBehind * static_cast<float>(1 + turn / 2);
        at.x += right * std::cos(angle) - back * std::sin(angle);
        at.z -= right * std::sin(angle) + back * std::cos(angle);
        at.y = Ground::HeightAt(place.area, place.block, at.x, at.z, at.y);
        return place;
    }
    std::vector<field_another_playerinformation_struct> FellowsOf(const Player& player) {
        std::vector<field_another_playerinformation_struct> all;
        for (const std::uint32_t fellow : fellows_[player.id])
            all.push_back(ResidentAt(*FindResident(fellow), Beside(PlaceOf(player), all.size())));
        return all;
    }
    void PartWithFellows(const Player& player) {
        for (const std::uint32_t fellow : fellows_[player.id])
            if (!Contains(player.fellows, fellow))
                for (Player* one : players.Around(player))
                    one->sender.A2C_block_remove_object(Player::ObjectIdOf(fellow));
    }
    void Regroup(const Player& player) {
        fellows_[player.id] = player.FellowsHere();
        for (Player* one : players.Around(player))
            one->sender.A2C_area_pop_player(FellowsOf(player));
        LeadFellows(player);  // whoever was in sight already comes over
    }
    void LeadFellows(const Player& player) {
        std::vector<blockobject_position_struct> steps;
        for (const std::uint32_t fellow : fellows_[player.id])
            steps.push_back({Player::ObjectIdOf(fellow), Beside(PlaceOf(player), steps.size()).position});
        if (!steps.empty())
            for (Player* one : players.Around(player))
                one->sender.A2C_block_update_position(steps);
    }
    // He has just come. They come, too, or stay where they were.
    void AwaitFellows(Player& player) {
        const auto before = std::exchange(fellows_[player.id], {});
        if (!before.empty() && !player.fellows.empty() && player.FellowsHere().empty())
            SayToFellow(players, player, player.fellows.front(), "I'd rather wait outside. Take care!");
    }

    // ---- Walking

    bool Stand(Player& player, const vector3_direction_struct& position) {
        if (!std::isfinite(position.x + position.y + position.z))
            return false;
        PlaceOf(player).position = position;
        Settle(player);
        LeadFellows(player);
        return true;
    }
    void OnPosition(Player& player, const vector3_direction_struct& position) {
        if (Stand(player, position))
            for (Player* other : Neighbours(player))
                other->sender.A2C_block_update_position({{player.ObjectId(), position}});
    }
    void OnStop(Player& player, std::uint32_t objectId, const vector3_direction_struct& position) {
        if (objectId == player.ObjectId() && Stand(player, position))
            for (Player* other : Neighbours(player))
                other->sender.A2C_block_move_stop({{objectId, position}});
    }
    // His own client shows it by itself.
    void OnEmotion(Player& player, std::uint32_t, std::uint32_t emotion, std::uint32_t towards) {
        for (Player* other : Neighbours(player))
            other->sender.A2C_blockobject_emotion(player.ObjectId(), emotion, towards);
    }

    // ---- Who strolls about

    bool IsWhereOneStrolls(const Player& player) {
        const Place& place = PlaceOf(player);
        return place.area == stroller_.Place().area && place.block == stroller_.Place().block && player.channel == 1 &&
               !players.IsTravelling(kStroller.id);
    }
    void TellOfStroller(const Stroller::Tell& tell) {
        for (Player* player : players.InField())
            if (present_.contains(player->id) && IsWhereOneStrolls(*player))
                tell(*player);
    }
    void ShowStroller(Player& player) { player.sender.A2C_area_pop_player({Strolling()}); }
    field_another_playerinformation_struct Strolling() {
        auto one = ResidentAt(kStroller, {stroller_.Place()});
        one.displayinfo.pilotmode = enum_autopilot_mode::material;
        return one;
    }
    void EndStroll() { stroller_.End(); }
    void ShowFight(std::istream& rest) {
        double seconds = 0;
        rest >> seconds;
        stroller_.Fight(seconds);
        players.fray = {stroller_.Place().area, stroller_.Place().block, Stroller::kMonster};
        After(seconds, [this] { players.fray.reset(); });
    }

    // ---- Meeting something

    void OnRectTouch(Player& player, std::uint32_t, std::uint32_t rectId) {
        const Place& here = PlaceOf(player);
        const auto gate = Blocks::FindPlace(here.area, here.block, rectId);
        if (gate && gate->EventType == enum_event_type::material)
            return Gather(player, *gate);
        if (gate && gate->EventType == enum_event_type::warppost)
            return FindPost(player);
        if (!gate || gate->BlockID <= 0)
            return;
        const auto block = static_cast<std::uint32_t>(gate->BlockID);
        const auto goal = static_cast<std::uint64_t>(gate->DestinationID);
        if (gate->EventType == enum_event_type::blockmove)
            EnterBlock(player, block, goal);
        else if (gate->EventType == enum_event_type::areamove && gate->AreaID > 0)
            Travel(player, static_cast<std::uint32_t>(gate->AreaID), block, goal);
    }
    // Everybody knows the posts of first blocks and of events; those behind them have to be found.
    static bool IsKnown(Player& player, const NorwendData::WarpPointData& point) {
        return point.ignoreOpenFlag || point.areaBlockId == 1 || player.belongings.flags[OwnFlags::kPosts][point.id];
    }
    void FindPost(Player& player) {
        const Place& here = PlaceOf(player);
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (point->worldAreaCode == here.area && point->areaBlockId == here.block && !IsKnown(player, *point)) {
                player.belongings.flags[OwnFlags::kPosts][point->id] = 1;
                player.sender.A2C_open_warppost(point->id, kWarpMana);
            }
    }
    void OnWarp(Player& player, std::uint32_t warpPointId) {
        const auto point = WorldTables().WarpPointTable.Find(warpPointId);
        if (!point) {
            player.sender.A2C_response_areamove(enum_result_state::error_invalid);
            return;
        }
        player.enigma = 0;  // whoever goes away that way has left them
        player.war = false;
        Travel(player, point->worldAreaCode, point->areaBlockId);
    }
    static Ptr<const NorwendData::EliteDungeonData> TowerIn(std::uint32_t area) {
        return Norwend::Zoz::FirstRow(WorldTables().EliteDungeonTable, &NorwendData::EliteDungeonData::locationCode,
                                      area);
    }
    // It opens nothing outside: coming back costs mana again.
    static void TakeKey(Player& player, std::uint64_t key) {
        std::erase_if(player.boosts, [=](const auto& boost) { return boost.from_item_code == key; });
        player.sender.A2C_notify_update_boost(player.boosts);
    }
    void Travel(Player& player, std::uint32_t area, std::uint32_t block, std::uint64_t goal = 0) {
        const auto tower = TowerIn(PlaceOf(player).area);
        Leave(player);
        if (area != PlaceOf(player).area && !player.enigma && !player.war)
            PlaceOf(player).before.reset();  // he has left a dungeon by himself
        player.timeAhead = 0;                // a story's hour is that of its place
        PlaceOf(player).area = area;
        PlaceOf(player).block = block;
        PlaceOf(player).position = Arrival(PlaceOf(player), goal, {0, 1, -3, 0});
        ShowPlace(player);
        if (tower && !TowerIn(area))
            TakeKey(player, tower->buffItemCode);
    }
    // Whoever is stuck arrives anew. Developers let things grow again: "material reset AREA".
    void OnCommand(Player& player, const std::string& text) {
        if (text == "esc")
            Travel(player, PlaceOf(player).area, PlaceOf(player).block);
        if (const DeveloperCommand command(text); command.Is("material reset", 1))
            std::erase_if(player.belongings.flags[OwnFlags::kGathered],
                          [area = command.Number(0)](const auto& entry) { return entry.first >> kAreaShift == area; });
    }

    // ---- What grows there. Who has gathered something finds it again some minutes later.

    static constexpr int kAreaShift = 40, kBlockShift = 32;
    static std::uint64_t Growing(std::uint32_t area, std::uint32_t block, std::uint64_t place) {
        return std::uint64_t{area} << kAreaShift | std::uint64_t{block} << kBlockShift | place;
    }
    static bool IsGathered(Player& player, std::uint64_t growing) {
        constexpr std::int64_t kGrowth = 5 * 60 * 1000;
        const auto& all = player.belongings.flags[OwnFlags::kGathered];
        const auto found = all.find(growing);
        const std::int64_t since = found == all.end() ? kGrowth : static_cast<std::int64_t>(Now()) - found->second;
        return 0 <= since && since < kGrowth;  // below 0: somebody has set the clock back
    }
    void Gather(Player& player, const Blocks::BlockEventData& place) {
        const Place& here = PlaceOf(player);
        const std::uint64_t growing = Growing(here.area, here.block, place.UniqueID);
        const auto row =
            WorldTables().PartialData2->FieldMaterialRewardTable.Find(static_cast<std::uint32_t>(place.TableID));
        if (!row || IsGathered(player, growing))
            return;
        const std::uint32_t count = row->itemCountMax;
        const auto item = WorldTables().StackedItemTable.Find(row->itemCode);
        if (item && player.belongings.CountOf(row->itemCode) + count > static_cast<std::uint32_t>(item->maxCount))
            return player.sender.A2C_failure_get_field_material(enum_result_state::error_inventory_limit_over,
                                                                static_cast<std::uint32_t>(place.UniqueID));
        player.belongings.flags[OwnFlags::kGathered][growing] = static_cast<std::int64_t>(Now());
        player.belongings.Give(row->itemCode, count);
        player.sender.A2C_get_field_material(0, row->itemCode, {count, 0});
        player.sender.A2C_block_eventlocation_active({{static_cast<std::uint32_t>(place.UniqueID), false}});
    }

    // ---- Areas for which one pays, and where nobody stays for long

    void OnPaidWay(Player& player, std::uint32_t code, const StackItems& paid) {
        const auto area = WorldTables().WorldAreaTable.Find(code);
        const std::uint32_t lots =
            area && area->joinItemNum && paid.size() == 1 && paid[0].itemcode == area->joinItemCode
                ? paid[0].count / area->joinItemNum
                : 0;
        if (!lots || lots > area->joinItemLimitLot || !Blocks::RowOf(code, 1) ||
            !player.belongings.Take(paid[0].itemcode, lots * area->joinItemNum))
            return player.sender.A2C_response_areamove_with_cost(enum_result_state::error_less_item, paid);
        player.sender.A2C_response_areamove_with_cost(0, paid);
        Limit(player, code, std::uint64_t{lots} * area->limitTime);
        Lead(player, code);
    }
    void Limit(Player& player, std::uint32_t area, std::uint64_t seconds) {
        constexpr double kABit = 0.1;
        limits_[player.id] = {area, Now() + seconds * 1000};
        After(static_cast<double>(seconds) + kABit, [this, id = player.id] { TellLimit(players.Find(id)); });
    }
    // Also whenever he arrives there: his client forgets it on the way.
    void TellLimit(Player& player) {
        const auto limit = limits_.find(player.id);
        if (limit == limits_.end() || !present_.contains(player.id))
            return;
        const auto [area, end] = limit->second;
        if (area != PlaceOf(player).area)
            return void(limits_.erase(limit));
        player.sender.A2C_notify_area_limit_time(end);
        if (Now() >= end)
            player.sender.A2C_notify_leave_area_limited_time(0);
    }
    // His client says so once he has read it, or after the battle in which he was. That ends first.
    void OnTimeUp(Player& player) {
        const auto limit = limits_.find(player.id);
        if (limit == limits_.end() || Now() < limit->second.second)
            return;
        limits_.erase(limit);
        After(0, [this, id = player.id] { Lead(players.Find(id), 0); });
    }

    void ChangeChannel(Player& player, std::uint32_t channel) {
        Leave(player);
        player.channel = channel;
        ShowPlace(player);
    }
    void Lead(Player& player, std::uint32_t area) {
        Leave(player);
        Place& place = PlaceOf(player);
        if (area && !place.before)
            place.before = place;
        static_cast<Spot&>(place) = area ? Spot{area, 1, {-4, 1, -2.5f, 90}} : place.before.value_or(Spot());
        if (!area)
            place.before.reset();
        ShowPlace(player);
    }
    void OnEliteDungeon(Player& player, std::uint32_t code, std::uint32_t count) {
        const auto dungeon = WorldTables().EliteDungeonTable.Find(code);
        if (!dungeon || !count ||
            !ChangeMana(player.belongings.wagon.mana, -std::int64_t{ManaPrice(players, player, dungeon->mana)} * count))
            return player.sender.A2C_responset_join_elite_dungeon(enum_result_state::error_invalid);
        player.Boost(dungeon->buffItemCode, count);  // else he is asked at once whether he wants to stay
        Travel(player, dungeon->locationCode, 1);
    }
    void OnCandidates(Player& player) {
        std::vector<areamove_candidate_struct> candidates;
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (IsKnown(player, *point))
                candidates.push_back({point->id, kWarpMana});
        player.sender.A2C_response_areamove_candidate_list(candidates);
    }
    // Behind the gate the client asks again.
    void OnAutoMove(Player& player, std::uint32_t area, std::uint32_t block, std::uint32_t location) {
        const Place& here = PlaceOf(player);
        if (const auto gate =
                area == here.area && block != here.block ? Blocks::GateIn(area, here.block) : std::nullopt)
            return player.sender.A2C_show_moveguide(true, {gate->Position.x, gate->Position.y, gate->Position.z});
        for (const auto& one : BlockOf(area, block, player).eventlocations)
            if (one.eventlocid == location)
                return player.sender.A2C_show_moveguide(true, {one.position.x, one.position.y, one.position.z});
        player.sender.A2C_response_failed_automove(0);
    }

    // ---- Lines

    void Move(Player& player) {
        if (HasGate(PlaceOf(player).area))  // else there is no other one
            EnterBlock(player, PlaceOf(player).block % kBlocks + 1);
    }
    void Send(Player& player, std::uint32_t area, std::uint32_t block) {
        if (Blocks::RowOf(area, block))
            Travel(player, area, block);
    }
    void MoveThereAndBack(Player& player) {
        Move(player);
        Move(player);
    }
    void ShowAgain(Player& player) {
        const Place& place = PlaceOf(player);
        const auto inhabitants = BlockOf(place.area, place.block, player).blockobjects;
        std::vector<std::uint32_t> ids;
        for (const auto& one : inhabitants)
            ids.push_back(one.baseinformatin.objectid);
        player.sender.A2C_block_remove_objects(ids);
        player.sender.A2C_block_pop_object(inhabitants);
    }
    void SetWeather(Player& player, std::uint32_t code) { player.sender.A2C_change_special_weather(code); }
    void SetLimit(Player& player, std::uint64_t seconds) {
        Limit(player, PlaceOf(player).area, seconds);
        TellLimit(player);
        constexpr std::uint32_t kCounted = 5;
        for (std::uint32_t left = 1; left <= std::min<std::uint64_t>(seconds, kCounted); ++left)
            After(static_cast<double>(seconds - left), [=, this, counted = &player] {
                if (Contains(players.InField(), counted))
                    Count(*counted, left);
            });
    }
    // The nearest one of those who live there counts the last seconds aloud. Things have no gender.
    void Count(Player& player, std::uint32_t left) {
        const auto& here = PlaceOf(player).position;
        float least = 0;
        std::uint64_t nearest = 0;
        for (const auto& entry : Blocks::In(player.area, player.block)) {
            const auto row = WorldTables().FieldNpcTable.Find(static_cast<std::uint32_t>(entry.TypeID));
            const float distance = std::hypot(entry.Position.x - here.x, entry.Position.z - here.z);
            if (entry.Type != Blocks::BlockEventType::CHARACTER || !row ||
                row->gender == NorwendData::GENDER::UNKNOWN || (nearest && least <= distance))
                continue;
            least = distance;
            nearest = entry.UniqueID;
        }
        if (nearest)
            player.sender.A2C_blockobject_talk(static_cast<std::uint32_t>(nearest), left);
    }
    void ShowAim(Player& player, const std::string& text) { player.sender.A2C_update_information(text); }
    void BringResidents() {
        stroller_.End();
        for (Player* player : players.InField())
            player->sender.A2C_area_pop_player(ResidentsBefore(*player));
    }
    void Boost(Player& player, std::uint64_t code) { player.Boost(code); }
    void Find(Player& player, std::uint64_t code, std::uint32_t count) {
        player.belongings.Give(code, count);
        player.sender.A2C_get_field_material(0, code, {count, 0});
    }
    void BringLuck(Player& player) {
        constexpr std::uint64_t kOre = 2'000'000'001;
        player.belongings.Give(kOre, 20);
        player.sender.A2C_get_field_material(0, kOre, {10, 10});
        constexpr std::uint32_t kFoxesHollow = 1'012;
        player.sender.A2C_open_warppost(kFoxesHollow, kWarpMana);
        const auto goals = Norwend::Zoz::AllRows(WorldTables().AchievementTable);
        achievement_struct goal;
        if (!goals.empty())
            goal.code = goals.front()->code;
        player.sender.A2C_unlock_achievement({goal});
    }
    void ShowMessage(Player& player, const std::string& text) { player.sender.A2C_field_message(text); }
    void ShowNotice(Player& player, const std::string& text) { player.sender.A2C_stasis_message(text); }
    void SwitchPlace(Player& player, std::uint32_t id, bool isHere) {
        player.sender.A2C_block_eventlocation_active({{id, isHere}});
    }
    void ErasePlace(Player& player, std::uint32_t id, std::uint64_t seconds) {
        player.sender.A2C_block_eventlocation_time_erase({{id, Now() + seconds * 1000}});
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

    std::map<std::uint32_t, Place> places_;
    std::map<std::uint32_t, std::pair<std::uint32_t, std::uint64_t>> limits_;  // by player: in which area, until when
    std::map<std::uint32_t, std::uint32_t> visits_;                            // of places, by player
    std::set<std::pair<std::uint32_t, std::uint32_t>> changed_;    // by player: quests whose end he sees already
    std::map<std::uint32_t, Story> stories_;                       // by player
    std::uint32_t signs_ = 0;                                      // that the field can be seen
    std::map<std::uint32_t, SteadyClock::time_point> playing_;     // and when they were connected last
    SteadyClock::time_point lastLook_;                             // at who is
    std::set<std::uint32_t> present_;                              // whose client has built its place
    std::map<std::uint32_t, std::vector<std::uint32_t>> fellows_;  // who is seen beside him, by player
    Stroller stroller_{[this](const Stroller::Tell& tell) { TellOfStroller(tell); },
                       [this](Player& player) { ShowStroller(player); },
                       [this](double seconds, std::function<void()> action) { After(seconds, std::move(action)); }};
};
TOPIC(Field);

}  // namespace LocalWorld
