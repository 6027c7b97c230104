#pragma once
#include <optional>

#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "ui/windows/WindowBase.h"

class Label;
class SynthesisChoiceList;
class SynthesisProduct;

// What a synthesis shall make: a piece of equipment of somebody, his anima, or a part of the Norwend.
class UICommonSynthesisSelectResultWindow : public WindowBase {
public:
    using Item = NorwendData::INorwendItemData;
    Callback<const Item&> OnSelectItemNotify;  // of whoever opened it last

    // For animas, the group says which kind of synthesis it is.
    void Setup(std::uint32_t rarity, std::uint64_t groupId, std::optional<std::uint32_t> partsCategory);

private:
    using Character = NorwendData::CharacterData;
    using Characters = std::vector<Ptr<const Character>>;

    void OnShown() override;
    void ShowCharacters(const Characters& characters);
    void ShowEquipment();
    void ShowAnimas();
    void ShowParts(std::uint32_t category);
    void OnCharacter(const Item& character);
    void OnSelect(const Item& product);
    void OnClickClose();

    Bound<Label> titleLabel{"titleLabel"}, headerLabel{"headerLabel"};
    Bound<SynthesisChoiceList> list{"list"};
    Bound<SynthesisProduct> mainEquipment{"mainEquipment"}, subEquipment{"subEquipment"}, product{"product"};
    BackHandler onClickClose_{"OnClickClose", this, &UICommonSynthesisSelectResultWindow::OnClickClose};

    std::int32_t targetRarity_ = 0;
    std::uint64_t targetGroupId_ = 0;
};
