#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ref.h"

class UIItemDataIcon;

namespace Norwend::Models {
class FieldPartyInfo;
}

// Who travels with the player: the leader first, each in his place. A touch opens the party's page.
class FieldPartyIcons : public NorwendBehaviour {
private:
    void OnShown() override;
    void ActionUpdateFieldPartyIcon(const Shared<Norwend::Models::FieldPartyInfo>& party);
    void OnClickMember();
    Handler onMember_{"OnClickMember", this, &FieldPartyIcons::OnClickMember};
    BoundList<UIItemDataIcon> ptMemberIcons{"ptMemberIcons", 5};
};
