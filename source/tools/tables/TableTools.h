#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class InputField;

// Checks and conversions of tables, for content authors. Files go into the current folder.
class TableTools : public Component
{
    REFLECTED(TableTools);

protected:
    void OnStart() override;

private:
    void CheckTeamSheets(int isTestmatch);

    void ConvertShotGrids();     // AI_GENERATED_DATA.txt: which shots reach each cell of the batting grid
    void WriteUVMaps();          // UVMaps: where the lettering of shirts lies on its pictures
    void GenerateDummyLeague();  // dummyGameData.json: a league of 50 that nobody has played
    void GenerateBulkScores();   // dummyBulkData.json: the same players, as scores for a server

    void DecriptText();     // of a table that a server has overridden
    void DecriptProfile();  // what its purse holds; without a text, the running player's

    Handle<InputField> m_EncriptedData;
};

// A line for each cell from 1 to 576 and for those beyond that a shot names: "17 [0,4,9]".
std::string ConvertShotGrids(const std::vector<std::vector<int>>& cellsOfShots);
