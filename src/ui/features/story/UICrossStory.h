#pragma once
#include "engine/Callback.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/TableRows.h"

class Label;
class RaceTabs;
class Sprite;
class Table;
class UIItemDataIcon;

// A hero with stories that he shares with others, or one of these.
class UICharacterCrossStoryCell : public NorwendBehaviour {
public:
    using Hero = Shared<Norwend::Models::CharacterLibraryData>;
    using Stories = Norwend::Zoz::Rows<NorwendData::CharacterStoryData>;
    Callback<> ShowCrossStoryDetail;
    // `isStep`: it leads on to the next one.
    void InitializeCell(const Hero& hero, const Stories& stories, const std::string& name, bool isStep = false);

private:
    void OnShown() override;
    void ShowMarks();
    void OnUpdateCheckedStory() { ShowMarks(); }
    void OnTapCell() { ShowCrossStoryDetail(); }

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> unknownIcon{"unknownIcon"}, disabledMask{"disabledMask"}, newMark{"newMark"}, arrow{"arrow"};
    Bound<Sprite> lockImage{"lockImage"};
    Handler onTapCell_{"OnTapCell", this, &UICharacterCrossStoryCell::OnTapCell, Absent};
    Stories stories_;
};

// Stories that belong together: told one by one, or one that goes on in several steps.
class UICrossStorySeries : public NorwendBehaviour {
public:
    void SetUp(const UICharacterCrossStoryCell::Hero& hero, const UICharacterCrossStoryCell::Stories& stories);

private:
    Bound<Label> title{"title"};
    Bound<Table> table{"table"};
    Template<UICharacterCrossStoryCell> storyCell{"storyCell"};
    CellList<UICharacterCrossStoryCell> cells_;
};

// The heroes with their shared stories: all of a people, or those of one hero.
class UICrossStory : public NorwendBehaviour {
public:
    using Hero = UICharacterCrossStoryCell::Hero;
    Callback<Ptr<const NorwendData::CharacterData>> OnChangeSelectCharacterData;  // null: all of a people are listed
    void Open(const NorwendData::CharacterData& hero);

private:
    void OnShown() override;
    void ShowHeroCharacterLibrary() { ShowHeroes(true); }
    void ShowHeroes(bool fromStart);
    void OpenDetail(const Hero& hero);
    void UpdateSpeciesBadge();
    void OnUpdateCheckedStory() { UpdateSpeciesBadge(); }
    void OnClickBack() { ShowHeroes(false); }

    Bound<RaceTabs> races{"races"};
    Bound<SceneObject> heroList{"heroList"}, storyList{"storyList"};
    Bound<CarouselTableView> crossTable{"crossTable"};
    Template<UICharacterCrossStoryCell> heroCell{"heroCell"};
    Bound<Label> characterLabel{"characterLabel"};
    Bound<Table> seriesTable{"seriesTable"};
    Template<UICrossStorySeries> crossStorySeries{"crossStorySeries"};
    Handler onClickBack_{"OnClickBack", this, &UICrossStory::OnClickBack, Absent};
    TableRows<Hero, UICharacterCrossStoryCell> rows_;
    CellList<UICrossStorySeries> series_;
};
