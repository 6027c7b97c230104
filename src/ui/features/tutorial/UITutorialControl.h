#pragma once
#include <deque>

#include "ui/windows/WindowBase.h"

// Opens the tutorial that somebody asks for, and tells him when it is over. What the server wants takes the place of
// whatever is being taught; all others wait for their turn. It is open for as long as something is taught.
class UITutorialControl : public WindowBase {
public:
    enum TutorialType {
        FieldCamera,
        FieldMove,
        FieldMob1,
        FieldNpc,
        FieldMob2,
        BattleAttack = 100,
        BattleSkill,
        BattleHealing,
        BattleSkillAttack,
        FieldMenu = 200,
        FormationMenu,
        EvolutionMenu,
        QuestAuto,
        WarpPoint,
        CommonMenu,
        SellGold,
        Shop,
        Guild,
        StaminaEmpty,
        Map,
        Duel,
        NorwendFacility = 300,
        NorwendExterior,
        NorwendLevelUp,
        Smithing,
        Kibidango,
        Lottery,
        evolutionLevel,
        EquipStrengthening,
        NorwendFacilityLevelUp,
        SkillStrengthening,
        WarpLevelUp,
        Autopilot,
        ReviewFirst,
        ReviewSecond,
        Friend,
        HighRarityEquipStrengthening,
        LotteryFacilitySetting,
        Colosseum = 400,
        ColosseumMenu,
        AnimaEnhance,
        Card = 500
    };

    // ---- The window is made when it is first needed. What there is no tutorial for is over at once.
    static void RequestFieldTutorial(std::uint32_t tutorialCode, const Callback<>& onComplate = {});
    static void RequestBattleTutorial(const std::string& eventName, std::uint32_t tutorialCode,
                                      const Callback<>& onComplate = {});
    static void RequestMenuTutorial(std::string_view key, const Callback<>& onComplate = {});
    static void RequestColosseumTutorial(TutorialType type, const Callback<>& onComplate = {});
    static void RequestTutorialType(TutorialType tutorialType, const Callback<>& onComplate = {});

    static bool HoldsWorld();  // nobody in the field talks or fights: the player is being taught something else

    void Close() override;
    std::uint32_t BattleTutorialCode = 0;  // of the last one in a battle

private:
    struct Request {
        std::optional<WindowIndex> window{};
        Callback<> onComplate{};
        bool isServers = false;
    };
    static void With(const std::function<void(UITutorialControl&)>& ask);
    void Ask(const Request& request);
    Routine Show(WindowIndex window);

    // The windows that teach, by the number that the server says, from 1 on.
    using TutorialSettings = Setting<std::vector<std::string>>;
    static std::optional<WindowIndex> WindowOf(const TutorialSettings& settings, std::uint32_t code);
    struct BattleTutorialSetting {
        Setting<std::string> battleEventName{"battleEventName"};
        TutorialSettings settings{"settings"};
    };
    TutorialSettings fieldTutorialSettingList{"fieldTutorialSettingList"};
    GroupList<BattleTutorialSetting, 8> battleTutorialSettingList{"battleTutorialSettingList"};

    std::optional<Request> current_;
    std::deque<Request> waiting_;
    RoutineHandle showing_;
};
