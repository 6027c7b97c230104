#pragma once
#include "core/Instances.h"
#include "masterdata/Forward.h"
#include "models/IDailyProcess.h"
#include "protocol/Forward.h"

namespace Norwend::Models {

// An item that the day's announcement shows.
struct ItemAnnouce {
    Ptr<const NorwendData::IconData> Icon;
    std::string Name;
    int Quantity = 0;
    std::string Message;
};

// What the player is told once a day: a text and items that the server has given, and once each, lotteries and shop
// items that the player has just unlocked. The field runs the routines one after another; they end at once without a
// connection.
// What opens windows stands in ui/features/announce/DailyAnnounceModelWindows.cpp.
class DailyAnnounceModel final : public SingletonClass<DailyAnnounceModel>, public IDailyProcess {
public:
    using Records = std::vector<Network::mission_protocol::daily_announce_info_struct>;

    bool isCheckedFlagGacha = false, isCheckedShop = false;

    bool IsNextExecuteTimePassed(std::uint64_t now);  // server's milliseconds
    Routine ShowDailyAnnounceRoutine(std::uint64_t now);
    Routine AnnounceFlagGacha();
    Routine AnnounceFlagShop();
    void StepNextProcess() override;

    static std::string GetMessage(const Records& records);
    static std::vector<ItemAnnouce> GetItemAnnouces(const Records& records);

private:
    using LotteryPacks = std::vector<Network::mission_protocol::preparation_lottery_packs>;
    using Shop = Network::mission_protocol::shop_struct;

    static void ShowNewLottery(const LotteryPacks& packs);
    static void ShowNewShopItem(const Shop& lineup);
    static bool ShouldCheckFlagAnnounce(const char* tutorialFlag);
    static void Show(const std::string& text);
    static void Show(const std::vector<ItemAnnouce>& items);
    static void Show(const Network::mission_protocol::preparation_lottery_pack& lottery);
    static void Show(const NorwendData::ShopTabLineUpItemData& item, std::uint32_t tabCategory);

    std::uint64_t nextExecuteTime_ = 0;
    std::string player_;  // whose period that is
};

}  // namespace Norwend::Models
