/*
 * Appends time-stamped lines to a report file, each one encrypted and then written as Base64. Key
 * and vector are shared by writing and decoding, so Provision has to come first; until then Info
 * returns without touching the file.
 */
#include "LogReport.h"

#include <fstream>

#include "core/settings/Config.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"

namespace {

std::string reportKey, reportIv;

std::filesystem::path File() {
    return AppFolders::Data() / "report.log";
}

}  // namespace

void LogReport::Provision(std::string_view keyBase64, std::string_view ivBase64) {
    reportKey = Codecs::Base64Decode(keyBase64);
    reportIv = Codecs::Base64Decode(ivBase64);
}

void LogReport::Info(std::string_view text) {
    if (reportKey.empty() || !Norwend::Zoz::Config::GetGameConfig().ShouldRecordReport())
        return;
    const auto stamped = [](std::string_view line) {
        return FormatText("[Time:{0:yyyy/MM/dd HH:mm:ss}]{1}", WallClock::LocalNow(), line);
    };
    std::string line;
    try {
        line = Codecs::Base64Encode(Codecs::AesEncrypt(stamped(text) + "\n", reportKey, reportIv));
    } catch (const std::exception& failure) {  // whoever reads the report sees that something is missing
        line = stamped(failure.what());
    }
    // Opened anew for each line, so no handle stays open between calls and Clear can remove the
    // file at any time between them.
    std::ofstream file(File(), std::ios::app);
    if (!(file << line << '\n' << std::flush))  // which stops no login
        Log::Warning("the connection report can't be written");
}

void LogReport::Warning(std::string_view text) {
    Info(text);
}
void LogReport::Error(std::string_view text) {
    Info(text);
}

void LogReport::Clear() {
    // With an error code, a file that doesn't exist or can't be removed throws nothing.
    std::error_code error;
    std::filesystem::remove(File(), error);
}

// Takes one line without its line break. The text it gives still ends with the newline that Info
// added before encrypting.
std::string LogReport::Decode(std::string_view line) {
    return Codecs::AesDecrypt(Codecs::Base64Decode(line), reportKey, reportIv);
}
