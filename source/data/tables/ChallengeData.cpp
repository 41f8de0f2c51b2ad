#include "data/tables/ChallengeData.h"

#include "engine/reflection/Reflect.h"

REFLECT(ChallengeData)
{
    FIELD(ChallengeNo);
    Field("Tag_Display", &Self::Tag);
    Field("Description_Display", &Self::Description);
    Field("Date_Display", &Self::dateToDisplay);
    Field("Stadium", &Self::stadiumToDisplay);
    Field("team_objective", &Self::teamObjective);
    FIELD(partnership_objective);
    FIELD(wickets_objective);
    FIELD(teamTarget);
    FIELD(inBalls);
    FIELD(teamFours);
    FIELD(teamSix);
    Field("Wicket", &Self::wickets);
    Field("loseWickets", &Self::wicketsLoseLimit);
    Field("partnership_runs", &Self::partnershipRuns);
    Field("partnership_balls", &Self::partnershipBalls);
    FIELD(player1_objective);
    Field("player1_id", &Self::player1_ID);
    Field("player1_runs", &Self::player1_Runs);
    Field("player1_balls", &Self::player1_Balls);
    Field("player1_fours", &Self::player1_Fours);
    Field("player1_sixes", &Self::player1_Sixes);
    FIELD(player2_objective);
    Field("player2_id", &Self::player2_ID);
    Field("player2_runs", &Self::player2_Runs);
    Field("player2_balls", &Self::player2_Balls);
    Field("player2_fours", &Self::player2_Fours);
    Field("player2_sixes", &Self::player2_Sixes);
    Field("MatchSettingDataFileName", &Self::matchSettingsFileName);
    Field("BattingScorecardDataFileName", &Self::battingStatsFileName);
    Field("BowlingScorecardDataFileName", &Self::bowlingStatsFileName);
    Field("InningsDataFileName", &Self::inningsDataFileName);
    Field("EntryCoins", &Self::EntryFees_Coins);
    Field("EntryEnergy", &Self::EntryFees_Energy);
    Field("1_Star", &Self::stars_1_Points);
    Field("2_Stars", &Self::stars_2_Points);
    Field("3_Stars", &Self::stars_3_Points);
    FIELD(Star_1_Reward_Coins);
    FIELD(Star_2_Reward_Coins);
    FIELD(Star_3_Reward_Coins);
    FIELD(Star_1_Reward_XP);
    FIELD(Star_2_Reward_XP);
    FIELD(Star_3_Reward_XP);
    Field("MilestoneReward", &Self::MilestoneRewards);
    Field("PrimaryProduct", &Self::primaryRecommendation);
    Field("SecondaryProduct", &Self::secondaryRecommendation);
}

REFLECT(TierData)
{
    Field("TierNumber", &Self::tierNum);
    Field("TierDescription", &Self::tierDesc);
    Field("WinCoins", &Self::reward_coins);
    Field("WinTickets", &Self::reward_tickets);
    Field("ChallengeStartNo", &Self::challengeStartNo);
    Field("ChallengeEndNo", &Self::challengeEndNo);
    Field("StarsRequired", &Self::starsRequired);
}

REFLECT(Match_Settings)
{
    Field("Overs", &Self::overs);
    Field("Stadium", &Self::stadium);
    Field("StadiumMode", &Self::stadiumMode);
    Field("PitchType", &Self::pitchType);
    Field("Battting_Difficulty", &Self::battingDifficulty);
    Field("Bowling_Difficulty", &Self::bowlingDifficulty);
    FIELD(UserTeam);
    FIELD(OpponenetTeam);
    FIELD(TossResult);
    FIELD(isUserBatting);
}

REFLECT(Match_Batsman_Stats)
{
    FIELD(Team);
    Field("PlayerId", &Self::ID);
    FIELD(Name);
    FIELD(battingOrder);
    Field("RunsScored", &Self::runsScored);
    Field("BallFaced", &Self::ballsFaced);
    FIELD(fours);
    FIELD(sixes);
    FIELD(batStatus);
    FIELD(bowledBy);
    FIELD(caughtBy);
    FIELD(stumpedBy);
}

REFLECT(Match_Bowler_Stats)
{
    FIELD(Team);
    Field("PlayerId", &Self::ID);
    FIELD(Name);
    Field("BallsBowled", &Self::ballsBowled);
    FIELD(runsGiven);
    FIELD(wicketsTaken);
    FIELD(maidenOvers);
    FIELD(lastOverBowled);
}

REFLECT(Match_Innings_Data)
{
    FIELD(TotalRuns);
    FIELD(TeamWickets);
    FIELD(TeamBallsFaced);
    FIELD(Extras);
    FIELD(FallOfWicket);
    FIELD(TotalFours);
    FIELD(TotalSixes);
    Field("BattingTeamDRSReviews", &Self::iBattingTeamDRSReview);
    Field("BowlingTeamDRSRevies", &Self::iBowllngTeamDRSReview);
    FIELD(iFieldingMode);
    FIELD(iFieldingType);
    FIELD(iFieldingCategary);
}

REFLECT(ChallengePointsCalcReference)
{
    Field("runs", &Self::runsMultiplier);
    Field("ballsRemaining", &Self::ballsRemainingMultiplier);
    Field("wicketRemaining", &Self::wicketsRemainingMultiplier);
    Field("fours", &Self::foursMultiplier);
    Field("sixes", &Self::sixesMultiplier);
    Field("fow", &Self::FOWMultiplier);
    Field("fifty", &Self::fiftyMultiplier);
    Field("hundered", &Self::hundredMultiplier);
}
