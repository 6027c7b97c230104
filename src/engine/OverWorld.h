#pragma once
#include "Component.h"
#include "Event.h"

// Late frames come in no order, and a camera may move in the last of them. What is seen over the world finds its place
// after all of these:
//
//     void OnShown() override { Follow(OverWorld::OnPlace(), &UIMark::Place); }
class OverWorld : public Component {
public:
    static Event<>& OnPlace();

private:
    Event<> onPlace_;
    friend class Scene;
};
