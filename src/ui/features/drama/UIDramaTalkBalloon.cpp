/*
 * Shows the lines of a talk in balloons that are used again and again. Request takes a closed
 * balloon or copies the template, fills it through Set, and then lets the balloons step on with
 * Next. A balloon's first step opens it, later steps play its further clips, and the step after
 * the last clip closes it. active_ is the layout in use; it is null while a balloon is closed, and
 * that is what makes Next pass over it.
 */
#include "UIDramaTalkBalloon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "models/story/DramaDataExtensions.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::DramaDataExtensions;
using NorwendData::DramaTarget;

COMPONENT(UIDramaBalloonType);
COMPONENT(UIDramaBalloonLayout);
COMPONENT(UIDramaTalkBalloonItem);
COMPONENT(UIDramaTalkBalloon);

// ---- One balloon

std::vector<UIDramaBalloonLayout*> UIDramaTalkBalloonItem::Layouts() const {
    return {leftBalloonItem.Get(), rightBalloonItem.Get(), narrationBalloonItem.Get(), bothBalloonItem.Get()};
}

// Hides the parts of every type in every layout. SetSetting hides only the parts of the type shown
// before, and at first there is none, so parts left visible in the scene would stay.
void UIDramaTalkBalloonItem::OnWake() {
    for (const auto* layout : Layouts())
        for (auto& type : layout->balloonTypeSettings)
            for (auto& part : type.partsObjects)
                part.SetActive(false);
}

// Fills the balloon but does not open it: the Next that follows does, as step_ is 0 again.
void UIDramaTalkBalloonItem::Set(const NorwendData::DramaData& row, Vector2 tail) {
    active_ = row.target == DramaTarget::LeftChara    ? leftBalloonItem
              : row.target == DramaTarget::RightChara ? rightBalloonItem
              : row.target == DramaTarget::Narration  ? narrationBalloonItem
                                                      : bothBalloonItem;
    for (auto* layout : Layouts())
        layout->GetObject().SetActive(layout == active_);
    // The type comes from the chosen layout's own list, so one number can look different on the
    // left and on the right.
    SetSetting(active_->balloonTypeSettings.Get(row.talkBalloonType));
    step_ = 0;
    active_->TextLabel->text = DramaDataExtensions::Text(row);
    const bool isSaid = active_ == leftBalloonItem || active_ == rightBalloonItem;
    UIUtility::SetActive(active_->SpeakerObject, isSaid && row.dramaCharacterCode);
    UIUtility::SetLabelText(active_->SpeakerLabel, DramaDataExtensions::SpeakerName(row.dramaCharacterCode));
    if (active_->SpeakerObject)
        active_->SpeakerObject->SetLocalPosition({active_ == leftBalloonItem ? -400.0f : 400.0f, 97, 0});
    const auto& clips = active_->PlayAnimationClipNameList.Get();
    // A layout without Anim gives a null target, which Opened checks for.
    m_animTarget.Set(active_->Anim ? &active_->Anim->GetObject() : nullptr);
    // The first clip is used up by opening, which is why Next plays from clips[1] on.
    m_openAnimClipName = clips.empty() ? "" : clips.front();
    // A balloon used before may still hold the clip that OnCloseParent put here.
    m_closeAnimClipName = "";
    UIUtility::SetActive(active_->TapObject, true);
    UIUtility::SetActive(active_->TailObject, isSaid);
    // The tail is given for the right side and mirrored for the left: {120, -60} becomes {-120,
    // -60} there.
    if (active_->TailObject)
        active_->TailObject->SetLocalPosition({active_ == leftBalloonItem ? -tail.x : tail.x, tail.y, 0});
}

