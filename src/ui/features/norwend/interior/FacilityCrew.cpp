/*
 * Picks up to five characters, namely one event guest, one whom a quest is about and three heroes,
 * and lets them walk on the ground the editor shows. OnShown keeps or drops the last crew and
 * starts CreateNpc, which waits for the ground and two server answers before Choose fills members_
 * and Load asks for the models one by one. A model comes back to OnNpcLoadEnd under its index in
 * members_, so the list and the loader are emptied together. Beside this, hint_ runs a routine
 * that hears who has given something today and may then explain it to the player.
 */
#include "FacilityCrew.h"

#include <algorithm>
#include <set>

#include "FacilityFloors.h"
#include "FacilityGuide.h"
#include "FacilityMoves.h"
#include "FacilityStage.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilitySpeechBalloon.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendEventCharaData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Stories.h"
#include "models/hud/DailyBuffModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendCrewModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryModel.h"
#include "protocol/quest_clear_type.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(FacilityCrew);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using NorwendData::CharacterData;

static std::uint32_t SeriesOf(const CharacterData& character) {
    return OrEmpty(character.personData).series;
}
static std::int64_t FlagOf(std::uint64_t category, std::uint64_t index) {
    return UserFlagModel::GetCategory(category)->GetValue(index);
}

// ---- Coming and going

