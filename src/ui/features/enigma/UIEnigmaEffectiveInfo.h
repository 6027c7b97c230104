#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/widgets/CellList.h"

class Label;
class UIIcon;
class UIItemDataIcon;

// A passive effect: good or bad for whoever has it.
class UIEnigmaBuffCell : public NorwendBehaviour {
public:
    bool Setup(std::uint32_t skillCode);  // false, and nothing changes, for an unknown one

private:
    Bound<UIIcon> buffIcon{"buffIcon"};
    Bound<Label> buffNameLabel{"buffNameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<SceneObject> arrowUp{"arrowUp"}, arrowDown{"arrowDown"};
    Setting<Color> buffTextColor{"buffTextColor", Color::White()}, debuffTextColor{"debuffTextColor", Color::White()};
};

// What counts in an Enigma: who earns more there, and which effects each side has.
class UIEnigmaEffectiveInfo : public NorwendBehaviour {
public:
    using Codes = std::vector<std::uint32_t>;
    void Setup(std::uint32_t enigmaCode, const Codes& allyPassiveCodeList, const Codes& enemyPassiveCodeList);

private:
    void SetScoreUpCharacter(std::uint32_t enigmaCode);

    Bound<SceneObject> scoreUpCharacterTable{"scoreUpCharacterTable"}, allyPassiveTable{"allyPassiveTable"},
        enemyPassiveTable{"enemyPassiveTable"}, scoreUpRoot{"scoreUpRoot"}, allyRoot{"allyRoot"},
        enemyRoot{"enemyRoot"};  // with their headings
    Template<UIItemDataIcon> scoreUpCharacterIcon{"scoreUpCharacterIcon"};
    Template<UIEnigmaBuffCell> passiveCellBase{"passiveCellBase"};
    CellList<UIItemDataIcon> scoreUpCharaIconList;
    CellList<UIEnigmaBuffCell> allyPassiveCellList, enemyPassiveCellList;
};
