/*
 * Runs the hub for trading beasts and the steps by which a beast is named. The hub asks the model
 * for information when it is set up and when it comes back into view; OnInformation stores the
 * waiting times and reports an offer that has ended. Searching and listing first pass HasToWait,
 * then open their own windows. TradeBeastChoice leads from the event's library to a beast, then to
 * its rarity, and gives the result to the callback passed to Begin.
 */
#include "UICharacterTradeWindow.h"

#include "TradeCountdown.h"
#include "UICharacterTradeHistoryWindow.h"
#include "UICharacterTradeRegisterWindow.h"
#include "UICharacterTradeRequestWindow.h"
#include "core/GameTime.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "protocol/enum_eventtrade_exhibit_status.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/library/UICharacterRarityWindow.h"
#include "ui/features/library/UIEventEnemyLibraryEnemyListWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterTradeWindow);
COMPONENT(UICharacterTradeCoolTimeWindow);
COMPONENT(UICharacterTradeConfirmWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_eventtrade_exhibit_status;

// ---- Naming a beast

void TradeBeastChoice::Begin(std::uint32_t eventCode, const Callback<Character>& onChosen) {
    eventCode_ = eventCode;
    onChosen_ = onChosen;
    auto& library = EventEnemyLibraryModel::Get();
    // Drops a subscription left from an earlier Begin, so that one reply doesn't open the list
    // twice.
    asking_.End();
    asking_.Add(library.OnReceiveEventEnemyLibraryInformation, this, &TradeBeastChoice::ShowBeasts);
    library.RequestEventEnemyLibraryInformation(eventCode);
}

void TradeBeastChoice::ShowBeasts() {
    // One answer is enough. If this kept listening, a later library update would open the list
    // again.
    asking_.End();
    UIEventEnemyLibraryEnemyListWindow::OpenFor(eventCode_, {this, &TradeBeastChoice::OnBeast});
}

void TradeBeastChoice::OnBeast(const Enemy& beast) {
    if (!beast.tradable)
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARATRADE_NOT_TRADABLE_MESSAGE"));
    // An empty optional means any rarity. Rows with rarities 3 and 4 give {3, 4}; if another row
    // of the same base character has 0, the list is dropped and the rows after it are skipped.
    std::optional<std::vector<std::uint32_t>> rarities(std::in_place);
    for (const auto& entry : EventEnemyLibraryTableHelper::GetEnemyList(eventCode_)) {
        if (entry.baseCharacterCode != beast.baseCharacterCode || !rarities)
            continue;
        if (entry.rarity)
            rarities->push_back(entry.rarity);
        else
            rarities.reset();  // any
    }
    WindowManager::CreateAndOpen<UICharacterRarityWindow>(
        {this, [=, this, code = beast.baseCharacterCode](UICharacterRarityWindow& window) {
             // Removes handlers from earlier use, so that a tap reaches the present choice alone.
             window.OnTapCell.Clear();
             window.OnTapCell.Add(this, &TradeBeastChoice::OnForm);
             window.Setup(code, rarities, false);
         }});
}

// ---- The hub

void UICharacterTradeWindow::OnShown() {
    Follow(Model::Get().OnInformation, &Me::OnInformation);
}
void UICharacterTradeWindow::Show(std::uint32_t eventCode) {
    WindowManager::CreateAndOpen<UICharacterTradeWindow>(
        [eventCode](UICharacterTradeWindow& window) { window.Setup(eventCode); });
}
void UICharacterTradeWindow::Setup(std::uint32_t eventCode) {
    eventCode_ = eventCode;
    Model::Get().RequestInformation();
}
void UICharacterTradeWindow::TemporirityDisplay(bool show) {
    // Read before the base call, which may change the hidden state. The information is requested
    // again when the window really comes back, not on a repeated show.
    const bool wasHidden = IsTemporarilyHidden();
    WindowBase::TemporirityDisplay(show);
    if (show && wasHidden && IsOpen())
        Model::Get().RequestInformation();
}

// The server tells once how an offer has ended.
void UICharacterTradeWindow::OnInformation(const Model::Information& information) {
    // Stored before the status is looked at, so the waiting times are updated whatever the status
    // is.
    bidCoolTime_ = information.bid_cooltime;
    exhibitCoolTime_ = information.exhibit_cooltime;
    if (information.status == Status::traded)
        UICharacterTradeConfirmWindow::Show("DIC_CHARATRADE_CONFIRM_SUCCESS_TITLE", "DIC_CHARATRADE_BID_SUCCESS");
    else if (information.status == Status::timeout)
        UICharacterTradeConfirmWindow::Show("DIC_CHARATRADE_CONFIRM_FAILED_TITLE", "DIC_CHARATRADE_TIMEOUT");
    else
        return;
    // Reached after a trade or a timeout. As the ending is told once, this second request fetches
    // the state that follows it; other states return above, which ends the cycle.
    Model::Get().RequestInformation();
}

bool UICharacterTradeWindow::HasToWait(std::uint64_t untilSeconds, const char* textKey) {
    // Seconds become milliseconds: 600 gives 600000. The wait is over at the very moment it names,
    // and an end of 0 means no wait.
    if (Norwend::GameTime::Now() >= Norwend::GameTime(untilSeconds * 1000))
        return false;
    WindowManager::CreateAndOpen<UICharacterTradeCoolTimeWindow>(
        [=](UICharacterTradeCoolTimeWindow& window) { window.Setup(TextOf(textKey), untilSeconds); });
    return true;
}

void UICharacterTradeWindow::OnClickSearchBeast() {
    // Searching waits for the bid time and listing for the exhibit time, so one can be open while
    // the other is blocked.
    if (HasToWait(bidCoolTime_, "DIC_CHARATRADE_COOLTIME_SEARCH_TEXT"))
        return;
    choice_.Begin(eventCode_, {this, [this](TradeBeastChoice::Character character) {
                                   // The event code is copied when the beast has been chosen, and
                                   // the new window gets both values without holding on to the
                                   // hub.
                                   WindowManager::CreateAndOpen<UICharacterTradeRequestWindow>(
                                       [event = eventCode_, character](UICharacterTradeRequestWindow& window) {
                                           window.Setup(event, character);
                                       });
                               }});
}
void UICharacterTradeWindow::OnClickListingBeast() {
    if (!HasToWait(exhibitCoolTime_, "DIC_CHARATRADE_COOLTIME_GIFT_TEXT"))
        WindowManager::CreateAndOpen<UICharacterTradeRegisterWindow>(
            [event = eventCode_](UICharacterTradeRegisterWindow& window) { window.SetupRegister(event); });
}
void UICharacterTradeWindow::OnClickTradeHistory() {
    WindowManager::CreateAndOpen<UICharacterTradeHistoryWindow>(
        [](UICharacterTradeHistoryWindow& window) { window.Setup(); });
}
void UICharacterTradeWindow::OnClickTradeTutorial() {
    UIDrama::Play(GameSettingsHelper::TradeTutorialDramaCode(), 0,
                  {.option = GameSettingsHelper::TradeTutorialDramaOption(), .reset = false});
}

// ---- What the player is told

void UICharacterTradeCoolTimeWindow::Setup(const std::string& text, std::uint64_t endSeconds) {
    textLabel->text = text;
    countDown->Set(endSeconds);
}

void UICharacterTradeConfirmWindow::Show(const char* titleKey, const char* messageKey) {
    // The lambda copies the pointers and not the text, so the keys must outlive the call; string
    // literals do.
    WindowManager::CreateAndOpen<UICharacterTradeConfirmWindow>([=](UICharacterTradeConfirmWindow& window) {
        window.titleLabel->text = TextOf(titleKey);
        window.messageLabel->text = TextOf(messageKey);
    });
}
void UICharacterTradeConfirmWindow::Close() {
    WindowBase::Close();
    // Closes the register window too, so the player doesn't return to a finished trade. This also
    // runs when the hub has shown the message.
    WindowManager::Close(WindowIndex::CharacterTradeRegister);
}

// Adds a gallery entry that opens the hub directly for event 2.
static const FeatureGallery::Row kTrade{"Trade of beasts", [] {
                                            constexpr std::uint32_t kSampleEvent = 2;
                                            UICharacterTradeWindow::Show(kSampleEvent);
                                        }};
