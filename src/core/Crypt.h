#pragma once
#include <string>
#include <string_view>

namespace Norwend::Zoz {

// Texts that the gate encrypts for the client. Password and salt are settings of the deployment, the same on both
// sides.
struct Crypt {
    static void Provision(std::string password, std::string salt);
    static std::string EncryptString(std::string_view text);  // Base64
    // With keys of one's own, as the gate does.
    static std::string EncryptString(std::string_view text, std::string_view password, std::string_view salt);
    static std::string DecryptString(std::string_view base64Text);  // throws CodecError
};

}  // namespace Norwend::Zoz
