#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

// A tab that tells its number. Whoever owns several decides which of them is on.
class UITeamFormationTab : public NorwendBehaviour {
public:
    Bound<SceneObject> selectedFrame{"selectedFrame"};
    Setting<int> index{"index"};
    Callback<int> OnClickTabEvent;
    void SetUp(bool selected);

private:
    void OnClickTab() { OnClickTabEvent(index); }
    Handler onClickTab_{"OnClickTab", this, &UITeamFormationTab::OnClickTab, Absent};
};
