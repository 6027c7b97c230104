/*
 * Sends the player's team out to search and fetches what it found. On leaving, a mark is put into
 * the player prefs. After the return RequestSearchResult asks the server, OnRecievedResult keeps
 * the answer and uses up the mark, and the result window then takes the result away.
 */
#include "AutoSearchManager.h"

#include <utility>

#include "app/GameMainObject.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Offers.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/event/UIAutoSearchResult.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using Models::SenderClient;

static constexpr const char* kSentOut = "AutoSearch.SentOut";  // by the player, who has yet to hear of it

AutoSearchManager::AutoSearchManager() {
    On(&Models::DispatcherClient::A2C_response_autosearch_result, &AutoSearchManager::OnRecievedResult);
}
void AutoSearchManager::FinalizeManager() {
    OnRemoveReceiver();
    RemoveInstance();
}

bool AutoSearchManager::CanUseAutoSearch() {
    const auto facility = Models::NorwendFacilityInstallModel::GetInstalledFacilityData(
        Network::mission_protocol::enum_norwendfacility_effect_type::world_map);
    // Without an installed facility of the world map type the search is closed, whatever level the
    // settings ask for.
    return facility && facility->level >= GameSettingsHelper::EnableAutoSearchWarpLv();
}
Ptr<const NorwendData::AutoSearchAreaData> AutoSearchManager::GetSearchAreaData() {
    const auto area = WorldAreaTableHelper::Get(Models::UserInfoModel::Get().MasterAreaCode());
    // The default area stands in only if the player's area has no row in the table.
    return AutoSearchTableHelper::GetAutoSearchArea(area ? area->autosearchCode
                                                         : GameSettingsHelper::AutoSearchDefaultAreaCode());
}

// ---- Leaving

void AutoSearchManager::RequestOpenDetailUI() {
    WindowManager::CreateAndOpen(WindowIndex::AutoSearchDetail);
}
void AutoSearchManager::RequestStartAutoResearch() {
    void (*const leave)() = [] {
        // Set before either way of leaving, as OnRecievedResult looks for it to tell a search the
        // player began himself.
        NorwendPlayerPrefs::SetInt(kSentOut, 1);
        if (GameMainObject::IsOfflineMode())
            GameMainObject::GoToTitle();
        else
            NetworkManager::GetInstance()->DisconnectServer();
    };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_AUTO_SEARCH_START_DIALOG"), leave);
}

// ---- Coming back

void AutoSearchManager::RequestSearchResult() {
    // Once a request has gone out, later calls do nothing; if Send reports failure, the next call
    // tries again.
    isRequested_ = isRequested_ || Send([](SenderClient& sender) { sender.C2A_request_autosearch_result(0); });
}
void AutoSearchManager::OnRecievedResult(const Network::mission_protocol::autosearch_result_struct& result) {
    result_.emplace(result);
    // Read before the mark is deleted below. An empty result counts as too short only if the mark
    // is there; without it the player is told nothing.
    wasTooShort_ = NorwendPlayerPrefs::HasKey(kSentOut) && result_->IsEmpty();
    NorwendPlayerPrefs::DeleteKey(kSentOut);
    OnResult.Raise();
}
void AutoSearchManager::TellIfTooShort() {
    // The exchange clears the flag, so a second call stays silent.
    if (std::exchange(wasTooShort_, false))
        CommonDialogManager::Open_Ok(TextOf("DIC_AUTO_SEARCH_TOO_SHORT"));
}
void AutoSearchManager::RequestOpenResultUI() {
    WindowManager::CreateAndOpen<UIAutoSearchResult>({this, [this](UIAutoSearchResult& window) {
                                                          // The window may be ready when no result is there,
                                                          // and then it is not set up. The reset makes
                                                          // HasAutoSearchResult false afterwards, so a result
                                                          // is shown once.
                                                          if (result_)
                                                              window.Setup(*result_);
                                                          result_.reset();
                                                      }});
}

}  // namespace Norwend::Zoz
