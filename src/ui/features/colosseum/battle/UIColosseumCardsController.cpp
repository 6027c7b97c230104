/*
 * Keeps the player's hand and takes each card from the choice to the landing. CharacterSetting
 * lets the character hover and sends the request; CreateCharacterSuccess takes the answer and
 * either deals the next card, pays and lands him, or gives the card back. Between the two,
 * charaSettings_ holds what was asked, by hand place, and an answer without an entry there is
 * dropped. Initialize has to come first, since the answers need battle_. Card states decide who
 * may change a card: one that waits for the server or for the next turn is passed over when
 * another is chosen.
 */
#include "UIColosseumCardsController.h"

#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/CircularSectorMeshRenderer.h"
#include "battle/party/SkillArea.h"
#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "masterdata/SkillData.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumCharacterName.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/features/colosseum/battle/UIColosseumPlacementArea.h"
#include "ui/features/colosseum/battle/UIColosseumTimerControllerOnline.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/states/ObjectStateController.h"

COMPONENT(UIColosseumCardsController);

using namespace Norwend::Zoz;
using State = UIColosseumCard::CardStateType;

void UIColosseumCardsController::Initialize(UIColosseumBattleMainOnline& battle) {
    // Drops what is left of an earlier match; on the first call battle_ is still null and nothing
    // happens.
    FinalizeUI();
    battle_ = battle;
    const auto manager = ColosseumManager::GetInstance();
    const auto& match = *manager->IDAndFlag;
    for (std::size_t i = 0; i < colosseumCards.size(); ++i)
        colosseumCards[i].Initialize(static_cast<int>(i), match.TeamID, this);
    cardPushArea->Initialize(*this);
    // Deck and hand may differ in length: a deck of three fills places 0 to 2.
    for (std::size_t i = 0; i < std::min(colosseumCards.size(), match.PlayerDeck.size()); ++i)
        colosseumCards[i].SetCardData(match.PlayerDeck[i].slot_id);
    messageLabel->text = "";
    manager->OnCreateCharacterSuccess.Add(this, &UIColosseumCardsController::CreateCharacterSuccess);
    manager->OnElixirUpdate.Add(this, &UIColosseumCardsController::RefreshCostColor);
    manager->OnAddDeckCharacter.Add(this, &UIColosseumCardsController::OnAddDeckCharacter);
    TellNewMarks();
}
void UIColosseumCardsController::FinalizeUI() {
    // Both Initialize and OnRemoved come here. Emptying battle_ in the test lets the cleanup run
    // once for each Initialize.
    if (!std::exchange(battle_, nullptr))
        return;
    // An answer that comes after this finds no entry, so CreateCharacterSuccess leaves it alone.
    charaSettings_.clear();
    DeleteAllWaittingEffects();
    // The area hangs under RootColosseumObject, not under the hand, so it wouldn't go with it.
    if (const auto area = std::exchange(skillArea_, nullptr))
        area->GetObject().Destroy();
}
void UIColosseumCardsController::OnAppPause(bool paused) {
    if (!paused)
        TakeBack();
}
void UIColosseumCardsController::TakeBack() {
    if (!battle_)
        return;
    // Places 0 to 3 only: the one at NextCardSlotNumber is a preview and can't be in play.
    for (std::size_t i = 0; i < std::min(colosseumCards.size(), NextCardSlotNumber); ++i)
        colosseumCards[i].Resume();
}

// ---- Which card is meant

UIColosseumCard* UIColosseumCardsController::FindCard(State state) const {
    for (auto& card : colosseumCards)
        if (card.CardState() == state)
            return &card;
    return nullptr;
}
// Those that wait for something have nothing to do with it.
void UIColosseumCardsController::SetStates(const UIColosseumCard* chosen, State state, State others) {
    // With null as chosen, the rest go back to Wait. If the first of Wait, Wait, Created is
    // tapped, the result is SelectPush, DisablePush, Created.
    for (auto& card : colosseumCards)
        if (card.CardState() != State::WaittingCreate && card.CardState() != State::Created)
            card.SetCardState(&card == chosen ? state : chosen ? others : State::Wait);
}
void UIColosseumCardsController::SetPushCardFlag(UIColosseumCard* chosen) {
    SetStates(chosen, State::SelectPush, State::DisablePush);
    if (!chosen)
        cardPushArea->SetActivePlacementArea(false, 0);
}
// A drag also ends a tap: the card that was SelectPush becomes DisableDrag, and PushedCard finds
// none.
void UIColosseumCardsController::SetDragCardFlag(UIColosseumCard* dragged) {
    SetStates(dragged, State::SelectDrag, State::DisableDrag);
}
// Cards in WaittingCreate stay as they are; only the server's answer frees those.
void UIColosseumCardsController::SetNewCards() {
    for (auto& card : colosseumCards)
        if (card.CardState() == State::Created)
            card.SetCardState(State::Wait);
}
void UIColosseumCardsController::RefreshCostColor() {
    for (auto& card : colosseumCards)
        card.RefreshCostColor();
}

