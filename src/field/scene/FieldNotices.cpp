#include "FieldNotices.h"

#include "core/Constants.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/EnigmaManager.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/SelfMovement.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/ResultTexts.h"
#include "models/arena/ArenaModel.h"
#include "models/chat/ChatLogModel.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/QuestModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/war/WarModel.h"
#include "protocol/Enums.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/material_bonus_value_struct.h"
#include "protocol/target_field_player_information_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UIInformationFromBattleDefeat.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/quest/UIQuestOrderWindow.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/features/smithing/UIEquipSmithingCompleteWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::AutoMoveModel;

FieldNotices::FieldNotices(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_play_drama, &FieldNotices::OnRecvPlayDrama);
    On(&Server::A2C_end_drama, &FieldNotices::OnRecvEndDrama);
    On(&Server::A2C_blockobject_talk, &FieldNotices::OnRecvPlayTalk);
    On(&Server::A2C_blockobject_emotion, &FieldNotices::OnRecvEmotion);
    On(&Server::A2C_request_blockobject_motion, &FieldNotices::OnRecvMotion);
    On(&Server::A2C_recv_chat_messsage, &FieldNotices::OnRecvChat);
    On(&Server::A2C_send_chat_wisper_error, &FieldNotices::OnRecvWisperError);
    On(&Server::A2C_show_moveguide_objectid, &FieldNotices::OnRecvShowMoveGuideObjectId);
    On(&Server::A2C_show_moveguide, &FieldNotices::OnRecvShowMoveGuide);
    On(&Server::A2C_update_information, &FieldNotices::OnRecvFieldUpdateInformation);
    On(&Server::A2C_get_field_material, &FieldNotices::OnGetFieldMaterial);
    On(&Server::A2C_failure_get_field_material, &FieldNotices::OnFailureGetFieldMaterial);
    On(&Server::A2C_notify_enigma_character_not_available, &FieldNotices::OnEnigmaCharacterNotAvailable);
    On(&Server::A2C_show_information_window, &FieldNotices::OnShowInformationWindow);
    On(&Server::A2C_response_field_player_information, &FieldNotices::OnResponseFieldPlayerInformation);
    On(&Server::A2C_change_special_weather, &FieldNotices::OnRecvChangeSpecialWeather);
    On(&Server::A2C_request_camera_effect, &FieldNotices::OnRecvCameraEffect);
    Models::QuestModel::Get().OnOpenQuestOrder.Add(this, &FieldNotices::OpenQuestOrderWindow);
    Models::QuestModel::Get().OnResponseQuestClear.Add(this, &FieldNotices::OpenQuestClear);
    Models::QuestModel::Get().OnRcvOverflowReward.Add(this, &FieldNotices::TellOverflow);
    Models::EquipSmithingModel::Get().OnNotifyEquipSmithingComplete.Add(this, &FieldNotices::OpenSmithingComplete);
}

void FieldNotices::ShowMenuNotice(const char* textKey) {
    RemoveMenuNotice(textKey);
    Models::FieldNotificationModel::Get().Add(TextOf(textKey));
}
void FieldNotices::RemoveMenuNotice(const char* textKey) {
    Models::FieldNotificationModel::Get().RemoveNotificationByText(TextOf(textKey));
}

// ---- Stories that the server begins

void FieldNotices::OnRecvPlayDrama(const Drama& drama) {
    if (AutoMoveModel::Get().IsAutoMoving())
        field_.Movement->SelfMoveStop(false);
    if (WindowManager::IsActivedMenu())
        WindowManager::ShowFieldMenu();
    KeyInputUIPriorityManager::GetInstance().Add(&dramaKeys_);
    playingDrama_ = drama;
    const auto played = UIDrama::Play(
        static_cast<std::int32_t>(drama.code), static_cast<std::int32_t>(drama.index),
        {.option = drama.optionvalue,
         .reset = false,
         .result = {this, [this](UIDrama&, std::int32_t, std::int32_t index) { SendEndDrama(index); }}});
    brokenOff_.Stop();
    if (const auto scene = FieldScene::GetInstance())
        brokenOff_ = scene->Start(TellWhenBrokenOff(played));
}
// The server waits for its end, whatever has ended it.
Routine FieldNotices::TellWhenBrokenOff(std::uint32_t drama) {
    co_await Until([&] { return !UIDrama::IsPlaying(drama); });
    if (playingDrama_)
        SendEndDrama(static_cast<std::int32_t>(playingDrama_->index));
}
void FieldNotices::SendEndDrama(std::int32_t index) {
    if (std::exchange(playingDrama_, std::nullopt))
        Send([&](Models::SenderClient& sender) { sender.C2A_end_play_drama(static_cast<std::uint32_t>(index)); });
}
void FieldNotices::SendAchievementCheckPlayIrregularDrama(std::int32_t dramaCode, std::int32_t dramaIndex) {
    Send([&](Models::SenderClient& sender) {
        sender.C2A_achievement_check_play_irregular_drama(static_cast<std::uint32_t>(dramaCode),
                                                          static_cast<std::uint32_t>(dramaIndex));
    });
}
void FieldNotices::OnRecvEndDrama(std::uint32_t index) {
    playingDrama_.reset();
    UIDrama::Stop();
    RemoveKeyInputUIPriority();
    OnDramaFinished.Raise(index);
}
void FieldNotices::RemoveKeyInputUIPriority() {
    KeyInputUIPriorityManager::GetInstance().RemoveAll(&dramaKeys_);
}

