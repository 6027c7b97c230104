/*
 * Opens the opening film on the first frame, waits until it is touched away or over, stops it and
 * goes on to the title.
 */
#include "MoviePlayerEx.h"

#include "app/TitleScene.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Until.h"

COMPONENT(MoviePlayerEx);

static constexpr const char* kOpeningMovie = "Movies/Opening.mp4";

void MoviePlayerEx::OnFirstFrame() {
    Interface::onTap.Add(this, &MoviePlayerEx::OnTouch);
    Open(kOpeningMovie);
    Start(GoToTitleAfterwards());
}

void MoviePlayerEx::OnTouch() {
    isTouched_ = true;
}

Routine MoviePlayerEx::GoToTitleAfterwards() {
    // An error counts as an end, or a film that can't be played would hold the scene here.
    co_await Until([&] { return isTouched_ || GetState() == State::EndReached || GetState() == State::Error; });
    Stop();
    co_await Norwend::Zoz::StartScene::GoToTitle();
}
