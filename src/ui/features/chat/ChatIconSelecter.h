#pragma once
#include <optional>

#include "masterdata/IconData.h"
#include "models/library/CharacterLibraryModel.h"

class UICharacterLibraryWindow;

namespace Norwend {

// Lets the player choose, in the collection, the icon beside his chat messages: any entry, and for a character also a
// frame and a decoration that it has earned. The chat makes one for each opening of the collection.
class ChatIconSelecter : public Tracked {
public:
    enum class SelectType { frame, decoration };
    using Entry = Models::CharacterLibraryModel::Entry;

    explicit ChatIconSelecter(UICharacterLibraryWindow& libraryWindow);
    void Setup();
    void OnClickLibraryCell(const Entry& cellData);
    void OnClose();  // what was chosen counts from now on

    static std::vector<std::uint64_t> GetItemList(std::uint64_t baseCharacterCode, SelectType selectType);
    static bool CanOpenSelectWindow(std::uint64_t baseCharacterCode, SelectType selectType) {
        return !GetItemList(baseCharacterCode, selectType).empty();
    }

private:
    void OnCharacter(Ptr<const NorwendData::CharacterData> character);
    void OnFrame(std::uint64_t itemCode) { OnPick(frameIcon_, itemCode); }
    void OnDecoration(std::uint64_t itemCode) { OnPick(decoration_, itemCode); }
    void OnPick(std::uint64_t& choice, std::uint64_t itemCode);
    void AskWhatElse();
    void OpenSelectWindow(SelectType selectType);
    void Finish();
    void Choose(Ptr<const NorwendData::IconData> icon);

    Ref<UICharacterLibraryWindow> libraryWindow_;
    Ptr<const NorwendData::CharacterData> character_;  // whose frames are chosen
    std::optional<NorwendData::IconData> selectIcon_;
    std::uint64_t frameIcon_ = 0, decoration_ = 0;  // 0: none
};

}  // namespace Norwend
