#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "ui/features/norwend/exterior/UINorwendExteriorEdit.h"
#include "ui/features/norwend/exterior/UINorwendPartsController.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/shop/UIShopTabs.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

// The first part for the outside of the Norwend: bought at its core, and put in its place.
class UITutorialNorwendExterior : public UITutorialMenuBase {
public:
    UITutorialNorwendExterior()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialNorwendExterior, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Routine BuyPart();
    Routine UntilShown();
    Routine PutInPlace();
    Setting<std::uint32_t> shopItemCode{"shopItemCode"};
    Setting<Vector3> settingPosition{"settingPosition", {50, 50, 0}};  // on the screen, from its middle
};
COMPONENT(UITutorialNorwendExterior);

Routine UITutorialNorwendExterior::Teach() {
    WindowManager::Close(WindowIndex::FlagGachaAnnounceWindow);
    co_await PlayDrama(0);
    co_await OpenGameMenu("DIC_TUTORIAL_NORWEND_EXTERIOR_10");
    co_await EnterNorwend();
    co_await BuyPart();
    co_await PutInPlace();
    co_await Press("UIGameMenu.OnClickClose", "DIC_TUTORIAL_NORWEND_EXTERIOR_70");
    co_await PlayDrama(1);
}

static std::function<std::optional<Rect>()> PlaceAt(Vector2 middle) {
    constexpr float kSide = 150;
    return [middle]() -> std::optional<Rect> { return Rect{middle.x - kSide / 2, middle.y - kSide / 2, kSide, kSide}; };
}

Routine UITutorialNorwendExterior::BuyPart() {
    const Ref<UINorwendFacilityEdit> inside(GetWindow<UINorwendFacilityEdit>(WindowIndex::NorwendFacilityEdit));
    inside->stage->ResetGroundAndCamera();
    co_await Seconds(WaitSecond);
    const auto core = PlaceAt({0, 90});
    co_await PressPlace(core, "DIC_TUTORIAL_NORWEND_EXTERIOR_20", -200);
    if (inside)
        inside->Select(nullptr);
    co_await Press("FacilityCore.OnCoreMenuClickShop", "DIC_TUTORIAL_NORWEND_EXTERIOR_30");
    co_await AwaitWindow(WindowIndex::ShopWindow);
    const auto findParts = []() -> Ref<SceneObject> {
        constexpr auto kParts = static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::NORWEND_PARTS);
        const auto tab = GetWindow<UIShopWindow>(WindowIndex::ShopWindow).GetShopCategoryTab(kParts);
        return tab ? Ref(tab->toggle->GetObject()) : nullptr;
    };
    co_await Press(findParts, "DIC_TUTORIAL_NORWEND_EXTERIOR_30");
    co_await Buy(shopItemCode, "DIC_TUTORIAL_NORWEND_EXTERIOR_40");
    co_await UntilShown();
    co_await AwaitWindow(WindowIndex::PurchaseNorwendPartsExteriorInfo);
    co_await Press("UIPurchaseNorwendPartsInfo.OnClickClose");
}

// The core takes its time with whatever is new.
Routine UITutorialNorwendExterior::UntilShown() {
    constexpr float kPatience = 8;
    Dim(BackgroundTempAlpha);
    co_await Until([] { return WindowManager::IsActiveWindow(WindowIndex::PurchaseNorwendPartsExteriorInfo); },
                   kPatience);
}

// The editor has it in its hand.
Routine UITutorialNorwendExterior::PutInPlace() {
    constexpr float kPatience = 5;
    Ref<UINorwendExteriorEdit> editor;
    const auto isInHand = [&] {
        editor = WindowManager::GetWindow<UINorwendExteriorEdit>(WindowIndex::NorwendExteriorEdit);
        return editor && editor->CurrentViewMode() == UINorwendExteriorEdit::VIEW_MODE::PARTS_EDIT;
    };
    co_await Until([&] { return isInHand(); }, kPatience);
    co_await Await([&] { return isInHand(); });
    co_await Seconds(WaitSecond);
    const Vector2 spot{settingPosition->x, settingPosition->y};
    const auto place = PlaceAt(spot);
    co_await PressPlace(place, "DIC_TUTORIAL_NORWEND_EXTERIOR_50", -300);
    if (!editor)
        GiveUp("the editor has closed");
    editor->uiNorwendPartsController->MoveParts(true, InterfaceRoot::Above(GetObject())->ToScreen(spot));
    co_await Press("UINorwendExteriorEdit.OnClickPartsEditConfirm", "DIC_TUTORIAL_NORWEND_EXTERIOR_60");
    co_await Await([&] { return !isInHand(); });
    co_await Seconds(WaitSecond);
}
