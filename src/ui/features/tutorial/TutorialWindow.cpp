/*
 * Runs one lesson as a routine: Run() waits until a reward window has closed, clears the screen
 * and awaits Teach(), whose steps light controls, wait for taps or windows and play dramas. A step
 * that can't go on throws through GiveUp(); whether Teach() returns or throws, the window closes
 * afterwards. All steps share one target, one dark filter and one text, so they must be awaited
 * one after another. The value of seen_ decides whether the lesson is reported as ended on
 * opening, on closing unless it was put off, or by neither.
 */
#include "TutorialWindow.h"

#include <limits>

#include "InFront.h"
#include "TutorialTarget.h"
#include "UITutorialMenuExplain.h"
#include "core/LayerUtility.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/PointerRouter.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/widgets/BringIntoView.h"
#include "ui/widgets/FindButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;
namespace LayerUtility = Norwend::Zoz::LayerUtility;

COMPONENT(TutorialWindow);

namespace {

// Leaves any depth of nested steps at once. On its way to Run() the destructors put layers and hit
// boxes back.
struct GivenUp : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What lies beside the control in its card can be read, but not pressed.
class OnlySeen {
public:
    // Only boxes that are enabled now are remembered, so those that were already off stay off
    // afterwards.
    explicit OnlySeen(const SceneObject& lit) {
        for (auto* box : lit.FindAllBelow<HitBox>())
            if (box->IsEnabled()) {
                boxes_.emplace_back(*box);
                box->SetEnabled(false);
            }
    }
    OnlySeen(const OnlySeen&) = delete;
    ~OnlySeen() {
        for (const auto& box : boxes_)
            if (box)
                box->SetEnabled(true);
    }

private:
    std::vector<Ref<HitBox>> boxes_;
};

}  // namespace

// Most need no layout of their own.
void TutorialWindow::OnDefaultBuild() {
    GetObject().Require<Panel>();
    DefaultLook::AddKitPart(GetObject(), "Lesson", "Lesson", {});
}

void TutorialWindow::Open() {
    if (!key_.empty() && TutorialManager::IsTutorialEnd(key_))
        return WindowBase::Close();
    if (seen_ == Seen::OnceOpened)
        TutorialManager::SendTutorialEnd(key_);
    isPutOff_ = false;
    // At most one of the two buttons is shown: "later" if the lesson comes again, "skip" if it
    // doesn't.
    UIUtility::SetActive(laterButton, CanBePutOff() && ComesAgain());
    UIUtility::SetActive(skipButton, CanBePutOff() && !ComesAgain());
    WindowBase::Open();
}
void TutorialWindow::Opened() {
    WindowBase::Opened();
    // The lesson must not start if the window was closed while it was opening.
    if (IsOpen())
        Start(Run());
}
void TutorialWindow::Close() {
    // Asked before the base closes the window, so that a second Close() reports nothing. A lesson
    // that was put off isn't reported, or it would not come again.
    if (seen_ == Seen::OnceClosed && IsOpen() && !isPutOff_)
        TutorialManager::SendTutorialEnd(key_);
    WindowBase::Close();
}

Routine TutorialWindow::Run() {
    co_await UntilPlayerCloses(WindowIndex::QuestReward);  // it would lie in the way
    Leave();
    Begin();
    // Other errors than giving up are caught, too, for otherwise Close() would be skipped and the
    // dark window would stay over the game.
    try {
        co_await Teach();
    } catch (const GivenUp& reason) {
        Log::Warning(std::string(Type().name) + " ends: " + reason.what());
    } catch (...) {
        Log::Caught(Type().name);
    }
    Close();
}
// ---- What the player is to press

// In the windows, or in the dialog that lies above them. Of the entries of a list it is the one that is read first.
static Ref<SceneObject> FindControl(std::string_view button) {
    const auto dialogs = CommonDialogManager::GetInstance();
    const auto windows = WindowManager::GetInstance();
    // A name with this prefix is sought only in the dialog. While there is none the result is
    // null, which lets callers go on waiting.
    const bool isInDialog = button.starts_with("CommonDialog.");
    if (isInDialog ? !dialogs || !dialogs->IsAvailableDialog() : !windows)
        return nullptr;
    const HitBox* first = nullptr;
    const auto place = [](const HitBox& box) {
        const auto* panel = box.GetObject().FindAbove<Panel>();
        const Vector3 at = box.GetObject().Position();
        // The smallest tuple wins: first what its panel shows, then the higher one, then the one
        // further left. Of two visible entries at heights 200 and 100 the first wins, since -200
        // is less than -100.
        return std::tuple(panel && !panel->Covers(at), -at.y, at.x);
    };
    for (const auto* box : FindButtons(isInDialog ? dialogs->dialog().GetObject() : windows->GetObject(), button))
        if (box->IsEnabled() && (!first || place(*box) < place(*first)))
            first = box;
    return first ? Ref(first->GetObject()) : nullptr;
}

