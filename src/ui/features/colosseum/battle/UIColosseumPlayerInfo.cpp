/*
 * Fills a player's panel with name, guild, score, title and rank, and a row of icons for the team.
 * Both forms of SetInfo go through SetInfoCore, which takes the kind of match from the manager, so
 * that must exist first. The form with a team also looks up each member's character by slot. The
 * tower score and the slide are driven separately.
 */
#include "UIColosseumPlayerInfo.h"

#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "masterdata/TitleTableData.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/UITextAnalysis.h"
#include "models/colosseum/ColosseumKind.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIHonorIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumMemberIcon);
COMPONENT(UIColosseumPlayerInfo);

using namespace Norwend::Zoz;
using Kind = ColosseumIDAndFlag::Kind;

// The icon and the dummy take turns, so Show and Hide each set all three objects and leave nothing
// over from an earlier member.
void UIColosseumMemberIcon::Show(const ColosseumObjectData& one, bool isRental) {
    icon->GetObject().SetActive(true);
    icon->ShowLevel = true;
    icon->SetupWithLevel(*one.CharacterData, static_cast<int>(one.Level));
    rentalIcon->SetActive(isRental);
    dummyIcon->SetActive(false);
}
void UIColosseumMemberIcon::Hide() {
    icon->GetObject().SetActive(false);
    rentalIcon->SetActive(false);
    dummyIcon->SetActive(true);
}

void UIColosseumPlayerInfo::SetInfoCore(const Player& player) {
    MarkedPortrait::Mark(*this, player.account_id);
    nameLabel->text = UITextAnalysis::Analysis(player.name);
    UIUtility::SetLabelText(guildNameLabel, UITextAnalysis::Analysis(player.guild.guild_name));
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    const bool isGuild = match.ColosseumType == Kind::guild, isRated = match.isEventBattle;
    // The order matters: duel_event2 shows the plain score even in an event battle, where other
    // kinds but guild show the matching rate. A guild match shows the contribution whether it is
    // rated or not.
    UIUtility::SetLabelText(scoreLabel, AmountText(match.ColosseumType == Kind::duel_event2 ? player.score
                                                   : isGuild                                ? player.contribute
                                                   : isRated                                ? player.matchingrate
                                                                                            : player.score));
    UIUtility::SetLabelText(scoreNameLabel, TextOf(ColosseumKind::Of(match.ColosseumType).ResultName()));
    const auto title = DatabaseAsset::GetInstance().GetTitleHonorData(player.title);
    // The object is switched off without a title, so a name left from an earlier player can't be
    // seen.
    UIUtility::SetActive(honorObject, title != nullptr);
    if (title) {
        UIUtility::SetLabelText(honorLabel, title->name);
        if (honorIcon)
            honorIcon->Setup(title, UIIconSettings::Size::S);
    }
    const auto season = NewDuelSeasonTableHelper::GetSeasonData(match.SeasonID);
    // The rank goes by the matching rate in event battles and by the score otherwise. Without a
    // season or a fitting rank, the class label keeps its text.
    const auto rank =
        season ? ColosseumRankingTableHelper::GetRankData(*season, isRated ? player.matchingrate : player.score)
               : nullptr;
    if (rank)
        UIUtility::SetLabelText(classNameLabel, rank->name);
}

void UIColosseumPlayerInfo::SetInfo(const Player& player) {
    SetInfoCore(player);
    for (auto& icon : iconList)
        icon.Hide();
}

void UIColosseumPlayerInfo::SetInfo(const Player& player, std::uint32_t teamId, const Team& team) {
    // Hides all icons first, so that the places the loop doesn't fill show the dummy.
    SetInfo(player);
    const auto manager = ColosseumManager::GetInstance();
    const auto* cards = manager->RootInventoryController.get();
    if (!cards)
        return;
    // Stops at the shorter of the two lists: with 8 icons and 5 members, the last 3 stay dummies,
    // and members beyond the icons are left out.
    for (std::size_t i = 0; i < std::min(iconList.size(), team.size()); ++i) {
        const std::uint32_t slot = team[i].slot_id;
        // The two sides are looked up separately, so the slot alone doesn't tell whose character
        // is meant.
        const auto one =
            manager->IsNearSide(teamId) ? cards->GetCharacterInfo(slot) : cards->GetEnemeyCharacterInfo(slot);
        if (one && one->CharacterData)
            iconList[i].Show(*one, team[i].serial == 0);
    }
}

void UIColosseumPlayerInfo::UpdateTowerBrakeScore(std::uint32_t score) {
    const std::string text = AmountText(score);
    // Compares the text as shown, so repeated reports of the same score don't play the effect
    // again.
    if (!towerBrekeScore || towerBrekeScore->text == text)
        return;
    towerBrekeScore->text = text;
    PlayEffectOver(Norwend::EffectID::ColosseumTowerScoreChange, towerBrekeScore->GetObject());
}

void UIColosseumPlayerInfo::PlaySlidInAnime() {
    if (slideTween)
        slideTween->PlayForward();
}
void UIColosseumPlayerInfo::PlaySlidOutAnime() {
    // Runs the slide in backwards, so one tween serves both ways and a panel without it simply
    // stays in place.
    if (slideTween)
        slideTween->PlayReverse();
}
