#include "LogReport.h"

#include "engine/NotBuilt.h"

void LogReport::Info(std::string_view) {
    NOT_BUILT("LogReport::Info");
}
void LogReport::Warning(std::string_view) {
    NOT_BUILT("LogReport::Warning");
}
void LogReport::Error(std::string_view) {
    NOT_BUILT("LogReport::Error");
}
