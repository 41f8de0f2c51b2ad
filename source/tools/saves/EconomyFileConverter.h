#pragma once

#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"
#include "engine/resources/Workers.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

struct IDMapping
{
    std::string fileName;     // of an archive, without ".dat"
    std::string ID_Override;  // the folder for its unpacked files
};

// Copies a folder of prepared saves, such as a rich player's for tests, with new ids. Runs once, when its scene starts:
//
//     Converter + EconomyFileConverter  _IdToOverride = Rich player7, Poor player8
//         _FileImportRootFolder = /saves/prepared  _FileExportRootFolder = /saves/issued
class EconomyFileConverter : public Component
{
    REFLECTED(EconomyFileConverter);

public:
    // Reads a record from a folder, such as an unpacked one. None if the file is missing or damaged; damage is logged.
    template <class T>
    [[nodiscard]] static std::optional<T> Deserialize(const std::filesystem::path& folder)
    {
        std::optional<T> record(std::in_place);
        if (!Deserialize(folder, Type::Of<T>(), &*record))
            record.reset();
        return record;
    }
    template <class T>
    [[nodiscard]] static bool Serialize(const T& record, const std::filesystem::path& folder)
    {
        return Serialize(folder, Type::Of<T>(), &record);
    }

    std::string            _FileImportRootFolder;  // contains the archives; those that _IdToOverride doesn't name are ignored
    std::string            _FileExportRootFolder;  // gets the new archives, and a folder with the files of each
    std::vector<IDMapping> _IdToOverride;

protected:
    void OnStart() override;

private:
    static std::filesystem::path GetDocument(const std::filesystem::path& folder, const Type& type);
    static bool                  Deserialize(const std::filesystem::path& folder, const Type& type, void* record);
    static bool                  Serialize(const std::filesystem::path& folder, const Type& type, const void* record);

    void Convert(const IDMapping& mapping);

    Workers m_Packers{ 2 };
};
