#pragma once

#include "core/defines/ItemAttributes.h"
#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class Image;
class LeaningSplit;
class TeamSign;
class Text;

// The end of a tournament: its champion, and the player's prize. The prize is paid when this screen opens, whatever the player
// does next.
class TournamentResult : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentResult);

protected:
    void OnShow() override;
    void OnRevealAnimationFinish() override;

private:
    void OnNext();

    Handle<Text>         m_TournamentHeading;
    Handle<Text>         m_TournamentStatus;
    Handle<Text>         m_ExitText;
    Handle<Text>         m_TrophyName;
    Handle<Text>         m_TrophyInfo;
    Handle<Image>        m_Trophy;
    Handle<LeaningSplit> m_Split;
    Handle<TeamSign>     m_WinnerFlag;
    Handle<GameObject>   m_RunnerUp;
    Handle<TeamSign>     m_RunnerUpFlag;
    Handle<Text>         m_RunnerUpTitle;
    Handle<GameObject>   m_Celebration;

    std::vector<ItemAttributes> m_Prize;  // not shown yet
};
