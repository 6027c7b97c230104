#include "UIUnlockMessageWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendFacilityData.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIUnlockMessageWindow);

void UIUnlockMessageWindow::Set(const NorwendData::NorwendFacilityData& itemData, const std::string& name,
                                const std::string& text) {
    icon->Setup(NorwendData::OrEmpty(itemData.icon), static_cast<int>(itemData.rarity));
    nameLabel->text = name;
    messageLabel->text = text;
    itemDetailLabel->text = std::string(itemData.description);
}
