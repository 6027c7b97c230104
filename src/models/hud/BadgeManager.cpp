/*
 * Answers whether a badge is due by comparing what the models hold now with what the settings of
 * the account say was seen. The answers are static and computed anew on each call, so a view asks
 * again whenever one of the events is raised. The instance passes news of the models on as these
 * events and holds two answers of the server: the date of the guild log and the unconfirmed
 * lotteries. Without an instance the checks that need those two say no, and marking something as
 * seen still saves it but tells nobody.
 */
#include "BadgeManager.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LotteryData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/lookups/Offers.h"
#include "models/achievement/AchievementModel.h"
#include "models/card/CardInventoryInfo.h"
#include "models/formation/BattleFormationModel.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/inventory/OwnedAnima.h"
#include "models/login/UserFlagModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/mail/PresentModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using Models::GuildModel;
using Models::ItemInventoryModel;
using Models::OwnedAnima;
using Models::SenderClient;

// Both answers are kept in the instance, as no model followed here supplies them.
BadgeManager::BadgeManager() {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_response_guild_history_update_date, &BadgeManager::OnGuildHistoryDate);
    On(&Server::A2C_response_preparation_lottery_packs, &BadgeManager::OnLotteryPacks);
}
void BadgeManager::InitializeManager() {
    OnSetupReceiver();
    FollowModels();
}
void BadgeManager::FinalizeManager() {
    OnRemoveReceiver();
    RemoveInstance();
}

// Pass makes a handler out of an event, so several sources can feed the same one: four of them
// lead to OnUpdateGuildInfo. The invitations that the guild itself sends aren't followed, because
// no guild badge here counts them.
void BadgeManager::FollowModels() {
    auto& inventory = ItemInventoryModel::Get();
    Follow(inventory.OnUpdateStackItemInventoryInfo, &BadgeManager::Pass<&BadgeManager::OnUpdateEquipments>);
    Follow(inventory.OnUpdateCharacterInventoryInfo, &BadgeManager::Pass<&BadgeManager::OnUpdateCharacters>);
    Follow(inventory.OnUpdateOtherItemInventoryInfo, &BadgeManager::Pass<&BadgeManager::OnUpdateNewNorwendFacilities>);
    // This event carries a serial, so it needs a handler of its own, which gives 0 for any part.
    Follow(inventory.OnUpdateNorwendpartsInfos, &BadgeManager::OnPartsUpdated);
    auto& guild = GuildModel::Get();
    Follow(guild.OnUpdateLoginMemberCount, &BadgeManager::Pass<&BadgeManager::OnUpdateGuildInfo>);
    Follow(guild.OnUpdateGuildRequestInfoDict, &BadgeManager::Pass<&BadgeManager::OnUpdateGuildInfo>);
    Follow(guild.OnUpdateOwnedGuildInviteRequestInfoDict, &BadgeManager::Pass<&BadgeManager::OnUpdateGuildInfo>);
    Follow(Models::FeedModel::Get().OnUpdateFeedInfo, &BadgeManager::Pass<&BadgeManager::OnUpdateGuildInfo>);
    Follow(Models::FriendModel::Get().OnUpdateFriendInfo, &BadgeManager::Pass<&BadgeManager::OnUpdateFriendRequests>);
    Follow(Models::AchievementModel::Get().FinishCountupUnReceipt,
           &BadgeManager::Pass<&BadgeManager::OnUpdateUnReceipt>);
    Follow(Models::PresentModel::Get().ReceivablePresentCountUpdate,
           &BadgeManager::Pass<&BadgeManager::ReceivablePresentCountUpdate>);
}

// Between the fields nobody is there to be told.
void BadgeManager::Tell(Event<> BadgeManager::*event) {
    if (const auto manager = GetInstance())
        ((*manager).*event).Raise();
}

// ---- Things of the Norwend. A 0 among what was seen says that the first whole inventory has been marked.

