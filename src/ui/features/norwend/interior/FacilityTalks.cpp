/*
 * Chooses what a tapped crew member has to say, plays it and reports it. OnScreenTappedForNpc goes
 * through the possibilities in a fixed order, from a choice among several talks over stories and
 * presents down to small talk, and stops at the first that applies. The choice is played by a
 * routine, as a drama or as a scene in the field, and SendNpcTalkEnd or the present's request
 * follows when that is over. playing_ holds this routine, so that another tap doesn't start a
 * second talk, and heard_ keeps the talks from the longest ago to the latest, which
 * ChooseSmallTalk relies on.
 */
#include "FacilityTalks.h"

#include <algorithm>

#include "FacilityGuide.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilitySelectTalkWindow.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyPresentData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/DailyBuffModel.h"
#include "models/norwend/NorwendCrewModel.h"
#include "models/story/StoryModel.h"
#include "ui/features/drama/DramaCommands.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/features/story/StoryScenes.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityTalks);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void FacilityTalks::OnShown() {
    Follow(DailyBuffModel::Get().OnReceiveGetDailyPresent, &FacilityTalks::OnReceiveDailyPresent);
}

// ---- What he says

bool FacilityTalks::OpenSelection(std::uint32_t series) {
    using Window = UINorwendFacilitySelectTalkWindow;
    const auto& crew = *Editor().crew;
    const auto& guests = crew.EventSeries();
    const auto& quests = crew.QuestTalks();
    // Event guests come before quests. A single talk needs no choice, so one guest or one quest
    // leaves the list empty, and the false answer lets the caller go on with the usual order.
    auto talks =
        guests.size() > 1 && Contains(guests, series) ? Window::TalksOf(guests) : std::vector<Ptr<const Talk>>();
    if (talks.empty() && quests.size() > 1 && std::any_of(quests.begin(), quests.end(), [=](const auto& talk) {
            return talk->baseCharacterSeries == series;
        }))
        talks = quests;
    if (talks.empty())
        return false;
    // The list is captured by value, since the window may use it after this method has returned.
    WindowManager::CreateAndOpen<Window>([this, talks](Window& window) {
        window.Setup(talks, {this, [this](const Talk& talk) { ShowNpcTapEvent(talk, true); }});
    });
    return true;
}

static Ptr<const NorwendData::DailyPresentData> PresentOf(const NorwendData::CharacterData& character) {
    const auto baseCode = static_cast<std::uint32_t>(character.baseCharacterCode);
    auto& days = DailyBuffModel::Get();
    return days.CheckCanAnniversaryTapEvent(baseCode) ? days.GetDailyPresentData(baseCode) : nullptr;
}
bool FacilityTalks::IsSilent(const Collider* touched) const {
    using Table = NorwendFacilityTalkTableHelper;
    const auto* member = Editor().crew->FindByCollider(touched);
    // Needs a member, no present and an empty table for both kinds of talk. Whether a story is
    // valid just now isn't asked, so somebody with only invalid stories doesn't count as silent.
    const std::uint32_t series = member ? OrEmpty(member->character->personData).series : 0;
    return member && !PresentOf(*member->character) && Table::GetNorwendFacilityTalkData(series, false).empty() &&
           Table::GetNorwendFacilityTalkData(series, true).empty();
}

// True means that the tap hit a crew member, even if nothing is said; false leaves the tap to
// others.
bool FacilityTalks::OnScreenTappedForNpc(const Collider* touched) {
    const auto* member = Editor().crew->FindByCollider(touched);
    if (!member)
        return false;
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return true;
    const std::uint32_t series = OrEmpty(member->character->personData).series;
    // The order matters: OpenSelection opens a window, which mustn't happen while a talk is
    // running.
    if (playing_.IsRunning() || OpenSelection(series))
        return true;

    using Table = NorwendFacilityTalkTableHelper;
    Ptr<const Talk> story;
    // The highest priority wins, and of equals the first in the table: with 3, 5, 5 it is the
    // second.
    for (const Talk& talk : Table::GetNorwendFacilityTalkData(series, true))
        if (FacilityCrew::IsValidTalkData(talk) && (!story || talk.priority > story->priority))
            story = &talk;
    if (story) {
        ShowNpcTapEvent(*story, true);
        return true;
    }
    if (const auto present = PresentOf(*member->character)) {
        playing_ = Start(PlayPresent(present));
        return true;
    }
    auto& stories = StoryModel::Get();
    // Where the achieved code has no talk in the table, the member falls back to small talk.
    if (stories.HasAchievableCrossStory(series) && stories.CrossStoryTimeCheck(series))
        if (const auto talk = Table::GetNorwendFacilityTalkData(stories.AchivedCrossStoryDic[series])) {
            ShowNpcTapEvent(*talk, false);
            return true;
        }
    if (const auto smallTalk = ChooseSmallTalk(series))
        ShowNpcTapEvent(*smallTalk, false);
    return true;
}

