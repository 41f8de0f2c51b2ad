#include "modes/challenges/ChallengeButtonsView.h"

#include "core/sound/SoundManager.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Figure.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "modes/challenges/ChallengeCanvasController.h"
#include "modes/challenges/ChallengeProgress.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/TierListScreen.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>
#include <numeric>

REFLECT(ChallengeButton)
{
    FIELD(m_LevelNoText);
    FIELD(m_Button);
    FIELD(m_LockObject);
    FIELD(m_TrophyRoot);
    FIELD(m_Stars);
    FIELD(m_StarsRoot);
    FIELD(m_Milestone);
    FIELD(m_MilestoneText);
    METHOD(OnClick);
}

REFLECT(ChallengeButtonsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Buttons);
    FIELD(m_Way);
    FIELD(m_PlayerMarker);
    FIELD(m_FlyingStar);
    FIELD(m_StarTarget);
    FIELD(m_TierText);
}

namespace
{
const Vector2 MarkerAbove{ 0, 96 };  // the stop on which it stands

void AddStroke(std::vector<CanvasVertex>& corners, Vector2 from, Vector2 to, float width, Color color)
{
    const Vector2 along = to - from;
    if (glm::length(along) < 1)
        return;
    const Vector2 side = Vector2{ -along.y, along.x } * (width / 2 / glm::length(along));
    for (const Vector2 corner : { from - side, from + side, to + side, from - side, to + side, to - side })
        corners.push_back({ corner, { 0, 0 }, color });
}
}

void ChallengeButton::SetButton(const ChallengeData& challenge, bool isLocked, int stars)
{
    m_ChallengeNo = challenge.ChallengeNo;
    SetWords(m_LevelNoText, std::to_string(m_ChallengeNo));
    SetShown(m_LockObject, isLocked);
    SetShown(m_TrophyRoot, !isLocked);
    SetShown(m_StarsRoot, !isLocked);
    for (std::size_t i = 0; i < m_Stars.size(); ++i)
        SetShown(m_Stars[i], static_cast<int>(i) < stars);
    m_Button.Get()->SetIsInteractable(!isLocked);
    SetShown(m_Milestone, challenge.MilestoneRewards > 0 && stars == 0);
    SetWords(m_MilestoneText, fmt::format("{} TICKETS", challenge.MilestoneRewards));
}

Vector2 ChallengeButton::GetPlace()
{
    return UiRect::Of(GetGameObject()).GetPosition();
}

void ChallengeButton::OnClick()
{
    ChallengeCanvasController::Instance()->OpenChallenge(m_ChallengeNo);
}

void ChallengeButtonsView::OnShow()
{
    FillButtons();
    SetPlayerMarker();
}

void ChallengeButtonsView::OnHide()
{
    StopAllRoutines();
    m_FlyingStar.Get()->GetGameObject().SetActive(false);
}

void ChallengeButtonsView::OnClickBack()
{
    GetStateMachine()->SwitchState<TierListScreen>();
}

void ChallengeButtonsView::FillButtons()
{
    const GameDataReader&    tables = GameDataReader::Instance();
    const UserChallengePrefs prefs  = LoadChallengePrefs();
    const int                tier   = ChallengeCanvasController::Instance()->GetTier();
    const TierData*          row    = tables.GetChallengeTierData(tier);
    if (!row)
        return;
    ChallengeCanvasController::ShowHeader(GetGameObject(), tier);
    SetWords(m_TierText, row->tierDesc);
    for (int place = 0; place < std::ssize(m_Buttons); ++place)
    {
        ChallengeButton&     button    = *m_Buttons[static_cast<std::size_t>(place)].Get();
        const int            number    = row->challengeStartNo + place;
        const ChallengeData* challenge = number <= row->challengeEndNo ? tables.GetChallengeDataWithNumber(number) : nullptr;
        button.GetGameObject().SetActive(challenge != nullptr);
        if (challenge)
            button.SetButton(*challenge, number > prefs.maxChallengeReached, prefs.GetStars(number));
    }
}

ChallengeButton* ChallengeButtonsView::FindButton(int challengeNo) const
{
    for (const Handle<ChallengeButton>& button : m_Buttons)
        if (button.Get()->GetGameObject().GetIsActive() && button.Get()->GetChallengeNo() == challengeNo)
            return button.Get();
    return nullptr;
}

