/*
 * Shows the dialogs around the login, mostly as routines that open a window and end when the
 * player has closed it, so that a caller can await one after the other. Two settings steer the
 * graphics part: GlobalGraphicsSetup says that graphics have been chosen, IsBenchmarkExcute that
 * the benchmark is to be offered. OfferBenchmark asks the player directly, while ChooseGraphics
 * asks nothing and lets a measurement in the field decide whether the offer comes later. The news
 * are remembered by edition, so that ShowUnreadNews opens only what is new.
 */
#include "LoginDialogs.h"

#include "app/GameMainObject.h"
#include "core/Instances.h"
#include "core/settings/Config.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/login/AccountModel.h"
#include "ui/features/login/UITermOfServiceWindow.h"
#include "ui/features/settings/BenchmarkTester.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"
#include "ui/features/settings/UIStandaloneRecommendationWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

void LoginDialogs::ShowTerms(const Callback<bool>& onAnswer) {
    // The lambdas hold copies of onAnswer, so they may be called after this method has returned.
    auto* main = GameMainObject::GetInstance().Get();
    UITermOfServiceWindow::Ask({main, [onAnswer] { onAnswer(true); }}, {main, [onAnswer] { onAnswer(false); }});
}

// ---- The benchmark

// Whoever reads afterwards why it went badly isn't asked again before the program's next start.
struct Tested {
    bool isDone = false;
};
static Tested& SinceTheStart() {
    static Tested& tested = Instances::Slot<Tested>();
    return tested;
}

// The login begins anew when it is over, with the same account.
static void RunBenchmark() {
    // Marked before the test begins, so that OfferBenchmark stays silent in the login that follows
    // it.
    SinceTheStart().isDone = true;
    auto& main = *GameMainObject::GetInstance();
    // The account is copied now, so a change of TestAccount during the test doesn't alter who logs
    // in afterwards.
    const Callback<> onComplete(&main, [who = Norwend::Models::AccountModel::Get().TestAccount] {
        Norwend::Models::AccountModel::Get().Login(who);
    });
    main.GetObject().Add<BenchmarkTester>().Execute(false, onComplete);
}

bool LoginDialogs::IsBenchmarkRunning() {
    return GameMainObject::isValid() && GameMainObject::GetInstance()->GetObject().Find<BenchmarkTester>();
}

// Whoever has graphics already hears which: after a test that went badly, or since they were chosen for a newcomer.
static std::string BenchmarkQuestion() {
    const std::string question = TextOf("DIC_BENCHMARK_EXECUTE_DIALOG");
    const std::string reason = StringTableHelper::Get("DIC_BENCHMARK_EXECUTE_AGAIN");
    // The reason needs both graphics that are already chosen and a text for it; otherwise the bare
    // question is asked.
    if (!Config::GetGameConfig().GlobalGraphicsSetup.value() || reason.empty())
        return question;
    return FormatText(reason, BenchmarkTester::GetSettingLabel(UIGraphicsSetupWindow::ChosenQuality())) + "\n\n" +
           question;
}

Routine LoginDialogs::OfferBenchmark() {
    auto& isOffered = Config::GetGameConfig().IsBenchmarkExcute;
    if (!isOffered.value() || SinceTheStart().isDone)
        co_return;
    enum class Choice { None, Run, Skip };
    // Shared with both callbacks, which may outlive this routine if it is stopped while the dialog
    // is open.
    const auto choice = std::make_shared<Choice>(Choice::None);
    auto* main = GameMainObject::GetInstance().Get();
    const Callback<> onRun(main, [choice] { *choice = Choice::Run; });
    const Callback<> onSkip(main, [choice] { *choice = Choice::Skip; });
    CommonDialogManager::Open_TwoEditedText(BenchmarkQuestion(), TextOf("DIC_BENCHMARK_EXECUTE"),
                                            TextOf("DIC_BENCHMARK_SKIP"), onRun, onSkip, true);
    co_await Until([&] { return *choice != Choice::None; });
    // The setting isn't touched on this path; the mark made by RunBenchmark prevents another
    // question until the next start.
    if (*choice == Choice::Run) {
        RunBenchmark();
        co_return;
    }
    // Skipping holds beyond this run, until something such as OfferTestIfSlow turns the setting on
    // again.
    isOffered.SetValue(false);
    if (!GameSettingsHelper::EnableRecommedationStandalone())
        co_return;
    co_await SetUpGraphics();
    UIStandaloneRecommendationWindow::Show();
    co_await WindowManager::UntilClosed(WindowIndex::StandaloneRecommendationWindow);
}

