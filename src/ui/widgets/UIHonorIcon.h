#pragma once
#include "masterdata/Views.h"
#include "ui/widgets/UIIcon.h"

namespace NorwendData {
struct TitleTableData;
}

// A title that the player has earned, as an icon: its emblem with its picture on it.
class UIHonorIcon : public NorwendBehaviour {
public:
    Bound<Sprite> trophySprite{"trophySprite"};
    Bound<UIIcon> icon{"icon"};
    Setting<int> depthOffset{"depthOffset"};
    int depth = 0;

    int Depth() const { return depthOffset + depth; }
    void Setup(const NorwendData::INorwendItemData& item, UIIconSettings::Size size);  // no title: nothing is seen
    void Setup(Ptr<const NorwendData::TitleTableData> title, UIIconSettings::Size size);
    void ResetIcon();
};
