/*
 * Shows the quiz in three states: the player's record, the questions and the result. They share
 * the innings and the career record in QuizHandler. The question panel is a machine of phases
 * driven by OnUpdate: Reading, Answering, then Verdict or TimeOut, then perhaps Fact, and from
 * there the next question or Out. From Out the player either bats on in the same innings or goes
 * to the result, which counts the innings.
 */
#include "modes/quiz/QuizViews.h"

#include "engine/ColorText.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "modes/quiz/QuizHandler.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "setup/options/Costs.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"

#include <fmt/format.h>

REFLECT(UIQuizPlayerProfile)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PlayerName);
    FIELD(m_Innings);
    FIELD(m_Runs);
    FIELD(m_Average);
    FIELD(m_HighScore);
    METHOD(OnPlay);
}

REFLECT(UIQuizQuestionPanel)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PlayerName);
    FIELD(m_Score);
    FIELD(m_FactsText);
    FIELD(m_QuestionText);
    FIELD(m_RunsOnOffer);
    FIELD(m_TimeLeft);
    FIELD(m_Options);
    FIELD(m_Verdict);
    FIELD(m_Cross);
    FIELD(m_FactsContinueButton);
    FIELD(m_PauseButton);
    METHOD(OnAnswer);
    METHOD(GoOn);
}

REFLECT(UIQuizResultPanel)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PlayerName);
    FIELD(m_Runs);
    FIELD(m_Best);
    FIELD(m_Questions);
    FIELD(m_Sixes);
    FIELD(m_Fours);
    METHOD(OnRestart);
}

namespace
{
using Orvel::UI::PopupBuilder;

constexpr float VerdictSeconds = 2;
constexpr auto  NoFact         = "NA";

const Color NeutralColor = Color(1, 1, 1, 1);
const Color RightColor   = Color(0, 1, 0.553f, 1);
const Color WrongColor   = Color(0.808f, 0.027f, 0.102f, 1);

// A brighter green than that of buttons, because text needs more contrast.
const Color GoodNews = Color(0.45f, 1, 0.7f, 1);
const Color BadNews  = Color(1, 0.54f, 0.48f, 1);

const ModeEntry s_Quiz({ .card = "Quiz", .open = [](Orvel::UI::StateMachine&) {
                            GameManager::Instance()->LoadLevelAsync(Defines::SceneID::QUIZ);
                        } });

// Sets both look and tint, so that a later call fully replaces an earlier one.
void Mark(GameObject& option, std::string_view look, const Color& color)
{
    option.Get<Image>()->SetLook(look);
    option.Get<Image>()->SetColor(color);
}

// A right answer and the runs that it brings grow.
void Grow(GameObject& object, float size)
{
    constexpr float Seconds = 0.25f;

    Tweens::Get().Start({ object.GetTransform(),
                          &Transform::GetLocalScale,
                          &Transform::SetLocalScale,
                          Vector3(size),
                          Seconds,
                          { .ease = Ease::OutBack } });
}

void ShowPlayer(const Handle<Text>& name)
{
    // Without an account the translated word for a guest stands in for the name.
    const Account* user = Accounts::Instance().GetUser();
    name.Get()->SetPlainText(user ? user->name : Language::Get().TranslateWords("Guest"));
}

// A player who leaves during an innings later starts a new one.
void AskToLeave(PopupBuilder::Answer onStay = {})
{
    // If onStay is left empty, "NO" has no action of its own.
    PopupBuilder::Reset()
        .SetTitle("EXIT")
        .SetDescription("DO YOU WANT TO LEAVE THE QUIZ?")
        .SetButton("YES",
                   [] {
                       QuizHandler::Instance().DestroyInstance();  // the next player on this device may have another record
                       GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
                   })
        .SetButton("NO", std::move(onStay))
        .Show();
}
}

