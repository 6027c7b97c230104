/*
 * Plays the server for the loadout window. The fixture fills the inventory, opens the window and
 * answers with two presets; the tests then press its named buttons. Handlers on the server's
 * receiver keep what the client sends, so many tests judge the window by the preset it would save.
 * Replies are sent by hand, 0 to agree and 1 to refuse. A few tests ask a view, a formula or the
 * input dialog directly.
 */
#include "engine/Button.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/equip_norwend_parts_struct.h"
#include "protocol/item_struct.h"
#include "protocol/norwend_parts_struct.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleAbilityParameterView.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadWindow.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleExtendInventoryView.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleInventoryView.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattlePartParameterView.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattlePresetListWindow.h"
#include "ui/features/norwendbattle/loadout/UIWindowContentTabController.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/UICommonInputDialog.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Window = UINorwendBattleEquipLoadWindow;
using ParamType = UINorwendBattleAbilityParameterView::ParamType;

// Its Norwend has a cannon, and owns two of each thing: parts have the serials 1 and 2, 3 and 4, and so on.
class LoadoutTest : public ServerGame {
public:
    void OnSave(const norwendbattle_equipment_preset_struct& preset) { saved.push_back(preset); }
    void OnUse() { ++uses; }
    void HearText(const std::string& text) { written.push_back(text); }

protected:
    static constexpr std::uint64_t kCannon = 21'000'000'001, kHarpoon = 21'000'000'002, kPlates = 21'000'000'003,
                                   kLantern = 21'000'000'004, kFlag = 21'000'000'005, kRover = 3'002'000'201,
                                   kRunner = 3'002'000'101, kBody = 20'000'000'001;
    static constexpr std::uint32_t kCannonSerial = 1, kHarpoonSerial = 3, kPlatesSerial = 5, kFlagSerial = 9;

    // Handlers and inventory come first, then the window is asked for, and the userdata follows as
    // the answer. Preset 0 has no parts, preset 1 has the cannon in place 0, and use_presetno
    // makes preset 1 the one a test begins with.
    LoadoutTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_norwendbattle_preset_save.Add(this, &LoadoutTest::OnSave);
        server.receiver.request_norwendbattle_change_usepresetslot.Add(this, &LoadoutTest::OnUse);
        auto& owned = ItemInventoryModel::Get();
        std::uint32_t serial = 0;
        for (const std::uint64_t code : {kCannon, kHarpoon, kPlates, kLantern, kFlag})
            for (int i = 0; i < 2; ++i) {
                ++serial;
                owned.NorwendPartsInventoryDic[serial] =
                    std::make_shared<NorwendPartsInventoryInfo>(norwend_parts_struct{serial, code, 0, 0, 0, 0});
            }
        owned.NorwendBodyInventoryDic[100] =
            std::make_shared<NorwendBodyInventoryInfo>(item_struct{100, kBody, 1, 0, 0, 0});
        NorwendBattleModel::RequestOpenNorwendBattleEquipLoadWindow();
        norwendbattle_userdata_struct user;
        user.use_presetno = 1;
        const norwendbattle_equipment_preset_struct empty{0, "First", kRover, kBody, 23'000'100'101, {}};
        auto armed = empty;
        armed.presetslotno = 1;
        armed.parts.push_back({.slotid = 0, .serial = kCannonSerial});
        server.sender.A2C_response_norwendbattle_userdata(0, user, {empty, armed}, {});
        Wait(0.7f);
    }
    Window& window() { return *WindowManager::GetWindow<Window>(); }
    // Pressing a place brings up its list, and the tap only tries the part: a test must still
    // confirm or cancel it. If no cell has the serial, nothing is tapped and nothing fails here.
    void Choose(const std::string& place, std::uint32_t serial) {
        Press("UINorwendBattleEquipLoadWindow." + place);
        for (auto* cell : ui.FindAllBelow<UINorwendBattleEqiupLoadInventoryCell>())
            if (cell->PartSerial() == serial)
                Tap(cell->GetObject());
        Wait(0.2f);
    }
    // What the server is told of all places; it agrees.
    void Save() {
        // This press has to lead to a request. Where the window refuses to save, saved.back()
        // would be an older preset or, with an empty list, undefined.
        Press("UINorwendBattleEquipLoadWindow.OnClickSave");
        Wait(0.2f);
        server.sender.A2C_response_norwendbattle_preset_save(0, saved.back());
        Told();
    }
    // Goes by position in the list, not by slotid, so it counts on empty places being sent too,
    // with serial 0. A list that is too short makes at() throw.
    std::uint32_t SavedIn(std::uint32_t slot) { return saved.back().parts.at(slot).serial; }
    float Bar(ParamType type) { return ui.FindBelow<UINorwendBattleAbilityParameterView>()->ValueOf(type); }

