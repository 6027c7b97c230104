/*
 * Drives the inventory from the server's side: a test sends protocol messages through the fake
 * server's sender, then looks at what the ItemInventoryModel singleton holds or which dialog,
 * window or waiting sign the game shows. Requests go the other way, through InventoryRequests, and
 * a listener on the server's receiver records or answers them. The fixture builds the messages and
 * sets the bits that say which sections they tell of. The expected numbers rest on the limits,
 * prices and flags in kTables, so a change there has to be followed into the tests.
 */
#include <fmt/format.h>

#include "core/RemainingTimeControl.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/card/CardInventoryInfo.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/InventoryNews.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/inventory/OwnedAnima.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/evolution_item_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using NorwendData::kGold;

namespace {

constexpr std::uint64_t kPaidGold = kGold + 1, kAxe = 1'000'005'001, kOre = 2'000'000'001, kHerb = 2'000'000'002,
                        kRowan = 60'000'000'103, kRowanInSilk = 60'000'000'203, kWolf = 61'000'000'101,
                        kCannon = 21'000'000'001, kPlate = 21'000'000'002, kRowanAnima = 62'600'000'001,
                        kWolfAnima = 62'610'000'001;

// The values here are tied to the expectations below. Both Rowans share originalBaseCode
// 600000001, which makes them styles of one person, while the wolf has no such code. Evolution
// cost 9 asks for 3 ore, 2 cannons and 10 crystals. The limits are small, 1000 gold and one
// monster, so that a test reaches them with few items.
constexpr const char* kTables = R"({
    "GameSettings": {"DEFAULT_LIMIT_GOLD": ["1000"], "DEFAULT_LIMIT_MONSTER_WAREHOUSE": ["1"],
        "EVOLUTION_SHORTENING_TIME": ["600"], "FLAG_CATEGORY_NORWEND_COVER": ["31", "1"],
        "FLAG_CATEGORY_HONOR_TITLE": ["5", "1"]},
    "StringTable": {"DIC_CMN_STONE_CLASSIFICATION": "Paid: {0} / Free: {1:#,0}"},
    "TitleTable": {"6000000001": {"code": 6000000001, "flagIndex": 2, "flagBitCount": 3}},
    "CharacterTable": {
        "60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "originalBaseCode": 600000001, "rarity": 2,
            "name": "Rowan", "canAnimaToChara": true, "statusParam": {"hp": 250, "physicsAttack": 3}},
        "60000000203": {"code": 60000000203, "baseCharacterCode": 600000002, "originalBaseCode": 600000001, "rarity": 2},
        "61000000101": {"code": 61000000101, "baseCharacterCode": 610000001, "rarity": 1, "species": 21}},
    "LotteryAnimaConvRateTable": {"2": {"rarity": 2, "animaToCharacterCount": 50}},
    "StackedItemTable": {
        "2000000001": {"id": 2000000001, "groupId": 7, "index": 5, "category": 2},
        "2000000002": {"id": 2000000002, "groupId": 7, "index": 2, "category": 2}},
    "ItemTable": {"1000005001": {"code": 1000005001}},
    "NorwendPartsTable": {
        "21000000001": {"code": 21000000001, "category": 1, "partModel": 4, "hp": 10, "physicsAttack": 1},
        "21000000002": {"code": 21000000002, "category": 3, "partModel": 5, "hp": 100, "magicDefense": 2}},
    "EvolutionCostTable": {"9": [{"code": 9, "itemCode": 2000000001, "count": 3},
                                 {"code": 9, "itemCode": 21000000001, "count": 2},
                                 {"code": 9, "itemCode": 11000000000, "count": 10}]},
    "PartialData": {"NorwendCoverTable": {
        "23000100101": {"code": 23000100101, "index": 1, "bitPosition": 0},
        "23000100102": {"code": 23000100102, "index": 1, "bitPosition": 1},
        "23000100103": {"code": 23000100103, "index": 1, "bitPosition": 2}}}})";

// Level 1 is the default because a higher level matters to the release of beasts: it brings an
// extra warning.
characterinformation_struct Character(std::uint32_t serial, std::uint64_t code, std::uint32_t level = 1) {
    characterinformation_struct character;
    character.serial = serial;
    character.code = code;
    character.level.level = level;
    character.equipment.resize(2);  // nothing is worn
    return character;
}
item_struct Item(std::uint32_t serial, std::uint64_t code) {
    return {serial, code, 1, 0, 0, 0};
}
norwend_parts_struct Part(std::uint32_t serial, std::uint64_t code) {
    return {serial, code, 0, 0, 0, 0};
}

