/*
 * Gathers what the guild has to tell about item requests and hands it to the open field menu as
 * one batch: new presents first, then members' requests, then that the player may ask again.
 */
#include "masterdata/StringTableHelper.h"
#include "models/guild/GuildModel.h"
#include "ui/features/hud/UIFieldItemRequestNotification.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

void GuildModel::SetItemRequestNotification() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    // Checked before the Take calls, so that none of them runs while there is no open menu to show
    // its notices.
    if (!IsBelongingGuild() || !menu || !menu->IsOpen())
        return;
    std::vector<std::string> notices;
    if (TakeNewPresents())
        notices.push_back(StringTableHelper::Get("DIC_GUILD_ITEM_REQUEST_NOTIFICATION_MEMBER_PRESENT"));
    for (auto& notice : TakeMemberRequests())
        notices.push_back(std::move(notice));
    if (MayAskAgain())
        notices.push_back(StringTableHelper::Get("DIC_GUILD_ITEM_REQUEST_NOTIFICATION_CAN_REQUEST"));
    if (!notices.empty())
        menu->itemRequestNotification->Enqueue(notices);
}

}  // namespace Norwend::Models
