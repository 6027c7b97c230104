#include "UIFieldPartyWindow.h"

#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/party/UIFieldPartyPartCreate.h"
#include "ui/features/party/UIFieldPartyPartExplorer.h"
#include "ui/features/party/UIFieldPartyPartIvite.h"
#include "ui/features/party/UIFieldPartyPartManagement.h"
#include "ui/features/party/UIFieldPartyPartOption.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/AnswerLimit.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::FieldPartyModel;
using Norwend::Zoz::TextOf;

COMPONENT(UIFieldPartyWindow);

// ---- Opening

void UIFieldPartyWindow::OnShown() {
    CloseAll();
    Start(RequestPartyInfo());
}
Routine UIFieldPartyWindow::RequestPartyInfo() {
    auto& model = FieldPartyModel::Get();
    model.SendRequestGetSelfPartyInfo();
    co_await Until([&] { return !model.isRequesting(); }, AnswerLimit::kSeconds);
    if (tab_ != None)
        co_return;  // somebody has gone ahead
    if (model.isJoiningParty())
        OnClickTabManagement();
    else
        OnClickTabCreate();
}
void UIFieldPartyWindow::ForceOpenPartyListWindow() {
    WindowManager::CreateAndOpen<UIFieldPartyWindow>([](UIFieldPartyWindow& window) {
        if (!FieldPartyModel::Get().isJoiningParty())
            window.OnClickTabExplorer();
    });
}

void UIFieldPartyWindow::OnHidden() {
    auto& model = FieldPartyModel::Get();
    model.ActionUpdatePartyInfo = {};
    if (!model.isInviting() && !model.isChangingLeader())  // whose answers are still to come
        model.ClearProcess();
}
void UIFieldPartyWindow::Close() {
    CloseAll();
    WindowBase::Close();
}
void UIFieldPartyWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

Ref<UIFieldPartyPartExplorer> UIFieldPartyWindow::GetExplorerView() const {
    return explorerPart;
}

// ---- Tabs

void UIFieldPartyWindow::ShowTab(Tab tab) {
    tab_ = tab;
    const std::initializer_list<SceneObject*> parts = {&managementePart->GetObject(), &explorerPart->GetObject(),
                                                       &memberSearchPart->GetObject(), &createPart->GetObject(),
                                                       &optionPart->GetObject()};
    for (auto* part : parts)
        part->SetActive(false);
    ::ShowTab(tabs, tab);
    if (tab != None)
        parts.begin()[tab]->SetActive(true);
}
bool UIFieldPartyWindow::Allow(bool isAllowed, const char* refusal) {
    if (!isAllowed)
        CommonDialogManager::Open_Ok(TextOf(refusal));
    return isAllowed;
}

// The finger has put the mark on a tab that may not be open to him.
void UIFieldPartyWindow::OnChangeTab() {
    using Click = void (UIFieldPartyWindow::*)();
    constexpr Click kClicks[] = {&UIFieldPartyWindow::OnClickTabManagement, &UIFieldPartyWindow::OnClickTabExplorer,
                                 &UIFieldPartyWindow::OnCliclTabInvite, &UIFieldPartyWindow::OnClickTabCreate,
                                 &UIFieldPartyWindow::OnClickTabOption};
    const Tab before = tab_;
    for (std::size_t i = 0; i < tabs.size() && i < std::size(kClicks); ++i)
        if (Toggle::current == &tabs[i] && tabs[i].IsOn() && i != static_cast<std::size_t>(before)) {
            (this->*kClicks[i])();
            if (tab_ == before)
                ::ShowTab(tabs, before);
            return;
        }
}

void UIFieldPartyWindow::OnClickTabManagement() {
    if (Allow(FieldPartyModel::Get().isJoiningParty(), "DIC_FIELD_PARTY_DIALOG_NOT_JOIN_PARTY"))
        ShowTab(Management);
}
void UIFieldPartyWindow::OnClickTabExplorer() {
    if (Allow(!FieldPartyModel::Get().isJoiningParty(), "DIC_FIELD_PARTY_DIALOG_ALREADY_IN_PARTY_SELF"))
        ShowTab(Explorer);
}
void UIFieldPartyWindow::OnCliclTabInvite() {
    const auto& model = FieldPartyModel::Get();
    if (Allow(model.isJoiningParty(), "DIC_FIELD_PARTY_DIALOG_NOT_JOIN_PARTY") &&
        Allow(model.IsLeader(), "DIC_FIELD_PARTY_DIALOG_ONLY_LEADER_CAN_INVITE") &&
        Allow(model.GetFieldPartyMemberCount() < FieldPartyModel::FieldPartyMaxMembersCount(),
              "DIC_FIELD_PARTY_DIALOG_MEMBER_IS_FULL"))
        ShowTab(Invite);
}
void UIFieldPartyWindow::OnClickTabCreate() {
    if (Allow(!FieldPartyModel::Get().isJoiningParty(), "DIC_FIELD_PARTY_DIALOG_ALREADY_IN_PARTY_SELF"))
        ShowTab(Create);
}
void UIFieldPartyWindow::OnClickTabOption() {
    ShowTab(Option);
}
