/*
 * Picks one of two lessons by a saved flag: a practice battle first and, once that flag is set, a
 * walk through the loadout window. For the second it requests the player's preset and works out
 * which parts can go into the first two weapon places. It goes on only if both can be filled with
 * different parts. The same routine then fills either place, before the loadout is saved and
 * closed.
 */
#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattleRole.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/norwendbattle/NorwendBattlePresetInfo.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadSlotCellSetting.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleEquipLoadWindow.h"
#include "ui/features/norwendbattle/loadout/UINorwendBattleInventoryView.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::NorwendBattleModel;
using Norwend::Models::NorwendBattleNorwendPartsSlot;
using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

// Battles between Norwends: first one to practise, and when the player comes back, how to arm for the next.
class UITutorialNorwendBattleTopMenu : public UITutorialMenuBase {
public:
    UITutorialNorwendBattleTopMenu() : UITutorialMenuBase(UserFlagKey::IndexTutorialNorwendBattleTopMenu) {}

private:
    using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
    Routine Teach() override;
    bool CanBePutOff() const override { return true; }
    bool ComesAgain() const override { return false; }  // its first words count as all of it
    Routine Practise();
    Routine Arm();
    Routine AwaitPreset();
    static UINorwendBattleEquipLoadWindow& Loadout() { return GetWindow<UINorwendBattleEquipLoadWindow>(); }
    Routine Choose(Slot slot, std::string_view textKey);

    // Set by the model's callback and polled by the wait in AwaitPreset.
    bool hasPreset_ = false;
};
COMPONENT(UITutorialNorwendBattleTopMenu);

Routine UITutorialNorwendBattleTopMenu::Teach() {
    // The practice flag decides, not the lesson's own key: Practise sends it, so the next run
    // takes the other way.
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle))
        co_await Arm();
    else
        co_await Practise();
}

Routine UITutorialNorwendBattleTopMenu::Practise() {
    constexpr auto kKey = UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle;
    co_await PlayDrama(TutorialManager::GetMenuDramaId(kKey), 0);
    // Sent before the press, so a player who leaves at the button isn't given the practice again.
    TutorialManager::SendTutorialEnd(kKey);
    co_await Press("NorwendBattleTopMenu.OnClickStartTutorial", "DIC_TUTORIAL_NORWENDBATTLE_MENU_PRACTICE", -300);
}

// ---- Arming

Routine UITutorialNorwendBattleTopMenu::AwaitPreset() {
    // Cleared first, as a value left from an earlier run would end the wait at once. The callback
    // is set before the request for a like reason: no answer can come before somebody listens.
    hasPreset_ = false;
    auto& battles = NorwendBattleModel::Get();
    battles.onRecvPreset = {this, [this] { hasPreset_ = true; }};
    battles.RequestSelfPreset();
    co_await Await([this] { return hasPreset_; });
}

using Slot = NorwendBattleNorwendPartsSlot;

// What fits into one of the first two places, and no other place has. The second may also get what the first gives up.
static std::vector<std::uint32_t> WeaponsFor(Slot slot) {
    const auto& battles = NorwendBattleModel::Get();
    const auto preset = battles.CurrentNorwendPreset();
    // No preset means no weapons, which makes Arm leave before its first drama.
    if (!preset)
        return {};
    // Without role data the parts are looked up as for MediumRange.
    const auto role = preset->RoleData ? preset->RoleData->roleType : NorwendData::NorwendBattleRole::MediumRange;
    std::vector<std::uint32_t> serials;
    for (const auto& part : battles.GetPartExtendInfoList(role, slot))
        if (std::none_of(preset->EquipSetDataDict.begin(), preset->EquipSetDataDict.end(), [&](const auto& mounted) {
                // A part drops out if its serial hangs in another place, unless that is the main
                // weapon's. Say part 7 is the main weapon and part 9 hangs in a third place: for
                // Sub_Weapon, 7 stays and 9 goes. For Main_Weapon, a part in the second place is
                // left out. Empty places block nothing, whatever their serial.
                return mounted.first != slot && mounted.first != Slot::Main_Weapon && !mounted.second.IsEmpty() &&
                       mounted.second.Serial == part->Serial;
            }))
            serials.push_back(part->Serial);
    return serials;
}
// As the main weapon it leaves another one for the second place.
static bool LeavesAnother(std::uint32_t serial) {
    // If only part 7 fits the second place, 7 itself fails as the main weapon, while 9 passes
    // because 7 remains. If nothing fits there, every serial fails.
    const auto others = WeaponsFor(Slot::Sub_Weapon);
    return std::any_of(others.begin(), others.end(), [=](std::uint32_t other) { return other != serial; });
}

