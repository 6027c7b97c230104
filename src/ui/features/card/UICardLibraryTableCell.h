#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/library/CharacterLibraryModel.h"

class Button;
class UICardFrameTexture;
class UIIcon;
class UIRarityStarsTable;

// A card of the collection, or its back while the player has never had it.
class UICardLibraryTableCell : public NorwendBehaviour {
public:
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    Bound<SceneObject> illustRoot{"illustRoot"}, unopenedIllustRoot{"unopenedIllustRoot"};  // one of them is seen
    Bound<UIIcon> illustTexture{"illustTexture"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<UICardFrameTexture> frame{"frame", Absent};
    Bound<Button> cellbutton{"cellbutton"};

    void Initialize(const Entry& lib, const Callback<const Entry&>& onTap);  // without an action it can't be tapped

private:
    void OnTap() { onTap_(libraryData_); }
    Handler callOnTap_{"OnTap", this, &UICardLibraryTableCell::OnTap, Absent};
    Entry libraryData_;
    Callback<const Entry&> onTap_;
};
