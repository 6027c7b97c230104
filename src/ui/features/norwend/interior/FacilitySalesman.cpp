/*
 * Keeps a salesman walking about the facility while at least one of three offers is open, and
 * turns a tap on him into the matching window. Each opening asks about all three; whether the
 * listing shop is open is read from ShopModel at once, the other two answers come as events. They
 * meet in Decide, which keeps one bit per offer in shopBit and one per answer in decided_, then
 * loads or deletes him and refreshes the balloon. The balloon is made when the model arrives, so
 * the load callback catches up on what was decided or hidden meanwhile.
 */
#include "FacilitySalesman.h"

#include "FacilityFloors.h"
#include "FacilityStage.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilityListingShopInfo.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ListingShopData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Characters.h"
#include "models/lottery/LotteryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/preparation_lottery_packs.h"
#include "protocol/shop_struct.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/shop/UIListingShopWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilitySalesman);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static constexpr std::uint64_t kSecond = 1000;  // of the server's clock

// ---- What he has

void FacilitySalesman::OnShown() {
    IsVisable = true;
    // shopBit keeps its bits from the last opening. With decided_ back at 0 he isn't deleted, and
    // SalesTalks stays empty, until all three offers are answered again.
    decided_ = 0;
    Follow(Editor().stage->OnGround, &FacilitySalesman::OnGround);
    if (!NetworkManager::ExistReceiver())
        return;
    auto& server = NetworkManager::GetInstance()->GetReceiver();
    Follow(server.A2C_response_preparation_lottery_packs, &FacilitySalesman::OnResponsePreparationLotteryPacks);
    Follow(server.A2C_response_open_shop, &FacilitySalesman::OnResponsePreparationShop);
    ShopModel::Get().RequestOpenShop(GameSettingsHelper::MenuShopCode());
    LotteryModel::Get().RequestPreparationLotteryPacks();
    Decide(ListingShop, ShopModel::Get().IsOpeningListingShop());
}

void FacilitySalesman::OnResponsePreparationLotteryPacks(const Packs& packs) {
    const LotteryInfo lottery(LotteryModel::GetFlagGachaData(packs, true));
    FlagGachaData = lottery.Data;
    // Without an end the time becomes 0, which the balloon gets as "no end". It must be stored
    // before Decide, which passes it on through ShowOffers.
    const auto end = lottery.EndsAt();
    lotteryClosesAt_ = end ? Norwend::UnixTime::Convert(*end) : 0;
    Decide(FlagGacha, LotteryModel::HaveFlagGacha(packs));
}
// Other shops open here, too.
void FacilitySalesman::OnResponsePreparationShop(std::uint32_t,
                                                 const Norwend::Network::mission_protocol::shop_struct& shop) {
    // The test is on the shop that is current in ShopModel. An answer that fails it leaves both
    // bits as they were, so FlagShopItem stays undecided.
    if (ShopModel::Get().CurrentShopCode != GameSettingsHelper::MenuShopCode())
        return;
    // Cleared first, so that an item from an earlier answer can't count as offered now.
    FlagShopItemData = nullptr;
    ShopModel::SetFlagShopItemData(shop, FlagShopItemData, FlagShopTabCategory, false);
    Decide(FlagShopItem, static_cast<bool>(FlagShopItemData));
}

// Takes one answer. Starting from zeros, with no for ListingShop, yes for FlagGacha and no for
// FlagShopItem, decided_ goes 1, 3, 7 and shopBit 0, 2, 2: the first no deletes nobody, the yes
// loads him, and the last no keeps him.
void FacilitySalesman::Decide(ShopTypeBit type, bool isOffered) {
    decided_ |= type;
    shopBit = isOffered ? shopBit | type : shopBit & ~type;
    if (shopBit)
        Load();
    else if (decided_ == All)
        salesman_.Delete();
    ShowOffers();
}

// The order is ListingShop, FlagGacha, FlagShopItem. The last is also the result when shopBit is
// 0, so ClosesAt checks the item's pointer before using it.
FacilitySalesman::ShopTypeBit FacilitySalesman::First() const {
    return shopBit & ListingShop ? ListingShop : shopBit & FlagGacha ? FlagGacha : FlagShopItem;
}
std::uint64_t FacilitySalesman::ClosesAt() const {
    switch (First()) {
        case ListingShop:
            return ShopModel::Get().ListingShopClosedAt();
        case FlagGacha:
            return lotteryClosesAt_;
        default:
            // ExpiredAt is scaled by 1000 to the unit of the other two cases: 90 becomes 90000,
            // and 0 remains 0.
            return FlagShopItemData ? ShopModel::Get().ExpiredAt(*FlagShopItemData) * kSecond : 0;
    }
}
std::vector<std::string> FacilitySalesman::SalesTalks() const {
    std::vector<std::string> talks;
    // Until the third answer is in he says nothing, so his lines don't change with each answer.
    if (decided_ != All)
        return talks;
    const auto add = [&](const auto& talk) {
        if (!talk.IsEmpty())
            talks.push_back(talk.Str());
    };
    if (const auto shop = ShopModel::Get().OpendShopData(); shop && (shopBit & ListingShop))
        for (const auto& talk : shop->salesTalks)
            add(talk);
    if (FlagGachaData && (shopBit & FlagGacha))
        add(FlagGachaData->salesTalk);
    if (FlagShopItemData && (shopBit & FlagShopItem))
        add(FlagShopItemData->salesTalk);
    return talks;
}
void FacilitySalesman::ShowOffers() {
    if (!balloon_)
        return;
    balloon_->Set(shopBit & ListingShop, ClosesAt());
    balloon_->SetMessage(SalesTalks());
}

