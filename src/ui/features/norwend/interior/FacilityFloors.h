#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "FacilityEditPart.h"
#include "FacilityGrid.h"
#include "FacilityObjectData.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class Label;
class TweenScale;
class UIModelLoader;
class UINorwendFacilityBoardsInfo;

namespace NorwendData {
struct NorwendLevelTableData;
struct NorwendModelTableData;
}  // namespace NorwendData

// The floors of the Norwend, as many as its level has, and the facilities on the one that is shown.
class FacilityFloors : public FacilityEditPart {
public:
    static constexpr std::uint32_t BeastFloorNumber = 10;
    using Facility = FacilityObjectData;
    using Records = std::vector<Facility::Record>;

    std::uint32_t displayFloor = 1;
    FacilityGrid Grid;
    std::vector<Ref<Facility>> ObjectInstallList;  // on the shown floor, but what is being moved
    Bound<TweenScale> facilityObjectSelectTweenScale{"facilityObjectSelectTweenScale"};

    bool UpdateRequiredNorwendData();  // false: the field doesn't know the Norwend
    Ptr<const NorwendData::NorwendLevelTableData> NorwendLevelData() const { return level_; }
    std::optional<std::uint32_t> LevelThatOpens(const FacilityBlockData& block) const;  // none: never
    void ShowFloor();                                                                   // anew
    void ChangeFloor(std::uint32_t floor);
    void ChangeFloorToFacilityExist(std::uint32_t serial);
    void UpdateFacilityList();
    Facility* Find(std::uint32_t serial) const;            // on whichever floor it was seen
    Facility* FindInstalled(std::uint32_t serial) const;   // on this floor
    Facility* FindByKind(std::uint32_t effectType) const;  // the first on this floor
    Facility* FindByCollider(const Collider* touched) const;
    Facility* FindByName(Vector2 pixels) const;                       // whose name is read there on the screen
    Facility& MakeFacility(std::uint32_t serial, UIModelView& view);  // or the one that there is
    void Clear();

private:
    void OnWake() override;
    void OnHidden() override { askedModels_.clear(); }  // what is on its way won't come
    void OnFrame() override;
    void OnRemoved() override { Clear(); }
    void OnGround();
    void LoadModel(Facility& facility);
    void ArrangeNames() const;
    void NameBoards();
    void OnFacilityLoadEnd(std::uint32_t serial, SceneObject* model, Component* motionController);
    void UpdateFloorInfo();
    void TellOfStoredMap();
    bool IsPlaceable(const Facility::Record& record, std::set<std::uint32_t>& seen);
    void OnClickUpFloor() { ChangeFloor(displayFloor + 1); }
    void OnClickDownFloor() { ChangeFloor(displayFloor > 1 ? displayFloor - 1 : 1); }

    Bound<Label> floorLabel{"floorLabel"};
    Bound<SceneObject> upFloorButton{"upFloorButton"}, downFloorButton{"downFloorButton"},
        carryUpButton{"carryUpButton"}, carryDownButton{"carryDownButton"};  // the same while something is moved
    Bound<TweenScale> facilityObjectCanEvolutionTweenScale{"facilityObjectCanEvolutionTweenScale"};
    Bound<SceneObject> ObjectPartsUIRoot{"ObjectPartsUIRoot"};
    Template<UINorwendFacilityObjectPartsInfo> ObjectPartsTemplate{"ObjectPartsTemplate"};
    Template<UINorwendFacilityBoardsInfo> BoardsTemplate{"BoardsTemplate"};
    CellList<UINorwendFacilityBoardsInfo> boards_;  // one for each level that opens some squares

    using Floors = NorwendData::Map<std::uint32_t, FacilityGrid::Rows>;
    Floors norwendFloorData_;
    Ptr<const NorwendData::NorwendLevelTableData> level_;
    Ptr<const NorwendData::NorwendModelTableData> model_;
    std::map<std::uint32_t, std::unique_ptr<Facility>> ObjectDataDic;  // all that were seen, by serial
    std::set<std::uint32_t> reported_;                                 // that can't be shown
    Ref<UIModelLoader> facilityModelLoader_;
    std::map<std::uint32_t, std::uint32_t> askedModels_;  // by the serial of who needs them

    Handler onClickUpFloor_{"OnClickUpFloor", this, &FacilityFloors::OnClickUpFloor};
    Handler onClickDownFloor_{"OnClickDownFloor", this, &FacilityFloors::OnClickDownFloor};
};
