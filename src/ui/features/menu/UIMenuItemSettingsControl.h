#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Models {
class MenuSettingsModel;
}

// Hides those entries of a menu that the server has switched off.
class UIMenuItemSettingsControl : public NorwendBehaviour {
public:
    struct ItemCategoryInfo {
        Bound<SceneObject> ItemRoot{"ItemRoot", Absent};
        Setting<std::uint32_t> Category{"Category", 3};  // an enum_menuitem_category
    };
    GroupList<ItemCategoryInfo, 8> ItemList{"ItemList"};

private:
    void OnShown() override;
    void OnUpdateMenu(Norwend::Models::MenuSettingsModel& model);
};
