#include "EventSceneGallery.h"

#include "devtools/GalleryWorld.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "world/effects/EffectRootController.h"

COMPONENT(EventSceneGallery);

void EventSceneGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    auto& world = GetScene().Root().AddChild("World");
    world.AddChild("Effects").Add<EffectRootController>();
    auto& sun = world.AddChild("Sun");
    sun.SetLocalAngles({48, 150, 0});
    sun.Add<Light>().range = 0;
    auto& eye = *Build<CameraRootComponent>(world, "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    eye.GetObject().SetPosition({0, 3, -14});
    map_.Load(world, 1);
    map_.SetHour(11);
    EventSceneManager::SetInstance(Shared<EventSceneManager>::Make());
}

void EventSceneGallery::OnFrame() {
    EventSceneManager::GetInstance()->OnUpdate();
    state->text = EventSceneManager::IsEvent() ? "Playing" : "Over";
}

void EventSceneGallery::Play(std::uint64_t code) {
    Start(EventSceneManager::GetInstance()->OnInitializeEvent(code, {}));
}
