#include "Crypt.h"

#include "engine/Codecs.h"
#include "engine/Utf8.h"

namespace Norwend::Zoz {

namespace {

constexpr int kIterations = 1000;
constexpr std::size_t kKeySize = 32, kVectorSize = 16;

std::string key, vector;  // one stream of bytes, cut in two: the other side does the same

}  // namespace

void Crypt::Provision(std::string password, std::string salt) {
    const std::string bytes = Codecs::Pbkdf2Sha1(password, salt, kIterations, kKeySize + kVectorSize);
    key = bytes.substr(0, kKeySize);
    vector = bytes.substr(kKeySize);
}

std::string Crypt::EncryptString(std::string_view text) {
    return Codecs::Base64Encode(Codecs::AesEncrypt(text, key, vector));
}
std::string Crypt::DecryptString(std::string_view base64Text) {
    return Utf8::Repair(Codecs::AesDecrypt(Codecs::Base64Decode(base64Text), key, vector));
}

}  // namespace Norwend::Zoz
