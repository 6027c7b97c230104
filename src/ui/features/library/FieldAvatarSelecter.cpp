/*
 * Turns the collection window into a picker for three things: the avatar that walks for the
 * player, the beast that goes along, and the shape a staff gives. Choose opens the window and
 * hangs a selecter on it, whose constructor hooks the window's events and then fills the list. A
 * tapped hero goes straight to a question, while a tapped beast leads to the rarity window, whose
 * taps come back as OnForm or OnCostume. For avatar and companion, OnTapCell must first have
 * stored the beast in beast_ or servant_, since the later steps act on it. The requests go out
 * once the player has agreed, and their answers are awaited on the window manager, because the
 * windows close meanwhile.
 */
#include "FieldAvatarSelecter.h"

#include <algorithm>

#include "UICharacterLibraryWindow.h"
#include "UICharacterRarityWindow.h"
#include "core/settings/Config.h"
#include "core/settings/FieldCompany.h"
#include "engine/Button.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldServants.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LibraryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/TheField.h"
#include "models/character/CharacterRequests.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/inventory/InventoryActions.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = CharacterLibraryModel::LibraryCategory;
using Status = CharacterLibraryModel::LibraryDataStatus;

// False as well while there is no own player in the field, so the plain question is asked then.
static bool IsTransformed() {
    const auto self = TheField::Self();
    return self && self->IsInUseChangeStaff();
}
// A transformation ends with the change.
static std::string WithTransformation(const std::string& question) {
    // The parentheses are needed: + binds tighter than ?:, so without them a transformed player
    // would read the warning and no question.
    return (IsTransformed() ? TextOf("DIC_CHARACTER_MENU_CUSTOMER_USING_CHANGE_STAFF") + "\n" : "") + question;
}

// ---- What all of them do

template <class Selecter, class... Args>
void LookSelecter::Open(const Args&... args) {
    // [=] copies the arguments, so the callback doesn't lean on the caller's references if it runs
    // after Open has returned.
    WindowManager::CreateAndOpen<UICharacterLibraryWindow>([=](UICharacterLibraryWindow& window) {
        // The new selecter is fully built, and its constructor has called ClearAction, before the
        // assignment lets go of the one that the window held.
        window.selecter = Shared<Tracked>(std::make_shared<Selecter>(window, args...));
    });
}
// The body of Open is visible in this file alone, so each Choose has to be defined here, too.
void FieldAvatarSelecter::Choose() {
    Open<FieldAvatarSelecter>();
}
void FieldServantSelecter::Choose() {
    Open<FieldServantSelecter>();
}
void ChangeMonsterAvatarSelecter::Choose(std::uint64_t staffCode) {
    Open<ChangeMonsterAvatarSelecter>(staffCode);
}

// ClearAction must come before the first Add, or it would take this selecter's handlers as well.
// Derived constructors run after this one and add theirs on top. OnTapCell is virtual, so the tap
// reaches the derived class although the base hooks it up.
LookSelecter::LookSelecter(UICharacterLibraryWindow& libraryWindow) : libraryWindow(libraryWindow) {
    libraryWindow.ClearAction();
    libraryWindow.OnTapCell.Add(this, &LookSelecter::OnTapCell);
    // Tied to the window and not to this selecter, and it captures nothing, so it doesn't matter
    // which selecter is attached when the window closes.
    libraryWindow.ActionOnClosed = {&libraryWindow, [](WindowBase& closed) { closed.ClearAction(); }};
}

// Each derived constructor calls this last, so that its handlers are in place when Setup runs.
// withOthers decides about the hero tab alone: the avatar may be a hero, a companion or a staff's
// shape may not.
void LookSelecter::Show(Category category, bool withOthers) {
    const auto& window = *libraryWindow;
    for (const auto* tab :
         {&window.tabVIP, &window.tabMaterial, &window.tabEquipment, &window.tabBoss, &window.tabCard})
        UIUtility::SetActive(*tab, false);
    UIUtility::SetActive(window.tabHero, withOthers);
    libraryWindow->Setup(category);
}

