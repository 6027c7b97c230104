#include "WorldGallery.h"

#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"

COMPONENT(WorldGallery);

static void AddModel(SceneObject& world, const char* path, Vector3 place) {
    if (const auto model = std::dynamic_pointer_cast<Prefab>(Assets::Load(path)))
        model->Make(world).SetLocalPosition(place);
}

void WorldGallery::OnWake() {
    auto& world = GetScene().Root().AddChild("World");
    auto& ground = world.AddChild("Ground");
    ground.Add<MeshCollider>().mesh = std::make_shared<Mesh>(
        std::vector<Vector3>{{-20, 0, -20}, {-20, 0, 20}, {20, 0, 20}, {20, 0, -20}}, std::vector{0, 1, 2, 0, 2, 3});
    auto& house = world.AddChild("House");
    house.SetLocalPosition({4, 1.5f, 4});
    house.Add<BoxCollider>().size = {4, 3, 4};
    AddModel(world, "Chara/000/000/0000/prefab/CP_000_0000.prefab", {0, 0, 0});
    AddModel(world, "Chara/300/01/001/prefab/CP_300_01_001_00.prefab", {-4, 0, 3});
    eye_ = world.AddChild("Eye");
    eye_->Add<Camera>();
}

void WorldGallery::OnFrame() {
    const float turn = static_cast<float>(Time::Now()) * 20;
    eye_->SetLocalPosition(Quaternion::Euler(20, turn, 0) * Vector3{0, 0, -9} + Vector3::Up());
    eye_->LookAt(Vector3::Up());
}
