/*
 * Asks a question in an OK and Cancel dialog, at most once for each flag name, and passes an OK on
 * to the ReviewManager. The routine lasts until no common dialog is open, and closing the window
 * starts the next announcement.
 */
#include "core/settings/Deployment.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/managers/ReviewManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "models/announce/DailyAnnounceModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/TutorialWindow.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

// Asks once whether the player wants to say what he thinks of the game.
class UITutorialReview : public TutorialWindow {
public:
    void Close() override;

private:
    Routine Teach() override;
    static void RequestReview() { ReviewManager::GetInstance()->RequestReview(); }
    Setting<std::string> flagName{"flagName"};  // each of the windows has its own
};
COMPONENT(UITutorialReview);

Routine UITutorialReview::Teach() {
    Dim(0);
    if (flagName->empty() || TutorialManager::IsTutorialEnd(flagName.Get()))
        co_return;
    // Sent before the question and before the test for a store page, so whoever cancels, or has no
    // such page, isn't asked again.
    TutorialManager::SendTutorialEnd(flagName.Get());
    if (Deployment::Current().storePage.empty())
        co_return;
    // RequestReview uses the instance without a test, so there has to be one before the dialog
    // opens.
    if (!ReviewManager::GetInstance())
        ReviewManager::SetInstance(Shared<ReviewManager>::Make());
    CommonDialogManager::Open_OkCancel(TextOf("DIC_TUTORIAL_REVIEW_MESSAGE"), &UITutorialReview::RequestReview);
    co_await Until([] { return !CommonDialogManager::IsCommonDialogOpened(); });
}
// What had to wait for it.
void UITutorialReview::Close() {
    TutorialWindow::Close();
    // Runs on the field, as this window has just been closed.
    if (const auto field = FieldScene::GetInstance())
        field->Start(Norwend::Models::DailyAnnounceModel::GetInstance().AnnounceFlagGacha());
}
