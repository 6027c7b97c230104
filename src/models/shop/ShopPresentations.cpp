#include <algorithm>

#include "core/settings/Config.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/JoiningCharacter.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/Enums.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/features/shop/UIPackItemDetailWindow.h"
#include "ui/features/shop/UIShopAnnounceWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

// What the shops show around a purchase, and of what they sell.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;
using Token = enum_item_code_token;

// ---- Characters that join the player with a purchase

// All that a pack holds.
static std::vector<std::uint64_t> CodesInPack(std::uint64_t packCode) {
    std::vector<std::uint64_t> codes;
    for (const auto& draw : OrEmpty(LotteryTableHelper::GetLotteryData(packCode)).lotteryDrawList)
        for (const auto& item : LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode))
            codes.push_back(item.itemCode);
    return codes;
}
static bool IsNewCharacter(std::uint64_t itemCode) {
    const auto character = DataUtility::ToCodeToken(itemCode) == Token::character
                               ? CharacterTableHelper::GetCharacterData(itemCode)
                               : nullptr;
    return character && !ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode);
}

void ShopModel::NoteNewCharacters(std::uint32_t shopItemCode) {
    buyNewCharacterList_.clear();
    const std::uint64_t bought = OrEmpty(ShopTabLineUpItemTableHelper::Get(shopItemCode)).itemCode;
    const bool isPack = DataUtility::ToCodeToken(bought) == Token::packitem;
    for (const std::uint64_t itemCode : isPack ? CodesInPack(bought) : std::vector{bought})
        if (IsNewCharacter(itemCode) &&
            std::find(buyNewCharacterList_.begin(), buyNewCharacterList_.end(), itemCode) == buyNewCharacterList_.end())
            buyNewCharacterList_.push_back(itemCode);
}

Routine ShopModel::RoutineGetNewCharacter(Results results) {
    const bool isSingle = isSinglePurchase_;
    const auto characters = std::exchange(buyNewCharacterList_, {});
    if (results.front().result == enum_result_state::success)
        for (const std::uint64_t characterCode : characters)
            co_await ShowJoiningCharacter(characterCode, UICharacterJoinDetailWindow::TalkKind::Lottery);
    TellBuyers(results, isSingle);
}

// ---- Announcements

static bool ShouldDrawPopup(Ptr<const ShopModel::Item> item) {
    return item && item->isAnnounceShopItem && !OrEmpty(item->announceIcon).IsEmpty() &&
           !Config::GetGameConfig().AnnouncedShopItemsHash.value().contains(item->shopItemCode);
}
void ShopModel::SchedulePopupIfNeeded(std::uint64_t baseCharacterCode) {
    const auto item = ShopTabLineUpItemTableHelper::GetByAcquiredCharacterBaseCode(baseCharacterCode);
    if (ShouldDrawPopup(item))
        popupItemQueue_.push_back(item);
}

// One window for all that follow each other under the same picture; what differs waits for the next time.
void ShopModel::RequestPopup() {
    std::erase_if(popupItemQueue_, [](const auto& item) { return !ShouldDrawPopup(item); });  // each new server adds all
    if (popupItemQueue_.empty() || !NetworkManager::ExistSender())
        return;
    const auto item = popupItemQueue_.front();
    while (!popupItemQueue_.empty() &&
           OrEmpty(popupItemQueue_.front()->announceIcon).Equals(OrEmpty(item->announceIcon))) {
        Config::GetGameConfig().AnnouncedShopItemsHash.AddValue(popupItemQueue_.front()->shopItemCode);
        popupItemQueue_.pop_front();
    }
    if (const auto lineUp = ShopTabLineUpTableHelper::GetShopTabLineUpData(item->tabCode)) {
        announceShopItemData_ = item;
        RequestOpenShop(lineUp->shopCode);
    }
}

void ShopModel::OnOpened(std::uint32_t result, const Shop& lineup) {
    if (const auto item = std::exchange(announceShopItemData_, nullptr)) {
        using Window = UIShopAnnounceWindow;
        WindowManager::CreateAndOpen<Window>(WindowIndex::ShopAnnounceWindow, {},
                                             [item](Window& window) { window.Setup(*item); });
    }
    if (result == enum_result_state::success)
        OnResponcedOpen.Raise(lineup);
}

// ---- Looks at what is on sale

static void OpenExterior(std::uint64_t code) {
    using Window = UINorwendPartsExteriorInfo;
    WindowManager::CreateAndOpen<Window>(WindowIndex::NorwendPartsExteriorInfo, {},
                                         [code](Window& window) { window.Set(code, false); });
}
static void OpenFacility(std::uint64_t code, bool isPurchasable) {
    const auto facility = NorwendFacilityTableHelper::GetItem(code);
    if (!facility)
        return;
    UINorwendFacilityDescriptionWindow::Create(facility->descriptionBundleId, {});
    if (isPurchasable && !BadgeManager::ContainsCheckedNorwendFacilityShopData(code))
        BadgeManager::CheckNorwendFacilityShopData(code);
}
void ShopModel::OpenDetailWindow(Ptr<const Item> item, bool isPurchasable) {
    const std::uint64_t code = OrEmpty(item).itemCode;
    switch (DataUtility::ToCodeToken(code)) {
        case Token::packitem:
            WindowManager::CreateAndOpen<UIPackItemDetailWindow>(
                WindowIndex::PackItemDetailWindow, {}, [code](UIPackItemDetailWindow& window) { window.SetUp(code); });
            break;
        case Token::norwend_parts:
            if (NorwendPartsTableHelper::GetItem(code))
                OpenExterior(code);
            break;
        case Token::norwend_facilities:
            OpenFacility(code, isPurchasable);
            break;
        case Token::norwend_cover:
            if (NorwendCoverTableHelper::GetNorwendCoverData(code))
                OpenExterior(code);
            break;
    }
}

void ShopModel::OpenCharacterOutfitView(const Item& item, WindowBase& window) {
    const auto costume = CostumeTableHelper::GetData(item.itemCode);
    if (!costume)
        return;
    const auto character = ItemInventoryModel::Get().GetCharacterFromBase(costume->baseCharacterCode);
    if (!character) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_COSTUME_SHOP_DRESSROOM_ERROR_1_DIALOG_LABEL"));
        return;
    }
    window.Close();
    WindowManager::Close(WindowIndex::ShopWindow);
    InventoryFilterModel::Get().ResetCharacterFilter();
    constexpr int delayFrame = 20;
    WindowManager::ShowCharacterWindow([character, code = costume->code](CharacterWindow& characters) {
        characters.ShowCharacterOutfitViewFromOutside(*character, code, delayFrame);
    });
}

}  // namespace Norwend::Models
