#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;
class UISphereGrowth;

// A growth sphere among those of the player: what it raises, and whether this character may use it.
class UIZuzeRevovaInventoryCell : public NorwendBehaviour {
public:
    using Item = NorwendData::StackItem;
    using Effect = Ptr<const NorwendData::ZuzeRevovaEffectData>;
    void Setup(const Item& item, Effect data, bool isEnable, bool isSelected, const Callback<>& onClickCell);

private:
    void SetupAbilities(Effect data);
    void OnClickCell() { onClickCell_(); }

    Bound<Label> itemNameLabel{"itemNameLabel"}, possessionCountLabel{"possessionCountLabel"},
        descriptionLabel{"descriptionLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<SceneObject> selectMark{"selectMark"}, disableMask{"disableMask"};
    BoundList<Label> abilityLabels{"abilityLabels", 6};  // rarity, level, skills, equipment, auxiliaries, limit breaks
    Handler onClick_{"OnClickCell", this, &UIZuzeRevovaInventoryCell::OnClickCell};
    Callback<> onClickCell_;
};

// Growth spheres, for one character: it shows what each would make of him.
class UIZuzeRevovaTopWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& characterInfo);

private:
    struct Sphere {
        Ptr<const NorwendData::StackItem> item;
        UIZuzeRevovaInventoryCell::Effect effectData;
    };
    bool IsUsable(const Sphere& sphere) const;
    void SetupTableData(bool fromStart);
    void OnClickCell(const Sphere& sphere);
    void OnClickUse();
    void OnClickHelp();
    void OnClickClose() { Close(); }

    Bound<Label> characterNameLabel{"characterNameLabel"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<UISphereGrowth> growth{"growth"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIZuzeRevovaInventoryCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> emptyLabel{"emptyLabel"}, hintLabel{"hintLabel"};
    Bound<Button> useButton{"useButton"};
    Setting<std::string> helpPageUri{"helpPageUri"};
    Handler onClickUse_{"OnClickUse", this, &UIZuzeRevovaTopWindow::OnClickUse, Absent},
        onClickHelp_{"OnClickHelp", this, &UIZuzeRevovaTopWindow::OnClickHelp, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIZuzeRevovaTopWindow::OnClickClose};

    Shared<Character> selectedCharacter_;
    Sphere selected_;
    TableRows<Sphere, UIZuzeRevovaInventoryCell> rows_;
};
