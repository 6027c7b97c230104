/*
 * Declares the gesture window and its cell. The cell remembers which gesture it shows and hands it
 * back through OnSelectCell when tapped, so it needs both Setup and a callback before it can serve
 * a tap.
 */
#pragma once
#include "masterdata/EmotionTableData.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIItemDataIcon;

class UIEmotionWindowCell : public NorwendBehaviour {
public:
    using Emotion = NorwendData::EmotionTableData;
    void Setup(const Emotion& emotion);
    // Assigned by the window whenever it draws the cell, right after Setup.
    Callback<const Emotion&> OnSelectCell;

private:
    void OnClickCell() { OnSelectCell(emotion_); }
    Bound<UIItemDataIcon> emotionIcon{"emotionIcon"};
    Bound<SceneObject> disableSprite{"disableSprite"};
    Handler onClickCell_{"OnClickCell", this, &UIEmotionWindowCell::OnClickCell};
    // A copy, because the list that Open builds is local to it and a tap comes later.
    Emotion emotion_;
};

// The gestures that the player's character knows. One of them gives it another form, where it has several.
class UIEmotionWindow : public WindowBase {
public:
    void Open() override;

private:
    using Emotion = NorwendData::EmotionTableData;
    void OnSelectCell(const Emotion& emotion);
    void OnClickInvertFacialConfig();
    void OnClickClose() { Close(); }

    Template<UIEmotionWindowCell> emotionCell{"emotionCell"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<Toggle> facialConfigRoot{"facialConfigRoot"};  // with the face, too
    BackHandler onClickClose_{"OnClickClose", this, &UIEmotionWindow::OnClickClose};
    Handler onClickFacial_{"OnClickInvertFacialConfig", this, &UIEmotionWindow::OnClickInvertFacialConfig};
    TableRows<Emotion, UIEmotionWindowCell> rows_;
};
