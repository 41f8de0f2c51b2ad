/*
 * Shows a crusade's fixtures as markers on a globe and lets the player step through them, play the
 * next one, see the result or ask for a rematch. OnShow picks two indexes into the run's fixtures,
 * the one to play and the one on display; UpdateDetails then fills the counters and markers, and
 * ShowFixture the panel. Step changes only the index on display. Marker i stands for fixture i
 * throughout, and PlaceMarkers makes the markers follow the globe on every update.
 */
#include "modes/tournamentmenu/TournamentMainMenu_Crusade.h"

#include "core/defines/AdPlacement.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "modes/tournamentmenu/NextFixture.h"
#include "modes/tournamentmenu/RotateGlobe.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/Costs.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(TournamentMainMenu_Crusade)
{
    Base<TournamentHome>();
    FIELD(m_HeaderLabel);
    FIELD(m_Matches);
    FIELD(m_Won);
    FIELD(m_Remaining);
    FIELD(m_Globe);
    FIELD(m_SampleMarker);
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_LevelText);
    FIELD(m_Desc);
    FIELD(m_PlayButton);
    FIELD(m_ResultButton);
    FIELD(m_RematchButton);
    METHOD(Step);
    METHOD(OnRematch);
}

namespace
{
// A tie continues the crusade like a win.
bool GetHasWithstood(const Match& match, int user)
{
    return match.winner == user || match.winner == MATCH_TIE;
}

// Null unless the crusade is won.
const Match* FindBestWin(const TournamentPrefs& run)
{
    return run.tournamentWinner == run.userTeam ? getBestMatchOf(run, run.userTeam) : nullptr;
}
}

void TournamentMainMenu_Crusade::OnShow()
{
    // Has to bear repeated calls: Enter in TournamentStateManager.cpp has already started a new
    // run before this screen opens, and OnRematch comes through here again.
    Tournaments::Instance().startTournament();
    SoundManager::Instance().PlayMainMenuSound();
    const TournamentPrefs& run = GetShownRun();
    m_CurrentMatch             = GetIsFinished(run) ? run.fixtures.size() : FindUserFixture(run).value_or(run.fixtures.size());
    // After the last match, shows the champion's best win, or the defeat that ended the crusade.
    const Match* best   = FindBestWin(run);
    // Index of the first undecided fixture, or the number of fixtures if all are decided. After a
    // defeat in the third match it is 3, so the display falls on index 3 - 1 = 2, the lost match.
    const auto   played = std::ranges::find(run.fixtures, NOT_DECIDED, &Match::winner) - run.fixtures.begin();
    // Subtracting data() requires best to point into this run's own fixtures, not at a copy.
    m_MatchIndex        = m_CurrentMatch < run.fixtures.size() ? m_CurrentMatch
                          : best                               ? static_cast<std::size_t>(best - run.fixtures.data())
                                                               : static_cast<std::size_t>(played) - 1;
    SetWords(m_HeaderLabel, run.name);
    UpdateDetails();
    ShowFixture();
    hasStadiumsRequired();
}

void TournamentMainMenu_Crusade::UpdateDetails()
{
    const TournamentPrefs& run    = GetShownRun();
    const TeamRecord       record = GetTeamRecord(run, run.userTeam);
    SetWords(m_Matches, std::to_string(run.fixtures.size()));
    SetWords(m_Won, std::to_string(record.won));
    // A tie is taken off like a win, while a lost match stays in the count. With 10 fixtures, 4
    // won and 1 tied, 5 remain.
    SetWords(m_Remaining, std::to_string(static_cast<int>(run.fixtures.size()) - record.won - record.tied));

    // Clones only what is lacking, so a later call, as after a rematch, reuses the markers already
    // on the globe.
    while (m_Markers.size() < run.fixtures.size())
        m_Markers.emplace_back(&m_SampleMarker.Get()->Clone(&m_Globe.Get()->GetGameObject()));
    for (std::size_t i = 0; i < m_Markers.size(); ++i)
    {
        GameObject& marker = *m_Markers[i].Get();
        ShowCrest(marker.FindBelow("Crest")->Get<Crest>(), GetOpponent(run.fixtures[i], run.userTeam));
        // Once the run is finished, m_CurrentMatch equals the number of fixtures, so no index
        // matches it and every undecided fixture is locked.
        marker.FindBelow("Lock")->SetActive(i != m_CurrentMatch && run.fixtures[i].winner == NOT_DECIDED);
        marker.FindBelow("Trophy")->SetActive(GetHasWithstood(run.fixtures[i], run.userTeam));
    }
}

