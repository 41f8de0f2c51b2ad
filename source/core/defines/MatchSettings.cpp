#include "core/defines/MatchSettings.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(GameDifficulty, EASY, MEDIUM, HARD)
REFLECT_ENUM(PitchType, None, Hard, Dry, Green, Green_Hard, Dry_Hard, Green_Dry, Green_Dry_Hard)

REFLECT(MatchSettings)
{
    FIELD(overs);
    FIELD(difficulty);
    FIELD(location);
    FIELD(stadium);
    FIELD(stadiumMode);
    FIELD(pitchType);
    FIELD(maxOversPerBowler);
    FIELD(skipIntro);
    FIELD(difficulty_batting);
    FIELD(difficulty_bowling);
    FIELD(hideAdsForCurrentStadium);
    FIELD(weatherCondition);
    FIELD(userTeamType);
    FIELD(opponentTeamType);
    FIELD(SelectedBat);
    FIELD(SelectedBall);
    FIELD(SelectedGlove);
    FIELD(SelectedShoe);
    FIELD(AISelectedBat);
}

int MatchSettings::getDifficultyIndex() const
{
    // The fourth difficulty of the match set-up, "custom", has no name: its number is stored.
    if (!difficulty.empty() && difficulty.find_first_not_of("0123456789") == std::string::npos)
        return difficulty.size() == 1 ? difficulty[0] - '0' : 0;
    return static_cast<int>(FromText<GameDifficulty>(difficulty).value_or(GameDifficulty::EASY));
}

void MatchSettings::SetDifficulty(int index)
{
    difficulty = ToText(static_cast<GameDifficulty>(index));
}
