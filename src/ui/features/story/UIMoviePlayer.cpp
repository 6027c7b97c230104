/*
 * Plays a film in a full-screen window, if need be after a yes-or-no question, and turns the
 * game's rendering off meanwhile. Play leads to Begin, either at once or after a yes; the end of
 * the film and a no both lead to End, which runs the caller's callback once. The window doesn't
 * close itself there: that is left to the callback. OnHidden clears up whatever is left, at
 * whichever point the window is closed.
 */
#include "UIMoviePlayer.h"

#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "core/assets/ResourcesManager.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "sound/Silence.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/ScreenCover.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMoviePlayer);

using namespace Norwend::Zoz;

bool UIMoviePlayer::IsPlaying() {
    // Both tests are needed: there may have been no window yet, or one that still exists but is
    // hidden.
    return instance_ && instance_->GetObject().IsActive();
}

void UIMoviePlayer::ShowProgress(const std::string& text) {
    if (IsPlaying())
        UIUtility::SetLabelText(instance_->progressLabel, text);
}

void UIMoviePlayer::Show(const std::string& fileName, const Callback<>& onMovieEnd, bool askConfimEvn) {
    // Captures by value, so the name and the callback don't depend on the caller's variables.
    WindowManager::CreateAndOpen<UIMoviePlayer>(
        [=](UIMoviePlayer& window) { window.Play(fileName, onMovieEnd, askConfimEvn); });
}

Routine UIMoviePlayer::PlayInSilence(std::string fileName, bool askConfimEvn) {
    const Silence silence;
    // The destructor deletes the window however the routine ends, by an exception too. It is
    // declared after silence and so destroyed before it: the window goes first, then the silence
    // ends.
    struct Ending {
        ~Ending() { WindowManager::Delete(WindowIndex::FullscreenMoviePlayer); }
    } ending;
    const Callback<> onEnd(+[] { WindowManager::Close(WindowIndex::FullscreenMoviePlayer); });
    Show(fileName, onEnd, askConfimEvn);
    // Waits for the window and not for the film, so a close from elsewhere ends the routine as
    // well.
    co_await WindowManager::UntilClosed(WindowIndex::FullscreenMoviePlayer);
}
Routine UIMoviePlayer::PlayAlone(std::string fileName) {
    GameMainObject::ClearGameCaches();
    ResourcesManager::ReleaseAllResources(false);
    co_await PlayInSilence(fileName, true);
}

std::string UIMoviePlayer::GetMoviesURL() {
    const auto world = AccessPoint::Current().world;
    // Without a world the result is empty, not a bare "/movies".
    return world ? world->CdnUrl + "/movies" : "";
}

void UIMoviePlayer::Open() {
    control->directory = GetMoviesURL();
    control->MoviePlayerRoot = GetObject();
    WindowBase::Open();
}

void UIMoviePlayer::Play(const std::string& fileName, const Callback<>& onMovieEnd, bool askConfimEvn) {
    FileName = fileName;
    onMovieEnd_ = onMovieEnd;
    LieOverLoading(GetObject());
    // Both conditions must hold: "ASK_a" with askConfimEvn set brings up the question, while "a",
    // or "ASK_a" without it, begins at once.
    const bool isAsked = askConfimEvn && fileName.starts_with(cAskPrefx);
    UIUtility::SetActive(confirmDialogObj, isAsked);
    UIUtility::SetActive(loadingObject, !isAsked);
    if (!isAsked)
        Begin();
}

void UIMoviePlayer::Begin() {
    isLoading_ = true;
    UIUtility::SetActive(loadingObject, true);
    CameraUtil::RenderingEnabled(CameraUtil::RendererDisableFlag::Movie, false);
    PlayerComponent = control->Play(FileName, {this, [this](MoviePlayerComponent&) { End(); }});
}

void UIMoviePlayer::End() {
    StopLoading();
    CameraUtil::RenderingEnabled(CameraUtil::RendererDisableFlag::Movie, true);
    // Comes last, because the callback may close this window and so run OnHidden.
    CallOnce(onMovieEnd_);
}

void UIMoviePlayer::OnFrame() {
    if (isLoading_ && PlayerComponent && PlayerComponent->IsLoad())
        StopLoading();
}
void UIMoviePlayer::StopLoading() {
    // Lets OnFrame, End and OnHidden all call this: only the first call after Begin does anything.
    if (!std::exchange(isLoading_, false))
        return;
    UIUtility::SetActive(loadingObject, false);
    if (const auto scenes = NorwendSceneManager::GetInstance())
        scenes->Start(scenes->FadeAndStopLoading());
}

void UIMoviePlayer::OnHidden() {
    StopLoading();
    if (PlayerComponent && !PlayerComponent->IsDone())  // closed by somebody else
        CameraUtil::RenderingEnabled(CameraUtil::RendererDisableFlag::Movie, true);
    // The path is made from FileName, so this has to precede the clear() below. The cleared name
    // then keeps a second hiding from destroying anything.
    if (!FileName.empty())
        control->Destroy(control->GetPath(FileName));
    PlayerComponent = nullptr;
    FileName.clear();
}

void UIMoviePlayer::OnClickScreen() {
    if (PlayerComponent)
        PlayerComponent->OnClickScreen();
}
void UIMoviePlayer::OnClickConfirmYes() {
    UIUtility::SetActive(confirmDialogObj, false);
    Begin();
}
void UIMoviePlayer::OnClickConfirmNo() {
    UIUtility::SetActive(confirmDialogObj, false);
    End();
}
