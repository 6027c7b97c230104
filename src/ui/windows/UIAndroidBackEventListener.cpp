#include "UIAndroidBackEventListener.h"

#include <algorithm>
#include <set>

#include "BackHandler.h"
#include "WindowBase.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeyInputTransfer.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Panel.h"
#include "engine/PopupList.h"
#include "engine/Scene.h"
#include "engine/ScreenOrder.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "ui/widgets/UIFold.h"
#include "ui/widgets/UINorwendButtonEvent.h"

using Game::NewResources::TemplateEntry;
using Norwend::Zoz::KeyInputTransfer;

COMPONENT(UIAndroidBackEventListener);

// ---- Marked handlers

static std::set<const Member*> marked;

void BackHandler::Remember(bool exists) const {
    if (exists)
        marked.insert(this);
    else
        marked.erase(this);
}

const Handler* BackHandler::Of(const Component& component) {
    const Handler* found = nullptr;
    for (auto* member = component.Members(); member; member = member->next)
        if (marked.contains(member))
            found = static_cast<const Handler*>(member);  // a derived class comes after its base
    return found;
}

// ---- Who gets the key

namespace {

using Classes = std::set<std::string_view>;  // without those derived from them

Classes ClassesWith(bool TemplateEntry::*flag, Classes classes) {
    const auto add = [&](const TemplateEntry& entry) {
        if (entry.*flag)
            classes.insert(entry.windowClass);
    };
    for (const WindowIndex index : Game::NewResources::AllWindows())
        add(Game::NewResources::EntryOf(index));
    for (const auto& entry : Game::NewResources::AllParts())
        add(entry);
    return classes;
}

bool IsIgnoreWindow(const Component& component) {
    static const Classes classes =
        ClassesWith(&TemplateEntry::neverTakesBackKey,
                    {"UITutorialMenuBase", "UIMenuTutorialBase", "UITutorialContentsBase", "UIActiveFeedList"});
    return classes.contains(component.Type().name);
}

bool IsSpecialWindow(const Component& component) {
    static const Classes classes = ClassesWith(&TemplateEntry::takesBackKeyFirst, {});
    return classes.contains(component.Type().name);
}

// The first window below an enclosing one, else that itself.
WindowBase* WindowAround(const SceneObject& panel, const WindowBase* but) {
    for (auto* object = &panel; object; object = object->GetParent()) {
        auto* window = object->Find<WindowBase>();
        if (!window || window == but || IsIgnoreWindow(*window))
            continue;
        for (auto* below : object->FindAllBelow<WindowBase>())
            if (below != window && !IsIgnoreWindow(*below))
                return below;
        return window;
    }
    return nullptr;
}

}  // namespace

Component* UIAndroidBackEventListener::GetTargetWindow(const WindowBase* but) const {
    for (const auto* panel : SeenPanels(GetScene().Root())) {
        for (auto* component : panel->GetObject().Components())
            if (IsSpecialWindow(*component))
                return component;
        if (auto* window = WindowAround(panel->GetObject(), but))
            return window;
    }
    return nullptr;
}

// The player may have another key for it, which he needs when he writes. Outside the field it is the one that was
// stored.
static bool IsCloseKeyDown() {
    using Keys = Norwend::Zoz::FieldKeyBindInfoManager;
    if (InputField::selection || !Input::IsAnyHeld())
        return false;
    if (const auto keys = Keys::GetInstance())
        return Input::WentDown(keys->GetKeyCode(FieldActionType::CloseWindow));
    Keys stored;
    stored.InitializeManager();
    return Input::WentDown(stored.GetKeyCode(FieldActionType::CloseWindow));
}

// What lies open in a window has the key before that: a list, what a button has unfolded, then the last frame, whose
// "Close" button it presses.
class TakesBackKey : public Component {};
COMPONENT(TakesBackKey);
class LeadsBack : public Component {
public:
    Setting<bool> yields{"yields"};  // to any other one in its window
};
COMPONENT(LeadsBack);

static PopupList* OpenList(const SceneObject& window) {
    const auto lists = window.FindAllBelow<PopupList>();
    const auto open = std::ranges::find_if(lists, &PopupList::IsOpen);
    return open == lists.end() ? nullptr : *open;
}
static Button* WayOut(const SceneObject& window) {
    const auto ways = window.FindAllBelow<LeadsBack>();
    const auto first = std::ranges::find_if(ways, [](const auto* one) { return !one->yields; });
    const auto* way = first != ways.end() ? *first : ways.empty() ? nullptr : ways.front();
    for (const auto* frame : window.FindAllBelow<TakesBackKey>())
        if (const auto* inner = frame->GetObject().FindBelow<LeadsBack>())
            way = inner;
    return way ? way->GetObject().Find<Button>() : nullptr;
}

bool UIAndroidBackEventListener::IsLeaving(const WindowBase& window) {
    const auto* way = Button::current ? &Button::current->GetObject() : nullptr;
    return way && way->Find<LeadsBack>() && way->FindAbove<WindowBase>() == &window;
}

static void Press(const Component* target) {
    if (!target)
        return;
    const auto* handler = BackHandler::Of(*target);
    auto* list = OpenList(target->GetObject());
    auto* button = WayOut(target->GetObject());
    const bool hasPutAway = !list && UIFold::PutOneAway(target->GetObject());
    if (list || hasPutAway || button || handler)
        UIAndroidBackEventListener::usedAt = Time::Frame();
    if (list)
        list->CloseSelf();
    else if (hasPutAway)
        return;
    else if (button)
        button->OnClick();
    else if (handler)
        (*handler)();
}

// Where there are others, or tabs, the field has the key. Icons and entries of lists, which make no click, don't count.
static void PressOnlyButton(const Component* target) {
    if (!target)
        return;
    const auto& window = target->GetObject();
    auto* button = WayOut(window);
    const bool hasTabs = std::ranges::any_of(window.FindAllBelow<Toggle>(), [](auto* one) { return one->group != 0; });
    if (!button || window.FindAllBelow<UINorwendButtonEvent>().size() > 1 || hasTabs || window.FindBelow<InputField>())
        return;
    KeyInputTransfer::GetInstance().ResetHeatTime();
    button->OnClick();
}

// The key that closes windows is one for writing, too: whoever has touched something else since loses no text by it.
static bool HasWords(const Component* target) {
    const auto texts = target ? target->GetObject().FindAllBelow<InputField>() : std::vector<InputField*>();
    return std::ranges::any_of(texts, [](const InputField* text) { return text->IsShown() && text->HasWords(); });
}

void UIAndroidBackEventListener::OnFrame() {
    const bool isReturn = return_.WentDown();
    const bool isClosing = IsCloseKeyDown() && !HasWords(GetTargetWindow());
    if ((Input::WentDown(KeyCode::Escape) || isClosing) && !waitsForKey)
        OnBackButtonAction();
    else if (isReturn && KeyInputTransfer::GetInstance().HeatTime() <= 0)  // no dialog has had it
        PressOnlyButton(GetTargetWindow());
}
void UIAndroidBackEventListener::OnBackButtonAction() {
    Press(GetTargetWindow());
}
void UIAndroidBackEventListener::PassOn(const WindowBase& from) {
    usedAt = -1;  // not by him
    if (const auto* listener = from.GetScene().Find<UIAndroidBackEventListener>())
        Press(listener->GetTargetWindow(&from));
}
