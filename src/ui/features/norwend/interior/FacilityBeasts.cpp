/*
 * Fills the beast floor with up to four monsters the player owns, plus the floor's owner, and
 * handles taps on them. OnGround starts CreateBeasts, which waits for data, lets Choose pick when
 * nobody is there, and loads the models one after another. OnBeastModelLoadEnd places each model,
 * and OnFrame updates it and plays its effects. A tap starts the owner's talk or makes a beast
 * cheer, followed by a liking request or by GivePresent. The choice outlasts a visit, until it is
 * too old or one of its members is deleted.
 */
#include "FacilityBeasts.h"

#include <algorithm>

#include "FacilityCore.h"
#include "FacilityCrew.h"
#include "FacilityFloors.h"
#include "FacilityStage.h"
#include "FacilityTalks.h"
#include "UINorwendFacilityEdit.h"
#include "core/GameTime.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/norwend/NorwendCrewModel.h"
#include "protocol/stack_item_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(FacilityBeasts);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::EffectID;

// ---- Their floor

bool FacilityBeasts::IsDisplayingBeastFloor() const {
    return Editor().floors->displayFloor == FacilityFloors::BeastFloorNumber;
}
void FacilityBeasts::ShowButton(bool isShown) {
    UIUtility::SetActive(beastFloorButton, isShown && ItemInventoryModel::Get().CheckExistBeastFloorOwner());
}

void FacilityBeasts::OnWake() {
    ItemInventoryModel::Get().OnDeleteCharacterInventoryInfo.Add(this, &FacilityBeasts::CheckIsBeastDeleted);
}
void FacilityBeasts::OnShown() {
    ShowButton(true);
    if (auto& liking = CharacterFavorabilityModel::Get();
        !liking.BeastFloorData && ItemInventoryModel::Get().CheckExistBeastFloorOwner())
        liking.SendRequestMonsterFavorability();  // the character window tells it, too
    Follow(Editor().stage->OnGround, &FacilityBeasts::OnGround);
}
void FacilityBeasts::OnHidden() {
    // Without a ground, a model that finishes loading after this is not placed by
    // OnBeastModelLoadEnd; the next OnGround does it. The beasts themselves are kept for the next
    // showing.
    ground_ = nullptr;
    rewardEffect_.End();
    for (const auto& beast : beasts_)
        beast->effect.End();
}

void FacilityBeasts::LeaveFloor() {
    if (IsDisplayingBeastFloor())
        Editor().floors->ChangeFloor(floorBefore_);
}
void FacilityBeasts::OnClickBeastFloor() {
    auto& editor = Editor();
    if (!ItemInventoryModel::Get().CheckExistBeastFloorOwner())
        return;
    if (IsDisplayingBeastFloor()) {
        LeaveFloor();
    } else {
        // Stored only on the way in. Storing it while the beast floor is shown would make
        // LeaveFloor lead back to the same floor.
        floorBefore_ = editor.floors->displayFloor;
        editor.floors->ChangeFloor(FacilityFloors::BeastFloorNumber);
        // Asked again after ChangeFloor, so the core menu closes only if the floor has really
        // changed.
        if (IsDisplayingBeastFloor())
            editor.core->CloseCoreMenu();
    }
}

// Runs for every floor that is put up, not just the beasts' own. On another floor the beasts are
// hidden but stay loaded, so coming back only has to place and show them.
void FacilityBeasts::OnGround(SceneObject& ground) {
    ground_ = ground;
    const bool isTheirs = IsDisplayingBeastFloor();
    UIUtility::SetActive(beastFloorSprite, !isTheirs);
    UIUtility::SetActive(normalFloorSprite, isTheirs);
    for (const auto& beast : beasts_) {
        if (isTheirs)
            beast->OnLoadGround(ground);
        beast->Show(isTheirs);
    }
    if (!isTheirs)
        return;
    if (auto& liking = CharacterFavorabilityModel::Get(); !liking.BeastFloorData)
        liking.SendRequestMonsterFavorability();
    // A second visit while the first routine is still waiting must not start another, or both
    // would walk the same list and load its models twice.
    if (!creating_.IsRunning())
        creating_ = Start(CreateBeasts());
}

// ---- Who is there

bool FacilityBeasts::IsOwner(const Character& character) const {
    return OrEmpty(character.Data).baseCharacterCode == GameSettingsHelper::NorwendFacilityBeastFloorOwnerCharaCode();
}

