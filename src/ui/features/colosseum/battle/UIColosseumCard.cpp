/*
 * Shows one card of a team and, if it belongs to a hand, lets the player use it by two taps or by
 * dragging. The card keeps only a slot and a team, and looks up its data in the inventory each
 * time. Touches are checked against state_, while choosing a card goes through the hand. During a
 * drag the card owns a character and a ground marker, and every way out of the drag passes through
 * DropDragObject. The character is then either given to the hand or destroyed.
 */
#include "UIColosseumCard.h"

#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumPlacementArea.h"
#include "ui/features/colosseum/battle/UIDragAndDrop.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIColosseumCard);

using namespace Norwend::Zoz;

static void Play(Tween* tween, bool forward) {
    if (tween)
        tween->Play(forward);
}

void UIColosseumCard::Initialize(int handNum, std::uint32_t teamId, UIColosseumCardsController* hand) {
    // Whatever an earlier use left behind is dropped before the new hand is set.
    FinalizeUI();
    handNum_ = handNum;
    teamId_ = teamId;
    hand_ = hand;
    SetCardState(CardStateType::Wait);
    if (myCollider)
        myCollider->SetEnabled(hand != nullptr);
    // A card without a hand is only for show: its collider is off and it listens to no touches.
    // The methods that use hand_ unchecked rely on this.
    if (!hand || !DragAndDrop)
        return;
    DragAndDrop->OnPressDownExecute.Add(this, &UIColosseumCard::PressDownExecute);
    DragAndDrop->OnPressUpExecute.Add(this, &UIColosseumCard::PressUpExecute);
    DragAndDrop->OnDragStartExecute.Add(this, &UIColosseumCard::DragStartExecute);
    DragAndDrop->OnDragExecute.Add(this, &UIColosseumCard::DragExecute);
    DragAndDrop->OnDragEndExecute.Add(this, &UIColosseumCard::DragEndExecute);
}
void UIColosseumCard::FinalizeUI() {
    // Cleared first, so that DropDragObject leaves the hand and its placement area alone and
    // cleans up only what the card itself holds.
    hand_ = nullptr;
    DropDragObject();
}

// ---- Whom it shows

Ref<ColosseumObjectData> UIColosseumCard::Data() const {
    const auto manager = ColosseumManager::GetInstance();
    const auto* cards = manager ? manager->RootInventoryController.get() : nullptr;
    // Slot 0 means that there is no card. Callers have to expect null for it, as well as when no
    // battle exists.
    if (!cards || !slotId_)
        return nullptr;
    return manager->IsNearSide(teamId_) ? cards->GetCharacterInfo(slotId_) : cards->GetEnemeyCharacterInfo(slotId_);
}

void UIColosseumCard::SetCardData(std::uint32_t slotId, bool isBlind) {
    slotId_ = slotId;
    const auto data = Data();
    // A blind card has data but shows its blank side, with no name, cost or mark, and can't be
    // touched.
    const bool isSeen = data && data->CharacterData && !isBlind;
    UIUtility::SetActive(myIcon, isSeen);
    UIUtility::SetActive(costLabel, isSeen);
    blankSpriteObject->SetActive(!isSeen);
    if (isSeen) {
        myIcon->SetupWithLevel(*data->CharacterData, static_cast<int>(data->Level));
        costLabel->text = std::to_string(data->ColosseumTeamSlotData.cost);
    }
    UIUtility::SetLabelText(myIconNameLabel, isSeen ? data->Name : "");
    ShowCostFluctuation(isSeen ? data.Get() : nullptr);
    if (myCollider && hand_)
        myCollider->SetEnabled(isSeen);
    if (tweenPosition) {
        // Only the first card dealt here waits before it comes in. Those that replace it later
        // appear at once.
        tweenPosition->delay = std::exchange(isFirstAppearance_, false) ? firstAppearanceDelaySeconds.Get() : 0;
        tweenPosition->from = appearanceStartPosition;
        tweenPosition->to = Vector3();
        tweenPosition->PlayForward();
        tweenPosition->ResetToBeginning();
    }
    RefreshCostColor();
}

// Some bring elixir with them, or take some later: that is told by a small mark.
enum { kNobody, kDebt, kGift };
static std::string MarkOf(const NorwendData::CharacterData& row) {
    // The sign picks the wording and the number is shown without it: -2 gives the debt format with
    // 2, and 2 gives the immediate format with 2.
    return FormatText(
        TextOf(row.fluctuatCostNum < 1 ? "DIC_COLOSSEUMBATTLE_DEBT_FORMAT" : "DIC_COLOSSEUMBATTLE_IMMEDIATE_FORMAT"),
        std::abs(row.fluctuatCostNum));
}
void UIColosseumCard::ShowCostFluctuation(const ColosseumObjectData* data) {
    const auto& row = OrEmpty(data ? data->CharacterData : nullptr);
    const std::string text = MarkOf(row);
    // Both labels get the same text, and the row's target decides which of them is seen, if
    // either.
    UIUtility::SetLabelText(immediateAddElixirLabel, text);
    UIUtility::SetLabelText(debtElixirLabel, text);
    UIUtility::SetActive(immediateAddElixirLabel, row.fluctuatCostTarget == kGift);
    UIUtility::SetActive(debtElixirLabel, row.fluctuatCostTarget == kDebt);
}

