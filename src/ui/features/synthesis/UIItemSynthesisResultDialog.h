#pragma once
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Button;
class Grid;
class Label;
class UISimpleGetItemCell;

// What a synthesis has made. The player may have the same made once more.
class UIItemSynthesisResultDialog : public WindowBase {
public:
    enum class UIType { Merge, Convert };
    struct Product {
        std::uint64_t itemCode = 0;
        std::uint32_t count = 0;
        bool isGreat = false;  // more than could be expected
    };
    using Products = std::vector<Product>;
    // `whatIsMissing` says why it can't be made once more; nothing, as long as it can.
    static void Show(const Products& products, UIType type, const Callback<>& onceMore,
                     const Func<std::string>& whatIsMissing);

private:
    void OnShown() override;
    void Setup(const Products& products, UIType type);
    void ShowWhatIsMissing();
    void Clear();
    void OnClickCell(UISimpleGetItemCell& cell);
    void OnClickSuccessiveSynthesisButton();
    void OnClickClose() { Close(); }
    void Closed() override;

    Template<UISimpleGetItemCell> cellTemplate{"cellTemplate"};
    Bound<Grid> resultGrid{"resultGrid"};
    Bound<Label> resultLabel{"resultLabel"}, buttonNameLabel{"buttonNameLabel"}, missingLabel{"missingLabel"};
    Bound<Button> onceMoreButton{"onceMoreButton"};
    BackHandler onClickClose_{"OnClickClose", this, &UIItemSynthesisResultDialog::OnClickClose};
    Handler onceMoreHandler_{"OnClickSuccessiveSynthesisButton", this,
                             &UIItemSynthesisResultDialog::OnClickSuccessiveSynthesisButton, Absent};
    Callback<> onceMore_;
    Func<std::string> whatIsMissing_;
    std::vector<HeldEffect> effects_;
};
