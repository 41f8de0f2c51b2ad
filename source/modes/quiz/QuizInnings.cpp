/*
 * Puts the questions of an innings in order and turns answering times into runs. The two tables of
 * time limits are searched from the front, so they must stay sorted. UpdateScore changes the
 * innings and the career record together; saving is left to the caller.
 */
#include "modes/quiz/QuizInnings.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"

#include <sstream>

REFLECT(QuizPrefs)
{
    FIELD(qTotalScore);
    FIELD(qTotalQuizzes);
    FIELD(qHighscore);
    FIELD(qAverageScore);
}

namespace
{
struct Offer
{
    float until;  // seconds since the options were shown
    int   runs;
};
// A limit itself belongs to the next offer: 1.4 seconds bring 6 runs, 1.5 bring 4, and from 9 on
// there are none.
constexpr Offer Offers[]{ { 1.5f, 6 }, { 3, 4 }, { 5, 3 }, { 7, 2 }, { 9, 1 } };

struct ReadingTime
{
    int   mostWords;
    float seconds;
};
// Here the limit is included: 8 words give 4 seconds, 9 words give 6, and 26 give LongestReading.
constexpr ReadingTime ReadingTimes[]{ { 8, 4 }, { 15, 6 }, { 25, 9 } };
constexpr float       LongestReading = 12;

// Fifteen easy questions come first, then fifteen of medium difficulty, then all hard ones, so that none comes twice. After them
// it starts again.
constexpr int QuestionsOfAGroup = 15;

int GetDifficulty(const QuizQuestion& question)
{
    return question.Group == "1" ? 0 : question.Group == "2" ? 1 : 2;
}
}

QuizInnings::QuizInnings(std::vector<QuizQuestion> questions, Random& random)
{
    // Shuffled before the groups are cut, so that which fifteen are picked varies too, not just
    // their order.
    random.Shuffle(std::span(questions));
    constexpr int Hard = 2;
    for (int difficulty = 0; difficulty <= Hard; ++difficulty)
    {
        int count = 0;
        for (const QuizQuestion& question : questions)
            if (GetDifficulty(question) == difficulty && (difficulty == Hard || count++ < QuestionsOfAGroup))
                m_Order.push_back(question);
    }
}

const QuizQuestion& QuizInnings::GetQuestion() const
{
    // Static, because a reference to it is returned.
    static const QuizQuestion None;
    return m_Order.empty() ? None : m_Order[m_Index];
}

void QuizInnings::GoToNextQuestion()
{
    // The check also avoids a remainder by zero.
    m_Index = m_Order.empty() ? 0 : (m_Index + 1) % m_Order.size();
}

int QuizInnings::GetRunsOffered(float seconds)
{
    const auto offer = std::ranges::find_if(Offers, [seconds](const Offer& each) { return seconds < each.until; });
    return offer == std::end(Offers) ? 0 : offer->runs;
}

// The bar starts full again with each offer. At 2 seconds the offer of 4 runs lasts from 1.5 to 3,
// so (3 - 2) / (3 - 1.5) leaves about 0.67.
float QuizInnings::GetPartLeftOfOffer(float seconds)
{
    float since = 0;
    for (const Offer& offer : Offers)
    {
        if (seconds < offer.until)
            return (offer.until - seconds) / (offer.until - since);
        since = offer.until;
    }
    return 0;
}

float QuizInnings::GetReadingSeconds(const QuizQuestion& question)
{
    std::istringstream text(question.Question);
    int                words = 0;
    for (std::string word; text >> word;)
        ++words;
    const auto time = std::ranges::find_if(ReadingTimes, [words](const ReadingTime& each) { return words <= each.mostWords; });
    return time == std::end(ReadingTimes) ? LongestReading : time->seconds;
}

void QuizInnings::UpdateScore(int runs, QuizPrefs& career)
{
    m_Score += runs;
    ++m_QuestionCount;
    m_Sixes += runs == 6 ? 1 : 0;
    m_Fours += runs == 4 ? 1 : 0;

    career.qTotalScore += runs;
    // Compared after each answer, so the record already contains the innings in progress.
    career.qHighscore = std::max(career.qHighscore, m_Score);
    // The current innings counts too, although it isn't over.
    career.qAverageScore = career.qTotalScore / (career.qTotalQuizzes + 1);
}
