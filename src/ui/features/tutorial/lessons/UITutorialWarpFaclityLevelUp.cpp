#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/lookups/Dungeons.h"
#include "ui/features/map/UIWarpPoint.h"
#include "ui/features/norwend/interior/FacilityLevelUp.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

// The warp facility has come far enough for elite dungeons.
class UITutorialWarpFaclityLevelUp : public FacilityTutorial {
public:
    UITutorialWarpFaclityLevelUp()
        : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialWarpFaclityLevelUp, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Setting<unsigned> mapPointId{"mapPointId", 1};
};
COMPONENT(UITutorialWarpFaclityLevelUp);

Routine UITutorialWarpFaclityLevelUp::Teach() {
    co_await UntilAllIsTold();
    co_await PlayDrama(0);
    co_await Press("FacilitySelectedMenu.OnSelectedMenuClickUseSecondaryButton");
    co_await AwaitWindow(WindowIndex::ExpandMap);
    co_await PlayDrama(10);
    if (!Norwend::Zoz::EliteDungeonTableHelper::Get(mapPointId))
        GiveUp("there is no such dungeon");
    const auto find = [this]() -> Ref<SceneObject> {
        const auto& map = GetWindow<WindowBase>(WindowIndex::ExpandMap);
        for (const auto* point : map.GetObject().FindAllBelow<UIEliteDungeonWarpPoint>())
            if (point->Code() == mapPointId)
                return point->GetObject();
        return nullptr;
    };
    co_await Press(find);
}
