#include "BookshelfScenes.h"

#include "StoryScenes.h"
#include "UIMoviePlayer.h"
#include "UIWebImageViewerWindow.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/windows/CommonDialogManager.h"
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
bool BookshelfScenes::CanPlay() {
    if (UINorwendAlertDuvar::IsEventStacked()) {
        UINorwendAlertDuvar::ShowWaitDuvar();
        return false;
    }
    if (UserInfoModel::Get().IsInGoldExpDungeon()) {
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_CMN_DIALOG_REJECT_PLAY_MOVIE_DUNGEON"));
        return false;
    }
    return StoryScenes::CanReplay();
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
