/*
 * Declares a test scene whose controls are bound by name and whose callbacks leave their results
 * in a few fields at the end. Those fields are the only link between the callbacks and the line of
 * text drawn in each frame, so a new control needs a field or a reading in OnFrame to become
 * visible.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class ChangePageBtn;
class HoldPressButton;
class Label;
class ScrollPageController;
class SpeciesSelector;
class SweepGesture;
class UIBalloon;
class UICommonProductionController;
class UILabelTasitionControllerAlpha;
class UILongTapComponent;
class UIPinchScaler;
class UIVirtualStick;

// Everything that follows a finger, and what turns pages: ./run --show ControlsGallery
class ControlsGallery : public NorwendBehaviour {
    void OnFirstFrame() override;
    void OnFrame() override;
    // Counts calls, so a press held long enough to repeat the callback raises it more than once.
    void OnHold() { ++held_; }
    void OnLongTap() { ++longTaps_; }
    void OnPinched(float scale) { scale_ = scale; }
    void OnPage(unsigned page);
    void OnSpecies(std::uint32_t species);
    void OnClickReset();
    void OnClickBalloon();
    void OnClickStages();
    void OnClickSaving();
    void OnClickEffect();

    Bound<UIVirtualStick> stick{"stick"};
    Bound<HoldPressButton> hold{"hold"};
    Bound<UILongTapComponent> longTap{"longTap"};
    Bound<UIPinchScaler> map{"map"};
    Bound<SweepGesture> wheel{"wheel"};
    Bound<SceneObject> pageRow{"pageRow"};
    Bound<ScrollPageController> pages{"pages"};
    Bound<ChangePageBtn> pageButtons{"pageButtons"};
    Bound<SpeciesSelector> species{"species"};
    Bound<UIBalloon> balloon{"balloon"};
    Bound<UICommonProductionController> stages{"stages"};
    Bound<UILabelTasitionControllerAlpha> texts{"texts"};
    Bound<Label> state{"state"};
    Handler onClickReset_{"OnClickReset", this, &ControlsGallery::OnClickReset};
    Handler onClickBalloon_{"OnClickBalloon", this, &ControlsGallery::OnClickBalloon};
    Handler onClickStages_{"OnClickStages", this, &ControlsGallery::OnClickStages};
    Handler onClickSaving_{"OnClickSaving", this, &ControlsGallery::OnClickSaving};
    Handler onClickEffect_{"OnClickEffect", this, &ControlsGallery::OnClickEffect};

    int held_ = 0, longTaps_ = 0;
    float scale_ = 1;
    // Kept as text rather than a number so that "none" can stand there until the first choice.
    std::string species_ = "none";
};
