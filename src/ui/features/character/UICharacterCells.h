#pragma once
#include "UICharacterCellBase.h"
#include "masterdata/ParameterLimit.h"

// With the character's name; a long press tells all of it.
class UICharacterCellLarge : public UICharacterCellBase {
public:
    Bound<Label> nameLabel{"nameLabel"};
    Bound<ProgressBar> hpBar{"hpBar", Absent};
    Bound<SceneObject> disabledMask{"disabledMask", Absent};
    Bound<Label> frontLabel{"frontLabel", Absent};
    Bound<SceneObject> styleChangeButtonObj{"styleChangeButtonObj", Absent};
    Callback<const Shared<Character>&> OnChangeStyle;  // another style of the same person
    NorwendData::ParameterLimit parameterLimit;        // for the details

    void SetupCharacter(const Shared<Character>& character) override;
    void SetUpEnemy(const NorwendData::MobData& mob, bool isLeader) override;
    void SetUpIconData(const NorwendData::IconData& icon, const std::string& name);  // something else than a character
    void SetupDisabledMask(bool enable);
    void SetupFrontLabel(bool enable);
    void SetupFrontLabel(bool enable, const std::string& text);
    void SetupHp(float value);
    void HideHp();
    void ShowNameLabel(bool visible);
    void SetupInBattlePartyObject(bool active);
    void SetupSelectedServantObject(bool active);
    void ShowStyleChange(bool show);

protected:
    void ShowCharacterInfo() override;

private:
    void OnClickStyleButton();
    void OnStyleWindowClose(const Shared<Character>& lastSelectedCharacter);
    Handler onClickStyleButton_{"OnClickStyleButton", this, &UICharacterCellLarge::OnClickStyleButton, Absent};
};

// Its object bears the character's name, which it has no room to show.
class UICharacterCellSmall : public UICharacterCellBase {
public:
    void SetupCharacter(const Shared<Character>& character) override;

protected:
    void ShowCharacterInfo() override;
};

class UICharacterCellSmallForMultiSelect : public UICharacterCellSmall {
public:
    Bound<SceneObject> lockIcon{"lockIcon"};
    void SetLockIconActive(bool isActive);
};

// Of several labels in the middle of a cell only the first is seen. One is wanted while its own object is active.
class UICharacterCellCenterLabelManager : public Component {
public:
    struct Member {
        Bound<SceneObject> objControlActive{"objControlActive", Absent}, objActiveManage{"objActiveManage", Absent};
    };
    GroupList<Member, 4> manageMembers{"manageMembers"};

private:
    void OnFrame() override;
    float updateTimer_ = 0;
};
