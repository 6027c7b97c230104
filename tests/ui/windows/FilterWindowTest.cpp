#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/LibraryTabData.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/SpeciesSelector.h"
#include "ui/windows/CommonFilterWindow.h"

class FilterWindowTest : public WindowGame {
public:
    FilterWindowTest() { OpenWindow(WindowIndex::CommonFilterWindow); }

protected:
    CommonFilterWindow& Window() { return *WindowManager::GetWindow<CommonFilterWindow>(); }
    void StartSection(AbstractFilterLayoutView& view) {
        if (auto* named = dynamic_cast<NamedCheckboxLayoutView*>(&view))
            named->Initialize("Mood", 5, 1);
        else
            static_cast<CheckboxFilterLayoutView&>(view).Initialize(0);
    }
    void Decide(std::uint64_t mask) { decided.push_back(mask); }
    bool IsAllowed(int key) { return key != refused; }
    void OnOK(CommonFilterWindow& window) { window.Close(); }

    FilterLayoutProvider Section(ResourceID id, const std::vector<std::string>& names, std::uint64_t mask) {
        return FilterLayoutProvider(id, names, mask, true, Func<bool, int>(this, &FilterWindowTest::IsAllowed),
                                    {this, &FilterWindowTest::StartSection}, {this, &FilterWindowTest::Decide});
    }
    void Fill(const std::vector<FilterLayoutProvider>& sections) {
        Window().Setup("Filter", sections, {this, &FilterWindowTest::OnOK});
        Wait(0.3f);
    }
    std::vector<CheckboxFilterCell*> Cells(std::size_t section) {
        return Window().Currents().at(section)->GetObject().FindAllBelow<CheckboxFilterCell>();
    }

    std::vector<std::uint64_t> decided;
    int refused = -1;
};

TEST_F(FilterWindowTest, SectionsTellWhatIsTicked) {
    const auto box = ResourceID::CheckboxFilterLayoutView, named = ResourceID::UpperNamedCheckboxFilterLayoutView;
    Fill({Section(box, {"Fire", "Water", "Wind"}, 5), Section(named, {"Calm", "Lively"}, 1)});
    ASSERT_EQ(Window().Currents().size(), 2u);
    const auto kinds = Cells(0), moods = Cells(1);
    ASSERT_EQ(kinds.size(), 3u);
    EXPECT_TRUE(kinds[0]->State() && !kinds[1]->State() && kinds[2]->State());
    EXPECT_EQ(kinds[1]->nameLabel->text, "Water");
    Tap(kinds[1]->toggle->GetObject());
    Tap(kinds[0]->toggle->GetObject());
    Tap(moods[1]->toggle->GetObject());  // one of them at a time
    EXPECT_FALSE(moods[0]->State());
    Press("CommonFilterWindow.OnClickOK");
    EXPECT_EQ(decided, (std::vector<std::uint64_t>{6, 2}));
    Wait(0.5f);

    // The next opening takes the same sections, but not what was ticked in them.
    const Ref<AbstractFilterLayoutView> kept = kinds[0]->GetObject().FindAbove<AbstractFilterLayoutView>();
    decided.clear();
    OpenWindow(WindowIndex::CommonFilterWindow);
    Fill({Section(box, {"Sword", "Bow"}, 2)});
    EXPECT_EQ(Window().Currents().at(0), kept);
    ASSERT_EQ(Cells(0).size(), 2u);
    EXPECT_TRUE(!Cells(0)[0]->State() && Cells(0)[1]->State());
    Press("CommonFilterWindow.OnClickReset");
    EXPECT_FALSE(Cells(0)[1]->State());
    Press("CommonFilterWindow.OnClickOK");
    EXPECT_EQ(decided, std::vector<std::uint64_t>{0});
}

TEST_F(FilterWindowTest, WhatIsRefusedCantBeTicked) {
    refused = 1;
    Fill({Section(ResourceID::CheckboxFilterLayoutView, {"Fire", "Water", "Wind"}, 2)});
    EXPECT_FALSE(Cells(0)[1]->State());
    Tap(Cells(0)[1]->toggle->GetObject());
    EXPECT_FALSE(Cells(0)[1]->State());
    refused = 2;  // each tick asks anew
    Tap(Cells(0)[0]->toggle->GetObject());
    Tap(Cells(0)[2]->toggle->GetObject());
    EXPECT_TRUE(Cells(0)[0]->State() && Cells(0)[1]->State() && !Cells(0)[2]->State());
    Fill({Section(ResourceID::CheckboxFilterLayoutView, std::vector<std::string>(65, "Too many"), 0)});
    EXPECT_TRUE(Window().Currents().empty());
}

TEST_F(FilterWindowTest, BitsHaveTheirPlaces) {
    using View = AbstractFilterLayoutView;
    EXPECT_TRUE(View::GetBitStateindices(0, true).empty());
    EXPECT_EQ(View::GetBitStateindices(View::ALL, true).size(), 64u);
    EXPECT_EQ(View::GetBitStateindices(std::uint64_t{1} << 63 | 4, true), (std::vector<int>{2, 63}));
}

class SpeciesSelectorTest : public WindowGame {
protected:
    void Setup(std::uint32_t species) {
        chosen.clear();
        selector.Setup({&rows[0], &rows[1]}, {this, &SpeciesSelectorTest::OnSpecies},
                       {this, &SpeciesSelectorTest::OnSpecies}, species);
        Frames(2);
    }
    void OnSpecies(std::uint32_t species) { chosen.push_back(species); }

    const NorwendData::LibraryTabData rows[2] = {{0, 7, {}, {}}, {0, 9, {}, {}}};
    SpeciesSelector& selector = Open<SpeciesSelector>();
    std::vector<std::uint32_t> chosen;
};

TEST_F(SpeciesSelectorTest, OneTabIsAlwaysChosen) {
    Setup(0);  // without a tab for all of them, the first one
    EXPECT_EQ(chosen, (std::vector<std::uint32_t>{7}));
    Tap(*scene.FindObject("Tab 9"));
    Tap(*scene.FindObject("Tab 9"));
    selector.Refresh();
    EXPECT_EQ(chosen, (std::vector<std::uint32_t>{7, 9, 9}));

    selector.showTabAll = true;
    Setup(9);
    EXPECT_EQ(selector.tabTable->GetObject().Children().size(), 2u);  // the old ones are gone
    Tap(selector.tabAll->GetObject());
    EXPECT_EQ(chosen, (std::vector<std::uint32_t>{9, 0}));
    Setup(0);
    EXPECT_EQ(selector.SelectedSpecies(), 0u);
}

TEST_F(FilterWindowTest, WhoGoesBackHasDecidedNothing) {
    Fill({Section(ResourceID::CheckboxFilterLayoutView, {"Fire", "Water"}, 1)});
    Tap(Cells(0)[1]->toggle->GetObject());
    Press("CommonFilterWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(Window().IsOpen());
    EXPECT_TRUE(decided.empty());
}
