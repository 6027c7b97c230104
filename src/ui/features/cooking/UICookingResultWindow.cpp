/*
 * Shows what a meal has done. Open creates the window and hands it both lists: Setup turns the
 * results into one cell for each eater who can still be found, and Celebrate names the dishes that
 * were discovered. The stamina before the meal isn't in the results, so Setup reckons it back from
 * the present value, and the cell derives the arrow's level from the two.
 */
#include "UICookingResultWindow.h"

#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIStatusTweenFaderController.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICookingResultCell);
COMPONENT(UICookingResultWindow);

// From much to nothing at all, as the arrows want it.
static int LevelOf(std::uint32_t gain) {
    // The thresholds are tested from the top down, so they have to fall from favorite over normal
    // to hate. A gain equal to a threshold has reached it: with 30, 20 and 10, a gain of 20 gives
    // 1 and a gain of 5 gives 3.
    if (gain >= GameSettingsHelper::CookingFavoriteEffectValue())
        return 0;
    if (gain >= GameSettingsHelper::CookingNormalEffectValue())
        return 1;
    return gain >= GameSettingsHelper::CookingHateEffectValue() ? 2 : 3;
}

void UICookingResultCell::Setup(const CharacterInventoryInfo& info, std::uint32_t beforeStamina,
                                const std::string& dish) {
    const std::uint32_t now = info.Stamina.Now();
    icon->SetupWithLevel(*info.Data, static_cast<int>(info.Level));
    UIUtility::SetLabelText(dishLabel, dish);
    beforeLabel->text = std::to_string(beforeStamina);
    afterLabel->text = std::to_string(now);
    // The difference is unsigned, so beforeStamina must not exceed the present value. The window's
    // Setup keeps to that by passing either now - gain or 0.
    statusFaderController->SetupUpLevel(true, LevelOf(now - beforeStamina));
}

void UICookingResultWindow::Open(const Results& cooked, const Dishes& discovered) {
    // Both lists are captured by value, so the callback doesn't need the caller's lists to live
    // until it runs.
    WindowManager::CreateAndOpen<UICookingResultWindow>([cooked, discovered](UICookingResultWindow& window) {
        window.Setup(cooked);
        window.Celebrate(discovered);
    });
}

void UICookingResultWindow::Celebrate(const Dishes& discovered) {
    std::string names;
    for (const std::uint32_t dish : discovered)
        names += (names.empty() ? "" : ", ") + OrEmpty(CookingTableHelper::GetCookingData(dish)).foodName.Str();
    UIUtility::SetActive(discoveryLabel, !names.empty());
    UIUtility::SetLabelText(discoveryLabel, FormatText(TextOf("DIC_COOKING_DISCOVERY"), names));
    if (!names.empty())
        PlaySE(Sound::SEID::LibraryUpdate);
}

// The server has told of the new stamina already: what it was follows from the dish.
void UICookingResultWindow::Setup(const Results& cooked) {
    struct Guest {
        Shared<CharacterInventoryInfo> character;
        std::uint32_t before;
        std::string dish;
    };
    std::vector<Guest> guests;
    for (const auto& meal : cooked) {
        const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(meal.serial);
        // Whoever isn't found, or has no data, gets no cell: the lines below and the cell itself
        // dereference Data.
        if (!character || !character->Data)
            continue;
        const auto dish = CookingTableHelper::GetCookingData(meal.cooking);
        const std::uint32_t effect = CookingTableHelper::GetEatEffectValue(
            CookingTableHelper::GetCookingDataToPreferences(character->Data->baseCharacterCode, dish));
        // The effect is a percentage of the greatest stamina, and the cast drops the fraction: 15
        // percent of 130 is 19.5 and counts as 19.
        const auto gain =
            static_cast<std::uint32_t>(static_cast<float>(effect) / 100 * static_cast<float>(character->Stamina.Max()));
        const std::uint32_t now = character->Stamina.Now();
        // The subtraction is unsigned and must not go below zero. With a gain of 19, a stamina of
        // 100 gives 81 before, and one of 12 gives 0.
        guests.push_back({character, now > gain ? now - gain : 0, OrEmpty(dish).foodName.Str()});
    }
    cells_.Show(table, cellTemplate, guests, [](UICookingResultCell& cell, const Guest& guest) {
        cell.Setup(*guest.character, guest.before, guest.dish);
    });
}