void FacilityCrew::OnShown() {
    // chosenAt_ is in milliseconds and the setting is scaled by this: with a stay of 600, a crew
    // chosen at 1,000,000 is kept until 1,600,000.
    constexpr std::uint64_t kSecond = 1000;
    if (!NetworkManager::ExistReceiver())
        return Clear();
    Follow(Editor().stage->OnGround, &FacilityCrew::OnGround);
    // Who has given something may have changed since the last visit. Without a list OnGround asks
    // again, and CreateNpc waits for the new answer before it chooses.
    acquiredBonusCharaBaseCodeList.reset();
    if (!Config::GetGameConfig().ShowNorwendFacilityCharacter.value())
        return Clear();
    const auto stay = static_cast<std::uint64_t>(GameSettingsHelper::NorwendFacilityUseNpcCacheTick());
    // The old crew goes if keeping is switched off, if its time is over, or if a flag that chose
    // the guest has moved. A chosenAt_ of 0 counts as long past, so it forces a new choice too.
    if (!GameSettingsHelper::NorwendFacilityUseNpcCache() || chosenAt_ + stay * kSecond < Norwend::UnixTime::Now() ||
        HaveFlagsChanged())
        Clear();
    // This runs for a kept crew as well: CreateNpc then loads those who still lack a model or wear
    // something else by now.
    Start(CreateNpc());
}
void FacilityCrew::AskForGivers() {
    // Until HearOfGivers stores the new answer, CreateNpc can't get past its wait.
    acquiredBonusCharaBaseCodeList.reset();
    auto& inventory = InventoryRequests::Get();
    // The favourites are asked for just while there is no list of them; what is available is asked
    // for each time.
    if (!inventory.HeroTapFavoriteBasecodes)
        inventory.SendRequestGetHeroTapFavorite();
    inventory.SendRequestGetHeroTapAvailable();  // others than the last time
    // An earlier question may still be waiting. Stopping it leaves one routine that writes the
    // list and gives a hint.
    hint_.Stop();
    hint_ = Start(HearOfGivers());
}
Routine FacilityCrew::HearOfGivers() {
    const auto answer = NorwendCrewModel::AskGivers();
    co_await answer;
    // After a failure the list stays unset, which is not the same as empty: CreateNpc goes on
    // waiting, and the next ground asks again.
    if (!answer)
        co_return;
    acquiredBonusCharaBaseCodeList = std::get<0>(*answer);
    // An empty list means that nobody has given anything today, and that makes the hint about
    // presents worth giving.
    co_await GiveHint(acquiredBonusCharaBaseCodeList->empty());
}
bool FacilityCrew::HasGiverAboard() const {
    return std::any_of(members_.begin(), members_.end(), [&](const auto& member) {
        const auto baseCode = static_cast<std::uint32_t>(member->character->baseCharacterCode);
        const auto isIn = [=](const auto& list) { return list && Contains(*list, baseCode); };
        // A hero still being loaded, or hidden with the floor, doesn't count, because the hint is
        // about somebody the player can see.
        return member->HasModel() && member->Root->IsActive() &&
               (isIn(InventoryRequests::Get().HeroTapAvailableFavoriteBasecodes) ||
                isIn(InventoryRequests::Get().HeroTapAvailableBasecodes));
    });
}
// The first time the player hears why to talk to them, once he sees somebody who has something; the next time that he
// can choose favourites, unless he has.
Routine FacilityCrew::GiveHint(bool isNew) {
    // Just the first hint about presents needs a giver in sight. It waits for one, or until
    // everybody has come and there is none; the other hint skips this condition.
    const bool isOfAnima = isNew && !isPlayedNpcAnimaNavigation;
    // The guide mustn't talk over another speaker, a question or a tutorial, nor while something
    // is being moved, so all of these have to be quiet in the same moment.
    co_await Until([=, this] {
        return (!isOfAnima || hasEverybodyCome_ || HasGiverAboard()) && Editor().guide->IsInFront() &&
               !Editor().moves->IsMoving() && !UINorwendFacilitySpeechBalloon::IsSomebodySpeaking() &&
               !WindowManager::IsActiveWindow(WindowIndex::RealTimeTalkBalloon) && !UINorwendAlertDuvar::IsAsking() &&
               !WindowManager::IsActiveWindow(WindowIndex::TutorialControl);
    });
    const auto& heroes = InventoryRequests::Get();
    // Either list may still be unanswered. Once a favourite has been seen the flag stays set, so
    // the hint about favourites isn't given to somebody who has some.
    for (const auto* favourites : {&heroes.HeroTapFavoriteBasecodes, &heroes.HeroTapAvailableFavoriteBasecodes})
        isPlayedHeroTapFavoriteNavigation |= *favourites && !(*favourites)->empty();
    const char* hint = nullptr;
    // The exchange marks the first hint as done even when nothing is said. If the first call comes
    // with isNew false, it stays silent, and the next call goes on to the favourites.
    if (!std::exchange(isPlayedNpcAnimaNavigation, true))
        hint = isNew && HasGiverAboard() ? "DIC_NORWEND_FACILITY_GET_ANIMA_NAVIGATION" : nullptr;
    else if (!std::exchange(isPlayedHeroTapFavoriteNavigation, true) && !FacilityGuide::IsBookRead())
        hint = "DIC_CHARACTER_HERO_TAP_FAVORITE_NAVIGATION";
    if (hint)
        NorwendGuide::PlayRecommendedNavigationTalk(TextOf(hint), UINorwendFacilityEdit::GetFacilityDuvarPersonData());
}
void FacilityCrew::OnHidden() {
    // members_ stays for the next visit, but the ground doesn't: CreateNpc has to wait for a new
    // one.
    ground_ = nullptr;
}
bool FacilityCrew::HaveFlagsChanged() const {
    // The list also holds flags of rows that weren't chosen, so a guest who would now take
    // precedence counts as a change too.
    return std::any_of(npcFlagCacheList_.begin(), npcFlagCacheList_.end(),
                       [](const SeenFlag& flag) { return FlagOf(flag.category, flag.index) != flag.value; });
}
void FacilityCrew::RemakeNpcAll() {
    // This comes before the test, so that a call while the editor is hidden still makes the next
    // OnShown choose anew.
    chosenAt_ = 0;
    if (!IsShown() || !Config::GetGameConfig().ShowNorwendFacilityCharacter.value())
        return;
    // A running CreateNpc would go on with indices into the old members_. AskForGivers has to come
    // after this, since the routine it starts would be stopped as well.
    StopRoutines();
    Clear();
    AskForGivers();
    Start(CreateNpc());
}
void FacilityCrew::Clear() {
    members_.clear();
    // With the characters switched off nobody will come, and GiveHint would otherwise wait for
    // them in vain.
    hasEverybodyCome_ = !Config::GetGameConfig().ShowNorwendFacilityCharacter.value();
    chosenAt_ = 0;
    if (npcModelLoader_)
        npcModelLoader_->Clear();
}

