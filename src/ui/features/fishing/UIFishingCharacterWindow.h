/*
 * Declares the window where the player picks who fishes for him, and the cell that stands for one
 * candidate. The window passes itself to each cell in Setup; the cell reports a click through
 * OnCallSelectCharacter and asks Chosen() whether it is the one to light up. Both keep a table
 * row, an owned character and character data: the cell for its candidate, the window for the one
 * in the preview, who need not be the one saved.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/FishCharaType.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class UIAvatarComponent;
// The cell and the window refer to each other. The window takes its type names from the cell, so
// the cell is defined first and knows the window by name only.
class UIFishingCharacterWindow;
class UIIcon;
class UIItemDataIcon;

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// Somebody who may fish for the player: one of his characters, somebody else, or a fairy that has to be bought first.
class UIFishingCharacterCell : public NorwendBehaviour {
public:
    using Row = Ptr<const NorwendData::FishCharacterData>;
    using Owned = Shared<Norwend::Models::CharacterInventoryInfo>;
    using Character = Ptr<const NorwendData::CharacterData>;

    void Setup(UIFishingCharacterWindow& window, const Row& row);
    // The two marks can be renewed apart from Setup, so a new choice doesn't rebuild the cells.
    // Setup must have run before, as both compare with what it stored.
    void SetSelectMark(const Character& data);
    void SetEquipmentMark();

private:
    void OnShown() override;
    void OnInventoryUpdated();  // he may have bought somebody
    bool IsUsable() const;
    void ShowOffer(bool isLocked);
    void OnClickMe();
    void OnClickChangeCostume();
    void OnClickPurchaseButton();
    void OpenShop();

    Bound<SceneObject> objLight{"objLight"}, objEquipment{"objEquipment"}, objCostume{"objCostume"},
        objRootEnable{"objRootEnable"}, objRootDisable{"objRootDisable"}, sellInfoRoot{"sellInfoRoot"};
    Bound<Label> labelName{"labelName"}, labelDescription{"labelDescription"},
        labelGetDescription{"labelGetDescription"}, purchaseTimeLimitLabel{"purchaseTimeLimitLabel"},
        priceLabel{"priceLabel"};
    Bound<UIItemDataIcon> iconChara{"iconChara"};
    Bound<Button> purchaseButton{"purchaseButton"};
    Bound<UIIcon> priceIcon{"priceIcon"};
    using Me = UIFishingCharacterCell;
    Handler onClickMe_{"OnClickMe", this, &Me::OnClickMe};
    Handler onClickCostume_{"OnClickChangeCostume", this, &Me::OnClickChangeCostume};
    Handler onClickPurchase_{"OnClickPurchaseButton", this, &Me::OnClickPurchaseButton};

    // Null until Setup, like the three fields after it.
    Ref<UIFishingCharacterWindow> baseWindow;
    Row fishCara;
    // Stays null for somebody the player doesn't own, even if that one may fish for him.
    Owned charaInfo;
    Character charaData;
};

// Who fishes for the player.
class UIFishingCharacterWindow : public WindowBase {
public:
    using Row = UIFishingCharacterCell::Row;
    using Owned = UIFishingCharacterCell::Owned;
    using Character = UIFishingCharacterCell::Character;

    void Open() override;
    void Close() override;
    void OnCallSelectCharacter(const Owned& info, const Character& data);
    // Returns the field itself, which changes with the next choice; copy it to keep it. It is null
    // if Open found nobody.
    const Character& Chosen() const { return charaData; }

private:
    using Type = NorwendData::FishCharaType;
    void SetupTab(Type type);
    // Makes the type part of the method, so each tab has a method without arguments that a Handler
    // can take.
    template <Type type>
    void ShowTab() {
        SetupTab(type);
    }
    void OnClickChangeCharacter();
    void LoadAvater();
    void OnAvatarLoaded();

    Template<UIFishingCharacterCell> objCharacterCell{"objCharacterCell"};
    Bound<SceneObject> tableRoot{"tableRoot"}, normalTabSelectObj{"normalTabSelectObj"},
        fairyTabSelectObj{"fairyTabSelectObj"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Button> buttonChangeCharacter{"buttonChangeCharacter"};
    Bound<UIAvatarComponent> avatarLoader{"avatarLoader"};
    Setting<Rect> defaultCharacterViewportRect{"defaultCharacterViewportRect", {0, 0, 1, 1}};
    using Me = UIFishingCharacterWindow;
    Handler onClickTabNormalChara_{"OnClickTabNormalChara", this, &Me::ShowTab<Type::Character>};
    Handler onClickTabFairyChara_{"OnClickTabFairyChara", this, &Me::ShowTab<Type::Fairy>};
    Handler onClickChangeCharacter_{"OnClickChangeCharacter", this, &Me::OnClickChangeCharacter};
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::FishingWindow}};

    // These three and selectBaseCode change together, in Open and OnCallSelectCharacter; changing
    // one alone would mix two characters in the preview.
    Row fishChara;
    Owned charaInfo;
    Character charaData;
    std::uint64_t selectBaseCode = 0;
    // Holds the cells of the tab on show. Those of the other tab get their marks from Setup once
    // they are built.
    CellList<UIFishingCharacterCell> charaCells;
};
