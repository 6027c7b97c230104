#include "WindowBase.h"

#include <algorithm>
#include <limits>
#include <span>

#include "WayBack.h"
#include "WindowManager.h"
#include "core/constants/WindowTag.h"
#include "core/input/KeyInputTransfer.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/DefaultLook.h"
#include "engine/FirstSight.h"
#include "engine/Panel.h"
#include "engine/PointerRouter.h"
#include "engine/ShortAbsence.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::KeyInputTransfer;
using Norwend::Zoz::KeyInputUIPriorityManager;

// Stands beside the window and tells it when it is shown and hidden, so that a class of windows may use the callbacks
// of the frame loop without a thought of the base's.
class WindowWatch : public Component {
private:
    void OnShown() override { GetObject().Get<WindowBase>().WhenShown(); }
    void OnHidden() override {
        if (auto* window = GetObject().Find<WindowBase>())
            window->WhenHidden();
    }
};
COMPONENT(WindowWatch);
COMPONENT(WindowBase);

// A window that nobody has drawn has short clips to open and close, and a frame; the way back stands below the rest.
void WindowBase::OnDefaultBuild() {
    auto& object = GetObject();
    object.Require<Panel>();
    object.Require<Animation>().clips =
        std::vector<std::string>{"UI/Parts_Common/Animation/Open.anim", "UI/Parts_Common/Animation/Close.anim"};
    m_animTarget.Set(&object);
    const auto* back = BackHandler::Of(*this) ? BackHandler::Of(*this) : FindHandler("OnClickClose");
    const auto title = DefaultLook::CaptionOf(Type().name);
    auto* frame =
        DefaultLook::AddKitPart(object, "Frame", back ? "DefaultWindow" : "DefaultOverlay", {{"title", title}});
    if (auto* foot = back && frame ? frame->FindDescendant("Foot") : nullptr)
        DefaultLook::AddKitPart(*foot, back->FullName(), "CloseButton", {});
}

// ---- Opening and closing

void WindowBase::Begin() {
    step_ = Step::None;
    isOpened_ = false;
    isDuringManageClose_ = false;
    manageCloseWait_.Stop();
}

void WindowBase::Open() {
    Begin();
    WayBack::Open(*this);
    auto& object = GetObject();
    FirstSight::Begin(object);
    object.Require<WindowWatch>();
    Raise();
    object.SetActive(true);
    if (step_ != Step::None || !object.IsActive())
        return;  // whoever was told has closed it
    step_ = Step::Opening;
    TakeKeys();
    if (m_animTarget && !isTemporarilyHidden_)
        m_animTarget->GetObject().SetActive(true);
    const bool isPlaying = PlayClip(m_openAnimClipName, m_openAnimDirection, &WindowBase::EndOpening);
    ActionOnOpen(*this);
    if (!isPlaying)
        EndOpening();
}

void WindowBase::EndOpening() {
    if (step_ != Step::Opening || !IsOpen())
        return;
    step_ = Step::None;
    Opened();
    for (auto* rect : GetObject().FindAllBelow<RectWidget>())  // the clip has moved what they hold on to
        rect->ResetAndUpdateAnchors();
}

void WindowBase::Opened() {
    isOpened_ = true;
    ActionOnOpened(*this);
}

// While its clip plays it is still there: the button that has closed it takes neither a second finger nor the second
// half of a double click.
void WindowBase::Close() {
    Begin();
    step_ = Step::Closing;
    if (Button::current)
        PointerRouter::SpendTouch(Button::current->GetObject());
    FirstSight::Begin(GetObject());
    const bool isPlaying = PlayClip(m_closeAnimClipName, m_closeAnimDirection, &WindowBase::EndClosing);
    ActionOnClose(*this);
    WayBack::Close(*this);
    if (!isPlaying)
        EndClosing();
}

// Once a closing, whatever comes first: the end of its clip, its own wait, or somebody who hides the window.
void WindowBase::EndClosing() {
    if (step_ != Step::Closing && !isDuringManageClose_)
        return;
    Begin();
    Closed();
}

// Whoever is told may open it anew: all that belongs to the last opening has ended. Some windows forget whom they tell
// as soon as they are hidden.
void WindowBase::Closed() {
    const WindowChangeAction told = ActionOnClosed;
    GetObject().SetActive(false);
    told(*this);
}

