/*
 * Sends the player's chat, stamps, markers and respawn wishes to the server, and passes on what
 * the server sends back. The constructor binds the handlers; those for messages, stamps, chat and
 * markers raise an event on the battle and leave the display to its listeners. A drama takes the
 * menu and the input away, and a routine gives them back after it ends. Script orders are run
 * here: the text is split at slashes, and one Script object carries the current object and order
 * from element to element until one fails.
 */
#include "NorwendBattleTalk.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleSystemNotifyInfo.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "characters/actions/MotionController.h"
#include "engine/Until.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_norwendbattle_communication_mode.h"
#include "protocol/vector3_struct.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::DispatcherClient;
using Norwend::Models::SenderClient;
using Mode = enum_norwendbattle_communication_mode;

// The battle is kept as a reference and used by the handlers, so it has to outlive this object.
NorwendBattleTalk::NorwendBattleTalk(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_systemmessage_notify, &NorwendBattleTalk::OnRecvSystemMessage);
    On(&DispatcherClient::T2C_norwendbattle_stamp_notify, &NorwendBattleTalk::OnRecvStamp);
    On(&DispatcherClient::T2C_norwendbattle_chat_notify, &NorwendBattleTalk::OnRecvChat);
    On(&DispatcherClient::T2C_norwendbattle_marker_notify, &NorwendBattleTalk::OnRecvMarker);
    On(&DispatcherClient::T2C_norwendbattle_lua_order, &NorwendBattleTalk::OnRecvOrder);
    On(&DispatcherClient::A2C_play_drama, &NorwendBattleTalk::OnPlayDrama);
}

// ---- The player speaks

bool NorwendBattleTalk::SendChat(const std::string& message) {
    // The emptiness test is made on the filtered text, so a message of which the filter leaves
    // nothing is never sent. The lambda refers to this local string and may run only while
    // SendChat does.
    const std::string clean = NgwordTableHelper::AnalysisNGWord(message);
    return !clean.empty() && Send([&](SenderClient& sender) { sender.C2T_norwendbattle_chat(Mode::team, clean); });
}
void NorwendBattleTalk::SendStamp(std::uint64_t stampCode) {
    Send([=](SenderClient& sender) { sender.C2T_norwendbattle_stamp(Mode::team, stampCode); });
}
void NorwendBattleTalk::SendMarker(std::uint64_t stampCode, Vector3 position) {
    Send(
        [=](SenderClient& sender) { sender.C2T_norwendbattle_marker(stampCode, NetworkManager::c3sVector(position)); });
}
void NorwendBattleTalk::SendRepopPoint(std::uint32_t eventLocationId) {
    Send([=](SenderClient& sender) { sender.C2T_request_update_respawn_position(eventLocationId); });
}

// ---- Others speak

void NorwendBattleTalk::OnRecvSystemMessage(std::uint32_t teamId, std::uint32_t iconId, const std::string& textKey,
                                            const std::vector<std::string>& args) {
    // Team 0 addresses everybody; a message for another team is dropped. The icon number is cast
    // straight to the notify type, so the two must agree: 1 becomes DefenseBattleWaveInfo and 99
    // ClearTopTeamInfo.
    if (!teamId || teamId == battle_.SelfTeamID)
        battle_.onRecvSystemNotify.Raise(
            NorwendBattleSystemNotifyInfo(static_cast<NorwendBattleSystemNotifyType>(iconId), textKey, args));
}
void NorwendBattleTalk::OnRecvStamp(std::uint32_t mode, std::uint32_t accountId, std::uint64_t stampCode) {
    // There is no team check here as there is for system messages; listeners get the mode and can
    // tell by it.
    battle_.onRecvStamp.Raise(mode, battle_.GetFieldPlayer(accountId), stampCode);
}
void NorwendBattleTalk::OnRecvChat(std::uint32_t mode, std::uint32_t accountId, const std::string& message) {
    battle_.onRecvChat.Raise(mode, battle_.GetFieldPlayer(accountId), message);
}
void NorwendBattleTalk::OnRecvMarker(std::uint32_t accountId, std::uint64_t stampCode, const vector3_struct& position) {
    // The position is converted first and tested afterwards, so listeners get no marker whose
    // place fails Places::IsNumber.
    if (const Vector3 place = NetworkManager::s3cVector(position); Places::IsNumber(place))
        battle_.onRecvMarker.Raise(battle_.GetFieldPlayer(accountId), stampCode, place);
}

