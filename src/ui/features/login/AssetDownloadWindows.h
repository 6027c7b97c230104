#pragma once
#include <optional>

#include "engine/Event.h"
#include "sound/Silence.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;

// Shown while the client looks for content that it doesn't have yet.
class UIAssetCheckWindow : public WindowBase {
public:
    static void Show();
    static void Update(int current, int max, float rate);

private:
    Bound<Label> titleLabel{"titleLabel"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Label> percentLabel{"percentLabel"}, countLabel{"countLabel"};
};

// How much there is to download, and whether all of it at once.
class UIFirstAssetDownloadConfirmWindow : public WindowBase {
public:
    // `isSizeOnly`: the player has chosen to download everything already, and may still think better of it.
    static void Ask(std::int64_t bytes, const Callback<>& onAll, const Callback<>& onEveryTime, bool isSizeOnly);
    static std::string SizeText(std::int64_t bytes);
    static std::string TimeText(std::int64_t bytes);  // at the speed of a usual line

private:
    void Request(std::int64_t bytes, const Callback<>& onAll, const Callback<>& onEveryTime, bool isSizeOnly);
    void OnClickDownloadAll();
    void OnClickDownloadEveryTime();
    void OnClickDownloadConfirm();

    Bound<SceneObject> topWindow{"topWindow"}, downloadSizeConfirmWindow{"downloadSizeConfirmWindow"};
    Bound<Label> buttonAllText{"buttonAllText"}, downloadSizeConfirmText{"downloadSizeConfirmText"};
    Handler onClickDownloadAll_{"OnClickDownloadAll", this, &UIFirstAssetDownloadConfirmWindow::OnClickDownloadAll};
    BackHandler onClickDownloadEveryTime_{"OnClickDownloadEveryTime", this,
                                          &UIFirstAssetDownloadConfirmWindow::OnClickDownloadEveryTime};
    Handler onClickDownloadConfirm_{"OnClickDownloadConfirm", this,
                                    &UIFirstAssetDownloadConfirmWindow::OnClickDownloadConfirm};
    Callback<> onAll_, onEveryTime_;
};

// The download itself, with a film for those who have to wait.
class UIAssetDownloadProgressWindow : public WindowBase {
public:
    // `onClose` tells whether everything has arrived. Who isn't ready for what comes then stays here until he is.
    static void Download(const std::vector<std::string>& bundles, const std::string& completeMessage,
                         const Callback<bool>& onClose, bool startsGame = false);
    void Close() override;
    bool IsDownloadCompleted() const { return now_ == max_; }

private:
    void Begin(const std::vector<std::string>& bundles);
    void OnFrame() override;
    void OnRemoved() override;
    void UpdateBar();
    void OnDownloadError(const std::vector<std::string>& bundles);
    void OpenGameStartDialog();
    void PlayMovie();
    void StopMovie();
    void OnClickScreen();

    Bound<SceneObject> bgWindow{"bgWindow", Absent};  // what hides while the film plays
    Bound<Label> downloadLabel{"downloadLabel"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<Label> percentLabel{"percentLabel"}, countLabel{"countLabel"};
    Handler onClickScreen_{"OnClickScreen", this, &UIAssetDownloadProgressWindow::OnClickScreen, Absent};
    enum class Film { None, Playing, Seen } film_{};
    std::optional<Silence> silence_;  // of the film
    float waited_ = 0;                // seconds
    int now_ = 0, max_ = 0;
    std::string completeMessage_;
    bool startsGame_ = false;
    Callback<bool> onClose_;
};
