/*
 * Lists the HP, attack and defence that a Norwend gets from its body's level and its fitted parts.
 * Open gathers the player's own data and hands it to Set, which throws away the old rows and
 * builds new ones. rows_ holds every row for deletion, and statusList the subset for single
 * shares, which ShowDetails turns on and off together.
 */
#include "UINorwendBodyInfo.h"

#include "UINorwendBodyInventory.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UINorwendBodyInfo);

using namespace Norwend::Zoz;

void UINorwendBodyInfo::Open() {
    WindowBase::Open();
    // Done before the early return below, so the inventory starts closed even if there is nothing
    // to show.
    UIUtility::SetActive(inventory, false);
    const auto self = Norwend::Models::TheField::Self();
    const auto body = FieldNorwends::NorwendBodyInfo();
    // Without a player, level or body the window stays open, but Set is not called and its
    // contents are left as they were.
    if (!self || !self->NorwendLevelData || !body || !body->Data)
        return;
    Parts parts;
    // A fitted part whose code has no row in the table is left out of the list and so of the
    // totals.
    for (const auto& fitted : self->NorwendInfo.equipparts)
        if (const auto part = NorwendPartsTableHelper::GetItem(fitted.code))
            parts.push_back(part);
    Set(*body->Data, *self->NorwendLevelData, parts);
}

void UINorwendBodyInfo::AddRow(Template<UINorwendPartsInfoListItem>& row, const std::string& text,
                               std::uint64_t value) {
    auto& added = *UIUtility::Instantiate(paramGrid, row);
    added.Set(text, AmountText(value));
    UIUtility::SetActive(added, true);
    rows_.emplace_back(added);
}

void UINorwendBodyInfo::Set(const NorwendData::NorwendTableData& bodyData,
                            const NorwendData::NorwendLevelTableData& levelData, const Parts& partsList) {
    nameLabel->text = bodyData.name.Str();
    descriptionLabel->text = bodyData.description.Str();
    lvLabel->text = std::to_string(levelData.level);
    norwendIcon->Setup(bodyData);
    // Both lists must be emptied together, since statusList refers to rows that are deleted here
    // and ShowDetails would still reach for them.
    UIUtility::DeleteObjects(rows_);
    statusList.clear();
    const auto add = [&](const char* text, auto ofLevel, auto ofPart) {
        const auto addShare = [&](const std::string& name, std::uint32_t value) {
            // A share of 0 gets no row, whereas the total is shown even at 0.
            if (!value)
                return;
            AddRow(individualParamObj, name, value);
            // Relies on AddRow having just appended its row, so the last entry is the one for this
            // share.
            statusList.push_back(rows_.back());
        };
        // Summed in 64 bits, as the shares are 32-bit values. A level with 1000 and parts with
        // 200, 0 and 50 give a total row of 1250, followed by rows for 1000, 200 and 50.
        std::uint64_t total = levelData.*ofLevel;
        for (const auto& part : partsList)
            total += (*part).*ofPart;
        AddRow(totalParamObj, TextOf(text), total);
        addShare(TextOf("DIC_NORWEND_BODY_NAME"), levelData.*ofLevel);
        for (const auto& part : partsList)
            addShare(part->name.Str(), (*part).*ofPart);
    };
    using Level = NorwendData::NorwendLevelTableData;
    using Part = NorwendData::NorwendPartsData;
    add("DIC_PARAM_HP", &Level::hp, &Part::hp);
    add("DIC_PARAM_PHYSICS_ATTACK", &Level::physicsAttack, &Part::physicsAttack);
    add("DIC_PARAM_MAGIC_ATTACK", &Level::magicAttack, &Part::magicAttack);
    add("DIC_PARAM_PHYSICS_DEFENSE", &Level::physicsDefense, &Part::physicsDefense);
    add("DIC_PARAM_MAGIC_DEFENSE", &Level::magicDefense, &Part::magicDefense);
    // AddRow leaves each row active, so the details have to be hidden once all are built.
    isShow = false;
    ShowDetails();
}

void UINorwendBodyInfo::ShowDetailParam() {
    isShow = !isShow;
    ShowDetails();
}
void UINorwendBodyInfo::ShowDetails() {
    for (const auto& row : statusList)
        UIUtility::SetActive(row, isShow);
}

void UINorwendBodyInfo::OnClickInventory() {
    inventory->CreateNorwendBodyListView();
}
void UINorwendBodyInfo::OnClickClose() {
    // Closing goes one step at a time: an open inventory is closed first, and only the next call
    // closes the window.
    if (inventory && inventory->GetObject().IsActive())
        inventory->OnClickClose();
    else
        Close();
}
