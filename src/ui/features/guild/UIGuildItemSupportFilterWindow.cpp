#include "UIGuildItemSupportFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Library.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingInfos.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIGuildItemSupportFilterCharaCell);
COMPONENT(UIGuildItemSupportFilterWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIGuildItemSupportFilterCharaCell::Setup(const Character& character, bool isChosen,
                                              const Callback<const Character&>& onClick) {
    characterInventoryInfo = character;
    OnClickCellEvent = onClick;
    chosenMark->SetActive(isChosen);
    icon->SetupWithLevel(*character->Data, static_cast<int>(character->Level));
}

// ---- Whose equipment it is for. The choices come back at the next opening.

static std::vector<std::pair<std::uint32_t, std::string>> SpeciesOf(bool areBeasts) {
    constexpr std::uint32_t kBeasts = 2, kHeroes = 8;  // the library's category; how many kinds of people there are
    std::vector<std::pair<std::uint32_t, std::string>> species{{0, TextOf("DIC_ACCESSORIES_FILTER_EQUIP_ALL")}};
    if (areBeasts)
        for (const auto& tab : LibraryTableHelper::GetSpeciesTabs(kBeasts))
            species.emplace_back(tab->species, tab->name.Str());
    for (std::uint32_t i = 1; !areBeasts && i <= kHeroes; ++i)
        species.emplace_back(i, TextOf("DIC_SPECIES_TYPE_" + std::to_string(i)));
    return species;
}

void UIGuildItemSupportFilterWindow::Open() {
    WindowBase::Open();
    for (std::size_t i = 0; i < types.size(); ++i)
        types[i].Set(static_cast<int>(i) == GuildModel::Get().ItemSupportFilterWindowType, false);
    ShowSpecies();
}
void UIGuildItemSupportFilterWindow::ShowSpecies() {
    const auto& model = GuildModel::Get();
    const bool areBeasts = model.ItemSupportFilterWindowType == beast;
    const std::uint32_t last = areBeasts ? model.ItemSupportFilterWindowBeastSpecies
                                         : static_cast<std::uint32_t>(model.ItemSupportFilterWindowHero);
    speciesPopupList->Clear();
    for (const auto& [species, name] : SpeciesOf(areBeasts)) {
        speciesPopupList->AddItem(name, species);
        if (!species || species == last)
            speciesPopupList->SetValue(name, false);
    }
    ShowCharaList();
}
void UIGuildItemSupportFilterWindow::OnChangeFilterType() {
    if (const auto type = ChosenTab<int>(types)) {
        GuildModel::Get().ItemSupportFilterWindowType = *type;
        ShowSpecies();
    }
}
void UIGuildItemSupportFilterWindow::OnChangeFilterSpecies() {
    auto& model = GuildModel::Get();
    const auto* species = std::any_cast<std::uint32_t>(&speciesPopupList->Data());
    if (model.ItemSupportFilterWindowType == beast)
        model.ItemSupportFilterWindowBeastSpecies = species ? *species : 0;
    else
        model.ItemSupportFilterWindowHero = static_cast<std::int32_t>(species ? *species : 0);
    ShowCharaList();
}

void UIGuildItemSupportFilterWindow::ShowCharaList() {
    const bool areBeasts = GuildModel::Get().ItemSupportFilterWindowType == beast;
    const auto* species = std::any_cast<std::uint32_t>(&speciesPopupList->Data());
    characterList = ItemInventoryModel::Get().CharacterInventoryInfoDic.Select([=](const Character& character) {
        return character->Data && character->IsMonster == areBeasts &&
               (!species || !*species || static_cast<std::uint32_t>(character->Data->species) == *species);
    });
    charaEmptyLabel->SetActive(characterList.empty());
    SetEquipMaterialList(characterList.empty() ? nullptr : characterList.front());
    DrawCharaList(true);
}
void UIGuildItemSupportFilterWindow::DrawCharaList(bool fromStart) {
    const auto onClick = [this](const Character& character) {
        SetEquipMaterialList(character);
        DrawCharaList(false);
    };
    characters_.Show(
        *charaTableView, CharaCell, characterList,
        [=, this](UIGuildItemSupportFilterCharaCell& cell, const Character& character) {
            cell.Setup(character, character == chosen_, {this, onClick});
        },
        fromStart);
}

void UIGuildItemSupportFilterWindow::SetEquipMaterialList(const Character& character) {
    chosen_ = character;
    std::vector<GuildItemSupportData> needed;
    if (character) {
        const EquipSmithingCharacterPositionInfo equipment(*character);
        for (const auto& data : GuildItemSupportData::All())
            if (const auto material = data.ItemData.As<NorwendData::StackItem>();
                material && data.RequestData->groupId == GuildItemSupportData::equip_material &&
                equipment.Needs(material->materialType))
                needed.push_back(data);
    }
    itemEmptyLabel->SetActive(needed.empty());
    items_.Show(
        *itemTableView, inventoryCell, std::move(needed),
        [](UIGuildItemSupportCell& cell, const GuildItemSupportData& data) { cell.Setup(data); }, true);
}