std::string UIColosseumCard::MeaningOfMark() const {
    const auto data = Data();
    const auto& row = OrEmpty(data ? data->CharacterData : nullptr);
    const std::uint32_t target = row.fluctuatCostTarget;
    if (target != kDebt && target != kGift)
        return "";
    return FormatText(TextOf(target == kDebt ? "DIC_COLOSSEUMBATTLE_DEBT_MEANS" : "DIC_COLOSSEUMBATTLE_GIFT_MEANS"),
                      std::abs(row.fluctuatCostNum));
}

bool UIColosseumCard::TellNewMark() {
    constexpr float kSeconds = 6;
    const std::string meaning = MeaningOfMark();
    if (meaning.empty())
        return false;
    const auto data = Data();
    // No null test is needed here: without a row, MeaningOfMark works on an empty one and the
    // method has already returned.
    const auto& row = *data->CharacterData;
    auto& told = Config::GetGameConfig().ToldCardMarks;
    // What was told is kept in the game config by kind of mark, not by card. Once one card with a
    // debt has been explained, other debts are passed over.
    if (told.value().contains(row.fluctuatCostTarget))
        return false;
    told.AddValue(row.fluctuatCostTarget);
    hand_->SetMessageText(FormatText(TextOf("DIC_COLOSSEUMBATTLE_MARK_OF"), MarkOf(row), data->Name) + "\n" + meaning,
                          kSeconds);
    return true;
}

bool UIColosseumCard::IsEnoughElixir() const {
    const auto manager = ColosseumManager::GetInstance();
    const auto data = Data();
    // Without data the card counts as too expensive. The data is tested first, which also covers a
    // missing manager, as Data gives null then. The comparison is by true value even if one side
    // is signed and the other isn't; elixir equal to the cost is enough.
    return data &&
           std::cmp_greater_equal(manager->RootInventoryController->Elixir(teamId_), data->ColosseumTeamSlotData.cost);
}
void UIColosseumCard::RefreshCostColor() {
    Play(elixirShortageTween.Get(), !IsEnoughElixir());
}

// ---- What the player may do with it

void UIColosseumCard::SetCardState(CardStateType state) {
    using enum CardStateType;
    // A card that is still being prepared can only go on to Wait. A selection or a disabling that
    // arrives meanwhile is ignored.
    if (state_ == Created && state != Wait)
        return;
    // Has to look at the old state before it is overwritten. Going from SelectPush to a drag
    // doesn't lower the card.
    if (state_ == SelectPush && (state == Wait || state == DisablePush))
        ReverseSelectTween();
    state_ = state;
    Play(stanbyTween.Get(), state == Created);
    UIUtility::SetActive(frameEffectObject, state == SelectPush);
    const bool isUsable = state == Wait || state == SelectPush || state == SelectDrag;
    Play(activeEffectTween.Get(), !isUsable);
    RefreshCostColor();
}

void UIColosseumCard::PlaySelectTween() {
    if (!tweenPosition)
        return;
    tweenPosition->delay = 0;
    tweenPosition->from = Vector3();
    tweenPosition->to = selectPosition;
    tweenPosition->PlayForward();
    tweenPosition->ResetToBeginning();
}
void UIColosseumCard::ReverseSelectTween() {
    // The same tween also brings the card in. Reversed after that, it would carry the card back to
    // where it came from, so only the lift set by PlaySelectTween is undone.
    if (tweenPosition && tweenPosition->to == selectPosition)
        tweenPosition->PlayReverse();
}
void UIColosseumCard::Refuse() {
    Tell(
        TextOf(state_ == CardStateType::Created ? "DIC_COLOSSEUMBATTLE_READY" : "DIC_COLOSSEUMBATTLE_COST_NOT_ENOUGH"));
}
// Whoever touches a card learns what its mark means, too.
void UIColosseumCard::Tell(std::string text) {
    constexpr float kSeconds = 1.5f, kWithMark = 3;
    const std::string mark = MeaningOfMark();
    if (!text.empty() && !mark.empty())
        text += "\n";
    text += mark;
    // A message with a mark stays for 3 seconds instead of 1.5, as there is more to read. With
    // neither text nor mark, the message on display is left as it is.
    if (!text.empty())
        hand_->SetMessageText(text, mark.empty() ? kSeconds : kWithMark);
}

// ---- By two taps

