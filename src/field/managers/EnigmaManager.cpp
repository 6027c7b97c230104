/*
 * Sends the player's requests to start, leave or skip an enigma and tells him when the server
 * refuses a start or a skip. Start and exit go through PlayScene, and the request is sent from its
 * completion callback, so the scene comes before the request. A skip is sent at once. The played
 * scenes are remembered in the game config, the running one in EnigmaModel.
 */
#include "EnigmaManager.h"

#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "models/ResultTexts.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/ScreenHold.h"

namespace Norwend::Zoz {

using Models::EnigmaModel;
using Models::SenderClient;
using Models::UserFlagKey;
using Result = Network::mission_protocol::enum_result_state;

EnigmaManager::EnigmaManager() {
    On(&Models::DispatcherClient::A2C_response_error_enigma_start, &EnigmaManager::OnReceivedResponseStartError);
    On(&Models::DispatcherClient::A2C_response_error_enigma_skip, &EnigmaManager::OnReceivedResponseSkipError);
}

static void PlayScene(std::uint64_t eventCode, const Callback<>& onComplete) {
    const auto scene = FieldScene::GetInstance();
    // Without a field scene or an event code the callback still runs, so the request that hangs on
    // it isn't lost.
    if (!scene || !eventCode)
        return onComplete();
    const auto sharp = std::make_shared<ScreenHold>();  // the menus that it was begun from are still open
    sharp->Want({ScreenState::EffectBlurForceOpen});
    // The copy of the shared pointer in this lambda keeps the hold alive after the function has
    // returned. The hold ends before onComplete, so what follows no longer runs under it.
    const auto end = [sharp, onComplete] {
        sharp->End();
        onComplete();
    };
    scene->PlayEventScene(eventCode, {sharp.get(), end}, true, false, true);
}
void EnigmaManager::RequestEnigmaStart(std::uint32_t enigmacode) {
    const auto story = Models::UserFlagModel::GetCategory(UserFlagKey::CategorySnario);
    if (!story->GetFlag(UserFlagKey::IndexSinarioContentsEnigmaJoinCondition))
        return CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ENIGMA_CAN_NOT_JOIN"));
    PlayScene(
        GameSettingsHelper::EnigmaPlayAllyProductID(),
        {this, [enigmacode] { Send([&](SenderClient& sender) { sender.C2A_request_enigma_start(enigmacode); }); }});
}
void EnigmaManager::OnReceivedResponseStartError(std::uint32_t result) {
    Models::TellRefusal(result, {{Result::error_enigma_already_closed, "DIC_ENIGMA_ERROR_START"},
                                 {Result::error_invalid, "DIC_ENIGMA_ERROR_INVALID"}});
    // A refused start also has the screen fade in; a refused skip only shows its text.
    if (const auto scene = FieldScene::GetInstance())
        scene->Arrival->OnScreenFadeIn();
}

void EnigmaManager::RequestEnigmaExit() {
    PlayCoreBrokenCutScene({this, &EnigmaManager::SendRequestEnigmaExit});
}
void EnigmaManager::SendRequestEnigmaExit() {
    Send([](SenderClient& sender) { sender.C2A_request_enigma_exit_area(0); });
}
// Once for each enigma that was won.
void EnigmaManager::PlayCoreBrokenCutScene(const Callback<>& onComplete) {
    auto& enigma = EnigmaModel::Get();
    auto& played = Config::GetGameConfig().PlayedCoreBrokenEnigmaCodes;
    // Copied, because CurrentEnigmaCode may be another by the time the scene ends.
    const std::uint32_t code = enigma.CurrentEnigmaCode;
    // True only for a cleared enigma that isn't in the list yet. With code 7 cleared and not
    // listed, the scene plays and 7 is added at its end; the next exit finds 7 and goes straight
    // to onComplete.
    enigma.IsPlayingCoreBrokenCutScene = enigma.IsCleared() && !played.value().contains(code);
    if (!enigma.IsPlayingCoreBrokenCutScene)
        return onComplete();
    // The code is noted at the end, so a scene that never completes isn't counted as played. If
    // PlayScene has nothing to play it completes at once, and the code is noted all the same. The
    // flag is cleared before onComplete, which sends the exit request.
    PlayScene(GameSettingsHelper::EnigmaPlayCoreBrokenProductID(), {this, [&played, code, onComplete] {
                                                                        played.AddValue(code);
                                                                        EnigmaModel::Get().IsPlayingCoreBrokenCutScene =
                                                                            false;
                                                                        onComplete();
                                                                    }});
}

void EnigmaManager::RequestEnigmaSkip(std::uint32_t enigmacode) {
    Send([&](SenderClient& sender) { sender.C2A_request_skip_enigma(enigmacode); });
}
void EnigmaManager::OnReceivedResponseSkipError(std::uint32_t result) {
    Models::TellRefusal(result, {{Result::error_enigma_already_closed, "DIC_ENIGMA_ALREADY_CLOSED"},
                                 {Result::error_enigma_already_skiped, "DIC_ENIGMA_ALREADY_SKIPED"},
                                 {Result::error_enigma_skip_permission, "DIC_ENIGMA_DONT_HAVE_PERMISSION"},
                                 {Result::error_enigma_can_not_skip, "DIC_ENIGMA_CAN_NOT_SKIP"},
                                 {Result::error_enigma_not_can_attack, "DIC_ENIGMA_CAN_NOT_ATTACK"},
                                 {Result::error_invalid, "DIC_ENIGMA_INVALID"}});
}

}  // namespace Norwend::Zoz
