/*
 * Leads the player from the field to the core's shop, through the purchase of an exterior part,
 * and on to the editor, where the part is moved to a set spot and confirmed. Each step ends on a
 * window or an editor mode that the next one relies on. The spot is worked out from the model's
 * collider as the camera shows it, and serves both for the place to press and for the move itself.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "ui/features/norwend/exterior/UINorwend.h"
#include "ui/features/norwend/exterior/UINorwendExteriorEdit.h"
#include "ui/features/norwend/exterior/UINorwendPartsController.h"
#include "ui/features/norwend/interior/FacilityCore.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/shop/UIShopTabs.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

// The first part for the outside of the Norwend: bought at its core, and put in its place.
class UITutorialNorwendExterior : public FacilityTutorial {
public:
    UITutorialNorwendExterior()
        : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialNorwendExterior, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Routine BuyPart();
    Routine UntilShown();
    Routine PutInPlace();
    Setting<std::uint32_t> shopItemCode{"shopItemCode"};
    Setting<Vector3> settingPosition{"settingPosition", {50, 50, 0}};  // on the screen, from the middle of the Norwend
};
COMPONENT(UITutorialNorwendExterior);

Routine UITutorialNorwendExterior::Teach() {
    WindowManager::Close(WindowIndex::FlagGachaAnnounceWindow);
    co_await PlayDrama(0);
    co_await EnterFromField("DIC_TUTORIAL_NORWEND_EXTERIOR_10");
    co_await BuyPart();
    co_await PutInPlace();
    co_await Press("UIGameMenu.OnClickClose", "DIC_TUTORIAL_NORWEND_EXTERIOR_70");
    co_await PlayDrama(1);
}

Routine UITutorialNorwendExterior::BuyPart() {
    co_await Seconds(WaitSecond);
    co_await PressOnFloor(Editor().core->CoreObjectInfo.Root, "DIC_TUTORIAL_NORWEND_EXTERIOR_20", -200);
    co_await Press("FacilityCore.OnCoreMenuClickShop", "DIC_TUTORIAL_NORWEND_EXTERIOR_30");
    co_await AwaitWindow(WindowIndex::ShopWindow);
    // Finds the tab by its category and gives null while the shop has none for it.
    const auto findParts = []() -> Ref<SceneObject> {
        constexpr auto kParts = static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::NORWEND_PARTS);
        const auto tab = GetWindow<UIShopWindow>().GetShopCategoryTab(kParts);
        return tab ? Ref(tab->toggle->GetObject()) : nullptr;
    };
    co_await Press(findParts, "DIC_TUTORIAL_NORWEND_EXTERIOR_30");
    co_await Buy(shopItemCode, "DIC_TUTORIAL_NORWEND_EXTERIOR_40");
    // This wait is bounded and tells nobody how it ended, so AwaitWindow follows to make sure of
    // the window before the press.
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
        // Each call also refreshes editor, which spot and the move below read. They see the window
        // as it was last found.
        editor = WindowManager::GetWindow<UINorwendExteriorEdit>();
        return editor && editor->CurrentViewMode() == UINorwendExteriorEdit::VIEW_MODE::PARTS_EDIT;
    };
    // The first wait is bounded by kPatience and its outcome isn't used; the second one insists on
    // the condition.
    co_await Until([&] { return isInHand(); }, kPatience);
    co_await Await([&] { return isInHand(); });
    co_await Seconds(WaitSecond);
    const auto* screen = InterfaceRoot::Above(GetObject());
    const auto spot = [&]() -> std::optional<Vector2> {
        // Editor, model, collider or camera may be missing, and then there is no spot instead of a
        // wrong one.
        const auto* body = editor && editor->uiNorwend->NorwendModel
                               ? editor->uiNorwend->NorwendModel->FindBelow<Collider>()
                               : nullptr;
        const auto* camera = body ? editor->uiNorwend->GetCamera() : nullptr;
        if (!camera)
            return std::nullopt;
        // The collider's middle is taken from the world to the screen, then to the interface, and
        // the setting is added there. A middle at (400, 300) with the default setting gives (450,
        // 350); the third coordinate is dropped.
        return screen->FromScreen(Vector2(camera->WorldToScreenPoint(body->GetBounds().center))) +
               Vector2(settingPosition.Get());
    };
    const auto place = [&]() -> std::optional<Rect> {
        constexpr float kSide = 150;
        const auto middle = spot();
        // Centres the square on the spot: for (450, 350) the corner lies at (375, 275), half of
        // 150 away on either axis.
        return middle ? std::optional(Rect{middle->x - kSide / 2, middle->y - kSide / 2, kSide, kSide}) : std::nullopt;
    };
    co_await PressPlace(place, "DIC_TUTORIAL_NORWEND_EXTERIOR_50", -300);
    // Worked out again, since the view may have changed while the player was being waited for.
    const auto chosen = spot();
    // The lines below use chosen and editor unchecked, so they rely on GiveUp not returning.
    if (!chosen)
        GiveUp("the editor has closed");
    // The point goes back from the interface to the screen, the reverse of the step in spot. The
    // part lands on the spot itself, wherever in the square the press fell.
    editor->uiNorwendPartsController->MoveParts(screen->ToScreen(*chosen));
    co_await Press("UINorwendExteriorEdit.OnClickPartsEditConfirm", "DIC_TUTORIAL_NORWEND_EXTERIOR_60");
    // Leaving the edit mode is what shows that the part has been let go; an editor that is gone
    // counts as well.
    co_await Await([&] { return !isInHand(); });
    co_await Seconds(WaitSecond);
}