// Whatever the server hasn't answered by now, it is asked again on each floor.
void FacilityCrew::OnGround(SceneObject& ground) {
    ground_ = ground;
    if (!acquiredBonusCharaBaseCodeList || !InventoryRequests::Get().IsReceivedHeroTapAvailables())
        AskForGivers();
    // These are the ones from before the change of floor; a model that arrives later gets its
    // ground in OnNpcLoadEnd.
    for (const auto& member : members_)
        member->OnLoadGround(ground);
    ShowNpcs(Editor().floors->displayFloor != FacilityFloors::BeastFloorNumber);
}
void FacilityCrew::ShowNpcs(bool visible) {
    for (const auto& member : members_)
        member->Show(visible);
}
void FacilityCrew::OnFrame() {
    for (const auto& member : members_)
        if (member->Root && member->Root->IsActive())
            member->OnUpdate();
}
void FacilityCrew::SwitchNpcCollider(bool isEnabled) {
    // Somebody whose model hasn't come yet has no collider to switch.
    for (const auto& member : members_)
        if (auto* body = member->Model ? member->Model->Find<CapsuleCollider>() : nullptr)
            body->SetEnabled(isEnabled);
}
FacilityCrew::Member* FacilityCrew::FindByCollider(const Collider* touched) const {
    for (const auto& member : members_)
        if (member->IsSameObject(touched))
            return member.get();
    return nullptr;
}

static Shared<CharacterInventoryInfo> OwnedOf(const CharacterData& character) {
    // The result is null for somebody the player doesn't own, as an event guest may be. Of several
    // with the same code the first one counts.
    const auto owned = ItemInventoryModel::Get().FindCharacters(character.code);
    return owned.empty() ? nullptr : owned[0];
}

// One after the other, so that no frame takes long. Whoever was still on his way when the editor closed comes now, and
// whom the player has dressed anew meanwhile changes at once.
Routine FacilityCrew::CreateNpc() {
    constexpr float kStart = 3, kBetween = 1.5f;
    // Just a new crew keeps the player waiting these three seconds; a kept one goes on at once.
    if (members_.empty())
        co_await Seconds(kStart);
    // ChooseHeroes reads the list of givers without a test, so Choose must not run before this
    // wait is over.
    co_await Until([this] {
        return acquiredBonusCharaBaseCodeList && InventoryRequests::Get().IsReceivedHeroTapAvailables() && ground_;
    });
    if (members_.empty())
        Choose();
    // The loop counts by index and asks for the size again on each turn, because other code runs
    // during the pauses. A new crew of five takes 5 x 1.5 = 7.5 seconds here.
    for (std::uint32_t i = 0; i < members_.size(); ++i) {
        if (members_[i]->HasModel() && members_[i]->IsDressedAs(OwnedOf(*members_[i]->character).get()))
            continue;
        Load(i);
        co_await Seconds(kBetween);
    }
    // It says that the last load has been asked for and its pause is over, not that the model is
    // there. GiveHint waits for it.
    hasEverybodyCome_ = true;
}

