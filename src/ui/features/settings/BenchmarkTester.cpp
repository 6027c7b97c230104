/*
 * Measures how well the device plays a fixed event scene and suggests or sets the graphics quality
 * that fits. Execute starts a routine that goes from the title to the field, plays the scene
 * there, returns to the title and then grades AverageFps. Measure reports through isBack_ whether
 * that way was completed; only then is there a result and a call of onComplete. The
 * IsBenchmarkExcute setting is cleared before onComplete is called. The tester destroys itself at
 * the end, so whatever has to work later must not depend on it.
 */
#include "BenchmarkTester.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "ui/features/settings/UIStandaloneRecommendationWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(BenchmarkTester);

using namespace Norwend::Zoz;

void BenchmarkTester::Execute(bool isDryRun, const Callback<>& onComplete) {
    Start(ExecuteBenchmarkTest(isDryRun, onComplete));
}

// Whoever has that quality keeps all that he has played with.
static void Choose(BenchmarkTester::GraphicsQuality quality) {
    GameConfig& config = Config::GetGameConfig();
    // The tested quality is remembered even if the settings already match it.
    UIGraphicsSetupWindow::RememberTest(quality);
    // Presets are set only if no global setup exists yet or it has another quality. Setting the
    // same one again would overwrite details the player has changed himself.
    if (!config.GlobalGraphicsSetup.value() || config.GlobalGraphicsSettingData.value() != static_cast<int>(quality))
        UIGraphicsSetupWindow::SetQualitySettings(quality);
    UIGraphicsSetupWindow::ApplyConfig();
}

// onComplete is taken by value because the routine is suspended many times, and a reference could
// outlive what it refers to.
Routine BenchmarkTester::ExecuteBenchmarkTest(bool isDryRun, Callback<> onComplete) {
    if (FieldScene::isValid()) {  // developers may begin there
        NetworkManager::GetInstance()->DisconnectServer();
        GameMainObject::GoToTitle();
        // The run starts from the title, so it waits until the login is open there.
        co_await Until(&TitleScene::IsLoginOpen);
    }
    // Set before Measure goes to the field and reset directly after it, whether or not the scene
    // was played, so that a later entry starts normally.
    GameMainObject::GetInstance()->OfflineInit = GameMainObject::OfflineInitMode::EventScene;
    co_await Measure();
    GameMainObject::GetInstance()->OfflineInit.reset();
    if (isBack_ && AverageFps <= 0) {  // nothing was counted, which says nothing of the device
        Config::GetGameConfig().IsBenchmarkExcute.SetValue(false);
        onComplete();
    } else if (isBack_) {
        const BenchmarkResult result = GetBenchmarkResult();
        // A dry run shows the result but leaves the graphics settings alone.
        if (!isDryRun)
            Choose(GetRecommendGraphicsSettings(result));
        if (GameSettingsHelper::EnableRecommedationStandalone())
            co_await RecommendStandalone(result, onComplete);
        else
            co_await ShowCommonResult(result, onComplete);
    }
    Destroy();
}

// Whatever leads back to the title before the scene was played ends the run without a result.
Routine BenchmarkTester::Measure() {
    const auto isOnItsWay = [] {
        return NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Field;
    };
    GameMainObject::GoToField();
    // Each wait in here also ends when the field is no longer the current scene, since the awaited
    // event might then never come. The check after it tells the two cases apart.
    co_await Until(
        [&] { return !isOnItsWay() || (FieldScene::isValid() && FieldScene::GetInstance()->IsInitialized()); });
    if (!isOnItsWay())
        co_return;
    const Callback<> onPlayed(this, [this] { isPlayed_ = true; });
    FieldScene::GetInstance()->PlayEventScene(GameSettingsHelper::BenchmarkPlayEventSceneCode(), onPlayed, true, false,
                                              true);
    co_await Until([&] { return !isOnItsWay() || isPlayed_; });
    if (!isPlayed_)
        co_return;
    NetworkManager::GetInstance()->DisconnectServer();
    GameMainObject::GoToTitle();
    // Waits until the field is gone and the title is ready, so that the result does not open in
    // the middle of a change of scene.
    co_await Until(
        [&] { return !FieldScene::isValid() && TitleScene::isValid() && TitleScene::GetInstance()->IsInitialized(); });
    // Set last, so a run that ended early is never taken for a finished one.
    isBack_ = true;
}

// ---- The result

BenchmarkTester::BenchmarkResult BenchmarkTester::GetBenchmarkResult() const {
    // Limits from best to bad, which must fall. The number of limits not exceeded is the grade:
    // with 50, 40, 30 and 20, a rate of 35 misses two and gives 2, and 20 exactly misses all four
    // and gives 4. The cast relies on BenchmarkResult having its values in this order.
    const float scores[] = {GameSettingsHelper::BenchmarkBestScore(), GameSettingsHelper::BenchmarkGoodScore(),
                            GameSettingsHelper::BenchmarkNormalScore(), GameSettingsHelper::BenchmarkBadScore()};
    int result = 0;
    for (const float score : scores) {
        if (AverageFps > score)
            break;
        ++result;
    }
    return static_cast<BenchmarkResult>(result);
}

