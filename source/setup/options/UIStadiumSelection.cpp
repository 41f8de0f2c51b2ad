/*
 * Lets the player see the ground of a tournament's fixture and adjust its conditions before play.
 * SetFixture has to come first: OnShow copies the fixture's settings into the rows, and OnNext
 * writes the rows back and hands the fixture to MenuController. In between the choices live only
 * in the widgets, and ShowGround redraws the card when the time of day changes.
 */
#include "setup/options/UIStadiumSelection.h"

#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchLaws.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Toggle.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/Grounds.h"
#include "setup/options/MatchOptions.h"
#include "setup/options/StadiumInfo.h"
#include "setup/teams/MenuController.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"

REFLECT(UIStadiumSelection)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PresetStadiumPanel);
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_DayTimePanel);
    FIELD(m_RainPanel);
    FIELD(m_PitchGroup);
    FIELD(m_Pitches);
    FIELD(m_Intro);
    METHOD(OnNext);
}

namespace
{
constexpr int SkipIntroOption = 0;

// For the map of a tour: "Lords" of KV_Stadium_Lords.
void RememberAllottedGround(StadiumTags ground)
{
    // Without an underscore rfind returns npos, and adding 1 wraps to 0, so the whole tag is kept.
    const std::string tag = ToText(ground);
    Preferences::Get().SetText("StadiumAlloted", tag.substr(tag.rfind('_') + 1));
}
}

void UIStadiumSelection::OnInitialize()
{
    m_DayTimePanel.Get()->onChosen.Add(*this, [this](int) { ShowGround(); });
}

void UIStadiumSelection::OnShow()
{
    const MatchSettings& match  = m_Fixture.settings;
    // Null if the game doesn't know the ground; the pitch below then comes from the match
    // settings.
    const StadiumData*   ground = GameManager::Instance()->GetStadimData(static_cast<StadiumTags>(match.stadium));
    const bool           isTest = m_Fixture.type == Defines::MatchType::TEST_MATCH;
    m_UserSign.Get()->Show(m_Fixture.userTeam);
    m_OpponentSign.Get()->Show(m_Fixture.opponentTeam);
    RememberAllottedGround(static_cast<StadiumTags>(match.stadium));
    SetShown(m_PitchGroup, m_Fixture.offersPitch);
    // Begins with what the player chose for the whole tour.
    m_DayTimePanel.Get()->SetChosen(match.stadiumMode);
    m_RainPanel.Get()->SetChosen(match.weatherCondition);
    const int pitch = static_cast<int>(ground ? GetUsualPitch(*ground) : match.pitchType);
    // With three options, a pitch of 4 becomes 2, the last one.
    m_Pitches.Get()->SetChosen(std::clamp(pitch, 0, m_Pitches.Get()->GetCount() - 1));  // mixed ones aren't offered
    m_Intro.Get()->SetChosen(SkipIntroOption);

    // The option is hidden, not removed, so the positions of the others still match StadiumMode.
    m_DayTimePanel.Get()->GetOption(static_cast<int>(StadiumMode::Night)).GetGameObject().SetActive(!isTest);
    // Begins at 1, so option 0 can be chosen whatever the overs.
    for (int option = 1; option < m_RainPanel.Get()->GetCount(); ++option)
        m_RainPanel.Get()->GetOption(option).SetIsInteractable(GetAllowsRain(match.overs));
    ShowGround();
}

void UIStadiumSelection::ShowGround()
{
    const auto& grounds = GameDataReader::Instance().m_StadiumInfoDataDict;
    // The offers stay empty because nothing is sold here. For an unknown ground the card is left
    // as it was.
    if (const auto ground = grounds.find(static_cast<StadiumTags>(m_Fixture.settings.stadium)); ground != grounds.end())
        m_PresetStadiumPanel.Get()->UpdateUI(*ground->second, static_cast<StadiumMode>(m_DayTimePanel.Get()->GetChosen()), {});
}

void UIStadiumSelection::OnNext()
{
    MatchSettings& match = m_Fixture.settings;
    // Checked before anything is written, so the fixture is unchanged if the player has to stay.
    if (!CheckGroundIsDownloaded(static_cast<StadiumTags>(match.stadium)))
        return;
    match.stadiumMode       = m_DayTimePanel.Get()->GetChosen();
    match.weatherCondition  = m_RainPanel.Get()->GetChosen();
    // Derived from the overs of this match, so it can't disagree with them.
    match.maxOversPerBowler = GetOversPerBowler(match.overs);
    match.skipIntro         = m_Intro.Get()->GetChosen() == SkipIntroOption;
    // Where the pitch isn't offered, the row still holds the usual pitch from OnShow, which must
    // not replace the match's own.
    if (m_Fixture.offersPitch)
        match.pitchType = static_cast<PitchType>(m_Pitches.Get()->GetChosen());
    MenuController::OpenFixture(m_Fixture);
}

void UIStadiumSelection::OnClickBack()
{
    Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}
