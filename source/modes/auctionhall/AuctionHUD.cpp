/*
 * Draws the auction floor and passes the player's buttons on to it. In each frame OnUpdate copies
 * the values that matter into a Sight and calls ShowFloor only if they differ from the last ones,
 * so the screen keeps no auction state of its own. The button handlers change the floor or the
 * speed, and the result comes back by the same path. Hints the player hasn't read lie over the
 * screen and hold the auction paused; hiding the screen pauses it too. The controller has to exist
 * as long as this screen is shown.
 */
#include "modes/auctionhall/AuctionHUD.h"

#include "data/saves/CachedData.h"
#include "data/tables/Countries.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionPauseView.h"
#include "modes/auctionhall/AuctionRow.h"
#include "modes/auctionhall/TapPrompt.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/Lineup.h"
#include "ui/SceneParts.h"
#include "ui/animation/TransitionEffects.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using namespace AuctionManager;
using Stage = AuctionFloor::Stage;

REFLECT(AuctionHUD)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Shade);
    FIELD(m_Pool);
    FIELD(m_PoolName);
    FIELD(m_Purse);
    FIELD(m_BalanceText);
    FIELD(m_Hub);
    FIELD(m_PlayerInfoPanel);
    FIELD(m_PlayerImage);
    FIELD(m_PlayerNameText);
    FIELD(m_Category);
    FIELD(m_BatsmanType);
    FIELD(m_BasePriceAmountText);
    FIELD(m_Batting);
    FIELD(m_Bowling);
    FIELD(m_Fielding);
    FIELD(m_Country);
    FIELD(m_Figures);
    FIELD(m_Profile);
    FIELD(m_ProfileFigures);
    FIELD(m_CurrentBidPanel);
    FIELD(m_CurrentBidText);
    FIELD(m_AmountText);
    FIELD(m_BidBy);
    FIELD(m_RTMPanel);
    FIELD(m_RtmTeam);
    FIELD(m_PlayerSoldPanel);
    FIELD(m_SoldTitle);
    FIELD(m_SoldText);
    FIELD(m_Buyer);
    FIELD(m_RTMPanelYesNo);
    FIELD(m_RtmTime);
    FIELD(m_BidButton);
    FIELD(m_BidAmount);
    FIELD(m_LastCall);
    FIELD(m_SkipButton);
    FIELD(m_SkipButtonIntro);
    FIELD(m_FastButton);
    FIELD(m_PlayButton);
    FIELD(m_LoadingPanel);
    FIELD(m_LoadingText);
    FIELD(m_Transition);
    FIELD(m_Tutorial);
    FIELD(m_TutorialText);
    FIELD(m_TutorialPrompt);
    // Nothing in the class calls these handlers itself. They are listed so that they can be
    // reached by reflection, and a new one needs its entry here as well.
    METHOD(OnBid);
    METHOD(OnSkip);
    METHOD(OnUseCard);
    METHOD(OnDeclineCard);
    METHOD(OnChangeSpeed);
    METHOD(OnSkipIntro);
    METHOD(OnTutorialRead);
}

namespace
{
// One hint. The value saved under the key is 0 until the page has been read, and 1 from then on.
struct TutorialPage
{
    const char* key;
    const char* text;
};
constexpr TutorialPage TutorialPages[]{
    { "Auc_Tut_IGM_1", "Eight teams bid for 220 players. Those who go unsold get a second chance." },
    { "Auc_Tut_IGM_2", "Press BID to offer the next amount. The highest bid wins when the hammer falls. SKIP ends your "
                       "bidding: the others go on without you." },
    { "Auc_Tut_IGM_3", "You need 18 players or more: a wicket-keeper, and seven who bowl. Mind your purse." },
};

// Pages are shown in the order of the array. If the first key holds 1 and the others 0, this
// returns the second page; if all hold 1, it returns null.
const TutorialPage* FindUnreadPage()
{
    const auto page =
        std::ranges::find_if(TutorialPages, [](const TutorialPage& each) { return CachedData::Get<int>(each.key) == 0; });
    return page == std::end(TutorialPages) ? nullptr : page;
}
}

void AuctionHUD::OnShow()
{
    Ui::Get().focus.BeginAt(m_BidButton.Get()->Get<Control>());
    ShowTutorial();
    // Drawn at once, because OnUpdate may find the same values as before the screen was hidden,
    // and would then draw nothing.
    ShowFloor();
}