    std::vector<norwendbattle_equipment_preset_struct> saved;
    std::vector<std::string> written;
    int uses = 0;
};

// A refused save doesn't count: after the server's 1, closing brings a message and the window
// stays. Once Save() has answered with 0, the same button closes it.
TEST_F(LoadoutTest, AWeaponIsChosenAndSaved) {
    const float before = Bar(ParamType::MEDIUM);
    Choose("norwendWeaponSlotCells1", kHarpoonSerial);
    Press("UINorwendBattleInventoryView.OnClickInventoryConfirm");
    // The first value came from the cannon alone, and a confirmed harpoon must add to it.
    EXPECT_GT(Bar(ParamType::MEDIUM), before);
    Press("UINorwendBattleEquipLoadWindow.OnClickSave");
    Wait(0.2f);
    EXPECT_EQ(SavedIn(0), kCannonSerial);
    EXPECT_EQ(SavedIn(1), kHarpoonSerial);
    EXPECT_EQ(saved.back().presetslotno, 1u);
    server.sender.A2C_response_norwendbattle_preset_save(1, saved.back());
    EXPECT_FALSE(Told().empty());
    Press("UINorwendBattleEquipLoadWindow.OnClickClose");  // it wasn't saved
    EXPECT_FALSE(Told().empty());
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendBattleEquipLoadWindow));
    Save();
    Press("UINorwendBattleEquipLoadWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattleEquipLoadWindow));
}

// The cases share one window. Cancelling has to leave the cannon in place 0, or the next case
// would have no part that sits elsewhere.
TEST_F(LoadoutTest, WhatIsOnlyTriedChangesNothing) {
    Choose("norwendWeaponSlotCells0", kHarpoonSerial);
    Press("UINorwendBattleInventoryView.OnClickSelectInventoryCancel");
    Save();
    EXPECT_EQ(SavedIn(0), kCannonSerial);
    // What sits in another place can't be here, too.
    Choose("norwendWeaponSlotCells2", kCannonSerial);
    EXPECT_FALSE(window().NormalInventoryView()->ConfirmButton()->IsClickable());
    Press("UINorwendBattleInventoryView.OnClickSelectInventoryCancel");
    // Without a weapon the player is asked.
    Press("UINorwendBattleEquipLoadWindow.norwendWeaponSlotCells0");
    Press("UINorwendBattleInventoryView.OnClickInventoryRemove");
    // Save() left a preset here. Unless it goes, the last check couldn't tell that the press sent
    // nothing.
    saved.clear();
    Press("UINorwendBattleEquipLoadWindow.OnClickSave");
    EXPECT_FALSE(Told().empty());
    EXPECT_TRUE(saved.empty());
}

TEST_F(LoadoutTest, WhatStoodOnAPartComesDownOnceThatIsTakenOff) {
    using Slot = NorwendBattleNorwendPartsSlot;
    constexpr Slot kBelow{3}, kAbove{4};
    ui.Add<UIModelViewManager>();
    auto& wagon = *ui.FindBelow<UINorwendBattleEquipLoadCharacter>();
    // Switched off and on after the manager was added, so that the view becomes active with a
    // manager in place.
    wagon.GetObject().SetActive(false);
    wagon.GetObject().SetActive(true);
    wagon.ShowBody(kBody);
    Wait(0.5f);
    ASSERT_TRUE(wagon.IsLoaded());
    // Fills the given slot but measures kAbove whatever the slot, so kAbove must be filled first.
    // Serial is set before UpdateExtendData, which gets no argument and works from the part
    // itself. Serial 0 empties the slot.
    const auto heightWith = [&](Slot slot, std::uint32_t serial, float height) {
        NorwendBattlePartExtendSetInfo part(slot);
        part.Serial = serial;
        part.UpdateExtendData();
        part.UpdateBoneName("Hips");
        part.CurrentSlotPositionOffset = {0, height, 0};
        wagon.ShowPart(part);
        Wait(0.3f);
        return wagon.GetPart(kAbove)->Position().y;
    };
    const float alone = heightWith(kAbove, kFlagSerial, 4.2f);
    // Only the lower slot is shown anew, so the flag has to rise because of the plates and come
    // back without them.
    EXPECT_GT(heightWith(kBelow, kPlatesSerial, 4), alone + 0.1f);
    EXPECT_NEAR(heightWith(kBelow, 0, 0), alone, 0.01f);
}

