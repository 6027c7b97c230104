#pragma once
#include "core/WindowIndex.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class CharacterAttribute;
class CharacterLibraryView;
class CharacterWindow;
class Label;
class Toggle;
class UICharacterCellBase;
class UICharacterColosseumOperation;
class UICharacterEquipmentLibrary;
class UICharacterOutfit;
class UICharacterStats;
class UIMonsterAcquisition;
class UINotificationBadgeController;
class UIRarityStarsTable;
class UISkillInfo;

// Somebody of the collection: a hero, a beast, a boss or one of the field's people. The model of the chosen rarity
// stands beside all that is known of him.
class UICharacterLibraryDetailWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    enum class Tab { Attribute, Ability, Skill, Habitat, ColosseumOperation, Equipments, Outfit };

    Bound<CharacterLibraryView> view{"view"};
    Event<> OnClickCloseAction;

    // The rarity that is shown first, or the nearest one; 0: as far as the player has come.
    void SetUp(const Entry& data, std::uint32_t targetRarity);
    // The same, with the way back to the player's own character.
    void SetUpWithSwitchCharacterWindow(const Entry& data, std::uint32_t targetRarity);
    void ToggleToTab(Tab tab);
    Tab CurrentTab() const { return currentTab_; }
    const Shared<Character>& CharacterInfo() const { return character_; }  // null for the field's people
    void Close() override;

private:
    using LibraryCategory = Norwend::Models::CharacterLibraryModel::LibraryCategory;
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    using Characters = ItemInventoryModel::List<Character>;

    void OnShown() override;
    void OnHidden() override;
    void OnUpdateCharacterInventoryInfo(const ItemInventoryModel::Characters& all, const Characters& updated);

    LibraryCategory Category() const;
    std::uint64_t Code() const;
    void ShowTabs();
    void ShowRarities(std::uint32_t targetRarity);
    void AddCell(const Shared<Character>& character);
    void OnTapCell(UICharacterCellBase& cell);
    void Select(const Shared<Character>& character);
    void ShowModel(bool resetCam);
    void ShowName(const std::string& name);
    void RefreshStories();

    void OnTab(Tab tab);
    void ShowTab(Tab tab);
    void FillTab();
    void ShowHabitat();
    void LeaveOutfits();
    void ShowStyleButton();
    void OnModelChange(const Shared<Character>& character, std::uint64_t costumeCode);

    void OnClickStory();
    void OnClickCrossStory();
    void ShowEvolutionInfoView();
    void ShowUIReviewWindow();
    void OnClickChangeName();
    void OnClickStyleButton();
    void SwitchCharacterWindow() { LeadToOwn(false); }
    void LeadToOwn(bool returns);  // to the tab that the player came from, or to the one that is like the present one
    void ShowOwn(CharacterWindow& window, bool returns);
    void OnClickClose();

    // ---- Who it is
    Bound<Label> characterNameLabel{"characterNameLabel"};
    Bound<SceneObject> characterChangeNameButton{"characterChangeNameButton", Absent};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<SceneObject> characterThumbnailTable{"characterThumbnailTable"};
    Template<UICharacterCellBase> smallCharacterCellBase{"smallCharacterCellBase"};

    // ---- Tabs, in the order of Tab, and the panel of each
    BoundList<::Toggle> tabs{"tabs", 7};
    Bound<CharacterAttribute> characterAttributeView{"characterAttributeView"};
    Bound<UICharacterStats> characterAbilityView{"characterAbilityView"};
    Bound<UISkillInfo> skillInfoView{"skillInfoView"};
    Bound<UIMonsterAcquisition> monsterAcquisitionView{"monsterAcquisitionView"};
    Bound<UICharacterColosseumOperation> colosseumOperationView{"colosseumOperationView"};
    Bound<UICharacterEquipmentLibrary> characterEquipmentLibraryView{"characterEquipmentLibraryView"};
    Bound<UICharacterOutfit> characterOutfitView{"characterOutfitView"};

    // ---- Ways to more
    Bound<Button> storyButton{"storyButton"}, crossStoryButton{"crossStoryButton"};
    Bound<UINotificationBadgeController> characterStoryNotification{"characterStoryNotification", Absent},
        characterCrossStoryNotification{"characterCrossStoryNotification", Absent};
    Bound<Button> evolutionChartButton{"evolutionChartButton"}, characterReviewButton{"characterReviewButton"};
    Bound<SceneObject> styleButton{"styleButton", Absent};
    Bound<Button> switchCharacterWindowButton{"switchCharacterWindowButton", Absent};

    using Me = UICharacterLibraryDetailWindow;
    template <Tab tab>
    void OnTabOf() {
        OnTab(tab);
    }
    Handler showAttribute_{"ShowAttributeTab", this, &Me::OnTabOf<Tab::Attribute>, Absent},
        showAbility_{"ShowAbilityTab", this, &Me::OnTabOf<Tab::Ability>, Absent},
        showSkills_{"ShowSkillInfoView", this, &Me::OnTabOf<Tab::Skill>, Absent},
        showHabitat_{"ShowMonsterAcquisitionView", this, &Me::OnTabOf<Tab::Habitat>, Absent},
        showColosseum_{"ShowColosseumOperation", this, &Me::OnTabOf<Tab::ColosseumOperation>, Absent},
        showEquipment_{"ShowCharacterEquipmentLibrary", this, &Me::OnTabOf<Tab::Equipments>, Absent},
        showOutfits_{"ShowCharacterOutfitView", this, &Me::OnTabOf<Tab::Outfit>, Absent};
    Handler onClickStory_{"OnClickStory", this, &Me::OnClickStory, Absent},
        onClickCrossStory_{"OnClickCrossStory", this, &Me::OnClickCrossStory, Absent},
        showEvolution_{"ShowEvolutionInfoView", this, &Me::ShowEvolutionInfoView, Absent},
        showReviews_{"ShowUIReviewWindow", this, &Me::ShowUIReviewWindow, Absent},
        onClickChangeName_{"OnClickChangeName", this, &Me::OnClickChangeName, Absent},
        onClickStyle_{"OnClickStyleButton", this, &Me::OnClickStyleButton, Absent},
        switchCharacterWindow_{"SwitchCharacterWindow", this, &Me::SwitchCharacterWindow, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar,
         WindowIndex::GameMenu, WindowIndex::CharacterWindow, WindowIndex::DailyBossMenu, WindowIndex::TowerMenu,
         WindowIndex::CharacterLibraryWindow, WindowIndex::LotteryWindow, WindowIndex::LotterInfoDialog,
         WindowIndex::LotteryResult, WindowIndex::QuestList}};
    Entry entry_;
    Shared<Character> character_;  // at the chosen rarity
    Characters rarities_;          // the character at each of them
    std::vector<Ref<UICharacterCellBase>> cells_;
    std::string shownName_;
    Tab currentTab_ = Tab::Attribute, beforeTab_ = Tab::Attribute;
};
