/*
 * Starts a new player's first match and leads through its lessons until the main menu is loaded.
 * The current lesson is an index into m_Lessons, and its step is one state; each change of step
 * sets the pause and tells the listeners. When the coach is dismissed, rewards are granted and
 * either the next step, the next lesson or the final choice of controls follows. SaveAsPlayed
 * marks the tutorial as done, and OnSceneLoaded then removes the object.
 */
#include "modes/tutorial/GameplayTutorial.h"

#include "core/defines/Constants.h"
#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "match/gameplay/GamePlayController.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(GameplayTutorial)
{}

bool GameplayTutorial::GetIsDue()
{
    // SaveAsPlayed moves the profile on to Legend_MainMenu, after which this is false.
    const FTUEState state = GameManager::Instance()->GetUserProfile().currentFTUEState;
    return state == FTUEState::None || state == FTUEState::Gameplay_BattingBowling;
}

bool GameplayTutorial::Begin()
{
    TutorialLessons lessons = LoadTutorialLessons();
    if (lessons.lessons.empty())
        return false;

    GameObject& object = GameObject::Create("Tutorial");
    // The object is made before the match's scene is loaded, so it has to outlive that change.
    object.KeepAcrossScenes();
    GameplayTutorial& tutorial = object.Add<GameplayTutorial>();
    tutorial.m_Lessons         = std::move(lessons);
    s_Instance                 = &tutorial;
    Scenes::Get().onLoaded.Add(&tutorial, &GameplayTutorial::OnSceneLoaded);

    Preferences::Get().SetInt(Defines::kIsNewUserPrefsKey, 1);
    Settings::SetIsOn(Settings::Switch::Commentary, false);  // it would talk over the coach

    GameManager& game = *GameManager::Instance();
    game.SetMatchKind({ .gameMode = Defines::GameMode::QUICK_MATCH });
    game.Reset();
    GuidedTour::Begin(tutorial);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY, false);
    return true;
}

void GameplayTutorial::ChangeGameplayTutorialState(GameplayTutorialState state, bool pauseGameplay)
{
    // Asking for the current step again does nothing, so TutorialDirector can ask in every frame
    // without restarting the time or calling the listeners.
    if (state == m_CurrentGameplayTutorialState)
        return;
    // Set before the listeners are called, so that GetState already gives them the new step.
    const GameplayTutorialState previous = std::exchange(m_CurrentGameplayTutorialState, state);
    m_StepBeganAt                        = Clock::Get().GetRealSeconds();
    if (GamePlayController* play = GamePlayController::Instance())
        play->SetGamePaused(pauseGameplay, true);
    OnGameplayTutorialStateChanged.Call(previous, state);
}

void GameplayTutorial::OpenTutorial()
{
    if (GetCurrentTutorialData().showInformationTutorial)
        ChangeGameplayTutorialState(GameplayTutorialState::INFORMATION, true);
}

void GameplayTutorial::CompleteTutorial()
{
    // The lessons teach swiping. After that only the player changes the controls, at the end: a player who skips the rest keeps
    // what the lessons have taught.
    if (m_CurrentTutorialIndex == 0)
    {
        Settings::SetControlScheme(ControlScheme::ClassicSwipe);
        Settings::MarkControlsAsSeen();
    }
    // Stays on the last lesson: with four lessons the index goes 0, 1, 2, 3, 3.
    m_CurrentTutorialIndex = std::min(m_CurrentTutorialIndex + 1, m_Lessons.lessons.size() - 1);
    ChangeGameplayTutorialState(GameplayTutorialState::COMPLETED, false);
}

void GameplayTutorial::onTutorialStateFinish()
{
    // The first finished step is "step_1". Call this before the step changes, because that change
    // restarts the time reported here.
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("step_{}", ++m_StepsFinished), "FTUE", false, "",
                                          fmt::format("{}", Clock::Get().GetRealSeconds() - m_StepBeganAt));
}

void GameplayTutorial::OnCoachDismissed()
{
    // Must come before CompleteTutorial, which moves the index: the rewards would otherwise be
    // those of the next lesson.
    GrantRewards();
    onTutorialStateFinish();
    if (IsFinalTutorial())
        return AskForControls();

    if (GetCurrentTutorialData().completeTutorialInstantly)
    {
        // This also sets COMPLETED. Without that state in between, going from INFORMATION to
        // INFORMATION would be no change, and the panel wouldn't show the next text.
        CompleteTutorial();
        return OpenTutorial();
    }
    // A batting lesson continues with its first ball.
    const GameplayTutorialState next =
        GetCurrentTutorialData().isBattingTutorial ? GameplayTutorialState::NONE : GetCurrentTutorialData().nextTutorialState;
    // Play goes on for NONE and for SELECTPITCHGRID; the other steps pause it.
    ChangeGameplayTutorialState(next, next != GameplayTutorialState::NONE && next != GameplayTutorialState::SELECTPITCHGRID);
}

// Only once for each player, however often the tutorial is started.
void GameplayTutorial::GrantRewards()
{
    const TutorialData& lesson = GetCurrentTutorialData();
    if (!lesson.rewards.empty())
        PurchaseManager::Instance().GiveOnce("Tutorial_" + lesson.tutorialName, lesson.rewards);
}

void GameplayTutorial::AskForControls()
{
    // Saved before the question, so closing the game while the popup is open doesn't bring the
    // lessons back.
    SaveAsPlayed();
    PopupBuilder::onControlsChosen.Add(this, &GameplayTutorial::FinishTutorial);
    PopupBuilder::ShowControlsSelectionPopup();
}

void GameplayTutorial::FinishTutorial(bool isSwipe)
{
    Settings::SetControlScheme(isSwipe ? ControlScheme::ClassicSwipe : ControlScheme::Joystick);
    AnalyticsEvent::Instance().OnControlChange(isSwipe, true);
    PopupBuilder::Hide();
    SoundManager::Instance().StopAllSound();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU, false);
}

void GameplayTutorial::SkipTutorial()
{
    if (IsFinalTutorial())
        GrantRewards();  // the coach shows them already
    SaveAsPlayed();
    SoundManager::Instance().StopAllSound();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU, false);
}

void GameplayTutorial::SaveAsPlayed() const
{
    GameManager& game                      = *GameManager::Instance();
    game.GetUserProfile().currentFTUEState = FTUEState::Legend_MainMenu;
    game.DeleteSavedMatch();
    // Begin has switched it off.
    Settings::SetIsOn(Settings::Switch::Commentary, true);
    // If the profile can't be saved, the preferences aren't tried.
    if (!game.SaveUserProfileData() || !Preferences::Get().SaveNow())
        Log::Warning("The end of the first match is not saved: the next start may begin with it again.");
}

void GameplayTutorial::OnSceneLoaded(const std::string& scene)
{
    if (scene != Defines::GetSceneName(Defines::SceneID::MAIN_MENU))
        return;
    // Still due if the menu was reached without finishing or skipping.
    if (GetIsDue())
        SaveAsPlayed();
    GuidedTour::End();
    // Cleared before the object is destroyed, so that OnDestroy doesn't report a tutorial broken
    // off.
    s_Instance = nullptr;
    GetGameObject().Destroy();
}

// The game was closed during a step.
void GameplayTutorial::OnDestroy()
{
    if (s_Instance.Get() == this)
        AnalyticsEvent::Instance().FTUEEvents(fmt::format("step_{}", m_StepsFinished), "FTUE", true, "", "");
}
