#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"
#include "engine/Rendering.h"
#include "world/effects/EffectCasheController.h"
#include "world/effects/EffectRequest.h"

class EffectTargetController;
class EffectTransformController;
struct EffectEvent;

enum class EffectDeleteType { All, PresistentEffectExclusion };  // the second spares what belongs to somebody for good

// Makes the effects of a scene by their numbers. Keep one in a HeldEffect, unless it ends by itself and nobody cares.
class EffectRootController : public NorwendBehaviour {
public:
    static Ref<EffectRootController> FindEffectRoot();  // null outside of the game's scenes

    Setting<Vector3> DefaultCreatePosition{"DefaultCreatePosition", {0, -100, 0}};  // of what has no place yet

    void CreateEffectToController(const EffectRequest& request, const EffectLoadNotification& notify);
    // Its file tells what of the target it follows; one that tells nothing stays where that was.
    void CreateTransformEffectToController(EffectRequest request, const EffectLoadNotification& notify);
    // From one object of a battle to another.
    void CreateTargetEffectToController(EffectRequest request, ObjectOrNull source, ObjectOrNull target,
                                        const EffectLoadNotification& notify);
    void CreateDropItemEffect(int id, bool loop, const EffectLoadNotification& notify);
    void CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber, float playSpeed,
                               const EffectLoadNotification& notify);     // over the interface
    Routine CreateAndPlayEndEffect(int effectID, Vector3 position = {});  // lasts as long as the effect
    // What the player has chosen to see, and from how far.
    bool EffectOptionCheck(int id, std::optional<Vector3> position) const;

    Ref<EffectController> FindNormalEffect(const std::string& name) const;
    Ref<EffectTargetController> FindTargetEffect(const SceneObject& source) const;
    std::vector<Ref<EffectTransformController>> GetTransformEffects() const;         // those that may go at any time,
    std::vector<Ref<EffectTransformController>> GetTransformEnchantEffects() const;  // and the others

    void DeleteAllEffect(EffectDeleteType type);
    void DeleteChildlenTransformEffect(EffectDeleteType type);
    void DestroyDropItemEffects();
    void ForceDormancy(EffectDeleteType type, const std::vector<int>& layers = {});  // none: on all layers
    void EndEffectsOfWorld();  // but not what belongs to somebody for good, nor those of the interface

    // How long effects sleep until they go, in milliseconds: the longer, the oftener they have been used.
    static inline std::uint64_t effectDeadlineTime = 50'000, effectDeadlineAddTime = 15'000,
                                effectDeadlineAddTimeLimit = 90'000;
    static inline std::uint64_t effectCustomDeadlineAddTime = 0;  // for now
    static std::uint64_t GetDormancyLimitTime(int recycleCount);

    // The effects of a block's own art: 1 is that of the field, 2 of the battle.
    using CacheType = std::optional<std::uint32_t>;
    SceneObject* GetArtResourceEffectObject(CacheType type);
    void AddArtResourceEffect(SceneObject& object, CacheType type);
    void SetupArtResourceCache(CacheType type);  // all others sleep
    void DestroyArtResourceEffect(CacheType type);

private:
    using Prepare = Callback<EffectController&>;
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    static void SetupEffectDeadlineTime();
    void Create(const char* parent, const EffectRequest& request, const Prepare& prepare,
                const EffectLoadNotification& notify);
    void OnEffectClipEvent(const EffectEvent& event);
    SceneObject& Parent(const char* name) const;
    std::vector<Ref<EffectTransformController>> TransformEffects(bool isEnchant) const;

    EffectCasheController effects_;
    float cacheUpdateWaitTime_ = 0;
};
