#pragma once
#include "core/NorwendBehaviour.h"

class ScrollPaggerToCenter;
class Sprite;

// Fills the scroll view on its object with pages as large as `rootContainer`, and makes a mark for each.
class ScrollPagger : public NorwendBehaviour {
public:
    Setting<int> pageCount{"pageCount"};
    Bound<SceneObject> rootContainer{"rootContainer"};    // with a Grid and a CenterOnChild
    Bound<SceneObject> rootSelectPage{"rootSelectPage"};  // with a Grid
    Template<Sprite> rootChildContainer{"rootChildContainer"};
    Template<ScrollPaggerToCenter> rootSelectChildPage{"rootSelectChildPage"};

    void Excute();  // anew
    void DeleteContainer();
    void SetContainer();
    std::vector<Ref<SceneObject>> container;  // the pages

private:
    void OnFirstFrame() override;
    std::vector<Ref<SceneObject>> marks_;
};
