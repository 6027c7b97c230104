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

// Small things that are hard to come by in the game: any effect and its triggers, the weather of any map at any hour,
// dramas, how guilds stand in their seasons, and what a touch meets: ./run --show TestGallery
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
    void OnClickDrama();
    void OnClickStandings();

    Bound<UIDebugList> mapList{"mapList"};
    Bound<Label> startLabel{"startLabel"}, hoverLabel{"hoverLabel"}, worldLabel{"worldLabel"};
    Bound<InputField> hourInput{"hourInput"}, effectInput{"effectInput"}, triggerInput{"triggerInput"},
        dramaInput{"dramaInput"}, indexInput{"indexInput"};
    Bound<Toggle> loops{"loops"};
    Bound<UIGuildMissionBannerManager> banners{"banners"};
    using Me = TestGallery;
    Handler onHour_{"OnHour", this, &Me::ApplyWeather, Absent},
        onScreen_{"OnClickScreenEffect", this, &Me::OnClickScreenEffect},
        onFigure_{"OnClickFigureEffect", this, &Me::OnClickFigureEffect},
        onTrigger_{"OnClickTrigger", this, &Me::OnClickTrigger},
        onEndEffect_{"OnClickEndEffect", this, &Me::OnClickEndEffect},
        onDrama_{"OnClickDrama", this, &Me::OnClickDrama},
        onStandings_{"OnClickStandings", this, &Me::OnClickStandings};

    GalleryMap map_;
    std::uint32_t mapCode_ = 1;
    Ref<SceneObject> world_, figure_;
    Ref<CameraComponent> eye_;
    HeldEffect effect_;
};
