/*
 * Makes the effects of a scene, passes what their clips tell on to sound and camera, and clears
 * them away. The methods for normal, transform and target effects ask EffectOptionCheck first,
 * then give Create the name of a parent and a step that fits the effect to its kind. Create wakes
 * a sleeping effect or loads the prefab, places the effect, runs that step and tells the owner; a
 * refusal is told as null. Drop items take a path of their own past the cache. OnFrame has the
 * cache look through its sleepers about once a second.
 */
#include "EffectRootController.h"

#include <algorithm>

#include "core/Instances.h"
#include "core/LayerUtility.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/EffectOptionTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Effects.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectTargetController.h"
#include "world/effects/EffectTransformController.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;
using Game::NewResources::ResourcesManager;

COMPONENT(EffectRootController);

static constexpr const char* kNormal = "NormalEffectObject";
static constexpr const char* kDropItem = "DropItemEffectObject";
static constexpr const char* kTransform = "TransformEffectObject";
static constexpr const char* kTarget = "TargetEffectObject";

static Ref<EffectRootController>& Root() {  // of the newest scene
    static auto& root = Instances::Slot<Ref<EffectRootController>>();
    return root;
}
Ref<EffectRootController> EffectRootController::FindEffectRoot() {
    return Root();
}

void EffectRootController::OnWake() {
    Root() = this;
    SetupEffectDeadlineTime();
}
void EffectRootController::OnShown() {
    Follow(EffectInstance::onEvent, &EffectRootController::OnEffectClipEvent);
}
// Makes the child when it is missing, so callers always get a parent; even a search through a
// const method may therefore add an empty one.
SceneObject& EffectRootController::Parent(const char* name) const {
    auto* parent = GetObject().FindChild(name);
    return parent ? *parent : GetObject().AddChild(name);
}

// ---- What the player wants to see

bool EffectRootController::EffectOptionCheck(int id, std::optional<Vector3> position) const {
    constexpr int kAnyRange = 3, kUnlimited = 1000;
    const auto option = DatabaseAsset::Initialized() ? EffectOptionTableHelper::Get(id) : nullptr;
    // As long as the database isn't ready, or when it has no row for the id, nothing forbids the
    // effect.
    if (!option)
        return true;
    auto& config = Config::GetGameConfig();
    if (!config.CanInstantiateEffect(*option))
        return false;
    const auto camera = CameraUtil::FindCameraComponent();
    // Distance counts only for an effect with a place, while an active camera can be found. A
    // range index of 3 or an option range of 1000 switches the test off.
    if (!position || config.EffectRangeIndex.value() == kAnyRange || option->range == kUnlimited || !camera ||
        !camera->GetObject().IsActiveInHierarchy())
        return true;
    const float far = Distance(*position, camera->GetCameraTargetPosition());
    // The larger range decides: with 30 for the effect and 50 from the player's settings, an
    // effect 40 away is still shown.
    return far <= static_cast<float>(option->range) || far <= static_cast<float>(config.EffectRangeRadius.value());
}

// ---- Making them

void EffectRootController::Create(const char* parent, const EffectRequest& request, const Prepare& prepare,
                                  const EffectLoadNotification& notify) {
    if (!request.id)
        return notify.ResultController(nullptr);
    // Captures copies of request, prepare and notify, since the prefab may arrive after this call
    // has returned and its references have ended.
    const auto place = [=, this](EffectController& effect) {
        auto& object = effect.GetObject();
        object.SetPosition(request.position.value_or(DefaultCreatePosition));
        if (request.lookAt)
            object.LookAt(*request.lookAt);
        // Runs after the first placing, so that a target can move the effect from there, and
        // before the owner gets it, who thus finds it attached.
        prepare(effect);
        notify.ResultController(effect);
    };
    if (auto* effect = effects_.GetCacheObjectOrInstantiate(request.id, Parent(parent))) {
        // Begin, which this calls, puts the old parent and pose back. Placing has to follow it, or
        // the position would be lost.
        effect->RecycleInitialize(request);
        return place(*effect);
    }
    const auto make = [=, this](const Shared<Prefab>& prefab) {
        // A prefab that can't be had is reported too, so that the owner doesn't wait for ever.
        if (!prefab)
            return notify.ResultController(nullptr);
        auto& effect = effects_.Instantiate(request.id, prefab, Parent(parent));
        effect.Begin(request.loop);
        place(effect);
    };
    ResourcesManager::GetInstance().LoadEffect(request.id, Callback<Shared<Prefab>>(this, make));
}

