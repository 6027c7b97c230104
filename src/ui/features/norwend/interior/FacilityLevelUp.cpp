/*
 * Plays what the player sees after the Norwend's level has risen, as one coroutine that can be
 * stopped and begun anew. It waits for certain windows to close, shows the experience gained, then
 * lets the floor grow or just draws it again, and ends with messages and tutorials. Begin starts
 * it, while GoOn picks it up from the stored notification or from a run that didn't finish. They
 * share before_, the level the player last knew, which is cleared at the very end.
 */
#include "FacilityLevelUp.h"

#include "FacilityCore.h"
#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityStage.h"
#include "UINorwendFacilityEdit.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/formation/BattleFormationModel.h"
#include "models/login/UserFlagModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(FacilityLevelUp);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void FacilityLevelUp::Begin(Level before) {
    // The first level is kept when a second rise comes during a run. With 5 to 6 running, Begin
    // for 6 to 7 leaves before_ at 5, so the new run compares 7 with 5.
    if (!before_)
        before_ = before;
    routine_.Stop();
    Editor().stage->LookBack();
    Editor().guide->SetRecommendation(false);
    routine_ = Start(UpdateNorwendExpNotify());
}

void FacilityLevelUp::GoOn() {
    const auto self = TheField::Self();
    const auto& level = OrEmpty(Editor().floors->NorwendLevelData());
    const auto& news = self->NorwendExpNotification;
    const auto old =
        news.IsNeedNotify() && news.OldExp ? DatabaseAsset::GetInstance().GetNorwendLevelData(*news.OldExp) : nullptr;
    // A set before_ means that a run was begun and didn't reach its end, so it starts again even
    // if the notification tells of no higher level.
    if (before_ || (old && old->level < level.level))
        Begin(old);
}

static bool IsPlayerBusy() {
    return WindowManager::IsActiveWindow([](WindowIndex index) {
        return index == WindowIndex::NorwendPartsInfo || index == WindowIndex::ShopWindow ||
               index == WindowIndex::AcquireNorwendExpWindow || index == WindowIndex::EvolutedNorwendPartsInfo ||
               index == WindowIndex::WarningMessageWindow;
    });
}

Routine FacilityLevelUp::UpdateNorwendExpNotify() {
    while (IsPlayerBusy())
        co_await Seconds(1);
    auto& editor = Editor();
    editor.ClearSelectedFacilityObject();
    const auto self = TheField::Self();
    if (self && self->NorwendExpNotification.IsNeedNotify()) {
        WindowManager::CreateAndOpen(WindowIndex::AcquireNorwendExpWindow);
        co_await WindowManager::UntilClosed(WindowIndex::AcquireNorwendExpWindow);
    }
    const auto& level = OrEmpty(editor.floors->NorwendLevelData());
    const std::uint32_t before = OrEmpty(before_).level;
    // A jump of two levels or more shows the growing floor whatever the new row says, since a
    // level in between may have asked for it: 14 to 16 does, 15 to 16 needs the flag.
    if (level.isLevelupProduction || level.level >= before + 2) {
        co_await ShowNewFloor();
        co_await OpenDialogOk(TextOf("DIC_NORWEND_FACILITY_UNLOCK_BLOCK_MESSAGE"));
    } else {
        editor.ShowAnew();
        editor.floors->Grid.OnFinishLevelupProduction();
    }
    if (!level.levelupMessage.IsEmpty())
        co_await OpenDialogOk(level.levelupMessage.Str());
    TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialNorwendLevelUp);
    if (before == AnimaCanBeEnhancedAfter)
        TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialAnimaEnhance);
    BattleFormationModel::Get().UpdateBattleFormationUnLockedInfo(&level);
    // This stays last: if the routine is stopped at one of the waits above, before_ is still set
    // and GoOn can begin again.
    before_ = nullptr;
}

Routine FacilityLevelUp::ShowNewFloor() {
    auto& stage = *Editor().stage;
    co_await Seconds(0.1f);
    stage.LookAt({24, {0, 22, -18}});
    co_await Seconds(1);
    stage.OpenFloorModelUpdateEffect();
    co_await Seconds(3);
    // The floor is swapped after the effect has had three seconds to build up and before its
    // closing trigger.
    Editor().ShowAnew();
    co_await Seconds(0.5f);
    stage.KickFloorModelUpdateEffectTrigger();
    co_await Seconds(0.5f);
    Editor().floors->Grid.OnFinishLevelupProduction();
    stage.DeleteFloorModelUpdateEffect();
    stage.LookBack();
}

Routine FacilityLevelUp::OpenDialogOk(std::string text) {
    bool isRead = false;
    // The callback writes to isRead in this coroutine's frame, so it is bound to the waiter, which
    // lives in the same frame.
    const Waiter waiter;
    CommonDialogManager::OpenOk(text, CommonDialogManager::InAnyCase({&waiter, [&] { isRead = true; }}));
    co_await Until([&] { return isRead; });
}