// Whoever is dark or unknown can't be chosen.
void LookSelecter::TellMissing(const Norwend::Models::CharacterLibraryData& entry) {
    // A hero is named even if his status is Unknown; a beast is named only once it has been met.
    // Without character data the answer is "not met", which also keeps character->name from being
    // read through null.
    const auto character = CharacterTableHelper::GetBaseCharacterData(entry.LibraryData->code);
    const bool isKnown = character && (entry.IsHero() || entry.Status != Status::Unknown);
    CommonDialogManager::Open_Ok(isKnown ? FormatText(TextOf("DIC_WHY_NOT_JOINED"), character->name)
                                         : TextOf("DIC_WHY_NOT_MET"));
}

// The entry is copied into the callback, for the cell's reference may not last until the rarity
// window is there.
void LookSelecter::ChooseLook(const Entry& entry) {
    WindowManager::CreateAndOpen<UICharacterRarityWindow>(
        {this, [=, this](UICharacterRarityWindow& window) { OnRarityWindow(window, entry); }});
}
void LookSelecter::OnRarityWindow(UICharacterRarityWindow& window, const Entry& entry) {
    // The window may still hold the handlers of an earlier tap. Without clearing them, one tap on
    // a form would ask twice, or ask a former selecter.
    window.OnTapCell.Clear();
    window.OnTapCostumeCell.Clear();
    window.OnTapCell.Add(this, &LookSelecter::OnForm);
    window.OnTapCostumeCell.Add(this, &LookSelecter::OnCostume);
    window.Setup(entry, true);
}

Shared<LookSelecter::Character> LookSelecter::BestOf(std::uint64_t baseCharacterCode) {
    const auto beasts = ItemInventoryModel::Get().GetCharactersFromBase(baseCharacterCode);
    // Smaller is better, so rarity and power are negated, and the lower serial settles a tie. A
    // beast of rarity 5, power 900 and serial 12 ranks (-5, -900, 12) and beats (-4, -2000, 3),
    // for power counts only among equal rarities. The power is widened to a signed 64-bit number
    // before the minus, so that it can't wrap around.
    const auto rank = [](const Character& beast) {
        return std::tuple(-OrEmpty(beast.Data).rarity,
                          -std::int64_t{BattlePowerUtility::GetCharacterBattlePower(&beast)}, beast.Serial);
    };
    const auto best = std::min_element(beasts.begin(), beasts.end(),
                                       [&](const auto& a, const auto& b) { return rank(*a) < rank(*b); });
    // With no beast of that kind min_element returns end, which must not be dereferenced.
    return best == beasts.end() ? nullptr : *best;
}
// A beast of rarity 4 may take the forms of rarity 1 to 4; for one of rarity 5 the dialog opens
// and the caller just stops. Outfits don't pass through here.
bool LookSelecter::HasGrownTo(const Character& beast, const NorwendData::CharacterData& form) {
    if (OrEmpty(beast.Data).rarity >= form.rarity)
        return true;
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_NOT_HAVA_CHARACTER"), form.rarity, form.name));
    return false;
}
// The windows in which it was chosen close.
static void Await(Answer answer) {
    // The request is already under way when this is called, as the caller made it to get the
    // answer. Without a window manager it still goes out, but nobody waits for its result.
    if (const auto windows = WindowManager::GetInstance())
        windows->Start(TellIfRefused(std::move(answer)));
}
// What goes with a choice changes once the server has taken it; a refusal is told by the model.
static Routine ChangeOnceTaken(Answer answer, std::function<void()> change) {
    // Both parameters are taken by value and so live in the coroutine across the wait. The answer
    // may be tested only after it has been awaited.
    co_await answer;
    if (answer)
        change();
}
static void OnceTaken(Answer answer, std::function<void()> change) {
    // The window manager runs the routine, so it goes on after the selecter has closed its
    // windows.
    if (const auto windows = WindowManager::GetInstance())
        windows->Start(ChangeOnceTaken(std::move(answer), std::move(change)));
}
static void ChangeAvatar(std::uint32_t serial) {
    // The setting for an own avatar is switched on only after the server has agreed; after a
    // refusal it stays as it was.
    OnceTaken(SendFor(&DispatcherClient::A2C_response_change_fieldavatar,
                      [=](SenderClient&) { UserInfoModel::Get().SendReuqestChangeFieldAvatar(serial); }),
              [] { UserInfoModel::Get().UpdateFieldAvatartSetting(true); });
}
// The look is the code of a form or of an outfit. Choosing what the beast already wears sends
// nothing.
void LookSelecter::Wear(const Character& beast, std::uint64_t look) {
    if (beast.CostumeCode() != look)
        Await(CharacterRequests::Wear(beast.Serial, look));
}
// Heroes are chosen without the rarity window, yet they end here as well. The collection may be
// gone by now, hence the check of the reference.
void LookSelecter::Close() {
    WindowManager::Close(WindowIndex::CharacterRarityWindow);
    if (const auto window = libraryWindow) {
        window->Close();
        window->ClearAction();
    }
}

