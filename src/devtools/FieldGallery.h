#pragma once
#include <span>

#include "GalleryMap.h"
#include "engine/Component.h"

class Animation;
class Label;
class Material;

// A piece of the field with the people of the sample world, monsters, the Norwend and a village, through a day: what
// the game can ask of bodies, light and effects, in one place.
class FieldGallery : public Component {
public:
    struct Act {
        int motion;
        float seconds = 0;  // 0: as long as it lasts, loops a while
    };

private:
    struct Dweller {
        Ref<SceneObject> object;
        Ref<Animation> animation;
        Ref<Label> name;
        Vector3 middle;             // of the circle that it walks
        float radius, speed, turn;  // the turn of who stands still
        std::function<std::string(int motion)> pathOf;
        std::vector<Act> acts;
        std::size_t act = 0;
        double until = 0;
    };
    enum class Weather { Clear, Rain, Fog };

    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    static void KeepApart(Label& name, std::span<const std::pair<float, Label*>> nearer);
    void OnDrag(Vector2 delta) override;
    void OnScroll(float delta) override;

    void AddPeople();
    void AddMonsters();
    void AddNorwend();
    void AddFire();
    Dweller& Add(SceneObject* model, std::function<std::string(int)> pathOf, const std::string& name, Vector3 place,
                 float turn, std::vector<Act> acts, float radius = 0, float speed = 0);
    static void Play(Dweller& one, int motion);
    void SetHour(float hour);
    void SetMoment(float hour, Weather weather, const char* name);
    void SetState(const char* name, const std::function<void(Material&)>& change, const char* material = nullptr);

    void OnClickDay() { SetMoment(10.5f, Weather::Clear, "A morning"); }
    void OnClickEvening() { SetMoment(18.4f, Weather::Clear, "An evening"); }
    void OnClickNight() { SetMoment(22.5f, Weather::Clear, "A night"); }
    void OnClickRain() { SetMoment(14, Weather::Rain, "Rain"); }
    void OnClickFog() { SetMoment(8, Weather::Fog, "Fog"); }
    void OnClickMove();
    void OnClickEffects();
    void OnClickFreeze();
    void OnClickStone();
    void OnClickFlash();
    void OnClickFade();
    void OnClickGrey();
    void OnClickRestore();
    void OnClickCloser();
    void OnClickMap();

    GalleryMap map_;
    int number_ = 1;  // of the map
    Ref<SceneObject> world_, eye_, sun_, rain_, effects_;
    std::vector<Dweller> dwellers_;
    float hour_ = -1;  // below 0: it goes on by itself
    Weather weather_ = Weather::Clear;
    std::size_t move_ = 0, place_ = 0;
    float yaw_ = 0, pitch_ = 14, distance_ = 10.5f;
    bool isFlashing_ = false;
    Bound<Label> state{"state", Absent};
    Handler onClickDay_{"OnClickDay", this, &FieldGallery::OnClickDay, Absent};
    Handler onClickEvening_{"OnClickEvening", this, &FieldGallery::OnClickEvening, Absent};
    Handler onClickNight_{"OnClickNight", this, &FieldGallery::OnClickNight, Absent};
    Handler onClickRain_{"OnClickRain", this, &FieldGallery::OnClickRain, Absent};
    Handler onClickFog_{"OnClickFog", this, &FieldGallery::OnClickFog, Absent};
    Handler onClickMove_{"OnClickMove", this, &FieldGallery::OnClickMove, Absent};
    Handler onClickEffects_{"OnClickEffects", this, &FieldGallery::OnClickEffects, Absent};
    Handler onClickFreeze_{"OnClickFreeze", this, &FieldGallery::OnClickFreeze, Absent};
    Handler onClickStone_{"OnClickStone", this, &FieldGallery::OnClickStone, Absent};
    Handler onClickFlash_{"OnClickFlash", this, &FieldGallery::OnClickFlash, Absent};
    Handler onClickFade_{"OnClickFade", this, &FieldGallery::OnClickFade, Absent};
    Handler onClickGrey_{"OnClickGrey", this, &FieldGallery::OnClickGrey, Absent};
    Handler onClickRestore_{"OnClickRestore", this, &FieldGallery::OnClickRestore, Absent};
    Handler onClickCloser_{"OnClickCloser", this, &FieldGallery::OnClickCloser, Absent};
    Handler onClickMap_{"OnClickMap", this, &FieldGallery::OnClickMap, Absent};
};
