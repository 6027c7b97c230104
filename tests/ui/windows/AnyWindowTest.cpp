#include "devtools/GalleryWorld.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/KeyCode.h"
#include "engine/Panel.h"
#include "engine/PopupList.h"
#include "engine/ScreenOrder.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "models/guild/GuildModel.h"
#include "models/hud/ContentsRewardModel.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/mail/PresentModel.h"
#include "models/quest/QuestModel.h"
#include "tests/ServerGame.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WaitUIProcessController.h"

using Norwend::Models::ItemInventoryModel;

namespace {

// A part of a window as features write it: it lets the player wait for an answer, and shows what it hears.
class WaitingPart : public Component {
public:
    void Ask() { waiting_.Begin(); }
    int heard = 0;

private:
    void OnShown() override { Follow(ItemInventoryModel::Get().OnInventoryUpdated, &WaitingPart::OnInventory); }
    void OnInventory() { ++heard; }
    CommunicationWaiting::Hold waiting_;
};

}  // namespace
COMPONENT(WaitingPart);

// Every window, with a player who owns things: whatever the field, others and it itself do with it, he can go on.
class AnyWindowTest : public ServerGame {
protected:
    AnyWindowTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        GalleryWorld::GiveSomeOfAll();
        auto& widget = Build<Widget>(ui, "Behind");
        widget.depth = -1000;
        widget.GetObject().Add<HitBox>();
        scene.Root().Add<UIAndroidBackEventListener>();
        OpenWindow(WindowIndex::FieldMenu);
        WindowManager::Create(WindowIndex::MessageWindow);
    }
    void Settle() {
        for (int frame = 0; frame < 6; ++frame)
            scene.Frame(0.1f);
    }
    Ref<WindowBase> OpenAnew(WindowIndex index) {
        WindowManager::CreateAndOpen(index);
        Settle();
        CommonDialogManager::ForceClose();  // nobody answers what it has asked for
        CommunicationWaiting::ForceClose();
        Settle();
        return IsOpen(index) ? WindowManager::GetWindow(index) : nullptr;
    }
    // What the player has typed and chosen there.
    static std::vector<std::string> Choices(const SceneObject& window) {
        std::vector<std::string> all;
        for (const auto* field : window.FindAllBelow<InputField>())
            all.push_back(field->Value());
        for (const auto* list : window.FindAllBelow<PopupList>())
            all.push_back(list->Value());
        for (const auto* toggle : window.FindAllBelow<Toggle>())
            all.push_back(toggle->IsOn() ? "on" : "off");
        return all;
    }
    void ChooseSomething(const SceneObject& window) {
        for (auto* field : window.FindAllBelow<InputField>())
            field->SetValue("7");
        for (auto* list : window.FindAllBelow<PopupList>())
            if (!list->items->empty())
                list->SetValue(list->items->back());
        std::vector<Ref<Toggle>> toggles;
        for (auto* toggle : window.FindAllBelow<Toggle>())
            toggles.emplace_back(toggle);
        for (const auto& toggle : toggles)
            if (toggle && toggle->GetObject().IsActiveInHierarchy())
                toggle->Set(toggle->group != 0 || !toggle->IsOn());
        Settle();
        CommonDialogManager::ForceClose();
        CommunicationWaiting::ForceClose();
        Settle();
    }
    // Its long lists; pages come to rest by themselves.
    static std::vector<Ref<ScrollView>> LongLists(const SceneObject& window) {
        std::vector<Ref<ScrollView>> lists;
        for (auto* view : window.FindAllBelow<ScrollView>())
            if (view->GetObject().IsActiveInHierarchy() && view->CanMoveVertically() &&
                !view->GetObject().FindBelow<CenterOnChild>(true) &&
                view->ContentBounds().Size().y > view->GetPanel().ViewSize().y + 50)
                lists.emplace_back(view);
        return lists;
    }
    void TellNews() {
        using namespace Norwend::Models;
        ItemInventoryModel::Get().OnInventoryUpdated.Raise(nullptr);
        PresentModel::Get().UpdatePresentBoxList.Raise();
        ContentsRewardModel::Get().OnUpdateContentsReward.Raise();
        QuestModel::Get().OnUpdateQuestInfos.Raise({});
        GuildModel::Get().OnUpdateGuildRequestInfoDict.Raise();
        GuildModel::Get().OnUpdateGuildMemberData.Raise();
        FeedModel::Get().OnUpdateFeedInfo.Raise(FeedModel::Get().FeedBaseInfos, 0);
        Settle();
    }
    bool IsSeen(const WindowBase& window) const {
        const auto seen = SeenWidgets(ui);
        return std::ranges::any_of(seen, [&](const SeenWidget& one) {
            const auto* object = &one.widget->GetObject();
            while (object && object != &window.GetObject())
                object = object->GetParent();
            return object;
        });
    }
    void ComesBackAsItIs(WindowBase& window, WindowIndex index);
    void KeepsWhatWasChosen(WindowBase& window, WindowIndex index);
    void OpensFromItsClosing(WindowBase& window, WindowIndex index);
    void LeavesNoCover(WindowBase& window, WindowIndex index);
    void ClosesByKeyAsByItsButton(const WindowBase& window);
    bool LeadsBack(WindowIndex index, bool makesRoom);
    void ExpectPlayerCanWalk();
};

