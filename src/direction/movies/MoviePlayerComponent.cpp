/*
 * Shows one film through PlaybackControl and tells the caller when it has ended, failed or been
 * skipped. Play starts Watch, which looks at the film's state each frame until isDone_ is set, by
 * Watch itself or by a yes to the skip question, and then calls OnMovieEnd.
 */
#include "MoviePlayerComponent.h"

#include "engine/ComponentType.h"
#include "engine/Movie.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(MoviePlayerComponent);

void MoviePlayerComponent::Play(const std::string& path, const MovieEnd& OnMovieEnd) {
    isDone_ = isSkip_ = isAsking_ = false;
    if (std::exchange(isOpened_, true)) {
        PlaybackControl->time = 0;
        PlaybackControl->Play();
    } else {
        PlaybackControl->Open(path);
    }
    // The watch of an earlier showing has to go, or its OnMovieEnd would be called as well.
    watch_.Stop();
    watch_ = Start(Watch(OnMovieEnd));
}

Routine MoviePlayerComponent::Watch(MovieEnd OnMovieEnd) {
    while (!isDone_) {
        if (isAsking_)
            PlaybackControl->Pause();  // it may have arrived meanwhile
        const auto state = PlaybackControl->GetState();
        // An end reached while the question is open counts only once it has been answered.
        if (!isAsking_ && (state == Movie::State::EndReached || state == Movie::State::Error))
            isDone_ = true;
        co_await NextFrame();
    }
    OnMovieEnd(*this);
}

bool MoviePlayerComponent::IsLoad() const {
    return PlaybackControl->GetState() != Movie::State::NotReady;
}

void MoviePlayerComponent::OnClickScreen() {
    if (!isSkip_ && !isDone_ && !isAsking_)
        AskToSkip();
}

// The film stands still until the question is answered or taken away.
void MoviePlayerComponent::AskToSkip() {
    isAsking_ = true;
    PlaybackControl->Pause();
    const Callback<> onSkip(this, [this] {
        isAsking_ = false;
        isSkip_ = isDone_ = true;
    });
    const Callback<> onGoOn(this, [this] {
        // Does nothing after a yes or after Delete, since both have cleared isAsking_.
        if (std::exchange(isAsking_, false))
            PlaybackControl->UnPause();
    });
    CommonDialogManager::Open_YesNo(Norwend::Zoz::TextOf("DIC_CUTSCENE_SKIP_DIALOG"), onSkip, onGoOn, true);
}

void MoviePlayerComponent::Delete() {
    isAsking_ = false;
    if (PlaybackControl)
        PlaybackControl->Unload();
    GetObject().Destroy();
}
