/*
 * Fills the turns with the banners in session for one group. Two event types are copied from
 * built-in templates at once, while the others are added when their layout has been loaded, so
 * they may arrive in another order than the table's. AddBanner therefore finds each one's place by
 * priority.
 */
#include "UIBannerManager.h"

#include <algorithm>

#include "UIBannerCell.h"
#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBannerType.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/hud/EventBanners.h"

using namespace Norwend::Zoz;
using Norwend::Models::EventBanners;

COMPONENT(UIBannerManager);

bool UIBannerManager::CanView(std::uint32_t groupId) {
    using Gate = ConditionalExpressionTableHelper;
    return Gate::IsConditionalExpression(Gate::CODE_VIEW_NORWEND) && !EventBanners::InSession({}, groupId).empty();
}
void UIBannerManager::Setup(UIActiveFeedList& parent, std::uint32_t groupId) {
    UIActiveFeedBannerBase::Setup(parent);
    GetObject().SetActive(false);  // until the first one is there
    for (const auto& banner : EventBanners::InSession({}, groupId)) {
        if (banner->eventType == NorwendData::EventBannerType::ImportantInfo)
            AddBanner(*banner, importantInfoBannger.Copy(*bannerRoot).GetObject());
        else if (banner->eventType == NorwendData::EventBannerType::HollowbardsLive)
            AddBanner(*banner, hollowbardsLiveBannger.Copy(*bannerRoot).GetObject());
        else
            ResourcesManager::GetInstance().LoadBannerTemplate(
                banner->bannerId, Callback<Shared<Prefab>>(this, [this, banner](const Shared<Prefab>& layout) {
                    OnLoaded(*banner, layout);
                }));
    }
}

// One whose layout is missing is left out.
void UIBannerManager::OnLoaded(const Data& banner, const Shared<Prefab>& layout) {
    if (layout)
        AddBanner(banner, layout->Make(*bannerRoot));
}
void UIBannerManager::AddBanner(const Data& banner, SceneObject& object) {
    auto* cell = object.FindBelow<UIBannerCell>();
    if (!cell)
        return object.Destroy();
    object.SetActive(true);
    // Higher priorities come first, and equal ones keep their order of arrival: with 30 and 20
    // there, another 20 gets place 2.
    const auto after = std::find_if(banners_.begin(), banners_.end(),
                                    [&](const Banner& other) { return other.code < banner.priority; });
    // The priority also serves as the code that the search above compares. The tap keeps a copy of
    // the row.
    Add({cell, banner.priority, {this, [this, banner] { Open(banner); }}},
        static_cast<std::size_t>(after - banners_.begin()));
}
