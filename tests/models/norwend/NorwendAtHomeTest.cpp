/*
 * Plays the server's side for the models behind the player's own Norwend: facilities placed and
 * emptied, looks saved to slots, and beasts that grow fond of the player. Requests leave through
 * the models and are kept by the fixture's handlers, while answers are sent by hand through
 * server.sender. The tests then check the models' state, the windows and the events raised. Owned
 * items and installed facilities are written straight into the inventory and field data that the
 * models read, so a test can set up a situation without any message.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/ItemCodes.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendExteriorSlotModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/item_struct.h"
#include "protocol/monster_favorability_struct.h"
#include "protocol/norwend_exterior_slot_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/UIWarningMessageWindow.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using NorwendData::kGold;

namespace {

constexpr std::uint64_t kGoldPump = 22'000'000'001, kBigGoldPump = 22'000'000'002, kCrystalPump = 22'000'000'003,
                        kSmithy = 22'000'000'004, kBody = 20'000'000'001, kCannon = 21'000'000'001;

// Both gold pumps have effectType 7 and the crystal pump has 10, so only the gold ones can make a
// pair. The big gold pump and the smithy alone have showDescriptionOnInstall, which is why tests
// that place them must close a window. Favorability has a single row, for 5.
constexpr const char* kTables = R"({
    "GameSettings": {"DEFAULT_LIMIT_GOLD": ["1000"], "DEFAULT_LIMIT_CRYSTAL": ["1000"],
        "NORWEND_SMITHING_CODE": ["22000000004"], "NORWEND_FACILITY_COLLECTION_INTERVAL": ["60"]},
    "StringTable": {"DIC_CMN_GOLD": "gold", "DIC_NORWEND_MENU_LIMIT_WARING_MESSAGE_FORMAT1": "no room for {0}"},
    "NorwendFacilityTable": {
        "22000000001": {"code": 22000000001, "level": 1, "effectType": 7},
        "22000000002": {"code": 22000000002, "level": 2, "effectType": 7, "showDescriptionOnInstall": true},
        "22000000003": {"code": 22000000003, "level": 1, "effectType": 10},
        "22000000004": {"code": 22000000004, "level": 1, "effectType": 14, "firstInstalledMessage": "Hello",
            "showDescriptionOnInstall": true}},
    "NorwendTable": {"20000000001": {"code": 20000000001}},
    "NorwendPartsTable": {"21000000001": {"code": 21000000001}},
    "CharacterTable": {
        "60000000103": {"code": 60000000103, "baseCharacterCode": 600000001},
        "61000000101": {"code": 61000000101, "baseCharacterCode": 610000001, "species": 21},
        "61000000201": {"code": 61000000201, "baseCharacterCode": 610000002, "species": 21}},
    "BeastFloorFavorabilityTable": {"5": {"favorability": 5, "displayCount": 2, "effectId": 9}}})";

class NorwendAtHomeTest : public ServerGame {
public:
    void OnSetFacility(const std::vector<setting_norwend_facility_struct>& records) { settings = records; }
    void OnCollect(const std::vector<std::uint32_t>& serials) { collected = serials; }
    void OnSaveExterior(const norwend_exterior_slot_struct& slot) { saved = slot; }

protected:
    // The base class is built first, with the tables, then the members that fetch the player and
    // the models, and this body last. That order lets self be handed to the field manager here.
    NorwendAtHomeTest() : ServerGame(kTables) {
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        Zoz::FieldManager::GetInstance()->Self = self;
        server.receiver.C2A_request_set_norwend_facility.Add(this, &NorwendAtHomeTest::OnSetFacility);
        server.receiver.C2A_request_receive_facility_bounty.Add(this, &NorwendAtHomeTest::OnCollect);
        server.receiver.C2A_request_set_norwend_exterior.Add(this, &NorwendAtHomeTest::OnSaveExterior);
        // Serials follow the order of the codes: 1 and 2 are the gold pumps, 3 the crystal pump
        // and 4 the smithy. They are owned from the start but stand nowhere until a test installs
        // them.
        std::uint32_t serial = 0;
        for (const std::uint64_t code : {kGoldPump, kBigGoldPump, kCrystalPump, kSmithy})
            owned.OtherItemInventoryInfoDic[++serial] =
                std::make_shared<OtherItemInventoryInfo>(item_struct{serial, code, 1, 0, 0, 0});
    }
    // Adds a facility to the field data without an answer from the server. The time is in
    // milliseconds, and held is an amount already waiting to be collected.
    void Install(std::uint32_t serial, std::uint64_t time = 0, std::uint32_t held = 0) {
        self.NorwendInfo.facilities.push_back({serial, {}, time, held, 0, 0});
    }
    // Sends one record whose leading 1 means that the facility was placed; a leading 0 means that
    // it was taken away. A result of 0 is success.
    void Answer(std::uint32_t result, std::uint32_t serial) {
        server.sender.A2C_response_set_norwend_facility(result, {{1, serial, {}}});
    }
    void Own(std::uint32_t serial, std::uint64_t code) {
        characterinformation_struct record;
        record.serial = serial;
        record.code = code;
        owned.CharacterInventoryInfoDic[serial] = std::make_shared<CharacterInventoryInfo>(record);
    }

    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    NorwendFacilityInstallModel& facilities = NorwendFacilityInstallModel::Get();
    std::vector<setting_norwend_facility_struct> settings;
    std::vector<std::uint32_t> collected;
    norwend_exterior_slot_struct saved;
};

}  // namespace

// ---- Facilities

TEST_F(NorwendAtHomeTest, FacilitiesArePlaced) {
    // Angles are sent as whole degrees from 0 up: -90 becomes 270, and 359.9 below is cut to 359
    // rather than rounded up to a full turn.
    NorwendFacilityInstallModel::RequestSetFacility(true, 4, 1, 2, 3, -90);
    EXPECT_EQ(settings, (std::vector<setting_norwend_facility_struct>{{1, 4, {1, 2, 3, 270}}}));
    // A replacement is one request with two records, the removal of serial 4 first and then serial
    // 5 at the same place and angle.
    NorwendFacilityInstallModel::RequestReplaceFacility(4, 5, 1, 2, 3, 359.9f);
    EXPECT_EQ(settings, (std::vector<setting_norwend_facility_struct>{{0, 4, {1, 2, 3, 359}}, {1, 5, {1, 2, 3, 359}}}));
}

TEST_F(NorwendAtHomeTest, TheFirstSmithyIsIntroducedOnceItIsDescribed) {
    // Heard gives the calls since it was last asked, so each check covers only what happened after
    // the one before it.
    facilities.OnSmithingFacilityInstalled.Add(this, &NorwendAtHomeTest::Hear);
    Answer(0, 4);
    Wait(0.5f);
    EXPECT_EQ(Heard(), 0);
    Press("UINorwendFacilityDescriptionWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(Heard(), 1);
    // The smithy is described again, but an answer that also takes a facility away is a
    // replacement, so no event follows even after the window is closed.
    server.sender.A2C_response_set_norwend_facility(0, {{0, 9, {}}, {1, 4, {}}});  // it takes another's place
    Wait(0.5f);
    Press("UINorwendFacilityDescriptionWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(Heard(), 0);
}

TEST_F(NorwendAtHomeTest, TheSecondPumpIsIntroducedOnceItIsDescribed) {
    facilities.OnSecondPumpFacilityInstalled.Add(this, &NorwendAtHomeTest::Hear);
    // No other pump stands yet, so this one is the first and nothing is raised.
    Answer(0, 1);
    EXPECT_EQ(Heard(), 0);
    // The field data still lists serial 2 when the answer arrives. It must not be counted, since
    // the same answer removes it and one pump remains.
    Install(2);
    server.sender.A2C_response_set_norwend_facility(0, {{0, 2, {}}, {1, 1, {}}});  // it takes the other's place
    EXPECT_EQ(Heard(), 0);
    self.NorwendInfo.facilities.clear();
    // Now serial 1 stays, and serial 2 becomes the second of effectType 7. It has a description,
    // so the event is held back until that window is closed.
    Install(1);
    Answer(0, 2);
    Wait(0.5f);
    EXPECT_EQ(Heard(), 0);
    Press("UINorwendFacilityDescriptionWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(Heard(), 1);
    Answer(0, 3);  // of another kind
    Answer(0, 77);
    EXPECT_EQ(Heard(), 0);
}

TEST_F(NorwendAtHomeTest, ARefusalShowsTheNorwendAsItIs) {
    facilities.OnUpdateFacilityInstall.Add(this, &NorwendAtHomeTest::Hear);
    // The update is raised only when the player confirms the error dialog, not when the refusal
    // arrives.
    Answer(1, 1);
    Wait(0.3f);
    EXPECT_EQ(Heard(), 0);
    auto& dialog = CommonDialogManager::GetInstance()->dialog();
    dialog.OnClickButton(dialog.GetButton(CommonDialog::ButtonType::OK)->GetObject());
    EXPECT_EQ(Heard(), 1);
}

TEST_F(NorwendAtHomeTest, CollectsWhatThereIsRoomFor) {
    const std::uint64_t now = 1'700'000'000'000;
    // Serial 2 was emptied just now but still holds 5, so it is due. Serial 1 has run for 60000
    // ms, exactly the interval of 60 seconds, and is due too. Serial 3 is one second short.
    Install(2, now, 5);
    Install(1, now - 60'000);
    Install(3, now - 59'000);
    facilities.RequestLumpCollect();
    EXPECT_EQ(collected, (std::vector<std::uint32_t>{1, 2}));  // by code
    // One second later the crystal pump reaches 60000 ms. Gold now stands at its limit of 1000, so
    // both gold pumps are passed over with a warning while the crystal is still asked for.
    clock.Advance(1);
    owned.StackItemInventoryInfoDic[kGold] = std::make_shared<StackItemInventoryInfo>(kGold, 1000);
    facilities.RequestLumpCollect();
    EXPECT_EQ(collected, std::vector<std::uint32_t>{3});
    Wait(0.1f);
    const auto warning = WindowManager::GetWindow<UIWarningMessageWindow>();
    ASSERT_TRUE(warning);
    EXPECT_EQ(warning->messageLabel->text, "no room for gold");
}

// ---- Looks

TEST_F(NorwendAtHomeTest, LooksAreSavedAndDescribed) {
    owned.NorwendBodyInventoryDic[8] = std::make_shared<NorwendBodyInventoryInfo>(item_struct{8, kBody, 1, 0, 0, 0});
    owned.NorwendPartsInventoryDic[1] =
        std::make_shared<NorwendPartsInventoryInfo>(norwend_parts_struct{1, kCannon, 0, 0, 0, 0});
    auto& looks = NorwendExteriorSlotModel::Get();
    looks.OnSetupReceiver();
    looks.OnRecvNorwendExteriorSlot.Add(this, &NorwendAtHomeTest::Hear);
    // The slot arrives with body serial 0, which is filled with 8, the one body owned. Its parts
    // both claim code 7, but serial 1 is owned and takes the code of the owned part.
    server.sender.A2C_response_get_norwend_exterior({{3, "old", 0, 5, {{7, 1, 0, {}, 0}, {7, 2, 0, {}, 0}}}});
    ASSERT_EQ(looks.ExterilorSlotInfoList.size(), 1u);
    const auto slot = looks.ExterilorSlotInfoList[0];
    EXPECT_EQ(slot->EquipBodySerial, 8u);
    EXPECT_EQ(slot->EquipBodyCode, kBody);
    EXPECT_EQ(slot->EquipNorwendParts[0].code, kCannon);
    EXPECT_EQ(slot->EquipNorwendParts[1].code, 7u);  // not owned
    EXPECT_EQ(Heard(), 1);

    // Saving takes the body, cover and parts that the Norwend wears now, not those stored in the
    // slot. The part is sent with its code set to 0, so its serial has to identify it.
    self.NorwendInfo.main_body_serial = 8;
    self.NorwendInfo.main_cover_code = 6;
    equip_norwend_parts_struct fitted{kCannon, 1, 1, {{0, 0, 0, 1}, {1, 2, 3}, "Roof"}, 1};
    self.NorwendInfo.equipparts = {fitted};
    fitted.code = 0;
    looks.SendRequestSaveNorwendExterior(*slot);
    EXPECT_EQ(saved, (norwend_exterior_slot_struct{3, "old", 8, 6, {fitted}}));

    // The slot keeps cover 5 until the server accepts, then takes 6 in place, so the pointer held
    // here sees the change. Only the accepted answer raises the event.
    constexpr auto kRefused = enum_result_state::error_less_item;
    server.sender.A2C_response_set_norwend_exterior(kRefused, saved);
    EXPECT_EQ(slot->EquipCoverCode, 5u);
    server.sender.A2C_response_set_norwend_exterior(0, saved);
    EXPECT_EQ(slot->EquipCoverCode, 6u);
    EXPECT_EQ(Heard(), 1);
    // Neither a refusal nor an answer for slot 4, which isn't in the list, may touch the
    // description of slot 3.
    server.sender.A2C_response_change_norwend_exterior_description(kRefused, 3, "refused");
    server.sender.A2C_response_change_norwend_exterior_description(0, 4, "elsewhere");
    EXPECT_EQ(slot->Description, "old");
    server.sender.A2C_response_change_norwend_exterior_description(0, 3, "new");
    EXPECT_EQ(slot->Description, "new");
}

// ---- Beasts on board

TEST_F(NorwendAtHomeTest, BeastsOfAKindFeelAlike) {
    // Serials 3 and 4 share one base code, 610000002, and favorability is kept per base code, so
    // both rise together. Serial 1 has no species and doesn't count among the beasts.
    Own(1, 60'000'000'103);
    Own(2, 61'000'000'101);
    Own(3, 61'000'000'201);
    Own(4, 61'000'000'201);
    auto& beasts = CharacterFavorabilityModel::Get();
    beasts.OnSetupReceiver();
    EXPECT_EQ(owned.GetCharacterFromSerial(3)->Favorability(), 0u);
    // An increase that comes before the list still reaches the owned character, but the beast
    // floor has no data yet and reports 0.
    server.sender.A2C_response_monster_favorability_up({610'000'002, 3, 0, 0});  // before the list
    EXPECT_EQ(owned.GetCharacterFromSerial(3)->Favorability(), 3u);
    EXPECT_EQ(CharacterFavorabilityModel::GetFavorablityFromInBeastFloor(610'000'002), 0u);

    // The list knows only 610000001. The first increase for 610000002 adds an entry and the second
    // overwrites it, 4 becoming 5, so two entries remain.
    server.sender.A2C_response_monster_favorability({{610'000'001, 1, 0, 0}});
    server.sender.A2C_response_monster_favorability_up({610'000'002, 4, 0, 0});
    server.sender.A2C_response_monster_favorability_up({610'000'002, 5, 0, 0});
    EXPECT_EQ(beasts.BeastFloorData->size(), 2u);
    EXPECT_EQ(CharacterFavorabilityModel::GetFavorablityFromInBeastFloor(610'000'002), 5u);
    // Rows are found by the exact value: 5 has one, while 6 gives 0 instead of falling back to the
    // row for 5.
    EXPECT_EQ(CharacterFavorabilityModel::GetEffectIDByFavorability(5), 9u);
    EXPECT_EQ(CharacterFavorabilityModel::GetDisplayCountByFavorability(6), 0u);

    // Serials 3 and 4 stand at 5 and go before serial 2, which has 1. The limit of 2 then cuts
    // serial 2 off.
    const auto favourites = CharacterFavorabilityModel::GetBeastByFavorabilitySorted({}, 2);
    ASSERT_EQ(favourites.size(), 2u);
    EXPECT_EQ(favourites[0]->Serial, 3u);
    EXPECT_EQ(favourites[1]->Serial, 4u);
    // The codes given are left out, so without 610000002 only serial 2 remains, well under the
    // limit of 9.
    EXPECT_EQ(CharacterFavorabilityModel::GetBeastByFavorabilitySorted({610'000'002}, 9).size(), 1u);
}
