/*
 * Shows an accessory in the same way for several windows. Setup and SetupWithNumber share Show,
 * which remembers the accessory and fills icon, name and abilities; the first then adds the
 * wearer, the second a number. ShowDetail opens the detail window for what Show remembered, so one
 * of the two has to run before it.
 */
#include "UIAccessoryCommonInfo.h"

#include "UIAccessoryAbilityList.h"
#include "UIAccessoryDetailWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IconData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using NorwendData::OrEmpty;

COMPONENT(UIAccessoryCommonInfo);

// Static, so that windows with an icon of their own can use it without this component.
void UIAccessoryCommonInfo::ShowIcon(UIItemDataIcon& icon, const AccessoryInventoryInfo& info) {
    icon.ShowLevel = true;
    icon.SetupWithLevel(OrEmpty(info.Data()), static_cast<int>(info.Level()));
}
void UIAccessoryCommonInfo::Show(const Accessory& info) {
    accessoryInventoryInfo = info;
    abilityList->Setup(info->Abilities);
    ShowIcon(*icon, *info);
    UIUtility::SetLabelText(nameLabel, OrEmpty(info->Data()).name);
}
void UIAccessoryCommonInfo::Setup(const Accessory& info) {
    Show(info);
    const auto wearer = ItemInventoryModel::Get().GetCharacterFromSerial(info->EquippedCharacterSerial);
    // Nobody may wear it, and the wearer may lack his data; either way no owner icon is made.
    const auto person =
        wearer && wearer->Data ? Norwend::Zoz::PersonTableHelper::GetPersonData(wearer->Data->personCode) : nullptr;
    if (person && person->battleIcon)
        icon->CreateOwnerIcon(person->battleIcon->type, person->battleIcon->code);
}
// The wearer isn't looked up here.
void UIAccessoryCommonInfo::SetupWithNumber(const Accessory& info, int number) {
    Show(info);
    icon->ShowSelectNumber = true;
    icon->SetupSelectNumber(number);
}
void UIAccessoryCommonInfo::ShowDetail() {
    UIAccessoryDetailWindow::Create(accessoryInventoryInfo);
}
