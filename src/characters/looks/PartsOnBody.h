#pragma once
#include <vector>

class SceneObject;
class SkinnedRenderer;

// Parts stay with a Norwend whatever body it has, and their records as they are, for the body that they were made for.
namespace PartsOnBody {

// The bodies' meshes, as far as a cover or a part may lie on them. "Body" has the wheels, the seat and the beast.
std::vector<SkinnedRenderer*> Bodies(const SceneObject& norwend);

struct Part {
    SceneObject* object;  // where it was put
    bool isFree;          // else it hangs on a mount, which is elsewhere on each body
};
// Where this body has nothing below a part, it is seen on what lies there, with all that stands on it.
void LetDown(const SceneObject& norwend, std::vector<Part> parts);

}  // namespace PartsOnBody
