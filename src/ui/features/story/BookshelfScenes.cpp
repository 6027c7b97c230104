#include "BookshelfScenes.h"

#include "StoryScenes.h"
#include "UIMoviePlayer.h"
#include "UIWebImageViewerWindow.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

bool BookshelfScenes::HasAnything(const Entry& entry) {
    switch (static_cast<BookshelfPlay>(entry.PlayType)) {
        case BookshelfPlay::Scene:
        case BookshelfPlay::OtherScene:
            return entry.PlayDataCode != 0;
        case BookshelfPlay::Picture:
            return !entry.PlayDataImageZodo.empty();
        case BookshelfPlay::Film:
            return !entry.PlayDataMovieZodo.empty();
        default:
            return false;
    }
}
// Films and pictures can be seen within an Enigma, too.
bool BookshelfScenes::CanPlay(const Entry& entry) {
    if (UINorwendAlertDuvar::IsEventStacked()) {
        UINorwendAlertDuvar::ShowWaitDuvar();
        return false;
    }
    const auto type = static_cast<BookshelfPlay>(entry.PlayType);
    return (type != BookshelfPlay::Scene && type != BookshelfPlay::OtherScene) || StoryScenes::CanReplay();
}

Routine BookshelfScenes::Play(Shared<Entry> entry) {
    const auto type = HasAnything(*entry) ? static_cast<BookshelfPlay>(entry->PlayType) : BookshelfPlay::Text;
    if (type == BookshelfPlay::Film) {
        co_await UIMoviePlayer::PlayInSilence(entry->PlayDataMovieZodo);
    } else if (type == BookshelfPlay::Picture) {
        UIWebImageViewerWindow::Show(entry->PlayDataImageZodo);
        co_await WindowManager::UntilClosed(WindowIndex::WebImageViewerWindow);
    } else if (type != BookshelfPlay::Text) {
        BookshelfModel::Get().SendRequestStartPlay(entry->PlayDataCode);
        co_await StoryScenes::Replay(entry->PlayDataCode);
        BookshelfModel::Get().SendRequestEndPlay(entry->PlayDataCode);
    }
}