void UIQuizPlayerProfile::OnShow()
{
    ShowPlayer(m_PlayerName);
    const QuizPrefs& career = QuizHandler::Instance().GetCareer();
    SetWords(m_Innings, std::to_string(career.qTotalQuizzes));
    SetWords(m_Runs, std::to_string(career.qTotalScore));
    SetWords(m_Average, std::to_string(career.qAverageScore));
    SetWords(m_HighScore, std::to_string(career.qHighscore));
}

void UIQuizPlayerProfile::OnPlay()
{
    // No reset is needed here: QuizHandler has made an innings when it was created.
    GetStateMachine()->SwitchState<UIQuizQuestionPanel>();
}

void UIQuizPlayerProfile::OnClickBack()
{
    AskToLeave();
}

void UIQuizQuestionPanel::OnShow()
{
    ShowPlayer(m_PlayerName);
    // The innings itself isn't reset, because OnOut also comes through here to bat on with the old
    // score. The flag must be cleared, or GoOn would end the innings again after the next right
    // answer.
    m_IsOut = false;
    ShowNextQuestion();
}

void UIQuizQuestionPanel::OnClickBack()
{
    // A pause is possible only while a fact is shown. No time limit runs then, so it can't be used
    // to gain time for an answer.
    if (m_Phase != Phase::Fact)
        return;
    // "NO" in the second popup leads back to this one, so the player is still paused. The
    // callbacks are tied to the panel's life, since a popup may outlast it.
    PopupBuilder::Reset()
        .SetTitle("PAUSED")
        .SetDescription("THE NEXT QUESTION WAITS.")
        .SetButton("RESUME")
        .SetButton("QUIT", WhileAlive(*this, [this] { AskToLeave(WhileAlive(*this, [this] { OnClickBack(); })); }))
        .Show();
}

// Shows the innings' current question without advancing; ShowFact has already done that for all
// but the first.
void UIQuizQuestionPanel::ShowNextQuestion()
{
    m_Phase                      = Phase::Reading;
    m_Seconds                    = 0;
    QuizInnings&        innings  = QuizHandler::Instance().GetInnings();
    const QuizQuestion& question = innings.GetQuestion();
    SetWords(m_Score, std::to_string(innings.GetScore()));
    SetWords(m_QuestionText, question.Question);
    SetWords(m_Verdict, "");
    SetShown(m_Cross, false);
    SetShown(m_FactsText, false);
    SetShown(m_FactsContinueButton, false);
    SetShown(m_PauseButton, false);

    // m_Options must hold no more than four entries, in the order of the answers, because its size
    // bounds the index into this array.
    const std::string* options[]{ &question.Option1, &question.Option2, &question.Option3, &question.Option4 };
    for (std::size_t i = 0; i < m_Options.size(); ++i)
    {
        GameObject& option = *m_Options[i].Get();
        option.GetBelow<Text>(true)->SetText(*options[i]);
        // Look, colour and scale may still be those that OnAnswer gave the option for the previous
        // question.
        Mark(option, "ButtonBlue", NeutralColor);
        option.GetTransform().SetLocalScale(Vector3(1));
        option.Get<Button>()->SetIsInteractable(true);
    }
    // The texts are ready, but stay hidden until the reading time is over.
    ShowOptions(false);
    ShowOffer(0);
}

void UIQuizQuestionPanel::ShowOptions(bool areShown)
{
    for (const Handle<GameObject>& option : m_Options)
        SetShown(option, areShown);
}

