#include "data/tables/EncryptedTable.h"
#include "engine/Random.h"
#include "engine/ui/Language.h"
#include "modes/quiz/QuizInnings.h"
#include "tests/TestGame.h"

#include <set>

TEST(Quiz, ARightAnswerScoresWhatItsTimeIsWorth)
{
    struct Case
    {
        float seconds;
        int   runs;
    };
    for (const Case& c : { Case{ 0, 6 }, Case{ 1.4f, 6 }, Case{ 1.6f, 4 }, Case{ 3.1f, 3 }, Case{ 8.9f, 1 }, Case{ 9, 0 } })
        EXPECT_EQ(QuizInnings::GetRunsOffered(c.seconds), c.runs) << "after " << c.seconds << " s";
}

TEST(Quiz, BeginsWithEasyQuestionsAndHasAnAnswerToEach)
{
    const TestGame            game({ .start = TestGameOptions::Start::Engine });
    std::vector<QuizQuestion> questions;
    ASSERT_TRUE(LoadTable("Data/Quiz/QuizSheet1", questions));
    EXPECT_GE(questions.size(), 120u);

    Random      random;
    QuizInnings innings(std::move(questions), random);
    std::string hardest = "1";
    for (int i = 0; i < 60; ++i)
    {
        const QuizQuestion& question = innings.GetQuestion();
        SCOPED_TRACE(question.Question);
        EXPECT_GE(question.Group, hardest);
        hardest = question.Group;
        EXPECT_EQ((std::set{ question.Option1, question.Option2, question.Option3, question.Option4 }.size()), 4u);
        EXPECT_TRUE(question.Answer.size() == 1 && question.Answer >= "1" && question.Answer <= "4");
        innings.GoToNextQuestion();
    }
}

TEST(Quiz, IsAskedInHindiToo)
{
    const TestGame            game({ .start = TestGameOptions::Start::Engine });
    std::vector<QuizQuestion> questions;
    ASSERT_TRUE(LoadTable("Data/Quiz/QuizSheet1", questions));
    ASSERT_TRUE(Language::Get().Choose("hi"));
    for (const QuizQuestion& each : questions)
        for (const std::string& text : { each.Question, each.Option1, each.Option2, each.Option3, each.Option4, each.Info })
        {
            const bool hasWords = std::ranges::any_of(text, [](char letter) { return letter >= 'a' && letter <= 'z'; });
            EXPECT_TRUE(!hasWords || Language::Get().TranslateWords(text) != text) << text;
        }
}

TEST(Quiz, TheAverageCountsTheInningsThatIsBeingPlayed)
{
    Random      random;
    QuizInnings innings({ QuizQuestion{ .Group = "1" } }, random);
    QuizPrefs   career{ .qTotalScore = 100, .qTotalQuizzes = 3, .qHighscore = 50 };
    innings.UpdateScore(4, career);
    EXPECT_EQ(career.qAverageScore, 26);
    EXPECT_EQ(career.qHighscore, 50);
    EXPECT_EQ(innings.GetFours(), 1);
}
