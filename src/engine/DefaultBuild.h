#pragma once
// Only for the engine: gives members what bears their names, and makes what is missing.
#include <map>

#include "SceneObject.h"

class DefaultBuild {
public:
    struct Mistake : std::runtime_error {  // of a layout
        using std::runtime_error::runtime_error;
    };

    // An object with one component and all that its members want; no callback has run.
    static SceneObject& Make(SceneObject& parent, std::string_view name, const ComponentType& type, bool active);

    // ---- For layouts
    explicit DefaultBuild(const SceneObject& top);  // knows the names of all that is below it now
    void FillDrawn(Component& component) const;     // what its layout leaves out is there for its code, but unseen
    // The only object of that name that is meant for the member; null when there is none.
    SceneObject* FindNamed(const SceneObject& above, const std::string& name, const std::string& member) const;
    // On the object, else on the nearest below it: parts have their widgets inside.
    static AnyRef FindIn(SceneObject& object, const ComponentType& type);
    // The nearest component that has the handler, here or above; false when none has.
    static bool AddCall(Calls& calls, SceneObject& from, const std::string& handler, SceneObject* argument = nullptr);

private:
    struct Rooms {  // where new parts go
        SceneObject *parts, *buttons;
    };
    void Remember(const SceneObject& object);
    void FindPart(BoundMember& bound, SceneObject& object) const;
    void FindParts(ListMember& list, SceneObject& object) const;
    AnyRef FindListPart(const ComponentType& type, const SceneObject& object) const;
    bool HasNamed(const SceneObject& above, const std::string& name) const;
    void Fill(Component& component, Rooms& rooms) const;
    void FillBound(BoundMember& bound, SceneObject& object, Rooms& rooms) const;
    void FillList(ListMember& list, SceneObject& object, Rooms& rooms) const;
    static AnyRef Above(SceneObject& from, const ComponentType& type);
    static AnyRef Add(SceneObject& object, Rooms& rooms, const std::string& name, const ComponentType& type);

    std::map<std::string_view, std::vector<SceneObject*>> names_;
    std::vector<SceneObject*> lists_;  // what scrolls or places cells
};
