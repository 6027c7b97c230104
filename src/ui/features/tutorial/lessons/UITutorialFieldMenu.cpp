/*
 * Takes the player through the game menu to change his own character's weapon and raise its level.
 * Teach works out which of the two is still to be done, from a user flag and from what the player
 * has, and then runs the other routines as far as they are needed, so an interrupted lesson can be
 * taken up again. The flag has to be read before ShowMenuButton changes it. FirstInLists keeps a
 * sort key in the shared inventory model until Teach ends.
 */
#include <algorithm>

#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/login/UserFlagModel.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/character/UILevelUp.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/widgets/EffectOver.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

// The first way through the menu: the player's own character gets a better weapon, and gains a level.
class UITutorialFieldMenu : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Routine ShowMenuButton();
    Routine ChooseAvatar(std::string_view textKey);
    Routine ChangeWeapon();
    static bool IsAhead(const Shared<CharacterInventoryInfo>& figure);
    static bool HasBooks();
    Routine Grow();

    Setting<float> levelUpResultDialogAutoCloseTime{"levelUpResultDialogAutoCloseTime", 3};
};
COMPONENT(UITutorialFieldMenu);

namespace {

struct FirstInLists {  // he and all of his species
    // Without a figure no key is set, and the lists keep their usual order.
    explicit FirstInLists(const Shared<CharacterInventoryInfo>& figure) {
        if (figure)
            ItemInventoryModel::Get().TemporaryTutorialCharacterSpeciesSortKey = figure->Data->species;
    }
    // The key lives in a shared model, so it would go on ordering lists after the lesson if it
    // weren't reset on every way out.
    ~FirstInLists() { ItemInventoryModel::Get().TemporaryTutorialCharacterSpeciesSortKey.reset(); }
};

}  // namespace

Routine UITutorialFieldMenu::Teach() {
    const int drama = Norwend::Zoz::TutorialManager::GetMenuDramaId(UserFlagKey::IndexTutorialMenuCharaFirst);
    const ScreenWishes without{WindowIndex::CharacterWindow};
    const auto figure = OwnFigure();
    const FirstInLists order(figure);
    // Whoever was interrupted in it has the menu's button already, and has done some of it.
    const bool isNew =
        UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton);
    // Sets the flag behind isNew to 0. Were isNew read after this, everybody would pass for a
    // returning player.
    co_await ShowMenuButton();
    // A newcomer changes his weapon in any case, a returning player only if there is still a
    // better one for the main place.
    const bool changesWeapon = isNew || (figure && Norwend::Zoz::BadgeManager::HasUpperRankEquipment(
                                                       *figure, CharacterStats::EquipmentType::MAIN));
    // Books are needed in both cases. A returning player whose figure is at level 2 while the
    // others are at 1 has had his level already, so grows is false.
    const bool grows = HasBooks() && (isNew || !IsAhead(figure));
    // Scene 1 leads on to the level up. It is played here when no weapon is to be changed and
    // after ChangeWeapon otherwise, so it comes once if either part is due. If neither is, scene 2
    // plays alone.
    const int scene = changesWeapon ? 0 : 1;
    if (changesWeapon || grows) {
        co_await PlayDrama(drama, scene, without);
        co_await OpenGameMenu("DIC_MAIN_MENU_TUTORIAL_01");
        co_await Press("UIGameMenu.OnClickCharacter", "DIC_MAIN_MENU_TUTORIAL_02", -200);
        co_await Press("UICharacterPopupMenuWindow.OnClickCellEquipment", "DIC_MAIN_MENU_TUTORIAL_03", -200);
        co_await ChooseAvatar("DIC_MAIN_MENU_TUTORIAL_04");
    }
    if (changesWeapon) {
        co_await ChangeWeapon();
        co_await PlayDrama(drama, 1, without);
    }
    if (grows)
        co_await Grow();
    co_await PlayDrama(drama, 2, without);
    WindowManager::ShowFieldMenu({});
}