// ---- Windows that the player closes

Routine LoginDialogs::ShowInheritAnnouncement() {
    WindowManager::CreateAndOpen(WindowIndex::InheritAnnoucementWindow);
    co_await WindowManager::UntilClosed(WindowIndex::InheritAnnoucementWindow);
    // Leaves a frame for a web view that opens as the announcement closes, so that the next wait
    // can find it.
    co_await NextFrame();
    co_await WindowManager::UntilClosed(WindowIndex::WebViewWindow);  // has the page for it where no browser is
}

// Of the device: they may be read before anybody has logged in.
static constexpr const char* kSeenNews = "Config.SeenInformation";

static std::string EditionOfNews() {
    return GameSettings::Read("INFORMATION_EDITION", 0, "");
}

Routine LoginDialogs::ShowNews() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebView::UrlType::Info));
    // Noted on opening, so news count as seen even if the program ends while they are shown.
    // Storing an empty edition would wipe out the remembered one, and the same news would come
    // again.
    if (const std::string edition = EditionOfNews(); !edition.empty())  // unknown during maintenance
        MyPlayerPrefs::SetString(kSeenNews, edition);
    co_await WindowManager::UntilClosed(WindowIndex::WebViewWindow);
}

Routine LoginDialogs::ShowUnreadNews() {
    const std::string edition = EditionOfNews();
    // Any difference counts, not just a higher number: with "12" seen, "12" stays closed while
    // "13" and "11" both open. An unknown edition opens every time.
    if (edition.empty() || MyPlayerPrefs::GetString(kSeenNews) != edition)
        co_await ShowNews();
}

Routine LoginDialogs::SetUpGraphics() {
    if (Config::GetGameConfig().GlobalGraphicsSetup.value())
        co_return;
    UIGraphicsSetupWindow::Show(false);
    co_await WindowManager::UntilClosed(WindowIndex::GraphicsSetupWindow);
}

// ---- Newcomers

bool LoginDialogs::LetNewcomersPlay() {
    return GameSettings::Get<int>("NEWCOMERS_PLAY_AT_ONCE", 0, "0") != 0;
}

// In the field, where most of the time is spent: the test is for whoever plays badly.
static Routine OfferTestIfSlow() {
    // Only frames with the field menu active count, so the 60 seconds may be gathered over several
    // visits. Every pass awaits a frame first, also those that count nothing, and so the loop
    // never blocks the game.
    constexpr float kSeconds = 60;
    float seconds = 0, frames = 0;
    while (seconds < kSeconds) {
        co_await NextFrame();
        if (!WindowManager::IsActiveWindow(WindowIndex::FieldMenu))
            continue;
        seconds += Time::UnscaledDelta();
        ++frames;
    }
    // Compares with the seconds really gathered, since the last frame may overshoot the 60. If the
    // bad score were 25, fewer than 1500 frames in 60 seconds would turn the offer on, for
    // OfferBenchmark to find when it is next called.
    if (frames < GameSettingsHelper::BenchmarkBadScore() * seconds)
        Config::GetGameConfig().IsBenchmarkExcute.SetValue(true);
}

void LoginDialogs::ChooseGraphics() {
    GameConfig& config = Config::GetGameConfig();
    if (!config.GlobalGraphicsSetup.value())
        UIGraphicsSetupWindow::ChooseForDevice();
    if (!config.IsBenchmarkExcute.value())
        return;
    // Taken back until the measurement has spoken: if the game ends before the minute is full, no
    // offer remains. The measurement runs on the main object, so it survives the change from the
    // title to the field.
    config.IsBenchmarkExcute.SetValue(false);
    GameMainObject::GetInstance()->Start(OfferTestIfSlow());
}

void LoginDialogs::CloseDownload() {
    WindowManager::Delete(WindowIndex::AssetDownloadProgressWindow);
}
