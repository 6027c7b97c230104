#pragma once
#include "direction/movies/MoviePlayerControl.h"
#include "ui/windows/WindowBase.h"

class Label;

// Shows a film of the content server on the whole screen. Whoever opens it closes it.
class UIMoviePlayer : public WindowBase {
public:
    static constexpr std::string_view cAskPrefx = "ASK_";  // of the films that can be left out beforehand

    static bool IsPlaying();
    static void ShowProgress(const std::string& text);  // of what goes on behind the film
    // With `askConfimEvn` the player is first asked about a film that may be left out.
    static void Show(const std::string& fileName, const Callback<>& onMovieEnd, bool askConfimEvn);
    // The same until it is over, while the game is silent. What can't be played, or is closed by somebody else, is
    // over.
    static Routine PlayInSilence(std::string fileName, bool askConfimEvn = false);
    // For a story that goes on afterwards: the game keeps nothing meanwhile that it can load again.
    static Routine PlayAlone(std::string fileName);
    void Play(const std::string& fileName, const Callback<>& onMovieEnd, bool askConfimEvn);
    void Open() override;

private:
    static std::string GetMoviesURL();
    void Begin();
    void End();
    void StopLoading();
    void OnWake() override { instance_ = this; }
    void OnFrame() override;
    void OnHidden() override;
    void OnClickScreen();
    void OnClickConfirmYes();
    void OnClickConfirmNo();

    Bound<MoviePlayerControl> control{"control"};
    Bound<SceneObject> loadingObject{"loadingObject"}, confirmDialogObj{"confirmDialogObj"};
    Bound<Label> progressLabel{"progressLabel", Absent};
    Handler onClickScreen_{"OnClickScreen", this, &UIMoviePlayer::OnClickScreen, Absent};
    Handler onClickConfirmYes_{"OnClickConfirmYes", this, &UIMoviePlayer::OnClickConfirmYes};
    Handler onClickConfirmNo_{"OnClickConfirmNo", this, &UIMoviePlayer::OnClickConfirmNo};

    std::string FileName;
    Ref<MoviePlayerComponent> PlayerComponent;
    Callback<> onMovieEnd_;
    bool isLoading_ = false;
    static inline Ref<UIMoviePlayer> instance_;
};