void EffectRootController::CreateEffectToController(const EffectRequest& request,
                                                    const EffectLoadNotification& notify) {
    // Asked before anything is loaded, so an effect that the player doesn't want costs no loading.
    if (!EffectOptionCheck(request.id, request.position))
        return notify.ResultController(nullptr);
    Create(kNormal, request, {}, notify);
}

void EffectRootController::CreateTransformEffectToController(EffectRequest request,
                                                             const EffectLoadNotification& notify) {
    // A target given outright wins over targetObjectData and goes with the request's own
    // targetHeight and fxScale.
    if (const auto& object = request.targetObjectData; object && !request.target) {
        request.target = object->CollisionRootTransform();
        request.targetHeight = object->Height;
        request.fxScale = object->FxScale;
    }
    // The target's place replaces that of the request, so the range is measured to what the effect
    // will follow.
    if (request.target)
        request.position = request.target->Position();
    if (!EffectOptionCheck(request.id, request.position))
        return notify.ResultController(nullptr);
    const auto attach = [request](EffectController& effect) {
        // A new effect has only been through Begin, which knows nothing of the request's speed and
        // trigger. For a woken one this repeats what RecycleInitialize has done.
        effect.Set(request);
        if (effect.myTransformCtrl)
            effect.myTransformCtrl->AttachTarget(request);
    };
    Create(kTransform, request, {this, attach}, notify);
}

void EffectRootController::CreateTargetEffectToController(EffectRequest request, ObjectOrNull source,
                                                          ObjectOrNull target, const EffectLoadNotification& notify) {
    // Kept as Refs, because the prefab may come some frames later and the objects may be gone by
    // then.
    const Ref<SceneObject> from = source.Get(), to = target.Get();
    if (from)
        request.position = from->Position();
    const auto attach = [from, to](EffectController& effect) {
        if (!effect.myTargetCtrl)
            return;
        // The source has to come first: AttachTarget updates the transform at once and needs both
        // ends for that.
        effect.myTargetCtrl->AttachSource(from);
        effect.myTargetCtrl->AttachTarget(to);
    };
    Create(kTarget, request, {this, attach}, notify);
}

// Each lies about until somebody takes it: none sleeps.
void EffectRootController::CreateDropItemEffect(int id, bool loop, const EffectLoadNotification& notify) {
    // No position is passed, so the player's range doesn't apply to drop items, only the choice of
    // which effects to see.
    if (!id || !EffectOptionCheck(id, {}))
        return notify.ResultController(nullptr);
    const auto make = [=, this](const Shared<Prefab>& prefab) {
        if (!prefab)
            return notify.ResultController(nullptr);
        auto& effect = prefab->Make(Parent(kDropItem), false).Require<EffectController>();
        // Has to come before Begin, which puts back the parent, pose and layer noted here. The
        // effect isn't entered in effects_, and while IsCashe is false Dormancy deletes it.
        effect.Initialize(id);
        effect.Begin(loop);
        effect.GetObject().SetPosition(DefaultCreatePosition);
        notify.ResultController(effect);
    };
    ResourcesManager::GetInstance().LoadEffect(id, Callback<Shared<Prefab>>(this, make));
}

Routine EffectRootController::CreateAndPlayEndEffect(int effectID, Vector3 position) {
    HeldEffect effect;
    effect.Play({.id = effectID, .position = position});
    // The lambda may hold effect by reference, since both live in the routine's frame until the
    // wait is over.
    co_await Until([&] { return !effect; });
}

