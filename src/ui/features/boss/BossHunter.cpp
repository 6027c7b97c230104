/*
 * Finds a character in the field whose NPC code belongs to a legendary boss and has the player
 * walk to it. If there is none, it opens a warp window whose callback starts a routine on the
 * scene; that routine waits for such a character to appear and then walks in the same way.
 */
#include "BossHunter.h"

#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Bosses.h"
#include "models/map/AutoMoveModel.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "world/objects/FieldObjectData.h"

using namespace Norwend::Zoz;
using Norwend::Models::AutoMoveModel;

namespace {

// The first match in the order of the list, which needn't be the nearest. Null without a field or
// the player's own character.
Ref<FieldObjectData> InView() {
    if (const auto field = FieldManager::GetInstance(); field && field->Self)
        for (const auto& [id, one] : field->CharacterList)
            if (one && LegendaryBossTableHelper::GetLegendaryBossDataByNpc(one->NpcCode()))
                return one;
    return nullptr;
}
void WalkTo(FieldObjectData& hunter) {
    AutoMoveModel::Get().DropGoals();
    AutoMoveModel::Get().RequestAutoMove(hunter, true);
}

// He may have to load first. Whoever has changed his mind isn't led.
Routine WalkOnceThere() {
    constexpr double kSeconds = 60;
    Ref<FieldObjectData> hunter;
    // Each check overwrites hunter, so when the wait succeeds it holds the one just found. While
    // the field loads the answer is no, whatever the list holds.
    const auto hasArrived = [&] {
        const auto field = FieldManager::GetInstance();
        hunter = field && !field->IsFieldLoading ? InView() : nullptr;
        return static_cast<bool>(hunter);
    };
    if (co_await Until(hasArrived, kSeconds))
        WalkTo(*hunter);
}

}  // namespace

void BossHunter::GoThere() {
    if (const auto hunter = InView())
        return WalkTo(*hunter);
    // Without a scene nothing happens, since the routine would have nowhere to run.
    const auto scene = FieldScene::GetInstance();
    if (scene)
        UINorwendWarpWindow::OpenNorwendWarpWindow(GameSettingsHelper::RemindBossWarpID(),
                                                   UINorwendWarpWindow::eTitleType::Normal, false,
                                                   {scene.Get(), [scene] {
                                                        AutoMoveModel::Get().SetAutoQuestId({});
                                                        scene->Start(WalkOnceThere());
                                                    }});
}