// As a finger does.
static void Click(SceneObject& control) {
    const auto* box = control.FindBelow<HitBox>();
    const Ref<SceneObject> touched = box ? box->GetObject() : control;
    // Handlers may destroy or change the object, so the list is copied and each component is
    // tested again before each call. One that is hidden by the press gets no click.
    const std::vector<Ref<Component>> components(touched->Components().begin(), touched->Components().end());
    const auto tell = [&](auto call) {
        for (const auto& component : components)
            if (touched && component && component->IsShown())
                call(*component);
    };
    tell([](Component& component) { component.OnPress(true); });
    tell([](Component& component) { component.OnPress(false); });
    tell([](Component& component) { component.OnClick(); });
}

// Just above the control's layer: below that all is dark, and finger and text lie before it.
void TutorialWindow::LieOver(const SceneObject& control) {
    const int layer = std::max(LayerUtility::GuiBack.Layer(), control.layer + 1);
    UIUtility::SetLayer(*guiFrontFilter, layer);
    UIUtility::SetLayer(*frontObjectsPanel, layer);
    StayAbove(control);
}
// Windows may be put into another order meanwhile. A panel in a window is at least as high as that.
void TutorialWindow::StayAbove(const SceneObject& control) {
    int highest = 0;
    for (const SceneObject* object = &control; object; object = object->GetParent())
        if (const auto* panel = object->Find<Panel>())
            highest = std::max<int>(highest, panel->depth);
    // Panels at depths 30 and 42 above the control give 142; without any panel it is 100.
    frontObjectsPanel->depth = highest + 100;
}

Routine TutorialWindow::Light(Ref<SceneObject> lit, Ref<SceneObject> control, std::string_view text, float positionY,
                              std::function<bool()> isStillIt) {
    LieOver(*lit);
    // The layer is read only after LieOver() has set it. The destructor takes the control down
    // again, also when the step is left by an exception.
    const InFront front(*lit, guiFrontFilter->GetObject().layer);
    BringIntoView(*control);
    Dim(BackgroundAlpha);
    target->PointAt(*control, *lit);
    if (!text.empty())
        ShowMenuExplain(text, positionY);
    // It also ends without a tap, when the control is gone, hidden or no longer the right one.
    // Callers must ask IsPressed() before they click.
    co_await Until([&] {
        if (lit)
            StayAbove(*lit);
        return target->IsPressed() || !control || !control->IsActiveInHierarchy() || (isStillIt && !isStillIt());
    });
    Leave();
}
// Nothing can be pressed here, and the dark stays on afterwards until the next step or Leave()
// changes it.
Routine TutorialWindow::LookAt(Ref<SceneObject> control, float seconds) {
    LieOver(*control);
    const InFront front(*control, guiFrontFilter->GetObject().layer);
    BringIntoView(*control);
    Dim(BackgroundAlpha);
    co_await Seconds(seconds);
}
Routine TutorialWindow::TapAt(Ref<SceneObject> control, std::string_view text, float positionY) {
    co_await Light(control, control, text, positionY);
}
void TutorialWindow::Leave() {
    target->Leave();
    HideMenuExplain();
    // Not down to 0: the filter goes on catching taps between two steps.
    Dim(BackgroundTempAlpha);
}

