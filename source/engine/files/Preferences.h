#pragma once

#include "engine/Service.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small settings of this device, such as switches and volumes, by name. The player's progress belongs in saved documents
// instead.
class Preferences : public Service<Preferences>
{
public:
    // A damaged file is renamed, and all settings get their defaults. A file that can't be read isn't changed. With an empty
    // path, nothing is saved.
    explicit Preferences(std::filesystem::path file);
    ~Preferences();  // saves

    // Returns the default if there is no value, or one of another type.
    int         GetInt(std::string_view key, int byDefault = 0) const;
    float       GetFloat(std::string_view key, float byDefault = 0) const;
    std::string GetText(std::string_view key, std::string_view byDefault = {}) const;

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

    bool GetHas(std::string_view key) const { return m_Values.contains(key); }
    void Delete(std::string_view key);

    // Otherwise they are saved when the game ends. False, with a message in the log, if the disk refuses.
    bool SaveNow();

private:
    using Value = std::variant<int, float, std::string>;

    void Load();
    void Set(std::string_view key, Value value);

    std::filesystem::path                     m_File;
    std::map<std::string, Value, std::less<>> m_Values;
    bool                                      m_IsChanged = false;
};
