#include "UICommonSynthesisSelectResultWindow.h"

#include <algorithm>
#include <set>

#include "SynthesisChoiceList.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICommonSynthesisSelectResultWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UICommonSynthesisSelectResultWindow::OnShown() {
    FieldManager::ForceSelfMoveStop(false);
}

void UICommonSynthesisSelectResultWindow::Setup(std::uint32_t rarity, std::uint64_t groupId,
                                                std::optional<std::uint32_t> partsCategory) {
    OnSelectItemNotify = {};
    targetRarity_ = static_cast<std::int32_t>(rarity);
    targetGroupId_ = groupId;
    titleLabel->text = TextOf("DIC_EQUIPMENT_SYNTHESIS_RESULT_SELECT_WINDOW_TITLE");
    headerLabel->text = TextOf("DIC_EQUIPMENT_SYNTHESIS_RESULT_SELECT_WINDOW_DESCRIPTION");
    const auto window = SynthesisModel::Get().CurrentItemSynthesisWindow;
    const bool isEquipment = window == WindowIndex::EquipmentSynthesisWindow;
    for (const auto& shown : {mainEquipment.Get(), subEquipment.Get(), product.Get()}) {
        UIUtility::SetActive(shown, isEquipment != (shown == product.Get()));
        shown->Setup({});
        shown->OnWished = {this, &UICommonSynthesisSelectResultWindow::OnSelect};
    }
    if (isEquipment)
        ShowEquipment();
    else if (window == WindowIndex::AnimaSynthesisWindow)
        ShowAnimas();
    else if (window == WindowIndex::NorwendPartsSynthesisWindow && partsCategory)
        ShowParts(*partsCategory);
}

// The first one says by what the filter tells them apart.
void UICommonSynthesisSelectResultWindow::ShowCharacters(const Characters& characters) {
    const bool isBeast = !characters.empty() && CharacterTableHelper::IsMonster(characters.front());
    SynthesisModel::Get().PopupType = isBeast ? SynthesisModel::ePopupType::beast : SynthesisModel::ePopupType::hero;
    list->OnChosen = {this, &UICommonSynthesisSelectResultWindow::OnCharacter};
    list->ShowCharacters(characters, {InventorySortKey::Rarity, InventorySortKey::Name});
}

void UICommonSynthesisSelectResultWindow::ShowEquipment() {
    Characters wearers;
    std::set<std::uint64_t> seen;
    for (const auto& character : AllRows(Tables().CharacterTable)) {
        const std::uint64_t code = character->baseCharacterCode;
        const auto& pieces = ItemTableHelper::GetCharacterEquippableItems(code);
        if (seen.insert(code).second && !character->ungetable &&
            std::any_of(pieces.begin(), pieces.end(),
                        [&](const auto& piece) { return piece->groupId == targetGroupId_; }))
            wearers.push_back(character);
    }
    // Heroes and beasts never stand side by side here.
    std::erase_if(wearers, [first = wearers.empty() ? nullptr : wearers.front()](const auto& character) {
        return CharacterTableHelper::IsMonster(character) != CharacterTableHelper::IsMonster(first);
    });
    ShowCharacters(wearers);
}

void UICommonSynthesisSelectResultWindow::ShowAnimas() {
    enum Type : std::uint64_t { Legend = 1, Normal = 2, Convert = 3 };
    using UiType = NorwendData::ItemConvertData::eUIType;
    if (targetGroupId_ == Convert) {
        titleLabel->text = TextOf("DIC_ITEM_CONVERT_RESULT_SELECT_WINDOW_TITLE");
        headerLabel->text = TextOf("DIC_ANIMA_CONVERT_RESULT_SELECT_WINDOW_DESCRIPTION");
    }
    Characters owners;
    for (const auto& [serial, owned] : ItemInventoryModel::Get().CharacterInventoryInfoDic) {
        const auto& data = OrEmpty(owned->Data);
        const bool isRight = targetGroupId_ == Convert
                                 ? ItemConvertTableHelper::HasConvertItem(UiType::Convert, data.code)
                             : targetGroupId_ == Legend ? data.isLegendCharacter
                                                        : targetGroupId_ != Normal || !data.isLegendCharacter;
        if (data.relationAnima2 && isRight)
            owners.push_back(owned->Data);
    }
    if (owners.empty()) {
        CommonDialogManager::Open_Ok(TextOf(targetGroupId_ == Legend ? "DIC_PARTS_SYNTHESIS_DIALOG_NO_LEGEND"
                                                                     : "DIC_PARTS_SYNTHESIS_DIALOG_NOCHARACTER"));
        return Close();
    }
    ShowCharacters(owners);
}

void UICommonSynthesisSelectResultWindow::ShowParts(std::uint32_t category) {
    using Part = NorwendData::NorwendPartsData;
    static constexpr const char* kTitles[] = {"",
                                              "DIC_PARTS_SYNTHESIS_RESULT_SELECT_WINDOW_TITLE_MAIN",
                                              "DIC_PARTS_SYNTHESIS_RESULT_SELECT_WINDOW_TITLE_SUB",
                                              "DIC_PARTS_SYNTHESIS_RESULT_SELECT_WINDOW_TITLE_ARMOR",
                                              "",
                                              "DIC_PARTS_SYNTHESIS_RESULT_SELECT_WINDOW_TITLE_ACCESSORY"};
    if (category < std::size(kTitles) && *kTitles[category])
        titleLabel->text = TextOf(kTitles[category]);
    std::vector<Item> parts;
    for (const auto& part : AllRows(Tables().NorwendPartsTable))
        if (part->level == 1 && part->OptionFlag() != Part::OptionFlagType::NoResult &&
            static_cast<std::int32_t>(part->rarity) == targetRarity_ && part->category == category)
            parts.emplace_back(*part);
    list->OnChosen = {this, [this](const Item& part) { product->Setup(part); }};
    list->ShowItems(parts);
}

// ---- What there is for him

void UICommonSynthesisSelectResultWindow::OnCharacter(const Item& item) {
    const auto character = item.As<Character>();
    if (!character)
        return;
    if (product->GetObject().IsActive())
        return product->Setup(ItemTableHelper::GetItemData(character->relationAnima2, true));
    const auto show = [&](SynthesisProduct& shown, std::uint32_t slot) {
        for (const auto& piece : ItemTableHelper::GetCharacterEquippableItems(character->baseCharacterCode, slot))
            if (piece->rarity == targetRarity_)
                return shown.Setup(*piece, piece->groupId == targetGroupId_);
        shown.Setup({});
    };
    show(*mainEquipment, 0);
    show(*subEquipment, 1);
}
void UICommonSynthesisSelectResultWindow::OnSelect(const Item& item) {
    const auto notify = std::exchange(OnSelectItemNotify, {});
    Close();
    notify(item);
}
void UICommonSynthesisSelectResultWindow::OnClickClose() {
    SynthesisModel::Get().Filter = {};
    Close();
}
