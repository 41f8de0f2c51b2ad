#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;

// Takes the pictures of all grounds, by day and by night, for the cards in the menus. Writes them as JPEG files into the
// current folder; `./grounds --cards` puts them into content/UI/Grounds.
class GroundPostcards : public Component
{
    REFLECTED(GroundPostcards);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Routine TakeAll();

    Handle<GameObject> m_Done;  // shown at the end; the script waits for it
};