void AnyWindowTest::ComesBackAsItIs(WindowBase& window, WindowIndex index) {
    auto& part = window.GetObject().AddChild("Part").Add<WaitingPart>();
    const bool isSeen = IsSeen(window);
    ScreenHold other;
    other.Want({index});
    Settle();
    ItemInventoryModel::Get().OnInventoryUpdated.Raise(nullptr);
    EXPECT_EQ(part.heard, window.IsOpen() ? 1 : 0);  // the chat closes
    other.End();
    Settle();
    EXPECT_TRUE(!window.IsOpen() || IsSeen(window) == isSeen);
    part.GetObject().DestroyNow();
}

// While another one has taken its room, as a profile does.
void AnyWindowTest::KeepsWhatWasChosen(WindowBase& window, WindowIndex index) {
    ChooseSomething(window.GetObject());
    const auto lists = LongLists(window.GetObject());
    for (const auto& list : lists)
        list->SetDragAmount(0, 1, true);
    Settle();
    const auto before = Choices(window.GetObject());
    ScreenHold other;
    other.Want({index});
    Settle();
    other.End();
    Settle();
    if (window.IsOpen())
        EXPECT_EQ(Choices(window.GetObject()), before)
            << "a part of it begins anew in OnShown, though it was only away: there it has to ask "
            << "ShortAbsence::IsOver (engine/ShortAbsence.h), or the window's Open does it";
    TellNews();
    for (const auto& list : lists)
        if (list && list->GetObject().IsActiveInHierarchy())
            EXPECT_GT(list->DragAmount().y, 0.5f)
                << list->GetObject().name << " throws the player back to its start: TableRows are shown without a "
                << "word of it, other lists by ListPlace::StartUnlessSeen (ui/widgets/ListPlace.h)";
}

void AnyWindowTest::OpensFromItsClosing(WindowBase& window, WindowIndex index) {
    const bool isSeen = IsSeen(window);
    bool isTold = false;
    window.ActionOnClosed = {this, [&isTold, index](WindowBase& closed) {
                                 isTold = true;
                                 closed.ActionOnClosed = {};
                                 WindowManager::CreateAndOpen(index);
                             }};
    WindowManager::Close(index);
    Settle();
    Settle();
    if (isTold)
        EXPECT_TRUE(IsOpen(index) && (IsSeen(*WindowManager::GetWindow(index)) || !isSeen));
    if (const auto left = WindowManager::GetWindow(index))
        left->ClearAction();
}

void AnyWindowTest::LeavesNoCover(WindowBase& window, WindowIndex index) {
    CommunicationWaiting::ForceClose();
    window.GetObject().AddChild("Part").Add<WaitingPart>().Ask();
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    WaitUIProcessController::CloseWindowsWhenEventStart(false);
    WindowManager::Close(index);
    Settle();
    Settle();
    EXPECT_FALSE(IsOpen(index) || CommunicationWaiting::IsWaiting());
}