void UIQuizQuestionPanel::OnUpdate()
{
    // Counts within a phase: the timed phases start from 0, so the limits below needn't know what
    // came before.
    m_Seconds += Clock::Get().GetFrameSeconds();
    switch (m_Phase)
    {
    case Phase::Reading:
    {
        // The bar fills while the player reads the question, until the answers appear.
        const float readingSeconds = QuizInnings::GetReadingSeconds(QuizHandler::Instance().GetInnings().GetQuestion());
        m_TimeLeft.Get()->SetFillAmount(std::min(m_Seconds / readingSeconds, 1.0f));
        if (m_Seconds < readingSeconds)
            return;
        // The clock starts anew here, so the time spent on reading costs no runs.
        m_Phase   = Phase::Answering;
        m_Seconds = 0;
        ShowOptions(true);
        ShowOffer(0);
        break;
    }
    case Phase::Answering:
        ShowOffer(m_Seconds);
        // Reached at 9 seconds, when the last offer ends.
        if (QuizInnings::GetRunsOffered(m_Seconds) == 0)
        {
            Settle(0, m_IsOtherText ? "OOPS! TIME OUT" : "AHEM! TOO LATE");
            // Has to follow Settle, which sets Verdict. With that phase ShowFact would show the
            // fact to a player who hasn't answered.
            m_Phase = Phase::TimeOut;
        }
        break;
    case Phase::Verdict:
    case Phase::TimeOut:
        // Both outcomes leave the verdict on screen for the same time.
        if (m_Seconds >= VerdictSeconds)
            ShowFact();
        break;
    case Phase::Fact: break;
    // The popup of OnOut decides. Batting on leaves this phase in the same call that hides the
    // popup, so a popup that is gone here means that the player declined.
    case Phase::Out:
        // Closing the question, also with the back key, is a "no".
        if (!PopupBuilder::IsPopupShown())
            GetStateMachine()->SwitchState<UIQuizResultPanel>();
        break;
    }
}

void UIQuizQuestionPanel::ShowOffer(float seconds)
{
    // At 0 seconds this gives 6 runs and a full bar.
    SetWords(m_RunsOnOffer, std::to_string(QuizInnings::GetRunsOffered(seconds)));
    m_TimeLeft.Get()->SetFillAmount(QuizInnings::GetPartLeftOfOffer(seconds));
}

void UIQuizQuestionPanel::OnAnswer(int option)
{
    // Settle leaves this phase, so a second click on an option can't score again.
    if (m_Phase != Phase::Answering)
        return;
    // "1" to "4"; with any other text every answer is wrong.
    const std::string& right  = QuizHandler::Instance().GetInnings().GetQuestion().Answer;
    // "3" becomes 2, the index of the third option. An empty or longer text becomes -1, which no
    // option has; other single characters are caught by the range check below.
    const int          answer = right.size() == 1 ? right.front() - '1' : -1;
    // The chosen option is first marked as wrong. If it is the right one, the marking below paints
    // over it, so the order matters.
    Mark(*m_Options[static_cast<std::size_t>(option)].Get(), "ChoiceOn", WrongColor);
    if (answer >= 0 && answer < std::ssize(m_Options))
    {
        GameObject& rightOption = *m_Options[static_cast<std::size_t>(answer)].Get();
        Mark(rightOption, "ChoiceOn", RightColor);
        Grow(rightOption, 1.04f);
    }

    if (option == answer)
    {
        Grow(m_RunsOnOffer.Get()->GetGameObject(), 1.3f);
        // The runs are worked out before Settle sets m_Seconds to 0. They are at least 1, because
        // OnUpdate ends the Answering phase as soon as the offer is 0; Settle relies on that to
        // tell a right answer from a wrong one.
        Settle(QuizInnings::GetRunsOffered(m_Seconds), m_IsOtherText ? "WELL PLAYED" : "YOUR ANSWER IS CORRECT");
    }
    else
    {
        Settle(0, m_IsOtherText ? "YOUR ANSWER IS WRONG" : "YOU ARE OUT");
        SetShown(m_Cross, true);
    }
}

// Common end of a right, wrong or missing answer. No runs means out, so the caller must not pass 0
// for a right answer. UpdateScore comes before the score is shown, which therefore includes the
// new runs.
void UIQuizQuestionPanel::Settle(int runs, const char* verdict)
{
    m_Phase       = Phase::Verdict;
    m_Seconds     = 0;
    m_IsOut       = runs == 0;
    // Turned after the caller has picked its text, so the next verdict uses the other wording.
    m_IsOtherText = !m_IsOtherText;
    SetWords(m_Verdict, verdict);
    m_Verdict.Get()->SetColor(m_IsOut ? BadNews : GoodNews);
    QuizHandler::Instance().UpdateScore(runs);
    SetWords(m_Score, std::to_string(QuizHandler::Instance().GetInnings().GetScore()));
}

