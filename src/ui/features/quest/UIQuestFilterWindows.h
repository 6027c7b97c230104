/*
 * Declares the family of windows that edit a quest filter. The base class owns the copy being
 * edited and the way it is reset, saved or dropped, and leaves the drawing to ShowFilter. The
 * class for goals and states adds its two rows of buttons, and the windows for places and for
 * events build on it by calling its ShowFilter before their own part. The window for stories
 * derives straight from the base and treats the state as a single choice.
 */
#pragma once
#include "core/assets/ResourcesManager.h"
#include "models/quest/QuestFilterModel.h"
#include "models/quest/QuestModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class PopupList;
class Toggle;

// Edits one of the filters of quests. Nothing changes before the player says so.
class QuestFilterWindow : public WindowBase {
public:
    using Model = Norwend::Models::QuestFilterModel;
    using Categories = Norwend::Models::QuestModel::Categories;
    // Has to run before the player can confirm: until then filter_ is a plain one of type Default,
    // and OnClickOk would save it as that.
    void Setup(const Categories& categories, Model::FilterType type);

protected:
    // Called from Setup and again after each reset, so it has to draw everything from filter_ and
    // leave nothing over from the last time.
    virtual void ShowFilter() = 0;
    Model::QuestFilterInfo filter_{Model::FilterType::Default};  // as it will be
    Categories categories_;                                      // whose quests it is about

private:
    void OnShown() override;
    // Unlike OnClickClose this doesn't ask, so changes that weren't confirmed are lost.
    void OnFieldMenuOpen() { Close(); }
    void OnClickReset();
    void OnClickOk();
    void OnClickClose();
    void Discard() { Close(); }
    Handler onClickReset_{"OnClickReset", this, &QuestFilterWindow::OnClickReset},
        onClickOk_{"OnClickOk", this, &QuestFilterWindow::OnClickOk};
    BackHandler onClickClose_{"OnClickClose", this, &QuestFilterWindow::OnClickClose};
};

// By what a quest asks for and how far it is.
class QuestGoalFilterWindow : public QuestFilterWindow {
protected:
    void ShowFilter() override;

private:
    void OnClickClearType();
    void OnClickQuestState();
    BoundList<Button> clearTypeButtons{"clearTypeButtons", 5}, questStateButtons{"questStateButtons", 3};
    Handler onClickClearType_{"OnClickClearType", this, &QuestGoalFilterWindow::OnClickClearType, Absent},
        onClickQuestState_{"OnClickQuestState", this, &QuestGoalFilterWindow::OnClickQuestState, Absent};
};

// Of most lists: also by whose quest it is, and where it leads.
class UIQuestSortFilterWindow : public QuestGoalFilterWindow {
private:
    using Place = std::pair<std::uint32_t, std::string>;  // a code and its name
    void ShowFilter() override;
    // Not just a drawing step: it sets the region or area in filter_ to 0 if no quest leads there.
    void ShowDestination();
    std::vector<Place> Regions() const;
    std::vector<Place> Areas() const;
    // Clears the region and area as well, so a caller that wants certain ones sets them
    // afterwards.
    void SelectSpecies(std::int32_t species);
    void ClearDestination();
    void OnClickRaceIcon();
    void OnChangeSpecies();
    void OnChangeRegion();
    void OnChangeArea();
    void OnClickCurrentLocation();
    void OnClickResetDistribution();

    BoundList<Button> raceButtons{"raceButtons", 9};
    // The count has to match the table of species codes in the source file, which is read with the
    // same index.
    BoundList<Toggle> speciesToggles{"speciesToggles", 9};
    Bound<Button> destinationAllButton{"destinationAllButton"};
    Bound<PopupList> regionPopupList{"regionPopupList"}, areaPopupList{"areaPopupList"};
    Handler onClickRace_{"OnClickRaceIcon", this, &UIQuestSortFilterWindow::OnClickRaceIcon, Absent},
        onChangeSpecies_{"OnChangeSpecies", this, &UIQuestSortFilterWindow::OnChangeSpecies, Absent},
        onChangeRegion_{"OnChangeRegion", this, &UIQuestSortFilterWindow::OnChangeRegion, Absent},
        onChangeArea_{"OnChangeArea", this, &UIQuestSortFilterWindow::OnChangeArea, Absent},
        onClickLocation_{"OnClickCurrentLocation", this, &UIQuestSortFilterWindow::OnClickCurrentLocation, Absent},
        onClickAll_{"OnClickResetDistribution", this, &UIQuestSortFilterWindow::OnClickResetDistribution, Absent};
    // May differ from filter_.selectedSpecies, which doesn't follow to a species without quests.
    std::int32_t species_ = Model::QuestFilterInfo::speciesNoneCode;  // whose places are offered
};

// Of lists of events: also by the events that run now.
class UIQuestSortEventFilterWindow : public QuestGoalFilterWindow {
private:
    void ShowFilter() override;
    void LoadBanners();
    // The index counts in banners_ and in eventBannerButtons alike, so the two have to stay in the
    // same order.
    void OnBanner(std::size_t index, const Shared<Prefab>& prefab);
    void ShowChoice(std::size_t index);
    void OnClickBanner();

    Bound<SceneObject> eventBannerRoot{"eventBannerRoot"}, eventBannerTable{"eventBannerTable"};
    Template<Button> eventBannerButton{"eventBannerButton"};
    CellList<Button> eventBannerButtons;
    Bound<Label> eventFilterDisabledLabel{"eventFilterDisabledLabel"};
    Handler onClickBanner_{"OnClickBanner", this, &UIQuestSortEventFilterWindow::OnClickBanner, Absent};
    // One event on offer. The id is what goes into the filter, the picture stays empty until the
    // prefab has arrived, and the handle of the load is kept along with them.
    struct Banner {
        std::uint64_t id;
        Ref<SceneObject> picture{};
        Norwend::Zoz::LoadHandle<Prefab> load{};
    };
    std::vector<Banner> banners_;  // by button
};

// Of the heroes with stories: by how far these are.
class UIQuestSortStoryFilterWindow : public QuestFilterWindow {
private:
    void ShowFilter() override;
    void OnClickQuestState();
    // The position of a button is the very value stored in questStateFilter, so their order
    // matters.
    BoundList<Button> storyStateButtons{"storyStateButtons", 4};
    Handler onClickState_{"OnClickQuestState", this, &UIQuestSortStoryFilterWindow::OnClickQuestState, Absent};
};
