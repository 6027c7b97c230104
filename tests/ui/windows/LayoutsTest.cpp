#include <filesystem>

#include "art/Things.h"
#include "engine/AppFolders.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WantedOfLayouts.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/CommunicationWaiting.h"

class LayoutsTest : public WindowGame {
protected:
    // A finger on its middle touches the control itself, not what lies over it.
    template <class T>
    int ExpectReachable(const SceneObject& window) {
        int count = 0;
        for (const auto* control : window.FindAllBelow<T>()) {
            const auto& object = control->GetObject();
            if (const auto* touched = object.template Find<HitBox>(); touched && !touched->IsEnabled())
                continue;  // it is disabled
            const Rect local = object.template Get<HitBox>().LocalRect();
            if (const auto* panel = object.template FindAbove<Panel>();
                panel && !panel->Covers(object.ToWorld({local.x + local.width / 2, local.y + local.height / 2})))
                continue;  // the player has to scroll first
            const Rect place = PlaceOf(object);
            const auto* touched = PointerRouter::ObjectAt({place.x + place.width / 2, place.y + place.height / 2});
            EXPECT_EQ(touched, &object) << object.name << " of " << window.name << " lies below "
                                        << (touched ? touched->name : "nothing");
            ++count;
        }
        return count;
    }
    // Opens it, or leaves it open on a screen that has another shape now.
    int ExpectGood(WindowIndex index) {
        if (!IsOpen(index))
            OpenWindow(index);
        CommunicationWaiting::ForceClose();  // some ask a server first
        CommonDialogManager::ForceClose();
        Wait(0.2f);
        if (index != WindowIndex::NorwendBattleOptionMenu)  // whoever has never chosen there is led to it
            WindowManager::Close(WindowIndex::NorwendBattleOptionMenu);
        Wait(0.2f);
        if (!IsOpen(index))
            return 0;
        const SceneObject& window = WindowManager::GetWindow(index)->GetObject();
        ExpectReadable(window, Game::NewResources::EntryOf(index).name);
        for (const auto* sprite : window.FindAllBelow<Sprite>(true)) {
            const std::string& name = sprite->spriteName;
            EXPECT_TRUE(sprite->atlas != "Things" || Things::Load({name, {}})) << name;
        }
        ExpectWorldOutOfReach(window);
        return ExpectAllReachable(window);
    }
    // Behind a window that blurs the world nobody sees where a finger would lead the hero.
    void ExpectWorldOutOfReach(const SceneObject& window) {
        constexpr int kColumns = 48, kRows = 40;
        if (!WindowManager::IsEffectBlurEnabled() || WindowManager::IsActivedMenu())
            return;
        int open = 0;
        Vector2 last;
        for (int i = 0; i < kColumns * kRows; ++i) {
            const Vector2 part{(static_cast<float>(i % kColumns) + 0.5f) / kColumns,
                               (static_cast<float>(i / kColumns) + 0.5f) / kRows};
            const Vector2 place{part.x * Display::Size().x, part.y * Display::Size().y};
            if (!PointerRouter::ObjectAt(place)) {
                ++open;
                last = place;
            }
        }
        EXPECT_EQ(open, 0) << window.name << " lets fingers through, as at " << last.x << ", " << last.y;
    }
    int ExpectAllReachable(const SceneObject& window) {
        return ExpectReachable<Button>(window) + ExpectReachable<Toggle>(window) + ExpectReachable<InputField>(window);
    }
};

TEST_F(LayoutsTest, AllOfTheProgramCanBeBuilt) {
    int count = 0;
    WantedOfLayouts wanted;
    for (const auto& file : std::filesystem::recursive_directory_iterator(AppFolders::Content())) {
        if (file.path().extension() != ".prefab")
            continue;
        const std::string path = std::filesystem::relative(file.path(), AppFolders::Content());
        if (Files::Read(file.path()).find("\ntakes ") != std::string::npos)
            continue;  // a part, which asks for what is around it
        EXPECT_NO_THROW({
            const auto& layout = std::dynamic_pointer_cast<Prefab>(Assets::Load(path))->Make(ui, false);
            if (path.starts_with("UI/"))
                wanted.Look(layout);
        }) << path;
        ++count;
    }
    wanted.LookAtCells(ui);
    EXPECT_GT(count, 20);
    EXPECT_FALSE(log.Contains(".prefab:"));  // a mistake in one: the window's members stand in for it
    for (const auto& member : wanted.NeverGiven())
        ADD_FAILURE() << member << " is in no layout";
}

// As a class looks before anybody has drawn it, also where somebody has.
TEST_F(LayoutsTest, TheDefaultLookIsInOrder) {
    const MasterData data(kSampleWorld);
    int count = 0;
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const auto& entry = Game::NewResources::EntryOf(index);
        const auto* type = FindType(entry.windowClass);
        if (!type || !type->create)
            continue;
        auto& window = Build(ui, entry.name, *type);
        Frames(3);
        ExpectReadable(window, entry.name);
        window.DestroyNow();
        ++count;
    }
    EXPECT_GT(count, 50);
}

// Every window, as its class or its layout draws it, with what the sample world has. Later ones join by existing.
TEST_F(LayoutsTest, EveryWindowCanBeReadAndPressed) {
    const MasterData data(kSampleWorld);
    int count = 0;
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        if (index == WindowIndex::CommunicationWaiting || !FindType(Game::NewResources::EntryOf(index).windowClass))
            continue;  // the plain ones are all alike
        for (const Vector2 screen : {Vector2{1920, 1080}, {1440, 1080}, {1080, 2340}}) {
            if (screen.x == 1440 && IsOpen(index)) {  // what the first opening has left behind meets the second
                WindowManager::GetWindow(index)->Close();
                Wait(0.3f);
            }
            Display::SetSize(screen);
            count += ExpectGood(index);
        }
        WindowManager::Delete(index);
    }
    EXPECT_GT(count, 300);
    Display::SetSize({1920, 1080});
    CommonDialogManager::Open_YesNo("?", {});
    Wait(0.3f);
    EXPECT_EQ(ExpectAllReachable(CommonDialogManager::GetInstance()->dialog().GetObject()), 2);
}
