/*
 * Follows orders at the smithy from choosing materials to the server's answer, along with the
 * lists and marks that depend on what is owned. The fixture fills the inventory, places the
 * workbench and opens the craft window for kHero, so tests begin in the middle of an order.
 * Materials chosen there are taken from a cache in EquipSmithingModel and not from the inventory
 * itself, and several tests check that both agree again. OnStart plays the server and answers with
 * whatever result a test has set.
 */
#include "engine/PopupList.h"
#include "field/scene/FieldManager.h"
#include "localworld/SampleInventory.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "tests/world/InWorld.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/inventory/InventoryTabs.h"
#include "ui/features/smithing/UIEquipSmithingCraftWindow.h"
#include "ui/features/smithing/UIEquipSmithingFromMaterialSelectCharacterWindow.h"
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"
#include "ui/features/smithing/UIProvidableEquipmentsWindow.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

class SmithyWindowsTest : public ServerGame {
public:
    // Keeps the last queue for the test and answers at once. A result other than 0 goes out with
    // an empty queue, as nothing was begun.
    void OnStart(std::uint32_t, const UIEquipSmithingTopMenu::Queue& queue) {
        asked = queue;
        server.sender.A2C_response_push_equipment_product_queue(result, 100, 2000, 0,
                                                                result ? decltype(asked)() : queue);
    }

protected:
    // The base code of the hero, by which his owned character is looked up; it is not his serial.
    static constexpr std::uint64_t kHero = 600'000'001;

    // The order matters: the workbench is searched for in the inventory that has just arrived, the
    // window needs both, and the listener must be there before an order is sent.
    SmithyWindowsTest() : ServerGame(kSampleWorld) {
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
        FieldManager::SetInstance(std::make_shared<FieldManager>());
        FieldManager::GetInstance()->Self = self;
        // Places the workbench by giving a facility the serial of the owned item. Should several
        // items match, there is still one facility, with the serial of the last.
        for (const auto& [serial, item] : owned.OtherItemInventoryInfoDic)
            if (item->ItemCode == GameSettingsHelper::NorwendSmithingCode()) {
                self.NorwendInfo.facilities.resize(1);
                self.NorwendInfo.facilities[0].serial = serial;
            }
        server.receiver.C2A_request_push_equipment_product_queue.Add(this, &SmithyWindowsTest::OnStart);
        EquipSmithingModel::Get().OpenAndSetupEquipSmithingCraftWindow(
            EquipSmithingCharacterPositionInfo(*owned.GetCharacterFromBase(kHero)));
        Wait(0.7f);
    }
    std::string Read(WindowIndex window, std::string_view name) {
        return WindowManager::GetWindow(window)->GetObject().FindDescendant(name)->Get<Label>().text;
    }
    // Needs the top menu, which opens after OnClickCreate. The answer has come by the time this
    // returns.
    void Start() {
        Press("UIEquipSmithingTopMenu.OnClickStartSmithing");
        Press("CommonDialog.Ok");
        Wait(0.5f);
    }

    SelfPlayerFieldData& self = InWorld<SelfPlayerFieldData>();
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    UIEquipSmithingTopMenu::Queue asked;
    // 0 accepts the order; a test sets another value before Start to have it refused.
    std::uint32_t result = 0;
};

TEST_F(SmithyWindowsTest, AnOrderTakesEachMaterialAndNoMore) {
    const EquipSmithingCharacterPositionInfo smith(*owned.GetCharacterFromBase(kHero));
    // The table's children stand in the order of MaterialInfos, so kind serves for both.
    for (std::size_t kind = 0; kind < smith.MaterialInfos->size(); ++kind) {
        auto& table = *WindowManager::GetWindow(WindowIndex::EquipSmithingCraftWindow)
                           ->GetObject()
                           .FindDescendant("materialTypeTable");
        Tap(*table.Children()[kind]);
        Wait(0.5f);
        for (std::uint32_t i = 0; i < (*smith.MaterialInfos)[kind].Amount; ++i)
            Press("UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
        // Call runs the handler even so, and it has to turn down the surplus itself. If it didn't,
        // the sum at the end would exceed what is needed by one for each kind.
        Call("UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");  // its button is grey now
        Press("UIEquipSmithingSelectMaterialWindow.OnClickClose");
        Wait(0.5f);
    }
    Press("UIEquipSmithingCraftWindow.OnClickCreate");
    Wait(0.5f);
    Start();
    // Asserted, because the lines below read the first order.
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].characterbasecode, kHero);
    // Materials of one kind may be spread over several items, so the sums are compared and not the
    // single entries.
    std::uint32_t needed = 0, taken = 0;
    for (const auto& material : *smith.MaterialInfos)
        needed += material.Amount;
    for (const auto& item : asked[0].stackitems)
        taken += item.count;
    EXPECT_EQ(taken, needed);
    EXPECT_FALSE(IsOpen(WindowIndex::EquipSmithingTopMenu));
    EXPECT_TRUE(EquipSmithingModel::Get().InProgress);
}

