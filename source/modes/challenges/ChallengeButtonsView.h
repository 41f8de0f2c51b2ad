#pragma once

#include "engine/Math.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class Figure;
class Text;
class UiRect;
struct ChallengeData;

// A challenge on the map, with its number and stars. The flag behind it shows the tickets for the first win.
class ChallengeButton : public Component
{
    REFLECTED(ChallengeButton);

public:
    // `next` is the one after it in its tier; null for the last.
    void SetButton(const ChallengeData& challenge, bool isLocked, int stars, ChallengeButton* next);

    int     GetChallengeNo() const { return m_ChallengeNo; }
    Vector2 GetPlace();  // from the middle of the map

    void AnimateText(float delaySeconds);  // the tickets are earned, and rise out of sight

private:
    void OnClick();
    void RaiseMilestone();

    Handle<Text>                    m_LevelNoText;
    Handle<Button>                  m_Button;
    Handle<GameObject>              m_LockObject;
    Handle<GameObject>              m_TrophyRoot;
    std::vector<Handle<GameObject>> m_Stars;
    Handle<GameObject>              m_StarsRoot;
    Handle<GameObject>              m_Milestone;  // a flag on the way to the next challenge
    Handle<Text>                    m_MilestoneText;
    Handle<UiRect>                  m_MilestoneEffect;
    int                             m_ChallengeNo = 0;
    bool                            m_IsMilestone = false;
};

// The map of one tier: its challenges along a way across the ground, with the player's marker on the next one.
class ChallengeButtonsView : public Orvel::UI::AnimatableState
{
    REFLECTED(ChallengeButtonsView);

public:
    void OnClickBack() override;  // back to the tiers

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void             FillButtons();
    void             DrawWay(int reached, Vector2 end);
    void             SetPlayerMarker();
    Routine          AnimateProgress(ChallengeButton& from, ChallengeButton* to);
    Routine          ShowStarFlight(ChallengeButton& from);
    void             ThrowStar(Vector2 from, float bend, int starsBehind);
    ChallengeButton* FindButton(int challengeNo) const;

    std::vector<Handle<ChallengeButton>> m_Buttons;  // in order; a tier may have fewer challenges
    Handle<Figure>                       m_Way;
    Handle<UiRect>                       m_PlayerMarker;
    Handle<UiRect>                       m_Celebration;
    Handle<UiRect>                       m_FlyingStar;  // copied for each star
    Handle<UiRect>                       m_StarTarget;
    Handle<Text>                         m_TierText;
};
