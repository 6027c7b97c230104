/*
 * Checks the places fighters drive into and the things they pick up, mostly by what the client
 * reports to the server. The handlers append these reports to one string in the order they come,
 * and Told() hands it over and empties it, so a check sees what happened since the last one.
 * Places are made after Begin() by MakePlaces(); MoveTo() then sets a fighter down and runs a
 * frame, in which his coming or going is noticed. Conquest areas also announce their state and
 * owner, which Follow() records.
 */
#include <limits>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleDropItems.h"
#include "battle/norwend/NorwendBattleFieldDropItem.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/WindowIndex.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/enum_norwendbattle_object_status_type.h"
#include "protocol/norwendbattle_damage_notifiy_struct.h"
#include "protocol/norwendbattle_object_destruction_struct.h"
#include "protocol/norwendbattle_team_score.h"
#include "tests/battle/norwend/NorwendBattleGame.h"

using namespace Norwend::Network::mission_protocol;
using State = NorwendBattleConquestAreaState;

// Places and things of the battle between Norwends.
class NorwendPlacesTest : public NorwendBattleGame {
protected:
    static constexpr std::uint32_t kArea = 5, kFirstItem = 300;
    static constexpr std::uint32_t kReload = 1, kHeal = 2, kBuff = 3;  // codes of things

    NorwendPlacesTest() {
        server.receiver.C2T_norwendbattle_recttouch.Add(this, &NorwendPlacesTest::OnTouch);
        server.receiver.C2T_norwendbattle_rectjoin.Add(this, &NorwendPlacesTest::OnJoin);
        server.receiver.C2T_norwendbattle_conquest_joinarea.Add(this, &NorwendPlacesTest::OnJoinArea);
        server.receiver.C2T_norwendbattle_touch_object.Add(this, &NorwendPlacesTest::OnTouchObject);
        battle->onRuningInToDeadZone.Add(this, &NorwendPlacesTest::OnDanger);
    }
    void OnTouch(std::uint32_t object, std::uint32_t place) { Note("touch", object, place); }
    void OnJoin(std::uint32_t object, std::uint32_t place, std::uint32_t joins) {
        Note(joins ? "in" : "out", object, place);
    }
    // The ids arrive in another order than in OnJoin(), but are noted alike, so \"in 100 5\" means
    // object 100 in area 5 for both kinds of place.
    void OnJoinArea(std::uint32_t joins, std::uint32_t area, std::uint32_t object) {
        Note(joins ? "in" : "out", object, area);
    }
    void OnTouchObject(std::uint32_t object, std::uint32_t item) { Note("take", object, item); }
    void OnDanger(bool isInside) { told += isInside ? "danger " : "safe "; }
    void OnState(State now) { state = now; }
    void OnOwner(std::uint32_t before, std::uint32_t now) { Note("from", before, now); }
    // The area has to exist already, so this comes after MakePlaces(). The state is kept in a
    // field and the change of owner goes into told.
    void Follow(NorwendBattleConquestArea& area) {
        area.onStateUpdated.Add(this, &NorwendPlacesTest::OnState);
        battle->onConquestAreaDominated.Add(this, &NorwendPlacesTest::OnOwner);
    }
    void Note(const char* what, std::uint32_t object, std::uint32_t place) {
        told += std::string(what) + " " + std::to_string(object) + " " + std::to_string(place) + " ";
    }
    std::string Told() { return std::exchange(told, {}); }

    static eventlocation_struct PlaceAt(std::uint32_t id, std::uint32_t kind, float x, float z, float size = 10) {
        eventlocation_struct place;
        place.eventlocid = id;
        place.type = 1;
        place.position.x = x;
        place.position.z = z;
        place.scale = {size, size, size};
        place.active = true;
        place.locationtype = kind;
        return place;
    }
    void MakePlaces(std::vector<eventlocation_struct> places) {
        Run(battle->Areas->InitializeEventLocation(std::move(places)));
        battle->onRuningInToDeadZone.Add(this, &NorwendPlacesTest::OnDanger);
    }
    void MoveTo(std::uint32_t object, float x, float z, float y = 0) {
        Find(object)->BattleData->GetObject().SetPosition({x, y, z});
        Step();
    }

    // Things come by the same message as monsters, and the attribute type tells them apart. They
    // start at a height of 1 and have to fall to the ground.
    norwendbattle_npc_struct Item(std::uint32_t id, std::uint32_t code, float x = 0, float z = 0) {
        norwendbattle_npc_struct item;
        item.code = code;
        item.baseinformation.objectid = id;
        item.baseinformation.attributetype = enum_norwendbattle_attribute_type::item;
        item.baseinformation.position = {x, 1, z, 0};
        return item;
    }

