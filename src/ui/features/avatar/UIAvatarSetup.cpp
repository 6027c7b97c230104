/*
 * Runs the screen where an avatar's face, hair, eyes and name are chosen. Initialize takes an
 * avatar, shows its texts and builds a list of cells for each kind of part; switching a cell on
 * writes the choice into the avatar's Params at once and changes the model. Locked parts can be
 * tried on, and a click on one offers it for sale; the cell opens up when the user flags arrive
 * after the purchase. OK checks the name and the locks before it hands the avatar to the
 * completion callback, while closing calls the cancel callback instead.
 */
#include "UIAvatarSetup.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/CharacterZoomCamera.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Utf8.h"
#include "masterdata/AVATAR_PART.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GENDER.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NewAccountSettingData.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SkillData.h"
#include "masterdata/TextAnalysis.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/login/UserFlagModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_avatar_index.h"
#include "sound/SoundManager.h"
#include "ui/features/avatar/UIAvatarPartsPurchaseConfirmDialog.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/NorwendObjectData.h"

COMPONENT(UIAvatarSetup);

using namespace Norwend::Zoz;
using Manager = AvatarSetupBlockManager;
using Items = AvatarItemTableHelper;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;
using Worn = Norwend::Network::mission_protocol::enum_avatar_index;

// Ties each part to its field in Params and to its index among the things worn. The order matters
// as well: position i also picks lists[i] and toggle group i + 1, so FACE fills list 0 as group 1
// and EYECOLOR list 3 as group 4.
const std::array<UIAvatarSetup::Choice, 4> UIAvatarSetup::kChoices = {
    Choice{Part::FACE, &Manager::Parameters::face, Worn::face},
    Choice{Part::HAIRSTYLE, &Manager::Parameters::hairStyle, Worn::hair_style},
    Choice{Part::HAIRCOLOR, &Manager::Parameters::hairColor, Worn::hair_color},
    Choice{Part::EYECOLOR, &Manager::Parameters::eyeColor, Worn::eye_color},
};

// ---- Its life

std::uint32_t UIAvatarSetup::InputNameMaxLength() {
    return GameSettingsHelper::PlayerAvatarNameLengthMax();
}

void UIAvatarSetup::OnWake() {
    // Without a camera zoomCamera_ stays empty, which is why every use of it is guarded.
    if (const auto camera = CameraUtil::FindCameraComponent()) {
        zoomCamera_ = camera->GetObject().Require<CharacterZoomCamera>();
        zoomCamera_->Timeout = GameSettingsHelper::AvatarFaceSettingZoomDuration();
        // Captures nothing and looks the manager up when it fires, so it depends neither on this
        // window nor on a manager that may be gone by then.
        zoomCamera_->OnReverted = [] {
            if (const auto manager = Manager::GetInstance())
                manager->FocusFace();
        };
    }
}
void UIAvatarSetup::OnShown() {
    Follow(UserFlagModel::Get().OnUpdateFlags, &UIAvatarSetup::OnFlagUpdated);
    ShowUnlockForm(nullptr);
    ResetBalloon();
    // A wait left over from an earlier OK would make both OK and closing do nothing.
    SetIsWaitingCreateAccount(false);
}
void UIAvatarSetup::OnHidden() {
    if (zoomCamera_)
        zoomCamera_->Stop();
}
void UIAvatarSetup::Open() {
    WindowBase::Open();
    const auto manager = Manager::GetInstance();
    UIUtility::SetActive(nameInfoButton, manager && manager->IsFirstCreate());
    // Puts the usual limit back, since ShowName may have raised it for a longer name. On a first
    // creation ShowName returns early, so the limit comes from here alone.
    InputName->characterLimit = static_cast<int>(InputNameMaxLength());
}
void UIAvatarSetup::Close() {
    // Both callbacks belong to one use of the window; emptied here, they cannot fire for a later
    // one.
    OnAvatarSetupCompletedAction = {};
    OnAvatarSetupCanceledAction = {};
    WindowBase::Close();
}
void UIAvatarSetup::OnClickClose() {
    if (isWaitingCreateAccount_)
        return;
    // Copied first because Close empties the member. It is called last, so whatever it sets up on
    // this window is not wiped by Close.
    const auto onCanceled = OnAvatarSetupCanceledAction;
    Close();
    onCanceled();
}
void UIAvatarSetup::SetIsWaitingCreateAccount(bool isWaiting) {
    isWaitingCreateAccount_ = isWaiting;
    UIUtility::SetActive(waitCreateAccountDialog, isWaiting);
}

