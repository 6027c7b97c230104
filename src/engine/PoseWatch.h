#pragma once
#include <vector>

#include "SceneObject.h"

// Finds out which of many objects have moved since the last look. Each object above them is looked at once, however
// many lie below it.
class PoseWatch {
public:
    // Gives each object its place in the watch, in the order of the list. All of them count as moved.
    std::vector<int> Start(const std::vector<SceneObject*>& objects);
    // False when one has another parent now: start again.
    bool Look();
    bool HasMoved(int place) const { return nodes_[static_cast<std::size_t>(place)].moved; }
    const Pose& WorldPose(int place) const { return nodes_[static_cast<std::size_t>(place)].world; }

private:
    struct Node {
        const SceneObject* object;
        const SceneObject* parent;
        int above;  // before this one in the list; -1: the top
        Pose local, world;
        bool moved;
    };
    std::vector<Node> nodes_;
};