Routine TutorialWindow::Press(std::string_view button, std::string_view text, float positionY) {
    Ref<SceneObject> control;
    do {  // lists make their entries anew
        co_await Await([&] { return static_cast<bool>(control = FindControl(button)); });
        co_await Light(control, control, text, positionY);
    } while (!target->IsPressed() || !control);
    // The tap has reached only the target that lies over the control, so it is passed on by hand.
    Click(*control);
}
Routine TutorialWindow::PressFound(std::function<Ref<SceneObject>()> find, std::string_view text, float positionY) {
    Ref<SceneObject> control;
    // Asked in each frame: once find() names another control, Light() ends without a press and the
    // loop points at the new one.
    const std::function<bool()> isStillIt = [&] { return find() == control; };
    do {
        co_await Await([&] { return static_cast<bool>(control = find()); });
        co_await Light(control, control, text, positionY, isStillIt);
    } while (!target->IsPressed() || !control);
    Click(*control);
}
Routine TutorialWindow::Press(Ref<SceneObject> control, std::string_view text, float positionY) {
    co_await PressIn(control, control, text, positionY);
}
Routine TutorialWindow::PressIn(Ref<SceneObject> lit, Ref<SceneObject> control, std::string_view text,
                                float positionY) {
    if (lit && control) {
        // Lives only during Light(). The boxes below the card, the control's own among them, are
        // enabled again before the click.
        std::optional<OnlySeen> rest;
        if (lit != control)
            rest.emplace(*lit);
        co_await Light(lit, control, text, positionY);
    }
    // Without a name or a finder there is no way to look for a successor, so unlike the other two
    // this one ends the lesson.
    if (!control || !target->IsPressed())
        GiveUp("what was to be pressed has gone");
    Click(*control);
}
// There is no control to click: the tap only ends the step, and the caller does what should
// follow.
Routine TutorialWindow::PressPlace(std::function<std::optional<Rect>()> place, std::string_view text, float positionY) {
    LieOver(GetObject());
    Dim(BackgroundTempAlpha);
    target->PointAt(std::move(place));
    if (!text.empty())
        ShowMenuExplain(text, positionY);
    constexpr double kOutOfSight = 5;
    // The last moment at which the place was in sight. Four seconds away and back again start the
    // count anew; more than five in a row end the lesson.
    double seen = Time::UnscaledNow();
    while (!target->IsPressed()) {
        if (target->Covered())
            seen = Time::UnscaledNow();
        else if (Time::UnscaledNow() > seen + kOutOfSight)
            GiveUp("the player can't see the place");
        co_await NextFrame();
    }
    Leave();
}

TutorialWindow::Place TutorialWindow::PlaceOf(std::string_view button) {
    return [this, button = std::string(button), control = Ref<SceneObject>()]() mutable -> std::optional<Rect> {
        // The control found last is kept, and the search through the buttons is repeated only when
        // it has gone or is hidden.
        if (!control || !control->IsActiveInHierarchy())
            control = FindControl(button);
        const auto place = control ? target->PlaceOf(control)() : std::nullopt;
        if (!place)
            return std::nullopt;
        const auto* root = InterfaceRoot::Above(GetObject());
        // Being active isn't enough: if a touch on its middle would meet something else, such as a
        // window above it, there is no place and the finger stays away.
        const auto* touched =
            PointerRouter::ObjectAt(root->ToScreen(Vector2{place->x + place->width / 2, place->y + place->height / 2}));
        return touched && touched->IsBelow(*control) ? place : std::nullopt;
    };
}
Routine TutorialWindow::Invite(Place place, std::string_view text, float positionY, std::function<bool()> isDone) {
    LieOver(GetObject());
    Dim(0);
    target->Show(std::move(place));
    ShowMenuExplain(text, positionY);
    // The filter is off, so the player may do anything meanwhile. Only isDone() ends the step, not
    // a tap, and the text is hidden along with the finger.
    co_await Until([&] {
        UIUtility::SetActive(menuExplain, target->Covered().has_value());
        return isDone();
    });
    Leave();
}

// ---- What is told

namespace {

struct Telling {  // it ends with the step
    std::uint32_t request;
    // Also when the lesson is left in the middle of the drama. Asking by request leaves alone a
    // drama that somebody else has started since.
    ~Telling() {
        if (UIDrama::IsPlaying(request))
            UIDrama::Stop();
    }
};

}  // namespace

Routine TutorialWindow::PlayDrama(int index, ScreenWishes hidden) {
    co_await PlayDrama(TutorialManager::GetMenuDramaId(key_), index, hidden);
}
Routine TutorialWindow::PlayDrama(int code, int index, ScreenWishes hidden) {
    if (!code || !TutorialManager::GetInstance())  // nobody is told anything outside of the field
        GiveUp("it has no drama");
    ScreenHold screen;
    screen.Want(hidden);
    // Remembered because the filter is switched off for the drama; afterwards the screen is
    // blocked or free as before.
    const bool isBlocked = guiFrontFilter->GetObject().IsActive();
    Dim(0);
    const Telling drama{UIDrama::Play(code, index, {.reset = false})};
    co_await Until([&] { return !UIDrama::IsPlaying(drama.request); });
    LieOver(GetObject());
    Dim(BackgroundTempAlpha);  // who taps once more than there are lines presses nothing that lies below
    co_await Seconds(WaitSecond);
    Dim(isBlocked ? BackgroundTempAlpha : 0);
}

// ---- What is waited for

