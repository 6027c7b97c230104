/*
 * Asks the server for the day's announcement, turns its records into a text and a list of items,
 * and shows first the one, then the other. Two further routines ask for the lotteries and the shop
 * lineup and announce an entry that carries a flag. Each routine suspends until its answer has
 * come and then until the window is closed. The daily routine moves nextExecuteTime_ forward, and
 * IsNextExecuteTimePassed compares the clock with it.
 */
#include "DailyAnnounceModel.h"

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "masterdata/DailyAnnounceData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "models/Answer.h"
#include "models/login/AccountModel.h"
#include "models/login/UserFlagModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/quest/QuestTransitions.h"
#include "models/shop/AskShop.h"
#include "models/shop/ShopModel.h"
#include "models/story/StoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/daily_announce_info_struct.h"
#include "protocol/item_auto_convert_struct.h"
#include "protocol/preparation_lottery_packs.h"
#include "protocol/shop_struct.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::NetworkManager;
using Type = NorwendData::DailyAnnounceData::AnnounceType;

// ---- The day's announcement

// Another player has another day.
bool DailyAnnounceModel::IsNextExecuteTimePassed(std::uint64_t now) {
    // The check itself notices a change of account. It has to run before ShowDailyAnnounceRoutine,
    // or the following check would still see a new player and drop the time that the routine has
    // set.
    if (const auto& player = AccountModel::Get().DisplayId; player != player_) {
        player_ = player;
        nextExecuteTime_ = 0;
    }
    return now >= nextExecuteTime_;
}

std::string DailyAnnounceModel::GetMessage(const Records& records) {
    std::string text;
    for (const auto& record : records) {
        const auto row = Zoz::Tables().DailyAnnounceTable.Find(record.code);
        // Codes without a row are skipped, and so are the rows that GetItemAnnouces handles.
        if (!row || row->type != Type::Text)
            continue;
        const std::vector<FormatValue> values(record.param_values.begin(), record.param_values.end());
        // A message without values bypasses the formatting. Even an empty message adds its line
        // break, so the result is empty only if no record had a text row.
        text += (values.empty() ? row->message.Str() : FormatTextWith(row->message.View(), values)) + "\n";
    }
    return text;
}

std::vector<ItemAnnouce> DailyAnnounceModel::GetItemAnnouces(const Records& records) {
    std::vector<ItemAnnouce> items;
    for (const auto& record : records) {
        const auto row = Zoz::Tables().DailyAnnounceTable.Find(record.code);
        // For both of these types typeCode is looked up as a stacked item.
        const auto item = row && (row->type == Type::Item || row->type == Type::Error)
                              ? Zoz::Tables().StackedItemTable.Find(row->typeCode)
                              : nullptr;
        // An item is found only through a row, so row cannot be null here. The first parameter is
        // the quantity, 0 if the record has none.
        if (item)
            items.push_back({item->icon, item->name.Str(),
                             record.param_values.empty() ? 0 : static_cast<int>(record.param_values[0]),
                             row->message.Str()});
    }
    return items;
}

Routine DailyAnnounceModel::ShowDailyAnnounceRoutine(std::uint64_t now) {
    if (!NetworkManager::ExistSender())
        co_return;
    // Until the answer comes the time stands at now, so a failed request leaves the check open for
    // another attempt.
    nextExecuteTime_ = now;
    const auto answer = SendFor(&DispatcherClient::A2C_response_daily_announce,
                                [](SenderClient& sender) { sender.C2A_request_daily_announce(0); });
    co_await answer;
    if (!answer)
        co_return;  // the next entry into the field asks again
    const auto& [result, records, next] = *answer;
    // The server gives the distance in seconds. With now = 1,000,000 and next = 60 the following
    // announcement is due at 1,060,000.
    nextExecuteTime_ += next * 1000;

    const std::string text = GetMessage(records);
    if (!text.empty()) {
        co_await WindowManager::UntilClosed(WindowIndex::TutorialCardFirst);
        Show(text);
        // Text and items share one window, so the text must be closed before the items are shown.
        co_await WindowManager::UntilClosed(WindowIndex::DailyAnnounceWindow);
    }
    const std::vector<ItemAnnouce> items = GetItemAnnouces(records);
    if (!items.empty()) {
        Show(items);
        co_await WindowManager::UntilClosed(WindowIndex::DailyAnnounceWindow);
        WindowManager::Delete(WindowIndex::DailyAnnounceWindow);
    }
    // Items alone do not lead on to the story: a text must have been shown, the skip setting must
    // be off and a new story quest must exist.
    if (!text.empty() && !Zoz::Config::GetGameConfig().IsDailyStoryCheckSkip.value() &&
        StoryModel::IsExistNewStoryQuest())
        co_await QuestTransitions::OpenStoryWindow();
}

