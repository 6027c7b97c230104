#pragma once
#include "engine/Maths.h"
#include "engine/Routine.h"

class SceneObject;

// Those who live in a piece of field, made of FieldRecords as the field makes them.
class GalleryField : public Tracked {
public:
    void Load(Vector3 middle);
    Routine Populate();
    void OnFrame();

    SceneObject* Player() const;
    void WalkTo(Vector3 point);                             // the player's character, as after a tap on the ground
    void Stroll();                                          // the others walk a path, and arrive in three seconds
    float StrollSeconds() const { return strollSeconds_; }  // how long it took; 0 before

private:
    void OnArrived();
    void OnPlayerArrived();

    Vector3 middle_;
    double strollBegan_ = 0;
    float strollSeconds_ = 0;
};
