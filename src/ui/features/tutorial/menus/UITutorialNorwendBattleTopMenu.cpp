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
    TutorialManager::SendTutorialEnd(kKey);
    co_await Press("NorwendBattleTopMenu.OnClickStartTutorial");
}

// ---- Arming

Routine UITutorialNorwendBattleTopMenu::AwaitPreset() {
    hasPreset_ = false;
    auto& battles = NorwendBattleModel::Get();
    battles.onRecvPreset = {this, [this] { hasPreset_ = true; }};
    battles.RequestSelfPreset();
    const std::function<bool()> hasCome = [this] { return hasPreset_; };
    co_await Await(hasCome);
}

// A weapon for each of the first two places.
bool UITutorialNorwendBattleTopMenu::HasWeapons() {
    const auto& battles = NorwendBattleModel::Get();
    const auto preset = battles.CurrentNorwendPreset();
    const auto role =
        preset && preset->RoleData ? preset->RoleData->roleType : NorwendData::NorwendBattleRole::MediumRange;
    const auto mains = battles.GetPartExtendInfoList(role, Slot::Main_Weapon),
               subs = battles.GetPartExtendInfoList(role, Slot::Sub_Weapon);
    return !mains.empty() && std::any_of(subs.begin(), subs.end(),
                                         [&](const auto& part) { return part->Serial != mains.front()->Serial; });
}

Routine UITutorialNorwendBattleTopMenu::Arm() {
    co_await AwaitPreset();
    if (!HasWeapons())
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
        part = Loadout().NormalInventoryView()->FreeCell();
        return static_cast<bool>(part);
    };
    co_await Await(isListed);
    co_await Seconds(WaitSecond);  // the list fits its columns
    if (!isListed())
        GiveUp("there is no free part");
    co_await Press(part, "DIC_TUTORIAL_NORWENDBATTLE_MENU_EQUIP_SELECT_CELL", -200);
    co_await Press("UINorwendBattleInventoryView.OnClickInventoryConfirm");
}
