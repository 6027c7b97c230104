/*
 * Presents a character with name, stars, buttons and model, and carries out what the buttons ask
 * for. SetDisplayCharacter fills in texts and buttons at once and loads the model a frame later;
 * when that is built, it is framed and the equipment slots are attached to it. Clothes or avatar
 * parts being tried on are held in fitting_ and laid over the character's own until somebody else
 * is displayed or a refresh drops them. The button handlers work on the character active in the
 * window's lists, and their requests and windows report back through callbacks.
 */
#include "CharacterWindowView.h"

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "core/ComponentExtensions.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StyleFixTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Voices.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/anima/UIAnimaEnhanceValueWindow.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/character/EquipmentSlotsController.h"
#include "ui/features/character/UICharacterChangeNameWindow.h"
#include "ui/features/character/UICharacterEvolution.h"
#include "ui/features/character/UILevelUp.h"
#include "ui/features/character/UIPlayVoiceWindow.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/character/UIZuzeRevovaTopWindow.h"
#include "ui/features/story/StoryButtons.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

COMPONENT(CharacterWindowView);

CharacterWindow& CharacterWindowView::Window() const {
    return *GetObject().FindAbove<CharacterWindow>();
}
// May be null, and may be somebody else after a wait, so handlers check it before use and again
// after a request.
const Shared<CharacterWindowView::Character>& CharacterWindowView::Active() const {
    return Window().lists->ActiveCharacter();
}

// ---- Showing somebody

void CharacterWindowView::SetDisplayCharacter(const Shared<Character>& character, bool isForceAvatarLoad,
                                              bool resetCam) {
    // During a mutation evolution the display stays wholly as it is. During any other evolution
    // name and buttons are renewed, but the model isn't loaded.
    const auto* evolution = Window().GetUICharacterEvolution();
    const bool isEvolving = evolution && evolution->IsEvolving;
    if (!character || (isEvolving && evolution->IsMutationEvolve))
        return;
    // This has to be compared before displayed_ is overwritten. Showing the same character again
    // keeps what is being tried on; a different one starts without it.
    if (displayed_ != character)
        fitting_ = {};
    displayed_ = character;
    ShowName(*character);
    ShowButtons(*character);
    RefreshStoryStatus();
    // The callback holds its own copy of the shared pointer, so the character lives until the next
    // frame. The tab below is filled without waiting for the model.
    if (!isEvolving)
        ComponentExtensions::DelayNextFrame(  // its room is there by then
            *this, {this, [=, this] { LoadAvatar(character, isForceAvatarLoad, resetCam); }});
    Window().FillTab();
}

void CharacterWindowView::ShowName(const Character& character) {
    characterNameLabel->text = character.Name;
    rarityStarsTable->SetRarity(OrEmpty(character.Data).rarity);
    // Only monsters have favorability stars; for others the table is hidden and its old value left
    // in place.
    UIUtility::SetActive(favorabilityStarsTable, character.IsMonster);
    if (character.IsMonster)
        favorabilityStarsTable->SetRarity(
            static_cast<int>(CharacterFavorabilityModel::GetDisplayCountByFavorability(character.Favorability())));
}

// Does nothing outside the outfit tab, where LoadAvatar would ignore the costume anyway. The code
// is stored before ShowHatButtons and LoadAvatar because both read it. The camera isn't reset, so
// the view stays while the player goes through the costumes.
void CharacterWindowView::SetDisplayCharacterForOutfitWindow(const Shared<Character>& character,
                                                             std::uint64_t costumeCode) {
    if (Window().CurrentTab() != CharacterWindow::Tab::Outfit)
        return;
    fitting_.costumeCode = costumeCode;
    ShowHatButtons(*character);
    ShowName(*character);
    LoadAvatar(character, true, false);
}

void CharacterWindowView::SetDisplayCharacterWithOverrideAvatarData(const Shared<Character>& character,
                                                                    const Codes& avatarData) {
    // The parts stay in fitting_ after this call, so later loads of the same character use them
    // too, on whichever tab.
    fitting_.avatar = avatarData;
    ShowName(*character);
    LoadAvatar(character, true, true);
}

// The load isn't forced, so an unchanged model is left standing. If something was tried on and is
// dropped here, fitting_ differs from shownFitting_ and the model is built anew.
void CharacterWindowView::RefreshDisplayingCharacterModel(bool resetFitting) {
    if (resetFitting)
        fitting_ = {};
    LoadAvatar(Active(), false, true);
}

// ---- The model