// One that is about to close opens anew, another one comes to the front.
void WindowBase::ReOpen() {
    if (isDuringCloseAnimation() || isDuringManageClose_)
        Open();
    else if (opensInFront)
        Raise();
}

void WindowBase::OpenWnd(WindowBase* window) {
    if (window)
        window->IsOpen() ? window->ReOpen() : window->Open();
}
void WindowBase::CloseWnd(WindowBase* window) {
    if (window)
        window->IsOpen() ? window->Close() : window->ReClose();
}

void WindowBase::OpenClosePreviousWindow(bool open) {
    const auto window = previousWindow ? WindowManager::GetWindow(*previousWindow) : nullptr;
    if (open)
        previousWindow.reset();  // the way back is taken once
    if (!window)
        return;
    open ? WayBack::Return(*window) : window->Close();
}

void WindowBase::ClearAction() {
    ActionOnOpen = ActionOnOpened = ActionOnClose = ActionOnClosed = {};
}

void WindowBase::WhenShown() {
    if (ThisWindowIndex)
        WindowManager::RefreshTemporarilyHideWindow(*ThisWindowIndex);
    WhileShown::Tell(*this, true);
    TakeKeys();
    EndOpening();  // it was hidden meanwhile, with its clip
}

void WindowBase::WhenHidden() {
    KeyInputUIPriorityManager::GetInstance().RemoveAll(this);
    WhileShown::Tell(*this, false);
    isTemporarilyHidden_ = false;  // hidden with all of it now, no longer for a while
    for (const auto& object : std::exchange(hiddenObjects_, {}))
        UIUtility::SetActive(object, true);
    EndClosing();
}

// ---- A close that waits

void WindowBase::ManageOpen() {
    isDuringManageClose_ = false;
    manageCloseWait_.Stop();
    GetObject().SetActive(true);
}

void WindowBase::ManageClose() {
    manageCloseWait_.Stop();
    isDuringManageClose_ = true;
    if (GetManageCloseWaitTime() > 0)
        manageCloseWait_ = Start(ManageCloseWait());
    if (!manageCloseWait_.IsRunning())
        EndClosing();
}

Routine WindowBase::ManageCloseWait() {
    co_await RealSeconds(GetManageCloseWaitTime());
    EndClosing();
}

// ---- Clips

bool WindowBase::PlayClip(const std::string& name, PlayDirection direction, void (WindowBase::*end)()) {
    if (!m_animTarget || name.empty())
        return false;
    m_animTarget->ignoresTimeScale = true;  // a game that stands still has windows, too
    const auto run = ActiveAnimation::Play(*m_animTarget, name, direction);
    if (run)
        run->onFinished = Callback<>(this, end);
    return static_cast<bool>(run);
}

void WindowBase::PlayAnimation(const std::string& name, PlayDirection direction) {
    if (m_animTarget && !name.empty())
        ActiveAnimation::Play(*m_animTarget, name, direction);
}

void WindowBase::PlaySE(int soundId) {
    Norwend::Zoz::SoundManager::OneShotSE(soundId, {}, "");
}

void WindowBase::ObjectActivate(SceneObject* object, bool active) {
    UIUtility::SetActive(object, active);
}

// ---- What it is

WindowTags WindowBase::GetTags() const {
    return ThisWindowIndex ? static_cast<WindowTags>(Game::NewResources::EntryOf(*ThisWindowIndex).tags)
                           : WindowTag::None;
}

bool WindowBase::IsTagged(WindowTags tags) const {
    return !(tags & ~GetTags());
}

Ref<Panel> WindowBase::uiPanel() const {
    if (!cachedPanel_) {
        cachedPanel_ = GetObject().Find<Panel>();
        defaultPanelDepth_ = cachedPanel_ ? cachedPanel_->depth.Get() : 0;
    }
    return cachedPanel_;
}

int WindowBase::NowPanelDepth() const {
    const auto panel = uiPanel();
    return panel ? panel->depth.Get() : 0;
}

