/*
 * Changes how the actors of a cutscene look while a clip runs, and ends the change when it is
 * left. Most clips gather their targets in OnAwake, change them in OnEnter or OnUpdate and undo
 * that in OnLeave. SurfaceClip and HidingClip hold this pattern for material values and for
 * switched-off objects, so their subclasses supply just the values or the list of targets. The
 * effect clip instead makes an object of its own in advance, hangs it on a carrier when entered,
 * and lets it stop or play out when left.
 */
#include "characters/looks/FieldNorwendParts.h"
#include "characters/parts/CharaMaterialControl.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/WeaponController.h"
#include "core/assets/ResourceStore.h"
#include "direction/cutscenes/ClipData.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/ComponentType.h"
#include "engine/Curve.h"
#include "engine/Effects.h"

// How the people of a cutscene are seen: surfaces, what of them is hidden, and effects.

using namespace Norwend::Zoz;

// ---- Surfaces

class ClipData_RimLight : public ClipData {
    Setting<Color> RimColor{"RimColor", Color::Clear()};
    Setting<Curve> RimIntensity{"RimIntensity"}, RimCurve{"RimCurve"};  // by frame: how strong, and how narrow

    void OnUpdate(float frame) override { Set(RimColor, ValueAt(RimIntensity, frame, 1), ValueAt(RimCurve, frame, 1)); }
    // Leaving writes fixed values, opaque black with 1 and 1, and not what the controls had before
    // the clip.
    void OnLeave(float /*frame*/) override { Set({0, 0, 0, 1}, 1, 1); }
    void Set(const Color& color, float intensity, float curve) {
        // The controls are looked up at each call, so one that is added while the clip runs is
        // reached by the next update.
        for (auto* control : Target().FindAllBelow<CharaMaterialControl>()) {
            control->colors.RimLight = color;
            control->colors.RimLightIntensity = intensity;
            control->rimLightCurve = curve;
        }
    }
};

// Another clip may hide what this one has changed: it is remembered.
class SurfaceClip : public ClipData {
protected:
    void SetValue(const char* name, float value) {
        // Renderers may have gone since OnAwake and material slots may be empty, so both are
        // tested.
        for (const auto& renderer : targets_)
            if (renderer)
                for (const auto& material : renderer->Materials())
                    if (material)
                        material->Set(name, value);
    }

private:
    void OnAwake() override {
        // The list is built from nothing each time, so that a second call does not enter a
        // renderer twice.
        targets_.clear();
        for (auto* renderer : Target().FindAllBelow<Renderer>())
            targets_.emplace_back(renderer);
    }
    std::vector<Ref<Renderer>> targets_;
};

class ClipData_ActorLightControl : public SurfaceClip {
    Setting<Curve> Intensity{"Intensity"};  // of more light than there is, by frame
    void OnUpdate(float frame) override { SetValue("_ForceLightIntensity", ValueAt(Intensity, frame, 0)); }
    void OnLeave(float /*frame*/) override { SetValue("_ForceLightIntensity", 0); }
};

class ClipData_ActorTransparency : public SurfaceClip {
    Setting<Curve> Transparency{"Transparency"};  // by frame
    // The material wants the opposite of the setting: a transparency of 0.25 becomes an opacity of
    // 0.75.
    void OnUpdate(float frame) override { SetValue("_Opacity", 1 - ValueAt(Transparency, frame, 1)); }
    void OnLeave(float /*frame*/) override { SetValue("_Opacity", 1); }
};

class ClipData_CharacterStencil : public ClipData {
    Setting<std::string> DefaultShaderName{"DefaultShaderName", "Standard"};
    Setting<std::string> HairShaderName{"HairShaderName"};           // else the same
    std::vector<std::pair<Shared<Material>, std::string>> shaders_;  // that the materials have usually

    void OnAwake() override {
        // Has to run while the materials still have their usual shaders, since OnLeave gives back
        // exactly what is noted here. A material shared by several renderers is noted several
        // times with the same name, which does no harm.
        shaders_.clear();
        for (auto* renderer : Target().FindAllBelow<SkinnedRenderer>(true))
            for (const auto& material : renderer->Materials())
                if (material)
                    shaders_.emplace_back(material, material->shader);
    }
    void OnUpdate(float /*frame*/) override {
        for (const auto& [material, shader] : shaders_) {
            // Asks the remembered name, because the material's own is already replaced after the
            // first update. The search heeds case: "hair" must be in small letters. Without a
            // HairShaderName hair gets the default shader too.
            const bool isHair = !HairShaderName->empty() && shader.find("hair") != std::string::npos;
            material->shader = isHair ? HairShaderName : DefaultShaderName;
        }
    }
    void OnLeave(float /*frame*/) override {
        for (const auto& [material, shader] : shaders_)
            material->shader = shader;
    }
};

