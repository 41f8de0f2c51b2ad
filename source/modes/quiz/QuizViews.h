#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class Image;
class Text;

// The player's record, before an innings.
class UIQuizPlayerProfile : public Orvel::UI::AnimatableState
{
    REFLECTED(UIQuizPlayerProfile);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void OnPlay();

    Handle<Text> m_PlayerName;
    Handle<Text> m_Innings;
    Handle<Text> m_Runs;
    Handle<Text> m_Average;
    Handle<Text> m_HighScore;
};

// A question with its four answers, and the runs, which get fewer with time.
class UIQuizQuestionPanel : public Orvel::UI::AnimatableState
{
    REFLECTED(UIQuizQuestionPanel);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    enum class Phase { Reading, Answering, Verdict, TimeOut, Fact, Out };

    void ShowNextQuestion();
    void ShowOptions(bool areShown);
    void ShowOffer(float seconds);  // since the options were shown
    void OnAnswer(int option);      // 0 to 3
    void Settle(int runs, const char* verdict);
    void ShowFact();
    void GoOn();
    void OnOut();

    Handle<Text>                    m_PlayerName;
    Handle<Text>                    m_Score;
    Handle<Text>                    m_QuestionText;
    Handle<GameObject>              m_FactsText;  // says that a fact has taken the question's place
    Handle<Text>                    m_RunsOnOffer;
    Handle<Image>                   m_TimeLeft;
    std::vector<Handle<GameObject>> m_Options;
    Handle<Text>                    m_Verdict;
    Handle<GameObject>              m_Cross;  // beside the verdict on a wrong answer
    Handle<GameObject>              m_FactsContinueButton;
    Handle<GameObject>              m_PauseButton;

    Phase m_Phase       = Phase::Reading;
    float m_Seconds     = 0;  // of this phase
    bool  m_IsOut       = false;
    bool  m_IsOtherText = false;  // the texts alternate
};

class UIQuizResultPanel : public Orvel::UI::AnimatableState
{
    REFLECTED(UIQuizResultPanel);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void OnRestart();

    Handle<Text> m_PlayerName;
    Handle<Text> m_Runs;
    Handle<Text> m_Best;
    Handle<Text> m_Questions;
    Handle<Text> m_Sixes;
    Handle<Text> m_Fours;
};
