#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class UIEffectPlace;

// Tells what the player has just done for his guild: two numbers rise, one after the other, and then it removes itself.
class UIGuildEffectContribute : public NorwendBehaviour {
public:
    void Setup(std::uint32_t contribute, std::uint32_t guildPoint);

    Setting<int> EffectId{"EffectId", 60001381};
    Setting<float> EffectLavelInitPosY{"EffectLavelInitPosY", 70}, EffectLavelMovePosY{"EffectLavelMovePosY", 100};
    Setting<float> EffectLavelWaitTime{"EffectLavelWaitTime", 0.5f}, EffectLavelInitScale{"EffectLavelInitScale", 0.5f},
        EffectLavelFirstTime{"EffectLavelFirstTime", 0.5f}, EffectLavelFirstScale{"EffectLavelFirstScale", 1},
        EffectLavelNextTime{"EffectLavelNextTime", 0.5f}, EffectLavelNextScale{"EffectLavelNextScale", 1.5f},
        EffectEndWaitTime{"EffectEndWaitTime", 5};

private:
    void OnHidden() override;
    void RaiseTotal();
    Routine PlayLabelEffect(std::uint32_t contribute, std::uint32_t guildPoint);
    Routine Rise(Ref<Label> label, std::string text);

    Bound<Label> EffectContributeLabel{"EffectContributeLabel"}, EffectGuildPointLabel{"EffectGuildPointLabel"};
    Bound<UIEffectPlace> effectPlace{"effectPlace"};
    std::uint32_t untold_ = 0;  // what the player's total doesn't have yet
};
