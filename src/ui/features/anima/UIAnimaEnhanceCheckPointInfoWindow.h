/*
 * Declares the window for a single opened checkpoint, which keeps what OpenFor was given until the
 * player asks for a change.
 */
#pragma once
#include "models/anima/AnimaEnhanceModel.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;

// Which skill an open large checkpoint has. From here the player exchanges it.
class UIAnimaEnhanceCheckPointInfoWindow : public WindowBase {
public:
    using Model = Norwend::Models::AnimaEnhanceModel;
    static void OpenFor(const Model::Character& character, const Model::Checkpoint& checkpoint,
                        const Callback<std::uint32_t>& requestChangeCheckPointSkill);

private:
    void SetUI();
    void OnClickChange();
    void OnClickCancel() { Close(); }

    Bound<Label> descriptionLabel{"descriptionLabel"}, openedLabel{"openedLabel"}, limitLabel{"limitLabel"};
    Bound<UIIcon> icon{"icon"};
    Handler onClickChange_{"OnClickChange", this, &UIAnimaEnhanceCheckPointInfoWindow::OnClickChange};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIAnimaEnhanceCheckPointInfoWindow::OnClickCancel};

    Model::Character character_;
    // Points at a row held elsewhere. SetUI and OnClickChange both dereference it, so it has to be
    // set before either runs.
    Ptr<const Model::Checkpoint> checkpoint_;
    // Not called in this class, only passed on to the window where the change is made.
    Callback<std::uint32_t> requestChangeCheckPointSkill_;
};