bool CharacterWindowView::UnChangeableModel() const {
    // The parent is asked rather than the display itself, because LoadAvatar turns the display on;
    // one that is merely off must still count as loadable.
    return !avatarDisplay || !avatarDisplay->GetObject().GetParent()->IsActiveInHierarchy();
}
void CharacterWindowView::UnloadAvatar() {
    avatarDisplay->UnloadAvatar();
}
// Null until a model has been built, which callers use as the sign that there is nothing to work
// on yet.
SceneObject* CharacterWindowView::ModelRoot() const {
    const auto& built = avatarDisplay->BuildedAvatarModel;
    return built ? built->Model.Get() : nullptr;
}
SceneObject* CharacterWindowView::AvatarPlace() const {
    return &avatarDisplay->GetObject();
}

void CharacterWindowView::LoadAvatar(const Shared<Character>& character, bool isForceLoad, bool resetCam) {
    // Leaves everything untouched, shownFitting_ included, so a later call still sees that the
    // model is out of date.
    if (!character || !character->Data || UnChangeableModel())
        return;
    // The costume being tried on counts in the outfit tab alone; elsewhere the worn one is used.
    const bool isFitting = Window().CurrentTab() == CharacterWindow::Tab::Outfit && fitting_.costumeCode;
    const std::uint64_t costume = isFitting ? fitting_.costumeCode : character->CostumeCode();
    auto data = character->Data;
    auto person = data->personData;
    // A costume can bring its own person row, which then replaces the character's. With costume 0,
    // for an avatar, or when no row is found, the character's own person stays.
    if (const auto dressed = costume && !CharacterTableHelper::IsAvatar(person)
                                 ? PersonTableHelper::GetPersonDataByCostumeCode(costume)
                                 : nullptr) {
        if (const auto ofPerson = CharacterTableHelper::GetCharacterDataByPersonCode(data->personCode))
            data = ofPerson;
        person = dressed;
    }
    const UIAvatarModel model{.Index = 1,
                              .CharacterCode = data->code,
                              .Avatar = fitting_.avatar.value_or(character->Avatars),
                              .Weapons = character->EquipmentIds,
                              .PersonData = person};
    // A build is skipped only if model and fitting are both the same as last time, so a change in
    // fitting_ is enough to rebuild although the model data are equal.
    const auto& built = avatarDisplay->BuildedAvatarModel;
    if (!isForceLoad && built && built->IsSameModel(model) && fitting_ == shownFitting_)
        return;
    shownFitting_ = fitting_;
    isAvatarLoaded_ = false;
    avatarDisplay->GetObject().SetActive(true);
    // Set before the build starts, so that a load which finishes at once is not missed. The rows
    // are captured as chosen above, which keeps the framing matched to this model.
    avatarDisplay->OnAvatarLoaded = {this, [=, this] { OnAvatarLoaded(*data, person); }};
    const UIAvatarComponent::Clothes clothes{.costumeCode = costume};
    if (isFitting)
        avatarDisplay->BuildFittingCoatumeAvatar(model, clothes, resetCam);
    else
        avatarDisplay->BuildAvatar(model, clothes, resetCam);
}

// Other people's characters get no equipment slots. For the player's own, the slots need the
// object data found above the model; without it they are left as they were.
void CharacterWindowView::OnAvatarLoaded(const NorwendData::CharacterData& data,
                                         Ptr<const NorwendData::PersonTableData> person) {
    FrameCharacter(*avatarDisplay, data, person);
    isAvatarLoaded_ = true;
    auto* object = ModelRoot() ? ModelRoot()->FindAbove<NorwendObjectData>() : nullptr;
    if (equipmentSlotsController && Window().IsOthers())
        equipmentSlotsController->Leave();
    else if (equipmentSlotsController && object)
        equipmentSlotsController->Initialize(Active(), *object);
}

// ---- The buttons around it

void CharacterWindowView::ShowButtons(const Character& character) {
    const auto& data = OrEmpty(character.Data);
    const bool isOthers = Window().IsOthers();
    // A monster can be renamed unless it is locked, and among the others only an avatar can.
    UIUtility::SetActive(
        CharacterChangeNameButton,
        !isOthers && (character.IsMonster ? !character.IsLocked() : CharacterTableHelper::IsAvatar(character.Data)));
    UIUtility::SetActive(outfitButton, !isOthers);
    ShowFavoriteButton(character);
    ShowHatButtons(character);
    ShowVoice(character);
    UIUtility::SetActive(selectCharacterStyleButton,
                         !isOthers && ItemInventoryModel::Get().IsShowSelectStyleButton(data.originalBaseCode));
    // One fulfilled condition out of the four is enough to show the button.
    constexpr std::uint32_t kGrowSphira[] = {201, 202, 203, 204};
    UIUtility::SetActive(zuzeRevovaButton,
                         !isOthers && std::any_of(std::begin(kGrowSphira), std::end(kGrowSphira),
                                                  ConditionalExpressionTableHelper::IsConditionalExpression));
    // For monsters the button stays visible but greyed, with the reason given; OnClickZuzeRevova
    // turns them away as well.
    WhyGrey::EnableButton(zuzeRevovaButton, !character.IsMonster, "DIC_WHY_HEROES_ONLY");
    const auto& inventory = ItemInventoryModel::Get();
    // Shown as soon as one of the three holds something: with both anima inventories empty and a
    // single opened check point, the button is there.
    UIUtility::SetActive(enhanceValueButton,
                         !isOthers && !(inventory.AnimaInventoryDic.empty() && inventory.Anima2InventoryDic.empty() &&
                                        character.OpenedCheckPointsDic.empty()));
}