TEST_F(LoadoutTest, ATabIsNoWayOutOfAList) {
    Choose("norwendWeaponSlotCells0", kHarpoonSerial);
    // The harpoon is still unconfirmed, so the list has to stay whatever tab is tapped. After the
    // cancel a tab works again.
    for (auto* tab : ui.FindAllBelow<UIWindowContentTabController>())
        Tap(tab->GetObject());
    EXPECT_TRUE(window().NormalInventoryView()->GetObject().IsActive());  // else the Norwend keeps what was only tried
    Press("UINorwendBattleInventoryView.OnClickSelectInventoryCancel");
    Press("UINorwendBattleEquipLoadWindow.accessoryPartTab");
    EXPECT_TRUE(IsSeen("norwendCoverSlotCell"));
}

// What the player has built outlasts it, what he was trying doesn't.
TEST_F(LoadoutTest, ItMakesRoomForAnotherWindow) {
    Choose("norwendWeaponSlotCells1", kHarpoonSerial);
    Press("UINorwendBattleInventoryView.OnClickInventoryConfirm");
    // Serial 3 already sits in place 1, so the second harpoon, serial 4, is tried here and left
    // unconfirmed.
    Choose("norwendWeaponSlotCells0", kHarpoonSerial + 1);
    window().GetObject().SetActive(false);
    Wait(0.2f);
    window().GetObject().SetActive(true);
    Wait(0.2f);
    Save();
    EXPECT_EQ(SavedIn(0), kCannonSerial);
    EXPECT_EQ(SavedIn(1), kHarpoonSerial);
}

// The preset in use has kRover as its base. Taking kRunner is confirmed in the list and again in a
// dialog, and then the cannon is gone from place 0.
TEST_F(LoadoutTest, ABaseOfAnotherRoleComesWithoutParts) {
    Press("UINorwendBattleEquipLoadWindow.norwendBaseSlotCell");
    for (auto* cell : ui.FindAllBelow<UINorwendBattleEqiupLoadExtendInventoryCell>())
        if (cell->Code() == kRunner)
            Tap(cell->GetObject());
    Wait(0.2f);
    Press("UINorwendBattleExtendInventoryView.OnClickInventoryConfirm");
    Press("CommonDialog.Ok");
    Press("UINorwendBattleEquipLoadWindow.OnClickCategoryGroupVisual");  // nobody asks for weapons here
    Save();
    EXPECT_EQ(SavedIn(0), 0u);
    EXPECT_EQ(saved.back().rolecode, kRunner);
}

// Weapons go in from place 0, other parts from place 3. The cannon takes 0 and the plates 3, the
// invisible lantern is passed over, the flag takes 4, and 5 stays empty.
TEST_F(LoadoutTest, PartsOfTheRoadFillThePlacesInOrder) {
    std::vector<equip_norwend_parts_struct> parts(4);
    // Serial 2 comes in but serial 1 is saved, so the imported serial doesn't decide which copy is
    // used.
    parts[0].code = kCannon, parts[0].serial = 2;
    parts[1].code = kPlates, parts[1].serial = kPlatesSerial;
    parts[2].code = kLantern, parts[2].serial = 7, parts[2].invisible = 1;
    parts[3].code = kFlag, parts[3].serial = kFlagSerial;
    parts[3].grid.bone = "X_F_Weapon_U_L";
    window().ImportPreset(parts);
    Save();
    EXPECT_EQ(SavedIn(0), kCannonSerial);
    EXPECT_EQ(SavedIn(3), kPlatesSerial);
    EXPECT_EQ(SavedIn(4), kFlagSerial);
    EXPECT_EQ(saved.back().parts[4].bone, "X_F_Weapon_U_L");
    EXPECT_EQ(SavedIn(5), 0u);
}

// The second case runs on what the first has filled, so a recommendation must replace parts and
// not just fill gaps.
TEST_F(LoadoutTest, TheGameKnowsWhatFits) {
    const struct {
        RecomendAccessoryType type;
        std::uint64_t first, last;  // of five places, for which there are six parts
    } kCases[] = {{RecomendAccessoryType::Light, kLantern, 0}, {RecomendAccessoryType::Heavy, kPlates, kLantern}};
    // Light puts lanterns in 3 and 4 and a flag in 5, and leaves 7 empty though parts are left
    // over. Heavy puts plates in 3 and 4, a flag in 5 and a lantern in 7.
    for (const auto& one : kCases) {
        window().MakeRecommendAccessory(one.type);
        Save();
        // Compares codes, since it doesn't matter which copy was picked. An empty place has serial
        // 0, finds no part and gives 0.
        const auto codeIn = [this](std::uint32_t slot) {
            const auto part = NorwendBattleModel::Get().GetExtendInventoryPartInfoBySerial(SavedIn(slot));
            return part ? part->ExtendData.NorwendPartData->code : 0;
        };
        EXPECT_EQ(codeIn(3), one.first);
        EXPECT_EQ(codeIn(4), one.first);
        EXPECT_EQ(codeIn(5), kFlag);
        EXPECT_EQ(codeIn(7), one.last);
    }
}

