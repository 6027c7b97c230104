/*
 * Plays the server's side for the model behind battles between Norwends, from opening its menu
 * through presets and rooms to badges and achievements. Requests are recorded by the fixture's
 * handlers, and each test sends the answers itself through server.sender, so it decides when a
 * reply comes and whether it is a refusal. The tests then look at the model's state, the message
 * last shown and whether the waiting sign is still up. Several of them run through a sequence in
 * which later checks rely on what earlier answers left in the model.
 */
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattleRole.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/norwendbattle/NorwendBattleFieldPartInfo.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/item_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "protocol/norwendbattle_achievement_seaquence_detail.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "protocol/norwendbattle_norwend_parts_struct.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "protocol/norwendbattle_room_search_condition_struct.h"
#include "protocol/norwendbattle_room_struct.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// The broken part names skill 6, while the skill table has only 5, and it lists no roles. It is
// owned like the others, so tests can see that owning a part isn't enough to use it.
constexpr std::uint64_t kCannon = 21'000'000'001, kPlate = 21'000'000'002, kBroken = 21'000'000'003,
                        kBody = 20'000'000'001;
constexpr std::uint32_t kDuel = 1, kTournament = 2, kStory = 3, kRaid = 4;

// Some rows are incomplete or out of order on purpose of the checks below: reward steps are listed
// as 10, 30, 20, base code 2 has an empty reward list, and base code 9 has none at all. The duel
// and the tournament are both PvP with 2 to 4 players, so only their modes tell them apart.
constexpr const char* kTables = R"({
    "GameSettings": {"FLAG_CATEGORY_SINARIO": ["1", "0"], "FLAG_SINARIO_CONTENTS_OPEN_NORWEND_BATTLE": ["4", "66"],
        "FLAG_SINARIO_NEW_STORY_STARTED": ["5"]},
    "StringTable": {"DIC_KVB_UNAVAILABLE_DIALOG_MESSAGE": "closed", "DIC_KVB_PRESET_DEFAULT_NAME": "My Norwend",
        "DIC_KVB_MENU_ITEM_PLAYER_PVP_COUNT": "{0} against {1}", "DIC_KVB_MENU_ITEM_PLAYER_COUNT": "{0} to {1}",
        "DIC_KVB_TORNAMENT_NOT_ENOUGH_STAMINA": "tired", "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_EMPTY": "gone",
        "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_MAX_MEMBER": "full",
        "DIC_KVB_MENU_ITEM_TOP_ROOM_JOIN_ERROR_COMMON": "error {0}",
        "DIC_KVB_BATTLE_JOIN_ERROR_MAX_MEMBER": "battle full", "DIC_KVB_ROOM_JOIN_ERROR_MAX_MEMBER": "room full",
        "DIC_KVB_MENU_ITEM_SAVE_PRESET_SUCCESSED": "saved", "DIC_KVB_MENU_ITEM_SAVE_PRESET_FAILED": "not saved",
        "DIC_KVB_ROOM_BATTLE_START_ERROR_SCHEDULE": "too late"},
    "NorwendTable": {"20000000001": {"code": 20000000001}},
    "NorwendPartsTable": {"21000000001": {"code": 21000000001}, "21000000002": {"code": 21000000002},
        "21000000003": {"code": 21000000003}},
    "NorwendBattleRoleTable": {"3002000101": {"baseModelId": 3002000101}},
    "NorwendBattleBodyTable": {"20000000001": {"norwendTableCode": 20000000001}},
    "NorwendBattleSkilltable": {"5": {"code": 5}},
    "NorwendBattlePartsTable": {
        "21000000001": {"norwendPartCode": 21000000001, "skillCode": 5, "partsCategory": "Weapon",
            "roleList": ["ShortRange"],
            "slotTransformDataList": [{"slotId": "Main_Weapon", "positionOffset": [1, 2, 3], "rotation": [0, 90, 0]}]},
        "21000000002": {"norwendPartCode": 21000000002, "partsCategory": "Accessory", "roleList": ["ShortRange"]},
        "21000000003": {"norwendPartCode": 21000000003, "skillCode": 6, "partsCategory": "Weapon"}},
    "NorwendBattleGameTable": {
        "1": {"code": 1, "gameName": "Duel", "gameType": "PvP", "gameMode": "TeamDeathMatch", "minPlayer": 2,
            "maxPlayer": 4},
        "2": {"code": 2, "gameType": "PvP", "gameMode": "TournamentQualifying", "energyCost": 5, "minPlayer": 2,
            "maxPlayer": 4},
        "3": {"code": 3, "gameType": "Solo", "gameMode": "StoryBattle"},
        "4": {"code": 4, "gameType": "PvE", "gameMode": "Boss"}},
    "NorwendBattleBadgeTable": {"7": {"code": 7}, "8": {"code": 8}},
    "KVBAchievementTable": [{"baseCode": 1, "clearType": "Weapon"}, {"baseCode": 2, "clearType": "Total", "clearIndex": 4},
        {"baseCode": 9, "clearType": "Combat"}, {"baseCode": 1, "clearType": "Total", "clearIndex": 3},
        {"baseCode": 1, "clearType": "BattleJoin"}],
    "KVBAchievementRewardTable": {"1": [{"clearValue": 10}, {"clearValue": 30}, {"clearValue": 20}], "2": []}})";

