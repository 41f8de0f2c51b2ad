#pragma once

#include "engine/Handle.h"
#include "modes/auction/AuctionFloor.h"
#include "ui/framework/AnimatableState.h"

class GameObject;
class OpacityGroup;
class PlayerPortrait;
class TapPrompt;
class TeamSign;
class Text;
class TransitionEffects;

// The screen while players come under the hammer. It shows the state of AuctionFloor, and passes the player's input on.
class AuctionHUD : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionHUD);

public:
    void OnClickBack() override;

    // Whether the player hasn't read all hints yet.
    static bool GetHasTutorial();

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnRevealAnimationFinish() override { FadeShade(0); }
    void OnHideAnimationStart() override { FadeShade(1); }

private:
    // The values of AuctionFloor that the screen shows. It is only drawn again when they change.
    struct Sight
    {
        AuctionFloor::Stage stage  = AuctionFloor::Stage::Waiting;
        int                 player = -1, bidder = -1, bid = 0, balance = 0, rtmTeam = -1, rtmSeconds = 0;
        bool                canBid = false, isLastCall = false, isAsked = false, isFast = false;

        bool operator==(const Sight&) const = default;
    };

    void FadeShade(float alpha);
    void ShowFloor();
    void FocusBid(int player);
    void ShowPlayer(const AuctionBook& book, int player);
    void ShowResult(const AuctionFloor& floor);
    void ShowTutorial();

    void OnBid();
    void OnSkip();
    void OnUseCard();
    void OnDeclineCard();
    void OnChangeSpeed();
    void OnSkipIntro();
    void OnTutorialRead();

    Handle<OpacityGroup>      m_Shade;  // dims the hall behind all other screens
    Handle<GameObject>        m_Pool;
    Handle<Text>              m_PoolName;
    Handle<GameObject>        m_Purse;
    Handle<Text>              m_BalanceText;
    Handle<GameObject>        m_Hub;
    Handle<GameObject>        m_PlayerInfoPanel;
    Handle<PlayerPortrait>    m_PlayerImage;
    Handle<Text>              m_PlayerNameText;
    Handle<Text>              m_Category;
    Handle<Text>              m_BatsmanType;
    Handle<Text>              m_BasePriceAmountText;
    Handle<Text>              m_Batting;
    Handle<Text>              m_Bowling;
    Handle<Text>              m_Fielding;
    Handle<TeamSign>          m_Country;
    Handle<GameObject>        m_Figures;
    Handle<GameObject>        m_Profile;  // several texts, shown while a player is announced
    std::vector<Handle<Text>> m_ProfileFigures;
    Handle<GameObject>        m_CurrentBidPanel;
    Handle<Text>              m_CurrentBidText;
    Handle<Text>              m_AmountText;
    Handle<TeamSign>          m_BidBy;
    Handle<GameObject>        m_RTMPanel;
    Handle<TeamSign>          m_RtmTeam;
    Handle<GameObject>        m_PlayerSoldPanel;
    Handle<Text>              m_SoldTitle;
    Handle<Text>              m_SoldText;
    Handle<TeamSign>          m_Buyer;
    Handle<GameObject>        m_RTMPanelYesNo;
    Handle<Text>              m_RtmTime;
    Handle<GameObject>        m_BidButton;
    Handle<Text>              m_BidAmount;
    Handle<GameObject>        m_LastCall;
    Handle<GameObject>        m_SkipButton;
    Handle<GameObject>        m_SkipButtonIntro;
    Handle<GameObject>        m_FastButton;
    Handle<GameObject>        m_PlayButton;
    Handle<GameObject>        m_LoadingPanel;
    Handle<Text>              m_LoadingText;
    Handle<TransitionEffects> m_Transition;  // from one player to the next
    Handle<GameObject>        m_Tutorial;
    Handle<Text>              m_TutorialText;
    Handle<TapPrompt>         m_TutorialPrompt;

    Sight m_Shown;
    int   m_FocusedPlayer = -1;  // for whom the keys have begun on BID
};
