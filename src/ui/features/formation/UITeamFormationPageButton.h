#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Label;

// Leads to one of several teams, and tells whether that is full.
class UITeamFormationPageButton : public NorwendBehaviour {
public:
    Bound<Label> buttonTitleLabel{"buttonTitleLabel"};
    Bound<SceneObject> selectedFrame{"selectedFrame", Absent}, fullBadgeObj{"fullBadgeObj", Absent},
        notFullBadgeObj{"notFullBadgeObj", Absent};
    Callback<> onClick;

    void SetButtonLabelText(const std::string& text);
    void SetSelected(bool isSelected);
    void SetButtonDisable(bool disabled);        // it only looks so
    void ShowBadge(std::optional<bool> isFull);  // none: nobody needs to know

private:
    void OnClickPage() { onClick(); }
    Handler onClickPage_{"OnClickPage", this, &UITeamFormationPageButton::OnClickPage, Absent};
};
