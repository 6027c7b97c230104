/*
 * Keeps the lotteries on offer by category and carries out purchases, wishes, box draws and the
 * free daily draw with the server. The constructor binds answers to handlers, which update the
 * shared state and then raise events. Wishes are held in stages: WishlistDict is what the player
 * sees and edits, sentWishes_ queues the lists that await an answer, and toldWishes_ is what the
 * view returns to. Box requests and the daily draw bypass these handlers and give the answer to
 * whoever asked.
 */
#include "LotteryModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/ParseText.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "models/AttributionHandler.h"
#include "models/conversion/ItemAutoConvertModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/box_lottery_item.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/AnswerLimit.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::LotteryInfo;

LotteryModel::LotteryModel() {
    On(&DispatcherClient::A2C_response_preparation_lottery_packs, &LotteryModel::OnPreparation);
    On(&DispatcherClient::A2C_response_item_auto_convert, &LotteryModel::OnItemAutoConvert);
    On(&DispatcherClient::A2C_response_buy_lottery_pack, &LotteryModel::OnBought);
    On(&DispatcherClient::A2C_response_set_lottery_wishlist, &LotteryModel::OnWishlistSet);
}
void LotteryModel::OnRemoveReceiver() {
    IModel::OnRemoveReceiver();
    // No answer will come to clear these any more, and a leftover would be matched with the answer
    // to a later request.
    requestBuyLotteryInfo_.reset();
    sentWishes_.clear();
}

// ---- What is on sale

const LotteryModel::Lotteries& LotteryModel::GetLotteryInfoList(Category category) const {
    // Static, because the result is a reference and has to outlive the call.
    static const Lotteries none;
    const auto found = LotteryCategoryDict.find(category);
    return found == LotteryCategoryDict.end() ? none : found->second;
}
void LotteryModel::RequestPreparationLotteryPacks(std::optional<Category> category) {
    const auto value = category ? static_cast<std::uint32_t>(*category) : 0;
    Send([=](SenderClient& sender) { sender.C2A_request_preparation_lottery_packs(value); });
}

// Categories that are missing from the answer disappear, while wishes of lotteries missing from it
// stay in WishlistDict.
void LotteryModel::OnPreparation(const Packs& packs) {
    LotteryCategoryDict.clear();
    for (const auto& [category, packsOfIt] : packs) {
        Lotteries& lotteries = LotteryCategoryDict[static_cast<Category>(category)];
        for (const Pack& pack : packsOfIt) {
            lotteries.emplace_back(pack);
            // Cleared before it is filled, so that a lottery that stands in several categories
            // doesn't get its wishes twice.
            WishList& wishes = WishlistDict[pack.code];
            wishes.clear();
            for (const auto& [lotteryCode, slot, characters] : pack.wishlist)
                wishes.push_back({lotteryCode, slot, characters.empty() ? 0 : characters.front()});
        }
    }
    toldWishes_ = WishlistDict;
    OnChangeLotteryCategoryDict.Raise();
}

// ---- Purchases

bool LotteryModel::RequestBuyLotteryPack(const LotteryInfo& info) {
    if (!Send([&](SenderClient& sender) { sender.C2A_request_buy_lottery_pack(info.code, 0); }))
        return false;
    // Noted after the send has worked, so that a failed one leaves no purchase waiting. Each
    // repeat from OnItemAutoConvert starts the waiting time anew.
    requestBuyLotteryInfo_ = LotteryInfo(info);
    waitsUntil_ = Time::UnscaledNow() + AnswerLimit::kSeconds;
    return true;
}

// Items that were due for it are converted before a purchase, which then has to be asked for again. The player waits on
// until that is answered, so that nothing is bought twice.
void LotteryModel::OnItemAutoConvert(const std::vector<item_auto_convert_struct>& converted,
                                     const std::vector<item_auto_convert_struct>& warnings) {
    // A copy is passed, since the call assigns to the very member that the argument would
    // otherwise refer to. Without a purchase, or after its waiting time, the answer goes to
    // ItemAutoConvertModel.
    if (requestBuyLotteryInfo_ && Time::UnscaledNow() < waitsUntil_)
        RequestBuyLotteryPack(LotteryInfo(*requestBuyLotteryInfo_));
    else
        ItemAutoConvertModel::OnResponseItemAutoConvert(converted, warnings);
}

void LotteryModel::OnBought(std::uint32_t result, std::uint64_t code, const Items& items, const Items& excluded) {
    // Cleared before the events, so that a listener can start the next purchase without losing it
    // here.
    requestBuyLotteryInfo_.reset();
    if (result != enum_result_state::success) {
        OnBuyResultError.Raise();
        ShowFailure();
        return;
    }
    using Zoz::AttributionHandler;
    AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::DrawLottery, "",
                                   {{"gacha_id", std::to_string(code)}});
    OnBuyResult.Raise(code, items, excluded);
}

