/*
 * Shows the acting conditions as icons from a pool. The pool grows to the longest list so far and
 * doesn't shrink; icons that are left over are switched off and used again later.
 */
#include "UINorwendBattleBuffIcons.h"

#include "battle/norwend/characters/NorwendBattleConditionInfo.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendBattleConditionData.h"

COMPONENT(UINorwendBattleBuffIcons);

void UINorwendBattleBuffIcons::Show(const NorwendBattleConditionInfo& info) {
    const auto& acting = info.actingConditionList;
    while (icons_.size() < acting.size())
        icons_.emplace_back(buffIconTemplate.Copy(buffIconTable->GetObject()));
    for (std::size_t i = 0; i < acting.size(); ++i)
        icons_[i]->spriteName = acting[i]->iconName.Str();
    ShowFirst(acting.size());
}
bool UINorwendBattleBuffIcons::IsEmpty() const {
    // Icons are filled from the front, so the first one speaks for all.
    return icons_.empty() || !icons_[0]->GetObject().IsActive();
}
void UINorwendBattleBuffIcons::ShowFirst(std::size_t count) {
    for (std::size_t i = 0; i < icons_.size(); ++i)
        icons_[i]->GetObject().SetActive(i < count);
    // Switching icons on or off changes the row, so the grid has to lay it out again.
    buffIconTable->repositionNow = true;
}