TEST_F(SmithyWindowsTest, ProposalsFillTheFreePlaces) {
    Press("UIEquipSmithingCraftWindow.OnClickRecommended");
    // One more than the single order proposed at first, which makes two.
    Press("UICountChooser.OnMore");
    Press("UIEquipSmithingCraftWindow.OnClickCreate");
    Wait(0.5f);
    EXPECT_EQ(UIEquipSmithingTopMenu::GetCurrentSmithingCellProducts().size(), 2u);
    // Set before Start, since the answer follows the request immediately.
    result = enum_result_state::error_invalid;
    Start();
    // Both orders went out in one message, as asked holds just the last queue.
    EXPECT_EQ(asked.size(), 2u);
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_INVALID"));
    EXPECT_FALSE(EquipSmithingModel::Get().InProgress);
    EXPECT_EQ(UIEquipSmithingTopMenu::GetCurrentSmithingCellProducts().size(), 2u);  // to be sent again
}

// However an order ends, the materials are free again; the way back also empties its place.
TEST_F(SmithyWindowsTest, AClosedOrderLeavesNothing) {
    const EquipSmithingCharacterPositionInfo hero(*owned.GetCharacterFromBase(kHero));
    auto& craft = *WindowManager::GetWindow<UIEquipSmithingCraftWindow>();
    // Three ways for an order to end: the window is set up anew, closed from outside, or left with
    // its own button.
    const std::function<void()> ends[] = {[&] { craft.Setup(hero); },  // its campaign is over
                                          [&] { craft.Close(); },
                                          [&] { Press("UIEquipSmithingCraftWindow.OnClickClose"); }};
    for (const auto& end : ends) {
        // The round before may have closed the window, so it is opened again. The object itself
        // outlives the closing, which is why craft can be used throughout.
        craft.Open();
        craft.Setup(hero);
        Wait(0.5f);
        // The proposal takes materials out of the cache, so there is something for the end to give
        // back.
        Press("UIEquipSmithingCraftWindow.OnClickRecommended");
        end();
        Wait(0.5f);
        EXPECT_TRUE(UIEquipSmithingTopMenu::GetCurrentSmithingCellProducts().empty());
        // Had an end kept anything, the count left in the cache would be lower than the one owned.
        for (const auto& [code, left] : EquipSmithingModel::Get().StackItemInfoCache())
            EXPECT_EQ(left->Count, owned.StackItemInventoryInfoDic.Get(code)->Count);
    }
}

// An order from the list of characters, then one from a material: each has its own way back.
TEST_F(SmithyWindowsTest, EachOrderBeginsAnew) {
    // Opens an order, optionally with the window it came from, and returns its list of proposals
    // with the materials already filled in.
    const auto open = [this](std::optional<WindowIndex> cameFrom) {
        EquipSmithingModel::Get().OpenAndSetupEquipSmithingCraftWindow(
            EquipSmithingCharacterPositionInfo(*owned.GetCharacterFromBase(kHero)), {}, cameFrom);
        Wait(0.7f);
        Press("UIEquipSmithingCraftWindow.OnClickRecommended");
        return WindowManager::GetWindow(WindowIndex::EquipSmithingCraftWindow)->GetObject().FindBelow<PopupList>();
    };
    OpenWindow(WindowIndex::CharacterListWindow);
    auto* proposals = open(WindowIndex::CharacterListWindow);
    // The second proposal is chosen next, so there must be at least two.
    ASSERT_GT(proposals->items->size(), 1u);
    proposals->SetValue(proposals->items->at(1));
    Press("UIEquipSmithingCraftWindow.OnClickCreate");
    Wait(0.5f);
    // The choice made before is forgotten, and so must be the window the first order came from:
    // closing this one doesn't bring back the list of characters.
    EXPECT_EQ(open({})->SelectedIndex(), 0);
    Press("UIEquipSmithingCraftWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterListWindow));
}

TEST_F(SmithyWindowsTest, TheMarksFollowWhatIsOwned) {
    const EquipSmithingCharacterPositionInfo hero(*owned.GetCharacterFromBase(kHero));
    auto& model = EquipSmithingModel::Get();
    // Fetched from the tables before the erasing, so it can still be used when none of it is
    // owned.
    const auto material = SmithingMaterialsOfType(hero.MaterialInfos->front().MaterialType).front();
    EXPECT_NE(model.CreateEquipSmithingBadgeType(hero), EquipSmithingModel::BadgeType::None);
    // One kind gone entirely is enough to make an order impossible, whatever is left of the
    // others.
    for (const auto& row : SmithingMaterialsOfType(hero.MaterialInfos->front().MaterialType))
        owned.StackItemInventoryInfoDic.Erase(row->id);
    dynamic_cast<UIEquipSmithingFromMaterialSelectCharacterWindow&>(
        OpenWindow(WindowIndex::EquipSmithingFromMaterialCharacterListWindow))
        .Setup(*material);
    EXPECT_EQ(model.CreateEquipSmithingBadgeType(hero), EquipSmithingModel::BadgeType::None);
}

TEST_F(SmithyWindowsTest, WhatCanBeMadeIsListedInPairs) {
    // Pairs are made within a rarity: Sword with Shield and Bow with Cap. The single item of
    // rarity 2 and the third of rarity 3 have no partner and are left out.
    const std::pair<std::int32_t, const char*> made[] = {{1, "Sword"}, {2, "Lonely Axe"}, {3, "Bow"},
                                                         {3, "Cap"},   {1, "Shield"},     {3, "One too many"}};
    // Given its full size at the start, because rows keeps pointers into it and growing would move
    // the items.
    std::vector<NorwendData::ItemData> items(std::size(made));
    Rows<NorwendData::ItemData> rows;
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i].rarity = made[i].first;
        items[i].name = made[i].second;
        rows.emplace_back(&items[i]);
    }
    auto& window = OpenWindow<UIProvidableEquipmentsWindow>();
    std::vector<std::string> names;
    // Filling the window twice must replace the rows and not add to them.
    for (int opening = 0; opening < 2; ++opening) {
        window.Initialize(rows);
        Wait(0.3f);
    }
    for (const auto* label : window.GetObject().FindDescendant("Rows")->FindAllBelow<Label>())
        if (!label->text->empty())
            names.push_back(label->text);
    EXPECT_EQ(names, (std::vector<std::string>{"Sword", "Shield", "Bow", "Cap"}));
}

