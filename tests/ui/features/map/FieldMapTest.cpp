/*
 * Puts people, walls, gates, quests and fog into a simulated field and checks what the map shows
 * of them. The first test takes only the arithmetic between ground and picture. The others enter
 * the field through a fixture, bring objects in by server messages or straight through the block
 * manager's list, and then read either the collected marks or the sprites and labels below a map
 * laid out for the test. Those sprites and labels are brought up to date as frames run, so a few
 * frames have to pass between moving something and looking at its icon.
 */
#include <algorithm>
#include <set>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/MapFog.h"
#include "masterdata/MapInfo.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/quest/QuestInfo.h"
#include "models/quest/QuestModel.h"
#include "protocol/blockobject_struct.h"
#include "protocol/enum_event_type.h"
#include "protocol/quest_list_flag.h"
#include "protocol/quest_order_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/map/UIFieldMap.h"
#include "world/objects/NpcFieldData.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Type = UIFieldMapIconType;

// The scale comes from the longest side, not from the width: 400 / 200 = 2. The ground reaches
// from -40 to 60 in x and from -20 to 30 in z, and x 10, z 0 falls on the middle of the picture at
// (200, 200). So the left edge is 200 - 50 * 2 = 100 and the first row 200 - 20 * 2 = 160.
TEST(MinimapPlaneTest, PlacesComeToThePictureAndBack) {
    NorwendData::MapInfo map;
    map.realMaxSize = 200;
    map.realWidth = 100;
    map.realHeight = 50;
    map.realOriginX = -40;
    map.realOriginZ = -20;
    map.realCenterX = 10;
    const MinimapPlane plane(map, {400, 400});  // two pixels a unit
    EXPECT_EQ(plane.pixels, (Rect{100, 160, 200, 100}));
    EXPECT_EQ(plane.WorldToMiniMap({0, 7, 0}), Vector3(180, 200));
    // Counts as x 60, z -20, the nearest corner of the ground: 180 + 120 = 300 and 200 - 40 = 160.
    EXPECT_EQ(plane.WorldToMiniMap({500, 0, -500}), Vector3(300, 160));  // it stays at the border
    // Here nothing is held back: 180 + 140 = 320 and 200 - 60 = 140, both outside the rectangle of
    // the map.
    EXPECT_EQ(plane.WorldToOverScopeMiniMap({70, 0, -30}), Vector3(320, 140));
    // The height of 7 has no place in the picture, so the way back gives 0 for it.
    EXPECT_EQ(plane.MiniMapToOverScopeWorld({180, 200}), Vector3(0, 0, 0));
    // The corner itself belongs to the map, while one pixel to the left of it doesn't.
    EXPECT_TRUE(plane.InMap({100, 160}));
    EXPECT_FALSE(plane.InMap({99, 200}));

    // With every size at zero there is no scale to derive; the plane is then a square of 200
    // pixels in the middle, (550 - 200) / 2 = 175 from each side.
    const MinimapPlane unknown(NorwendData::MapInfo{}, {550, 550});
    EXPECT_EQ(unknown.pixels, (Rect{175, 175, 200, 200}));
}

class FieldMapTest : public FieldGame {
protected:
    FieldMapTest() { Enter(); }
    // Collects the marks anew at each call and needs no map on the screen, so a change to an
    // object can be counted without letting a frame pass.
    static int Count(const std::string& sprite) {
        int count = 0;
        for (const MapMark& mark : FieldMapMarks::Collect(false))
            count += mark.sprite == sprite;
        return count;
    }
};

TEST_F(FieldMapTest, WhoIsThereIsMarkedAsFarAsTheFacilityTells) {
    server.sender.A2C_area_pop_player({records.another});
    server.sender.A2C_block_pop_object(records.villagers);
    server.sender.A2C_block_pop_object(records.monsters);
    Step(2);
    EXPECT_EQ(Count("player"), 1);  // the player himself isn't among them
    EXPECT_EQ(Count("npc"), static_cast<int>(records.villagers.size()));
    EXPECT_EQ(Count("enemy"), 0);  // nobody has a facility here
    // The second argument decides from where on a kind is shown: enemies not yet at 1 but at 2,
    // quests to accept even at 0.
    EXPECT_FALSE(FieldMapMarks::VisibleObj(Type::Enemy, 1));
    EXPECT_TRUE(FieldMapMarks::VisibleObj(Type::Enemy, 2));
    EXPECT_TRUE(FieldMapMarks::VisibleObj(Type::QuestAccept, 0));

    auto* npc = dynamic_cast<NpcFieldData*>(Find(records.villagers[0].baseinformatin.objectid));
    ASSERT_TRUE(npc);
    NorwendData::QuestData quest;
    quest.repeat = true;
    npc->HasDisplayQuest = true;
    // The villager now holds the address of the local quest. A quest that repeats adds a second
    // mark beside the sign for its stage.
    npc->CurrentProgressInfo = {&quest, NpcFieldData::QuestProgressType::ACCEPT};
    EXPECT_EQ(Count("npc_ques1"), 1);
    EXPECT_EQ(Count("repeat"), 1);
    npc->CurrentProgressInfo.QuestProgress = NpcFieldData::QuestProgressType::GET_BOUNTY;
    EXPECT_EQ(Count("npc_ques3"), 1);
    // Must come before the quest goes out of scope, since the fixture and its field outlive the
    // test's body.
    npc->CurrentProgressInfo = {};
}

