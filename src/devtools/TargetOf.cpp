/*
 * Searches for a text that leads back to one touched object. Candidates join the type of an owner,
 * if need be the words of a label, and the name of a handler or of the object itself. Each is put
 * to the test by a real button search below the top object, and the first that arrives at the
 * touched object wins. The order of the loops therefore decides which text is preferred.
 */
#include "TargetOf.h"

#include <algorithm>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "devtools/ButtonPress.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/FindButton.h"
#include "ui/widgets/GameButton.h"
#include "ui/widgets/UINorwendButtonEvent.h"

using Names = std::vector<std::string>;

// The handlers that it calls, and its own name.
static Names NamesOf(const SceneObject& touched) {
    Names names;
    for (const auto* component : touched.Components()) {
        if (const auto* game = dynamic_cast<const GameButton*>(component))
            names.push_back(game->m_functionName);
        // The kind is checked before the cast, since the list mixes members of different classes.
        for (const auto* member = component->Members(); member; member = member->next)
            if (member->kind == Member::kCalls)
                for (const auto& call : static_cast<const class Calls*>(member)->list)
                    names.push_back(call.handler);
    }
    names.push_back(touched.name);
    return names;
}

// Those of the game that it is a part of, from the innermost one.
static std::vector<const Component*> OwnersOf(const SceneObject& touched) {
    std::vector<const Component*> owners;
    // Starts with the object itself, so a behaviour on the button comes before those of its
    // parents.
    for (const auto* object = &touched; object; object = object->GetParent())
        for (const auto* component : object->Components())
            if (dynamic_cast<const NorwendBehaviour*>(component) &&
                !dynamic_cast<const UINorwendButtonEvent*>(component) && !dynamic_cast<const GameButton*>(component))
                owners.push_back(component);
    return owners;
}

static Names WordsOn(const Component& owner) {
    Names words;
    // Words with brackets or line breaks are left out, as the brackets mark where the words begin
    // and end in a target.
    for (const auto* label : owner.GetObject().FindAllBelow<Label>())
        if (!label->text->empty() && label->text->find_first_of("[]\n") == std::string::npos)
            words.push_back("[" + label->text.Get() + "]");
    // Labels without digits go first and both groups keep their order: [Lv 3], [Start], [Back]
    // becomes [Start], [Back], [Lv 3].
    std::stable_partition(words.begin(), words.end(),  // numbers change
                          [](const std::string& one) { return one.find_first_of("0123456789") == one.npos; });
    return words;
}

static bool LeadsTo(const SceneObject& touched, const SceneObject& top, const std::string& target) {
    std::string hindrance;
    // The first button with a free place settles it. If that is another object, the text is
    // ambiguous and the answer is no.
    for (const auto* box : FindButtons(top, target))
        if (ButtonPress::FreePlace(*box, hindrance))
            return &box->GetObject() == &touched;
    return false;
}

std::string TargetOf(const SceneObject& top, const SceneObject& touched) {
    const Names names = NamesOf(touched);
    const auto owners = OwnersOf(touched);
    // The short form is tried on all owners before words are added. The single empty string gives
    // the inner loop its one pass without words.
    for (const bool needsWords : {false, true})
        for (const auto* owner : owners)
            for (const std::string& words : needsWords ? WordsOn(*owner) : Names{""})
                for (const std::string& name : names) {
                    const std::string_view type = owner->Type().name;
                    // Drops the namespaces: A::Shop with the word [Buy] and the name OnClick gives
                    // Shop[Buy].OnClick. Without a colon, rfind gives npos, and npos + 1 is 0,
                    // which keeps the whole name.
                    const std::string target = std::string(type.substr(type.rfind(':') + 1)) + words + "." + name;
                    if (LeadsTo(touched, top, target))
                        return target;
                }
    return "";
}
