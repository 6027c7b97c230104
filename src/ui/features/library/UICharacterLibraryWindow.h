#pragma once
#include <map>

#include "UICharacterCell.h"
#include "core/WindowIndex.h"
#include "ui/widgets/CarouselTableController.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class ScrollView;
class SpeciesSelector;
class UICardLibraryTableCell;
class Toggle;
class UICharacterLibraryPaginationToggle;
class UIFilterButton;

// The player's collection: a tab for each kind of entry, most of them with a header that narrows the list. Others let
// the player choose with it: they say in OnTapCell what a tap means, hide what they don't want, and call Setup.
class UICharacterLibraryWindow : public WindowBase {
public:
    using Model = Norwend::Models::CharacterLibraryModel;
    using Entry = Model::Entry;
    using LibraryCategory = Model::LibraryCategory;

    Bound<::Toggle> tabHero{"tabHero"}, tabBeast{"tabBeast"}, tabVIP{"tabVIP"}, tabMaterial{"tabMaterial"},
        tabEquipment{"tabEquipment"}, tabBoss{"tabBoss"}, tabCard{"tabCard"};
    Bound<SceneObject> fieldAvatarUseDeckLeaderRoot{"fieldAvatarUseDeckLeaderRoot"},
        fieldServantRoot{"fieldServantRoot"};  // buttons that only some of those want

    Event<const Entry&> OnTapCell;
    Event<const Entry&, UICharacterCell&> OnRefreshCell;
    Event<> OnTapDefaultDeckLeader, OnTapNonUseServant;
    bool ShouldForceLight = false;           // all heroes look opened
    bool ShouldExclusionUnplayable = false;  // only heroes that a player can get
    Shared<Tracked> selecter;                // who lets the player choose now, if nobody else keeps him

    void Setup(LibraryCategory category);
    void Ask(const std::string& title, const std::string& question);  // what the player chooses with it this time
    void OpenDetail(const Entry& entry);                              // what a tap on an entry means in the menus
    // Anything but a card; where it is asked for, with the way to the player's own character.
    static void OpenEntry(const Entry& entry, bool leadsToOwn = false);
    void Close() override;
    void ClearAction() override;
    void TemporirityDisplay(bool show) override;

private:
    using Toggles = BoundList<UICharacterLibraryPaginationToggle>;
    using Section = std::pair<std::uint32_t, std::string>;  // what a toggle stands for, and its text

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void FitColumns();

    Ref<::Toggle> TabOf(LibraryCategory category) const;
    bool BeginTab(LibraryCategory category);
    void ShowHeroTab();
    void ShowMonsterTab();
    void ShowVipTab();
    void ShowBossTab();
    void ShowMaterialLibraryTab();
    void ShowEquipLibraryTab();
    void ShowCardTab();
    void ShowHeroCharacterLibrary(std::uint32_t species);
    void ShowCharacterLibrary(std::uint32_t species);
    void ShowPaginatedTab(std::uint32_t page);
    void LoadCardLibrary();
    bool HasPage(const Entry& entry) const;
    void ShowProgress(const Model::Entries& entries);
    template <class F>
    void ShowEntries(F isShown);
    void OnRefreshTableCell(const Entry& entry, SceneObject* cell);
    void OnClickCell(const Entry& entry) { OnTapCell.Raise(Entry(entry)); }
    static void ShowToggles(const Toggles& toggles, const std::vector<Section>& sections, std::uint32_t chosen,
                            const Callback<std::uint32_t>& onChosen);

    void OnClickClose();
    void OnClickEquipmentFilter();
    void OnClickCardFilter();
    void OnClickDefaultDeckLeaderButton() { OnTapDefaultDeckLeader.Raise(); }
    void OnClickNonUseServantButton() { OnTapNonUseServant.Raise(); }

    Bound<SceneObject> speciesTab{"speciesTab"};  // of heroes
    BoundList<UICharacterLibraryPaginationToggle> speciesToggles{"speciesToggles", 8};
    Bound<SpeciesSelector> beastSpeciesSelector{"beastSpeciesSelector"};
    Bound<SceneObject> materialTabs{"materialTabs"};
    BoundList<UICharacterLibraryPaginationToggle> paginations{"paginations", 4}, pages{"pages", 8};
    Bound<UIFilterButton> equipmentFilterButton{"equipmentFilterButton"};
    Bound<SceneObject> cardOptionsRoot{"cardOptionsRoot"};
    Bound<Label> cardFilterButtonLabel{"cardFilterButtonLabel"}, cardOpendCountLabel{"cardOpendCountLabel"},
        cardAllCountLabel{"cardAllCountLabel"};
    Bound<Label> emptyLabel{"emptyLabel"};  // why nothing is listed
    Bound<Label> progressLabel{"progressLabel"}, titleLabel{"titleLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> table{"table"};
    Template<UICharacterCell> tableCellPrefab{"tableCellPrefab"};
    Template<UICardLibraryTableCell> cardTableCellPrefab{"cardTableCellPrefab"};
    Setting<int> tableCellWidth{"tableCellWidth", 196};

    Handler showHeroTab_{"ShowHeroTab", this, &UICharacterLibraryWindow::ShowHeroTab, Absent};
    Handler showMonsterTab_{"ShowMonsterTab", this, &UICharacterLibraryWindow::ShowMonsterTab, Absent};
    Handler showVipTab_{"ShowVipTab", this, &UICharacterLibraryWindow::ShowVipTab, Absent};
    Handler showBossTab_{"ShowBossTab", this, &UICharacterLibraryWindow::ShowBossTab, Absent};
    Handler showMaterialTab_{"ShowMaterialLibraryTab", this, &UICharacterLibraryWindow::ShowMaterialLibraryTab, Absent};
    Handler showEquipTab_{"ShowEquipLibraryTab", this, &UICharacterLibraryWindow::ShowEquipLibraryTab, Absent};
    Handler showCardTab_{"ShowCardTab", this, &UICharacterLibraryWindow::ShowCardTab, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterLibraryWindow::OnClickClose};
    Handler onClickEquipmentFilter_{"OnClickEquipmentFilter", this, &UICharacterLibraryWindow::OnClickEquipmentFilter};
    Handler onClickCardFilter_{"OnClickCardFilter", this, &UICharacterLibraryWindow::OnClickCardFilter};
    Handler onClickDeckLeader_{"OnClickDefaultDeckLeaderButton", this,
                               &UICharacterLibraryWindow::OnClickDefaultDeckLeaderButton};
    Handler onClickNoServant_{"OnClickNonUseServantButton", this,
                              &UICharacterLibraryWindow::OnClickNonUseServantButton};

    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar,
         WindowIndex::GameMenu, WindowIndex::DailyBossMenu, WindowIndex::TowerMenu, WindowIndex::GuildWindow,
         WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow, WindowIndex::CharacterWindow,
         WindowIndex::ChatWindow, WindowIndex::CookingPresetSelectWindow}};
    Shared<CarouselTableController<Entry>> controller_;
    bool areCardsListed_ = false;                       // which have cells of their own
    LibraryCategory category_ = LibraryCategory::Hero;  // the one that is listed
    bool isDisplayOpenedCards_ = false;
    std::string question_;  // that it is open for; empty: the player only looks
    // What was shown last, for as long as the window lives: the page of a category, and the section of a page.
    std::map<LibraryCategory, std::uint32_t> page_;
    std::map<std::pair<LibraryCategory, std::uint32_t>, std::uint32_t> species_;
};
