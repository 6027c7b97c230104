#pragma once
#include <openssl/types.h>

#include <filesystem>
#include <string>

namespace LocalWorld {

// A certificate for this machine's loopback addresses, and the authority behind it, which only this set-up's clients
// trust. Both are made at the first start. The authority's own key is never kept, so nobody can sign with it later.
class Authority {
public:
    explicit Authority(const std::filesystem::path& folder);
    ~Authority();
    Authority(const Authority&) = delete;

    const std::string& CertificateFile() const { return certificateFile_; }  // what clients trust
    X509* ServerCertificate() const { return certificate_; }
    EVP_PKEY* ServerKey() const { return key_; }

private:
    bool Load(const std::filesystem::path& folder);
    void Make(const std::filesystem::path& folder);

    const std::string certificateFile_;
    X509* certificate_ = nullptr;
    EVP_PKEY* key_ = nullptr;
};

// Signs what the store sells. The public half goes to the clients.
class SigningKey {
public:
    explicit SigningKey(const std::filesystem::path& file);  // made when there is none
    ~SigningKey();
    SigningKey(const SigningKey&) = delete;
    std::string PublicKey() const;                    // Base64, for Codecs::IsSigned
    std::string Sign(const std::string& text) const;  // Base64

private:
    EVP_PKEY* key_ = nullptr;
};

std::string RandomToken();  // 128 bits that nobody can guess

}  // namespace LocalWorld
