#include "UIAndroidBackEventListener.h"

#include <set>

#include "BackHandler.h"
#include "WindowBase.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Panel.h"
#include "engine/Scene.h"
#include "engine/Time.h"

using Game::NewResources::TemplateEntry;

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
    auto panels = GetScene().FindAll<Panel>();
    std::stable_sort(panels.begin(), panels.end(), [](const Panel* a, const Panel* b) {
        return std::pair(a->GetObject().layer, a->depth.Get()) > std::pair(b->GetObject().layer, b->depth.Get());
    });
    for (const auto* panel : panels) {
        for (auto* component : panel->GetObject().Components())
            if (IsSpecialWindow(*component))
                return component;
        if (auto* window = WindowAround(panel->GetObject(), but))
            return window;
    }
    return nullptr;
}

// The player may have another key for it, which he needs when he writes.
static bool IsCloseKeyDown() {
    const auto keys = Norwend::Zoz::FieldKeyBindInfoManager::GetInstance();
    return keys && !InputField::selection && Input::WentDown(keys->GetKeyCode(FieldActionType::CloseWindow));
}
void UIAndroidBackEventListener::OnFrame() {
    if ((Input::WentDown(KeyCode::Escape) || IsCloseKeyDown()) && !waitsForKey)
        OnBackButtonAction();
}

// A dialog within a window has the key before that: it presses the button that leads out of it.
class TakesBackKey : public Component {};
COMPONENT(TakesBackKey);
class LeadsBack : public Component {};
COMPONENT(LeadsBack);

static Button* WayOutOfInnerDialog(const Component& window) {
    for (const auto* dialog : window.GetObject().FindAllBelow<TakesBackKey>())
        if (const auto* way = dialog->GetObject().FindBelow<LeadsBack>())
            return way->GetObject().Find<Button>();
    return nullptr;
}

static void Press(const Component* target) {
    if (auto* button = target ? WayOutOfInnerDialog(*target) : nullptr) {
        UIAndroidBackEventListener::usedAt = Time::Frame();
        button->OnClick();
    } else if (const auto* handler = target ? BackHandler::Of(*target) : nullptr) {
        UIAndroidBackEventListener::usedAt = Time::Frame();
        (*handler)();
    }
}
void UIAndroidBackEventListener::OnBackButtonAction() {
    Press(GetTargetWindow());
}
void UIAndroidBackEventListener::PassOn(const WindowBase& from) {
    if (const auto* listener = from.GetScene().Find<UIAndroidBackEventListener>())
        Press(listener->GetTargetWindow(&from));
}
