/*
 * Holds three numbers that compare as a version, and a derived class that adds the asset version
 * and the output forms. Check compares through the base class, so the asset version has no part in
 * it.
 */
#pragma once
#include <compare>
#include <string>

namespace Norwend {

class Version {
public:
    constexpr Version(int major, int minor, int revision) : major_(major), minor_(minor), revision_(revision) {}
    constexpr int Major() const { return major_; }
    constexpr int Minor() const { return minor_; }
    constexpr int Revision() const { return revision_; }
    friend constexpr auto operator<=>(const Version&, const Version&) = default;

private:
    // The defaulted comparison goes through these in the order of their declaration, so major
    // decides first and 5.10.0 is above 5.9.9. Reordering them would change the result of Check.
    int major_, minor_, revision_;
};

// The version of this program, in the forms that the login needs.
class ClientVersion : public Version {
public:
    ClientVersion(int major, int minor, int revision, std::string asset_version)
        : Version(major, minor, revision), assetBundleVersion_(std::move(asset_version)) {}
    const std::string& AssetBundleVersion() const { return assetBundleVersion_; }

    std::string ToIndication() const;  // 5.5.0
    std::string ToPath() const;        // 5.5
    int ToInt() const;                 // 50500
    std::string ToJson() const;
    bool Check(const Version& demanded) const { return *this >= demanded; }
    std::string GetBuildHash() const;  // empty for a build without one

private:
    std::string assetBundleVersion_;
};

}  // namespace Norwend
