#include "SkillEditorRoot.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "devtools/GalleryFighters.h"
#include "devtools/GalleryWorld.h"
#include "devtools/SceneViewCameraController.h"
#include "devtools/TestCharacterControllers.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/effects/EffectRootController.h"

COMPONENT(SkillEditorUI_LableController);
COMPONENT(SkillEditorRoot);

void SkillEditorUI_LableController::Follow(SceneObject& target, const std::string& name, Vector3 offset) {
    TargetTransform = target;
    TargetOffsetPosition = offset;
    LabelWidget->text = name;
}
void SkillEditorUI_LableController::OnFrame() {
    if (!TargetTransform)
        return GetObject().Destroy();
    const WorldPlace place(TargetTransform->Position() + TargetOffsetPosition);
    LabelWidget->SetEnabled(place.IsSeen());
    GetObject().SetLocalPosition(place.At(GetObject()));
}

// ---- The scene

void SkillEditorRoot::OnWake() {
    SetInstance(this);
    GalleryWorld::Require(*GetObject().GetParent());
    BattleManager::SetInstance(Shared<BattleManager>::Make());
    CreatePartsSetting();
}
void SkillEditorRoot::CreatePartsSetting() {
    constexpr int kTargets = 3;
    constexpr float kApart = 2.4f;
    FieldHangar = GetScene().Root().AddChild("Field");
    FieldHangar->AddChild("Effects").Add<EffectRootController>();
    GetRenderSettings().ambientIntensity = 0.5f;
    auto& sun = FieldHangar->AddChild("Sun");
    sun.SetLocalAngles({48, 150, 0});
    sun.Add<Light>().range = 0;
    map_.Load(*FieldHangar, 4);
    map_.SetHour(11);
    auto& eye = FieldHangar->AddChild("Main Camera");
    eye.SetLocalPosition({-5, 3, -7});
    eye.LookAt({-1.6f, 1, -0.5f});
    eye.Add<Camera>().fieldOfView = 45;
    eye.Add<SceneViewCameraController>();
    for (int i = 0; i < kTargets; ++i) {
        auto& place = FieldHangar->AddChild("Target");
        place.SetLocalPosition({(static_cast<float>(i) - 1) * kApart, 0, 3});
        targets_.emplace_back(place);
    }
}

bool SkillEditorRoot::IsTargetFullSetting() const {
    return std::none_of(targets_.begin(), targets_.end(), [](const auto& place) { return place->Children().empty(); });
}
void SkillEditorRoot::TargetTransformSetting(SceneObject& target) {
    const auto free =
        std::find_if(targets_.begin(), targets_.end(), [](const auto& place) { return place->Children().empty(); });
    if (free == targets_.end())
        return;
    target.SetParent(**free);
    target.SetLocalPose({{}, Quaternion::Euler(0, 180, 0), Vector3::One()});
}

void SkillEditorRoot::Name(SceneObject& one, const std::string& name) {
    labelTemplate.Copy(*labelRoot).Follow(one, name, {0, 2, 0});
}
void SkillEditorRoot::OnFirstFrame() {
    std::uint32_t id = 1;
    if (auto* hero = GalleryFighters::Make(*FieldHangar, GalleryFighters::HeroOf(60000000203), id, {0, 0, -2}, 1)) {
        hero->GetObject().SetAngles({});
        Name(hero->GetObject(), "Rowan");
        auto& motions = hero->GetObject().Add<TestCharacterMotionController>();
        for (auto* animation : hero->GetObject().FindAllBelow<Animation>())
            motions.Animators.refs.push_back(animation->GetObject().FindAny(TypeOf<Animation>()));
        actions->Show(motions);
    }
    for (std::uint32_t mob = 1001; !IsTargetFullSetting(); ++mob) {
        auto* target = GalleryFighters::Make(*FieldHangar, GalleryFighters::MonsterOf(mob), ++id, {}, 0);
        if (!target)
            return;
        TargetTransformSetting(target->GetObject());
        Name(target->GetObject(), "Target " + std::to_string(id - 1));
    }
}