TEST_F(SmithyWindowsTest, WhoeverWantsOnlyEnoughMaterialsReadsWhenThereAreNone) {
    auto& window = OpenWindow<UICharacterListWindow>();
    window.SetupEquipSmithing({});
    Wait(0.3f);
    Press("UICharacterListWindow.producibleOnlyToggle");
    Wait(0.3f);
    // Somebody has enough at first, so no empty note is seen.
    EXPECT_EQ(TextsOf(window.GetObject(), "emptyLabel"), "");
    for (const auto& item : owned.StackItemInventoryInfoDic.Select([](const auto&) { return true; }))
        owned.StackItemInventoryInfoDic.Erase(item->ItemCode);
    // The dictionary was changed directly, so the model's own counts have to be renewed, or the
    // list would still go by the old ones.
    EquipSmithingModel::Get().UpdateStackItemCache({}, {});
    window.SetupEquipSmithing({});
    Wait(0.3f);
    // TextsOf puts a bar after a text it finds, so this is the note seen once.
    EXPECT_EQ(TextsOf(window.GetObject(), "emptyLabel"), TextOf("DIC_EQUIP_CREATE_NOT_ENOUGH_FOR_ANYBODY") + "|");
}

TEST_F(SmithyWindowsTest, OfSeveralTheBestIsOfferedOnce) {
    // Counts the cells of each base character and returns how many show the hero, 0 if there are
    // none. Cells without a character are skipped.
    const auto open = [this](bool isPlural) {
        auto& window = OpenWindow<UICharacterListWindow>();
        window.Setup({}, {.titleText = "Who?", .isShowPluralDuplicate = isPlural});
        Wait(0.3f);
        std::map<std::uint64_t, int> times;
        for (const auto* cell : window.GetObject().FindAllBelow<UICharacterListCell>())
            if (const auto& one = cell->characterInfo)
                ++times[one->Data->baseCharacterCode];
        return times[kHero];
    };
    const auto hero = owned.GetCharacterFromBase(kHero);
    // A clone, since giving the hero's own object another serial would change the first entry as
    // well.
    owned.CharacterInventoryInfoDic[404] = hero->Clone();
    owned.CharacterInventoryInfoDic[404]->Serial = 404;
    EXPECT_EQ(open(false), 1);
    EXPECT_EQ(open(true), 2);
}

TEST_F(SmithyWindowsTest, WhoHasNothingToWearReadsWhereTheWorkbenchIs) {
    const InventoryTab& equipment = InventoryTab::Of(InventoryTabType::Equipment);
    // Uses the workbench the fixture has placed; once it is gone, the text must not name a floor.
    self.NorwendInfo.facilities[0].grid.floor = 2;
    EXPECT_NE(equipment.WhyEmpty().find("Floor 2"), std::string::npos);
    self.NorwendInfo.facilities.clear();
    EXPECT_EQ(equipment.WhyEmpty().find("Floor"), std::string::npos);
}
