/*
 * Turns on the one object that matches the chest's state and turns the other two off.
 */
#include "TreasureChest.h"

#include "UIUtility.h"
#include "engine/ComponentType.h"

COMPONENT(TreasureChest);

using Norwend::Models::Chest;

void TreasureChest::Show(Chest chest) {
    UIUtility::SetActive(closed, chest == Chest::Closed);
    UIUtility::SetActive(waiting, chest == Chest::Waiting);
    UIUtility::SetActive(open, chest == Chest::Open);
}
