#pragma once
#include <memory>

#include "ZodoConfig.h"
#include "engine/Callback.h"

namespace QuorveZodo {

namespace Impl {
struct ZodoContext;
class ZodoWrapper;
}  // namespace Impl

// Set-up, switches and log of the account service's client. What it does stands in ZodoAuth, ZodoPurchase and
// ZodoDeepZodo.
class ZodoSystem {
public:
    static constexpr const char* VERSION = "8.2.6";
    using LogListener = Callback<const std::string&>;

    // Ends a subscription with its own life, or by hand.
    class LogHandle {
    public:
        LogHandle() = default;
        LogHandle(LogHandle&& other) noexcept : number_(std::exchange(other.number_, 0)) {}
        LogHandle& operator=(LogHandle&& other) noexcept;
        ~LogHandle() { Dispose(); }
        void Dispose();

    private:
        friend class ZodoSystem;
        explicit LogHandle(int number) : number_(number) {}
        int number_ = 0;
    };

    static QuorveZodo::Impl::ZodoWrapper& Impl();
    // May be repeated for another world: the session is forgotten then, callbacks for links are registered anew.
    static void Initialize(const ZodoConfig& config);
    static void Initialize(const QuorveZodo::Impl::ZodoContext& context);
    static ZodoConfig Config();  // a copy
    // Where the player registers this account. False: others could read the token on its way there.
    static bool OpenExportPage(const std::string& token);
    static const char* ZodoSDKVersion() { return VERSION; }

    static bool DebugEnabled();
    static void SetDebugEnabled(bool enabled);
    static bool LogAPIEnabled();
    static void SetLogAPIEnabled(bool enabled);
    // For tests of half-finished purchases. With debug off, receipts are always sent and purchases always consumed.
    static bool SendReceiptEnabled();
    static void SetSendReceiptEnabled(bool enabled);
    static bool ConsumeEnabled();
    static void SetConsumeEnabled(bool enabled);

    [[nodiscard]] static LogHandle AddLogListener(const LogListener& listener);
    static void Log(const std::string& message);                 // only with debug on; no secret ever stands in it
    static void InvokeLogListeners(const std::string& message);  // any thread
};

}  // namespace QuorveZodo
