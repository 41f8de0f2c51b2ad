#include "tools/saves/EconomyFileConverter.h"

#include "data/saves/CompressionUtil.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"

REFLECT(EconomyFileConverter)
{
    FIELD(_FileImportRootFolder);
    FIELD(_FileExportRootFolder);
    FIELD(fileName);
    FIELD(ID_Override);
}

void EconomyFileConverter::OnStart()
{
    const std::string           archive = fileName + ".dat";
    const std::filesystem::path issued  = std::filesystem::path(_FileExportRootFolder) / ID_Override;
    if (!CompressionUtil::UnZipFile(std::filesystem::path(_FileImportRootFolder) / archive, issued))
        return Log::Error(archive + " is not converted.");
    CompressionUtil::CompressDirectory(issued, issued.parent_path() / archive, [archive](bool isPacked) {
        if (!isPacked)
            Log::Error("The new " + archive + " can't be written.");
    });
}
