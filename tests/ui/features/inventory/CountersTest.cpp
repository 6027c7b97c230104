/*
 * Checks small displays of items: a gold amount that counts up or down to its new value, a list of
 * counts, the window of received items and the button that sorts an inventory. The gold comes in
 * through the server's inventory message; the others are given their contents directly.
 */
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "masterdata/ItemCodes.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/features/inventory/UIItemCountList.h"
#include "ui/features/inventory/UISimpleGetItemCell.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/inventory/UIStackItemCount.h"

using namespace Norwend::Network::mission_protocol;
using NorwendData::kGold;

class CountersTest : public ServerGame {
protected:
    CountersTest() : ServerGame(kSampleWorld) {}
    // Sets the amount rather than adding to it. The flag is a bit mask in which just the bit of
    // stacked items is set.
    void Have(std::uint32_t gold) {
        inventory_struct changes;
        changes.flag = 1 << enum_inventory_type::stack;
        changes.stackitem.stackitems = {{kGold, gold}};
        server.sender.A2C_update_inventory(changes, {});
    }
};

TEST_F(CountersTest, AChangeIsCountedWithinASecond) {
    Have(1000);
    auto& gold = Open<UIStackItemCount>();
    gold.SetStackItemToken(enum_item_code_token::gold);
    // A reference and not a copy, so each later check reads what the label shows at that moment.
    const std::string& shown = gold.stackItemCountLabel->text;
    EXPECT_EQ(shown, "1,000");
    Have(1500);
    Wait(0.4f);
    // An even count from 1,000 to 1,500 over one second would stand at 1,200 after 0.4. Comparing
    // as text works because these amounts have equally many digits and the comma in the same
    // place.
    EXPECT_TRUE(shown > "1,100" && shown < "1,400") << shown;
    Have(200);  // meanwhile: from the last amount that it came to rest on
    EXPECT_TRUE(shown.starts_with("1,")) << shown;
    Wait(1.2f);
    EXPECT_EQ(shown, "200");
    EXPECT_EQ(gold.stackItemCountLabel->color.Get(), gold.normalColor.Get());
    Have(Norwend::Models::ItemInventoryModel::GoldLimit());
    Wait(1.2f);
    EXPECT_EQ(gold.stackItemCountLabel->color.Get(), gold.maxColor.Get());
}

TEST_F(CountersTest, AListKeepsTheCellsOfItsItems) {
    auto& list = Open<UIItemCountList>();
    const auto shown = [&] {
        std::vector<std::string> counts;
        for (const auto* cell : list.GetObject().FindAllBelow<UIItemCountListCell>())
            counts.push_back(cell->countLabel->text);
        return counts;
    };
    list.Setup({{kGold, 3}, {11'000'000'000, 4}, {12'000'000'000, 0}});
    EXPECT_EQ(shown(), (std::vector<std::string>{"3", "4", "0"}));
    list.Setup({{12'000'000'000, 7}, {kGold, 1}});
    EXPECT_EQ(shown(), (std::vector<std::string>{"7", "1"}));
    // Counting hidden cells too gives the three made for the first list and the template, so the
    // shorter list made no new ones and left the spare cell hidden.
    EXPECT_EQ(list.GetObject().FindAllBelow<UIItemCountListCell>(true).size(), 3u + 1);  // and the template
}

TEST_F(CountersTest, ReceivedItemsTakeThePlaceOfThoseBefore) {
    auto& window = OpenWindow<UISimpleGetItemWindow>();
    const auto cells = [&] { return window.GetObject().FindAllBelow<UISimpleGetItemCell>().size(); };
    window.Play({{kGold, 5}, {11'000'000'000, 5}}, "Here you are", "", "");
    Wait(0.5f);
    EXPECT_EQ(cells(), 2u);
    window.Play(999'999'999'999'999, 1, "", "", "");  // nobody knows it: it has a cell all the same
    Wait(0.5f);
    EXPECT_EQ(cells(), 1u);
    Press("UISimpleGetItemWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(window.IsOpen());
}

TEST_F(CountersTest, WhatBearsAHerosFaceIsNotTakenForHim) {
    constexpr std::uint64_t kHero = 60'000'000'203, kAnima = 62'600'000'002, kCard = 70'000'000'012;
    auto& window = OpenWindow<UISimpleGetItemWindow>();
    window.Play({{kHero, 1}, {kAnima, 2}, {kCard, 1}}, "Here you are", "", "");
    Wait(0.5f);
    std::vector<std::string> names;
    for (const auto* cell : window.GetObject().FindAllBelow<UISimpleGetItemCell>())
        names.push_back(cell->nameLabel->text);
    // All three belong to the same hero, so the name has to tell whether he himself, his anima or
    // his card was received.
    EXPECT_EQ(names, (std::vector<std::string>{"Rowan", "Rowan's Anima", "Team card: Rowan"}));
}

TEST_F(CountersTest, ASortButtonOffersWhatHasAName) {
    using Key = Norwend::Models::InventorySortKey;
    auto& sort = Open<UIInventorySortButton>();
    sort.Initialize({Key::Default, Key::Attack, Key::Level});
    // Three keys go in and two labels come out: Attack has no name to show and is left out.
    EXPECT_EQ(sort.GetLabels().size(), 2u);
    EXPECT_TRUE(sort.SortKey() == Key::Default && !sort.IsSorting() && !sort.IsDesc());
    sort.SetSortKey(Key::LevelDesc);
    // The direction in the key is dropped: LevelDesc picks Level, and the order stays ascending
    // until OnChangeSortOrder turns it.
    EXPECT_EQ(sort.SortKey(), Key::Level);
    sort.OnChangeSortOrder();
    EXPECT_EQ(sort.SortKey(), Key::LevelDesc);
    EXPECT_TRUE(sort.descSortButtonWidget->IsVisible() && !sort.ascSortButtonWidget->IsVisible());
    sort.sortTypePopupList->SetValue(sort.GetLabels()[0], false);
    sort.OnChange();
    // A new key keeps the direction chosen before, so Default comes out as DefaultDesc.
    EXPECT_EQ(sort.SortKey(), Key::DefaultDesc);
    sort.SetSortKey(Key::Rarity);  // isn't offered
    EXPECT_EQ(sort.SortKey(), Key::DefaultDesc);
}
