#include <cmath>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Blocks.h"
#include "localworld/Fellows.h"
#include "localworld/FieldBlocks.h"
#include "localworld/FieldPeople.h"
#include "localworld/FoughtMonsters.h"
#include "localworld/Ground.h"
#include "localworld/Residents.h"
#include "localworld/Stroller.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/block_move_stop_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enum_event_type.h"
#include "protocol/field_menu_struct.h"
#include "protocol/gametime_struct.h"
#include "protocol/war_area_initialize_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The open field: areas of two blocks each with a gate between them, villagers and monsters, and whoever else is
// connected. The server only tells of it; who walks where is the clients' own affair.
class Field : public Topic {
public:
    explicit Field(Players& players) : Topic(players, "field") {
        On(&DispatcherServer::C2A_request_initialize_data, &Field::OnEntry);
        On(&DispatcherServer::C2A_end_area_initialize, &Field::Arrive);
        On(&DispatcherServer::C2A_end_block_change, &Field::Arrive);
        On(&DispatcherServer::C2A_block_recttouch, &Field::OnRectTouch);
        On(&DispatcherServer::C2A_request_automove, &Field::OnAutoMove);
        On(&DispatcherServer::C2A_block_update_position, &Field::OnPosition);
        On(&DispatcherServer::C2A_request_move_stop, &Field::OnStop);
        On(&DispatcherServer::C2A_request_blockobject_emotion, &Field::OnEmotion);
        On(&DispatcherServer::C2A_request_change_autopilot_mode, &Field::OnPilot);
        On(&DispatcherServer::debugcommand, &Field::OnCommand);
        players.OnLead.Add(this, &Field::Lead);
        players.OnTravel.Add(this, &Field::Travel);
        players.OnChannel.Add(this, &Field::ChangeChannel);
        LineForAll("move", "everybody comes to the other block", &Field::Move);
        LineForAll("visit AREA BLOCK", "everybody comes there", &Field::Visit);
        LineForAll("jump", "everybody comes to the other block and back, in one breath", &Field::MoveThereAndBack);
        LineForAll("again", "who stands in a block goes, and is there again at once", &Field::ShowAgain);
        Line("fight SECONDS", "the one who strolls about fights the monster there", &Field::ShowFight);
        Line("alone", "nobody strolls about", &Field::EndStroll);
        Line("company", "those whom nobody plays come to everybody", &Field::BringResidents);
    }

private:
    using Place = Whereabouts::Place;
    Place& PlaceOf(const Player& player) { return players.whereabouts.Of(player); }
    std::vector<Player*> Neighbours(const Player& player) { return players.whereabouts.Neighbours(player); }

    // In dungeons only monsters live, and a guard who knows the way out.
    static bool HasGate(std::uint32_t area) { return !Blocks::IsDungeon(area); }
    // Whoever leaves the game in a dungeon or a battle begins the next time where he came from.
    void Settle(Player& player) {
        const Place& place = PlaceOf(player);
        if (!place.before && HasGate(place.area))
            player.home = place;
    }

    // ---- What his client builds

