/*
 * Turns a title code into an emblem and a name; a code without a row hides the emblem and shows
 * the text of DIC_CMN_TITLE_NONE in place of a name.
 */
#include "UIHonorCell.h"

#include "UIHonorIcon.h"
#include "UIUtility.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "masterdata/TitleTableData.h"

using namespace Norwend::Zoz;

COMPONENT(UIHonorCell);

void UIHonorCell::Setup(std::uint64_t titleCode) {
    const auto title = DatabaseAsset::GetInstance().GetTitleHonorData(titleCode);
    UIUtility::SetActive(honorIcon, title != nullptr);
    honorIcon->Setup(title, UIIconSettings::Size::S);
    nameLabel->text = title ? title->name.Str() : TextOf("DIC_CMN_TITLE_NONE");
}
