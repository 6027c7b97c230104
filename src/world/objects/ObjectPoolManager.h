#pragma once
#include <deque>
#include <map>

#include "engine/SceneObject.h"

// Models of characters and monsters that are out of use, by id, so that whoever comes back soon needn't be loaded
// again.
class ObjectPoolManager {
public:
    static constexpr int MAX_POOLED_OBJECTS = 15;        // with that many one more may still come
    static constexpr double POOLED_OBJECT_TIMEOUT = 60;  // seconds of game time

    void InitializeManager(SceneObject& parent);
    void FinalizeManager();
    void ClearPool();
    void CreatePool(std::uint64_t id) { m_objectPoolDic.try_emplace(id); }
    bool IsPoolCreated(std::uint64_t id) const { return m_objectPoolDic.contains(id); }

    // The one that was put in last; null when there is none.
    SceneObject* Spawn(std::uint64_t id, Vector3 position = {}, const Quaternion& rotation = {});
    bool TryRecycle(std::uint64_t id, SceneObject& object);  // false: the caller disposes of it
    bool CanRecycle() const;
    void OnUpdate();  // once a frame

private:
    struct ObjectPoolData {
        Ref<SceneObject> pooledObject;
        double pooledTime;
    };
    using ObjectPool = std::deque<ObjectPoolData>;  // the oldest first
    static void Expire(ObjectPool& pool);

    std::map<std::uint64_t, ObjectPool> m_objectPoolDic;
    Ref<SceneObject> m_poolTransformRoot;
};
