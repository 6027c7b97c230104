/*
 * Shows the history of an Enigma as a list of cells. ShowHistoryLog asks the model for the earlier
 * entries, keeps the last of them, and lets the cell list fill one cell per entry through Setup.
 * The cell looks up the account behind its entry, and that lookup decides between a portrait and a
 * picture.
 */
#include "UIEnigmaHistoryLog.h"

#include <algorithm>

#include "EnigmaHistoryPictures.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIEnigmaHistoryLogCell);
COMPONENT(UIEnigmaHistoryLog);

using namespace Norwend::Zoz;
using Norwend::Models::EnigmaModel;

// Whoever has done it shows his face; else there is a picture of what has happened.
void UIEnigmaHistoryLogCell::Setup(const Norwend::Models::EnigmaHistoryLogData& log, std::uint32_t enigmaCode) {
    const auto account = EnigmaModel::Get().GetJoinedAccout(enigmaCode, log.AccountId);
    // An account equal to HistoryAccount() counts as unknown: its name is still shown, but the
    // picture for the log's IconType takes the place of the portrait.
    const bool isKnown = account != EnigmaModel::HistoryAccount();
    textLabel->text = log.Text;
    nameLabel->text = account.name;
    timeLabel->text = FormatText("{0:" + TextOf("DIC_ENIGMA_HISTORY_LOG_TIME_FORMAT") + "}",
                                 WallClock::ToLocal(Norwend::UnixTime::Convert(log.Timestamp)));
    scoreLabel->text = FormatText(TextOf("DIC_ENIGMA_HISTORY_LOG_SCORE_FORMAT"), log.Score);
    scoreLabel->GetObject().SetActive(log.Score != 0);
    accountIcon->GetObject().SetActive(isKnown);
    logIconSprite->GetObject().SetActive(!isKnown);
    if (isKnown) {
        NorwendData::IconData icon;
        icon.type = static_cast<std::int32_t>(account.icon.type);
        icon.code = account.icon.code;
        MarkedPortrait::Mark(*accountIcon, account.account_id);
        accountIcon->Set(icon);
    } else {
        logIconSprite->spriteName = EnigmaHistoryPicture(log.IconType);
    }
}

void UIEnigmaHistoryLog::ShowHistoryLog(std::uint32_t enigmaCode, std::uint32_t index, std::uint32_t accountid) {
    auto logs = EnigmaModel::Get().GetAllPrevHistoryLogs(enigmaCode, index, accountid);
    // The cut takes entries from the front, so the last ones stay: with 120 entries and a
    // displayCount of 50, the first 70 go. Without the size check a shorter list would give an end
    // before begin().
    if (const auto most = static_cast<std::size_t>(displayCount); logs.size() > most)
        logs.erase(logs.begin(), logs.end() - static_cast<std::ptrdiff_t>(most));
    tableCells.Show(table, cellTemplate, logs,
                    [=](UIEnigmaHistoryLogCell& cell, const auto& log) { cell.Setup(log, enigmaCode); });
    scrollView->ResetPosition();
}