Routine UITutorialFieldMenu::ChangeWeapon() {
    co_await Press("UIEquipmentInfoCell.OnClickChangeEquipment", "DIC_MAIN_MENU_TUTORIAL_05", -200);
    co_await Press("UIEquipmentSelectCell.OnClickChangeEquipment", "DIC_MAIN_MENU_TUTORIAL_06", -300);
    const auto isAsked = [] { return WindowManager::IsActiveWindow(WindowIndex::EquipChangeConfirmDialog); };
    // Either the question opens or the selection list closes. Waiting for the question alone would
    // never end for a weapon that is changed without one.
    co_await Await([&] { return isAsked() || !WindowManager::IsActiveWindow(WindowIndex::UIEquipSelectListWindow); });
    if (isAsked())  // there are runes on the old one
        co_await Press("UIEquipChangeConfirmDialog.OnClickConfirm", "DIC_MAIN_MENU_TUTORIAL_07", -360);
    co_await Seconds(1.5f);
}

// They fight together: by himself he has grown with a book.
bool UITutorialFieldMenu::IsAhead(const Shared<CharacterInventoryInfo>& figure) {
    // The figure must be strictly above all the others: level 5 against 4 and 3 is ahead, 5
    // against 5 is not. Its own entry is let through, as it can't be below itself. No figure gives
    // false, and a figure without companions gives true.
    const auto& all = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    return figure && std::all_of(all.begin(), all.end(), [&](const auto& entry) {
               return entry.second == figure || entry.second->Level < figure->Level;
           });
}
bool UITutorialFieldMenu::HasBooks() {
    using Norwend::Network::mission_protocol::enum_stackeditem_effect_type;
    // An entry counts only with a count above 0 and its master data present, so a used-up stack of
    // books doesn't start the level up.
    for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
        if (item->Count && item->Data && item->Data->effectType == enum_stackeditem_effect_type::character_exp)
            return true;
    return false;
}
Routine UITutorialFieldMenu::Grow() {
    co_await Press("CharacterWindow.ShowLevelUpTab", "DIC_MAIN_MENU_TUTORIAL_08", -400);
    co_await ChooseAvatar("DIC_MAIN_MENU_TUTORIAL_09");
    // A missing view and a missing first material end alike, in GiveUp.
    auto* levelUp = GetWindow<CharacterWindow>().GetUILevelupView();
    auto* material = levelUp ? levelUp->GetUILevelUpMaterialCell(0) : nullptr;
    if (!material)
        GiveUp("there is nothing to grow with");
    // One piece is added on the player's behalf, so that the button he is asked to press next has
    // something to confirm.
    material->OnClickIncreaseSellCount();
    co_await Press("UILevelUp.OnClickConfirm", "DIC_MAIN_MENU_TUTORIAL_12");
    co_await AwaitWindow(WindowIndex::LevelUpResultDialog);
    co_await UntilPlayerCloses(WindowIndex::LevelUpResultDialog, levelUpResultDialogAutoCloseTime);
}

// It has been missing so far, and comes with a flash.
Routine UITutorialFieldMenu::ShowMenuButton() {
    // 0 means that the button is there: Teach takes the flag, while it is set, as the mark of a
    // newcomer.
    UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuItemFieldMenuButton, 0);
    UserFlagModel::Get().Request(UserFlagKey::CategoryMenuItem);
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    co_await Await([&] { return menu && menu->gameMenuButton->IsActiveInHierarchy(); });
    // The effect is laid over the button itself, which is why the button has to be active first.
    PlayEffectOver(Norwend::EffectID::TutorialMainMenuButtonEffect, *menu->gameMenuButton);
    co_await Seconds(WaitSecond * 2);
}

Routine UITutorialFieldMenu::ChooseAvatar(std::string_view textKey) {
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    const Ref<CharacterWindow> window(GetWindow<CharacterWindow>());
    window->lists->SwitchToSmallCellCharacterListMode();  // beside whoever is chosen
    const auto figure = OwnFigure();
    if (!figure)
        GiveUp("the player has no character of his own");
    // Press is handed this search and not one result of it, as cells may come and go while the
    // list is built. Null means that no visible cell carries the figure at the moment.
    const auto find = [&]() -> Ref<SceneObject> {
        for (const auto* one : window->GetObject().FindAllBelow<UICharacterCellBase>())
            if (one->characterInfo == figure && one->IsShown())
                return one->GetObject();
        return nullptr;
    };
    co_await Seconds(WaitSecond);
    // Nothing is pressed when he is selected already, so Grow can call this a second time without
    // asking for a needless touch.
    if (window->lists->ActiveCharacter() != figure)
        co_await Press(find, textKey, -100);
}
