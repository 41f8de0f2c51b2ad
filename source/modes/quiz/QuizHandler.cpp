/*
 * Owns the quiz's state across its screens: the career record is loaded on creation, and written
 * back after each change.
 */
#include "modes/quiz/QuizHandler.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"

REFLECT(QuizHandler)
{}

void QuizHandler::OnCreate()
{
    // A first-time player gets a saved record of zeros.
    if (const std::optional<QuizPrefs> career = GamePrefsManager::Instance().Load<QuizPrefs>())
        m_Career = *career;
    else
        SavePrefs();
    ResetSession();
}

void QuizHandler::ResetSession()
{
    std::vector<QuizQuestion> questions;
    // If the table fails, rows read so far are dropped. An innings without questions is still
    // made, so GetInnings has something to return.
    if (!LoadTable("Data/Quiz/QuizSheet1", questions))
        questions.clear();
    m_Innings.emplace(std::move(questions), Random::Other());
}

void QuizHandler::UpdateScore(int runs)
{
    m_Innings->UpdateScore(runs, m_Career);
    SavePrefs();
}

void QuizHandler::CountInnings()
{
    ++m_Career.qTotalQuizzes;
    SavePrefs();
}

void QuizHandler::SavePrefs() const
{
    GamePrefsManager::Instance().Save(m_Career);
}
