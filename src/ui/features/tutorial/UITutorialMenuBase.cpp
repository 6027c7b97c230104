#include "UITutorialMenuBase.h"

#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/norwend/interior/FacilityLevelUp.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::AutopilotManager;
using Norwend::Zoz::FieldManager;
using Norwend::Zoz::TutorialManager;

COMPONENT(UITutorialMenuBase);

void UITutorialMenuBase::OnShown() {
    TutorialManager::TutorialCharacterMenuPopup = true;
    HoldWorld();
}
void UITutorialMenuBase::OnHidden() {
    TutorialManager::TutorialCharacterMenuPopup = false;
    screen_.End();
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->GoOn();
}

void UITutorialMenuBase::Begin() {
    CloseChat();
    WindowManager::Close({WindowIndex::NorwendWarpWindow, WindowIndex::UserInformation,
                          WindowIndex::UserInformationCharacter, WindowIndex::SnsPhotoModeWindow,
                          WindowIndex::SnsOrisonDialog, WindowIndex::SnsPhotoAutoMoveWindow});
    FieldManager::ForceSelfMoveStop(true);
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->Rest();
    CloseWithField();
}
Shared<Norwend::Models::CharacterInventoryInfo> UITutorialMenuBase::OwnFigure() {
    using namespace Norwend::Models;
    const auto species =
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexSinarioSpecies);
    return ItemInventoryModel::Get().GetAvatar(species ? std::optional(static_cast<std::int32_t>(species))
                                                       : std::nullopt);
}

Routine UITutorialMenuBase::OpenGameMenu(std::string_view textKey, float positionY) {
    if (!WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        co_await Press("UIFieldMenu.OnClickGameMenu", textKey, positionY);
    co_await AwaitWindow(WindowIndex::GameMenu);
}

Routine UITutorialMenuBase::UntilAllIsTold() {
    Dim(0);
    co_await NextFrame();
    co_await Until([] {
        const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
        return !WindowManager::IsActiveWindow(WindowIndex::NorwendFacilityFirstInstalledWindow) &&
               (!editor || !editor->levelUp->IsRunning());  // it may be hidden meanwhile
    });
    WindowManager::Close(
        {WindowIndex::NorwendCharacterWindow, WindowIndex::CharacterPopupMenuWindow, WindowIndex::CharacterWindow});
    Dim(BackgroundTempAlpha);
}

// Once the list has come to rest: until then its cells change what they show.
Routine UITutorialMenuBase::Buy(std::uint32_t shopItemCode, std::string_view textKey, float positionY,
                                std::string_view confirmTextKey) {
    constexpr float kConfirmY = -320;  // below the button: the price stands above it
    co_await AwaitWindow(WindowIndex::ShopWindow);
    Ref<UIShopItemCell> cell;
    const auto find = [&] {
        cell = GetWindow<UIShopWindow>().GetShopItemCell(shopItemCode, true);
        return static_cast<bool>(cell);
    };
    co_await Await([&] { return find(); });
    co_await Seconds(WaitSecond);
    if (!find())
        GiveUp("it isn't sold any more");
    if (!cell->GetBuyItemButton().IsClickable())
        GiveUp("it can't be bought");
    co_await PressIn(cell->GetObject(), cell->GetBuyItemButton().GetObject(), textKey, positionY);
    co_await AwaitWindow(WindowIndex::PurchaseConfirmDialog1);
    const auto& dialog = GetWindow<UIPurchaseConfirmDialog>(WindowIndex::PurchaseConfirmDialog1);
    co_await Press(dialog.GetConfirmButton().GetObject(), confirmTextKey, kConfirmY);
}

Routine UITutorialMenuBase::LetPlayUntil(std::function<bool()> condition) {
    screen_.End();
    Dim(0);
    co_await Until([&] { return condition(); });
    HoldWorld();
}

Routine UITutorialMenuBase::PressOk() {
    co_await Press("CommonDialog.Ok");
}