// ---- What they tell while they play

void EffectRootController::OnEffectClipEvent(const EffectEvent& event) {
    // An event may carry fewer numbers than are read here; the usual value stands in for each that
    // is missing.
    const auto number = [&](std::size_t i, double usual) {
        return i < event.numbers.size() ? event.numbers[i] : usual;
    };
    const auto positive = [&](std::size_t i) {  // 1 for what isn't
        // 0.5 stays 0.5, while 0, -2 and what is no number become 1.
        const auto value = static_cast<float>(number(i, 1));
        return value > 0 ? value : 1;
    };
    const double code = number(0, 0);
    // Tested before the casts below: a double above the largest int can't be converted to one, and
    // what is no number fails the comparison as well.
    if (!event.object || !(code > 0 && code <= std::numeric_limits<std::int32_t>::max()))
        return;
    if (event.kind == "se")
        SoundManager::OneShotSE(static_cast<int>(code), event.object->Position(), "effect_se", positive(1), positive(2),
                                number(3, 0) != 0);
    if (event.kind != "shake")
        return;
    const auto row = ShakeCameraHelper::GetShakeCameraRowData(static_cast<std::uint32_t>(code));
    // The event names an object within the effect; the shake gets the position of the controller's
    // object above it.
    const auto* effect = event.object->FindAbove<EffectController>();
    if (const auto shake = CameraUtil::GetShakeEffectComponent(); shake && row && effect)
        shake->StartEffect(*row, effect->GetObject().Position());
}

// ---- Finding them

Ref<EffectController> EffectRootController::FindNormalEffect(const std::string& name) const {
    const auto* object = Parent(kNormal).FindChild(name);
    return object ? object->Find<EffectController>() : nullptr;
}

Ref<EffectTargetController> EffectRootController::FindTargetEffect(const SceneObject& source) const {
    // An effect that has gone to sleep can't match, because Dormancy has detached it from its
    // source.
    for (auto* effect : Parent(kTarget).FindAllBelow<EffectTargetController>())
        if (effect->IsMyEffectSource(source))
            return effect;
    return nullptr;
}

static bool IsEnchant(const EffectTransformController& effect) {
    // A persistent effect whose target is gone counts as an ordinary one, so it isn't spared when
    // the others are deleted.
    return effect.isPresistentEffect && effect.IsExistEffectTarget();
}
std::vector<Ref<EffectTransformController>> EffectRootController::TransformEffects(bool isEnchant) const {
    std::vector<Ref<EffectTransformController>> found;
    for (const auto* child : Parent(kTransform).Children())
        if (auto* effect = child->Find<EffectTransformController>(); effect && IsEnchant(*effect) == isEnchant)
            found.emplace_back(effect);
    return found;
}
std::vector<Ref<EffectTransformController>> EffectRootController::GetTransformEffects() const {
    return TransformEffects(false);
}
std::vector<Ref<EffectTransformController>> EffectRootController::GetTransformEnchantEffects() const {
    return TransformEffects(true);
}

// ---- Their end

static void DestroyChildren(const SceneObject& parent, bool (*isSpared)(const SceneObject& child) = nullptr) {
    // The list is taken before the loop, since DestroyNow takes children away from the parent
    // meanwhile.
    const auto children = parent.Children();
    for (auto* child : children)
        if (!isSpared || !isSpared(*child))
            child->DestroyNow();
}