template <class Element>
static void MarkFirstInventory(ConfigData<std::set<Element>>& setting, std::set<Element> owned) {
    // With 5 and 8 owned at first, {0, 5, 8} is saved. If 9 comes later, the 0 makes the next call
    // return here, and 9 stays new. Without that, each login would mark everything as seen. An
    // empty inventory saves {0} too, so the very first thing obtained afterwards is new.
    if (setting.value().contains(0))
        return;
    owned.insert(0);
    setting.SetValue(std::move(owned));
}
void BadgeManager::OnResponseInventoryFromInitializeData() {
    const auto& inventory = ItemInventoryModel::Get();
    std::set<std::uint32_t> facilities, parts;
    // This dictionary mixes several kinds of items, so the facilities are picked by the token of
    // their code.
    for (const auto& [serial, item] : inventory.OtherItemInventoryInfoDic)
        if (DataUtility::ToCodeToken(item->ItemCode) ==
            Network::mission_protocol::enum_item_code_token::norwend_facilities)
            facilities.insert(serial);
    for (const auto& [serial, part] : inventory.NorwendPartsInventoryDic)
        parts.insert(serial);
    auto& config = Config::GetGameConfig();
    MarkFirstInventory(config.CheckedNorwendFacilities, std::move(facilities));
    MarkFirstInventory(config.CheckedNorwendParts, std::move(parts));
}

template <class Element>
static bool IsNew(ConfigData<std::set<Element>>& setting, Element element) {
    // New means absent from the saved set; no date is compared.
    return !setting.value().contains(element);
}
template <class Things>
static std::size_t CountNew(ConfigData<std::set<std::uint32_t>>& setting, const Things& owned) {
    // Walks what is owned, not what was seen, so serials that stay in the setting after their
    // thing is gone don't disturb the count. The key of the dictionary must be the serial.
    return static_cast<std::size_t>(
        std::count_if(owned.begin(), owned.end(), [&](const auto& entry) { return IsNew(setting, entry.first); }));
}

bool BadgeManager::ContainsCheckedNorwendPart(std::uint32_t serial) {
    return !IsNew(Config::GetGameConfig().CheckedNorwendParts, serial);
}
void BadgeManager::CheckNorwendPart(std::uint32_t serial) {
    // A second look at the same part neither writes the setting nor raises the event.
    if (ContainsCheckedNorwendPart(serial))
        return;
    Config::GetGameConfig().CheckedNorwendParts.AddValue(serial);
    // The serial goes along so that a listener can renew just the mark of this part. The setting
    // is written before, as listeners will read it.
    if (const auto manager = GetInstance())
        manager->OnUpdateNewNorwendParts.Raise(serial);
}
std::size_t BadgeManager::NewNorwendPartsCount() {
    return CountNew(Config::GetGameConfig().CheckedNorwendParts, ItemInventoryModel::Get().NorwendPartsInventoryDic);
}

bool BadgeManager::ContainsCheckedNorwendFacility(std::uint32_t serial) {
    return !IsNew(Config::GetGameConfig().CheckedNorwendFacilities, serial);
}
void BadgeManager::CheckNorwendFacility(std::uint32_t serial) {
    if (ContainsCheckedNorwendFacility(serial))
        return;
    Config::GetGameConfig().CheckedNorwendFacilities.AddValue(serial);
    // Raised without a serial, so listeners have to ask again for all facilities.
    Tell(&BadgeManager::OnUpdateNewNorwendFacilities);
}

bool BadgeManager::ContainsCheckedNorwendFacilityShopData(std::uint64_t code) {
    return !IsNew(Config::GetGameConfig().CheckedNorwendFacilityShopData, code);
}
void BadgeManager::CheckNorwendFacilityShopData(std::uint64_t code) {
    if (ContainsCheckedNorwendFacilityShopData(code))
        return;
    Config::GetGameConfig().CheckedNorwendFacilityShopData.AddValue(code);
    Tell(&BadgeManager::OnUpdateNewNorwendFacilityShopData);
}

// ---- Cards

