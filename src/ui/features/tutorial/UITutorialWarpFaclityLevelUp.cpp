#include "UITutorialMenuBase.h"
#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/lookups/Dungeons.h"
#include "ui/features/map/UIWarpPoint.h"
#include "ui/features/norwend/interior/FacilityLevelUp.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/windows/WindowManager.h"

// The warp facility has come far enough for elite dungeons.
class UITutorialWarpFaclityLevelUp : public UITutorialMenuBase {
public:
    UITutorialWarpFaclityLevelUp()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialWarpFaclityLevelUp, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Setting<unsigned> mapPointId{"mapPointId", 1};
};
COMPONENT(UITutorialWarpFaclityLevelUp);

Routine UITutorialWarpFaclityLevelUp::Teach() {
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>(WindowIndex::NorwendFacilityEdit);
    if (!editor)
        GiveUp("the player isn't aboard");
    Dim(0);
    co_await Until([&] { return !editor || !editor->levelUp->IsRunning(); });  // it tells of the new level first
    WindowManager::Close(
        {WindowIndex::NorwendCharacterWindow, WindowIndex::CharacterPopupMenuWindow, WindowIndex::CharacterWindow});
    const ScreenWishes nothing;
    co_await PlayDrama(0, nothing);
    co_await Press("FacilitySelectedMenu.OnSelectedMenuClickUseSecondaryButton");
    co_await AwaitWindow(WindowIndex::ExpandMap);
    co_await PlayDrama(10, nothing);
    if (!Norwend::Zoz::EliteDungeonTableHelper::Get(mapPointId))
        GiveUp("there is no such dungeon");
    Ref<SceneObject> point;
    const std::function<bool()> find = [&] {
        const auto map = WindowManager::GetWindow(WindowIndex::ExpandMap);
        for (auto* one :
             map ? map->GetObject().FindAllBelow<UIEliteDungeonWarpPoint>() : std::vector<UIEliteDungeonWarpPoint*>())
            if (one->Code() == mapPointId)
                point = one->GetObject();
        return static_cast<bool>(point);
    };
    co_await Await(find);
    co_await Press(point);
}
