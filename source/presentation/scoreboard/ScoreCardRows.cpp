#include "presentation/scoreboard/ScoreCardRows.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "ui/SceneParts.h"

using Defines::PlayerCategory;

REFLECT(UIScoreCardBattingRowItem)
{
    FIELD(m_InMark);
    FIELD(playerType);
    FIELD(playerName);
    FIELD(battingStatus);
    FIELD(runsScored);
    FIELD(ballsFaced);
}

REFLECT(UIScoreCardBowlingRowItem)
{
    FIELD(bowlerName);
    FIELD(overs);
    FIELD(maidenOvers);
    FIELD(runsGiven);
    FIELD(wicketsTaken);
    FIELD(economy);
}

namespace
{
constexpr Color Bright{ 1, 1, 1, 1 };
constexpr Color Quiet{ 0.663f, 0.729f, 0.784f, 1 };
constexpr Color AtCrease{ 0.357f, 0.89f, 0.627f, 1 };
}

const char* GetCategorySign(PlayerCategory category)
{
    switch (category)
    {
    case PlayerCategory::kAllRounder: return "allRounder";
    case PlayerCategory::kWK: return "keeper";
    case PlayerCategory::kBowler: return "ball";
    default: return "bat";
    }
}

void UIScoreCardBattingRowItem::Show(const MatchInfo& match, int innings, std::size_t place)
{
    const BatsmanStats& batsman   = match.GetBatsmen(innings)[place];
    const bool          isIn      = GetIsAtCrease(batsman.batStatus);
    const bool          hasComeIn = batsman.batStatus != BattingStatus::kYetToBat;
    SetShown(m_InMark, isIn);
    if (Icon* sign = playerType.Get())
    {
        sign->SetIcon(GetCategorySign(match.GetBattingEleven(innings)[place].PlayerCategory));
        sign->SetColor(isIn ? AtCrease : Quiet);
    }
    SetWords(playerName, Utf8::ToUpper(batsman.name));
    SetWords(battingStatus, GetDismissalText(match, innings, batsman));
    SetWords(runsScored, hasComeIn ? std::to_string(batsman.runScored) : "");
    SetWords(ballsFaced, hasComeIn ? std::to_string(batsman.ballFaced) : "");
    for (const Handle<Text>& text : { playerName, runsScored, ballsFaced })
        if (text)
            text.Get()->SetColor(hasComeIn ? Bright : Quiet);
}

void UIScoreCardBowlingRowItem::Show(const BowlerStats& bowler)
{
    SetWords(bowlerName, Utf8::ToUpper(bowler.name));
    SetWords(overs, ToOvers(bowler.ballsBowled));
    SetWords(maidenOvers, std::to_string(bowler.maidenOver));
    SetWords(runsGiven, std::to_string(bowler.runsGiven));
    SetWords(wicketsTaken, std::to_string(bowler.wicketTaken));
    SetWords(economy, ToShortRate(bowler.runsGiven, bowler.ballsBowled));
}
