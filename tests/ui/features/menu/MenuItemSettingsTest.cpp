/*
 * Menu entries are tied to category numbers in a small layout, and messages from the server switch
 * them on and off. Each check reads both entries as a pair, first Mail, then News.
 */
#include "engine/LayoutText.h"
#include "models/hud/MenuSettingsModel.h"
#include "protocol/field_menu_struct.h"
#include "protocol/menu_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/menu/UIMenuItemSettingsControl.h"

struct MenuItemSettingsTest : ServerGame {};

// Mail is 5, news are 8; 0 has an entry, 1 hides it.
TEST_F(MenuItemSettingsTest, TheLastWordCounts) {
    const auto& menu = LoadLayout(ui, LayoutText("test", R"(Object
  : UIMenuItemSettingsControl ItemList.used=2 ItemList.0.ItemRoot=Mail ItemList.0.Category=5 ItemList.1.ItemRoot=News ItemList.1.Category=8
  Mail = Object
  News = Object
)"));
    const auto& control = menu.Get<UIMenuItemSettingsControl>();
    const auto shown = [&] {
        return std::pair(control.ItemList[0].ItemRoot->IsActive(), control.ItemList[1].ItemRoot->IsActive());
    };
    EXPECT_EQ(shown(), std::pair(true, true));
    // Mail is named twice, first with 0 and then with 1, so the later entry hides it.
    server.sender.A2C_update_menu({2, {{5, 0}, {8, 1}, {5, 1}}});
    EXPECT_EQ(shown(), std::pair(false, false));
    // A 7 keeps Mail hidden too, as 1 does.
    server.sender.A2C_update_menu({2, {{8, 0}, {5, 7}}});
    EXPECT_EQ(shown(), std::pair(false, true));
    // An empty list brings both back, so what earlier messages hid doesn't last.
    server.sender.A2C_update_menu({2, {}});
    EXPECT_EQ(shown(), std::pair(true, true));
}
