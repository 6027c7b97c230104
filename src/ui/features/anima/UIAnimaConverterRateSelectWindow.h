#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;

namespace NorwendData {
struct ConvertAnimaData;
struct NorwendFacilityData;
}  // namespace NorwendData

// One rate: so many anima of one rarity for so many of another.
class UIAnimaConverterRateCell : public NorwendBehaviour {
public:
    using Rate = Ptr<const NorwendData::ConvertAnimaData>;
    Callback<const Rate&> OnSelect;
    // `place` is from 0. An unknown rate is locked until the facility has that level.
    void Setup(const Rate& rateData, bool unlock, std::size_t place);

private:
    void OnClickConvertButton() { OnSelect(cellRateData_); }

    Bound<SceneObject> unLockObj{"unLockObj"}, lockObj{"lockObj"}, recommendIcon{"recommendIcon"};
    Bound<Label> beforeRarityLabel{"beforeRarityLabel"}, beforeCountLabel{"beforeCountLabel"},
        afterRarityLabel{"afterRarityLabel"}, afterCountLabel{"afterCountLabel"}, unLockLevelLabel{"unLockLevelLabel"},
        ownedLabel{"ownedLabel"};
    Handler onClickConvert_{"OnClickConvertButton", this, &UIAnimaConverterRateCell::OnClickConvertButton, Absent};
    Rate cellRateData_;
};

// At which rates a facility converts anima now. The server offers others every now and then, and at once for stones.
class UIAnimaConverterRateSelectWindow : public WindowBase {
public:
    using Facility = Ptr<const NorwendData::NorwendFacilityData>;
    void Setup(std::uint64_t serial, const Facility& data);

private:
    using Rate = UIAnimaConverterRateCell::Rate;
    void OnShown() override;
    void RequestList(bool renew, bool announces);
    void OnRecvAnimaConverterRateList(std::uint32_t facilitySerial, std::uint64_t changeTime,
                                      const std::vector<std::uint32_t>& candidateCodes);
    Routine RateChangeTimeCorutine();
    bool UpdateRemainTime();
    void OpenAnimaConverterSetWindow(const Rate& rate);
    void OnClickRenew();
    void OnClickClose() { Close(); }

    Bound<SceneObject> cellArea{"cellArea"};
    Template<UIAnimaConverterRateCell> uiAnimaConverterRateCellBase{"uiAnimaConverterRateCellBase"};
    Bound<Label> remainTimeLavel{"remainTimeLavel"}, renewPriceLabel{"renewPriceLabel"};
    Handler onClickRenew_{"OnClickRenew", this, &UIAnimaConverterRateSelectWindow::OnClickRenew};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnimaConverterRateSelectWindow::OnClickClose};

    std::uint32_t facilitySerial_ = 0;
    Facility facility_;
    CellList<UIAnimaConverterRateCell> cells_;
    std::uint64_t rateChangeTime_ = 0;  // Unix s; 0 before the first list
    RoutineHandle countdown_;
    bool isShowChangedDialog_ = false;  // the player reads that the next list is a new one
};
