#pragma once
#include "models/ServerListener.h"

namespace Norwend::Zoz {

class FieldManager;

// Short news of the field: where to go, what was gathered or forged, the weather.
class FieldNotices : public Models::ServerListener {
public:
    explicit FieldNotices(FieldManager& field);

    // On the field's banner, once however often it is told.
    static void ShowMenuNotice(const char* textKey);
    static void RemoveMenuNotice(const char* textKey);
    static void ExitSpecialArea(const Callback<>& onNoAction);  // asks whether the player wants to leave it

private:
    using Point = Network::mission_protocol::vector3_struct;
    void OnRecvShowMoveGuideObjectId(bool isShow, std::uint32_t objectId);
    void OnRecvShowMoveGuide(bool isShow, const Point& target);
    void OnGetFieldMaterial(std::uint32_t locationId, std::uint64_t materialCode,
                            const Network::mission_protocol::material_bonus_value_struct& count);
    void OnFailureGetFieldMaterial();
    void TellOverflow();  // there is no room for what he has got
    void OnEnigmaCharacterNotAvailable();
    void OpenSmithingComplete(const std::vector<std::uint64_t>& equipment);  // item codes
    void OnRecvChangeSpecialWeather(std::uint32_t code);
    void OnRecvCameraEffect(std::uint32_t effectCode);

    FieldManager& field_;
};

}  // namespace Norwend::Zoz
