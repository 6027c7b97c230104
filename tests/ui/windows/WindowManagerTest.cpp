#include <set>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "masterdata/lookups/Items.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/widgets/ListPlace.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/PlainWindow.h"
#include "ui/windows/WayBack.h"

namespace {

class PossessiveWindow : public WindowBase {
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, ScreenState::InvalidTouchCharacter, GameMenuPart::DisableCloseButton}};
};

}  // namespace
COMPONENT(PossessiveWindow);

class WindowManagerTest : public WindowGame {
public:
    void OnFieldMenu() { story += "menu "; }

protected:
    WindowManager::WindowAction<WindowBase> Note(const std::string& what) {
        return {this, [this, what](WindowBase& window) { story += what + (window.IsOpen() ? "+ " : "- "); }};
    }
    std::string story;
};

TEST_F(WindowManagerTest, AWindowIsMadeOnceForAllWhoWantIt) {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, {}, Note("a"));
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, WindowIndex::FieldMenu, Note("b"));
    EXPECT_TRUE(WindowManager::IsActiveWindow(WindowIndex::MailMainWindow));
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::MailMainWindow));
    Frames();
    EXPECT_TRUE(CommonUIManager::GetInstance()->waitUI().IsOpen());
    Wait(0.5f);
    EXPECT_FALSE(CommonUIManager::GetInstance()->waitUI().IsOpen());
    EXPECT_EQ(story, "a+ b+ ");
    const auto window = WindowManager::GetWindow(WindowIndex::MailMainWindow);
    EXPECT_EQ(window->previousWindow, WindowIndex::FieldMenu);
    EXPECT_EQ(WindowManager::LastOpenWindow(), WindowIndex::MailMainWindow);
    EXPECT_EQ(manager.GetObject().Children().size(), 1u);

    WindowManager::Close(WindowIndex::MailMainWindow);
    Wait(0.5f);
    WindowManager::PerformedToCreateAndWindow<WindowBase>(Note("c"), WindowIndex::MailMainWindow);
    EXPECT_EQ(story, "a+ b+ c- ");
}

TEST_F(WindowManagerTest, WhatComesByItselfTakesNoTouchWhileItIsMade) {
    const auto& wait = CommonUIManager::GetInstance()->waitUI();
    WindowManager::Create(WindowIndex::RealTimeTalkBalloon);
    Frames();
    EXPECT_FALSE(wait.IsOpen());
    WindowManager::Create(WindowIndex::MailMainWindow);
    Frames();
    EXPECT_TRUE(wait.IsOpen());
    Wait(0.5f);
    EXPECT_FALSE(wait.IsOpen());
}

TEST_F(WindowManagerTest, AClassNamesItsOnlyWindow) {
    EXPECT_EQ(WindowManager::ClassToWindowIndex<CharacterWindow>(), WindowIndex::CharacterWindow);
    EXPECT_EQ(WindowManager::ClassToWindowIndex<UIGameMenu>(), WindowIndex::GameMenu);
    EXPECT_EQ(WindowManager::ClassToWindowIndex<PossessiveWindow>(), std::nullopt);
    EXPECT_EQ(WindowManager::ClassToWindowIndex<UISkillDetailWindow>(), std::nullopt);
    EXPECT_TRUE(log.Contains("UISkillDetailWindow serves several windows"));
}

TEST_F(WindowManagerTest, WhatClosesBeforeItIsMadeDoesntOpen) {
    for (int frames = 0; frames < 6; ++frames) {
        WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, {}, Note("mail"));
        Frames(frames);
        WindowManager::Close(WindowIndex::MailMainWindow);
        Wait(0.5f);
        EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::MailMainWindow)) << frames;
        EXPECT_FALSE(CommonUIManager::GetInstance()->waitUI().IsOpen());
        WindowManager::Delete(WindowIndex::MailMainWindow);
        Frames(2);
        EXPECT_TRUE(manager.GetObject().Children().empty()) << frames;
    }
}

