/*
 * Plays the scenes of a drama row by row, with speakers, balloon, voice and questions, and fits
 * their layout to the screen. Play hands out a request number and has the window opened; Request
 * takes it up if it is still the newest and starts the coroutine Walk, which goes through the rows
 * and ends in EndDrama. Two numbers keep overlapping calls apart: request_ says which drama is
 * wanted, walk_ which coroutine may still act. Whatever changes the scene or closes the window
 * raises walk_, so code that resumes after a wait has to compare its own number before it touches
 * shared state.
 */
#include "UIDrama.h"

#include "core/LogReport.h"
#include "core/constants/UserFlagKey.h"
#include "core/constants/WindowTag.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/events/EventSceneManager.h"
#include "engine/Animation.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/ScreenOrder.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "engine/Upright.h"
#include "engine/Utf8.h"
#include "field/scene/FieldDramas.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Quests.h"
#include "masterdata/lookups/Stories.h"
#include "models/announce/DailyAnnounceModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestActiveFeedModel.h"
#include "models/story/DramaDataExtensions.h"
#include "models/story/StoryMode.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDramaHistory.h"
#include "ui/features/drama/UIDramaPart.h"
#include "ui/features/drama/UIDramaQuestionList.h"
#include "ui/features/drama/UIDramaTalkBalloon.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::DramaTarget;

COMPONENT(UIDrama);

// What isn't seen while somebody tells a story.
ScreenWishes UIDrama::OutOfTheWay() {
    using enum WindowIndex;
    return {FieldMenu,
            ExpandMap,
            FieldPartyWindow,
            DungeonResultWindow,
            LotteryPurchaseDialog,
            LotterInfoDialog,
            InformationFromBattleDefeat,
            SnsPhotoModeWindow,
            SnsOrisonDialog,
            SnsPhotoAutoMoveWindow,
            EventSceneMenu,
            ChatWindow,
            RealTimeTalkBalloon,
            ChannelWindow,
            ChatShortcutWindow,
            ChatShortcutLocationWindow,
            ChatShortcutFieldPartyRecruitWindow,
            CharacterLibraryWindow,
            BattleMain,
            StoneDetailWindow,
            UserInformation,
            UserInformationCharacter,
            SupportWindow,
            StoryWindow,
            CrossStoryDetailWindow,
            NorwendWarpWindow,
            EventWarpWindow,
            FavoriteWarpPointListWindow,
            DailyAnnounceWindow,
            FlagGachaAnnounceWindow,
            RaidBattleFeedWindow,
            GameMenuPart::CloseState,
            GameMenuPart::CloseCurrencyMenuDisplayStatus,
            GameMenuPart::DisableCloseButton,
            NorwendBattleTopMenu,
            NorwendBattleBackGroundMenu,
            NorwendBattleEquipLoadWindow,
            EventInfo,
            FishingWindow,
            FishingResultWindow,
            CookingWindow,
            CookingConfirmWindow,
            CookingResultWindow,
            ScreenState::EffectBlur,
            BattlePart::HideDisplay};
}

// ---- From outside

bool UIDrama::IsDramaModeAndUIActived() {
    // Play sets the mode before the window is created, so asking for the window alone would answer
    // too late.
    return StoryMode::IsDramaMode || WindowManager::IsActiveWindow(WindowIndex::Drama);
}

bool UIDrama::CoversButtons() {
    return WindowManager::IsActiveWindow(WindowIndex::Drama) &&
           !WindowManager::IsActiveWindow(WindowIndex::TutorialControl);
}

// The number returned is for End, with which a caller can stop its own drama without stopping a
// newer one.
std::uint32_t UIDrama::Play(std::int32_t code, std::int32_t index, const DramaOptions& options) {
    if (options.stopMove)
        FieldManager::ForceSelfMoveStop(true);
    WindowManager::Close({WindowIndex::QuestList, WindowIndex::QuestDetailWindow});
    CameraUtil::SetPostEffectSceneType(PostEffectSceneType::Drama);
    WindowManager::Close(WindowTag::FieldNotNorwend);
    // Zero means that no drama is wanted; the counter itself isn't set back, so a later request
    // doesn't get the number of one that was stopped.
    const std::uint32_t request = request_ = ++requests_;
    const WindowManager::WindowAction<UIDrama> play(
        [=](UIDrama& window) { window.Request(code, index, options, request); });
    const auto begin = [play, request] {
        if (request != request_)
            return;  // it was stopped while it waited
        StoryMode::IsDramaMode = true;
        WindowManager::PerformedToCreateAndWindow<UIDrama>(play);
    };
    const auto waiting = WaitUIProcessController::GetInstance();
    const bool isPartOfStory = EventSceneManager::IsEvent();  // which has waited itself, and has put away the rest
    // An event scene or a drama window that is already active begins at once. Otherwise begin is
    // handed to the controller, and Play can return before anything is open; that is why begin
    // compares the numbers again.
    if (waiting && !isPartOfStory && !WindowManager::IsActiveWindow(WindowIndex::Drama))
        waiting->SetAction({waiting.Get(), begin});
    else
        begin();
    return request;
}