void FacilityCrew::Load(std::uint32_t index) {
    constexpr std::uint32_t kFirstObjectId = 0x80000050;
    if (!npcModelLoader_) {
        npcModelLoader_ = GetObject().Add<UIModelLoader>();
        npcModelLoader_->Initialize(kFirstObjectId, {this, &FacilityCrew::OnNpcLoadEnd});
    }
    // The index goes along as the number of the request, and OnNpcLoadEnd finds the member by it.
    members_[index]->Load(*npcModelLoader_, index, OwnedOf(*members_[index]->character).get());
}
void FacilityCrew::OnNpcLoadEnd(std::uint32_t index, SceneObject* model, Component*) {
    UIModelView* view = Editor().stage->View();
    // A load can end after the view has gone or members_ has been emptied. Nobody would take the
    // model then, so it is deleted here.
    if (!model || !view || index >= members_.size())
        return UIUtility::DeleteObject(model);
    Member& member = *members_[index];
    member.OnLoadModel(*view, *model);
    // When the editor has closed meanwhile there is no ground; the next OnGround makes up for it.
    if (ground_)
        member.OnLoadGround(*ground_);
    member.MakeBalloon(ObjectPartsUIRoot, ObjectNpcUITemplate, *view).Set(*member.character, member.type);
    // A newcomer has to follow the floor shown now: on the beasts' floor he is hidden at once like
    // the others.
    ShowNpcs(Editor().floors->displayFloor != FacilityFloors::BeastFloorNumber);
}

// ---- Who comes

void FacilityCrew::Choose() {
    std::vector<Chosen> chosen;
    // The order gives precedence: the guest is left out among the quest characters, and both are
    // left out among the heroes.
    if (const auto guest = ChooseEventCharacter())
        chosen.push_back(*guest);
    const auto wanted = ChooseQuestCharacters(chosen);
    if (!wanted.empty())
        chosen.push_back({wanted.front(), NpcType::QuestNpc});
    // Heroes are checked against the whole of wanted, although just its first one comes. The
    // others have something to tell and mustn't stroll about as if they hadn't.
    for (const Row& hero : ChooseHeroes(chosen, wanted))
        chosen.push_back({hero});
    for (const Chosen& one : chosen) {
        const auto& event = OrEmpty(one.event);
        // An event may name its own point, otherwise the place in the crew counts, from 1. A guest
        // with appearance 7 stands at Point7, and the next one at Point2, as members_ holds one by
        // then.
        const std::int64_t point = event.appearance ? event.appearance : static_cast<std::int64_t>(members_.size()) + 1;
        auto& member = *members_.emplace_back(std::make_unique<Member>("Npc", "Point" + std::to_string(point)));
        member.character = one.character;
        member.type = one.type;
        // Without an event row they walk about; a guest does so just if his row says so.
        member.IsNpcMove = !one.event || event.charaMove;
        member.NpcActionId = static_cast<std::uint32_t>(event.charaAction);
    }
    chosenAt_ = Norwend::UnixTime::Now();
}

static Ptr<const CharacterData> GuestOf(const NorwendData::NorwendEventCharaData& row) {
    // A row names either a person or, with code 0, a series whose first person is taken.
    const auto person = row.viewPersonCode ? PersonTableHelper::GetPersonData(row.viewPersonCode)
                                           : PersonTableHelper::GetFirstBySeries(row.baseCharacterSeries);
    if (!person)
        return nullptr;
    // For a named person with this mark, the one of that series whom the player owns comes in
    // place of the one from the table.
    const auto owned = row.viewPersonCode && person->checkForInventoryType
                           ? ItemInventoryModel::Get().GetCharacterFromSeries(person->series)
                           : nullptr;
    return owned ? owned->Data : CharacterTableHelper::GetCharacterData(person->characterCode);
}

