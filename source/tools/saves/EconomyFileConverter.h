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
    std::string ID_Override;  // the folder into which it is unpacked
};

// Re-issues a folder of prepared saves, such as a rich player's for tests, under other identities: once, when its scene starts.
//
//     Converter + EconomyFileConverter  _IdToOverride = Rich player7, Poor player8
//         _FileImportRootFolder = /saves/prepared  _FileExportRootFolder = /saves/issued
class EconomyFileConverter : public Component
{
    REFLECTED(EconomyFileConverter);

public:
    // The document of a record in any folder, such as an unpacked one. None if it is missing; damage is logged too.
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
        const std::optional<Bytes> bytes = WriteGraph(record);
        return bytes && WriteFile(GetDocument(folder, Type::Of<T>()), BytesView(*bytes));
    }

    std::string            _FileImportRootFolder;  // has the archives; those without a mapping are left alone
    std::string            _FileExportRootFolder;  // gets the new ones, and for each a folder with its files
    std::vector<IDMapping> _IdToOverride;

protected:
    void OnStart() override;

private:
    static std::filesystem::path GetDocument(const std::filesystem::path& folder, const Type& type);
    static bool                  Deserialize(const std::filesystem::path& folder, const Type& type, void* record);

    void Convert(const IDMapping& mapping);

    Workers m_Packers{ 2 };
};
