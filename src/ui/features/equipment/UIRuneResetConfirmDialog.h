#pragma once
#include <optional>

#include "models/Answer.h"
#include "ui/windows/WindowBase.h"

class Label;

// Asks before runes are taken away from a piece: one or all, and tells how many of them come back.
class UIRuneResetConfirmDialog : public WindowBase {
public:
    Bound<Label> titleLabel{"titleLabel"}, redemptionRuneLabel{"redemptionRuneLabel"};
    Setting<std::string> titleResetKey{"titleResetKey"}, titleRemoveKey{"titleRemoveKey"};
    Bound<SceneObject> displayObjectsOnSomeRedemption{"displayObjectsOnSomeRedemption"};
    Bound<SceneObject> confirmRemoveAllButton{"confirmRemoveAllButton"},
        confirmRemoveIndividuallyButton{"confirmRemoveIndividuallyButton"};

    // Without a place on the board all runes go.
    void SetUp(std::uint32_t equipSlot, std::uint32_t characterSerial, std::optional<std::uint32_t> boardSlot);
    void Open() override;
    void Close() override;

private:
    void Await(Norwend::Models::Answer answer);
    void OnClickConfirmRemoveAll();
    void OnClickConfirmRemoveIndividually();
    void OnClickCancel() { Close(); }
    Handler onClickConfirmRemoveAll_{"OnClickConfirmRemoveAll", this,
                                     &UIRuneResetConfirmDialog::OnClickConfirmRemoveAll, Absent},
        onClickConfirmRemoveIndividually_{"OnClickConfirmRemoveIndividually", this,
                                          &UIRuneResetConfirmDialog::OnClickConfirmRemoveIndividually, Absent};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIRuneResetConfirmDialog::OnClickCancel};

    std::uint32_t equipSlot_ = 0, boardSlot_ = 0, serial_ = 0;
};