// The sprite is set even while the button is hidden, so it is right once the button appears.
void CharacterWindowView::ShowFavoriteButton(const Character& character) {
    UIUtility::SetActive(CharacterFavoriteButton,
                         character.IsMonster && !Window().IsSpecialEditMode && !Window().IsOthers());
    UIUtility::SetSprite(CharacterFavoriteSprite, character.IsFavorite() ? "icon_lock1" : "icon_lock2");
}

void CharacterWindowView::ShowHatButtons(const Character& character) {
    const auto person = OrEmpty(character.Data).personData;
    // A costume being tried on goes before the worn one, so the buttons fit what the player is
    // looking at.
    const std::uint64_t costume = fitting_.costumeCode ? fitting_.costumeCode : character.CostumeCode();
    const auto style = CharacterTableHelper::IsAvatar(character.Data)
                           ? StyleFixTableHelper::GetStyleFixData(person)
                           : StyleFixTableHelper::GetStyleFixDataByCostumeCode(person, costume);
    // Without a style row this is false, and the short circuit below then keeps style from being
    // dereferenced. A row with cap id 0 and accessory id 7 shows the accessory button alone.
    const bool isAllowed = style && !Window().IsSpecialEditMode && !Window().IsOthers();
    UIUtility::SetActive(InvisibleCapButton, isAllowed && style->capModelID);
    UIUtility::SetActive(invisibleCommonAccessoryButton, isAllowed && style->accessoryModelID);
    UIUtility::SetSprite(InvisibleCapSprite,
                         character.IsInvisibleHeadPartModel() ? "icon_cap_invisible1" : "icon_cap_invisible2");
    UIUtility::SetSprite(invisibleCommonAccessorySprite,
                         character.IsInvisibleAccessoryModel() ? "icon_common_accessory1" : "icon_common_accessory2");
}

void CharacterWindowView::ShowVoice(const Character& character) {
    const auto& data = OrEmpty(character.Data);
    const std::string actor = OrEmpty(data.personData).cvName.Str();
    // Name and button are decided apart: an actor may be named where there is nothing to play, and
    // the other way round.
    UIUtility::SetActive(cvObject, !actor.empty());
    cvLabel->text = FormatText(TextOf("DIC_CMN_CV_FORMAT"), actor);
    UIUtility::SetActive(cvButton, PlayVoiceTableHelper::HasPlayVoiceData(data.personCode));
}

void CharacterWindowView::RefreshStoryStatus() {
    const StoryButtons buttons{CharacterStoryButton, CharacterCrossStoryButton, characterStoryNotification,
                               characterCrossStoryNotification};
    // Monsters have no stories, so for them, as for nobody, null is passed.
    buttons.ShowFor(Active() && !Active()->IsMonster ? Active()->Data : nullptr);
}

// ---- What they do

static void OpenStory(CharacterWindowView& view, const CharacterWindow& window, UIStoryWindow::Tab tab) {
    const auto character = window.lists->ActiveCharacter();
    if (!character || !character->Data)
        return;
    if (auto* levelUp = window.GetUILevelupView())
        levelUp->ResetCellsCount();
    // The story window is given RefreshStoryStatus as its callback, so the buttons and their
    // notifications can follow what happened there.
    UIStoryWindow::OpenStoryWindow(*character->Data, tab, {&view, &CharacterWindowView::RefreshStoryStatus});
}
void CharacterWindowView::OnClickStory() {
    OpenStory(*this, Window(), UIStoryWindow::Tab::MainStory);
}
void CharacterWindowView::OnClickCrossStory() {
    OpenStory(*this, Window(), UIStoryWindow::Tab::ClossStory);
}