// ---- Playing it

Ref<ColosseumObjectData> UIColosseumCardsController::CreateCharacter(std::uint32_t slotId) {
    const auto manager = ColosseumManager::GetInstance();
    // May come back null, without an inventory controller or when that one creates nobody. Team 2
    // faces the other way, so both the object and its state controller get the half turn.
    auto* character =
        manager->RootInventoryController ? manager->RootInventoryController->CreateCharacter(slotId) : nullptr;
    if (character && manager->IDAndFlag->TeamID == 2) {
        character->GetObject().SetLocalAngles({0, 180, 0});
        if (character->StateCtrl)
            character->StateCtrl->SetFreeRotateAngle(180);
    }
    return character;
}

void UIColosseumCardsController::CharacterSetting(UIColosseumCard& card, ColosseumObjectData& character,
                                                  Vector3 position) {
    const auto handNum = static_cast<std::uint32_t>(card.HandNum());
    // Replace builds its request from these two later, when the card in this place is already
    // another one.
    character.HandSlotNumber = card.HandNum();
    character.OldPosition = position;
    character.GetObject().SetActive(true);
    // Only what is seen is lifted. With the default offset, a position of (2, 0, 3) shows him at
    // (2, 1, 3), while (2, 0, 3) is sent and kept for the landing.
    character.GetObject().SetPosition(position + floatingOffset.Get());
    if (character.NameObject)  // he may wait where others fight
        character.NameObject->FadeOut();
    // Comes before Send, or it would overwrite the state set by an answer that arrives at once.
    card.SetCardState(State::WaittingCreate);
    Send(handNum, card.GetSlotID(), {character, position, false});
}
// Only once the server has accepted him.
void UIColosseumCardsController::Replace(ColosseumObjectData& character) {
    const auto handNum = static_cast<std::uint32_t>(character.HandSlotNumber);
    // An open request keeps its entry. Were it overwritten with isReplacement set, its answer
    // would neither deal the next card nor take the elixir.
    if (!charaSettings_.contains(handNum))
        Send(handNum, character.CardSlotId, {character, character.OldPosition, true});
}
void UIColosseumCardsController::Send(std::uint32_t handNum, std::uint32_t slotId,
                                      const CharacterCreateSetting& setting) {
    // Stored before sending, so that the answer finds it however soon it comes.
    charaSettings_[handNum] = setting;
    ColosseumManager::GetInstance()->SendUseCard(handNum, slotId, setting.position);
}

void UIColosseumCardsController::CreateCharacterSuccess(std::uint32_t result, std::uint32_t handNum, const Card& next) {
    // Taking the entry out makes a second answer for the same place harmless and lets Replace ask
    // again.
    const auto asked = charaSettings_.extract(handNum);
    auto* card = colosseumCards.Get(handNum);
    if (!asked || !card)
        return;
    const CharacterCreateSetting& setting = asked.mapped();
    if (result != 0)
        return Refuse(*card, setting);
    // Dealt even if the character is gone by now: the server has accepted the card, so its place
    // has to be filled.
    if (!setting.isReplacement)
        Deal(*card, next);
    if (!setting.character)
        return;
    auto& character = *setting.character;
    // A replacement was entered, paid for and given its effect when he was first accepted; only
    // the landing and the gauges below concern him again.
    if (!setting.isReplacement) {
        auto& cards = *ColosseumManager::GetInstance()->RootInventoryController;
        cards.AddCreatedCharacter(character);
        cards.UseElixir(character.TeamId, static_cast<std::int32_t>(character.ElixirCost));
        RefreshCostColor();
        // Marks the ground below him while he hovers. Held by hand place until
        // DeleteAllWaittingEffects.
        waitingEffects_[handNum].Play(
            {.id = Norwend::EffectID::ColosseumRestraint, .loop = true, .position = setting.position});
        RealTimeTalkManager::Request(RealTimeTalkManager::ColosseumSelfReadyCharater, character, true);
    }
    Land(character, setting.position);
    for (auto* gauge : battle_->GetElixirGauge())
        gauge->Refresh();
}

