#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/Stages.h"

#include <optional>
#include <string>
#include <vector>

class GameObject;
class Text;

// A question of the press with the possible answers. Animations are numbers of marks in the timeline.
struct PostMatchQnAData
{
    int              queId   = 0;
    int              queAnim = 1;
    std::vector<int> ansAnim;
    std::string      scenario;  // "Win", "Loss" or "Draw"
    std::string      question;
    std::string      Ans1, Ans2, Ans3, Ans4;
};

// After a match the press asks about its result, and the player answers for the captain. Then the result is shown. It stands on
// the object with the scene's director, whose timeline calls OnAnimationEnded.
class PostmatchConfHandler : public Component
{
    REFLECTED(PostmatchConfHandler);

public:
    static void Begin(Resume resume);  // loads the scene, and calls `resume` at its end

    void OnAnimationEnded();
    void OnAnswerClicked(int answer);  // from 0
    void OnSkip();                     // only the first call counts

protected:
    void OnStart() override;

private:
    void    ChooseQuestions(MatchResult result);
    void    ShowDialog();
    void    JumpTo(const std::string& mark);
    Routine AskNext();
    Routine End();
    void    Leave();  // while the transition covers the screen

    Handle<GameObject>        m_DialogPanel;
    Handle<Text>              m_Question;
    std::vector<Handle<Text>> m_Answers;

    std::optional<Resume>           m_Resume;
    std::vector<PostMatchQnAData>   m_Questions;
    std::optional<PostMatchQnAData> m_Asked;  // the question that waits for an answer
    bool                            m_IsSkipped = false;
};
