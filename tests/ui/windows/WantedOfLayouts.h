#pragma once
#include <map>
#include <set>

#include "engine/SceneObject.h"

// What the classes in the layouts want of these: a part to fill or switch, a button that calls them. Code for what no
// layout has leads nowhere, and nobody sees that it is passed over.
class WantedOfLayouts {
public:
    void Look(const SceneObject& layout);   // that has just been built
    void LookAtCells(SceneObject& parent);  // those of lists, which are made when they are filled
    std::set<std::string> NeverGiven() const;

private:
    bool& IsGiven(const Component& component, const Member& member);
    void Look(const Component& component, const Member& member);

    std::map<std::string, bool> isGiven_;  // by the class that declares it, and its name there
    std::map<std::pair<const ComponentType*, std::ptrdiff_t>, bool*> members_;
    std::set<const ComponentType*> cells_, seenCells_;
};
