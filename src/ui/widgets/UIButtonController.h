/*
 * Declares a component through which an owner sets up one button without touching its parts.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Label.h"

class Button;
class HitBox;

class UIButtonController : public NorwendBehaviour {
public:
    // Must be bound, as SetupButtonEnable uses it unchecked; the parts marked Absent are tested
    // before use.
    Bound<Button> button{"button"};
    Bound<HitBox> buttonCollider{"buttonCollider", Absent};
    Bound<SceneObject> buttonSelectedEffect{"buttonSelectedEffect", Absent};
    Bound<Label> buttonLabel{"buttonLabel", Absent};
    Setting<std::uint32_t> customerParam{"customerParam"};

    void SetupButtonLabel(const std::string& text);  // does nothing where the layout has fixed the text
    void SetupButtonAsSelected(bool selected);
    void SetupButtonEnable(bool enable);
    void ShowButton(bool show) { GetObject().SetActive(show); }
    std::uint32_t GetUinParam() const { return customerParam; }

private:
    void OnWake() override;
    // False until OnWake has looked at the label, so text set before then is written.
    bool isLabelFixed_ = false;
};