TEST_F(WindowManagerTest, NoticesStayAboveWhateverOpens) {
    for (const auto index : {WindowIndex::NorwendAlertDuvar, WindowIndex::MailMainWindow}) {
        WindowManager::CreateAndOpen(index);
        Wait(0.5f);
    }
    EXPECT_GT(WindowManager::GetWindow(WindowIndex::NorwendAlertDuvar)->NowPanelDepth(),
              WindowManager::GetWindow(WindowIndex::MailMainWindow)->NowPanelDepth());
}

TEST_F(WindowManagerTest, EveryWindowOpensAndClosesTwice) {
    // Only for who waits, is in the field, has news, or a Norwend with floors.
    const std::set kWithAReason{WindowIndex::CommunicationWaiting,      WindowIndex::EmotionWindow,
                                WindowIndex::QuestProgressNotification, WindowIndex::AcquireNorwendExpWindow,
                                WindowIndex::NorwendFacilityEdit,       WindowIndex::SnsPhotoModeWindow};
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const std::string name = Game::NewResources::EntryOf(index).name;
        for (int time = 0; time < 2; ++time) {
            WindowManager::CreateAndOpen(index);
            for (int frame = 0; frame < 20 && !IsOpen(index); ++frame)
                scene.Frame(0.1f);
            if (kWithAReason.contains(index) || name.starts_with("Tutorial"))
                continue;
            ASSERT_TRUE(IsOpen(index)) << name;
            WindowManager::Close(index);
            for (int frame = 0; frame < 20 && IsOpen(index); ++frame)
                scene.Frame(0.1f);
            ASSERT_FALSE(IsOpen(index)) << name;
        }
        WindowManager::Delete(index);
    }
}

TEST_F(WindowManagerTest, ACancelledCreationIsForgotten) {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, {}, Note("a"));
    WindowManager::Delete(WindowIndex::MailMainWindow);
    Wait(0.5f);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::MailMainWindow));
    EXPECT_FALSE(CommonUIManager::GetInstance()->waitUI().IsOpen());
}

TEST_F(WindowManagerTest, WhatIsStillBeingMadeGoesWithItsTags) {
    WindowManager::CreateAndOpen(WindowIndex::QuestList);
    WindowManager::CreateAndOpen(WindowIndex::CharacterWindow);
    WindowManager::Delete(WindowTag::Field, WindowTag::FrequentlyUsedFieldUI);  // a battle begins
    Wait(0.5f);
    EXPECT_FALSE(WindowManager::IsActiveWindow(WindowIndex::QuestList));
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
}

TEST_F(WindowManagerTest, AHiddenManagerGoesOnLater) {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, {}, Note("a"));
    Frames();
    manager.GetObject().SetActive(false);
    Frames(5);
    EXPECT_FALSE(CommonUIManager::GetInstance()->waitUI().IsOpen());
    manager.GetObject().SetActive(true);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::MailMainWindow));
    EXPECT_EQ(story, "a+ ");
}

TEST_F(WindowManagerTest, TagsCloseAndDeleteTogether) {
    OpenWindow(WindowIndex::CharacterWindow);  // among those that are kept between areas
    OpenWindow(WindowIndex::QuestList);
    OpenWindow(WindowIndex::FieldMenu).previousWindow = WindowIndex::QuestList;
    WindowManager::Delete(WindowTag::Field, WindowTag::FrequentlyUsedFieldUI);
    EXPECT_TRUE(WindowManager::GetWindow<CharacterWindow>());
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::QuestList));
    WindowManager::Close(WindowTag::Field);
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    WindowManager::DeleteInactiveWindowAll();
    EXPECT_FALSE(WindowManager::GetWindow<CharacterWindow>());
}

