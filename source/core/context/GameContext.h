#pragma once

#include "core/defines/MatchDefines.h"

#include <span>

struct MatchSettings;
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

    virtual Defines::GameMode    GetGameMode() const { return Defines::GameMode::QUICK_MATCH; }
    virtual Defines::MatchType   GetMatchType() const { return Defines::MatchType::NORMAL; }
    virtual const MatchSettings* GetMatchSettings() const { return nullptr; }
    virtual bool                 GetIsHighlightMatch() const { return false; }
    virtual const TeamInfo*      GetTeamInfo(int /*teamId*/) const { return nullptr; }
    virtual std::span<const int> GetSelectedSquad(bool /*isUserTeam*/) const { return {}; }

    virtual int  GetPlayerLevel() const { return 1; }
    virtual int  GetXP() const { return 0; }
    virtual bool GetHidesServerNews() const { return false; }
};