    void OnEntry(Player& player) {
        stroller_.Begin();
        if (!player.isFighting)  // else he comes back to his battle
            EnterArea(player);
    }
    // Whoever fights or is at cards asks for his place once he is back.
    void ShowPlace(Player& player) {
        if (player.isInField && !player.isFighting)
            EnterArea(player);
    }
    void EnterArea(Player& player) {
        const Place& place = PlaceOf(player);
        Leave(player);
        players.whereabouts.MakeRoom(player);
        player.area = place.area;
        player.block = place.block;
        players.OnEnterArea.Raise(player);
        area_data_struct area;
        area.code = place.area;
        area.areaid = 1;
        for (std::uint32_t block = 1; block <= (HasGate(place.area) ? kBlocks : 1); ++block)
            area.blocks.push_back(BlockFor(players, player, place.area, block));
        enigma_area_initialize_struct enigma;
        war_area_initialize_struct war;
        if (player.enigma)
            players.OnEnterEnigma.Raise(player, area, enigma);
        else if (player.isInWar)
            players.OnEnterWar.Raise(player, area, war);
        foughtMonsters_.Hide(area, player);
        field_menu_struct menu;
        menu.mode = players.MenuModeOf(player);
        const gametime_struct calendar{.servertime = players.CalendarOf(player), .minuterate = kGameMinute};
        const auto self = SelfOf(players, player);
        const auto others = OthersOf(player);
        if (player.enigma)
            player.sender.A2C_enigma_area_initialize(menu, area, self, others, calendar, enigma);
        else if (player.isInWar)
            player.sender.A2C_war_area_initialize(menu, area, self, others, calendar, war);
        else
            player.sender.A2C_area_initialize(menu, area, self, others, calendar);
    }
    void EnterBlock(Player& player, std::uint32_t block, std::uint64_t goal = 0) {
        Leave(player);
        Place& place = PlaceOf(player);
        player.block = place.block = block;
        place.position = Arrival(place, goal, {-10, 1, -2.5f, 90});  // before the bridge
        players.whereabouts.MakeRoom(player);
        const auto there = BlockFor(players, player, place.area, block);
        FoughtMonsters::Forget(player, there.blockobjects);
        player.sender.A2C_block_change(there, SelfOf(players, player), OthersOf(player));
    }
    // `goal` is the place there at which he arrives; 0: where everybody does.
    static vector3_direction_struct Arrival(const Spot& where, std::uint64_t goal, vector3_direction_struct usual) {
        const auto place = goal ? Blocks::FindPlace(where.area, where.block, goal) : std::nullopt;
        if (place)
            return PositionOf(*place);
        usual.y = Ground::HeightAt(where.area, where.block, usual.x, usual.z, usual.y);
        return usual;
    }
    std::vector<field_another_playerinformation_struct> OthersOf(const Player& player) {
        std::vector<field_another_playerinformation_struct> others;
        for (const Player* other : Neighbours(player)) {
            others.push_back(AnotherOf(players, *other));
            std::ranges::move(fellows_.Of(*other), std::back_inserter(others));
        }
        if (stroller_.IsSeenBy(player))
            others.push_back(stroller_.Describe());
        return others;
    }

    // ---- Being there, for others too

    void Arrive(Player& player) {
        PlaceOf(player).isBuilt = true;
        player.area = PlaceOf(player).area;
        player.block = PlaceOf(player).block;
        Settle(player);
        if (const bool isTold = std::exchange(player.isToldOnArrival, false); !isTold || !player.told)
            player.sender.A2C_screen_fade_in(0);
        if (const auto others = OthersOf(player); !others.empty())
            player.sender.A2C_area_pop_player(others);  // some have come while his client was building
        stroller_.TellOfFight(player);
        for (Player* other : Neighbours(player))
            other->sender.A2C_area_pop_player({AnotherOf(players, player)});
        fellows_.Await(player);
    }
    void Leave(const Player& player) {
        ++PlaceOf(player).visit;
        if (!std::exchange(PlaceOf(player).isBuilt, false))
            return;
        for (Player* other : Neighbours(player)) {
            other->sender.A2C_block_remove_object(player.ObjectId());
            fellows_.Vanish(player, *other);
        }
    }
    // Who is no more connected has left without a word.
    void OnFrame() override {
        const auto connected = players.InField();
        auto there = players.whereabouts.Built();
        std::erase_if(there, [&](const Player* player) {
            const bool isGone = !Contains(connected, player);
            if (isGone)
                Leave(*player);
            return isGone;
        });
        fellows_.Regroup(there);
    }

    // ---- Going elsewhere

