#pragma once

#include "engine/scenes/Component.h"

// Keeps a small record on the in-house backend, and reads it again.
class SaveGameTest : public Component
{
    REFLECTED(SaveGameTest);

protected:
    void OnStart() override;  // signs in, and loads what is saved

private:
    void LoadProgress();
    void SaveProgress();
    void Save();  // saves the whole record, and loads its money
};