    std::string told;
    State state{};
};

TEST_F(NorwendPlacesTest, WhoComesAndGoesIsToldOnce) {
    Begin();
    MakePlaces({PlaceAt(1, enum_event_type::buffarea, 0, -10), PlaceAt(2, enum_event_type::effect, 50, 50)});
    EXPECT_EQ(Told(), "");
    MoveTo(kSelf, 0, -10);
    // The player is object 100. Entering is told as a touch and a joining, and this kind of place
    // also raises the alarm. Staying there for another 0.2 seconds must not repeat it.
    EXPECT_EQ(Told(), "touch 100 1 in 100 1 danger ");
    MoveTo(kFriend, 0, -10);  // others tell that themselves
    Step(0.2f);
    EXPECT_EQ(Told(), "");
    MoveTo(kSelf, 0, -30);
    EXPECT_EQ(Told(), "out 100 1 safe ");
}

TEST_F(NorwendPlacesTest, WhoDrivesOverAPlaceIsNotInIt) {
    Begin();
    MakePlaces({PlaceAt(1, enum_event_type::movestop, 0, -10)});
    // The place is 10 high with its middle at 0, so it reaches up to 5: at 8 he is above it, at 4
    // inside.
    MoveTo(kSelf, 0, -10, 8);
    EXPECT_EQ(Told(), "");
    MoveTo(kSelf, 0, -10, 4);
    EXPECT_EQ(Told(), "touch 100 1 in 100 1 ");
}

// He may come back where he was destroyed, or from one such place straight into another one.
TEST_F(NorwendPlacesTest, WhoeverComesBackInDangerIsWarnedAgain) {
    Begin();
    MakePlaces({PlaceAt(1, enum_event_type::buffarea, 0, 40), PlaceAt(2, enum_event_type::buffarea, 0, -10)});
    const auto& window = OpenWindow(WindowIndex::UINorwendBattleDamageNotifyWindow).GetObject();
    const auto isWarned = [&] { return window.FindDescendant("dangerZoneSprite")->IsActive(); };
    EXPECT_FALSE(isWarned());
    MoveTo(kSelf, 0, -10);
    EXPECT_TRUE(isWarned());
    // First he returns to the place where he fell, then he falls there and returns in the other
    // one. In both cases the warning must go out with his destruction and come back, though he
    // never drove out of a place.
    for (const float z : {-10.0f, 40.0f}) {
        server.sender.T2C_norwendbattle_object_destruction({{kEnemy, kSelf, 0}});
        Step(0.2f);
        EXPECT_FALSE(isWarned());
        auto back = field.norwends[0].baseinformation;
        back.status = enum_norwendbattle_object_status_type::alive;
        back.position = {0, 1, z, 0};
        server.sender.T2C_norwendbattle_update_object({back});
        Step(0.1f);
        MoveTo(kSelf, 0, z);
        EXPECT_TRUE(isWarned()) << z;
    }
    MoveTo(kSelf, 0, 70);
    EXPECT_FALSE(isWarned());
}

TEST_F(NorwendPlacesTest, WhatIsToldWhileTheyAreMadeComesAfterwards) {
    Begin();
    auto early = PlaceAt(1, enum_event_type::buffarea, 0, -10);
    server.sender.T2C_norwendbattle_update_eventlocation({early});
    early.active = false;
    server.sender.T2C_norwendbattle_update_eventlocation({early, PlaceAt(3, enum_event_type::effect, 30, -30)});
    EXPECT_TRUE(battle->Areas->eventLocationList.empty());
    auto nowhere = PlaceAt(4, enum_event_type::effect, std::numeric_limits<float>::quiet_NaN(), 0);
    const auto first = PlaceAt(1, enum_event_type::buffarea, 0, -10);
    // The doubled place counts once, and the one without a valid position is dropped. Place 3,
    // told of earlier, is added, which makes two. The earlier messages apply in their order, so
    // place 1 ends up closed.
    MakePlaces({first, first, nowhere});
    EXPECT_EQ(battle->Areas->eventLocationList.size(), 2u);
    MoveTo(kSelf, 0, -10);
    EXPECT_EQ(Told(), "");  // it has been closed meanwhile
    server.sender.T2C_norwendbattle_update_eventlocation({first});
    Step();
    EXPECT_EQ(Told(), "touch 100 1 in 100 1 danger ");
    server.sender.T2C_norwendbattle_update_eventlocation({early});
    EXPECT_EQ(Told(), "out 100 1 safe ");
}

