/*
 * Carries a purchase through its stages for the windows that sell something. Ask opens the dialog
 * for the amount, HasSucceeded judges the result and requests the ownership flags, and TellSuccess
 * reports what was bought. Around these stand helpers that word times, prices and totals, and
 * others that find out what the player owns. Nothing is stored here: the models and master tables
 * are read at each call, so an answer holds for that moment only.
 */
#include "ShopPurchase.h"

#include <algorithm>
#include <set>

#include "engine/AmountText.h"
#include "engine/TextFormat.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Rewards.h"
#include "models/TheField.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_result_state;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void ShopPurchase::Ask(const Info& info, const Callback<int>& onConfirmed, const std::string& why) {
    using Dialog = UIPurchaseConfirmDialog;
    // The lambda copies the offer info, the callback and the reason, so the caller's own may go
    // once Ask has returned.
    WindowManager::CreateAndOpen<Dialog>(WindowIndex::PurchaseConfirmDialog1, {}, [=](Dialog& dialog) {
        dialog.SetUp(info.Data, info.BuyCount, why);
        dialog.confirmCallback = onConfirmed;
    });
}

static void NoteNewCostume(std::uint64_t itemCode) {
    const auto costume = CostumeTableHelper::GetData(itemCode);
    const auto wearer = costume ? ItemInventoryModel::Get().GetCharacterFromBase(costume->baseCharacterCode) : nullptr;
    if (!wearer)
        return;
    // The cached parameters are dropped because they were worked out without the new costume. The
    // power notification then waits for the flags, which AskForFlags requests only after this.
    wearer->ClearParameterInfoCache();
    BattlePowerNotificationModel::Get().NotifyCharacterWaitForCostumeFlagUpdate(wearer->Serial);
}
void ShopPurchase::AskForFlags(const Item& item) {
    // A set, so that two items of the same category lead to one request. Items without a category
    // add none.
    std::set<std::string_view> categories;
    for (const auto& [code, count] : RewardItems(item.itemCode)) {
        if (const char* category = ItemKind::Of(code).flagCategory)
            categories.insert(category);
        // Called for each item of the reward; it returns early for whatever isn't a costume or has
        // no wearer in the inventory.
        NoteNewCostume(code);
    }
    for (const auto category : categories)
        UserFlagModel::Get().Request(category);
}

// A refusal needs not name the item.
bool ShopPurchase::HasSucceeded(std::uint32_t result, Ptr<const Item> item, SceneObject& place) {
    using Popup = UIOverflowPopup;
    // The item may be null after a refusal; the empty record then stands in, so that its code can
    // still be read.
    const bool isAccessory = DataUtility::ToCodeToken(OrEmpty(item).itemCode) == Token::accessory;
    if (result == enum_result_state::error_inventory_limit_over)
        Popup::CreateOverflowPopup(place, isAccessory ? Popup::Type::ACCESSORY_BUY : Popup::Type::ITEM_BUY);
    else
        TellRefusal(result);
    // True takes both a result of 0 and a known item. Callers rely on this and dereference the
    // item right after a true answer.
    if (result || !item)
        return false;
    AskForFlags(*item);
    return true;
}
// What is worn or mounted does nothing until somebody finds where.
static const char* WhereUsed(std::uint64_t itemCode) {
    // Null means there is no hint to give, and TellSuccess then leaves that line out. A new kind
    // of item that has to be put on or mounted needs a case here.
    switch (DataUtility::ToCodeToken(itemCode)) {
        case Token::costume:
            return "DIC_SHOP_BUY_COSTUME_WHERE";
        case Token::norwend_body:
            return "DIC_SHOP_BUY_NORWEND_BODY_WHERE";
        case Token::norwend_parts:
            return "DIC_SHOP_BUY_NORWEND_PARTS_WHERE";
        case Token::norwend_facilities:
            return "DIC_SHOP_BUY_NORWEND_FACILITY_WHERE";
        case Token::norwend_cover:
            return "DIC_SHOP_BUY_NORWEND_COVER_WHERE";
        default:
            return nullptr;
    }
}
void ShopPurchase::TellSuccess(const Item& item, std::uint32_t count, const std::string& news,
                               const Callback<>& onRead) {
    // A single piece gets a sentence without a number. The hint follows on the next line, and the
    // news comes after a blank one, so an item with neither yields just the sentence.
    std::string text = count == 1 ? FormatText(TextOf("DIC_SHOP_BUY_ONE_ITEM_MESSAGE"), item.name)
                                  : FormatText(TextOf("DIC_SHOP_BUY_ITEM_MESSAGE"), item.name, count);
    if (const char* where = WhereUsed(item.itemCode))
        text += "\n" + TextOf(where);
    CommonDialogManager::Open_Ok(news.empty() ? text : text + "\n\n" + news, onRead);
}

