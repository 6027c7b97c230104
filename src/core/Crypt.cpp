/*
 * Encrypts text with AES into Base64 and reverses that, with key and vector derived from a
 * password and a salt. Provision sets the shared keys and must come before the calls with one
 * argument; the EncryptString with three derives its own and leaves the shared ones alone.
 */
#include "Crypt.h"

#include "engine/Codecs.h"
#include "engine/Utf8.h"

namespace Norwend::Zoz {

namespace {

constexpr int kIterations = 1000;
constexpr std::size_t kKeySize = 32, kVectorSize = 16;

struct Keys {  // one stream of bytes, cut in two: the other side does the same
    Keys() = default;
    Keys(std::string_view password, std::string_view salt) {
        // 32 + 16 = 48 bytes are derived at once. Changing a size or the number of iterations
        // makes texts encrypted before unreadable.
        const std::string bytes = Codecs::Pbkdf2Sha1(password, salt, kIterations, kKeySize + kVectorSize);
        key = bytes.substr(0, kKeySize);
        vector = bytes.substr(kKeySize);
    }
    std::string key, vector;
};

Keys keys;

std::string Encrypt(std::string_view text, const Keys& with) {
    return Codecs::Base64Encode(Codecs::AesEncrypt(text, with.key, with.vector));
}

}  // namespace

void Crypt::Provision(std::string password, std::string salt) {
    keys = Keys(password, salt);
}

std::string Crypt::EncryptString(std::string_view text) {
    return Encrypt(text, keys);
}
std::string Crypt::EncryptString(std::string_view text, std::string_view password, std::string_view salt) {
    return Encrypt(text, Keys(password, salt));
}
std::string Crypt::DecryptString(std::string_view base64Text) {
    return Utf8::Repair(Codecs::AesDecrypt(Codecs::Base64Decode(base64Text), keys.key, keys.vector));
}

}  // namespace Norwend::Zoz
