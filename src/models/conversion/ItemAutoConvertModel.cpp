#include "ItemAutoConvertModel.h"

#include "masterdata/Rows.h"
#include "models/lottery/LotteryModel.h"
#include "ui/features/conversion/UIItemAutoConvertCompleteWindow.h"
#include "ui/features/conversion/UIItemAutoConvertWarningWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

static void PrepareLottery() {
    LotteryModel::Get().RequestPreparationLotteryPacks();
}

void ItemAutoConvertModel::OnResponseItemAutoConvert(const Records& convertedItemInfos, const Records& warningInfos) {
    ItemAutoConvertModel& model = Get();
    const auto report = [convertedItemInfos] {
        if (convertedItemInfos.empty())
            PrepareLottery();
        else
            OpenItemAutoConvertCompleteWindow(convertedItemInfos, PrepareLottery);
    };
    if (warningInfos.empty() || std::exchange(model.IsCheckedAutoConvertWarning, true))
        report();
    else
        OpenItemAutoConvertWarningWindow(warningInfos, {&model, report});
}

std::vector<ItemAutoConvertModel::ItemAutoConvertInfo> ItemAutoConvertModel::GetItemAutoConvertInfos(
    const Records& infos) {
    std::vector<ItemAutoConvertInfo> known;
    for (const Record& info : infos)
        if (const auto row = Zoz::FirstRow(Zoz::OrEmpty(Zoz::Tables().PartialData2).ItemAutoConvertTable,
                                           &NorwendData::ItemAutoConvertData::code, info.code))
            known.push_back({row, info});
    return known;
}

template <class Window>
static void OpenWindow(WindowIndex index, const ItemAutoConvertModel::Records& infos, const Callback<>& onClosed) {
    WindowManager::CreateAndOpen<Window>(index, {}, [infos, onClosed](Window& window) {
        window.Setup(infos);
        window.ActionOnClosed += {&window, [onClosed](WindowBase& closed) {
                                      closed.ClearAction();
                                      onClosed();
                                  }};
    });
}
void ItemAutoConvertModel::OpenItemAutoConvertWarningWindow(const Records& warningInfos, const Callback<>& onClosed) {
    OpenWindow<UIItemAutoConvertWarningWindow>(WindowIndex::ItemAutoConvertWarningWindow, warningInfos, onClosed);
}
void ItemAutoConvertModel::OpenItemAutoConvertCompleteWindow(const Records& convertedItemInfos,
                                                             const Callback<>& onClosed) {
    OpenWindow<UIItemAutoConvertCompleteWindow>(WindowIndex::ItemAutoConvertCompleteWindow, convertedItemInfos,
                                                onClosed);
}

}  // namespace Norwend::Models
