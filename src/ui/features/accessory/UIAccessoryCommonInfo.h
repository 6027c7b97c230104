#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/accessory/AccessoryInventoryInfo.h"

class Label;
class UIAccessoryAbilityList;
class UIItemDataIcon;

// How every window shows an accessory: its icon with its level and wearer, its name and its abilities.
class UIAccessoryCommonInfo : public NorwendBehaviour {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    Accessory accessoryInventoryInfo;

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<UIAccessoryAbilityList> abilityList{"abilityList"};

    void Setup(const Accessory& info);
    void SetupWithNumber(const Accessory& info, int number);  // its place among those that are chosen
    void ShowDetail();
    static void ShowIcon(UIItemDataIcon& icon, const Norwend::Models::AccessoryInventoryInfo& info);  // with its level

private:
    void Show(const Accessory& info);
    Bound<Label> nameLabel{"nameLabel", Absent};
    Handler showDetail_{"ShowDetail", this, &UIAccessoryCommonInfo::ShowDetail, Absent};
};
