#include "ChatLinks.h"

#include <algorithm>

#include "engine/Button.h"
#include "field/scene/FieldScene.h"
#include "masterdata/EventMapData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Maps.h"
#include "models/enigma/EnigmaModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/war/WarModel.h"
#include "sound/SoundManager.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/guild/UIGuildDetailWindow.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/features/map/UIRegularEventScheduleWindow.h"
#include "ui/features/party/UIFieldPartySimpleViewWindow.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UILoadingBase.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void ChatLinks::Tell(const char* text) {
    CommonDialogManager::Open_Ok(TextOf(text), {}, true);
}
bool ChatLinks::IsInBattle() {
    const auto field = FieldScene::GetInstance();
    return field && field->IsBattleScene();
}
void ChatLinks::ShowUsable(Button& button, bool isUsable) {
    if (button.CanChangeState != isUsable)
        WidgetExtensions::SetColorState(button, isUsable ? Button::State::Normal : Button::State::Disabled, true);
}
static bool IsRefusedInBattle() {
    if (!ChatLinks::IsInBattle())
        return false;
    SoundManager::OneShotSE(Sound::SEID::Denied);
    return true;
}
// Why the player can't leave where he is; null when he can.
static const char* Obstacle() {
    if (ChatLinks::IsInBattle())
        return "DIC_CHAT_ATTACHPOST_ERROR_4";
    return EnigmaModel::Get().isNowEnigmaMode || WarModel::Get().IsNowWarMode() ? "DIC_CHAT_ATTACHPOST_ERROR_5"
                                                                                : nullptr;
}

// ---- Places

// Of an event's map that isn't open today.
static Ptr<const NorwendData::EventMapRegularScheduleData> ClosedToday(std::uint32_t warpPoint) {
    const auto map = EventMapTableHelper::GetEventMapData(warpPoint);
    const auto schedule = map ? EventMapTableHelper::EventMapRegularScheduleTable().Find(map->eventCode) : nullptr;
    return schedule && !UIRegularEventMap::IsOpenToday(*schedule) ? schedule : nullptr;
}
static std::uint32_t FirstOpenWarpPoint(std::uint32_t area) {
    for (const auto& point : WarpPointTableHelper::WarpPointDataByWorldAreaCode(area))
        if (!point->ignoreOpenFlag && WarpPointModel::Get().IsActiveWarpPoint(point->id))
            return point->id;
    return 0;
}

void ChatLinks::OpenLocation(const ChatMarkup::Location& location) {
    if (const char* obstacle = Obstacle())
        return Tell(obstacle);
    if (!location.area)
        return;
    if (const auto schedule = ClosedToday(location.warpPoint))
        return WindowManager::CreateAndOpen<UIRegularEventScheduleWindow>(
            [schedule](UIRegularEventScheduleWindow& window) { window.Setup(*schedule); });
    const std::uint32_t warpPoint = location.warpPoint ? location.warpPoint : FirstOpenWarpPoint(location.area);
    if (!warpPoint)
        return Tell("DIC_CHAT_ATTACHPOST_ERROR_2");
    UINorwendWarpWindow::OpenNorwendWarpWindow(warpPoint, UINorwendWarpWindow::eTitleType::Normal, true);
}

// ---- Parties and guilds

void ChatLinks::OpenParty(std::uint32_t partyId) {
    auto& model = FieldPartyModel::Get();
    if (!partyId || WarModel::Get().IsNowWarMode() || IsRefusedInBattle())
        return;
    if (!FieldPartyModel::IsPartyEnabled())
        return Tell("DIC_CHAT_PT_RECRUIT_ERROR_2");
    if (model.isJoiningParty()) {
        if (model.fieldPartyInfo->PartyId != partyId)
            return Tell("DIC_FIELD_PARTY_DIALOG_ALREADY_IN_PARTY_SELF");
        WindowManager::Close(WindowIndex::ChatWindow);
        return WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow);
    }
    model.SendRequestGetOtherPartyInfo(partyId, {}, {this, &ChatLinks::OnParty});
    WindowManager::Close(WindowIndex::FieldPartyWindow);
}
void ChatLinks::OnParty(const Shared<FieldPartyInfo>& party) {
    if (!party || !party->IsPublicParty())
        return Tell("DIC_FIELD_PARTY_MENU_ERROR_PARTYINFO_GET");
    if (party->IsPartyFull())
        return Tell("DIC_FIELD_PARTY_DIALOG_MEMBER_IS_FULL");
    WindowManager::Close(WindowIndex::ChatWindow);
    WindowManager::CreateAndOpen<UIFieldPartySimpleViewWindow>([party](UIFieldPartySimpleViewWindow& window) {
        window.Setup(party);
        window.OnViewWindowClose = +[](bool) { UIChatWindow::ComeBack(); };
    });
}

void ChatLinks::OpenGuild(std::uint32_t guildId) {
    if (!guildId || WarModel::Get().IsNowWarMode() || IsRefusedInBattle())
        return;
    UIGuildDetailWindow::Show(guildId);
    WindowManager::Close(WindowIndex::ChatWindow);
}

// ---- Rooms of the Norwend battle

void ChatLinks::AskJoinRoom(std::uint32_t gameCode, const std::string& roomKey) {
    if (!NorwendBattleModel::Get().IsNorwendBattleAvailable())
        return CommonDialogManager::Open_Ok(TextOf("DIC_KVB_UNAVAILABLE_DIALOG_MESSAGE"));
    const auto join = [=] {
        if (UILoadingBase::IsUISceneAwakeAndLoading)
            return;
        if (const char* obstacle = Obstacle())
            return Tell(obstacle);
        NorwendBattleModel::Get().RequestJoinRoom(roomKey, gameCode);
        WindowManager::Close(WindowIndex::ChatWindow);
    };
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHAT_KVB_CONFIRM_JOIN_MESSAGE"), {&NorwendBattleModel::Get(), join}, {},
                                    true);
}
