#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <span>
#include <string>
#include <string_view>

class TeamSign;
class Text;
namespace TournamentFactory
{
struct PlayerStat;
enum class StatsSubCategories;
}

// A player with one statistic: a row of the leaders, or a tile on the tournament's home screen.
class PlayerFigure : public Component
{
    REFLECTED(PlayerFigure);

public:
    void Show(const TournamentFactory::PlayerStat& player, std::string_view figure, int place = 0);
    void ShowNobody();

private:
    Handle<Text>     m_Place;
    Handle<TeamSign> m_Side;
    Handle<Text>     m_PlayerName;
    Handle<Text>     m_Figure;
    std::string      m_Nobody = "-";  // shown in place of a name
};

// Fills one row for each leader, and hides the others.
void ShowLeaders(std::span<const Handle<PlayerFigure>> rows, std::span<const TournamentFactory::PlayerStat> leaders,
                 TournamentFactory::StatsSubCategories list);