// ---- What somebody does

void FieldNotices::OnRecvPlayTalk(std::uint32_t objectId, std::uint32_t talkIndex) {
    constexpr float kSeconds = 5;
    if (const auto blocks = BlockManager::GetInstance())
        blocks->ShowMessageBalloon(objectId, std::to_string(talkIndex), true, kSeconds);
}
void FieldNotices::OnRecvEmotion(std::uint32_t objectId, std::uint32_t emotionCode, std::uint32_t subTargetObjectId) {
    const auto one = field_.FindCharacter(objectId);
    if (!one)
        return;
    if (subTargetObjectId) {
        SoundManager::OneShotSE(Sound::SEID::ActiveStatus, one->GetObject().Position(), "OnRecvEmotion");
        OnActiveStatus.Raise(*one);
    }
    one->OnRecvEmotion(emotionCode, subTargetObjectId);
}
void FieldNotices::OnRecvMotion(std::uint32_t objectId, std::uint32_t first, std::uint32_t second, std::uint32_t) {
    const auto one = field_.FindCharacter(objectId);
    if (one && one->StateCtrl)
        one->StateCtrl->RequestState(ObjectState::OBJECT_STATE::REACTION,
                                     ObjectState::ReactionExtend{.startActionId = first, .loopActionId = second});
}

// ---- Chat

void FieldNotices::OnRecvChat(const std::vector<chatmessagedata_struct>& lines) {
    for (const auto& line : lines) {
        NorwendData::IconData icon;
        icon.type = line.icon.type;
        icon.code = line.icon.code;
        icon.frame = line.icon.frame;
        icon.decoration = line.icon.decoration;
        Models::ChatLogModel::Get().AddChatLog(line.chattype, icon, line.tolkerid, line.tolkerobjectid, line.tolkername,
                                               line.message, line.time, true);
    }
}
void FieldNotices::OnRecvWisperError(std::uint32_t result, std::uint32_t toAccountId) {
    if (result)
        Models::ChatLogModel::Get().AddChatLog(enum_chattype::wisper, {}, toAccountId, 0,
                                               TextOf("DIC_CHAT_WISPER_ERROR_NAME"),
                                               TextOf("DIC_CHAT_WISPER_ERROR_INFO"));
}

// ---- Where to go, and what is there

void FieldNotices::OnRecvShowMoveGuideObjectId(bool, std::uint32_t objectId) {
    if (const auto one = field_.FindCharacter(objectId))
        AutoMoveModel::Get().RequestAutoMove(*one, false);
}
void FieldNotices::OnRecvShowMoveGuide(bool, const Point& target) {
    if (const Vector3 point = NetworkManager::s3cVector(target); Places::IsNumber(point))
        AutoMoveModel::Get().RequestAutoMove(point, false);
}
void FieldNotices::OnRecvFieldUpdateInformation(const std::string& text) {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->SetQuestObjective(text);
}
void FieldNotices::OnGetFieldMaterial(std::uint32_t, std::uint64_t materialCode,
                                      const material_bonus_value_struct& count) {
    const auto item = Tables().StackedItemTable.Find(materialCode);
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    if (const auto dungeon = DungeonResultManager::GetInstance(); item && dungeon)
        dungeon->SetItem(ItemTableHelper::GetItemData(materialCode), count.basevalue + count.bonusvalue);
    if (item && menu)
        menu->PushMaterialNotification(*item, count.basevalue, count.bonusvalue);
}
void FieldNotices::OnFailureGetFieldMaterial(std::uint32_t, std::uint32_t) {
    TellOverflow();
}
void FieldNotices::TellOverflow() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    if (menu && menu->IsOpen() && !menu->IsTemporarilyHidden())
        menu->CreateFailureMaterialNotification();
    else
        CommonDialogManager::Open_Ok(UIOverflowPopup::GetLabel(UIOverflowPopup::Type::ITEM_GET));
}
void FieldNotices::OnEnigmaCharacterNotAvailable(std::uint32_t) {
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu))
        menu->OnEnigmaCharacterNotAvailable();
    WindowManager::Close(WindowIndex::FieldPartyBattleJoinWindow);
}

// ---- After a lost battle

