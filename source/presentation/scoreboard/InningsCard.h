#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class MatchInfo;
class TeamSign;
class Text;
struct BatsmanStats;
struct BowlerStats;

// One of the best batsmen of an innings, and one of the best bowlers beside him.
class UIEndOfInningRowItem : public Component
{
    REFLECTED(UIEndOfInningRowItem);

public:
    void Show(const BatsmanStats* batsman, const BowlerStats* bowler);  // none: his half stays empty
    void ShowNames(const std::string& left, const std::string& right);  // of a side that is yet to bat

private:
    Handle<Text> batsmanName;
    Handle<Text> runsScored;
    Handle<Text> ballsFaced;
    Handle<Text> bowlerName;
    Handle<Text> runsAndWickets;
    Handle<Text> ballsBowled;
};

// An innings at a glance: whose it was, its score, and who was good in it.
class InningsCard : public Component
{
    REFLECTED(InningsCard);

public:
    void Show(const MatchInfo& match, int innings, std::size_t rows);

private:
    Handle<TeamSign>                          m_Team;
    Handle<Text>                              m_InningsTitle;
    Handle<Text>                              m_Score;
    Handle<Text>                              m_Overs;
    std::vector<Handle<UIEndOfInningRowItem>> m_Rows;
};

// All innings of a match so far, and in its first one also who bats next. Two cards have more room than four.
class InningsCards : public Component
{
    REFLECTED(InningsCards);

public:
    void Show(const MatchInfo& match);

private:
    std::vector<Handle<InningsCard>> m_Cards;
    Handle<GameObject>               m_SecondPair;      // of cards
    int                              m_RowsOfTwo  = 4;  // at most
    int                              m_RowsOfFour = 2;
};
