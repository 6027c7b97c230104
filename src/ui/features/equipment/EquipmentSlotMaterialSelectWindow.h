#pragma once
#include "SlotEnhanceNeeds.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// A piece that can be spent.
class EquipmentCheckCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> checkedWidget{"checkedWidget"}, filterSprite{"filterSprite"};
    Callback<> onClick;
    std::size_t index = 0;  // of the piece that it shows

    void Setup(const NorwendData::ItemData& equipment, bool isCheck, bool isEnable);

private:
    void OnClickCell() { onClick(); }
    Handler callOnClick_{"OnClickCell", this, &EquipmentCheckCell::OnClickCell};
};

// Chooses the pieces that a place for equipment takes, one by one, as many of each rarity as it needs. Whatever was
// chosen is still so the next time, unless something else is needed by then.
class EquipmentSlotMaterialSelectWindow : public WindowBase {
public:
    using Equipments = std::vector<Shared<Norwend::Models::EquipmentInventoryInfo>>;
    struct RequireMaterial {
        Bound<UIItemDataIcon> icon{"icon"};
        Bound<Label> requireLabel{"requireLabel"};
    };
    GroupList<RequireMaterial, 3> materials{"materials"};  // by rarity
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> noEquipmentLabel{"noEquipmentLabel"};
    Template<EquipmentCheckCell> cellTemplate{"cellTemplate"};
    Callback<const Equipments&> OnClickConfirmEvent;  // each kind once, with how many of it

    void Setup(std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level, std::uint32_t targetLevel,
               bool shouldForceRefresh);

private:
    struct Provider {  // one for each piece
        Ptr<const NorwendData::ItemData> item;
        bool isSelected = false;
    };
    using Choice = std::tuple<std::uint64_t, std::uint32_t, std::uint32_t, std::uint32_t>;

    void ShowCell(EquipmentCheckCell& cell, std::size_t index);
    void OnClickCell(std::size_t index);
    void ShowRequirements();
    std::uint32_t SelectedOf(std::int32_t rarity) const;
    void OnClickConfirm();
    void OnClickCancel();
    Handler onClickConfirm_{"OnClickConfirm", this, &EquipmentSlotMaterialSelectWindow::OnClickConfirm};
    BackHandler onClickCancel_{"OnClickCancel", this, &EquipmentSlotMaterialSelectWindow::OnClickCancel};

    TableRows<std::size_t, EquipmentCheckCell> rows_;
    std::vector<Provider> list_, listStash_;
    Choice choice_;  // what the list is for
    SlotEnhanceNeeds needs_;
};
