/*
 * Asks for the state of both fields when the window opens and shows each side's totals and map
 * when the answer comes. Both answers are also stored, since the buttons that list the defenders
 * are pressed later and need the same objects.
 */
#include "UIWarFieldSituationWindow.h"

#include "UIWarFieldSituationListWindow.h"
#include "UIWarSide.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWarFieldSituationWindow);

using Norwend::Models::WarModel;

void UIWarFieldSituationWindow::OnShown() {
    WindowBase::OnShown();
    // Following comes before the request, so that the answer cannot arrive unheard.
    Follow(WarModel::Get().OnUpdateGetCurrentFieldSituation, &Me::OnUpdateCurrentFieldSituation);
    WarModel::Get().SendRequestGetCurrentFieldSituation();
}

// The server tells first of the field that the player's group attacks.
void UIWarFieldSituationWindow::OnUpdateCurrentFieldSituation(const Situation& theirs, const Situation& ours) {
    allyInfo_ = ours;
    enemyInfo_ = theirs;
    Show(*ally, *allyMap, ours);
    Show(*enemy, *enemyMap, theirs);
    WhyGrey::EnableButton(enemyDefendersButton, theirs.group_info.group_id != 0, "DIC_WHY_WAR_NO_OPPONENT");
}
void UIWarFieldSituationWindow::Show(UIWarSide& group, UIWarFieldSituationMap& map, const Situation& situation) {
    std::uint64_t living = 0, all = 0;
    for (const auto& one : situation.objects) {
        living += one.live_character_count;
        all += one.total_character_count;
    }
    group.Show(situation.group_info);
    // A group_id of 0 means there is no group, so no count of the living is written for it.
    if (situation.group_info.group_id)
        group.ShowRemaining(living, all);
    map.SetSituationData(situation);
}
void UIWarFieldSituationWindow::OpenList(const Situation& situation, bool isAlly) {
    using Window = UIWarFieldSituationListWindow;
    // The objects are copied into the callback, so a later update of the stored situation does not
    // change what this list is given.
    WindowManager::CreateAndOpen<Window>(
        [objects = situation.objects, isAlly](Window& window) { window.Setup(objects, isAlly); });
}