void TournamentMainMenu_Crusade::ShowFixture()
{
    const TournamentPrefs& run      = GetShownRun();
    const Match&           match    = run.fixtures[m_MatchIndex];
    const int              opponent = GetOpponent(match, run.userTeam);
    m_UserSign.Get()->Show(run.userTeam);
    m_OpponentSign.Get()->Show(opponent);
    SetWords(m_LevelText, &match == FindBestWin(run) ? "YOUR BEST WIN" : fmt::format("LEVEL {}", m_MatchIndex + 1));
    // The order of the cases matters: a decided match gives its result even in a finished run, so
    // only undecided ones reach the last two texts.
    SetWords(m_Desc, m_MatchIndex == m_CurrentMatch ? "Your next match"
                     : match.winner != NOT_DECIDED  ? GetResultText(match, false)
                     : GetIsFinished(run)           ? "The road ended before it"
                                                    : "Win the matches before it first");
    SetShown(m_PlayButton, m_MatchIndex == m_CurrentMatch);
    SetShown(m_ResultButton, GetIsFinished(run));
    SetShown(m_RematchButton, GetCanRematch(run));
    m_Globe.Get()->rotateGlobeTo(GetCountryTarget(opponent));
    // Changes the order among the globe's children only; m_Markers keeps the order of the
    // fixtures.
    m_Markers[m_MatchIndex].Get()->SetAsLastSibling();
}

void TournamentMainMenu_Crusade::OnUpdate()
{
    PlaceMarkers();
}

void TournamentMainMenu_Crusade::PlaceMarkers()
{
    const TournamentPrefs& run    = GetShownRun();
    // Places on the globe are scaled by half its height less a margin of 16. At a height of 432
    // the radius is 200, and a place of (0.5, 0) lands at (100, 0).
    const float            radius = m_Globe.Get()->GetRect().GetSize().y / 2 - 16;
    for (std::size_t i = 0; i < m_Markers.size(); ++i)
    {
        const std::optional<Vector2> place =
            m_Globe.Get()->FindOnGlobe(GetCountryTarget(GetOpponent(run.fixtures[i], run.userTeam)));
        m_Markers[i].Get()->SetActive(place.has_value());
        if (!place)
            continue;
        UiRect& rect = UiRect::Of(*m_Markers[i].Get());
        rect.SetPosition(*place * radius);
        m_Markers[i].Get()->GetTransform().SetLocalScale(Vector3(i == m_MatchIndex ? 1.35f : 0.8f));
    }
}

void TournamentMainMenu_Crusade::Step(int by)
{
    const std::size_t count = GetShownRun().fixtures.size();
    // Adding count first keeps a step back from wrapping below zero: with 10 fixtures, index 0 and
    // by = -1 give (0 + 10 - 1) % 10 = 9. This holds while by is not below -count.
    m_MatchIndex            = (m_MatchIndex + count + static_cast<std::size_t>(by)) % count;
    ShowFixture();
}

void TournamentMainMenu_Crusade::OnRematch()
{
    // The rest runs as a callback after the video. If the rematch is refused, the screen stays as
    // it is; otherwise OnShow recomputes the indexes and texts before play begins.
    WatchVideoThen(*this, ToText(AdPlacement::TM_TournamentUnlock), [this] {
        if (!Tournaments::Instance().Rematch_Crusade())
            return;
        OnShow();
        OnPlay();
    });
}
