#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "modes/tutorial/TutorialLessons.h"

// A new player's first match: a few lessons with the bat and one with the ball. This is the lesson that is on and the step in it;
// it exists from the start of that match until the menu. TutorialDirector watches the match and asks for the steps, TutorialGuide
// and TutorialCoachInfoPanel show them.
class GameplayTutorial : public Component
{
    REFLECTED(GameplayTutorial);

public:
    static GameplayTutorial* Instance() { return s_Instance.Get(); }  // none: no tutorial is being played
    static bool              GetIsDue();                              // until the player has reached the menu once
    static bool              Begin();                                 // false: there are no lessons

    const TutorialLessons& GetLessons() const { return m_Lessons; }
    const TutorialData&    GetCurrentTutorialData() const { return m_Lessons.lessons[m_CurrentTutorialIndex]; }
    bool                   GetIsFirstTutorial() const { return m_CurrentTutorialIndex == 0; }
    bool                   IsFinalTutorial() const { return m_CurrentTutorialIndex + 1 == m_Lessons.lessons.size(); }
    GameplayTutorialState  GetState() const { return m_CurrentGameplayTutorialState; }

    // The match stands still during most steps.
    void ChangeGameplayTutorialState(GameplayTutorialState state, bool pauseGameplay);
    void OpenTutorial();           // the coach introduces the current lesson
    void CompleteTutorial();       // the next lesson is on
    void onTutorialStateFinish();  // the player has done what the step asked for

    void OnCoachDismissed();
    void SkipTutorial();

    Listeners<GameplayTutorialState, GameplayTutorialState>
        OnGameplayTutorialStateChanged;  // the previous one, and the new one

protected:
    void OnDestroy() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void GrantRewards();
    void AskForControls();
    void FinishTutorial(bool isSwipe);
    void SaveAsPlayed() const;

    static inline Handle<GameplayTutorial> s_Instance;

    TutorialLessons       m_Lessons;
    std::size_t           m_CurrentTutorialIndex         = 0;
    GameplayTutorialState m_CurrentGameplayTutorialState = GameplayTutorialState::NONE;
    int                   m_StepsFinished                = 0;
    double                m_StepBeganAt                  = 0;  // real seconds
};