void UIAvatarSetup::OnFrame() {
    // Counts down only while a balloon is shown. With 0.01 s left and a frame of 0.016 s the rest
    // becomes -0.006, the balloon is hidden and the time goes back to 0, so this happens once.
    if (balloonLeft_ > 0 && (balloonLeft_ -= Time::Delta()) <= 0)
        ResetBalloon();
    if (const auto manager = Manager::GetInstance())
        manager->KeepAttentionToCamera(Time::Delta());
}

// ---- Whom it shows

static void Speak(const UIAvatarSetup::Avatar& avatar, std::uint32_t kind) {
    // An avatar whose model is not there, or has no object data, simply says nothing.
    if (auto* speaker = avatar.Model ? avatar.Model->Find<NorwendObjectData>() : nullptr)
        RealTimeTalkManager::Request(kind, *speaker, true);
}

void UIAvatarSetup::Initialize(Avatar& avatar) {
    avatar_ = avatar;
    Speak(avatar, RealTimeTalkManager::AvatarSetup1);
    if (zoomCamera_) {
        zoomCamera_->Height = avatar.Setting->focusHeight;
        zoomCamera_->SetPositionLerpSpeed(avatar.Setting->positionLerpSpeed);
    }
    ShowInformation();
    ShowName();
    // The player may move on before the last avatar's cells have settled, so that run is ended
    // first. setUp_ then stands for the new run alone, and OnItemSelected goes by it.
    setUp_.Stop();
    setUp_ = Start(MakeCells());
}

void UIAvatarSetup::ShowInformation() {
    const auto& row = *avatar_->Setting;
    UIUtility::SetLabelText(avatarDescription, row.description.Str());
    UIUtility::SetLabelText(balloonRoleLabel, row.roleDescription.Str());
    const auto skill = SkillTableHelper::GetSkillData(row.skillCode);
    UIUtility::SetLabelText(balloonSkillLabel, OrEmpty(skill).description.Str());
    // Without a character row the role icon keeps what it showed before.
    if (const auto character = CharacterTableHelper::GetCharacterData(avatar_->CharacterCode))
        roleIcon->SetRoll(static_cast<UIRollIcon::Roll>(character->roll));
    skillIcon->Set(OrEmpty(skill).icon);
    ResetBalloon();
    // Looking through other avatars makes sense only while one is being picked; an avatar that can
    // be customized is edited alone.
    for (const auto* button : {&nextAvatarButton, &previousAvatarButton})
        UIUtility::SetActive(*button, !avatar_->IsCustomizableAvatar());
}

// A first avatar gets its name from the player alone: what he has written stays while he looks at others.
void UIAvatarSetup::ShowName() {
    const auto manager = Manager::GetInstance();
    if (manager && manager->IsFirstCreate())
        return;
    std::string name = avatar_->Params.name;
    if (name.empty()) {
        // An avatar without a name borrows that of the first field NPC who is the same person and
        // has a name. If there is none, the field is left empty.
        const auto character = CharacterTableHelper::GetCharacterData(avatar_->CharacterCode);
        for (const auto& [code, npc] : Tables().FieldNpcTable)
            if (npc && character && npc->personCode == character->personCode && !npc->name.Str().empty()) {
                name = npc->name.Str();
                break;
            }
    }
    // Counted in UTF-16 units, not in bytes: "José" takes 5 bytes but 4 units. With a limit of 8,
    // a name of 10 units raises it to 10, and this is done before the name goes in so that there
    // is room for it.
    InputName->characterLimit =
        static_cast<int>(std::max<std::size_t>(InputNameMaxLength(), Utf8::Utf16Length(name)));  // he may keep it
    InputName->SetValue(name);
}

// The same thing for the other gender, which is bought with it.
static Ptr<const NorwendData::AvatarItemData> CounterpartOf(const NorwendData::AvatarItemData& item) {
    using enum NorwendData::GENDER;
    // The two versions share flagIndex and flagBitCount and differ in gender. A flagIndex of 0
    // means that there is no counterpart, so callers must expect null.
    return item.flagIndex ? Items::GetAvatarItemDataWithFlagIndex(item.gender == MALE ? FEMALE : MALE, item.flagIndex,
                                                                  item.flagBitCount)
                          : nullptr;
}

