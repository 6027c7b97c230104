/*
 * Offers a wait time setting and two ways out of the current scene. The wait time lives in the
 * account model: it is shown whenever the page appears and written back when the input changes.
 * Going to the title asks first and cuts the connection; going to a scene by name happens at once
 * and reports a name that leads nowhere.
 */
#include "UIDebugPageBase.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "core/constants/SceneName.h"
#include "devtools/OtherScene.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/StringParseHelper.h"
#include "models/login/AccountModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;

// How long the game waits between two servers, and the ways back to the title and into any other scene.
class UIDebugDefault : public UIDebugPageBase {
private:
    void OnShown() override {
        connectionWaitTimeInput->SetValue(std::to_string(AccountModel::Get().ConnectionWaitTime));
    }
    void OnChangeWaitTime();
    void OnClickGoToTitle();
    void OnClickGoToScene();

    Bound<InputField> connectionWaitTimeInput{"connectionWaitTimeInput"}, SceneName{"SceneName"};
    Handler onTime_{"OnChangeWaitTime", this, &UIDebugDefault::OnChangeWaitTime},
        onTitle_{"OnClickGoToTitle", this, &UIDebugDefault::OnClickGoToTitle},
        onScene_{"OnClickGoToScene", this, &UIDebugDefault::OnClickGoToScene};
};
COMPONENT(UIDebugDefault);

void UIDebugDefault::OnChangeWaitTime() {
    // Unreadable text leaves the old time in place. Any number that parses is taken, zero
    // included.
    if (const auto seconds = ParseNumber<int>(connectionWaitTimeInput->Value()))
        AccountModel::Get().ConnectionWaitTime = *seconds;
}
void UIDebugDefault::OnClickGoToTitle() {
    CommonDialogManager::Open_OkCancel("タイトルにもどりますか？",
                                       {this, [this] {
                                            // Runs only after the question is confirmed. The
                                            // server connection is ended before the title is
                                            // entered, so it is not carried over.
                                            CloseWindow();
                                            NetworkManager::GetInstance()->DisconnectServer();
                                            GameMainObject::GoToTitle();
                                        }});
}
void UIDebugDefault::OnClickGoToScene() {
    // The window closes only when the change of scene was accepted; otherwise it stays open under
    // the message, and the name can be corrected.
    if (OtherScene::GoTo(SceneName->Value()))
        CloseWindow();
    else
        CommonDialogManager::Open_Ok("There is no such scene.");
}
