#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ref.h"

class UIItemDataIcon;

namespace Norwend::Models {
class FieldPartyInfo;
}

// Who travels with the player: the leader first, each in his place.
class FieldPartyIcons : public NorwendBehaviour {
private:
    void OnShown() override;
    void ActionUpdateFieldPartyIcon(const Shared<Norwend::Models::FieldPartyInfo>& party);
    BoundList<UIItemDataIcon> ptMemberIcons{"ptMemberIcons", 5};
};