Routine TutorialWindow::AwaitThat(std::function<bool()> condition) {
    constexpr double kPatience = 30, kAfterDialog = 3, kUntilOverlay = 4;  // levelling up is celebrated first
    const double start = Time::UnscaledNow();
    double end = start + kPatience;
    CommunicationWaiting::Hold waiting;
    // When the condition comes true the dark stays as it is, for the next step to change.
    Dim(BackgroundTempAlpha);
    while (!condition()) {
        const double now = Time::UnscaledNow();
        const bool isTold = CommonDialogManager::IsCommonDialogOpened();  // which nothing may cover
        Dim(isTold ? 0 : BackgroundTempAlpha);
        // An open dialog puts the end off in every frame, so reading it can take any time.
        // Afterwards three seconds are left, even early on: a dialog closed at second 12 moves the
        // end from 30 to about 15.
        if (isTold) {
            end = now + kAfterDialog;
            waiting.End();
        } else if (now > end)
            GiveUp("what it waits for doesn't come");
        else if (now > start + kUntilOverlay)
            waiting.Begin();
        co_await NextFrame();
    }
}
Routine TutorialWindow::AwaitWindow(WindowIndex index) {
    co_await Await([&] {
        const auto window = WindowManager::GetWindow(index);
        return window && window->IsOpend();
    });
}
Routine TutorialWindow::UntilPlayerCloses(WindowIndex index, float seconds) {
    Dim(0);
    // Zero or less means no limit. With one, a window that is still active when the time is up is
    // closed here.
    const double limit = seconds > 0 ? seconds : std::numeric_limits<double>::infinity();
    const bool isClosed = co_await Until([&] { return !WindowManager::IsActiveWindow(index); }, limit);
    if (!isClosed)
        WindowManager::Close(index);
}
void TutorialWindow::CloseChat() {
    WindowManager::Close(WindowIndex::ChatWindow);
    Norwend::Models::ChatLogModel::Get().ChatWindowOpend = false;
}
void TutorialWindow::CloseWithField() {
    // Runs beside the lesson and not as one of its steps, so it can close the window while any
    // step is waiting.
    Start(WatchField());
}
Routine TutorialWindow::WatchField() {
    const auto isThere = [] {
        const auto field = Norwend::Zoz::FieldScene::GetInstance();
        return field && field->InternalState() == Norwend::Zoz::FieldScene::InternalStateType::AreaScene;
    };
    co_await Until([&] { return isThere(); });  // it may begin while the player arrives
    co_await Until([&] { return !isThere(); });
    Close();
}

// For use inside Teach() and its steps, where Run() catches it.
void TutorialWindow::GiveUp(const std::string& reason) {
    throw GivenUp(reason);
}
void TutorialWindow::RememberPutOff() {
    // A lesson that doesn't come again isn't marked as put off, so that Close() can still report
    // it as ended.
    if (!ComesAgain())
        return;
    isPutOff_ = true;
    TutorialManager::PutOff(key_);
}
void TutorialWindow::PutOff() {
    RememberPutOff();
    GiveUp("the player looks after something else");
}
// A button calls this outside of the lesson's routine, where Run() wouldn't catch what GiveUp()
// throws, so it closes directly.
void TutorialWindow::OnClickLater() {
    RememberPutOff();
    Close();
}
// Ask for it again after each wait rather than keeping the reference, as the window may close
// meanwhile.
WindowBase& TutorialWindow::FindWindow(WindowIndex index) {
    const auto window = WindowManager::GetWindow(index);
    if (!window || !window->IsOpen())
        GiveUp("a window has closed: " + std::string(Game::NewResources::EntryOf(index).windowClass));
    return *window;
}

void TutorialWindow::Dim(float alpha) {
    guiFrontFilter->alpha = alpha;
    // Whether the filter is active also tells PlayDrama() and the back button if the screen is
    // blocked, so alpha and activity must be changed together.
    guiFrontFilter->GetObject().SetActive(alpha > 0);
}

// What he may touch he may also close.
void TutorialWindow::OnBackButtonEvent() {
    if (!guiFrontFilter->GetObject().IsActive())
        UIAndroidBackEventListener::PassOn(*this);
}

// ---- What is said

void TutorialWindow::ShowMenuExplain(std::string_view text, float positionY) {
    PlaySE(Sound::SEID::WindowOpen);
    // Only a text that begins with this prefix is looked up; any other is shown as it stands.
    menuExplain->SetUp(text.starts_with("DIC_") ? Norwend::Zoz::TextOf(text) : std::string(text), positionY);
    menuExplain->Play();
}
void TutorialWindow::HideMenuExplain() {
    // Leave() comes here even if no text was shown, and then there must be no sound.
    if (menuExplain->GetObject().IsActive())
        PlaySE(Sound::SEID::WindowClose);
    menuExplain->GetObject().SetActive(false);
    menuExplain->aside = 0;
}