// Each handler only records: counters for requests without content, the last value for saves and
// creations, and a list of keys for joins.
class NorwendBattleTest : public ServerGame {
public:
    void OnSearch() { ++searches; }
    void OnJoin(const std::string& key) { joined.push_back(key); }
    void OnSave(const norwendbattle_equipment_preset_struct& preset) { saved = preset; }
    void OnStart() { ++starts; }
    void OnCreate(const norwendbattle_room_create_struct& room) { created = room; }
    void OnRooms(const NorwendBattleModel::SearchInfos& rooms) { found = rooms.size(); }

protected:
    // Room and battle joins share one handler, so joined keeps the keys of both in the order they
    // were sent. Part serials 1, 2 and 3 stand for the cannon, the plate and the broken part, and
    // the only body has serial 8.
    NorwendBattleTest() : ServerGame(kTables) {
        server.receiver.C2A_request_norwendbattle_room_search.Add(this, &NorwendBattleTest::OnSearch);
        server.receiver.C2A_request_norwendbattle_room_join.Add(this, &NorwendBattleTest::OnJoin);
        server.receiver.C2A_request_norwendbattle_battle_join.Add(this, &NorwendBattleTest::OnJoin);
        server.receiver.C2A_request_norwendbattle_preset_save.Add(this, &NorwendBattleTest::OnSave);
        server.receiver.C2A_request_norwendbattle_room_create.Add(this, &NorwendBattleTest::OnCreate);
        server.receiver.C2T_request_norwendbattle_room_start.Add(this, &NorwendBattleTest::OnStart);
        const std::uint64_t parts[] = {kCannon, kPlate, kBroken};
        for (std::uint32_t serial = 1; serial <= 3; ++serial)
            owned.NorwendPartsInventoryDic[serial] = std::make_shared<NorwendPartsInventoryInfo>(
                norwend_parts_struct{serial, parts[serial - 1], 0, 0, 0, 0});
        owned.NorwendBodyInventoryDic[8] =
            std::make_shared<NorwendBodyInventoryInfo>(item_struct{8, kBody, 1, 0, 0, 0});
    }
    using Slot = NorwendBattleNorwendPartsSlot;

    ItemInventoryModel& owned = ItemInventoryModel::Get();
    NorwendBattleModel& battle = NorwendBattleModel::Get();
    int searches = 0, starts = 0;
    std::size_t found = 0;
    std::vector<std::string> joined;
    norwendbattle_equipment_preset_struct saved;
    norwendbattle_room_create_struct created;
};

}  // namespace

