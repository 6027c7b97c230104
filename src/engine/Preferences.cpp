#include "Preferences.h"

#include <atomic>
#include <bit>
#include <future>
#include <nlohmann/json.hpp>

#include "AppFolders.h"
#include "Background.h"
#include "Log.h"

using Json = nlohmann::json;

struct Preferences::Writing {
    std::atomic<bool> isTold = false;  // that it has failed
    std::future<bool> isWritten;
};

Preferences::Preferences(std::string file) : file_(std::move(file)), writing_(std::make_unique<Writing>()) {
    std::error_code error;
    if (std::filesystem::exists(file_, error))
        Load();
}
Preferences::~Preferences() {
    Save();
}

// {"key": 5, "key": "text", "key": {"float": bits}}: fractions keep every bit.
void Preferences::Load() {
    try {
        const Json json = Json::parse(Files::Read(file_));
        for (const auto& [key, value] : json.items())
            if (value.is_string())
                values_[key] = value.get<std::string>();
            else if (value.is_object())
                values_[key] = std::bit_cast<float>(value.at("float").get<std::uint32_t>());
            else
                values_[key] = value.get<std::int32_t>();
    } catch (const std::exception& failure) {
        const auto aside = file_ + ".unreadable";
        std::error_code error;
        std::filesystem::rename(file_, aside, error);
        Log::Error("the preferences can't be read and start afresh; the old ones are kept as " + aside);
        values_.clear();
    }
}

void Preferences::Set(std::string_view key, Value value) {
    const auto [entry, isNew] = values_.try_emplace(std::string(key), value);
    if (!isNew && entry->second == value)
        return;
    entry->second = std::move(value);
    changed_ = true;
}

void Preferences::DeleteKey(std::string_view key) {
    const auto found = values_.find(key);
    if (found == values_.end())
        return;
    values_.erase(found);
    changed_ = true;
}

void Preferences::RenameKey(std::string_view from, const std::string& to) {
    const auto found = values_.find(from);
    if (found == values_.end() || from == to)
        return;
    values_.try_emplace(to, std::move(found->second));
    values_.erase(found);
    changed_ = true;
}

void Preferences::DeleteAll() {
    changed_ = changed_ || !values_.empty();
    values_.clear();
}

std::string Preferences::ToText() const {
    Json json = Json::object();
    for (const auto& [key, value] : values_)
        if (const auto* number = std::get_if<float>(&value))
            json[key] = {{"float", std::bit_cast<std::uint32_t>(*number)}};
        else if (const auto* text = std::get_if<std::string>(&value))
            json[key] = *text;
        else
            json[key] = std::get<std::int32_t>(value);
    return json.dump(0, ' ', false, Json::error_handler_t::replace);
}

// A full disk stays so for a while: that is told once, not with each further try.
static bool Write(const std::string& file, const std::string& text, std::atomic<bool>& isTold) {
    try {
        Files::Write(file, text);
        isTold = false;
        return true;
    } catch (...) {
        if (!isTold.exchange(true))
            Log::Caught("preferences");
        return false;
    }
}

// What couldn't be written is still to be.
void Preferences::EndWriting() {
    if (writing_->isWritten.valid() && !writing_->isWritten.get())
        changed_ = true;
}

void Preferences::Save() {
    EndWriting();
    if (changed_)
        changed_ = !Write(file_, ToText(), writing_->isTold);
}

// On a thread of its own: behind others' work, the end of the program would have to wait for that too.
void Preferences::SaveBeside() {
    if (writing_->isWritten.valid() && !Background::IsReady(writing_->isWritten))
        return;  // what has changed meanwhile is for the next time
    EndWriting();
    if (std::exchange(changed_, false))
        writing_->isWritten = std::async(std::launch::async, &Write, file_, ToText(), std::ref(writing_->isTold));
}
