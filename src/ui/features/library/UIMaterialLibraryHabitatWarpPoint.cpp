/*
 * Fills one row for either a place on the map or a shop, and acts on its button. Each Initialize
 * sets isCanBuy_, which OnClickWarp reads to choose between the warp window and the purchase
 * callback. Rows can be filled again for the other kind, so both overloads also set the button
 * text, the badge and the time icons. PlacesOf gives the indices that the habitat overload
 * expects.
 */
#include "UIMaterialLibraryHabitatWarpPoint.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/HabitatData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Maps.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIMaterialLibraryHabitatWarpPoint);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// Returns positions, not codes, because the lists of a habitat are read by the same index. If the
// second of three codes has no warp point, the result is 0 and 2, and the later entries still
// match their names and blocks.
std::vector<std::size_t> UIMaterialLibraryHabitatWarpPoint::PlacesOf(Ptr<const NorwendData::HabitatData> habitat) {
    std::vector<std::size_t> places;
    const auto warpPoints = HabitatTableHelper::GetWarpPointList(habitat);
    for (std::size_t i = 0; i < warpPoints.size(); ++i)
        if (WarpPointTableHelper::Get(warpPoints[i]))
            places.push_back(i);
    return places;
}

void UIMaterialLibraryHabitatWarpPoint::Initialize(const NorwendData::HabitatData& habitat, std::size_t index,
                                                   std::uint32_t personCode) {
    // Code, block, rect and name of one place share this index, so it must come from the same
    // habitat's lists.
    warpPointCode_ = habitat.warpPointCodeList.Get(index);
    blockCode_ = habitat.blockcode.Get(index);
    rectId_ = habitat.rectid.Get(index);
    personCode_ = personCode;
    isCanBuy_ = false;
    const std::string name = habitat.habitat.Get(index).Str();
    // The habitat's own name for the place comes first; the warp point's name fills in when it is
    // empty.
    warpPointNameLabel->text = name.empty() ? OrEmpty(WarpPointTableHelper::Get(warpPointCode_)).name.Str() : name;
    UIUtility::SetLabelText(buttonLabel, TextOf("DIC_CMN_MOVE"));
    UIUtility::SetVisibleBadge(badgeController, false);
    SetupAppearTimeStatus(habitat, index);
}

void UIMaterialLibraryHabitatWarpPoint::SetupAppearTimeStatus(const NorwendData::HabitatData& habitat,
                                                              std::size_t index) {
    using Time = HabitatTableHelper::AppearTimeType;
    // GetAppearTimeStatus takes a signed index, hence the cast.
    const auto isThere = [&](Time time) {
        return HabitatTableHelper::GetAppearTimeStatus(&habitat, time, static_cast<std::int32_t>(index));
    };
    const bool isUnknown = isThere(Time::Unknown);
    bool isEver = false;
    // The position in the icon list is used as the time itself, so the order of the icons must
    // match AppearTimeType from 0 up.
    for (std::size_t time = 0; time < AppearIconList.size(); ++time) {
        const bool isNow = isThere(static_cast<Time>(time));
        UIUtility::SetActive(AppearIconList.Get(time), isNow);
        isEver |= isNow;
    }
    UIUtility::SetActive(UnknownAppearIconGroup, isUnknown);
    // Unknown wins over any known time. If it is neither unknown nor there at any time, both
    // groups are hidden.
    UIUtility::SetActive(KnownAppearIconGroup, !isUnknown && isEver);
}

void UIMaterialLibraryHabitatWarpPoint::HideAppearTimeStatus() {
    UIUtility::SetActive(UnknownAppearIconGroup, false);
    UIUtility::SetActive(KnownAppearIconGroup, false);
}

void UIMaterialLibraryHabitatWarpPoint::Initialize(const Shop& shop, const std::string& shopName, bool isAcquirable) {
    shop_ = shop;
    isCanBuy_ = true;
    warpPointNameLabel->text = shopName;
    UIUtility::SetLabelText(buttonLabel, TextOf("DIC_COSTUME_PURCHASE_GO_TO_SHOP_BUTTON"));
    // A shop has no times of appearance, and the row may still show those of a habitat.
    HideAppearTimeStatus();
    UIUtility::SetVisibleBadge(badgeController, isAcquirable);
}

// After a journey the party walks on to where it lives.
void UIMaterialLibraryHabitatWarpPoint::OnClickWarp() {
    // The codes are copied into the callback, which is tied to the model and not to this row. A
    // row filled anew before the journey ends therefore cannot change where the party walks.
    if (!isCanBuy_)
        return UINorwendWarpWindow::OpenNorwendWarpWindow(
            warpPointCode_, UINorwendWarpWindow::eTitleType::Normal, true,
            Callback<>(&AutoMoveModel::Get(),
                       [point = warpPointCode_, block = blockCode_, rect = rectId_, person = personCode_] {
                           AutoMoveModel::Get().ReserveHabitatAutoMove(point, block, rect, person);
                       }));
    // The shop facility is checked at the tap, so a row is listed even while the shop cannot be
    // opened yet.
    if (NorwendFacilityInstallModel::Get().Granted().NorwendShop)
        OnTapBuyItem(shop_);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_NORWEND_SHOP_NEED_FACILITY"));
}