TEST_F(FieldMapTest, IconsFollowAndGoWithTheirObjects) {
    auto& map = *LoadLayout(ui, "test", "UIFieldMap size=400").Find<UIFieldMap>();
    map.SetMap(1);
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    // Searched afresh each time, as the icon may have gone since the last look; null means that no
    // such sprite is left.
    const auto icon = [&]() -> SceneObject* {
        for (auto* sprite : map.GetObject().FindAllBelow<Sprite>())
            if (sprite->spriteName == std::string("player"))
                return &sprite->GetObject();
        return nullptr;
    };
    const std::uint32_t another = records.another.displayinfo.blockobject.baseinformatin.objectid;
    ASSERT_TRUE(icon());
    Find(another)->GetObject().SetPosition({34, 0, 0});  // an eighth of the map east of its middle
    // The map is 8 * 34 = 272 units wide on 400 pixels, so 34 units are 50 pixels from the middle.
    // At double scale the icon's own position grows to 100.
    Frames(2);
    EXPECT_NEAR(icon()->LocalPosition().x, 50, 1);
    map.SetScale({2, 2, 1});
    Frames(2);
    EXPECT_NEAR(icon()->LocalPosition().x, 100, 1);
    server.sender.A2C_block_remove_object(another);
    Step(0.1f);
    EXPECT_FALSE(icon());
}

TEST_F(FieldMapTest, AWallIsAsLongOnTheMapAsItIs) {
    Norwend::Models::InstanceDungeonModel::Get().CurrentInstanceDungeonData = InstanceDungeonTableHelper::Get(1001);
    const auto wall = Shared<ActiveBlockEventLocation>::Make();
    wall->location.locationtype = enum_event_type::wall;
    wall->location.scale.x = 34;  // an eighth of the map
    wall->rectInfo.gameObj = scene.Root().AddChild("Wall");
    wall->rectInfo.isActive = true;
    // Walls don't arrive as block objects here; the map finds them in this list, with their length
    // in the location's scale and their place in the game object.
    BlockManager::GetInstance()->ActiveEventLocationList.push_back(wall);
    auto& map = *LoadLayout(ui, "test", "UIFieldMap size=400").Find<UIFieldMap>();
    map.isBaseOnMiniMap = true;
    map.SetMap(1);
    for (const float scale : {1.0f, 2.0f}) {
        map.SetScale({scale, scale, 1});
        Frames(2);
        // Kept in a variable because the iterator below points into it.
        const auto sprites = map.GetObject().FindAllBelow<Sprite>();
        const auto bar =
            std::ranges::find(sprites, std::string("wall"), [](auto* one) { return one->spriteName.Get(); });
        ASSERT_NE(bar, sprites.end());
        // 34 of 272 units on 400 pixels are 50, and the bar grows with the scale of the map: 50,
        // then 100.
        EXPECT_NEAR((*bar)->Width(), 50 * scale, 1);
    }
}

// However they lie, and however the map is turned.
TEST_F(FieldMapTest, GatesBearTheNamesOfThePlacesBehindThem) {
    // Puts a gate of the given type at a place and an angle. The arguments name its destination,
    // and their number differs by type: three for a move between blocks, four for one between
    // areas.
    const auto add = [&](std::int32_t type, const std::vector<std::int32_t>& arguments, Vector3 place, float angle) {
        const auto gate = Shared<ActiveBlockEventLocation>::Make();
        gate->location.locationtype = static_cast<std::uint32_t>(type);
        gate->location.typeargs = arguments;
        gate->location.scale.x = 8;
        gate->rectInfo.gameObj = scene.Root().AddChild("Gate");
        gate->rectInfo.gameObj->SetPosition(place);
        gate->rectInfo.gameObj->SetAngles({0, angle, 0});
        BlockManager::GetInstance()->ActiveEventLocationList.push_back(gate);
    };
    add(enum_event_type::blockmove, {2, 0, 0}, {40, 0, 0}, 90);
    add(enum_event_type::areamove, {102, 1, 0, 0}, {-40, 0, 0}, 30);
    auto& map = *LoadLayout(ui, "test", "UIFieldMap size=400").Find<UIFieldMap>();
    map.SetMap(1);
    for (const float turn : {0.0f, 50.0f}) {
        map.GetObject().SetLocalAngles({0, 0, turn});
        Frames(3);
        // A set, since the order in which the labels are found doesn't matter.
        std::set<std::string> names;
        for (const auto* label : map.GetObject().FindAllBelow<Label>())
            if (label->IsShown()) {
                names.insert(label->text);
                // The rotation in the world is compared, not the local one, so a label has to make
                // up for the turn of the map as well as for that of its gate.
                EXPECT_LT(Angle(label->GetObject().Rotation(), Quaternion()), 0.1f) << label->text.Get();
            }
        EXPECT_EQ(names, (std::set<std::string>{"Foxes' Hollow", "Old Harbour"}));
    }
}