void CharacterWindowView::OnClickTestVoice() {
    if (!Active())
        return;
    // The person code is taken at the click, so a later change of the active character doesn't
    // alter which voices are offered.
    WindowManager::CreateAndOpen<UIPlayVoiceWindow>(
        [person = OrEmpty(Active()->Data).personCode](UIPlayVoiceWindow& window) { window.Setup(person); },
        WindowIndex::CharacterWindow);
}

void CharacterWindowView::OnClickChangeName() {
    if (!Active())
        return;
    WindowManager::CreateAndOpen<UICharacterChangeNameWindow>(
        {this,
         [this](UICharacterChangeNameWindow& window) {
             window.SetUp(Active(), Active()->Name, {this, &CharacterWindowView::OnChangeName});
         }},
        WindowIndex::CharacterWindow);
}
// The new name isn't needed here, since setting up the lists again brings it in.
void CharacterWindowView::OnChangeName(const std::string&) {
    Window().lists->SetupCharacterLists(false);
}

// Needs an active character, which both callers check. Only the request is sent, and a refusal is
// told to the player; no sprite is changed here.
void CharacterWindowView::Hide(std::size_t part, bool isHidden) {
    Start(TellIfRefused(InventoryRequests::RequestHideAvatarPart(*Active(), part, isHidden)));
}
void CharacterWindowView::OnClickInvisibleCap() {
    if (Active())
        Hide(enum_avatar_index::head_invisible, !Active()->IsInvisibleHeadPartModel());
}
void CharacterWindowView::OnClickCommonAccessory() {
    // Asks for the opposite of the present state: a visible accessory gives true, a hidden one
    // false.
    if (Active())
        Hide(enum_avatar_index::option_invisible, !Active()->IsInvisibleAccessoryModel());
}

void CharacterWindowView::OnClickZuzeRevova() {
    // Without a built model the click does nothing, so the window can't be opened while the first
    // model is still loading.
    if (!Active() || Active()->IsMonster || !ModelRoot())
        return;
    WindowManager::CreateAndOpen<UIZuzeRevovaTopWindow>(
        [character = Active()](UIZuzeRevovaTopWindow& window) { window.Setup(character); });
}

void CharacterWindowView::OnClickStyleButton() {
    UISelectCharacterStyle::Ask(*this, Active(), {this, &CharacterWindowView::OnStyleWindowClose});
}
void CharacterWindowView::OnStyleWindowClose(const Shared<Character>& lastSelectedCharacter) {
    // Null means that nobody was chosen, and the lists stay as they are.
    if (!lastSelectedCharacter)
        return;
    // The choice is made active before the lists are reset, so that they are rebuilt around the
    // new character.
    Window().lists->SetActiveCharacter(lastSelectedCharacter);
    Window().lists->ResetCharacterLists(false);
}

void CharacterWindowView::OnClickLookEnhanceValue() {
    WindowManager::PerformedToCreateAndWindow<UIAnimaEnhanceValueWindow>(
        {this, [this](UIAnimaEnhanceValueWindow& window) {
             window.Open();
             // The window is opened first and filled afterwards. The plus sign turns the lambda,
             // which captures nothing, into a plain function pointer.
             window.Setup(
                 Active(), +[] { WayBack::GoOn(WindowIndex::CharacterWindow); }, false);
         }});
}

// ---- Favourites, which can't be let go

void CharacterWindowView::OnClickFavorite() {
    if (Active())
        Start(ChangeFavorite(!Active()->IsFavorite(), {}));
}
// Only ever turns the mark on. For nobody, for one who isn't a monster or for one already marked,
// nothing is sent and the callback isn't called.
void CharacterWindowView::Favorite(const Callback<>& onFavoritedCharacter) {
    if (Active() && Active()->IsMonster && !Active()->IsFavorite())
        Start(ChangeFavorite(true, onFavoritedCharacter));
}
// The callback is taken by value because the coroutine goes on after its caller has returned, when
// a reference could be dangling. Somebody must be active at the start, as his serial is read at
// once.
Routine CharacterWindowView::ChangeFavorite(bool isFavorite, Callback<> onDone) {
    const Answer answer = InventoryRequests::RequestFavorite(Active()->Serial, isFavorite);
    co_await answer;
    // If the request failed, neither the dialog nor onDone follows, and the button keeps its
    // state.
    if (!answer.Worked())
        co_return;
    CommonDialogManager::Open_Ok(
        TextOf(isFavorite ? "DIC_CHARACTER_MENU_FAVORITE_ON" : "DIC_CHARACTER_MENU_FAVORITE_OFF"), onDone);
    // Another character may have become active during the wait, so the button is drawn for whoever
    // is active now.
    if (Active())
        ShowFavoriteButton(*Active());
}