// Each test starts from the tables above and a fake server. Updates normally go through Update,
// Have or Employ, which mark the sections they fill; a test that sends another kind of message has
// to set the flag itself.
class InventoryTest : public ServerGame {
protected:
    // The second table set holds the factor 1.5 for rarity 2, from which the highest individual
    // values are calculated.
    InventoryTest() : ServerGame(kTables, R"({"CharacterRarityTable": {"2": {"rarity": 2, "individualCoe": 1.5}}})") {}

    // Sections that something was put into count.
    void Update(inventory_struct changes, const std::vector<serial_item_struct>& deleted = {}) {
        // The struct is taken by value, so the bits are set on a copy. A test can change its own
        // struct and send it again without stale bits from the time before.
        Mark(changes);
        server.sender.A2C_update_inventory(changes, deleted);
    }
    // Sets one bit for each section whose list has entries and keeps bits that were set before. A
    // limit alone marks nothing, so a message that carries just a new limit needs its bit set by
    // hand.
    static void Mark(inventory_struct& changes) {
        using Section = enum_inventory_type;
        const std::pair<bool, std::int32_t> sections[] = {{!changes.stackitem.stackitems.empty(), Section::stack},
                                                          {!changes.character.characters.empty(), Section::character},
                                                          {!changes.norwendparts.parts.empty(), Section::norwendparts},
                                                          {!changes.accessory.accessories.empty(), Section::accessory},
                                                          {!changes.another.items.empty(), Section::another},
                                                          {!changes.card.cards.empty(), Section::card}};
        // The enum value is the position of the bit, not the bit itself. The bool is widened to 32
        // bits first, so a false one shifts to 0 and leaves the flag as it was.
        for (const auto& [isTold, section] : sections)
            changes.flag |= std::uint32_t{isTold} << section;
    }
    void Have(const std::vector<stack_item_struct>& items) {
        inventory_struct changes;
        changes.stackitem.stackitems = items;
        Update(changes);
    }
    // A serial that is sent again renews the character known by it, which is how a test raises a
    // level.
    void Employ(const std::vector<characterinformation_struct>& characters) {
        inventory_struct changes;
        changes.character.characters = characters;
        Update(changes);
    }

    CommonDialog& Dialog() { return CommonDialogManager::GetInstance()->dialog(); }
    // Gives an empty text when no dialog is open, so comparing with "" checks that none came up.
    std::string DialogText() {
        return CommonDialogManager::IsCommonDialogOpened() ? std::string(Dialog().m_mainTextLabel->text) : "";
    }
    // Needs an open dialog with that button. Time passes on both sides of the tap, so a dialog
    // that has just been requested can be answered, and one that follows from the answer can be
    // read right after this returns.
    void Answer(CommonDialogButtonType::Value button) {
        Wait(0.3f);
        Tap(Dialog().GetButton(button)->GetObject());
        Wait(0.3f);
    }

    // Bound once, when the fixture is built. A test that deletes the model must not use this
    // reference afterwards but has to fetch the new instance.
    ItemInventoryModel& owned = ItemInventoryModel::Get();
};

}  // namespace