void DailyAnnounceModel::StepNextProcess() {
    // The routines wait for two of these windows to close, so closing them lets a suspended
    // routine go on.
    for (const auto index :
         {WindowIndex::DailyAnnounceWindow, WindowIndex::QuestList, WindowIndex::FlagGachaAnnounceWindow})
        WindowManager::Close(index);
}

// ---- What the player has unlocked

bool DailyAnnounceModel::ShouldCheckFlagAnnounce(const char* tutorialFlag) {
    // Null means that no tutorial has to be finished first.
    if (tutorialFlag && !UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(tutorialFlag))
        return false;
    return !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag("FLAG_MENU_ITEM_FIELD_MENU_BUTTON");
}

void DailyAnnounceModel::ShowNewLottery(const LotteryPacks& packs) {
    if (!ShouldCheckFlagAnnounce("FLAG_TUTORIAL_GACHA_FACILITY_ARRANGED") || !LotteryModel::HaveFlagGacha(packs))
        return;
    // A pack with code 0 stands for no find.
    if (const auto pack = LotteryModel::GetFlagGachaData(packs, false); pack.code)
        Show(pack);
}

Routine DailyAnnounceModel::AnnounceFlagGacha() {
    // Set before anything can fail, so an attempt without connection or answer counts as checked
    // too.
    isCheckedFlagGacha = true;
    if (!NetworkManager::ExistSender())
        co_return;
    // The server may first tell of items that it has converted. The lottery shows them and then asks again.
    const auto conversion = SendFor(&DispatcherClient::A2C_response_item_auto_convert, [](SenderClient&) {});
    // The listener above sends nothing itself. It is set up before this request so that a
    // conversion told ahead of the packs is not missed.
    const auto answer = SendFor(&DispatcherClient::A2C_response_preparation_lottery_packs,
                                [](SenderClient&) { LotteryModel::Get().RequestPreparationLotteryPacks(); });
    CommunicationWaiting::Hold waiting;  // whatever ends this routine
    waiting.Begin();
    co_await Until([&] { return conversion.Heard() || answer.IsOver(); });
    // The waiting display has to go before the player reads the conversion windows.
    waiting.End();
    if (conversion.Heard()) {  // the player reads as long as he likes
        co_await WindowManager::UntilClosed(WindowIndex::ItemAutoConvertWarningWindow);
        co_await WindowManager::UntilClosed(WindowIndex::ItemAutoConvertCompleteWindow);
        constexpr double kPatience = 30;
        // The packs may have come while the player was reading; otherwise they get 30 more
        // seconds, and without them nothing is announced.
        co_await Until([&] { return answer.Heard(); }, kPatience);
    }
    if (answer)
        ShowNewLottery(std::get<0>(*answer));
    co_await WindowManager::UntilClosed(WindowIndex::FlagGachaAnnounceWindow);
}

void DailyAnnounceModel::ShowNewShopItem(const Shop& lineup) {
    if (!ShouldCheckFlagAnnounce(nullptr) || !ShopModel::HasFlagShopItem(lineup, true))
        return;
    Ptr<const ShopModel::Item> item;
    std::uint32_t tabCategory = 0;
    // Fills item and tabCategory by reference; item stays null if nothing is found.
    ShopModel::SetFlagShopItemData(lineup, item, tabCategory, true);
    if (item)
        Show(*item, tabCategory);
}

Routine DailyAnnounceModel::AnnounceFlagShop() {
    isCheckedShop = true;
    if (!NetworkManager::ExistSender())
        co_return;
    const auto answer = AskShop(Zoz::GameSettingsHelper::MenuShopCode());
    co_await answer;
    if (answer)
        ShowNewShopItem(std::get<1>(*answer));
    // The shop's announcement is awaited under the same window index as the lottery's.
    co_await WindowManager::UntilClosed(WindowIndex::FlagGachaAnnounceWindow);
}

}  // namespace Norwend::Models
