#pragma once

#include "core/singletons/Manager.h"
#include "modes/quiz/QuizInnings.h"

#include <optional>

// Keeps the current innings, also while the player is on another screen, and the career record.
class QuizHandler : public Manager<QuizHandler>
{
    REFLECTED(QuizHandler);

public:
    QuizInnings&     GetInnings() { return *m_Innings; }
    const QuizPrefs& GetCareer() const { return m_Career; }

    void ResetSession();         // a new innings, with the questions in another order
    void UpdateScore(int runs);  // saved at once
    void CountInnings();         // when its result is shown

protected:
    void OnCreate() override;

private:
    void SavePrefs() const;

    QuizPrefs                  m_Career;
    std::optional<QuizInnings> m_Innings;
};
