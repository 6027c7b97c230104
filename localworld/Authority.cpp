/*
 * Makes, stores and reloads the PEM files behind local TLS and signing, all with OpenSSL.
 * Authority's constructor first tries Load, which reuses the server's key and certificate from
 * disk, and falls back to Make, which replaces the whole set. SigningKey does the same with a
 * single key file. OpenSSL results that go through Check turn a failure into an exception. Raw
 * pointers from the helpers belong to whoever called them.
 */
#include "Authority.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>
#include <utility>

#include "engine/AppFolders.h"
#include "engine/Codecs.h"

namespace LocalWorld {

namespace {

// In seconds, as X509_gmtime_adj and time_t count.
constexpr long kDay = 24 * 60 * 60, kValidDays = 365;

void Check(bool good) {
    if (!good)
        throw std::runtime_error("OpenSSL can't make a certificate");
}

using Memory = std::unique_ptr<BIO, decltype(&BIO_free_all)>;

// `write` fills a memory BIO. BIO_get_mem_data only points into the BIO's own buffer, so the
// string must be copied before `memory` is destroyed.
template <class Write>
std::string ToText(Write write) {
    const Memory memory(BIO_new(BIO_s_mem()), &BIO_free_all);
    Check(memory && write(memory.get()));
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory.get(), &text);
    return {text, static_cast<std::size_t>(size)};
}
// No cipher and no passphrase: the PEM text is the plain key, which ReadKey can load without
// asking.
std::string ToText(EVP_PKEY* key) {
    return ToText([&](BIO* out) { return PEM_write_bio_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr); });
}
std::string ToText(X509* certificate) {
    return ToText([&](BIO* out) { return PEM_write_bio_X509(out, certificate); });
}

// An empty file throws here, because BIO_write has to report more than zero bytes.
Memory Open(const std::filesystem::path& file) {
    const std::string text = Files::Read(file);
    Memory memory(BIO_new(BIO_s_mem()), &BIO_free_all);
    Check(memory && BIO_write(memory.get(), text.data(), static_cast<int>(text.size())) > 0);
    return memory;
}
// Null for a missing file and also for text that doesn't parse as a key; both callers then make a
// new one.
EVP_PKEY* ReadKey(const std::filesystem::path& file) {
    return std::filesystem::exists(file) ? PEM_read_bio_PrivateKey(Open(file).get(), nullptr, nullptr, nullptr)
                                         : nullptr;
}

// X509_add_ext stores a copy, so the extension made here is still ours to free. Position -1
// appends it.
void AddExtension(X509* certificate, int kind, const char* value) {
    const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, kind, value), &X509_EXTENSION_free);
    Check(extension && X509_add_ext(certificate, extension.get(), -1));
}

struct Extension {
    int kind;
    const char* value;
};

// Without an issuer the certificate names itself as issuer and gets serial 1; with one it gets
// serial 2, so the two differ under the same issuer name.
X509* MakeCertificate(const char* name, EVP_PKEY* key, X509* issuer, EVP_PKEY* issuerKey,
                      std::initializer_list<Extension> extensions) {
    X509* certificate = X509_new();
    Check(certificate);
    X509_set_version(certificate, X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), issuer ? 2 : 1);
    // Valid from a day ago, so a client whose clock is some hours behind accepts it at once.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -kDay);
    X509_gmtime_adj(X509_getm_notAfter(certificate), kValidDays * kDay);
    X509_NAME* subject = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(name), -1, -1, 0);
    X509_set_issuer_name(certificate, issuer ? X509_get_subject_name(issuer) : subject);
    X509_set_pubkey(certificate, key);
    for (const auto& [kind, value] : extensions)
        AddExtension(certificate, kind, value);
    // Signing comes last, since the signature covers all fields and extensions set above.
    Check(X509_sign(certificate, issuerKey, EVP_sha256()));
    return certificate;
}

}  // namespace

Authority::Authority(const std::filesystem::path& folder) : certificateFile_(folder / "authority.pem") {
    if (!Load(folder))
        Make(folder);
}

// Both free functions accept null. The pointers from ServerCertificate and ServerKey end with this
// object unless their users hold references of their own.
Authority::~Authority() {
    X509_free(certificate_);
    EVP_PKEY_free(key_);
}

