/*
 * Lets a player send stamps and shows those of both sides in balloons. A stamp travels as its
 * index in stampSprites: OnClickStamp sends it, and UpdateChatMessage turns the text that arrives
 * back into a picture for one of the two balloons. Initialize connects this to the manager and has
 * to come first. isChoosing_ follows the window, which closes by a tween and stays active.
 */
#include "UIColosseumChatStamp.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/StringParseHelper.h"

COMPONENT(UIColosseumChatStampMessage);
COMPONENT(UIColosseumChatStamp);

using namespace Norwend::Zoz;

// ---- A balloon

void UIColosseumChatStampMessage::SetMessage(const Sprite& stamp) {
    stampSprite->atlas = stamp.atlas;
    stampSprite->spriteName = stamp.spriteName;
    GetObject().SetActive(true);
    balloonTween->PlayForward();
    balloonTween->ResetToBeginning();
    left_ = displayTime;
}
void UIColosseumChatStampMessage::SetMute(bool isMute) {
    // Only the pictures are switched off. The balloon's time runs on, so a stamp uncovered early
    // enough is seen for what is left of it.
    stampSprite->SetEnabled(!isMute);
    balloonSprite->SetEnabled(!isMute);
}
void UIColosseumChatStampMessage::OnFrame() {
    // The time counts only once the balloon has fully opened. At zero it has already been sent
    // back and must not be again.
    if (left_ <= 0 || balloonTween->IsPlaying())
        return;
    left_ -= Time::Delta();
    if (left_ <= 0)
        balloonTween->PlayReverse();
}

// ---- The stamps

void UIColosseumChatStamp::Initialize() {
    const auto manager = ColosseumManager::GetInstance();
    Follow(manager->OnUpdateChatStamp, &UIColosseumChatStamp::UpdateChatMessage);
    Follow(manager->OnBattleResult, &UIColosseumChatStamp::OnBattleResult);
    // Those who only watch get the balloons, but no button.
    chatStampButton->SetActive(manager->Role() == ColosseumManager::Viewer::Player);
    chatStampWindow->SetActive(false);
    isChoosing_ = false;
    playersChatStampMessage->GetObject().SetActive(false);
    enemysChatStampMessage->GetObject().SetActive(false);
    isMute_ = !Config::GetGameConfig().IsLookDuelStamp.value();
    ShowMute();
}

// What was sent last is still seen behind the result.
void UIColosseumChatStamp::OnBattleResult() {
    chatStampButton->SetActive(false);
    chatStampWindow->SetActive(false);
    isChoosing_ = false;
}

void UIColosseumChatStamp::OnClickChatStampButton() {
    chatStampWindow->SetActive(true);
    chatStampTween->PlayForward();
    isChoosing_ = true;
}
void UIColosseumChatStamp::OnCloseChatStampWindow() {
    chatStampTween->PlayReverse();
    isChoosing_ = false;
}
bool UIColosseumChatStamp::PutAway() {
    // Read before closing, which clears it; the caller learns whether there was anything to put
    // away.
    const bool wasChoosing = isChoosing_;
    if (wasChoosing)
        OnCloseChatStampWindow();
    return wasChoosing;
}

void UIColosseumChatStamp::OnClickStamp() {
    // One handler serves the whole set: the stamp is the one whose object the pressed button lies
    // under. The window closes even if none fits.
    for (std::size_t i = 0; i < stampSprites.size(); ++i)
        if (Button::current && Button::current->GetObject().IsBelow(stampSprites[i].GetObject()))
            ColosseumManager::GetInstance()->SendStamp(i);
    OnCloseChatStampWindow();
}

// For this match alone: the setting is that of the options.
void UIColosseumChatStamp::OnClickMute() {
    isMute_ = !isMute_;
    ShowMute();
    OnCloseChatStampWindow();
}
void UIColosseumChatStamp::ShowMute() {
    // The player's own balloon isn't affected.
    enemysChatStampMessage->SetMute(isMute_);
    muteButtonSprite->SetActive(isMute_);
}

void UIColosseumChatStamp::UpdateChatMessage(std::uint32_t accountId, const std::string& message) {
    // "3" means the fourth picture. Text that is no number, or a number without a picture, shows
    // nothing.
    const auto number = ParseNumber<std::uint32_t>(message);
    const Sprite* stamp = number ? stampSprites.Get(*number) : nullptr;
    // Any account but the player's own counts as the opponent's.
    const bool isOwn = accountId == ColosseumManager::GetInstance()->IDAndFlag->PlayerInfo.account_id;
    if (stamp)
        (isOwn ? playersChatStampMessage : enemysChatStampMessage)->SetMessage(*stamp);
}
