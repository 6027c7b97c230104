/*
 * Turns the server's messages about waves, bosses, dramas, tutorial steps and chat into calls on
 * the user interface, and answers where the server waits for one. What is shown on UIBattleMain
 * mostly runs as a routine of BattleManager that first waits for that screen, and such routines
 * end with the battle. Two members hold state between messages: isStartingBoss_ keeps a second
 * waiting routine from being started, and playingDrama_ keeps a drama from being answered twice.
 */
#include "BattleCourse.h"

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Until.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/chat/ChatLogModel.h"
#include "models/enigma/EnigmaModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_player_return_struct.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_battle_content_type.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend;
using namespace Norwend::Network::mission_protocol;

BattleCourse::BattleCourse(BattleManager& battle) : battle_(battle) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_play_drama, &BattleCourse::OnRecvPlayDrama);
    On(&Server::A2C_end_drama, &BattleCourse::OnRecvEndDrama);
    On(&Server::A2C_battle_update_information, &BattleCourse::OnRecvBattleUpdateInformation);
    On(&Server::A2C_battle_update_wave_information, &BattleCourse::OnRecvBattleUpdateWaveInformation);
    On(&Server::A2C_battle_update_sequence_index, &BattleCourse::OnRecvUpdateSequenceIndex);
    On(&Server::A2C_response_battle_use_stackeditem, &BattleCourse::OnRecvBattleBoostItemUse);
    On(&Server::A2C_recv_chat_messsage, &BattleCourse::OnRecvChat);
    On(&Server::A2C_send_chat_wisper_error, &BattleCourse::OnRecvWisperError);
    On(&Server::A2C_battle_player_return, &BattleCourse::OnRecvBattlePlayerReturn);
}

// BattleManager::Forget stops the routines before it calls this. A stopped OnStartBossRoutine
// can't take back isStartingBoss_ itself, and with the flag left set the next StartBoss would
// start no routine.
void BattleCourse::Clear() {
    playingDrama_.reset();
    isStartingBoss_ = false;
}

// ---- Waves

void BattleCourse::UpdateWave(std::uint32_t now, std::uint32_t max) {
    battle_.Run(ShowWave(now, max));
}
Routine BattleCourse::ShowWave(std::uint32_t now, std::uint32_t max) {
    co_await Until([] { return UIBattleMain::IsShown(); });
    UIBattleMain::GetInstance()->ShowWave(now, max);
    // Comes after the wait, since CreateBossHpBar does nothing without the screen.
    CreateBossHpBar();
    RealTimeTalkManager::Request(RealTimeTalkManager::WaveUpdate);
}
void BattleCourse::UpdateBattleWaveInfomation(const std::string& text) {
    const std::string words = UITextAnalysis::Analysis(text);
    battle_.Run(ShowInformation(words.empty() ? Zoz::TextOf("WAVETEXT_0_0") : words));
}
Routine BattleCourse::ShowInformation(std::string text) {
    co_await Until([] { return UIBattleMain::IsShown(); });
    UIBattleMain::GetInstance()->ShowInformation(text);
}

// ---- Bosses

void BattleCourse::CreateBossHpBar() {
    constexpr std::int32_t kBoss = 1, kLeader = 3;
    const auto display = UIBattleMain::GetInstance();
    if (!display)
        return;
    Ref<BattleObjectData> target;
    const bool isEnigma = Models::EnigmaModel::Get().isNowEnigmaMode;
    // Among the living, the first leader or boss that is no part ends the search; in an enigma
    // only leaders count. A part is kept until something better comes: of parts 4 and 6 and body
    // 9, in that order, 9 is shown, and of the parts alone 6. With nobody found, ShowBoss gets an
    // empty target.
    if (battle_.TableData && battle_.TableData->bossFlag)
        for (const auto& [id, one] : battle_.CharacterList) {
            if (!one || one->NowHp() <= 0 || !(one->Attribute == kLeader || (one->Attribute == kBoss && !isEnigma)))
                continue;
            target = one;
            if (const auto mob = one->mobData(); !mob || mob->mobType != NorwendData::MOB_TYPE::PARTS)
                break;
        }
    display->ShowBoss(target);
}

// The flags follow each call, but no second routine starts while one waits. A daily boss, (false,
// true), sets IsDailyBossBattle and shows the score; a challenge, (true, true), is a daily battle
// without the score; (false, false) is an area boss.
void BattleCourse::StartBoss(bool isBossChallenge, bool isDaily) {
    battle_.IsDailyBossBattle = isDaily;
    battle_.IsAreaBossBattle = !isDaily;
    battle_.IsDailyBossShowScore = !isBossChallenge;
    if (!std::exchange(isStartingBoss_, true))
        battle_.Run(OnStartBossRoutine());
}
// Somebody may wait for it who isn't there yet.
Routine BattleCourse::OnStartBossRoutine() {
    while (battle_.OnStartBoss.IsEmpty())
        co_await Seconds(1);
    // Taken back before the event, so that a listener may start the next boss from within it. The
    // row is read now, not when the wait began.
    isStartingBoss_ = false;
    if (battle_.TableData)
        battle_.OnStartBoss.Raise(*battle_.TableData);
}

