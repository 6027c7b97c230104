/*
 * Lists a person's voices and plays the one that is tapped. The window filters the table rows and
 * hands pointers to them to the table view, which has a cell refreshed for each row it shows. The
 * cell works out from the player's progress whether the voice is unlocked, and shows either its
 * name or its description.
 */
#include "UIPlayVoiceWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/PlayVoiceData.h"
#include "masterdata/lookups/Voices.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::UserFlagModel;
using NorwendData::PlayVoiceData;

COMPONENT(UIPlayVoiceCell);
COMPONENT(UIPlayVoiceWindow);

// ---- One voice

bool UIPlayVoiceCell::IsUnlocked(const PlayVoiceData& info) {
    // Called only by the flag-based cases, so the others do not touch the user flags. A category
    // that is not there counts as 0.
    const auto flag = [&] {
        const auto flags = UserFlagModel::GetCategory(info.releaseUserFlagCategory());
        return flags ? flags->GetValue(info.releaseUserFlagIndex()) : 0;
    };
    switch (info.releaseType) {
        case PlayVoiceData::ReleaseType::LibraryClose:
            return true;
        case PlayVoiceData::ReleaseType::LibraryOpen: {
            const auto library = CharacterLibraryManager::GetInstance();
            const auto entry = library ? library->LibraryModel.GetCharacterLibrary(info.baseCharacterCode) : nullptr;
            // An entry in the library is not enough: at least one rarity must have been opened.
            // Without a library manager the voice stays locked.
            return entry && entry->HasAnyOpenedRarity;
        }
        case PlayVoiceData::ReleaseType::MinRarity:
            // One match among the characters in the player's inventory is enough.
            return !ItemInventoryModel::Get()
                        .FindCharactersByRarity(info.baseCharacterCode, info.releaseMinRarity())
                        .empty();
        case PlayVoiceData::ReleaseType::MinUserFlagValue:
            return flag() >= info.releaseMinUserFlagValue();
        case PlayVoiceData::ReleaseType::EqualUserFlagBit:
        case PlayVoiceData::ReleaseType::QuestClear:
            // Every bit of the mask must be set, not just one. With mask 6, flag 5 gives 4 and
            // stays locked, while flag 7 gives 6 and unlocks.
            return (static_cast<std::uint64_t>(flag()) & info.releaseBitMask()) == info.releaseBitMask();
        default:
            // A release type not handled above keeps the voice locked.
            return false;
    }
}

void UIPlayVoiceCell::Refresh(const PlayVoiceData& info) {
    // Keeps the address, not a copy, for the play button; the row must outlive its use by this
    // cell.
    info_ = &info;
    const bool isUnlocked = IsUnlocked(info);
    UIUtility::SetActive(unlockedView, isUnlocked);
    UIUtility::SetActive(lockedView, !isUnlocked);
    categoryLabel->text = PlayVoiceTableExtensions::CategoryName(info);
    // Writes only the text for the current state. The other label keeps its old text.
    if (isUnlocked)
        voiceNameLabel->text = PlayVoiceTableExtensions::VoiceName(info);
    else
        descriptionLabel->text = PlayVoiceTableExtensions::Description(info);
}

void UIPlayVoiceCell::OnPlayVoiceButton() {
    if (const auto sounds = SoundManager::GetInstance()) {
        // Voices still playing are stopped first, so that two do not overlap.
        sounds->StopVoiceAll();
        sounds->PlayVoice(info_->voiceId, 1, {}, {});
    }
}

// ---- All of them

void UIPlayVoiceWindow::Setup(std::uint32_t personCode) {
    std::vector<Row> rows;
    // Iterates by reference because the address of each row is kept. Locked voices stay in the
    // list; only rows that are not displayable or not valid are dropped.
    for (const auto& row : PlayVoiceTableHelper::Get(personCode))
        if (row.isDisplayable && PlayVoiceTableExtensions::IsValidData(row))
            rows.emplace_back(&row);
    rows_.Show(*tableView, cellTemplate, std::move(rows),
               [](UIPlayVoiceCell& cell, const Row& row) { cell.Refresh(*row); });
}