// ---- Who walks for the player

FieldAvatarSelecter::FieldAvatarSelecter(UICharacterLibraryWindow& libraryWindow) : LookSelecter(libraryWindow) {
    // This row, which hands the field back to the team's leader, is switched on by this selecter
    // alone.
    UIUtility::SetActive(libraryWindow.fieldAvatarUseDeckLeaderRoot, true);
    libraryWindow.OnTapDefaultDeckLeader.Add(this, &FieldAvatarSelecter::OnClickUseDefaultFieldAvatar);
    libraryWindow.OnRefreshCell.Add(this, &FieldAvatarSelecter::OnRefreshCell);
    libraryWindow.Ask("Who walks for you?", "Tap whoever shall walk through the field in your place.");
    Show(Category::Hero, true);
}

// Corrects the cell for choosing instead of browsing: heroes appear in the player's own look, and
// beasts that he lacks or that can't be an avatar go dark. Unknown ones are left alone, because
// Status::Close would swap the unknown icon for the masked portrait and give the beast away.
void FieldAvatarSelecter::OnRefreshCell(const Entry& entry, UICharacterCell& cell) {
    if (entry && entry->IsHero())
        cell.ShowAsOwn(entry->Data.Icon);
    if (!entry || !entry->IsMonster() || entry->Status == Status::Unknown)
        return;
    const std::uint64_t code = entry->LibraryData->code;
    if (!ItemInventoryModel::Get().HasCharacterByBaseCode(code) || !CharacterTableHelper::CanSelectAvatar(code))
        cell.SetStatus(Status::Close);
}

void FieldAvatarSelecter::OnClickUseDefaultFieldAvatar() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_OFF"),
                                       {this, [this] {
                                            auto& user = UserInfoModel::Get();
                                            // The setting is switched off even if no request
                                            // follows below.
                                            user.UpdateFieldAvatartSetting(false);
                                            const auto& teams = BattleFormationModel::GetBattleFormationModel();
                                            const auto leader = teams.GetActiveFormationLeaderCharacterSerial();
                                            // Nothing is sent without a leader (serial 0) or if he
                                            // is the avatar already: with leader 7 and displayed
                                            // serial 7 only the setting changes.
                                            if (leader && leader != user.FieldDisplayCharacterSerial)
                                                user.SendReuqestChangeFieldAvatar(leader);
                                            Close();
                                        }});
}

// A hero may only be there in another style.
void FieldAvatarSelecter::OnTapCell(const Entry& entry) {
    const auto& owned = ItemInventoryModel::Get();
    const std::uint64_t code = entry->LibraryData->code;
    auto character = owned.GetCharacterFromBase(code);
    if (entry->IsHero()) {
        const auto styles =
            character ? ItemInventoryModel::List<Character>() : owned.FindCharactersByOriginalBaseCode(code);
        // An empty list means either that the hero himself is owned, and he is taken, or that no
        // style of him is, and then character is null and the player is told. Otherwise the first
        // style found stands in for him.
        const auto hero = styles.empty() ? character : styles.front();
        return hero ? ChangeFieldAvatarToHero(hero) : TellMissing(*entry);
    }
    if (!character)
        return TellMissing(*entry);
    // OnRefreshCell only changes how a cell looks, so the tap is checked here again.
    if (!entry->IsMonster() || !entry->HasAnyOpenedRarity || !OrEmpty(character->Data).selectableAvatar)
        return CommonDialogManager::Open_Ok(TextOf("DIC_WHY_NOT_THIS_ONE"));
    // Must be set before the rarity window opens, for OnForm and OnCostume do nothing without it.
    beast_ = BestOf(code);
    ChooseLook(entry);
}

