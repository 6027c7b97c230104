#include "OverWorld.h"

#include "ComponentType.h"
#include "Scene.h"

COMPONENT(OverWorld);

Event<>& OverWorld::OnPlace() {
    return currentScene->Root().Require<OverWorld>().onPlace_;
}