Routine FacilityBeasts::CreateBeasts() {
    constexpr float kStart = 3, kBetween = 1.5f;
    constexpr std::uint32_t kFirstObjectId = 0x80000060;
    constexpr std::uint64_t kSecond = 1000;
    const auto stay = static_cast<std::uint64_t>(GameSettingsHelper::NorwendFacilityUseNpcCacheTick());
    // The stay is in seconds and the clock in milliseconds. With a stay of 600, a choice made at
    // 1,000,000 is dropped once the clock has passed 1,600,000. RemakeBeastAll sets chosenAt_ to
    // 0, which puts that moment far in the past.
    if (chosenAt_ + stay * kSecond < Norwend::UnixTime::Now())
        Clear();
    co_await Seconds(kStart);
    // Choose dereferences the list of given bonuses without a check, so it must have arrived by
    // then.
    co_await Until([this] {
        return CharacterFavorabilityModel::Get().BeastFloorData && Editor().crew->acquiredBonusCharaBaseCodeList;
    });
    if (beasts_.empty())
        Choose();
    if (!loader_) {
        loader_ = GetObject().Add<UIModelLoader>();
        loader_->Initialize(kFirstObjectId, {this, &FacilityBeasts::OnBeastModelLoadEnd});
    }
    // Beasts that kept their model from an earlier visit are skipped without a pause, so only the
    // missing ones are loaded, 1.5 seconds apart. The index goes to the loader and comes back in
    // OnBeastModelLoadEnd to find the beast again.
    for (std::uint32_t i = 0; i < beasts_.size(); ++i) {
        if (beasts_[i]->HasModel())
            continue;
        beasts_[i]->Load(*loader_, i, beasts_[i]->info.get());
        co_await Seconds(kBetween);
    }
}

// Those that have given nothing yet come first.
void FacilityBeasts::Choose() {
    constexpr std::size_t kBeasts = 4;
    const auto& given = *Editor().crew->acquiredBonusCharaBaseCodeList;
    struct Candidate {
        bool hasGiven;
        std::uint64_t lot;
        Shared<Character> info;
    };
    std::vector<Candidate> candidates;
    Shared<Character> owner;
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic) {
        // Entries without master data are left out here, because later code reads beast->character
        // without testing it.
        if (!character->Data)
            continue;
        if (character->IsMonster)
            candidates.push_back({Contains(given, character->Data->baseCharacterCode), Random::Next(), character});
        else if (!owner && IsOwner(*character))
            owner = character;
    }
    // False sorts before true in hasGiven, and the random lot decides among equals. Lots are drawn
    // once per candidate, which keeps the comparison consistent during the sort.
    std::sort(candidates.begin(), candidates.end(), [](const Candidate& a, const Candidate& b) {
        return a.hasGiven != b.hasGiven ? b.hasGiven : a.lot < b.lot;
    });
    if (candidates.size() > kBeasts)
        candidates.resize(kBeasts);
    // Added after the cut, so the owner never loses his place to a monster: with six monsters the
    // list holds four of them and then him.
    if (owner)
        candidates.push_back({false, 0, owner});
    for (const Candidate& candidate : candidates) {
        // The size is read before the new entry is added, so the first beast gets "Point1". With
        // four monsters the owner stands at "Point5", with two at "Point3".
        auto& beast = *beasts_.emplace_back(
            std::make_unique<Beast>("BeastFloorNpc", "Point" + std::to_string(beasts_.size() + 1)));
        beast.info = candidate.info;
        beast.character = candidate.info->Data;
    }
    chosenAt_ = Norwend::UnixTime::Now();
}

void FacilityBeasts::OnBeastModelLoadEnd(std::uint32_t index, SceneObject* model, Component*) {
    UIModelView* view = Editor().stage->View();
    // The list may have been cleared while the model was loading. A model with no entry or no view
    // to go to is deleted, as nothing else here would hold it.
    if (!model || !view || index >= beasts_.size())
        return UIUtility::DeleteObject(model);
    Beast& beast = *beasts_[index];
    beast.OnLoadModel(*view, *model);
    // The player may have changed floors in the meantime. The model is then only kept and hidden,
    // and OnGround places it on his return.
    if (ground_ && IsDisplayingBeastFloor())
        beast.OnLoadGround(*ground_);
    beast.MakeBalloon(ObjectPartsUIRoot, ObjectNpcUITemplate, *view)
        .Set(*beast.character, UINorwendFacilityNpcInfo::NpcType::BeastFloorNpc, beast.info->Name);
    beast.Show(IsDisplayingBeastFloor());
}

