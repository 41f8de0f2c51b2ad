#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class GameObject;
class Text;

// The captain talks to the press before a match: two of three questions, a message and the end. It stands on the object with
// the scene's director, whose timeline calls its methods.
class PrematchConfHandler : public Component
{
    REFLECTED(PrematchConfHandler);

public:
    void SetDialog(const std::string& line);  // "Line3"
    void PlayAnswer();                        // the captain begins to answer
    void OnAnimationEnded();
    void OnSkip();  // starts the match; only the first call counts

protected:
    void OnStart() override;

private:
    Handle<GameObject>       m_DialogPanel;
    Handle<Text>             m_DialogText;
    std::vector<std::string> m_Dialogs;
    std::vector<std::string> m_Marks;  // marks of the timeline that are still to be played
    std::string              m_AnswerAudio;
    bool                     m_IsSkipped = false;
};