// ---- Hidden parts

class HidingClip : public ClipData {
protected:
    // Filled by OnAwake of the subclass. An empty list is allowed and hides nothing; targets that
    // have gone are passed over.
    std::vector<Ref<SceneObject>> targets_;

private:
    void OnEnter(float /*frame*/) override { Show(false); }
    // Switches the targets on whatever they were before the clip, so a part that was already
    // hidden is shown after it.
    void OnLeave(float /*frame*/) override { Show(true); }
    void Show(bool isShown) {
        for (const auto& target : targets_)
            if (target)
                target->SetActive(isShown);
    }
};

// All but what is held in the hands, which the bones carry.
class ClipData_BodyHide : public HidingClip {
    void OnAwake() override {
        targets_.clear();
        if (const auto* model = Target().FindBelow<CharaMaterialControl>())
            for (auto* part : model->GetObject().Children())
                if (part->FindBelow<SkinnedRenderer>(true) && !part->FindBelow<WeaponController>(true))
                    targets_.emplace_back(part);
    }
};

// Wheels and beast of a Norwend.
class ClipData_NorwendBodyHide : public HidingClip {
    void OnAwake() override {
        targets_.clear();
        const auto* model = Target().FindBelow<CharacterBaseModelSetting>();
        // Without a model, or without a child of that name, the list stays empty.
        if (auto* body = model ? model->GetObject().FindChild("Body") : nullptr)
            targets_.emplace_back(body);
    }
};

// What is mounted on it.
class ClipData_NorwendPartsHide : public HidingClip {
    void OnAwake() override {
        targets_.clear();
        // The name for number 0 without its last character serves as a prefix for all numbers. If
        // it were "Part0", then "Part" would be left, which fits "Part1" and "Part12" too.
        const std::string name = FieldNorwendParts::CreateNorwendPartObjectName(0);
        if (const auto* model = Target().FindBelow<CharacterBaseModelSetting>())
            for (auto* part : model->GetObject().Children())
                if (part->name.starts_with(std::string_view(name).substr(0, name.size() - 1)))
                    targets_.emplace_back(part);
    }
};

// ---- Effects

class ClipData_VFX : public ClipData {
    // The order counts: Place takes everything from Scale onwards as a wish to ignore the scale,
    // so a new value must stand on the right side of it.
    enum class Ignored { Nothing, Rotation, Tilt, Scale, RotationAndScale, TiltAndScale };  // of what carries it
    friend bool ParseSetting(Ignored& value, std::string_view text) { return EnumNames::Parse(value, text); }

    Setting<std::string> Template{"Template"};
    Setting<Vector3> Position{"Position"}, Rotation{"Rotation"}, Scale{"Scale", Vector3::One()};
    Bound<SceneObject> AttachSceneObject{"AttachSceneObject", Absent};  // else the actor
    Setting<std::string> AttachBoneName{"AttachBoneName"};
    Setting<Ignored> TransformType{"TransformType"};
    Setting<::Color> Color{"Color"};
    Setting<float> Opacity{"Opacity", 1}, Speed{"Speed", 1};
    Setting<Curve> SpeedCurve{"SpeedCurve"};      // times that, by frame
    Setting<int> TriggerOnExit{"TriggerOnExit"};  // leads to its end; 0: it stops
    // Made once in OnAwake and used again at each entry. Null when the template is empty or could
    // not be loaded; the clip then does nothing.
    Ref<SceneObject> effect_;

    std::string PreloadPath() const override { return Template; }

    void OnAwake() override {
        // OnAwake may come again, and without this the earlier copy would stay in the scene.
        if (effect_)
            effect_->Destroy();
        effect_ = nullptr;
        const auto store = ResourceStore::Instance();
        const auto prefab = store && !Template->empty() ? store->LoadResource<Prefab>(Template) : nullptr;
        if (!prefab)
            return;
        effect_ = prefab->Make(Target(), false);
        // OnEnter starts the parts, after it has set carrier, speed and colour.
        for (auto* part : effect_->FindAllBelow<SeenEffect>(true))
            part->playOnAwake = false;
    }

