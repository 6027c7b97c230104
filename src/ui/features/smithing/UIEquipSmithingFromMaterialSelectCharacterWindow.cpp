#include "UIEquipSmithingFromMaterialSelectCharacterWindow.h"

#include <algorithm>

#include "UIEquipSmithingCraftWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Equipment.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipSmithingFromMaterialSelectCharacterWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIEquipSmithingFromMaterialSelectCharacterWindow::Setup(const NorwendData::StackItem& itemData) {
    EquipSmithingModel::Get().UpdateStackItemCache({});  // the marks tell what there is now
    materialIcon->Setup(itemData);
    materialNameLabel->text = itemData.name.Str();
    MakeCellData(EquipProductMaterialTableHelper::GetCharacterBaseCodeFromMaterialType(
        static_cast<std::uint64_t>(itemData.materialType)));
    characterList->OnSelectedCharacter = {this, &Me::OnSelectedCharacter};
    characterList->onShowCell = {this, &Me::OnShowCell};
    heroTab->Set(!heroes_.empty(), false);
    beastTab->Set(heroes_.empty(), false);
    DrawCharacterList();
}

void UIEquipSmithingFromMaterialSelectCharacterWindow::MakeCellData(const std::vector<std::uint64_t>& baseCodes) {
    heroes_.clear();
    beasts_.clear();
    const auto library = CharacterLibraryManager::GetInstance();
    for (const std::uint64_t code : baseCodes) {
        const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(code);
        const auto data = owned ? owned->Data : CharacterTableHelper::GetBaseCharacterData(code);
        if (!data || data->ungetable)
            continue;
        const bool isBeast = CharacterTableHelper::IsMonster(code);
        const auto entry = !owned && isBeast && library ? library->LibraryModel.GetCharacterLibrary(code) : nullptr;
        Groups& groups = isBeast ? beasts_ : heroes_;
        auto group =
            std::find_if(groups.begin(), groups.end(), [&](const auto& each) { return each.species == data->species; });
        if (group == groups.end())
            group = groups.insert(group, {data->species});
        group->places.push_back(
            {owned, data, entry && entry->Status == CharacterLibraryModel::LibraryDataStatus::Unknown});
    }
}

// Handlers are called for the tab that is left, too.
void UIEquipSmithingFromMaterialSelectCharacterWindow::DrawCharacterList() {
    const bool areHeroes = heroTab->IsOn();
    const Groups& groups = areHeroes ? heroes_ : beasts_;
    emptyLabel->text = !groups.empty() ? ""
                       : areHeroes     ? TextOf("DIC_EQUIP_SMITHING_FROM_MATERIAL_CHARACTER_LIST_EMPTY_HERO")
                                       : TextOf("DIC_EQUIP_SMITHING_FROM_MATERIAL_CHARACTER_LIST_EMPTY_BEAST");
    characterList->Show(groups, true);
}
void UIEquipSmithingFromMaterialSelectCharacterWindow::OnShowCell(UICharacterListCell& cell) {
    cell.ShowBadge(EquipSmithingModel::Get().CreateEquipSmithingBadgeType(
        EquipSmithingCharacterPositionInfo(*cell.characterInfo)));
}

void UIEquipSmithingFromMaterialSelectCharacterWindow::OnSelectedCharacter(const Shared<Character>& character) {
    if (SynthesisModel::Get().IsInventorySynthesisMode())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_SMITHING_NOT_FROM_SYNTHESIS_MODE"));
    EquipSmithingModel::Get().UpdateStackItemCache({});
    EquipSmithingModel::Get().OpenAndSetupEquipSmithingCraftWindow(
        EquipSmithingCharacterPositionInfo(*character), {this, [this](UIEquipSmithingCraftWindow&) { Close(); }});
}
void UIEquipSmithingFromMaterialSelectCharacterWindow::OnHidden() {
    using Evolution = UINorwendPartsEvolutionConfirmation;
    if (const auto window = WindowManager::GetWindow<Evolution>())
        window->Refresh();
}
