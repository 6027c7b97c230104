/*
 * Leads the player step by step to the facility that is recommended next. A new list of facilities
 * or a change in what is owned has the target chosen again, and on low levels AutoRecommendation
 * may start the way there by itself. NextStep reads the state of the editor and names what to
 * point at. RecommendationFacilityObject decides the way: if set, it leads to that facility on
 * this floor and its build-up button; if null, to the core and its shop.
 */
#include "FacilityGuide.h"

#include <algorithm>
#include <set>

#include "FacilityBeasts.h"
#include "FacilityCore.h"
#include "FacilityCrew.h"
#include "FacilityFloors.h"
#include "FacilitySelectedMenu.h"
#include "FacilityStage.h"
#include "SlidingPanel.h"
#include "UINorwendFacilityEdit.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityGuide);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

UINorwendFacilityEdit& FacilityGuide::Editor() const {
    return GetObject().Get<UINorwendFacilityEdit>();
}
UIModelView* FacilityGuide::View() const {
    return Editor().stage->View();
}
NorwendGuide::Speaker FacilityGuide::GetSpeaker() const {
    return UINorwendFacilityEdit::GetFacilityDuvarPersonData();
}
// Holds back both Load and the recommendation that starts by itself.
bool FacilityGuide::IsBookRead() {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuAdventureGuide);
}

// ---- Coming and going

void FacilityGuide::OnShown() {
    constexpr std::uint32_t autoRecommendationLevel = 3;
    // Level 2 still qualifies, 3 doesn't. The permission is renewed at each showing, and
    // AutoRecommendation uses it up.
    EnableAutoRecommendation = OrEmpty(Editor().floors->NorwendLevelData()).level < autoRecommendationLevel;
    Follow(Editor().stage->OnGround, &FacilityGuide::OnGround);
}
void FacilityGuide::OnGround(SceneObject& ground) {
    guide_.OnLoadGround(ground);
    if (IsBookRead())
        Load();
}
void FacilityGuide::OnFrame() {
    if (!WindowManager::IsActiveWindow(WindowIndex::RealTimeTalkBalloon))  // he reads
        UpdateRecommendedNavigation();
}

// ---- What he recommends: a kind of facility that the player hasn't, or a better one on this floor. The smallest
// number comes first.

void FacilityGuide::OnFacilityList() {
    // Has to come before the new choice, since ChooseTarget empties RecommendationFacilityObject.
    if (RecommendationFacilityObject && !RecommendationFacilityObject->Root->IsActive())
        SetRecommendation(false);  // nobody sees it on this floor
    ChangeRecommendationTarget();
    AutoRecommendation();
}
void FacilityGuide::OnOwned() {
    // Something new may change the target, but starting by itself is left to OnFacilityList.
    ChangeRecommendationTarget();
}

bool FacilityGuide::ChooseTarget() {
    // Both are emptied first, so that a search without result leaves no old target behind and
    // returns false.
    RecommendationTargetData = nullptr;
    RecommendationFacilityObject = nullptr;
    // A priority of 0 means not recommended. The comparison is strict, so of two equals the first
    // stays: after a new kind with 5, an evolution with 5 is passed over.
    const auto isBetter = [this](const Row& row) {
        return row && row->recommendedPriority &&
               (!RecommendationTargetData || row->recommendedPriority < RecommendationTargetData->recommendedPriority);
    };
    // Holds base codes, so owning a kind at a higher level also keeps its first level from being
    // recommended.
    std::set<std::uint64_t> owned;
    for (const auto& info : NorwendFacilityInstallModel::GetFacilityInventory())
        owned.insert(OrEmpty(NorwendFacilityTableHelper::GetItem(info->ItemCode)).baseFacilityCode);
    for (const auto& row : AllRows(Tables().NorwendFacilityTable))
        if (row->level <= 1 && isBetter(row) && !owned.contains(row->baseFacilityCode))
            RecommendationTargetData = row;
    // While something on this floor is evolving, no other evolution is proposed, and a kind that
    // the player hasn't is the sole choice.
    const auto& installed = Editor().floors->ObjectInstallList;
    if (std::any_of(installed.begin(), installed.end(),
                    [](const auto& facility) { return facility && facility->EvolutionCompleteTime; }))
        return static_cast<bool>(RecommendationTargetData);
    for (const auto& facility : installed)
        if (facility && facility->MasterData && facility->MasterData->evolutionCode &&
            isBetter(NorwendFacilityTableHelper::GetItem(facility->MasterData->evolutionCode))) {
            RecommendationTargetData = facility->MasterData;
            RecommendationFacilityObject = facility;
        }
    return static_cast<bool>(RecommendationTargetData);
}

void FacilityGuide::AutoRecommendation() {
    // The exchange stands last, so the permission is spent just when nothing else is in the way.
    // If the talk balloon is open, for example, it is kept for the next list.
    if (!IsBookRead() || !RecommendationTargetData || IsRecommended() || !FacilityCrew::isPlayedNpcAnimaNavigation ||
        UINorwendFacilityEdit::IsEvolution() || WindowManager::IsActiveWindow(WindowIndex::RealTimeTalkBalloon) ||
        !std::exchange(EnableAutoRecommendation, false))
        return;
    SetRecommendation(true);
    isNewGachaMsgDuvar =
        UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(UserFlagKey::IndexTutorialNewGacha);
}

// ---- The way there

NorwendGuide::Step FacilityGuide::NextStep() {
    // The talk takes up this one step, and the empty step points at nothing. As the exchange
    // clears the flag, the next call goes on to the target.
    if (std::exchange(isNewGachaMsgDuvar, false)) {
        PlayRecommendedNavigationTalk(TextOf("DIC_NORWEND_FACILITY_NEW_GACHA_DUVAR"), GetSpeaker());
        return {};
    }
    auto& editor = Editor();
    if (!RecommendationTargetData || editor.beasts->IsDisplayingBeastFloor())
        return {};
    const std::string name = RecommendationTargetData->name.Str();
    const auto selected = editor.SelectedFacilityObject();
    // The check for null matters: for a new kind RecommendationFacilityObject is null, and with
    // nothing selected the two would be equal.
    if (selected && selected == RecommendationFacilityObject)
        return {&editor.SelectedMenu().SelectedMenuBuildUpButton->GetObject(), kBuildUp};
    if (selected) {
        SetRecommendation(false);  // the player has something else in mind
        return {};
    }
    // From here on nothing is selected, so the player is first led to the facility itself; once it
    // is selected, the build-up button follows.
    if (RecommendationFacilityObject)
        return {RecommendationFacilityObject->Root.Get(), kThing, name,
                OrEmpty(RecommendationFacilityObject->MasterData).name.Str()};
    const auto& core = *editor.core;
    // The way to a new kind goes by what is open: the core until its menu is in, then the shop
    // button, and nothing while the shop window is there.
    if (!core.FacilityCoreMenu->IsIn())
        return {core.CoreObjectInfo.Root.Get(), kCore, name, TextOf("DIC_NORWEND_FACILITY_CORE")};
    if (WindowManager::IsActiveWindow(WindowIndex::ShopWindow))
        return {};
    return {&core.GetCoreShopButton()->GetObject(), kShop, name};
}
