/*
 * Declares a component whose members bind widgets and click handlers by name. The bound widgets
 * are used from OnWake on, and OnChange is added to their change events there rather than through
 * a Handler.
 */
#pragma once
#include "engine/SceneObject.h"

class Button;
class Grid;
class InputField;
class Label;
class Polygon;
class PopupList;
class ProgressBar;
class ScrollBar;
class ScrollView;
class Slider;
class Sprite;
class TextureWidget;
class Toggle;

// One window with every kind of widget, to see and try them.
class WidgetGallery : public Component {
    void OnWake() override;
    void OnFrame() override;
    void OnClickFade();
    void OnClickClose();
    void OnChange();
    void FillList();
    void FillPages();

    Bound<Label> titleLabel{"titleLabel"}, reportLabel{"reportLabel"};
    Bound<Button> greyButton{"greyButton"};
    // OnChange walks these by index and reports index + 1.
    BoundList<Toggle> tabs{"tab", 3};
    Bound<Toggle> checkBox{"checkBox"};
    Bound<Slider> slider{"slider"};
    Bound<ProgressBar> progressBar{"progressBar"};
    Bound<InputField> inputField{"inputField"};
    Bound<PopupList> popupList{"popupList"};
    Bound<Sprite> clock{"clock"};
    Bound<TextureWidget> picture{"picture"};
    Bound<Polygon> chart{"chart"};
    Bound<Grid> grid{"grid"};
    Bound<ScrollBar> scrollBar{"scrollBar"};
    Bound<ScrollView> list{"list"}, pages{"pages"};
    // Not shown as one row: FillList copies it 40 times into the table.
    Template<Button> row{"row"};
    Handler onClickFade{"OnClickFade", this, &WidgetGallery::OnClickFade};
    Handler onClickClose{"OnClickClose", this, &WidgetGallery::OnClickClose};
};
