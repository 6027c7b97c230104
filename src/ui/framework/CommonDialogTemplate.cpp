#include "CommonDialogTemplate.h"

#include "CommonDialogManager.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "engine/Device.h"
#include "masterdata/StringTableHelper.h"
#include "protocol/Enums.h"
#include "protocol/ResultNames.h"

namespace Norwend::Zoz {

std::string CommonDialogTemplate::TextKey(std::uint32_t result) {
    const auto& names = Network::mission_protocol::kResultNames;
    const auto name = names.find(result);
    std::string key = "DIC_" + (name == names.end() ? std::to_string(result) : std::string(name->second));
    std::transform(key.begin(), key.end(), key.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return key;
}

void CommonDialogTemplate::OpenSvResultErrorDialog(std::uint32_t result, const Callback<std::uint32_t>& finishAction) {
    const auto network = NetworkManager::GetInstance();
    if (!network || !NetworkManager::IsError(result))
        return;
    const Callback<> end(network.Get(), [network, result, finishAction] {
        network->DisconnectServer();
        if (finishAction)
            finishAction(result);
        else
            GameMainObject::GoToTitle();
    });
    const std::string text = StringTableHelper::Get(TextKey(result), true);
    if (result != Network::mission_protocol::enum_result_state::error_maintenance) {
        CommonDialogManager::Open_Ok(text, end, true);
        return;
    }
    Callback<> showSite(network.Get(), [] { Device::OpenUrl(GameMainObject::AccountSvUrl()); });
    CommonDialogManager::Open_TwoEditedText(text, StringTableHelper::Get("DIC_TITLE_MAINTENANCE_OFFICIAL_SITE", true),
                                            StringTableHelper::Get("DIC_TITLE_MAINTENANCE_CANCEL", true),
                                            showSite += end, end, true);
}

}  // namespace Norwend::Zoz