void FacilityBeasts::Clear() {
    beasts_.clear();
    chosenAt_ = 0;
    if (loader_)
        loader_->Clear();
}
// The player has parted with it, in whatever way.
void FacilityBeasts::CheckIsBeastDeleted(std::uint32_t serial) {
    // Called for any character that is deleted, so most of the work is skipped unless one of those
    // on the floor is meant.
    if (std::none_of(beasts_.begin(), beasts_.end(), [=](const auto& beast) { return beast->info->Serial == serial; }))
        return;
    // Stopped before the list is emptied, since CreateBeasts goes through beasts_ across its
    // waits. The whole group is chosen anew, not just the one that is gone.
    creating_.Stop();
    Clear();
    if (IsShown() && IsDisplayingBeastFloor())
        creating_ = Start(CreateBeasts());
}

void FacilityBeasts::OnFrame() {
    // Counts down before the floor is checked, so the wait between strokes also passes on other
    // floors. It stops at 0.
    touchInterval_ = std::max(touchInterval_ - Time::Delta(), 0.0f);
    if (!IsDisplayingBeastFloor())
        return;
    for (const auto& beast : beasts_) {
        if (!beast->HasModel())
            continue;
        beast->OnUpdate();
        // The timer stands still during a cheer, so a regular effect does not start in the middle
        // of it.
        if (beast->IsCheering())
            continue;
        beast->nextEffectSpawnTime -= Time::Delta();
        if (beast->nextEffectSpawnTime > 0)
            continue;
        using Liking = CharacterFavorabilityModel;
        // The liking is read anew for each effect, so a raised value shows from the next one on.
        // As the timer starts at 0, a beast gets its first effect on its first frame with a model,
        // unless it is cheering.
        const std::uint32_t liking = Liking::GetFavorablityFromInBeastFloor(beast->character->baseCharacterCode);
        PlayEffect(*beast, static_cast<int>(Liking::GetEffectIDByFavorability(liking)));
        beast->nextEffectSpawnTime = Liking::GetRandonNextEffectTime();
    }
}

// Builds the callback that hangs a finished effect one unit above the model's origin and on the
// model's layer. It holds a Ref, since the model may be gone by the time the effect is made; the
// effect is then put to rest.
static Callback<EffectController&> Over(Component& owner, const Ref<SceneObject>& model) {
    return {&owner, [model](EffectController& made) {
                if (!model)
                    return made.Dormancy();
                made.GetObject().SetParent(*model, false);
                made.GetObject().SetLocalPosition({0, 1, 0});
                UIUtility::SetLayer(made, model->layer);
            }};
}
void FacilityBeasts::PlayEffect(Beast& beast, int effect) {
    // An id of 0 means that there is nothing to play.
    if (effect)
        beast.effect.Play({.id = effect}, Over(*this, beast.Model));
}

// ---- Stroking them

std::uint32_t FacilityBeasts::PresentsToday() const {
    const auto& given = Editor().crew->acquiredBonusCharaBaseCodeList;
    if (!given)
        return 0;
    return static_cast<std::uint32_t>(std::count_if(given->begin(), given->end(), [](std::uint64_t baseCode) {
        return CharacterTableHelper::IsMonster(baseCode);  // also one that has left since
    }));
}
bool FacilityBeasts::HasPresent(const Beast& beast) const {
    const auto& given = Editor().crew->acquiredBonusCharaBaseCodeList;
    const int chance = GameSettingsHelper::NorwendFacilityBeastFloorRewardPerTimes();
    // The maximum keeps the upper bound at 1 or more when the setting is 0. Until the list has
    // arrived there is no present, and a beast whose code is in it gives none.
    return Random::Range(0, std::max(chance, 1)) == 0 && given &&
           !Contains(*given, beast.character->baseCharacterCode) &&
           PresentsToday() < GameSettingsHelper::NorwendFacilityBeastRewardCount();
}