TEST_F(WindowManagerTest, WhatIsHiddenComesBackWithItsLastUser) {
    auto& mail = OpenWindow(WindowIndex::MailMainWindow);
    const auto& title = mail.GetObject().FindDescendant("title")->Get<Label>();
    ScreenHold first;
    first.Want({WindowIndex::MailMainWindow});
    first.End();
    Frames(2);
    EXPECT_TRUE(title.IsShown());  // it never blinked
    {
        ScreenHold second;
        first.Want({WindowIndex::MailMainWindow});
        second.Want({WindowIndex::MailMainWindow});
        Frames(2);
        EXPECT_FALSE(title.IsShown());
        first.End();
        Frames(2);
        EXPECT_FALSE(title.IsShown());

        // It closes and opens meanwhile, and its last user just disappears.
        mail.Close();
        Wait(0.3f);
        mail.Open();
        EXPECT_FALSE(title.IsShown());
    }
    Frames(2);
    EXPECT_TRUE(title.IsShown());
}

TEST_F(WindowManagerTest, AMenuIsHiddenWithItsPage) {
    manager.OnFieldMenuOpen.Add(this, &WindowManagerTest::OnFieldMenu);
    manager.OnFieldMenuClose.Add(this, &WindowManagerTest::OnFieldMenu);
    OpenWindow(WindowIndex::FieldMenu).Close();
    Wait(0.3f);
    EXPECT_EQ(story, "menu menu ");

    auto& menu = OpenWindow<UIGameMenu>();
    menu.MainWindow = WindowIndex::MailMainWindow;
    menu.OpenMainWindow();
    Wait(0.3f);
    EXPECT_TRUE(IsOpen(WindowIndex::MailMainWindow));
    ScreenHold user;
    user.Want({WindowIndex::GameMenu});
    Wait(0.3f);
    EXPECT_TRUE(menu.IsTemporarilyHidden() && !IsOpen(WindowIndex::MailMainWindow));
    user.End();
    Wait(0.3f);
    EXPECT_TRUE(!menu.IsTemporarilyHidden() && IsOpen(WindowIndex::MailMainWindow));
    menu.Close();  // and its page with it
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
}

TEST_F(WindowManagerTest, AWindowHasItsWishesOnlyWhileItIsShown) {
    auto& menu = OpenWindow(WindowIndex::GameMenu);
    auto& window = Build<PossessiveWindow>(ui, "Possessive");
    const auto has = [] {
        return WindowManager::InvalidTouchCharacter() && WindowManager::IsEffectBlurEnabled() &&
               WindowManager::IsWanted(GameMenuPart::DisableCloseButton);
    };
    const auto isFree = [&] { return !has() && !WindowManager::InvalidTouchCharacter(); };
    window.Open();
    EXPECT_TRUE(has());
    window.GetObject().SetActive(false);
    EXPECT_TRUE(isFree());
    window.Open();
    Frames(2);
    EXPECT_TRUE(has() && !menu.IsTemporarilyHidden());  // a part isn't the whole
    window.GetObject().DestroyNow();
    Frames();
    EXPECT_TRUE(isFree());
}

TEST_F(WindowManagerTest, AHiddenWindowKeepsAwayNothingThatOpensInFrontOfIt) {
    auto& menu = OpenWindow(WindowIndex::GameMenu);  // wants the chat away
    ScreenHold profile;
    profile.Want({WindowIndex::GameMenu});
    Wait(0.3f);
    EXPECT_TRUE(menu.IsTemporarilyHidden());
    OpenWindow(WindowIndex::ChatWindow);
    EXPECT_TRUE(IsOpen(WindowIndex::ChatWindow));
    profile.End();
    Wait(0.5f);
    EXPECT_TRUE(!menu.IsTemporarilyHidden() && !IsOpen(WindowIndex::ChatWindow));

    // One that is wanted away by what it hides itself.
    auto& page = OpenWindow(WindowIndex::CharacterLibraryDetailWindow);
    auto& characters = OpenWindow(WindowIndex::CharacterWindow);
    EXPECT_TRUE(characters.IsTemporarilyHidden());
    ScreenHold editor;
    editor.Want({WindowIndex::CharacterLibraryDetailWindow});
    Wait(0.3f);
    EXPECT_TRUE(page.IsTemporarilyHidden() && !characters.IsTemporarilyHidden());
}

