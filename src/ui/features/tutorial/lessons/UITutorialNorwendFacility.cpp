/*
 * Carries the player through his first stay in the Norwend: a new button, one facility set up and
 * moved, then a second one whose map he travels on. Teach looks at what he owns and has installed,
 * so a later run passes over purchases already made. Open turns away a player for whom no post is
 * set. Close reports the end if Teach got through, and otherwise cuts the connection unless the
 * lesson was put off.
 */
#include <algorithm>

#include "core/NetworkManager.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/map/UITextureMapBase.h"
#include "ui/features/map/UIWarpPoint.h"
#include "ui/features/norwend/interior/FacilityFloors.h"
#include "ui/features/norwend/interior/FacilitySelectedMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/HeldEffect.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// The first way into the Norwend: the player looks around, buys a facility, moves it, and opens the map that he buys
// next. All of it has to be done: whoever breaks it off, or puts it off, begins anew at his next login, with what he
// has bought.
class UITutorialNorwendFacility : public FacilityTutorial {
public:
    UITutorialNorwendFacility() : FacilityTutorial(UserFlagKey::IndexTutorialNorwendFacility) {}
    void Open() override;
    void Close() override;

private:
    Routine Teach() override;
    Routine ShowNewButton();
    Routine SetUp(std::uint64_t itemCode, std::uint32_t shopItemCode, std::string_view buyKey, float positionY,
                  std::string_view placeKey);
    Routine MoveIt();
    Routine TravelOnMap();

    // Which post is shown to whom, by his first character.
    struct CharacterWarpPoint {
        Setting<std::uint64_t> baseCharacterCode{"baseCharacterCode"};
        Setting<std::uint32_t> warpPoint{"warpPoint"};
    };
    std::uint32_t FindPost();  // 0: none

