/*
 * Shows where an item can be had, as one list of field places followed by shops, and handles
 * buying it from there. SetUp collects the places as functions that each fill a row; if there are
 * none, it falls back to a hint about a character's story or to a notice. A tap on a shop stores
 * the choice in buying_, asks for the shop's current line-up, narrows the offers down to one and
 * opens the purchase dialog. The later steps all read buying_, so it has to be set before the
 * routine starts.
 */
#include "UIItemSources.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/HabitatData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Quests.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/AskShop.h"
#include "models/shop/ShopLineUp.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/shop_struct.h"
#include "ui/features/library/UIWaitingPresents.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIItemSources);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Token = enum_item_code_token;

void UIItemSources::SetUp(const NorwendData::StackItem& item, bool isAcquirable) {
    // Held as a pointer and read again by the shop rows and the story lookup, so the item has to
    // outlive its display here.
    stackItem_ = &item;
    const auto habitat = HabitatTableHelper::GetHabitatData(stackItem_->id, 0);
    const auto character = habitat ? CharacterTableHelper::GetBaseCharacterDataByRarity(habitat->code, 0) : nullptr;
    // Field places and shops need different Initialize calls; wrapping each in a function lets one
    // table show both.
    std::vector<Place> places;
    for (const std::size_t i : UIMaterialLibraryHabitatWarpPoint::PlacesOf(habitat))
        places.push_back([=](auto& place) { place.Initialize(*habitat, i, OrEmpty(character).personCode); });
    AddShops(places, isAcquirable);
    habitatWarpPoints.Show(table, placeCell, places, [](auto& place, const Place& fill) { fill(place); });
    ListPlace::StartUnlessSeen(*scrollView, ListOf(item.id));
    // The story is looked up only without places, so exactly one of the three objects below is
    // active: the list, the notice or the story text.
    const std::string story = places.empty() ? GetEvolutionItemInfoText() : "";
    UIUtility::SetActive(placeRootObject, !places.empty());
    UIUtility::SetActive(noWarppointObject, places.empty() && story.empty());
    UIUtility::SetActive(evolutionItemInfoLabel, !story.empty());
    evolutionItemInfoLabel->text = story;
    presents->SetUp({item.id});
}

// Behind the places in the field. What is there for a while is announced, and no more.
void UIItemSources::AddShops(std::vector<Place>& places, bool isAcquirable) {
    const auto add = [&](std::uint32_t shopCode, std::uint32_t category, std::uint64_t priceCode,
                         const std::string& name) {
        // Copies the codes and the name, because the function runs after add and its arguments are
        // gone. Only stackItem_ is read through this.
        places.push_back([=, this](UIMaterialLibraryHabitatWarpPoint& place) {
            place.Initialize({stackItem_->id, shopCode, category, priceCode}, name, isAcquirable);
            place.OnTapBuyItem = {this, &UIItemSources::BuyItem};
        });
    };
    // One row per shop: the item field that says whether it is sold there, the shop's code, its
    // label and the point type that gives the currency. The code is a function because the table
    // is built once, while the setting is then read at each use.
    struct Kind {
        std::uint64_t NorwendData::StackItem::*isSold;
        std::uint32_t (*shopCode)();
        const char* name;
        std::int32_t pointType;
    };
    using Row = NorwendData::StackItem;
    using Settings = GameSettingsHelper;
    static const Kind kinds[] = {
        {&Row::shopGuild, &Settings::GuildShopCode, "DIC_SHOP_GUILD_SHOP_LABEL", 0},
        {&Row::shopRaid, &Settings::RaidShopCode, "DIC_SHOP_RAID_SHOP_LABEL", 2},
        {&Row::shopHero, &Settings::HeroShopCode, "DIC_SHOP_HERO_SHOP_LABEL", 5},
        {&Row::shopTower, &Settings::TowerShopCode, "DIC_SHOP_TOWER_SHOP_LABEL", 6},
        {&Row::shopColosseum, &Settings::ColosseumShopCode, "DIC_SHOP_COLOSSEUM_SHOP_LABEL", 1},
        {&Row::shopDuel, &Settings::DuelShopCode, "DIC_SHOP_DUEL_SHOP_LABEL", 4},
        {&Row::shopDungeon, &Settings::DungeonShopCode, "DIC_SHOP_DUNGEON_SHOP_LABEL", 8},
        {&Row::shopWar, &Settings::WarShopCode, "DIC_SHOP_WAR_SHOP_LABEL", 10},
        {&Row::shopEnigma, &Settings::EnigmaShopCode, "DIC_SHOP_ENIGMA_SHOP_LABEL", 3}};
    // The order of the table is the order in the list. Category 0 means no particular tab, which
    // later skips the tab checks when buying.
    for (const Kind& kind : kinds)
        if ((*stackItem_).*kind.isSold)
            add(kind.shopCode(), 0, ItemInventoryModel::GetCurrencyCode(kind.pointType), TextOf(kind.name));
    if (stackItem_->shopSphira)
        add(Settings::SphiraShopCode(), 0, Settings::SphiraShopPriceCode(), TextOf("DIC_SHOP_SPHIRA_LABEL"));
    for (const auto& row : ShopTableHelper::GetShopTabLineUpDataByLibraryToShop()) {
        const auto items = ShopTabLineUpItemTableHelper::GetByTabLineupCode(row->shoplineupCode);
        // Goods flagged as isFlagShopItem do not count. One match is enough, so a line-up with
        // several offers of the item still adds a single place.
        const auto isSold = [&](const auto& item) { return item->itemCode == stackItem_->id && !item->isFlagShopItem; };
        if (std::ranges::any_of(items, isSold))
            add(row->shopCode, row->tabCategory, row->tabPriceItemCode, row->title.Str());
    }
}

