#pragma once
#include <optional>

#include "characters/parts/CharaMaterialControl.h"
#include "engine/Event.h"
#include "engine/Ptr.h"

// Colours that a character takes for a while: hit, invincible, looked at. Each has a code of the tables; of those that
// run, the most important one is seen.
class CharacterMaterialColorController : public NorwendBehaviour {
public:
    Event<CharaMaterialControl&> SyncMaterialColor;  // whoever shall look the same listens
    bool IsSilhouette = false;

    // The light that it casts on surfaces near it. There is one in the world: that of the last one that has it.
    bool IsEnablePointLight = false;
    Setting<Vector3> PointLightOffset{"PointLightOffset", Vector3(0, 1, 0)};
    Setting<Color> PointLightColor{"PointLightColor", Color{1, 0.8f, 0.6f, 1}};
    Setting<float> PointLightIntensity{"PointLightIntensity", 1.2f}, PointLightRadius{"PointLightRadius", 5};

    void Add(std::int32_t code, std::optional<float> timeLimit = {});  // seconds; begins anew when it runs already
    void Delete(std::int32_t code);
    void SetDefaultColor();
    void SetSilhouette();
    void SetAlpha(float alpha, float speed);  // fades there
    float TargetAlpha() const { return targetAlpha_; }
    void Restart();  // for the next one that the object becomes
    void OnModelSwitch();
    void OnResetModel();
    Ref<CharaMaterialControl> Ctrl();  // of the model that is shown

private:
    struct PlayInfo {
        explicit PlayInfo(std::int32_t code, std::optional<float> limit = {});
        void Reset(std::optional<float> limit);
        void Update(float delta);
        bool IsFinished() const;

        std::int32_t ColorCode;
        Ptr<const NorwendData::CharacterMaterialColorData> ColorData;
        float playingTime = 0;
        std::optional<float> timeLimit{};
        float BlinkLerpTime = 1;  // 0: its colour is the usual one
        bool isBlinkingToDefault = true;
    };
    void SetColor(const PlayInfo& play, bool gray);
    void UpdateInfo();
    void UpdateAlpha();
    void OnFrame() override;

    Ref<CharaMaterialControl> ctrl_;
    std::vector<PlayInfo> plays_;
    std::optional<PlayInfo> active_;  // that was seen last
    float targetAlpha_ = 1, alpha_ = 1, alphaSpeed_ = 1;
};