// ---- Wishes

Ptr<const LotteryModel::LotteryWishListInfo> LotteryModel::GetWishListInfo(std::uint64_t lotteryCode,
                                                                           std::uint32_t slot) const {
    const auto wishes = WishlistDict.find(lotteryCode);
    if (wishes == WishlistDict.end())
        return nullptr;
    // The result points into the list, so SetWishListInfo, which may grow it, or a new answer can
    // make it invalid.
    for (const LotteryWishListInfo& wish : wishes->second)
        if (wish.slotNo == slot)
            return &wish;
    return nullptr;
}
void LotteryModel::SetWishListInfo(std::uint64_t lotteryCode, std::uint32_t slot,
                                   Ptr<const NorwendData::CharacterData> characterData) {
    // A null character keeps the slot's entry with code 0, so that the emptied slot is sent as
    // well.
    const std::uint64_t code = characterData ? characterData->code : 0;
    WishList& wishes = WishlistDict[lotteryCode];
    const auto wish =
        std::find_if(wishes.begin(), wishes.end(), [=](const auto& entry) { return entry.slotNo == slot; });
    if (wish == wishes.end())
        wishes.push_back({lotteryCode, slot, code});
    else
        wish->charcterCode = code;
}
void LotteryModel::SendReqestSetLotteryWishlist(std::uint64_t lotteryCode) {
    const auto wishes = WishlistDict.find(lotteryCode);
    if (wishes == WishlistDict.end())
        return;
    WishListRecords records;
    for (const LotteryWishListInfo& wish : wishes->second)
        records.push_back({lotteryCode, wish.slotNo, {wish.charcterCode}});
    // The list is queued as it was sent, so that later edits don't mix into what this answer
    // confirms.
    if (Send([&](SenderClient& sender) { sender.C2A_request_set_lottery_wishlist(records); }))
        sentWishes_.push_back(*wishes);
}
// What is refused is taken back, once the server has answered all that the player has chosen meanwhile.
void LotteryModel::OnWishlistSet(std::uint32_t result, const WishListRecords& wishlist) {
    // Answers are matched with requests in the order of sending. If list A and then list B are
    // sent, the answer to A updates toldWishes_ but leaves the view alone. The answer to B empties
    // the queue, and WishlistDict takes over the told lists: B if it was accepted, A again if B
    // was refused.
    if (!sentWishes_.empty()) {
        if (result == enum_result_state::success)
            toldWishes_[sentWishes_.front().first] = sentWishes_.front().second;
        sentWishes_.pop_front();
    }
    if (sentWishes_.empty())
        WishlistDict = toldWishes_;
    OnSetWishlist.Raise(result, wishlist);
}

// ---- Boxes

AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, const LotteryModel::BoxItems&>
LotteryModel::AskBox(std::uint32_t box) {
    return AskFor(
        &DispatcherClient::A2C_response_box_lottery_information,
        [=](SenderClient& sender) { sender.C2A_request_box_lottery_information(box); }, box);
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t,
         const LotteryModel::StackItems&, const LotteryModel::StackItems&, const LotteryModel::BoxItems&>
LotteryModel::DrawFromBox(std::uint32_t box, std::uint32_t type) {
    return AskFor(
        &DispatcherClient::A2C_response_buy_box_lottery,
        [=](SenderClient& sender) { sender.C2A_request_buy_box_lottery(box, type); }, box);
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t,
         const LotteryModel::BoxItems&>
LotteryModel::FillBoxAnew(std::uint32_t box) {
    return AskFor(
        &DispatcherClient::A2C_response_box_lottery_reset,
        [=](SenderClient& sender) { sender.C2A_request_box_lottery_reset(box); }, box);
}

// ---- The free draw

Routine LotteryModel::DrawDailyLottery() {
    auto& nextDate = Zoz::Config::GetGameConfig().NextDailyLotteryDate;
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    // A date that can't be read as a number counts as 0, so the draw is asked for.
    if (now < ParseNumber<std::uint64_t>(nextDate.value()).value_or(0))
        co_return;
    const auto answer = SendFor(&DispatcherClient::A2C_response_get_login_bonus,
                                [](SenderClient& sender) { sender.C2A_request_get_login_bonus(0); });
    co_await answer;
    // Without success the date stays as it was, so the next call asks again.
    if (!answer || std::get<0>(*answer) != enum_result_state::success)
        co_return;
    const auto& [result, secondsToNext, code, items, excluded, check] = *answer;
    // The stored time is in milliseconds, the answer in seconds: 60 seconds after 1000000 give
    // 1060000. They are counted from before the request was sent.
    nextDate.SetValue(std::to_string(now + secondsToNext * 1000));
    const DailyDraw drawn{code, items, excluded};
    co_await ShowDailyDraw(drawn);
}

}  // namespace Norwend::Models