// Some come out of a character's story alone.
std::string UIItemSources::GetEvolutionItemInfoText() const {
    if (DataUtility::ToCodeToken(stackItem_->id) != Token::evolution)
        return "";
    // Goes from item to reward, from reward to story and from story to character; a gap anywhere
    // gives an empty text, and SetUp then shows the notice.
    const auto reward = QuestRewardTableHelper::SearchStoryRewardCodeByItemCode(stackItem_->id);
    const auto story = reward ? CharacterStoryTableHelper::GetCharacterStoryByRewardCode(*reward) : nullptr;
    if (!story)
        return "";
    const auto characters = CharacterTableHelper::GetByBaseCharacterCodes(story->baseCharacterCode);
    return characters.empty() ? ""
                              : FormatText(TextOf("DIC_LIBRARY_MATERIAL_DETAIL_EVOLUTION_ITEM"),
                                           ItemInventoryModel::NameOf(*characters[0]), story->orderNo);
}

// ---- Buying it

void UIItemSources::BuyItem(const Shop& shop) {
    buying_ = shop;
    // Ends the routine of an earlier tap, so its answer cannot open a dialog for a shop no longer
    // chosen.
    opening_.Stop();
    opening_ = Start(OpenShop());
}
Routine UIItemSources::OpenShop() {
    const auto answer = AskShop(buying_.shopCode);
    co_await answer;
    // The line-up is read only from an answer that worked; otherwise no dialog is opened here.
    if (answer.Worked())
        ShowPurchaseConfirmDialog(std::get<1>(*answer));
}

std::vector<ShopTabLineUpItemInfo> UIItemSources::ToTargetItemInfos(const ShopRecord& lineup) const {
    std::vector<ShopTabLineUpItemInfo> infos;
    for (const auto& tab : lineup.tabs)
        for (const auto& item : tab.items) {
            // The lookup takes the price code as well, so the item sold for another currency is
            // passed over. The same item in two pack sizes gives two entries, each with its own
            // buy_count.
            const auto row = ShopTabLineUpItemTableHelper::GetPointShopData(item.shopitemcode, buying_.priceCode);
            if (row && row->itemCode == buying_.itemCode)
                infos.push_back({row, item.buy_count});
        }
    return infos;
}

