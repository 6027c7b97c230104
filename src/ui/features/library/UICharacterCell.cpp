/*
 * Draws one tile of the collection. Initialize wipes the tile, stores the entry in Data and lets a
 * method for the category add its icons and return a status, which SetStatus turns into a plain,
 * masked or unknown tile. ShowAsOwn redraws a hero afterwards and relies on the Data that
 * Initialize has stored.
 */
#include "UICharacterCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterCell);

using namespace Norwend::Zoz;

static std::string NameOf(const Norwend::Models::CharacterLibraryData& entry) {
    // The entry is tried as a stack item first and as a character second; if it is neither, the
    // name stays empty.
    const auto material = entry.GetData<NorwendData::StackItem>();
    const auto character = CharacterTableHelper::GetBaseCharacterData(entry.LibraryData->code);
    return material ? material->name.Str() : OrEmpty(character).name.Str();
}

void UICharacterCell::Initialize(const Entry& entry) {
    using enum Model::LibraryCategory;
    Data = entry;
    // A tile may have shown another entry before. The steps below mostly switch things on, so
    // level, icons and style marks must go first.
    levelLabel->GetObject().SetActive(false);
    characterIcon->Clear();
    ownerCharacterIcon->Clear();
    DisableStyleIcon();
    GetObject().name = entry ? NameOf(*entry) : "";  // a tile shows it nowhere, and scripts press by name
    if (!entry)
        return SetStatus(Status::Unknown);
    const auto category = static_cast<Model::LibraryCategory>(entry->LibraryData->category);
    // Heroes and equipment are shown dark even when unknown; the others get the unknown icon and
    // none of their own.
    if (category != Hero && category != Equipment && entry->Status == Status::Unknown)
        return SetStatus(Status::Unknown);
    MarkedPortrait::MarkLooks(*characterIcon);
    characterIcon->Set(entry->Data.Icon);
    // Materials and the like keep this status, as their branch below sets no other.
    Status status = entry->Status;
    switch (category) {
        case Equipment:
            status = ShowEquipment();
            break;
        case Hero:
            status = ShowHero();
            break;
        case Beast:
            status = ShowBeast();
            break;
        case Boss:
            // Unknown bosses have already returned above, so any boss that gets here is open.
            status = Status::Open;
            break;
        default:
            if (const auto item = entry->GetData<NorwendData::StackItem>())
                SetOwnerCharacterIcon(item->characterIconType, item->characterIconCode);
            break;
    }
    SetStatus(status);
}

UICharacterCell::Status UICharacterCell::ShowEquipment() {
    if (const auto item = Data->GetData<NorwendData::ItemData>()) {
        SetOwnerCharacterIcon(item->characterIconType, item->characterIconCode);
        // Only equipment with conversion data has a level to show; otherwise the label stays off.
        if (const auto conversion = ItemTableHelper::GetConversionEquipmentData(item->conversionEquipmentId)) {
            levelLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), conversion->level);
            levelLabel->GetObject().SetActive(true);
        }
    }
    // Everything but Open turns into Close, so unknown equipment appears masked and not as
    // unknown.
    return Data->Status == Status::Open ? Status::Open : Status::Close;
}

UICharacterCell::Status UICharacterCell::ShowHero() {
    const auto character = CharacterTableHelper::GetBaseCharacterData(Data->LibraryData->code);
    // 0 if there is no character data.
    const std::uint64_t original = character ? character->originalBaseCode : 0;
    if (CharacterTableHelper::IsShowStyleIcon(original))
        ShowStyles(true,
                   Data->ForceLight || Norwend::Models::ItemInventoryModel::Get().HaveNotOriginalCharacter(original));
    // One opened rarity is enough, and ForceLight lights the hero even without any.
    return Data->HasAnyOpenedRarity || Data->ForceLight ? Status::Open : Status::Close;
}

// At the highest rarity that the player has opened.
UICharacterCell::Status UICharacterCell::ShowBeast() {
    // With opened rarity 3 the portrait of the rarity 3 form replaces the one that Initialize set.
    // If there is no such form, that portrait and the entry's status stay.
    const auto beast = CharacterTableHelper::GetBaseCharacterDataByRarity(
        Data->LibraryData->code, static_cast<std::int32_t>(Data->OpenedRarity));
    if (!beast)
        return Data->Status;
    characterIcon->Set(NorwendData::ILibraryData(*beast).Icon);
    return Status::Open;
}

void UICharacterCell::ShowAsOwn(Ptr<const NorwendData::IconData> icon) {
    // Undoes the marking from Initialize before the icon is set again. The entry must not be empty
    // here, as its code is read below.
    MarkedPortrait::MarkOwn(*characterIcon);
    characterIcon->Set(icon);
    const auto hero = CharacterTableHelper::GetBaseCharacterData(Data->LibraryData->code);
    ShowStyles(Norwend::Models::ItemInventoryModel::Get().IsShowSelectStyleButton(OrEmpty(hero).originalBaseCode),
               false);
}

void UICharacterCell::SetStatus(Model::LibraryDataStatus status) {
    // Open shows the portrait, Close the portrait under the mask, and Unknown the unknown icon
    // alone.
    UIUtility::SetActive(buttonIcon, status == Status::Close || status == Status::Open);
    UIUtility::SetActive(unknownIcon, status == Status::Unknown);
    UIUtility::SetActive(disabledMask, status == Status::Close);
}

void UICharacterCell::SetOwnerCharacterIcon(std::uint32_t iconType, std::uint32_t iconCode) {
    // An icon needs both numbers; if either is 0, the corner is emptied so that no earlier owner
    // remains.
    if (!iconType || !iconCode)
        return ownerCharacterIcon->Clear();
    NorwendData::IconData icon;
    icon.type = iconType;
    icon.code = iconCode;
    ownerCharacterIcon->Set(icon);
}

void UICharacterCell::ShowStyles(bool hasStyles, bool isChecked) {
    UIUtility::SetActive(styleExistIcon, hasStyles);
    UIUtility::SetActive(styleCheckedSprite, isChecked);
}