// Above all others but notices, whose layouts say how high they are, and those that stay in front. The others move up
// to each other, each no lower than its layout says, so that nobody climbs over what has a fixed place. Whoever has one
// himself, such as the field after a battle, comes back below what the player has open, such as his chat.
void WindowBase::Raise() {
    constexpr int kRoomForParts = 10;
    struct Neighbour {
        Panel* panel;
        const WindowBase* window;  // none: a part that keeps its place
    };
    std::vector<Neighbour> neighbours;
    for (auto* object : GetObject().GetParent()->Children()) {
        const auto* window = object->Find<WindowBase>();
        auto* panel = window ? window->uiPanel().Get() : object->Find<Panel>();
        if (panel && object != &GetObject() && object->IsActive() && object->layer == GetObject().layer &&
            !(window && window->IsTagged(WindowTag::Notification)))
            neighbours.push_back({panel, window});
    }
    std::stable_sort(neighbours.begin(), neighbours.end(),
                     [](const Neighbour& a, const Neighbour& b) { return a.panel->depth < b.panel->depth; });
    if (!opensInFront) {
        int next = NowPanelDepth() + kRoomForParts;
        for (const auto& [panel, window] : neighbours)
            if (window && window->opensInFront && panel->depth >= NowPanelDepth()) {
                panel->depth = std::max<int>(panel->depth, next);
                next = panel->depth + kRoomForParts;
            }
        return;
    }
    const auto above = std::find_if(neighbours.begin(), neighbours.end(),
                                    [](const Neighbour& one) { return one.window && one.window->staysInFront; });
    int next = std::numeric_limits<int>::min();
    for (const auto& [panel, window] : std::span(neighbours.begin(), above)) {
        if (window && window->opensInFront)
            panel->depth = std::min<int>(panel->depth, std::max(next, window->DefaultPanalDepth()));
        next = panel->depth + kRoomForParts;
    }
    if (const auto panel = uiPanel()) {
        panel->depth = std::max(next, DefaultPanalDepth());
        if (IsTagged(WindowTag::Notification) && panel->depth > next)
            return;  // it has a height of its own, and lifts nobody
        next = panel->depth + kRoomForParts;
    }
    for (const auto& [panel, window] : std::span(above, neighbours.end()))
        if (window) {
            panel->depth = std::max<int>(panel->depth, next);
            next = panel->depth + kRoomForParts;
        }
}

// ---- Hidden for others' sake

std::vector<SceneObject*> WindowBase::HideTargets() const {
    std::vector<SceneObject*> targets;
    for (std::size_t i = 0; i < hideTargetObjectsForTemporarily.size(); ++i)
        if (auto* object = hideTargetObjectsForTemporarily.Get(i))
            targets.push_back(object);
    return targets.empty() && !hideTargetPanelsForTemporarily.size() ? GetObject().Children() : targets;
}

void WindowBase::TemporirityDisplay(bool show) {
    isTemporarilyHidden_ = !show;
    if (show) {
        for (const auto& hidden : std::exchange(hiddenPanels_, {}))
            if (hidden.panel)
                hidden.panel->alpha = hidden.alpha;
        for (const auto& object : std::exchange(hiddenObjects_, {}))
            if (object) {
                const ShortAbsence absence(*object, true);
                object->SetActive(true);
            }
        return;
    }
    for (std::size_t i = 0; i < hideTargetPanelsForTemporarily.size(); ++i) {
        auto* panel = hideTargetPanelsForTemporarily.Get(i);
        const bool isKnown = std::any_of(hiddenPanels_.begin(), hiddenPanels_.end(),
                                         [&](const HiddenPanel& hidden) { return hidden.panel == panel; });
        if (!panel || isKnown)
            continue;
        hiddenPanels_.push_back({panel, panel->alpha});
        panel->alpha = 0;
    }
    for (auto* object : HideTargets())
        if (object->IsActive()) {
            const ShortAbsence absence(*object);
            hiddenObjects_.emplace_back(object);
            object->SetActive(false);
        }
}

// ---- Keys

void WindowBase::TakeKeys() {
    if (!HighPriority())
        return;
    auto& keys = KeyInputUIPriorityManager::GetInstance();
    keys.RemoveAll(this);
    keys.Add(this);
}

bool WindowBase::GetKey(FieldActionType code) const {
    return Contains(pressedKeyCodeList_, code);
}
bool WindowBase::GetKeyOnHeatTime(FieldActionType code) const {
    return GetKey(code) && KeyInputTransfer::GetInstance().HeatTime() <= 0;
}
void WindowBase::ResetHeatTime() {
    KeyInputTransfer::GetInstance().ResetHeatTime();
}