void AnyWindowTest::ClosesByKeyAsByItsButton(const WindowBase& window) {
    const auto leadsBack = [](const Component* part) { return std::string_view(part->Type().name) == "LeadsBack"; };
    bool isThere = false, isPressed = false;
    for (auto* button : window.GetObject().FindAllBelow<Button>()) {
        const auto& object = button->GetObject();
        const auto* touched = HitBoxAt(ui, object.ToWorld({}));
        if (!touched || &touched->GetObject() != &object || std::ranges::none_of(object.Components(), leadsBack))
            continue;
        isThere = true;
        button->onClick.Add(this, [&isPressed] { isPressed = true; });
    }
    if (!isThere)
        return;
    Input::KeyGoesDown(KeyCode::Escape);
    Settle();
    Input::KeyGoesUp(KeyCode::Escape);
    Settle();
    EXPECT_TRUE(isPressed);
}

// To the window that it was opened from. Meanwhile it may have made room for another one.
bool AnyWindowTest::LeadsBack(WindowIndex index, bool makesRoom) {
    constexpr WindowIndex kFrom = WindowIndex::MessageWindow;
    WindowManager::CreateAndOpen(index, kFrom);
    Settle();
    if (makesRoom) {
        WindowManager::Close(index);
        Settle();
        WindowManager::Open(index);
        Settle();
        if (!IsOpen(index))
            return true;  // it is made anew each time
    }
    CommonDialogManager::ForceClose();
    CommunicationWaiting::ForceClose();
    const auto window = WindowManager::GetWindow(index);
    if (const auto* close = window && window->IsOpen() ? BackHandler::Of(*window) : nullptr)
        Callback<>(this, [close] { (*close)(); })();  // some need more than is here
    Settle();
    const bool isBack = IsOpen(kFrom);
    WindowManager::CloseOpenWindows();  // also what it leads to by itself
    CommonDialogManager::ForceClose();
    Settle();
    return isBack;
}

void AnyWindowTest::ExpectPlayerCanWalk() {
    const auto menu = WindowManager::GetWindow(WindowIndex::FieldMenu);
    EXPECT_TRUE(menu->IsOpen() && !menu->IsTemporarilyHidden());
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(WindowManager::IsEffectBlurEnabled() || WindowManager::IsActivedMenu() ||
                 WindowManager::InvalidTouchCharacter());
    const auto* touched = PointerRouter::ObjectAt({960, 540});
    EXPECT_TRUE(touched && touched->name == "Behind") << (touched ? touched->name : "nothing");
}

TEST_F(AnyWindowTest, LetsThePlayerGoOn) {
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const auto& entry = Game::NewResources::EntryOf(index);
        const std::string name = entry.name;
        if (index == WindowIndex::FieldMenu || index == WindowIndex::CommunicationWaiting ||
            !FindType(entry.windowClass))
            continue;
        SCOPED_TRACE(name);
        if (const auto window = OpenAnew(index))
            ComesBackAsItIs(*window, index);
        if (const auto window = OpenAnew(index); window && !name.starts_with("Tutorial"))  // it may have taught all
            OpensFromItsClosing(*window, index);
        if (const auto window = OpenAnew(index))
            LeavesNoCover(*window, index);
        if (const auto window = OpenAnew(index))
            ClosesByKeyAsByItsButton(*window);
        WindowManager::Delete(index);
        CommonDialogManager::ForceClose();
        EXPECT_TRUE(!LeadsBack(index, false) || LeadsBack(index, true));
        WindowManager::Delete(index);
        CommonDialogManager::ForceClose();
        if (index == WindowIndex::NorwendBattleRoomWindow)
            OpenWindow(WindowIndex::FieldMenu);  // the area that he comes back to has it
        Settle();
        ExpectPlayerCanWalk();
        ASSERT_FALSE(HasFailure());
    }
}

TEST_F(AnyWindowTest, KeepsWhatThePlayerHasChosenWhileItMakesRoom) {
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const auto& entry = Game::NewResources::EntryOf(index);
        const std::string name = entry.name, windowClass = entry.windowClass;
        if (index == WindowIndex::FieldMenu || index == WindowIndex::CommunicationWaiting || !FindType(windowClass) ||
            (name + windowClass).find("Debug") != name.npos)
            continue;
        SCOPED_TRACE(name);
        if (const auto window = OpenAnew(index))
            KeepsWhatWasChosen(*window, index);
        WindowManager::CloseOpenWindows();
        WindowManager::Delete(index);
        CommonDialogManager::ForceClose();
        if (!IsOpen(WindowIndex::FieldMenu))
            OpenWindow(WindowIndex::FieldMenu);
        Settle();
    }
}
