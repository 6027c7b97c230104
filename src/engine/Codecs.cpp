#include "Codecs.h"

#include <bzlib.h>
#include <openssl/evp.h>
#include <openssl/x509.h>
#include <zlib.h>

#include <algorithm>
#include <limits>
#include <memory>

namespace Codecs {

namespace {

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
int Size(std::string_view text) {
    if (text.size() > static_cast<std::size_t>(std::numeric_limits<int>::max()))
        throw CodecError("too much data");
    return static_cast<int>(text.size());
}

std::string Aes(std::string_view in, std::string_view key, std::string_view iv, bool encrypt) {
    const EVP_CIPHER* cipher = key.size() == 32 ? EVP_aes_256_cbc() : key.size() == 16 ? EVP_aes_128_cbc() : nullptr;
    if (!cipher || iv.size() != 16)
        throw CodecError("a key of an unknown length");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             &EVP_CIPHER_CTX_free);
    std::string out(in.size() + 16, '\0');
    int length = 0, rest = 0;
    if (!context || !EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(iv), encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(out), &length, Bytes(in), Size(in)) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(out) + length, &rest))
        throw CodecError("encrypted data that can't be read");
    out.resize(static_cast<std::size_t>(length + rest));
    return out;
}

}  // namespace

std::string Md5(std::string_view bytes) {
    std::string digest(16, '\0');
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), &length, EVP_md5(), nullptr))
        throw CodecError("no digest");
    return digest;
}

std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string Base64Encode(std::string_view bytes) {
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), Size(bytes))));
    return text;
}

std::string Base64Decode(std::string_view text) {
    while (!text.empty() && (text.back() == '\n' || text.back() == '\r'))
        text.remove_suffix(1);
    std::string bytes(text.size() / 4 * 3 + 1, '\0');
    const int length = text.size() % 4 ? -1 : EVP_DecodeBlock(Bytes(bytes), Bytes(text), Size(text));
    if (length < 0)
        throw CodecError("text that isn't Base64");
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    bytes.resize(static_cast<std::size_t>(length) - padding);
    return bytes;
}

std::string Pbkdf2Sha1(std::string_view password, std::string_view salt, int iterations, std::size_t length) {
    std::string key(length, '\0');
    if (!PKCS5_PBKDF2_HMAC(password.data(), Size(password), Bytes(salt), Size(salt), iterations, EVP_sha1(),
                           static_cast<int>(length), Bytes(key)))
        throw CodecError("no key");
    return key;
}

std::string AesEncrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(bytes, key, iv, true);
}
std::string AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return Aes(bytes, key, iv, false);
}

bool IsSigned(std::string_view bytes, std::string_view signature, std::string_view publicKey) {
    std::string key, signedWith;
    try {
        key = Base64Decode(publicKey);
        signedWith = Base64Decode(signature);
    } catch (const CodecError&) {
        return false;
    }
    const unsigned char* read = Bytes(key);
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> owner(d2i_PUBKEY(nullptr, &read, Size(key)), &EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    return owner && context && EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, owner.get()) == 1 &&
           EVP_DigestVerify(context.get(), Bytes(signedWith), signedWith.size(), Bytes(bytes), bytes.size()) == 1;
}

std::string Bzip2(std::string_view bytes) {
    std::string packed(bytes.size() + bytes.size() / 100 + 600, '\0');
    auto length = static_cast<unsigned>(packed.size());
    if (BZ2_bzBuffToBuffCompress(packed.data(), &length, const_cast<char*>(bytes.data()),
                                 static_cast<unsigned>(Size(bytes)), 9, 0, 0) != BZ_OK)
        throw CodecError("data that can't be packed");
    packed.resize(length);
    return packed;
}

std::string Unbzip2(std::string_view packed, std::size_t limit) {
    std::string bytes(limit, '\0');
    auto length = static_cast<unsigned>(limit);
    if (BZ2_bzBuffToBuffDecompress(bytes.data(), &length, const_cast<char*>(packed.data()),
                                   static_cast<unsigned>(Size(packed)), 0, 0) != BZ_OK)
        throw CodecError("packed data that can't be read");
    bytes.resize(length);
    return bytes;
}

std::string Gzip(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw CodecError("data that can't be packed");
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = const_cast<unsigned char*>(Bytes(bytes));
    stream.avail_in = static_cast<unsigned>(Size(bytes));
    stream.next_out = Bytes(packed);
    stream.avail_out = static_cast<unsigned>(Size(packed));
    const int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw CodecError("data that can't be packed");
    return packed;
}

std::string Ungzip(std::string_view packed, std::size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, 15 + 16) != Z_OK)
        throw CodecError("packed data that can't be read");
    stream.next_in = const_cast<unsigned char*>(Bytes(packed));
    stream.avail_in = static_cast<unsigned>(Size(packed));
    std::string bytes;
    int result = Z_OK;
    while (result == Z_OK && bytes.size() < limit) {
        const std::size_t before = bytes.size();
        bytes.resize(std::min(limit, std::max<std::size_t>(64 * 1024, 2 * before)));
        stream.next_out = Bytes(bytes) + before;
        stream.avail_out = static_cast<unsigned>(bytes.size() - before);
        result = inflate(&stream, Z_NO_FLUSH);
        bytes.resize(bytes.size() - stream.avail_out);
        if (result == Z_OK && stream.avail_in == 0 && stream.avail_out)
            result = Z_DATA_ERROR;  // ends too early
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw CodecError("packed data that can't be read");
    return bytes;
}

}  // namespace Codecs
