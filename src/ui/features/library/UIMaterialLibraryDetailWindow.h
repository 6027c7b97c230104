#pragma once
#include "core/WindowIndex.h"
#include "ui/features/inventory/ItemDetailWindow.h"
#include "ui/windows/ScreenHold.h"

class Button;
class UIGuildRequestButton;
class UINotificationBadgeController;
class UIItemSources;
class UIRarityStarsTable;

// What a material is good for, and where it can be had: in the field, in shops, from the guild, or out of other things.
class UIMaterialLibraryDetailWindow : public ItemDetailWindow {
public:
    // `isAcquirable`: badges lead to where it can be had now.
    void SetUpByStackItemId(std::uint64_t code, bool isAcquirable, bool isEnableBottomButton);
    void SetupByAnimaData(const NorwendData::INorwendItemData& item);
    void SetupByAnima2Data(const NorwendData::INorwendItemData& item);

private:
    void ShowOnly(const NorwendData::INorwendItemData& item);
    void SetUpButtons(bool isEnableBottomButton, bool isAcquirable);

    void OnTapEquipmentSmithing();
    void OnTapSynthesisItem();
    void OnTapGenerateItem();

    Bound<UIRarityStarsTable> rarityStars{"rarityStars"};
    Bound<UIItemSources> sources{"sources"};
    Bound<SceneObject> bottomButtonGo{"bottomButtonGo"};
    Bound<Button> equipmentSmithingButton{"equipmentSmithingButton"}, synthesisItemButton{"synthesisItemButton"},
        generateItemButton{"generateItemButton"};
    Setting<Color> buttonEnabledColor{"buttonEnabledColor", Color::White()},
        buttonDisabledColor{"buttonDisabledColor", Color::Gray()};
    Bound<UIGuildRequestButton> requestItemButton{"requestItemButton"};
    Bound<UINotificationBadgeController> generateBadgeController{"generateBadgeController", Absent},
        requestBadgeController{"requestBadgeController", Absent};

    Handler onSmithing_{"OnTapEquipmentSmithing", this, &UIMaterialLibraryDetailWindow::OnTapEquipmentSmithing, Absent};
    Handler onSynthesis_{"OnTapSynthesisItem", this, &UIMaterialLibraryDetailWindow::OnTapSynthesisItem, Absent};
    Handler onGenerate_{"OnTapGenerateItem", this, &UIMaterialLibraryDetailWindow::OnTapGenerateItem, Absent};
    WhileShown screen_{this, {WindowIndex::PackItemDetailWindow}};

    Ptr<const NorwendData::StackItem> stackItem_;  // null for what is no material
};
