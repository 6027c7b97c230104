/*
 * Runs one of two lessons in the Norwend battle menu, chosen by whether the practice battle has
 * been reported as ended. Practise reports that separate key and starts the battle; on a later run
 * Arm fetches the preset, checks that two different weapons can be mounted, and leads through
 * choosing, saving and closing. AwaitPreset must come before WeaponsFor, which reads the current
 * preset, and the main weapon is chosen first in a way that leaves one for the second place.
 */
#include "UITutorialNorwendBattleTopMenu.h"

#include <algorithm>

#include "core/Constants.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadSlotCellSetting.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadWindow.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleInventoryView.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::NorwendBattleModel;
using Norwend::Models::NorwendBattleNorwendPartsSlot;
using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

COMPONENT(UITutorialNorwendBattleTopMenu);

UITutorialNorwendBattleTopMenu::UITutorialNorwendBattleTopMenu()
    : UITutorialMenuBase(UserFlagKey::IndexTutorialNorwendBattleTopMenu) {}

Routine UITutorialNorwendBattleTopMenu::Teach() {
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle))
        co_await Arm();
    else
        co_await Practise();
}

Routine UITutorialNorwendBattleTopMenu::Practise() {
    constexpr auto kKey = UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle;
    co_await PlayDrama(TutorialManager::GetMenuDramaId(kKey), 0, ScreenWishes());
    // This is the key of the practice battle, not key_, which only Arm reports; the next run can
    // therefore go on to arming.
    TutorialManager::SendTutorialEnd(kKey);
    co_await Press("NorwendBattleTopMenu.OnClickStartTutorial");
}

// ---- Arming

Routine UITutorialNorwendBattleTopMenu::AwaitPreset() {
    hasPreset_ = false;
    auto& battles = NorwendBattleModel::Get();
    // Flag and callback are both set before the request, so even an immediate answer is noticed.
    battles.onRecvPreset = {this, [this] { hasPreset_ = true; }};
    battles.RequestSelfPreset();
    const std::function<bool()> hasCome = [this] { return hasPreset_; };
    co_await Await(hasCome);
}

using Slot = NorwendBattleNorwendPartsSlot;

// What fits into one of the first two places, and no other place has. The second may also get what the first gives up.
static std::vector<std::uint32_t> WeaponsFor(Slot slot) {
    const auto& battles = NorwendBattleModel::Get();
    const auto preset = battles.CurrentNorwendPreset();
    if (!preset)
        return {};
    const auto role = preset->RoleData ? preset->RoleData->roleType : NorwendData::NorwendBattleRole::MediumRange;
    std::vector<std::uint32_t> serials;
    // What the main slot holds is kept for both slots. With 7 as main, 9 as second and 5
    // elsewhere, the main list drops 9 and 5, while the second list drops only 5 and can still
    // offer 7.
    for (const auto& part : battles.GetPartExtendInfoList(role, slot))
        if (std::none_of(preset->EquipSetDataDict.begin(), preset->EquipSetDataDict.end(), [&](const auto& mounted) {
                return mounted.first != slot && mounted.first != Slot::Main_Weapon && !mounted.second.IsEmpty() &&
                       mounted.second.Serial == part->Serial;
            }))
            serials.push_back(part->Serial);
    return serials;
}
// As the main weapon it leaves another one for the second place.
static bool LeavesAnother(std::uint32_t serial) {
    const auto others = WeaponsFor(Slot::Sub_Weapon);
    return std::any_of(others.begin(), others.end(), [=](std::uint32_t other) { return other != serial; });
}

Routine UITutorialNorwendBattleTopMenu::Arm() {
    co_await AwaitPreset();
    const auto mains = WeaponsFor(Slot::Main_Weapon);
    // An empty list passes none_of as well, so a missing preset also ends here. With 7 as the only
    // weapon, the second list is {7}, LeavesAnother(7) is false, and nothing is played or
    // reported.
    if (std::none_of(mains.begin(), mains.end(), &LeavesAnother))
        co_return;  // another time
    co_await PlayDrama(0);
    TutorialManager::SendTutorialEnd(key_);
    co_await Press("NorwendBattleTopMenu.OnClickTopLoadWindow");
    co_await AwaitWindow(WindowIndex::NorwendBattleEquipLoadWindow);
    co_await PlayDrama(1);
    co_await Choose(Slot::Main_Weapon, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_SLOT");
    co_await Choose(Slot::Sub_Weapon, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_SLOT_SUB");
    co_await Press("UINorwendBattleEquipLoadWindow.OnClickSave", "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SAVE");
    co_await PressOk();
    co_await Press("UINorwendBattleEquipLoadWindow.OnClickClose");
    co_await PlayDrama(2);
}

UINorwendBattleEquipLoadWindow& UITutorialNorwendBattleTopMenu::Loadout() {
    const auto window =
        WindowManager::GetWindow<UINorwendBattleEquipLoadWindow>(WindowIndex::NorwendBattleEquipLoadWindow);
    if (!window || !window->IsOpen())
        GiveUp("the loadout has closed");
    return *window;
}

Routine UITutorialNorwendBattleTopMenu::Choose(Slot slot, std::string_view textKey) {
    Ref<SceneObject> place;
    // Serves as the condition of the wait and as the search: the first shown cell of the slot is
    // kept.
    const std::function<bool()> isThere = [&] {
        for (const auto& cell : Loadout().NorwendWeaponSlotCells())
            if (!place && cell.SlotID() == slot && cell.IsShown())
                place = cell.GetObject();
        return static_cast<bool>(place);
    };
    co_await Await(isThere);
    co_await Press(place, textKey, -200);
    Ref<SceneObject> part;
    const std::function<bool()> isListed = [&] {
        // Only the main weapon is restricted: taking the sole part that fits the second place
        // would leave the next Choose with nothing to offer.
        part = Loadout().NormalInventoryView()->FreeCell(
            [slot](std::uint32_t serial) { return slot != Slot::Main_Weapon || LeavesAnother(serial); });
        return static_cast<bool>(part);
    };
    co_await Await(isListed);
    co_await Seconds(WaitSecond);  // the list fits its columns
    // Searches again instead of keeping the cell found before the pause, as the layout may have
    // changed the cells since.
    if (!isListed())
        GiveUp("there is no free part");
    co_await Press(part, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_CELL", -200);
    co_await Press("UINorwendBattleInventoryView.OnClickInventoryConfirm");
}