TEST_F(NorwendBattleTest, OpensWithTheStory) {
    // Flag 4 alone would open the battles, but flag 5 closes them again while it is set. Both have
    // to be read before the menu is shown.
    auto& story = *UserFlagModel::GetCategory("FLAG_CATEGORY_SINARIO");
    story.Flags = {{4, 1 << 2}, {5, 1}};  // the new story has begun
    battle.OpenNorwendBattleTopMenu();
    EXPECT_EQ(Told(), "closed");
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleTopMenu));
    story.Flags[5] = 0;
    EXPECT_TRUE(battle.IsNorwendBattleAvailable());
    // Availability was found to be true just above and is remembered, so losing the flags doesn't
    // close the menu. The callback passed here is called once for the opening.
    story.Flags.clear();  // it stays open
    battle.OpenNorwendBattleTopMenu({this, &NorwendBattleTest::Hear});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleTopMenu));
    EXPECT_EQ(Heard(), 1);
}

TEST_F(NorwendBattleTest, TellsHowManyMayPlay) {
    // Looks the game up in the tables by its code and returns the text about its number of
    // players.
    const auto text = [](std::uint32_t code) {
        return NorwendBattleModel::GetGamePlayerCounntStr(
            *Zoz::Tables().PartialDataKVB->NorwendBattleGameTable.Find(code));
    };
    // The team mode shows the maximum on both sides, hence 4 against 4, while the qualifying mode
    // shows the range from minimum to maximum. The game type can't decide this, as both are PvP.
    EXPECT_EQ(text(kDuel), "4 against 4");
    EXPECT_EQ(text(kTournament), "2 to 4");
    EXPECT_EQ(NorwendBattleModel::ConvertGameModeString(NorwendBattleModel::GameMode::BattleRoyal), "BattleRoyal");
    // The zero value has no name among the game types, so its number is given as text.
    EXPECT_EQ(NorwendBattleModel::ConvertGameTypeString({}), "0");
}

// ---- Presets

