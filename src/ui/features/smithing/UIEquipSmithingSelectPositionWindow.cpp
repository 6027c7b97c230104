#include "UIEquipSmithingSelectPositionWindow.h"

#include <algorithm>

#include "UIProvidableEquipmentsWindow.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/WornEquipment.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipSmithingSelectPositionCell);
COMPONENT(UIEquipSmithingSelectPositionWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEquipSmithingSelectPositionCell::SetupPosition(const Character& character, std::uint8_t slot) {
    const auto piece = WornEquipment(character->Serial, slot);
    UIUtility::SetActive(*this, static_cast<bool>(piece));
    if (!piece)
        return;
    SetUp(piece, character, slot);
    HideEquipmentParameterLabel();
}
void UIEquipSmithingSelectPositionCell::OnClickOpenProvidableEquipmentsList() {
    using Window = UIProvidableEquipmentsWindow;
    const auto items = ItemTableHelper::GetCharacterProducibleItems(OrEmpty(characterInfo_->Data).baseCharacterCode);
    WindowManager::CreateAndOpen<Window>([items](Window& window) { window.Initialize(items); },
                                         WindowIndex::EquipSmithingSelectPositionWindow);
}

void UIEquipSmithingSelectPositionWindow::Setup(const Shared<CharacterInventoryInfo>& character) {
    characterIcon->Setup(OrEmpty(character->Data));
    for (std::size_t slot = 0; slot < positions.size(); ++slot)
        positions[slot].SetupPosition(character, static_cast<std::uint8_t>(slot));
    ClosePreviousWindow();
}
void UIEquipSmithingSelectPositionWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

static const FeatureGallery::Row kPositions{
    "Smithed for somebody", [] {
        using Window = UIEquipSmithingSelectPositionWindow;
        const auto smith = ItemInventoryModel::Get().CharacterInventoryInfoDic.First(
            [](const auto& character) { return OrEmpty(character->Data).canProduceEquipment; });
        if (smith)
            WindowManager::CreateAndOpen<Window>([smith](Window& window) { window.Setup(smith); });
    }};
