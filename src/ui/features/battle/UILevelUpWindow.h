#pragma once
#include <array>

#include "battle/party/BattleResults.h"
#include "ui/features/battle/UIBattleResultStage.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/GaugeBase.h"
#include "world/effects/HeldEffect.h"

class PlayerBattleData;
class UIIcon;
namespace Norwend::Models {
struct CharacterParameterInfo;
}

// Over a character after a battle: his experience grows, and with each level what he can do.
class UILevelUpCharacterGauge : public GaugeBase {
public:
    using Result = Norwend::Network::mission_protocol::result_character_param_struct;
    using Levels = std::vector<Shared<const Norwend::Models::CharacterParameterInfo>>;  // from the old to the new one
    void Init(const Result& result, const PlayerBattleData& character, const Levels& levels);
    void ShowExperience(const Result& result, const PlayerBattleData& character, const Levels& levels);  // no more
    Vector2 Head, Feet;                        // where he stands on the screen
    float HeightOfGains() const;               // of all that may have grown; 0: nothing has
    void MoveTo(Vector2 middle, float scale);  // with what has grown below it
    void ShowGainsBelowFace();

private:
    void Place(const PlayerBattleData& character);
    Routine CoGaugeValueAddAnimation(std::uint64_t oldExp, std::uint64_t newExp, Levels levels);
    Routine CoParamAnimation(Levels levels);

    Bound<Label> nameLabel{"nameLabel"}, beforeLevelLabel{"beforeLevelLabel"}, afterLevelLabel{"afterLevelLabel"};
    Bound<UIIcon> faceIcon{"faceIcon", Absent};
    Bound<SceneObject> gains{"gains"}, arrowSprite{"arrowSprite"}, noStaminaObject{"noStaminaObject"};
    BoundList<Label> paramLabels{"paramLabels", 5};
    Setting<float> paramEraseWaitTime{"paramEraseWaitTime", 1.5f}, paramStartPosY{"paramStartPosY", -230},
        paramIntervalY{"paramIntervalY", 35};
    bool hasRisen_ = false;
};

// How near everybody has come to his next level, where nobody has reached it.
class UIBattleExperience : public NorwendBehaviour {
public:
    void Show(const std::vector<UILevelUpCharacterGauge::Result>& resultCharacters);

private:
    Template<UILevelUpCharacterGauge> gauge{"gauge"};
    CellList<UILevelUpCharacterGauge> gauges_;
};

// Who has become stronger in a battle.
class UILevelUpWindow : public UIBattleResultStage {
public:
    using Results = std::vector<UILevelUpCharacterGauge::Result>;
    static bool HasNews(const Results& resultCharacters);  // somebody has a new level, or is too tired to go on
    void Init(const Results& resultCharacters);
    static UILevelUpCharacterGauge::Levels GetLevelParams(const PlayerBattleData& character,
                                                          const UILevelUpCharacterGauge::Result& result);

private:
    void OnClosing() override { effects_.clear(); }
    void OnRemoved() override { effects_.clear(); }
    void Spread();
    void SpreadAbove(Vector2 room);
    void SpreadRow(float wholeRoom);
    void Celebrate(const PlayerBattleData& character, std::uint32_t level);

    Template<UILevelUpCharacterGauge> levelUpGauge{"levelUpGauge"};
    Bound<SceneObject> noStaminaObject{"noStaminaObject"};
    std::vector<Ref<UILevelUpCharacterGauge>> gauges_;
    std::vector<HeldEffect> effects_;
};
