#include "presentation/screens/RevivePopup.h"

#include "core/defines/KitBagItems.h"
#include "core/logging/LoggerUtil.h"
#include "engine/WhileAlive.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Control.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "presentation/screens/MatchReports.h"
#include "presentation/screens/MatchScreen.h"
#include "presentation/screens/PlayPanels.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(RevivePopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(availableGemsText);
    FIELD(gemsRequiredCountText);
    FIELD(m_WayOut);
    FIELD(m_Reason);
    FIELD(m_GiveUp);
    METHOD(OnGiveUp);
    METHOD(OnVideo);
    METHOD(OnGems);
}

namespace
{
// Keys answer once none was pressed for so long: a player who is still skipping the umpire's signal mustn't give up by accident.
constexpr float ReadSeconds = 1;
}

void RevivePopup::Offer(Resume done)
{
    const std::optional<ReviveOffer> offer = GetReviveOffer(*GamePlayController::Instance());
    if (RevivePopup* popup = offer ? ResuableUIContainer::Show<RevivePopup>() : nullptr)
        return popup->UpdateView(*offer, done);
    LoggerUtil::Log("ShowRevivePopup :: OnReviveCancelledAction");
    done();
}

void RevivePopup::OnCreate()
{
    AbstractAnimatableResuableUI::OnCreate();
    UserWallet::OnWalletChanged.Add(this, &RevivePopup::OnWalletChanged);
}

void RevivePopup::UpdateView(const ReviveOffer& offer, Resume done)
{
    m_Offer = offer;
    m_Done  = done;
    SetBodyText(fmt::format("You got out! Do you want to use {}/{} available revives?", offer.done + 1, offer.slots));
    SetWords(gemsRequiredCountText, std::to_string(offer.gems));
    ShowWayOut(*GamePlayController::Instance());
    OnWalletChanged(Wallet::Gems, 0);
    m_SecondsOffered = 0;
    m_OfferedAt      = Clock::Get().GetRealSeconds();
    Ui::Get().focus.SetTakesKeys(false);
}

void RevivePopup::TakeKeysInTime()
{
    if (m_SecondsOffered > ReadSeconds)
        return;
    m_SecondsOffered = Input::Get().GetConfirmWentDown() ? 0 : m_SecondsOffered + Clock::Get().GetUnscaledFrameSeconds();
    if (m_SecondsOffered <= ReadSeconds)
        return;
    Ui::Get().focus.SetTakesKeys(true);
    Ui::Get().focus.Set(m_GiveUp.Get());
}

void RevivePopup::ShowWayOut(GamePlayController& play)
{
    const DismissalRule* rule = FindDismissal(play.GetBallOutcome().outEvent);
    SetWords(m_WayOut, rule ? rule->words : "");
    const auto* signals = GameObject::FindFirst<UI_UmpireSIgnal>();
    SetWords(m_Reason, signals ? signals->GetReasonOut() : std::string_view());

    // A legend bats alone: without him the match is over. Nor does anybody come in after the last ball of the innings.
    const MatchInfo*   match = play.GetMatchInfo();
    const BallOutcome& ball  = play.GetBallOutcome();
    const PendingScore pending{ .wickets = 1, .balls = ball.isWideBall || ball.isNoBall ? 0 : 1 };
    const bool         isFollowed = match && !isInningsCompleted(*match, pending) &&
                            GameManager::Instance()->GetGameMode() != Defines::GameMode::LEGEND_MODE;
    GetGameObject().FindBelow("Otherwise")->SetActive(isFollowed);
}

void RevivePopup::OnWalletChanged(Wallet, int)
{
    if (GameManager* game = GameManager::Instance())
        SetWords(availableGemsText, std::to_string(game->GetUserWallet().Get(Wallet::Gems)));
}

// Closes if the match has moved on without an answer.
void RevivePopup::OnFrame()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (m_Done && !(play && play->GetFlow().GetIsReviveOpen()))
    {
        m_Done.reset();
        Close();
    }
    if (m_Done)
        TakeKeysInTime();
}

// The pause screen would open below the offer.
void RevivePopup::OnHardwareBackClick()
{
    MatchScreen::RefuseBack();
}

// A player who is still tapping through the umpire's signal mustn't answer by accident.
bool RevivePopup::GetIsNoticed() const
{
    return !PointerWatch::Get().GetIsQuestionTooNew(m_OfferedAt);
}

void RevivePopup::OnGiveUp()
{
    if (!GetIsNoticed())
        return;
    LoggerUtil::Log(":: Revive Result : Revive cancelled");
    GamePlayController::Instance()->GetFlow().EndSkip();
    Finish("reviveCancel", false);
}

void RevivePopup::OnVideo()
{
    if (!GetIsNoticed())
        return;
    VYIronSourceManager::Instance().ShowRewardedVideo(
        ToText(m_Offer.placement), WhileAlive(*this, [this](const RewardedVideoPlacement&) { Accept(RevivePayment::Video); }),
        &VYIronSourceManager::OnAdAvalabilityStatus);
}

void RevivePopup::OnGems()
{
    if (!GetIsNoticed())
        return;
    if (GameManager::Instance()->GetUserWallet().CanPurchase(Wallet::Gems, m_Offer.gems))
        Accept(RevivePayment::Gems);
    else
        Orvel::UI::PopupBuilder::ShowGenericIAPPopup(m_Offer.gems, "Gems", Wallet::Gems, StoreBundleType::Gems);
}

void RevivePopup::Accept(RevivePayment payment)
{
    if (!m_Done || !BuyRevive(*GamePlayController::Instance(), payment))
        return;
    const bool isByGems = payment == RevivePayment::Gems;
    LoggerUtil::Log(isByGems ? ":: Revive Result : Revive by gems" : ":: Revive Result : Revive by ad");
    Finish(isByGems ? "reviveByGems" : "reviveByAd", true);
}

void RevivePopup::Finish(const char* reportedResult, bool isRevived)
{
    const std::optional<Resume> done = std::exchange(m_Done, std::nullopt);
    if (!done)
        return;
    ReportRevive(*GamePlayController::Instance(), m_Offer, reportedResult, isRevived);
    Ui::Get().focus.SetTakesKeys(false);
    Close();
    (*done)();
}
