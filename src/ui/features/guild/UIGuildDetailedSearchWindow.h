#pragma once
#include "ui/windows/WindowBase.h"

class InputField;
class UIOptionSettingToggleGroup;

// Looks for guilds by how large and of what kind they are. Whoever lists guilds hears the answer.
class UIGuildDetailedSearchWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickOk();
    void OnClickCancel();

    Bound<InputField> LevelMinInput{"LevelMinInput"}, LevelMaxInput{"LevelMaxInput"},
        MemberNumMinInput{"MemberNumMinInput"}, MemberNumMaxInput{"MemberNumMaxInput"};
    static constexpr int kAny = -1;                               // the choice for who doesn't mind
    BoundList<UIOptionSettingToggleGroup> choices{"choices", 2};  // permit and style
    using Me = UIGuildDetailedSearchWindow;
    Handler onClickOk_{"OnClickOk", this, &Me::OnClickOk};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    std::vector<int> confirmed_;  // choices that come back when the next ones are dropped
};
