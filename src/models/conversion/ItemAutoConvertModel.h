#pragma once
#include "masterdata/Forward.h"
#include "models/Model.h"
#include "protocol/item_auto_convert_struct.h"

namespace Norwend::Models {

// Items that the server turns into others after a date, and what the player is told of it.
// What opens windows stands in ui/features/conversion/ConversionModelWindows.cpp.
class ItemAutoConvertModel : public Model<ItemAutoConvertModel> {
public:
    using Record = Network::mission_protocol::item_auto_convert_struct;
    using Records = std::vector<Record>;
    struct ItemAutoConvertInfo {
        Ptr<const NorwendData::ItemAutoConvertData> ConvertData;
        Record ConvertStruct;
    };

    bool IsCheckedAutoConvertWarning = false;  // once for each login

    // Warns, then reports; the lottery gets its packs ready once the player has seen all of it.
    static void OnResponseItemAutoConvert(const Records& convertedItemInfos, const Records& warningInfos);
    static std::vector<ItemAutoConvertInfo> GetItemAutoConvertInfos(const Records& infos);  // without unknown ones
    static void OpenItemAutoConvertWarningWindow(const Records& warningInfos, const Callback<>& onClosed);
    static void OpenItemAutoConvertCompleteWindow(const Records& convertedItemInfos, const Callback<>& onClosed);
};

}  // namespace Norwend::Models
