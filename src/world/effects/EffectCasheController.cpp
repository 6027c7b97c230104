#include "EffectCasheController.h"

#include "engine/Contains.h"
#include "engine/WallClock.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTransformController.h"

EffectController& EffectCasheController::Instantiate(int id, const Shared<Prefab>& prefab, SceneObject& parent) {
    auto& effect = prefab->Make(parent, false).Require<EffectController>();
    effect.Initialize(id);
    effect.IsCashe = true;
    auto& kept = cacheDictionary_[id];
    kept.prefab = prefab;
    kept.all.emplace_back(effect);
    return effect;
}

EffectController* EffectCasheController::GetCacheObjectOrInstantiate(int id, SceneObject& parent) {
    const auto kept = cacheDictionary_.find(id);
    if (kept == cacheDictionary_.end())
        return nullptr;
    for (const auto& effect : kept->second.all)
        if (effect && effect->IsDormancy()) {
            effect->defaultParentTransform = parent;
            return effect.Get();
        }
    return &Instantiate(id, Shared<Prefab>(kept->second.prefab), parent);
}

void EffectCasheController::UpdateList() {
    const auto now = static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds());
    const auto hasGone = [now](const Ref<EffectController>& effect) {
        if (!effect)
            return true;
        // Those between two objects of a battle stay.
        if (!effect->IsDormancy() || effect->myTargetCtrl ||
            now <= effect->DormancyStartTime + effect->DormancyLimitTime)
            return false;
        effect->RequestDelete();
        return true;
    };
    for (auto& [id, kept] : cacheDictionary_)
        std::erase_if(kept.all, hasGone);
    std::erase_if(cacheDictionary_, [](const auto& entry) { return entry.second.all.empty(); });
}

void EffectCasheController::ForceDormancy(EffectDeleteType type, const std::vector<int>& layers) {
    std::vector<Ref<EffectController>> ended;  // whoever hears of an end may ask for the next effect
    for (const auto& [id, kept] : cacheDictionary_)
        for (const auto& effect : kept.all) {
            if (!effect || effect->IsDormancy())
                continue;
            const bool isOnLayer = layers.empty() || Contains(layers, effect->GetObject().layer);
            const bool isSpared = type == EffectDeleteType::PresistentEffectExclusion && effect->myTransformCtrl &&
                                  effect->myTransformCtrl->isPresistentEffect;
            if (isOnLayer && !isSpared)
                ended.push_back(effect);
        }
    for (const auto& effect : ended)
        if (effect)
            effect->Dormancy();
}
