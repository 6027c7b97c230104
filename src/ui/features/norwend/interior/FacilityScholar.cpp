/*
 * Runs the scholar, who stands in the facility until the guide book is read, along with two guide
 * buttons and a one-time request for story rewards. OnShown decides whether she is wanted and
 * subscribes to the events; the ground's arrival triggers the loading of her model, and the
 * model's arrival creates her balloon. Her hints are worked out afresh from the master table and
 * the player's progress whenever guides or quests change. A tap on her leads to the favourites
 * window, the first time by way of a drama that explains it.
 */
#include "FacilityScholar.h"

#include "FacilityGuide.h"
#include "FacilityStage.h"
#include "FacilityTalks.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilitySpeechBalloon.h"
#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "masterdata/AdventurerGuideNavigationData.h"
#include "masterdata/AdventurerGuideNavigationType.h"
#include "masterdata/DramaData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Stories.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/BookshelfModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "ui/features/character/UICharacterMultiSelectWindow.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityScholar);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;

// ---- Coming and going

void FacilityScholar::OnShown() {
    const bool isWanted = !FacilityGuide::IsBookRead();
    UIUtility::SetActive(buttonAdbentureGuide, isWanted);
    UpdateDuvarGuideButton();
    // The flag lives in the editor and is set by the same call that reads it, so the request
    // starts once however often this part is shown. It stands before the early return because the
    // rewards don't depend on the scholar.
    if (!std::exchange(Editor().IsOpendOnceRequested, true))
        Start(CreateUnrecievedHistoryRewardList());
    // Leaving here also skips the subscriptions below, so no ground event from this opening can
    // load her again.
    if (!isWanted)
        return scholar_.Delete();
    auto& guides = AdventurerGuideModel::Get();
    Follow(Editor().stage->OnGround, &FacilityScholar::OnGround);
    Follow(guides.OnRefreshAdventureGuideInfoList, &FacilityScholar::ShowAdvetureGuideMessage);
    Follow(guides.OnUpdateAdventurerInfo, &FacilityScholar::UpdateAdventurerBadgeState);
    Follow(QuestModel::Get().OnUpdateAchievedQuest, &FacilityScholar::ShowAdvetureGuideMessage);
    // Asked after the handlers are in place, so that the refreshed list can't arrive unheard. The
    // badge is set right away from what the model already holds.
    guides.RefreshAdventurerGuideInfos();
    UpdateAdventurerBadgeState();
}

void FacilityScholar::OnGround(SceneObject& ground) {
    constexpr std::uint32_t kObjectId = 0x80000044;
    scholar_.OnLoadGround(ground);
    if (!AdventureGuideModelLoader) {
        AdventureGuideModelLoader = GetObject().AddChild("AdventureGuideModelLoader").Add<UIModelLoader>();
        AdventureGuideModelLoader->Initialize(kObjectId, {this, &FacilityScholar::OnFacilityAdventureGuideLoadEnd});
    }
    // The ground can come again, for instance with another floor. The loader is then reused, and
    // no second model is requested while one is present or loading.
    if (!scholar_.HasModel() && !AdventureGuideModelLoader->IsLoading(0))
        AdventureGuideModelLoader->LoadNorwendFacility(0, GameSettingsHelper::NorwendFacilityScholerModelID());
}
void FacilityScholar::OnFacilityAdventureGuideLoadEnd(std::uint32_t, SceneObject* model, Component*) {
    UIModelView* view = Editor().stage->View();
    // The view may have gone during loading. Nothing else owns the model yet, so it is deleted
    // here.
    if (!model || !view)
        return UIUtility::DeleteObject(model);
    scholar_.OnLoadModel(*view, *model);
    auto& body = model->Require<CapsuleCollider>();
    // Sets the body that taps are tested against: centred at height 1 and 2 high, it reaches from
    // 0 to 2 when upright, whatever size the model came with.
    body.center = {0, 1, 0};
    body.height = 2;
    balloon_ = scholar_.MakeBalloon(SpeechBalloonUIRoot, SpeechBalloonTemplate, *view);
    balloon_->SetSpeaker(PersonTableHelper::GetPersonData(GameSettingsHelper::NorwendFacilityScholerPersonID()));
    // Guide and quest events that came before this point found no balloon and showed nothing, so
    // the text is filled in now.
    ShowAdvetureGuideMessage();
}

// Empty until her model has loaded and the balloon exists; callers must expect that.
std::optional<Rect> FacilityScholar::Place() const {
    return balloon_ ? balloon_->PlaceOfSpeaker() : std::nullopt;
}

// ---- What she says

