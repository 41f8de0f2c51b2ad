#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Re-issues a prepared save, such as a rich player's for tests, under another identity: once, when its scene starts.
//
//     Converter + EconomyFileConverter  fileName = Rich  ID_Override = player7
//         _FileImportRootFolder = /saves/prepared  _FileExportRootFolder = /saves/issued
class EconomyFileConverter : public Component
{
    REFLECTED(EconomyFileConverter);

protected:
    void OnStart() override;

private:
    std::string _FileImportRootFolder;  // has the archive
    std::string _FileExportRootFolder;  // gets the new one, and a folder with its files
    std::string fileName;               // of both, without ".dat"
    std::string ID_Override;            // the folder's name
};