bool FacilityBeasts::OnScreenTappedForBeast(const Collider* touched) {
    const auto found =
        std::find_if(beasts_.begin(), beasts_.end(), [=](const auto& beast) { return beast->IsSameObject(touched); });
    if (found == beasts_.end())
        return false;
    Beast& beast = **found;
    // The owner is handled before the touch interval, so he can be spoken to while a stroke is
    // cooling down. Another tap during his talk is swallowed.
    if (IsOwner(*beast.info)) {
        if (!talking_.IsRunning())
            talking_ =
                Start(Editor().talks->PlayDrama(GameSettingsHelper::NorwendFacilityBeastFloorOwnerDramaCodeId(),
                                                GameSettingsHelper::NorwendFacilityBeastFloorOwnerDramaCodeIdx()));
        return true;
    }
    // True although nothing happens: the tap did meet a beast and must not be taken for something
    // behind it.
    if (touchInterval_ > 0 || giving_.IsRunning())
        return true;
    touchInterval_ = CharacterFavorabilityModel::TapintervalTime();
    beast.Cheer();
    PlayEffect(beast, EffectID::BeastFloorOnTouch);
    if (const auto sounds = SoundManager::GetInstance())
        sounds->StopVoiceAll();
    RealTimeTalkManager::Request(RealTimeTalkManager::MenuTestVoice, OrEmpty(beast.character->personData).series,
                                 false);
    // One liking request goes out per stroke on either path, as GivePresent sends its own.
    if (HasPresent(beast)) {
        rewardEffect_.Play({.id = EffectID::BeastFloorRewardGet}, Over(*this, beast.Model));
        giving_ = WindowManager::GetInstance()->Start(GivePresent(*this, beast.info->Serial));
    } else {
        CharacterFavorabilityModel::Get().SendRequestMonsterFavorabilityUp(beast.info->Serial);
    }
    return true;
}

// Whoever leaves before the effect has ended gets it at once: the window manager runs this. He may have been led into a
// battle, and these rooms may be gone.
static bool IsElsewhere() {
    const auto field = FieldScene::GetInstance();
    return field && (!field->IsAreaScene() || field->IsArriving());
}
Routine FacilityBeasts::GivePresent(Ref<FacilityBeasts> beasts, std::uint32_t serial) {
    constexpr double kLongestEffect = 5;
    // Ends when the reward effect is over, when the component is gone, or after five seconds at
    // the latest. From here on the component may vanish at any wait, so only the copied serial is
    // relied upon.
    co_await Until([&] { return !beasts || !beasts->rewardEffect_; }, kLongestEffect);
    const auto answer = NorwendCrewModel::TakePresent(serial);
    co_await Seconds(0.5f);
    CharacterFavorabilityModel::Get().SendRequestMonsterFavorabilityUp(serial);
    co_await answer;
    // Holds the reward window back until the player is in an area scene and has arrived. With no
    // field scene at all the wait ends at once.
    co_await Until([] { return !IsElsewhere(); });
    if (answer.Worked())
        OnPresent(beasts.Get(), serial, std::get<2>(*answer), std::get<3>(*answer));
}

void FacilityBeasts::OnPresent(FacilityBeasts* beasts, std::uint32_t serial, std::uint32_t count,
                               const Rewards& rewards) {
    if (rewards.empty())
        return;
    const auto giver = ItemInventoryModel::Get().GetCharacterFromSerial(serial);
    // Entered locally, so that HasPresent turns this beast down and PresentsToday counts it right
    // away. This is skipped when the rooms are gone, but the window below still opens.
    if (beasts && giver && giver->Data)
        if (auto& given = beasts->Editor().crew->acquiredBonusCharaBaseCodeList)
            given->push_back(giver->Data->baseCharacterCode);
    // Rewards of the same item are added up: stacks of 2 and 3 show as one entry of 5.
    UISimpleGetItemWindow::Counts counts;
    for (const auto& reward : rewards)
        counts[reward.itemcode] += reward.count;
    const std::uint32_t limit = GameSettingsHelper::NorwendFacilityBeastRewardCount();
    SoundManager::OneShotSE(::Sound::SEID::BattleLevelUp);
    UISimpleGetItemWindow::Show(
        counts, TextOf("DIC_CMN_REWARD"),
        FormatText(TextOf("DIC_NORWEND_FACILITY_GET_BEAST_REWARD_MESSAGE_FORMAT"), count, limit),
        FormatText(TextOf("DIC_NORWEND_FACILITY_GET_BEAST_REWARD_MESSAGE_DETAIL"), limit));
}
