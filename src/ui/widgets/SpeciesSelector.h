/*
 * Holds the settings and state of a species filter made of tabs. The owner calls Setup with the
 * rows and its callbacks, then hears of each choice, reads the current one or has it sent again
 * through Refresh.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Rows.h"

class Table;
class Toggle;

// A row of tabs, one for each species that a table names.
class SpeciesSelector : public Component {
public:
    using OnSpecies = Callback<std::uint32_t>;
    using Tabs = std::vector<Ptr<const NorwendData::LibraryTabData>>;

    Setting<bool> showTabAll{"showTabAll"};
    Setting<std::uint32_t> tabAllIconType{"tabAllIconType"}, tabAllIconCode{"tabAllIconCode"};
    Bound<::Table> tabTable{"tabTable"};
    Bound<::Toggle> tabAll{"tabAll"};
    Template<::Toggle> tabTemplate{"tabTemplate"};

    void Setup(const Tabs& tabDataList, const OnSpecies& onSpeciesSelected, std::uint32_t preSelectedSpecies) {
        // Passes an empty refresh callback, which also replaces one left by an earlier Setup.
        Setup(tabDataList, onSpeciesSelected, {}, preSelectedSpecies);
    }
    void Setup(const Tabs& tabDataList, const OnSpecies& onSpeciesSelected, const OnSpecies& onRefresh,
               std::uint32_t preSelectedSpecies);
    std::uint32_t SelectedSpecies() const { return selectedSpecies_; }  // 0: all
    void Refresh() const { onRefresh_(selectedSpecies_); }

private:
    void OnClickTab(std::uint32_t species);
    void SetupTab(::Toggle& tab, std::uint32_t species, const NorwendData::IconData& icon, bool isSelected);

    // Only the clones are listed, so a new Setup destroys them and leaves tabAll in place.
    std::vector<Ref<::Toggle>> tabObjects_;
    OnSpecies onSpeciesSelected_, onRefresh_;
    std::uint32_t selectedSpecies_ = 0;
};
