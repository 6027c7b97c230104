#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;

// How many of a thing there are before and after it is converted.
class UIConvertItemInfo : public NorwendBehaviour {
public:
    void Setup(std::uint64_t itemCode, int diffCount);

private:
    Bound<Label> itemNameLabel{"itemNameLabel"}, beforeCountLabel{"beforeCountLabel"},
        afterCountLabel{"afterCountLabel"}, diffCountLabel{"diffCountLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
};

// The last look before some things are turned into others. It leads back to the list.
class UIItemSimpleConvertConfirmWindow : public WindowBase {
public:
    void Setup(const NorwendData::ItemSimpleConvertData& data);

private:
    void OnClickConvert() { Start(Convert()); }
    Routine Convert();
    void OnClickClose();
    Bound<UIConvertItemInfo> beforeItemInfo{"beforeItemInfo"}, afterItemInfo{"afterItemInfo"};
    Bound<Button> convertButton{"OnClickConvert"};
    Handler onClickConvert_{"OnClickConvert", this, &UIItemSimpleConvertConfirmWindow::OnClickConvert};
    BackHandler onClickClose_{"OnClickClose", this, &UIItemSimpleConvertConfirmWindow::OnClickClose};
    Ptr<const NorwendData::ItemSimpleConvertData> data_;
};
