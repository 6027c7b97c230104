/*
 * Rebuilds the panel for the chosen product: first the picture pages, then the ways to draw, then
 * the pickups. The product's face must have lottery data, because its code is needed in every
 * case.
 */
#include "UILotteryProductPanel.h"

#include "UIBannerPicture.h"
#include "UILotteryOffer.h"
#include "UILotteryPickups.h"
#include "engine/ComponentType.h"
#include "masterdata/IconData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/lookups/Shops.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryProductPanel);

using namespace Norwend::Zoz;

void UILotteryProductPanel::SetUp(const LotteryProductCategory& product) {
    const auto& face = product.Face();
    std::vector<Ptr<const NorwendData::IconData>> icons;
    for (const auto& icon : OrEmpty(product.settingData).icons2)
        if (icon.type)
            icons.push_back(&icon);
    // The lottery's own picture stands in only when there is no sale setting; a setting whose
    // icons all have type 0 yields no pages.
    if (!product.settingData)
        icons.push_back(face.Data->icon2);
    // The copies made for the previous product go first, or they would stay beside the new ones.
    UIUtility::DeleteObjects(lotteryDescriptionImages_);
    std::vector<SceneObject*> pages;
    for (const auto& icon : icons) {
        auto& copy = *UIUtility::Instantiate(images->centerSnap, image);
        UIUtility::SetActive(copy, true);
        copy.Show(icon);
        lotteryDescriptionImages_.emplace_back(copy);
        pages.push_back(&copy.GetObject());
    }
    images->Initialize(pages);
    offer->SetUp(product.infos);
    pickups->Show(LotteryTableHelper::GetLotteryCategoryData(face.Data->lotteryCode));
}
