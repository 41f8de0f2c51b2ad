/*
 * Draws the players' cards with their turn time, and a chat message beside or below them. Callers
 * fill each card and switch it between running time and waiting; the panel itself only counts the
 * active cards, moves their strip and animates the message. The order within a frame matters: the
 * card count and the strip's movement are updated first, because the message uses both to decide
 * whether it has room.
 */
#include "online/match/turns/MPTimerPanel.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/turns/Countdown.h"
#include "online/match/turns/TurnRing.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "presentation/scoreboard/PlayerFace.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(MPTimerCard)
{
    FIELD(m_PlayerNameText);
    FIELD(m_CountDownText);
    FIELD(m_PlayerIcon);
    FIELD(m_Slider);
}

REFLECT(Orvel::UI::MPTimerPanel)
{
    Base<AbstractResuableUI>();
    FIELD(m_Cards);
    FIELD(m_Strip);
    FIELD(m_Message);
    FIELD(m_MessageSender);
    FIELD(m_MessageWords);
    FIELD(m_Beside);
    FIELD(m_Below);
    FIELD(m_BelowTitle);
    FIELD(m_AboveInChoice);
    FIELD(m_OnScoreCard);
}

namespace
{
// The player's card shows the face of his captain, and that of his partner the next leader's. All devices find them themselves.
int FindLeader(const MatchInfo* match, const SeatedPlayer& player)
{
    if (!match)
        return -1;
    const MatchSeats&          seats     = MLManager::Instance().GetSeats();
    const bool                 isOwnSide = seats.GetIsOnOwnSide(player.user);
    // A copy, because the sorting below must not change the order of the players in the match.
    std::vector<PlayerDetails> leaders   = isOwnSide ? match->userPlayerDetails : match->opponentPlayerDetails;
    std::ranges::stable_sort(leaders, {}, &PlayerDetails::CaptainPriority);
    // With priorities 3, 1, 2 the side's home player gets the leader with 1, and his partner the
    // one with 2. If the list is too short, the result is -1, as without a match.
    const std::size_t place = seats.GetHomePlayer(GetSide(player.seat))->user == player.user ? 0 : 1;
    return place < leaders.size() ? leaders[place].ID : -1;
}
}

std::vector<SeatedPlayer> ListCardOwners()
{
    const MatchSeats&         seats   = MLManager::Instance().GetSeats();
    std::vector<SeatedPlayer> players = seats.GetPlayers();
    // The partition is stable, so seat order remains within each side: from A, B, C, D with A and
    // C on the own side comes A, C, B, D. Two players in an unranked match keep their seat order,
    // which is the same on all devices.
    if (players.size() > 2 || GetIsRankedMatch(GameManager::Instance()->GetMatchType()))
        std::ranges::stable_partition(players,
                                      [&seats](const SeatedPlayer& player) { return seats.GetIsOnOwnSide(player.user); });
    return players;
}

void MPTimerCard::ShowPlayer(const std::string& name, int team, int picture, const Color& color)
{
    m_PlayerNameText.Get()->SetPlainText(Utf8::ToUpper(name));
    m_PlayerIcon.Get()->Show(team, picture);
    m_Slider.Get()->SetColor(color);
}

void MPTimerCard::ShowPlayer(const SeatedPlayer& player, const MatchInfo* match)
{
    const GameManager& game      = *GameManager::Instance();
    const bool         isOwnSide = MLManager::Instance().GetSeats().GetIsOnOwnSide(player.user);
    const int          team      = isOwnSide ? game.GetMatchEntry().userTeam : game.GetMatchEntry().opponentTeam;
    ShowPlayer(player.name, team, FindLeader(match, player), GetTeamColor(team).value_or(Color()));
}

void MPTimerCard::ShowTime(const Countdown& time, bool fills)
{
    GetGameObject().SetActive(time.GetIsShown());
    if (!time.GetIsShown())
        return;
    // ShowWaiting may have dimmed this card before its player's turn came.
    GetComponent<OpacityGroup>()->SetAlpha(1);
    const int digit = time.GetDigit();
    m_Slider.Get()->SetPart(fills ? 1 - time.GetPart() : time.GetPart());
    // Face and digit share one place. While the digit is -1 the face is visible and the text
    // empty; from 5 down to 0 the number replaces the face.
    m_PlayerIcon.Get()->GetGameObject().SetActive(digit < 0);
    m_CountDownText.Get()->SetPlainText(digit < 0 ? "" : std::to_string(digit));
}