bool Authority::Load(const std::filesystem::path& folder) {
    if (!std::filesystem::exists(certificateFile_) || !std::filesystem::exists(folder / "server.pem"))
        return false;
    key_ = ReadKey(folder / "server.key");
    certificate_ = PEM_read_bio_X509(Open(folder / "server.pem").get(), nullptr, nullptr, nullptr);
    // A certificate with 20 hours left is made anew, one with 30 hours is kept. X509_cmp_time
    // gives 0 on an error, which also counts as too old.
    time_t tomorrow = time(nullptr) + kDay;
    if (key_ && certificate_ && X509_cmp_time(X509_get0_notAfter(certificate_), &tomorrow) > 0)
        return true;
    // Reset to null, because Make assigns these members without freeing what they held.
    X509_free(std::exchange(certificate_, nullptr));
    EVP_PKEY_free(std::exchange(key_, nullptr));
    return false;
}

void Authority::Make(const std::filesystem::path& folder) {
    using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
    using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;
    // Lives only until Make returns, so a later server certificate needs a new authority, and
    // clients must then read the new file.
    const Key authorityKey(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    key_ = EVP_EC_gen("P-256");
    Check(authorityKey && key_);
    // It can sign only end certificates (pathlen 0), and only for 127.x.x.x and localhost, so the
    // names given to the server below must stay within that.
    const Certificate authority(
        MakeCertificate("Local world's authority", authorityKey.get(), nullptr, authorityKey.get(),
                        {{NID_basic_constraints, "critical,CA:TRUE,pathlen:0"},
                         {NID_key_usage, "critical,keyCertSign"},
                         {NID_name_constraints,
                          "critical,permitted;IP:127.0.0.0/255.0.0.0,"
                          "permitted;DNS:localhost"}}),
        &X509_free);
    certificate_ =
        MakeCertificate("localhost", key_, authority.get(), authorityKey.get(),
                        {{NID_subject_alt_name, "IP:127.0.0.1,DNS:localhost"}, {NID_ext_key_usage, "serverAuth"}});
    Files::Write(folder / "server.key", ToText(key_), true);
    Files::Write(folder / "server.pem", ToText(certificate_));
    // Written last: if a first start breaks off earlier, Load misses this file and everything is
    // made again.
    Files::Write(certificateFile_, ToText(authority.get()));
}

// A key that can be read is kept, so signatures from earlier runs still match the public key.
SigningKey::SigningKey(const std::filesystem::path& file) : key_(ReadKey(file)) {
    if (key_)
        return;
    key_ = EVP_EC_gen("P-256");
    Check(key_);
    Files::Write(file, ToText(key_), true);
}

SigningKey::~SigningKey() {
    EVP_PKEY_free(key_);
}

std::string SigningKey::PublicKey() const {
    unsigned char* bytes = nullptr;
    // Given a null pointer, i2d_PUBKEY allocates the DER bytes itself, hence the OPENSSL_free
    // after copying.
    const int size = i2d_PUBKEY(key_, &bytes);
    Check(size > 0);
    const std::string key(reinterpret_cast<const char*>(bytes), static_cast<std::size_t>(size));
    OPENSSL_free(bytes);
    return Codecs::Base64Encode(key);
}

std::string SigningKey::Sign(const std::string& text) const {
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    const auto* bytes = reinterpret_cast<const unsigned char*>(text.data());
    // `size` goes in as the room available and comes back as the length used. A DER signature by a
    // P-256 key takes at most 72 bytes and varies in length.
    std::string signature(256, '\0');
    std::size_t size = signature.size();
    Check(context && EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, key_) == 1 &&
          EVP_DigestSign(context.get(), reinterpret_cast<unsigned char*>(signature.data()), &size, bytes,
                         text.size()) == 1);
    signature.resize(size);
    return Codecs::Base64Encode(signature);
}

std::string RandomToken() {
    std::string bytes(16, '\0');
    // Without this check a failure would hand out the zero-filled string as a token.
    Check(RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(bytes.size())) == 1);
    return Codecs::Hex(bytes);
}

}  // namespace LocalWorld
