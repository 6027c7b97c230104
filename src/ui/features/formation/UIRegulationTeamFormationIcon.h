#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/formation/TeamRegulation.h"

class Sprite;
class UIItemDataIcon;

// One of the places of a team under rules: what its battle demands of a member, free, or closed.
class UIRegulationTeamFormationIcon : public NorwendBehaviour {
public:
    using Demand = Norwend::Zoz::TeamRegulation::Demand;
    Bound<UIItemDataIcon> icon{"icon"};              // of a person
    Bound<Sprite> categorySprite{"categorySprite"};  // of whatever else is demanded
    Bound<SceneObject> validityFilter{"validityFilter"}, invalidityFilter{"invalidityFilter"};  // met; forbidden
    Bound<SceneObject> touchFilter{"touchFilter"};  // a tap helps to find somebody
    Bound<SceneObject> capacitySprite{"capacitySprite"}, freeSprite{"freeSprite"};

    // All places of a team. `onClick` hears which demand was touched.
    static void Show(const Norwend::Zoz::TeamRegulation& regulation,
                     const BoundList<UIRegulationTeamFormationIcon>& places, const Callback<const Demand&>& onClick);
    void Initialization() { Show(nullptr, false); }  // free
    void SetUpClosed() { Show(nullptr, true); }      // by the most that may come
    void Setup(const Demand& demand, const Callback<const Demand&>& onClick);
    void ShowSuccess(bool isMet);

private:
    void Show(const Demand* demand, bool isClosed);
    void ShowPicture(const Demand& demand);
    void OnClickCell();
    Handler onClickCell_{"OnClickCell", this, &UIRegulationTeamFormationIcon::OnClickCell, Absent};
    std::optional<Demand> demand_;
    Callback<const Demand&> onClick_;
};
