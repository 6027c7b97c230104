#include "UIRealTimeTalkBalloon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Widget.h"
#include "masterdata/Records.h"
#include "models/UITextAnalysis.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/WidgetColorModification.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIRealTimeTalkBalloon);

void UIRealTimeTalkBalloon::Request(const std::string& text, const NorwendData::IconData& iconData,
                                    bool isEnabledClickClose) {
    if (UINorwendAlertDuvar::IsEventStacked())
        return;
    AllowTouch(isEnabledClickClose);
    const bool isAboard = isEnabledClickClose || WindowManager::IsActiveWindow(WindowIndex::GameMenu);
    for (auto& space : inField)
        space.SetActive(!isAboard);
    for (auto& space : aboard)
        space.SetActive(isAboard);
    textLabel->text = UITextAnalysis::Analysis(text);
    Open();
    characterIcon->Set(iconData);
}

void UIRealTimeTalkBalloon::Open() {
    WindowBase::Open();
    autoClose_.Stop();
    autoClose_ = Start(AutoClose());
    const auto duvar = WindowManager::GetWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar);
    if (duvar && duvar->IsOpen())
        duvar->Clear();
}
void UIRealTimeTalkBalloon::Close() {
    autoClose_ = {};
    AllowTouch(false);
    WindowBase::Close();
}
Routine UIRealTimeTalkBalloon::AutoClose() {
    co_await Seconds(autoCloseTime);
    Close();
}

void UIRealTimeTalkBalloon::AllowTouch(bool isAllowed) {
    closeButton->SetActive(isAllowed);
}
