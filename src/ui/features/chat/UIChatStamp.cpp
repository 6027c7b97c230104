/*
 * Lets the player pick a stamp and keep favourites. A stamp's number is its index in spriteArray,
 * and the same number is stored, shown and sent. Setup picks the first tab, and Show fills the
 * grid with copies of baseIcon. A tap sends through the chat window and closes this one; a long
 * tap goes up to SetFavorite, which rewrites the stored list.
 */
#include "UIChatStamp.h"

#include <numeric>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/StringParseHelper.h"
#include "ui/features/chat/ChatLinks.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/widgets/UILongTapComponent.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIChatStampIcon);
COMPONENT(UIChatStamp);

// ---- One stamp

void UIChatStampIcon::OnWake() {
    auto& hold = GetObject().Get<UILongTapComponent>();
    hold.LongTapped.Add(this, &UIChatStampIcon::OnLongTap);
    hold.Pressed.Add(this, &UIChatStampIcon::OnPressed);
}
void UIChatStampIcon::Setup(const std::string& picture, int stamp, bool isFavorit) {
    spriteMain->spriteName = picture;
    stampNo = stamp;
    objFavaritMark->SetActive(isFavorit);
    GetObject().SetActive(true);
}
void UIChatStampIcon::OnClickMine() {
    // The release that ends a long tap must not send the stamp. The flag is cleared in the same
    // step, so the next tap counts again.
    if (std::exchange(isLongTouch, false))
        return;
    if (const auto chat = WindowManager::GetWindow<UIChatWindow>())
        chat->SendStamp(stampNo);
    WindowManager::Close(WindowIndex::ChatStamp);
}
void UIChatStampIcon::OnLongTap() {
    isLongTouch = true;
    const bool wanted = !objFavaritMark->IsActive();
    // The mark follows the store: when the list is full, SetFavorite returns false and the icon
    // stays unmarked.
    if (GetObject().FindAbove<UIChatStamp>()->SetFavorite(stampNo, wanted))
        objFavaritMark->SetActive(wanted);
}

// ---- The favourites, which are kept as their numbers

using Stamps = std::vector<int>;

static auto& Stored() {
    return Config::GetGameConfig().StampFavoritJson;
}
static Stamps Favorites() {
    Stamps stamps;
    if (!Stored().value().empty())
        for (const auto number : SplitText(Stored().value(), ',')) {
            const auto stamp = ParseNumber<std::int32_t>(number);
            // One unreadable number throws away the whole list: "3,x,5" deletes the setting and
            // yields no favourites, not 3 and 5.
            if (!stamp) {
                Stored().Delete();
                return {};
            }
            stamps.push_back(*stamp);
        }
    return stamps;
}
static void Store(const Stamps& stamps) {
    std::string text;
    for (const int stamp : stamps)
        text += (text.empty() ? "" : ",") + std::to_string(stamp);
    Stored().SetValue(text);
}

bool UIChatStamp::SetFavorite(int stamp, bool on) {
    Stamps stamps = Favorites();
    if (!on) {
        std::erase(stamps, stamp);
    } else if (stamps.size() >= static_cast<std::size_t>(maxFavoritStamp)) {
        ChatLinks::Tell("DIC_CHAT_STAMP_DIALOG_MAXFAVORIT");
        return false;
    } else {
        stamps.push_back(stamp);
        if (tab_ == Favorit) {  // it gets back its place there
            // shown_ still has the order from when the tab was filled. With 4, 9, 2 shown and 9
            // unmarked, the store holds 4, 2; marking 9 again makes marked 4, 2, 9, and filtering
            // shown_ by it gives 4, 9, 2.
            const Stamps marked = std::exchange(stamps, shown_);
            std::erase_if(stamps, [&](int one) { return !Contains(marked, one); });
        }
    }
    Store(stamps);
    return true;
}

// ---- The window

void UIChatStamp::Setup() {
    const eTabType tab = Favorites().empty() ? All : Favorit;
    toggleTab[tab].Set(true, false);
    Show(tab);
}
void UIChatStamp::OnChangeTab() {
    // Of the toggles that report a change, the one that went off is passed over.
    if (Toggle::current && Toggle::current->IsOn())
        Show(toggleTab[Favorit].IsOn() ? Favorit : All);
}
void UIChatStamp::Show(eTabType tab) {
    tab_ = tab;
    const Stamps favorites = Favorites();
    shown_ = favorites;
    if (tab == All) {
        shown_.resize(spriteArray->size());
        std::iota(shown_.begin(), shown_.end(), 0);
    } else if (shown_.empty()) {
        ChatLinks::Tell("DIC_CHAT_STAMP_DIALOG_NOTFAVORIT");
    }
    for (auto* old : objIconGrid->ChildList()) {
        old->SetActive(false);
        old->Destroy();
    }
    // A stored number outside spriteArray gets no icon, but it stays in the store and counts
    // towards the maximum.
    for (const int stamp : shown_)
        if (stamp >= 0 && static_cast<std::size_t>(stamp) < spriteArray->size())
            baseIcon.Copy(objIconGrid->GetObject())
                .Setup(spriteArray->at(static_cast<std::size_t>(stamp)), stamp, Contains(favorites, stamp));
    objIconGrid->Reposition();
    objIconGrid->GetObject().FindAbove<ScrollView>()->ResetPosition();
}
