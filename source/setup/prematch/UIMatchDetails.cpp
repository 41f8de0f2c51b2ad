/*
 * Writes the match settings on the screen and closes it by itself after three seconds. GetIsDue
 * decides from the match terms and entry, and OnShow reads the settings from that same entry.
 */
#include "setup/prematch/UIMatchDetails.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchSettings.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(UIMatchDetails)
{
    Base<OpeningScreen>();
    FIELD(m_PitchText);
    FIELD(m_TimeOfDayText);
    FIELD(m_DifficultyText);
    FIELD(m_OversText);
    FIELD(m_Difficulty);
}

bool UIMatchDetails::GetIsDue() const
{
    const GameManager& game = *GameManager::Instance();
    // Decided first, so for highlights neither the number of players nor an earlier toss screen
    // matters.
    if (game.GetMatchTerms().isHighlightMatch)
        return game.GetGameMode() != Defines::GameMode::LEGEND_MODE;  // a legend's innings has no such settings
    return !game.IsSinglePlayer() && !game.GetMatchEntry().isTossScreenShown;
}

void UIMatchDetails::OnShow()
{
    constexpr float SecondsToRead = 3;

    OpeningScreen::OnShow();
    // Without stored settings the defaults are shown.
    const MatchSettings match = GameManager::Instance()->GetMatchEntry().matchSettings.value_or(MatchSettings());
    std::string         pitch = ToText(match.pitchType);
    // "A_B" becomes two lines. The search for Hard comes after this and replaces the first place
    // where it occurs, leaving the rest of the name.
    std::ranges::replace(pitch, '_', '\n');
    constexpr std::string_view Hard = "Hard";  // its usual translation means difficult
    if (const std::size_t start = pitch.find(Hard); start != std::string::npos)
        pitch.replace(start, Hard.size(), Language::Get().Translate("PITCH_HARD"));
    SetWords(m_PitchText, pitch);
    SetWords(m_TimeOfDayText, match.stadiumMode == 0 ? "DAY" : "NIGHT");
    SetWords(m_DifficultyText, match.difficulty);
    SetShown(m_Difficulty, GameManager::Instance()->IsSinglePlayer());
    SetWords(m_OversText, std::to_string(match.overs));
    if (!GameManager::Instance()->IsSinglePlayer())
        AnalyticsEvent::Instance().ReportOnlineStep(AnalyticsEvent::OnlineStep::MatchDetails, "");
    // Nothing else here ends the screen.
    CallLater(&UIMatchDetails::Finish, SecondsToRead);
}
