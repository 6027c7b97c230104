/*
 * Shows the player an elite dungeon on the map reached through the warp facility. Teach reports
 * the tutorial as ended before it goes there, then has the expanded map opened by the secondary
 * button and asks for a press on the point whose code is mapPointId.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "masterdata/lookups/Dungeons.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/map/UIWarpPoint.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

// The warp facility has come far enough for elite dungeons.
class UITutorialWarpFaclityLevelUp : public FacilityTutorial {
public:
    UITutorialWarpFaclityLevelUp() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialWarpFaclityLevelUp) {}

private:
    Routine Teach() override;
    bool ComesAgain() const override { return false; }  // its first words count as all of it
    Setting<unsigned> mapPointId{"mapPointId", 1};
};
COMPONENT(UITutorialWarpFaclityLevelUp);

Routine UITutorialWarpFaclityLevelUp::Teach() {
    constexpr std::uint32_t kMap = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type::world_map;
    co_await UntilAllIsTold();
    // Sent ahead of the walk, so giving up further down comes too late to hold the end back; this
    // fits ComesAgain.
    Norwend::Zoz::TutorialManager::SendTutorialEnd(key_);
    co_await GoTo(kMap);
    co_await PlayDrama(0);
    co_await Press("FacilitySelectedMenu.OnSelectedMenuClickUseSecondaryButton");
    co_await AwaitWindow(WindowIndex::ExpandMap);
    co_await PlayDrama(10);
    if (!Norwend::Zoz::EliteDungeonTableHelper::Get(mapPointId))
        GiveUp("there is no such dungeon");
    // Passed to Press as a function, not as a finished result; null means the map has no point
    // with that code.
    const auto find = [this]() -> Ref<SceneObject> {
        const auto& map = GetWindow<WindowBase>(WindowIndex::ExpandMap);
        for (const auto* point : map.GetObject().FindAllBelow<UIEliteDungeonWarpPoint>())
            if (point->Code() == mapPointId)
                return point->GetObject();
        return nullptr;
    };
    co_await Press(find);
}
