/*
 * Makes room codes in a routine, one per pass, and counts the repeated ones; it also tests names
 * for foul words. m_Keys holds the routine's id while it runs, which lets Printkeys both start and
 * stop it.
 */
#include "tools/ranked/RoomTrials.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Routine.h"
#include "engine/ui/Text.h"
#include "online/rooms/KeyGenerator.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

#include <set>

REFLECT(RoomTrials)
{
    FIELD(m_KeyText);
    FIELD(m_ResultText);
    METHOD(Printkeys);
    METHOD(OnEndEdit);
}

void RoomTrials::Printkeys()
{
    if (m_Keys == RoutineId::None)
        m_Keys = StartRoutine(MakeKeys());
    else
        StopRoutine(std::exchange(m_Keys, RoutineId::None));
}

Routine RoomTrials::MakeKeys()
{
    constexpr int Keys = 50'000, Letters = 6;

    std::set<std::string> known;
    for (int i = 1; i <= Keys; ++i)
    {
        const std::string key = KeyGenerator::GenerateRandomKey(Letters);
        known.insert(key);
        LoggerUtil::Log(key);
        // The difference is the number of repeats: 1000 codes of which 998 differ show 2.
        SetWords(m_KeyText, fmt::format("{}   {} codes, {} twice", key, i, i - std::ssize(known)));
        co_await NextPass();
    }
    // Without this, the next Printkeys would try to stop the finished routine instead of starting
    // a new one.
    m_Keys = RoutineId::None;
}

void RoomTrials::OnEndEdit(const std::string& name)
{
    // Built for the first name and kept for later ones.
    if (!m_ProfanityChecker)
        m_ProfanityChecker.emplace();
    SetWords(m_ResultText, m_ProfanityChecker->FindFoulWords(name) ? "Found foul language" : "All ok");
}
