#pragma once
#include "bench/SampleWorld.h"
#include "core/LayerUtility.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Collider.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/DefaultTemplates.h"
#include "world/effects/EffectRootController.h"

// A plain on which a battle can be built, with the places of its gauges.
struct BattleScene {
    BattleScene() {
        LoadSampleWorld();
        AddDefaultTemplates();
        Display::SetSize({1920, 1080});
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        auto& eye = Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot->GetObject();
        eye.SetPosition({0, 14, -18});
        eye.SetAngles({35, 0, 0});
        auto& ui = scene.Root().AddChild("UIRoot");
        ui.Add<InterfaceRoot>();
        UIBattleMarks::Create(ui.AddChild("Marks").Add<Active3DUIRoot>().GetObject());
        auto& ground = scene.Root().AddChild("Ground");
        ground.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
        ground.SetPosition({0, -1, 0});
        ground.Add<BoxCollider>().size = Vector3(100, 2, 100);
        Norwend::Zoz::BlockManager::SetInstance(Shared<Norwend::Zoz::BlockManager>::Make());
    }
    ~BattleScene() { Norwend::Zoz::BlockManager::SetInstance(nullptr); }

    Scene scene;
};