bool BadgeManager::ContainsCheckedCards(std::uint32_t serial) {
    return !IsNew(Config::GetGameConfig().CheckedCards, serial);
}
void BadgeManager::CheckCard(std::uint32_t serial) {
    // Unlike the checks for parts and facilities this raises no event, so whoever shows card
    // badges has to ask again.
    Config::GetGameConfig().CheckedCards.AddValue(serial);
}
std::size_t BadgeManager::GetNewCardsCount() {
    return CountNew(Config::GetGameConfig().CheckedCards, ItemInventoryModel::Get().CardInventoryDic);
}
bool BadgeManager::CheckCardMenu() {
    // This writes as well as answers: cards that are favourites, have grown or are in a formation
    // become seen first, and only untouched ones can still raise the badge. The marks stay even if
    // a card later leaves its formation.
    auto& setting = Config::GetGameConfig().CheckedCards;
    const auto& formations = Models::BattleFormationModel::GetBattleFormationModel();
    // Works on a copy so that the setting is set once for all cards.
    auto checked = setting.value();
    for (const auto& [serial, card] : ItemInventoryModel::Get().CardInventoryDic)
        if (card->IsFavorite || card->Exp || card->RefinePoint || formations.IsUsingCard(serial))
            checked.insert(serial);
    setting.SetValue(std::move(checked));
    return HasNewCard();
}
int BadgeManager::ConvertAnimaToCharacterCount() {
    const auto& inventory = ItemInventoryModel::Get();
    const auto& animas = inventory.AnimaInventoryDic;
    // Nothing is remembered as seen here: an anima counts for as long as it can be converted.
    return static_cast<int>(std::count_if(animas.begin(), animas.end(), [&](const auto& entry) {
        return OwnedAnima::CanConvertAnimaToCharacter(*entry.second);
    }));
}

// ---- Subscriptions

template <class F>
static void ForEachSubscription(F visit) {
    // The table may hold empty rows, which are passed over.
    for (const auto& [key, row] : SubscriptionTableHelper::SubscriptionTable())
        if (row)
            visit(row->code);
}
bool BadgeManager::IsExistNewSubscription() {
    auto& checked = Config::GetGameConfig().CheckedSubscriptions;
    bool isNew = false;
    // The walk can't be stopped, but after the first new code the rest are no longer looked up.
    ForEachSubscription([&](std::uint64_t code) { isNew = isNew || IsNew(checked, code); });
    return isNew;
}
void BadgeManager::SaveSubscriptionHash() {
    auto& setting = Config::GetGameConfig().CheckedSubscriptions;
    // Starts from the old set, so a subscription that has left the table stays seen if it returns.
    auto checked = setting.value();
    ForEachSubscription([&](std::uint64_t code) { checked.insert(code); });
    setting.SetValue(std::move(checked));
}

// ---- The guild

static std::uint64_t NumberOf(ConfigData<std::string>& setting) {
    // The dates are kept as text. One that can't be read counts as 0, so that everything with a
    // later date is unseen.
    return ParseNumber<std::uint64_t>(setting.value()).value_or(0);
}
static std::uint32_t CountNewer(const GuildModel::Requests& requests, ConfigData<std::string>& seen) {
    // The comparison is strict: with 100 saved, requests of 90, 100 and 120 give 1. The saved date
    // must be in the same unit as AcceptDateRoot, the server's seconds.
    const auto latest = NumberOf(seen);
    return static_cast<std::uint32_t>(std::count_if(requests.begin(), requests.end(), [latest](const auto& entry) {
        return entry.second->AcceptDateRoot > latest;
    }));
}
std::uint32_t BadgeManager::CheckNewGuildRequest() {
    const auto& guild = GuildModel::Get();
    // Applications concern only members, and the invitations below only players without a guild,
    // so at most one of the two counts is above 0.
    return guild.IsBelongingGuild() ? CountNewer(guild.GuildRequestInfoDict, Config::GetGameConfig().LatestRequestDate)
                                    : 0;
}
std::uint32_t BadgeManager::CheckNewGuildInviteRequest() {
    const auto& guild = GuildModel::Get();
    return guild.IsBelongingGuild()
               ? 0
               : CountNewer(guild.OwnedGuildInviteRequestInfoDict, Config::GetGameConfig().LatestInviteRequestDate);
}
bool BadgeManager::CheckCanGuildLogin() {
    const auto& guild = GuildModel::Get();
    // Membership is asked first here too, so a player without a guild gets no badge from what the
    // model may still hold.
    return guild.IsBelongingGuild() && guild.CanGuildLogin();
}
bool BadgeManager::CheckGuildLogUnread() {
    const auto manager = GetInstance();
    // The date in the instance starts at 0, and nothing is less than that, so the log counts as
    // read until the server has answered.
    return manager && GuildModel::Get().IsBelongingGuild() &&
           NumberOf(Config::GetGameConfig().CheckedGuildLogDate) < manager->guildLogLastUpdatedAt_;
}
bool BadgeManager::CheckSupportFeedExists() {
    return Models::FeedModel::Get().IsHaveSupportFeed();
}
bool BadgeManager::CheckGuildMenu() {
    // One reason is enough. The support feed is the only one of these that isn't tied here to
    // being in a guild or not.
    return CheckCanGuildLogin() || CheckGuildLogUnread() || CheckSupportFeedExists() || CheckNewGuildRequest() > 0 ||
           CheckNewGuildInviteRequest() > 0;
}

