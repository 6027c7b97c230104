/*
 * Keeps one inactive template per model code and hands out copies; Get and Register stamp an entry
 * from the counter accesses_, and the entry with the lowest stamp goes first when room is needed.
 */
#include "CharacterObjectCache.h"

#include <algorithm>

#include "engine/Scene.h"

SceneObject* CharacterObjectCache::Get(std::uint32_t modelCode) {
    if (!IsCached(modelCode))
        return nullptr;
    CacheInfo& info = cacheObjects_[modelCode];
    info.lastAccess = ++accesses_;
    return &Copy(*info.templateObject, currentScene->Root(), false);
}

bool CharacterObjectCache::IsCached(std::uint32_t modelCode) const {
    const auto found = cacheObjects_.find(modelCode);
    // An entry whose template has been destroyed elsewhere doesn't count, so Register can fill it
    // again.
    return found != cacheObjects_.end() && found->second.templateObject;
}

void CharacterObjectCache::Register(std::uint32_t modelCode, SceneObject& templateObject) {
    if (IsCached(modelCode))
        return;
    // With a limit of 10 and 10 entries, 10 + 1 - 10 = 1 entry goes, which makes room for the new
    // one.
    if (cacheObjects_.size() >= MaxCacheCount)
        ClearOldCache(cacheObjects_.size() + 1 - MaxCacheCount);
    templateObject.SetActive(false);
    cacheObjects_[modelCode] = {templateObject, ++accesses_};
}

void CharacterObjectCache::ClearCache() {
    ClearOldCache(cacheObjects_.size());
}

void CharacterObjectCache::ClearOldCache(std::size_t count) {
    for (; count > 0 && !cacheObjects_.empty(); --count) {
        const auto oldest =
            std::min_element(cacheObjects_.begin(), cacheObjects_.end(),
                             [](const auto& a, const auto& b) { return a.second.lastAccess < b.second.lastAccess; });
        if (const auto& model = oldest->second.templateObject)
            model->Destroy();
        cacheObjects_.erase(oldest);
    }
}
