/*
 * Keeps the attention list in step with the characters of a manager. ListUpdate fetches those who
 * are there already, and the two handlers subscribed on wake follow whoever comes or goes later;
 * someone met both ways is listed once, because AddObject skips known ids.
 */
#pragma once
#include "characters/actions/CharacterAttentionController.h"

// To all whom a manager lists.
template <class Manager, class Data>
class AttentionToAll : public CharacterAttentionController {
protected:
    void OnWake() override {
        CharacterAttentionController::OnWake();
        if (const auto manager = Manager::GetInstance()) {
            manager->OnAddObject.Add(this, &AttentionToAll::OnAddObject);
            manager->OnDeleteObject.Add(this, &AttentionToAll::OnDeleteObject);
        }
    }
    void ListUpdate() override {
        if (const auto manager = Manager::GetInstance())
            for (const auto& [id, data] : manager->CharacterList)
                if (data)
                    AddObject(*data);
    }
    void OnAddObject(Data& data) { AddObject(data); }
    void OnDeleteObject(Data& data) { RemoveObject(data); }
};
