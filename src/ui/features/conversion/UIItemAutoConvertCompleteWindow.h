#pragma once
#include "ItemAutoConvertWindows.h"

// Items that have turned into others by themselves.
class UIItemAutoConvertCompleteWindow : public UIItemAutoConvertWindowBase {
public:
    void Setup(const Records& infos) override;

private:
    Bound<UIItemDataIcon> beforeConvertedItemIcon{"beforeConvertedItemIcon"},
        afterConvertedItemIcon{"afterConvertedItemIcon"};
    Bound<Label> beforeTotalConvertedItemCountLabel{"beforeTotalConvertedItemCountLabel"},
        afterTotalConvertedItemCountLabel{"afterTotalConvertedItemCountLabel"};
};
