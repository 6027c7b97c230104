#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class ColosseumObjectData;
class Label;

// Somebody in a battle of cards: what the tables make of him, and what the battle knows.
class UIColosseumCharacterCell : public NorwendBehaviour {
public:
    void Setup(const ColosseumObjectData& data, bool isOnMap);

    // What passive skills add to attack, magic attack, defence and magic defence, in percent.
    using Rates = std::array<double, 4>;
    static Rates CalcPassiveStatusRates(const NorwendData::CharacterData& character);
    static std::string PassiveText(std::int64_t gain, double rate);

private:
    void ShowPlace(const ColosseumObjectData& data);
    Bound<Label> nameLabel{"nameLabel"}, equipmentLabel{"equipmentLabel"}, hpLabel{"hpLabel"}, placeLabel{"placeLabel"},
        resistLabel{"resistLabel"}, stateLabel{"stateLabel"};
    BoundList<Label> statusLabels{"statusLabels", 4};  // in the order of the rates
};

// Shows developers everybody in a battle of cards, by team: the cards, or those who stand on the map.
class UIColosseumCharacterStatusWindow : public WindowBase {
private:
    using Me = UIColosseumCharacterStatusWindow;
    void OnShown() override;
    void Reload();
    void OnClickClose() { Close(); }

    BoundList<class Toggle> displayTypes{"displayTypes", 2};  // cards, the map
    BoundList<class Toggle> filters{"filters", 3};            // all, own team, enemies
    Bound<Label> gameTimerLabel{"gameTimerLabel"};
    BoundList<SceneObject> teams{"teams", 2}, rows{"rows", 2};  // the player's, the other one
    Template<UIColosseumCharacterCell> cell{"cell"};
    Handler onClickReload_{"OnClickReload", this, &Me::Reload}, onChangeType_{"OnChangeDisplayType", this, &Me::Reload},
        onChangeFilter_{"OnChangeDisplayFilter", this, &Me::Reload};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    CellList<UIColosseumCharacterCell> cells_[2];
};

// The way to it out of a battle of cards.
class UIDebugColosseumMenu : public NorwendBehaviour {
private:
    void OnFrame() override;
    void OnRemoved() override;
    void OnClickChatactersStatus();
    Bound<SceneObject> buttons{"buttons"};  // while developers have their display on, or there is no server
    Handler onClickStatus_{"OnClickChatactersStatus", this, &UIDebugColosseumMenu::OnClickChatactersStatus};
};
