/*
 * Declares a scrolling list of log entries and the cell that draws one of them. The list makes its
 * cells from cellTemplate and keeps them in tableCells, while the cell binds its own labels and
 * icons by name.
 */
#pragma once
#include "ui/widgets/CellList.h"

class Label;
class ScrollView;
class Sprite;
class UIIcon;

namespace Norwend::Models {
struct EnigmaHistoryLogData;
}

class UIEnigmaHistoryLogCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::EnigmaHistoryLogData& log, std::uint32_t enigmaCode);

private:
    Bound<Label> textLabel{"textLabel"}, nameLabel{"nameLabel"}, timeLabel{"timeLabel"}, scoreLabel{"scoreLabel"};
    // Setup switches on exactly one of accountIcon and logIconSprite.
    Bound<UIIcon> accountIcon{"accountIcon"};
    Bound<Sprite> logIconSprite{"logIconSprite"};
};

// What has happened in an Enigma up to an entry; the last lines of it.
class UIEnigmaHistoryLog : public NorwendBehaviour {
public:
    void ShowHistoryLog(std::uint32_t enigmaCode, std::uint32_t index, std::uint32_t accountid);

private:
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> table{"table"};
    Template<UIEnigmaHistoryLogCell> cellTemplate{"cellTemplate"};
    // The greatest number of entries shown at once; 50 unless set otherwise.
    Setting<int> displayCount{"displayCount", 50};
    CellList<UIEnigmaHistoryLogCell> tableCells;
};
