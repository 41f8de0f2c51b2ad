#pragma once

#include "core/defines/ManagerTypes.h"

#include <vector>

struct MatchTerms;
struct TeamInfo;

// What the lower folders may ask about the current match and player. GameManager answers; without one, as in tools and the
// baker, the answers are those of a new player's quick match.
class GameContext
{
public:
    static const GameContext& Get();

    // Called once, before main. `find` returns null while there is no GameManager.
    using Finder = const GameContext* (*)();
    static bool Install(Finder find);

    virtual ~GameContext() = default;

    virtual bool GetHasGame() const { return false; }

    virtual const MatchTerms& GetMatchTerms() const;  // of the match that is set up or played
    virtual const TeamInfo*   GetTeamInfo(int /*teamId*/) const { return nullptr; }

    virtual const std::vector<TeamInfo>* GetTeams() const { return nullptr; }

    // What this device can show.
    virtual ShaderTier GetShaderTier() const { return ShaderTier::ShaderTier1; }
    virtual MemoryTier GetMemoryTier() const { return MemoryTier::MemoryTier1; }

    virtual int  GetPlayerLevel() const { return 1; }
    virtual int  GetXP() const { return 0; }
    virtual bool GetHidesServerNews() const { return false; }
};
