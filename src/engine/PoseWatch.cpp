#include "PoseWatch.h"

#include <cstring>
#include <unordered_map>

static Pose Below(const Pose& above, const Pose& local) {
    return {above.position + above.rotation * Scale(above.scale, local.position), above.rotation * local.rotation,
            Scale(above.scale, local.scale)};
}

std::vector<int> PoseWatch::Start(const std::vector<SceneObject*>& objects) {
    nodes_.clear();
    std::unordered_map<const SceneObject*, int> known;
    std::vector<const SceneObject*> way;
    std::vector<int> places;
    for (const SceneObject* wanted : objects) {
        for (const SceneObject* object = wanted; object && !known.contains(object); object = object->GetParent())
            way.push_back(object);
        for (; !way.empty(); way.pop_back()) {
            const SceneObject* object = way.back();
            const SceneObject* parent = object->GetParent();
            const int above = parent ? known.at(parent) : -1;
            const Pose& local = object->LocalPose();
            known.emplace(object, static_cast<int>(nodes_.size()));
            nodes_.push_back({object, parent, above, local,
                              parent ? Below(nodes_[static_cast<std::size_t>(above)].world, local) : local, true});
        }
        places.push_back(known.at(wanted));
    }
    return places;
}

bool PoseWatch::Look() {
    for (Node& node : nodes_) {
        if (node.object->GetParent() != node.parent)
            return false;
        const Node* above = node.above < 0 ? nullptr : &nodes_[static_cast<std::size_t>(node.above)];
        const Pose& local = node.object->LocalPose();
        node.moved = (above && above->moved) || std::memcmp(&local, &node.local, sizeof local) != 0;
        if (node.moved) {
            node.local = local;
            node.world = above ? Below(above->world, local) : local;
        }
    }
    return true;
}
