#pragma once

#include "economy/match/MatchSales.h"
#include "match/gameplay/Revive.h"
#include "match/gameplay/Stages.h"
#include "ui/framework/AbstractResuableUI.h"

class Control;
class GamePlayController;
enum class Wallet;

// Offers to bowl the ball again in which the player's batsman got out. Revive.h has the rules.
class RevivePopup : public AbstractAnimatableResuableUI
{
    REFLECTED(RevivePopup);

public:
    // The step for Stage::Revive. Resumes at once if there is no offer.
    static void Offer(Resume done);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnHardwareBackClick() override;

private:
    void UpdateView(const ReviveOffer& offer, Resume done);
    void ShowWayOut(GamePlayController& play);
    void TakeKeysInTime();
    void OnWalletChanged(Wallet, int);
    bool GetIsNoticed() const;
    void OnGiveUp();
    void OnVideo();
    void OnGems();
    void Accept(RevivePayment payment);
    void Finish(const char* reportedResult, bool isRevived);

    Handle<Text>    availableGemsText;
    Handle<Text>    gemsRequiredCountText;
    Handle<Text>    m_WayOut;
    Handle<Text>    m_Reason;
    Handle<Control> m_GiveUp;

    ReviveOffer           m_Offer;
    std::optional<Resume> m_Done;  // set until the player has answered
    float                 m_SecondsOffered = 0;
    double                m_OfferedAt      = 0;
};