TEST_F(FieldMapTest, OnALargerPictureFogAndCirclesCoverTheSameGround) {
    constexpr std::uint32_t kQuest = 6;
    const auto place = Shared<ActiveBlockEventLocation>::Make();
    place->location.eventlocid = 7;
    place->rectInfo.gameObj = scene.Root().AddChild("Place");
    BlockManager::GetInstance()->ActiveEventLocationList.push_back(place);
    // A copy, so that the changes below leave the table as it is. Its locationid of 7 is what ties
    // the quest to the place above.
    NorwendData::QuestData quest = *Tables().QuestTable.Find(kQuest);
    quest.areaCode = 101;
    quest.blockid = 1;
    quest.npcindexid = 0;
    quest.locationid = 7;
    quest.fieldSearchType = 1;
    auto& quests = Norwend::Models::QuestModel::Get();
    quests.InfoDict[kQuest] =
        Shared<Norwend::Models::QuestInfo>::Make(quest_order_struct{kQuest, quest_list_flag::order}, quest);
    quests.ActiveQuestCode = kQuest;
    BlockManager::GetInstance()->Fog->SetupMapFog(1, 101, 1, 0, false);
    // Gives the width of a sprite on the ground instead of on the screen: with 100 units on 200
    // pixels, a sprite of 50 pixels covers 25. A sprite that isn't there gives 0.
    const auto metresOf = [&](const char* layout, const std::string& sprite) {
        auto& map = *LoadLayout(ui, "test", layout).Find<UIFieldMap>();
        map.SetMap(1);
        Frames(2);
        const auto sprites = map.GetObject().FindAllBelow<Sprite>();
        const auto one = std::ranges::find(sprites, sprite, [](auto* other) { return other->spriteName.Get(); });
        const float pixels = one == sprites.end() ? 0 : static_cast<float>((*one)->Width());
        return pixels * map.Plane().ground.width / map.Plane().pixels.width;
    };
    for (const char* sprite : {"circle", "fog"}) {
        const float metres = metresOf("UIFieldMap size=400", sprite);
        // Without this, two missing sprites would agree with each other at 0.
        EXPECT_GT(metres, 0) << sprite;
        EXPECT_NEAR(metresOf("UIFieldMap size=400 ground=660", sprite), metres, 1) << sprite;
    }
    // The model is reached through a static getter and stays after the test, so the entry made
    // from the local quest is taken out.
    quests.InfoDict.Clear();
}

// Where they stand too close together, only some are named until the map is larger.
TEST_F(FieldMapTest, PeopleAreNamedWhereThereIsRoom) {
    auto& map = *LoadLayout(ui, "test", "UIFieldMap size=400").Find<UIFieldMap>();
    map.SetMap(1);
    // Six copies of one villager; all but the first get an id of their own, or Find would lead to
    // the same object each time.
    std::vector<blockobject_struct> villagers(6, records.villagers[0]);
    for (std::size_t i = 1; i < villagers.size(); ++i)
        villagers[i].baseinformatin.objectid += static_cast<std::uint32_t>(1000 + i);
    server.sender.A2C_block_pop_object(villagers);
    Step(1);
    const auto namesAt = [&](float distance) {
        // The step is added before each placing, so the row lies evenly around the middle: at 25
        // from -62.5 to 62.5, at 0 all on one spot.
        Vector3 place{0, 0, -3.5f * distance};
        for (const auto& villager : villagers)
            Find(villager.baseinformatin.objectid)->GetObject().SetPosition(place += {0, 0, distance});
        Frames(2);
        const auto labels = map.GetObject().FindAllBelow<Label>();
        return std::ranges::count_if(labels, [](const auto* label) { return label->IsShown(); });
    };
    EXPECT_EQ(namesAt(25), 6);
    EXPECT_LT(namesAt(0), 6);
    EXPECT_GT(namesAt(0), 0);
    map.isBaseOnMiniMap = true;
    // The map has already been set up as a large one, so the icons are made over after the switch.
    map.RefreshIcons();
    EXPECT_EQ(namesAt(40), 0);

    // There is no heap of signs on the small map.
    const auto signsAt = [&](float distance) {
        // Called only to place the villagers and let the frames pass; the number of names isn't
        // needed.
        namesAt(distance);
        const auto signs = map.GetObject().FindAllBelow<Sprite>();
        return std::ranges::count_if(
            signs, [](const auto* sign) { return sign->spriteName == std::string("npc") && sign->IsShown(); });
    };
    // The inner two are 12.5 from the middle and give way; at 20 the gaps get too narrow for two
    // more.
    EXPECT_EQ(signsAt(25), 4);  // the player stands between the others
    EXPECT_EQ(signsAt(20), 2);
    EXPECT_EQ(signsAt(0), 0);
    map.Seek("npc");
    EXPECT_EQ(signsAt(0), 1);  // what he looks for is seen in any case
}