// The next card takes its place; there may be one more behind that.
void UIColosseumCardsController::Deal(UIColosseumCard& card, const Card& next) {
    // The preview has to be read before it is refilled. If it shows slot 7 and next is slot 9 with
    // index 4, the card becomes 7 and the preview 9. With index 2 instead, the preview is emptied
    // and place 2 gets slot 9.
    auto& preview = colosseumCards[NextCardSlotNumber];
    card.SetCardData(preview.GetSlotID());
    card.SetCardState(State::Created);
    preview.SetCardData(next.index == NextCardSlotNumber ? next.slot_id : 0);
    if (next.index != NextCardSlotNumber)
        ChangeCardData(next);
    TellNewMarks();
}
void UIColosseumCardsController::OnAddDeckCharacter(std::uint32_t teamId, const Card& dealt) {
    if (!ColosseumManager::IsNearSide(teamId))
        return;
    ChangeCardData(dealt);
    TellNewMarks();
}
void UIColosseumCardsController::ChangeCardData(const Card& dealt) {
    // An index outside the hand changes nothing.
    auto* card = colosseumCards.Get(dealt.index);
    if (!card)
        return;
    card->SetCardData(dealt.slot_id);
    // The preview isn't locked for the turn, as it is never played itself; Deal locks the card
    // that takes over its slot.
    if (dealt.index != NextCardSlotNumber)
        card->SetCardState(State::Created);
}

void UIColosseumCardsController::Refuse(UIColosseumCard& card, const CharacterCreateSetting& setting) {
    // The accepted character is already paid for and must not be destroyed with the failed move.
    if (setting.isReplacement)
        return;  // he hovers where he was
    if (setting.character)
        setting.character->GetObject().Destroy();
    // Neither slot nor elixir was touched before the answer, so the same card can be played again.
    card.ReverseSelectTween();
    card.SetCardState(State::Wait);
}

// He touches the ground as the turn ends.
void UIColosseumCardsController::Land(ColosseumObjectData& character, Vector3 position) const {
    auto& object = character.GetObject();
    if (character.IsConfirm)  // he may have gone on
        return;
    // The fall starts so late that it ends with SpawnTime: at 2 seconds and a landingTime of 0.3
    // it waits 1.7. At 0.35 only 0.05 would be left, which is within limitLandingTime, and he is
    // put down at once.
    const float wait = battle_->GetTimerControl().SpawnTime() - landingTime;
    if (wait <= limitLandingTime)
        return object.SetPosition(position);
    // The tween moves him within his parent, hence the conversion; SetPosition above takes the
    // position as it is.
    auto& landing = TweenPosition::Begin(object, landingTime, object.GetParent()->ToLocal(position));
    landing.delay = wait;
    // Follows game time, as the turn does.
    landing.ignoresTimeScale = false;
}

// ---- What it tells

void UIColosseumCardsController::SetMessageText(const std::string& text, float seconds) {
    messageLabel->text = text;
    // The delay is how long the text stands before the tween changes it. Starting over from the
    // beginning gives a message that replaces another its full time.
    messageTweenAlpha->delay = seconds;
    messageTweenAlpha->PlayForward();
    messageTweenAlpha->ResetToBeginning();
}

// One at a time: the next one with a card that comes once the message has gone. A lesson has its own words for them.
void UIColosseumCardsController::TellNewMarks() const {
    // Both are needed: Initialize empties the label, and a tween that still plays over no text
    // must not hold back the first mark.
    const bool isTelling = !messageLabel->text.Get().empty() && messageTweenAlpha->IsPlaying();
    if (isTelling || ColosseumManager::GetInstance()->IDAndFlag->ColosseumType == ColosseumIDAndFlag::Kind::tutorial)
        return;
    // Stops at the first card that had something to tell; the others keep theirs for a later call.
    // The preview is left out.
    for (std::size_t i = 0; i < std::min(colosseumCards.size(), NextCardSlotNumber); ++i)
        if (colosseumCards[i].TellNewMark())
            return;
}

void UIColosseumCardsController::SetupSkillArea(ColosseumObjectData* owner) {
    Ptr<const NorwendData::SkillData> shown;
    if (owner)
        for (const auto& [slot, skill] : owner->m_useSkillList)
            if (const auto row = skill.GetSkillData(); !shown && row && row->isDisplaySkillArea)
                shown = row;
    // Made when first needed and then kept; later calls only show, hide and reshape it.
    if (shown && !skillArea_)
        skillArea_ = ColosseumManager::GetInstance()
                         ->RootColosseumObject->AddChild("SkillArea")
                         .Add<CircularSectorMeshRenderer>();
    if (skillArea_)
        skillArea_->GetObject().SetActive(shown != nullptr);
    if (!shown)
        return;
    // Needed for the call alone; nothing here reads it afterwards.
    float range = 0;
    ShapeSkillArea(*skillArea_, *owner, *shown, range);
    auto& area = skillArea_->GetObject();
    // Only the turn about the vertical axis counts: 30 of the area's own and 180 of the owner's
    // give 210.
    area.SetAngles({0, area.LocalAngles().y + owner->GetObject().Angles().y, 0});
    // The owner hovers, and the area follows him; taking the offset off again keeps it on the
    // ground.
    skillArea_->targetOffset -= floatingOffset.Get();
    skillArea_->target = owner->GetObject();
}