    GroupList<CharacterWarpPoint, 8> characterWarpPoints{"characterWarpPoints"};
    Setting<std::uint32_t> crystalShopItemCode{"crystalShopItemCode", 100'004'002},
        mapShopItemCode{"mapShopItemCode", 100'004'001};
    Setting<std::uint64_t> crystalItemCode{"crystalItemCode", 22'201'020'001},
        mapItemCode{"mapItemCode", 22'200'110'001};
    // Cleared by Open and set as the last step of Teach, so Close can tell a finished lesson from
    // one broken off halfway.
    bool isEnd_ = false;
};
COMPONENT(UITutorialNorwendFacility);

static constexpr std::uint32_t kMapFacility =
    Norwend::Network::mission_protocol::enum_norwendfacility_effect_type::world_map;

// Takes the first entry, in the order of the settings, that has a post and whose character the
// player owns. With two such characters the earlier entry decides. Entries whose post is 0 are
// passed over, so unfilled places in the list don't matter.
std::uint32_t UITutorialNorwendFacility::FindPost() {
    for (const CharacterWarpPoint& one : characterWarpPoints)
        if (one.warpPoint && ItemInventoryModel::Get().GetCharacterFromBase(one.baseCharacterCode))
            return one.warpPoint;
    return 0;
}

void UITutorialNorwendFacility::Open() {
    // Names the base's Close to get past the override below: turning the player away must neither
    // report an end nor disconnect him.
    if (!FindPost())
        return WindowBase::Close();
    WindowManager::Close(WindowIndex::ExpandMap);
    isEnd_ = false;
    FacilityTutorial::Open();
}
void UITutorialNorwendFacility::Close() {
    // Without this test, closing a window that isn't open could cut the connection too.
    if (IsOpen()) {
        if (isEnd_)
            TutorialManager::SendTutorialEnd(key_);
        else if (const auto network = IsPutOff() ? nullptr : NetworkManager::GetInstance())
            network->DisconnectServer();  // which leads to the title
    }
    FacilityTutorial::Close();
}

Routine UITutorialNorwendFacility::Teach() {
    constexpr int kNewButton = 1, kNoCrystal = 2, kMoved = 3, kMap = 4;
    const auto& owned = ItemInventoryModel::Get();
    const auto& installed = NorwendFacilityInstallModel::Get().Granted();
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);  // of pages that he looks at
    co_await PlayDrama(0);
    co_await ShowNewButton();
    co_await PlayDrama(kNewButton);
    co_await EnterFromField("DIC_TUTORIAL_NORWEND_FACILITY_10");
    // This goes by the item, the next test by what is installed. Whoever has bought the first
    // facility but not put it down misses this drama and still goes through SetUp.
    if (!owned.HasItem(crystalItemCode))
        co_await PlayDrama(kNoCrystal);
    if (installed.CrystalDiggings.empty()) {
        co_await SetUp(crystalItemCode, crystalShopItemCode, "DIC_TUTORIAL_NORWEND_FACILITY_40", -260,
                       "DIC_TUTORIAL_NORWEND_FACILITY_50");
        // Kept in the same block because it needs the facility that has just been put down. A
        // player who comes back with one already installed isn't asked to move it.
        co_await MoveIt();
        ShowCore();  // no other menu lies where somebody talks
        co_await PlayDrama(kMoved);
    }
    if (!installed.IsWarpFacility)
        co_await SetUp(mapItemCode, mapShopItemCode, "DIC_TUTORIAL_NORWEND_FACILITY_80", -260,
                       "DIC_TUTORIAL_NORWEND_FACILITY_90");
    ShowCore();
    // A map facility exists by now: either it was installed before, or SetUp has returned, which
    // it does only when the editor has one of that kind.
    co_await ShowFacility(FindFirst(kMapFacility));
    co_await PlayDrama(kMap);
    co_await TravelOnMap();
    isEnd_ = true;
}

// The button leads into the Norwend from now on.
Routine UITutorialNorwendFacility::ShowNewButton() {
    constexpr float kShine = 2;
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    // The callback below uses menu unchecked, so this relies on GiveUp not returning.
    if (!menu)
        GiveUp("there is no menu");
    co_await Seconds(WaitSecond);
    // Declared outside the callback so that it lives through the two seconds awaited at the end.
    HeldEffect shine;
    // The callback holds its own copy of menu and reads the button's position when it is called,
    // not when it is made.
    const Callback<EffectController&> place(menu.Get(), [menu](EffectController& effect) {
        effect.GetObject().SetPosition(menu->gameMenuButton->Position());
    });
    shine.PlayOnScreen({.id = Norwend::EffectID::TutorialMainMenuButtonEffect}, place);
    co_await Seconds(kShine);
}

// Bought unless he has one already. Whoever changes his mind and stores it gets it back into his hand.
Routine UITutorialNorwendFacility::SetUp(std::uint64_t itemCode, std::uint32_t shopItemCode, std::string_view buyKey,
                                         float positionY, std::string_view placeKey) {
    // The loop's test goes by this kind, while the search in the inventory goes by the item code.
    const std::uint32_t kind = OrEmpty(NorwendFacilityTableHelper::GetItem(itemCode)).effectType;
    // The inventory is read anew in each round. Suppose the first round buys the facility and the
    // player stores it: HasFacilityObject is false, the second round finds it in the inventory,
    // and nothing is paid twice.
    do {
        const auto facilities = NorwendFacilityInstallModel::GetFacilityInventory();
        const auto own = std::find_if(facilities.begin(), facilities.end(),
                                      [=](const auto& facility) { return facility->ItemCode == itemCode; });
        const bool isNew = own == facilities.end();
        if (isNew)
            co_await BuyFacility(shopItemCode, buyKey, positionY);
        else
            Editor().OnSelectedItemFromOutSide(**own, false);
        // isNew tells PutDown whether this round has bought the facility or taken it from the
        // inventory.
        co_await PutDown(isNew, placeKey);
    } while (!Editor().HasFacilityObject(kind));
}

Routine UITutorialNorwendFacility::MoveIt() {
    // The button belongs to the menu of the selected facility, so this has to follow SetUp while
    // that one is still selected.
    co_await Press(Editor().SelectedMenu().SelectedMenuMoveButton->GetObject(), "DIC_TUTORIAL_NORWEND_FACILITY_60");
    co_await PutDown(false, "DIC_TUTORIAL_NORWEND_FACILITY_70");
}

// ---- The map

template <class Point>
static Ref<SceneObject> FindPoint(const WindowBase& map, std::uint32_t code) {
    // Serves regions and posts alike, as both have a code. A point counts only if it lies under a
    // map picture that isn't in transition; until then the answer is null, so nobody is sent to a
    // point that is still on the move.
    for (const auto* point : map.GetObject().FindAllBelow<Point>())
        if (const auto* picture = point->GetObject().template FindAbove<UITextureMapBase>();
            point->Code() == code && picture && !picture->IsTransitioning())
            return point->GetObject();
    return nullptr;
}

Routine UITutorialNorwendFacility::TravelOnMap() {
    // Open has already turned away players for whom this would be 0.
    const std::uint32_t post = FindPost();
    co_await GoTo(kMapFacility);
    co_await Use("DIC_TUTORIAL_NORWEND_FACILITY_100");
    co_await AwaitWindow(WindowIndex::ExpandMap);
    const auto map = []() -> WindowBase& { return GetWindow<WindowBase>(WindowIndex::ExpandMap); };
    // The region is pressed before the post, so it is derived from it: the post's row gives an
    // area code, and the area gives the region code.
    const std::uint32_t region =
        WorldAreaTableHelper::GetRegionCode(OrEmpty(WarpPointTableHelper::Get(post)).worldAreaCode);
    // Both finders fetch the window and search it at each call, because the first press changes
    // what the map shows.
    const auto findRegion = [&] { return FindPoint<UIWorldMapRegion>(map(), region); };
    const auto findPost = [&] { return FindPoint<UIWarpPoint>(map(), post); };
    co_await Press(findRegion);
    co_await Press(findPost, "DIC_TUTORIAL_NORWEND_FACILITY_110", -400);
}
