#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIAbilityBasicInfo;
class UIBalloon;
class UIColosseumTeamFormationCell;
class UIElementIcon;
class UIHeightTypeIcon;
class UIItemDataIcon;
class UIResistIcon;
class UIRollIcon;
class UISkillInfo;
class UISkillInfoCell;

namespace NorwendData {
struct ParameterLimit;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
struct CharacterParameterInfo;
}  // namespace Norwend::Models

// A character of any player, to look at.
class UICharacterInfoWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<UIColosseumTeamFormationCell> characterCell{"characterCell"};
    Bound<Label> nameLabel{"nameLabel"}, bpLabel{"bpLabel"};
    Bound<UIRollIcon> roleIcon{"roleIcon"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIHeightTypeIcon> heightTypeIcon{"heightTypeIcon"};
    BoundList<UIResistIcon> resistIcons{"resistIcons", 4};
    Bound<UIBalloon> iconMeaning{"iconMeaning", Absent};
    Bound<Table> basicStatsTable{"basicStatsTable"};
    Bound<ScrollView> statsScroll{"statsScroll"};
    Template<UIAbilityBasicInfo> abilityBasicInfo{"abilityBasicInfo"};
    Template<UISkillInfo> skillInfoBase{"skillInfoBase"};
    Bound<SceneObject> skillInfoParentObj{"skillInfoParentObj", Absent};
    Bound<UIItemDataIcon> equipIconRight{"equipIconRight"}, equipIconLeft{"equipIconLeft"};

    void SetCharacter(const Shared<Character>& characterInfo, bool isMasterName);
    // As strong as a battle allows.
    void SetCharacter(const Shared<Character>& characterInfo, const NorwendData::ParameterLimit& limit);

private:
    using Parameters = Norwend::Models::CharacterParameterInfo;
    void Show(const Shared<Character>& characterInfo, const std::string& name, const Parameters* limit);
    void ShowIcons(const Character& character);
    void ShowStats(const Character& character, const Parameters* limit);
    void ShowSkills(const Character& character);
    void ShowEquipment(const Character& character);
    void OnSkillCells(const std::vector<Ref<UISkillInfoCell>>& cells);
    void OnWake() override;
    void OnFrame() override;
    void OnDragStats();
    void OnClickClose();
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterInfoWindow::OnClickClose};

    CellList<UIAbilityBasicInfo> values_;
    Ref<UISkillInfo> skillInfo_;
    std::shared_ptr<const void> currentSkillData_;  // what the panel shows
};
