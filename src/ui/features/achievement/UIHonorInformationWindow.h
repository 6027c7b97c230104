#pragma once
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIHonorCell;

namespace NorwendData {
struct TitleTableData;
}

// A title that the player may wear.
class UIHonorColumn : public NorwendBehaviour {
public:
    void Init(std::uint64_t titleCode, bool isSelected, const Callback<>& onClick);

private:
    void OnClick() override { onClick_(); }
    Bound<UIHonorCell> honorCell{"honorCell"};
    Bound<SceneObject> selectMark{"selectMark"};
    Callback<> onClick_;
};

// The titles that the player has earned: he wears one of them, or none.
class UIHonorInformationWindow : public WindowBase {
public:
    void Setup();

private:
    using Title = Ptr<const NorwendData::TitleTableData>;
    void OnShown() override;
    void ShowTitles(bool fromStart);
    void OnTitles() { ShowTitles(false); }
    void OnClickHonorColumn(std::uint64_t code);
    void OnClickDecideButton();
    void OnCloseButton() { Close(); }

    Bound<UIHonorCell> honorCell{"honorCell"};
    Bound<Label> honorDescription{"honorDescription"};
    Template<UIHonorColumn> honorInfoColumnBase{"honorInfoColumnBase"};
    Bound<CarouselTableView> honorColumnTable{"honorColumnTable"};
    Handler onClickDecide_{"OnClickDecideButton", this, &UIHonorInformationWindow::OnClickDecideButton, Absent};
    BackHandler onClose_{"OnCloseButton", this, &UIHonorInformationWindow::OnCloseButton};

    std::uint64_t selectedHonorTitle_ = 0;
    TableRows<Title, UIHonorColumn> rows_;
};
