#include "modes/tourmenu/TourHomeMenu.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/sound/SoundManager.h"
#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tourmenu/SeriesTally.h"
#include "modes/tourmenu/TourBanner.h"
#include "modes/tourmenu/TourPlaying16Selection.h"
#include "modes/tourmenu/TourResult.h"
#include "modes/tournamentmenu/NextFixture.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "setup/options/Grounds.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(TourHomeMenu)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TourDetailText);
    FIELD(m_Banner);
    FIELD(m_StageText);
    FIELD(m_GroundText);
    FIELD(m_PlayLabel);
    FIELD(m_Series);
    FIELD(m_Slider);
    FIELD(m_Percentage);
    METHOD(OnPlay);
}

namespace
{
bool GetNeedsSquad()
{
    return !TournamentFactory::GetIsFinished(GetShownRun()) &&
           TourManager::Instance().GetTour().Get(GetCurrentMatchFormate()).squad.empty();
}
}

void TourHomeMenu::OnShow()
{
    const _Tour_Prefs& tour = TourManager::Instance().GetTour();
    Tournaments::Instance().startTournament(MakeTourFixtures(tour));
    SetWords(m_TourDetailText, GetTourTitle(TourManager::Instance().GetTour()));
    m_Banner.Get()->Show(tour);
    for (const SeriesSequence format : AllSeries)
        m_Series[static_cast<std::size_t>(format)].Get()->Show(tour, GetShownRun(), format);
    ShowNextMatch();
    ShowProgress();
    SoundManager::Instance().PlayMainMenuSound();
    hasStadiumsRequired();
}

void TourHomeMenu::OnRevealAnimationFinish()
{
    if (TournamentFactory::GetIsFinished(GetShownRun()))
    {
        // A player who has claimed his prize may look around here.
        if (!Tournaments::Instance().GetCurrent().duePrize.empty())
            GetStateMachine()->SwitchState<TourResult>();
    }
    else if (GetNeedsSquad() && std::exchange(m_AskedForSquad, GetCurrentMatchFormate()) != GetCurrentMatchFormate())
        GetStateMachine()->SwitchState<TourPlaying16Selection>();
}

void TourHomeMenu::ShowNextMatch()
{
    const TournamentPrefs&           run  = GetShownRun();
    const GameManager&               game = *GameManager::Instance();
    const std::optional<std::size_t> next = TournamentFactory::FindUserFixture(run);
    SetWords(m_PlayLabel, !next                                                                                ? "RESULT"
                          : game.GetMatchEntry().isMatchActive && run.activeFixture == static_cast<int>(*next) ? "RESUME"
                                                                                                               : "PLAY");
    if (!next)
    {
        SetWords(m_StageText, "TOUR COMPLETED");
        return SetWords(m_GroundText, "");
    }

    const _Tour_Prefs&   tour   = TourManager::Instance().GetTour();
    const SeriesSequence format = GetCurrentMatchFormate();
    const int            match  = TournamentFactory::GetTeamRecord(run, run.userTeam, GetMatchCategory(format)).played;
    SetWords(m_StageText, GetMatchTitle(format, match));
    const auto ground = static_cast<StadiumTags>(TournamentFactory::GetGround(run, *next));
    SetWords(m_GroundText, WithName("{}, ", GetGroundCity(ground)) + GetMatchDate(tour, format, match));
}

void TourHomeMenu::ShowProgress()
{
    const TournamentPrefs& run    = GetShownRun();
    const int              played = TournamentFactory::GetTeamRecord(run, run.userTeam).played;
    const float            share  = static_cast<float>(played) / static_cast<float>(run.fixtures.size());
    m_Slider.Get()->SetFillAmount(share);
    SetWords(m_Percentage, fmt::format("{:.1f} %", share * 100));
}

void TourHomeMenu::OnPlay()
{
    if (TournamentFactory::GetIsFinished(GetShownRun()))
        GetStateMachine()->SwitchState<TourResult>();
    else if (GetNeedsSquad())
        GetStateMachine()->SwitchState<TourPlaying16Selection>();
    else
        PlayNextFixture(*TournamentStateManager::Instance());
}

void TourHomeMenu::OnClickBack()
{
    TournamentStateManager::Instance()->AskToLeave();
}
