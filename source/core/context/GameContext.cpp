/*
 * Finds the current GameContext through an installed function and falls back on default answers,
 * so callers of Get never need to check for null.
 */
#include "core/context/GameContext.h"

#include "core/defines/MatchTerms.h"

namespace
{
// A constant initialiser, set before any dynamic one runs. So Install can be called from another
// file's static initialiser without being overwritten later.
GameContext::Finder s_Find = nullptr;
}

const GameContext& GameContext::Get()
{
    static const GameContext defaults;
    // Asked anew on each call, because the answer changes when a manager appears or goes. Callers
    // should therefore not keep the reference for long.
    const GameContext*       found = s_Find ? s_Find() : nullptr;
    return found ? *found : defaults;
}

bool GameContext::Install(Finder find)
{
    s_Find = find;
    // A result lets the call initialise a static variable, which is how it can run before main.
    return true;
}

const MatchTerms& GameContext::GetMatchTerms() const
{
    static const MatchTerms quickMatch;
    return quickMatch;
}
