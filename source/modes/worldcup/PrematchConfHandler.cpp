/*
 * Plays a talk with the press as a queue of timeline marks. OnStart draws the marks and dresses
 * the captain, then each OnAnimationEnded takes the front mark and jumps there, while SetDialog
 * shows or clears the subtitles. Once the queue is empty, OnAnimationEnded calls OnSkip, so the
 * regular end and a skip load the gameplay scene in the same way.
 */
#include "modes/worldcup/PrematchConfHandler.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/logging/LoggerUtil.h"
#include "core/sound/SoundManager.h"
#include "engine/Random.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/StoryCast.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(PrematchConfHandler)
{
    FIELD(m_DialogPanel);
    FIELD(m_DialogText);
    METHOD(SetDialog);
    METHOD(PlayAnswer);
    METHOD(OnAnimationEnded);
    METHOD(OnSkip);
}

namespace
{
// The first question of each set is asked more often than the second.
using Questions = std::array<const char*, 2>;
constexpr std::array QuestionSets{ Questions{ "Q6", "Q7" }, Questions{ "Q1", "Q8" }, Questions{ "Q2", "Q9" } };
constexpr float      FirstQuestionPart = 0.75f;
constexpr int        QuestionsAsked    = 2;

std::vector<std::string> ChooseQuestions(Random& random)
{
    std::array<Questions, QuestionSets.size()> sets = QuestionSets;
    // Shuffling whole sets and using the first two means that both questions of one set, such as
    // Q6 and Q7, can't come up in the same talk.
    random.Shuffle(std::span<Questions>(sets));
    std::vector<std::string> marks;
    // If Q6 and Q7 come first, a draw of 0.6 asks Q6 and one of 0.9 asks Q7.
    for (int i = 0; i < QuestionsAsked; ++i)
        marks.emplace_back(sets[static_cast<std::size_t>(i)][random.Part() <= FirstQuestionPart ? 0 : 1]);
    marks.emplace_back("MessageQ");
    marks.emplace_back("outro");
    return marks;
}
}

void PrematchConfHandler::OnStart()
{
    PrepareStory();
    SoundManager::Instance().StopAllSound();
    m_Dialogs = LoadDialogs("PreMatch");
    m_Marks   = ChooseQuestions(Random::Other());

    Director&              director = *GetComponent<Director>();
    const TournamentPrefs* run      = Tournaments::Instance().GetRun();
    BindCast(director);
    DressCaptain(*director.GetBound("captain"), GameManager::Instance()->GetMatchEntry().userTeam,
                 run ? run->lastMatchPlayingEleven : std::vector<int>());
    SetDialog("");
    // Starts the first mark by hand. m_Marks must be filled by now, or the empty queue would load
    // the match at once.
    OnAnimationEnded();
}

void PrematchConfHandler::SetDialog(const std::string& line)
{
    // A name that isn't a known line gives no words, which hides the panel. That is how
    // SetDialog("") clears it.
    const std::string words = GetLine(m_Dialogs, line);
    SetShown(m_DialogPanel, !words.empty());
    SetWords(m_DialogText, words);
}

// The press speaks in subtitles. The log names the clips, for whoever lends them a voice.
void PrematchConfHandler::PlayAnswer()
{
    if (!m_IsSkipped)
        LoggerUtil::Log(m_AnswerAudio);
}

void PrematchConfHandler::OnAnimationEnded()
{
    if (m_IsSkipped)
        return;
    if (m_Marks.empty())
        return OnSkip();
    // A copy, because the erase below removes the string from the queue while its name is still
    // needed.
    const std::string clip = m_Marks.front();
    m_Marks.erase(m_Marks.begin());
    m_AnswerAudio = clip;
    // "Q6" becomes "A6" and "MessageQ" becomes "MessageA", while "outro" has no capital Q and
    // stays the same.
    std::ranges::replace(m_AnswerAudio, 'Q', 'A');
    LoggerUtil::Log("Playing Audio " + clip);
    GetComponent<Director>()->JumpTo(clip);
    GetComponent<Director>()->Play();
}

void PrematchConfHandler::OnSkip()
{
    // Set before the scene loads, so later signals of the timeline are ignored and the load is
    // requested once.
    if (std::exchange(m_IsSkipped, true))
        return;
    SetDialog("");
    SoundManager::Instance().StopAllSound();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}
