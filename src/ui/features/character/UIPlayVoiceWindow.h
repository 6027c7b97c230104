/*
 * Declares the voice list window and its cell. The window owns the row list and the cell template;
 * a cell holds just a pointer to the row it was last refreshed with. Cells can therefore be given
 * another row at any time by a new Refresh.
 */
#pragma once
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;

// Something that a character has said: to hear again, or how to get there.
class UIPlayVoiceCell : public NorwendBehaviour {
public:
    Bound<Label> categoryLabel{"categoryLabel"};
    Bound<SceneObject> lockedView{"lockedView"}, unlockedView{"unlockedView"};
    Bound<Label> descriptionLabel{"descriptionLabel"}, voiceNameLabel{"voiceNameLabel"};

    void Refresh(const NorwendData::PlayVoiceData& info);
    // Static, so that a voice can be tested without a cell.
    static bool IsUnlocked(const NorwendData::PlayVoiceData& info);

private:
    void OnPlayVoiceButton();
    Handler onPlayVoice_{"OnPlayVoiceButton", this, &UIPlayVoiceCell::OnPlayVoiceButton};
    // Null until Refresh has run; the play button reads it without a check.
    Ptr<const NorwendData::PlayVoiceData> info_;
};

// All that a person has said.
class UIPlayVoiceWindow : public WindowBase {
public:
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIPlayVoiceCell> cellTemplate{"cellTemplate"};

    void Setup(std::uint32_t personCode);

private:
    using Row = Ptr<const NorwendData::PlayVoiceData>;
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIPlayVoiceWindow::OnClickClose};
    TableRows<Row, UIPlayVoiceCell> rows_;
};
