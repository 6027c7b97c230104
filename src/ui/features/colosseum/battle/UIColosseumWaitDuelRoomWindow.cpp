/*
 * Fills the waiting room from the match data in ColosseumManager: the password, hidden or
 * readable, and the rank that goes with the tower level. The countdown and the messages come from
 * UIColosseumWaitWindow, which also calls Leave when the time runs out. Without a manager the
 * password is empty, the level counts as 0 and Leave does nothing.
 */
#include "UIColosseumWaitDuelRoomWindow.h"

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Utf8.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumWaitDuelRoomWindow);

using namespace Norwend::Zoz;

void UIColosseumWaitDuelRoomWindow::Initialize() {
    UIColosseumWaitWindow::Initialize();
    // Each start hides the word, even if it was readable before.
    isDisplayKeyword_ = false;
    ShowPassword();
    ShowTowerRank();
}

// How strong the towers are, by the name of the class that they belong to.
void UIColosseumWaitDuelRoomWindow::ShowTowerRank() {
    const auto manager = ColosseumManager::GetInstance();
    const std::uint32_t level = manager ? manager->IDAndFlag->TowerLevel : 0;
    towerRankContainer->SetActive(level != 0);
    towerNotSetMessage->SetActive(level == 0);
    // A level other than 0 means that there is a manager, so it can be used here without another
    // test.
    const auto rank =
        level ? ColosseumRankingTableHelper::Get(manager->IDAndFlag->ColosseumRankGroupID(), level) : nullptr;
    towerRankLabel->text = OrEmpty(rank).name.Str();
    UIUtility::SetSprite(emblemSprite, ColosseumRankingTableHelper::GetEmblemName(rank));
    if (rankIcon)
        rankIcon->Set(OrEmpty(rank).icon);
}

void UIColosseumWaitDuelRoomWindow::ShowPassword() {
    const auto manager = ColosseumManager::GetInstance();
    const std::string word = manager ? manager->IDAndFlag->Password : "";
    // One star for each UTF-16 unit, not for each byte: "né" is three bytes in UTF-8 and gives two
    // stars.
    passwordLabel->text = isDisplayKeyword_ ? word : std::string(Utf8::Utf16Length(word), '*');
}
void UIColosseumWaitDuelRoomWindow::OnClickDisplayPassword() {
    isDisplayKeyword_ = !isDisplayKeyword_;
    ShowPassword();
}

void UIColosseumWaitDuelRoomWindow::Leave() {
    const auto manager = ColosseumManager::GetInstance();
    if (!manager)
        return;
    // With a team number the matching is cancelled; with 0 the player just returns.
    if (manager->IDAndFlag->TeamID)
        manager->OnRequestMatchingCancel();
    else
        manager->OnRequestReturn();
}
void UIColosseumWaitDuelRoomWindow::OnClickCancel() {
    // The timer stops first, or it could run out later and call Leave a second time.
    StopMatchingTimer();
    Leave();
}
