/*
 * Connects the facility model to its description window: ShowDescription passes the facility's
 * description bundle id and the closing callback straight on to Create.
 */
#include "masterdata/NorwendFacilityData.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"

namespace Norwend::Models {

void NorwendFacilityInstallModel::ShowDescription(const NorwendData::NorwendFacilityData& facility,
                                                  const Callback<>& onClosed) {
    UINorwendFacilityDescriptionWindow::Create(facility.descriptionBundleId, onClosed);
}

}  // namespace Norwend::Models
