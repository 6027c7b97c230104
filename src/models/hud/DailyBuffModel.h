#pragma once
#include "models/Model.h"
#include "models/inventory/StackItemInventoryInfo.h"

namespace Norwend::Models {

// The bonus of a character's day, and the presents that characters give when they are tapped on it.
class DailyBuffModel : public Model<DailyBuffModel> {
public:
    using Buff = NorwendData::DailyBuffData;
    using Present = NorwendData::DailyPresentData;

    DailyBuffModel();

    std::vector<Ptr<const Buff>> TodayBuffDataList;
    std::vector<Ptr<const Present>> TodayPresentDataList;
    std::vector<std::uint32_t> AnniversaryTapEventAbleCharacters;  // by base code: they still have a present
    std::uint64_t BuffEndTime = 0;
    bool IsShow = false;  // a new one that the player hasn't looked at
    Event<bool> OnChangeShowState;
    Event<Ptr<const Buff>, const std::vector<StackItemInventoryInfo>&> OnReceiveGetDailyPresent;

    Routine UpdateDailyBuffDataProcessor(Callback<> onResult);  // asks for all of it; without a connection it only ends
    void RequestHasntGottenDailypresentCharacters();
    void RequestDailyPresentData(const Present& present);
    void ChangeShowSate(bool isShow);
    void SaveDateToGameConfig();  // the player has looked

    static Ptr<const Buff> GetDailyBuffData(std::uint32_t characterBaseCode);
    Ptr<const Present> GetDailyPresentData(std::uint32_t characterBaseCode) const;
    bool CheckCanAnniversaryTapEvent(std::uint32_t characterBaseCode) const;

    bool IsResetOnDelete() const override { return false; }

private:
    void OnDatabaseUpdated();
    void OnBuffs(std::uint32_t result, const std::vector<std::uint32_t>& codes, std::uint64_t endAt);
    void OnPresentCharacters(std::uint32_t result, const std::vector<std::uint32_t>& baseCodes);
    void OnPresent(std::uint32_t result, std::uint32_t baseCode, std::uint32_t rewardCode);
};

}  // namespace Norwend::Models
