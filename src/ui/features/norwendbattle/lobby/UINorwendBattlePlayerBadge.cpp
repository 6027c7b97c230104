/*
 * Looks up a badge by its code and shows its background and icon, keeping the code and the click
 * callback for later.
 */
#include "UINorwendBattlePlayerBadge.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleBadgeData.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattlePlayerBadge);

void UINorwendBattlePlayerBadge::Setup(std::uint64_t badgeCode, const Callback<UINorwendBattlePlayerBadge&>& onClick) {
    const auto badge = Norwend::Zoz::NorwendBattleTableHelper::GetBadgeData(badgeCode);
    Code = badgeCode;
    onClickThis = onClick;
    UIUtility::SetSprite(badgeBGSprite, badge ? badge->bgSpriteName.Str() : "", true);
    // The icon is optional in the scene. Without a badge or icon code it's cleared, so that a
    // reused object doesn't keep the icon of the badge before.
    if (badgeIcon && badge && badge->iconCode)
        badgeIcon->Set(NorwendData::IconData{.type = badge->iconType, .code = badge->iconCode});
    else if (badgeIcon)
        badgeIcon->Clear();
}
