#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;

// Takes the picture of every ground, by day and by night, that the menus show on their cards. It writes them into the current
// folder as JPEG files: `./grounds --cards` puts them into content/UI/Grounds.
class GroundPostcards : public Component
{
    REFLECTED(GroundPostcards);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Routine TakeAll();

    Handle<GameObject> m_Done;  // shown at the end, for the script that waits
};