// Brings a returning player up to date through the same methods that the single messages use. A
// legendary boss counts as a daily one here.
void BattleCourse::OnRecvBattlePlayerReturn(const battle_player_return_struct& state) {
    using Type = enum_battle_content_type;
    UpdateWave(state.now_wave, state.max_wave);
    UpdateBattleWaveInfomation(state.information_text);
    if (state.content_type == Type::dailyboss || state.content_type == Type::legendaryboss)
        StartBoss(false, true);
    else if (state.content_type == Type::bosschallenge)
        StartBoss(true, true);
}

// ---- Stories in the middle of it

void BattleCourse::OnRecvPlayDrama(const drama_struct& drama) {
    battle_.Orders->ResetTarget(false);
    // This holds the server's code, while played_ gets the number that UIDrama gives to this
    // showing. The result callback answers with the index it is given, TellWhenBrokenOff with the
    // one the server sent; whichever comes first empties playingDrama_, and the other sends
    // nothing.
    playingDrama_ = drama.code;
    DramaOptions options;
    options.option = drama.optionvalue;
    options.reset = false;
    options.result = {this, [this](UIDrama& window, std::int32_t, std::int32_t index) {
                          window.Close();
                          SendEndDrama(static_cast<std::uint32_t>(index));
                      }};
    played_ = UIDrama::Play(static_cast<std::int32_t>(drama.code), static_cast<std::int32_t>(drama.index), options);
    battle_.Run(TellWhenBrokenOff(played_, drama.index));
}
Routine BattleCourse::TellWhenBrokenOff(std::uint32_t drama, std::uint32_t index) {
    co_await Until([&] { return !UIDrama::IsPlaying(drama); });
    // If showing 7 is replaced by 8, the routine of 7 finds played_ at 8 and stays silent.
    // Otherwise it would answer for 8, which is still playing.
    if (drama == played_)  // else another one has taken its place
        SendEndDrama(index);
}
void BattleCourse::SendEndDrama(std::uint32_t index) {
    if (!playingDrama_)
        return;
    playingDrama_.reset();
    Send([=](Models::SenderClient& sender) { sender.C2A_end_play_drama(index); });
}
void BattleCourse::OnRecvEndDrama() {
    // Emptied before End: the server knows already, and the closing drama must not send it an
    // answer.
    playingDrama_.reset();
    UIDrama::End(played_);
}

// A finished step sets the next one: after index 2 the server gets 3.
void BattleCourse::OnRecvUpdateSequenceIndex(std::uint32_t index) {
    if (battle_.TableData)
        UITutorialControl::RequestBattleTutorial(battle_.TableData->eventName.Str(), index,
                                                 {this, [index] { SendSetSequenceIndex(index + 1); }});
}
void BattleCourse::SendSetSequenceIndex(std::uint32_t index) {
    Send([=](Models::SenderClient& sender) { sender.C2A_battle_request_set_sequence_index(index); });
}
void BattleCourse::SendGetSequenceIndex(std::uint32_t index) {
    Send([=](Models::SenderClient& sender) { sender.C2A_battle_request_get_sequence_index(index); });
}

// ---- What the player and others do meanwhile

void BattleCourse::OnRecvBattleBoostItemUse(std::uint32_t result, std::uint64_t, std::uint32_t, std::uint32_t value) {
    battle_.Run(ShowBoostItem(result, value));
}
Routine BattleCourse::ShowBoostItem(std::uint32_t result, std::uint32_t value) {
    co_await Until([] { return UIBattleMain::IsShown(); });
    UIBattleMain::GetInstance()->ShowBoostItem(result, value);
}

void BattleCourse::OnRecvChat(const std::vector<chatmessagedata_struct>& messages) {
    for (const auto& one : messages)
        Models::ChatLogModel::Get().AddChatLog(one.chattype, {one.icon.type, one.icon.code, one.icon.frame},
                                               one.tolkerid, one.tolkerobjectid, one.tolkername, one.message, one.time,
                                               true);
}
void BattleCourse::OnRecvWisperError(std::uint32_t result, std::uint32_t accountId) {
    constexpr std::uint32_t kSystemError = 9;
    // A result of 0 means no error and leaves the log alone.
    if (result)
        Models::ChatLogModel::Get().AddChatLog(kSystemError, {}, accountId, 0,
                                               Zoz::TextOf("DIC_CHAT_WISPER_ERROR_NAME"),
                                               Zoz::TextOf("DIC_CHAT_WISPER_ERROR_INFO"));
}
