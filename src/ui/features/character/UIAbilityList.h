#pragma once
#include "UIAbilityBasicInfo.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/CellList.h"

class ScrollView;
class Table;

// Where a value comes from, a line for each source: the character, its equipment, skills and so on.
class UIAbilityDetailedInfo : public NorwendBehaviour {
public:
    using Source = std::pair<std::string, std::string>;  // what it is called, and what it gives
    Template<UIAbilityBasicInfo> infoPrefab{"infoPrefab"};
    Bound<SceneObject> grid{"grid"};
    void SetUp(const std::vector<Source>& sources);

private:
    CellList<UIAbilityBasicInfo> infoViews_;
};

// The status values of a character, each on a line; below it where the value comes from, when the player wants to know.
class UIAbilityList : public NorwendBehaviour {
public:
    using Item = CharacterStats::AbilityItems;
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Kind {
        All,
        WithoutDetails,
        Main,  // the five that grow with the level, without details
    };

    Template<UIAbilityBasicInfo> abilityBasicInfo{"abilityBasicInfo"};
    Template<UIAbilityDetailedInfo> abilityDetaildInfo{"abilityDetaildInfo"};
    Bound<Table> basicStatsTable{"basicStatsTable"};
    Bound<ScrollView> statsScroll{"statsScroll"};

    void SetUp(const Character& characterInfo, Kind kind);
    void ShowDetails(bool isDisplay);
    static std::vector<UIAbilityDetailedInfo::Source> SourcesOf(Item item, const Character& characterInfo);
    static int EvolutionStepsOf(const Character& characterInfo);         // from the rarity that it can first have
    static bool IsAtMaximum(Item item, const Character& characterInfo);  // no other one has more by birth

private:
    void OnWake() override;
    void OnDragStarted();
    std::vector<Ref<UIAbilityBasicInfo>> abilityBasicInfoCells_;
    std::vector<Ref<UIAbilityDetailedInfo>> abilityDetailedInfoCells_;
};
