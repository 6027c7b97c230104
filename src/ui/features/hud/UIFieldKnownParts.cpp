#include "core/Constants.h"
#include "core/NorwendBehaviour.h"
#include "engine/ComponentType.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserFlagModel.h"
#include "models/party/FieldPartyModel.h"

using Norwend::Models::UserFlagCategory;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

// What a new player has no use for yet stands around the view only once he has the menu, his Norwend, or parties.
class UIFieldKnownParts : public NorwendBehaviour {
private:
    void OnShown() override {
        Follow(UserFlagModel::Get().OnUpdateFlags, &UIFieldKnownParts::OnFlags);
        Show();
    }
    void OnFlags(UserFlagCategory&) { Show(); }
    void Show();

    BoundList<SceneObject> withMenu{"withMenu", 1}, withNorwend{"withNorwend", 1}, withParties{"withParties", 1};
};
COMPONENT(UIFieldKnownParts);

void UIFieldKnownParts::Show() {
    using Gate = Norwend::Zoz::ConditionalExpressionTableHelper;
    const bool hasMenu =
        !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton);
    const bool hasNorwend = Gate::IsConditionalExpression(Gate::CODE_VIEW_NORWEND);
    const bool hasParties = hasNorwend && Norwend::Models::FieldPartyModel::IsPartyEnabled();
    for (auto& part : withMenu)
        part.SetActive(hasMenu);
    for (auto& part : withNorwend)
        part.SetActive(hasNorwend);
    for (auto& part : withParties)
        part.SetActive(hasParties);
}
