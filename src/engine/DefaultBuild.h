#pragma once
// Only for the engine: makes what no layout has given, a child for each member.
#include "SceneObject.h"

class DefaultBuild {
public:
    // Fills the empty members of a component. Returns the size of the block that the new parts cover.
    static Vector2 Fill(Component& component);
    // An object with one component, filled; no callback has run.
    static SceneObject& Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active);

private:
    static AnyRef Above(SceneObject& from, const ComponentType& type);
    using Parts = std::vector<SceneObject*>;  // what was made for one component
    static void FillBound(BoundMember& bound, SceneObject& object, Parts& parts);
    static void FillList(ListMember& list, SceneObject& object, Parts& parts);
    static Vector2 Arrange(Parts& parts);
    static void AddButton(Handler& handler, Component& component, Parts& parts);
};
