#pragma once
#include <optional>

#include "masterdata/Views.h"
#include "models/Answer.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UIItemDataIcon;

namespace NorwendData {
struct ConvertAnimaData;
struct NorwendFacilityData;
}  // namespace NorwendData
namespace Norwend::Models {
class EquipmentInventoryInfo;
class NorwendPartsInventoryInfo;
}  // namespace Norwend::Models

// The last look before something is given away for something else: anima for those of another character, or a piece of
// equipment or a part of the Norwend for what it is made of.
class UIAnimaConverterSetWindow : public WindowBase {
public:
    using Item = NorwendData::INorwendItemData;
    enum class Type { None, AnimaConvert, NorwendPartsDismantle, EquipmentDismantle };
    // What is given, or what comes of it.
    struct AnimaSetData {
        Bound<SceneObject> AnimaCharaIconObj{"AnimaCharaIconObj"}, AnimaBlankIconObj{"AnimaBlankIconObj"};
        Bound<UIItemDataIcon> AnimaCharaIcon{"AnimaCharaIcon"};
        Bound<Label> RateRarityLabel{"RateRarityLabel"}, RateCountLabel{"RateCountLabel"}, BeforeNum{"BeforeNum"},
            AfterNum{"AfterNum"};
        Item AnimaItemData;  // none until the player has chosen

        void ShowCaptions(const std::string& rarity, const std::string& count);
        void ShowItem(const Item& item, std::optional<std::uint32_t> level = {});  // or that there is none yet
        void ShowCounts(std::int64_t owned, std::int64_t change);
    };

    // A rate for anima; `init`: nobody is chosen yet. Without a rate it stays as it is.
    void Setup(std::uint64_t serial, Ptr<const NorwendData::NorwendFacilityData> data,
               Ptr<const NorwendData::ConvertAnimaData> rateData, bool init);
    void SetUpDismantle(const Shared<Norwend::Models::NorwendPartsInventoryInfo>& part);
    void SetupDismantle(const Shared<Norwend::Models::EquipmentInventoryInfo>& equipment);

private:
    void OnShown() override;
    void Show(Type type, const char* titleKey, const char* buttonKey, const char* checkboxKey);
    void ShowAnima(AnimaSetData& side, std::uint32_t rarity, std::uint32_t count, int sign);
    void OpenAnimaSelectWindow(AnimaSetData& side, const AnimaSetData& other, std::uint32_t rarity,
                               std::uint32_t count);
    void OnRecvAnimaConverterStart();
    void OnRecvAnimaRateListReload();
    Routine Dismantle(Norwend::Models::Answer answer, const char* errorKey);
    void OnDismantleComplete() { Close(); }

    void OnClickBeforeIcon();
    void OnClickAfterIcon();
    void OnClickConvert();
    void OnCheckBoxValueChange();
    void OnClickClose();

    Group<AnimaSetData> beforeAnimaInfo{"beforeAnimaInfo"}, afterAnimaInfo{"afterAnimaInfo"};
    Bound<Label> titleLabel{"titleLabel"}, convertTimeLavel{"convertTimeLavel"},
        convertButtonLabel{"convertButtonLabel"}, checkboxLabel{"checkboxLabel"};
    Bound<Button> convertButton{"convertButton"};
    Bound<Toggle> checkBox{"checkBox"};
    using Me = UIAnimaConverterSetWindow;
    Handler onClickBeforeIcon_{"OnClickBeforeIcon", this, &Me::OnClickBeforeIcon, Absent},
        onClickAfterIcon_{"OnClickAfterIcon", this, &Me::OnClickAfterIcon, Absent},
        onClickConvert_{"OnClickConvert", this, &Me::OnClickConvert, Absent},
        onCheckBox_{"OnCheckBoxValueChange", this, &Me::OnCheckBoxValueChange, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Type type_ = Type::None;
    std::uint64_t facilitySerial_ = 0;
    Ptr<const NorwendData::NorwendFacilityData> facility_;
    Ptr<const NorwendData::ConvertAnimaData> rate_;
    Shared<Norwend::Models::NorwendPartsInventoryInfo> part_;
    Shared<Norwend::Models::EquipmentInventoryInfo> equipment_;
    bool isOverInventoryLimit_ = false;  // there is no room for what comes of it
};