// ---- Where he is

void FacilitySalesman::Load() {
    constexpr std::uint32_t kObjectId = 0x80000045;
    if (!ListingShopModelLoader) {
        ListingShopModelLoader = GetObject().AddChild("ListingShopModelLoader").Add<UIModelLoader>();
        ListingShopModelLoader->Initialize(kObjectId, {this, &FacilitySalesman::OnFacilityListingShopLoadEnd});
    }
    salesman_.IsUnarmed = true;
    salesman_.character =
        CharacterTableHelper::GetCharacterData(GameSettingsHelper::NorwendFacilityListingShopSalesManModelID());
    // Decide comes here at every answer while something is offered. These checks keep a second
    // request from starting when he is there or on his way.
    if (salesman_.character && !salesman_.HasModel() && !ListingShopModelLoader->IsLoading(0))
        salesman_.Load(*ListingShopModelLoader, 0, nullptr);
}
void FacilitySalesman::OnFacilityListingShopLoadEnd(std::uint32_t, SceneObject* model, Component*) {
    UIModelView* view = Editor().stage->View();
    // While the model was loading, the view may have gone or the last offer may have been
    // withdrawn. The model that arrives is then deleted here, as nothing has taken it over.
    if (!model || !view || !shopBit)
        return UIUtility::DeleteObject(model);
    salesman_.OnLoadModel(*view, *model);
    balloon_ = salesman_.MakeBalloon(ListingShopUIRoot, ListingShopTemplate, *view);
    balloon_->UIHeight = OrEmpty(salesman_.character->personData).height;
    balloon_->SetSpeaker(salesman_.character->personData);
    balloon_->OnEnter = {this, &FacilitySalesman::OpenUI};
    // Closing withdraws just the offer whose time the balloon shows. With shopBit 5 it drops
    // ListingShop, leaves 4, and the balloon is set again with the shop item's time.
    balloon_->OnClosed = {this, [this] { Decide(First(), false); }};
    // If the ground came before the model, its event has already passed, so the ground is fetched
    // here. Otherwise OnGround delivers it later.
    if (const auto* ground = Editor().stage->GroundModel())
        salesman_.OnLoadGround(*ground);
    SetActive(IsVisable);
    ShowOffers();
}
void FacilitySalesman::OnGround(SceneObject& ground) {
    salesman_.OnLoadGround(ground);
    SetActive(IsVisable);
}
// Remembers the wish apart from what is shown, because the beast floor hides him whatever the wish
// is. OnGround and the load callback pass IsVisable back in to apply the same wish to the current
// floor and model.
void FacilitySalesman::SetActive(bool active) {
    IsVisable = active;
    salesman_.Show(active && Editor().floors->displayFloor != FacilityFloors::BeastFloorNumber);
}
void FacilitySalesman::OnFrame() {
    if (salesman_.Root && salesman_.Root->IsActive())
        salesman_.OnUpdate();
}

// ---- Where he leads

bool FacilitySalesman::OnScreenTapped(const Collider* touched) {
    if (!salesman_.IsSameObject(touched))
        return false;
    OpenUI();
    return true;
}
// The shop item has the lowest rank. By shopBit: 3 or 7 opens DuvarShopWindow if listingShopInfo
// is there, else the lottery; 2 or 6 the lottery; 1 or 5 the listing shop; 4 the shop at the
// item's tab, provided that both item and tab are known.
void FacilitySalesman::OpenUI() {
    const bool isSale = shopBit & ListingShop;
    if (shopBit & FlagGacha) {
        if (isSale && ShopModel::Get().listingShopInfo)
            WindowManager::CreateAndOpen(WindowIndex::DuvarShopWindow);
        else
            OpenLotteryWindow();
    } else if (isSale) {
        UIListingShopWindow::OpenWindow();
    } else if (FlagShopItemData && FlagShopTabCategory) {
        UIShopWindow::OpenShopWindow(GameSettingsHelper::MenuShopCode(), FlagShopTabCategory);
    }
}
// Goes through the game menu's own click handler, so nothing happens when there is no such window.
void FacilitySalesman::OpenLotteryWindow() {
    if (const auto menu = WindowManager::GetWindow<UIGameMenu>())
        menu->OnClickLottery();
}
