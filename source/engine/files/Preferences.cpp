/*
 * Keeps named numbers and texts in memory and stores them as one JSON object. The constructor
 * loads the file, the getters and setters work only on the map, and SaveNow writes the whole map
 * if something has changed. An empty m_File turns saving off, which Load also uses to protect a
 * file that it couldn't read.
 */
#include "engine/files/Preferences.h"

#include "engine/Log.h"
#include "engine/files/Files.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

using Json = nlohmann::json;

Preferences::Preferences(std::filesystem::path file)
    : m_File(std::move(file))
{
    Load();
}

Preferences::~Preferences()
{
    SaveNow();
}

void Preferences::Load()
{
    constexpr std::uint64_t LargestBytes = 4u << 20;

    const FileContent content = TryReadFile(m_File, LargestBytes);
    if (content.status == FileContent::Status::Missing)
        return;
    // For the rest of the run, settings can still be changed in memory, but SaveNow does nothing.
    if (content.status == FileContent::Status::Unreadable)
        return m_File.clear();  // the file may be intact, so it must not be overwritten

    // With false, bad JSON gives a discarded value instead of an exception. A file that is Unfit,
    // such as one above the limit, arrives here with no bytes, so it is treated as damaged too.
    const Json json = Json::parse(AsText(content.bytes), nullptr, false);
    if (!json.is_object())
    {
        const std::filesystem::path kept = MoveAside(m_File, m_File.string() + ".damaged").value_or(m_File);
        return Log::Error(fmt::format("The preferences in {} are damaged. They are kept as {}, and the defaults are used.",
                                      m_File.string(), kept.string()));
    }

    // Other kinds of values, such as true, null or lists, are skipped, and the next save leaves
    // them out.
    for (const auto& [key, value] : json.items())
        if (value.is_number_integer())
            m_Values[key] = value.get<int>();
        else if (value.is_number_float())
            m_Values[key] = value.get<float>();
        else if (value.is_string())
            m_Values[key] = value.get<std::string>();
}

int Preferences::GetInt(std::string_view key, int byDefault) const
{
    // The type must match exactly: a stored 0.5 isn't rounded for GetInt, which returns the
    // default instead.
    const auto found = m_Values.find(key);
    const int* value = found == m_Values.end() ? nullptr : std::get_if<int>(&found->second);
    return value ? *value : byDefault;
}

float Preferences::GetFloat(std::string_view key, float byDefault) const
{
    const auto   found = m_Values.find(key);
    const float* value = found == m_Values.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : byDefault;
}

std::string Preferences::GetText(std::string_view key, std::string_view byDefault) const
{
    const auto         found = m_Values.find(key);
    const std::string* value = found == m_Values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : std::string(byDefault);
}

void Preferences::Set(std::string_view key, Value value)
{
    // Setting the same value again causes no write. The type counts as well, so replacing the
    // integer 1 by 1.0f is a change.
    const auto found = m_Values.find(key);
    if (found != m_Values.end() && found->second == value)
        return;
    m_Values.insert_or_assign(std::string(key), std::move(value));
    m_IsChanged = true;
}

void Preferences::Delete(std::string_view key)
{
    const auto found = m_Values.find(key);
    if (found == m_Values.end())
        return;
    m_Values.erase(found);
    m_IsChanged = true;
}

bool Preferences::SaveNow()
{
    // Nothing to save counts as success.
    if (!m_IsChanged || m_File.empty())
        return true;

    Json json = Json::object();
    // The JSON library writes a float of 1 as 1.0, so it is a float again after loading.
    for (const auto& [key, value] : m_Values)
        std::visit([&, &key = key](const auto& plain) { json[key] = plain; }, value);
    // Names from outside may contain invalid UTF-8, which must not prevent saving the other settings.
    m_IsChanged = !WriteFile(m_File, json.dump(4, ' ', false, Json::error_handler_t::replace));
    // After a failed write the mark stays set, so the next call, at the latest from the
    // destructor, tries again.
    return !m_IsChanged;
}
