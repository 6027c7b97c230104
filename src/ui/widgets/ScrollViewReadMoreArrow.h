#pragma once
#include "core/NorwendBehaviour.h"

class ScrollView;
class Sprite;

// Shows an arrow while a list has more to show.
class ScrollViewReadMoreArrow : public NorwendBehaviour {
public:
    Bound<Sprite> readMoreArrowSprite{"readMoreArrowSprite"};
    Bound<ScrollView> scrollView{"scrollView"};
    Setting<float> extraOffset{"extraOffset"};
    Setting<bool> isNegativeMode{"isNegativeMode"};  // looks back to the start
    Setting<float> negativeOffset{"negativeOffset", 40};

private:
    void OnFrame() override;
    bool HasMore() const;
};
