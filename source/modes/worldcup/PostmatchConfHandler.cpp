/*
 * Runs the press conference after a match as a loop driven by the ends of timeline animations.
 * OnStart queues the questions that fit the result and plays the intro; from then on
 * OnAnimationEnded either opens the dialog for the question in m_Asked or, when there is none,
 * starts AskNext. A click on an answer clears m_Asked and plays the reply, whose end asks the next
 * question. An empty queue and a skip both lead through OnSkip to Leave, which resumes the caller
 * and destroys the object.
 */
#include "modes/worldcup/PostmatchConfHandler.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/sound/SoundManager.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/WhileAlive.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/StoryCast.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/transitions/TransitionController.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(PostMatchQnAData)
{
    FIELD(queId);
    FIELD(queAnim);
    FIELD(ansAnim);
    FIELD(scenario);
    FIELD(question);
    FIELD(Ans1);
    FIELD(Ans2);
    FIELD(Ans3);
    FIELD(Ans4);
}

REFLECT(PostmatchConfHandler)
{
    FIELD(m_DialogPanel);
    FIELD(m_Question);
    FIELD(m_Answers);
    METHOD(OnAnimationEnded);
    METHOD(OnAnswerClicked);
    METHOD(OnSkip);
}

void PostmatchConfHandler::Begin(Resume resume)
{
    const std::shared_ptr<Template> look    = Resources::Get().Load<Template>("WorldCup/PostMatchPressConf");
    PostmatchConfHandler*           handler = look ? look->Instantiate().GetBelow<PostmatchConfHandler>(true) : nullptr;
    // Without the template or its handler the caller resumes at once, so the game goes on without
    // a conference.
    if (handler)
        handler->m_Resume = resume;
    else
        resume();
}

void PostmatchConfHandler::OnStart()
{
    const GameManager&     game     = *GameManager::Instance();
    const TournamentPrefs* run      = Tournaments::Instance().GetRun();
    Director&              director = *GetComponent<Director>();
    SoundManager::Instance().StopAllSound();
    // The queue has to be filled before the intro ends, because an empty one means that the
    // conference is over.
    ChooseQuestions(game.UserMatchResult);
    BindCast(director);
    // Outside a tournament the list of eleven is empty, and the captain is then chosen from all
    // candidates of the team.
    DressCaptain(*director.GetBound("captain"), game.GetMatchEntry().userTeam,
                 run ? run->lastMatchPlayingEleven : std::vector<int>());
    // Hidden in the name of this object; Leave passes the same object to undo it.
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Hide(*this, Sight::ForCutScenes);
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->HideCurrentState();  // the HUD
    SetShown(m_DialogPanel, false);
    JumpTo("Intro");
}

void PostmatchConfHandler::JumpTo(const std::string& mark)
{
    GetComponent<Director>()->JumpTo(mark);
    GetComponent<Director>()->Play();
}

void PostmatchConfHandler::ChooseQuestions(MatchResult result)
{
    // Whatever is neither Won nor Lose counts as a draw here, including None, which is logged but
    // still gets the draw questions.
    const std::string             scenario = result == MatchResult::Won ? "Win" : result == MatchResult::Lose ? "Loss" : "Draw";
    std::vector<PostMatchQnAData> all;
    if (result == MatchResult::None)
        Log::Error("Gamemanager MatchResult is not set!!");
    // Returning early leaves m_Questions empty, so the end follows directly after the intro.
    if (result == MatchResult::Autoplay || !LoadTable("Data/WorldCup/PostMatch", all))
        return;
    std::ranges::copy_if(all, std::back_inserter(m_Questions),
                         [&](const PostMatchQnAData& question) { return question.scenario == scenario; });
    // Questions about a draw keep the order of the table.
    if (scenario != "Draw")
        Random::Other().Shuffle(std::span<PostMatchQnAData>(m_Questions));
}

// The intro, a question or an answer is over.
void PostmatchConfHandler::OnAnimationEnded()
{
    // The timeline can still report an end while the transition is running. Reacting to it would
    // open the dialog or ask another question.
    if (m_IsSkipped)
        return;
    // A pending question means that its own animation has just ended. Otherwise it was the intro
    // or an answer.
    if (m_Asked)
        ShowDialog();
    else
        StartRoutine(AskNext());
}

Routine PostmatchConfHandler::AskNext()
{
    constexpr float SecondsBetween = 2;

    if (m_Questions.empty())
    {
        co_await End();
        co_return;
    }
    JumpTo("Listens");
    co_await Seconds(SecondsBetween);
    // Set only after the pause, together with the jump to the question, since m_Asked decides what
    // the next end of an animation means.
    m_Asked = m_Questions.front();
    m_Questions.erase(m_Questions.begin());
    SetWords(m_Question, m_Asked->question);
    JumpTo("Question" + std::to_string(m_Asked->queAnim));
}

Routine PostmatchConfHandler::End()
{
    constexpr float SecondsToLeave = 3.5f;
    JumpTo("End");
    co_await Seconds(SecondsToLeave);
    // The regular end takes the same way out as a skip, so there is one place that starts the
    // transition.
    OnSkip();
}

void PostmatchConfHandler::ShowDialog()
{
    // Needs a pending question; OnAnimationEnded checks for it before the call.
    const PostMatchQnAData& asked   = *m_Asked;
    const std::array        answers = { &asked.Ans1, &asked.Ans2, &asked.Ans3, &asked.Ans4 };
    // The smaller count wins, so a panel with fewer than four texts shows only the first answers.
    for (std::size_t i = 0; i < std::min(m_Answers.size(), answers.size()); ++i)
        SetWords(m_Answers[i], *answers[i]);
    SetShown(m_DialogPanel, true);
    JumpTo("Listens");
}

void PostmatchConfHandler::OnAnswerClicked(int answer)
{
    SetShown(m_DialogPanel, false);
    // Taken out before the jump, so that the end of the answer leads to AskNext and not back to
    // this dialog.
    const std::optional<PostMatchQnAData> asked = std::exchange(m_Asked, std::nullopt);
    // With ansAnim {3, 1}, answer 1 plays the mark "Answer1". An answer without an animation goes
    // on as if it had already been played.
    if (asked && answer >= 0 && answer < std::ssize(asked->ansAnim))
        JumpTo("Answer" + std::to_string(asked->ansAnim[static_cast<std::size_t>(answer)]));
    else
        OnAnimationEnded();
}

void PostmatchConfHandler::OnSkip()
{
    if (std::exchange(m_IsSkipped, true))
        return;
    SoundManager::Instance().StopAllSound();
    TransitionController::showTransition(TransitionId::PostMatchPresentation, WhileAlive(*this, [this] { Leave(); }));
}

void PostmatchConfHandler::Leave()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
    if (m_Resume)
        (*m_Resume)();
    GetGameObject().Destroy();
}
