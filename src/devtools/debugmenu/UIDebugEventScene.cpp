/*
 * Plays an event scene by its code and starts the benchmark. Inside a field the scene is played
 * there directly. From elsewhere a routine on the main object enters the field offline, plays the
 * scene, returns to the title and clears the offline state again.
 */
#include "UIDebugPageBase.h"
#include "app/GameMainObject.h"
#include "core/assets/ResourcesPath.h"
#include "devtools/OfflineStart.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldStories.h"
#include "ui/features/settings/BenchmarkTester.h"

using namespace Norwend::Zoz;

// Plays an event scene, also from the title, and tries out how fast the device is.
class UIDebugEventScene : public UIDebugPageBase {
private:
    // The input is stored under this key, and the default is for when nothing has been stored.
    static constexpr const char *kKey = "EventSceneInput", *kDefault = "999999001";
    void OnOpen() override { EventSceneInput->SetValue(Load(kKey, kDefault)); }
    void OnClickPlayEventScene();
    Routine Play(std::uint64_t code);
    static Routine PlayFromTitle(std::uint64_t code);
    void OnClickBenchmarkExecute();

    Bound<InputField> EventSceneInput{"EventSceneInput"};
    Handler onPlay_{"OnClickPlayEventScene", this, &UIDebugEventScene::OnClickPlayEventScene},
        onBenchmark_{"OnClickBenchmarkExecute", this, &UIDebugEventScene::OnClickBenchmarkExecute};
};
COMPONENT(UIDebugEventScene);

void UIDebugEventScene::OnClickPlayEventScene() {
    if (const auto code = TryParseUlongAndSave(kKey, *EventSceneInput))
        Run("Looking for it...", Play(*code));
}
Routine UIDebugEventScene::Play(std::uint64_t code) {
    const std::vector<std::string> files{ResourcesPath::GetEventSceneFilePath(code) + ".txt"};
    // Cutscenes skip the check for a text file; for other codes the routine waits on ExpectScene
    // before it plays.
    if (FieldStories::ToEventSceneToken(code) != FieldStories::EventSceneToken::Cutscene)
        co_await ExpectScene(files);
    if (const auto field = FieldScene::GetInstance())
        field->PlayEventScene(code, {}, true, false, true);
    else
        GameMainObject::StartRoutineFromOutside(PlayFromTitle(code));
    CloseWindow();
}
Routine UIDebugEventScene::PlayFromTitle(std::uint64_t code) {
    bool isOver = false;
    // Owner of the callback below. Like isOver it lives as long as this routine, which waits until
    // the callback has set the flag.
    const Waiter waiter;
    OfflineStart::GoToField(OfflineStart::Mode::EventScene);
    co_await Until([] {
        const auto field = FieldScene::GetInstance();
        return field && field->IsInitialized();
    });
    const Callback<> end(&waiter, [&] { isOver = true; });
    FieldScene::GetInstance()->PlayEventScene(code, end, true, false, true);
    co_await Until([&] { return isOver; });
    GameMainObject::GoToTitle();
    // The offline state is cleared only when the field is gone, so it stays in place while the
    // field is being left.
    co_await Until([] { return !FieldScene::GetInstance(); });
    GameMainObject::GetInstance()->OfflineInit.reset();
}

void UIDebugEventScene::OnClickBenchmarkExecute() {
    auto& main = GameMainObject::GetInstance()->GetObject();
    if (main.Find<BenchmarkTester>())
        return;  // it is on its way
    main.Add<BenchmarkTester>().Execute(true, {});
    CloseWindow();
}