void UIDramaTalkBalloonItem::SetSetting(Ref<UIDramaBalloonType> type) {
    if (type == type_)
        return;
    const auto show = [](const Ref<UIDramaBalloonType>& shown, bool isShown) {
        if (shown)
            for (auto& part : shown->partsObjects)
                part.SetActive(isShown);
    };
    // The old parts go before the new ones come: a part that both types list would otherwise end
    // up hidden.
    show(type_, false);
    type_ = type;
    show(type_, true);
}

// With three clips, the balloon's own line opens it with the first, the next two lines play the
// second and third, and the one after that closes it. With one clip or none, the very next line
// closes it.
void UIDramaTalkBalloonItem::Next() {
    if (!active_)
        return;
    // Kept here because Close sets active_ to null, and the typewriter is still needed further
    // down.
    const auto layout = active_;
    const auto& clips = layout->PlayAnimationClipNameList.Get();
    const std::size_t step = step_++;
    if (step == 0) {
        Open();
    } else if (step < clips.size()) {
        UIUtility::SetActive(layout->TapObject, false);
        PlayAnimation(clips[step], PlayDirection::Forward);
    } else {
        Close();
    }
    // The balloon's own line starts the writing from the beginning, at the speed of its type. Any
    // later line shows the rest of the text at once.
    const auto& typewriter = layout->TextTypewriterEffect;
    if (typewriter && step > 0) {
        typewriter->Finish();
    } else if (typewriter) {
        if (type_)
            typewriter->charactersPerSecond = type_->charactersPerSecond;
        typewriter->ResetToBeginning();
    }
}

void UIDramaTalkBalloonItem::Opened() {
    WindowBase::Opened();
    if (type_ && m_animTarget && !type_->playingAnimName->empty())
        m_animTarget->Play(type_->playingAnimName);
}

void UIDramaTalkBalloonItem::Close() {
    // Cleared as soon as closing begins, so that a further Next does nothing and the typewriter no
    // longer counts as running.
    active_ = nullptr;
    WindowBase::Close();
}

void UIDramaTalkBalloonItem::OnCloseParent() {
    // Set leaves the closing clip empty, so only balloons closed this way use the common one.
    m_closeAnimClipName = commonCloseAnimationClipName.Get();
    Close();
}

bool UIDramaTalkBalloonItem::IsActiveTypewriterEffect() const {
    return active_ && active_->TextTypewriterEffect && active_->TextTypewriterEffect->IsRunning();
}
void UIDramaTalkBalloonItem::FinishTypewriterEffect() {
    if (IsActiveTypewriterEffect())
        active_->TextTypewriterEffect->Finish();
}

// ---- All of them

void UIDramaTalkBalloon::Request(const NorwendData::DramaData& row) {
    // Such a row leaves the open balloons as they are; none of them takes a step.
    if (row.target != DramaTarget::LeftChara && row.target != DramaTarget::RightChara &&
        row.target != DramaTarget::Narration && row.target != DramaTarget::BothChara)
        return;
    // The list grows only when all balloons are open, so it is as long as the most that were ever
    // needed at once.
    const auto free = std::find_if(items_.begin(), items_.end(), [](const auto& item) { return !item->IsOpen(); });
    if (free != items_.end()) {
        top_ = *free;
    } else {
        top_ = balloonItemTemplate.Copy(GetObject());
        items_.push_back(top_);
    }
    top_->Set(row, tail);
    // Set has to come first, since Next returns while active_ is null. If the line stands alone,
    // the other open balloons close instead of stepping on.
    for (const auto& item : items_)
        if (item == top_ || !isAlone)
            item->Next();
        else if (item->IsOpen())
            item->OnCloseParent();
}

void UIDramaTalkBalloon::Close() {
    for (const auto& item : items_)
        if (item->IsOpen())
            item->OnCloseParent();
}

bool UIDramaTalkBalloon::IsActiveTypewriterEffect() const {
    return top_ && top_->IsActiveTypewriterEffect();
}
void UIDramaTalkBalloon::FinishTypewriterEffect() {
    if (top_)
        top_->FinishTypewriterEffect();
}
