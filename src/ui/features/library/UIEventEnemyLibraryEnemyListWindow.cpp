/*
 * Fills a window with the enemies of one event and marks each as unknown, not yet defeated,
 * complete or holding a reward. OpenFor creates the window, Setup stores the event code and the
 * tap callback, and ShowList reads the master data, sorts it and hands each row to a cell. A cell
 * asks EventEnemyLibraryModel for its marks while it is set up, so later progress needs another
 * Setup to appear. A single button claims the rewards of the whole event.
 */
#include "UIEventEnemyLibraryEnemyListWindow.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEventEnemyLibraryEnemyCell);
COMPONENT(UIEventEnemyLibraryEnemyListWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Me = UIEventEnemyLibraryEnemyListWindow;

// ---- An enemy

void UIEventEnemyLibraryEnemyCell::Setup(const Enemy& data, const Callback<const Enemy&>& onClickCellAction) {
    // Both arguments are kept because the tap comes long after Setup has returned.
    data_ = data;
    onClickCellAction_ = onClickCellAction;
    // Rarity 0 stands for the character as such; any other value selects the row of that rarity.
    const auto character = data.rarity ? CharacterTableHelper::GetBaseCharacterDataByRarity(
                                             data.baseCharacterCode, static_cast<std::int32_t>(data.rarity))
                                       : CharacterTableHelper::GetBaseCharacterData(data.baseCharacterCode);
    // A missing character counts as unknown too, which is what makes the dereference of character
    // below valid.
    const bool isKnown = !data.overQuestion && character;
    UIUtility::SetActive(unknownRoot, !isKnown);
    UIUtility::SetActive(characterIconRoot, isKnown);
    if (isKnown)
        characterIcon->Set(NorwendData::ILibraryData(*character).Icon);
    const auto& model = EventEnemyLibraryModel::Get();
    const auto& [event, code, rarity] = std::tie(data.eventCode, data.baseCharacterCode, data.rarity);
    // Each mark also requires isKnown, so an unknown enemy gives away neither progress nor
    // rewards. A count of 0 turns on the gray icon.
    UIUtility::SetActive(grayIcon, isKnown && !model.GetEventEnemtLibraryEnemyDetail(event, code, rarity).count);
    UIUtility::SetActive(completeRoot, isKnown && model.IsAchievedEnemyMission(event, code, rarity));
    UIUtility::SetActive(rewardRoot, isKnown && model.CanReceiveMissionRewardEvenOne(event, code, rarity));
}

// ---- The list

void UIEventEnemyLibraryEnemyListWindow::OpenFor(std::uint32_t eventCode,
                                                 const Callback<const Enemy&>& onClickCellAction) {
    // Captures by value, so the setup does not depend on the caller's references still being alive
    // when it runs.
    WindowManager::CreateAndOpen<Me>([=](Me& window) { window.Setup(eventCode, onClickCellAction); });
}
void UIEventEnemyLibraryEnemyListWindow::Setup(std::uint32_t eventCode,
                                               const Callback<const Enemy&>& onClickCellAction) {
    eventCode_ = eventCode;
    onClickCellAction_ = onClickCellAction;
    // Comes last, because the rows read onClickCellAction_ when they are filled.
    ShowList(eventCode, true);
}
void UIEventEnemyLibraryEnemyListWindow::ShowList(std::uint32_t eventCode, bool fromStart) {
    const auto library = EventEnemyLibraryTableHelper::GetLibraryData(eventCode);
    // Without library data for the event, the title, the rows and the button stay as they were.
    if (!library)
        return;
    windowTitleLabel->text = library->description.Str();
    // A copy, so that sorting leaves the library's own list in its order.
    std::vector<Enemy> enemies(library->enemyList.begin(), library->enemyList.end());
    // The button appears if at least one enemy has missions; whether it can be pressed is decided
    // separately below.
    UIUtility::SetActive(rewardButton, std::any_of(enemies.begin(), enemies.end(),
                                                   [](const Enemy& enemy) { return !enemy.missionList.empty(); }));
    // Stable, so enemies with equal sortOrder keep their order from the data: orders 2, 1, 2
    // become 1, then the two 2s as they stood.
    std::stable_sort(enemies.begin(), enemies.end(),
                     [](const Enemy& a, const Enemy& b) { return a.sortOrder < b.sortOrder; });
    rows_.Show(
        *enemyListTableView, enemyCellTemplate, std::move(enemies),
        [this](UIEventEnemyLibraryEnemyCell& cell, const Enemy& enemy) { cell.Setup(enemy, onClickCellAction_); },
        fromStart);
    // An empty character code and rarity 0 ask about the event as a whole, not about one enemy.
    WhyGrey::EnableButton(rewardButton, EventEnemyLibraryModel::Get().CanReceiveMissionRewardEvenOne(eventCode, {}, 0),
                          "DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE");
}

// ---- All rewards at once

void UIEventEnemyLibraryEnemyListWindow::OnClickGetRewards() {
    const auto onReceived = [this] {
        WhyGrey::EnableButton(rewardButton, false, "DIC_ADVENTURE_GUIDE_UNRECEIVABLE_MESSAGE");
        CommonDialogManager::Open_Ok(TextOf("DIC_EVENT_ENEMY_LIBRARY_RECEIVE_REWARD"));
    };
    // Zeros for character, rarity and mission claim everything in the event, whereas a mission
    // cell passes its own codes to the same call.
    Start(EventEnemyLibraryModel::Get().ReceiveReward(eventCode_, 0, 0, 0, {this, onReceived}));
}