void UIQuizQuestionPanel::ShowFact()
{
    QuizInnings&      innings = QuizHandler::Instance().GetInnings();
    // Read before the innings advances, since GetQuestion then returns the next question.
    // Advancing at this point also means that a player who bats on after being out gets a new
    // question.
    const std::string fact    = innings.GetQuestion().Info;
    innings.GoToNextQuestion();
    ShowOptions(false);
    ShowOffer(0);
    // Takes back the growth from a right answer.
    m_RunsOnOffer.Get()->GetGameObject().GetTransform().SetLocalScale(Vector3(1));
    // Facts are only shown to players who have answered.
    if (m_Phase == Phase::TimeOut || fact.find(NoFact) != std::string::npos)
        return GoOn();

    // From here only the continue button or the back key leads on, as OnUpdate does nothing in
    // this phase.
    m_Phase = Phase::Fact;
    SetWords(m_Verdict, "");
    SetShown(m_Cross, false);
    SetShown(m_FactsText, true);
    SetWords(m_QuestionText, fact);
    SetShown(m_FactsContinueButton, true);
    SetShown(m_PauseButton, true);
}

// Called by the button under a fact, or directly if there is none to show. A player who is out
// thus still reads the fact before the offer to bat on.
void UIQuizQuestionPanel::GoOn()
{
    if (m_IsOut)
        OnOut();
    else
        ShowNextQuestion();
}

void UIQuizQuestionPanel::OnOut()
{
    m_Phase          = Phase::Out;
    // Goes through OnShow and not ShowNextQuestion, because m_IsOut has to be cleared too.
    const auto batOn = [this] {
        PopupBuilder::Hide();  // the popup stays open if the player cancels the video
        OnShow();
    };
    // "YES" keeps the popup open, so without a connection the player remains in the Out phase and
    // can try again or decline.
    const auto goOn = [this, batOn] {
        if (isInternetConnectionAvailable(true))
            WatchVideoThen(*this, "Quiz", batOn);
    };
    PopupBuilder::Reset()
        .SetTitle("YOU ARE OUT")
        .SetDescription(QuizHandler::Instance().GetInnings().GetScore() > 0 ? "WATCH A VIDEO TO BAT ON WITH YOUR SCORE?"
                                                                            : "WATCH A VIDEO TO BAT AGAIN?")
        .SetButton("YES", WhileAlive(*this, goOn), PopupBuilder::AfterClick::Stays)
        .SetButton("NO")
        .Show();
}

void UIQuizResultPanel::OnShow()
{
    ShowPlayer(m_PlayerName);
    const QuizInnings& innings = QuizHandler::Instance().GetInnings();
    // UpdateScore has already raised the record to this innings if it was better. Equal values
    // therefore mean a new or an equalled best; a best of 0 isn't praised.
    const int          best    = QuizHandler::Instance().GetCareer().qHighscore;
    SetWords(m_Runs, ToCount(innings.GetScore(), "RUN", "RUNS"));
    SetWords(m_Best, best > 0 && innings.GetScore() == best ? "Your best innings so far" : fmt::format("Your best: {}", best));
    SetWords(m_Questions, std::to_string(innings.GetQuestionCount()));
    SetWords(m_Sixes, std::to_string(innings.GetSixes()));
    SetWords(m_Fours, std::to_string(innings.GetFours()));
    // Adds one innings each time the panel is shown, so it must be entered once per innings. The
    // average needs no change, as UpdateScore has already divided by a count that includes this
    // one.
    QuizHandler::Instance().CountInnings();
}

void UIQuizResultPanel::OnRestart()
{
    // Must come before the switch: the question panel carries on with whatever innings it finds,
    // and would keep the old score.
    QuizHandler::Instance().ResetSession();
    GetStateMachine()->SwitchState<UIQuizQuestionPanel>();
}

void UIQuizResultPanel::OnClickBack()
{
    AskToLeave();
}