// A tab of the shop may keep some of its goods for later, and shows why, but hides those whose turn comes after another
// one. What only the player's filter hides is on sale. False: he is told why there is nothing to buy yet.
bool UIItemSources::LeaveOpenOffers(std::vector<ShopTabLineUpItemInfo>& offers, const ShopRecord& lineup) {
    const auto goods = ShopModel::GoodsOf(lineup).Get(buying_.shopCategory);
    const auto stepBefore = [&](const auto& offer) { return ShopLineUp::StepBefore(goods, *offer.Data); };
    const auto isLater = [&](const auto& offer) { return static_cast<bool>(stepBefore(offer)); };
    const auto showShop = [this](std::uint64_t itemCode) {
        UIShopWindow::OpenShopWindow(buying_.shopCode, buying_.shopCategory, itemCode, {}, true);
    };
    // The check for empty is needed because all_of is true for an empty list, and front() below
    // needs an element. A single offer that is not waiting is enough to go on.
    if (!offers.empty() && std::ranges::all_of(offers, isLater)) {
        // Names the product that must come first for the first offer, and confirming opens the
        // shop at that product.
        const auto first = stepBefore(offers.front());
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_SHOP_STEP_BEFORE"), first->name),
                                     {this, [=] { showShop(first->itemCode); }});
        return false;
    }
    ShopLineUp tab;
    // Fills the tab from the goods before IsUnlocked is asked about single offers.
    tab.UpdateSoldOutProductsGroup(goods);
    // A level equal to the required one is enough: with level 30, an offer requiring 30 stays and
    // one requiring 31 goes.
    std::erase_if(offers, [&](const ShopTabLineUpItemInfo& offer) {
        return isLater(offer) || offer.Data->requiredNorwendLevel > ShopPurchase::NorwendLevel() ||
               !tab.IsUnlocked(*offer.Data);
    });
    // With nothing left to offer, the shop itself opens at the item in place of the purchase
    // dialog.
    if (offers.empty())
        showShop(buying_.itemCode);
    return !offers.empty();
}

// The cheapest offer, but first those that there are only so many of.
void UIItemSources::ShowPurchaseConfirmDialog(const ShopRecord& lineup) {
    auto offers = ToTargetItemInfos(lineup);
    std::erase_if(offers, [&](const auto& offer) {
        const auto tab = ShopTableHelper::GetShopTabLineUpDataByLineupCode(offer.Data->tabCode);
        // Without a category the offers of all tabs stay in.
        return buying_.shopCategory && OrEmpty(tab).tabCategory != buying_.shopCategory;
    });
    // Remembered before the next removal, to tell an item that has reached its purchase limit from
    // one the line-up does not hold at all.
    const bool isKnown = !offers.empty();
    std::erase_if(offers, [](const auto& offer) { return !offer.CanBoughtItem(); });
    if (isKnown && offers.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_SHOP_BUY_ITEM_LIMIT_LABEL"));
    // With a category, even an empty list goes to LeaveOpenOffers, which then opens the shop;
    // without one, an empty list ends here silently. Past this point at least one offer exists.
    if (buying_.shopCategory ? !LeaveOpenOffers(offers, lineup) : offers.empty())
        return;
    // False sorts before true, so offers with a sellLimit lead whatever their price: a limited one
    // at 100 each beats an unlimited one at 10. Within each group the price per piece decides, and
    // an itemCount of 0 counts as price 0 rather than dividing by zero.
    const auto rank = [](const ShopTabLineUpItemInfo& offer) {
        const auto& row = *offer.Data;
        return std::pair(row.sellLimit == 0, row.itemCount ? row.priceCount / row.itemCount : 0);
    };
    std::stable_sort(offers.begin(), offers.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    // Copies the code of the chosen offer, since the offers are local and gone once the player
    // confirms.
    ShopPurchase::Ask(offers[0],
                      {this, [this, code = offers[0].Data->shopItemCode](int count) {
                           ShopModel::BuyItem(buying_.shopCode, code, count, {this, &UIItemSources::OnBought});
                       }});
}

void UIItemSources::OnBought(const ShopModel::Results& results) {
    // Reads the first result alone, so the list must not be empty.
    const auto& [result, item] = results.front();
    const auto row = ShopTabLineUpItemTableHelper::Get(item.shopitemcode);
    // On failure neither OnPurchased nor the success message follows.
    if (!ShopPurchase::HasSucceeded(result, row, GetObject()))
        return;
    OnPurchased();
    ShopPurchase::TellSuccess(*row, item.count);
}