void BadgeManager::RequestGuildLog() {
    // The answer arrives in OnGuildHistoryDate; until then the badge keeps to the date known
    // before.
    if (GuildModel::Get().IsBelongingGuild())
        Send([](SenderClient& sender) { sender.C2A_request_guild_history_update_date(1); });
}
void BadgeManager::RequestGuildRequestData() {
    // Nothing is returned here. The count changes once GuildModel has filled its dictionary and
    // raised its event, which FollowModels passes on.
    if (GuildModel::Get().IsBelongingGuild())
        Send([](SenderClient& sender) { sender.C2A_get_guild_request_all_data(0, 100); });
}
void BadgeManager::OnGuildHistoryDate(std::uint64_t update_date) {
    // Stored before the event, because listeners answer it by calling CheckGuildLogUnread, which
    // reads this field.
    guildLogLastUpdatedAt_ = update_date;
    // A date that was already seen changes no badge, so nobody is told.
    if (NumberOf(Config::GetGameConfig().CheckedGuildLogDate) < update_date)
        OnUpdateGuildInfo.Raise();
}

// ---- Other menus

bool BadgeManager::CheckFriendMenu() {
    return !Models::FriendModel::Get().FriendInfoRequestReceivingDict.empty();
}
std::size_t BadgeManager::ReceivablePresentCount() {
    return Models::PresentModel::Get().ReceivablePresentCount;
}
std::uint32_t BadgeManager::UnReceiptCount() {
    return Models::AchievementModel::Get().GetBadgePoint();
}
// A button that the menu doesn't have yet counts for nothing.
bool BadgeManager::CheckGameMenu() {
    const auto menu = Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryMenuItem);
    // The flags say that a button is hidden, hence the negation: a set flag makes its part count
    // for nothing. Characters and presents have no such condition.
    const auto has = [&](const char* hidden) { return !menu->GetFlag(hidden); };
    return CheckCharacterMenu() || (has("FLAG_MENU_ITEM_FIELD_GUILD") && CheckGuildMenu()) ||
           (has("FLAG_MENU_ITEM_FIELD_ACHIEVEMENT") && UnReceiptCount() != 0) ||
           (has("FLAG_MENU_ITEM_FIELD_OTHERS") && CheckFriendMenu()) || ReceivablePresentCount() > 0;
}

// The player may have looked at them since the list came.
bool BadgeManager::ExistsUnconfirmedFlagGacha() {
    const auto manager = GetInstance();
    // The list is filtered again at each call, so a lottery that has been announced since stops
    // counting without a new answer from the server.
    const auto& seen = Config::GetGameConfig().FlagGachaAnnouncedDatasForBadge.value();
    return manager && std::ranges::any_of(manager->unconfirmedFlagGachaList_,
                                          [&](const auto& lottery) { return !seen.contains(lottery->lotteryCode); });
}
void BadgeManager::OnLotteryPacks(const std::vector<Network::mission_protocol::preparation_lottery_packs>& packs) {
    // The whole list is replaced, and before the event, since ExistsUnconfirmedFlagGacha reads it.
    unconfirmedFlagGachaList_ = Models::LotteryModel::GetAllUnconfirmedFlagGachaData(packs);
    OnUpdateFlagGacha.Raise();
}

}  // namespace Norwend::Zoz
