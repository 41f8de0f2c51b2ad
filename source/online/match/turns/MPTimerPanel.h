#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>
#include <vector>

class Countdown;
class MatchInfo;
class PlayerFace;
class TurnRing;
struct SeatedPlayer;

// The card of one player in an online match, with the time for his choice.
class MPTimerCard : public Component
{
    REFLECTED(MPTimerCard);

public:
    void ShowPlayer(const std::string& name, int team, int picture, const Color& color);
    void ShowPlayer(const SeatedPlayer& player, const MatchInfo* match);  // without a match, a face is missing
    void ShowTime(const Countdown& time, bool fills);                     // the ring fills up, or runs down
    void ShowWaiting(bool isInFront);  // with four players, the partner of the player who chooses steps back

private:
    Handle<Text>       m_PlayerNameText;
    Handle<Text>       m_CountDownText;
    Handle<PlayerFace> m_PlayerIcon;
    Handle<TurnRing>   m_Slider;
};

// The players of the match in the order of their cards. In a ranked match the player's own is on the left, in others that of the
// room's master. With four players, those of a side are together.
std::vector<SeatedPlayer> ListCardOwners();

namespace Orvel::UI
{
// Shows whose turn it is, and how much time is left. Without partners, a card is visible only while its player has to choose.
class MPTimerPanel : public AbstractResuableUI
{
    REFLECTED(MPTimerPanel);

public:
    // Moves the cards: 0 is their place during play, 1 the one over a screen with a choice.
    void SetAnimationState(float value) { m_MovesTo = value; }
    void SetIsOnScoreCard(bool isOnScoreCard) { m_IsOnScoreCard = isOnScoreCard; }  // there they are beside its title

    std::size_t  GetCardCount() const { return m_Cards.size(); }
    MPTimerCard& GetCard(std::size_t index) const { return *m_Cards[index].Get(); }

    // What a player has just written, for some seconds beside the cards, or below four of them.
    void ShowMessage(const std::string& sender, const std::string& message, bool isForTeam);

protected:
    void OnInitialize() override { Place(); }
    void OnFrame() override;

private:
    void Place();
    void UpdateMessage();

    std::vector<Handle<MPTimerCard>> m_Cards;
    Handle<GameObject>               m_Strip;  // contains all cards
    Handle<GameObject>               m_Message;
    Handle<Text>                     m_MessageSender;
    Handle<Text>                     m_MessageWords;
    float                            m_Beside        = 0;    // the left edge, except on the score card
    float                            m_Below         = 0;    // the top edge during play, in canvas units
    float                            m_BelowTitle    = 0;    // the same in the set-up, where the teams are close below
    float                            m_AboveInChoice = 0;    // the bottom edge over a screen with a choice
    Vector2                          m_OnScoreCard{ 0, 0 };  // from the top right corner of the canvas
    bool                             m_IsOnScoreCard = false;
    bool                             m_IsFull        = false;  // more than two cards
    float                            m_Move          = 0;
    float                            m_MovesTo       = 0;
    double                           m_MessageAt     = -60;  // in real seconds
};
}