TEST_F(NorwendBattleTest, PresetsKeepToWhatIsOwned) {
    // Each part holds a slot, a serial, a rotation, a position and a bone. Only the first two
    // records can be used: serial 3 lacks its skill, serial 99 isn't owned, and slots 15 and
    // 4000000000 lie beyond the 15 slots, numbered 0 to 14. Body code 1 is unknown as well.
    norwendbattle_equipment_preset_struct preset;
    preset.bodycode = 1;
    preset.parts = {{0, 1, {10, 20, 30, 0}, {9, 9, 9}, "X"},    {3, 2, {1, 2, 3, 0}, {4, 5, 6}, "Roof"},
                    {1, 3, {}, {}, "a weapon without a skill"}, {2, 99, {}, {}, "sold"},
                    {15, 1, {}, {}, "there is no such slot"},   {4'000'000'000, 1, {}, {}, ""}};
    // Presets are placed by their slot number and not by their order of arrival. Two records make
    // two places, so number 7 finds none, and place 1 is left as an empty preset.
    norwendbattle_equipment_preset_struct lost;
    lost.presetslotno = 7;
    server.sender.A2C_response_norwendbattle_preset({lost, preset});
    ASSERT_EQ(battle.NorwendPresets.size(), 2u);
    EXPECT_TRUE(battle.NorwendPresets[1]->IsPresetEmpty());
    // Receiving presets doesn't choose one; the current number comes from other messages.
    EXPECT_FALSE(battle.CurrentNorwendPreset());

    // What the record lacks or gets wrong is filled in: the default name, the owned body in place
    // of code 1, and the required cover.
    auto& norwend = *battle.NorwendPresets[0];
    EXPECT_EQ(norwend.PresetName, "My Norwend");
    EXPECT_EQ(norwend.NorwendBodyCode, kBody);
    EXPECT_EQ(norwend.NorwendCoverCode, ItemInventoryModel::RequiredCoverCode);
    EXPECT_TRUE(norwend.RoleData);
    // Slots without a usable part still have an entry, so looking one up gives an empty part
    // rather than nothing.
    EXPECT_EQ(norwend.EquipSetDataDict.size(), 15u);
    // A weapon's position comes from the tables, so the 9, 9, 9 of the record is ignored, as is
    // the later attempt to move it. Its rotation is the player's: 10, 20, 30 wins over the 0, 90,
    // 0 of the tables.
    auto& weapon = norwend.FindEquipLoadDataBySlot(Slot::Main_Weapon);
    EXPECT_EQ(weapon.CurrentSlotPositionOffset, Vector3(1, 2, 3));  // where the tables put it
    EXPECT_EQ(weapon.CurrentSlotRotation, Vector3(10, 20, 30));
    weapon.UpdateCustomerOffset({7, 7, 7});
    EXPECT_EQ(weapon.CurrentSlotPositionOffset, Vector3(1, 2, 3));
    EXPECT_TRUE(norwend.FindEquipLoadDataBySlot(Slot::Sub_Weapon).IsEmpty());
    EXPECT_TRUE(norwend.FindEquipLoadDataBySlot(Slot::Top_Weapon).IsEmpty());

    // The copy made with false keeps its parts, and the record written from it has all 15 slots,
    // empty ones included. The weapon gets its own bone name instead of the X received, the
    // accessory comes back exactly as it was sent, and an empty slot 4 names the bone free.
    const auto record = norwend.DeepCopy(false)->ConverToPresetStruct();
    ASSERT_EQ(record.parts.size(), 15u);
    EXPECT_EQ(record.parts[0].bone, "X_S_Weapon_D_R_F");
    EXPECT_EQ(record.parts[3], preset.parts[1]);
    EXPECT_EQ(record.parts[4].bone, "free");
    // A copy made with true starts without parts, even where the source has one.
    EXPECT_TRUE(norwend.DeepCopy(true)->FindEquipLoadDataBySlot(Slot::Accessory_0).IsEmpty());
}

TEST_F(NorwendBattleTest, PartsFitRolesAndSlots) {
    // The fixture put its parts straight into the inventory, so the model is told to read them
    // before the lists are asked for.
    battle.UpdateInventoryInfo();
    // Reduces the parts offered for a slot and a role to their serials, in the order in which the
    // model lists them.
    const auto fitting = [this](Slot slot, NorwendData::NorwendBattleRole role) {
        std::vector<std::uint32_t> serials;
        for (const auto& part : battle.GetPartExtendInfoList(role, slot))
            serials.push_back(part->Serial);
        return serials;
    };
    using Serials = std::vector<std::uint32_t>;
    // The cannon is a weapon for ShortRange only, so MediumRange finds nothing. The plate is an
    // accessory and also fits decoration slots. The broken part is missing from the weapons,
    // although its category is right.
    EXPECT_EQ(fitting(Slot::Main_Weapon, NorwendData::NorwendBattleRole::ShortRange), Serials{1});
    EXPECT_EQ(fitting(Slot::Decoration_6, NorwendData::NorwendBattleRole::ShortRange), Serials{2});
    EXPECT_EQ(fitting(Slot::Main_Weapon, NorwendData::NorwendBattleRole::MediumRange), Serials{});
}

TEST_F(NorwendBattleTest, PartsInBattleSitWhereTheyBelong) {
    // One object is set up four times, so each call must replace whatever the one before it left
    // behind.
    NorwendBattleFieldPartInfo part;
    // The cannon has a place for this slot in the tables, which overrides the 9, 9, 9 of the
    // record. The plate has none, so below it stays where the record puts it.
    part.Setup(norwendbattle_norwend_parts_struct{0, kCannon, {1, 1, 1, 0}, {9, 9, 9}, "Bone"});
    EXPECT_EQ(part.CurrentSlotPositionOffset, Vector3(1, 2, 3));
    part.Setup(norwendbattle_norwend_parts_struct{3, kPlate, {1, 1, 1, 0}, {9, 9, 9}, "Bone"});
    EXPECT_EQ(part.CurrentSlotPositionOffset, Vector3(9, 9, 9));
    // Set up from a slot and a code, without a record, the part takes the bone name that belongs
    // to the slot.
    part.Setup(Slot::Main_Weapon, kCannon);
    EXPECT_EQ(part.BoneName, "X_S_Weapon_D_R");
    // Code 0 means no part: the data and the slot are both cleared, so nothing of the cannon
    // remains.
    part.Setup(Slot::Main_Weapon, 0);
    EXPECT_FALSE(part.PartsData);
    EXPECT_EQ(part.CurrentSlot, Slot::None_Max);
}

TEST_F(NorwendBattleTest, SavesPresets) {
    // A name of one space is read as an empty PresetName and written as one space again when
    // saved. This keeps it apart from a missing name, which would be replaced with the default.
    server.sender.A2C_response_norwendbattle_preset({{}, {1, " ", 0, 0, 0, {}}});
    auto edited = battle.NorwendPresets[1]->DeepCopy(false);
    EXPECT_EQ(edited->PresetName, "");
    // A reference into the edited copy, taken while the slot is still empty. It sees the part that
    // Setup puts there next, and that part is then carried over to Accessory_0.
    const NorwendBattlePartExtendSetInfo& source = edited->FindEquipLoadDataBySlot(Slot::Accessory_1);
    edited->FindEquipLoadDataBySlot(Slot::Accessory_1)
        .Setup(2, Slot::Accessory_1, battle.GetExtendInventoryPartInfoBySerial(2)->ExtendData);
    edited->UpdateEquipLoadDataSlot(Slot::Accessory_0, &source);
    // Only the copy has been edited so far. The preset in the list must not change until the
    // server accepts, so that a refusal leaves it as it was.
    battle.RequestSavePreset(*edited);
    EXPECT_EQ(saved.description, " ");
    EXPECT_EQ(saved.parts[3].serial, 2u);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    // A refusal also ends the waiting, and Accessory_0 in the list is still empty.
    server.sender.A2C_response_norwendbattle_preset_save(1, saved);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), "not saved");
    EXPECT_TRUE(battle.NorwendPresets[1]->FindEquipLoadDataBySlot(Slot::Accessory_0).IsEmpty());
    // Now the list takes over the saved record, including part 2, and the single space is read as
    // an empty name again.
    server.sender.A2C_response_norwendbattle_preset_save(0, saved);
    EXPECT_EQ(Told(), "saved");
    EXPECT_EQ(battle.NorwendPresets[1]->FindEquipLoadDataBySlot(Slot::Accessory_0).Serial, 2u);
    EXPECT_EQ(battle.NorwendPresets[1]->PresetName, "");

    // A refused choice leaves no current preset. Once accepted, the current preset is the very
    // entry of the list, not a copy.
    server.sender.response_norwendbattle_change_usepresetslot(1, 1);
    EXPECT_EQ(Told(), "not saved");
    EXPECT_FALSE(battle.currentPresetNo);
    server.sender.response_norwendbattle_change_usepresetslot(0, 1);
    EXPECT_EQ(battle.CurrentNorwendPreset(), battle.NorwendPresets[1]);
}

