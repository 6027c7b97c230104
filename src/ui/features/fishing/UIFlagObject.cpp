/*
 * Shows or hides a target by one stored flag, read when the object appears and again whenever the
 * flag's category reports an update.
 */
#include "UIFlagObject.h"

#include "app/GameMainObject.h"
#include "engine/ComponentType.h"
#include "models/login/UserFlagModel.h"

COMPONENT(UIFlagObject);

using namespace Norwend::Zoz;
using Norwend::Models::UserFlagModel;

void UIFlagObject::OnShown() {
    const auto category = UserFlagModel::GetCategory(flagCategoryKey.Get());
    Follow(category->OnUpdateFlags, &UIFlagObject::OnUpdateFlags);
    OnUpdateFlags(*category);
}
void UIFlagObject::OnUpdateFlags(Category& category) {
    const auto game = GameMainObject::GetInstance();
    if (!game || !game->IsGlobalSetupFinished())
        return;
    // With reversibleFlags on, a set flag hides the target; with it off, a set flag shows it.
    const bool isSeen = category.GetFlag(flagIndexKey.Get()) != reversibleFlags;
    if (disableOnScale)
        flagTarget->SetLocalScale(isSeen ? Vector3::One() : Vector3());
    else
        flagTarget->SetActive(isSeen);
}
