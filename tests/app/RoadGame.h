#pragma once
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "art/StandIns.h"
#include "core/Instances.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundleManager.h"
#include "core/settings/Config.h"
#include "devtools/ButtonPress.h"
#include "devtools/ByName.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/PointerRouter.h"
#include "field/scene/FieldScene.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "program/GameScenes.h"
#include "tests/localworld/LocalWorldTest.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowBase.h"

using namespace Norwend::Zoz;

// The whole client beside a whole world, from the start of the program on.
class RoadGame : public LocalWorldTest {
protected:
    explicit RoadGame(void (*start)(Scene&) = StartGame) {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        frameSeconds = kUsualFrame;
        Display::SetSize({1920, 1080});
        scene.Root().Require<PointerRouter>();
        start(scene);
    }
    ~RoadGame() override {
        DatabaseAsset::GetInstance().Clear();
        AssetBundles::AssetBundleManager::Reset();  // the next world has a content of its own
        Instances::ForgetAll();
    }

    bool IsSeen(const char* name) { return ByName::IsSeen(scene.Root(), name); }
    std::string Shown() {  // for messages
        std::string names;
        for (auto* window : scene.FindAll<WindowBase>())
            names += std::string(window->Type().name) + " ";
        for (auto* label : scene.FindAll<Label>())
            if (label->IsVisible())
                names += "'" + label->text.Get() + "' ";
        return names + std::to_string(Config::GetGameConfig().GlobalGraphicsSetup.value());
    }
    // What the player does next, as soon as a finger reaches it.
    void Press(const char* target) {
        if (HasFailure())
            return;
        ButtonPress press(scene.Root(), target);
        EXPECT_TRUE(Until([&] { return press.IsDone(); })) << press.Hindrance() << "\n" << Shown();
    }
    bool IsAtTitle() {
        return TitleScene::isValid() && TitleScene::GetInstance()->IsInitialized() && IsSeen("LoginWindow") &&
               !CommunicationWaiting::IsWaiting() && NorwendSceneManager::IsSceneChangeFinished();
    }
    void ReachTitle() {  // and stay there
        int frames = 0;
        EXPECT_TRUE(Until([&] { return (frames = IsAtTitle() ? frames + 1 : 0) > 30; })) << Shown();
    }
    bool IsInField() {  // and may walk
        const auto field = FieldScene::GetInstance();
        return field && field->InternalState() == FieldScene::InternalStateType::AreaScene && IsSeen("UIFieldMenu") &&
               NorwendSceneManager::IsSceneChangeFinished();
    }
    void EnterField() {  // from the title
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        if (std::exchange(hasEntered_, true))
            Press("UIWebViewWindow.OnClickClose");
        else
            AnswerQuestions();
        EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    }
    void LeaveField() { NetworkManager::GetInstance()->DisconnectServer(); }

    // Until the game has told of a failure. Its patience ends sooner with long frames.
    void AwaitDialog(const char* textKey) {
        const std::string text = TextOf(textKey);
        const auto isTold = [&] {
            const auto labels = scene.FindAll<Label>();
            return CommonDialogManager::IsCommonDialogOpened() &&
                   std::any_of(labels.begin(), labels.end(), [&](const Label* label) {
                       return label->IsVisible() && label->text->find(text) != std::string::npos;
                   });
        };
        frameSeconds = 0.25f;
        EXPECT_TRUE(Until(isTold)) << textKey << "\n" << Shown();
        frameSeconds = kUsualFrame;
    }

    // All questions of a first login. What the loading screens show may have been all that was missing.
    void AnswerQuestions() {
        Press("UITermOfServiceWindow.OnClickAccept");
        Press("CommonDialog.No");  // no benchmark
        Press("UIWebViewWindow.OnClickClose");
        Press("UIGraphicsSetupWindow.OnClickConfirm");
        EXPECT_TRUE(Until([&] { return IsInField() || IsSeen("UIFirstAssetDownloadConfirmWindow"); })) << Shown();
        if (!IsInField())
            Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    }

    static constexpr float kUsualFrame = 1 / 60.0f;

private:
    bool hasEntered_ = false;
};
