#include "UIEnigmaTopHistory.h"

#include "UIEnigmaHistoryLog.h"
#include "UIEnigmaHistoryMap.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"

COMPONENT(UIEnigmaTopHistory);

using namespace Norwend::Zoz;
using Norwend::Models::EnigmaModel;

void UIEnigmaTopHistory::Setup(std::uint32_t enigmaCode) {
    const History latest = EnigmaModel::Get().GetLatestHistory(enigmaCode, 0);
    showEnigmaCode = enigmaCode;
    showAccountId = 0;
    ListAccounts();
    EndAutoPlay(Play);
    historyMap->Setup(enigmaCode);
    UpdateHistory(latest);
    EnigmaModel::SaveSawHistoryIndex(enigmaCode, latest.index);
}
void UIEnigmaTopHistory::OnShown() {
    WindowBase::OnShown();
    Follow(EnigmaModel::Get().OnUpdateEnigmaHistory, &Me::UpdateHistory);
    accountList->onOpening = {this, &Me::ListAccounts};  // each step may have brought others
}
void UIEnigmaTopHistory::OnHidden() {
    WindowBase::OnHidden();
    autoPlayRoutine.Stop();
}
void UIEnigmaTopHistory::UpdateHistory(const History& history) {
    const bool isEmpty = history == History();
    if (!isEmpty && history.enigma_code != showEnigmaCode)
        return;  // a late answer about another one
    waiting_.End();
    isUpdatedHistory = true;
    if (isEmpty)
        return;
    showIndex = history.index;
    historyMap->ShowHistory(history);
    historyLog->ShowHistoryLog(showEnigmaCode, showIndex, showAccountId);
}

// ---- Steps. What the model has it shows at once; the rest comes from the server.

template <class F>
void UIEnigmaTopHistory::Step(F request) {
    isUpdatedHistory = false;
    request(EnigmaModel::Get());
    if (!isUpdatedHistory && NetworkManager::ExistSender())
        waiting_.BeginForAnswer();
}
void UIEnigmaTopHistory::OnClickLatestHistory() {
    Step([this](EnigmaModel& model) { model.RequestLatestHistory(showEnigmaCode, showAccountId); });
}
void UIEnigmaTopHistory::OnClickOldestHistory() {
    Step([this](EnigmaModel& model) { model.RequestOldestHistory(showEnigmaCode, showAccountId); });
}
void UIEnigmaTopHistory::OnClickNextHistory() {
    Step([this](EnigmaModel& model) { model.RequestNextHistory(showEnigmaCode, showAccountId, showIndex); });
}
void UIEnigmaTopHistory::OnClickPrevHistory() {
    Step([this](EnigmaModel& model) { model.RequestPrevHistory(showEnigmaCode, showAccountId, showIndex); });
}

// ---- By itself

void UIEnigmaTopHistory::AutoPlay(std::uint32_t startIndex) {
    EndAutoPlay(Stop);
    showIndex = startIndex;
    autoPlayRoutine = Start(ShowAllHistory());
}
void UIEnigmaTopHistory::EndAutoPlay(AutoPlayState next) {
    autoPlayRoutine.Stop();
    SetNextButtonState(next);
}
void UIEnigmaTopHistory::SetNextButtonState(AutoPlayState state) {
    for (std::size_t i = 0; i < autoPlayButtons.size(); ++i)
        autoPlayButtons[i].SetActive(static_cast<int>(i) == state);
}
// Until there is nothing later: then the same entry comes again, or nobody answers.
Routine UIEnigmaTopHistory::ShowAllHistory() {
    for (std::uint32_t last = 0; last != showIndex;) {
        last = showIndex;
        OnClickNextHistory();
        co_await Until([this] { return isUpdatedHistory || !NetworkManager::ExistSender(); }, AnswerLimit::kSeconds);
        if (last != showIndex)
            co_await Seconds(GameSettingsHelper::EnigmaHistoryAutoPlayCoolTime());
    }
    SetNextButtonState(Play);
}

// ---- Whose part of it

void UIEnigmaTopHistory::ListAccounts() {
    int chosen = 0, count = 1;
    accountList->Clear();
    accountList->AddItem(TextOf("DIC_ENIGMA_HISTORY_ALL_PLAYER"), std::uint32_t{0});
    for (const auto& [id, account] : EnigmaModel::Get().GetJoinedAccounts(showEnigmaCode)) {
        if (id == showAccountId)
            chosen = count;
        accountList->AddItem(account.name, id);
        ++count;
    }
    accountList->Select(chosen, false);
}
void UIEnigmaTopHistory::OnShowAccountChanged() {
    const auto* id = std::any_cast<std::uint32_t>(&accountList->Data());
    showAccountId = id ? *id : 0;
    historyLog->ShowHistoryLog(showEnigmaCode, showIndex, showAccountId);  // until the latest one comes
    OnClickLatestHistory();
}
