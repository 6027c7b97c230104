#include "tests/app/RoadGame.h"
#include "ui/features/dungeon/DungeonMenu.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/windows/WindowManager.h"

class LostConnectionTest : public RoadGame {};

// Each asks the server for something when it opens, and hides or covers the field meanwhile.
TEST_F(LostConnectionTest, NoWindowLeavesAnythingBehind) {
    using Type = UIExpandMap::OpenMapType;
    static constexpr std::pair<const char*, void (*)()> kWindows[] = {
        {"party", [] { WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow); }},
        {"profile", [] { UIUserInformation::Show(1); }},
        {"map", [] { UIExpandMap::OpenMap(Type::EliteDungeon); }},
        {"dungeon", [] { DungeonMenu::OpenMenu(1001); }},
        {"fish", [] { WindowManager::CreateAndOpen(WindowIndex::FishingLibraryWindow); }},
        {"menu", [] { WindowManager::ShowGameMenu({}); }},
    };
    EnterField();
    for (const auto& [name, open] : kWindows) {
        SCOPED_TRACE(name);
        open();
        for (int frame = 0; frame < 20; ++frame)
            Frame();
        LeaveField();
        EnterField();
        EXPECT_TRUE(Until([] { return !CommunicationWaiting::IsWaiting() && !WindowManager::IsActivedMenu(); }));
        Press("FieldMenuControls.OnClickEmotion");  // a finger reaches the display
        Press("UIEmotionWindow.OnClickClose");
    }
}
