#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UICharacterCellBase;
class UIRequirementItemCell;

// One step of a character's evolution: what it is then, and what the way there costs.
class UIEvolutionInfoCell : public NorwendBehaviour {
public:
    Bound<UICharacterCellBase> characterCell{"characterCell"};
    Bound<SceneObject> mutationButton{"mutationButton"};  // it may turn into somebody else
    BoundList<UIRequirementItemCell> cells{"cells", 5};   // the materials

    void SetUp(const NorwendData::CharacterData& character, Ptr<const NorwendData::CharacterData> before);

private:
    void SetMaterialCell(std::uint32_t costCode);
    void OnTapMutationButton();
    Handler onTapMutation_{"OnTapMutationButton", this, &UIEvolutionInfoCell::OnTapMutationButton, Absent};
    Ptr<const NorwendData::CharacterData> character_;
};

// How a character evolves, from its lowest rarity on.
class UIEvolutionInfomation : public WindowBase {
public:
    void SetUp(std::uint64_t baseCode);
    void Close() override;

private:
    void OnClickClose() { Close(); }
    Bound<Label> headerLabel{"headerLabel"};
    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEvolutionInfoCell> tableCell{"tableCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEvolutionInfomation::OnClickClose};
    std::vector<Ref<UIEvolutionInfoCell>> cells_;
};
