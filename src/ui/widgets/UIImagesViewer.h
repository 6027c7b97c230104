#pragma once
#include "engine/SceneObject.h"

class ScrollPageController;

// Shows the pictures of a bundle, one a page. The bundle is a text with the path of a template in each line.
class UIImagesViewer : public Component {
public:
    Bound<ScrollPageController> scrollPageController{"scrollPageController"};
    Bound<SceneObject> containerRoot{"containerRoot"};
    Template<SceneObject> cellTemplate{"cellTemplate"};

    void Initialize(const std::string& bundlePath, int index);

private:
    void Fill(const std::string& bundle, int index);
    int request_ = 0;  // pictures of an older one come too late
};
