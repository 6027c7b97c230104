/*
 * Lets the player pick one style of a person and reports the pick when the window closes. Ask and
 * AskInLibrary open the window and run the matching set-up, which starts with Begin and adds a
 * cell per style. A tapped cell stores its serial or library entry and calls Close, which applies
 * the choice and answers the asker. One window serves both modes, so Begin clears the state of
 * both.
 */
#include "UISelectCharacterStyle.h"

#include <algorithm>

#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;

COMPONENT(UISelectCharacterStyleCell);
COMPONENT(UISelectCharacterStyle);

void UISelectCharacterStyleCell::SetUp(const NorwendData::CharacterData& style, const Callback<>& click) {
    onClick = click;
    nameLabel->text = style.name.Str();
    texture->Set(OrEmpty(style.personData).styleIcon);
}

// ---- Who can be chosen

// The window may still have to be made: by then the asker may have gone, and it stays closed.
static void OpenFor(const Tracked& asker, const std::function<void(UISelectCharacterStyle&)>& setUp) {
    // Opens first and fills afterwards, whether the window was there already or had to be made.
    const auto open = [setUp](UISelectCharacterStyle& window) {
        window.Open();
        setUp(window);
    };
    WindowManager::PerformedToCreateAndWindow<UISelectCharacterStyle>({&asker, open});
}
void UISelectCharacterStyle::Ask(const Tracked& asker, const Shared<Character>& info,
                                 const Callback<const Shared<Character>&>& onClose) {
    OpenFor(asker, [=](UISelectCharacterStyle& window) { window.Setup(info, onClose); });
}
void UISelectCharacterStyle::AskInLibrary(const Tracked& asker, std::uint64_t originalBaseCode,
                                          const Callback<const Entry&>& onClose) {
    OpenFor(asker, [=](UISelectCharacterStyle& window) { window.SetupLibraryMode(originalBaseCode, onClose); });
}

void UISelectCharacterStyle::Setup(const Shared<Character>& info, const Callback<const Shared<Character>&>& onClose) {
    Begin();
    onClose_ = onClose;
    // Starts with the current style as the choice, so Close without a tap returns that style and
    // changes nothing.
    openSelectSerial_ = lastSelectSerial_ = info->Serial;
    auto styles = ItemInventoryModel::Get().FindCharactersByOriginalBaseCode(OrEmpty(info->Data).originalBaseCode);
    // Moves the styles whose code is the original one to the front, and keeps the order within
    // both groups. A style without data goes to the second group.
    std::stable_partition(styles.begin(), styles.end(), [](const auto& style) {
        return style->Data && style->Data->baseCharacterCode == style->Data->originalBaseCode;
    });
    for (const auto& style : styles)
        AddCell(OrEmpty(style->Data), {this, [this, serial = style->Serial] {
                                           lastSelectSerial_ = serial;
                                           Close();
                                       }});
}

void UISelectCharacterStyle::SetupLibraryMode(std::uint64_t originalBaseCode, const Callback<const Entry&>& onClose) {
    Begin();
    // Stored before the library is looked up, so that even an empty list answers its asker on
    // closing.
    onCloseLibraryMode_ = onClose;
    const auto library = CharacterLibraryManager::GetInstance();
    if (!library)
        return;
    // Styles for which the library has no entry get no cell.
    for (const auto& style : CharacterTableHelper::GetCvCharactersBaseCodeByOriginalBaseCode(originalBaseCode))
        if (const auto entry = library->LibraryModel.GetCharacterLibrary(style->baseCharacterCode))
            AddCell(*style, {this, [this, entry] {
                                 lastSelectLibraryData_ = entry;
                                 Close();
                             }});
}

void UISelectCharacterStyle::Begin() {
    UIUtility::DeleteObjects(characterList_);
    onClose_ = {};
    onCloseLibraryMode_ = {};
    openSelectSerial_ = lastSelectSerial_ = 0;
    lastSelectLibraryData_ = nullptr;
    // The layout waits for the next frame, when the set-up that called Begin has added its cells.
    // Done at once, it would arrange an empty grid.
    ComponentExtensions::DelayNextFrame(*this, {this, &UISelectCharacterStyle::Reposition});
}
void UISelectCharacterStyle::AddCell(const NorwendData::CharacterData& style, const Callback<>& onClick) {
    auto& cell = *UIUtility::Instantiate(charaGrid, cellPrefab);
    cell.GetObject().SetActive(true);
    cell.SetUp(style, onClick);
    characterList_.emplace_back(cell);
}
void UISelectCharacterStyle::Reposition() {
    charaGrid->Reposition();
    charaScrollView->ResetPosition();
}

// ---- Who is

void UISelectCharacterStyle::ResetAndClose() {
    // Drops the preset or tapped choice before closing, so that Close reports none rather than the
    // style it opened with.
    lastSelectSerial_ = 0;
    lastSelectLibraryData_ = nullptr;
    Close();
}

void UISelectCharacterStyle::Close() {
    WindowBase::Close();
    // Takes the choice and clears it in one step, so that a second Close cannot apply it again.
    const std::uint32_t chosen = std::exchange(lastSelectSerial_, 0);
    // Opened with serial 12, a tap on 12 changes nothing and a tap on 15 makes 15 the current
    // style. In library mode both serials are 0, so the inventory is left alone. The change comes
    // before the callbacks, so the asker is answered with the new style already current.
    if (chosen && chosen != openSelectSerial_)
        ItemInventoryModel::Get().ChangeCurrentStyle(chosen);
    CallOnce(onClose_, ItemInventoryModel::Get().GetCharacterFromSerial(chosen));
    CallOnce(onCloseLibraryMode_, std::exchange(lastSelectLibraryData_, nullptr));
}
