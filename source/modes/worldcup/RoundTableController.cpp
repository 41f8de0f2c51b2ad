/*
 * Stages the talk about the squad and hands over to the view where the squad is chosen. m_Phase
 * holds the progress: Talking until SetOptions shows the question, Asked until an option is
 * selected, Answered during the reply, and Choosing once the squad view is open. Timeline signals,
 * option buttons and the skip button all act according to this phase. When the view reports a
 * finished squad, the next scene is loaded.
 */
#include "modes/worldcup/RoundTableController.h"

#include "core/logging/LoggerUtil.h"
#include "core/scenes/SceneLoader.h"
#include "core/sound/SoundManager.h"
#include "engine/animation/Director.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/worldcup/StoryCast.h"
#include "modes/worldcup/WorldCupLotSelectionView.h"
#include "ui/SceneParts.h"
#include "ui/widgets/OptionButton.h"

#include <fmt/format.h>

REFLECT(RoundTableController)
{
    FIELD(m_DialogPanel);
    FIELD(m_DialogText);
    FIELD(m_OptionsPanel);
    FIELD(m_Question);
    FIELD(m_SkipButton);
    FIELD(m_SquadSelectionView);
    METHOD(SetDialog);
    METHOD(SetOptions);
    METHOD(OnAnimationEnded);
    METHOD(OnSkip);
}

namespace
{
// Must name the same line as the timeline's own signal for the question, because a skip shows it
// without that signal.
constexpr const char* Question = "Line5";  // the line that asks the player
}

void RoundTableController::OnStart()
{
    constexpr int UsualTeam = 3;

    PrepareStory();
    const int team = Preferences::Get().GetInt("WorldCupTeam", UsualTeam);
    SoundManager::Instance().StopAllSound();
    m_Dialogs = LoadDialogs("RoundTable");

    Director& director = *GetComponent<Director>();
    BindCast(director);
    DressCaptain(*director.GetBound("captain"), team);
    DressCoach(*director.GetBound("coach"), team);
    // The view gets its team here, while the talk is still to come; OnAnimationEnded only has to
    // activate it.
    m_SquadSelectionView.Get()->Initialize(team, [this] { OnSquadSelected(); });
    for (OptionButton* option : m_OptionsPanel.Get()->GetAllBelow<OptionButton>(true))
        option->AddToggleSelectedListener(this, &RoundTableController::OnOptionSelected);
    SetShown(m_OptionsPanel, false);
    SetDialog("");
    JumpTo("Start");
}

void RoundTableController::JumpTo(const std::string& mark)
{
    GetComponent<Director>()->JumpTo(mark);
    GetComponent<Director>()->Play();
}

void RoundTableController::SetDialog(const std::string& line)
{
    const std::string words = GetLine(m_Dialogs, line);
    // A spoken line and the question are never shown together, so every line closes the options.
    SetShown(m_OptionsPanel, false);
    SetShown(m_DialogPanel, !words.empty());
    SetWords(m_DialogText, words);
}

void RoundTableController::SetOptions(const std::string& line)
{
    // Has to come first, since SetDialog hides the options panel that is shown below.
    SetDialog("");
    m_Phase = Phase::Asked;
    SetWords(m_Question, GetLine(m_Dialogs, line));
    SetShown(m_OptionsPanel, true);
    // No skipping while the question is open; OnOptionSelected brings the button back.
    SetShown(m_SkipButton, false);
}

void RoundTableController::OnOptionSelected(int index, const std::string& id)
{
    // Only the first selection after the question counts. Another one during the reply finds
    // Answered and returns.
    if (std::exchange(m_Phase, Phase::Answered) != Phase::Asked)
        return;
    LoggerUtil::Log(fmt::format("Selected option{}ButtonId: {}", index, id));
    SetShown(m_OptionsPanel, false);
    SetShown(m_SkipButton, true);
    // The proposed squad is selected now, before the view opens, so the player finds it there
    // after the reply.
    if (id == "No")
        m_SquadSelectionView.Get()->SelectRecomendedPlayers();
    // The button's id is also the name of the mark with the reply, so the two have to match.
    JumpTo(id);
}

// The conversation is over, or waits for the player's answer.
void RoundTableController::OnAnimationEnded()
{
    // Replays the waiting part for as long as the player hasn't answered.
    if (m_Phase == Phase::Asked)
        return JumpTo("Asked");
    // The exchange enters Choosing and tells whether it was already reached, so a repeated signal
    // doesn't open the view again.
    if (std::exchange(m_Phase, Phase::Choosing) == Phase::Choosing)
        return;
    LoggerUtil::Log("OnAnimationEnded");
    SetDialog("");
    SetShown(m_SkipButton, false);
    GetComponent<Director>()->Pause();
    m_SquadSelectionView.Get()->GetGameObject().SetActive(true);
}

// Skips the talk, but never the player's own say: first to the question, then to the choice of the squad.
void RoundTableController::OnSkip()
{
    // In the phases Asked and Choosing a skip does nothing, because the player has to decide
    // there.
    if (m_Phase == Phase::Talking)
    {
        SetOptions(Question);
        JumpTo("Asked");
    }
    else if (m_Phase == Phase::Answered)
        OnAnimationEnded();
}

void RoundTableController::OnSquadSelected()
{
    Orvel::UI::SceneLoader::Instance().LoadScene("TravelToUK", Orvel::UI::LoadingScreenType::Default);
}
