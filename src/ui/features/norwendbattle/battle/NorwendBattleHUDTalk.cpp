/*
 * Carries the talk of a battle both ways: stamps, markers and chat from others become popups and
 * chat lines, and the player's own choices go out through the battle's Talk. Every kind of line
 * ends in AddChatMessage, which keeps the newest few. The stamp button drives the wheels:
 * OnPressStampButton and OnFrame measure the touch in pressTime_, a wheel reports the choice to
 * SendStamp or SendMarker, and both end in CloseStampMenus. That call also takes back the pause of
 * the input, so each way out of a wheel has to reach it.
 */
#include "NorwendBattleHUDTalk.h"

#include <algorithm>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDAim.h"
#include "NorwendBattleHUDFire.h"
#include "SelectStampInput.h"
#include "UINorwendBattleFieldMenuButton.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/NorwendBattleTalk.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Physics.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(NorwendBattleHUDTalk);

using Norwend::Zoz::TextOf;

void NorwendBattleHUDTalk::OnShown() {
    stampMenu->onSelect = {this, &NorwendBattleHUDTalk::SendStamp};
    stampMenu->onBegin = {this, &NorwendBattleHUDTalk::PauseInput};
    markerMenu->onSelect = {this, &NorwendBattleHUDTalk::SendMarker};
    chatInput->onSubmit.Set(this, [this] { OnSubmitChat(); });
    stampButton->OnStartEndPress = {this, &NorwendBattleHUDTalk::OnPressStampButton};
    // The lines on screen are cleared along with the list, or old text would stay until new
    // messages overwrote it.
    messages_.clear();
    for (auto& line : chatLines)
        line.Clear();
    // Runs even without a battle, so both wheels and the chat start closed in any case.
    CloseStampMenus();
    OnClickCloseChatButton();
    const auto battle = Battle();
    if (!battle)
        return;
    Follow(battle->onRecvStamp, &NorwendBattleHUDTalk::ReceiveStamp);
    Follow(battle->onRecvMarker, &NorwendBattleHUDTalk::ReceiveMarker);
    Follow(battle->onRecvChat, &NorwendBattleHUDTalk::ReceiveChat);
    Follow(battle->onRecvObjectDead, &NorwendBattleHUDTalk::OnReceiveCharaDead);
    Follow(battle->onConquestAreaDominated, &NorwendBattleHUDTalk::OnConquestAreaDominated);
}
void NorwendBattleHUDTalk::OnHidden() {
    CloseStampMenus();
    stamps_.Clear();
    markers_.Clear();
}

// ---- From others

// A new one of the same player takes the place of his last one.
template <class T>
T& NorwendBattleHUDTalk::PopupOf(MarkPool<T>& pool, SceneObject& root, Ref<NorwendBattleFieldCharacterNorwend> sender) {
    // Only active popups are compared; if none belongs to the sender, the pool supplies one.
    for (const auto& one : pool.all)
        if (one && one->GetObject().IsActive() && one->Norwend() == sender.Get())
            return *one;
    return pool.Next(root);
}
static std::string SpriteOf(const std::vector<std::string>& sprites, std::uint64_t code) {
    // A code beyond the list gives an empty name instead of reading past the end: with 12
    // pictures, 11 is the last that counts.
    return code < sprites.size() ? sprites[code] : "";
}
void NorwendBattleHUDTalk::ReceiveStamp(std::uint32_t, const Player& player, std::uint64_t stampCode) {
    constexpr float stampTimeout = 3;
    const auto sender = Battle()->GetFieldPlayerNorwendByAccountId(player.accountid);
    // The picture needs a Norwend to hang over; the chat line is written even if the sender has
    // none in the field.
    if (sender)
        PopupOf(stamps_, *stampPopupRoot, sender).Setup(sender, stampTimeout, SpriteOf(stampSprites, stampCode));
    AddStampOrMarkerChat(player, stampCode);
}
void NorwendBattleHUDTalk::ReceiveMarker(const Player& player, std::uint64_t stampCode, Vector3 position) {
    const auto sender = Battle()->GetFieldPlayerNorwendByAccountId(player.accountid);
    PopupOf(markers_, *stampPopupRoot, sender).Setup(sender, position, SpriteOf(markerSprites, stampCode));
    AddStampOrMarkerChat(player, stampCode);
}
std::vector<NorwendBattleHUDTalk::Sign> NorwendBattleHUDTalk::Signs() const {
    std::vector<Sign> signs;
    const auto add = [&](const auto& pool) {
        // The pools keep inactive popups too, so these are left out of the signs.
        for (const auto& one : pool.all)
            if (one && one->GetObject().IsActive())
                signs.push_back({one->SpriteName(), one->Position()});
    };
    add(stamps_);
    add(markers_);
    return signs;
}

