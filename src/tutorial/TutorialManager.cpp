/*
 * Knows which drama and which window belong to a tutorial, and whether the player is done with it.
 * The lookups go through the table kTutorials, by key or backwards by window. What he has seen
 * comes from two places: the flags of UserFlagModel, and putOff_, which lives in the manager's
 * memory. InitializeManager ties the manager to the facility model, whose events then call its
 * handlers.
 */
#include "TutorialManager.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"

namespace Norwend::Zoz {

using Game::NewResources::WindowIndex;
using Models::UserFlagModel;
using Key = Models::UserFlagKey;

// ---- What there is

// What is told in a tutorial, and the window that teaches it when a menu asks.
static constexpr struct {
    // Find returns the first entry with a key, so a second one with the same key would go
    // unnoticed.
    std::string_view key;
    // Must not be 0, which GetMenuDramaId returns for a key that isn't in the table.
    int drama;
    // Left out where no window teaches it: IndexTutorialMenuCharaFirst has drama 100 and no
    // window, IndexTutorialMenuCharaFormation has drama 101 and TutorialMenuFormation.
    std::optional<WindowIndex> window{};
} kTutorials[] = {
    {Key::IndexTutorialMenuCharaFirst, 100},
    {Key::IndexTutorialMenuCharaFormation, 101, WindowIndex::TutorialMenuFormation},
    {Key::IndexTutorialMenuCharaStatus, 102, WindowIndex::TutorialMenuStatus},
    {Key::IndexTutorialMenuCharaEquipment, 103, WindowIndex::TutorialMenuEquipment},
    {Key::IndexTutorialMenuCharaSkill, 104, WindowIndex::TutorialMenuSkill},
    {Key::IndexTutorialMenuCharaStrengthening, 105, WindowIndex::TutorialMenuStrengthening},
    {Key::IndexTutorialMenuCharaEvolution, 106, WindowIndex::TutorialMenuEvolution},
    {Key::IndexTutorialMenuCharaLevelUp, 107, WindowIndex::TutorialMenuLevelUp},
    {Key::IndexTutorialMenuCharaEquipmentBoard, 109, WindowIndex::TutorialMenuEquipmentBoard},
    {Key::IndexTutorialMenuWarehounseChara, 110},
    {Key::IndexTutorialMenuWarehounseMob, 111},
    {Key::IndexTutorialMenuWarehounseWeapon, 112, WindowIndex::TutorialMenuWarehounseWeapon},
    {Key::IndexTutorialMenuWarehounseMaterial, 113, WindowIndex::TutorialMenuWarehounseMaterial},
    {Key::IndexTutorialNorwendFacility, 130},
    {Key::IndexTutorialSmithing, 135},
    {Key::IndexTutorialNorwendExterior, 170},
    {Key::IndexTutorialWarpPoint, 190},
    {Key::IndexTutorialKibidango, 260},
    {Key::IndexTutorialNorwendLevelUp, 200, WindowIndex::TutorialNorwendLevelUp},
    {Key::IndexTutorialLotterySetting, 265},
    {Key::IndexTutorialLottery, 270},
    {Key::IndexTutorialSellGold, 290},
    {Key::IndexTutorialEvolutionLevel, 280},
    {Key::IndexTutorialEquipStrengthening, 320},
    {Key::IndexTutorialShop, 185},
    {Key::IndexTutorialNorwendFacilityLevelUp, 340},
    {Key::IndexTutorialStaminaEmpty, 350},
    {Key::IndexTutorialSkillStrengthening, 136},
    {Key::IndexTutorialMap, 360},
    {Key::IndexTutorialWarpFaclityLevelUp, 510, WindowIndex::TutorialWarpFaclityLevelUp},
    {Key::IndexTutorialNorwendExteriorStrength, 520, WindowIndex::TutorialNorwendExteriorStrength},
    {Key::IndexTutorialAutopilot, 271, WindowIndex::TutorialAutopilot},
    {Key::IndexTutorialFriend, 430, WindowIndex::TutorialFriend},
    {Key::IndexTutorialBeastFloor, 20100},
    {Key::IndexTutorialMenuAuxiliaryEquip, 450, WindowIndex::TutorialMenuAuxiliaryEquip},
    {Key::IndexTutorialMenuFormationSelect, 440, WindowIndex::TutorialMenuFormationSelect},
    {Key::IndexTutorialHighRarityEquipStrengthening, 321},
    {Key::IndexTutorialAdventureGuide, 20300, WindowIndex::TutorialMenuAdventureGuide},
    {Key::IndexTutorialStoryQuestReward, 970, WindowIndex::TutorialStoryQuestReward},
    {Key::IndexTutorialMenuEnigmaFormation, 125, WindowIndex::TutorialMenuEnigmaFormation},
    {Key::IndexTutorialAnimaEnhance, 530, WindowIndex::TutorialAnimaEnhance},
    {Key::IndexTutorialNorwendBattleTopMenuPartBattle, 30050},
    {Key::IndexTutorialNorwendBattleTopMenu, 30051},
    {Key::IndexTutorialCardFirst, 21200},
    {Key::IndexTutorialCardFormation, 21220, WindowIndex::TutorialCardFormation},
    {Key::IndexTutorialCardStatus, 21221, WindowIndex::TutorialCardStatus},
    {Key::IndexTutorialCardRefine, 21222, WindowIndex::TutorialCardRefine},
    {Key::IndexTutorialMenuWarehounseAccessory, 21280},
};

// The result points into the static table, so it stays valid; null means that the key isn't
// listed.
static const auto* Find(std::string_view key) {
    const auto* found =
        std::find_if(std::begin(kTutorials), std::end(kTutorials), [key](const auto& one) { return one.key == key; });
    return found == std::end(kTutorials) ? nullptr : found;
}
int TutorialManager::GetMenuDramaId(std::string_view key) {
    const auto* tutorial = Find(key);
    return tutorial ? tutorial->drama : 0;
}
// Empty has two meanings here: the key is unknown, or its tutorial has no window. GetMenuDramaId
// tells them apart, since it gives 0 just for the unknown one.
std::optional<WindowIndex> TutorialManager::MenuWindowOf(std::string_view key) {
    const auto* tutorial = Find(key);
    return tutorial ? tutorial->window : std::nullopt;
}
// The way back from MenuWindowOf. Entries without a window can't match, because an empty optional
// is unequal to every WindowIndex. A window that isn't in the table gives an empty key, so the
// caller has to check for that.
std::string_view TutorialManager::MenuKeyOf(WindowIndex window) {
    for (const auto& tutorial : kTutorials)
        if (tutorial.window == window)
            return tutorial.key;
    return {};
}

// ---- What the player has seen

bool TutorialManager::IsTutorialEnd(std::string_view key) {
    // What was put off counts as seen without a look at the flags. While there is no manager, the
    // flag alone decides.
    return (GetInstance() && GetInstance()->putOff_.contains(key)) ||
           UserFlagModel::GetCategory(Key::CategoryTutorial)->GetFlag(key);
}
// Nothing goes to UserFlagModel, so this is forgotten together with the manager. The set keeps its
// own copy of the key, and putting off the same one twice changes nothing. Without a manager the
// call has no effect.
void TutorialManager::PutOff(std::string_view key) {
    if (GetInstance())
        GetInstance()->putOff_.emplace(key);
}
// Sets the flag once and spares the call when it is set already. A key in putOff_ also counts as
// ended, so for that one nothing is set as long as the manager holds it.
void TutorialManager::SendTutorialEnd(std::string_view key) {
    if (!IsTutorialEnd(key))
        UserFlagModel::Set(Key::CategoryTutorial, key, 1);
}

// ---- What begins by itself

void TutorialManager::InitializeManager() {
    // The handlers are members, so the manager is handed over with each of them. The one for the
    // second pump goes straight on to PlayTutorialLumpCollect.
    auto& facilities = Models::NorwendFacilityInstallModel::Get();
    facilities.OnSmithingFacilityInstalled.Add(this, &TutorialManager::OnSmithingFacilityInstalled);
    facilities.OnLotteryFacilityInstalled.Add(this, &TutorialManager::OnLotteryFacilityInstalled);
    facilities.OnEquipStrengtheningFacilityInstalled.Add(this, &TutorialManager::OnEquipStrengtheningFacilityInstalled);
    facilities.OnSkillStrengtheningFacilityInstalled.Add(this, &TutorialManager::OnSkillStrengtheningFacilityInstalled);
    facilities.OnSecondPumpFacilityInstalled.Add(this, &TutorialManager::OnSecondPumpFacilityInstalled);
}

}  // namespace Norwend::Zoz
