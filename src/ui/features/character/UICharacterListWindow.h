#pragma once
#include "core/WindowIndex.h"
#include "ui/features/character/UISpeciesCharacterList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class SpeciesSelector;

// Lets the player choose one of his characters for something. It stays open.
class UICharacterListWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using OnSelected = UICharacterListCell::OnSelected;
    struct Purpose {
        std::string titleText{};
        std::int32_t facilityType = 0;       // the effect of the facility that it is for; 0: none
        bool isShowPluralDuplicate = false;  // all that are owned, else the best of each character
        bool isVisibleLevel = false;
        Func<bool, const Character&> disableSelector{};  // such ones are greyed, and bear the text
        std::string disableText{};
    };

    void Setup(const OnSelected& onSelectedCharacter, const Purpose& purpose);
    void SetupEquipSmithing(const OnSelected& onSelectedCharacter);
    void SetupUseExpItem(const OnSelected& onSelectedCharacter, const NorwendData::StackItem& useItem);
    Ref<SceneObject> BringIntoView(const Character& character);  // null: he isn't there, or not yet

private:
    using Characters = std::vector<Shared<Character>>;
    using BadgeType = UINotificationBadge::BadgeType;
    using Groups = UISpeciesCharacterList::Groups;

    void Setup(const OnSelected& onSelectedCharacter, const Purpose& purpose,
               const Func<bool, const Character&>& isFitting);
    Characters Fitting(bool areMonsters) const;
    BadgeType BadgeOf(const Character& character) const;
    Groups GroupsToShow();
    void DrawTable();
    void OnShowCell(UICharacterListCell& cell);

    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnUpdateInventory();
    void OnChangeTab();
    void OnClickProducibleOnlyToggle();
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<Toggle> heroTab{"heroTab"}, monsterTab{"monsterTab"}, producibleOnlyToggle{"producibleOnlyToggle"};
    Bound<SpeciesSelector> speciesSelector{"speciesSelector"};
    Bound<UISpeciesCharacterList> characterList{"characterList"};
    Bound<Label> emptyLabel{"emptyLabel"};
    using Me = UICharacterListWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent},
        onProducible_{"OnClickProducibleOnlyToggle", this, &Me::OnClickProducibleOnlyToggle, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::EquipSmithingTopMenu, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar}};

    Purpose purpose_;
    Func<bool, const Character&> isFitting_;
    bool isStale_ = false, isFromStart_ = false;  // drawn anew in the next frame
};