void UIDrama::Stop() {
    WindowManager::Close(WindowIndex::Drama);
    StoryMode::IsDramaMode = false;
    // The effect set in Play belongs to the request: whichever of Stop and Finish clears the
    // request also ends the effect, and the other then finds 0 and leaves the camera alone.
    if (std::exchange(request_, 0))
        CameraUtil::EndPostEffectSceneType();
}

void UIDrama::End(std::uint32_t request) {
    // Without a current request any number will do. This closes a window that stayed open for a
    // result callback after its drama had finished.
    if (!request_ || request_ == request)
        Stop();
}

void UIDrama::PlayOnce(std::string_view tutorialFlag, std::int32_t code, std::int32_t index,
                       const DramaOptions& options) {
    const auto seen = UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial);
    if (!code || !seen || seen->GetValue(tutorialFlag) > 0)
        return;
    Play(code, index, options);
    // Set as soon as the drama is asked for, not when it ends: one that is broken off, or stopped
    // while it still waits, counts as seen.
    UserFlagModel::Set(UserFlagKey::CategoryTutorial, tutorialFlag, 1);
}

void UIDrama::Request(std::int32_t code, std::int32_t index, const DramaOptions& options, std::uint32_t request) {
    if (request != request_)
        return;  // a newer one was asked for before the window was there
    // Another scene of the same code in an open window is a continuation: the history, the balloon
    // and a running skip are kept. So a skip begun in scene 1 can carry on through scene 2 if the
    // result callback asks for that without reset.
    const bool goesOn = !options.reset && IsOpen() && !isDuringCloseAnimation() && code == PlayingCode;
    options_ = options;
    playing_ = request;
    if (goesOn) {
        dramaSkipObject->SetActive(true);
    } else {
        CommonDialogManager::ForceClose();  // a question of the one before
        commands_.CloseDescription();
        commands_.BeginAnother();
        talkBalloon->Close();  // also of one that has ended while the window stays open
        isSkipping_ = false;
        skipped_ = nullptr;
        Open();
    }
    Start(Walk(code, index));
    if (!IsOpen() && request == request_)
        Stop();  // whoever was told of it has put it away
}

void UIDrama::StartDrama(std::int32_t index) {
    // The scene that is already playing isn't started again. If an answer in scene 3 leads to 3,
    // the present walk goes on with the rows after the question; if it leads to 5, a new walk
    // begins and the old one stops at its next check.
    if (index != PlayingIndex || !StoryMode::IsDramaMode)
        Start(Walk(PlayingCode, index));
}

// Unless another one is to follow, the picture has its own colours again.
void UIDrama::Finish() {
    // playing_ is the request this window has taken up, request_ the newest one. With 4 playing
    // and 5 waiting for its turn, the effect already belongs to 5 and must stay.
    if (!playing_ || request_ != playing_)
        return;
    request_ = playing_ = 0;
    CameraUtil::EndPostEffectSceneType();
}

void UIDrama::EndDrama() {
    // Copied, because Close sets both to 0 and they are still needed for the quest offer at the
    // end.
    const auto code = PlayingCode, index = PlayingIndex;
    ++walk_;
    staysInFront = false;
    if (options_.achievementCheckIrregular)
        FieldDramas::SendAchievementCheckPlayIrregularDrama(code, index);
    // Has to come before the callback. That may ask for the next drama at once, and a Finish after
    // it could clear the new request.
    Finish();
    // With a callback the window and the speakers stay, and the callback decides what follows;
    // otherwise the window closes here.
    if (options_.result) {
        CallOnce<UIDrama&, std::int32_t, std::int32_t>(options_.result, *this, code, index);
    } else {
        HideCharacters();
        Close();
    }
    constexpr float kSecondsUntilTheOffer = 0.5f;
    QuestActiveFeedModel::PushQueueIfNeed(QuestActiveTableHelper::GetManualActiveQuestCodeFromDramaCode(code, index),
                                          kSecondsUntilTheOffer);
}

