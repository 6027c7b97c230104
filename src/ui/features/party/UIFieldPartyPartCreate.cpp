/*
 * Lets the player set up a party and asks the server for it. OnShown prepares the settings,
 * OnClickCreateParty starts the request, and after success the party is posted and the window
 * turns to its management tab. frontFilterObj covers the settings during the request and also
 * serves as the sign that one is running.
 */
#include "UIFieldPartyPartCreate.h"

#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "models/enigma/EnigmaModel.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/party/UIFieldPartyMemberInfo.h"
#include "ui/features/party/UIFieldPartySettings.h"
#include "ui/features/party/UIFieldPartyWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIFieldPartyPartCreate);

// What was chosen for the last one stays, but for its purpose and mood: those only while he looks at somebody.
void UIFieldPartyPartCreate::OnShown() {
    using Option = FieldPartyInfo::OptionSettings;
    auto values = settings->Current();
    if (std::exchange(isFirst_, false))
        values.optionFlag = Option::PUBLICPARTY | Option::PENETRABLEPARTY | Option::RECRUIT_DEFAULT_CHAT;
    // Checked at each showing, so the default chat doesn't come back as the recruiting tab in this
    // mode; the guild takes its place.
    if (EnigmaModel::Get().IsNowEnigmaMode() && values.optionFlag & Option::RECRUIT_DEFAULT_CHAT)
        FieldPartyInfo::SetRecruitChatTab(values.optionFlag, RecruitChatTabType::Guild);
    if (!ShortAbsence::IsOver(&GetObject()))
        values.aims = {};
    settings->Setup(values, true);
    UIUtility::SetActive(frontFilterObj, false);
    if (charaInfo)
        charaInfo->SetUpDummyCellAsSelf();
}
void UIFieldPartyPartCreate::OnHidden() {
    // If he leaves during a request, a filter left on would block the create button.
    UIUtility::SetActive(frontFilterObj, false);
}

void UIFieldPartyPartCreate::OnClickCreateParty() {
    // An active filter means a request is under way, so a second tap founds no second party.
    if (!frontFilterObj->IsActive())
        Start(IECreateParty());
}
Routine UIFieldPartyPartCreate::IECreateParty() {
    auto& model = FieldPartyModel::Get();
    const auto values = settings->Checked();
    // Settings that don't pass the check end it before anything is sent or covered.
    if (!values)
        co_return;
    const Answer answer =
        model.SendRequestCreateParty(values->name, values->optionFlag, values->aims.purpose, values->aims.mood);
    UIUtility::SetActive(frontFilterObj, true);
    co_await answer;
    // Taken away before the result is looked at, so that he can try again after a failure.
    UIUtility::SetActive(frontFilterObj, false);
    if (!answer.Worked({}, "DIC_FIELD_PARTY_DIALOG_CREATE_FIALED"))
        co_return;
    FieldPartyRecruit::Post(*model.fieldPartyInfo);
    if (const auto window = WindowManager::GetWindow<UIFieldPartyWindow>())
        window->OnClickTabManagement();
}

void UIFieldPartyPartCreate::OnClickHelpUri() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(helpUri));
}
