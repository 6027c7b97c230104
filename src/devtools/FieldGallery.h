#pragma once
#include "engine/Component.h"
#include "engine/Mesh.h"

class Label;

// A piece of the field with people, monsters, a wagon and a village, through a day.
class FieldGallery : public Component {
public:
    static float HeightAt(float x, float z);  // of the ground

private:
    struct Inhabitant {
        Ref<SceneObject> object;
        Ref<Label> name;
        Vector3 middle;  // of the circle that it walks
        float radius, speed, phase;
    };
    void OnWake() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void AddGround();
    void AddVillage();
    void AddSmallThings();
    void AddFire();
    void AddInhabitants();
    void AddInterface();
    void AddPortrait();
    void Add(const std::string& model, int motion, const std::string& name, Vector3 middle, float radius);
    void AddLamp(SceneObject& parent, Vector3 place, const Color& color);
    SceneObject& Place(const char* name, const Shared<Mesh>& mesh, float x, float z, float turn = 0, float scale = 1);
    void SetHour(float hour);
    void OnClickDay() { hour_ = 10; }
    void OnClickNight() { hour_ = 22; }

    Ref<SceneObject> world_, eye_, sun_;
    std::vector<Inhabitant> inhabitants_;
    std::vector<Ref<SceneObject>> lamps_;
    float hour_ = -1;  // below 0: it goes on by itself
    Handler onClickDay_{"OnClickDay", this, &FieldGallery::OnClickDay, Absent};
    Handler onClickNight_{"OnClickNight", this, &FieldGallery::OnClickNight, Absent};
};