void FieldAvatarSelecter::ChangeFieldAvatarToHero(const Shared<Character>& hero) {
    if (!hero || !hero->Data)
        return;
    // With several styles to choose from the player picks one first, and the answer arrives in the
    // same confirmation that a hero with a single style reaches directly.
    if (!ItemInventoryModel::Get().IsShowSelectStyleButton(hero->Data->originalBaseCode))
        return ConfirmChangeFieldAvatarToHero(hero);
    UISelectCharacterStyle::Ask(*this, hero, {this, &FieldAvatarSelecter::ConfirmChangeFieldAvatarToHero});
}
void FieldAvatarSelecter::ConfirmChangeFieldAvatarToHero(const Shared<Character>& hero) {
    // Also the callback of the style choice, so it checks the hero for itself.
    if (!hero)
        return;
    const std::string question = FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_CONFIRM"), hero->Name);
    // The callback holds its own copy of the shared pointer, so the hero lasts as long as the
    // dialog is open.
    CommonDialogManager::Open_OkCancel(WithTransformation(question), {this, [=, this] {
                                                                          ChangeAvatar(hero->Serial);
                                                                          Close();
                                                                      }});
}

// A beast takes an item, which the player uses in his inventory.
bool FieldAvatarSelecter::HasItem() {
    // Only looks whether the item is there and tells the player if not. Nothing is used up at this
    // point.
    const std::uint64_t code = GameSettingsHelper::FieldAvatarChangeToBeastItemCode();
    if (ItemInventoryModel::Get().HasItem(code))
        return true;
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_NOT_HAVA_ITEM"),
                                            ItemTableHelper::GetItemData(code, true).Name));
    return false;
}
void FieldAvatarSelecter::OnForm(Form form) {
    // The order matters: HasItem and HasGrownTo each open a dialog when they fail, and && stops at
    // the first, so the player sees one reason at a time.
    if (beast_ && HasItem() && HasGrownTo(*beast_, *form))
        ChangeFieldAvatarToMonster(form->code);
}
void FieldAvatarSelecter::OnCostume(Costume costume) {
    // An outfit needs the item, too, but no particular rarity.
    if (beast_ && HasItem())
        ChangeFieldAvatarToMonster(costume->code);
}

void FieldAvatarSelecter::ChangeFieldAvatarToMonster(std::uint64_t look) {
    // The avatar and the companion can be the same beast. A new look then shows on both, so the
    // question says so and UseItem tells the server about the companion as well.
    const bool changesServant = UserInfoModel::Get().FieldDisplayServantSerial == beast_->Serial;
    std::string question = FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_BEAST_CONFIRM"), beast_->Name);
    if (changesServant)
        question += "\n" + TextOf("DIC_CHARACTER_CHANGE_TOGETHER_SERVANT");
    CommonDialogManager::Open_OkCancel(WithTransformation(question),
                                       {this, [=, this] { UseItem(look, changesServant); }});
}
void FieldAvatarSelecter::UseItem(std::uint64_t look, bool changesServant) {
    // Looked up again, since the stack may have been used up while the question stood open; in
    // that case nothing happens.
    const auto item = ItemInventoryModel::Get().FindStackItem(GameSettingsHelper::FieldAvatarChangeToBeastItemCode());
    if (!item)
        return;
    // Runs later, when the item is used in the inventory, so it keeps its own pointer to the
    // beast: another tap on a cell could have changed beast_ by then.
    const auto onItemUse = [=, this, beast = beast_] {
        // Has to be read before Wear, which asks for that very look to change. If the beast wears
        // the look already, neither Wear nor the companion's request sends anything, and only the
        // avatar changes.
        const bool isNewLook = beast->CostumeCode() != look;
        Wear(*beast, look);
        if (changesServant && isNewLook)
            UserInfoModel::Get().SendReuqestChangeFieldServant(beast->Serial);
        ChangeAvatar(beast->Serial);
        WindowManager::Close(WindowIndex::ConsumableItemInventory);
        Close();
    };
    // Up to here nothing has been sent. If the player leaves the inventory without using the item,
    // everything stays as it is.
    InventoryActions::OpenStackItem(item, {this, onItemUse});
}

