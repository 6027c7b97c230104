#pragma once
#include <map>

#include "engine/Assets.h"

class EffectController;
enum class EffectDeleteType;

// The effects that a root has made, playing or asleep, by their numbers. The next one of a kind is one that sleeps,
// else a new one of the same template: only the first has to be loaded.
class EffectCasheController {
public:
    // Asleep; null while there is none of that kind.
    EffectController* GetCacheObjectOrInstantiate(int id, SceneObject& parent);
    EffectController& Instantiate(int id, const Shared<Prefab>& prefab, SceneObject& parent);  // and keeps it
    void UpdateList();  // those that have slept for too long go
    void ForceDormancy(EffectDeleteType type, const std::vector<int>& layers);

private:
    struct Effects {
        Shared<Prefab> prefab;
        std::vector<Ref<EffectController>> all;
    };
    std::map<int, Effects> cacheDictionary_;
};
