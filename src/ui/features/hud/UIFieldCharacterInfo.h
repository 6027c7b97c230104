#pragma once
#include <optional>

#include "masterdata/Forward.h"
#include "ui/features/hud/UIFieldPlate.h"

class Sprite;
class UIElementIcon;
class UIExplorerRankCell;
class UIFieldBattleStatusIcon;
class UIIcon;

// The name of somebody in the field, in the colour of what he is to the player, and signs of what he does or wants.
class UIFieldCharacterInfo : public UIFieldPlate {
public:
    enum class EnemyStrength { None, Weak, Rival, Strong };
    using Battle = NorwendData::BattleTableData;

    void SetTarget(Object& target);
    void SetSpecInfo();
    void FadeBehindScenery();  // else his name seems to belong to the roof before him
    EnemyStrength GetEnemyStrength(const Battle& battle) const;
    std::optional<Color> GetLabelColorByBattlePower(const Battle& battle) const;

private:
    void OnShown() override;
    void OnFrame() override;

    void ShowMonster(const Battle& battle);
    void SetupTameSprite(const Battle& battle);
    Color GetLabelColorBySpecialUser() const;
    void UpdateWarEnemyInfo();
    void UpdateNpcMarks();
    void UpdateQuestIcon();
    void UpdateStatus();
    void OnClickTalk();

    Bound<Sprite> iconSprite{"iconSprite"}, joinSprite{"joinSprite"}, questIconSprite{"questIconSprite"},
        npcSprite{"npcSprite"};
    Bound<SceneObject> questUiRootObject{"questUiRootObject"}, questRepeatIconSprite{"questRepeatIconSprite"},
        battlePowerObject{"battlePowerObject"}, campaignEffectObject{"campaignEffectObject"},
        warEnemyPlayerRootObject{"warEnemyPlayerRootObject"}, fishBalloon{"fishBalloon"},
        storyIconRoot{"storyIconRoot"}, autopilotBattleIcon{"autopilotBattleIcon"},
        autopilotMaterialIcon{"autopilotMaterialIcon"};
    Bound<UIIcon> storyIcon{"storyIcon"};
    Bound<Label> battlePowerLabel{"battlePowerLabel"},
        warEnemyPlayerAliveCharacterCountLabel{"warEnemyPlayerAliveCharacterCountLabel"};
    Bound<UIElementIcon> attributeIcon{"attributeIcon"};
    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell"};
    Bound<UIFieldBattleStatusIcon> battleStatusIcon{"battleStatusIcon"};

    Handler onClickTalk_{"OnClickTalk", this, &UIFieldCharacterInfo::OnClickTalk, Absent};

    Setting<Color> m_NpcLabelColor{"m_NpcLabelColor"}, m_PlayerLabelColor{"m_PlayerLabelColor"},
        m_PartyMemberLabelColor{"m_PartyMemberLabelColor"}, guildMemberLabelColor{"guildMemberLabelColor"},
        friendLabelColor{"friendLabelColor"}, guildMemberAndfriendLabelColor{"guildMemberAndfriendLabelColor"},
        monsterLabelColorBoss{"monsterLabelColorBoss"}, monsterLabelColorSafe{"monsterLabelColorSafe"},
        monsterLabelColorUnsafe{"monsterLabelColorUnsafe"}, warEnemyPlayerLabelColor{"warEnemyPlayerLabelColor"};
    // Monsters that are up to so many times as strong as the player's party.
    Setting<std::vector<float>> rates{"rates"};
    Setting<std::vector<Color>> rateColors{"rateColors"};
    Setting<std::string> npcIcon{"npcIcon"}, monsterIconSpriteSafe{"monsterIconSpriteSafe"},
        monsterIconSpriteUnsafe{"monsterIconSpriteUnsafe"}, questAcceptable{"questAcceptable"},
        questReceived{"questReceived"}, questClear{"questClear"}, npcColosseumQuest{"npcColosseumQuest"};
    Setting<int> bossFontSize{"bossFontSize", 30}, normalFontSize{"normalFontSize", 24};
    Setting<float> battlePowerDisplayRange{"battlePowerDisplayRange", 20};
    std::uint32_t shownState_ = 0, shownMode_ = 0;
};
