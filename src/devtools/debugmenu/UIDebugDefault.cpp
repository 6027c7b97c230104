#include "UIDebugPageBase.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/StringParseHelper.h"
#include "models/login/AccountModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;

// How long the game waits between two servers, and the way back to the title.
class UIDebugDefault : public UIDebugPageBase {
private:
    void OnShown() override {
        connectionWaitTimeInput->SetValue(std::to_string(AccountModel::Get().ConnectionWaitTime));
    }
    void OnChangeWaitTime();
    void OnClickGoToTitle();

    Bound<InputField> connectionWaitTimeInput{"connectionWaitTimeInput"};
    Handler onTime_{"OnChangeWaitTime", this, &UIDebugDefault::OnChangeWaitTime},
        onTitle_{"OnClickGoToTitle", this, &UIDebugDefault::OnClickGoToTitle};
};
COMPONENT(UIDebugDefault);

void UIDebugDefault::OnChangeWaitTime() {
    if (const auto seconds = ParseNumber<int>(connectionWaitTimeInput->Value()))
        AccountModel::Get().ConnectionWaitTime = *seconds;
}
void UIDebugDefault::OnClickGoToTitle() {
    CommonDialogManager::Open_OkCancel("タイトルにもどりますか？",
                                       {this, [this] {
                                            CloseWindow();
                                            NetworkManager::GetInstance()->DisconnectServer();
                                            GameMainObject::GoToTitle();
                                        }});
}