TEST_F(InventoryTest, AWholeInventoryReplacesWhatItTellsOf) {
    constexpr std::uint64_t kSecondAnima = 63'600'000'001;
    Have({{kGold, 500}, {kAxe, 3}, {kRowanAnima, 7}, {kSecondAnima, 4}});
    // A stacked item has no serial, so 0 stands in its place and the code alone picks the stack.
    // All 4 go at once, not one of them.
    server.sender.A2C_update_inventory({}, {{kSecondAnima, 0}});
    EXPECT_EQ(owned.GetAnima2Count(kSecondAnima), 0u);  // the last ones were used up
    Have({{kSecondAnima, 4}});
    Employ({Character(1, kRowan)});
    inventory_struct whole;
    // Just the stack bit is set, by hand. The character section is thereby left untold, and that
    // differs from being told that it is empty: character 1 must survive.
    whole.flag = 1 << enum_inventory_type::stack;
    whole.stackitem.material_limit = 300;
    whole.stackitem.stackitems = {{kOre, 0}, {12'000'000'000, 9}};
    // The request raises the processing mark and the response takes it down again, within the call
    // that delivers it.
    owned.RequestItemInventory(whole.flag);
    EXPECT_TRUE(owned.IsProcessingResponseInventory);
    server.sender.A2C_response_inventory(whole);
    EXPECT_FALSE(owned.IsProcessingResponseInventory);
    // Gold and the axe aren't in the new list, so the 500 and the 3 from before are gone instead
    // of being kept.
    EXPECT_EQ(owned.GetGoldCount(), 0u);
    EXPECT_EQ(owned.EquipmentCount(), 0u);
    EXPECT_EQ(owned.StackItemLimit, 300u);
    EXPECT_TRUE(owned.FindStackItem(kOre));                 // none of it, but known
    EXPECT_EQ(owned.StackItemInventoryInfoDic.size(), 1u);  // mana isn't an item
    EXPECT_EQ(owned.GetAnimaCount(kRowanAnima), 7u);        // they have a list of their own
    EXPECT_EQ(owned.GetAnima2Count(kSecondAnima), 0u);
    EXPECT_TRUE(owned.IsOwnedCharacter(1));  // nobody spoke of them
}

TEST_F(InventoryTest, AnUpdateDeletesBeforeItAddsAndReportsTheFirstNewThing) {
    struct Listener : Tracked {
        // The event may come without an item, when an update brought nothing that counts as new.
        // That is recorded as 0.
        void OnUpdated(Ptr<const ItemInventoryInfo> item) { reported.push_back(item ? item->Serial : 0); }
        void OnCardsGone(const ItemInventoryModel::Cards& cards) { left.push_back(cards.size()); }
        std::vector<std::uint32_t> reported;
        std::vector<std::size_t> left;
    } listener;
    owned.OnInventoryUpdated.Add(&listener, &Listener::OnUpdated);
    owned.OnCompleteRecvCardDelete.Add(&listener, &Listener::OnCardsGone);
    inventory_struct changes;
    changes.character.characters = {Character(5, kRowan)};
    changes.another.items = {Item(8, 7'000'000'001), Item(9, 20'000'000'001)};
    changes.card.cards.resize(2);
    changes.card.cards[0].serial = 21;
    changes.card.cards[1].serial = 22;
    Update(changes);
    // Without this reset the items and cards of the first message would be sent a second time and
    // would come back.
    changes = {};
    changes.character.characters = {Character(5, kWolf)};
    // Serial 5 is deleted as Rowan and added as the wolf in one message. If the order were turned
    // round, the deletion could take away the new wolf. The ore and card 99 were never there, and
    // deleting them has to be harmless.
    Update(changes, {{kRowan, 5}, {kOre, 0}, {20'000'000'001, 9}, {70'000'000'001, 21}, {70'000'000'001, 99}});
    Have({{kGold, 1}});
    // One entry for each update: item 8 goes before character 5 though both are new, then the wolf
    // under serial 5, then 0, because more gold is no new thing.
    EXPECT_EQ(listener.reported, (std::vector<std::uint32_t>{8, 5, 0}));
    EXPECT_EQ(owned.GetCharacterFromSerial(5)->ItemCode, kWolf);
    EXPECT_FALSE(owned.FindNorwendBody(9));
    EXPECT_EQ(listener.left, std::vector<std::size_t>{1});  // though one was never there
}

TEST_F(InventoryTest, AccessoriesComeAndLeaveBySlot) {
    inventory_struct changes;
    changes.accessory.accessory_limit = 9999;
    changes.accessory.accessories.resize(1);
    changes.accessory.accessories[0].inventoryslotid = 4;
    changes.accessory.accessories[0].itemcode = 16'000'000'001;
    Update(changes);
    changes.accessory.accessory_limit = 10000;  // no capacity
    // Code 0 in slot 4 means that the slot is now empty, so the accessory from the first message
    // leaves.
    changes.accessory.accessories[0].itemcode = 0;
    changes.accessory.accessories.resize(3);
    changes.accessory.accessories[1].itemcode = 16'000'000'002;  // in no slot
    changes.accessory.accessories[2].inventoryslotid = 9;
    changes.accessory.accessories[2].itemcode = 16'000'000'002;
    Update(changes);
    EXPECT_EQ(owned.AccessoryCountLimit, 9999u);
    ASSERT_EQ(owned.AccessoryItemCount(), 1u);
    // Two entries carried this code, but the one without a slot doesn't count.
    EXPECT_EQ(owned.GetPossessionCount(16'000'000'002), 1);
    EXPECT_TRUE(owned.AccessoryInventoryDic.Contains(9));
}

TEST_F(InventoryTest, MoneyAndMaterials) {
    Have({{kGold, 870},
          {kPaidGold, 30},
          {kOre, 4},
          {kHerb, 1},
          {13'000'000'000, 1200},
          {13'000'000'001, 5},
          {14'000'000'004, 6}});
    // Asking for either kind of gold gives both together: 870 + 30 = 900.
    EXPECT_EQ(owned.GetPossessionCount(kPaidGold), 900);
    EXPECT_EQ(owned.GetPaymentGoldCount(), 30u);
    // The limit is 1000, so with 900 in hand a sale for 100 just fits and one for 101 goes over.
    EXPECT_TRUE(owned.IsSellable(100));
    EXPECT_FALSE(owned.IsSellable(101));
    // The sum has to be made in more than 32 bits. 4294967295 + 900 would wrap round to 899 and
    // seem to fit below the limit.
    EXPECT_FALSE(owned.IsSellable(0xffffffff));
    // The price must not be cut to 32 bits either, since 2^32 + 100 would become 100, which 900
    // gold could pay.
    EXPECT_FALSE(owned.HasEnoughGold((1ull << 32) + 100));
    EXPECT_EQ(owned.GetStoneClassificationText(), "Paid: 5 / Free: 1,200");
    EXPECT_EQ(owned.GetCurrecyCount(ItemInventoryModel::CurrencyType::Duel), 6u);
    EXPECT_EQ(owned.MaterialItemCount(), 5u);
    const auto group = owned.GetStackItemInventoryInfoListByGroupId(7);
    ASSERT_EQ(group.size(), 2u);
    // The group is ordered by the index in the table, 2 for the herb and 5 for the ore, and not by
    // code or by arrival.
    EXPECT_EQ(group[0]->ItemCode, kHerb);
}

TEST_F(InventoryTest, CountdownsTellHowManyItemsEndThem) {
    SetTime(1'000'000);
    Zoz::RemainingTimeControl countdown;
    std::vector<double> reports;
    countdown.Init({&countdown, [&](double seconds) { reports.push_back(seconds); }}, 0.5f);
    // The end is given in milliseconds: 2200500 - 1000000 leaves 1200.5 seconds.
    countdown.Set(2'200'500, 3600);
    // An item takes off 600 seconds. Two would leave half a second, so the count is rounded up to
    // 3.
    EXPECT_EQ(owned.GetShorteningItemCount(countdown), 3u);
    for (int i = 0; i < 40; ++i) {
        Frames();
        countdown.Update();
    }
    // Both reports carry the same value because the frames don't move the server time that was set
    // above.
    EXPECT_EQ(reports, (std::vector<double>{1200.5, 1200.5}));
    // An end that has already passed needs no items and counts as complete, with no call of Update
    // in between.
    countdown.Set(0, 1);
    EXPECT_EQ(owned.GetShorteningItemCount(countdown), 0u);
    EXPECT_TRUE(countdown.IsComplete());
}

TEST_F(InventoryTest, FlagsOfTheAccountAreThingsToo) {
    // The flag model has to listen before the server sends anything, or the flags below would
    // reach nobody.
    UserFlagModel::Get().OnSetupReceiver();
    // Category 5 holds titles. The title in the table has flagIndex 2 and flagBitCount 3, which is
    // the position of its bit, so bit 3 of entry 2 grants it.
    server.sender.A2C_request_flag(5, {{2, 1 << 3}});
    EXPECT_EQ(owned.GetPossessionCount(6'000'000'001), 1);
    EXPECT_EQ(owned.GetPossessionCount(6'000'000'002), 0);
    server.sender.A2C_request_flag(31, {{1, 0}});
    EXPECT_EQ(owned.NorwendCoverInventoryDic.size(), 1u);  // the one that everybody has
    // Bit 2 belongs to the cover with bitPosition 2. The one at position 1 stays locked, which
    // shows that a single bit is tested and not the size of the number.
    server.sender.A2C_request_flag(31, {{1, 1 << 2}});
    EXPECT_EQ(owned.GetPossessionCount(23'000'100'103), 1);
    EXPECT_EQ(owned.GetPossessionCount(23'000'100'102), 0);
}

// Whatever the player sees of his wagon: a companion may walk there in its place.
TEST_F(InventoryTest, TheCoverInUseIsTheOneThatTheServerKnows) {
    Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    Zoz::FieldManager::GetInstance()->Self = self;
    UserFlagModel::Get().OnSetupReceiver();
    server.sender.A2C_request_flag(31, {{1, 1 << 2}});
    constexpr std::uint64_t kUsual = 23'000'100'101, kOther = 23'000'100'103;
    // Code 0 means that no cover was chosen, and the usual one is in use then. The last case goes
    // back from the other cover, so the old mark has to be removed as well.
    for (const auto& [chosen, used] : {std::pair(std::uint64_t{0}, kUsual), {kOther, kOther}, {kUsual, kUsual}}) {
        self.NorwendInfo.main_cover_code = chosen;
        // Setting the code marks nothing by itself. The marks on the covers are refreshed by this
        // call, and it needs the field's own player set up above.
        OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
        for (const auto& [code, cover] : owned.NorwendCoverInventoryDic)
            EXPECT_EQ(cover->IsEquip, code == used) << chosen << " " << code;
    }
}

// ---- Characters

TEST_F(InventoryTest, OneStyleOfAPersonIsTheCurrentOne) {
    // With no choice made so far, the first style to arrive, serial 1, becomes the current one.
    Employ({Character(1, kRowan), Character(2, kRowanInSilk), Character(3, kWolf)});
    EXPECT_EQ(owned.GetCurrentStyleCharacterSerial(600'000'001), 1u);
    EXPECT_TRUE(owned.IsShowSelectStyleButton(600'000'001));
    owned.ChangeCurrentStyle(2);
    owned.ChangeCurrentStyle(3);  // it has no styles
    // The server may tell of the same characters again, and that must not throw away the choice of
    // serial 2.
    Employ({Character(1, kRowan), Character(2, kRowanInSilk)});
    EXPECT_EQ(owned.GetCurrentStyleCharacterSerial(600'000'001), 2u);
    EXPECT_FALSE(owned.GetCharacterFromSerial(1)->IsCurrentStyle);
    Update({}, {{kRowanInSilk, 2}});
    EXPECT_TRUE(owned.GetCharacterFromSerial(1)->IsCurrentStyle);  // nobody else is left

    // From here on the reference in the fixture is out of use, and the new model has to be set up
    // before it can receive anything.
    ItemInventoryModel::DeleteModel();  // the next start, with another account
    // The choice is kept in the preferences by serial. Both are stored as not current here, and
    // still one has to be picked, again the first.
    MyPlayerPrefs::SetInt("SAVE_STYLE_STATUS_11", 0);
    MyPlayerPrefs::SetInt("SAVE_STYLE_STATUS_12", 0);
    auto& next = ItemInventoryModel::Get();
    next.OnSetupReceiver();
    Employ({Character(11, kRowan), Character(12, kRowanInSilk)});
    EXPECT_EQ(next.GetCurrentStyleCharacterSerial(600'000'001), 11u);
}

TEST_F(InventoryTest, CharactersByWhatTheyAre) {
    Employ({Character(1, kRowan), Character(3, kWolf)});
    EXPECT_EQ(owned.HeroCount(), 1u);
    // The table allows one monster and the wolf takes that place. Rowan is a hero and isn't
    // counted against it.
    EXPECT_TRUE(owned.IsMonsterInventoryFull());
    const auto most = owned.GetMaxIVStat(*owned.GetCharacterFromSerial(1));
    // One percent of the base value times the factor of the rarity: 250 * 1.5 * 0.01 = 3.75, cut
    // down to 3 for hp. The attack keeps its fraction.
    EXPECT_EQ(most.hp, 3u);
    EXPECT_EQ(most.physics_attack, 3 * 1.5f * 0.01f);
    EXPECT_EQ(owned.GetPossessionCountByRarity(kRowan), 1u);
    EXPECT_FALSE(owned.IsWarnDeleting(*owned.GetCharacterFromSerial(3)));
    Employ({Character(3, kWolf, 2)});
    EXPECT_TRUE(owned.IsWarnDeleting(*owned.GetCharacterFromSerial(3)));
}

TEST_F(InventoryTest, EnoughAnimaBecomeACharacterThatIsMissing) {
    const auto can = [&](std::uint64_t code) {
        return OwnedAnima::CanConvertAnimaToCharacter(*owned.GetAnimaInfo(code));
    };
    // Rarity 2 converts at 50, so 49 is the last count that fails. The wolf isn't marked as
    // convertible in the table, and no number of its anima helps.
    Have({{kRowanAnima, 49}, {kWolfAnima, 999}});
    EXPECT_FALSE(can(kRowanAnima));
    Have({{kRowanAnima, 50}});
    EXPECT_TRUE(can(kRowanAnima));
    EXPECT_FALSE(can(kWolfAnima));
    // Owning the character rules out the conversion, even with enough anima.
    Employ({Character(1, kRowan)});
    EXPECT_FALSE(can(kRowanAnima));
}

TEST_F(InventoryTest, ReleasesBeastsOnceThePlayerIsSure) {
    std::vector<std::uint32_t> asked;
    struct Server : Tracked {
        TestServer& server;
        std::vector<std::uint32_t>& asked;
        Server(TestServer& s, std::vector<std::uint32_t>& a) : server(s), asked(a) {}
        void OnDischarge(const std::vector<std::uint32_t>& serials) {
            asked = serials;
            // Answers from inside the request handler, so the response arrives while the request
            // is still being sent. Result 1 is a refusal.
            server.sender.A2C_response_discharge(1, serials);
        }
    } other(server, asked);
    server.receiver.C2A_request_discharge.Add(&other, &Server::OnDischarge);
    Employ({Character(1, kRowan), Character(3, kWolf), Character(4, kWolf, 2)});
    InventoryRequests::Get().RequestDischarge({owned.GetCharacterFromSerial(1)}, {}, {});
    EXPECT_EQ(DialogText(), "");  // a hero stays
    // Both wolves go into one request. The one at level 2 is worth a warning, so a second question
    // follows the first.
    InventoryRequests::Get().RequestDischarge(owned.GetMonsters(), {}, {});
    EXPECT_EQ(DialogText(), Zoz::TextOf("DIC_DISCHARGE_DIALOG_CONFIRM"));
    Answer(CommonDialogButtonType::OK);
    EXPECT_EQ(DialogText(), Zoz::TextOf("DIC_DISCHARGE_DIALOG_CONFIRM_WARNING"));
    // One OK isn't enough: nothing may leave for the server before the warning has been answered
    // too.
    EXPECT_TRUE(asked.empty());
    Answer(CommonDialogButtonType::OK);
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{3, 4}));
    EXPECT_EQ(DialogText(), Zoz::TextOf("DIC_DISCHARGE_RESULT_NG"));
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(InventoryTest, FavouritesAboardAreThoseThatTheServerKnows) {
    Employ({Character(1, kRowan), Character(3, kWolf)});
    InventoryRequests::Get().RequestHeroTapRegistFavorite(owned.GetMonsters(), {});
    EXPECT_EQ(DialogText(), Zoz::TextOf("DIC_MAIL_TEXT_SEND_RESULT_FAILED"));  // beasts can't be among them
    Answer(CommonDialogButtonType::OK);
    // Gives the list a known content, so that a refused request can be seen to leave it alone.
    server.sender.A2C_response_get_herotap_favorite({7});
    // Result 70 is a failure and keeps base code 7. Result 0 puts in the base code of Rowan, not
    // the serial, and replaces the 7 instead of adding to it.
    constexpr struct {
        std::uint32_t result, favorite;
        const char* text;
    } cases[] = {{70, 7, "DIC_ERROR_COMMUNICATION"}, {0, 600'000'001, "DIC_CHARACTER_HERO_TAP_FAVORITE_FINISH_DIALOG"}};
    for (const auto& [result, favorite, text] : cases) {
        InventoryRequests::Get().RequestHeroTapRegistFavorite({owned.GetCharacterFromSerial(1)}, {});
        // This OK confirms the question; the request and its wait begin after it.
        Answer(CommonDialogButtonType::OK);
        EXPECT_TRUE(CommunicationWaiting::IsWaiting());
        server.sender.A2C_response_herotap_regist_favorite(result);
        EXPECT_EQ(InventoryRequests::Get().HeroTapFavoriteBasecodes, std::vector<std::uint32_t>{favorite});
        EXPECT_EQ(DialogText(), Zoz::TextOf(text));
        Answer(CommonDialogButtonType::OK);
    }
    EXPECT_FALSE(InventoryRequests::Get().IsReceivedHeroTapAvailables());
    server.sender.A2C_response_get_herotap_available({}, {});  // nobody, but now that is known
    EXPECT_TRUE(InventoryRequests::Get().IsReceivedHeroTapAvailables());
}

// ---- Requests

// Whoever shows what has changed.
class NewsReader : public Component {
public:
    Routine Read() {
        const Answer answer = InventoryRequests::SendSellItem(StackItemInventoryInfo(kOre, 9), 5);
        // Set up before the answer is awaited, so that it can't miss a change that comes close
        // behind the answer.
        const InventoryNews news(answer, &ItemInventoryModel::OnUpdateStackItemInventoryInfo);
        co_await answer;
        co_await news;
        isShown = true;
    }
    bool isShown = false;
};
COMPONENT(NewsReader);

TEST_F(InventoryTest, AChangeIsShownOnceItIsToldAfterTheAnswer) {
    for (const bool isTold : {true, false}) {
        auto& reader = ui.AddChild("Reader").Add<NewsReader>();
        reader.Start(reader.Read());
        // The ore does change here, but ahead of the answer, so it can't be the result of the sale
        // and must not end the wait.
        Have({{kOre, 1}});  // something else
        server.sender.A2C_response_sellitem(0, enum_request_sell_state::sell, {}, {}, {});
        // An update that has no stack section doesn't count as the awaited news.
        server.sender.A2C_update_inventory({}, {});  // about other things
        if (isTold)
            Have({{kOre, 2}});
        Frames(3);
        EXPECT_EQ(reader.isShown, isTold);
        // The waiting sign covers both steps: it stays up after the answer until the change has
        // come.
        EXPECT_EQ(CommunicationWaiting::IsWaiting(), !isTold);
        // If the change never comes, the wait gives up within these 11 seconds and the reader goes
        // on, so a player isn't stuck.
        Wait(11);
        EXPECT_TRUE(reader.isShown);
    }
}

TEST_F(InventoryTest, WhatCantBeTakenBackIsNotLostWithoutAWord) {
    Zoz::NetworkManager::GetInstance()->DisconnectServer();
    // Nobody awaits the answers here, as std::ignore drops them. The error must therefore be shown
    // by the sending itself and not by whoever waits for the result.
    const std::function<void()> requests[] = {
        [] { std::ignore = InventoryRequests::SendCharacterEvolutionRequest(kRowan, 1, 0); },
        [] { std::ignore = InventoryRequests::SendEvolutionUseStoneRequest(kCannon, 1, 0); },
        [] { std::ignore = InventoryRequests::SendRequestItemDismantle(EquipmentInventoryInfo(kAxe, 1)); },
        [] { std::ignore = InventoryRequests::SendRequestNorwendPartsDismantle(NorwendPartsInventoryInfo({})); },
        [] { std::ignore = AutoTrainingModel::SendRequestUseTrainingFacility(1, 1, 3600); }};
    for (std::size_t i = 0; i < std::size(requests); ++i) {
        requests[i]();
        EXPECT_EQ(Told(), Zoz::TextOf("DIC_ERROR_COMMUNICATION")) << i;
    }
}

TEST_F(InventoryTest, SellsBySerialOrByCount) {
    struct Server : Tracked {
        void OnSell(std::uint32_t, const std::vector<serial_item_struct>& serials,
                    const std::vector<stack_item_struct>& stacks) {
            // Each request starts with a slash, so the text also shows how many were sent and what
            // went together. A # marks a serial and an x a count.
            sold += "/";
            for (const auto& item : serials)
                sold += fmt::format(" {}#{}", item.itemcode, item.serial);
            for (const auto& item : stacks)
                sold += fmt::format(" {}x{}", item.itemcode, item.count);
        }
        std::string sold;
    } other;
    server.receiver.C2A_request_sellitem.Add(&other, &Server::OnSell);
    std::ignore = InventoryRequests::SendSellItem(StackItemInventoryInfo(kOre, 9), 5);
    std::ignore = InventoryRequests::SendSellItem(OtherItemInventoryInfo(Item(8, 7'000'000'001)), 5);
    const auto card = std::make_shared<CardInventoryInfo>();
    card->ItemCode = 70'000'000'001;
    card->Serial = 3;
    // The same card twice gives two entries in a single request; they aren't merged. For the item
    // before it, the count of 5 was ignored because it is sold by serial.
    std::ignore = InventoryRequests::SendSellItem({card, card});
    EXPECT_EQ(other.sold, "/ 2000000001x5/ 7000000001#8/ 70000000001#3 70000000001#3");
}

TEST_F(InventoryTest, OnlyItsOwnAnswerEndsTheWait) {
    Have({{kOre, 5}});
    const auto answer = InventoryRequests::SendSellItem(*owned.FindStackItem(kOre), 5);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    // The same message also reports automatic sales. Its state has to match the request, or a sale
    // made elsewhere would end this wait too early.
    server.sender.A2C_response_sellitem(0, enum_request_sell_state::autosell, {}, {}, {});
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_sellitem(0, enum_request_sell_state::sell, {}, {}, {});
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(InventoryTest, ACheckedEvolutionBringsTheNewThing) {
    inventory_struct evolved;
    evolved.norwendparts.parts = {Part(7, kPlate)};
    // This message doesn't pass through Update, so the section has to be marked here or the part
    // in it would be overlooked.
    Mark(evolved);
    // The answer brings the inventory change with it: part 7 is owned without an update of its
    // own, and its window opens.
    server.sender.A2C_response_check_evolution(evolved);
    Wait(0.5f);
    EXPECT_TRUE(owned.FindEquipNorwendPartBySerial(7));
    EXPECT_TRUE(IsOpen(WindowIndex::EvolutedNorwendPartsInfo));
}

TEST_F(InventoryTest, DismantlingShowsWhatCameOfIt) {
    // Success with empty lists opens no window. The second answer names 3 ore and does.
    server.sender.A2C_response_dismantle_item(0, {}, {});  // nothing to show
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaConverterCompleteWindow));
    server.sender.A2C_response_dismantle_item(0, {kOre}, {3});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaConverterCompleteWindow));
}

// ---- The Norwend

TEST_F(InventoryTest, PartsInUseAreNoMaterial) {
    inventory_struct changes;
    changes.norwendparts.parts = {Part(1, kCannon), Part(2, kCannon), Part(3, kCannon), Part(4, kPlate)};
    changes.stackitem.stackitems = {{kOre, 3}, {11'000'000'000, 5}};
    Update(changes);
    // The count belongs to the code and not to the single part: each of the three cannons shares
    // it, and it falls to 2 when serial 3 is deleted.
    EXPECT_EQ(owned.FindEquipNorwendPartBySerial(1)->Count, 3);
    EXPECT_EQ(OwnedNorwend::GetMaterialCount(kCannon), 3);  // outside of the field nothing is fitted
    Update({}, {{kCannon, 3}});
    EXPECT_EQ(owned.FindEquipNorwendPartBySerial(1)->Count, 2);
    Update(changes);
    // No player is in the field yet, so there is no level and no slot to fit anything into.
    EXPECT_FALSE(OwnedNorwend::CanEquipParts(kCannon));

    Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    Zoz::FieldManager::GetInstance()->Self = self;
    NorwendData::NorwendLevelTableData level;
    level.level = 5;
    level.hp = 1000;
    // One slot of each of these two kinds. The cannon fitted below leaves no room for another,
    // while the plate can still be added.
    level.mainWeaponSlot = level.armorSlot = 1;
    // The player's data points to this local, so it has to stay alive for the rest of the test.
    self.NorwendLevelData = &level;
    self.NorwendInfo.equipparts.resize(1);
    self.NorwendInfo.equipparts[0].serial = 1;
    self.NorwendInfo.equipparts[0].code = kCannon;
    auto& presets = NorwendBattleModel::Get().NorwendPresets;
    presets.push_back(std::make_shared<NorwendBattlePresetInfo>());
    // The preset holds cannon 2 and the wagon wears cannon 1. Both are in use, which leaves serial
    // 3 as the single candidate for material.
    presets[0]->FindEquipLoadDataBySlot({}).Serial = 2;
    EXPECT_EQ(OwnedNorwend::GetMaterialSerialList(kCannon), std::vector<std::uint32_t>{3});
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
    EXPECT_TRUE(OwnedNorwend::IsEquipmentParts(1));
    EXPECT_TRUE(OwnedNorwend::IsEquipmentPartsKVB(2));
    EXPECT_FALSE(OwnedNorwend::CanEquipParts(kCannon));
    EXPECT_TRUE(OwnedNorwend::CanEquipParts(kPlate));

    std::uint32_t candidates = 0;
    EvolutionMaterials report;
    report.onNeedNorwendPart = {&self, [&](const auto&, auto, std::uint32_t count, std::uint32_t serial, bool) {
                                    candidates = count;
                                    EXPECT_EQ(serial, 3u);
                                }};
    // Two cannons are needed and one is free, so it fails. The 50 lowers the price in crystals but
    // not the number of parts, or one cannon would have been enough.
    EXPECT_FALSE(OwnedNorwend::IsCanEvolutionNorwendParts(9, 4, 50, report));
    EXPECT_EQ(candidates, 1u);
    // Emptying the presets frees cannon 2, and with 3 the two that are needed are there.
    presets.clear();
    EXPECT_TRUE(OwnedNorwend::IsCanEvolutionNorwendParts(9, 4, 50));  // crystals at half the price
    // At the full price 10 crystals are due and there are 5, which just covered the half.
    EXPECT_FALSE(OwnedNorwend::IsCanEvolutionNorwendParts(9, 4, 100));

    struct Server : Tracked {
        void OnStatus(const std::vector<std::uint32_t>& values) { status = values; }
        std::vector<std::uint32_t> status;
    } other;
    server.receiver.C2A_update_norwend_data.Add(&other, &Server::OnStatus);
    InventoryRequests::Get().SendNorwendStatus();
    // Level 5, then 1000 hp of the level + 10 of the fitted cannon = 1010, then its attack of 1.
    // The plate is owned but not worn, so its 100 hp stay out.
    EXPECT_EQ(other.status, (std::vector<std::uint32_t>{5, 1010, 1, 0, 0, 0}));
}

TEST_F(InventoryTest, AFavoritePartIsMarkedWhenTheServerSaysSo) {
    inventory_struct changes;
    changes.norwendparts.parts = {Part(1, kCannon)};
    Update(changes);
    const auto part = owned.FindEquipNorwendPartBySerial(1);
    std::ignore = InventoryRequests::Get().RequestNorwendPartsFavorite(part, true);
    // Any mark comes from the answer and not from the request: 168 refuses, and the part keeps its
    // old state until a later answer with 0.
    server.sender.A2C_response_set_norwend_parts_favorite(168, 1, 1, {});
    EXPECT_FALSE(part->IsFavorite);
    std::ignore = InventoryRequests::Get().RequestNorwendPartsFavorite(part, true);
    server.sender.A2C_response_set_norwend_parts_favorite(0, 1, 1, {});
    EXPECT_TRUE(part->IsFavorite);
}
