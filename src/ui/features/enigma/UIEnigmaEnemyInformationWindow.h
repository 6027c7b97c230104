/*
 * Declares the window with an Enigma's enemies and the cell for one of them. A cell keeps its
 * enemy and text, and passes both to the window through a callback, so it needs no knowledge of
 * the window. SetUp has to run before a cell can be selected.
 */
#pragma once
#include "engine/Callback.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Toggle;
class UIElementIcon;
class UIItemDataIcon;

class UIEnigmaEnemyInformationCell : public NorwendBehaviour {
public:
    Callback<const NorwendData::MobData&, const std::string&> OnUpdateInformation;  // who is chosen, and about him
    // The enemy must not be null, as its icon, attribute and name are read directly.
    void SetUp(Ptr<const NorwendData::MobData> mob, const std::string& description);
    void SelectCell();

private:
    void OnChange();
    void OnClickConditionResistInfo();

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Toggle> toggle{"toggle"};
    Handler onChange_{"OnChange", this, &UIEnigmaEnemyInformationCell::OnChange},
        onClickConditionResistInfo_{"OnClickConditionResistInfo", this,
                                    &UIEnigmaEnemyInformationCell::OnClickConditionResistInfo};
    // Null until SetUp; selecting a cell follows this pointer without a check.
    Ptr<const NorwendData::MobData> mob_;
    std::string description;
};

// Who waits in an Enigma.
class UIEnigmaEnemyInformationWindow : public WindowBase {
public:
    void SetUp(std::uint32_t enigmaCode);

private:
    // Receives the choice from the cells and writes it into the two labels they share.
    void OnUpdateInformation(const NorwendData::MobData& mob, const std::string& description);
    void OnClickClose() { Close(); }

    Bound<SceneObject> table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEnigmaEnemyInformationCell> cellBase{"cellBase"};
    Bound<Label> titleLabel{"titleLabel"}, nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaEnemyInformationWindow::OnClickClose};
    CellList<UIEnigmaEnemyInformationCell> createdCellList;
};
