#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Models {
class UserFlagCategory;
}

// Shows something by a flag that the server keeps for the player.
class UIFlagObject : public NorwendBehaviour {
private:
    using Category = Norwend::Models::UserFlagCategory;
    void OnShown() override;
    void OnUpdateFlags(Category& category);

    Setting<std::string> flagCategoryKey{"flagCategoryKey"}, flagIndexKey{"flagIndexKey"};  // of the settings
    Bound<SceneObject> flagTarget{"flagTarget"};
    Setting<bool> disableOnScale{"disableOnScale", true};    // it stays active, but has no size
    Setting<bool> reversibleFlags{"reversibleFlags", true};  // it is shown while the flag is not set
};