void NorwendBattleHUDTalk::AddChatMessage(ChatMessage message) {
    constexpr double chatMessageTimeout = 25;
    // Expired messages are removed only when a new one arrives, before it takes the front place.
    std::erase_if(messages_, [](const ChatMessage& old) { return old.stopDisplayTime <= Time::UnscaledNow(); });
    message.stopDisplayTime = Time::UnscaledNow() + chatMessageTimeout;
    messages_.insert(messages_.begin(), std::move(message));
    // Cuts off the oldest at the end and never lengthens the list. With 5 lines and 5 messages
    // still valid, a sixth pushes out the last one.
    messages_.resize(std::min(messages_.size(), chatLines.size()));
    for (std::size_t i = 0; i < messages_.size(); ++i)
        chatLines[i].Set(messages_[i]);
}
void NorwendBattleHUDTalk::AddSystemChat(const std::string& message) {
    AddChatMessage({.type = Type::System, .message = message});
}
void NorwendBattleHUDTalk::ReceiveChat(std::uint32_t, const Player& player, const std::string& message) {
    AddChatMessage({.type = Type::Msg, .fromPlayerName = player.name, .message = message});
}
void NorwendBattleHUDTalk::AddStampOrMarkerChat(const Player& player, std::uint64_t stampCode) {
    // Codes count from 0 but the text keys from 1, so code 0 takes the text that ends in _1.
    AddChatMessage({.type = Type::Stamp,
                    .fromPlayerName = player.name,
                    .message = TextOf("DIC_KVB_MENU_ITEM_STAMP_SELECTING_" + std::to_string(stampCode + 1))});
}
void NorwendBattleHUDTalk::OnReceiveCharaDead(Ref<NorwendBattleFieldCharacterBase> from,
                                              NorwendBattleFieldCharacterBase& to) {
    // A character without battle data counts as not ours.
    const bool isOurs = to.BattleData && to.BattleData->TeamId == Battle()->SelfTeamID;
    // Between players, a fall with a known cause names both sides, and isSelfTeam is judged by the
    // victim alone: if the fallen one isn't ours, the line counts for our team. In other cases
    // only our own losses are told.
    if (Battle()->IsPvP() && from)
        AddChatMessage({.type = Type::Kill,
                        .isSelfTeam = !isOurs,
                        .fromPlayerName = from->CharacterName(),
                        .toPlayerName = to.CharacterName()});
    else if (isOurs)
        AddChatMessage({.type = Type::Dead, .fromPlayerName = to.CharacterName()});
}
void NorwendBattleHUDTalk::OnConquestAreaDominated(std::uint32_t before, std::uint32_t now) {
    const bool isOurs = now == Battle()->SelfTeamID;
    // A before of 0 means that nobody held the area. With own team 1, a change from 2 to 1 gives
    // FULL_AREA_GOT, and one from 0 to 2 gives ENPTY_AREA_LOST.
    const char* const key = before   ? isOurs ? "DIC_KVB_CHAT_FULL_AREA_GOT" : "DIC_KVB_CHAT_FULL_AREA_LOST"
                            : isOurs ? "DIC_KVB_CHAT_EMPTY_AREA_GOT"
                                     : "DIC_KVB_CHAT_ENPTY_AREA_LOST";
    AddChatMessage({.type = Type::ConquestArea, .isSelfTeam = isOurs, .message = TextOf(key)});
}

// ---- Wheels: a tap on their button opens that of the stamps, a longer touch that of the markers