// ---- Rooms

TEST_F(NorwendBattleTest, ListsAreAskedForWhenTheyAreOld) {
    // Returns how many searches this one request sent and sets the counter back to 0, so every
    // expectation below stands for itself.
    const auto request = [this](NorwendBattleModel::GameType type, bool manually) {
        battle.RequestRoomListByType(type, manually, {this, &NorwendBattleTest::OnRooms});
        return std::exchange(searches, 0);
    };
    using enum NorwendData::NorwendBattleGameType;
    EXPECT_EQ(request(PvP, false), 1);
    norwendbattle_room_search_room duel, raid;
    duel.gamecode = kDuel;
    raid.gamecode = kRaid;
    // The request still waiting is handed the whole answer, 3 rooms. Later requests are served
    // from the kept list by type: 2 duels for PvP, and for PvE the 1 raid, without another search.
    server.sender.A2C_response_norwendbattle_room_search({duel, raid, duel});
    EXPECT_EQ(found, 3u);
    EXPECT_EQ(request(PvP, false), 0);
    EXPECT_EQ(found, 2u);
    EXPECT_EQ(request(PvE, false), 0);
    EXPECT_EQ(found, 1u);
    // Asking by hand renews the list sooner, but not at once: 3 seconds after the answer nothing
    // is sent, after 6 seconds it is.
    clock.Advance(3);
    EXPECT_EQ(request(PvP, true), 0);
    clock.Advance(3);
    EXPECT_EQ(request(PvP, true), 1);
    server.sender.A2C_response_norwendbattle_room_search({});
    // Setting found to 9 makes sure that the next 0 is really delivered by the callback and isn't
    // left over. An empty answer counts as a list too, so it isn't asked for again until it has
    // aged for 30 seconds.
    EXPECT_EQ(std::exchange(found, 9), 0u);
    EXPECT_EQ(request(PvP, false), 0);
    EXPECT_EQ(found, 0u);
    clock.Advance(30);
    EXPECT_EQ(request(PvP, false), 1);
}