// ---- The window

void UIDrama::OnWake() {
    leftCharacter->Setup(speakers_, DramaSpeakers::LeftCharacter);
    rightCharacter->Setup(speakers_, DramaSpeakers::RightCharacter);
    // The height from the layout, read before anything moves the balloon. FitScreen returns to it
    // whenever it places the words anew.
    usualWords_ = words_ = talkBalloon->GetObject().LocalPosition().y;
}

// Its window has another size, or the phone was turned.
void UIDrama::OnFrame() {
    // The size is stored and compared in one step, so the layout is fitted once for each change
    // and not in each frame.
    if (std::exchange(fittedTo_, Display::Size()) == Display::Size())
        return;
    FitScreen();
    // Whether the pictures step aside or the buttons vanish during a question depends on how the
    // screen is held, so this is decided again as well.
    MakeRoom(questionButtonList->IsOpen());
}

void UIDrama::Open() {
    if (IsOpen() && !isDuringCloseAnimation())
        return ReOpen();  // what the last one has opened may lie in front
    CommonDialogManager::ForceClose();
    Prepare();
    WindowBase::Open();
    FitScreen();
}

// On an upright screen below the balloons, which keep to its middle: a tablet has less room there than a phone. Where
// pictures of the speakers stand beside or below their balloon, the buttons are above or between them; on a wide one
// they take the place of whoever doesn't come in this scene.
void UIDrama::PlaceButtons() {
    constexpr float kUsual = 360, kLeast = 8, kBelowMiddle = 586, kOverPictures = 310, kHalfButton = 85, kColumn = 260,
                    kHalfWords = 95;
    const auto* screen = InterfaceRoot::Above(GetObject());
    if (!buttonCorner || !screen)
        return;
    constexpr Vector2 kFromCorner{24, 200};
    const bool isFramed = leftCharacter->IsFramed();
    const Vector2 half = screen->Size() / 2;
    buttonCorner->columns = isFramed ? 1 : 3;
    const float footOfWords = words_ - kHalfWords * talkBalloon->GetObject().LocalScale().y;
    // Framed, the column is centred between the lower edge of the words and foot_. With that edge
    // at -200 and foot_ at -540, the middle is -370.
    const float height = isFramed ? (footOfWords + foot_) / 2 : -half.y;  // of their middle between pictures
    buttonCorner->pivot = height > 0 ? Pivot::TopRight : Pivot::BottomRight;
    // Framed, with half a height of 540 and a middle of -370, the margin is 540 - 370 - 130 = 40,
    // which puts a column of 260 around that middle. Unframed, the distance shrinks with the
    // screen: half a height of 960 gives 374, cut to 360; 720 gives 134; 540 gives -46, raised to
    // 8.
    buttonCorner->margin = isFramed ? Vector2{half.x - kHalfButton, half.y - std::abs(height) - kColumn / 2}
                                    : Vector2{kFromCorner.x, Maths::Clamp(half.y - kBelowMiddle, kLeast, kUsual)};
    const bool comes = std::ranges::any_of(DramaTableHelper::GetDramaList(PlayingCode, PlayingIndex),
                                           [](const auto& row) { return row->target == DramaTarget::RightChara; });
    // The rows tell whether the right speaker will come, his object whether he is still there from
    // before. Both must say no before the buttons may take his place.
    const bool isPlaceFree = !Display::IsUpright() && !comes && !rightCharacter->GetObject().IsActive();
    buttonCorner->GetObject().Get<Box>().margin = {kFromCorner.x, !isFramed     ? kFromCorner.y
                                                                  : isPlaceFree ? kFromCorner.x
                                                                                : kOverPictures};
    Box::ContentChanged(buttonCorner->GetObject());
}

void UIDrama::Prepare() {
    // A tap or a pause left from the drama before must not carry over into the first row.
    IsPause = isTouched_ = false;
    history->Clear();
    colliderParent->SetActive(true);
    ShowButtons(true);
    for (WindowBase* part : std::initializer_list<WindowBase*>{leftCharacter.Get(), rightCharacter.Get(),
                                                               questionButtonList.Get(), history.Get()})
        part->GetObject().SetActive(false);
    for (const auto* object : {&oldTaleObject, &headlineObject, &historyOpenButton})
        (*object)->SetActive(false);
    filterSprite->SetEnabled(true);
    ShowTapPrompt(false);
    MakeRoom(false);
}

