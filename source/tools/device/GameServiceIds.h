#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class Text;

// Lists the achievements and leaderboards of the platform's game service, and how many are registered there.
class GameServiceIds : public Component
{
    REFLECTED(GameServiceIds);

protected:
    void OnStart() override;

private:
    Handle<DropDown> m_Names;
    Handle<Text>     m_IdText;
};
