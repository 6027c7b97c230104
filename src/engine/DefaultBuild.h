#pragma once
// Only for the engine: makes what no layout has given, a child for each member.
#include "SceneObject.h"

class DefaultBuild {
public:
    struct Mistake : std::runtime_error {  // of a layout
        using std::runtime_error::runtime_error;
    };
    // Gives the members of a component what bears their names, and fills the others. Returns the size of the block that
    // the new parts cover.
    static Vector2 Fill(Component& component);
    // An object with one component, filled; no callback has run.
    static SceneObject& Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active);

    // The only object of that name that is meant for the member; null when there is none.
    static SceneObject* FindNamed(const SceneObject& above, const std::string& name, const std::string& member);
    // On the object, else on the nearest below it: parts have their widgets inside.
    static AnyRef FindIn(SceneObject& object, const ComponentType& type);
    // The nearest component that has the handler, here or above; false when none has.
    static bool AddCall(Calls& calls, SceneObject& from, const std::string& handler, SceneObject* argument = nullptr);

private:
    using Parts = std::vector<SceneObject*>;  // what was made for one component
    static void FindPart(BoundMember& bound, SceneObject& object);
    static void FindParts(ListMember& list, SceneObject& object);
    static AnyRef Above(SceneObject& from, const ComponentType& type);
    static SceneObject& AddPart(SceneObject& object, const char* room, const std::string& name,
                                const ComponentType& type, Parts& parts);
    static void FillBound(BoundMember& bound, SceneObject& object, Parts& parts);
    static void FillList(ListMember& list, SceneObject& object, Parts& parts);
    static void AddButton(const Handler& handler, SceneObject& object, Parts& parts);
    static Vector2 Arrange(Parts& parts);
};
