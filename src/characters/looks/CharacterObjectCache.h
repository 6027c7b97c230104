#pragma once
#include <map>

#include "engine/SceneObject.h"

// Models of monsters, people and things that are often seen: the first one is kept asleep, the next ones are copies of
// it. They go by the model's code alone: who holds a weapon or lacks a part is made anew.
class CharacterObjectCache {
public:
    static constexpr std::size_t MaxCacheCount = 25;

    ~CharacterObjectCache() { ClearCache(); }
    SceneObject* Get(std::uint32_t modelCode);  // an inactive copy; null without such a model
    bool IsCached(std::uint32_t modelCode) const;
    void Register(std::uint32_t modelCode, SceneObject& templateObject);  // the one that is there already stays
    void ClearCache();
    void ClearOldCache(std::size_t count);  // those that nobody has asked for in the longest time

private:
    struct CacheInfo {
        Ref<SceneObject> templateObject{};
        std::uint64_t lastAccess = 0;
    };
    std::map<std::uint32_t, CacheInfo> cacheObjects_;
    std::uint64_t accesses_ = 0;
};
