#pragma once
#include "characters/looks/CharacterObjectCache.h"
#include "engine/Event.h"
#include "models/OrderedMap.h"
#include "world/objects/ObjectPoolManager.h"

// What the managers of the field and of the battle share: the objects that live there, and the models that those who
// come next may take.
template <class Data>
class ObjectRegistry {
public:
    virtual ~ObjectRegistry() = default;
    OrderedMap<std::uint32_t, Ref<Data>> CharacterList;  // by object id; its order decides between equals
    Event<Data&> OnAddObject, OnDeleteObject;
    CharacterObjectCache ObjectCache;
    ObjectPoolManager ObjectPoolControl;

    void AddCharacterList(Data& data) {
        CharacterList[data.ObjectID] = data;
        OnAddObject.Raise(data);
    }
    // It leaves the list now and the world at the end of the frame. Unknown ids are passed over.
    void RequestDestoryCharacter(std::uint32_t objectId) {
        const Ref<Data> data = CharacterList.Get(objectId);
        if (!CharacterList.Erase(objectId) || !data)
            return;
        OnDeleteObject.Raise(*data);
        if (data)
            Dispose(*data);
    }
    Ref<Data> FindCharacter(std::uint32_t objectId) const { return CharacterList.Get(objectId); }

protected:
    virtual void Dispose(Data& data) { data.DeleteThisObject(); }
};
