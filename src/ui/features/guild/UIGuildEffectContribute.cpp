#include "UIGuildEffectContribute.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/UIEffectPlace.h"

COMPONENT(UIGuildEffectContribute);

using Norwend::Zoz::TextOf;

void UIGuildEffectContribute::Setup(std::uint32_t contribute, std::uint32_t guildPoint) {
    untold_ = contribute;
    if (!GetObject().IsActiveInHierarchy())
        return OnHidden();
    effectPlace->Play(EffectId);
    Start(PlayLabelEffect(contribute, guildPoint));
}

Routine UIGuildEffectContribute::PlayLabelEffect(std::uint32_t contribute, std::uint32_t guildPoint) {
    co_await Seconds(EffectLavelWaitTime);
    Start(Rise(EffectContributeLabel, FormatText(TextOf("DIC_GUILD_EFFECT_CONTRIBUTE"), contribute)));
    RaiseTotal();
    co_await Seconds(EffectLavelFirstTime + EffectLavelNextTime);
    EffectContributeLabel->GetObject().SetActive(false);  // however far it has faded
    Start(Rise(EffectGuildPointLabel, FormatText(TextOf("DIC_GUILD_EFFECT_GUILD_POINT"), guildPoint)));
    co_await Seconds(EffectEndWaitTime);
    DeleteThisObject();
}

void UIGuildEffectContribute::RaiseTotal() {
    if (!untold_)
        return;
    if (const auto self = Norwend::Models::GuildModel::Get().SelfGuildMemberInfo())
        self->TotalContribute += untold_;
    untold_ = 0;
}
// Nobody would end it later.
void UIGuildEffectContribute::OnHidden() {
    RaiseTotal();
    GetObject().Destroy();
}

// It rises, and fades while it grows on.
Routine UIGuildEffectContribute::Rise(Ref<Label> label, std::string text) {
    SceneObject& object = label->GetObject();
    label->text = text;
    object.SetLocalPosition({0, EffectLavelInitPosY, 0});
    object.SetLocalScale(Vector3::One() * EffectLavelInitScale);
    object.SetActive(true);
    TweenAlpha::Begin(object, 0, 1);
    TweenPosition::Begin(object, EffectLavelFirstTime, {0, EffectLavelMovePosY, 0});
    TweenScale::Begin(object, EffectLavelFirstTime, Vector3::One() * EffectLavelFirstScale);
    co_await Seconds(EffectLavelFirstTime);
    TweenScale::Begin(object, EffectLavelNextTime, Vector3::One() * EffectLavelNextScale);
    TweenAlpha::Begin(object, EffectLavelNextTime, 0);
}