void AuctionHUD::OnHide()
{
    Ui::Get().focus.BeginAt(nullptr);
    // Whatever screen comes next, the bidding waits. It goes on when OnShow calls ShowTutorial,
    // unless a hint is still unread.
    AuctionController::Instance()->setGamePaused(true);
}

void AuctionHUD::FadeShade(float alpha)
{
    constexpr float Seconds = 0.2f;

    OpacityGroup& shade = *m_Shade.Get();
    // A fade that is still running is stopped first, or two of them would set the same opacity in
    // turn. The new one starts from the opacity reached so far, so the shade doesn't jump.
    Tweens::Get().StopGroup(&shade);
    Tweens::Get().Start({ shade, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, alpha, Seconds, { .group = &shade } });
}

void AuctionHUD::OnUpdate()
{
    // The pause screen replaces this one, so nothing more is read or drawn in this frame.
    if (Input::Get().GetWentDown(PadButton::Start))
        return OnClickBack();
    const AuctionController& auction = *AuctionController::Instance();
    const AuctionFloor&      floor   = AuctionController::Instance()->GetFloor();
    const AuctionBook&       book    = floor.GetBook();
    // The seconds are cut to whole numbers, so the countdown causes one redraw a second: 4.9 and
    // 4.1 are both 4, and only 3.9 differs. A value that ShowFloor displays has to be part of
    // Sight, or change together with one that is; otherwise the screen shows it late.
    const Sight              sight{ .stage      = floor.GetStage(),
                                    .player     = floor.GetPlayer(),
                                    .bidder     = floor.GetHighestBidder(),
                                    .bid        = book.GetNextBid(),
                                    .balance    = book.getWalletBalance(book.GetUserTeam()),
                                    .rtmTeam    = floor.GetRtmTeam(),
                                    .rtmSeconds = static_cast<int>(floor.GetRtmSeconds()),
                                    .canBid     = floor.GetCanUserBid(),
                                    .isLastCall = floor.GetIsLastCall(),
                                    .isAsked    = floor.GetIsUserAsked(),
                                    .isFast     = auction.GetIsFast() };
    // Has to come before the exchange below, which overwrites the last stage. The effect begins
    // once, in the first frame of the stage.
    if (sight.stage == Stage::Transition && m_Shown.stage != Stage::Transition)
        m_Transition.Get()->OnTransitionBegin();
    if (std::exchange(m_Shown, sight) != sight)
        ShowFloor();
}

// AuctionController asks this before it opens the list of a pool, so that the hints aren't covered
// by it.
bool AuctionHUD::GetHasTutorial()
{
    return FindUnreadPage() != nullptr;
}

void AuctionHUD::OnClickBack()
{
    GetStateMachine()->SwitchState<AuctionPauseView>();
}

// Shows the first unread page, or takes the panel away if none is left. The pause follows from the
// same check, so the auction starts moving with the last page gone.
void AuctionHUD::ShowTutorial()
{
    const TutorialPage* page = FindUnreadPage();
    SetShown(m_Tutorial, page != nullptr);
    if (page)
    {
        SetWords(m_TutorialText, page->text);
        m_TutorialPrompt.Get()->Restart();
    }
    AuctionController::Instance()->setGamePaused(page != nullptr);
}

void AuctionHUD::OnTutorialRead()
{
    // Taps don't count until the prompt has appeared. Since each page restarts the prompt, a quick
    // double tap can't carry the player past a page he hasn't seen.
    if (!m_TutorialPrompt.Get()->GetIsShown())
        return;
    // The page is marked before ShowTutorial searches again; otherwise the same one would come
    // back.
    if (const TutorialPage* page = FindUnreadPage())
        CachedData::Set(page->key, 1);
    ShowTutorial();
}

