/*
 * Turns server messages and model events into what the player gets to see: notices, dialogs,
 * weather, camera effects and the start of an automatic walk. The handlers keep no state of their
 * own; they look up the window, manager or model they need at each call and mostly do nothing when
 * it isn't there. ExitSpecialArea works the other way round: it asks the player first, and sends
 * the request to leave only after a yes.
 */
#include "FieldNotices.h"

#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/EnigmaManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/QuestModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/material_bonus_value_struct.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/smithing/UIEquipSmithingCompleteWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::AutoMoveModel;

FieldNotices::FieldNotices(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_show_moveguide_objectid, &FieldNotices::OnRecvShowMoveGuideObjectId);
    On(&Server::A2C_show_moveguide, &FieldNotices::OnRecvShowMoveGuide);
    On(&Server::A2C_get_field_material, &FieldNotices::OnGetFieldMaterial);
    On(&Server::A2C_failure_get_field_material, &FieldNotices::OnFailureGetFieldMaterial);
    On(&Server::A2C_notify_enigma_character_not_available, &FieldNotices::OnEnigmaCharacterNotAvailable);
    On(&Server::A2C_change_special_weather, &FieldNotices::OnRecvChangeSpecialWeather);
    On(&Server::A2C_request_camera_effect, &FieldNotices::OnRecvCameraEffect);
    // These two come from models rather than straight from the server. Rewards that don't fit are
    // told in the same way as materials that couldn't be taken.
    Models::QuestModel::Get().OnRcvOverflowReward.Add(this, &FieldNotices::TellOverflow);
    Models::EquipSmithingModel::Get().OnNotifyEquipSmithingComplete.Add(this, &FieldNotices::OpenSmithingComplete);
}

// Takes the same notice away before adding it, so that repeated calls don't pile it up. Notices
// are found by their text and not by their key, so both methods have to look it up in the same
// way.
void FieldNotices::ShowMenuNotice(const char* textKey) {
    RemoveMenuNotice(textKey);
    Models::FieldNotificationModel::Get().Add(TextOf(textKey));
}
void FieldNotices::RemoveMenuNotice(const char* textKey) {
    Models::FieldNotificationModel::Get().RemoveNotificationByText(TextOf(textKey));
}

// ---- Where to go, and what is there

void FieldNotices::OnRecvShowMoveGuideObjectId(bool, std::uint32_t objectId) {
    // Does nothing if the object isn't in view, as there is then no character to walk to.
    if (const auto one = field_.FindCharacter(objectId))
        AutoMoveModel::Get().RequestAutoMove(*one, false);
}
void FieldNotices::OnRecvShowMoveGuide(bool, const Point& target) {
    const Vector3 point = NetworkManager::s3cVector(target);
    // Checked before the branch, so that a bad point is neither walked to now nor stored for after
    // the loading.
    if (!Places::IsNumber(point))
        return;
    if (field_.IsFieldLoading)
        AutoMoveModel::Get().TargetPoint = point;  // he sets out when he is there
    else
        AutoMoveModel::Get().RequestAutoMove(point, false);
}
// Tells both the dungeon's result and the menu, each only if it exists. With a base of 3 and a
// bonus of 2 the dungeon counts 5, while the menu gets 3 and 2 apart. A code that isn't in the
// table of stacked items is told to neither.
void FieldNotices::OnGetFieldMaterial(std::uint32_t, std::uint64_t materialCode,
                                      const material_bonus_value_struct& count) {
    const auto item = Tables().StackedItemTable.Find(materialCode);
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (const auto dungeon = DungeonResultManager::GetInstance(); item && dungeon)
        dungeon->SetItem(ItemTableHelper::GetItemData(materialCode), count.basevalue + count.bonusvalue);
    if (item && menu)
        menu->PushMaterialNotification(*item, count.basevalue, count.bonusvalue);
}
void FieldNotices::OnFailureGetFieldMaterial() {
    TellOverflow();
}
// The menu can show the failure only while it is open and not hidden; otherwise a dialog does, so
// that the message isn't lost.
void FieldNotices::TellOverflow() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (menu && menu->IsOpen() && !menu->IsTemporarilyHidden())
        menu->CreateFailureMaterialNotification();
    else
        CommonDialogManager::Open_Ok(UIOverflowPopup::GetLabel(UIOverflowPopup::Type::ITEM_GET));
}
void FieldNotices::OnEnigmaCharacterNotAvailable() {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
        menu->OnEnigmaCharacterNotAvailable();
    // Closed whether or not the menu was there to be told.
    WindowManager::Close(WindowIndex::FieldPartyBattleJoinWindow);
}

void FieldNotices::OpenSmithingComplete(const std::vector<std::uint64_t>& equipment) {
    using Window = UIEquipSmithingCompleteWindow;
    // The list is captured by value, so the window's setup doesn't depend on the event's argument
    // still existing.
    WindowManager::CreateAndOpen<Window>([equipment](Window& window) { window.Setup(equipment); });
}

// ---- The picture

void FieldNotices::OnRecvChangeSpecialWeather(std::uint32_t code) {
    const auto weather = WeatherManager::GetInstance();
    const auto special = code ? OrEmpty(Tables().PartialData).SpecialWeatherTable.Find(code) : nullptr;
    // Code 0 ends the special weather and loads the usual data again. A code that isn't in the
    // table matches neither branch, and the weather stays as it is.
    if (weather && !code) {
        weather->Refresh();
        weather->ReloadWeatherData();
    } else if (weather && special) {
        weather->ReloadWeatherData(*special);
    }
}
void FieldNotices::OnRecvCameraEffect(std::uint32_t effectCode) {
    CameraUtil::SetPostEffect(effectCode, PostEffectSceneType::Field, false);
}

// ---- Leaving

void FieldNotices::ExitSpecialArea(const Callback<>& onNoAction) {
    // Without a scene no question is asked, and onNoAction isn't called either.
    const auto scene = FieldScene::GetInstance();
    if (!scene)
        return;
    // Only leaving an enigma while in a party gets the text that also warns of the party's end.
    const bool endsParty =
        Models::EnigmaModel::Get().IsNowEnigmaMode() && Models::FieldPartyModel::Get().isJoiningParty();
    const char* text = endsParty ? "DIC_FIELD_DUNGEON_AREA_LEAVE_AND_PARTTY_DISSOLUTION_CONFIRM_MESSAGE"
                                 : "DIC_FIELD_DUNGEON_AREA_LEAVE_CONFIRM_MESSAGE";
    CommonDialogManager::Open_YesNo(FormatText(TextOf(text), scene->GetCurrentBlockName()),
                                    {scene.Get(),
                                     [] {
                                         // The mode is asked for when the player says yes, not
                                         // when the dialog opens, since it may have changed in
                                         // between. The first mode that applies gets the request,
                                         // so at most one is sent; if none applies any more,
                                         // nothing happens.
                                         if (Models::InstanceDungeonModel::Get().IsNowInstanceDungeon())
                                             Models::InstanceDungeonModel::Get().RequestInstanceDungeonExit();
                                         else if (Models::WarModel::Get().IsNowWarMode())
                                             Models::WarModel::Get().RequestExitWarArea();
                                         else if (Models::EnigmaModel::Get().IsNowEnigmaMode())
                                             EnigmaManager::GetInstance()->RequestEnigmaExit();
                                     }},
                                    onNoAction);
}

}  // namespace Norwend::Zoz