void MPTimerCard::ShowWaiting(bool isInFront)
{
    constexpr float Dimmed = 0.4f;
    GetGameObject().SetActive(true);
    GetComponent<OpacityGroup>()->SetAlpha(isInFront ? 1 : Dimmed);
    m_Slider.Get()->SetPart(0);
    m_PlayerIcon.Get()->GetGameObject().SetActive(true);
    m_CountDownText.Get()->SetPlainText("");
}

namespace Orvel::UI
{
void MPTimerPanel::OnFrame()
{
    constexpr std::ptrdiff_t MostBeside     = 2;  // cards that leave room for the message
    constexpr float          MovesPerSecond = 3;

    const auto cards = std::ranges::count_if(
        m_Cards, [](const Handle<MPTimerCard>& card) { return card.Get()->GetGameObject().GetIsActive(); });
    m_IsFull = cards > MostBeside;
    // Unscaled time keeps the cards moving when game time is slowed or stopped. The full way from
    // 0 to 1 takes a third of a second.
    m_Move   = MoveTowards(m_Move, m_MovesTo, MovesPerSecond * Clock::Get().GetUnscaledFrameSeconds());
    Place();
    UpdateMessage();
}

void MPTimerPanel::ShowMessage(const std::string& sender, const std::string& message, bool isForTeam)
{
    constexpr Color ForAll{ 1, 0.773f, 0.239f, 1 }, ForTeam{ 0.129f, 0.8f, 0.871f, 1 };

    m_MessageSender.Get()->SetColor(isForTeam ? ForTeam : ForAll);
    m_MessageSender.Get()->SetPlainText(Utf8::ToUpper(sender));
    m_MessageWords.Get()->SetPlainText(message);
    // A new message replaces the current one and starts its animation again from the beginning.
    m_MessageAt = Clock::Get().GetRealSeconds();
}

// It opens, stays, closes and fades. Four cards have no room beside them: during play it lies below them, and elsewhere it waits.
void MPTimerPanel::UpdateMessage()
{
    constexpr float ClosedWidth = 40, OpenWidth = 440;
    constexpr float SecondsToOpen = 1, ClosesAt = 5, SecondsToClose = 0.5f, FadesAt = 5.3f, SecondsToFade = 0.2f;

    const bool hasRoom = !m_IsFull || (m_Move == 0 && !m_IsOnScoreCard);
    // Moving the start along with the clock freezes the message's age. One that was visible for 2
    // seconds goes on from there when room returns, instead of running out unseen.
    if (!hasRoom)
        m_MessageAt += Clock::Get().GetUnscaledFrameSeconds();
    // The subtraction is done in double, since real time grows large and a float would lose the
    // fractions that the animation needs.
    const auto seconds = static_cast<float>(Clock::Get().GetRealSeconds() - m_MessageAt);
    const bool isShown = hasRoom && seconds < FadesAt + SecondsToFade;
    SetShown(m_Message, isShown);
    if (!isShown)
        return;
    // At 5.25 seconds half of the closing is done, so the width is 240, midway between 40 and 440.
    // Fading starts at 5.3, before the closing ends, and both finish at 5.5.
    const float open   = seconds < ClosesAt ? Apply(Ease::OutBounce, Clamp01(seconds / SecondsToOpen))
                                            : 1 - Clamp01((seconds - ClosesAt) / SecondsToClose);
    UiRect&     bubble = UiRect::Of(*m_Message.Get());
    bubble.SetIsFree(m_IsFull);
    bubble.SetSize({ std::lerp(ClosedWidth, OpenWidth, open), bubble.GetSize().y });
    m_Message.Get()->Get<OpacityGroup>()->SetAlpha(1 - Clamp01((seconds - FadesAt) / SecondsToFade));
}

void MPTimerPanel::Place()
{
    UiRect& strip = UiRect::Of(*m_Strip.Get());
    if (m_IsOnScoreCard)
    {
        strip.SetAnchors({ 1, 1 }, { 1, 1 });
        strip.SetPivot({ 1, 1 });
        // The offset is stored as a distance inwards from the corner, so it is negated to point
        // left and down.
        return strip.SetPosition(-m_OnScoreCard);
    }
    // Anchor and pivot travel together: at 0 the strip's top edge hangs from the top of the
    // canvas, at 1 its bottom edge stands on the bottom. The offset below blends in the same
    // proportion, so the strip glides between the two places without a jump.
    strip.SetAnchors({ 0, 1 - m_Move }, { 0, 1 - m_Move });
    strip.SetPivot({ 0, 1 - m_Move });
    const float below = GamePlayController::Instance() ? m_Below : m_BelowTitle;
    strip.SetPosition({ m_Beside, m_AboveInChoice * m_Move - below * (1 - m_Move) });
}
}
