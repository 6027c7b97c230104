/*
 * Finds components and touchable boxes in the scene by a short text. FindButtons splits its target
 * at the last dot, has ShownOfClass find the components for the first part, and tests the boxes
 * below the top object with IsMeant for the second. Nothing is kept between calls, so each one
 * searches the scene as it is then.
 */
#include "FindButton.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/GameButton.h"

static bool Says(const SceneObject& object, std::string_view words) {
    const auto labels = object.FindAllBelow<Label>();
    return std::any_of(labels.begin(), labels.end(),
                       [&](const Label* label) { return label->text->find(words) != std::string::npos; });
}

// Tests and scripts ask in every frame.
static void CollectShown(const SceneObject& object, const ComponentType& type, std::vector<Component*>& found) {
    // An inactive object ends the search of its whole branch, which also saves time.
    if (!object.IsActive())
        return;
    for (auto* component : object.Components())
        if (&component->Type() == &type && component->IsShown())
            found.push_back(component);
    for (const auto* child : object.Children())
        CollectShown(*child, type, found);
}
std::vector<Component*> ShownOfClass(const SceneObject& top, std::string_view name) {
    const auto bracket = name.find('[');
    std::vector<Component*> found;
    // An unknown class gives an empty result, not an error.
    if (const auto* type = FindType(name.substr(0, bracket)))
        CollectShown(top, *type, found);
    if (bracket != name.npos) {
        // For "Feed[Practice]" the brackets are at 4 and 13, which leaves 8 letters from 5 on.
        // Searching for the last bracket lets the words contain one themselves.
        const auto words = name.substr(bracket + 1, name.rfind(']') - bracket - 1);
        std::erase_if(found, [&](const Component* component) { return !Says(component->GetObject(), words); });
    }
    return found;
}

// "volume/slider": the one below an object of the first name.
static bool Bears(const SceneObject& button, std::string_view name) {
    const auto slash = name.find('/');
    if (slash == name.npos)
        return button.name == name;
    bool isBelow = false;
    // Any object above will do, not just the parent, so the layers between needn't be named.
    for (auto* above = button.GetParent(); above; above = above->GetParent())
        isBelow |= above->name == name.substr(0, slash);
    return isBelow && button.name == name.substr(slash + 1);
}

static bool IsMeant(const SceneObject& button, const Component& target, std::string_view name) {
    const bool isBelow = button.IsBelow(target.GetObject());
    // A name that isn't a handler of the target is taken as the name of an object.
    if (!target.FindHandler(name))
        return isBelow && Bears(button, name);
    // A GameButton names only the function, so it must be below the target. A call in a member
    // list names its component as well and counts wherever the button is.
    for (const auto* component : button.Components()) {
        if (const auto* game = dynamic_cast<const GameButton*>(component); game && game->m_functionName == name)
            return isBelow;
        for (const auto* member = component->Members(); member; member = member->next)
            if (member->kind == Member::kCalls)
                for (const auto& call : static_cast<const class Calls*>(member)->list)
                    if (call.target.component == &target && call.handler == name)
                        return true;
    }
    return false;
}

std::vector<HitBox*> FindButtons(const SceneObject& top, std::string_view target) {
    // The last dot divides, so words in brackets may contain dots, while the handler or object
    // name can't.
    const auto dot = target.rfind('.');
    const auto targets = ShownOfClass(top, target.substr(0, dot));
    std::vector<HitBox*> found;
    if (targets.empty())
        return found;
    const auto boxes = top.FindAllBelow<HitBox>();
    // The result is in the order of the targets, and a box that is meant for two of them is in it
    // twice.
    for (const auto* component : targets)
        for (auto* box : boxes)
            if (IsMeant(box->GetObject(), *component, target.substr(dot + 1)))
                found.push_back(box);
    return found;
}
