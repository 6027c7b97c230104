#include "UIDebugPageBase.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/ParseText.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/character/UICharacterEvolutionResult.h"
#include "ui/features/character/UICharacterLimitBreakResult.h"
#include "ui/features/character/UIZuzeRevovaResult.h"

using namespace Norwend::Models;

// Pages that play what is shown when somebody has grown. Nobody changes by it.
class DebugGrowthScene : public UIDebugPageBase {
protected:
    using Character = Shared<CharacterInventoryInfo>;
    static std::string FirstSerial();
    static Character Owned(const InputField& serial);  // null for an unknown one
    template <class Scene, class F>
    void Play(ResourceID id, F begin);  // one at a time

private:
    bool playing_ = false;
};

std::string DebugGrowthScene::FirstSerial() {
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        return std::to_string(serial);
    return "0";
}
DebugGrowthScene::Character DebugGrowthScene::Owned(const InputField& serial) {
    return ItemInventoryModel::Get().GetCharacterFromSerial(ParseNumber<std::uint32_t>(serial.Value()).value_or(0));
}
template <class Scene, class F>
void DebugGrowthScene::Play(ResourceID id, F begin) {
    if (std::exchange(playing_, true))
        return;
    const Callback<> end(this, [this] { playing_ = false; });
    GrowthScene::Create<Scene>(id, this, [=](Ref<Scene> scene) { scene ? begin(*scene, end) : end(); });
}

class UIDebugEvolution : public DebugGrowthScene {
private:
    void OnOpen() override {
        BeforeSerialInput->SetValue(FirstSerial());
        AfterSerialInput->SetValue(FirstSerial());
    }
    void OnClickPlay() {
        const Character before = Owned(*BeforeSerialInput), after = Owned(*AfterSerialInput);
        if (before && after)
            Play<UICharacterEvolutionResult>(ResourceID::EvolutionResultRoot, [=](auto& scene, const Callback<>& end) {
                scene.Setup(before, after, false, end);
            });
    }
    Bound<InputField> BeforeSerialInput{"BeforeSerialInput"}, AfterSerialInput{"AfterSerialInput"};
    Handler onPlay_{"OnClickPlay", this, &UIDebugEvolution::OnClickPlay};
};
COMPONENT(UIDebugEvolution);

class UIDebugZuzeRevova : public DebugGrowthScene {
private:
    void OnOpen() override { serialInput->SetValue(FirstSerial()); }
    void OnClickPlay() {
        if (const Character character = Owned(*serialInput))
            Play<UIZuzeRevovaResult>(ResourceID::ZuzeRevovaResult, [=](auto& scene, const Callback<>& end) {
                scene.Setup(character, character->Clone(), end);
            });
    }
    Bound<InputField> serialInput{"serialInput"};
    Handler onPlay_{"OnClickPlay", this, &UIDebugZuzeRevova::OnClickPlay};
};
COMPONENT(UIDebugZuzeRevova);

class UIDebugLimitBreak : public DebugGrowthScene {
private:
    void OnFirstFrame() override {
        characterSerialInput->SetValue(FirstSerial());
        characterCodeInput->SetValue("60000000203");
    }
    void Play(const Character& character) {
        if (character)
            DebugGrowthScene::Play<UICharacterLimitBreakResult>(
                ResourceID::LimitBreakResult, [=](auto& scene, const Callback<>& end) { scene.SetUp(character, end); });
    }
    void OnClickPlay() { Play(Owned(*characterSerialInput)); }
    void PlayWithCharacterCode();  // somebody whom the player needn't own

    Bound<InputField> characterSerialInput{"characterSerialInput"}, characterCodeInput{"characterCodeInput"};
    Handler onPlay_{"OnClickPlay", this, &UIDebugLimitBreak::OnClickPlay},
        onPlayCode_{"PlayWithCharacterCode", this, &UIDebugLimitBreak::PlayWithCharacterCode};
};
COMPONENT(UIDebugLimitBreak);

void UIDebugLimitBreak::PlayWithCharacterCode() {
    using namespace Norwend::Network::mission_protocol;
    characterinformation_struct record;
    record.code = ParseNumber<std::uint64_t>(characterCodeInput->Value()).value_or(0);
    record.avatar.resize(enum_avatar_index::end);
    if (Norwend::Zoz::Tables().CharacterTable.Find(record.code))
        Play(Character::Make(record));
}
