/*
 * Unpacks the archives that have a mapping into folders named after their new ids, then packs each
 * folder again under the archive's old name. OnStart picks the files and calls Convert, which
 * unpacks at once and leaves the packing to m_Packers. Deserialize and Serialize are separate from
 * this: they read and write single records, with one file for each type, which GetDocument names.
 */
#include "tools/saves/EconomyFileConverter.h"

#include "core/events/Toasts.h"
#include "data/saves/CompressionUtil.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT(IDMapping)
{
    FIELD(fileName);
    FIELD(ID_Override);
}

REFLECT(EconomyFileConverter)
{
    FIELD(_FileImportRootFolder);
    FIELD(_FileExportRootFolder);
    FIELD(_IdToOverride);
}

void EconomyFileConverter::OnStart()
{
    for (const std::string& file : ListFiles(_FileImportRootFolder))
    {
        const std::filesystem::path path = std::filesystem::path(_FileImportRootFolder) / file;
        Log::Info(fmt::format("[EconomyFileConverter]:: filePath: {}  fileName: {}", path.string(), path.stem().string()));
        // The first mapping with this name counts; a later one for the same archive is never used.
        const auto mapping = std::ranges::find(_IdToOverride, path.stem().string(), &IDMapping::fileName);
        if (mapping != _IdToOverride.end() && path.extension() == ".dat")
            Convert(*mapping);
    }
}

void EconomyFileConverter::Convert(const IDMapping& mapping)
{
    const std::string           archive = mapping.fileName + ".dat";
    const std::filesystem::path output  = _FileExportRootFolder;
    const std::filesystem::path issued  = output / mapping.ID_Override;
    if (!CompressionUtil::UnZipFile(std::filesystem::path(_FileImportRootFolder) / archive, issued))
        return Log::Error(archive + " is not converted.");
    // The job can outlast this call, so it holds its own copies of the paths and the name.
    m_Packers.Run([issued, output, archive] {
        CompressionUtil::CompressDirectory(issued, output / archive, [archive](bool isPacked) {
            if (!isPacked)
                Log::Error("The new " + archive + " can't be written.");
        });
    });
}

std::filesystem::path EconomyFileConverter::GetDocument(const std::filesystem::path& folder, const Type& type)
{
    // Reading and writing share this name, so files written before a type is renamed are no longer
    // found.
    return folder / (type.GetName() + ".dat");
}

bool EconomyFileConverter::Deserialize(const std::filesystem::path& folder, const Type& type, void* record)
{
    const std::filesystem::path file  = GetDocument(folder, type);
    const std::optional<Bytes>  bytes = ReadFile(file);
    // Returns without a log entry, unlike a file whose content can't be read.
    if (!bytes || bytes->empty())
        return false;
    const std::optional<std::string> problem = ReadGraph(*bytes, type, record);
    if (problem)
        Log::Error(fmt::format("[GetDeserializedData] Exception {} ex: {}", file.string(), *problem));
    return !problem;
}

bool EconomyFileConverter::Serialize(const std::filesystem::path& folder, const Type& type, const void* record)
{
    const std::optional<Bytes> bytes = WriteGraph(type, record);
    if (!bytes)
        return false;
    const bool isWritten = WriteFile(GetDocument(folder, type), BytesView(*bytes));
    if (!isWritten)
        Toasts::Raise("UNABLE TO SAVE GAME DATA, PLEASE CHECK YOUR STORAGE MEMORY.");
    return isWritten;
}
