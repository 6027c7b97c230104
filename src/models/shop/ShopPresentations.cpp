#include <algorithm>

#include "core/settings/Config.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/JoiningCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/Enums.h"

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
            co_await ShowJoiningCharacter(characterCode, TalkKind::Lottery);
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

// ---- Looks at what is on sale

}  // namespace Norwend::Models