// Sets each part from the floor's present state and doesn't rely on what was shown before, so it
// may be called at any time while the screen is open.
void AuctionHUD::ShowFloor()
{
    const AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    const AuctionBook&  book  = floor.GetBook();
    const Stage         stage = floor.GetStage();
    // The player's sale is over, with or without a buyer. The result panel then takes the place of
    // the current bid.
    const bool          isOut = stage == Stage::Sold || stage == Stage::Unsold || stage == Stage::RtmUsed;

    SetShown(m_Pool, stage != Stage::Intro);
    SetWords(m_PoolName, book.getPoolName());
    SetWords(m_BalanceText, "BAL: " + GetPriceText(book.getWalletBalance(book.GetUserTeam())));
    // The intro and the end of each sale have the screen to themselves.
    for (const Handle<GameObject>& door : { m_Purse, m_Hub })
        SetShown(door, stage == Stage::Announcing || stage == Stage::Bidding);

    // Without a player the id is -1, and ShowPlayer must not be called with it. In the other
    // stages the panel is hidden even if the floor still has a player.
    const bool hasPlayer = floor.GetPlayer() != -1 &&
                           (stage == Stage::Announcing || stage == Stage::Bidding || isOut || stage == Stage::RtmQuestion);
    SetShown(m_PlayerInfoPanel, hasPlayer);
    // The profile is shown while the auctioneer speaks, when there is time to read it.
    SetShown(m_Profile, stage == Stage::Announcing);
    // The opposite of the line before: either the full profile or the short figures are visible.
    SetShown(m_Figures, stage != Stage::Announcing);
    SetShown(m_CurrentBidPanel, hasPlayer && !isOut);
    if (hasPlayer)
        ShowPlayer(book, floor.GetPlayer());

    const int bidder = floor.GetHighestBidder();
    // As long as nobody has bid, the bidder is -1. The amount is then labelled as the base price,
    // and the sign of the bidder is hidden.
    SetWords(m_CurrentBidText, bidder == -1 ? "BASE PRICE" : "CURRENT BID");
    SetWords(m_AmountText, GetPriceText(book.GetCurrentBid()));
    m_BidBy.Get()->GetGameObject().SetActive(bidder != -1);
    if (bidder != -1)
        m_BidBy.Get()->Show(bidder);

    // Not for a team that can't pay the next bid: it has lost its card for this player.
    SetShown(m_RTMPanel, stage == Stage::Bidding && floor.GetRtmTeam() != -1);
    if (floor.GetRtmTeam() != -1)
        m_RtmTeam.Get()->Show(floor.GetRtmTeam());
    SetShown(m_RTMPanelYesNo, floor.GetIsUserAsked());
    SetWords(m_RtmTime, std::to_string(static_cast<int>(floor.GetRtmSeconds())));

    SetShown(m_PlayerSoldPanel, isOut);
    if (isOut)
        ShowResult(floor);

    SetShown(m_BidButton, floor.GetCanUserBid());
    // Only while the player is announced or bid for. In other stages the keys must be free for
    // other buttons, such as the answers to the question about the card.
    if (stage == Stage::Announcing || stage == Stage::Bidding)
        FocusBid(floor.GetPlayer());
    SetWords(m_BidAmount, GetPriceText(book.GetNextBid()));
    SetShown(m_LastCall, floor.GetIsLastCall());
    SetShown(m_SkipButton, stage == Stage::Bidding);
    SetShown(m_SkipButtonIntro, stage == Stage::Intro);
    const bool isFast = AuctionController::Instance()->GetIsFast();
    // After the intro exactly one of the two is visible: m_FastButton at normal speed,
    // m_PlayButton at fast speed.
    SetShown(m_FastButton, stage != Stage::Intro && !isFast);
    SetShown(m_PlayButton, stage != Stage::Intro && isFast);

    SetShown(m_LoadingPanel, stage == Stage::SkippingPool || stage == Stage::Finishing);
    SetWords(m_LoadingText, book.getPoolName());
}

// Keys begin on BID with each player, also before it is shown. While a rival bids it is gone, and they must neither press another
// button nor lose their way back; somebody who has gone to SKIP stays there.
void AuctionHUD::FocusBid(int player)
{
    const Control* now = Ui::Get().focus.Get();
    // The exchange stands first, so the player is remembered whichever condition applies. Apart
    // from a new player, the focus moves only if no control has it, or if the one that has it is
    // hidden or disabled.
    if (std::exchange(m_FocusedPlayer, player) != player || !now || !now->GetIsActiveAndEnabled())
        Ui::Get().focus.SetAlone(m_BidButton.Get()->Get<Control>());
}