// The first one whose flag is set so; but all of them may have something to tell.
std::optional<FacilityCrew::Chosen> FacilityCrew::ChooseEventCharacter() {
    eventCharaBaseSerieslist_.clear();
    npcFlagCacheList_.clear();
    auto rows = AllRows(Tables().NorwendEventCharaTable);
    // The highest priority comes first, and rows of equal priority keep the order of the table.
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->priority > b->priority; });
    std::optional<Chosen> chosen;
    for (const auto& row : rows) {
        const std::int64_t value = FlagOf(row->flagCategory, row->flagIndex);
        // The value is noted before it is tested, so that HaveFlagsChanged also notices when a row
        // begins to fit.
        npcFlagCacheList_.push_back({row->flagCategory, row->flagIndex, value});
        // Both bounds belong to the range: from 2 to 4 the values 2, 3 and 4 fit.
        const Row guest = value >= row->flagAboveValue && value <= row->flagBelowValue ? GuestOf(*row) : nullptr;
        if (!guest)
            continue;
        // The loop goes on after the first guest, because EventSeries has to name the others who
        // fit too.
        eventCharaBaseSerieslist_.push_back(row->baseCharacterSeries);
        if (!chosen)
            chosen = {guest, NpcType::QuestNpc, row};
    }
    return chosen;
}

static std::vector<Shared<CharacterInventoryInfo>> Heroes() {
    std::vector<Shared<CharacterInventoryInfo>> heroes;
    // Entries without data are left out here, so the callers may use Data without a test.
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (character->Data && !character->IsMonster && !character->IsMercenary())
            heroes.push_back(character);
    return heroes;
}

// Only the first of them comes, but none of them as if he had nothing to tell.
std::vector<FacilityCrew::Row> FacilityCrew::ChooseQuestCharacters(const std::vector<Chosen>& others) {
    questCharaTalkList_.clear();
    std::vector<Row> chosen;
    for (const auto& [code, quest] : QuestModel::Get().InfoDict) {
        // clearParam2 is read as the code of a talk just for quests of this kind; the others are
        // skipped with a null talk.
        const auto talk = quest->ClearType() == quest_clear_type::character_drama
                              ? NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(
                                    static_cast<std::uint32_t>(quest->QuestData->clearParam2))
                              : nullptr;
        if (!talk || !IsValidTalkData(*talk))
            continue;
        for (const auto& hero : Heroes()) {
            // The event guest is there already, and the same character mustn't come a second time.
            const bool isThere = std::any_of(others.begin(), others.end(), [&](const Chosen& other) {
                return other.character->baseCharacterCode == hero->Data->baseCharacterCode;
            });
            if (isThere || SeriesOf(*hero->Data) != talk->baseCharacterSeries)
                continue;
            // The talk is noted just when there is a hero to hold it. One hero per talk is enough,
            // but a hero with two talks is in the result twice, which the sets in ChooseHeroes
            // absorb.
            questCharaTalkList_.push_back(talk);
            chosen.push_back(hero->Data);
            break;
        }
    }
    return chosen;
}