    void OnRectTouch(Player& player, std::uint32_t, std::uint32_t rectId) {
        const Place& here = PlaceOf(player);
        const auto place = Blocks::FindPlace(here.area, here.block, rectId);
        if (!place)
            return;
        players.OnPlace.Raise(player, *place);
        if (place->BlockID <= 0)
            return;
        const auto block = static_cast<std::uint32_t>(place->BlockID);
        const auto goal = static_cast<std::uint64_t>(place->DestinationID);
        if (place->EventType == enum_event_type::blockmove)
            EnterBlock(player, block, goal);
        else if (place->EventType == enum_event_type::areamove && place->AreaID > 0)
            Travel(player, static_cast<std::uint32_t>(place->AreaID), block, goal);
    }
    void Travel(Player& player, std::uint32_t area, std::uint32_t block, std::uint64_t goal) {
        Leave(player);
        Place& place = PlaceOf(player);
        const std::uint32_t from = std::exchange(place.area, area);
        if (area != from && !player.enigma && !player.isInWar)
            place.before.reset();  // he has left a dungeon by himself
        if (area != from)
            player.timeAhead = 0;  // a story's hour is that of its place
        place.block = block;
        place.position = Arrival(place, goal, {0, 1, -3, 0});
        players.OnAreaLeft.Raise(player, from);  // before his client is told what he has there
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
    void ChangeChannel(Player& player, std::uint32_t channel) {
        Leave(player);
        player.channel = channel;
        ShowPlace(player);
    }
    // Whoever is stuck arrives anew.
    void OnCommand(Player& player, const std::string& text) {
        if (text == "esc")
            Travel(player, PlaceOf(player).area, PlaceOf(player).block, 0);
    }

    // ---- Walking

    // Behind the gate the client asks again.
    void OnAutoMove(Player& player, std::uint32_t area, std::uint32_t block, std::uint32_t location) {
        const Place& here = PlaceOf(player);
        if (const auto gate =
                area == here.area && block != here.block ? Blocks::GateIn(area, here.block) : std::nullopt)
            return player.sender.A2C_show_moveguide(true, {gate->Position.x, gate->Position.y, gate->Position.z});
        for (const auto& one : BlockFor(players, player, area, block).eventlocations)
            if (one.eventlocid == location)
                return player.sender.A2C_show_moveguide(true, {one.position.x, one.position.y, one.position.z});
        player.sender.A2C_response_failed_automove(0);
    }
    bool Stand(Player& player, const vector3_direction_struct& position) {
        if (!std::isfinite(position.x + position.y + position.z))
            return false;
        PlaceOf(player).position = position;
        Settle(player);
        fellows_.Follow(player);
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
    void OnPilot(Player& player, std::uint32_t mode) {
        player.pilotMode = mode;
        for (Player* other : Neighbours(player))
            other->sender.A2C_change_autopilot_mode_notify(player.ObjectId(), mode);
    }
    // His own client shows it by itself.
    void OnEmotion(Player& player, std::uint32_t, std::uint32_t emotion, std::uint32_t towards) {
        for (Player* other : Neighbours(player))
            other->sender.A2C_blockobject_emotion(player.ObjectId(), emotion, towards);
    }

    // ---- Lines

    void Move(Player& player) {
        if (HasGate(PlaceOf(player).area))  // else there is no other one
            EnterBlock(player, PlaceOf(player).block % kBlocks + 1);
    }
    void MoveThereAndBack(Player& player) {
        Move(player);
        Move(player);
    }
    void Visit(Player& player, std::uint32_t area, std::uint32_t block) {
        if (Blocks::RowOf(area, block))
            Travel(player, area, block, 0);
    }
    void ShowAgain(Player& player) {
        const Place& place = PlaceOf(player);
        const auto inhabitants = BlockFor(players, player, place.area, place.block).blockobjects;
        std::vector<std::uint32_t> ids;
        for (const auto& one : inhabitants)
            ids.push_back(one.baseinformatin.objectid);
        player.sender.A2C_block_remove_objects(ids);
        player.sender.A2C_block_pop_object(inhabitants);
    }
    void ShowFight(std::istream& rest) {
        double seconds = 0;
        rest >> seconds;
        stroller_.Fight(seconds);
    }
    void EndStroll() { stroller_.End(); }
    void BringResidents() {
        stroller_.End();
        for (Player* player : players.InField())
            player->sender.A2C_area_pop_player(ResidentsBefore(*player));
    }
    // Side by side, some steps before him.
    std::vector<field_another_playerinformation_struct> ResidentsBefore(const Player& player) {
        std::vector<field_another_playerinformation_struct> all;
        for (const auto& resident : kResidents) {
            Spot spot = PlaceOf(player);
            spot.position.x += 1.6f * (static_cast<float>(all.size()) - 1);
            spot.position.z += 3.5f;
            spot.position.y =
                Ground::HeightAt(spot.area, spot.block, spot.position.x, spot.position.z, spot.position.y);
            spot.position.direction = 180;
            all.push_back(ResidentAt(players, resident, spot));
        }
        return all;
    }

    static constexpr std::uint32_t kBlocks = 2;  // of an area with a gate
    const Stroller::After after_ = [this](double seconds, std::function<void()> action) {
        After(seconds, std::move(action));
    };
    Stroller stroller_{players, after_};
    FoughtMonsters foughtMonsters_{players, after_};
    Fellows fellows_{players};
};
TOPIC(Field);

}  // namespace LocalWorld
