/*
 * Finds the characters that a shop item would bring for the first time, shows them joining after
 * the purchase, and announces items on sale through a queue. SchedulePopupIfNeeded puts in the
 * item that belongs to an acquired character, and RequestPopup later takes items from the front,
 * records them in the game settings and has their shop opened. Both use ShouldDrawPopup, so an
 * item is tested when it goes in and again before it is shown.
 */
#include <algorithm>

#include "core/settings/Config.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Rewards.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/JoiningCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"

// What the shops show around a purchase, and of what they sell.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using namespace Zoz;
using Token = enum_item_code_token;

// ---- Characters that join the player with a purchase

static bool IsNewCharacter(std::uint64_t itemCode) {
    const auto character = DataUtility::ToCodeToken(itemCode) == Token::character
                               ? CharacterTableHelper::GetCharacterData(itemCode)
                               : nullptr;
    return character && !ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode);
}

// Must run before the purchase reaches the inventory, since afterwards the same characters count
// as owned. The count of a reward plays no part, and an unknown shop item goes on with an empty
// row.
std::vector<std::uint64_t> ShopModel::NewCharacters(std::uint32_t shopItemCode) {
    std::vector<std::uint64_t> characters;
    for (const auto& [itemCode, count] : RewardItems(OrEmpty(ShopTabLineUpItemTableHelper::Get(shopItemCode)).itemCode))
        if (IsNewCharacter(itemCode))
            characters.push_back(itemCode);
    return characters;
}

Routine ShopModel::RoutineGetNewCharacter(Results results, Purchase purchase) {
    // Only the first result decides. The scenes run one after another, and TellBuyers waits for
    // the last; after a failure it runs at once.
    if (results.front().result == enum_result_state::success)
        for (const std::uint64_t characterCode : purchase.newCharacters)
            co_await ShowJoiningCharacter(characterCode, TalkKind::Lottery);
    TellBuyers(results, purchase);
}

// ---- Announcements

static bool ShouldDrawPopup(Ptr<const ShopModel::Item> item) {
    return item && item->isAnnounceShopItem && !OrEmpty(item->announceIcon).IsEmpty() &&
           ShopModel::Get().IsOnSale(*item) &&
           !Config::GetGameConfig().AnnouncedShopItemsHash.value().contains(item->shopItemCode);
}
void ShopModel::SchedulePopupIfNeeded(std::uint64_t baseCharacterCode) {
    const auto item = ShopTabLineUpItemTableHelper::GetByAcquiredCharacterBaseCode(baseCharacterCode);
    if (ShouldDrawPopup(item))
        popupItemQueue_.push_back(item);
}

// One window for all that follow each other under the same picture; what differs waits for the next time.
void ShopModel::RequestPopup() {
    std::erase_if(popupItemQueue_,
                  [](const auto& item) { return !ShouldDrawPopup(item); });  // each new server adds all
    if (popupItemQueue_.empty() || !NetworkManager::ExistSender())
        return;
    // A copy of the pointer, because pop_front below destroys the queue's own element while the
    // item is still needed.
    const auto item = popupItemQueue_.front();
    // With the pictures A, A, B, A, the first two leave the queue together, while B and the last A
    // stay. The next call then begins with B.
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

}  // namespace Norwend::Models