// Of which somebody tells something: it is seen behind him. Outside lessons only a whole page counts, and a short
// notice nowhere.
static bool LiesOverMenu(const UIDrama& drama) {
    constexpr WindowTags kAny = -1;
    constexpr float kPage = 0.3f, kMenu = 0.03f;  // of the screen
    const bool isLesson =
        UITutorialControl::HoldsWorld() && WindowManager::IsWanted(FieldMenuPart::HideFieldUIElements);
    const auto* root = InterfaceRoot::Above(drama.GetObject());
    // On 1920 by 1080 a page has to cover more than 622080 units, and in a lesson 62208 are
    // enough. Without a root the limit is 0, so anything covered counts.
    const float least = root ? root->Size().x * root->Size().y * (isLesson ? kMenu : kPage) : 0;
    bool isSeen = false;
    WindowManager::GetOpenedWindows(kAny, {}, [&](WindowBase& window, WindowIndex index) {
        if (&window == &drama || window.isDuringCloseAnimation() || WindowManager::IsWanted(index) ||
            (!isLesson && index == WindowIndex::GameMenu))  // aboard it makes room by itself
            return;
        float covered = 0;
        // Areas are added up within one window but not across windows: two windows that cover a
        // fifth of the screen each don't make a page, one window with two such parts does.
        for (const Rect& place : FreeRoom::CoveredBy(window.GetObject()))
            covered += place.width * place.height;
        isSeen |= covered > least;
    });
    return isSeen;
}

// How high the part of a page reaches that is told of: its layout says which one.
static std::optional<float> TopOfExplained(const UIDrama& drama) {
    constexpr WindowTags kAny = -1;
    std::optional<float> top;
    WindowManager::GetOpenedWindows(kAny, {}, [&](WindowBase& window, WindowIndex) {
        if (&window == &drama || window.isDuringCloseAnimation())
            return;
        for (const SeenWidget& seen : SeenWidgets(window.GetObject()))
            if (seen.widget->GetObject().tag == "Explained") {
                const Rect place = FreeRoom::PlaceOf(*seen.widget);
                // If several widgets carry the tag, the last one visited decides. Without one the
                // result stays empty, and FitScreen asks LiesOverMenu instead.
                top = place.y + place.height;
            }
    });
    return top;
}

// Where an upright screen has whoever explains a page: at its lower end, or right above what he speaks of.
void UIDrama::PlaceWords(float halfWords, float halfScreen, std::optional<float> explained) {
    constexpr float kBelow = 324;  // his picture
    // With foot_ at -960 and half a balloon of 84, the words stand at -552 or higher, which leaves
    // 324 for the picture below them.
    words_ = std::max(usualWords_, foot_ + kBelow + halfWords);
    // Words and picture must fit between the explained part and the upper edge. With half a screen
    // of 960 and half a balloon of 84, a part that ends at 200 needs 692 and gets the words at
    // 608; one that ends at 600 would need 1092, so everything stays at the lower end.
    if (!explained || *explained + kBelow + 2 * halfWords > halfScreen)
        return;
    foot_ = *explained;
    words_ = foot_ + kBelow + halfWords;
}

