#pragma once
#include <memory>

#include "engine/Component.h"

namespace DeviceStatus {

struct BatteryStatus {
    bool IsCharging = false;  // a full battery doesn't charge any more
    float Level = -1;         // 0 to 1; -1: unknown
};

// What one kind of device can tell.
class IDeviceStatus {
public:
    virtual ~IDeviceStatus() = default;
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual BatteryStatus GetBatteryStatus() const = 0;
    virtual float GetMemoryUsage() const = 0;  // bytes; -1: isn't measured
    virtual bool AvailableBatteryStatus() const = 0;
};

namespace Devices {

class AndroidDeviceStatus : public IDeviceStatus {
public:
    BatteryStatus GetBatteryStatus() const override;
    float GetMemoryUsage() const override { return -1; }
    bool AvailableBatteryStatus() const override;
};

class DefaultDeviceStatus : public AndroidDeviceStatus {
public:
    float GetMemoryUsage() const override;
    bool AvailableBatteryStatus() const override;
};

}  // namespace Devices

// Battery and memory, for whoever shows them while it is shown.
class DeviceStatusComponent : public Component {
public:
    bool IsDeviceReady() const { return device_ != nullptr; }
    BatteryStatus GetBatteryStatus() const { return device_->GetBatteryStatus(); }
    float GetMemoryUsage() const { return device_->GetMemoryUsage(); }
    bool AvailableBatteryStatus() const { return device_->AvailableBatteryStatus(); }

private:
    void OnShown() override;
    void OnHidden() override { device_->OnDisable(); }

    std::unique_ptr<IDeviceStatus> device_;
};

}  // namespace DeviceStatus