TEST_F(NorwendBattleTest, BattlesCanBeJoinedForAWhile) {
    norwendbattle_battle_search_battle record;
    // The limit lies 10 seconds after the time at which the test clock starts. Once the clock
    // reaches it, joining is over, as the limit itself no longer counts.
    record.participate_time_limit = 1'700'000'010'000;
    record.maxplayers = 4;
    EXPECT_TRUE(NorwendBattleRoomSearchInfo(record).CanParticipateJoin());
    clock.Advance(10);
    EXPECT_FALSE(NorwendBattleRoomSearchInfo(record).CanParticipateJoin());
    // With the limit moved far ahead, time can't be the reason any more: 4 players of at most 4
    // leave no place.
    record.participate_time_limit *= 2;
    record.players = 4;
    EXPECT_FALSE(NorwendBattleRoomSearchInfo(record).CanParticipateJoin());
}

TEST_F(NorwendBattleTest, JoiningMayBeRefused) {
    // The tournament costs 5, so 4 is refused before anything is sent and exactly 5 is enough. The
    // battle is joined with code 0, which has no game and therefore no cost to check.
    battle.CurrentStamina = 4;
    battle.RequestJoinRoom("room", kTournament);
    EXPECT_EQ(Told(), "tired");
    EXPECT_TRUE(joined.empty());
    battle.CurrentStamina = 5;
    battle.RequestJoinRoom("room", kTournament);
    battle.RequestJoinBattle("battle", 0);
    EXPECT_EQ(joined, (std::vector<std::string>{"room", "battle"}));
    using Type = NorwendBattleModel::NorwendBattleConnectionRequestType;
    // The type belongs to the last request, so the battle has replaced the room.
    EXPECT_EQ(NorwendBattleModel::CurrentConnectionRequestType, Type::BattleJoin);

    // Two requests are out, so the waiting lasts beyond the first answer and ends with the second.
    // Result 188 has a text of its own, while 190 has none and is shown as a number in the common
    // text.
    server.sender.A2C_response_norwendbattle_room_join(188, "room");
    EXPECT_EQ(Told(), "gone");
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_norwendbattle_battle_join(190, "battle");
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), "error 190");
    EXPECT_EQ(NorwendBattleModel::GetBattleJoinErrorText(189, Type::RoomJoin), "battle full");
    EXPECT_EQ(NorwendBattleModel::GetBattleJoinErrorText(189, Type::BattleJoin), "room full");
}

TEST_F(NorwendBattleTest, OpensARoomOfItsOwn) {
    // Only the game's code is given; the size of 4 and the name Duel are taken from its row.
    battle.RequestCreateRoom(kDuel);
    EXPECT_EQ(created, (norwendbattle_room_create_struct{4, kDuel, "Duel", "", {1, 0, 1, 0}}));
    // The tutorial's code isn't in these tables, and yet its room is asked for. The unknown code
    // 77 sends nothing, so created still holds the tutorial afterwards.
    battle.CreateTutorialRoom();
    EXPECT_EQ(created.gamecode, 50'300'000u);
    battle.RequestCreateRoom(77);  // there is no such game
    EXPECT_EQ(created.gamecode, 50'300'000u);
}

TEST_F(NorwendBattleTest, ARoomShowsThePlayersOwnPresets) {
    // Account ids repeat between worlds, so a member is the player only if both numbers match,
    // here world 2 and account 5.
    AccountModel::Get().SetSelectedWorldId(2);
    UserInfoModel::Get().AccountId = 5;
    norwendbattle_room_struct room;
    room.gamecode = kStory;
    room.members.resize(2);
    // Both members have the right account but neither is given world 2, so no preset is taken from
    // them. A solo game needs nobody else, so its start is requested as soon as the room is
    // joined.
    room.members[0].worldid = 1;
    room.members[0].accountid = room.members[1].accountid = 5;
    server.sender.T2C_norwendbattle_room_join(room);
    EXPECT_FALSE(battle.currentPresetNo);
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.T2C_response_norwendbattle_room_start(196);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), "too late");

    room.gamecode = kDuel;
    // The second member is now the player, and preset 0 is the one in use. A duel has to wait for
    // others: the room window opens, and starts stays at 1.
    room.members[1].worldid = 2;
    room.members[1].use_presetno = 0;
    room.members[1].preset.resize(1);
    server.sender.T2C_norwendbattle_room_join(room);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleRoomWindow));
    EXPECT_TRUE(battle.CurrentNorwendPreset());
    EXPECT_EQ(starts, 1);
}

