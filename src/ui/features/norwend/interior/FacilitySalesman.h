#pragma once
#include "FacilityEditPart.h"
#include "WanderingModel.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class UIModelLoader;
class UINorwendFacilityListingShopInfo;

namespace NorwendData {
struct LotteryData;
struct ShopTabLineUpItemData;
}  // namespace NorwendData
namespace Norwend::Network::mission_protocol {
struct preparation_lottery_packs;
struct shop_struct;
}  // namespace Norwend::Network::mission_protocol

// A salesman is aboard while there is something special: his own shop, a lottery for some days, or something that the
// shop announces. The server is asked for each at each opening.
class FacilitySalesman : public FacilityEditPart {
public:
    bool OnScreenTapped(const Collider* touched);  // whether it was meant for him
    void SetActive(bool active);                   // tutorials send him away for a while
    static void OpenLotteryWindow();

private:
    using Packs = std::vector<Norwend::Network::mission_protocol::preparation_lottery_packs>;
    enum ShopTypeBit : unsigned { ListingShop = 1, FlagGacha = 2, FlagShopItem = 4, All = 7 };

    void OnShown() override;
    void OnFrame() override;
    void OnRemoved() override { salesman_.Delete(); }
    void OnGround(SceneObject& ground);
    void OnResponsePreparationLotteryPacks(const Packs& packs);
    void OnResponsePreparationShop(std::uint32_t result, const Norwend::Network::mission_protocol::shop_struct& shop);
    void Decide(ShopTypeBit type, bool isOffered);
    void Load();
    void OnFacilityListingShopLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void ShowOffers();
    ShopTypeBit First() const;       // of what he has; his sign tells of it
    std::uint64_t ClosesAt() const;  // by the server's clock; 0: it stays
    std::vector<std::string> SalesTalks() const;
    void OpenUI();

    Bound<SceneObject> ListingShopUIRoot{"ListingShopUIRoot"};
    Template<UINorwendFacilityListingShopInfo> ListingShopTemplate{"ListingShopTemplate"};

    WanderingModel salesman_{"ListingShop", "Listing"};
    Ref<UIModelLoader> ListingShopModelLoader;
    Ref<UINorwendFacilityListingShopInfo> balloon_;
    unsigned shopBit = 0, decided_ = 0;  // types that are offered, and those of which the server has told
    bool IsVisable = true;
    Ptr<const NorwendData::LotteryData> FlagGachaData;
    std::uint64_t lotteryClosesAt_ = 0;
    Ptr<const NorwendData::ShopTabLineUpItemData> FlagShopItemData;
    std::uint32_t FlagShopTabCategory = 0;
};