std::string ShopPurchase::TimeLeft(std::uint64_t seconds) {
    // Hours and minutes are what remains beside the larger unit: 93,784 seconds give 1 day, 2
    // hours and 3 minutes. The largest unit that isn't 0 picks the text, and all three numbers are
    // passed whichever is picked. Less than a minute shows as 0 minutes.
    const std::uint64_t days = seconds / 86'400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    return FormatText(TextOf(days    ? "DIC_SHOP_REMAIN_TIME_FORMAT_DAYS"
                             : hours ? "DIC_SHOP_REMAIN_TIME_FORMAT_HOURS"
                                     : "DIC_SHOP_REMAIN_TIME_FORMAT_MINUTES"),
                      days, hours, minutes);
}
std::string ShopPurchase::PriceInMoney(const Item& item) {
    // A price of 0 has a text of its own and shows no amount.
    return item.priceCount ? TextOf("DIC_SHOP_BUY_ITEM_REAL_MONEY") + AmountText(item.priceCount)
                           : TextOf("DIC_SHOP_BUY_ITEM_REAL_MONEY_NONE");
}

void ShopPurchase::ShowIcon(UIItemDataIcon& icon, const Item& item) {
    const auto token = DataUtility::ToCodeToken(item.itemCode);
    // Only a costume has its row looked up for the rarity; other items, and costumes without a
    // row, pass no rarity.
    const auto costume = token == Token::costume ? CostumeTableHelper::GetData(item.itemCode) : nullptr;
    icon.Setup(item, costume ? std::optional<int>(costume->rarity) : std::nullopt);
}

bool ShopPurchase::IsSingle(std::uint64_t itemCode) {
    return ItemKind::Of(itemCode).flagCategory || DataUtility::ToCodeToken(itemCode) == Token::stamp;
}

bool ShopPurchase::IsOwned(std::uint64_t itemCode) {
    // An item that may be held more than once is never reported as owned here, even if the player
    // has some; use CountOwned for those.
    return IsSingle(itemCode) && ItemInventoryModel::Get().HasItem(itemCode);
}

std::int32_t ShopPurchase::CountOwned(std::uint64_t itemCode) {
    // Facilities are counted by their base code: if two owned facilities have different codes but
    // share one base, asking for either code gives 2. Items without a facility row, or with a base
    // code of 0, are counted by the inventory model instead.
    const auto facility = NorwendFacilityTableHelper::GetItem(itemCode);
    if (!facility || !facility->baseFacilityCode)
        return ItemInventoryModel::Get().GetProcessionCountChangeCharacterBaseCode(itemCode);
    const auto owned = NorwendFacilityInstallModel::GetFacilityInventory();
    return static_cast<std::int32_t>(std::ranges::count_if(owned, [&](const auto& other) {
        const auto row = NorwendFacilityTableHelper::GetItem(other->ItemCode);
        // An owned facility whose code has no row is left out of the count.
        return row && row->baseFacilityCode == facility->baseFacilityCode;
    }));
}

std::string ShopPurchase::ContentsOf(const Item& offer) {
    // If the offer's name already contains the item's name, repeating it would say the same thing
    // twice, so the result is empty. Otherwise it starts with a space, ready to be appended.
    const std::string contents(ItemTableHelper::GetItemData(offer.itemCode).Name);
    return offer.name.Str().find(contents) != std::string::npos ? "" : " " + contents;
}

std::string ShopPurchase::TotalOf(const Item& offer, std::uint32_t count) {
    // Three purchases of a pack of 10 pieces at 300 give 30 pieces for 900. Both factors are
    // widened before multiplying, since a 32-bit product could wrap for large amounts.
    return offer.itemCount > 1 ? FormatText(TextOf("DIC_SHOP_BUY_TOTAL"), std::uint64_t{offer.itemCount} * count,
                                            std::uint64_t{offer.priceCount} * count)
                               : "";
}

std::uint32_t ShopPurchase::NorwendLevel() {
    // The level is at least 1, both when there is no player object yet and when its level is still
    // 0.
    const auto self = TheField::Self();
    return self ? std::max(self->NorwendLevel, 1u) : 1;
}