// Any that the player hasn't heard since he came; then any of those that he heard the longest time ago.
Ptr<const FacilityTalks::Talk> FacilityTalks::ChooseSmallTalk(std::uint32_t series) const {
    const auto all = NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(series, false);
    std::vector<Ptr<const Talk>> talks;
    for (const Talk& talk : all)
        if (!Contains(heard_, talk.code))
            talks.emplace_back(&talk);
    if (talks.empty()) {
        // Going through heard_ and not through the table puts this member's talks in the order of
        // hearing, oldest first; codes of others find no row and drop out.
        for (const std::uint32_t code : heard_)
            if (const auto talk = FirstRow(all, &Talk::code, code))
                talks.push_back(talk);
        // Keeps the older half, rounded up: of 5 talks 3 stay, of 1 it is that one. So the latest
        // isn't repeated at once if there are at least two.
        talks.resize((talks.size() + 1) / 2);
    }
    // Relies on the upper end being left out, as the number is used as an index. With no talks the
    // number isn't used.
    const int chosen = Random::Range(0, static_cast<int>(talks.size()));
    return talks.empty() ? nullptr : talks[static_cast<std::size_t>(chosen)];
}

// ---- Playing it

void FacilityTalks::ShowNpcTapEvent(const Talk& talk, bool isRequestRemake) {
    NorwendFacilityTalkTableHelper::SetToOldTalk(talk.code);
    // Removed and put at the end, so each code is there once and the order of hearing holds.
    std::erase(heard_, talk.code);
    heard_.push_back(talk.code);
    playing_.Stop();
    const auto field = FieldScene::GetInstance();
    // A drama goes before a scene. With neither, or with a scene but no field, nothing is played
    // and no end is reported.
    if (talk.dramaCode)
        playing_ = Start(PlayTalk(&talk, isRequestRemake));
    else if (const auto scene = field ? StoryScenes::SceneOf(talk) : 0)
        playing_ = field->Start(PlayScene(scene, &talk, isRequestRemake));
}

Routine FacilityTalks::PlayDrama(std::int32_t code, std::int32_t index, bool isAchievement) {
    // Clears what an earlier quest left behind, so that IsOrderRefused speaks of this drama alone.
    // PlayScene does the same.
    DramaCommands::ResetQuestOrderStatus();
    Editor().guide->SetRecommendation(false);
    Editor().SetActiveFacilityUI(false);
    const std::uint32_t request =
        UIDrama::Play(code, index, {.reset = false, .achievementCheckIrregular = isAchievement});
    // Waits for this very request; the interface, hidden above, must not come back before it has
    // ended.
    co_await Until([&] { return !UIDrama::IsPlaying(request); });
    Editor().SetActiveFacilityUI(true);
}
// Takes the talk as a Ptr by value, because the routine goes on after its caller has returned.
Routine FacilityTalks::PlayTalk(Ptr<const Talk> talk, bool isRequestRemake) {
    co_await PlayDrama(talk->dramaCode, talk->dramaIndex);
    SendNpcTalkEnd(*talk, isRequestRemake);
}
// The editor makes room for a scene, and doesn't see its end.
Routine FacilityTalks::PlayScene(std::uint64_t scene, Ptr<const Talk> talk, bool isRequestRemake) {
    const FieldStories::Options options{.isFinishWithLoadScreen = false};
    DramaCommands::ResetQuestOrderStatus();
    co_await StoryScenes::Play(scene, options);
    SendNpcTalkEnd(*talk, isRequestRemake);
}
Routine FacilityTalks::PlayPresent(Ptr<const NorwendData::DailyPresentData> present) {
    co_await PlayDrama(static_cast<std::int32_t>(present->DramaCode), static_cast<std::int32_t>(present->DramaIndex));
    // A quest that was offered and turned down leaves the present unrequested.
    if (!IsOrderRefused())
        DailyBuffModel::Get().RequestDailyPresentData(*present);
}

// ---- What comes of it

bool FacilityTalks::IsOrderRefused() {
    // A talk that offered no quest isn't refused. The status is reset after reading, so ask once
    // for each talk.
    const bool isRefused = DramaCommands::questData && !DramaCommands::IsSuccess;
    DramaCommands::ResetQuestOrderStatus();
    return isRefused;
}

void FacilityTalks::SendNpcTalkEnd(const Talk& talk, bool isRequestRemake) {
    // Without a sender nothing is reported, and the crew isn't remade either.
    if (!NetworkManager::ExistSender())
        return;
    if (talk.storyTableCode && CharacterStoryTableHelper::IsCrossStory(talk.storyTableCode)) {
        auto& stories = StoryModel::Get();
        // Done before the refusal is checked, so the tap no longer finds this cross story even if
        // its quest was turned down.
        stories.AchivedCrossStoryDic[talk.baseCharacterSeries] = 0;
        if (IsOrderRefused())
            return;
        stories.SendStoryGetBounty(talk.storyTableCode);
    } else {
        const std::uint64_t baseCode = CharacterTableHelper::GetBaseCodeBySeries(talk.baseCharacterSeries);
        if (!baseCode)
            return;
        NorwendCrewModel::EndTalk(baseCode, talk.code);
    }
    // Looked up among the windows and not through Editor(), because after a scene the editor may
    // be gone.
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    if (editor && isRequestRemake)
        editor->crew->RemakeNpcAll();
}

void FacilityTalks::OnReceiveDailyPresent(Ptr<const NorwendData::DailyBuffData> day, const Items& items) {
    UIQuestRewardWindow::OpenReceiveAnniversaryTapEventRewardWindow(day, items);
}