void EffectRootController::DeleteAllEffect(EffectDeleteType type) {
    // The type makes no difference to these three parents; it can spare effects only among those
    // that follow something.
    for (const char* parent : {kNormal, kDropItem, kTarget})
        DestroyChildren(Parent(parent));
    DeleteChildlenTransformEffect(type);
}
void EffectRootController::DeleteChildlenTransformEffect(EffectDeleteType type) {
    const auto isSpared = [](const SceneObject& child) {
        const auto* effect = child.Find<EffectTransformController>();
        return effect && IsEnchant(*effect);
    };
    // The plus turns the lambda into a plain function pointer, which the choice needs to have a
    // common type with nullptr.
    DestroyChildren(Parent(kTransform), type == EffectDeleteType::PresistentEffectExclusion ? +isSpared : nullptr);
}
void EffectRootController::DestroyDropItemEffects() {
    DestroyChildren(Parent(kDropItem));
}
void EffectRootController::ForceDormancy(EffectDeleteType type, const std::vector<int>& layers) {
    // Goes through the cache, unlike the deleting methods, so it doesn't reach drop items, which
    // aren't kept there.
    effects_.ForceDormancy(type, layers);
}
void EffectRootController::EndEffectsOfWorld() {
    namespace Layers = Norwend::Zoz::LayerUtility;
    ForceDormancy(EffectDeleteType::PresistentEffectExclusion,
                  {Layers::Default.Layer(), Layers::TransparentFX.Layer()});
}

// ---- How long they sleep

void EffectRootController::SetupEffectDeadlineTime() {
    constexpr std::uint64_t kSecond = 1000;
    // Without the database the times from the header stay: 50 seconds, 15 more for each further
    // use, and at most 90 more.
    if (!DatabaseAsset::Initialized())
        return;
    const int mode = Config::GetGameConfig().CacheMode.value();
    // The settings are in seconds, while sleep is measured in milliseconds.
    effectDeadlineTime = GameSettingsHelper::EffectCacheTime(mode) * kSecond;
    effectDeadlineAddTime = GameSettingsHelper::EffectCacheAddTime(mode) * kSecond;
    effectDeadlineAddTimeLimit = GameSettingsHelper::EffectCacheAddTimeLimit(mode) * kSecond;
}

std::uint64_t EffectRootController::GetDormancyLimitTime(int recycleCount) {
    // With the header's times a first use gives 50000, two further uses 80000 and six 140000; from
    // there on the limit holds and ten give no more.
    return effectDeadlineTime + effectCustomDeadlineAddTime +
           std::min(effectDeadlineAddTime * static_cast<std::uint64_t>(recycleCount), effectDeadlineAddTimeLimit);
}

void EffectRootController::OnFrame() {
    constexpr float casheUpdatePitch = 1;
    cacheUpdateWaitTime_ -= Time::SmoothDelta();
    // The wait begins at 0, so the first frame that takes any time already updates the list.
    if (cacheUpdateWaitTime_ >= 0)
        return;
    // Set anew instead of added to, so a long frame leads to one update and not to several that
    // catch up.
    cacheUpdateWaitTime_ = casheUpdatePitch;
    effects_.UpdateList();
}

// ---- Effects of a block's art

static constexpr const char* kArtParents[] = {"ArtFieldEffectObject(Field)", "ArtFieldEffectObject(Battle)"};

SceneObject* EffectRootController::GetArtResourceEffectObject(CacheType type) {
    // No type and type 0 both wrap round to the largest unsigned number, which fails the test
    // below and gives null; 1 leads to the first name and 2 to the second.
    const std::uint32_t index = type.value_or(0) - 1;
    return index < std::size(kArtParents) ? &Parent(kArtParents[index]) : nullptr;
}
void EffectRootController::AddArtResourceEffect(SceneObject& object, CacheType type) {
    // Without a valid type the object stays under the parent it has.
    if (auto* parent = GetArtResourceEffectObject(type))
        object.SetParent(*parent);
}
void EffectRootController::SetupArtResourceCache(CacheType type) {
    // Null when there is no valid type; no parent equals that, so both are switched off.
    const auto* shown = GetArtResourceEffectObject(type);
    for (const char* name : kArtParents)
        if (auto* parent = GetObject().FindChild(name))
            parent->SetActive(parent == shown);
}
void EffectRootController::DestroyArtResourceEffect(CacheType type) {
    // The parent itself goes, with all below it; Parent makes a new one when it is next asked for.
    if (auto* parent = GetArtResourceEffectObject(type))
        parent->DestroyNow();
}
