#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "modes/tutorial/TutorialLessons.h"

// A new player's first match: a few batting lessons and one in bowling. This object holds the current lesson and its step, from
// the start of that match until the menu. TutorialDirector watches the match and starts the steps; TutorialGuide and
// TutorialCoachInfoPanel show them.
class GameplayTutorial : public Component
{
    REFLECTED(GameplayTutorial);

public:
    static GameplayTutorial* Instance() { return s_Instance.Get(); }  // null: no tutorial is running
    static bool              GetIsDue();  // until the player has reached the menu for the first time
    static bool              Begin();     // false if there are no lessons

    const TutorialLessons& GetLessons() const { return m_Lessons; }
    const TutorialData&    GetCurrentTutorialData() const { return m_Lessons.lessons[m_CurrentTutorialIndex]; }
    bool                   GetIsFirstTutorial() const { return m_CurrentTutorialIndex == 0; }
    bool                   IsFinalTutorial() const { return m_CurrentTutorialIndex + 1 == m_Lessons.lessons.size(); }
    GameplayTutorialState  GetState() const { return m_CurrentGameplayTutorialState; }

    // Play is paused during most steps.
    void ChangeGameplayTutorialState(GameplayTutorialState state, bool pauseGameplay);
    void OpenTutorial();           // the coach introduces the current lesson
    void CompleteTutorial();       // starts the next lesson
    void onTutorialStateFinish();  // the player has done what the step asks for

    void OnCoachDismissed();
    void SkipTutorial();

    Listeners<GameplayTutorialState, GameplayTutorialState>
        OnGameplayTutorialStateChanged;  // with the previous state and the new one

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
    double                m_StepBeganAt                  = 0;  // in real seconds
};
