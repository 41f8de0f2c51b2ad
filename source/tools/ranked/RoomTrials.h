#pragma once

#include "data/tables/ProfanityChecker.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/RoutineId.h"

#include <optional>
#include <string>

class Routine;
class Text;

// Prints room codes, one after another, and tests the filter for names.
class RoomTrials : public Component
{
    REFLECTED(RoomTrials);

protected:
    void OnStart() override { Printkeys(); }

private:
    void    Printkeys();  // or stops
    void    OnEndEdit(const std::string& name);
    Routine MakeKeys();

    Handle<Text>                    m_KeyText;
    Handle<Text>                    m_ResultText;
    std::optional<ProfanityChecker> m_ProfanityChecker;
    RoutineId                       m_Keys = RoutineId::None;
};
