/*
 * Plays the talks that the server begins, reports their end to it, and chooses what the player
 * sees after a lost battle. A talk starts at once or waits until an open description page is
 * closed; from then on Accompany watches it until it is over. playingDrama_ holds the talk whose
 * end is still to be reported, and SendEndDrama empties it as it sends, so that a talk that ends
 * in several ways at once is reported a single time.
 */
#include "FieldDramas.h"

#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/Until.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/arena/ArenaModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_information_window.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UIInformationFromBattleDefeat.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

FieldDramas::FieldDramas(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_play_drama, &FieldDramas::OnRecvPlayDrama);
    On(&Server::A2C_end_drama, &FieldDramas::OnRecvEndDrama);
    On(&Server::A2C_show_information_window, &FieldDramas::OnShowInformationWindow);
}

void FieldDramas::OnRecvPlayDrama(const Drama& drama) {
    // A newer talk takes the place of one that still waits for the page; otherwise both would
    // start when it closes.
    waiting_.Stop();
    if (WindowManager::IsActiveWindow(WindowIndex::CommonDescriptionWindow))
        waiting_ = WindowManager::GetInstance()->Start(PlayOnceRead(drama));
    else
        Play(drama);
}
// Whoever has just opened a page reads what explains it, before somebody leads him elsewhere. A battle or a journey
// that closes it ends the talk, too, as it ends one that has begun.
Routine FieldDramas::PlayOnceRead(Drama drama) {
    // The drama is taken by value, because the message it came with may be gone when this resumes.
    co_await WindowManager::UntilClosed(WindowIndex::CommonDescriptionWindow);
    const auto scene = FieldScene::GetInstance();
    // Only while a scene is being built is the talk dropped and reported as ended; in the other
    // cases it plays now.
    if (!scene || !scene->IsBuilding()) {
        Play(drama);
        co_return;
    }
    // Must be set first, since SendEndDrama sends nothing while it is empty.
    playingDrama_ = drama;
    SendEndDrama(static_cast<std::int32_t>(drama.index));
}
void FieldDramas::Play(const Drama& drama) {
    if (Models::AutoMoveModel::Get().IsAutoMoving())
        field_.Movement->SelfMoveStop(false);
    // Noted before ShowFieldMenu below, which may change which pages are active. The list stays
    // until the next talk begins, so Interrupted can still be asked after this one has ended.
    interrupted_.clear();
    for (const auto page : {WindowIndex::GameMenu, WindowIndex::ColosseumMenu, WindowIndex::GuildWindow,
                            WindowIndex::GuildColosseumSettingWindow})
        if (WindowManager::IsActiveWindow(page))
            interrupted_.push_back(page);
    if (WindowManager::IsActivedMenu())
        WindowManager::ShowFieldMenu();
    KeyInputUIPriorityManager::GetInstance().Add(&dramaKeys_);
    // Set before the talk starts, because the callback for its end reports only while this holds a
    // drama.
    playingDrama_ = drama;
    played_ =
        UIDrama::Play(static_cast<std::int32_t>(drama.code), static_cast<std::int32_t>(drama.index),
                      {.option = drama.optionvalue,
                       .reset = false,
                       .result = {this, [this](UIDrama&, std::int32_t, std::int32_t index) { SendEndDrama(index); }}});
    // The watcher of an earlier talk has to go: it would see its own talk ended, find the new one
    // in playingDrama_ and report that as over.
    accompanied_.Stop();
    if (const auto scene = FieldScene::GetInstance())
        accompanied_ = scene->Start(Accompany(played_));
}
std::vector<FieldDramas::WindowIndex> FieldDramas::Interrupted() {
    const auto field = FieldManager::GetInstance();
    return field && field->Dramas ? field->Dramas->interrupted_ : std::vector<WindowIndex>();
}
// The server waits for its end, whatever has ended it.
Routine FieldDramas::Accompany(std::uint32_t drama) {
    const auto self = field_.Self;
    // Waits for the player to arrive where he is led. The wait also ends if the talk is over or
    // there is nobody to be led.
    co_await Until(
        [&] { return !UIDrama::IsPlaying(drama) || !self || !self->RemoteCtrl || self->RemoteCtrl->isArrived(); });
    ShowBoth();
    co_await Until([&] { return !UIDrama::IsPlaying(drama); });
    // Reached with a value only if neither the talk's own callback nor the server has ended it
    // before.
    if (playingDrama_)
        SendEndDrama(static_cast<std::int32_t>(playingDrama_->index));
}
// Whoever has come towards the camera would be hidden by the one he talks to.
void FieldDramas::ShowBoth() const {
    const auto other = field_.Touches->LastTouched();
    auto* camera = CameraUtil::Control<FieldCameraControl>();
    // The camera moves only if no distance is left between the two. It aims at half the other's
    // height: 1 above its position for a Height of 2.
    if (camera && other && field_.Self && field_.Touches->GetTalkCharacterDistance(*other) <= 0)
        camera->MoveCameraPast(other->GetObject().Position() + Vector3(0, other->Height / 2, 0));
}
void FieldDramas::SendEndDrama(std::int32_t index) {
    // Emptied before sending, so a second call for the same talk does nothing.
    if (std::exchange(playingDrama_, std::nullopt))
        Send([&](Models::SenderClient& sender) { sender.C2A_end_play_drama(static_cast<std::uint32_t>(index)); });
}
void FieldDramas::SkipTutorial() {
    constexpr std::uint32_t kSkipped = 973;
    Send([](Models::SenderClient& sender) { sender.C2A_play_drama({.code = kSkipped}); });
}
void FieldDramas::SendAchievementCheckPlayIrregularDrama(std::int32_t dramaCode, std::int32_t dramaIndex) {
    Send([&](Models::SenderClient& sender) {
        sender.C2A_achievement_check_play_irregular_drama(static_cast<std::uint32_t>(dramaCode),
                                                          static_cast<std::uint32_t>(dramaIndex));
    });
}
void FieldDramas::OnRecvEndDrama(std::uint32_t index) {
    waiting_.Stop();
    // Emptied before the talk is closed, so that neither its callback nor Accompany reports an end
    // that came from the server itself.
    playingDrama_.reset();
    UIDrama::End(played_);
    RemoveKeyInputUIPriority();
    OnDramaFinished.Raise(index);
}
void FieldDramas::RemoveKeyInputUIPriority() {
    // Removes all entries of these keys at once, since Play adds one for each talk, even if the
    // one before was never ended.
    KeyInputUIPriorityManager::GetInstance().RemoveAll(&dramaKeys_);
}