// ---- Who goes along

// He or the Norwend, for both would stand in the same place.
static void ShowFollower(bool isCompanion) {
    GameConfig& config = Config::GetGameConfig();
    if (isCompanion) {
        // Comes before the setting is overwritten, since afterwards the config no longer holds the
        // old value.
        FieldCompany::RememberNorwend();
        config.CreateFieldNorwend.SetValue(false);
        // Only 0 is raised to 1; a setting of 2, say, stays 2.
        if (!config.CreateFieldServant.value())
            config.CreateFieldServant.SetValue(1);
    } else {
        FieldCompany::BringBackNorwend();
        config.CreateFieldServant.SetValue(0);
    }
    // Outside the field only the settings change. Inside it both are shown anew, after the
    // settings have been written.
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    field->Norwends->ShowSelfNorwend();
    if (field->Self)
        field->Servants->ShowServant(field->SelfObjectID, field->Self->PlayerInfo.servantinfo);
}
static void ChangeServant(std::uint32_t serial) {  // 0: nobody any more
    // Serial 0 takes the same way as a beast: once the server agrees, ShowFollower(false) brings
    // the Norwend back. With serial 31 it would hide him instead.
    OnceTaken(SendFor(&DispatcherClient::A2C_response_change_fieldservant,
                      [=](SenderClient&) { UserInfoModel::Get().SendReuqestChangeFieldServant(serial); }),
              [=] { ShowFollower(serial != 0); });
}

bool FieldServantSelecter::HasCompanions() {
    // An empty inventory gives false, as any_of finds nothing in an empty range.
    return std::ranges::any_of(ItemInventoryModel::Get().GetMonsters(), [](const auto& beast) {
        return CharacterTableHelper::CanSelectServant(OrEmpty(beast->Data).baseCharacterCode);
    });
}

FieldServantSelecter::FieldServantSelecter(UICharacterLibraryWindow& libraryWindow) : LookSelecter(libraryWindow) {
    UIUtility::SetActive(libraryWindow.fieldServantRoot, true);
    // Without a companion there is nobody to send away, so the button is grey and can give the
    // reason.
    WhyGrey::EnableButton(libraryWindow.fieldServantRoot->Find<Button>(),
                          UserInfoModel::Get().FieldDisplayServantSerial != 0, "DIC_WHY_NO_COMPANION");
    libraryWindow.OnTapNonUseServant.Add(this, &FieldServantSelecter::OnClickNonUseServant);
    libraryWindow.OnRefreshCell.Add(this, &FieldServantSelecter::OnRefreshCell);
    // The window opens even if no owned beast can go along; the text then says so.
    libraryWindow.Ask("Your companion", HasCompanions() ? "Tap the beast that shall walk with you."
                                                        : TextOf("DIC_CHARACTER_SERVANT_NO_BEASTS"));
    Show(Category::Beast, false);
}

void FieldServantSelecter::OnRefreshCell(const Entry& entry, UICharacterCell& cell) {
    // Unknown beasts keep their unknown icon, as in the avatar's choice.
    if (!entry || entry->Status == Status::Unknown)
        return;
    const std::uint64_t code = entry->LibraryData->code;
    if (!ItemInventoryModel::Get().HasCharacterByBaseCode(code) || !CharacterTableHelper::CanSelectServant(code))
        cell.SetStatus(Status::Close);
}

void FieldServantSelecter::OnClickNonUseServant() {
    // Without a companion no request is needed, and the window just closes.
    if (UserInfoModel::Get().FieldDisplayServantSerial)
        ChangeServant(0);
    Close();
}

