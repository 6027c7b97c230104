#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

// Digests, ciphers and packed data. What can't be read throws CodecError.
struct CodecError : std::runtime_error {
    using runtime_error::runtime_error;
};

namespace Codecs {

std::string Md5(std::string_view bytes);           // 16 bytes
std::string Hex(std::string_view bytes);           // lower case
std::string Base64Encode(std::string_view bytes);  // with padding
std::string Base64Decode(std::string_view text);
std::string Pbkdf2Sha1(std::string_view password, std::string_view salt, int iterations, std::size_t length);
// CBC with PKCS #7 padding; the length of the key chooses the strength.
std::string AesEncrypt(std::string_view bytes, std::string_view key, std::string_view iv);
std::string AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv);
// Whether the owner of the key has signed these bytes with it (SHA-256). Key and signature in Base64; false for
// whatever can't be read.
bool IsSigned(std::string_view bytes, std::string_view signature, std::string_view publicKey);

// `limit`: the most that unpacking may give; more is an error.
std::string Bzip2(std::string_view bytes);
std::string Unbzip2(std::string_view packed, std::size_t limit);
std::string Gzip(std::string_view bytes);
std::string Ungzip(std::string_view packed, std::size_t limit);

}  // namespace Codecs
