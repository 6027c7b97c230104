/*
 * Sets up light, camera and map once, then plays a drama for a button and hides the choices for as
 * long as that drama runs.
 */
#include "StoryGallery.h"

#include "devtools/GalleryWorld.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "ui/features/drama/UIDrama.h"

COMPONENT(StoryGallery);

void StoryGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    auto& world = GetScene().Root().AddChild("World");
    auto& sun = world.AddChild("Sun");
    sun.SetLocalAngles({48, 150, 0});
    sun.Add<Light>().range = 0;
    auto& eye = *Build<CameraRootComponent>(world, "CameraRoot").NormalCameraRoot;
    eye.AttachCameraControl({});
    eye.Stop = true;
    eye.GetObject().SetPosition({0, 3, -14});
    map_.Load(world, 1);
    map_.SetHour(11);
}

void StoryGallery::OnFrame() {
    // Asked anew each frame, so the choices return without a callback from the drama.
    choices->SetActive(!UIDrama::IsPlaying(drama_));
}

void StoryGallery::Play(int code) {
    // Kept so that OnFrame can ask after this very request.
    drama_ = UIDrama::Play(code, 1);
}
