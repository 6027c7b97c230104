/*
 * Declares a developer screen on which named buttons and inputs lead to private methods. Each
 * Handler ties a name, such as OnClickDrama, to the method that answers it, and the text inputs,
 * toggles and stick are bound by name in the same way. Work that spans several frames is declared
 * as a Routine, with RoutineHandle fields kept among the members. What the gallery holds, such as
 * the world, the figure, effects and models, sits in the fields at the end and is shared by the
 * methods.
 */
#pragma once
#include <list>
#include <map>

#include "GalleryMap.h"
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class CameraComponent;
class InputField;
class Label;
class Toggle;
class UIDebugList;
class UIGuildMissionBannerManager;
class UIModelLoader;
class UIVirtualStick;
class VFXTest;

// Small things that are hard to come by in the game: any effect and its triggers, the weather of any map at any hour,
// dramas, how guilds stand in their seasons, what a touch meets, characters as windows load them, the first download,
// and a hero who runs where a stick is pushed: ./run --show TestGallery
class TestGallery : public NorwendBehaviour {
private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPressed(SceneObject* ui, bool isDown);
    void OnDragged(SceneObject* ui);
    void ShowTouch(const SceneObject* start, const SceneObject* hover);

    void LoadMap(std::uint32_t code);
    void ApplyWeather();
    void PlayEffect(bool isOnScreen);
    // Both effect buttons meet in PlayEffect and differ only in the flag: true from the screen
    // button, false from the figure button.
    void OnClickScreenEffect() { PlayEffect(true); }
    void OnClickFigureEffect() { PlayEffect(false); }
    void OnClickTrigger();
    void OnClickEffectAnywhere();
    void OnClickEndEffect();
    Routine EndEffectAfter(double seconds);
    void OnChangeParade();
    void ShowEffect(int id);
    void OnClickDrama();
    void OnClickDramas();
    Routine PlayDramas(int first);
    void OnClickStandings();
    void OnClickHeroes();
    void OnClickModels();
    void OnModel(std::uint32_t index, SceneObject* model, Component*);
    void OnClickDownload();
    // Being static, this routine has no gallery to reach: it can touch neither the fields nor the
    // inputs below.
    static Routine Download();

    Bound<UIDebugList> mapList{"mapList"};
    Bound<Label> startLabel{"startLabel"}, hoverLabel{"hoverLabel"}, worldLabel{"worldLabel"};
    Bound<InputField> hourInput{"hourInput"}, effectInput{"effectInput"}, triggerInput{"triggerInput"},
        dramaInput{"dramaInput"}, indexInput{"indexInput"}, lengthInput{"lengthInput"}, paradeInput{"paradeInput"},
        modelsInput{"modelsInput"};
    Bound<Toggle> loops{"loops"}, parade{"parade"};
    Bound<UIVirtualStick> stick{"stick"};
    Bound<UIModelLoader> loader{"loader"};
    Bound<UIGuildMissionBannerManager> banners{"banners"};
    using Me = TestGallery;
    // OnHour and OnChangeParade are the two handlers built with Absent; the others leave that
    // argument out.
    Handler onHour_{"OnHour", this, &Me::ApplyWeather, Absent},
        onScreen_{"OnClickScreenEffect", this, &Me::OnClickScreenEffect},
        onFigure_{"OnClickFigureEffect", this, &Me::OnClickFigureEffect},
        onAnywhere_{"OnClickEffectAnywhere", this, &Me::OnClickEffectAnywhere},
        onTrigger_{"OnClickTrigger", this, &Me::OnClickTrigger},
        onEndEffect_{"OnClickEndEffect", this, &Me::OnClickEndEffect},
        onDrama_{"OnClickDrama", this, &Me::OnClickDrama}, onDramas_{"OnClickDramas", this, &Me::OnClickDramas},
        onHeroes_{"OnClickHeroes", this, &Me::OnClickHeroes}, onModels_{"OnClickModels", this, &Me::OnClickModels},
        onDownload_{"OnClickDownload", this, &Me::OnClickDownload},
        onParade_{"OnChangeParade", this, &Me::OnChangeParade, Absent},
        onStandings_{"OnClickStandings", this, &Me::OnClickStandings};

    GalleryMap map_;
    std::uint32_t mapCode_ = 1;
    Ref<SceneObject> world_, figure_;
    Ref<CameraComponent> eye_;
    HeldEffect effect_;
    // A std::list leaves its elements where they are while others come and go, so a reference to
    // one effect holds until that one is erased.
    std::list<HeldEffect> scattered_;
    // One entry per key, walked in rising order of the keys, whatever the order in which they were
    // put in.
    std::map<std::uint32_t, Ref<SceneObject>> models_;  // by their places
    RoutineHandle ending_, dramas_, download_;
    Ref<VFXTest> parade_;
};
