/*
 * Keeps switched-off objects in a queue for each id and hands them out again. CreatePool has to
 * come before Spawn, which throws for an unknown id, while TryRecycle only refuses. New entries go
 * to the back and Spawn takes from there, so those at the front have waited longest and Expire
 * starts with them.
 */
#include "ObjectPoolManager.h"

#include "engine/Scene.h"

void ObjectPoolManager::InitializeManager(SceneObject& parent) {
    m_objectPoolDic.clear();
    m_poolTransformRoot = parent.AddChild("ObjectPoolManager");
}

void ObjectPoolManager::FinalizeManager() {
    ClearPool();
    if (m_poolTransformRoot)
        m_poolTransformRoot->Destroy();
}

void ObjectPoolManager::ClearPool() {
    // Emptied before anything is destroyed, so the loop doesn't depend on the member. The ids go
    // too and need CreatePool again.
    for (auto& [id, pool] : std::exchange(m_objectPoolDic, {}))
        for (const ObjectPoolData& data : pool)
            if (data.pooledObject)
                data.pooledObject->Destroy();
}

SceneObject* ObjectPoolManager::Spawn(std::uint64_t id, Vector3 position, const Quaternion& rotation) {
    ObjectPool& pool = m_objectPoolDic.at(id);
    while (!pool.empty()) {
        const auto object = pool.back().pooledObject;
        pool.pop_back();
        if (!object)
            continue;  // somebody has destroyed it meanwhile
        // Comes before the local position and rotation, which are thereby those of the scene. It
        // is switched on last, already in place.
        object->SetParent(object->GetScene().Root());
        object->SetLocalPosition(position);
        object->SetLocalRotation(rotation);
        object->SetActive(true);
        return object.Get();
    }
    return nullptr;
}

bool ObjectPoolManager::TryRecycle(std::uint64_t id, SceneObject& object) {
    const auto pool = m_objectPoolDic.find(id);
    if (pool == m_objectPoolDic.end() || !CanRecycle() || !m_poolTransformRoot)
        return false;
    pool->second.push_back({object, Time::Now()});
    object.SetParent(*m_poolTransformRoot);
    object.SetActive(false);
    return true;
}

bool ObjectPoolManager::CanRecycle() const {
    std::size_t count = 0;
    for (const auto& [id, pool] : m_objectPoolDic)
        count += pool.size();
    // Counts all ids together, with entries whose object has been destroyed meanwhile.
    return count <= MAX_POOLED_OBJECTS;
}

void ObjectPoolManager::OnUpdate() {
    for (auto& [id, pool] : m_objectPoolDic)
        Expire(pool);
}

void ObjectPoolManager::Expire(ObjectPool& pool) {
    while (!pool.empty()) {
        const auto [object, since] = pool.front();
        if (object && object->IsActive()) {
            pool.pop_front();  // taken into use without asking: it isn't ours any more
            return;
        }
        // The rest came later, so none of them is due either.
        if (object && Time::Now() <= since + POOLED_OBJECT_TIMEOUT)
            return;
        pool.pop_front();
        if (object)
            object->Destroy();
    }
}
