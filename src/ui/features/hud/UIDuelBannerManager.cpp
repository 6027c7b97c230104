/*
 * Keeps one banner for each kind of duel that is open, and one for the tournament. ShowOpenDuels
 * drops what has closed and then adds what is missing, while OnFrame only repeats the dropping
 * every three seconds. A kind that opens in between therefore waits for the next ShowOpenDuels.
 * Both paths work on banners_, where the code identifies a banner.
 */
#include "UIDuelBannerManager.h"

#include <algorithm>

#include "UIBannerCell.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/story/StoryMode.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;

COMPONENT(UIDuelBannerManager);

static constexpr std::uint32_t kTournament = 0;  // no kind of its own

static bool IsOpen(std::uint32_t code) {
    return code == kTournament ? GameSettingsHelper::IsDuelTornamentOpen(TableTimeNow())
                               : ColosseumModel::Get().IsDuelAvailable() && ColosseumMenuModel::IsOpen(code);
}

static void OpenTournamentPage() {
    Device::OpenUrl(UIWebView::GetUrl(UIWebView::UrlType::DuelTournament, "", false));
}

void UIDuelBannerManager::ShowOpenDuels() {
    RemoveClosed();  // also while nobody sees them
    const auto openMenu = [](std::uint32_t kind) {
        // The kind's number is used directly as a MenuType, so the values of the two enums must
        // agree.
        UIColosseumMenu::OpenMenu(static_cast<UIColosseumMenu::MenuType>(kind));
    };
    AddBanner(Kind::duel, duelBanner, openMenu);
    AddBanner(Kind::duel_event, duelEventBanner, openMenu);
    AddBanner(Kind::duel_event2, duelEvent2Banner, openMenu);
    AddBanner(Kind::duel_champion, duelChampionBanner, openMenu);
    AddBanner(kTournament, duelTornamentBanner, [](std::uint32_t) {
        // Checked again at the tap, as the banner can outlast the tournament until the next check.
        if (IsOpen(kTournament))
            CommonDialogManager::Open_OkCancel(TextOf("DIC_DUEL_TORNAMENT_BANNER_DIALOG"), &OpenTournamentPage);
    });
}
void UIDuelBannerManager::AddBanner(std::uint32_t code, Template<UIBannerCell>& banner, void (*open)(std::uint32_t)) {
    // A code that already has its banner is skipped, which lets ShowOpenDuels be called
    // repeatedly.
    if (!IsOpen(code) ||
        std::any_of(banners_.begin(), banners_.end(), [=](const Banner& shown) { return shown.code == code; }))
        return;
    auto& cell = banner.Copy(*bannerRoot);
    cell.GetObject().SetActive(true);
    // The cell is captured as a Ref, since a plain copy capture would copy the component itself.
    const auto onTap = [=, cell = Ref<UIBannerCell>(cell)] {
        if (cell->IsMoving || StoryMode::IsDramaMode)
            return;
        FieldManager::ForceSelfMoveStop(false);
        open(code);
    };
    Add({cell, code, {this, onTap}}, banners_.size());
}

void UIDuelBannerManager::OnFrame() {
    UIBannerTurns::OnFrame();
    constexpr float kInterval = 3;
    if ((checked_ += Time::Delta()) >= kInterval)
        RemoveClosed();
}
void UIDuelBannerManager::RemoveClosed() {
    checked_ = 0;
    // Loops over a copy, so that Remove can change banners_ meanwhile.
    for (const Banner& banner : std::vector<Banner>(banners_))
        if (!IsOpen(banner.code))
            Remove(banner.code);
}
