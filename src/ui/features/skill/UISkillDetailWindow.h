/*
 * Declares the window that shows one skill, active or passive, on top of what the base class
 * draws. A caller uses one of the SetUp methods, chosen by the kind of skill and by whether the
 * collection is open. The level buttons lead to AdjustLevel and the three detail buttons to
 * ShowForm, so each button differs only in the number it passes. The character, the container and
 * the skill shown are kept as members, since those taps come after the set-up has returned.
 */
#pragma once
#include <optional>

#include "UISkillDetailWindowBase.h"
#include "ui/widgets/CellList.h"

class Button;
class HoldPressButton;

// Explains one skill. In the collection the player may also look at its other levels, and at what stands in its place
// with equipment of rarity 5 and 6. There are three such windows: for active, passive and summoned characters' skills.
class UISkillDetailWindow : public UISkillDetailWindowBase {
public:
    using Container = std::optional<SkillContainer>;

    Bound<Label> skillLevelLabel{"skillLevelLabel"}, skillMaxLevelLabel{"skillMaxLevelLabel"};
    // Members marked Absent may be missing from a window's layout. The base class tests such parts
    // before it uses them, and code for this class has to do the same.
    Bound<SceneObject> skillLevelRoot{"skillLevelRoot", Absent};
    Bound<SceneObject> skillParameterGrid{"skillParameterGrid"};
    Template<UISkillParameterCell> skillParameterCell{"skillParameterCell"};
    Bound<SceneObject> counterSkillRoot{"counterSkillRoot", Absent};  // of a skill that strikes back
    Bound<UISkillIconCell> counterSkillIconCell{"counterSkillIconCell", Absent};
    Bound<SceneObject> adjustLevelWidget{"adjustLevelWidget", Absent};
    Bound<HoldPressButton> adjustLevelUpButton{"adjustLevelUpButton", Absent},
        adjustLevelDownButton{"adjustLevelDownButton", Absent};
    Bound<SceneObject> equipmentSkillSelectWidget{"equipmentSkillSelectWidget", Absent};
    BoundList<Button> skillDetailButtons{"skillDetailButtons", 0};         // the skill itself, and its two forms
    BoundList<SceneObject> skillDetailSelected{"skillDetailSelected", 0};  // marks the one that is shown

    Bound<Label> comesWithLabel{"comesWithLabel", Absent};

    static std::string WhenItComes(const SkillContainer& locked);
    // This hides the base class's SetUpSkill with three arguments, so a call to that one from here
    // must be qualified with the base class's name.
    void SetUpSkill(Skill selectedSkillData, std::uint32_t characterSerial, Shared<const Character> info,
                    const Container& skillContainer);
    // UISkillInfo passes 0 as the serial here, so the character has to be taken from `info`.
    void SetUpSkillLibrary(Skill selectedSkillData, std::uint32_t characterSerial, Shared<const Character> info,
                           const Container& skillContainer);
    void SetUpEquipmentSkill(Skill selectedSkillData, std::uint32_t characterSerial);
    void SetUpSummonedSkill(Skill selectedSkillData, std::uint32_t skillOwnerCharacterLevel, CharacterSkill skill);
    // Passive skills have one method for both cases and take isLibrary as an argument, where
    // active ones have SetUpSkillLibrary.
    void SetUpPassiveSkill(PassiveSkill selectedSkillData, std::uint32_t characterSerial, Shared<const Character> info,
                           bool isLibrary, const Container& container);

private:
    void OnWake() override;
    void Begin(std::uint32_t characterSerial, Shared<const Character> info, bool isLibrary, const Container& container,
               bool canAdjust);
    const Character* Owner() const;
    void UpdateActiveSkillInfo(Skill skill);
    void UpdatePassiveSkillInfo(PassiveSkill skill);
    void ShowLevel(std::uint32_t level, std::uint32_t maximum);
    void DrawGrid(const SkillParameterList& parameters);
    void AdjustLevel(int change);
    void OnLevelUp() { AdjustLevel(1); }
    void OnLevelDown() { AdjustLevel(-1); }
    void SetSkillSelectedState();
    void ShowForm(std::size_t form);
    // The number is the form: 0 for the skill itself, 1 for rarity 5 and 2 for rarity 6.
    void OnClickSkillDetailButton() { ShowForm(0); }
    void OnClickRank5DetailButton() { ShowForm(1); }
    void OnClickRank6DetailButton() { ShowForm(2); }
    void OnTapCounterSkillIcon();
    Handler onClickSkillDetailButton_{"OnClickSkillDetailButton", this, &UISkillDetailWindow::OnClickSkillDetailButton,
                                      Absent};
    Handler onClickRank5DetailButton_{"OnClickRank5DetailButton", this, &UISkillDetailWindow::OnClickRank5DetailButton,
                                      Absent};
    Handler onClickRank6DetailButton_{"OnClickRank6DetailButton", this, &UISkillDetailWindow::OnClickRank6DetailButton,
                                      Absent};
    Handler onTapCounterSkillIcon_{"OnTapCounterSkillIcon", this, &UISkillDetailWindow::OnTapCounterSkillIcon, Absent};

    std::uint32_t currentCharacterSerial_ = 0;
    // Shared ownership keeps the character alive for as long as the window refers to it.
    Shared<const Character> currentCharacterInfo_;
    bool isLibrary_ = false;
    Container skillContainer_;
    Skill skillData_;  // of the two, the one that is shown is set
    PassiveSkill passiveSkillData_;
    CellList<UISkillParameterCell> skillParameterCellList_;
};