Routine UIAvatarSetup::MakeCells() {
    const bool isOwned = avatar_->IsCustomizableAvatar();
    const auto& params = avatar_->Params;
    // It may point to one of the cells that are about to be deleted.
    lockedCell_ = nullptr;
    for (std::size_t i = 0; i < kChoices.size(); ++i) {
        const std::uint64_t chosen = params.*kChoices[i].value;
        UIUtility::DeleteChildren(lists[i], true);
        for (const auto& item : Items::GetAvatarItemData(kChoices[i].part, params.Gender(), params.species, !isOwned)) {
            const auto other = CounterpartOf(*item);
            auto& cell = *UIUtility::Instantiate(lists[i], AvatarItemCellTemplate);
            cell.GetObject().name = std::to_string(item->code);
            cell.GetObject().SetActive(true);
            // The chosen code may belong to the other gender's version, which is not in this list;
            // its counterpart is then switched on in its place. Locks are marked only on an avatar
            // that can be customized.
            cell.SetUp(item, static_cast<int>(i) + 1, chosen == item->code || (other && chosen == other->code),
                       isOwned && IsLocked(*item));
            cell.OnItemSelectedAction = {this, &UIAvatarSetup::OnItemSelected};
            cell.OnClickCell = {this, &UIAvatarSetup::OnCellClicked};
        }
    }
    // OnItemSelected ignores the toggles as long as this routine runs. Without the wait their
    // first reports would pass for choices, and would zoom the camera and set off speech or
    // sounds.
    co_await NextFrame();  // they tell how they start
    co_await NextFrame();
}

// ---- Choices

void UIAvatarSetup::OnItemSelected(UIAvatarItemCell& cell) {
    // Choosing a cell also switches another one of its group off, and that one reports too; it is
    // dropped here because it is no longer on.
    if (setUp_.IsRunning() || !cell.IsOn() || !avatar_)
        return;
    const auto part = cell.ItemData->part;
    if (zoomCamera_) {
        constexpr float kBesideHead = 115;  // which turns to the camera: a plait is still seen
        zoomCamera_->ZoomInUpShot();
        // A hair colour can be judged from any side, so the angle stays as it is. A hair style is
        // seen from 115, a face or an eye colour from 0.
        if (part != Part::HAIRCOLOR)
            zoomCamera_->LookFrom(part == Part::HAIRSTYLE ? kBesideHead : 0);
    }
    if (part == Part::FACE)
        Speak(*avatar_, RealTimeTalkManager::AvatarSetup2);
    else if (part == Part::HAIRSTYLE)
        SoundManager::OneShotSE(::Sound::SEID::WindowClose);
    const auto choice = std::ranges::find(kChoices, part, &Choice::part);
    std::uint64_t& chosen = avatar_->Params.*choice->value;
    // exchange stores the new code and returns the old one. From 12 to 12 it stops here, after
    // zoom and sound but before any model is replaced; from 12 to 15 it goes on.
    if (std::exchange(chosen, cell.ItemData->code) == cell.ItemData->code)
        return;
    if (part == Part::FACE)
        Manager::ReplaceAvatarFaceModel(*avatar_);
    else if (part == Part::HAIRSTYLE)
        Manager::ReplaceAvatarHairModel(*avatar_);
    else if (part == Part::EYECOLOR)
        Manager::ReplaceAvatarEyeTexture(*avatar_);
    // Comes after the replacements, because a new face or hair model has yet to take on the chosen
    // colour. For a hair colour this is the whole change; new eyes do not touch it.
    if (part != Part::EYECOLOR)
        Manager::ReflectHairColor(*avatar_);
}

// ---- Parts that have to be bought

