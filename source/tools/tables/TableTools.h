#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class InputField;

// Checks and converts tables, for authors of content. Results are written into the current folder.
class TableTools : public Component
{
    REFLECTED(TableTools);

protected:
    void OnStart() override;

private:
    void CheckTeamSheets(int isTestmatch);

    void ConvertShotGrids();     // AI_GENERATED_DATA.txt: the shots that reach each cell of the batting grid
    void WriteUVMaps();          // UVMaps: the place of each letter in the textures of shirts
    void GenerateDummyLeague();  // dummyGameData.json: an invented league of 50 players
    void GenerateBulkScores();   // dummyBulkData.json: the same players, as scores for a server

    void DecriptText();     // the text of a table that a server has overridden
    void DecriptProfile();  // shows the money of a saved profile; without a text, of the current player

    Handle<InputField> m_EncriptedData;
};

// One line for each cell from 1 to 576, and for higher ones that a shot uses: "17 [0,4,9]".
std::string ConvertShotGrids(const std::vector<std::vector<int>>& cellsOfShots);