// Without an open field menu this does nothing, so a drama can also start or end while the menu is
// missing.
static void ShowDisplay(bool show) {
    if (const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>())
        menu->TemporirityDisplay(show);
}
void NorwendBattleTalk::OnPlayDrama(const drama_struct& drama) {
    ShowDisplay(false);
    battle_.Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Drama, true);
    // The handle has to be stored before the routine runs, because the routine compares its own
    // handle with this one to see whether it is still the latest.
    lastDrama_ =
        UIDrama::Play(static_cast<std::int32_t>(drama.code), static_cast<std::int32_t>(drama.index), {.reset = false});
    battle_.Run(DriveOnAfter(lastDrama_));
}
// Each drama gets its own routine with its own copy of the handle. If drama 8 starts while 7
// plays, the routine of 7 wakes, finds 8 in lastDrama_ and leaves the pause alone; the routine of
// 8 lifts it.
Routine NorwendBattleTalk::DriveOnAfter(std::uint32_t drama) {
    // The lambda may refer to the parameter across the wait, because a coroutine keeps its
    // parameters in its own frame.
    co_await Until([&] { return !UIDrama::IsPlaying(drama); });
    if (drama != lastDrama_)
        co_return;  // another one has taken its place
    // Drags are reset before the pause is lifted, so that one begun before the drama doesn't go on
    // after it.
    battle_.Input->ResetRotationDragging();
    battle_.Input->ResetMoveDragging();
    battle_.Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Drama, false);
    ShowDisplay(true);
}

// ---- The script of the battle

// "[object_id]:4/[motion]:12/[object_id]:5": an order counts for each object that is named after it, too. What can't be
// read or done ends the whole text.
class NorwendBattleTalk::Script {
public:
    explicit Script(NorwendBattleManager& battle) : battle_(battle) {}
    bool Do(std::string_view element) {
        // An element without a value is skipped and doesn't end the text. Pieces after the second
        // are ignored.
        const auto pieces = SplitText(element, ':');
        if (pieces.size() < 2)
            return true;
        const std::string_view key = pieces[0], value = pieces[1];
        const auto number = ParseNumber<std::uint64_t>(value);
        const auto id = ParseNumber<double>(value);  // may be written as "4.0"
        if (key == "[release_guide_to_rect]") {
            battle_.Effects->ClearSelfGuideLine();
        } else if (key == "[object_id]") {
            // Written as a negated range so that NaN fails as well. The cast below is only defined
            // for values that fit; it drops a fraction, so 4.7 names object 4.
            if (!id || !(*id >= 0 && *id <= UINT32_MAX))
                return false;
            object_ = static_cast<std::uint32_t>(*id);
        } else if (const auto order = std::find(std::begin(kOrders), std::end(kOrders), key);
                   order != std::end(kOrders)) {
            if (!number)
                return false;
            // This keeps a view of the key and no copy, so the characters behind it must last as
            // long as the Script is used.
            order_ = key;
            value_ = *number;
        }
        // With "[object_id]:4/[motion]:12/[object_id]:5" the first element finds no order yet and
        // does nothing, the second plays motion 12 on object 4, and the third plays it on object
        // 5.
        return order_.empty() || Repeat();
    }

private:
    // A new order needs its key in kOrders and a branch of its own in Repeat; without the branch
    // it would be treated there like the switching off of a skill effect.
    static constexpr std::string_view kMotion = "[motion]", kEffectOn = "[skill_effect_on]",
                                      kEffectOff = "[skill_effect_off]", kWeather = "[changeweather]",
                                      kGuide = "[guide_to_rect]", kBrokenPart = "[broken_part]",
                                      kOrders[] = {kMotion, kEffectOn, kEffectOff, kWeather, kGuide, kBrokenPart};
    // Weather and guide ignore the object, and a broken part needs just its id. Motions and skill
    // effects need a living character. False ends the text.
    bool Repeat() {
        if (order_ == kWeather) {
            if (const auto weather = WeatherManager::GetInstance())
                weather->ReloadWeatherDataDirectly(static_cast<int>(value_), 0);
            return true;
        }
        if (order_ == kGuide) {
            battle_.Effects->RequestGuideToRect(static_cast<std::uint32_t>(value_));
            return true;
        }
        if (order_ == kBrokenPart) {
            battle_.Effects->OnNorwendPartBroken(object_, static_cast<std::uint32_t>(value_));
            return true;
        }
        const auto one = battle_.FieldAICharacters.Get(object_);
        // The object has to be named before a motion or an effect: until then the id is 0, and if
        // nobody is found under it, the rest of the text is lost.
        if (!one || one->IsDead())
            return false;
        // For a motion the value is a motion id, and the result of this lookup isn't used. An
        // unknown skill, or one without effect1, changes nothing but lets the text go on.
        const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(value_);
        if (order_ != kMotion && skill && skill->effect1)
            one->SetSkillEffect(*skill, order_ == kEffectOn);
        else if (order_ == kMotion && one->BattleData->MotionCtrl)
            one->BattleData->MotionCtrl->RequestMotion(static_cast<MOTION_ID>(value_));
        return true;
    }

    NorwendBattleManager& battle_;
    std::uint32_t object_ = 0;
    std::string_view order_;
    std::uint64_t value_ = 0;
};

void NorwendBattleTalk::OnRecvOrder(const std::string& order) {
    // A fresh Script for each text, so neither object nor order carries over from the one before.
    Script script(battle_);
    for (const std::string_view element : SplitText(order, '/'))
        if (!script.Do(element))
            return;
}
