#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/library/CharacterLibraryModel.h"

class Label;
class UIIcon;

// One entry of the collection: open, seen or not known yet.
class UICharacterCell : public NorwendBehaviour {
public:
    using Model = Norwend::Models::CharacterLibraryModel;
    using Entry = Model::Entry;

    Bound<SceneObject> buttonIcon{"buttonIcon"};  // seen where a tap leads somewhere
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<SceneObject> unknownIcon{"unknownIcon"}, disabledMask{"disabledMask"};
    Bound<SceneObject> styleExistIcon{"styleExistIcon"}, styleCheckedSprite{"styleCheckedSprite"};
    Bound<UIIcon> ownerCharacterIcon{"ownerCharacterIcon"};  // who uses it, or drops it
    Bound<Label> levelLabel{"levelLabel"};
    Entry Data;
    Event<const Entry&> OnShowDetailWindow;

    void Initialize(const Entry& entry);  // null: an empty place
    // Where he is chosen, not read about: in what he wears now, and of styles only those that the player has.
    void ShowAsOwn(Ptr<const NorwendData::IconData> icon);
    void SetStatus(Model::LibraryDataStatus status);
    void SetOwnerCharacterIcon(std::uint32_t iconType, std::uint32_t iconCode);
    void DisableStyleIcon() { ShowStyles(false, false); }

private:
    using Status = Model::LibraryDataStatus;
    Status ShowEquipment();
    Status ShowHero();
    Status ShowBeast();
    void ShowStyles(bool hasStyles, bool isChecked);
    void OnTapIcon() { OnShowDetailWindow.Raise(Entry(Data)); }
    Handler onTapIcon_{"OnTapIcon", this, &UICharacterCell::OnTapIcon};
};