static bool IsAdventureNavigationTarget(const NorwendData::AdventurerGuideNavigationData& hint) {
    using Type = NorwendData::AdventurerGuideNavigationType;
    // A CompleteGuide hint stays open until its reward is received, not merely until the guide is
    // completed. A ReleasePost hint stays open until the warp point is active. Other types don't
    // count as open.
    if (hint.condType == Type::CompleteGuide)
        return !AdventurerGuideModel::Get().IsRewardRecived(hint.condParam);
    return hint.condType == Type::ReleasePost &&
           !WarpPointModel::Get().IsActiveWarpPoint(static_cast<std::uint32_t>(hint.condParam));
}
// Gives the open hints of one group, the one with the lowest number. If group 1 is done, group 2
// has two open hints and group 3 has one, the two of group 2 are returned. Where a guide's reward
// is ready to be received, a common text about that replaces the hint's own talk.
std::vector<std::string> FacilityScholar::GetAdventureGuideNavigationMessages() {
    using Type = NorwendData::AdventurerGuideNavigationType;
    std::map<std::uint32_t, std::vector<std::string>> groups;
    for (const auto& [group, hints] : Tables().PartialData->AdventurerGuideNavigationTable)
        for (const auto& hint : hints)
            if (IsAdventureNavigationTarget(hint))
                groups[group].push_back(hint.condType == Type::CompleteGuide &&
                                                AdventurerGuideModel::Get().CanRewardRecived(hint.condParam)
                                            ? TextOf("DIC_ADVENTURE_GUIDE_NAVIGATION_RECEIVABLE_REWARD")
                                            : hint.talk.Str());
    // A group gets its entry with its first open hint, so the first entry in the sorted map is
    // never an empty list.
    return groups.empty() ? std::vector<std::string>() : groups.begin()->second;
}
void FacilityScholar::ShowAdvetureGuideMessage() {
    if (balloon_)
        balloon_->SetMessage(GetAdventureGuideNavigationMessages());
}

// ---- Favourites. The first time she tells what they are for.

bool FacilityScholar::OnScreenTappedForScholarDuvar(const Collider* touched) {
    // False leaves the tap to the caller. That is also the result for a tap on her while a battle
    // event is stacked.
    if (!scholar_.IsSameObject(touched) || UINorwendAlertDuvar::IsBattleEventStacked())
        return false;
    const auto code = GameSettings::Get<std::int32_t>("NORWEND_FACILITY_HERO_TAP_FAVORITE_DRAMA_CODE", 0, "0");
    const auto rows = DramaTableHelper::GetDramaList(code);
    const bool isKnown =
        UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(UserFlagKey::IndexTutorialHeroTapFavorite);
    // Without rows for the drama the favourites open directly and the flag stays unset, so the
    // explanation can still come once there are rows. The check also makes rows[0] valid.
    if (!rows.empty() && !isKnown) {
        // Further taps during the explanation are consumed, but they don't start it twice.
        if (!explaining_.IsRunning())
            explaining_ = Start(ExplainFavorites(code, rows[0].index));
        return true;
    }
    UICharacterMultiSelectWindow::ShowFavorites();
    return true;
}
Routine FacilityScholar::ExplainFavorites(std::int32_t code, std::int32_t index) {
    co_await Editor().talks->PlayDrama(code, index, true);
    // Set after the drama has ended: if the routine is stopped before that, the next tap explains
    // again. The window that the tap asked for opens last.
    UserFlagModel::Set(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutorialHeroTapFavorite, 1);
    UICharacterMultiSelectWindow::ShowFavorites();
}

// ---- Books

void FacilityScholar::UpdateAdventurerBadgeState() {
    UIUtility::SetVisibleBadge(adventurerBadgeController, AdventurerGuideModel::Get().ClearedBadgeFlag);
}
void FacilityScholar::OnClickAdventurerGuideOpen() {
    UIAdventurerGuideWindow::OpenAdventureGuideWindow();
}

// For some days after a story there is a page about it.
void FacilityScholar::UpdateDuvarGuideButton() {
    // An end time of 0 lies in the past and hides the button. The clock is cast to signed so that
    // both sides compare as the same type.
    const std::int64_t end = UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)
                                 ->GetValue(UserFlagKey::IndexTutoriaDuvarGuideDisplayEndTime);
    UIUtility::SetActive(buttonDuvarGuide, end > static_cast<std::int64_t>(GameTime::UnixTimeNow()));
}
void FacilityScholar::OnClickDuvarGuideOpen() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::DuvarGuide));
}

// What the bookshelf shows over itself.
Routine FacilityScholar::CreateUnrecievedHistoryRewardList() {
    BookshelfModel::Get().SendRequestGetRewardEventListInfo();
    co_await Until([] { return BookshelfModel::Get().HasUnreceiveRewardIdList(); });
    UIHollowbardsModel::Get().LoadGalleryBundle({});
}