// On a narrow one the speakers and their words get smaller together, and the names stay between the balloons. Whoever
// explains a menu is a small picture: beside his balloon, and on an upright screen below it.
void UIDrama::FitScreen() {
    constexpr float kWidth = 1220, kPicture = 260, kName = 155, kEdge = 10;  // a balloon, and what a picture needs
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 screen = root ? root->Size() : Vector2{1920, 1080};
    const auto explained = TopOfExplained(*this);
    const bool isUpright = Display::IsUpright(), isFramed = explained || LiesOverMenu(*this);
    // Framed pictures on a wide screen stand beside the balloon and take their width from it: 1920
    // leaves 1400 and a scale of 1, 1600 leaves 1080 and a scale of about 0.885.
    const float room = isFramed && !isUpright ? screen.x - 2 * kPicture : screen.x;
    const float scale = std::min(room / kWidth, 1.0f);
    const Vector2 half = Vector2{1180, 190} / 2 * scale;
    Vector3 words = talkBalloon->GetObject().LocalPosition();
    // words_ is the height that was set here last. If the balloon is higher, something else has
    // moved it; then its position, words_ and foot_ are left as they are, and the rest is arranged
    // around it.
    const bool isLifted = words.y > words_;
    if (!isLifted) {
        words_ = usualWords_;
        foot_ = -screen.y / 2;
        if (isFramed && isUpright)
            PlaceWords(half.y, screen.y / 2, explained);
        words.y = words_;
        talkBalloon->GetObject().SetLocalPosition(words);
    }
    for (const auto& part : {&talkBalloon->GetObject(), headlineObject.Get()})
        if (part)
            part->SetLocalScale({scale, scale, 1});
    // A lesson lifts the words above what they speak of: speakers go with them, smaller, so that their heads are seen.
    constexpr float kNameOverWords = 110, kNameBelowMiddle = 313, kUnderTop = 0.75f;
    const float size = isFramed ? 1 : isLifted ? scale * kUnderTop : scale;
    if (characterAnimationArea) {
        // Puts the point 313 below the middle of the area, which shrinks with size, 110 scaled
        // units above the middle of the words. With words at -300 and a scale of 1 the area stands
        // at 123, and that point at -190; lifted, with a size of 0.75, the area stands at 44.75
        // and the point is still at -190.
        const float height = isFramed ? 0 : words.y + kNameOverWords * scale + kNameBelowMiddle * size;
        characterAnimationArea->SetLocalScale({size, size, 1});
        characterAnimationArea->SetLocalPosition({0, height, 0});
    }
    talkBalloon->isAlone = isFramed || isUpright;
    if (ground) {
        ground->SetActive(isFramed && isUpright && !isLifted);
        ground->SetLocalPosition(words);
        ground->Get<Sprite>().SetSize(static_cast<int>(2 * half.x), static_cast<int>(words.y - foot_));
    }
    if (isFramed) {
        // The place of the right speaker; the left one gets its mirror image. On a wide screen he
        // stands just outside the balloon but keeps 155 from the edge: at a width of 1920 that is
        // 750, at 1600 the edge limits him to 645 instead of about 682.
        const Vector3 place =
            isUpright ? Vector3{half.x - kName - kEdge, words.y - half.y - 190, 0}
                      : Vector3{std::min(half.x + kPicture / 2 + 30, screen.x / 2 - kName), words.y + 15, 0};
        // The tail is scaled along with the balloon, so the place on the screen is divided by the
        // scale to meet the picture again.
        talkBalloon->tail = isUpright ? Vector2{place.x / scale, -88} : Vector2{583, 0};
        leftCharacter->Frame({-place.x, place.y, 0});
        rightCharacter->Frame(place);
    } else {
        talkBalloon->tail = {190, 88};
        leftCharacter->Stand(isUpright);
        rightCharacter->Stand(isUpright);
    }
    // Comes last, since it reads words_, foot_, the scale of the balloon and whether the speakers
    // are framed, which are all settled above.
    PlaceButtons();
}

void UIDrama::Close() {
    // Asked before the codes are cleared below; the announcement at the end is for a drama that
    // really ran.
    const bool wasPlaying = PlayingCode != 0 || PlayingIndex != 0;
    ++walk_;
    staysInFront = false;
    Finish();
    commands_.ResetClips(true);
    commands_.CloseDescription();
    isSkipping_ = false;
    talkBalloon->Close();
    CloseWnd(history.Get());
    questionButtonList->GetObject().SetActive(false);
    colliderParent->SetActive(false);
    HideCharacters();
    speakers_.Clear();
    skipped_ = nullptr;
    // The codes and the mode are cleared before the base class closes the window. OnHidden calls
    // Close while both are set, so with the other order hiding the window could lead back into
    // here.
    PlayingCode = PlayingIndex = 0;
    StoryMode::IsDramaMode = false;
    if (IsOpen())
        WindowBase::Close();
    auto& announcements = DailyAnnounceModel::GetInstance();
    // Runs on the field and not on this window, which is just closing.
    if (const auto field = FieldScene::GetInstance(); field && wasPlaying && !announcements.isCheckedFlagGacha)
        field->Start(announcements.AnnounceFlagGacha());
}

void UIDrama::Closed() {
    WindowBase::Closed();
    AutoMoveModel::Get().CallAutoMoveWhenCloseDrama();
}

