#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"
#include "engine/Rendering.h"
#include "world/effects/EffectRequest.h"

class EffectTargetController;
class EffectTransformController;

enum class EffectDeleteType { All, PresistentEffectExclusion };  // the second spares what belongs to somebody for good

// Makes the effects of a scene by their numbers. Keep one in a HeldEffect, unless it ends by itself and nobody cares.
class EffectRootController : public NorwendBehaviour {
public:
    static Ref<EffectRootController> FindEffectRoot();  // null outside of the game's scenes

    void CreateEffectToController(const EffectRequest& request, const EffectLoadNotification& notify);
    void CreateTransformEffectToController(EffectRequest request, const EffectLoadNotification& notify);
    // From one object of a battle to another.
    void CreateTargetEffectToController(const EffectRequest& request, ObjectOrNull source, ObjectOrNull target,
                                        const EffectLoadNotification& notify);
    void CreateDropItemEffect(int id, bool loop, const EffectLoadNotification& notify);
    // Over the interface. `onResult` gets null for an effect that there isn't, or that the player has switched off.
    void CreateOneShotUIEffect(int id, bool loop, float triggerInvocationTime, int triggerNumber, float playSpeed,
                               const Callback<Ref<EffectController>>& onResult);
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
    static inline std::uint64_t effectCustomDeadlineAddTime = 0;  // milliseconds that effects sleep longer for now

    // The effects of a block's own art: 1 is that of the field, 2 of the battle.
    using CacheType = std::optional<std::uint32_t>;
    SceneObject* GetArtResourceEffectObject(CacheType type);
    void AddArtResourceEffect(SceneObject& object, CacheType type);
    void SetupArtResourceCache(CacheType type);  // the other one sleeps
    void DestroyArtResourceEffect(CacheType type);
    void DestroyAllArtResourceEffect();

private:
    void OnWake() override;
    // A new one, below the child of that name. `prepare` gets it before its owner does.
    void Make(const EffectRequest& request, const std::string& parent, const EffectLoadNotification& notify,
              const Callback<EffectController&>& prepare = {});
    SceneObject& Parent(const std::string& name);
};