void AuctionHUD::ShowPlayer(const AuctionBook& book, int id)
{
    // The id has to be one from the book, as the result is used without a check.
    const PlayerInAuction& player = *book.GetPlayer(id);
    const int              nation = Countries::Instance().GetTeam(player.Nationality);
    // The portrait is shown for the team in RTM_TeamID if there is one. With 3 it is team 3; with
    // -1 it is the player's national team.
    m_PlayerImage.Get()->Show(player, player.RTM_TeamID != -1 ? player.RTM_TeamID : nation);
    m_PlayerNameText.Get()->SetPlainText(player.Name);
    m_Country.Get()->Show(nation);
    SetWords(m_Category, GetCategoryName(player.category));
    SetWords(m_BatsmanType, GetBatsmanTypeName(player.BatsmanType));
    SetWords(m_BasePriceAmountText, GetPriceText(player.basePrice));
    SetWords(m_Batting, std::to_string(GetBattingRating(player)));
    SetWords(m_Bowling, std::to_string(GetBowlingRating(player)));
    SetWords(m_Fielding, std::to_string(player.FieldingRating));

    // The order has to match that of the texts in m_ProfileFigures. There are six values, so the
    // list may hold six texts at most.
    const int figures[] = { player.BattingTiming, player.BattingTechnique, player.BattingAggression,
                            player.BowlingSkill,  player.BowlingMovement,  player.FieldingRating };
    for (std::size_t i = 0; i < m_ProfileFigures.size(); ++i)
        SetWords(m_ProfileFigures[i], std::to_string(figures[i]));
}

void AuctionHUD::ShowResult(const AuctionFloor& floor)
{
    const AuctionBook& book   = floor.GetBook();
    const std::string  winner = GetTeamTitle(floor.GetHighestBidder());
    // Also switches the sign on again after an unsold player, for whom it was hidden.
    m_Buyer.Get()->GetGameObject().SetActive(floor.GetStage() != Stage::Unsold);
    if (floor.GetStage() == Stage::Unsold)
    {
        SetWords(m_SoldTitle, "UNSOLD");
        // Cleared, so that the buyer of an earlier player doesn't stay on the panel.
        SetWords(m_SoldText, "");
        return;
    }
    m_Buyer.Get()->Show(floor.GetHighestBidder());
    SetWords(m_SoldTitle, GetPriceText(book.GetCurrentBid()));
    // With a used card the highest bidder is named as the team that used it, so both cases read
    // the same value and only the words differ.
    SetWords(m_SoldText, (floor.GetStage() == Stage::RtmUsed ? "RTM EXERCISED BY\n" : "SOLD TO\n") + winner);
}

void AuctionHUD::OnBid()
{
    AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    // Two quick taps can reach the button before it disappears.
    if (!floor.GetCanUserBid())
        return;
    // The button may be visible although the bid isn't allowed, for example by the rules for the
    // squad. The next bid is checked first, and a refusal is told to the player instead of
    // changing the floor.
    const CannotBidReason refusal = floor.GetBook().canUserBid(floor.GetPlayer(), floor.GetBook().GetNextBid());
    if (refusal == CannotBidReason::kNone)
        floor.setBidByUser();
    else
        GameManager::Instance()->showToastWithLongLength(AuctionFloor::GetRefusal(refusal));
}

void AuctionHUD::OnSkip()
{
    AuctionController::Instance()->GetFloor().SkipPlayer();
}

void AuctionHUD::OnUseCard()
{
    AuctionController::Instance()->GetFloor().RtmByUser();
}

void AuctionHUD::OnDeclineCard()
{
    AuctionController::Instance()->GetFloor().RtmRejectByUser();
}

void AuctionHUD::OnChangeSpeed()
{
    AuctionController& auction = *AuctionController::Instance();
    // The controller keeps the speed, and it falls back to normal when the next player is
    // announced. So the new value is read from there and not stored here.
    auction.enableFastSpeedGamePlay(!auction.GetIsFast());
    // The button of the other speed takes this one's place, also for keys: they would go on to BID.
    ShowFloor();
    // Comes after ShowFloor, because the button that gets the focus was hidden until then.
    Ui::Get().focus.Set((auction.GetIsFast() ? m_PlayButton : m_FastButton).Get()->Get<Control>());
}

void AuctionHUD::OnSkipIntro()
{
    AuctionController::Instance()->GetFloor().skipIntro();
}
