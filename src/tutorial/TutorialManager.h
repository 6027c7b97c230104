#pragma once
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "core/Instances.h"
#include "core/WindowIndex.h"
#include "engine/Callback.h"

namespace Norwend::Zoz {

// Which tutorials the player has seen, and what starts the next one. A tutorial is named by the UserFlagKey that the
// server keeps for him.
class TutorialManager : public Game::Manager::ManagerBase<TutorialManager> {
public:
    using WindowIndex = Game::NewResources::WindowIndex;

    void InitializeManager();

    static bool IsTutorialEnd(std::string_view key);                       // the player has been through it
    static void SendTutorialEnd(std::string_view key);                     // he has been, from now on
    static void PutOff(std::string_view key);                              // the same until he plays again
    static int GetMenuDramaId(std::string_view key);                       // what is told in it; 0: nothing
    static std::optional<WindowIndex> MenuWindowOf(std::string_view key);  // that teaches it; most have none
    static std::string_view MenuKeyOf(WindowIndex window);

    // These show nothing outside of the field, nor what he has seen.
    static void StartMenuTutorial(std::string_view key);
    static void PlayTutorialLumpCollect();
    static void PlayTutorialReproductionEvent(const Callback<>& onDramaEnd = {});

    static inline bool DisableMenuTutorial = false;         // one that leads through windows runs
    static inline bool TutorialCharacterMenuPopup = false;  // the menu of characters opens in small

private:
    std::set<std::string, std::less<>> putOff_;

    void OnSmithingFacilityInstalled();
    void OnLotteryFacilityInstalled();
    void OnEquipStrengtheningFacilityInstalled();
    void OnSkillStrengtheningFacilityInstalled();
    void OnSecondPumpFacilityInstalled() { PlayTutorialLumpCollect(); }
};

}  // namespace Norwend::Zoz
