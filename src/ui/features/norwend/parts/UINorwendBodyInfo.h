#pragma once
#include "NorwendValues.h"
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;
class UINorwendBodyInventory;

// What the Norwend can take and deal out, and on demand what of that each of its parts adds.
class UINorwendBodyInfo : public WindowBase {
public:
    using Parts = std::vector<Ptr<const NorwendData::NorwendPartsData>>;
    void Open() override;  // with the player's own
    void Set(const NorwendData::NorwendTableData& bodyData, const NorwendData::NorwendLevelTableData& levelData,
             const Parts& partsList);

private:
    void AddRow(Template<UINorwendPartsInfoListItem>& row, const std::string& text, std::uint64_t value);
    void ShowDetailParam();
    void ShowDetails();
    void OnClickInventory();
    void OnClickClose();

    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"}, lvLabel{"lvLabel"};
    Bound<UIItemDataIcon> norwendIcon{"norwendIcon"};
    Bound<SceneObject> paramGrid{"paramGrid"};
    Template<UINorwendPartsInfoListItem> totalParamObj{"totalParamObj"}, individualParamObj{"individualParamObj"};
    Bound<UINorwendBodyInventory> inventory{"inventory", Absent};
    Handler onDetails_{"ShowDetailParam", this, &UINorwendBodyInfo::ShowDetailParam, Absent},
        onInventory_{"OnClickInventory", this, &UINorwendBodyInfo::OnClickInventory, Absent};
    BackHandler onClose_{"OnClickClose", this, &UINorwendBodyInfo::OnClickClose};

    std::vector<Ref<UINorwendPartsInfoListItem>> rows_, statusList;  // all, and those of single parts
    bool isShow = false;
};