// ---- After a lost battle

void FieldDramas::ShowInformationWindow() {
    // The type is used up by reading it, so one message shows its window at most once; types other
    // than a lost battle are dropped here.
    const std::uint32_t type = std::exchange(informationWindowShowType_, enum_information_window::blank);
    if (type != enum_information_window::battle_lose)
        return;
    // The first case that fits wins: the dungeon's talk, then the enigma's, then the general
    // window. That last one also needs the player's setting and gives way to battles that return
    // to windows of their own, for which FieldBattles sets its two flags.
    if (Models::InstanceDungeonModel::Get().IsNowInstanceDungeon())
        UIDrama::Play(GameSettingsHelper::DungeonBattleLoseDramaId(), 0, {.reset = false});
    else if (Models::EnigmaModel::Get().IsNowEnigmaMode())
        UIDrama::Play(GameSettingsHelper::EnigmaBattleLoseDramaId(), 0, {.reset = false});
    else if (Config::GetGameConfig().NeedDisplayInformationFromBattleDefeat.value() &&
             !field_.Battles->IsEndMemoriesBattle && !field_.Battles->IsEndRetryBattle &&
             !Models::ArenaModel::Get().ReopenArenaOpponentWnd && !Models::WarModel::Get().IsNowWarMode())
        WindowManager::CreateAndOpen<UIInformationFromBattleDefeat>(
            [](UIInformationFromBattleDefeat& window) { window.SetUp(); });
}

}  // namespace Norwend::Zoz