bool UIAvatarSetup::IsLocked(const Item& item) const {
    return !Manager::IsUnlocked(&item);
}
// Works beside OnItemSelected: the toggle tries the part on, locked or not, while the click
// decides about the offer. lockedCell_ remembers the cell for the purchase and the flag update,
// and an unlocked part clears it.
void UIAvatarSetup::OnCellClicked(UIAvatarItemCell& cell) {
    if (!avatar_ || !avatar_->IsCustomizableAvatar())
        return;
    const bool isLocked = IsLocked(*cell.ItemData);
    lockedCell_ = nullptr;
    if (isLocked)
        lockedCell_ = cell;
    ShowUnlockForm(isLocked ? cell.ItemData : nullptr);
}
static Ptr<const NorwendData::IconData> CounterpartIcon(const NorwendData::AvatarItemData& item) {
    const auto other = CounterpartOf(item);
    return other ? other->icon : nullptr;
}
// None hides it, and so does what no shop has.
void UIAvatarSetup::ShowUnlockForm(Ptr<const Item> item) {
    const auto row = item ? ShopTabLineUpItemTableHelper::GetByItemCode(item->code) : nullptr;
    // A row in a shop is not enough, the part has to be on sale as well. If it is not, the form is
    // hidden although lockedCell_ may still be set.
    const bool isOnSale = row && Norwend::Models::ShopModel::Get().IsOnSale(*row);
    UIUtility::SetActive(lockedAvatarItemRoot, isOnSale);
    if (!isOnSale)
        return;
    const auto other = CounterpartIcon(*item);
    UIUtility::SetActive(lockedAnotherGenderAvatarItemIcon, static_cast<bool>(other));
    lockedAnotherGenderAvatarItemIcon->Set(other);
    lockedAvatarItemIcon->Set(item->icon);
    lockedAvatarItemCurrencyIcon->Set(ItemTableHelper::GetItemData(row->priceCode).Icon);
    UIUtility::SetLabelText(lockedAvatarItemName, row->name.Str());
    UIUtility::SetLabelText(lockedAvatarItemPriceLabel, row->priceCount);
}
void UIAvatarSetup::OnClickPurchase() {
    // A successful purchase does not unlock the cell itself. It asks for the avatar item flags
    // again, and OnFlagUpdated does the rest when they arrive.
    if (lockedCell_)
        UIAvatarPartsPurchaseConfirmDialog::Open(
            lockedCell_->ItemData->code, CounterpartIcon(*lockedCell_->ItemData),
            Callback<>(this, [] { UserFlagModel::Get().Request(UserFlagKey::CategoryAvatarItem); }));
}
void UIAvatarSetup::OnFlagUpdated(Norwend::Models::UserFlagCategory& category) {
    // Flags of other categories, or a change while no locked cell is selected, do not concern the
    // form.
    if (category.Category != UserFlagModel::KeyToCategory(UserFlagKey::CategoryAvatarItem) || !lockedCell_)
        return;
    const bool isLocked = IsLocked(*lockedCell_->ItemData);
    // Done before the call below, which clears lockedCell_ once the part is open. That call also
    // hides the form then, or shows it anew if the part is still locked.
    lockedCell_->SetIsLocked(isLocked);
    OnCellClicked(*lockedCell_);
}

// What the avatar wears already may stay.
bool UIAvatarSetup::IsLockedChoice(const Choice& choice) const {
    // Wearing 7 and choosing 7 is fine even if 7 is locked; choosing 9 instead counts as locked
    // unless 9 has been unlocked.
    const std::uint64_t chosen = avatar_->Params.*choice.value;
    return chosen != avatar_->Worn(choice.worn) && !Manager::IsUnlocked(Items::GetAvatarItemData(chosen));
}
// What the avatar wears. As the other gender it gets the counterpart, or any that is open.
std::uint64_t UIAvatarSetup::Kept(const Choice& choice) const {
    const auto& params = avatar_->Params;
    const std::uint64_t worn = avatar_->Worn(choice.worn);
    const auto item = Items::GetAvatarItemData(worn);
    // A part that is unknown, or is of the gender now chosen, needs no replacement.
    if (!item || item->gender == params.Gender())
        return worn;
    auto open = Items::GetAvatarItemData(choice.part, params.Gender(), params.species, false);
    // Locked parts go before the search, so a counterpart that is itself locked is not found and
    // the first open part takes its place.
    std::erase_if(open, [this](const auto& other) { return IsLocked(*other); });
    const auto same = std::ranges::find_if(open, [&](const auto& other) {
        return other->flagIndex == item->flagIndex && other->flagBitCount == item->flagBitCount;
    });
    // Whatever comes back passes IsLockedChoice, being either open or what is worn already.
    // OnClickOK relies on this when it runs again after a revert.
    return same != open.end() ? (*same)->code : open.empty() ? worn : open[0]->code;
}
void UIAvatarSetup::RevertSelectedLockedAvatarItem() {
    for (const Choice& choice : kChoices)
        if (IsLockedChoice(choice))
            avatar_->Params.*choice.value = Kept(choice);
    // All are applied again, whichever of the choices was reverted. The hair colour goes last,
    // onto the new models.
    Manager::ReplaceAvatarFaceModel(*avatar_);
    Manager::ReplaceAvatarHairModel(*avatar_);
    Manager::ReplaceAvatarEyeTexture(*avatar_);
    Manager::ReflectHairColor(*avatar_);
}

