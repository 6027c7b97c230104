#pragma once
#include "PlacedModel.h"

// Somebody who lives aboard: he has a place of his own and strolls about it, with pauses.
class WanderingModel : public PlacedModel {
public:
    using PlacedModel::PlacedModel;
    bool IsNpcMove = true;
    std::uint32_t NpcActionId = 0;  // that he does all the time; 0: he stands and walks

    void OnLoadModel(UIModelView& view, SceneObject& model) override;
    virtual void OnUpdate();  // each frame

private:
    void Rest();
    void Walk();
    void Act(std::uint32_t action);
    float restTime_ = 0;  // that is left; 0 and below: he walks
    Vector3 moveTarget_;  // seen from his place
};