// Whoever hides the window ends the drama.
void UIDrama::OnHidden() {
    if (StoryMode::IsDramaMode && PlayingCode && talkBalloon)
        Close();
}
// With the scene its parts may go before it.
void UIDrama::OnRemoved() {
    // Just the mode is taken back, since Close would reach for the balloon, the history and the
    // speakers.
    if (PlayingCode)
        StoryMode::IsDramaMode = false;
}

// The answers stand between them, on an upright screen where the buttons are.
void UIDrama::MakeRoom(bool isAsked) {
    constexpr float kWay = 100;  // his coat still ends behind the words
    const bool isUpright = Display::IsUpright();
    for (auto* part : {leftCharacter.Get(), rightCharacter.Get()})
        part->StepAside(isAsked && !isUpright ? kWay : 0);
    if (buttonCorner)
        buttonCorner->GetObject().SetActive(!isAsked || !isUpright);
}

void UIDrama::HideCharacters() {
    CloseWnd(leftCharacter.Get());
    CloseWnd(rightCharacter.Get());
}

void UIDrama::ShowButtons(bool isShown) {
    dramaSkipObject->SetActive(isShown);
    dramaAutoObject->SetActive(isShown);
    if (isShown)
        UpdateAutoButtonStatus();
}

void UIDrama::ShowTapPrompt(bool isShown) {
    pleaseTapObject->SetActive(isShown);
}

// ---- Rows

namespace {

// Keeps the motions of a scene at hand, however its walk ends.
struct Motions {
    Callback<> unload;
    // As a local of the coroutine it is also destroyed on each early co_return, so no exit of Walk
    // has to unload by hand.
    ~Motions() { unload(); }
};

// Of a line: it ends with that, however the line ends.
struct Voice {
    // Without a SoundManager the id becomes 0, and nothing is played or stopped. The parameter
    // hides the field of the same name, so the body has to ask this->id.
    explicit Voice(std::uint32_t id) : id(SoundManager::isValid() ? id : 0) {
        if (this->id)
            SoundManager::GetInstance()->PlayVoice(id);
    }
    ~Voice() {
        if (id && SoundManager::isValid())
            SoundManager::GetInstance()->StopVoice(id);
    }
    // Zero means that the destructor has nothing to stop. Walk sets it to let a voice outlive its
    // row.
    std::uint32_t id;
};

bool IsSkipped(const UIDrama::Row& row) {
    // A row without a target, a question and a prompt to tap can't be passed over; Walk ends the
    // skip when it meets one. Commands count as skippable here so that they don't end it, but Walk
    // runs them all the same.
    return row.target && *row.target != DramaTarget::Question && *row.target != DramaTarget::WaitToTap;
}

}  // namespace

Routine UIDrama::Walk(std::int32_t code, std::int32_t index) {
    // From here on an older walk is outdated and leaves at its next check.
    const int walk = ++walk_;
    told_ = nullptr;
    commands_.Forget();
    commands_.ResetClips(false);
    // A question of the walk before may still be open. Its Ask returns without tidying up once it
    // sees the new number, so the buttons and the speakers are put back here.
    if (questionButtonList->IsOpen()) {
        questionButtonList->GetObject().SetActive(false);
        ShowButtons(true);
        MakeRoom(false);
    }
    PlayingCode = code;
    PlayingIndex = index;
    const auto rows = DramaTableHelper::GetDramaList(code, index);
    Motions motions;
    co_await NextFrame();  // until then nobody has made room for it
    if (walk != walk_)
        co_return;
    FitScreen();
    const Waiter waiter;
    // The callback writes into motions, a local of this coroutine. It is made with waiter, which
    // is declared later and so is destroyed before motions.
    const Callback<Callback<>> keep(&waiter, [&motions](Callback<> unload) { motions.unload = unload; });
    // A scene without rows isn't an error for the player: the loop does nothing and EndDrama
    // follows, so whoever waits for the result still gets it.
    if (rows.empty())
        Log::Warning(FormatText("drama {0} has no scene {1}", code, index));
    else
        co_await speakers_.LoadMotions(rows, keep);
    for (const auto& row : rows) {
        if (walk != walk_)
            co_return;
        // Such a row moves the speakers without words. It stays out of the history, and PlayRow
        // shows no balloon for it.
        const bool isQuiet = DramaCommands::HasSkipText(row->text);
        if (!isQuiet)
            history->Add(*row);
        historyOpenButton->SetActive(true);
        // Skipped rows wait here too, so a skip passes one row per frame at most and other code
        // gets its turn in between.
        co_await NextFrame();
        if (walk != walk_)
            co_return;
        StayInFront(row->target != DramaTarget::AnalysisOnly);
        const bool isSkipped = isSkipping_ && IsSkipped(*row);
        // The first row that can't be skipped ends the skip for those after it as well.
        isSkipping_ &= isSkipped;
        // Lives until the end of this round of the loop, so the voice is stopped after the tap and
        // the delay, or on an early return.
        Voice voice(isSkipped ? 0 : row->voiceID);
        if (row->target == DramaTarget::Voice)
            voice.id = 0;  // it goes on into the next lines
        // Asked before isSkipped: commands run during a skip too, while spoken rows are passed
        // over.
        if (row->target == DramaTarget::AnalysisOnly)
            co_await commands_.Run(std::string(row->text));
        else if (!isSkipped && row->target != DramaTarget::Voice)
            co_await PlayRow(row, walk);
        if (walk != walk_)
            co_return;
        if (isSkipped) {
            // Remembers the last row that was passed over, so that Ask can show who spoke before a
            // question and what was said.
            if (row->target != DramaTarget::AnalysisOnly && row->target != DramaTarget::Voice)  // they show nobody
                skipped_ = row;
            continue;
        }
        co_await Seconds(row->tapDelay);
        if (walk == walk_)
            ShowTapPrompt(false);
    }
    // An outdated walk must not end the drama, which by now belongs to a newer walk or has been
    // closed.
    if (walk == walk_)
        EndDrama();
}