TEST_F(NorwendPlacesTest, AnAreaIsRoundAndEndlesslyHigh) {
    AddMonster(kMonster, 10, {50, 1, 10, 0});
    AddMonster(kMonster + 1, 10, {52, 1, 10, 0}, 9);
    Begin();
    MakePlaces({PlaceAt(kArea, enum_event_type::conquestarea, 0, -10, 10)});
    // Inside, as 9.9 is less than the radius of 10 and the height of 30 doesn't matter. Later (8,
    // -2) is 8 off on both axes, which a square would still hold, but its distance of 11.3 is
    // outside the circle.
    MoveTo(kSelf, 9.9f, -10, 30);
    MoveTo(kMonster, 0, -10);
    MoveTo(kMonster + 1, 0, -10);  // another client runs it
    EXPECT_EQ(Told(), "in 100 5 in 200 5 ");
    MoveTo(kSelf, 8, -2);
    EXPECT_EQ(Told(), "out 100 5 ");
    server.sender.T2C_norwendbattle_object_destruction({{kSelf, kMonster, 0}});
    Step();
    EXPECT_EQ(Told(), "out 200 5 ");
}

TEST_F(NorwendPlacesTest, AnAreaTellsWhoHoldsIt) {
    Begin();
    MakePlaces({PlaceAt(kArea, enum_event_type::conquestarea, 0, -10)});
    const auto area = battle->Areas->FindConquestArea(kArea);
    ASSERT_TRUE(area);
    Follow(*area);
    norwendbattle_conquest_conquestarea_information info;
    info.areaid = kArea;
    info.teams = {{1, {kSelf}}, {2, {kEnemy}}};
    // Returns what the area announced last. If a message brings no announcement, this is still the
    // state from the one before.
    const auto stateBy = [&](std::uint32_t owner, std::uint32_t advantage) {
        info.ownerteamid = owner;
        info.advantageteamid = advantage;
        server.sender.T2C_norwendbattle_conquest_joinarea_notify(info);
        return state;
    };
    EXPECT_EQ(stateBy(0, 0), State::Standing);
    EXPECT_EQ(stateBy(0, 1), State::AdvantageBlue);
    EXPECT_EQ(stateBy(1, 2), State::AdvantageRed);
    EXPECT_EQ(area->InvaderTeamId, 2u);
    // Team 2 has left, so its claim is over and the player's team holds the area undisputed.
    info.teams.pop_back();
    EXPECT_EQ(stateBy(1, 1), State::Blue);  // the owner is no invader
    EXPECT_EQ(stateBy(1, 0), State::Idle);
    info.ownerteamid = 2;
    server.sender.T2C_norwendbattle_conquest_conquestarea_notify(10, info);
    EXPECT_EQ(state, State::Red);
    EXPECT_TRUE(area->IsBlocked());
    EXPECT_EQ(Told(), "from 1 2 ");
    info.areaid = 77;  // an unknown one
    // Red is left from the message before, which shows that nothing was announced for the unknown
    // area.
    EXPECT_EQ(stateBy(1, 1), State::Red);
}

// Who joins a battle is told how it was when he set out.
TEST_F(NorwendPlacesTest, WhatIsTakenOnTheWayThereBelongsToItsNewOwner) {
    field.teamdatas = {{1, 4}, {2, 6}};
    Begin();
    norwendbattle_conquest_conquestarea_information before, other, taken;
    before.areaid = taken.areaid = kArea;
    before.ownerteamid = 1;
    taken.ownerteamid = taken.advantageteamid = 2;
    other.areaid = kArea + 1;
    other.ownerteamid = 1;
    other.teams = {{2, {kEnemy}}};
    // This arrives before the areas are made and is newer than what SetOwners() brings below. It
    // has to be kept and to win, so the area is red and not blue. The score works alike: team 2
    // has 11 instead of 6, team 1 keeps its 4.
    server.sender.T2C_norwendbattle_conquest_conquestarea_notify(10, taken);
    server.sender.T2C_norwendbattle_update_score({{2, 11}});
    MakePlaces({PlaceAt(kArea, enum_event_type::conquestarea, 0, -10),
                PlaceAt(kArea + 1, enum_event_type::conquestarea, 30, -10)});
    Follow(*battle->Areas->FindConquestArea(kArea + 1));
    battle->Areas->SetOwners({before, other});
    EXPECT_EQ(battle->Areas->FindConquestArea(kArea)->CurrentState(), State::Red);
    EXPECT_EQ(battle->Areas->FindConquestArea(kArea + 1)->CurrentState(), State::Blue);
    // An enemy stands in the area of the player's team, so Standing is announced, while
    // CurrentState() still answers with the owner's colour.
    EXPECT_EQ(state, State::Standing);
    EXPECT_EQ(battle->Round->SelfTeamScore(), 4u);
    EXPECT_EQ(battle->Round->EnemyTeamScore(), 11u);
}

