/*
 * Answers questions about battery and memory from the engine's device state and the C library. The
 * component makes its device object when it is first shown and passes the questions on to it, so
 * callers have to check IsDeviceReady first.
 */
#include "DeviceStatus.h"

#include <malloc.h>

#include "engine/ComponentType.h"
#include "engine/Device.h"

COMPONENT(DeviceStatus::DeviceStatusComponent);

namespace DeviceStatus {

BatteryStatus Devices::AndroidDeviceStatus::GetBatteryStatus() const {
    const auto& device = Device::Now();
    // Every negative level becomes exactly -1, the one value for unknown.
    return {device.batteryState == Device::BatteryState::Charging, device.batteryLevel < 0 ? -1 : device.batteryLevel};
}
bool Devices::AndroidDeviceStatus::AvailableBatteryStatus() const {
    return Device::Now().batteryState != Device::BatteryState::Unknown;
}

float Devices::DefaultDeviceStatus::GetMemoryUsage() const {
    // Bytes that malloc has handed out and not got back, rounded to a float's precision.
    return static_cast<float>(mallinfo2().uordblks);
}
bool Devices::DefaultDeviceStatus::AvailableBatteryStatus() const {
    return AndroidDeviceStatus::AvailableBatteryStatus() && Device::Now().batteryLevel >= 0;
}

void DeviceStatusComponent::OnShown() {
    if (!device_)
        device_ = std::make_unique<Devices::AndroidDeviceStatus>();
    device_->OnEnable();
}

}  // namespace DeviceStatus
