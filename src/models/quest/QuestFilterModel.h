#pragma once
#include <map>

#include "masterdata/Forward.h"
#include "models/IFilter.h"
#include "models/Model.h"

namespace Norwend::Models {

class QuestInfo;

// How the player has narrowed the lists of quests, each kind of list by its own filter.
class QuestFilterModel : public Model<QuestFilterModel> {
public:
    enum class FilterType {
        Default,
        Main,
        Sub,
        Event,
        Mission,
        EventMission,
        Daily,
        StoryHeroView,
        ReproductionEvent,
        Board
    };
    // What a quest asks for, and how far it is. Value v is bit v - 1 of the filters.
    enum class ClearType { None, DestoryEnemy, CollectionItem, RectTouch, Other };
    enum class QuestState { None, Received, Clear };
    enum class StoryState { None, CanAdvance, HaveStory, NoStory };

    // Whose quests: the names of their icons, each the next bit of the filter.
    static constexpr const char *RaceIconHumanIconName = "RaceIconHuman1", *RaceIconOrkIconName = "RaceIconOrk1",
                                *RaceIconDwarfIconName = "RaceIconDwarf1", *RaceIconElfIconName = "RaceIconElf1",
                                *RaceIconFenlinIconName = "RaceIconFenlin1",
                                *RaceIconLizardIconName = "RaceIconLizardman1",
                                *RaceIconAncientIconName = "RaceIconAncientD1",
                                *RaceIconWajinIconName = "RaceIconWajin1";

    class QuestFilterInfo : public IFilter {
    public:
        using EventIds = std::vector<std::uint64_t>;  // of their banners
        static constexpr std::int32_t speciesNoneCode = -1;

        explicit QuestFilterInfo(FilterType category);

        FilterType Category;
        std::int32_t raceFilter = 0, clearTypeFilter = 0, questStateFilter = 0;
        std::vector<NorwendData::EventBannerType> eventBannerType;  // whose events can be chosen
        std::int32_t selectedSpecies = speciesNoneCode;             // where the quest leads
        std::uint32_t selectedRegionCode = 0, selectedAreaCode = 0;

        // Chosen events count while they last.
        EventIds EventId() const { return ValidateEventList(eventId_); }
        void AddEventFilter(std::uint64_t bannerId) { eventId_.push_back(bannerId); }
        void RemoveEventFilter(std::uint64_t bannerId);
        EventIds ValidateEventList(const EventIds& ids) const;

        void Reset() { *this = QuestFilterInfo(Category); }
        bool IsSpeciesDestination() const { return selectedSpecies != speciesNoneCode; }
        Shared<IFilter> Duplicate() const override;
        bool Equal(const IFilter& other) const override;
        bool IsFiltering() const override;

    private:
        EventIds eventId_;
    };

    QuestFilterModel();
    std::map<FilterType, QuestFilterInfo> QuestFilterDic;

    // To read and to change. Lists without a filter of their own get one that is always empty.
    QuestFilterInfo& GetFilterInfo(FilterType category);
    void ResetFilterState(FilterType category);
    void ResetQuestFilterDic();
    void Reset() override { ResetQuestFilterDic(); }

    using Quests = std::vector<Shared<QuestInfo>>;
    Quests ApplyFilter(const Quests& infos, FilterType category);  // those that pass

private:
    QuestFilterInfo none_{FilterType::Default};
};

}  // namespace Norwend::Models