void NorwendBattleHUDTalk::OnPressStampButton(bool isDown) {
    // 0 starts the measuring in OnFrame and -1 stops it, so a released button can't open the
    // marker wheel later.
    pressTime_ = isDown ? 0 : -1;
    longPressTextLabel->SetActive(isDown);
    UIUtility::SetActive(progressBar, isDown);
    if (isDown)
        return;
    // If the touch was long enough, the marker wheel is open already, and letting go ends the
    // press there. Otherwise it was a tap.
    if (markerMenu->IsShown())
        markerMenu->OnPress(false);
    else
        OpenStampMenu(false);
}
void NorwendBattleHUDTalk::OnFrame() {
    constexpr float openMarkerTime = 0.5f;
    if (pressTime_ < 0)
        return;
    pressTime_ += Time::Delta();
    // After 0.25 seconds the ring is half full; the cap holds it at 1 while the button stays down.
    progressBar->fillAmount = std::min(pressTime_ / openMarkerTime, 1.0f);
    // The second condition lets one touch open the wheel once, although the time goes on growing.
    if (pressTime_ < openMarkerTime || markerMenu->IsShown())
        return;
    OpenStampMenu(true);
    // The finger went down on the button and not on the wheel, so the wheel has to take over the
    // touch that is under way.
    markerMenu->TakeFinger();
}
void NorwendBattleHUDTalk::OpenStampMenu(bool isMarker) {
    UIUtility::SetActive(stampMenu, !isMarker);
    UIUtility::SetActive(markerMenu, isMarker);
    stampMenuFilter->SetActive(!isMarker);
    // The marker wheel is in use from the moment it opens. The stamp wheel waits for a touch, and
    // its onBegin calls PauseInput then.
    if (isMarker)
        PauseInput();
}
void NorwendBattleHUDTalk::OpenWheelByKey(bool isMarker) {
    OpenStampMenu(isMarker);
    // Needed for the stamp wheel, for which OpenStampMenu doesn't pause; for the marker wheel it
    // repeats the same setting.
    PauseInput();
    (isMarker ? markerMenu : stampMenu)->TakeMouse();
}
void NorwendBattleHUDTalk::CloseWheelByKey() {
    for (auto* wheel : {stampMenu.Get(), markerMenu.Get()})
        if (wheel->IsShown() && wheel->FollowsMouse())
            wheel->OnPress(false);
}
// What the finger does on a wheel is no matter of the Norwend's.
void NorwendBattleHUDTalk::PauseInput() {
    Battle()->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Marker, true);
}
void NorwendBattleHUDTalk::CloseStampMenus() {
    // Also ends a touch in progress; otherwise OnFrame would open the marker wheel after
    // everything was closed.
    pressTime_ = -1;
    UIUtility::SetActive(stampMenu, false);
    UIUtility::SetActive(markerMenu, false);
    UIUtility::SetActive(progressBar, false);
    UIUtility::SetActive(stampMenuFilter, false);
    UIUtility::SetActive(longPressTextLabel, false);
    // OnShown calls this before it knows whether there is a battle, so the input is touched only
    // if there is one.
    if (!Battle())
        return;
    Battle()->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Marker, false);
    Battle()->Input->ResetRotationDragging();
}

void NorwendBattleHUDTalk::SendStamp(int selectedNum) {
    const auto& leaders = leaderOnlyStamps.Get();
    const bool isForLeaders = Contains(leaders, selectedNum);
    // Whoever isn't the leader gets a line in his own chat, and nothing is sent.
    if (isForLeaders && !Battle()->Round->IsSelfTeamLeader)
        AddSystemChat("Leader Only Stamp");
    else if (selectedNum >= 0)
        Battle()->Talk->SendStamp(static_cast<std::uint64_t>(selectedNum));
    // Closes after a refused or negative choice as well, so that the input doesn't stay paused.
    CloseStampMenus();
}
void NorwendBattleHUDTalk::SendMarker(int selectedNum) {
    // The marker goes where the line of sight meets the map. If it meets nothing, as when he looks
    // into the sky, no marker is sent, but the wheel closes all the same.
    const auto ground = Physics::Raycast(NorwendBattleHUDAim::SightRay(Menu().fire->Sight()), Physics::kEndless,
                                         Norwend::Zoz::LayerUtility::MapCollision);
    if (selectedNum >= 0 && ground)
        Battle()->Talk->SendMarker(static_cast<std::uint64_t>(selectedNum), ground->point);
    CloseStampMenus();
}
void NorwendBattleHUDTalk::ForceSendMarker(int selectedNum, Vector3 place) {
    // Unlike SendMarker this has no check for a negative number, and the cast would turn -1 into a
    // huge code, so the caller must pass a real choice.
    Battle()->Talk->SendMarker(static_cast<std::uint64_t>(selectedNum), place);
}

// ---- Text

void NorwendBattleHUDTalk::OnClickOpenChatButton() {
    chatMenu->SetActive(true);
    chatInput->SetSelected(true);
}
void NorwendBattleHUDTalk::OnClickCloseChatButton() {
    chatMenu->SetActive(false);
}
void NorwendBattleHUDTalk::OnSubmitChat() {
    // The text is cleared only if SendChat accepts it. Otherwise it stays in the field for the
    // next opening, though the chat closes either way.
    if (Battle()->Talk->SendChat(chatInput->Value()))
        chatInput->SetValue("");
    OnClickCloseChatButton();
}
