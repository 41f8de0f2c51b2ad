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

// What somebody is chosen for: the sign of a batsman, an all-rounder, a keeper or a bowler.
const char* GetCategorySign(Defines::PlayerCategory category);

// A batsman in the book. Who is in is lit, who has not been in is dim.
class UIScoreCardBattingRowItem : public Component
{
    REFLECTED(UIScoreCardBattingRowItem);

public:
    void Show(const MatchInfo& match, int innings, std::size_t place);  // in his eleven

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
