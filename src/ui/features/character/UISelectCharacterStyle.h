#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class ScrollView;
class UIIcon;

// One style of a person.
class UISelectCharacterStyleCell : public NorwendBehaviour {
public:
    Bound<UIIcon> texture{"texture"};
    Bound<Label> nameLabel{"nameLabel"};
    Callback<> onClick;

    void SetUp(const NorwendData::CharacterData& style, const Callback<>& onClick);

private:
    void OnClickCell() { onClick(); }
    Handler callOnClick_{"OnClick", this, &UISelectCharacterStyleCell::OnClickCell};
};

// Chooses among the styles of one person: those that the player owns, or all that the collection knows.
class UISelectCharacterStyle : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;

    Bound<::Grid> charaGrid{"charaGrid"};
    Bound<ScrollView> charaScrollView{"charaScrollView"};
    Template<UISelectCharacterStyleCell> cellPrefab{"cellPrefab"};

    // Asks the player, unless the asker has gone meanwhile. He may choose none: null. His choice is from then on how he
    // sees that person.
    static void Ask(const Tracked& asker, const Shared<Character>& info,
                    const Callback<const Shared<Character>&>& onClose);
    static void AskInLibrary(const Tracked& asker, std::uint64_t originalBaseCode,
                             const Callback<const Entry&>& onClose);
    void Setup(const Shared<Character>& info, const Callback<const Shared<Character>&>& onClose);
    void SetupLibraryMode(std::uint64_t originalBaseCode, const Callback<const Entry&>& onClose);
    void Close() override;

private:
    void Closed() override {
        WindowBase::Closed();
        ClearAction();
    }
    void Begin();
    void AddCell(const NorwendData::CharacterData& style, const Callback<>& onClick);
    void Reposition();
    void ResetAndClose();
    BackHandler resetAndClose_{"ResetAndClose", this, &UISelectCharacterStyle::ResetAndClose};

    Callback<const Shared<Character>&> onClose_;
    Callback<const Entry&> onCloseLibraryMode_;
    std::vector<Ref<UISelectCharacterStyleCell>> characterList_;
    std::uint32_t openSelectSerial_ = 0, lastSelectSerial_ = 0;
    Entry lastSelectLibraryData_;
};
