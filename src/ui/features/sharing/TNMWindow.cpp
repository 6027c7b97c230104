#include "TNMWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Device.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Screen.h"
#include "engine/TextFormat.h"
#include "masterdata/EARewardData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TNMRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Offers.h"
#include "models/OrderedMap.h"
#include "models/event/EventRequests.h"
#include "ui/features/guide/UIAdventurerGuideRewardWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(TNMRewardCell);
COMPONENT(TNMWindow);

using namespace Norwend::Zoz;
using Norwend::Models::EventRequests;

// ---- A reward

void TNMRewardCell::Setup(const std::string& title, std::uint64_t rewardCode, bool selected) {
    _rewardCode = rewardCode;
    _isSelected = selected;
    titleLabel->text = title;
    UIUtility::SetActive(selectedWidget, selected);
    icons_.Show(icons, icon, TNMRewardTableHelper::GetRewardsData(rewardCode),
                [](UIItemDataIcon& one, const auto& item) {
                    one.SetupWithPossessionCount(ItemTableHelper::GetItemData(item->itemCode, true), item->count);
                });
    icons->FindAbove<ScrollView>()->ResetPosition();
}
void TNMRewardCell::OnClickCell() {
    _isSelected = !_isSelected;
    UIUtility::SetActive(selectedWidget, _isSelected);
    OnClickEv(_isSelected, _rewardCode);
}

// ---- The link

void TNMWindow::Open() {
    WindowBase::Open();
    UIUtility::SetActive(notLinkedLayout, false);
    UIUtility::SetActive(linkedLayout, false);
    Start(SendRequestInfo());
}
void TNMWindow::OnShown() {
    Follow(Screen::onFocus, &TNMWindow::OnFocus);
}
void TNMWindow::OnHidden() {
    _routine.Stop();
    _authToken.clear();
    selected_.clear();
}
Routine TNMWindow::SendRequestInfo() {
    const auto answer = EventRequests::AskPortal();
    co_await answer;
    if (!answer.Worked())
        co_return;
    const auto& [id, token, rewards] = *answer;
    OnRcvTNMInfo(id, token, rewards);
}
void TNMWindow::OnRcvTNMInfo(const std::string& tnmID, const std::string& useAuthToken, const Codes& rewardsCode) {
    _tnmID = tnmID;
    _authToken = useAuthToken;
    selected_.clear();
    ShowLayout(!tnmID.empty());
    WhyGrey::EnableButton(receiveButton, false, "DIC_WHY_CHOOSE_REWARD");
    if (tnmID.empty())
        return;
    rewards_ = rewardsCode;
    ShowRewards(true);
}
void TNMWindow::ShowLayout(bool isLinked) {
    UIUtility::SetActive(notLinkedLayout, !isLinked);
    UIUtility::SetActive(linkedLayout, isLinked);
}

void TNMWindow::OnClickZodo() {
    Device::OpenUrl(GameSettings::Read("TNM_PORTAL_WEB_URL", 0, ""));
}
void TNMWindow::OnFocus(bool hasFocus) {
    if (hasFocus)
        Connect();
}
void TNMWindow::Connect() {
    _routine.Stop();
    waiting_.End();
    _routine = Start(SendConnectApiRoutine());
}
// The token is a secret: it goes to the portal alone, and never unencrypted.
Routine TNMWindow::SendConnectApiRoutine() {
    const std::string address = GameSettings::Read("TNM_CONNECT_API_URL", 0, "");
    if (_authToken.empty() || !address.starts_with("https://"))
        co_return;
    waiting_.Begin();
    HttpOptions options;
    options.followRedirects = false;
    options.timeoutSeconds = 30;
    const HttpRequest request = HttpRequest::Post(address, _authToken, options);
    while (!request.IsDone())
        co_await NextFrame();
    waiting_.End();
    if (request.HasFailed())
        CommonDialogManager::Open_Ok(FormatText("{0}\n{1}", request.Status(), TextOf("DIC_ERROR_COMMUNICATION")),
                                     {this, &TNMWindow::OnClickClose});
    else
        co_await SendRequestInfo();
}

// ---- The rewards

void TNMWindow::ShowRewards(bool fromStart) {
    UIUtility::SetActive(emptyLabel, rewards_.empty());
    const auto draw = [this](TNMRewardCell& cell, std::uint64_t code) {
        const auto row = TNMRewardTableHelper::Table().Find(code);
        const bool isSelected = Contains(selected_, code);
        cell.OnClickEv = {this, &TNMWindow::OnClickRewardCell};
        cell.Setup(row && !row->message.IsEmpty() ? row->message.Str() : FormatText("Reward {0}", code), code,
                   isSelected);
    };
    rows_.Show(*tableView, cellTemplate, rewards_, draw, fromStart);
}
void TNMWindow::OnClickRewardCell(bool isSelect, std::uint64_t rewardCode) {
    std::erase(selected_, rewardCode);
    if (isSelect)
        selected_.push_back(rewardCode);
    WhyGrey::EnableButton(receiveButton, !selected_.empty(), "DIC_WHY_CHOOSE_REWARD");
}
void TNMWindow::OnClickReceiveRewards() {
    if (selected_.empty())
        return CommonDialogManager::Open_Ok("You haven't chosen a reward.");
    Start(Claim());
}
Routine TNMWindow::Claim() {
    const auto answer = EventRequests::ClaimPortalRewards(selected_);
    co_await answer;
    if (answer.Worked({}, "DIC_MEMORIES_BOUNTY_RESULT_ERROR"))
        OnRcvTNMGetReward(std::get<1>(*answer));
    else
        Close();
}
void TNMWindow::OnRcvTNMGetReward(const Codes& receivedRewardsCode) {
    selected_.clear();
    WhyGrey::EnableButton(receiveButton, false, "DIC_WHY_CHOOSE_REWARD");
    OrderedMap<std::uint64_t, std::uint32_t> counts;
    for (const auto code : receivedRewardsCode) {
        std::erase(rewards_, code);
        for (const auto& item : TNMRewardTableHelper::GetRewardsData(code))
            counts[item->itemCode] += item->count;
    }
    ShowRewards(false);
    if (counts.empty())
        return;
    UIAdventurerGuideRewardWindow::Items items;
    for (const auto& [code, count] : counts)
        items.emplace_back(code, count);
    WindowManager::CreateAndOpen<UIAdventurerGuideRewardWindow>([items](UIAdventurerGuideRewardWindow& window) {
        window.SetupIndividualWindow("From the member portal", items, false, {});
    });
}

// ---- For developers

void TNMWindow::OnClickDebugInfo() {
    std::string text = _tnmID.empty() ? "Not linked" : "Linked";
    text += "\nTNM_ID: " + _tnmID + "\nSelectRewards:\n";
    for (const std::uint64_t code : selected_)
        text += (code == selected_.front() ? "" : ",") + std::to_string(code);
    CommonDialogManager::Open_Ok(text);
}
void TNMWindow::SendApiRequest() {
    _authToken = debugAuthToken->Value();
    Connect();
}
