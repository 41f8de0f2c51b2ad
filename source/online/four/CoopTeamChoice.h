#pragma once

#include "core/defines/MatchSettings.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string>

class ChoiceRow;
class LeaningSplit;
class PlayerPreview;
class TeamPicker;
class Text;

// One of two partners chooses their team, and the computer's. After half a minute it stays as it is.
class CoopTeamChoice : public Component
{
    REFLECTED(CoopTeamChoice);

public:
    Listeners<> onChosen;

    void Open(const std::string& player, const std::string& partner);
    void Close();

    int            GetUserTeam() const;
    int            GetOpponentTeam() const;
    GameDifficulty GetDifficulty() const;

protected:
    void OnFrame() override;

private:
    void OnTeamsChanged();
    void OnNext();

    Handle<TeamPicker>    m_UserSide;
    Handle<TeamPicker>    m_OpponentSide;
    Handle<ChoiceRow>     m_Difficulty;
    Handle<PlayerPreview> m_Captains;
    Handle<LeaningSplit>  m_Split;
    Handle<Text>          m_Partners;
    Handle<Text>          m_TimerText;

    float m_SecondsLeft = -1;  // below 0: nobody is asked
};
