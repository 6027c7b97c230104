#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class Label;
class ScrollView;
class Toggle;
class UIHonorCell;
class UIItemDataIcon;

// What lies over UIBoxLotteryWindow when the player wants to know more.

// A line of a box: a thing, and how often it is in there.
class UIBoxLotteryLineupCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::BoxLotteryItemData& line, const std::string& boxTitle, const std::string& boxText);

private:
    Bound<UIItemDataIcon> icoItem{"icoItem"};
    Bound<Label> labName{"labName"}, labCount{"labCount"}, labBoxTitle{"labBoxTitle"}, labBox{"labBox"};
};

// All lines of a box: the featured ones, and the others.
class UIBoxLotteryLineup : public NorwendBehaviour {
public:
    using Lines = NorwendData::List<NorwendData::BoxLotteryItemData>;
    using Counts = std::map<std::uint32_t, std::uint32_t>;  // what is left, by the line's code
    void ShowLeft(const std::string& title, const Lines& lines, const Counts& left);
    void ShowFull(const Lines& lines);

private:
    struct Group {
        std::vector<Ptr<const NorwendData::BoxLotteryItemData>> lines;
        std::uint32_t all = 0, left = 0;
    };
    void Show(const Lines& lines, const Counts* left);

    Bound<Label> titleLabel{"titleLabel", Absent}, pickInfo{"pickInfo"}, normalInfo{"normalInfo"};
    Bound<SceneObject> pickRoot{"pickRoot"}, normalRoot{"normalRoot"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIBoxLotteryLineupCell> cell{"cell"};
    CellList<UIBoxLotteryLineupCell> picks_, normals_;
};

// The full boxes of a chain, each behind a tab.
class UIBoxLotteryAllLineup : public NorwendBehaviour {
public:
    using Boxes = NorwendData::List<NorwendData::BoxLotteryData>;
    void Show(const Boxes& boxes);

private:
    void OnChangeTab();
    Bound<UIBoxLotteryLineup> lineup{"lineup"};
    BoundList<Toggle> tabs{"tabs", 6};
    Handler onChangeTab_{"OnChangeTab", this, &UIBoxLotteryAllLineup::OnChangeTab};
    std::vector<UIBoxLotteryLineup::Lines> chain_;
    std::uint32_t first_ = 0;  // of the boxes that were shown last
};

// What the player gets for going on to the next box.
class UIBoxLotteryResetBonusCell : public NorwendBehaviour {
public:
    void Initialize(const NorwendData::BoxLotteryBonusData& bonus);

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<UIHonorCell> title{"title"};
    Bound<Label> labDescription{"labDescription"}, labItemCount{"labItemCount"};
};
class UIBoxLotteryResetBonus : public NorwendBehaviour {
public:
    void Show(const UIBoxLotteryAllLineup::Boxes& boxes);

private:
    Bound<SceneObject> grid{"grid"}, emptyLabel{"emptyLabel"};
    Template<UIBoxLotteryResetBonusCell> cell{"cell"};
    CellList<UIBoxLotteryResetBonusCell> cells_;
};
