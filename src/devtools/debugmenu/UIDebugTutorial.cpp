#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/Constants.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/login/UserFlagModel.h"
#include "tutorial/TutorialManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TutorialManager;
using Key = UserFlagKey;

// Starts the tutorials of the menus anew, with whatever they need.
class UIDebugTutorial : public UIDebugPageBase {
private:
    struct Tutorial {
        const char *name, *key;
        bool isOfCharacters = false;  // the menu of characters opens in small
        std::vector<Grant> items{};
    };
    static const std::vector<Tutorial>& Tutorials();

    void OnWake() override;
    void OnChosen(const UIDebugList::Row& row);
    Routine Begin(Tutorial tutorial);
    void OnFlags(UserFlagCategory&) { areFlagsThere_ = true; }
    static void ShowAdventureGuide(bool isShown);
    void AdventureGuideOn() { ShowAdventureGuide(true); }
    void AdventureGuideOff() { ShowAdventureGuide(false); }

    Bound<UIDebugList> tutorialList{"tutorialList"};
    Handler onGuideOn_{"AdventureGuideOn", this, &UIDebugTutorial::AdventureGuideOn},
        onGuideOff_{"AdventureGuideOff", this, &UIDebugTutorial::AdventureGuideOff};
    bool areFlagsThere_ = false;
};
COMPONENT(UIDebugTutorial);

const std::vector<UIDebugTutorial::Tutorial>& UIDebugTutorial::Tutorials() {
    constexpr std::uint64_t kBook = 8'000'000'003, kRing = 8'000'000'091, kHoney = 8'000'000'006;
    static const std::vector<Tutorial> tutorials{
        {"The first character menu", Key::IndexTutorialMenuCharaFirst, true, {{kBook, 10}, {kGold, 10'000}}},
        {"Teams", Key::IndexTutorialMenuCharaFormation, true},
        {"Evolution", Key::IndexTutorialMenuCharaEvolution, true, {{kGold, 50'000}}},
        {"Facilities", Key::IndexTutorialNorwendFacility},
        {"The wagon from outside", Key::IndexTutorialNorwendExterior},
        {"Following a quest", Key::IndexTutorialQuestAuto},
        {"Warp points", Key::IndexTutorialWarpPoint},
        {"Taming beasts", Key::IndexTutorialKibidango, false, {{kHoney, 5}}},
        {"Selling for gold", Key::IndexTutorialSellGold, false, {{kRing, 3}}},
        {"The shop", Key::IndexTutorialShop},
        {"Better facilities", Key::IndexTutorialNorwendFacilityLevelUp},
        {"Guilds", Key::IndexTutorialGuild},
        {"Tired people", Key::IndexTutorialStaminaEmpty},
        {"The map", Key::IndexTutorialMap},
        {"Lotteries", Key::IndexTutorialLotterySetting},
        {"Cards", Key::IndexTutorialCardFirst, false, {{kGold, 10'000}}}};
    return tutorials;
}

void UIDebugTutorial::OnWake() {
    std::vector<UIDebugList::Row> rows;
    for (const Tutorial& tutorial : Tutorials())
        rows.push_back({tutorial.name, rows.size()});
    tutorialList->Show(rows);
    tutorialList->onChosen = {this, &UIDebugTutorial::OnChosen};
}
void UIDebugTutorial::OnChosen(const UIDebugList::Row& row) {
    Run("Preparing...", Begin(Tutorials()[row.code]));
}

// The first one needs the flags of the menu anew.
Routine UIDebugTutorial::Begin(Tutorial tutorial) {
    if (tutorial.key == Tutorials()[0].key) {
        auto& flags = UserFlagModel::Get();
        areFlagsThere_ = false;
        Follow(flags.OnUpdateFlags, &UIDebugTutorial::OnFlags);
        UserFlagModel::Set(Key::CategoryMenuItem, Key::IndexMenuItemFieldMenuButton, 1);
        flags.Request(Key::CategoryMenuItem);
        if (!co_await Until([&] { return areFlagsThere_; }, kPatience))
            throw Ended("The server doesn't tell the flags of the menu.");
    }
    co_await GiveAndWait(tutorial.items);
    UserFlagModel::Set(Key::CategoryTutorial, tutorial.key, 0);
    TutorialManager::TutorialCharacterMenuPopup = tutorial.isOfCharacters;
    TutorialManager::StartMenuTutorial(tutorial.key);
    CloseWindow();
}

// Here alone: the flag hides it.
void UIDebugTutorial::ShowAdventureGuide(bool isShown) {
    const auto menu = UserFlagModel::GetCategory(Key::CategoryMenuItem);
    menu->UpdateBit(UserFlagCategory::KeyToIndex(Key::IndexMenuAdventureGuide),
                    UserFlagCategory::KeyToBitCount(Key::IndexMenuAdventureGuide), !isShown);
}
