/*
 * Declares the panel for one character, which its owner fills with SetUp. The panel doesn't close
 * itself: a press on the close button only raises OnClickCloseAction, and the owner has to act on
 * it.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/features/skill/SkillContainer.h"

class Label;
class ScrollView;
class UIAbilityList;
class UIElementIcon;
class UIRarityStarsTable;
class UIResistIcon;
class UIShareButtons;
class UISkillIconButton;

// What a character is worth that has just joined the player: its values and skills, and those that it may still learn.
class CharacterParams : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;

    Bound<Label> characterNameLabel{"characterNameLabel"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<Label> staminaRestorationLabel{"staminaRestorationLabel"};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    // Filled in the order slash, blow, stab, magic, so the four icons in the scene must be bound
    // in that order.
    BoundList<UIResistIcon> resistIcons{"resistIcons", 4};
    Bound<SceneObject> skillIconTable{"skillIconTable"};
    Bound<ScrollView> skillIconCellScroll{"skillIconCellScroll"};
    Template<UISkillIconButton> skillIconButtonBase{"skillIconButtonBase"};
    Bound<SceneObject> balloonObject{"balloonObject"};  // what a skill is called
    Bound<Label> balloonLabel{"balloonLabel"};
    Bound<UIAbilityList> abilityList{"abilityList"};
    Bound<UIShareButtons> shareButtons{"shareButtons"};

    Event<> OnClickCloseAction;
    void SetUp(const Shared<Character>& characterInfo);
    void OnClickClose() { OnClickCloseAction.Raise(); }

private:
    void SkillSetUp();
    // Locked are the skills that only an evolution brings.
    void AddSkill(const SkillContainer& skill, bool locked);
    // Called one frame after SkillSetUp has made the icons.
    void ResetSkills();
    void OpenDetails(const SkillContainer& skill);
    void OnLongTap(const SkillContainer& skill);
    void OnReleased();
    void OnClickInfoButton();
    Handler onClickClose_{"OnClickClose", this, &CharacterParams::OnClickClose},
        onClickInfo_{"OnClickInfoButton", this, &CharacterParams::OnClickInfoButton};

    // Kept after SetUp, because OpenDetails passes it on whenever an icon is selected. It is null
    // until the first SetUp.
    Shared<Character> characterInfo_;
    // The icons now in the table, kept so that the next SkillSetUp can delete them.
    std::vector<Ref<UISkillIconButton>> skillIconCells_;
    bool isDisplayDetailAbilityInfo_ = false;
};
