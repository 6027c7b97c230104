#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "models/library/CharacterLibraryModel.h"

class UICharacterCell;
class UICharacterLibraryWindow;
class UICharacterRarityWindow;

// Turns the collection, which has just been opened, into a choice of a beast's looks: a form of some rarity, or an
// outfit. A look is the code of either.
class LookSelecter : public Tracked {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    using Form = Ptr<const NorwendData::CharacterData>;
    using Costume = Ptr<const NorwendData::CostumeTableData>;
    virtual ~LookSelecter() = default;

protected:
    // Opens the collection for a selecter, which stays until another one comes.
    template <class Selecter, class... Args>
    static void Open(const Args&... args);
    explicit LookSelecter(UICharacterLibraryWindow& libraryWindow);
    void Show(Norwend::Models::CharacterLibraryModel::LibraryCategory category, bool withOthers);
    virtual void OnTapCell(const Entry& entry) = 0;
    static void TellMissing(const Norwend::Models::CharacterLibraryData& entry);

    void ChooseLook(const Entry& entry);
    virtual void OnForm(Form form) = 0;
    virtual void OnCostume(Costume costume) = 0;

    // The best of the player's beasts of that kind stands for them; null: he has none.
    static Shared<Character> BestOf(std::uint64_t baseCharacterCode);
    static bool HasGrownTo(const Character& beast, const NorwendData::CharacterData& form);  // else the player is told
    static void Wear(const Character& beast, std::uint64_t look);
    void Close();  // the collection, at the end of all

    Ref<UICharacterLibraryWindow> libraryWindow;

private:
    void OnRarityWindow(UICharacterRarityWindow& window, const Entry& entry);
};

// Who walks through the field for the player: a hero, a beast in one of its looks, or whoever leads the team.
class FieldAvatarSelecter : public LookSelecter {
public:
    static void Choose();
    explicit FieldAvatarSelecter(UICharacterLibraryWindow& libraryWindow);

private:
    void OnClickUseDefaultFieldAvatar();
    void OnTapCell(const Entry& entry) override;
    void OnRefreshCell(const Entry& entry, UICharacterCell& cell);
    void OnForm(Form form) override;
    void OnCostume(Costume costume) override;
    void ChangeFieldAvatarToHero(const Shared<Character>& hero);
    void ConfirmChangeFieldAvatarToHero(const Shared<Character>& hero);
    bool HasItem();
    void ChangeFieldAvatarToMonster(std::uint64_t look);
    void UseItem(std::uint64_t look, bool changesServant);
    Shared<Character> beast_;
};

// The beast that goes along.
class FieldServantSelecter : public LookSelecter {
public:
    static bool HasCompanions();  // to choose from
    static void Choose();
    explicit FieldServantSelecter(UICharacterLibraryWindow& libraryWindow);

private:
    void OnClickNonUseServant();
    void OnTapCell(const Entry& entry) override;
    void OnRefreshCell(const Entry& entry, UICharacterCell& cell);
    void OnForm(Form form) override;
    void OnCostume(Costume costume) override;
    void OnSelectServant(std::uint64_t look);
    Shared<Character> servant_;
};

// Whom a staff turns the player into: any beast that he has met.
class ChangeMonsterAvatarSelecter : public LookSelecter {
public:
    static void Choose(std::uint64_t staffCode);
    ChangeMonsterAvatarSelecter(UICharacterLibraryWindow& libraryWindow, std::uint64_t staffCode);

private:
    void OnTapCell(const Entry& entry) override;
    void OnForm(Form form) override;
    void OnCostume(Costume costume) override;
    void ChangeMonsterAvatar(const std::string& name, std::uint64_t characterCode, std::uint64_t costumeCode);
    void AskAgain(std::uint64_t characterCode, std::uint64_t costumeCode);
    void SendUseSuperChangeStaff(std::uint64_t characterCode, std::uint64_t costumeCode);
    const std::uint64_t staffCode_;
};
