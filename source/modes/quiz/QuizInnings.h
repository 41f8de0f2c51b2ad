#pragma once

#include "modes/quiz/QuizQuestions.h"

#include <vector>

class Random;

// What the player has done in all his quizzes. Saved.
struct QuizPrefs
{
    int qTotalScore   = 0;
    int qTotalQuizzes = 0;
    int qHighscore    = 0;
    int qAverageScore = 0;
};

// An innings of questions that grow harder. A right answer scores what its time is worth; the first wrong one is out.
class QuizInnings
{
public:
    QuizInnings(std::vector<QuizQuestion> questions, Random& random);

    const QuizQuestion& GetQuestion() const;
    void                GoToNextQuestion();

    // What a right answer scores, by the time since the options were shown: 0 when it is too late.
    static int   GetRunsOffered(float seconds);
    static float GetPartLeftOfOffer(float seconds);  // from 1 to 0, for each number of runs
    static float GetReadingSeconds(const QuizQuestion& question);

    // Counts one question; 0 runs for a wrong answer.
    void UpdateScore(int runs, QuizPrefs& career);

    int GetScore() const { return m_Score; }
    int GetQuestionCount() const { return m_QuestionCount; }
    int GetSixes() const { return m_Sixes; }
    int GetFours() const { return m_Fours; }

private:
    std::vector<QuizQuestion> m_Order;
    std::size_t               m_Index         = 0;
    int                       m_Score         = 0;
    int                       m_QuestionCount = 0;
    int                       m_Sixes         = 0;
    int                       m_Fours         = 0;
};
