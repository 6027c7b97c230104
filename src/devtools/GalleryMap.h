#pragma once
#include <string>
#include <vector>

#include "engine/Ref.h"

class SceneObject;

// The scenery of a map for galleries: its list of templates with place, turn and size, as a block of the field has it.
class GalleryMap {
public:
    void Load(SceneObject& world, int number);  // in place of the one before
    // Joined, its meshes are drawn faster, but only all together.
    void Load(SceneObject& world, const std::vector<std::string>& lists, bool isJoined = true);
    void SetHour(float hour);                 // what shows at certain hours only
    static float HeightAt(float x, float z);  // of what one walks on

private:
    struct Timed {
        Ref<SceneObject> object;
        float from, to;
    };
    Ref<SceneObject> top_;
    std::vector<Timed> timed_;
};