TEST_F(WindowManagerTest, TheWayBackIsThatOfOneOpening) {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow, WindowIndex::QuestList);
    Wait(0.5f);
    const auto mail = WindowManager::GetWindow(WindowIndex::MailMainWindow);
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);  // it is open, and stays what it is
    EXPECT_EQ(mail->previousWindow, WindowIndex::QuestList);
    WindowManager::Close(WindowIndex::MailMainWindow);
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);
    EXPECT_FALSE(mail->previousWindow);
}

TEST_F(WindowManagerTest, WhateverTakesTheScreenTakesTheWayBack) {
    for (const bool isPlayer : {true, false}) {
        auto& mail = OpenWindow(WindowIndex::MailMainWindow);
        bool isBack = false;
        mail.ActionOnClose = WayBack::To({this, [&] { isBack = true; }});
        isPlayer ? mail.Close() : WindowManager::CloseOpenWindows();
        Wait(0.5f);
        EXPECT_EQ(isBack, isPlayer);
    }
}

TEST_F(WindowManagerTest, WhoeverComesBackFindsTheListWhereHeHasLeftIt) {
    auto& window = OpenWindow(WindowIndex::QuestList);
    auto& list = window.GetObject().AddChild("List");
    auto& panel = list.Add<Panel>();
    panel.clips = true;
    panel.SetClipRegion({}, {100, 100});
    list.AddChild("Rows").Add<Widget>().SetSize(100, 1000);
    auto& view = list.Add<ScrollView>();
    const auto show = [&] { ListPlace::StartUnlessSeen(view); };
    show();
    for (const std::string_view way : {"at once", "by the server", "none"}) {
        view.SetDragAmount(0, 1, true);
        window.Close();
        Wait(0.5f);
        auto& mail = OpenWindow(WindowIndex::MailMainWindow);
        if (way == "at once")
            mail.ActionOnClose = WayBack::To(+[] { WindowManager::Open(WindowIndex::QuestList); });
        else if (way == "by the server")
            mail.ActionOnClose = WayBack::To(+[] { CommunicationWaiting::OpenWnd(""); });
        mail.Close();
        Wait(0.5f);
        CommunicationWaiting::CloseWnd();
        WindowManager::Open(WindowIndex::QuestList);
        show();
        EXPECT_EQ(view.DragAmount().y > 0.5f, way != "none") << way;
    }
}

TEST_F(WindowManagerTest, BlurBelongsToThoseWhoCameLast) {
    ScreenHold first, second;
    first.Want({ScreenState::EffectBlur});
    WindowManager::IgnoreEffectBlurUser();
    EXPECT_FALSE(WindowManager::IsEffectBlurEnabled());
    second.Want({ScreenState::EffectBlur});
    EXPECT_TRUE(WindowManager::IsEffectBlurEnabled());
    first.Want({ScreenState::EffectBlurForceOpen});
    EXPECT_FALSE(WindowManager::IsEffectBlurEnabled());
}

TEST_F(WindowManagerTest, TheWindowOfAThingLeadsBack) {
    const MasterData data(kSampleWorld);
    const auto item = Norwend::Zoz::ItemTableHelper::GetItemData(1000000003);
    OpenWindow(WindowIndex::MailMainWindow);
    ItemDetails::Open(item, {.previousWindow = WindowIndex::MailMainWindow});
    Wait(0.3f);
    WindowManager::Close(WindowIndex::MailMainWindow);
    auto& window = WindowManager::GetWindow(WindowIndex::EquipmentLibraryDetailWindow)->GetObject();
    EXPECT_EQ(window.Get<PlainWindow>().title->text, item.Name.Str());
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
    Press("UIEquipmentLibraryDetailWindow.OnClickClose");
    Wait(0.3f);
    EXPECT_TRUE(IsOpen(WindowIndex::MailMainWindow));
    ItemDetails::Open(item, {});  // the next one comes from nowhere
    WindowManager::Close(WindowIndex::MailMainWindow);
    Wait(0.3f);
    WindowManager::Close(WindowIndex::EquipmentLibraryDetailWindow);
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(WindowIndex::MailMainWindow));
}
