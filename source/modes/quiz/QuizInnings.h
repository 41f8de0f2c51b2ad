#pragma once

#include "modes/quiz/QuizQuestions.h"

#include <vector>

class Random;

// The player's totals of all quizzes. Saved.
struct QuizPrefs
{
    int qTotalScore   = 0;
    int qTotalQuizzes = 0;
    int qHighscore    = 0;
    int qAverageScore = 0;
};

// A series of questions that get harder. A right answer scores more runs the faster it comes; the first wrong one ends the
// innings.
class QuizInnings
{
public:
    QuizInnings(std::vector<QuizQuestion> questions, Random& random);

    const QuizQuestion& GetQuestion() const;
    void                GoToNextQuestion();

    // The runs for a right answer, by the seconds since the options were shown; 0: too late.
    static int   GetRunsOffered(float seconds);
    static float GetPartLeftOfOffer(float seconds);  // from 1 to 0, until the offer drops to fewer runs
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
