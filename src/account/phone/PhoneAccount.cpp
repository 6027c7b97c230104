// The player's credential and the device's identifier: files that only their owner may read.
#include <random>

#include "PhoneThread.h"
#include "account/AndroidBridges.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Log.h"

using namespace QuorveZodo::Impl;

namespace {

std::string ReadOrNone(const std::filesystem::path& file) {
    return std::filesystem::exists(file) ? Files::Read(file) : "";
}

std::filesystem::path CredentialFile() {
    return AppFolders::Data() / "credential";
}

JavaValue SetToken(const JavaArguments& arguments) {
    const std::string token = Java::TextOrNone(arguments.at(1));
    if (token.empty())
        std::filesystem::remove(CredentialFile());
    else
        Files::Write(CredentialFile(), token, true);
    return nullptr;
}

JavaValue CreateInstance(const JavaArguments&) {
    return Java::Make({{"initialize", [](const JavaArguments&) { return nullptr; }},
                       {"getIdfv", [](const JavaArguments&) { return Phone::VendorId(); }},
                       {"getZodoAuthToken", [](const JavaArguments&) { return ReadOrNone(CredentialFile()); }},
                       {"setZodoAuthToken", &SetToken}});
}

const bool added = (Java::AddClass(JavaClasses::kAuthBridge, Java::Make({{"createInstance", &CreateInstance}})), true);

}  // namespace

static std::string NewId() {
    std::string id;
    std::random_device random;
    for (int i = 0; i < 4; ++i) {
        const std::uint32_t word = random();
        id += Codecs::Hex({reinterpret_cast<const char*>(&word), sizeof word});
    }
    return id;
}

// The game begins all the same where it can't be kept, such as on a full disk.
std::string Phone::VendorId() {
    static const std::string ofThisRun = NewId();
    const auto file = AppFolders::Data() / "vendor-id";
    try {
        std::string id = ReadOrNone(file);
        if (id.empty())
            Files::Write(file, id = ofThisRun, true);
        return id;
    } catch (const std::exception& failure) {
        ::Log::Warning(failure.what());
        return ofThisRun;
    }
}
