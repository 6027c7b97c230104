#pragma once
#include <map>

#include "core/WindowIndex.h"
#include "engine/Event.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/TabData.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class CharacterWindowLists;
class CharacterWindowTeams;
class CharacterWindowView;
class Label;
class Toggle;
class TweenScale;
class UICharacterEvolution;
class UICharacterLimitBreak;
class UICharacterOutfit;
class UICharacterStats;
class UIEquipmentListController;
class UILevelUp;
class UIMenuTutorialButton;
class UINotificationBadgeController;
class UINumberBadgeController;
class UISkillInfo;
class UIStackItemCount;

// The player's characters: a list, one of them with its model, and a panel for whatever the player does with it. Other
// features open it on the tab that they need:
//
//     WindowManager::ShowCharacterWindow([](CharacterWindow& window) { window.ToggleToLevelUpTab(true); });
//
// Three classes stand behind it, on the same object: who is listed, how the chosen one is shown, and the teams.
class CharacterWindow : public WindowBase, public WindowWithParts {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Tab { TeamFormation, States, Equipment, Skill, LevelUp, Evolution, LimitBreak, Outfit };

    Bound<CharacterWindowLists> lists{"lists"};
    Bound<CharacterWindowView> view{"view"};
    Bound<CharacterWindowTeams> teams{"teams"};

    // ---- What it is opened for. All are off at first, and it leads back to the menu; the opener's callback sets one.
    bool IsColosseum = false;
    bool IsReplay = false, IsRanking = false;  // other players' characters, to look at
    bool IsSelectDuel = false;                 // a team out of those that are lent
    bool IsSpecialEditMode = false;            // the teams of one battle
    bool IsOthers() const { return IsReplay || IsRanking; }
    bool IsMenu() const { return !(IsColosseum || IsOthers() || IsSelectDuel || IsSpecialEditMode); }
    void SetTabTypes(PageStatus formation, PageStatus stats, PageStatus equipmentAndSkills, PageStatus growth);
    void HideFieldMenu() { fieldMenu_.Want({WindowIndex::FieldMenu}); }  // until it closes
    std::uint32_t BattleInstanceID = 0;                                  // the battle that the team is for

    // ---- Tabs
    Tab CurrentTab() const { return currentTab_; }
    void SetCurrentTab(Tab tab);
    void SetToggleActive(Tab tab);
    void ToggleToTeamFormation(bool isCalledFromFieldScene, std::uint64_t regulationId);  // the latter of the colosseum
    void ToggleToStatsTab();
    void ToggleToEquipmentInfoTab(bool isCalledFromFieldScene);  // from the field, closing it leads back there
    void ToggleToEquipmentInfoTab(std::uint64_t baseCharacterCode);
    void ToggleToSkillInfoTab();
    void ToggleToLevelUpTab(bool isCalledFromFieldScene);
    void ToggleToCharacterEvolutionTab(bool isCalledFromFieldScene);
    void ToggleToCharacterLimitBreakTab();
    // Dresses a character, after some frames; the costume is one that the player may look at first.
    void ShowCharacterOutfitView(const Shared<Character>& character = nullptr,
                                 std::optional<std::uint64_t> selectPremiumCostumeItemCode = {}, int delayFrame = 0);
    void ShowCharacterOutfitViewFromOutside(const Shared<Character>& character,
                                            std::optional<std::uint64_t> selectPremiumCostumeItemCode, int delayFrame);
    Event<> OnEvolutionView, OnEquipView;  // that tab is there

    // ---- Panels; null before their tab was first shown
    UILevelUp* GetUILevelupView() const { return levelUpView_.Get(); }
    UICharacterEvolution* GetUICharacterEvolution() const { return characterEvolutionView_.Get(); }
    UIEquipmentListController* GetEquipmentListController() const { return equipInfoListView_.Get(); }
    void FillTab();  // anew, for the chosen character
    void RefreshSkillInfoView();
    void UpdateEquipInfoListView();
    SceneObject* GetLevelUpEffectTarget() const;  // where the player looks when somebody has grown

    // ---- The frame
    void SetScreenFilter(bool flg);  // nothing can be touched while a result is played
    void SetAlpha(float alpha);
    void SetTutorialButton();
    static std::string TutorialKeyOf(Tab tab);  // empty: it has none
    void ClearAreas();                          // before another tab is shown
    void UpdateTabBadges();
    void ShowPart(int part, bool on) override;
    void Open() override;
    void Close() override;
    void TemporirityDisplay(bool show) override;
    void OnClickClose();  // leads back to where it was opened from
    Callback<> WayOut();  // closes it as OnClickClose would now, whatever it is opened for meanwhile
    // For a page that the player goes on to: to the same character and tab, or to what `show` shows.
    Callback<> TakeWayBack(std::function<void(CharacterWindow&)> show = {}) const;

private:
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    using Characters = ItemInventoryModel::List<Character>;
    struct TabRow;
    static const TabRow kTabs[];

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void Opened() override;
    void Closed() override;
    void UpdateCharacterInfo(const ItemInventoryModel::Characters& all, const Characters& updated,
                             const Characters& added);
    void OnInventoryUpdated();
    void SetUpUpperCurrencyMenu();
    void UpdateCurrencyMenu();
    void ShowAllowedTabs();
    void DeactivateActiveTab();

