/*
 * Declares the choice that the window, its list and the cells share. The window builds the choices
 * and gives them to the list, and both the drawing and the rule for what can be selected rest on
 * IsFree, so the two can't disagree.
 */
#pragma once
#include "models/anima/AnimaEnhanceModel.h"
#include "ui/widgets/UISelectList.h"
#include "ui/windows/WindowBase.h"

class UIIcon;

// A skill that a large checkpoint can have, and for how many of the board's it is still free.
struct AnimaEnhanceSkillChoice {
    // Kept in each choice because the cell needs it for the skill's name and for the detail
    // window.
    Norwend::Models::AnimaEnhanceModel::Character character;
    Ptr<const NorwendData::PassiveSkillData> skill;
    // How often the character has the skill selected, and the maximum from the group's row. At 2
    // of 2 the choice is used up, and a maximum of 0 is never free.
    std::uint32_t selectedCount = 0, maxCount = 0;
    bool IsFree() const { return selectedCount < maxCount; }
};

class UIAnimaEnhanceSelectSkillCell : public UISelectListCell<AnimaEnhanceSkillChoice> {
private:
    // Sets every bound part on each call, so a cell drawn again for another row keeps nothing of
    // the earlier one.
    void Draw(const Row& row) override;
    void OnClickDetail();

    Bound<UIIcon> skillIcon{"skillIcon"};
    Bound<Label> skillNameLabel{"skillNameLabel"}, selectableCountLabel{"selectableCountLabel"};
    Bound<SceneObject> detailButtonObj{"detailButtonObj"}, usedUp{"usedUp"};
    Handler onClickDetail_{"OnClickDetail", this, &UIAnimaEnhanceSelectSkillCell::OnClickDetail, Absent};
};
// Adds nothing to the template, but gives this instance a plain name for registering and binding
// it.
class UIAnimaEnhanceSkillList : public UISelectList<AnimaEnhanceSkillChoice, UIAnimaEnhanceSelectSkillCell> {};

// Lets the player choose one of a group's skills.
class UIAnimaEnhanceSelectSkillWindow : public WindowBase {
public:
    using Model = Norwend::Models::AnimaEnhanceModel;
    using OnConfirm = Callback<std::uint32_t>;
    // `currentSkill` isn't offered; 0: all are.
    static void OpenFor(const Model::Character& character, std::uint32_t skillGroupId, std::uint32_t currentSkill,
                        const OnConfirm& onConfirmCallBack);

private:
    void Setup(const Model::Character& character, std::uint32_t skillGroupId, std::uint32_t currentSkill);
    void OnClickConfirm();
    void OnClickClose() { Close(); }

    Bound<UIAnimaEnhanceSkillList> skillList{"skillList"};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIAnimaEnhanceSelectSkillWindow::OnClickConfirm};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnimaEnhanceSelectSkillWindow::OnClickClose};
    // Gets the chosen code on confirming. OnClickClose leaves it uncalled.
    OnConfirm onConfirmCallBack_;
};
