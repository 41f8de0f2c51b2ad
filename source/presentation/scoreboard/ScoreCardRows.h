#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Icon;
class MatchInfo;
class Text;
struct BatsmanStats;
struct BowlerStats;
namespace Defines
{
enum class PlayerCategory;
}

// An icon for a player's role: batsman, all-rounder, keeper or bowler.
const char* GetCategorySign(Defines::PlayerCategory category);

// A batsman's row on the score card. Batsmen who are in are highlighted, those who haven't been in are dim.
class UIScoreCardBattingRowItem : public Component
{
    REFLECTED(UIScoreCardBattingRowItem);

public:
    void Show(const MatchInfo& match, int innings, std::size_t place);  // `place` is in the batting eleven

private:
    Handle<GameObject> m_InMark;
    Handle<Icon>       playerType;
    Handle<Text>       playerName;
    Handle<Text>       battingStatus;
    Handle<Text>       runsScored;
    Handle<Text>       ballsFaced;
};

class UIScoreCardBowlingRowItem : public Component
{
    REFLECTED(UIScoreCardBowlingRowItem);

public:
    void Show(const BowlerStats& bowler);

private:
    Handle<Text> bowlerName;
    Handle<Text> overs;
    Handle<Text> maidenOvers;
    Handle<Text> runsGiven;
    Handle<Text> wicketsTaken;
    Handle<Text> economy;
};
