/*
 * Shows one of four signs: both normal tastes share one, and an empty taste equals none of them,
 * which leaves the unknown sign.
 */
#include "UICookingTaste.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICookingTaste);

using Norwend::Zoz::UIUtility;

void UICookingTaste::Show(Taste taste) {
    using enum Norwend::Zoz::CookingTableHelper::PreferencesType;
    UIUtility::SetActive(favorite, taste == Favorite);
    UIUtility::SetActive(normal, taste == Normal1 || taste == Normal2);
    UIUtility::SetActive(hate, taste == Hate);
    UIUtility::SetActive(unkown, !taste);
}
