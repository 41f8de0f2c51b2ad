/*
 * Declares the screen between the map of challenges and the match. Besides the handles to its
 * parts, it remembers only whether an unfinished match can be continued and what the player
 * lacked. OnShow sets both anew when there is a challenge to show, and the button methods act on
 * them.
 */
#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Control;
class TeamSign;
class Text;
struct ChallengeData;
// Declaring the enums without their values is enough here, since their size is known. Code that
// uses the values has to include their own header.
enum class ChallengeLack;
enum class ChallengeStart;

// The details of a challenge before it is played: story, objectives, price and rewards.
class ChallengeDetailsView : public Orvel::UI::AnimatableState
{
    REFLECTED(ChallengeDetailsView);

public:
    void OnClickBack() override;  // back to the map

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void ShowRewards(const ChallengeData& challenge);
    void ShowPrices(int coins, int energy, bool isResumable);
    void OnEnter();
    void OnFreshStart();
    void Start(ChallengeStart how);
    void EnterMatch(ChallengeStart how);
    void SetCanEnter(bool canEnter);
    void ShowLack(ChallengeLack lack);

    ChallengeLack FindPresentLack() const;

    Handle<Text>              m_LevelNoText;
    Handle<Text>              m_ChallengeHeaderText;
    Handle<Text>              m_ChallengeDescText;
    Handle<TeamSign>          m_UserTeam;
    Handle<TeamSign>          m_OppTeam;
    Handle<Text>              m_DateText;
    Handle<Text>              m_LocationText;
    // One for each line of the screen; their number limits how many goals can be shown.
    std::vector<Handle<Text>> m_Objectives;
    Handle<GameObject>        m_EntryFees;
    Handle<Text>              m_EntryFeesCoinsText;
    Handle<Text>              m_EntryFeesEnergyText;
    Handle<GameObject>        m_Reward;
    Handle<Text>              m_RewardsCoinsText;
    Handle<GameObject>        m_TicketsReward;
    Handle<Text>              m_RewardsTicketsText;
    Handle<Control>           m_EnterChallengeButton;
    Handle<Text>              m_EnterText;
    Handle<Control>           m_FreshStartButton;
    Handle<Text>              m_FreshStartEntryValue;
    Handle<Text>              m_LackText;
    // Set by ShowPrices. It decides what the enter button does and whether a lack blocks it.
    bool                      m_IsResumable = false;
    ChallengeLack             m_Lack{};  // what was missing when the start was refused
};
