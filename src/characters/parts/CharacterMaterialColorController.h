#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class CharaMaterialControl;

// Colours that a character takes for a while: hit, invincible, looked at. Each has a code of the tables; of those that
// run, the most important one is seen.
class CharacterMaterialColorController : public NorwendBehaviour {
public:
    Event<CharaMaterialControl&> SyncMaterialColor;  // whoever shall look the same listens
    bool IsEnablePointLight = false;                 // it lights those around it
    bool IsSilhouette = false;

    void Add(std::int32_t code, std::optional<float> timeLimit = {});  // seconds; begins anew when it runs already
    void Delete(std::int32_t code);
    void SetDefaultColor();
    void SetSilhouette();
    void SetAlpha(float alpha, float speed);  // fades there
    void Restart();                           // for the next one that the object becomes
    void OnModelSwitch();
    void OnResetModel();
    Ref<CharaMaterialControl> Ctrl();  // of the model that is shown
};