TEST_F(LoadoutTest, WhatTheGameHasChosenIsSeenOrSaidToBeMissing) {
    // True has to come first, because clearing the dictionary isn't undone. Both rounds must end
    // at the accessory places, but only the empty one with a message.
    for (const bool hasAny : {true, false}) {
        Press("UINorwendBattleEquipLoadWindow.OnClickCategoryGroupBase");
        if (!hasAny)
            NorwendBattleModel::Get().InventoryPartExtendInventoryInfoDict.Clear();
        Press("UINorwendBattleEquipLoadWindow.OnClickRecommendAccessory");
        Press("UINorwendBattleRecomendSelectWindow.OnClickHalfAccessory");
        Wait(0.2f);
        EXPECT_TRUE(IsSeen("norwendAccessorySlotCells0"));
        EXPECT_EQ(Told().empty(), hasAny);
    }
}

// The server refuses the first confirm and accepts the second. In between the list must stay
// usable, with the waiting over and the player told.
TEST_F(LoadoutTest, AnotherPresetIsTaken) {
    Press("UINorwendBattleEquipLoadWindow.OnClickOpenPresetSelection");
    Wait(0.5f);
    Tap(ui.FindAllBelow<UINorwendBattlePresetListCell>()[0]->GetObject());
    Press("UINorwendBattlePresetListWindow.OnClickConfim");
    Wait(0.2f);
    EXPECT_EQ(uses, 1);
    server.sender.response_norwendbattle_change_usepresetslot(1, 0);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_FALSE(Told().empty());
    Press("UINorwendBattlePresetListWindow.OnClickConfim");
    server.sender.response_norwendbattle_change_usepresetslot(0, 0);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendBattlePresetListWindoww));
    // The preset just taken has no weapon. From this category it can be saved all the same.
    Press("UINorwendBattleEquipLoadWindow.OnClickCategoryGroupVisual");
    Save();
    EXPECT_EQ(SavedIn(0), 0u);
    EXPECT_EQ(saved.back().presetslotno, 0u);
}

// Values of weapons, by how far they shoot.
TEST_F(LoadoutTest, RangesCountWhereTheyReach) {
    // At 30 near has its full 1, at 150 far has, and at 90 medium reaches 1.3. The fall is uneven:
    // far at 30 is 0.032, but near at 150 is 0.006. The figures have three decimals, hence the
    // tolerance.
    const struct {
        float range, near, medium, far;
    } kCases[] = {{30, 1, 0.231f, 0.032f}, {90, 0.075f, 1.3f, 0.178f}, {150, 0.006f, 0.231f, 1}};
    for (const auto& one : kCases) {
        const auto scores = UINorwendBattleAbilityParameterView::ScoresOf(one.range);
        EXPECT_NEAR(scores.near, one.near, 0.001f);
        EXPECT_NEAR(scores.medium, one.medium, 0.001f);
        EXPECT_NEAR(scores.far, one.far, 0.001f);
    }
}

// The second Open runs the first dialog's onCancel at once, before any wait, and the first
// onConfirm must not run. Confirmed untouched, the second dialog hands over its content as the
// text.
TEST_F(LoadoutTest, ASecondQuestionEndsTheFirst) {
    UICommonInputDialog::Open({.charaLimit = 20,
                               .onConfirm = {this, &LoadoutTest::HearText},
                               .onCancel = {static_cast<ServerGame*>(this), &ServerGame::Hear}});
    Wait(0.5f);
    UICommonInputDialog::Open({.content = "Second", .onConfirm = {this, &LoadoutTest::HearText}});
    EXPECT_EQ(Heard(), 1);
    Wait(0.5f);
    Press("UICommonInputDialog.OnClickConfirm");
    Wait(0.5f);
    EXPECT_EQ(written, std::vector<std::string>{"Second"});
    EXPECT_FALSE(IsOpen(WindowIndex::CommonInputDialog));
}
