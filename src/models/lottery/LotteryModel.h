#pragma once
#include <deque>
#include <map>
#include <optional>

#include "models/Answer.h"
#include "models/IDailyProcess.h"
#include "models/Model.h"
#include "models/lottery/LotteryInfo.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/item_auto_convert_struct.h"
#include "protocol/preparation_lottery_packs.h"

namespace Norwend::Models {

// The lotteries on sale, what the player draws from them, and the characters that the player wishes for. Once a day
// there is a free draw.
// What opens windows stands in ui/features/lottery/LotteryModelWindows.cpp.
class LotteryModel : public Model<LotteryModel>, public IDailyProcess {
public:
    using Category = NorwendData::LOTTERY_CATEGORY;
    using Lotteries = std::vector<Zoz::LotteryInfo>;
    using Items = std::vector<Network::mission_protocol::bought_lottery_pack_item>;
    using Pack = Network::mission_protocol::preparation_lottery_pack;
    using Packs = std::vector<Network::mission_protocol::preparation_lottery_packs>;  // by category
    using WishListRecords = std::vector<Network::mission_protocol::lottery_wishlist_struct>;
    using Row = NorwendData::LotteryData;

    struct LotteryWishListInfo {
        std::uint64_t lotteryCode;
        std::uint32_t slotNo;
        std::uint64_t charcterCode;  // 0: nobody is chosen
    };
    using WishList = std::vector<LotteryWishListInfo>;

    LotteryModel();
    void OnRemoveReceiver() override;  // also ends what is under way: its answer won't be heard

    std::map<Category, Lotteries> LotteryCategoryDict;
    std::map<std::uint64_t, WishList> WishlistDict;  // by lottery
    Event<> OnChangeLotteryCategoryDict;
    Event<std::uint64_t, const Items&, const Items&> OnBuyResult;  // the lottery, what it gave, what had no place
    Event<> OnBuyResultError;
    Event<std::uint32_t, const WishListRecords&> OnSetWishlist;  // the server's answer

    void Refresh() override { OnChangeLotteryCategoryDict.Raise(); }
    const Lotteries& GetLotteryInfoList(Category category) const;

    // ---- Boxes. The answers tell what is left in one.
    using BoxItems = std::vector<Network::mission_protocol::box_lottery_item>;
    using StackItems = std::vector<Network::mission_protocol::stack_item_struct>;
    // Result, box, lottery, how often it was filled anew, how many things are left, and which.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, const BoxItems&> AskBox(
        std::uint32_t box);
    // Result, box, type, lottery, how many were drawn and are left, what they are, what has gone into the present box,
    // and what has changed.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t,
                    const StackItems&, const StackItems&, const BoxItems&>
    DrawFromBox(std::uint32_t box, std::uint32_t type);
    // Result, box, lottery before and now, how often, how many things there are, and which.
    static AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t,
                    const BoxItems&>
    FillBoxAnew(std::uint32_t box);

    // ---- Requests

    void RequestPreparationLotteryPacks(std::optional<Category> category = {});  // none: all
    bool RequestBuyLotteryPack(const Zoz::LotteryInfo& info);                    // false without a connection

    // ---- Wishes, which count once they are sent
    Ptr<const LotteryWishListInfo> GetWishListInfo(std::uint64_t lotteryCode, std::uint32_t slot) const;
    void SetWishListInfo(std::uint64_t lotteryCode, std::uint32_t slot,
                         Ptr<const NorwendData::CharacterData> characterData);
    void SendReqestSetLotteryWishlist(std::uint64_t lotteryCode);

    // ---- The free draw. The field runs it after the login bonus.
    Routine DrawDailyLottery();
    void StepNextProcess() override;

    // ---- Flagged lotteries, which the game announces
    static bool HaveFlagGacha(const Packs& categoryStructs);
    // The first one, or the first that wasn't announced yet; an empty pack when there is none.
    static Pack GetFlagGachaData(const Packs& categoryStructs, bool isAnnounce);
    static std::vector<Ptr<const Row>> GetAllUnconfirmedFlagGachaData(const Packs& categoryStructs);
    static void UpdateConfirmedFlagGachaBadge(const Lotteries& lotteryInfoList);  // the player has seen them

    // On sale now, whatever its other conditions are; `now` is local.
    static bool ShouldForceActivate(const Row& data, DateTime now);
    static void OpenDetailInfoWindow(std::uint64_t code);  // of any item

private:
    void OnPreparation(const Packs& packs);
    void OnItemAutoConvert(const std::vector<Network::mission_protocol::item_auto_convert_struct>& converted,
                           const std::vector<Network::mission_protocol::item_auto_convert_struct>& warnings);
    void OnBought(std::uint32_t result, std::uint64_t code, const Items& items, const Items& excluded);
    void OnWishlistSet(std::uint32_t result, const WishListRecords& wishlist);

    std::map<std::uint64_t, WishList> toldWishes_;               // as the server knows them
    std::deque<std::pair<std::uint64_t, WishList>> sentWishes_;  // and those that it hasn't answered yet
    std::optional<Zoz::LotteryInfo> requestBuyLotteryInfo_;      // its purchase is under way
    double waitsUntil_ = 0;                                      // the player for that

    struct DailyDraw {
        std::uint64_t code;
        Items items, excluded;
    };
    static void ShowFailure();
    Routine ShowDailyDraw(DailyDraw drawn);
    void OnDailyDrawShown() { isShowingDailyDraw_ = false; }
    bool isShowingDailyDraw_ = false;
};

}  // namespace Norwend::Models