void FieldNotices::ShowInformationWindow() {
    const std::uint32_t type = std::exchange(informationWindowShowType_, enum_information_window::blank);
    if (type != enum_information_window::battle_lose)
        return;
    if (Models::InstanceDungeonModel::Get().IsNowInstanceDungeon())
        UIDrama::Play(GameSettingsHelper::DungeonBattleLoseDramaId(), 0, {.reset = false});
    else if (Models::EnigmaModel::Get().IsNowEnigmaMode())
        UIDrama::Play(GameSettingsHelper::EnigmaBattleLoseDramaId(), 0, {.reset = false});
    else if (Config::GetGameConfig().NeedDisplayInformationFromBattleDefeat.value() &&
             !field_.Battles->IsEndMemoriesBattle && !field_.Battles->IsEndRetryBattle &&
             !Models::ArenaModel::Get().ReopenArenaOpponentWnd && !Models::WarModel::Get().IsNowWarMode())
        WindowManager::CreateAndOpen<UIInformationFromBattleDefeat>(
            WindowIndex::InformationFromBattleDefeat, {},
            [](UIInformationFromBattleDefeat& window) { window.SetUp(); });
}

// ---- Other players

void FieldNotices::OpenPlayerInformation(FieldObjectData& one) {
    if (one.IsAnother() && one.AccountID())
        UIUserInformation::Show(one.AccountID());
}
void FieldNotices::OnResponseFieldPlayerInformation(std::uint32_t result, const PlayerRecord& player) {
    if (playerInformationTaker_)
        playerInformationTaker_(result, player);
    else if (result != enum_result_state::success)
        CommonDialogManager::Open_Ok(Models::TextOfResult(
            result, {{enum_result_state::error_player_not_found, "DIC_ERROR_FIELD_PLAYER_NOT_FOUND"}},
            "DIC_ERROR_COMMUNICATION"));
    else
        UIUserInformation::ShowAnswer(player);
}

// ---- The picture

void FieldNotices::OnRecvChangeSpecialWeather(std::uint32_t code) {
    const auto weather = WeatherManager::GetInstance();
    const auto special = code ? OrEmpty(Tables().PartialData).SpecialWeatherTable.Find(code) : nullptr;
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

// ---- Windows

void FieldNotices::OpenQuestOrderWindow(const NorwendData::QuestData& quest, const QuestRewards& rewards) {
    const Ptr<const NorwendData::QuestData> row = &quest;
    const Callback<> open(this, [row, rewards] {
        WindowManager::CreateAndOpen<UIQuestOrderWindow>(
            WindowIndex::QuestOrder, {}, [row, rewards](UIQuestOrderWindow& window) {
                window.OpenQuestQrderWindow(*row, rewards, UIQuestOrderWindow::OpenedBy::Server);
            });
    });
    if (const auto wait = WaitUIProcessController::GetInstance())
        wait->SetAction(open, WindowIndex::QuestOrder);
    else
        open();
}

// The field tells of it first, unless a story waits for it.
void FieldNotices::OpenQuestClear(const NorwendData::QuestData& quest, const QuestRewards& rewards, bool ignoreWait,
                                  const Models::QuestModel::Items& presents, const Models::QuestModel::ExtendRewards&) {
    const Ptr<const NorwendData::QuestData> row = &quest;
    const auto setUp = [row, rewards, hasPresents = !presents.empty()](UIQuestRewardWindow& window) {
        window.Setup(*row, rewards);
        if (hasPresents)
            UIOverflowPopup::CreateOverflowPopup(window.GetObject(), UIOverflowPopup::Type::QUEST_REWARD);
    };
    const Callback<> open(this, [setUp] {
        WindowManager::PerformedToCreateAndWindow<UIQuestRewardWindow>(setUp, WindowIndex::QuestReward);
    });
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    const auto wait = WaitUIProcessController::GetInstance();
    if (!ignoreWait && menu && menu->IsOpen() && !menu->IsTemporarilyHidden())
        menu->ShowClearedQuest(quest, open);
    else if (!ignoreWait && wait)
        wait->SetAction(open, WindowIndex::QuestReward);
    else
        open();
}

void FieldNotices::OpenSmithingComplete(const std::vector<std::uint64_t>& equipment) {
    using Window = UIEquipSmithingCompleteWindow;
    WindowManager::CreateAndOpen<Window>(WindowIndex::EquipSmithingCompleteWindow, {},
                                         [equipment](Window& window) { window.Setup(equipment); });
}

void FieldNotices::ExitSpecialArea(const Callback<>& onNoAction) {
    const auto scene = FieldScene::GetInstance();
    if (!scene)
        return;
    const bool endsParty =
        Models::EnigmaModel::Get().IsNowEnigmaMode() && Models::FieldPartyModel::Get().isJoiningParty();
    const char* text = endsParty ? "DIC_FIELD_DUNGEON_AREA_LEAVE_AND_PARTTY_DISSOLUTION_CONFIRM_MESSAGE"
                                 : "DIC_FIELD_DUNGEON_AREA_LEAVE_CONFIRM_MESSAGE";
    CommonDialogManager::Open_YesNo(FormatText(TextOf(text), scene->GetCurrentBlockName()),
                                    {scene.Get(),
                                     [] {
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