// Who has a story or a present comes first, and no two who are the same person.
std::vector<FacilityCrew::Row> FacilityCrew::ChooseHeroes(const std::vector<Chosen>& others,
                                                          const std::vector<Row>& wanted) const {
    const auto& given = *acquiredBonusCharaBaseCodeList;
    const auto hasGiven = [&](const CharacterData& hero) { return Contains(given, hero.baseCharacterCode); };
    auto& stories = StoryModel::Get();
    const auto heroes = Heroes();
    // Codes of heroes whom the player no longer has don't count towards the limit.
    const auto givers = std::count_if(given.begin(), given.end(), [&](std::uint64_t baseCode) {
        return std::any_of(heroes.begin(), heroes.end(),
                           [=](const auto& hero) { return hero->Data->baseCharacterCode == baseCode; });
    });
    const std::uint32_t limit = GameSettingsHelper::NorwendFacilityNpcAnimaCount() +
                                GameSettingsHelper::NorwendFacilityHeroFavoriteAnimaCount();
    // There is more to get if no owned hero has given yet, or if the limit isn't reached and
    // somebody is left. With 3 + 2 = 5, two givers and another hero make it true, five givers make
    // it false.
    const bool isBonusLeft =
        !givers || (givers < limit && std::any_of(heroes.begin(), heroes.end(),
                                                  [&](const auto& hero) { return !hasGiven(*hero->Data); }));

    // Two entries are the same person if they share the base code or the original one, so both are
    // kept.
    std::set<std::uint64_t> known, persons;
    for (const Chosen& other : others) {
        known.insert(other.character->baseCharacterCode);
        persons.insert(other.character->originalBaseCode);
    }
    for (const Row& hero : wanted) {
        known.insert(hero->baseCharacterCode);
        persons.insert(hero->originalBaseCode);
    }
    struct Candidate {
        std::array<bool, 4> wishes;
        std::uint64_t lot;
        Row hero;
    };
    std::vector<Candidate> candidates;
    for (const auto& owned : heroes) {
        const CharacterData& hero = *owned->Data;
        const std::uint32_t series = SeriesOf(hero);
        // Whoever has given makes room while others still can, unless a cross story waits with
        // him. Once nothing is left to get, he may come again.
        if (isBonusLeft && hasGiven(hero) && !StoryModel::HasAchievableCrossStoryIgnoreDictionary(series))
            continue;
        const auto baseCode = static_cast<std::uint32_t>(hero.baseCharacterCode);
        const auto isIn = [&](const auto& list) { return isBonusLeft && list && Contains(*list, baseCode); };
        // The wishes stand in order of weight: a cross story, an anniversary, a present from a
        // favourite, a present from another. The last two are false for everybody when nothing is
        // left to get.
        candidates.push_back({{stories.HasAchievableCrossStory(series) && stories.CrossStoryTimeCheck(series),
                               DailyBuffModel::Get().CheckCanAnniversaryTapEvent(baseCode),
                               isIn(InventoryRequests::Get().HeroTapAvailableFavoriteBasecodes),
                               isIn(InventoryRequests::Get().HeroTapAvailableBasecodes)},
                              Random::Next(),
                              owned->Data});
    }
    // Arrays compare from the front, so a story alone beats the other three together. Equals go by
    // the lot, drawn once per hero beforehand, since the order must not change during the sort.
    std::sort(candidates.begin(), candidates.end(), [](const Candidate& a, const Candidate& b) {
        return a.wishes != b.wishes ? a.wishes > b.wishes : a.lot < b.lot;
    });
    std::vector<Row> chosen;
    for (const Candidate& candidate : candidates) {
        const std::uint64_t person = candidate.hero->originalBaseCode;
        // The insertion comes last because it also marks the code as known, which mustn't happen
        // to somebody refused for another reason. An original code of 0 names nobody and is not
        // compared.
        if (chosen.size() == kHeroes || (person && persons.contains(person)) ||
            !known.insert(candidate.hero->baseCharacterCode).second)
            continue;
        persons.insert(person);
        chosen.push_back(candidate.hero);
    }
    return chosen;
}

// ---- What they may say

bool FacilityCrew::IsValidTalkData(const Talk& talk) {
    // A code of 0 is an empty place and passes; a quest that is named has to be known to the quest
    // model.
    const auto isOrdered = [](std::uint32_t code) { return !code || QuestModel::Get().GetQuestInfo(code); };
    const auto isMatched = [](const auto& one) { return StoryModel::IsFlagMatched(one.flag); };
    // Who tells a cross story is decided by the story model.
    return !CharacterStoryTableHelper::IsCrossStory(talk.storyTableCode) && StoryModel::IsFlagMatched(talk.baseFlag) &&
           std::all_of(talk.orderedQuests.begin(), talk.orderedQuests.end(), isOrdered) &&
           std::all_of(talk.subCharacters.begin(), talk.subCharacters.end(), isMatched) &&
           StoryModel::IsFlagMatched(talk.sinarioFlag);
}
