#pragma once
#include <vector>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class UINotificationBadgeController;

namespace NorwendData {
struct HabitatData;
}

// A place where something can be had: one on the map, where the player may travel at once, or a shop.
class UIMaterialLibraryHabitatWarpPoint : public NorwendBehaviour {
public:
    Bound<Label> warpPointNameLabel{"warpPointNameLabel"}, buttonLabel{"buttonLabel", Absent};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};
    // From morning to night: seen while it is there at that time.
    BoundList<SceneObject> AppearIconList{"AppearIconList", 4};
    Bound<SceneObject> KnownAppearIconGroup{"KnownAppearIconGroup"}, UnknownAppearIconGroup{"UnknownAppearIconGroup"};

    struct Shop {
        std::uint64_t itemCode = 0;
        std::uint32_t shopCode = 0, shopCategory = 0;  // a tab of it; 0: any
        std::uint64_t priceCode = 0;
    };
    Callback<const Shop&> OnTapBuyItem;

    // Which of the places where it lives the player can travel to; each has a row of its own.
    static std::vector<std::size_t> PlacesOf(Ptr<const NorwendData::HabitatData> habitat);
    void Initialize(const NorwendData::HabitatData& habitat, std::size_t index, std::uint32_t personCode);
    void Initialize(const Shop& shop, const std::string& shopName, bool isAcquirable);
    void HideAppearTimeStatus();

private:
    void SetupAppearTimeStatus(const NorwendData::HabitatData& habitat, std::size_t index);
    void OnClickWarp();
    Handler onClickWarp_{"OnClickWarp", this, &UIMaterialLibraryHabitatWarpPoint::OnClickWarp};

    bool isCanBuy_ = false;
    Shop shop_;
    std::uint32_t warpPointCode_ = 0, blockCode_ = 0, rectId_ = 0, personCode_ = 0;
};
