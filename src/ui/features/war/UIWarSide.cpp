/*
 * Fills one side of a war display with banner, name, head count and the mark for winning or
 * losing. Showing a group turns it into a species and a name and passes these to the other Show.
 * That one empties the head count, so ShowRemaining has to come after it.
 */
#include "UIWarSide.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/TextOf.h"
#include "protocol/war_group_information_struct.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIWarSide);

using namespace Norwend::Zoz;

void UIWarSide::Show(WarModel::Species species, const std::string& name) {
    speciesBannerSprite->GetObject().SetActive(true);
    speciesBannerSprite->spriteName = WarModel::GetWarSpeciesBannerSpriteName(species);
    groupNameLabel->text = name;
    groupNameLabel->effectColor = WarModel::GetWarSpeciesBannerLabelEffectColor(species);
    UIUtility::SetLabelText(remainingLabel, "");
}
void UIWarSide::Show(const WarModel::Group& group) {
    Show(WarModel::ConvSvSpeciesToClSpecies(group.species), WarModel::GetTeamNameWithWorld(group));
}
void UIWarSide::ShowRemaining(std::uint64_t living, std::uint64_t all) {
    UIUtility::SetLabelText(remainingLabel,
                            FormatText(TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT"), living, all));
}
// Show doesn't touch these marks, so they stay until this method or Clear changes them.
void UIWarSide::ShowResult(bool isWinner, bool isLoser) {
    UIUtility::SetActive(winObject, isWinner);
    UIUtility::SetActive(loseObject, isLoser);
}
void UIWarSide::Clear() {
    speciesBannerSprite->GetObject().SetActive(false);
    groupNameLabel->text = "";
    ShowResult(false, false);
}