// Dots to what is still to come, a whole line as far as he has got.
void ChallengeButtonsView::DrawWay(int reached, Vector2 end)
{
    constexpr float Width = 14, DotLength = 16, DotGap = 18;
    constexpr Color Done{ 1, 0.77f, 0.24f, 1 }, Open{ 1, 1, 1, 0.75f };

    const Vector2             middle = UiRect::Of(m_Way.Get()->GetGameObject()).GetSize() / 2.0f;
    const auto                toWay  = [middle](Vector2 place) { return middle + Vector2{ place.x, -place.y }; };
    std::vector<CanvasVertex> corners;
    for (std::size_t i = 0; i + 1 < m_Buttons.size() && m_Buttons[i + 1].Get()->GetGameObject().GetIsActive(); ++i)
    {
        const Vector2 from = toWay(m_Buttons[i].Get()->GetPlace()), to = toWay(m_Buttons[i + 1].Get()->GetPlace());
        const Vector2 step = glm::normalize(to - from);
        for (float at = 0; at < glm::distance(from, to); at += DotLength + DotGap)
            AddStroke(corners, from + step * at, from + step * (at + DotLength), Width, Open);
        const int number = m_Buttons[i].Get()->GetChallengeNo();
        if (number <= reached)
            AddStroke(corners, from, number == reached ? toWay(end) : to, Width, Done);
    }
    std::vector<std::uint16_t> indices(corners.size());
    std::iota(indices.begin(), indices.end(), std::uint16_t{ 0 });
    m_Way.Get()->Set(std::move(corners), std::move(indices));
}

void ChallengeButtonsView::SetPlayerMarker()
{
    const UserChallengePrefs prefs   = LoadChallengePrefs();
    const int                last    = GameDataReader::Instance().GetNoOfChallenges();
    const int                current = std::min(prefs.currentChallengeNo, last);
    const int                marked  = GetMarkedChallenge();
    ChallengeButton*         from    = FindButton(marked);
    // Once after a win
    if (from && prefs.currentChallengeNo == marked + 1)
    {
        SetMarkedChallenge(0);
        StartRoutine(AnimateProgress(*from, FindButton(marked + 1)));
        return;
    }
    ChallengeButton* stop = FindButton(current);
    m_PlayerMarker.Get()->GetGameObject().SetActive(stop != nullptr);
    if (!stop)
        return DrawWay(current, { 0, 0 });
    m_PlayerMarker.Get()->SetPosition(stop->GetPlace() + MarkerAbove);
    DrawWay(current, stop->GetPlace());
    Ui::Get().focus.Set(stop->GetGameObject().GetBelow<Button>(true));
}

Routine ChallengeButtonsView::AnimateProgress(ChallengeButton& from, ChallengeButton* to)
{
    constexpr float DelaySeconds = 0.2f, WalkSeconds = 1.5f, SecondsToTiers = 0.5f;

    m_PlayerMarker.Get()->GetGameObject().SetActive(true);
    m_PlayerMarker.Get()->SetPosition(from.GetPlace() + MarkerAbove);
    DrawWay(from.GetChallengeNo(), from.GetPlace());
    StartRoutine(ShowStarFlight(from));
    if (!to)
    {
        // The last one of its tier
        co_await RealSeconds(WalkSeconds + SecondsToTiers);
        GetStateMachine()->SwitchState<TierListScreen>();
        co_return;
    }
    const int number = from.GetChallengeNo();
    Tweens::Get().Start([this] { return m_PlayerMarker.Get()->GetPosition(); }, to->GetPlace() + MarkerAbove, WalkSeconds,
                        [this, number](Vector2 place) {
                            m_PlayerMarker.Get()->SetPosition(place);
                            DrawWay(number, place - MarkerAbove);
                        },
                        { .delaySeconds = DelaySeconds, .ease = Ease::OutSine, .target = this });
    co_await RealSeconds(DelaySeconds + WalkSeconds);
    Ui::Get().focus.Set(to->GetGameObject().GetBelow<Button>(true));
}

// One after the other into the counter at the top.
Routine ChallengeButtonsView::ShowStarFlight(ChallengeButton& from)
{
    constexpr float FlightSeconds = 0.55f;

    UiRect& star = *m_FlyingStar.Get();
    for (int i = LoadChallengeProgress(from.GetChallengeNo()).highestStarsScored; i > 0; --i)
    {
        star.SetPosition(from.GetPlace());
        star.GetGameObject().SetActive(true);
        Tweens::Get().Start([&star] { return star.GetPosition(); }, m_StarTarget.Get()->GetPosition(), FlightSeconds,
                            [&star](Vector2 place) { star.SetPosition(place); }, { .ease = Ease::InQuad, .target = &star });
        co_await RealSeconds(FlightSeconds);
        SoundManager::Instance().PlayEventSound(SoundEventID::SFX_Star);
    }
    star.GetGameObject().SetActive(false);
}
