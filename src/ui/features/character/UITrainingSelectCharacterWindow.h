#pragma once
#include "UIInventorySelectCharacterWindow.h"
#include "core/WindowIndex.h"

class Label;
class UITrainingPreview;

namespace NorwendData {
struct NorwendFacilityData;
}

// Who trains in a facility of the Norwend, and for how long.
class UITrainingSelectCharacterWindow : public UIInventorySelectCharacterWindow {
public:
    void SetUp(std::uint32_t serial, Ptr<const NorwendData::NorwendFacilityData> facilityData);

private:
    Shared<Character> FirstChoice() const override;
    std::string FrontTextOf(const Character& character) const override;
    void ShowCharacter(const Shared<Character>& character) override;
    void RefreshTable() override;
    void OnHidden() override;
    void OnClickConfirm(const Shared<Character>& character);

    Bound<Label> characterCountLabel{"characterCountLabel"}, nameLabel{"nameLabel"};
    Bound<UITrainingPreview> preview{"preview"};
    WhileShown screen_{
        this, {ScreenState::EffectBlur, WindowIndex::FieldMenu, WindowIndex::GameMenu, WindowIndex::CharacterWindow}};
    std::uint32_t facilitySerial_ = 0;
    Ptr<const NorwendData::NorwendFacilityData> facilityData_;
};
