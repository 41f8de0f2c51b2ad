#pragma once

#include "engine/scenes/Component.h"
#include "modes/tutorial/TutorialLessons.h"

class BatsmanController;
class BowlerController;
class GamePlayController;
class GameplayTutorial;
class MatchInfo;
class Resume;
enum class ButtonTag;
struct DeliveryCommand;
struct RunCall;
struct ShotCommand;

// Watches the first match. When the player should do something, it starts that step of the lesson, and continues once the
// player has done it. It checks the actors, not the controls, so every input device works.
class TutorialDirector : public Component
{
    REFLECTED(TutorialDirector);

public:
    // The current ball of the lessons.
    const TutorialGameplayBattingData& GetBattingData() const;
    const TutorialGameplayBowlingData& GetBowlingData() const;
    Defines::BowlingDeliveryType       GetWantedDelivery() const;  // not the planned one if the bowler doesn't know it

protected:
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    struct BallProgress
    {
        bool  isOpened      = false;  // the coach has opened this lesson
        bool  hasBegun      = false;  // its first step has started
        bool  isShotAsked   = false;
        int   runsAsked     = 0;
        bool  isDiveAsked   = false;
        float restedSeconds = 0;  // seconds since the marker or the movement last changed
        float lastValue     = 0;
        bool  hasMoved      = false;
    };

    static GamePlayController& GetPlay();
    static GameplayTutorial&   GetTutorial();
    static const MatchInfo&    GetMatch();
    static bool                GetIsBatting();

    void OnActorsPlaced();
    void OnBallShown(Resume resume);
    void EndLessons();
    void OnRunCall(const RunCall& call);
    void OnSideChosen(ButtonTag side);
    bool GetAllowsShot(const ShotCommand& shot) const;
    bool GetAllowsDelivery(const DeliveryCommand& step) const;

    void OpenLesson();
    void Ask(GameplayTutorialState step, bool pauses = true);
    void Answer(GameplayTutorialState next = GameplayTutorialState::NONE, bool pauses = false);

    void WatchComputersBowler(const BowlerController& bowler);
    void WatchShot(const BatsmanController& batsmen);
    void WatchRunning(const BatsmanController& batsmen);
    void WatchBattingChoices(const BatsmanController& batsmen);
    void WatchUsersBowler(BowlerController& bowler);
    bool GetHasRested(float value);

    BallProgress m_Ball;
    int          m_OpenedBall = -1;  // so that a ball that is bowled again isn't introduced again
};
