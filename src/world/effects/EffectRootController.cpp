#include "EffectRootController.h"

#include "core/Instances.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/lookups/Effects.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectTargetController.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(EffectRootController);

static constexpr const char* kNormal = "NormalEffectObject";
static constexpr const char* kDropItem = "DropItemEffectObject";
static constexpr const char* kTransform = "TransformEffectObject";
static constexpr const char* kTarget = "TargetEffectObject";
static constexpr Vector3 kOutOfSight{0, -100, 0};

static Ref<EffectRootController>& Root() {  // of the newest scene
    static auto& root = Instances::Slot<Ref<EffectRootController>>();
    return root;
}

void EffectRootController::OnWake() {
    Root() = this;
}
Ref<EffectRootController> EffectRootController::FindEffectRoot() {
    return Root();
}

SceneObject& EffectRootController::Parent(const std::string& name) {
    auto* parent = GetObject().FindChild(name);
    return parent ? *parent : GetObject().AddChild(name);
}

bool EffectRootController::EffectOptionCheck(int id, std::optional<Vector3> /*position*/) const {
    const auto option =
        Norwend::Zoz::DatabaseAsset::Initialized() ? Norwend::Zoz::EffectOptionTableHelper::Get(id) : nullptr;
    return !option || Norwend::Zoz::Config::GetGameConfig().CanInstantiateEffect(*option);
}

// ---- Making them

void EffectRootController::Make(const EffectRequest& request, const std::string& parent,
                                const EffectLoadNotification& notify, const Callback<EffectController&>& prepare) {
    if (!request.id || !EffectOptionCheck(request.id, request.position))
        return notify.ResultController(nullptr);
    const auto place = [=, this](const Shared<Prefab>& prefab) {
        if (!prefab)
            return notify.ResultController(nullptr);
        auto& object = prefab->Make(Parent(parent));
        object.SetPosition(request.position.value_or(kOutOfSight));
        if (request.lookAt)
            object.LookAt(*request.lookAt);
        auto& effect = object.Require<EffectController>();
        effect.defaultParentTransform = object.GetParent();
        effect.Begin(request);
        prepare(effect);
        notify.ResultController(effect);
    };
    Game::NewResources::ResourcesManager::GetInstance().LoadEffect(request.id, Callback<Shared<Prefab>>(this, place));
}

void EffectRootController::CreateEffectToController(const EffectRequest& request,
                                                    const EffectLoadNotification& notify) {
    Make(request, kNormal, notify);
}

void EffectRootController::CreateTransformEffectToController(EffectRequest request,
                                                             const EffectLoadNotification& notify) {
    if (const auto& object = request.targetObjectData; object && !request.target) {
        request.target = object->CollisionRootTransform();
        request.targetHeight = object->Height;
        request.fxScale = object->FxScale;
    }
    if (request.target)
        request.position = request.target->Position();
    const auto attach = [request](EffectController& effect) {
        effect.myTransformCtrl = effect.GetObject().Require<EffectTransformController>();
        effect.myTransformCtrl->myEffectCtrl = effect;
        effect.myTransformCtrl->AttachTarget(request);
    };
    Make(request, kTransform, notify, Callback<EffectController&>(this, attach));
}

void EffectRootController::CreateTargetEffectToController(const EffectRequest& request, ObjectOrNull source,
                                                          ObjectOrNull target, const EffectLoadNotification& notify) {
    const Ref<SceneObject> from = source.Get(), to = target.Get();
    const auto attach = [from, to](EffectController& effect) {
        effect.myTargetCtrl = effect.GetObject().Find<EffectTargetController>();
        if (!effect.myTargetCtrl)
            return;
        effect.myTargetCtrl->myEffectCtrl = effect;
        effect.myTargetCtrl->AttachSource(from);
        effect.myTargetCtrl->AttachTarget(to);
    };
    EffectRequest placed = request;
    if (from)
        placed.position = from->Position();
    Make(placed, kTarget, notify, Callback<EffectController&>(this, attach));
}

void EffectRootController::CreateDropItemEffect(int id, bool loop, const EffectLoadNotification& notify) {
    Make({.id = id, .loop = loop}, kDropItem, notify);
}

void EffectRootController::CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber,
                                                 float playSpeed, const Callback<Ref<EffectController>>& onResult) {
    const auto windows = WindowManager::GetInstance();
    const auto place = [=](const Ref<EffectController>& effect) {
        if (effect && windows) {
            constexpr float kPixelsOfAMetre = 1000;
            auto& object = effect->GetObject();
            object.SetParent(windows->GetObject());
            object.SetLocalPose({{0, 0, 1}, Quaternion::Euler(0, 180, 0), Vector3::One() * kPixelsOfAMetre});
        }
        onResult(effect);
    };
    if (!windows)
        return onResult(nullptr);
    CreateEffectToController({.id = id,
                              .loop = loop,
                              .triggerInvocationTime = triggerInvocationTime,
                              .triggerNumber = triggerNumber,
                              .playSpeed = playSpeed,
                              .position = Vector3()},
                             {this, place});
}

Routine EffectRootController::CreateAndPlayEndEffect(int, Vector3) {
    NOT_BUILT("EffectRootController::CreateAndPlayEndEffect");
    co_return;
}

// ---- Finding and ending them

Ref<EffectController> EffectRootController::FindNormalEffect(const std::string& name) const {
    const auto* object = GetObject().FindChild(std::string(kNormal) + "/" + name);
    return object ? object->Find<EffectController>() : nullptr;
}
Ref<EffectTargetController> EffectRootController::FindTargetEffect(const SceneObject&) const {
    return NOT_BUILT("EffectRootController::FindTargetEffect");
}
std::vector<Ref<EffectTransformController>> EffectRootController::GetTransformEffects() const {
    return NOT_BUILT("EffectRootController::GetTransformEffects");
}
std::vector<Ref<EffectTransformController>> EffectRootController::GetTransformEnchantEffects() const {
    return NOT_BUILT("EffectRootController::GetTransformEnchantEffects");
}
void EffectRootController::DeleteAllEffect(EffectDeleteType) {
    NOT_BUILT("EffectRootController::DeleteAllEffect");
}
void EffectRootController::DeleteChildlenTransformEffect(EffectDeleteType) {
    NOT_BUILT("EffectRootController::DeleteChildlenTransformEffect");
}
void EffectRootController::DestroyDropItemEffects() {
    NOT_BUILT("EffectRootController::DestroyDropItemEffects");
}
void EffectRootController::ForceDormancy(EffectDeleteType, const std::vector<int>&) {
    NOT_BUILT("EffectRootController::ForceDormancy");
}

// ---- Effects of a block's art

SceneObject* EffectRootController::GetArtResourceEffectObject(CacheType) {
    return NOT_BUILT("EffectRootController::GetArtResourceEffectObject");
}
void EffectRootController::AddArtResourceEffect(SceneObject&, CacheType) {
    NOT_BUILT("EffectRootController::AddArtResourceEffect");
}
void EffectRootController::SetupArtResourceCache(CacheType) {
    NOT_BUILT("EffectRootController::SetupArtResourceCache");
}
void EffectRootController::DestroyArtResourceEffect(CacheType) {
    NOT_BUILT("EffectRootController::DestroyArtResourceEffect");
}
void EffectRootController::DestroyAllArtResourceEffect() {
    NOT_BUILT("EffectRootController::DestroyAllArtResourceEffect");
}
