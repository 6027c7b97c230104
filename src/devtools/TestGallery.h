#pragma once
#include "GalleryMap.h"
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class CameraComponent;
class InputField;
class Label;
class Toggle;
class UIDebugList;
class UIGuildMissionBannerManager;
class UIVirtualStick;
class VFXTest;

// Small things that are hard to come by in the game: any effect and its triggers, the weather of any map at any hour,
// dramas, how guilds stand in their seasons, what a touch meets, and a hero who runs where a stick is pushed:
// ./run --show TestGallery
class TestGallery : public NorwendBehaviour {
private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPressed(SceneObject* ui, bool isDown);
    void OnDragged(SceneObject* ui, Vector2 delta);
    void ShowTouch(const SceneObject* start, const SceneObject* hover);

    void LoadMap(std::uint32_t code);
    void ApplyWeather();
    void PlayEffect(bool isOnScreen);
    void OnClickScreenEffect() { PlayEffect(true); }
    void OnClickFigureEffect() { PlayEffect(false); }
    void OnClickTrigger();
    void OnClickEndEffect() { effect_.End(); }
    Routine EndEffectAfter(double seconds);
    void OnChangeParade();
    void ShowEffect(int id);
    void OnClickDrama();
    void OnClickDramas();
    Routine PlayDramas(int first);
    void OnClickStandings();
    void OnClickHeroes();

    Bound<UIDebugList> mapList{"mapList"};
    Bound<Label> startLabel{"startLabel"}, hoverLabel{"hoverLabel"}, worldLabel{"worldLabel"};
    Bound<InputField> hourInput{"hourInput"}, effectInput{"effectInput"}, triggerInput{"triggerInput"},
        dramaInput{"dramaInput"}, indexInput{"indexInput"}, lengthInput{"lengthInput"}, paradeInput{"paradeInput"};
    Bound<Toggle> loops{"loops"}, parade{"parade"};
    Bound<UIVirtualStick> stick{"stick"};
    Bound<UIGuildMissionBannerManager> banners{"banners"};
    using Me = TestGallery;
    Handler onHour_{"OnHour", this, &Me::ApplyWeather, Absent},
        onScreen_{"OnClickScreenEffect", this, &Me::OnClickScreenEffect},
        onFigure_{"OnClickFigureEffect", this, &Me::OnClickFigureEffect},
        onTrigger_{"OnClickTrigger", this, &Me::OnClickTrigger},
        onEndEffect_{"OnClickEndEffect", this, &Me::OnClickEndEffect},
        onDrama_{"OnClickDrama", this, &Me::OnClickDrama}, onDramas_{"OnClickDramas", this, &Me::OnClickDramas},
        onHeroes_{"OnClickHeroes", this, &Me::OnClickHeroes},
        onParade_{"OnChangeParade", this, &Me::OnChangeParade, Absent},
        onStandings_{"OnClickStandings", this, &Me::OnClickStandings};

    GalleryMap map_;
    std::uint32_t mapCode_ = 1;
    Ref<SceneObject> world_, figure_;
    Ref<CameraComponent> eye_;
    HeldEffect effect_;
    RoutineHandle ending_, dramas_;
    Ref<VFXTest> parade_;
};