BenchmarkTester::GraphicsQuality BenchmarkTester::GetRecommendGraphicsSettings(BenchmarkResult result) {
    switch (result) {
        case BenchmarkResult::Best:
        case BenchmarkResult::Good:
            return GraphicsQuality::High;
        case BenchmarkResult::Normal:
            return GraphicsQuality::Normal;
        case BenchmarkResult::Bad:
        case BenchmarkResult::Worst:
            break;
    }
    return GraphicsQuality::Low;
}

std::string BenchmarkTester::GetSettingLabel(GraphicsQuality quality) {
    switch (quality) {
        case GraphicsQuality::Low:
            return TextOf("DIC_BENCHMARK_RESULT_SCORE_LOW");
        case GraphicsQuality::Normal:
            return TextOf("DIC_BENCHMARK_RESULT_SCORE_NORMAL");
        case GraphicsQuality::Good:
            return TextOf("DIC_BENCHMARK_RESULT_SCORE_GOOD");
        case GraphicsQuality::High:
            return TextOf("DIC_BENCHMARK_RESULT_SCORE_HIGH");
        case GraphicsQuality::Lowest:
            return TextOf("DIC_BENCHMARK_RESULT_SCORE_LOWEST");
    }
    // For a value outside the cases above, which a stored number could be.
    return TextOf("DIC_BENCHMARK_RESULT_SCORE_OWN");
}

// A device that is too weak gets a question that waits for its answer, and is tested again unless the player goes on.
Routine BenchmarkTester::ShowCommonResult(BenchmarkResult result, Callback<> onComplete) {
    if (result == BenchmarkResult::Worst) {
        // The routine ends right after opening the question and the tester is destroyed, so
        // callbacks tied to it could not answer. For the same reason onGoOn holds its own copy of
        // onComplete.
        auto* main = GameMainObject::GetInstance().Get();  // outlives this tester
        const Callback<> onDetails(
            main, [] { UIWebViewWindow::OpenWindow(GameSettingsHelper::BenchmarkResultUnsupportUrl()); });
        const Callback<> onGoOn(main, [onComplete] {
            // Cleared only in this answer; this is what makes the test come again if the player
            // does not go on.
            Config::GetGameConfig().IsBenchmarkExcute.SetValue(false);
            onComplete();
        });
        CommonDialogManager::Open_TwoEditedText(
            TextOf("DIC_BENCHMARK_RESULT_NOT_SUPPORT"), TextOf("DIC_BENCHMARK_RESULT_BUTTON_SUPPORT"),
            TextOf("DIC_BENCHMARK_RESULT_BUTTON_NO_PROBLEM"), onDetails, onGoOn, true);
        co_return;
    }
    Config::GetGameConfig().IsBenchmarkExcute.SetValue(false);
    // The text gets the waiting time in whole seconds and the rate without its fraction: 5000 ms
    // reads 5, and 59.9 reads 59.
    co_await ShowResultForAWhile(
        FormatText(TextOf("DIC_BENCHMARK_RESULT_SUPPORT"), GetSettingLabel(GetRecommendGraphicsSettings(result)),
                   GameSettingsHelper::BenchmarkResultDialogWaitMilliSec() / 1000, static_cast<int>(AverageFps)));
    onComplete();
}

Routine BenchmarkTester::ShowResultForAWhile(std::string text) {
    isAnswered_ = false;
    CommonDialogManager::Open_Ok(text, Callback<>(this, [this] { isAnswered_ = true; }), true);
    // Waits for the dialog to appear first; otherwise the time would run before the player can see
    // it. An answer ends this wait as well.
    co_await Until([&] { return CommonDialogManager::IsCommonDialogOpened() || isAnswered_; });
    const auto milliseconds = static_cast<double>(GameSettingsHelper::BenchmarkResultDialogWaitMilliSec());
    // Ends with the answer or when the time is up. The division is done in double, so 1500 ms stay
    // 1.5 seconds.
    co_await Until([&] { return isAnswered_; }, milliseconds / 1000);
    // After a timeout the dialog is still open and has to be closed here.
    if (CommonDialogManager::IsCommonDialogOpened())
        CommonDialogManager::ForceClose();
}

Routine BenchmarkTester::RecommendStandalone(BenchmarkResult result, Callback<> onComplete) {
    Config::GetGameConfig().IsBenchmarkExcute.SetValue(false);
    UIStandaloneRecommendationWindow::Show(result, AverageFps);
    // onComplete waits until the player has closed the recommendation, so that what follows does
    // not start behind it.
    co_await WindowManager::UntilClosed(WindowIndex::StandaloneRecommendationWindow);
    onComplete();
}
