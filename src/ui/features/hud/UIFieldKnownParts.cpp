#include "core/NorwendBehaviour.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserFlagModel.h"

using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

// What a new player has no use for yet is there only once he has the menu, his Norwend, company, or missions: one after
// the other, so that he sees what is new.
class UIFieldKnownParts : public NorwendBehaviour {
private:
    void OnShown() override {
        Follow(UserFlagModel::Get().OnUpdateFlags, &UIFieldKnownParts::Show);
        Show();
    }
    void Show();

    BoundList<SceneObject> withMenu{"withMenu", 0}, withNorwend{"withNorwend", 0}, withCompany{"withCompany", 0},
        withMissions{"withMissions", 0};
};
COMPONENT(UIFieldKnownParts);

void UIFieldKnownParts::Show() {
    using Gate = Norwend::Zoz::ConditionalExpressionTableHelper;
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    const bool hasMenu = !menu->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton);
    const bool hasNorwend = Gate::IsConditionalExpression(Gate::CODE_VIEW_NORWEND);
    const bool hasCompany = hasNorwend && Gate::HasCompany();
    const bool hasMissions = hasNorwend && menu->GetFlag(UserFlagKey::IndexMenuFeedMssion);
    const auto show = [](auto& parts, bool isKnown) {
        for (auto& part : parts)
            part.SetActive(isKnown);
    };
    show(withMenu, hasMenu);
    show(withNorwend, hasNorwend);
    show(withCompany, hasCompany);
    show(withMissions, hasMissions);
}
