#include "UITutorialMenuBase.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "models/chat/ChatLogModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/features/shop/UIShopItemCell.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::FieldManager;
using Norwend::Zoz::FieldScene;
using Norwend::Zoz::TutorialManager;

COMPONENT(UITutorialMenuBase);

void UITutorialMenuBase::OnShown() {
    TutorialManager::TutorialCharacterMenuPopup = true;
}
void UITutorialMenuBase::OnHidden() {
    TutorialManager::TutorialCharacterMenuPopup = false;
}

void UITutorialMenuBase::Begin() {
    WindowManager::Close({WindowIndex::ChatWindow, WindowIndex::NorwendWarpWindow, WindowIndex::UserInformation,
                          WindowIndex::UserInformationCharacter});
    Norwend::Models::ChatLogModel::Get().ChatWindowOpend = false;
    FieldManager::ForceSelfMoveStop(true);
    FieldManager::AbortAutopilot();
    Start(CloseWithField());
}
Routine UITutorialMenuBase::CloseWithField() {
    const auto isThere = [] {
        const auto field = FieldScene::GetInstance();
        return field && field->InternalState() == FieldScene::InternalStateType::AreaScene;
    };
    if (!isThere())
        co_return;
    co_await Until([&] { return !isThere(); });
    Close();
}

Routine UITutorialMenuBase::OpenGameMenu(std::string_view textKey, float positionY) {
    if (!WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        co_await Press("UIFieldMenu.OnClickGameMenu", textKey, positionY);
    co_await AwaitWindow(WindowIndex::GameMenu);
}

Routine UITutorialMenuBase::EnterNorwend() {
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenInterior(); });
    co_await AwaitWindow(WindowIndex::NorwendFacilityEdit);
}

Routine UITutorialMenuBase::Buy(std::uint32_t shopItemCode, std::string_view textKey, float positionY) {
    co_await AwaitWindow(WindowIndex::ShopWindow);
    Ref<UIShopItemCell> cell, before;
    const std::function<bool()> find = [&] {
        const auto shop = WindowManager::GetWindow<UIShopWindow>(WindowIndex::ShopWindow);
        cell = shop ? shop->GetShopItemCell(shopItemCode, true) : nullptr;
        return static_cast<bool>(cell);
    };
    do {  // while the list moves, its cells show other goods
        co_await Await(find);
        before = cell;
        co_await Seconds(WaitSecond);
    } while (!find() || cell != before);
    if (!cell->GetBuyItemButton().IsClickable())
        GiveUp("it can't be bought");
    co_await PressIn(cell->GetObject(), cell->GetBuyItemButton().GetObject(), textKey, positionY);
    co_await AwaitWindow(WindowIndex::PurchaseConfirmDialog1);
    const auto dialog = WindowManager::GetWindow<UIPurchaseConfirmDialog>(WindowIndex::PurchaseConfirmDialog1);
    co_await Press(dialog->GetConfirmButton().GetObject());
}

Routine UITutorialMenuBase::PressOk() {
    co_await Press("CommonDialog.Ok");
}
