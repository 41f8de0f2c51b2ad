#include "presentation/reviews/UIDRSSelection.h"

#include "core/sound/SoundManager.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/UIPauseInterruptPopup.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(UIDRSSelection)
{
    FIELD(m_PanelDRSReplay);
    FIELD(m_Choices);
    FIELD(m_Flag);
    FIELD(m_TeamNameText);
    FIELD(m_ReviewRemain);
    FIELD(m_TimerText);
    FIELD(m_TimerBar);
    FIELD(m_ReviewMark);
    FIELD(m_DrsTeamName);
    FIELD(m_PanelDRSInDetailReview);
    FIELD(m_Findings);
    FIELD(m_baseImage);
    FIELD(m_ReviewResult);
    FIELD(m_ReviewResultText);
    FIELD(m_EdgeReviewRetainedColor);
    FIELD(m_EdgeReviewLostColor);
    FIELD(m_UmpireCallColor);
    METHOD(OnTake);
    METHOD(OnCancel);
}

namespace
{
constexpr float RowPopScale = 1.2f, RowPopSeconds = 0.18f;

// A player who is still skipping the umpire's signal mustn't decline the review by accident.
constexpr float ReadSeconds = 1;

std::string_view DescribeLine(TrackedLine line)
{
    return line == TrackedLine::InLine ? "IN LINE" : line == TrackedLine::OutsideOff ? "OUTSIDE OFF" : "OUTSIDE LEG";
}
}

void UIDRSSelection::ShowOffer(int team, int reviewsLeft, bool isPlayersChoice)
{
    ShowCrest(m_Flag, team);
    SetWords(m_TeamNameText, GetTeamAbbreviation(team));
    SetWords(m_ReviewRemain, fmt::format("REVIEWS REMAINING: {}", reviewsLeft));
    SetShown(m_Choices, isPlayersChoice);
    SetShown(m_PanelDRSReplay, true);
    m_SecondsOffered = 0;
    Ui::Get().focus.SetTakesKeys(false);  // each choice has its own key
}

void UIDRSSelection::ShowSecondsLeft(float seconds, float part)
{
    SetWords(m_TimerText, fmt::format("{:.0f} Sec.", seconds));
    m_TimerBar.Get()->SetFillAmount(part);
}

bool UIDRSSelection::GetIsOfferShown() const
{
    return m_PanelDRSReplay.Get()->GetIsActive();
}

void UIDRSSelection::ShowReviewMark(int team)
{
    m_DrsTeamName.Get()->SetPlainText(GetTeamTitle(team));
    SetShown(m_ReviewMark, true);
}

void UIDRSSelection::ShowOriginalCall(bool isOut)
{
    SetShown(m_PanelDRSInDetailReview, true);
    UpdateDetailReviewUI("ON-FIELD CALL", isOut ? "OUT" : "NOT OUT", isOut ? m_EdgeReviewLostColor : m_EdgeReviewRetainedColor);
}

void UIDRSSelection::ShowPitching(TrackedLine line)
{
    UpdateDetailReviewUI("PITCHING", DescribeLine(line),
                         line == TrackedLine::OutsideLeg ? m_EdgeReviewRetainedColor : m_EdgeReviewLostColor);
    SoundManager::Instance().PlayEventSound(line == TrackedLine::InLine ? SoundEventID::DRS_PitchInLine
                                                                        : SoundEventID::DRS_PitchOutSide);
}

void UIDRSSelection::ShowImpact(TrackedLine line)
{
    const bool isInLine = line == TrackedLine::InLine;
    UpdateDetailReviewUI("IMPACT", DescribeLine(line), isInLine ? m_EdgeReviewLostColor : m_EdgeReviewRetainedColor);
    SoundManager::Instance().PlayEventSound(isInLine ? SoundEventID::DRS_ImpactInLine : SoundEventID::DRS_ImpactOutSide);
}

void UIDRSSelection::ShowWickets(TrackedWickets wickets)
{
    if (wickets == TrackedWickets::UmpiresCall)
        return UpdateDetailReviewUI("KEY_REVIEW_WICKETS", "UMPIRE'S CALL", m_UmpireCallColor);
    const bool             isHitting = wickets == TrackedWickets::Hitting;
    const std::string_view finding   = isHitting ? "HITTING" : "NOT HITTING";
    UpdateDetailReviewUI("KEY_REVIEW_WICKETS", finding, isHitting ? m_EdgeReviewLostColor : m_EdgeReviewRetainedColor);
    CommentaryManager::Instance().PlayCommentaryDRS({ finding });
}

void UIDRSSelection::UpdateDetailReviewUI(std::string_view heading, std::string_view finding, Color color)
{
    GameObject& row = *m_Findings.at(m_iCurrentDRSState++).Get();
    row.FindBelow("Heading")->Get<Text>()->SetTerm(heading);
    row.FindBelow("Finding")->Get<Text>()->SetText(finding);
    row.FindBelow("Plate")->Get<Image>()->SetColor(color);
    row.GetTransform().SetLocalScale(Vector3(RowPopScale));
    row.SetActive(true);
    m_baseImage.Get()->SetFillAmount(static_cast<float>(m_iCurrentDRSState) / static_cast<float>(m_Findings.size()));
}

void UIDRSSelection::ShowResult(bool isRetained)
{
    SetWords(m_ReviewResultText, isRetained ? "REVIEW RETAINED" : "REVIEW LOST");
    m_ReviewResult.Get()->SetColor(isRetained ? m_EdgeReviewRetainedColor : m_EdgeReviewLostColor);
    m_ReviewResult.Get()->GetGameObject().SetActive(true);
}

void UIDRSSelection::Hide()
{
    for (const Handle<GameObject>& part : { m_PanelDRSReplay, m_ReviewMark, m_PanelDRSInDetailReview })
        SetShown(part, false);
    for (const Handle<GameObject>& row : m_Findings)
        SetShown(row, false);
    m_ReviewResult.Get()->GetGameObject().SetActive(false);
    m_iCurrentDRSState = 0;
}

void UIDRSSelection::OnFrame()
{
    const float shrink = (RowPopScale - 1) * Clock::Get().GetUnscaledFrameSeconds() / RowPopSeconds;
    for (std::size_t row = 0; row < m_iCurrentDRSState; ++row)
    {
        Transform& place = m_Findings[row].Get()->GetTransform();
        place.SetLocalScale(Vector3(MoveTowards(place.GetLocalScale().x, 1, shrink)));
    }

    if (!m_Choices.Get()->GetIsActiveInScene() || UIPauseInterruptPopup::GetIsOpen())
        return;
    m_SecondsOffered += Clock::Get().GetUnscaledFrameSeconds();
    if (m_SecondsOffered < ReactionSeconds)
        return;  // on a gamepad the same buttons call the runs, and a hasty dive would cost a review
    const Input& input = Input::Get();
    if (input.GetWentDown(Key::R) || input.GetWentDown(PadButton::Y))
        OnTake();
    else if (input.GetWentDown(Key::C) || input.GetWentDown(PadButton::X))
        OnCancel();
    // These keys skip everything between two balls, so here they decline
    else if (input.GetConfirmWentDown() && m_SecondsOffered > ReadSeconds)
        OnCancel();
}