// Another kind than what hangs there: nobody learns anything by changing a cannon for the same cannon.
static bool IsOfAnotherKind(std::uint32_t serial, std::uint32_t mounted) {
    const auto& battles = NorwendBattleModel::Get();
    const auto part = battles.GetExtendInventoryPartInfoBySerial(serial),
               before = battles.GetExtendInventoryPartInfoBySerial(mounted);
    // If no part is found for either serial, the two count as different. Otherwise the part data
    // is compared, not the serials, so two separate copies of one cannon are still the same kind.
    return !part || !before || part->ExtendData.NorwendPartData != before->ExtendData.NorwendPartData;
}

Routine UITutorialNorwendBattleTopMenu::Arm() {
    // Everything below is worked out from the current preset, so it has to have arrived first.
    co_await AwaitPreset();
    const auto mains = WeaponsFor(Slot::Main_Weapon);
    // An empty list makes none_of true as well, so a player without any main weapon also leaves
    // here, before key_ is sent.
    if (std::none_of(mains.begin(), mains.end(), &LeavesAnother))
        co_return;  // another time
    co_await PlayDrama(0);
    TutorialManager::SendTutorialEnd(key_);
    co_await Press("NorwendBattleTopMenu.OnClickTopLoadWindow", "DIC_TUTORIAL_NORWENDBATTLE_MENU_WAGON", 300);
    co_await AwaitWindow(WindowIndex::NorwendBattleEquipLoadWindow);
    co_await PlayDrama(1);
    // The main weapon has to come first: only that choice is tested for leaving something over,
    // and the second one relies on it.
    co_await Choose(Slot::Main_Weapon, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_SLOT");
    co_await Choose(Slot::Sub_Weapon, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_SLOT_SUB");
    co_await Press("UINorwendBattleEquipLoadWindow.OnClickSave", "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SAVE");
    co_await PressOk();
    co_await Press("UINorwendBattleEquipLoadWindow.OnClickClose");
    co_await PlayDrama(2);
}

Routine UITutorialNorwendBattleTopMenu::Choose(Slot slot, std::string_view textKey) {
    const auto findPlace = [&]() -> Ref<SceneObject> {
        for (const auto& cell : Loadout().NorwendWeaponSlotCells())
            if (cell.SlotID() == slot && cell.IsShown())
                return cell.GetObject();
        return nullptr;
    };
    const auto findPart = [&]() -> Ref<SceneObject> {
        const auto* list = Loadout().NormalInventoryView();
        const auto fits = [slot](std::uint32_t serial) { return slot != Slot::Main_Weapon || LeavesAnother(serial); };
        // Two tries: first a cell that fits and holds another kind than SerialBefore, then any
        // that fits. If all free parts are of the mounted kind, the second try still finds one,
        // and the wait below can end.
        const std::uint32_t mounted = list->SerialBefore();
        auto* news =
            list->FreeCell([&](std::uint32_t serial) { return fits(serial) && IsOfAnotherKind(serial, mounted); });
        return news ? news : list->FreeCell(fits);
    };
    co_await Press(findPlace, textKey, -200);
    // Nothing is pressed until a fitting cell exists. Press then gets the function, not the cell
    // found here, so the search isn't tied to how the list looked before the pause.
    co_await Await([&] { return static_cast<bool>(findPart()); });
    co_await Seconds(WaitSecond);  // the list fits its columns
    co_await Press(findPart, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_CELL", -200);
    co_await Press("UINorwendBattleInventoryView.OnClickInventoryConfirm");
}