// ---- The name, and the end

void UIAvatarSetup::OnUpdateNameField() {
    NgwordTableHelper::OnUpdateNameField(*InputName);
}
void UIAvatarSetup::OnClickNameInfoButton() {
    CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_MESSAGE_1"));
}

void UIAvatarSetup::OnClickOK() {
    if (isWaitingCreateAccount_ || !avatar_)
        return;
    const std::string name = InputName->Value();
    // Each check that fails shows its message and leaves, so the avatar's name is not written
    // until all have passed.
    if (name.empty())
        return CommonDialogManager::Open_Ok(
            FormatText(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_IS_EMPTY_DIALOG"), InputNameMaxLength()));
    if (NgwordTableHelper::IsNameContainNGWord(name) || TextAnalysis::IsContainAnalysisCommandChars(name))
        return CommonDialogManager::Open_Ok(TextOf("DIC_AVATAR_SETUP_NAME_INPUT_INCLUDE_NGWORD_DIALOG"));
    if (avatar_->IsCustomizableAvatar()) {
        // On consent the locked choices are put back and the whole check starts over. This time no
        // lock is found, so the question is not asked twice.
        if (std::ranges::any_of(kChoices, [this](const Choice& choice) { return IsLockedChoice(choice); }))
            return CommonDialogManager::Open_OkCancel(TextOf("DIC_AVATAR_SETUP_LOCKED_AVATAR_ITEM_SELECTED"),
                                                      {this, [this] {
                                                           RevertSelectedLockedAvatarItem();
                                                           OnClickOK();
                                                       }});
        // These are not chosen on this screen, so they are carried over from what is worn;
        // otherwise the finished Params would not reflect them.
        avatar_->Params.Slot1 = avatar_->Worn(Worn::slot1);
        avatar_->Params.Slot2 = avatar_->Worn(Worn::slot2);
        avatar_->Params.IsHeadInvisible = avatar_->Worn(Worn::head_invisible) != 0;
    }
    avatar_->Params.name = name;
    // Set before the callback, so that a second press of OK or a close is ignored while the
    // account is being created.
    SetIsWaitingCreateAccount(true);
    OnAvatarSetupCompletedAction(*avatar_);
    SoundManager::ChangeMixerSnapshot("Non_AmbBgm_Default", 5);
}

// ---- The others

void UIAvatarSetup::OnClickNextAvatar() {
    // The close-up belongs to the avatar being left, so it ends before the focus moves. Until
    // Initialize is called with another avatar, avatar_ and the texts stay as they are.
    if (zoomCamera_)
        zoomCamera_->Stop();
    if (const auto manager = Manager::GetInstance(); manager && avatar_)
        manager->SetFocusNextIndexAvatar(avatar_->Setting->index);
}
void UIAvatarSetup::OnClickPreviousAvatar() {
    if (zoomCamera_)
        zoomCamera_->Stop();
    if (const auto manager = Manager::GetInstance(); manager && avatar_)
        manager->SetFocusPreviousIndexAvatar(avatar_->Setting->index);
}

// ---- What it can do

void UIAvatarSetup::ShowBalloon(bool isRole) {
    UIUtility::SetActive(objBalloonRole, isRole);
    UIUtility::SetActive(objBalloonSkill, !isRole);
    // Each showing starts the full time again, also when one balloon replaces the other.
    balloonLeft_ = baloonDeleteMaxTime;
}
void UIAvatarSetup::ResetBalloon() {
    UIUtility::SetActive(objBalloonRole, false);
    UIUtility::SetActive(objBalloonSkill, false);
    // Zero also stops the countdown in OnFrame, so a balloon hidden early is not reset a second
    // time.
    balloonLeft_ = 0;
}
