#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class Label;
class ProgressBar;
class UIElementIcon;
class UIItemDataIcon;

namespace Norwend::Models {
class CharacterInventoryInfo;
}
namespace Norwend::Zoz {
struct PlayerPrefsFormationData;
struct TowerStructData;
}  // namespace Norwend::Zoz

// What the windows of a tower show of one of its floors.
using TowerFloor = Ptr<const NorwendData::TowerFloorData>;
const Norwend::Zoz::TowerStructData* CurrentTower();  // as the player stands there; null: he is at none

// Somebody who waits on a floor, with what he has left of his health: 0 to 1.
struct TowerEnemy {
    Ptr<const NorwendData::MobData> mob;
    float hp = 1;
};
std::vector<TowerEnemy> TowerEnemiesOf(const NorwendData::TowerFloorData& floor,
                                       const std::vector<float>& currentEnemyHp);  // percent, of the next floor's

class UITowerFloorDetailCharacterCell : public NorwendBehaviour {
public:
    void SetUp(const TowerEnemy& enemy, bool displayHp, std::uint32_t level);
    // One of the player's team, with an arrow where the rules of that battle change his values.
    void SetUp(const Shared<Norwend::Models::CharacterInventoryInfo>& character, bool displayHp, float hp,
               std::uint32_t battleCode);

private:
    void Show(const std::string& name, std::uint32_t attribute, bool displayHp, float hp);
    void OnClickConditionResistInfo();

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<ProgressBar> hpBar{"hpBar"};
    Bound<SceneObject> hpPart{"hpPart"}, fallenObject{"fallenObject"}, resistButton{"resistButton"};
    Handler onClickResist_{"OnClickConditionResistInfo", this,
                           &UITowerFloorDetailCharacterCell::OnClickConditionResistInfo};
    Ptr<const NorwendData::MobData> mob_;
    std::uint32_t level_ = 0;
};

class UITowerMobGrid : public NorwendBehaviour {
public:
    void SetUp(const NorwendData::TowerFloorData& floor, const std::vector<float>& currentEnemyHp);

private:
    Bound<SceneObject> grid{"grid"};
    Template<UITowerFloorDetailCharacterCell> cellTemplate{"cellTemplate"};
    CellList<UITowerFloorDetailCharacterCell> cells_;
};

class UITowerPlayerGrid : public NorwendBehaviour {
public:
    void SetUp(const Norwend::Zoz::PlayerPrefsFormationData& formation, std::uint32_t battleCode);

private:
    Bound<SceneObject> grid{"grid"};
    Template<UITowerFloorDetailCharacterCell> cellTemplate{"cellTemplate"};
    CellList<UITowerFloorDetailCharacterCell> cells_;
};

// What a floor brings: the first time, or each time after that.
class UITowerRewardGrid : public NorwendBehaviour {
public:
    void SetUp(std::uint32_t towerCode, std::uint32_t floor, bool isRetryReward);

private:
    Bound<SceneObject> grid{"grid"}, emptyLabel{"emptyLabel", Absent};
    Template<UIItemDataIcon> cellTemplate{"cellTemplate"};
    CellList<UIItemDataIcon> cells_;
};
