#pragma once
#include <array>
#include <optional>

#include "engine/Callback.h"
#include "models/smithing/EquipSmithingInfos.h"
#include "ui/features/smithing/UISmithingMaterials.h"

class UICampaignBand;
class UIItemDataIcon;

// A kind of material that an order takes: how many the player has chosen for it, and what they are worth. Where the
// smithy chooses by itself, it shows up to which rarity.
class UIEquipSmithingSelectMaterialTypeCell : public UISmithingMaterialIcon {
public:
    using Materials = std::vector<Norwend::Models::MaterialAmountInfo>;
    std::optional<Norwend::Models::EquipSmithingMaterialInfo> MaterialInfo;
    Materials SelectedMaterialInfoList;
    Callback<UIEquipSmithingSelectMaterialTypeCell&> onClick;

    void SetupBaseInfo(const Norwend::Models::EquipSmithingMaterialInfo& materialInfo);
    void SetupMaterial(const Materials& materials);
    void SetupUIAsDuplicateMode();
    std::uint32_t MaterialPoint() const;
    bool IsFilled() const;

private:
    void ShowRarity(bool isRarity);
    std::uint32_t CurrentCount() const;
    void OnClickCell() { onClick(*this); }
    Bound<SceneObject> chosenRoot{"chosenRoot"}, rarityRoot{"rarityRoot"};
    Bound<Label> pointLabel{"pointLabel"}, rarityLabel{"rarityLabel"};
    Handler onClickCell_{"OnClickCell", this, &UIEquipSmithingSelectMaterialTypeCell::OnClickCell, Absent};
};

// Two things of one rarity that a smith can make, and how likely that is.
class UIEquipSmithingEquipmentCell : public NorwendBehaviour {
public:
    using Item = Ptr<const NorwendData::ItemData>;
    void Setup(const std::array<Item, 2>& items);  // null: none
    void SetRate(float rate);

private:
    BoundList<UIItemDataIcon> positions{"positions", 2};
    BoundList<Label> nameLabels{"nameLabels", 0};
    Bound<Label> rateLabel{"rateLabel", Absent};
};

// A campaign that lends the smithy a higher level.
struct SmithingCampaign {
    static std::uint32_t Show(UICampaignBand& band);  // its code; 0 without one
};