// Nothing else can be done before the player has answered. Commands open windows that he is to see.
void UIDrama::StayInFront(bool isTold) {
    staysInFront = isTold;
    if (isTold)
        ReOpen();
}

void UIDrama::Show(const Row& row) {
    leftCharacter->Request(row);
    rightCharacter->Request(row);
}

Routine UIDrama::PlayRow(Ptr<const Row> row, int walk) {
    isTouched_ = false;  // a tap is for what can be read
    Show(*row);
    if (DramaCommands::HasSkipText(row->text)) {
        constexpr float kPatience = 5;
        // Waits for the models, but five seconds at most, so that one that doesn't arrive can't
        // hold up the scene.
        co_await Until([this] { return !speakers_.IsLoading(); }, kPatience);
        if (walk != walk_)
            co_return;
        // Nothing is there to read, so the row counts as tapped and WaitForTap returns at once.
        isTouched_ = true;
    } else {
        talkBalloon->Request(*row);
        // told_ is the row whose words the balloon holds. A question is left out, because Ask
        // compares told_ with the row before it.
        if (row->target != DramaTarget::Question) {
            told_ = row;
            skipped_ = nullptr;
        }
    }
    // These rows don't wait for a tap; the walk goes on after their tapDelay.
    if (!row->target || row->target == DramaTarget::EventOnly)
        co_return;
    if (row->target == DramaTarget::Question) {
        co_await Ask(row, walk);
        co_return;
    }
    ShowTapPrompt(row->target == DramaTarget::WaitToTap);
    co_await WaitForTap(row, walk);
}

Routine UIDrama::WaitForTap(Ptr<const Row> row, int walk) {
    float darkFor = 0;
    while (!isTouched_ && walk == walk_) {
        if (isSkipping_) {
            // The row is on screen already, but a question may follow the skip directly; Ask then
            // finds it here and in told_ and doesn't begin its words again.
            skipped_ = row;
            break;
        }
        WaitAutomatically(*row);
        const auto fade = FadeManager::GetInstance();
        // Counts one unbroken fade-out; a frame without it starts the count again. Beyond the
        // limit the picture is faded in, or the player would wait for a tap before a dark screen.
        darkFor = fade && fade->isPlayingFadeOut() ? darkFor + Time::Delta() : 0;
        if (darkFor > GameSettingsHelper::ForceFadeOutTimeLimit()) {
            FadeManager::FadeIn();
            LogReport::Warning("強制フェードアウト");
            darkFor = 0;
        }
        co_await NextFrame();
    }
    // The next row gets its whole reading time, however this one ended.
    autoWaitTimer_ = 0;
}

