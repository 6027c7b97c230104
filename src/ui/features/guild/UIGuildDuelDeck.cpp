#include "UIGuildDuelDeck.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/formation/BattleFormation.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/colosseum/UIColosseumDeckPages.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildDuelDeck);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Rules = ColosseumRegulationUtility;

void UIGuildDuelDeck::OnShown() {
    Follow(ColosseumMenuModel::Get().OnCompleteRcvTeamInfo, &UIGuildDuelDeck::ShowDecks);
    decks->onSelect = {this, &UIGuildDuelDeck::OnSelectDeck};
    ColosseumMenuModel::Get().RequestTeamInfo();
}
void UIGuildDuelDeck::Setup(std::uint32_t seasonId, bool isLimited) {
    const auto season = isLimited ? NewDuelSeasonTableHelper::GetSeasonData(seasonId) : nullptr;
    limit_ = {isLimited, season ? std::optional(season->limitedDeckCost) : std::nullopt};
    ShowDecks();
}

void UIGuildDuelDeck::ShowDecks() {
    const auto formation = ColosseumMenuModel::Get().ColosseumFormationInfo;
    if (!formation || formation->FormationTeams.empty())
        return;
    decks->SetupDeck(*formation,
                     {.shouldUseDeckCost = limit_.isOn, .onClickSlot = {this, [this](int) { OnClickTeamEdit(); }}});
    ShowCost();
}
void UIGuildDuelDeck::ShowCost() {
    const auto deck = ColosseumMenuModel::ActiveDeck();
    costLabel->text = TextOf(limit_.cost ? "DIC_COLOSSEUM_DECK_COST" : "DIC_COLOSSEUM_AVERAGE_COST");
    costValueLabel->text = !deck         ? ""
                           : limit_.cost ? FormatText(TextOf("DIC_COLOSSEUM_DECK_COST_VALUE_FORMAT"),
                                                      Rules::CalculateTeamDeckCost(*deck), *limit_.cost)
                                         : std::to_string(Rules::CalculateAverageCost(*deck));
}
void UIGuildDuelDeck::OnSelectDeck(int index) {
    const auto formation = ColosseumMenuModel::Get().ColosseumFormationInfo;
    const auto deck = formation ? (*formation)[index] : nullptr;
    if (!deck || formation->ActiveTeamId == deck->TeamId)
        return;
    formation->UpdateActiveTeamId(deck->TeamId);
    ColosseumMenuModel::Get().UpdateTeamInfo(*formation);
    ShowCost();
}

bool UIGuildDuelDeck::IsReady() const {
    const auto deck = ColosseumMenuModel::ActiveDeck();
    if (!deck || !limit_.isOn)
        return deck != nullptr;
    const std::uint64_t cost = Rules::CalculateTeamDeckCost(*deck);
    if (!deck->IsFull())
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_ERROR_EMPTY_SLOT"));
    else if (limit_.cost && cost > *limit_.cost)
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_COLOSSEUM_ERROR_DECK_COST_OVER"), cost, *limit_.cost));
    else
        return true;
    return false;
}

// The guild's windows would hide the character window; they come back after it.
void UIGuildDuelDeck::OnClickTeamEdit() {
    edited_ = limit_;
    if (const auto menu = WindowManager::GetWindow<UIColosseumMenu>())
        menu->MenuTypeData = UIColosseumMenu::MenuType::Guild;
    const auto back = [edited = onEdited] {
        WindowManager::CreateAndOpen(WindowIndex::GuildWindow);
        edited();
    };
    WindowManager::ShowCharacterWindow({this, [this, back](CharacterWindow& window) {
                                            window.IsColosseum = true;
                                            window.ToggleToTeamFormation(false, 0);
                                            window.ActionOnClose = WayBack::To({this, back});
                                        }});
    WindowManager::Close(WindowIndex::GuildWindow);
    onEdit();
}