void FieldServantSelecter::OnTapCell(const Entry& entry) {
    const std::uint64_t code = entry->LibraryData->code;
    const auto& beast = OrEmpty(CharacterTableHelper::GetBaseCharacterData(code));
    // Asked before ownership, so a kind that can't go along is refused whether the player has it
    // or not.
    if (!CharacterTableHelper::CanSelectServant(code))
        return CommonDialogManager::Open_Ok(beast.name.Str() + " doesn't walk with anybody.");
    // Overwrites the previous choice even with null, so no beast from an earlier tap can slip
    // through to OnForm.
    servant_ = BestOf(code);
    if (servant_)
        return ChooseLook(entry);
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_NOT_HAVA_ITEM"), beast.name));
}
void FieldServantSelecter::OnForm(Form form) {
    // Unlike the avatar, a companion costs no item; only the rarity has to suffice.
    if (servant_ && HasGrownTo(*servant_, *form))
        OnSelectServant(form->code);
}
void FieldServantSelecter::OnCostume(Costume costume) {
    if (servant_)
        OnSelectServant(costume->code);
}

void FieldServantSelecter::OnSelectServant(std::uint64_t look) {
    std::string question = FormatText(TextOf("DIC_CHARACTER_SERVANT_CONFIRM"), OrEmpty(servant_->Data).name);
    // The same beast is also the avatar, whose look changes along with it.
    if (UserInfoModel::Get().FieldDisplayCharacterSerial == servant_->Serial)
        question += "\n" + TextOf("DIC_CHARACTER_CHANGE_TOGETHER_FIELD_AVATAR");
    if (Config::GetGameConfig().CreateFieldNorwend.value())
        question += "\nYour wagon stays out of sight meanwhile.";
    CommonDialogManager::Open_YesNo(question, {this, [=, this] {
                                                   // Wear sends nothing if the beast has this look
                                                   // already, while the request for the companion goes
                                                   // out either way.
                                                   Wear(*servant_, look);
                                                   ChangeServant(servant_->Serial);
                                                   Close();
                                               }});
}

// ---- Whom a staff turns the player into

ChangeMonsterAvatarSelecter::ChangeMonsterAvatarSelecter(UICharacterLibraryWindow& libraryWindow,
                                                         std::uint64_t staffCode)
    : LookSelecter(libraryWindow), staffCode_(staffCode) {
    // No cells are darkened here, because the player needn't own the beast whose shape he takes.
    libraryWindow.Ask("Another shape", "Tap the beast that you want to look like.");
    Show(Category::Beast, false);
}

void ChangeMonsterAvatarSelecter::OnTapCell(const Entry& entry) {
    // One opened rarity is enough; the inventory isn't asked.
    if (entry->IsMonster() && entry->HasAnyOpenedRarity)
        ChooseLook(entry);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_WHY_NOT_MET"));
}
void ChangeMonsterAvatarSelecter::OnForm(Form form) {
    // Costume code 0 stands for the plain form without an outfit.
    ChangeMonsterAvatar(form->name.Str(), form->code, 0);
}
void ChangeMonsterAvatarSelecter::OnCostume(Costume costume) {
    // An outfit names only its base character, so the character code comes from there, while the
    // question shows the outfit's own name.
    const auto& beast = OrEmpty(CharacterTableHelper::GetBaseCharacterData(costume->baseCharacterCode));
    ChangeMonsterAvatar(costume->name.Str(), beast.code, costume->code);
}

void ChangeMonsterAvatarSelecter::ChangeMonsterAvatar(const std::string& name, std::uint64_t characterCode,
                                                      std::uint64_t costumeCode) {
    CommonDialogManager::Open_OkCancel(FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_BEAST_CONFIRM"), name),
                                       {this, [=, this] { AskAgain(characterCode, costumeCode); }});
}
void ChangeMonsterAvatarSelecter::AskAgain(std::uint64_t characterCode, std::uint64_t costumeCode) {
    // Built once for both ways: as the answer to the second question, or called at once if the
    // player isn't transformed yet.
    const CommonDialogManager::ResultAction use(this,
                                                [=, this] { SendUseSuperChangeStaff(characterCode, costumeCode); });
    if (IsTransformed())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_INVENTORY_BOOST_ITEM_USE_CONFIRM_MESSAGE_ALREADY__USED"), use);
    else
        use();
}
void ChangeMonsterAvatarSelecter::SendUseSuperChangeStaff(std::uint64_t characterCode, std::uint64_t costumeCode) {
    // The window closes without waiting for the server; a refusal still reaches the player through
    // the routine that Await starts.
    Await(CharacterRequests::UseStaff(staffCode_, characterCode, costumeCode));
    Close();
}
