#pragma once
#include "masterdata/Views.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// What came of a conversion or a dismantling: how many there were before, and are now.
class UIAnimaConverterCompleteWindow : public WindowBase {
public:
    void Setup(std::uint64_t itemCode, std::uint32_t count, const std::string& titleTextKey);
    void SetupDismantleItem(std::uint64_t itemCode, std::int32_t getCount);
    void SetUpDismantleNorwendParts(std::uint64_t itemCode, std::int32_t getCount);

private:
    void Show(std::uint64_t itemCode, std::int64_t before, std::int64_t after);
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"}, BeforeNum{"BeforeNum"},
        AfterNum{"AfterNum"};
    Bound<UIItemDataIcon> AnimaCharaIcon{"AnimaCharaIcon"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnimaConverterCompleteWindow::OnClickClose};
};