    void ShowTab(Tab tab);
    void LeaveTab(Tab tab);
    void MoveTab(SceneObject& tab);
    void Select(Tab tab);
    void ShowPartyFormationTab();
    void ShowStatsTab() { ShowTab(Tab::States); }
    void ShowEquipListTab() { ShowTab(Tab::Equipment); }
    void ShowSkillInfoView() { ShowTab(Tab::Skill); }
    void ShowLevelUpTab() { ShowTab(Tab::LevelUp); }
    void ShowCharacterEvolutionTab() { ShowTab(Tab::Evolution); }
    void ShowCharacterLimitBreakTab() { ShowTab(Tab::LimitBreak); }
    void OnClickOutfit();
    Routine ShowOutfitLater(std::optional<std::uint64_t> premiumCostume, int delayFrame);
    Routine SelectLater(std::uint64_t baseCharacterCode);
    bool IsOperable(Tab tab) const;
    template <class T>
    T& Panel(Ref<T>& panel, Template<T>& base);

    BoundList<::Toggle> tabs{"tabs", 7};  // in the order of Tab
    Bound<SceneObject> tabContainer{"tabContainer"}, tabArea{"tabArea"};
    Bound<TweenScale> tabCommonTweenScale{"tabCommonTweenScale", Absent};  // how a tab moves that is chosen
    Bound<UINumberBadgeController> statsTabBadgeController{"statsTabBadgeController", Absent},
        evolutionTabBadgeController{"evolutionTabBadgeController", Absent},
        limitBreakTabBadgeController{"limitBreakTabBadgeController", Absent};
    Bound<UINotificationBadgeController> equipmentTabBadgeController{"equipmentTabBadgeController", Absent};
    Template<UICharacterStats> characterStatsBase{"characterStatsBase"};
    Template<UIEquipmentListController> equipInfoListBase{"equipInfoListBase"};
    Template<UISkillInfo> skillInfoBase{"skillInfoBase"};
    Template<UILevelUp> levelUpBase{"levelUpBase"};
    Template<UICharacterEvolution> characterEvolutionBase{"characterEvolutionBase"};
    Template<UICharacterLimitBreak> characterLimitBreakBase{"characterLimitBreakBase"};
    Template<UICharacterOutfit> characterOutfitBase{"characterOutfitBase"};
    Bound<UIStackItemCount> goldInfo{"goldInfo"};
    Bound<Label> equipmentCountLabel{"equipmentCountLabel"}, characterCountLabel{"characterCountLabel"},
        monsterCharacterCountLabel{"monsterCharacterCountLabel"};
    Bound<SceneObject> equipmentCount{"equipmentCount", Absent}, characterCount{"characterCount", Absent},
        stoneObject{"stoneObject", Absent};  // each with its label
    Bound<SceneObject> backButton{"backButton", Absent}, closeButton{"closeButton", Absent},
        screenFilter{"screenFilter", Absent}, ReplayNotViewField{"ReplayNotViewField", Absent};
    Bound<UIMenuTutorialButton> tutorialButton{"tutorialButton", Absent};

    Handler showTeams_{"ShowPartyFormationTab", this, &CharacterWindow::ShowPartyFormationTab, Absent},
        showStats_{"ShowStatsTab", this, &CharacterWindow::ShowStatsTab, Absent},
        showEquipment_{"ShowEquipListTab", this, &CharacterWindow::ShowEquipListTab, Absent},
        showSkills_{"ShowSkillInfoView", this, &CharacterWindow::ShowSkillInfoView, Absent},
        showLevelUp_{"ShowLevelUpTab", this, &CharacterWindow::ShowLevelUpTab, Absent},
        showEvolution_{"ShowCharacterEvolutionTab", this, &CharacterWindow::ShowCharacterEvolutionTab, Absent},
        showLimitBreak_{"ShowCharacterLimitBreakTab", this, &CharacterWindow::ShowCharacterLimitBreakTab, Absent},
        onClickOutfit_{"OnClickOutfit", this, &CharacterWindow::OnClickOutfit};
    BackHandler onClickClose_{"OnClickClose", this, &CharacterWindow::OnClickClose};

    WhileShown screen_{this,
                       {ScreenState::ActivedMenu,
                        ScreenState::EffectBlur,
                        WindowIndex::GameMenu,
                        FieldMenuPart::SwitchHomeButton,
                        FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar,
                        WindowIndex::DailyBossMenu,
                        WindowIndex::LegendaryBossPartyPreparationWindow,
                        WindowIndex::TowerMenu,
                        WindowIndex::ExpandMap,
                        WindowIndex::BookShelfMainWindow,
                        WindowIndex::LotterInfoDialog,
                        WindowIndex::EventWarpWindow,
                        WindowIndex::ChatShortcutLocationWindow,
                        WindowIndex::ArenaTopMenu,
                        WindowIndex::ArenaOpponentWindow,
                        WindowIndex::ArenaBattleConfirmationWindow,
                        WindowIndex::FlagGachaAnnounceWindow,
                        WindowIndex::FishingWindow,
                        WindowIndex::FishingResultWindow,
                        WindowIndex::LotteryWindow,
                        WindowIndex::LotteryPointShopWindow,
                        WindowIndex::QuestList,
                        WindowIndex::QuestBoard}};
    ScreenHold fieldMenu_;
    std::vector<TabData> tabData_;
    Ref<UICharacterStats> characterStatsView_;
    Ref<UIEquipmentListController> equipInfoListView_;
    Ref<UISkillInfo> skillInfoView_;
    Ref<UILevelUp> levelUpView_;
    Ref<UICharacterEvolution> characterEvolutionView_;
    Ref<UICharacterLimitBreak> characterLimitBreakView_;
    Ref<UICharacterOutfit> characterOutfitView_;
    Tab currentTab_ = Tab::TeamFormation, beforeTab_ = Tab::States;
    bool isTabChosen_ = false;  // since it was opened
    bool isCalledFromFieldScene_ = false;
    bool isOutfitOfPage_ = false;    // it was opened from another page of this window, not from elsewhere
    bool isOpenedStatsTab_ = false;  // the player has looked at the news
    RoutineHandle outfitRoutine_;
};