TEST_F(NorwendPlacesTest, AClosedAreaCountsNobody) {
    Begin();
    auto place = PlaceAt(kArea, enum_event_type::conquestarea, 0, -10);
    MakePlaces({place});
    MoveTo(kSelf, 0, -10);
    Told();
    place.active = false;
    server.sender.T2C_norwendbattle_update_eventlocation({place});
    EXPECT_EQ(Told(), "out 100 5 ");
    // He still stands there, but a closed area must not count him in again. Once it reopens, he is
    // told without having moved.
    Step(0.2f);
    EXPECT_EQ(Told(), "");
    place.active = true;
    server.sender.T2C_norwendbattle_update_eventlocation({place});
    Step();
    EXPECT_EQ(Told(), "in 100 5 ");
}

TEST_F(NorwendPlacesTest, ThingsComeOneAFrameAndFall) {
    Begin();
    // Of six entries two are left: 302 has an unknown code, 301 comes twice, 0 is no valid id, and
    // 303 is removed while it still waits for its turn.
    server.sender.T2C_norwendbattle_pop_norwendobject({}, {Item(300, kBuff), Item(301, kBuff, 5, -30), Item(302, 99),
                                                           Item(301, kBuff), Item(0, kBuff), Item(303, kBuff)});
    server.sender.T2C_norwendbattle_removeobject({303});  // somebody was quicker
    const auto& items = battle->DropItems->FieldDropItems;
    Step();
    EXPECT_EQ(items.size(), 1u);
    Step();
    EXPECT_EQ(items.size(), 2u);
    Step(4);
    EXPECT_EQ(items.size(), 2u);
    EXPECT_NEAR(items.Get(301)->GetObject().Position().y, 0, 0.01f);
}

TEST_F(NorwendPlacesTest, ThingsThatLieThereAlreadyAreSeen) {
    field.npcs = {Item(300, kBuff), Item(301, kBuff, 5, -30)};
    Begin();
    EXPECT_EQ(battle->DropItems->FieldDropItems.size(), 2u);
}

TEST_F(NorwendPlacesTest, AThingIsAskedForOnceItCanBeTaken) {
    Begin();
    server.sender.T2C_norwendbattle_pop_norwendobject({}, {Item(300, kBuff, 0, -20), Item(301, kHeal, 1, -20)});
    // A thing can be taken about two seconds after it came: nothing is asked for at 1.8, but at
    // 2.2 it is.
    Step(1.8f);
    EXPECT_EQ(Told(), "");
    Step(0.4f);
    EXPECT_EQ(Told(), "take 100 300 ");  // nobody needs healing
    server.sender.T2C_norwendbattle_update_damage_notify({{kSelf, kEnemy, 1, vector4_struct(), 500, 500}});
    Step();
    EXPECT_EQ(Told(), "take 100 301 ");
    // A request without an answer is repeated after about five seconds. The first was made near
    // 2.0 and the second near 2.2, so both are silent until 6.7 and asked again by 7.3. Of the ids
    // removed next, the repeated 300 and the unknown 888 must do no harm.
    Step(4.5f);
    EXPECT_EQ(Told(), "");
    Step(0.6f);
    EXPECT_EQ(Told(), "take 100 300 take 100 301 ");
    server.sender.T2C_norwendbattle_removeobject({300, 300, 888});
    Step(7);
    EXPECT_EQ(battle->DropItems->FieldDropItems.size(), 1u);
    EXPECT_EQ(Told(), "take 100 301 ");
}

TEST_F(NorwendPlacesTest, TooManyThingsAreLeftOut) {
    Begin();
    // Things appear one a frame, so there is a step after each. They lie far from the player, so
    // he takes none, and after twelve arrivals no more than ten are there.
    for (std::uint32_t id = 0; id < 12; ++id) {
        server.sender.T2C_norwendbattle_pop_norwendobject({}, {Item(kFirstItem + id, kBuff, 50, 50)});
        Step();
    }
    EXPECT_EQ(battle->DropItems->FieldDropItems.size(), 10u);
}