// A text stays as long as one needs to read it, and until it has been spoken.
void UIDrama::WaitAutomatically(const Row& row) {
    const bool isDescribing = commands_.IsDescribing();  // by a picture, which lies over the text
    if (!isDescribing)
        pictureTimer_ = 0;
    // Any of these starts the time afresh: after a look at the history the text stays for its full
    // time again.
    if (!Config::GetGameConfig().AutoDramaButton.value() || history->IsOpen() || IsPause || IsTemporarilyHidden()) {
        autoWaitTimer_ = 0;
        return;
    }
    if (isDescribing) {
        constexpr float kPictureTime = 8;
        autoWaitTimer_ = 0;
        pictureTimer_ += Time::Delta();
        // Closes the picture and not the row. The time for the text was held at 0 meanwhile and
        // begins after that.
        if (pictureTimer_ > kPictureTime)
            commands_.CloseDescription();
        return;
    }
    const auto letters = static_cast<float>(Utf8::Utf16Length(DramaDataExtensions::Text(row)));
    // One second and a tenth for each UTF-16 unit: 40 of them stay for 5 seconds. A prompt to tap
    // stays for 3, whatever its length.
    const float limit = row.target == DramaTarget::WaitToTap ? 3 : 1 + 0.1f * letters;
    autoWaitTimer_ += Time::Delta();
    const auto sounds = SoundManager::GetInstance();
    if (autoWaitTimer_ <= limit || (row.voiceID && sounds && sounds->IsPlaying(row.voiceID)))
        return;
    // Set back before the touch, which may just complete a text that is still being written. Then
    // the row stays for its full time once more.
    autoWaitTimer_ = 0;
    OnTouch();
}

Routine UIDrama::Ask(Ptr<const Row> row, int walk) {
    const auto answers = UIDramaQuestionList::Parse(row->text);
    // Without an answer to choose, waiting would not end, so the walk goes on with the next row.
    if (answers.empty()) {
        Log::Warning(FormatText("drama {0} asks without an answer: {1}", PlayingCode, row->text));
        co_return;
    }
    // The player has to answer himself, so a skip ends here, and the last row passed over is shown
    // to say what the question is about.
    isSkipping_ = false;
    if (const auto before = std::exchange(skipped_, nullptr)) {
        Show(*before);
        if (before != told_)  // the last words before the question
            talkBalloon->Request(*before);
    }
    ShowButtons(false);
    MakeRoom(true);
    // The answer to an earlier question would end the wait below at once.
    chosen_.reset();
    questionButtonList->Open(*row, answers, {this, [this](const auto& answer) {
                                                 chosen_ = answer.index;
                                                 CloseWnd(questionButtonList.Get());
                                             }});
    // A list that was closed without an answer ends the wait too; PlayingIndex then stands in for
    // the choice, and the scene goes on after the question.
    co_await Until([this] { return chosen_ || !questionButtonList->IsOpen(); });
    co_await Seconds(0.1f);
    // Checked before the buttons and speakers are put back: a newer walk has already done that and
    // may have a question of its own open.
    if (walk != walk_)
        co_return;
    MakeRoom(false);
    ShowButtons(true);
    isTouched_ = false;
    StartDrama(chosen_.value_or(PlayingIndex));
}

// ---- The player

void UIDrama::OnTouch() {
    if (!StoryMode::IsDramaMode || IsPause || IsTemporarilyHidden())
        return;
    // While letters still appear, the first tap completes them and the second one moves on.
    // WaitAutomatically goes the same way.
    if (talkBalloon->IsActiveTypewriterEffect())
        talkBalloon->FinishTypewriterEffect();
    else
        isTouched_ = true;
}

void UIDrama::OnClickSkip() {
    // Merely noted here. WaitForTap sees it in its next round and Walk passes over the rows that
    // follow; a tap on skip outside a drama leaves no mark for the next one.
    isSkipping_ |= StoryMode::IsDramaMode;
}

void UIDrama::OnClickAuto() {
    if (!StoryMode::IsDramaMode)
        return;
    // Switching it on in the middle of a row gives that row its full time from now on.
    autoWaitTimer_ = 0;
    Config::GetGameConfig().AutoDramaButton.SetValue(dramaAutoToggle->IsOn());
    UpdateAutoButtonStatus();
}

void UIDrama::OnClickHistory() {
    if (!isSkipping_)
        OpenWnd(history.Get());
}

void UIDrama::UpdateAutoButtonStatus() {
    const bool isOn = Config::GetGameConfig().AutoDramaButton.value();
    dramaAutoToggle->Set(isOn, false);
    dramaAutoButtonSprite->SetAlpha(isOn ? 1 : 0);
}