    template <class F>
    void All(F what) {
        if (effect_)
            for (auto* part : effect_->FindAllBelow<SeenEffect>())
                what(*part);
    }
    void SetSpeed(float frame) {
        // Set anew at each update, because the speed of the cutscene may change by frame. A
        // cutscene at 0.5 with Speed 2 and a curve at 1 plays the effect at 0.5 * 2 * 1 = 1.
        const float speed = Player().CurrentPlaySpeed() * Speed * ValueAt(SpeedCurve, frame, 1);
        All([speed](SeenEffect& part) {
            if (auto* composed = dynamic_cast<EffectInstance*>(&part))
                composed->playSpeed = speed;
            else if (auto* particles = dynamic_cast<ParticleSystem*>(&part))
                particles->simulationSpeed = speed;
        });
    }
    // Needs effect_ and the parent that OnEnter has given it. The local pose is chosen so that the
    // ignored share of the carrier cancels out; the position always follows the carrier.
    void Place() {
        const Pose carrier = effect_->GetParent()->WorldPose();
        Pose pose{Position, Quaternion::Euler(Rotation.Get()), Scale};
        const Ignored ignored = TransformType;
        // The carrier's rotation is multiplied in front of the local one, so starting with its
        // inverse leaves just the clip's own rotation in the world. For Tilt the carrier's heading
        // around y is put back in between, and the effect turns with it but stays level.
        if (ignored == Ignored::Rotation || ignored == Ignored::RotationAndScale)
            pose.rotation = carrier.rotation.Inverse() * pose.rotation;
        else if (ignored == Ignored::Tilt || ignored == Ignored::TiltAndScale)
            pose.rotation =
                carrier.rotation.Inverse() * Quaternion::Euler(0, carrier.rotation.Angles().y, 0) * pose.rotation;
        // A carrier scaled by 2 turns an own scale of 1 into 0.5, which is 1 again in the world. A
        // carrier scale of 0 cannot be undone, and the own value is kept.
        const auto undo = [](float own, float carried) { return carried ? own / carried : own; };
        if (ignored >= Ignored::Scale)
            pose.scale = {undo(pose.scale.x, carrier.scale.x), undo(pose.scale.y, carrier.scale.y),
                          undo(pose.scale.z, carrier.scale.z)};
        effect_->SetLocalPose(pose);
    }

    void OnEnter(float frame) override {
        if (!effect_)
            return;
        SceneObject& carrier = AttachSceneObject ? *AttachSceneObject : Target();
        // A bone that is not found is no error: the effect then hangs on the carrier itself.
        auto* bone = AttachBoneName->empty() ? nullptr : carrier.FindDescendant(AttachBoneName.Get());
        effect_->SetParent(bone ? *bone : carrier);
        effect_->SetActive(true);
        // Takes back the number that an earlier OnLeave may have shown, so that a second entry
        // starts from the beginning.
        EffectPart::Show(*effect_, 0);
        SetSpeed(frame);
        All([this](SeenEffect& part) {
            // Opacity scales the colour as well as alpha: (1, 0.5, 0, 1) at 0.5 becomes (0.5,
            // 0.25, 0, 0.5).
            part.light = {Color->r * Opacity, Color->g * Opacity, Color->b * Opacity, Color->a * Opacity};
            part.time = 0;
            part.Play();
        });
    }
    void OnUpdate(float frame) override {
        if (!effect_)
            return;
        Place();
        SetSpeed(frame);
    }
    void OnLeave(float /*frame*/) override {
        All([this](SeenEffect& part) {
            // With a trigger, an EffectInstance plays on without looping until it ends. Other
            // kinds of parts are stopped in either case.
            if (TriggerOnExit <= 0 || !dynamic_cast<EffectInstance*>(&part))
                return part.Stop();
            part.loop = false;
        });
        if (effect_ && TriggerOnExit > 0)
            EffectPart::Show(*effect_, TriggerOnExit);
    }
};

COMPONENT(ClipData_RimLight);
COMPONENT(ClipData_ActorLightControl);
COMPONENT(ClipData_ActorTransparency);
COMPONENT(ClipData_CharacterStencil);
COMPONENT(ClipData_BodyHide);
COMPONENT(ClipData_NorwendBodyHide);
COMPONENT(ClipData_NorwendPartsHide);
COMPONENT(ClipData_VFX);
