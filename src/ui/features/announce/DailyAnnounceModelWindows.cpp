#include "core/settings/Config.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "models/announce/DailyAnnounceModel.h"
#include "ui/features/announce/UIDailyAnnounceWindow.h"
#include "ui/features/announce/UIFlagGachaAnnounceWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::Config;

void DailyAnnounceModel::Show(const std::string& text) {
    WindowManager::CreateAndOpen<UIDailyAnnounceWindow>(
        [text](UIDailyAnnounceWindow& window) { window.SetInformationText(text); });
}
void DailyAnnounceModel::Show(const std::vector<ItemAnnouce>& items) {
    WindowManager::CreateAndOpen<UIDailyAnnounceWindow>(
        [items](UIDailyAnnounceWindow& window) { window.SetItemAnnouncement(items); });
}

// What a battle or a journey takes away is announced again.
template <class Codes, class Code>
static void NoteWhenRead(UIFlagGachaAnnounceWindow& window, Codes& announced, Code code) {
    window.ActionOnClose = {&window, [&announced, code](WindowBase& closed) {
                                if (WayBack::IsBarred(closed))
                                    return;
                                auto codes = announced.value();
                                codes.insert(code);
                                announced.SetValue(std::move(codes));
                            }};
}
void DailyAnnounceModel::Show(const Network::mission_protocol::preparation_lottery_pack& lottery) {
    WindowManager::CreateAndOpen<UIFlagGachaAnnounceWindow>([lottery](UIFlagGachaAnnounceWindow& window) {
        window.SetUp(lottery);
        NoteWhenRead(window, Config::GetGameConfig().FlagGachaAnnouncedDatas, lottery.code);
    });
}
void DailyAnnounceModel::Show(const NorwendData::ShopTabLineUpItemData& item, std::uint32_t tabCategory) {
    WindowManager::CreateAndOpen<UIFlagGachaAnnounceWindow>([&item, tabCategory](UIFlagGachaAnnounceWindow& window) {
        window.SetUp(item, tabCategory);
        NoteWhenRead(window, Config::GetGameConfig().FlagShopItemAnnouncedDatas, item.shopItemCode);
    });
}

}  // namespace Norwend::Models
