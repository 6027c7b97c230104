/*
 * Extends the wait window with random tips and a way to cancel. Initialize gathers the tips that
 * fit the kind of match and shows one, and a click on the background draws another.
 * SetActiveCnacelButton decides whether cancelling is possible; cancelling stops the timer and
 * passes the request to the manager.
 */
#include "UIColosseumMatchingWindow.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettings.h"
#include "masterdata/LoadingTipsData.h"
#include "masterdata/NorwendDatabase.h"
#include "models/UITextAnalysis.h"
#include "models/colosseum/ColosseumKind.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumMatchingWindow);

using namespace Norwend::Zoz;

void UIColosseumMatchingWindow::Initialize() {
    UIColosseumWaitWindow::Initialize();
    SetActiveCnacelButton(false);
    // Emptied first, or opening the window again would list every tip twice.
    displayTipsList_.clear();
    const auto manager = ColosseumManager::GetInstance();
    if (manager && DatabaseAsset::Initialized()) {
        using Tip = NorwendData::LoadingTipsData;
        // A pointer to the flag's member lets one loop serve both kinds: duels filter by one
        // column, the rest by the other.
        const auto flag = ColosseumKind::Of(manager->IDAndFlag->ColosseumType).Has(ColosseumKind::Duel)
                              ? &Tip::flagSceneFieldToDuel
                              : &Tip::flagSceneFieldToColosseum;
        for (const Tip& row : DatabaseAsset::GetInstance().Database->LoadingTipsTable)
            if (row.*flag && row.tips)
                displayTipsList_.push_back(*row.tips);
    }
    UpdateTipsLabel();
}

// Another one each time.
void UIColosseumMatchingWindow::UpdateTipsLabel() {
    const int count = static_cast<int>(displayTipsList_.size());
    // An empty list has nothing to draw from, so a default Tips is used then. The draw doesn't
    // remember the last tip, which may come up again.
    const auto tip = count ? displayTipsList_[static_cast<std::size_t>(Random::Range(0, count))] : NorwendData::Tips();
    titleLabel->text = UITextAnalysis::Analysis(std::string(tip.title));
    tipsLabel->text = UITextAnalysis::Analysis(std::string(tip.text));
}
void UIColosseumMatchingWindow::OnClickBackGround() {
    UpdateTipsLabel();
}

float UIColosseumMatchingWindow::MatchingLimit() const {
    return GameSettings::Get<float>("COLOSSEUM_MATCHING_TIME", 0, "0");
}
void UIColosseumMatchingWindow::SetActiveCnacelButton(bool isActive) {
    canCancel_ = isActive;
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(matchingObjects), isActive);
    // Once leaving is no longer offered, the time limit on the search must not run on either.
    if (!isActive)
        StopMatchingTimer();
}

void UIColosseumMatchingWindow::Leave() {
    if (const auto manager = ColosseumManager::GetInstance())
        manager->OnRequestMatchingCancel();
}
void UIColosseumMatchingWindow::OnClickCancel() {
    // The handler checks for itself, so a cancel that arrives while the objects are hidden does
    // nothing.
    if (!canCancel_)
        return;
    StopMatchingTimer();
    Leave();
}
