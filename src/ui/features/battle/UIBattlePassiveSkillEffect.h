#pragma once
#include <deque>

#include "masterdata/IconData.h"
#include "ui/features/battle/UIBattleSlidingPart.h"

class BattleObjectData;
class Label;
class PlayerBattleData;
class Sprite;
class UIIcon;

// One banner of those below.
class UIBattlePassiveSkillEffectPanel : public UIBattleSlidingPart {
public:
    enum class Kind { Formation, Leader, Passive, DailyBuff };
    struct Content {
        Kind kind{};
        std::string name, description;
        NorwendData::IconData icon{};  // of the one who has it

        bool SaysTheSame(const Content& other) const { return name == other.name && description == other.description; }
    };
    void Set(const Content& content);

private:
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<Sprite> dailyBuffIcon{"dailyBuffIcon"};
};

// Tells at the start of a battle what is in force in it: the player's formation, what his people and the leaders of
// both sides can do. As many banners come at a time as there are panels and room for them, and none after ten seconds.
class UIBattlePassiveSkillEffect : public NorwendBehaviour {
public:
    Setting<bool> IsUsePlayerFormation{"IsUsePlayerFormation", true}, IsUsePlayerPassive{"IsUsePlayerPassive", true},
        IsUsePlayerLeader{"IsUsePlayerLeader", true}, IsUseMobLeader{"IsUseMobLeader", true};
    void Setup();

private:
    using Kind = UIBattlePassiveSkillEffectPanel::Kind;
    using Contents = std::deque<UIBattlePassiveSkillEffectPanel::Content>;
    using Panels = BoundList<UIBattlePassiveSkillEffectPanel>;
    enum class State { Idle, In, Out, End };
    struct Side {
        Contents waiting;
        State state = State::Idle;
    };
    void OnFrame() override;
    std::size_t PlayerPanelsWithRoom() const;
    static void Shorten(Contents& contents, std::size_t panels);
    static void Step(Side& side, const Panels& panels, std::size_t most);
    static void AddFormation(Contents& contents, const BattleObjectData& one);
    static void AddLeaderSkill(Contents& contents, const BattleObjectData& one, std::uint32_t code);
    static void AddPassiveSkills(Contents& contents, const PlayerBattleData& one);

    Setting<float> panelWidth{"panelWidth", 440};  // of the screen's, with the space beside it
    Panels playerInfoPanels{"playerInfoPanels", 4}, mobInfoPanels{"mobInfoPanels", 4};
    Side player_, mob_;
};
