/*
 * Starts the automatic walk to the target of a quest, offers a warp that shortens it, and tells
 * why a warp is refused. DoAutoMoveByQuestInfo sends the request for the walk first and then looks
 * for a warp point; both ways of opening the warp window meet in OfferWarp. That method leaves its
 * result in NotifyOnce of the shared AutoMoveModel.
 */
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Quests.h"
#include "models/TheField.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Zoz::TextOf;

void AutoMoveModel::DoAutoMoveByQuestInfo(const QuestInfo& questInfo) {
    if (!questInfo.QuestData->IsAutoMove())
        return;
    DropReserved();
    autoQuestId_ = questInfo.Code();
    QuestAutoMove::SendStartAutoQuestTargetMoveRequest(questInfo.Code());
    QuestAutoMove::OpenWarpWindowFromQuestAutoStart(questInfo.Code());
    // The menu is closed by its own click handler if it exists and is the active window. If either
    // test fails, WayBack takes over.
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (menu && WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        menu->OnClickGameMenu();
    else
        WayBack::GoOn(WindowIndex::CharacterWindow);  // the last page that may lie below the story
}

// The checks run in a fixed order and the first that fails gives the text, so a player in battle
// without the device reads about the battle.
std::string WarpPointModel::IsValidWarpPoint(std::uint32_t warpPointId) {
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return TextOf("DIC_CHAT_ATTACHPOST_ERROR_4");
    if (!NorwendFacilityInstallModel::Get().Granted().IsWarpFacility)
        return TextOf("DIC_MAP_WARP_NEED_DEVICE");
    if (!Get().IsActiveWarpPoint(warpPointId))
        return TextOf("DIC_MAP_DISABLED_WARP_POINT");
    return "";
}

static void OfferWarp(const NorwendData::QuestData& quest, bool isAchieved) {
    auto& walk = AutoMoveModel::Get();
    // Set to true first, so that it stays true on both ways out without a window: no warp
    // facility, or no warp point for this quest. It goes back to false just before the window
    // opens.
    walk.NotifyOnce = true;
    const auto self = TheField::Self();
    const bool hasNorwend = self && self->NorwendInfo.main_body_serial;
    if (!hasNorwend || !NorwendFacilityInstallModel::Get().Granted().IsWarpFacility)
        return;
    if (const auto warpPoint = QuestAutoMove::FindWarpPoint(quest, isAchieved)) {
        walk.NotifyOnce = false;
        UINorwendWarpWindow::OpenNorwendWarpWindow(warpPoint, UINorwendWarpWindow::eTitleType::Auto, true);
    }
}
void QuestAutoMove::OpenWarpWindowFromQuestAutoStart(std::uint32_t questCode) {
    // A quest that the model holds has a state, and get_bounty is the one that counts as achieved
    // when the warp point is sought.
    if (const auto quest = QuestModel::Get().GetQuestInfo(questCode))
        OfferWarp(*quest->QuestData, quest->Stateflag() == Network::mission_protocol::quest_list_flag::get_bounty);
}
// Reads the quest from the master table, where it has no state, so it is sought as not achieved.
void QuestAutoMove::OpenWarpWindowFromQuestAutoStartNotQuestRecieved(std::uint32_t questCode) {
    if (const auto quest = Zoz::QuestTableHelper::GetQuest(questCode))
        OfferWarp(*quest, false);
}

}  // namespace Norwend::Models
