/*
 * Plays a drama scene given by code and index. Both numbers are remembered between openings, and
 * the drama table is asked for them before the page closes and playback starts.
 */
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/lookups/Stories.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/windows/CommonDialogManager.h"

// Plays a scene of a drama.
class UIDebugDrama : public UIDebugPageBase {
private:
    static constexpr const char *kCode = "DramaCodeInput", *kIndex = "DramaIndexInput";
    void OnOpen() override {
        DramaCodeInput->SetValue(Load(kCode, "1001014"));
        DramaIndexInput->SetValue(Load(kIndex, "0"));
    }
    void OnClickPlayDrama();

    Bound<InputField> DramaCodeInput{kCode}, DramaIndexInput{kIndex};
    Handler onPlay_{"OnClickPlayDrama", this, &UIDebugDrama::OnClickPlayDrama};
};
COMPONENT(UIDebugDrama);

void UIDebugDrama::OnClickPlayDrama() {
    // Both are parsed and saved before the test below. That test asks whether there is a number,
    // not whether it is zero, so index 0 is valid.
    const auto code = TryParseAndSave(kCode, *DramaCodeInput), index = TryParseAndSave(kIndex, *DramaIndexInput);
    if (!code || !index)
        return;
    // Checked while the window is still open, so a wrong number can be corrected on the spot.
    if (Norwend::Zoz::DramaTableHelper::GetDramaList(*code, *index).empty())
        return CommonDialogManager::Open_Ok("There is no such scene.");
    CloseWindow();
    UIDrama::Play(*code, *index);
}