// ---- Badges and achievements

TEST_F(NorwendBattleTest, KnowsTheBadges) {
    // The list is made from the table, so it has both badges, and the record only unlocks 8 and
    // names it as the one worn. The 12 is the stamina.
    server.sender.A2C_response_norwendbattle_userdata(0, {0, 1, 12, 8, {8}}, {}, {});
    ASSERT_EQ(battle.BadgeList.size(), 2u);
    EXPECT_FALSE(battle.BadgeList[0]->IsUnLocked);
    EXPECT_TRUE(battle.BadgeList[1]->IsUnLocked);
    EXPECT_EQ(battle.CurrentBadge, battle.BadgeList[1]);
    EXPECT_EQ(battle.CurrentStamina, 12u);
    EXPECT_FALSE(battle.CurrentNorwendPreset());  // there is no preset 1
    // A record without a badge takes the worn one off again.
    server.sender.A2C_response_norwendbattle_userdata(0, {}, {}, {});
    EXPECT_FALSE(battle.CurrentBadge);
}

TEST_F(NorwendBattleTest, ARefusedBadgeIsntShown) {
    // Starts as 8 so that a refusal naming badge 7 can be told from a change: the callback must
    // not be called at all.
    std::uint64_t shown = 8;
    battle.onRecvBadgeChanged = {this, [&](std::uint64_t code) { shown = code; }};
    server.sender.response_norwendbattle_change_equipment_badge(enum_result_state::error_invalid, 7);
    EXPECT_EQ(shown, 8u);
    server.sender.response_norwendbattle_change_equipment_badge(0, 7);
    EXPECT_EQ(shown, 7u);
}

TEST_F(NorwendBattleTest, RewardsWaitForSteps) {
    EXPECT_FALSE(battle.ExistAchievementReward());
    const struct {
        std::uint64_t count, received;
        bool waits;
    } cases[] = {{25, 10, true}, {25, 20, false}, {40, 20, true}, {40, 30, false}, {9, 0, false}};
    for (const auto& [count, received, waits] : cases) {
        server.sender.A2C_response_norwendbattle_achievement_detail({}, {{1, count, received}});
        EXPECT_EQ(battle.ExistAchievementReward(), waits) << count << " " << received;
    }
    // Rows that can't be shown don't hide those behind them.
    EXPECT_EQ(battle.WeaponAchievementInfoList.size(), 1u);
    // Five answers have come by now, yet each list has one entry, so an answer replaces the lists
    // instead of adding to them.
    EXPECT_EQ(battle.CombatAchievementInfoList.size(), 1u);
    EXPECT_EQ(battle.EventAchievementInfoList.size(), 1u);
    // The table lists 10, 30, 20, and the second step is 20, so the steps have been sorted by
    // value.
    EXPECT_EQ(battle.EventAchievementInfoList[0].RewardDataList[1]->clearValue, 20u);
}

TEST_F(NorwendBattleTest, RemembersWhatWasCompletedInBattle) {
    // Of the three quests only the one whose second field is 2 is kept. The achievement joins the
    // same list behind it, so the order of arrival is preserved.
    server.sender.T2C_norwendbattle_quest_result({{1, 1, 0, {}}, {2, 2, 0, {}}, {3, 3, 0, {}}});
    server.sender.T2C_request_norwendbattle_update_achievement({{7, 10}});
    ASSERT_EQ(battle.AchievedNotificationInfo.size(), 2u);
    EXPECT_EQ(battle.AchievedNotificationInfo[0].quest.code, 2u);
    EXPECT_EQ(battle.AchievedNotificationInfo[1].achievement.basecode, 7u);
}