void UIColosseumCard::PressDownExecute() {
    using enum CardStateType;
    if (state_ == SelectDrag || state_ == DisableDrag || state_ == WaittingCreate)
        return;
    if (!IsUsable())
        return Refuse();
    // The first press selects the card through the hand, a second press on the selected card gives
    // it up.
    if (state_ != SelectPush)
        return hand_->SetPushCardFlag(this);
    hand_->SetPushCardFlag(nullptr);
}
void UIColosseumCard::PressUpExecute() {
    // Pressing only selects; the area and the lift wait for the release. A press that was refused
    // or that took the selection back leaves another state, so its release does nothing.
    if (state_ != CardStateType::SelectPush)
        return;
    hand_->GetPlacementArea().SetActivePlacementArea(true, slotId_);
    PlaySelectTween();
    Tell();
}

// ---- By dragging it

void UIColosseumCard::DragStartExecute() {
    using enum CardStateType;
    if (state_ == SelectDrag || state_ == DisableDrag || state_ == WaittingCreate)
        return;
    if (!IsUsable())
        return Refuse();
    hand_->SetDragCardFlag(this);
    // A place left over from the last drag would otherwise count as valid for this one.
    successfulPosition_.reset();
    auto& area = hand_->GetPlacementArea();
    area.SetActivePlacementArea(true, slotId_);
    area.SetActiveCancelObject(true);
    DragAndDrop->SetTracking(true);
    dragObject_ = hand_->CreateCharacter(slotId_);
    // Shows the right thing before the finger moves. It needs the state SelectDrag, so the hand
    // must have been told of the drag above.
    DragExecute();
}

// The character stays where he could stand last; before that, only the card is seen.
void UIColosseumCard::DragExecute() {
    if (state_ != CardStateType::SelectDrag || !dragObject_)
        return;
    auto& area = hand_->GetPlacementArea();
    isOverGround_ = area.IsUnderFinger();
    const auto point = isOverGround_ ? UIDragAndDrop::TouchPosition3D() : std::nullopt;
    // A point that won't do leaves the last good one in place: drag from a free spot onto a
    // blocked one, and a release still puts the character on the free spot.
    if (point && area.CanPlaceCharacter(*point, slotId_))
        successfulPosition_ = point;
    SetActive(isOverGround_);
}

void UIColosseumCard::SetActive(bool isActive) {
    if (!dragObject_)
        return;
    // Off the ground the character is hidden but the place is remembered. DragEndExecute takes a
    // hidden character as not placed.
    const bool isSeen = isActive && successfulPosition_;
    auto& object = dragObject_->GetObject();
    object.SetActive(isSeen);
    ShowFace(!isSeen);
    hand_->SetupSkillArea(isSeen ? dragObject_.Get() : nullptr);
    if (!isSeen)
        return marker_.End();
    // The character floats above the spot by the hand's offset, while the marker lies on the spot
    // itself.
    object.SetPosition(*successfulPosition_ + hand_->FloatingOffset());
    // The looping effect is started once and then moved. Its object may be missing even while the
    // handle is set, hence the second test.
    if (!marker_)
        marker_.Play(
            {.id = Norwend::EffectID::ColosseumInstallationEffect, .loop = true, .position = successfulPosition_});
    else if (auto* marker = marker_.Get())
        marker->GetObject().SetPosition(*successfulPosition_);
}
void UIColosseumCard::ShowFace(bool isShown) {
    UIUtility::SetActive(face, isShown);
}

void UIColosseumCard::DragEndExecute() {
    if (state_ != CardStateType::SelectDrag)
        return;
    // The character is taken out of the member first, because DropDragObject destroys whatever it
    // finds there.
    const auto character = std::exchange(dragObject_, nullptr);
    const bool isPlaced = character && character->GetObject().IsActive();
    // The place handed over is the ground point, without the floating offset.
    const Vector3 place = successfulPosition_.value_or(Vector3());
    DropDragObject();
    hand_->SetDragCardFlag(nullptr);
    if (isPlaced)
        hand_->CharacterSetting(*this, *character, place);
    else if (character)
        character->GetObject().Destroy();
    // Says why nothing was placed only if the finger was over the ground. A release elsewhere is
    // taken as a cancel and passes silently.
    if (!isPlaced && isOverGround_)
        hand_->GetPlacementArea().TellOutside();
}

// The card is back in the hand.
void UIColosseumCard::DropDragObject() {
    // May be called with nothing being dragged: each step then only confirms the resting state.
    // After a selection by tap, it is also what closes the placement area.
    if (const auto character = std::exchange(dragObject_, nullptr))
        character->GetObject().Destroy();
    marker_.End();
    ShowFace(true);
    if (DragAndDrop)
        DragAndDrop->SetTracking(false);
    if (!hand_)
        return;
    hand_->SetupSkillArea(nullptr);
    hand_->GetPlacementArea().SetActivePlacementArea(false, 0);
    hand_->GetPlacementArea().SetActiveCancelObject(false);
}

void UIColosseumCard::Resume() {
    // These two states hold no selection and no drag, and a card in preparation must not be made
    // ready early. Any other state is undone, which also lowers a selected card.
    if (state_ == CardStateType::Wait || state_ == CardStateType::Created)
        return;
    DropDragObject();
    SetCardState(CardStateType::Wait);
}
