/*
 * Lets a developer replay a tutorial that the player may already have seen. The table in
 * Tutorials() feeds the list, and a row's code is its position there, which OnChosen uses to find
 * the entry again. Begin then runs as a routine: it gives the items the lesson needs, clears the
 * flags that mark it as seen, and starts it either by its type through Teach or by its key through
 * TutorialManager. The items come before the flags, and the window closes last. Two separate
 * handlers switch the adventure guide's entry in the menu.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/NetworkManager.h"
#include "core/constants/UserFlagKey.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/login/UserFlagModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TutorialManager;
using Key = UserFlagKey;

// Starts tutorials anew, with whatever they need.
class UIDebugTutorial : public UIDebugPageBase {
private:
    using Control = UITutorialControl;
    struct Tutorial {
        const char *name, *key;                       // no key: no flag tells whether it was seen
        std::optional<Control::TutorialType> type{};  // none: a menu asks for it by its key
        std::vector<Grant> items{};
        const char* keyOfNext = nullptr;  // whoever has seen the next one doesn't need this one
    };
    static const std::vector<Tutorial>& Tutorials();

    void OnWake() override;
    void OnChosen(const UIDebugList::Row& row);
    // Takes the entry by value because a routine keeps its parameters across its waits, whatever
    // becomes of the caller's object.
    Routine Begin(Tutorial tutorial);
    static void Teach(const std::string& name, Control::TutorialType type);
    void OnFlags() { areFlagsThere_ = true; }
    static void ShowAdventureGuide(bool isShown);
    void AdventureGuideOn() { ShowAdventureGuide(true); }
    void AdventureGuideOff() { ShowAdventureGuide(false); }

    Bound<UIDebugList> tutorialList{"tutorialList"};
    Handler onGuideOn_{"AdventureGuideOn", this, &UIDebugTutorial::AdventureGuideOn},
        onGuideOff_{"AdventureGuideOff", this, &UIDebugTutorial::AdventureGuideOff};
    // Begin clears it before asking the server, and OnFlags sets it when flags arrive, which ends
    // the wait in Begin.
    bool areFlagsThere_ = false;
};
COMPONENT(UIDebugTutorial);

// Built at the first call and shared from then on, so positions and pointers into it stay valid.
// The first entry must stay the first character menu, since Begin compares with it to decide
// whether to hide the menu button. An entry needs a type or a key: "Duels" has no key and is
// started by its type, "Teams" has no type and is started by its key.
const std::vector<UIDebugTutorial::Tutorial>& UIDebugTutorial::Tutorials() {
    constexpr std::uint64_t kBook = 8'000'000'003, kLure = 8'000'000'004, kGoldDust = 2'000'130'001;
    static const std::vector<Tutorial> tutorials{
        {"The first character menu",
         Key::IndexTutorialMenuCharaFirst,
         Control::FieldMenu,
         {{kBook, 10}, {kGold, 10'000}}},
        {"Teams", Key::IndexTutorialMenuCharaFormation},
        {"Evolution", Key::IndexTutorialMenuCharaEvolution, {}, {{kGold, 50'000}}},
        {"Facilities", Key::IndexTutorialNorwendFacility, Control::NorwendFacility},
        {"The wagon from outside", Key::IndexTutorialNorwendExterior, Control::NorwendExterior},
        {"Following a quest", Key::IndexTutorialQuestAuto, Control::QuestAuto},
        {"Warp points", Key::IndexTutorialWarpPoint, Control::WarpPoint},
        {"Using things", Key::IndexTutorialKibidango, Control::Kibidango, {{kLure, 5}}},
        {"Selling for gold", Key::IndexTutorialSellGold, Control::SellGold, {{kGoldDust, 3}}},
        {"The shop", Key::IndexTutorialShop, Control::Shop},
        {"Better facilities", Key::IndexTutorialNorwendFacilityLevelUp, Control::NorwendFacilityLevelUp},
        {"Guilds", Key::IndexTutorialGuild, Control::Guild},
        {"Tired people", Key::IndexTutorialStaminaEmpty, Control::StaminaEmpty},
        {"The map", Key::IndexTutorialMap, Control::Map},
        {"Lotteries",
         Key::IndexTutorialLotterySetting,
         Control::LotteryFacilitySetting,
         {{kGold, 10'000}},
         Key::IndexTutorialLottery},
        {"Cards", Key::IndexTutorialCardFirst, Control::Card, {{kGold, 10'000}}},
        {"Smithing", Key::IndexTutorialSmithing, Control::Smithing},
        {"The first lottery", Key::IndexTutorialLottery, Control::Lottery, {{kCrystal, 1000}}},
        {"Stronger equipment", Key::IndexTutorialEquipStrengthening, Control::EquipStrengthening},
        {"Rare equipment", Key::IndexTutorialHighRarityEquipStrengthening, Control::HighRarityEquipStrengthening},
        {"Stronger skills", Key::IndexTutorialSkillStrengthening, Control::SkillStrengthening},
        {"Duels", nullptr, Control::Duel},
        {"The level of the wagon", Key::IndexTutorialNorwendLevelUp},
        {"Stronger parts of the wagon", Key::IndexTutorialNorwendExteriorStrength},
        {"The level of warps", Key::IndexTutorialWarpFaclityLevelUp},
        {"Friends", Key::IndexTutorialFriend},
        {"The autopilot", Key::IndexTutorialAutopilot},
        {"The anima board", Key::IndexTutorialAnimaEnhance},
        {"Characters: stats", Key::IndexTutorialMenuCharaStatus},
        {"Characters: equipment", Key::IndexTutorialMenuCharaEquipment},
        {"Characters: its board", Key::IndexTutorialMenuCharaEquipmentBoard},
        {"Characters: skills", Key::IndexTutorialMenuCharaSkill},
        {"Characters: strengthening", Key::IndexTutorialMenuCharaStrengthening},
        {"Characters: levels", Key::IndexTutorialMenuCharaLevelUp},
        {"Warehouse: weapons", Key::IndexTutorialMenuWarehounseWeapon},
        {"Warehouse: materials", Key::IndexTutorialMenuWarehounseMaterial},
        {"Card formations", Key::IndexTutorialCardFormation},
        {"Card stats", Key::IndexTutorialCardStatus},
        {"Refining cards", Key::IndexTutorialCardRefine}};
    return tutorials;
}

void UIDebugTutorial::OnWake() {
    std::vector<UIDebugList::Row> rows;
    // The size before each push is the entry's own position, so the first row gets code 0 and
    // "Teams" gets 1.
    for (const Tutorial& tutorial : Tutorials())
        rows.push_back({tutorial.name, rows.size()});
    tutorialList->Show(rows);
    tutorialList->onChosen = {this, &UIDebugTutorial::OnChosen};
}
void UIDebugTutorial::OnChosen(const UIDebugList::Row& row) {
    Run("Preparing...", Begin(Tutorials()[row.code]));
}

// The field's menu has no button until the first lesson brings it; without that lesson it stays.
struct HiddenMenuButton {
    // Runs however Begin is left, also by a thrown Ended, and shows the button again as long as
    // isHidden is still true.
    ~HiddenMenuButton() {
        if (isHidden)
            UserFlagModel::Set(Key::CategoryMenuItem, Key::IndexMenuItemFieldMenuButton, 0);
    }
    bool isHidden = false;
};

// The first one needs the flags of the menu anew.
Routine UIDebugTutorial::Begin(Tutorial tutorial) {
    // Checked before anything is changed, so ending here leaves no flag to restore.
    if (!Norwend::Zoz::NetworkManager::ExistSender())
        throw Ended("Only with a server.");
    HiddenMenuButton button;
    // Comparing the pointers is enough, as the copied entry holds the same one as the table. The
    // null key of "Duels" never matches.
    if (tutorial.key == Tutorials()[0].key) {
        // Set before the flag is written, so that a failure from here on brings the button back.
        button.isHidden = true;
        auto& flags = UserFlagModel::Get();
        // Cleared before the request, or the answer to an earlier run would end the wait at once.
        areFlagsThere_ = false;
        Follow(flags.OnUpdateFlags, &UIDebugTutorial::OnFlags);
        UserFlagModel::Set(Key::CategoryMenuItem, Key::IndexMenuItemFieldMenuButton, 1);
        flags.Request(Key::CategoryMenuItem);
        if (!co_await Until([&] { return areFlagsThere_; }, kPatience))
            throw Ended("The server doesn't tell the flags of the menu.");
    }
    // The lesson may need these, so they have to arrive before it starts. The button is still
    // guarded during this wait.
    co_await GiveAndWait(tutorial.items);
    // From here the lesson is going to start and bring the button itself, so the destructor must
    // leave the flag at 1.
    button.isHidden = false;
    if (tutorial.key)
        UserFlagModel::Set(Key::CategoryTutorial, tutorial.key, 0);
    // Otherwise the lesson would count as not needed. "Lotteries" for instance clears its own flag
    // and that of "The first lottery".
    if (tutorial.keyOfNext)
        UserFlagModel::Set(Key::CategoryTutorial, tutorial.keyOfNext, 0);
    if (tutorial.type)
        Teach(tutorial.name, *tutorial.type);
    else
        TutorialManager::StartMenuTutorial(tutorial.key);
    CloseWindow();
}

// One that ends at once has taught nothing.
void UIDebugTutorial::Teach(const std::string& name, Control::TutorialType type) {
    // Measures from the request to the end in unscaled time, so a slowed or paused game doesn't
    // distort it. An end after 0.2 seconds brings the message, one after 5 seconds doesn't. The
    // name is copied because the callback outlives this call.
    const auto onEnd = [name, begin = Time::UnscaledNow()] {
        constexpr double kMoment = 1;
        if (Time::UnscaledNow() < begin + kMoment)
            CommonDialogManager::Open_Ok(name + ": this player has learnt that, or lacks what it takes.");
    };
    // The callback goes with the dialog manager and not with this page, whose window Begin closes
    // right afterwards.
    Control::RequestTutorialType(type, {CommonDialogManager::GetInstance().Get(), onEnd});
}

// Here alone: the flag hides it.
void UIDebugTutorial::ShowAdventureGuide(bool isShown) {
    const auto menu = UserFlagModel::GetCategory(Key::CategoryMenuItem);
    // The bit means hidden, hence the negation: AdventureGuideOn passes true and writes 0.
    menu->UpdateBit(UserFlagCategory::KeyToIndex(Key::IndexMenuAdventureGuide),
                    UserFlagCategory::KeyToBitCount(Key::IndexMenuAdventureGuide), !isShown);
}
